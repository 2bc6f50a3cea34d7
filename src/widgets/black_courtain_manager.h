#pragma once

#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/view_container.h"
#include "widgets/canvas_order.h"

// The dark curtain behind windows. All windows share it: the topmost one that uses it sets its darkness and
// its place in the canvas order.
class BlackCourtainManager : public Component {
public:
    static constexpr int baseSortOrder = canvas_order::curtain;
    static constexpr int promotionSortOrder = canvas_order::promotion;  // `GetLastSortOrder` ignores it

    bool autoHideOnStart = false;
    float promoBackgroundOpacity = 0.8f;
    float obliviousObscureOpacity = 0.8f;
    float hardObscureOpacity = 0.65f;
    float midObscureOpacity = 0.5f;
    ViewContainer* opacityContainer = nullptr;
    Image* fullBackground = nullptr;  // the other background has the same colour
    Image* promoFullBackground = nullptr;
    Canvas* canvas = nullptr;
    int lastSortOrder = 0;

    void ShowMidObscuredBackground();
    void ShowHardObscuredBackground();
    void ShowObliviousObscuredBackground();
    // Darkens the screen in addition to a curtain that is already there.
    void ShowPromoBackground();
    void HideBackground();
    void HidePromoBackground();

    // `GetLastSortOrder` remembers the curtain's order, and `SetLastSortOrder` restores it.
    void SetSortOrder(int order) { canvas->sortOrder = order; }
    void GetLastSortOrder();
    void SetLastSortOrder() { canvas->sortOrder = lastSortOrder; }

    void Start() override;

private:
    void RemoveBackdrops();
    void ShowPlainBackground(float opacity);
    void ShowBackground(float opacity, Image& image);
};

// Sets how dark it is behind a window, and the curtain's place in the canvas order. In the game, only the
// window stack (simple_panel.cpp) calls this.
enum class Darkness { None, Middle, Strong, Full, Promotion };
void DrawCurtain(Darkness darkness, int order = BlackCourtainManager::baseSortOrder);

Object& CreateBlackCourtain();

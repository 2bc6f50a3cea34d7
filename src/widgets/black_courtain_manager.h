#pragma once

#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/view_container.h"
#include "widgets/canvas_order.h"

// The dark curtain behind windows. There is one for all of them: the topmost window that wants it says how
// dark it is and where it lies among the canvases.
class BlackCourtainManager : public Component {
public:
    static constexpr int baseSortOrder = canvas_order::curtain;
    static constexpr int promotionSortOrder = canvas_order::promotion;  // never remembered

    bool autoHideOnStart = false;
    float promoBackgroundOpacity = 0.8f;
    float obliviousObscureOpacity = 0.8f;
    float hardObscureOpacity = 0.65f;
    float midObscureOpacity = 0.5f;
    ViewContainer* opacityContainer = nullptr;
    Image* fullBackground = nullptr;  // its colour tints both
    Image* promoFullBackground = nullptr;
    Canvas* canvas = nullptr;
    int lastSortOrder = 0;

    void ShowMidObscuredBackground();
    void ShowHardObscuredBackground();
    void ShowObliviousObscuredBackground();
    // Over what is there: the window below keeps its own curtain.
    void ShowPromoBackground();
    void HideBackground();
    void HidePromoBackground();

    // A window over another one remembers the order, raises it, and sets it back when it closes.
    void SetSortOrder(int order) { canvas->sortOrder = order; }
    void GetLastSortOrder();
    void SetLastSortOrder() { canvas->sortOrder = lastSortOrder; }

    void Start() override;

private:
    void RemoveBackdrops();
    void ShowPlainBackground(float opacity);
    void ShowBackground(float opacity, Image& image);
};

// How dark it becomes behind a window, and where among the canvases. Only the stack of windows
// (simple_panel.h) calls this.
enum class Darkness { None, Middle, Strong, Full, Promotion };
void DrawCurtain(Darkness darkness, int order = BlackCourtainManager::baseSortOrder);

Object& CreateBlackCourtain();

#include "widgets/black_courtain_manager.h"

#include "engine/interface/build.h"
#include "engine/interface/screens.h"

void BlackCourtainManager::Start() {
    opacityContainer->OnHidden.Add(*this, &BlackCourtainManager::RemoveBackdrops);
    if (autoHideOnStart) opacityContainer->Hide();
}

void BlackCourtainManager::ShowMidObscuredBackground() { ShowPlainBackground(midObscureOpacity); }
void BlackCourtainManager::ShowHardObscuredBackground() { ShowPlainBackground(hardObscureOpacity); }
void BlackCourtainManager::ShowObliviousObscuredBackground() { ShowPlainBackground(obliviousObscureOpacity); }

void BlackCourtainManager::ShowPlainBackground(float opacity) {
    fullBackground->GetObject().SetActive(true);
    promoFullBackground->GetObject().SetActive(false);
    ShowBackground(opacity, *fullBackground);
}

void BlackCourtainManager::ShowPromoBackground() {
    if (!opacityContainer->IsVisible()) RemoveBackdrops();  // an earlier curtain may still be fading
    promoFullBackground->GetObject().SetActive(true);
    ShowBackground(promoBackgroundOpacity, *promoFullBackground);
}

void BlackCourtainManager::ShowBackground(float opacity, Image& image) {
    image.color = fullBackground->color.WithAlpha(opacity);
    opacityContainer->Show();
}

void BlackCourtainManager::HideBackground() { opacityContainer->Hide(); }

// When the last window closes, this runs only after the fade, so that the screen does not brighten suddenly.
void BlackCourtainManager::RemoveBackdrops() {
    fullBackground->GetObject().SetActive(false);
    promoFullBackground->GetObject().SetActive(false);
}

void BlackCourtainManager::HidePromoBackground() { promoFullBackground->GetObject().SetActive(false); }

void BlackCourtainManager::GetLastSortOrder() {
    if (canvas->sortOrder != promotionSortOrder) lastSortOrder = canvas->sortOrder;
}

void DrawCurtain(Darkness darkness, int order) {
    auto* curtain = Singleton<BlackCourtainManager>::get();
    if (!curtain) return;
    switch (darkness) {
        case Darkness::None:
            return curtain->HideBackground();  // the curtain keeps its order while it fades
        case Darkness::Middle:
            curtain->ShowMidObscuredBackground();
            break;
        case Darkness::Strong:
            curtain->ShowHardObscuredBackground();
            break;
        case Darkness::Full:
            curtain->ShowObliviousObscuredBackground();
            break;
        case Darkness::Promotion:
            curtain->ShowPromoBackground();
            break;
    }
    curtain->SetSortOrder(order);
}

Object& CreateBlackCourtain() {
    return CreateCanvas("Curtain", BlackCourtainManager::baseSortOrder, [](Object& object) {
        BlackCourtainManager& manager = object.Add<BlackCourtainManager>();
        manager.canvas = object.Get<Canvas>();
        Box& container = AddBox(object, Fill(), "Darkness");
        manager.opacityContainer = &container.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden,
                                                                             ViewContainer::Style::Fade);
        for (Image** image : {&manager.fullBackground, &manager.promoFullBackground}) {
            *image = &AddPlain(container, Fill(), theme::curtain);
            (*image)->GetObject().SetActive(false);
        }
    });
}

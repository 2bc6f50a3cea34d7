#include "cards/summons/purchase_button.h"

#include <fmt/format.h>

#include "player/resources_manager.h"

PurchaseButton& AddPurchaseButton(Parent parent, const std::string& name, const Place& place) {
    Button& button = AddButton(parent, name, place, theme::buy);
    auto& added = button.GetObject().Add<PurchaseButton>();
    added.button = &button;
    added.targetText = &AddLabel(button, {Stretch(16, 16), Middle(44, -26)}, "", theme::name, Align::Center);
    added.priceText =
        &AddLabel(button, {Stretch(16, 16), Middle(58, 24)}, "", {38, theme::text}, Align::Center);
    return added;
}

void PurchaseButton::ShowPrice(int target, const Specification& cost) {
    const ResourceAmount price(cost);
    const bool canPay = PlayerCanAfford(price);
    ShowOffer(target, cost.specificationResource->resourceIcon, price.ToString(),
              canPay ? theme::buy : theme::disabled);
    if (!canPay) priceText->color = theme::cannotPay;
}

void PurchaseButton::ShowOffer(int target, const std::string& icon, const std::string& price, Color color) {
    GetObject().Get<Frame>()->color = color;
    targetText->text = fmt::format("SUMMON X{}", target);
    priceText->text = fmt::format("<size=50><sprite={}></size> {}", icon, price);
    priceText->color = theme::text;
}

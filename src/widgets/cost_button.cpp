#include "widgets/cost_button.h"

void CostButton::Show(const std::string& icon, const std::string& cost, Afford afford) {
    GetObject().GetInChildren<Frame>()->color = afford == Afford::Yes ? color : theme::disabled;
    coin->picture = icon;
    price->text = cost;
    price->color = afford == Afford::Yes ? theme::text : theme::cannotPay;
}

CostButton& AddCostButton(Parent parent, const std::string& verb, const Place& place, Color color) {
    Button& button = AddButton(parent, verb, place, color);
    AddCaption(button, verb, {{0, 20, 0.56f, -6}, Stretch(12, 22)}, {52, theme::text});
    Frame& pill = AddFrame(button, {{0.56f, 0, 1, -24}, {0.22f, -4, 0.78f, -4}}, frames::pill,
                           theme::ink.WithAlpha(0.55f), 0.8f);
    auto& added = button.GetObject().Add<CostButton>();
    added.button = &button;
    added.color = color;
    added.coin = &AddImage(pill, {Left(4, 68), Middle(68)}, "");
    added.price = &AddLabel(pill, {Stretch(74, 18), Stretch(4, 4)}, "", {42, theme::text}, Align::Center);
    return added;
}

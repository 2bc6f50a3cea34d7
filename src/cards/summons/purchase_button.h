#pragma once

#include "engine/interface/build.h"

class Specification;

// A button with "SUMMON X11" above the price. Grey if the player cannot have it now.
class PurchaseButton : public Component {
public:
    Button* button = nullptr;

    void ShowPrice(int target, const Specification& cost);
    void ShowOffer(int target, const std::string& icon, const std::string& price, Color color);

    Label *targetText = nullptr, *priceText = nullptr;
};

PurchaseButton& AddPurchaseButton(Parent parent, const std::string& name, const Place& place);

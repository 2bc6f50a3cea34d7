#pragma once

#include "engine/interface/build.h"

class Specification;

// "SUMMON X11" over what it costs. Grey when he cannot have it; it can still be pressed, to say why.
class PurchaseButton : public Component {
public:
    Button* button = nullptr;

    void ShowPrice(int target, const Specification& cost);
    void ShowOffer(int target, const std::string& icon, const std::string& price, Color color);

    Label *targetText = nullptr, *priceText = nullptr;
};

PurchaseButton& AddPurchaseButton(Parent parent, const std::string& name, const Place& place);

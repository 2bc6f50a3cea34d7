#pragma once

#include "engine/interface/build.h"

// The wide button at the foot of a window: a verb, and beside it what that costs. When the player cannot pay
// it is grey and its price pink; it can still be pressed, to say why.
class CostButton : public Component {
public:
    enum class Afford { No, Yes };
    void Show(const std::string& icon, const std::string& cost, Afford afford);

    Button* button = nullptr;
    Color color;
    Image* coin = nullptr;
    Label* price = nullptr;
};

inline CostButton::Afford Affords(bool canPay) { return static_cast<CostButton::Afford>(canPay); }

CostButton& AddCostButton(Parent parent, const std::string& verb, const Place& place,
                          Color color = theme::buy);

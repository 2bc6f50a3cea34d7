#pragma once

#include "engine/interface/build.h"

// The wide button at the bottom of a window: a verb, with the price beside it. If the player cannot pay, the
// button is grey and its price pink. It can still be pressed, to explain why.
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

#pragma once

#include "engine/interface/build.h"

// Wide buttons side by side, of which one is lit: the tabs inside a window.
class ChoiceBar : public Component {
public:
    Event<int> OnChosen;
    int chosen = 0;

    // The button's name is also its caption.
    Button& AddChoice(const std::string& name, const std::string& icon);
    void Choose(int index);

private:
    void Light();

    struct Choice {
        Box* box;
        Frame* frame;
        Label* caption;
    };
    std::vector<Choice> choices;
};

ChoiceBar& AddChoiceBar(Parent parent, const Place& place);

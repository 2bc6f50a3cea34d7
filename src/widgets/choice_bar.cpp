#include "widgets/choice_bar.h"

Button& ChoiceBar::AddChoice(const std::string& name, const std::string& icon) {
    Button& button = AddBareButton(*this, name, Fill());
    Frame& frame = AddFrame(button, Fill(), frames::panel, theme::bar, 0.72f);
    AddImage(button, {Left(26, 60), Middle(60)}, icon);
    Label& caption = AddCaption(button, name, {Stretch(90, 40), Stretch(8, 8)}, {34, theme::text});
    button.OnClick.Add(*this, [this, index = static_cast<int>(choices.size())] { Choose(index); });
    choices.push_back({button.GetObject().Get<Box>(), &frame, &caption});

    const float part = 1.0f / static_cast<float>(choices.size());
    float from = 0;
    for (const Choice& choice : choices) {
        choice.box->SetPlace({{from, 4, from + part, -4}, Stretch()});
        from += part;
    }
    Light();
    return button;
}

void ChoiceBar::Choose(int index) {
    if (std::exchange(chosen, index) == index) return;
    Light();
    OnChosen.Raise(index);
}

void ChoiceBar::Light() {
    for (const Choice& choice : choices) {
        const bool isLit = &choice == &choices[chosen];
        choice.frame->color = isLit ? theme::selected : theme::bar;
        choice.caption->color = isLit ? theme::text : theme::mutedText;
    }
}

ChoiceBar& AddChoiceBar(Parent parent, const Place& place) {
    return AddBox(parent, place, "Choices").GetObject().Add<ChoiceBar>();
}

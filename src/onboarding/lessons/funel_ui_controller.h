#pragma once

#include <string>

#include "engine/interface/build.h"

// The box through which lessons talk: a portrait, a name, and a line that types itself out. The whole box is
// the button "Dialogue/Next". A tap beside it writes the line out, and after that counts as one on the box.
//
//     FunelUIController& box = AddDialogueBox(canvas);
//     box.SetText("Hold the line!", ModularGrannyEnabler::GetSheppardSprite(), "CPT. SHEPPARD");
//     box.AppearFunelUI();
//     co_await box.WaitForTap();
class FunelUIController : public Component {
public:
    Button* tapButton = nullptr;

    void SetText(const std::string& textToSet, const std::string& character,
                 const std::string& nameCharacter);
    void AppearFunelUI();
    void DisappearFunelUI();
    Routine WaitForTap();

    // The small hand in its corner. While that is hidden the box takes no tap.
    void ShowHelper();
    void HideHelper();
    // It stands below the fight, or lower down where it would hide this part of the screen.
    void KeepClearOf(Rect area);
    void StandAt(float top);

    void Build();

private:
    void BuildSpeaker();
    Routine Speak();
    void TapBeside();

    Group* funelUI = nullptr;
    Box *content = nullptr, *body = nullptr;
    Image* characterImage = nullptr;
    Label *characterNameText = nullptr, *tutorialText = nullptr;
    Object* helper = nullptr;
    std::string lines;
    RoutineHandle setText, voice;
    int taps = 0;
    double tappedBesideAt = 0;
};

// Hidden at first. The parent is as large as the screen.
FunelUIController& AddDialogueBox(Parent parent);

#pragma once

#include <string>

#include "engine/interface/build.h"

// The dialogue box of the lessons: a portrait, a name, and a line that types itself out. The whole box is the
// button "Dialogue/Next". A tap beside the box completes the line; the next one counts as a tap on the box.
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

    // Show or hide the small hand in the box's corner. While it is hidden, the box ignores taps.
    void ShowHelper();
    void HideHelper();
    // Places the box below the fight, or further down if it would hide this part of the screen.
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

// Adds a box that is hidden at first. Its parent must be as large as the screen.
FunelUIController& AddDialogueBox(Parent parent);

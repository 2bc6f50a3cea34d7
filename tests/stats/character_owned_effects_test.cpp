#include "stats/character_owned_effects.h"

#include <gtest/gtest.h>

#include "engine/frame.h"
#include "engine/interface/build.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/characters/characters.h"
#include "records/stats/statistics.h"

namespace {

TEST(CharacterOwnedEffects, APressShowsWhatABonusDoesAndAnotherClosesIt) {
    SetScreenSize({1080, 1920});
    StatisticSO attack;
    attack.nameStatistic = "Attack";
    attack.statisticRepresentation.spriteStatistic = "icons/bullet";
    const std::vector<OwnedEffectCharacter> levels = {{&attack, {8, 0}, 5}, {&attack, {12.5f, 0}, 10}};
    const std::vector<OwnedEffectCharacter> promotions = {{&attack, {5, 0}, 1}};

    Object& canvas = CreateCanvas("Hero", 0);
    CharacterOwnedEffectsController* bonuses = nullptr;
    Create("Bonuses", &canvas, [&](Object& object) {
        object.Add<Box>().SetPlace(At(300, 900, 382, 195));
        bonuses = &object.Add<CharacterOwnedEffectsController>();
    });
    auto press = [](const char* name) {
        EXPECT_EQ(PressControl(name), "");
        for (int i = 0; i < 3; ++i) StepFrame(0.02f);
    };
    // Returns all texts of the popup, or nothing if it is closed.
    auto read = [&] {
        std::string text;
        for (Label* label : FindAll<Label>()) {
            if (label->GetObject().GetInParents<OwnedEffectInfoController>()) text += label->text + "|";
        }
        return text;
    };

    bonuses->Setup(levels, promotions, 9, 0);
    StepFrame(0.02f);
    press("Bonus 1");
    EXPECT_EQ(read(), "Increase Attack by 8%|For all heroes||");
    press("Bonus 2");
    EXPECT_EQ(read(), "Increase Attack by 12.5%|For all heroes|Unlock at Lv 10|");
    press("Bonus 2");
    EXPECT_EQ(read(), "");
    press("Bonus 6");
    EXPECT_EQ(read(), "Increase Attack by 5%|For all heroes||");
    bonuses->Setup(levels, promotions, 10, 3);
    press("Bonus 6");
    EXPECT_EQ(read(), "Increase Attack by 15%|For all heroes||");
    canvas.SetActive(false);
    canvas.SetActive(true);
    EXPECT_EQ(read(), "") << "an open popup would cover the page that the player returns to";
    UnloadEverything();
    StepFrame(0);
}

}  // namespace

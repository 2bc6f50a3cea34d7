#include "characters/new_bonus_window.h"

#include <fmt/format.h>

#include "cards/prize_window.h"
#include "characters/hero_pieces.h"
#include "characters/player_character_gear_manager.h"
#include "engine/color_text.h"
#include "records/stats/statistics.h"
#include "widgets/celebration.h"
#include "widgets/sounds.h"

namespace {

const Sound bonusSound("level_up");

class NewBonusWindow : public PrizeWindow {
public:
    void Present(const OwnedEffectCharacter& effect, IdleNumber percentage) {
        const PlayerInstance& character = GetCurrentCharacter();
        const StatisticSO& statistic = *effect.statisticModel;
        stage->RefreshGearedView(*character.GetModel());
        characterName->text = character.CharacterName();
        characterLevel->text = fmt::format("Lv {}", character.GetLevel());
        ownedIcon->picture = statistic.statisticRepresentation.spriteStatistic;
        ownedDescription->text = fmt::format("Increase {} <size=64>{}</size>", statistic.nameStatistic,
                                             Colored("by " + percentage.ToPercent(), theme::betterNumber));
        Show();
        PopIn(*ownedIcon->GetObject().GetParent(), 0.6f, 0.15f);
        stage->TriggerLevelUpVFX();
        confetti->Throw();
        PlayOneShotUI(bonusSound);
    }

private:
    void Build() override {
        Frame& panel = MakePrizeWindow("New bonus", {900, 880}).panel;
        stage = &AddHeroStage(panel, At(40, 88, 380, 440), 330, 52);
        Frame& well = AddFrame(panel, {Stretch(436, 40), Top(88, 440)}, frames::panel, theme::well, 0.72f);
        ownedIcon = &AddEmblem(well, {Middle(180), Top(160, 180)}, "");
        characterName = &AddLabel(well, {Stretch(20, 20), Top(20, 60)}, "", {50, theme::text}, Align::Center);
        characterLevel = &AddLabel(well, {Stretch(20, 20), Top(80, 46)}, "", theme::amount, Align::Center);
        AddLabel(well, {Stretch(20, 20), Bottom(24, 56)}, "Unlocked", {44, theme::betterNumber},
                 Align::Center);
        ownedDescription = &AddParagraph(panel, {Stretch(40, 40), Top(548, 130)}, "", {44, theme::text});
        CloseOn(AddActionButton(panel, "OK", {Stretch(60, 60), Bottom(44, 140)}, theme::buy, "OK"));
        confetti = &AddConfetti(*this);
    }

    PlayerCharacterView* stage = nullptr;
    Label *characterName = nullptr, *characterLevel = nullptr, *ownedDescription = nullptr;
    Image* ownedIcon = nullptr;
    Confetti* confetti = nullptr;
};
const RegisteredWindow<NewBonusWindow> newBonusWindow("New bonus");

}  // namespace

void ShowNewBonus(const OwnedEffectCharacter* effect, IdleNumber percentage) {
    newBonusWindow.Get().Present(*effect, percentage);
}

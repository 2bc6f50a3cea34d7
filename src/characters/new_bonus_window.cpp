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
        backdrop->Show(*character.GetModel()->roleCharacter);
        head->Show(*character.GetModel());
        characterName->text = character.CharacterName();
        characterLevel->text = fmt::format("Lv {}", character.GetLevel());
        ownedIcon->picture = statistic.statisticRepresentation.spriteStatistic;
        ownedDescription->text =
            fmt::format("Increase {} <size=54>{}</size>", statistic.nameStatistic,
                        Colored("by " + percentage.ToString() + "%", theme::betterNumber));
        Show();
        PopIn(ownedIcon->GetObject(), 0.6f, 0.15f);
        confetti->Throw();
        PlayOneShotUI(bonusSound);
    }

private:
    void Build() override {
        Frame& panel = MakePrizeWindow("New bonus", {820, 680}).panel;
        backdrop = &AddRoleBackdrop(panel, At(40, 84, 250, 250));
        head = &AddHeroHead(*backdrop, Fill(8));
        characterName = &AddLabel(panel, {Stretch(320, 40), Top(94, 60)}, "", {50, theme::text});
        characterLevel = &AddLabel(panel, {Stretch(320, 40), Top(156, 46)}, "", theme::amount);
        Frame& well = AddFrame(panel, {Stretch(320, 40), Top(222, 112)}, frames::panel, theme::well, 0.72f);
        ownedIcon = &AddImage(well, {Left(18, 84), Middle(84)}, "");
        AddLabel(well, {Stretch(120, 16), Stretch()}, "Unlocked", {38, theme::betterNumber});
        ownedDescription = &AddParagraph(panel, {Stretch(40, 40), Top(356, 124)}, "", {40, theme::text});
        CloseOn(AddActionButton(panel, "OK", {Stretch(60, 60), Bottom(44, 140)}, theme::buy, "OK"));
        confetti = &AddConfetti(*this);
    }

    RoleBackdrop* backdrop = nullptr;
    PlayerUIAvatar* head = nullptr;
    Label *characterName = nullptr, *characterLevel = nullptr, *ownedDescription = nullptr;
    Image* ownedIcon = nullptr;
    Confetti* confetti = nullptr;
};
const RegisteredWindow<NewBonusWindow> newBonusWindow("New bonus");

}  // namespace

void ShowNewBonus(const OwnedEffectCharacter* effect, IdleNumber percentage) {
    newBonusWindow.Get().Present(*effect, percentage);
}

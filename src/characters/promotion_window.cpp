// Shows what the next promotion of the hero in use costs and gives.

#include <fmt/format.h>

#include "characters/hero_pieces.h"
#include "characters/player_character_gear_manager.h"
#include "engine/color_text.h"
#include "player/resources_manager.h"
#include "records/characters/level_ruling.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

// One of the two prices, above the amount that the player has.
struct PriceTile {
    Image* icon = nullptr;
    Label *needed = nullptr, *owned = nullptr;

    void Build(Frame& panel, Span across) {
        Frame& tile = AddFrame(panel, {across, Top(630, 180)}, frames::panel, theme::card);
        icon = &AddImage(tile, {Left(30, 112), Middle(112)}, "");
        needed = &AddLabel(tile, {Stretch(162, 20), Top(34, 62)}, "", theme::title);
        owned = &AddLabel(tile, {Stretch(162, 20), Top(100, 42)}, "", theme::small);
    }
    void Show(const ResourceAmount& price) const {
        icon->picture = price.GetModel()->resourceIcon;
        needed->text = price.ToString();
        needed->color = PlayerCanAfford(price) ? theme::text : theme::danger;
        owned->text = "You have " + GetOwned(price.GetModel()).ToString();
    }
};

class PromotionPanelController : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Promotion", {960, 1200});
        stage = &AddHeroStage(panel, At(30, 80, 400, 470), 330, 62);
        Box& facts = AddBox(panel, {Stretch(460, 30), Top(80, 470)});
        rankImage = &AddImage(facts, At(0, 8, 84, 84), "");
        characterName = &AddLabel(facts, {Stretch(96, 0), Top(0, 58)}, "", {50, theme::text});
        characterRarity = &AddLabel(facts, {Stretch(96, 0), Top(60, 40)}, "", theme::detail);
        Frame& levels = AddFrame(facts, {Stretch(), Top(130, 120)}, frames::panel, theme::well);
        nextUpgradeLevelText = &AddLabel(levels, Fill(16), "", {48, theme::softText}, Align::Center);
        Frame& bonus = AddFrame(facts, {Stretch(), Stretch(268, 0)}, frames::panel, theme::card);
        effectIcon = &AddImage(bonus, {Left(24, 104), Middle(104)}, "");
        effectName = &AddLabel(bonus, {Stretch(146, 20), Top(40, 48)}, "");
        effectAmount = &AddLabel(bonus, {Stretch(146, 20), Top(92, 66)}, "", {56, theme::betterNumber});

        AddLabel(panel, {Stretch(), Top(570, 48)}, "Price", theme::detail, Align::Center);
        gold.Build(panel, Left(30, 440));
        manuals.Build(panel, Right(30, 440));
        promoteButton = &AddButton(panel, "Promote", {Stretch(30, 30), Top(846, 154)}, theme::buy);
        AddCaption(*promoteButton, "Promote", {Stretch(20, 20), Stretch(10, 20)}, theme::title);
        CloseOn(AddActionButton(panel, "Cancel", {Middle(500), Bottom(48, 116)}, theme::quiet, "Cancel"));

        promoteButton->OnClick.Add(*this, &PromotionPanelController::Promote);
        Follow(GetWallet().OnResourcesUpdate);
    }

    void Refresh() override {
        const PlayerInstance& character = GetCurrentCharacter();
        const auto promotion = PlayerCharacterGearManager::FindNextPromotion(character);
        if (!promotion) return;  // the promotion was bought, and the window is closing
        stage->RefreshGearedView(*character.GetModel());
        rankImage->picture = Shared<RankLevelsListSO>().ReturnLevelRankSprite(character.GetLevel());
        characterName->text = character.CharacterName();
        characterRarity->text = DescribeRarity(*character.GetModel());
        nextUpgradeLevelText->text =
            fmt::format("LV {}  <sprite=icons/next>  {}", character.GetLevel(),
                        Colored(std::to_string(promotion->nextCap), theme::betterNumber));
        const StatisticSO& statistic = *promotion->effect->statisticModel;
        effectIcon->picture = statistic.statisticRepresentation.spriteStatistic;
        effectName->text = statistic.nameStatistic;
        effectAmount->text = "+" + promotion->percentage.ToPercent();
        gold.Show(promotion->gold);
        manuals.Show(promotion->manuals);
        const bool canPay = PlayerCanAfford(promotion->gold) && PlayerCanAfford(promotion->manuals);
        promoteButton->GetObject().Get<Frame>()->color = canPay ? theme::buy : theme::disabled;
    }

    void Promote() {
        PlayerInstance& character = GetCurrentCharacter();
        const auto promotion = PlayerCharacterGearManager::FindNextPromotion(character);
        if (!promotion || !IsOpen()) return Hide();
        for (const ResourceAmount& price : {promotion->manuals, promotion->gold}) {
            if (!PlayerCanAfford(price))
                return ShowNotice("Not enough " + price.GetModel()->resourceName + "!");
        }
        Hide();
        PlayerCharacterGearManager::Promote(character);
        VibrationManager::Heavy();
    }

    PlayerCharacterView* stage = nullptr;
    Image *rankImage = nullptr, *effectIcon = nullptr;
    Label *characterName = nullptr, *characterRarity = nullptr, *nextUpgradeLevelText = nullptr,
          *effectName = nullptr, *effectAmount = nullptr;
    PriceTile gold, manuals;
    Button* promoteButton = nullptr;
};
const RegisteredWindow<PromotionPanelController> promotionWindow("Hero promotion");

}  // namespace

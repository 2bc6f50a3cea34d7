// The first page of the HERO tab: the hero in use, his gear, his bonuses, and the button that upgrades him.

#include <fmt/format.h>

#include "battle/battle_events.h"
#include "cards/prize_window.h"
#include "characters/gear/gear_slots_view.h"
#include "characters/hero_pieces.h"
#include "characters/new_bonus_window.h"
#include "characters/player_character_gear_manager.h"
#include "characters/player_character_selection_manager.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "player/resources_manager.h"
#include "records/characters/level_ruling.h"
#include "records/player/resource_kinds.h"
#include "records/shared.h"
#include "visuals/show_hide_helmet.h"
#include "widgets/badges.h"
#include "widgets/page_tabs.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float repeatSeconds = 0.045f;  // between two shards while UPGRADE is held
constexpr float barSeconds = 0.3f;
constexpr float hiddenHelmetAlpha = 0.35f;
constexpr Place bigButton = {Stretch(24, 24), Bottom(22, 154)};

// The places of the parts above the experience bar. On a tall screen, the hero has more width, and his facts
// are below him.
struct Layout {
    Place stage, slots, title, skill, bonuses, veteran;
    float heroHeight;
};
constexpr float tallScreen = 2240, tabletHeroHeight = 540;
constexpr Span factsColumn = Right(0, bonusRowsSize.x), wideColumn = Stretch(0, bonusRowsSize.x + 16);
constexpr Layout usualLayout = {.stage = {Stretch(0, 600), Stretch()},
                                .slots = {Right(405, 178), Stretch(4, 0)},
                                .title = {factsColumn, Top(0, 96)},
                                .skill = {factsColumn, {0.33f, -84, 0.33f, 82}},
                                .bonuses = {factsColumn, {0.66f, -99, 0.66f, bonusRowsSize.y - 99}},
                                .veteran = {factsColumn, Bottom(0, 88)},
                                .heroHeight = 392};
constexpr Layout tallLayout = {.stage = {Stretch(0, 204), Stretch(0, 312)},
                               .slots = {Right(0, 188), Stretch(4, 312)},
                               .title = {wideColumn, Bottom(186, 96)},
                               .skill = {wideColumn, Bottom(0, 166)},
                               .bonuses = {factsColumn, Bottom(100, bonusRowsSize.y)},
                               .veteran = {factsColumn, Bottom(0, 88)},
                               .heroHeight = 470};

const Sound enhanceSound("upgrade"), levelSound("hero_level"), helmetSound("equip");

class PlayerCharacterGearGUI : public LiveView {
    // --- Layout ---

    void Build() override {
        Box& upper = AddBox(*this, {Stretch(24, 24), Stretch(2, 274)});
        const Layout& layout = GetScreenSize().y < tallScreen ? usualLayout : tallLayout;
        BuildStage(upper, layout);
        AddGearSlotsView(upper, layout.slots);
        BuildFacts(upper, layout);
        BuildExperience();
        BuildButtons();

        OnOwnedEffectUnlocked().Add(*this, ShowNewBonus);
        OnPromoteCharacter().Add(*stage, &PlayerCharacterView::TriggerLevelUpVFX);
        for (Event<>* event :
             {&GetWallet().OnResourcesUpdate, &OnCardsChanged(), &OnHelmetHide(), &OnVeteranPoint(),
              &OnNewCharacterEquipped(), &OnPromoteCharacter(), &OnScreensChanged()}) {
            Follow(*event);
        }
    }

    void BuildStage(Box& upper, const Layout& layout) {
        const float heroHeight = IsTablet(GetScreenSize()) ? tabletHeroHeight : layout.heroHeight;
        stage = &AddHeroStage(upper, layout.stage, heroHeight, 126);
        Button& helmet = AddButton(*stage, "Show helmet", {Right(12, 84), Top(12, 84)}, theme::quiet);
        helmetIcon = &AddImage(helmet, {Middle(62), Middle(62, -3)}, "icons/helmet");
        helmet.OnClick.Add(*this, [] {
            PlayOneShotUI(helmetSound);
            SetHelmetVisual(!IsHelmetShown());
        });
        Button& heroes = AddButton(*stage, "Heroes", {Stretch(14, 14), Bottom(12, 72)}, theme::action);
        AddCaption(heroes, "<size=44><sprite=icons/swap></size> Heroes", {Stretch(12, 12), Stretch(6, 10)},
                   {32, theme::text});
        heroes.OnClick.Add(*this, [] { OpenScreen("Heroes"); });
    }

    void BuildFacts(Box& upper, const Layout& layout) {
        Box& title = AddBox(upper, layout.title, "Title");
        rankImage = &AddImage(title, At(0, 8, 78, 78), "");
        characterName = &AddLabel(title, {Stretch(88, 0), Top(0, 58)}, "", {52, theme::text});
        characterRank = &AddLabel(title, {Stretch(88, 0), Top(58, 38)}, "", {28, theme::number});
        uniqueSkill = &AddUniqueSkillPanel(upper, layout.skill);
        bonuses = &AddBonusRows(upper, layout.bonuses);

        Button& veteran = AddButton(upper, "Veteran", layout.veteran, theme::quiet);
        AddImage(veteran, {Left(24, 66), Middle(66, -3)}, "icons/veteran");
        AddCaption(veteran, "Veteran", {Left(96, 160), Stretch(8, 14)}, {30, theme::text});
        veteranPoints =
            &AddLabel(veteran, {Right(22, 100), Stretch(8, 14)}, "", {32, theme::number}, Align::Right);
        AddNamedBadge(veteran, "Hero/Hero/Veteran", 42);
        veteran.OnClick.Add(*this, [] { OpenScreen("Veteran"); });
    }

    void BuildExperience() {
        Box& row = AddBox(*this, {Stretch(24, 24), Bottom(172, 104)}, "Experience");
        experienceBar = &AddSlider(row, {Stretch(60, 0), Middle(58)}, theme::selected);
        characterExperience = &AddLabel(*experienceBar, Fill(), "", {32, theme::text}, Align::Center);
        Image& star = AddImage(row, {Left(-10, 112), Middle(112, -4)}, "icons/star");
        levelStar = &star.GetObject();
        characterLevel = &AddLabel(star, {Middle(64), Middle(44, 7)}, "", {34, theme::text}, Align::Center);
    }

    void BuildButtons() {
        upgradeButton = &AddButton(*this, "Upgrade", bigButton, theme::buy);
        AddImage(*upgradeButton, {Middle(112, -176), Middle(112, -6)}, kinds::shards->resourceIcon);
        AddLabel(*upgradeButton, {Middle(360, 76), Top(20, 64)}, "UPGRADE", theme::title);
        shardCount = &AddLabel(*upgradeButton, {Middle(360, 76), Top(82, 46)}, "");
        videoMark = &AddBadge(*upgradeButton, Badge::Video, 64);
        upgradeButton->OnPointerDown.Add(*this, [this] {
            holding.Stop();
            holding = StartRoutine(ReUpgradeSequence());
        });

        promoteButton = &AddButton(*this, "Promote", bigButton, theme::special);
        AddCaption(*promoteButton, "<size=92><sprite=icons/rank_sergeant></size> Promote",
                   {Stretch(20, 20), Stretch(10, 20)}, theme::title);
        promoteButton->OnClick.Add(*this, [] { OpenScreen("Hero promotion"); });
    }

    // --- What it shows ---

    void Refresh() override {
        const PlayerInstance& character = GetCurrentCharacter();
        const CharacterUnitSO& model = *character.GetModel();
        const auto& ranks = Shared<RankLevelsListSO>();
        const int level = GetShownLevel(character);
        stage->RefreshGearedView(model);
        helmetIcon->color = Color().WithAlpha(IsHelmetShown() ? 1 : hiddenHelmetAlpha);
        characterName->text = character.CharacterName();
        characterRank->text = ranks.ReturnLevelRankName(level) + "  " + DescribeRarity(model);
        rankImage->picture = ranks.ReturnLevelRankSprite(level);
        uniqueSkill->SetUniqueSkillInfo(model.uniqueSkill);
        veteranPoints->text = std::to_string(character.VeteranPoints);
        ShowExperience(character);
        ShowButtons(character);

        // Gold comes in all the time and refreshes the page. That must not close the bonus that the player is
        // reading.
        const Progress progress = {&model, character.GetLevel(),
                                   character.levelAttributeInstance->promotionsApplied};
        if (std::exchange(shown, progress) != progress) SetupOwnedEffects(*bonuses, character);
    }

    // A hero can be above the last level, if one shard gave several levels or the last level was lowered.
    static int GetShownLevel(const PlayerInstance& character) {
        return std::min(character.GetLevel(),
                        character.levelAttributeInstance->GetModel()->maxPromotionLevel);
    }

    void ShowExperience(const PlayerInstance& character) {
        const LevelAttributeInstance& level = *character.levelAttributeInstance;
        const bool isFull = character.IsAtLastLevel() || level.currentLevel == character.GetPromotionCap();
        characterLevel->text = std::to_string(GetShownLevel(character));
        characterExperience->text = isFull ? "Max Level" : level.GetCurrentTargetString();
        const float part =
            static_cast<float>(level.currentAmount) / static_cast<float>(std::max(level.targetAmount, 1));
        tween::Kill(*experienceBar);
        if (isFull) {
            experienceBar->value = 1;
            return;
        }
        if (level.currentLevel != shown.level) experienceBar->value = 0;  // so that it never runs backwards
        tween::To(*experienceBar, &Slider::value, part, barSeconds);
    }

    void ShowButtons(const PlayerInstance& character) {
        promoteButton->GetObject().SetActive(character.WaitsForPromotion());
        upgradeButton->GetObject().SetActive(!character.WaitsForPromotion() && !character.IsAtLastLevel());
        const int shards = GetOwned(kinds::shards).amountInteger;
        const bool offersVideo = shards <= 0 && PlayerCharacterGearManager::IsShardVideoAvailable();
        upgradeButton->GetObject().Get<Frame>()->color = shards > 0    ? theme::buy
                                                         : offersVideo ? theme::special
                                                                       : theme::disabled;
        shardCount->text = fmt::format("{} / 1", shards);
        shardCount->color = shards > 0 ? theme::text : theme::cannotPay;
        videoMark->SetActive(offersVideo);
    }

    // --- What it does ---

    Routine ReUpgradeSequence() {
        Rhythm shards;
        while (SpendShard()) {
            co_await shards.Next(repeatSeconds);
            if (!upgradeButton->IsHeld()) co_return;
        }
    }

    bool SpendShard() {
        const int levelBefore = GetCurrentCharacter().GetLevel();
        if (!PlayerCharacterGearManager::UpgradeCharacter()) return false;
        stage->TriggerUpgradeVFX();
        PlayOneShotUI(enhanceSound);
        VibrationManager::Light();
        if (GetCurrentCharacter().GetLevel() > levelBefore) {
            stage->TriggerLevelUpVFX();
            Swell(*levelStar, 0.35f);
            PlayOneShotUI(levelSound);
        }
        return true;
    }

    struct Progress {
        const CharacterUnitSO* hero = nullptr;
        int level = 0, promotions = 0;
        bool operator==(const Progress&) const = default;
    };
    Progress shown;
    RoutineHandle holding;

    PlayerCharacterView* stage = nullptr;
    CharacterUniqueSkillController* uniqueSkill = nullptr;
    CharacterOwnedEffectsController* bonuses = nullptr;
    Image *helmetIcon = nullptr, *rankImage = nullptr;
    Label *characterName = nullptr, *characterRank = nullptr, *characterLevel = nullptr,
          *characterExperience = nullptr, *veteranPoints = nullptr, *shardCount = nullptr;
    Slider* experienceBar = nullptr;
    Button *upgradeButton = nullptr, *promoteButton = nullptr;
    Object *levelStar = nullptr, *videoMark = nullptr;
};
const RegisteredPrefab heroPage("hero_page", FurnishWith<PlayerCharacterGearGUI>);

}  // namespace

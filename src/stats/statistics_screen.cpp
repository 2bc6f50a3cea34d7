#include "stats/statistics_screen.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/clock.h"
#include "engine/interface/screens.h"
#include "engine/interface/touch.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "player/feature_time_tracker.h"
#include "player/persistency_loaded.h"
#include "player/resources_manager.h"
#include "player/unlocking_manager.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "stats/owned_effects_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "stats/stat_sources.h"
#include "stats/total_power.h"
#include "widgets/badges.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"
#include "widgets/sounds.h"
#include "widgets/tooltips.h"

namespace {

const Sound upgradeSound("upgrade");
constexpr float rowHeight = 113, rowGap = 8;
constexpr Color lockedRow = Color::Hex(0x3E4676);
constexpr Color buyingRow = Color::Hex(0x6A78BC);
constexpr float lockedAlpha = 0.55f;  // for the picture of a locked statistic

constexpr float lookSeconds = 0.25f;  // between two looks at where the mission's row and full rows are
constexpr float openingSeconds = 0.8f;
// Full rows sink to the end once no finger has touched the list for this long. Sooner, the player would press
// what has moved up under his thumb.
constexpr float restSeconds = 5;
constexpr float longestTapSeconds = 0.25f;
constexpr Place valuePlace = {Left(122, 130), Top(58, 40)};  // narrow, so that the value bounces on the spot
constexpr Place namePlace = {Left(122, 400), Top(14, 44)};

}  // namespace

Event<bool>& OnCollectTabShown() {
    static Event<bool> event;
    return event;
}

// --- The screen ---

void PlayerStatisticsUpgradeGUI::Wake() {
    Frame& panel = AddFrame(*this, {Stretch(12, 12), Stretch(88, 0)}, frames::panel, theme::panel);
    tabs = &AddTabRow(*this, {Left(26, 480), Top(12, TabRow::height)});
    tabs->AddTab("Stats", 230);
    AddNamedBadge(tabs->AddTab("Collect", 230), "Collect", 42);

    ScrollParts scroll = AddScrollList(panel, {Stretch(15, 15), Stretch(17, 14)}, rowGap);
    statsParent = &scroll.view.GetObject();
    list = &scroll.content;

    hands = &AddBox(panel, Fill(), "Hands").GetObject();
    scrollUpgradeHelperUp = &AddPointingHand(*hands, {Middle(100), Top(24, 100)});
    scrollUpgradeHelperDown = &AddPointingHand(*hands, {Middle(100), Bottom(24, 100)}, 180);

    Frame& notice = AddFrame(*this, {Middle(470), Top(150, 96)}, frames::panel, theme::danger, 0.72f);
    notice.receivesTouches = false;
    AddLabel(notice, Fill(14), "<sprite=icons/coin> Not enough gold", theme::name, Align::Center);
    notEnoughMoneyPanel = &notice.GetObject();
    notEnoughMoneyPanel->Add<Group>().blocksTouches = false;
    notEnoughMoneyPanel->SetActive(false);

    permanentTotalPowerText =
        &AddLabel(*this, {Right(26, 500), Top(12, TabRow::height)}, "", {44, theme::number}, Align::Right);
    permanentTotalPowerText->GetObject().name = "Power";
    // An invisible image over the number, for its tooltip.
    totalPowerTooltip =
        &AddImage(*this, {Right(26, 300), Top(12, TabRow::height)}, "icons/swords", Color().WithAlpha(0))
             .GetObject();
    totalPowerTooltip->Add<TooltipOrigin>();
    tabs->OnChosen.Add(*this, [this](int tab) { SetSwapPanels(tab == 0); });
    SetSwapPanels(true);
}

void PlayerStatisticsUpgradeGUI::Start() {
    Setup();
    StartRoutine(Watch());
    if (auto* wallet = Singleton<ResourcesManager>::get()) {
        wallet->OnResourcesUpdate.Add(*this, &PlayerStatisticsUpgradeGUI::RefreshPanelsStatistics);
    }
    if (auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get()) {
        shop->OnStatisticUnlocked.Add(*this, &PlayerStatisticsUpgradeGUI::RefreshPanelsStatistics);
    }
    OnRecalculateTotalPower().Add(*this, &PlayerStatisticsUpgradeGUI::RefreshPanelsStatistics);
    OnRecalculateTotalPower().Add(*this, &PlayerStatisticsUpgradeGUI::ShowTotalPower);
    if (onPersistencyLoaded) onPersistencyLoaded->emptyEvent.Add(*this, &PlayerStatisticsUpgradeGUI::Setup);
}

void PlayerStatisticsUpgradeGUI::Update() {
    const auto isOnList = [this](const Touch& touch) {
        return statsParent->Get<Box>()->GetScreenArea().Contains(touch.position);
    };
    if (std::ranges::any_of(GetTouches(), isOnList)) touchedAt = Now().gameTime;
}

void PlayerStatisticsUpgradeGUI::Setup() {
    DestroyChildren(*list);
    panels.clear();
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    for (const auto& statistic : player->Statistics) {
        Create(statistic->GetModel()->nameStatistic, list, [&](Object& row) {
            row.Add<Box>().SetPlace({Stretch(), Top(0, rowHeight)});
            auto& panel = row.Add<PlayerStatisticUpgradePanel>();
            panel.instance = statistic;
            panel.Build();
            panel.OnNotEnoughMoneyCalled.Add(*this, &PlayerStatisticsUpgradeGUI::SetNotEnoughMoneyPopoUp);
            panels.push_back(&panel);
        });
    }
    RefreshPanelsStatistics();
    SinkFullRows();
    ShowTotalPower();
}

void PlayerStatisticsUpgradeGUI::ShowTotalPower() {
    permanentTotalPowerText->text = "<size=28><color=#C9D2FF>Power</color></size> <sprite=icons/swords> " +
                                    CalculateShownPower().ToString();
}

void PlayerStatisticsUpgradeGUI::RefreshPanelsStatistics() {
    for (PlayerStatisticUpgradePanel* panel : panels) panel->RefreshState();
}

void PlayerStatisticsUpgradeGUI::SinkFullRows() {
    for (const PlayerStatisticUpgradePanel* panel : panels) {
        const StatisticInstance& statistic = *panel->instance;
        if (statistic.level >= statistic.GetModel()->maxLevel) panel->GetObject().SetSiblingIndex(-1);
    }
}

void PlayerStatisticsUpgradeGUI::SetSwapPanels(bool statePanels) {
    tabs->Choose(statePanels ? 0 : 1);
    statsParent->SetActive(statePanels);
    hands->SetActive(statePanels && areHandsVisible);
    permanentTotalPowerText->GetObject().SetActive(statePanels);
    OnCollectTabShown().Raise(!statePanels);
    totalPowerTooltip->SetActive(statePanels);
    StartTrackingFeature(statePanels ? "LANDING_STATS" : "LANDING_COLLECT");
    StopTrackingFeature(statePanels ? "LANDING_COLLECT" : "LANDING_STATS");
}

Routine PlayerStatisticsUpgradeGUI::Watch() {
    for (;;) {
        co_await Seconds(lookSeconds);
        if (Now().gameTime > touchedAt + restSeconds) SinkFullRows();
        SetScrollHelper(FindStatisticForMission());
    }
}

PlayerStatisticUpgradePanel* PlayerStatisticsUpgradeGUI::FindPanel(const StatisticSO* statistic) const {
    const auto panel =
        std::ranges::find(panels, statistic, [](const auto* row) { return row->instance->GetModel(); });
    return panel == panels.end() ? nullptr : *panel;
}

void PlayerStatisticsUpgradeGUI::SetScrollHelper(const StatisticSO* wanted) {
    const PlayerStatisticUpgradePanel* panel = FindPanel(wanted);
    statsParent->Get<Box>()->LayOut();
    const Rect seen = statsParent->Get<Box>()->GetScreenArea();
    const Rect row = panel ? panel->GetObject().Get<Box>()->GetScreenArea() : seen;
    const float y = row.Center().y, mostHidden = panel ? row.size.y / 4 : 0;
    scrollUpgradeHelperUp->SetActive(y < seen.position.y + mostHidden);
    scrollUpgradeHelperDown->SetActive(y > seen.End().y - mostHidden);
}

void PlayerStatisticsUpgradeGUI::SetVisibleHands(bool visible) {
    areHandsVisible = visible;
    hands->SetActive(visible && statsParent->IsActiveItself());
}

// Shows a notice that rises and fades. Does nothing while the notice is still visible.
void PlayerStatisticsUpgradeGUI::SetNotEnoughMoneyPopoUp() {
    if (!notEnoughMoneyPanelAvailable) return;
    notEnoughMoneyPanelAvailable = false;
    constexpr float rise = 70;
    Object& panel = *notEnoughMoneyPanel;
    Group& group = *panel.Get<Group>();
    panel.SetActive(true);
    group.alpha = 0;
    const float start = panel.position.y;
    tween::To(group, &Group::alpha, 1.0f, 0.3f);
    tween::MoveLocalY(panel, start - rise, 0.7f).OnComplete([this, &panel, &group, start] {
        tween::To(group, &Group::alpha, 0.0f, 0.3f).OnComplete([this, &panel, start] {
            panel.position.y = start;
            panel.SetActive(false);
            notEnoughMoneyPanelAvailable = true;
        });
    });
}

// --- A row ---

void PlayerStatisticUpgradePanel::Build() {
    const StatisticSO& model = *instance->GetModel();
    const StatisticRepresentationSO& looks = model.statisticRepresentation;
    const std::string icon = model.currencyPurchase ? model.currencyPurchase->resourceIcon : "";

    back = &AddFrame(*this, Fill(), frames::panel, theme::card, 0.72f);
    back->receivesTouches = false;
    TileParts picture =
        AddTile(*this, {Left(13, 88), Middle(88)}, looks.colorStatistic, looks.spriteStatistic);
    tile = &picture.frame;
    iconImage = &picture.icon;
    nameText = &AddLabel(*this, namePlace, looks.nameStatistic);
    valueText = &AddLabel(*this, valuePlace, "", theme::detail);
    levelTitle = &AddLabel(*this, {Right(300, 170), Top(16, 36)}, "Lv", theme::detail, Align::Center);
    levelText = &AddLabel(*this, {Right(300, 170), Top(54, 44)}, "", theme::amount, Align::Center);
    price = &AddPriceButton(*this, model.nameStatistic + " upgrade", {Right(10, 244), Middle(90)}, "Upgrade",
                            icon);
    AddTouchArea(*price->button, {Stretch(-10, -10), Stretch(-15, -15)});  // up to the next row's
    price->button->OnPointerDown.Add(*this, &PlayerStatisticUpgradePanel::StartHold);

    helper = &AddPointingHand(*this, {Right(232, 84), Middle(84)}, 90);

    lockedPanel = &AddBox(*this, {Stretch(430, 24), Stretch()}, "Lock").GetObject();
    lockedText =
        &AddLabel(*lockedPanel, {Stretch(0, 78), Stretch()}, "", {30, theme::softText}, Align::Right);
    AddImage(*lockedPanel, {Right(0, 56), Middle(56)}, "icons/lock");
    lockedPanel->SetActive(false);
}

void PlayerStatisticUpgradePanel::SetupStatUpgradePanel() {
    levelText->text = std::to_string(instance->level);
    valueText->text = GetValueText();
}

// Returns the value in battle, with all bonuses, or the plain value if the statistic has no such total.
std::string PlayerStatisticUpgradePanel::GetValueText() const {
    const StatisticSO* model = instance->GetModel();
    const StatSourcesSO& sources = Shared<StatSourcesSO>();
    if (const auto* totals = Singleton<OwnedEffectsManager>::get()) {
        if (model == sources.attackStatistic) {
            return totals->CalculateTotalAttackOwnedAndEquippedEffect(true).ToWhole().ToString();
        }
        if (model == sources.lifeStatistic) {
            return totals->CalculateTotalLifeOwnedAndEquippedEffect().ToWhole().ToString();
        }
        if (model == sources.lifeRecoveryStatistic) {
            return totals->CalculateTotalLifeRecoveryOwnedAndEquippedEffect().ToString();
        }
        if (model == sources.criticalDamageStatistic) {
            return totals->CalculateTotalCriticalDamageOwnedAndEquippedEffect().ToPercent();
        }
        if (model == sources.ASPDStatistic) return totals->CalculateAttackSpeed().ToString();
    }
    return model->isPercentage ? instance->RealValue.ToPercent() : instance->RealValue.ToString();
}

void PlayerStatisticUpgradePanel::RefreshState() {
    const StatisticSO& model = *instance->GetModel();
    const bool isMaximum = instance->level >= model.maxLevel;
    const bool isLocked = !isMaximum && instance->locked && model.unlockeableSlotSO;
    SetupStatUpgradePanel();

    if (isMaximum) {
        price->Show(PriceButton::State::Maximum);
    } else {
        const auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get();
        price->Show(
            shop && shop->CanAfford(*instance) ? PriceButton::State::CanPay : PriceButton::State::CannotPay,
            instance->CurrentCost.specificationNumberIdleNumber.ToString());
    }
    if (isLocked) {
        const UnlockingSpecification& lock = model.unlockeableSlotSO->UnlockingSpecification;
        if (lock.wayToUnlock == UnlockingTypeSO::Stat && lock.StatRequired) {
            lockedText->text = fmt::format("Unlock at <color=#BF9D27>{} Lv {}</color>",
                                           lock.StatRequired->statisticRepresentation.nameStatistic,
                                           lock.GetOpeningStatLevel());
        } else if (lock.wayToUnlock == UnlockingTypeSO::Quest) {
            lockedText->text = UnlockingManager::UnlockingSpecificationToString(lock);
        }
    }

    if (isLocked != lockedPanel->IsActiveItself()) ShowLock(isLocked);
}

void PlayerStatisticUpgradePanel::ShowLock(bool isLocked) {
    lockedPanel->SetActive(isLocked);
    for (Component* open : std::initializer_list<Component*>{valueText, levelTitle, levelText, price}) {
        open->GetObject().SetActive(!isLocked);
    }
    nameText->color = isLocked ? theme::mutedText : theme::text;
    nameText->GetObject().Get<Box>()->SetPlace(isLocked ? Place{Left(122, 300), Stretch()} : namePlace);
    tile->color = tile->color.WithAlpha(isLocked ? lockedAlpha : 1);
    iconImage->color = Color().WithAlpha(isLocked ? lockedAlpha : 1);
    tween::Kill(*back);
    SetBackgroundColor(isLocked ? lockedRow : theme::text);
    if (!isLocked) CelebrateOpening();
}

void PlayerStatisticUpgradePanel::CelebrateOpening() {
    tween::To(*back, back->color, theme::card, openingSeconds);  // a flash that fades
    tween::PunchScale(tile->GetObject(), {0.35f, 0.35f}, openingSeconds, 4, 0.6f);
    PlayRewardAudio();
}

void PlayerStatisticUpgradePanel::SetHelper(bool setValue) { helper->SetActive(setValue); }
void PlayerStatisticUpgradePanel::SetBackgroundColor(Color color) { back->color = color; }

// --- Hold to buy ---

void PlayerStatisticUpgradePanel::StartHold() {
    tapping.Stop();
    tapping = StartRoutine(KeepFingerDuringTap());
    if (instance->level >= instance->GetModel()->maxLevel) return;
    // Ends the previous press, so that every one of several fast taps buys a level.
    holding.Stop();
    seconds = Shared<UpgradePressingTimingRulesSO>().originalDelaySeconds;
    holding = StartRoutine(BuyWhileHeld());
}

// Thumbs slide a little as they tap. That must not scroll another row under a thumb that drums on.
Routine PlayerStatisticUpgradePanel::KeepFingerDuringTap() {
    price->button->keepsFinger = true;
    co_await Seconds(longestTapSeconds);
    price->button->keepsFinger = false;
}

Routine PlayerStatisticUpgradePanel::BuyWhileHeld() {
    Rhythm purchases;
    do {
        if (instance->level >= instance->GetModel()->maxLevel) break;
        auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get();
        Punch(price->GetObject(), 0.1f, 0.1f, 2, 0.5f);
        if (!shop || !shop->CanAfford(*instance)) {
            OnNotEnoughMoneyCalled.Raise();
        } else {
            shop->UpgradeStatistic(*instance);
            tween::Kill(*back);
            SetBackgroundColor(buyingRow);
            PlayOneShotHigh(upgradeSound);
            Punch(valueText->GetObject(), 0.5f, 0.05f, 5, 0.75f);
            Punch(iconImage->GetObject(), 0.25f, 0.05f, 5, 0.75f);
        }
        co_await purchases.Next(seconds);
        price->button->keepsFinger = true;  // a thumb that holds the button drifts, and would scroll the list
        seconds = Shared<UpgradePressingTimingRulesSO>().GetNextDelay(seconds);
    } while (price->button->IsHeld());
    SetBackgroundColor(theme::card);
}

// If another finger opens the other tab while this button is held, the row has to get its normal colour back
// here.
void PlayerStatisticUpgradePanel::Disabled() {
    if (holding.IsSet()) SetBackgroundColor(theme::card);
}

namespace {

// In the lower half of the main screen, between the skills and the tabs at the bottom.
const RegisteredScreen statisticsScreen(
    "Statistics",
    [](Object& screen) {
        screen.Add<PlayerStatisticsUpgradeManager>();
        Create("Statistics", &screen, [](Object& part) {
            part.Add<Box>().SetPlace({Stretch(), {0, 1078, 1, -166}});
            part.Add<PlayerStatisticsUpgradeGUI>();
        });
    },
    canvas_order::statistics);

}  // namespace

void BuildStatistics() { CreateScreen(statisticsScreen.name); }

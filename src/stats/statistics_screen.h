#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class Frame;
class Image;
class Label;
class PlayerStatisticUpgradePanel;
class PriceButton;
class StatisticInstance;
class StatisticSO;
class TabRow;

// The soldier's statistics in the lower half of the main screen: what each is worth, what its next level
// costs, and a button to buy it, which buys faster and faster while it is held. The second tab shows the
// board on which players connect equal pieces. That is a screen of its own.
class PlayerStatisticsUpgradeGUI : public Component {
public:
    bool notEnoughMoneyPanelAvailable = true;

    // One row for each of the player's statistics.
    void Setup();
    void RefreshPanelsStatistics();
    void SetSwapPanels(bool statePanels);  // true: the statistics; false: the board
    void SetNotEnoughMoneyPopoUp();
    // Shows a hand that points up or down if the row that a mission requires is scrolled out of sight.
    void SetScrollHelper(const StatisticSO* wanted);
    void SetVisibleHands(bool visible);
    PlayerStatisticUpgradePanel* FindPanel(const StatisticSO* statistic) const;  // null if there is none

    void Wake() override;
    void Start() override;
    void Update() override;

private:
    void SinkFullRows();
    void ShowTotalPower();
    Routine Watch();

    TabRow* tabs = nullptr;
    Object* statsParent = nullptr;
    Label* permanentTotalPowerText = nullptr;
    Object* list = nullptr;
    Object* notEnoughMoneyPanel = nullptr;
    Object* totalPowerTooltip = nullptr;
    Object* hands = nullptr;
    bool areHandsVisible = true;
    Object* scrollUpgradeHelperUp = nullptr;
    Object* scrollUpgradeHelperDown = nullptr;
    std::vector<PlayerStatisticUpgradePanel*> panels;
    double touchedAt = 0;  // when a finger was last on the list
};

// Raised with true when the second tab is shown, and with false when it is hidden.
Event<bool>& OnCollectTabShown();

// One row of the screen.
class PlayerStatisticUpgradePanel : public Component {
public:
    std::shared_ptr<StatisticInstance> instance;
    Event<> OnNotEnoughMoneyCalled;

    void Build();
    void RefreshState();
    void SetHelper(bool setValue);  // shows or hides the hand that points at the button
    void SetBackgroundColor(Color color);

    void Disabled() override;

private:
    void SetupStatUpgradePanel();
    void ShowLock(bool isLocked);
    void CelebrateOpening();
    std::string GetValueText() const;
    void StartHold();
    Routine KeepFingerDuringTap();
    Routine BuyWhileHeld();

    float seconds = 0;  // until the next purchase
    RoutineHandle tapping, holding;

    Frame* back = nullptr;
    Frame* tile = nullptr;
    Image* iconImage = nullptr;
    Label* nameText = nullptr;
    Label* valueText = nullptr;
    Label* levelTitle = nullptr;
    Label* levelText = nullptr;
    PriceButton* price = nullptr;
    Label* lockedText = nullptr;
    Object* lockedPanel = nullptr;
    Object* helper = nullptr;
};

void BuildStatistics();

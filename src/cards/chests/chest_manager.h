#pragma once

#include <optional>

#include "engine/objects/object.h"
#include "records/cards/cards.h"

struct ChestContents {
    int minutes = 0;
    IdleNumber goldPerMinute, gold;
    Cards cards;  // one for each model, with its copies
};

// The idle chest and its bonus chest: opens by itself for a player who comes back, and pays.
class ChestManager : public Component {
public:
    static bool IsChestEnabled();  // unlocked, switched on, and filled enough

    // Pays gold and cards, restarts the clock and saves; then shows it. Nothing during a lesson.
    void OpenChest();
    const ChestContents& GetLastContents() const { return lastContents; }

    // The same until it is taken, or the next idle chest is opened.
    const ChestContents& GetBonusContents();
    void TakeBonusForVideo();

    void Start() override;

private:
    Routine CheckOfflineEarning();
    Routine OnlineSessionTimer();
    void SetChestNotification() const;

    ChestContents lastContents;
    std::optional<ChestContents> bonusContents;
};

// The idle chest, and the flying one.
void BuildChests();

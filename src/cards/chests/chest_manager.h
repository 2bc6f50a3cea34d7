#pragma once

#include <optional>

#include "engine/objects/object.h"
#include "records/cards/cards.h"

struct ChestContents {
    int minutes = 0;
    IdleNumber goldPerMinute, gold;
    Cards cards;  // one of each model, with the number of its copies
};

// Pays out the idle chest and its bonus chest. The idle chest opens by itself when a player comes back.
class ChestManager : public Component {
public:
    static bool IsChestEnabled();  // unlocked, switched on, and full enough

    // Pays the gold and cards, restarts the clock and saves, and only then opens the window. Does nothing
    // during a lesson.
    void OpenChest();
    const ChestContents& GetLastContents() const { return lastContents; }

    // The contents of the bonus chest. They stay the same until the player takes them, opens the next idle
    // chest or leaves for another mode.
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

// Builds the idle chest and the flying chest.
void BuildChests();

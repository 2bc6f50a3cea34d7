#pragma once

#include "engine/interface/build.h"
#include "player/feature_lock.h"

// Covers a slot, a tab or a panel while its lock is closed: shows a padlock, and explains what opens
// the lock when pressed. It watches the lock by itself, and springs off when the lock opens. Add it last:
// whatever is added to the parent later is in front of it.
class LockCover : public Component {
public:
    enum class Look {
        Padlock,  // only a padlock, at the right end
        Corner,   // only a padlock, in the upper right corner: a tab's name needs the rest
        Slot,     // a dark tile with a short condition
        Panel,    // a dark panel with the whole sentence
    };

    LockCover(FeatureLock lock, Look look) : lock(std::move(lock)), look(look) {}

    Event<> OnOpened;  // raised when the lock opens in view, not if it was open from the start

    // Replays how the lock opened, for a player who was not looking.
    void UnlockAnimation();

    void Wake() override;
    void Enabled() override;

private:
    Routine Watch(float firstLookSeconds);
    void Show();
    void SpringOff();

    FeatureLock lock;
    Look look;
    bool isClosed = false;
    Box* cover = nullptr;
    Object* padlock = nullptr;
    Label* condition = nullptr;
};

LockCover& AddLockCover(Parent parent, FeatureLock lock, LockCover::Look look = LockCover::Look::Slot);

// Check a lock again after this time while it is shown: no feature reports that a lock may have opened.
constexpr float lockCheckSeconds = 0.25f;

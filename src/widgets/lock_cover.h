#pragma once

#include "engine/interface/build.h"
#include "player/feature_lock.h"

// Lies over a slot, a tab or a panel while its lock is closed: a padlock with the condition, and a press says
// what opens it. It looks after its lock by itself, and springs off when that opens. Add it last: what is
// added to the parent afterwards lies over it.
class LockCover : public Component {
public:
    enum class Look {
        Padlock,  // only that, at the right end
        Corner,   // the same on the upper right corner, for a tab: its name fills it
        Slot,     // a dark tile; the condition in two words
        Panel,    // a dark panel; the whole sentence
    };

    LockCover(FeatureLock lock, Look look) : lock(std::move(lock)), look(look) {}

    Event<> OnOpened;  // before the player's eyes; what is open from the start raises nothing

    // Shows once more how it opened, for a player who was not looking.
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

// So often everything that shows a lock looks at it: no feature has to tell anybody that one may have opened.
constexpr float lockCheckSeconds = 0.25f;

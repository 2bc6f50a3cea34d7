#pragma once

#include <string>

class FieldList;
class UnlockeableSlotSO;

// What keeps a tab, a slot or a button locked: a condition to reach, a remote switch, or both. Without
// either, it is open.
struct FeatureLock {
    UnlockeableSlotSO* slot = nullptr;
    std::string remoteSwitch;  // closes the feature during maintenance

    bool IsOpen() const { return !IsSwitchedOff() && IsReached(); }
    bool IsReached() const;
    bool IsSwitchedOff() const;

    // Returns a short text for a small padlock: "Normal 3-5", "Quest 12", "Attack Lv 20".
    std::string NameCondition() const;
    // Returns the notice for a player who presses the locked feature: what unlocks it, or that it is under
    // maintenance.
    std::string Explain() const;
    // Returns the same notice in the style of slots and panels: "Unlock at  Normal 3 - 5".
    std::string ExplainAtLength(const char* color) const;

    void Fields(FieldList& fields);
};

// Returns "Unlock at Quest 12", with the condition in gold.
std::string SayUnlockAt(const std::string& condition);
constexpr const char *slotLockColor = "#BF9D27", *panelLockColor = "yellow";
constexpr const char* underMaintenance = "Feature currently under maintenance.";

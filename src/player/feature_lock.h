#pragma once

#include <string>

class FieldList;
class UnlockeableSlotSO;

// What keeps a tab, a slot or a button closed: something to reach, a remote switch, or both. With neither it
// is open.
struct FeatureLock {
    UnlockeableSlotSO* slot = nullptr;
    std::string remoteSwitch;  // closes the feature while it is mended

    bool IsOpen() const { return !IsSwitchedOff() && IsReached(); }
    bool IsReached() const;
    bool IsSwitchedOff() const;

    // "Normal 3-5", "Quest 12", "Attack Lv 20": for a small padlock.
    std::string NameCondition() const;
    // What a press is answered: "Unlock at ...", or that the feature is being mended.
    std::string Explain() const;
    // The same as slots and panels word it: "Unlock at  Normal 3 - 5".
    std::string ExplainAtLength(const char* color) const;

    void Fields(FieldList& fields);
};

// "Unlock at Quest 12", the condition in gold.
std::string SayUnlockAt(const std::string& condition);
constexpr const char *slotLockColor = "#BF9D27", *panelLockColor = "yellow";
constexpr const char* underMaintenance = "Feature currently under maintenance.";

#pragma once

#include <string>
#include <vector>

#include "engine/objects/object.h"

class SettingsPlayerSO;

// The player's switches on this device, and the reward for the first visit to the community. The "Settings"
// window shows them.
class SettingsManager : public Component {
public:
    // A switch. `options` lists them in the order of the window.
    struct Option {
        const char *name, *icon;
        Color color;  // behind its picture, while it is on
        std::string SettingsPlayerSO::* key;
        void (*apply)();              // applies the switch; null if the game reads the switch itself
        bool isForHandhelds = false;  // on a computer, it would have no effect
    };
    static const std::vector<Option> options;

    // Applies all switches. Those that were never set are on: music, sounds, shaking, and 30 pictures a
    // second.
    void Start() override;

    static bool IsOn(const Option& option);
    static void Toggle(const Option& option, bool isOn);

    static constexpr int communityGems = 500;
    static bool IsCommunityRewardWaiting();
    // Opens the invitation to the community. The first time, it also pays the gems.
    void GoToDiscord();

    // Shows the terms and the choice about advertisements again. Closing them without an answer changes
    // nothing.
    void ShowConsentPanel();
    void CloseConsentPanel();

    // The red dot that leads to the community. It appears once the player knows the game well enough to be
    // interested.
    static constexpr const char* communityBadge = "Settings/Community";

private:
    RoutineHandle consent;
    Routine ShowDiscordNotification();
};

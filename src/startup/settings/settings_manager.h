#pragma once

#include <string>

#include "engine/objects/object.h"

class SettingsPlayerSO;

// The player's switches on this device, and his first visit of the community. The window with all of it is
// the screen "Settings".
class SettingsManager : public Component {
public:
    // In the order of the window.
    struct Option {
        const char *name, *icon;
        std::string SettingsPlayerSO::* key;
        void (*apply)();              // makes the game follow the switch; none: it reads the switch itself
        bool isForHandhelds = false;  // elsewhere it would do nothing
    };
    static const Option options[4];

    // Whatever was never set is on: music, sounds, shaking, and 30 pictures a second.
    void Start() override;

    static bool IsOn(const Option& option);
    static void Toggle(const Option& option, bool isOn);

    static constexpr int communityGems = 500;
    static bool IsCommunityRewardWaiting();
    // Opens the invitation; the first time it also pays.
    void GoToDiscord();

    // The terms and the choice about advertisements once more. Closed before he has answered, they change
    // nothing.
    void ShowConsentPanel();
    void CloseConsentPanel();

    // The red dot that leads there, once the player knows the game well enough to want to.
    static constexpr const char* communityBadge = "Settings/Community";

private:
    RoutineHandle consent;
    Routine ShowDiscordNotification();
};

#include "battle/battle_events.h"

Event<Cooldowns>& OnSkillsReset() {
    static Event<Cooldowns> event;
    return event;
}

Event<bool>& OnSkillsHidden() {
    static Event<bool> event;
    return event;
}

Event<ModularZombieSkinSO&>& OnZombieKilled() {
    static Event<ModularZombieSkinSO&> event;
    return event;
}

Event<>& OnVeteranPoint() {
    static Event<> event;
    return event;
}

#include "records/modes/dungeons.h"

const AssetClasses<DungeonSO> dungeonClasses;

Event<>& OnUpDungeon() {
    static Event<> event;
    return event;
}

Event<>& OnBossRushCompleted() {
    static Event<> event;
    return event;
}

Event<>& OnGoldRushCompleted() {
    static Event<> event;
    return event;
}

Event<>& OnZombieKingCompleted() {
    static Event<> event;
    return event;
}

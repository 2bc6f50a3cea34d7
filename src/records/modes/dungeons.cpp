#include "records/modes/dungeons.h"

const AssetClasses<DungeonSO> dungeonClasses;

Event<>& OnUpDungeon() {
    static Event<> event;
    return event;
}

#include "modes/dungeons/dungeon_status.h"

#include "platform/preferences.h"
#include "records/modes/dungeons.h"

namespace {

std::string NameKey(const DungeonSO& dungeon) { return dungeon.GetCodeName() + "Status"; }

}  // namespace

DungeonStatus GetDungeonStatus(const DungeonSO& dungeon) {
    return static_cast<DungeonStatus>(preferences::GetInt(NameKey(dungeon)));
}

void SetDungeonStatus(const DungeonSO& dungeon, DungeonStatus status) {
    if (GetDungeonStatus(dungeon) != status)
        preferences::SetWithSave(NameKey(dungeon), static_cast<int>(status));
}

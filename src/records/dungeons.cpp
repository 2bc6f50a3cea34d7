#include "records/dungeons.h"

namespace {
const AssetClasses<DungeonSO> dungeonClasses;
}

#include "records/modes/dungeons.h"

const AssetClasses<DungeonSO> dungeonClasses;

#include "records/dungeons.h"

const AssetClasses<DungeonSO> dungeonClasses;

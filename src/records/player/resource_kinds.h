#pragma once

#include "engine/content/named_asset.h"
#include "records/player/resources.h"

// Resources that code refers to by name: `AddResource({kinds::gems, 500})`.
namespace kinds {

using Kind = NamedAsset<ResourceConfigurationSO>;

inline const Kind gold("gold");
inline const Kind gems("gems");
inline const Kind ore("ore");
inline const Kind parts("parts");
inline const Kind pickaxes("pickaxes");
inline const Kind drills("drills");
inline const Kind bombs("bombs");
inline const Kind shards("shards");
inline const Kind bossKeys("boss_keys");
inline const Kind goldKeys("gold_keys");
inline const Kind kingKeys("king_keys");
inline const Kind worldBossTickets("world_boss_tickets");
inline const Kind energy("energy");
inline const Kind population("population");
inline const Kind masteryPoints("mastery_points");
inline const Kind promotionPoints("promotion_points");
inline const Kind seasonTokens("season_tokens");

}  // namespace kinds

#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/asset.h"
#include "engine/geometry.h"
#include "framework/idle_number.h"

class AudioClip;
class EnemyUnitModelSO;
class GameModeSO;
class RoleSO;
class UnlockeableSlotSO;

// A possible place for a stand. The remote configuration says which of them are used, and for which role.
struct WorldBossPlace {
    std::string ID;
    Vec2 whileChoosing, whileFighting;  // world units

    void Fields(FieldList& fields);
};

class WorldBossSO : public Asset {
public:
    std::string bossName;
    EnemyUnitModelSO* worldBossEnemy = nullptr;
    IdleNumber lifeMultiplierBase, atkMultiplierBase;
    IdleNumber infiniteLifeFactor, infiniteAtkFactor;  // applied each time the boss's life runs out
    int percentBonusRoleBoost = 20;                    // shown on the stands
    std::vector<WorldBossPlace> places;                // in the order in which they are filled

    UnlockeableSlotSO* worldbossUnlock = nullptr;
    GameModeSO* worldbossGameMode = nullptr;
    AudioClip* bossMusic = nullptr;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

const WorldBossSO& GetWorldBoss();

constexpr const char* platformsKey = "WorldBoss_PlatformConfiguration";
// Reads a text like "P1~assault~|P2~medic~|*": the places that the remote configuration switches on, each
// with its role.
std::map<std::string_view, const RoleSO*> ReadPlatforms(std::string_view text);

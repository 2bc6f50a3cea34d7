#include "records/player/player_unit.h"

#include "engine/content/content.h"
#include "records/characters/characters.h"

const AssetClasses<PlayerUnitModelSO> playerUnitClasses;

void PlayerUnitModelSO::Fields(FieldList& fields) {
    fields("_attackSpeed", _attackSpeed);
    fields("_critChance", _critChance);
    fields("_doubleShot", _doubleShot);
    fields("_tripleShot", _tripleShot);
    fields("_advancedAttack", _advancedAttack);
    fields("_normalEnemyDamage", _normalEnemyDamage);
}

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

void PlayerUnitModelSO::Check(const ContentComplaint& complain) const {
    for (const StatisticSO* statistic :
         {_attackSpeed, _critChance, _doubleShot, _tripleShot, _advancedAttack, _normalEnemyDamage}) {
        if (!statistic) complain("lacks one of its six statistics");
    }
}

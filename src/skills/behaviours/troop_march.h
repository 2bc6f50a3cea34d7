#pragma once

#include "skills/skill_implementation.h"

class CharacterDefaultSkinSetter;
class ModularSkinSO;
class WeaponDrawingSO;

// A squad crosses the field and fires six volleys on the way. Each volley hits all enemies.
class TroopMarch : public ISkillImplementation {
protected:
    // A drawing that is attached to a bone of the soldier's figure, and drawn right after one of its slots.
    struct Kit {
        const char *picture, *bone, *slot;
        float flapping = 0;  // degrees
    };
    struct Squad {
        const NamedAsset<ModularSkinSO>& skin;
        const NamedAsset<WeaponDrawingSO>& weapon;
        std::vector<Kit> kit;
        float stride;                     // speed of the running animation
        float marchSeconds, firstVolley;  // `marchSeconds` does not follow the game's speed
        Prefab muzzleFlash;
        const PropLook& tracer;
        const SkillEffect& onEachEnemy;
        const Sound* volleySound = nullptr;  // null: a silent squad
    };
    explicit TroopMarch(const Squad& squad) : squad(squad) {}

private:
    Routine ExecuteSkillSequence(SkillCast cast) override;
    CharacterDefaultSkinSetter& AddTrooper(Object& pack, Vec3 place) const;
    void Fire(CharacterDefaultSkinSetter& trooper);

    const Squad& squad;
};

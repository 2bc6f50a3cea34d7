#include "modes/grenade/parabolic_content.h"

#include <algorithm>

#include "engine/content/named_asset.h"
#include "engine/sound/audio_clip.h"
#include "records/characters/characters.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"

namespace {

const AssetClasses<ParabolicGrenadeSO, ParabolicZombieSO, ParabolicLevelSO, ParabolicSettingsSO>
    parabolicClasses;
const NamedAsset<ParabolicSettingsSO> settings("grenade_defense");

}  // namespace

void ParabolicGrenadeSO::Fields(FieldList& fields) {
    fields("GrenadeSprite", GrenadeSprite);
    fields("AOE", AOE);
    fields("Damage", Damage);
    fields("ExplosionParticlesPrefab", ExplosionParticlesPrefab);
    fields("explosionSound", explosionSound);
    fields("explosionShake", explosionShake);
    fields("isEnemyShot", isEnemyShot);
    fields("mass", mass);
    fields("gravityScale", gravityScale);
}

void ParabolicGrenadeSO::Check(const ContentComplaint& complain) const {
    if (AOE <= 0 || mass <= 0 || gravityScale <= 0) complain("AOE, mass and gravityScale must be above 0");
}

void ParabolicZombieSO::Fields(FieldList& fields) {
    fields("skin", skin);
    fields("animations", animations);
    fields("size", size);
    fields("figureScale", figureScale);
    fields("healthMaxValue", healthMaxValue);
    fields("numberShots", numberShots);
    fields("toxicShot", toxicShot);
}

void ParabolicZombieSO::Check(const ContentComplaint& complain) const {
    if (toxicShot && !toxicShot->isEnemyShot) complain("toxicShot must be a zombie's shot");
    if (numberShots < 1) complain("numberShots must be at least 1, or its turn never ends");
}

void ParabolicPlace::Fields(FieldList& fields) {
    fields("at", at);
    fields.Signed("arm", arm);
}

void ParabolicZombiePlace::Fields(FieldList& fields) {
    fields("kind", kind);
    ParabolicPlace::Fields(fields);
}

void ParabolicWall::Fields(FieldList& fields) {
    fields("kind", kind);
    fields("at", at);
    fields("size", size);
}

void ParabolicWeightPlace::Fields(FieldList& fields) {
    fields("at", at);
    fields("goDown", goDown);
}

void ParabolicWheelPlace::Fields(FieldList& fields) {
    fields("hub", hub);
    fields("panel", panel);
    fields("radius", radius);
}

void ParabolicLevelSO::Fields(FieldList& fields) {
    fields("title", title);
    fields("hint", hint);
    fields("nukeGrenadesAmount", nukeGrenadesAmount);
    fields("zombies", zombies);
    fields("barrels", barrels);
    fields("boxes", boxes);
    fields("walls", walls);
    fields("weights", weights);
    fields("wheel", wheel);
}

void ParabolicLevelSO::Check(const ContentComplaint& complain) const {
    if (zombies.empty()) complain("zombies is empty");
    const int arms = wheel.radius > 0 ? ParabolicPlace::arms : 0;
    const auto isAstray = [arms](const ParabolicPlace& place) {
        return place.arm < place.noArm || place.arm >= arms;
    };
    if (std::ranges::any_of(zombies, isAstray) || std::ranges::any_of(barrels, isAstray) ||
        std::ranges::any_of(boxes, isAstray)) {
        complain("names an arm that does not exist: only a wheel has arms");
    }
}

void ParabolicSettingsSO::Fields(FieldList& fields) {
    fields("normalGrenade", normalGrenade);
    fields("nukeGrenade", nukeGrenade);
    fields("multiplierPerLevel", multiplierPerLevel);
    fields("marginOfError", marginOfError);
    fields("soldierHealth", soldierHealth);
    fields("comrades", comrades);
    fields("barrelDamage", barrelDamage);
    fields("barrelAOE", barrelAOE);
    fields("weightDamage", weightDamage);
    fields("weightAOE", weightAOE);
}

void ParabolicSettingsSO::Check(const ContentComplaint& complain) const {
    if (comrades.size() < 2) complain("needs two comrades: the player may be one of them");
}

const ParabolicSettingsSO& GetParabolicSettings() { return *settings.Get(); }

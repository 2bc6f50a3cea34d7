#include "records/battle/weapons.h"

#include "engine/content/named_asset.h"
#include "engine/sound/audio_clip.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/weapon_drawing.h"

void (*furnishWeapon)(Object&, const WeaponSO&) = nullptr;

const AssetClasses<WeaponBehaviourTypeSO, WeaponTypeSO, WeaponGroupSO, WeaponSO> weaponClasses;
const NamedAsset<WeaponBehaviourTypeSO> continuous("continuous");

void WeaponTypeSO::Fields(FieldList& fields) {
    fields("weaponTypeName", weaponTypeName);
    fields("weaponTypeIcon", weaponTypeIcon);
}

void WeaponGroupSO::Fields(FieldList& fields) {
    fields("weaponGroupName", weaponGroupName);
    fields("weaponGroupIcon", weaponGroupIcon);
}

void WeaponSettings::Fields(FieldList& fields) {
    fields("behaviourTypeSO", behaviourTypeSO);
    fields("weaponTypeSO", weaponTypeSO);
    fields("groupSO", groupSO);
    fields("weaponAnimationSO", weaponAnimationSO);
    fields.Optional("muzzleVFXPrefab", muzzleVFXPrefab);
    fields.Optional("muzzleBackVFXPrefab", muzzleBackVFXPrefab);
    fields.Optional("muzzleAudioClip", muzzleAudioClip);
    fields.Optional("bulletAttackPrefab", bulletAttackPrefab);
    fields.Optional("bulletShellPrefab", bulletShellPrefab);
    fields("isShellWeaponPart", isShellWeaponPart);
    fields("weaponWithShell", weaponWithShell);
    fields("weaponWithoutShellSprite", weaponWithoutShellSprite);
    fields("fireRate", fireRate);
    fields("burstHoldingTime", burstHoldingTime);
    fields("continousImpactsMax", continousImpactsMax);
    fields("stepAmount", stepAmount);
}

EnumNames NamesOf(ContinuousKind) { return {"None", "Beam", "FlameThrower", "Gatling", "Railgun"}; }

void WeaponSO::Fields(FieldList& fields) {
    WeaponSettings::Fields(fields);
    fields("drawing", drawing);
    fields("continuousKind", continuousKind);
    fields.Optional("startAudioClip", startAudioClip);
    fields.Optional("loopAudioClip", loopAudioClip);
    fields.Optional("endAudioClip", endAudioClip);
}

void WeaponSO::Complete() {
    RegisteredPrefab(ID, [this](Object& object) {
        if (furnishWeapon) furnishWeapon(object, *this);
    });
}

void WeaponSO::Check(const ContentComplaint& complain) const {
    if (fireRate <= 0) complain("never fires: fireRate must be above 0");
    if (burstHoldingTime < 0 || burstHoldingTime >= 1)
        complain("burstHoldingTime must be from 0 to below 1 second");
    if (stepAmount < 2) complain("only overheats: stepAmount must be 2 or more");
    const bool burns =
        continuousKind == ContinuousKind::Beam || continuousKind == ContinuousKind::FlameThrower;
    if (!burns && !bulletAttackPrefab.front()) complain("never hits: bulletAttackPrefab names no prefab");
    if (behaviourTypeSO && (behaviourTypeSO == continuous) != (continuousKind != ContinuousKind::None))
        complain("never fires: a continuousKind and the behaviourTypeSO \"continuous\" go together");
}

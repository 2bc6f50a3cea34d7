#include "records/battle/environments.h"

#include <fmt/format.h>

const AssetClasses<MovementAndTimeConfigurationSO, LayerSO, EnvironmentSO> environmentClasses;

EnumNames NamesOf(LayerKind) {
    return {"Ground", "Ground2", "Parallax1", "Parallax2", "Parallax3", "Parallax4"};
}

float GetScrollFactor(LayerKind kind) {
    constexpr float factors[layerKinds] = {1, 1, 1 / 2.0f, 1 / 3.0f, 1 / 4.0f, 1 / 5.0f};
    return factors[static_cast<int>(kind)];
}

void MovementAndTimeConfigurationSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("mapSpeed", mapSpeed);
    fields("mapSpeedAfterBoss", mapSpeedAfterBoss);
    fields("playerDistanceToMove", playerDistanceToMove);
}

void MovementAndTimeConfigurationSO::Check(const ContentComplaint& complain) const {
    // Between waves, the map scrolls only while the soldier is to the right of his usual place.
    if (playerDistanceToMove <= 0) complain("playerDistanceToMove must be above 0");
}

void PropGroup::Fields(FieldList& fields) {
    fields("PropsList", PropsList);
    fields("MinYpropSpawn", MinYpropSpawn);
    fields("MaxYpropSpawn", MaxYpropSpawn);
    fields("LayerYOffset", LayerYOffset);
    fields("RandomOffset", RandomOffset);
}

void DriftingThings::Fields(FieldList& fields) {
    fields("picture", picture);
    fields("count", count);
    fields("size", size);
    fields("speed", speed);
    fields("sway", sway);
    fields("turning", turning);
    fields("alpha", alpha);
}

void LayerSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    fields("kind", kind);
    fields("objectsProps", props[0]);
    fields("secondaryObjectsProps", props[1]);
    fields("terciaryObjectsProps", props[2]);
}

void EnvironmentSO::CopyProps(LayerSO& layer) const {
    if (layer.kind == LayerKind::Ground) layer.props = groundProps;
    const int parallax = static_cast<int>(layer.kind) - static_cast<int>(LayerKind::Parallax1);
    if (parallax >= 0) layer.props[0] = parallaxProps[parallax];
}

void EnvironmentSO::Fields(FieldList& fields) {
    SerializableDataAsset::Fields(fields);
    const char* const spriteLists[layerKinds] = {"TarselRudoreGroundList",    "TarselRudoreGround2List",
                                                 "TarselRudoreParallax1List", "TarselRudoreParallax2List",
                                                 "TarselRudoreParallax3List", "TarselRudoreParallax4List"};
    for (int i = 0; i < layerKinds; ++i) fields(spriteLists[i], sprites[i]);
    const char* const groundGroups[] = {"ground", "secondaryGround", "terciaryGround"};
    for (int i = 0; i < 3; ++i) fields(groundGroups[i], groundProps[i]);
    const char* const parallaxGroups[] = {"parallax1", "parallax2", "parallax3", "parallax4"};
    for (int i = 0; i < 4; ++i) fields(parallaxGroups[i], parallaxProps[i]);
    fields("air", air);
    fields("hours", hours);
    fields("lit", lit);
}

void EnvironmentSO::Check(const ContentComplaint& complain) const {
    // With fewer sections, a gap would open at the right edge before the first one is used again.
    for (int i = 0; i < layerKinds; ++i) {
        const std::size_t count = sprites[i].size();
        if (count == 1 || count == 2) {
            complain(fmt::format("{} needs 3 sections or none", NamesOf(LayerKind())[i]));
        }
    }
}

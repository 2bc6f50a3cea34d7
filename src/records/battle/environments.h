#pragma once

#include <array>
#include <string>
#include <vector>

#include "framework/serializable_data_asset.h"

// How fast the street and the soldier move. All fights in the street share this; the gate on the main screen
// and the prologue overwrite the speed while the game runs.
class MovementAndTimeConfigurationSO : public SerializableDataAsset {
public:
    float currentMapSpeed = 0;       // in the last frame; world units a second at normal speed
    float mapSpeed = 15;             // while no zombie stops the soldier
    float mapSpeedAfterBoss = 20;    // while the soldier runs to the next stage
    float playerDistanceToMove = 2;  // how far the soldier walks to the right between waves

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// Pictures for the sections of a layer. Each section gets one of them.
struct PropGroup {
    std::vector<std::string> PropsList;
    float MinYpropSpawn = 0, MaxYpropSpawn = 0;
    float LayerYOffset = 0;
    float RandomOffset = 0;  // at most this far to the left or right of the section's middle

    void Fields(FieldList& fields);
};

// The layers of a battlefield: the street, the kerb in front of it, and the background from near to far.
// Distant layers move more slowly.
enum class LayerKind { Ground, Ground2, Parallax1, Parallax2, Parallax3, Parallax4 };
constexpr int layerKinds = 6;
EnumNames NamesOf(LayerKind);
float GetScrollFactor(LayerKind kind);  // share of the map's speed

// The settings of one layer. Most layers get their props from the environment when a map is built.
class LayerSO : public SerializableDataAsset {
public:
    LayerKind kind = LayerKind::Ground;
    std::array<PropGroup, 3> props;  // every section gets a picture from each group

    void Fields(FieldList& fields) override;
};

// Things that drift through the air, such as embers or snow.
struct DriftingThings {
    std::string picture;
    int count = 0;
    float size = 1;     // of the whole drawing, in world units
    Vec2 speed;         // world units a second
    float sway = 0;     // world units to each side
    float turning = 0;  // degrees a second
    float alpha = 1;

    void Fields(FieldList& fields);
};

// What a battlefield looks like.
class EnvironmentSO : public SerializableDataAsset {
public:
    std::array<std::vector<std::string>, layerKinds> sprites;  // pictures; each becomes a section
    std::array<PropGroup, 3> groundProps;
    std::array<PropGroup, 4> parallaxProps;
    DriftingThings air;
    std::vector<Color> hours;  // the light on each stage of a round
    // Pictures with a sun, windows or lamps. These are in a second picture, NAME_lights, which `hours` does
    // not tint.
    std::vector<std::string> lit;

    const std::vector<std::string>& GetSprites(LayerKind kind) const {
        return sprites[static_cast<int>(kind)];
    }
    // Copies the props for this kind of layer into its settings. The second ground keeps its own props.
    void CopyProps(LayerSO& layer) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

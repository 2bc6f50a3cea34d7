#pragma once

#include <array>
#include <string>
#include <vector>

#include "framework/serializable_data_asset.h"

// How fast the battlefield and the soldier move. One for all battles; the landing gate and some modes write
// over its speed while the game runs.
class MovementAndTimeConfigurationSO : public SerializableDataAsset {
public:
    float currentMapSpeed = 0;       // of the last frame, world units a second
    float mapSpeed = 15;             // while no zombie holds the soldier
    float mapSpeedAfterBoss = 20;    // on the run to the next stage
    float playerDistanceToMove = 2;  // how far right of his place he walks between waves

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// What stands on a section of the ground: one of these pictures, somewhere around its middle.
struct PropGroup {
    std::vector<std::string> PropsList;
    float MinYpropSpawn = 0, MaxYpropSpawn = 0;
    float LayerYOffset = 0;
    float RandomOffset = 0;  // to the left and right

    void Fields(FieldList& fields);
};

// The layers of a battlefield, from the soldier's feet to the horizon; far ones pass more slowly.
enum class LayerKind { Ground, Ground2, Parallax1, Parallax2, Parallax3, Parallax4 };
constexpr int layerKinds = 6;
EnumNames NamesOf(LayerKind);
float GetScrollFactor(LayerKind kind);  // share of the map's speed

// The settings of one layer. Building a map writes the environment's props into them.
class LayerSO : public SerializableDataAsset {
public:
    LayerKind kind = LayerKind::Ground;
    std::array<PropGroup, 3> props;  // one of each is placed on every section

    void Fields(FieldList& fields) override;
};

// What drifts through the air of a place: embers, leaves, mist, sand, snow.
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

// How the places of a round look.
class EnvironmentSO : public SerializableDataAsset {
public:
    std::array<std::vector<std::string>, layerKinds> sprites;  // pictures, each becomes a section
    std::array<PropGroup, 3> groundProps;
    std::array<PropGroup, 4> parallaxProps;
    DriftingThings air;
    std::vector<Color> hours;  // the light on each stage of a round
    // Pictures with a second one, NAME_lights, on which that light does not lie: sun, windows, lamps.
    std::vector<std::string> lit;

    const std::vector<std::string>& GetSprites(LayerKind kind) const {
        return sprites[static_cast<int>(kind)];
    }
    // Writes what stands on this kind of layer into its settings. The second ground keeps its own.
    void CopyProps(LayerSO& layer) const;

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

// What a figure looks like and how it moves. A model is read once from NAME.json (art_files.h), shared by all
// figures of that kind, and never changed.
//
// One or more SVG files show the figure assembled, in its rest pose; each of their groups is a piece. Bones
// are named points in that drawing. The JSON file uses drawing units, with y pointing down and clockwise
// angles. The structures below use world units, with y pointing up and counter-clockwise angles, and the
// figure stands on (0, 0).

// The place of a bone relative to its parent.
struct BonePose {
    Vec2 position;
    float angle = 0;
    Vec2 scale = {1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;
    int end = 0;  // all bones after this one and before `end` hang from it
    BonePose rest;
    Vec2 joint;  // in the drawing
};

struct Slot {
    std::string name;
    int bone = 0;
    Color color;
};

// A piece of a drawing in its place on a slot's bone.
struct Attachment {
    int slot = 0;
    std::string picture;  // "soldier/helmet"; if empty, the slot shows nothing
    Affine drawingToBone;
    Color color;  // of the piece itself; it is multiplied by the slot's colour
};

// The rest pose of a bone in a body of another build, with broader shoulders or longer legs.
struct Proportion {
    int bone = 0;
    BonePose rest;
};

// Pieces that belong together: a hat, a pair of trousers. Looks are combined from many skins.
struct Skin {
    std::string name;
    std::vector<Attachment> pieces;
    std::vector<Proportion> proportions;  // the build that the pieces need; animations fit every build
};

// Makes bones follow others, after the animation.
struct Constraint {
    enum class Kind {
        Follow,  // the bones take over the target's place and angle, as far as the mixes say
        Point,   // the bone points at the target
        Reach,   // the two bones bend to bring the lower one's end to the target
    };
    std::string name;
    Kind kind = Kind::Follow;
    std::vector<int> bones;
    int target = 0;
    Vec2 mix;  // how much of the place is taken over, from 0 to 1
    float angleMix = 0;
    bool adds = false;  // Follow: the target's angle is added to the bone's own
    Vec2 end;           // Reach: the end of the lower bone, in that bone's space
    float bend = 1;     // Reach: 1 or -1, the side to which the middle joint goes
    int foot = -1;      // Reach: a bone that takes over the target's angle
};

// A motion, sampled at even steps.
struct Animation {
    std::string name;
    float length = 0;  // seconds
    int steps = 1;
    std::vector<int> channels;
    std::vector<float> samples;  // all channels of the first step, all of the second ...
};

struct FigureModel {
    // A channel is one number that animations change. There are five for each bone, then four for each slot.
    // Positions and angles are differences from the rest pose. Scales and colours are factors, minus 1.
    enum BoneChannel { X, Y, Angle, ScaleX, ScaleY, BoneChannels };
    enum SlotChannel { Red, Green, Blue, Alpha, SlotChannels };

    std::string name;
    std::vector<Bone> bones;  // each is followed by all bones that hang from it
    std::vector<Slot> slots;  // back to front
    std::vector<Constraint> constraints;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
    float unit = 100;  // drawing units per world unit
    float mix = 0.2f;  // seconds to blend from one animation to the next, unless changed

    // These return -1 or null if there is none.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindConstraint(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    // Converts places in the drawing to the bone's space.
    Affine DrawingToBone(int bone) const {
        const Vec2 joint = bones[bone].joint;
        return {1 / unit, 0, 0, -1 / unit, -joint.x / unit, joint.y / unit};
    }

    int FirstSlotChannel() const { return static_cast<int>(bones.size()) * BoneChannels; }
    int CountChannels() const { return FirstSlotChannel() + static_cast<int>(slots.size()) * SlotChannels; }
};

// Logs that the figure lacks something that the game needs, once for each name.
void TellMissing(const FigureModel& model, std::string_view kind, std::string_view name);

// Returns the model from NAME.json, which is read when it is first needed. Faults in the file are logged with
// their place, and left out.
const FigureModel& FindFigureModel(std::string_view name);

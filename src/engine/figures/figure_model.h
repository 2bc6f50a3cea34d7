#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

// What is drawn of a figure and how it moves: read once from art/NAME.json, shared by all figures
// of that kind and never changed.
//
// A figure is drawn assembled, in its rest pose, in one or several SVG files; each group is a piece. Bones
// are named points of that drawing. The file tells everything as the drawing shows it: drawing units, y
// pointing down, angles clockwise. Here it is world units, y up, angles counter-clockwise, and the figure
// stands on (0, 0).

// Where a bone stands relative to its parent.
struct BonePose {
    Vec2 position;
    float angle = 0;
    Vec2 scale = {1, 1};
};

struct Bone {
    std::string name;
    int parent = -1;
    int end = 0;  // all bones from this one to `end` hang from it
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
    std::string picture;  // "soldier/helmet"; empty: the slot shows nothing
    Affine drawingToBone;
    Color color;  // of the piece itself; the slot's colour lies over it
};

// Where a bone rests in a body of another build: broader shoulders, longer legs.
struct Proportion {
    int bone = 0;
    BonePose rest;
};

// Pieces that belong together: a hat, a pair of trousers. Looks are combined from many skins.
struct Skin {
    std::string name;
    std::vector<Attachment> pieces;
    std::vector<Proportion> proportions;  // the same motions play on every build
};

// Moves bones in the wake of others, after the animation.
struct Constraint {
    enum class Kind {
        Follow,  // the bones take over the place and angle of the target, as far as the mix says
        Point,   // the bone points at the target
        Reach,   // the two bones bend so that the lower one's end touches the target
    };
    std::string name;
    Kind kind = Kind::Follow;
    std::vector<int> bones;
    int target = 0;
    Vec2 mix;  // of the place
    float angleMix = 0;
    bool adds = false;  // Follow: the target's turn comes on top of the bone's own
    Vec2 end;           // Reach: in the lower bone's space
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
    // A channel is one number that animations change: five for each bone, then four for each slot. Values are
    // differences to the rest pose; a colour multiplies the slot's own, and its value is that factor less 1.
    enum BoneChannel { X, Y, Angle, ScaleX, ScaleY, BoneChannels };
    enum SlotChannel { Red, Green, Blue, Alpha, SlotChannels };

    std::string name;
    std::vector<Bone> bones;  // each with all that hangs from it right behind
    std::vector<Slot> slots;  // back to front
    std::vector<Constraint> constraints;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
    float unit = 100;  // drawing units in a world unit
    float mix = 0.2f;  // seconds from one animation to the next, where nobody says otherwise

    // -1 where there is none.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindConstraint(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    // Puts what was drawn onto the bone, in its place.
    Affine DrawingToBone(int bone) const {
        const Vec2 joint = bones[bone].joint;
        return {1 / unit, 0, 0, -1 / unit, -joint.x / unit, joint.y / unit};
    }

    int FirstSlotChannel() const { return static_cast<int>(bones.size()) * BoneChannels; }
    int CountChannels() const { return FirstSlotChannel() + static_cast<int>(slots.size()) * SlotChannels; }
};

// Tells the log once that somebody asks for a thing that the figure does not have.
void TellMissing(const FigureModel& model, std::string_view kind, std::string_view name);

// The model of art/NAME.json, read when it is first asked for. What is wrong in the file stands
// in the log, with its place, and is left out.
const FigureModel& FindFigureModel(std::string_view name);

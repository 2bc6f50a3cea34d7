#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/geometry.h"

// What is drawn of a figure and how it moves: read once from content/figures/NAME.json, shared by all figures
// of that kind and never changed.
//
// A figure is drawn assembled, in its rest pose, in one or several SVG files; each group is a piece. Bones
// are named points of that drawing. In the file everything is told in drawing units, y pointing down and
// angles clockwise, as the drawing shows it; here it is world units, y up, angles counter-clockwise. The
// point where the figure stands is (0, 0).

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
    Vec2 joint;   // in the drawing
    BonePose rest;
};

// A piece of a drawing on a slot.
struct Attachment {
    std::string picture;  // "figures/human/helmet"; empty hides the slot
    Affine drawingToBone;
};

struct Slot {
    std::string name;
    int bone = 0;
    Color color;
};

// Turns and moves bones in the wake of others, after the animation and before drawing.
struct Constraint {
    enum class Kind {
        Follow,  // `bones` take over the place and angle of `target`, as far as `mix` says
        Point,   // the bone points at `target`
        Reach,   // the two bones bend so that their end touches `target`
    };
    std::string name;
    Kind kind = Kind::Follow;
    std::vector<int> bones;
    int target = 0;
    Vec2 mix;
    float mixAngle = 0;
    Vec2 reach;             // Reach: where the lower bone ends, in its own space
    float bend = 1;         // Reach: to which side the joint in the middle goes
    int hand = -1;          // Reach: the bone at the end
    bool turnHand = false;  // ... it takes over the target's angle rather than the lower bone's
};

// Pieces for some slots. Looks are combined from many of them.
struct Skin {
    std::string name;
    std::vector<std::pair<int, Attachment>> pieces;  // by slot
};

// A motion, sampled at even steps when it is loaded.
struct Animation {
    std::string name;
    float length = 0;  // seconds
    int steps = 1;
    std::vector<int> channels;
    std::vector<float> samples;  // all channels of the first step, all of the second ...
};

struct FigureModel {
    // A channel is one number that animations change: five for each bone, four for each slot. All are offsets
    // to the rest pose, but for the colours: those are factors on the slot's own colour, less 1.
    enum BoneChannel { X, Y, Angle, ScaleX, ScaleY, BoneChannels };
    enum SlotChannel { Red, Green, Blue, Alpha, SlotChannels };

    std::string name;
    std::vector<Bone> bones;  // each behind its parent
    std::vector<Slot> slots;  // back to front
    std::vector<Constraint> constraints;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
    float mix = 0.2f;  // seconds from one animation to the next, where nobody says otherwise

    // -1 where there is none.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    int FindConstraint(std::string_view name) const;
    // None where there is none.
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    int CountChannels() const {
        return static_cast<int>(bones.size()) * BoneChannels + static_cast<int>(slots.size()) * SlotChannels;
    }
};

// The model of content/figures/NAME.json, read when it is first asked for. A broken file gives a model with a
// single bone and says what is wrong in the log.
const FigureModel& FindFigureModel(std::string_view name);

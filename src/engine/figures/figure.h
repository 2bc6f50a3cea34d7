#pragma once

#include <functional>

#include "engine/drawing/painter.h"
#include "engine/figures/tracks.h"
#include "engine/objects/event.h"

// How far something is turned.
struct Turning {
    float cosine = 1, sine = 0;
};

// An animated drawing: bones, the pieces that they wear, and the animations that move them. WorldFigure shows
// one in the world, InterfaceFigure in the interface.
//
//     Figure figure(FindFigureModel("soldier"));
//     figure.SetSkin("Modular/Body/DefaultBody");
//     figure.tracks.Set(0, "ANIM_Light_Idle", Play::Looped);
//     figure.Advance(seconds);
//     figure.Draw(painter);
class Figure : public Tracked {
public:
    explicit Figure(const FigureModel& model);

    const FigureModel& GetModel() const { return *model; }

    // --- What it wears ---

    // Puts on only the pieces of this skin, in their own colours. All bones return to the rest pose of its
    // build.
    void SetSkin(std::string_view name);
    // Adds pieces to those that the figure wears; on the same slot, a later piece replaces an earlier one.
    // All slots return to their own colours. An unknown skin is skipped, and logged once for each name.
    void AddSkins(const std::vector<std::string>& names);
    void SetSlotColor(std::string_view slot, Color color);
    Color GetSlotColor(std::string_view slot) const;
    // Returns the piece that the slot shows, or an empty text.
    std::string_view GetPiece(std::string_view slot) const;

    // --- How it moves ---

    Tracks tracks;
    float timeScale = 1;

    void Advance(float seconds);
    // Applies the animation, then aiming; everything attached to the bones follows. `Draw` does this itself
    // if time has passed, so call it only to read the bones before that.
    void ApplyPose();
    // Makes the hands reach for the weapon, which points at its target after `ApplyPose`. This only affects
    // what is drawn, so `Draw` does it, and nothing may be attached to the hands.
    void PlaceHands();

    // Raised when listeners may move bones and constraints: for aiming, then for the hands.
    Event<> OnAim, OnHands;
    // Raised when the bones have new places, so that things attached to them can follow.
    Event<> OnPosed;
    // Whether anything except drawing depends on the figure's pose.
    bool HasFollowers() const { return OnAim.HasListeners() || OnPosed.HasListeners(); }

    // Positions are in the parent bone's space. A change lasts until the next `ApplyPose`.
    Vec2 GetBonePosition(int bone) const { return local[bone].position; }
    void SetBonePosition(int bone, Vec2 position) { local[bone].position = position; }
    // Converts from the bone's space to the figure's.
    const Affine& GetBone(int bone) const { return world[bone]; }

    // How far a constraint pulls, from 0 to 1. Lasts until it is changed.
    struct Mix {
        Vec2 position;
        float angle = 0;
    };
    Mix* FindMix(std::string_view constraint);

    // --- How it is seen ---

    Color tint;  // of the whole figure; its alpha fades it
    // Makes the figure pale for a moment, as after a hit; at a strength of 1, it turns white.
    void Flash(float strength, float seconds);

    // The painter must use world units, with y pointing up.
    void Draw(Painter& painter);
    // Lets something else draw at the slot's place in the order, so that a weapon is between the arms that
    // hold it.
    void AddGuest(std::string_view slot, const Tracked& owner, std::function<void(Painter&)> draw);

private:
    struct Worn {
        const Attachment* piece = nullptr;
        const Picture* picture = nullptr;
        Color color;
    };
    struct Guest {
        int slot;
        LifeHandle owner;
        std::function<void(Painter&)> draw;
    };

    void Wear(const Skin& skin);
    void ResetSlotColors();
    void Solve();
    void PlaceBones(int first, int end);
    void Turn(int bone, Turning turning);
    Affine Unturned(int bone) const;
    void Follow(const Constraint& constraint, const Mix& mix);
    void Point(const Constraint& constraint);
    void Reach(const Constraint& constraint);
    void TakePictures(float pixels);
    Color FindColor(int slot) const;
    void DrawGuests(Painter& painter, int slot);

    const FigureModel* model;
    bool hasMoved = false;  // since the last `ApplyPose`
    float flash = 0;
    float blow = 0;  // the strength with which the flash began
    std::vector<float> channels;
    std::vector<BonePose> rests;  // as in the model, except for bones that a worn skin has moved
    std::vector<BonePose> local;  // after the animation and aiming
    std::vector<Affine> own;      // after the constraints, which always start from `local` again
    std::vector<Affine> world;
    std::vector<Mix> mixes;
    std::vector<Worn> slots;
    std::vector<Guest> guests;
    float pictureScale = 0;  // pixels per unit of its drawings; 0 after a change of skin
};

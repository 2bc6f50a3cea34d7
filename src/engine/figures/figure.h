#pragma once

#include <functional>

#include "engine/drawing/painter.h"
#include "engine/figures/tracks.h"
#include "engine/objects/event.h"

// How far something is turned.
struct Turning {
    float cosine = 1, sine = 0;
};

// A living drawing: bones, what they wear and the motions that play on them. It is shown in the world
// (WorldFigure), in the interface (InterfaceFigure) and in pictures; this part is the same for all.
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

    // Only these pieces, in their own colours, and all bones in the rest pose of this skin's build.
    void SetSkin(std::string_view name);
    // More pieces over what it wears; a later one takes the place of an earlier one on the same slot. All
    // slots return to their own colours. An unknown skin is skipped, with one line in the log for each name.
    void AddSkins(const std::vector<std::string>& names);
    void SetSlotColor(std::string_view slot, Color color);
    Color GetSlotColor(std::string_view slot) const;
    // The piece that the slot shows, or an empty text.
    std::string_view GetPiece(std::string_view slot) const;

    // --- How it moves ---

    Tracks tracks;
    float timeScale = 1;

    void Advance(float seconds);
    // The animation, then aiming; what hangs from the bones follows. Drawing does so by itself when time has
    // passed: only who asks for bones in between needs it.
    void ApplyPose();
    // Then the hands reach for the weapon, which points at its target by now. Only the eye sees them, so
    // drawing does this, and nothing may hang from them.
    void PlaceHands();

    // Raised when it is time to move bones and constraints.
    Event<> OnAim, OnHands;
    // The bones have a new place: things that hang from them follow.
    Event<> OnPosed;
    // Whether anything but the eye depends on its pose.
    bool HasFollowers() const { return OnAim.HasListeners() || OnPosed.HasListeners(); }

    // In the parent bone's space; lasts until the next `ApplyPose`.
    Vec2 GetBonePosition(int bone) const { return local[bone].position; }
    void SetBonePosition(int bone, Vec2 position) { local[bone].position = position; }
    // Leads from the bone's space to the figure's.
    const Affine& GetBone(int bone) const { return world[bone]; }

    // How far a constraint pulls, from 0 to 1. Lasts until it is changed.
    struct Mix {
        Vec2 position;
        float angle = 0;
    };
    Mix* FindMix(std::string_view constraint);

    // --- How it is seen ---

    Color tint;  // of the whole figure; its alpha fades it
    // Pales from a hit, up to 1, and gets its colours back.
    void Flash(float strength, float seconds);

    // One unit of the painter's space is a world unit, and y points up.
    void Draw(Painter& painter);
    // Lets something else draw in the slot's place in the order: what the hands hold lies between the arms.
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
    bool hasMoved = false;  // since it took its pose
    float flash = 0;
    std::vector<float> channels;
    std::vector<BonePose> rests;  // the model's, but for those that a worn skin has moved
    std::vector<BonePose> local;  // as animated, and as those who aim moved them
    std::vector<Affine> own;      // the same after the constraints: these never add up
    std::vector<Affine> world;
    std::vector<Mix> mixes;
    std::vector<Worn> slots;
    std::vector<Guest> guests;
    float pictureScale = 0;  // pixels for each unit of its drawings; 0 when it wears something new
};

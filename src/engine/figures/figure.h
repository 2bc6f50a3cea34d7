#pragma once

#include <functional>

#include "engine/drawing/painter.h"
#include "engine/figures/tracks.h"
#include "engine/objects/event.h"

// A living drawing: bones, what they wear and the motions that play on them. It can be shown in the world
// (WorldFigure), in the interface and in pictures; this part is the same for all.
//
//     Figure figure(FindFigureModel("human"));
//     figure.SetSkin("Modular/Body/DefaultBody");
//     figure.tracks.Set(0, "ANIM_Light_Idle", Play::Looped);
//     figure.Advance(seconds);
//     figure.Draw(painter);
class Figure : public Tracked {
public:
    explicit Figure(const FigureModel& model);

    const FigureModel& GetModel() const { return *model; }

    // --- What it wears ---

    // The setup pose is worn at once: slots show their pieces and colours, bones stand in their rest pose.
    void SetSkin(std::string_view name);
    // Adds pieces to what is worn; a later piece takes the place of an earlier one on the same slot. Slots
    // return to their own colours. An unknown name is skipped, with one line in the log.
    void AddSkins(const std::vector<std::string>& names);
    // False where the figure has no such slot; said once in the log.
    bool SetSlotColor(std::string_view slot, Color color);
    Color GetSlotColor(std::string_view slot) const;
    bool HasPiece(std::string_view slot) const;

    // --- How it moves ---

    Tracks tracks;
    float timeScale = 1;

    void Advance(float seconds) { tracks.Advance(seconds * timeScale); }
    // Animation, then aiming, then hands; after each the bones that hang from others follow.
    void ApplyPose();

    // Raised within `ApplyPose`, when the bones stand as animated: who listens moves bones
    // (`SetBonePosition`) and constraints. Hands come second because the weapon must point at its target
    // first.
    Event<> OnAim;
    Event<> OnHands;
    // The bones stand in their places: things that hang from them follow.
    Event<> OnPosed;

    // Local to the parent bone; holds until the next `ApplyPose`.
    Vec2 GetBonePosition(int bone) const { return local[bone].position; }
    void SetBonePosition(int bone, Vec2 position) { local[bone].position = position; }
    // From the bone's space to the figure's.
    const Affine& GetBone(int bone) const { return world[bone]; }

    // How far a constraint pulls: 0 not at all, 1 fully. Stays until it is changed.
    struct Mix {
        Vec2 position;
        float angle = 0;
    };
    Mix* FindMix(std::string_view constraint);

    // --- How it is seen ---

    Color tint;              // of the whole figure; its alpha fades it
    float flash = 0;         // 0 to 1: how white it is from a hit
    float pictureScale = 1;  // pixels for each unit of its drawings: more for bosses and portraits

    // Draws into the painter's space, where one unit is one world unit and y points up.
    void Draw(Painter& painter);
    // Called when `slot` has its turn: what the figure holds there lies between its own pieces.
    void SetSlotGuest(int slot, std::function<void(Painter&)> draw);

private:
    struct Worn {
        const Attachment* piece = nullptr;
        const Picture* picture = nullptr;
        float pictureScale = 0;
        Color color;
    };

    void Wear(const Skin& skin);
    void ResetSlotColors();
    void PlaceBones(int first, int end);
    void Solve();
    void Follow(const Constraint& constraint, const Mix& mix);
    void Point(const Constraint& constraint, const Mix& mix);
    void Reach(const Constraint& constraint, const Mix& mix);

    const FigureModel* model;
    std::vector<float> channels;
    std::vector<BonePose> local;   // animated, and moved by those who aim
    std::vector<BonePose> solved;  // the same after the constraints
    std::vector<Affine> world;
    std::vector<Mix> mixes;
    std::vector<Worn> slots;
    std::vector<std::pair<int, std::function<void(Painter&)>>> guests;
};

#include "engine/figures/figure.h"

#include <algorithm>

#include "engine/objects/tween.h"

namespace {

constexpr float shortest = 0.001f;  // world units; anything shorter has no direction

Vec2 DirectionOf(const Affine& bone) { return {bone.xx, bone.yx}; }

// Returns the turn that leads from one direction to the other.
Turning Between(Vec2 from, Vec2 to) {
    const float lengths = from.Length() * to.Length();
    if (lengths <= 0) return {};
    return {(from.x * to.x + from.y * to.y) / lengths, (from.x * to.y - from.y * to.x) / lengths};
}

// Subtracts one turn from another.
Turning Less(Turning whole, Turning other) {
    return {whole.cosine * other.cosine + whole.sine * other.sine,
            whole.sine * other.cosine - whole.cosine * other.sine};
}

Affine Turned(const Affine& pose, Turning turning) {
    const auto [c, s] = turning;
    return {c * pose.xx - s * pose.yx,
            c * pose.xy - s * pose.yy,
            s * pose.xx + c * pose.yx,
            s * pose.xy + c * pose.yy,
            pose.x0,
            pose.y0};
}

// Returns a part of a turn, the short way round.
Turning Share(Turning turning, float part) {
    if (part == 1 || turning.sine == 0) return turning;
    const float angle = std::atan2(turning.sine, turning.cosine) * part;
    return {std::cos(angle), std::sin(angle)};
}

}  // namespace

Figure::Figure(const FigureModel& model)
    : tracks(model), model(&model), channels(model.CountChannels()), slots(model.slots.size()) {
    for (const Bone& bone : model.bones) rests.push_back(bone.rest);
    local = rests;
    for (const Constraint& constraint : model.constraints) {
        mixes.push_back({constraint.mix, constraint.angleMix});
    }
    own.resize(local.size());
    world.resize(local.size());
    ResetSlotColors();
    Solve();
}

void Figure::SetSkin(std::string_view name) {
    const Skin* skin = model->FindSkin(name);
    if (!skin) return TellMissing(*model, "skin", name);
    for (Worn& slot : slots) slot.piece = nullptr;
    for (std::size_t i = 0; i < rests.size(); ++i) rests[i] = model->bones[i].rest;
    Wear(*skin);
    ResetSlotColors();
    local = rests;
}

void Figure::AddSkins(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        // A name that ends after its folder means no piece, as for a face without a beard.
        if (name.empty() || name.back() == '/') continue;
        if (const Skin* skin = model->FindSkin(name)) {
            Wear(*skin);
        } else {
            TellMissing(*model, "skin", name);
        }
    }
    ResetSlotColors();
}

void Figure::Wear(const Skin& skin) {
    for (const Attachment& piece : skin.pieces) slots[piece.slot].piece = &piece;
    for (const Proportion& proportion : skin.proportions) rests[proportion.bone] = proportion.rest;
    pictureScale = 0;
}

void Figure::ResetSlotColors() {
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i].color = model->slots[i].color;
}

void Figure::SetSlotColor(std::string_view name, Color color) {
    const int slot = model->FindSlot(name);
    if (slot >= 0) {
        slots[slot].color = color;
    } else {
        TellMissing(*model, "slot", name);
    }
}

Color Figure::GetSlotColor(std::string_view name) const {
    const int slot = model->FindSlot(name);
    return slot < 0 ? Color{} : slots[slot].color;
}

std::string_view Figure::GetPiece(std::string_view name) const {
    const int slot = model->FindSlot(name);
    return slot < 0 || !slots[slot].piece ? std::string_view{} : slots[slot].piece->picture;
}

Figure::Mix* Figure::FindMix(std::string_view constraint) {
    const int index = model->FindConstraint(constraint);
    return index < 0 ? nullptr : &mixes[index];
}

void Figure::Advance(float seconds) {
    tracks.Advance(seconds * timeScale);
    hasMoved = true;
}

void Figure::ApplyPose() {
    hasMoved = false;
    tracks.Apply(channels);
    const float* value = channels.data();
    for (std::size_t i = 0; i < local.size(); ++i, value += FigureModel::BoneChannels) {
        const BonePose& rest = rests[i];
        local[i] = {{rest.position.x + value[FigureModel::X], rest.position.y + value[FigureModel::Y]},
                    rest.angle + value[FigureModel::Angle],
                    {rest.scale.x * (1 + value[FigureModel::ScaleX]),
                     rest.scale.y * (1 + value[FigureModel::ScaleY])}};
    }
    OnAim.Raise();
    Solve();
    OnPosed.Raise();
}

void Figure::PlaceHands() {
    if (!OnHands.HasListeners()) return;
    OnHands.Raise();
    Solve();
}

void Figure::Solve() {
    for (std::size_t i = 0; i < local.size(); ++i) {
        own[i] = Affine::From(local[i].position, local[i].angle, local[i].scale);
    }
    PlaceBones(0, static_cast<int>(own.size()));
    for (std::size_t i = 0; i < mixes.size(); ++i) {
        const Constraint& constraint = model->constraints[i];
        switch (constraint.kind) {
            case Constraint::Kind::Follow:
                Follow(constraint, mixes[i]);
                break;
            case Constraint::Kind::Point:
                Point(constraint);
                break;
            case Constraint::Kind::Reach:
                Reach(constraint);
                break;
        }
    }
}

void Figure::PlaceBones(int first, int end) {
    for (int i = first; i < end; ++i) {
        const int parent = model->bones[i].parent;
        world[i] = parent < 0 ? own[i] : world[parent] * own[i];
    }
}

// Turns the bone around its joint, with all bones that hang from it.
void Figure::Turn(int bone, Turning turning) {
    if (turning.sine == 0 && turning.cosine > 0) return;
    own[bone] = Turned(own[bone], turning);
    PlaceBones(bone, model->bones[bone].end);
}

void Figure::Follow(const Constraint& constraint, const Mix& mix) {
    if (mix.position == Vec2{} && mix.angle == 0) return;
    const Affine target = world[constraint.target];
    for (int bone : constraint.bones) {
        if (mix.position != Vec2{}) {
            const Affine parent = world[std::max(model->bones[bone].parent, 0)];
            const Vec2 goal = parent.Inverse() * Vec2{target.x0, target.y0};
            own[bone].x0 += (goal.x - own[bone].x0) * mix.position.x;
            own[bone].y0 += (goal.y - own[bone].y0) * mix.position.y;
            PlaceBones(bone, model->bones[bone].end);
        }
        const Vec2 from = constraint.adds ? Vec2{1, 0} : DirectionOf(world[bone]);
        Turn(bone, Share(Between(from, DirectionOf(target)), mix.angle));
    }
}

void Figure::Point(const Constraint& constraint) {
    const int bone = constraint.bones[0];
    const Affine& target = world[constraint.target];
    const Vec2 way = {target.x0 - world[bone].x0, target.y0 - world[bone].y0};
    if (way.Length() > shortest) Turn(bone, Between(DirectionOf(world[bone]), way));
}

// Calculates in the space of the upper bone's parent. The two bones and the line to the target form a
// triangle, whose angles follow from its sides.
void Figure::Reach(const Constraint& constraint) {
    const int upper = constraint.bones[0], lower = constraint.bones[1];
    const Affine& goal = world[constraint.target];
    const Affine parent = world[std::max(model->bones[upper].parent, 0)];
    const Vec2 joint = {own[upper].x0, own[upper].y0};
    const Vec2 way = parent.Inverse() * Vec2{goal.x0, goal.y0} - joint;
    const Vec2 first = {own[lower].x0, own[lower].y0}, second = constraint.end;
    const float a = first.Length(), b = second.Length();
    const float distance = std::clamp(way.Length(), std::abs(a - b) + shortest, a + b - shortest);
    if (a <= shortest || b <= shortest || way.Length() <= shortest) return;

    const float cosine = std::clamp((a * a + distance * distance - b * b) / (2 * a * distance), -1.f, 1.f);
    const float sine = constraint.bend * std::sqrt(1 - cosine * cosine);
    const Vec2 straight = way * (1 / way.Length());
    const Vec2 middle =
        Vec2{cosine * straight.x - sine * straight.y, sine * straight.x + cosine * straight.y} * a;

    const Turning upperTurn = Between(first, middle);
    const Turning lowerTurn = Between(second, straight * distance - middle);
    own[upper] = Turned(Unturned(upper), upperTurn);
    own[lower] = Turned(Unturned(lower), Less(lowerTurn, upperTurn));
    PlaceBones(upper, model->bones[upper].end);

    if (constraint.foot < 0) return;
    Turn(constraint.foot,
         Between(DirectionOf(world[constraint.foot]), DirectionOf(world[constraint.target])));
}

Affine Figure::Unturned(int bone) const {
    return {local[bone].scale.x, 0, 0, local[bone].scale.y, own[bone].x0, own[bone].y0};
}

void Figure::Flash(float strength, float seconds) {
    if (flash > 0 && strength <= blow) return;  // under steady fire, it pulses instead of staying pale
    tween::Kill(*this);                         // an earlier flash would darken this one
    flash = blow = strength;
    tween::To(*this, flash, 0.0f, seconds);
}

Color Figure::FindColor(int slot) const {
    const float* factor = &channels[model->FirstSlotChannel() + slot * FigureModel::SlotChannels];
    const Color own = slots[slot].color * slots[slot].piece->color;
    auto channel = [&](std::uint8_t value, int which, float paleness) {
        const float animated = static_cast<float>(value) * (1 + factor[which]);
        return static_cast<std::uint8_t>(std::clamp(animated + (255 - animated) * paleness, 0.f, 255.f));
    };
    return {channel(own.r, FigureModel::Red, flash), channel(own.g, FigureModel::Green, flash),
            channel(own.b, FigureModel::Blue, flash), channel(own.a, FigureModel::Alpha, 0)};
}

// Pieces turn all the time, so their pictures are a little finer than the screen needs. A few sizes are
// enough for all figures.
void Figure::TakePictures(float pixels) {
    constexpr float sizes[] = {0.5f, 1, 1.5f, 2, 3, 4};
    constexpr float finer = 1.15f;
    float wanted = sizes[0];
    for (float size : sizes) {
        if (wanted < pixels * finer) wanted = size;
    }
    if (wanted == pictureScale) return;
    pictureScale = wanted;
    for (Worn& slot : slots) {
        const bool isSeen = slot.piece && !slot.piece->picture.empty();
        slot.picture = isSeen ? &FindPicture(slot.piece->picture, pictureScale) : nullptr;
    }
}

void Figure::Draw(Painter& painter) {
    if (hasMoved) ApplyPose();
    PlaceHands();
    const Affine whole = painter.transform;
    TakePictures(painter.GetPixelsPerUnit() * Vec2{world[0].xx, world[0].yx}.Length() / model->unit);
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (slots[i].picture) {
            const Color color = FindColor(static_cast<int>(i)) * tint;
            if (color.a > 0) {
                painter.transform = whole * (world[model->slots[i].bone] * slots[i].piece->drawingToBone);
                painter.Draw(*slots[i].picture, color);
            }
        }
        if (guests.empty()) continue;
        painter.transform = whole;
        DrawGuests(painter, static_cast<int>(i));
    }
    painter.transform = whole;
}

void Figure::AddGuest(std::string_view slot, const Tracked& owner, std::function<void(Painter&)> draw) {
    std::erase_if(guests, [](const Guest& guest) { return !::IsAlive(guest.owner); });
    guests.push_back({model->FindSlot(slot), owner.Life(), std::move(draw)});
}

void Figure::DrawGuests(Painter& painter, int slot) {
    const Color tintAround = painter.tint;
    painter.tint = painter.tint * tint;
    for (const Guest& guest : guests) {
        if (guest.slot == slot && ::IsAlive(guest.owner)) guest.draw(painter);
    }
    painter.tint = tintAround;
}

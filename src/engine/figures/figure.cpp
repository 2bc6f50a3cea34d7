#include "engine/figures/figure.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "platform/log.h"

namespace {

constexpr float degrees = 57.29577951308232f;

float AngleOf(Vec2 direction) { return std::atan2(direction.y, direction.x) * degrees; }
float AngleOf(const Affine& bone) { return AngleOf(Vec2{bone.xx, bone.yx}); }
// The same turn, the short way round.
float ShortAngle(float angle) { return std::remainder(angle, 360.f); }

void WarnOnce(const std::string& line) {
    static auto& told = *new std::set<std::string>;
    if (told.insert(line).second) LogWarning(line);
}

}  // namespace

Figure::Figure(const FigureModel& model)
    : tracks(model), model(&model), channels(model.CountChannels()), slots(model.slots.size()) {
    for (const Bone& bone : model.bones) local.push_back(bone.rest);
    for (const Constraint& constraint : model.constraints) {
        mixes.push_back({constraint.mix, constraint.angleMix});
    }
    world.resize(local.size());
    ResetSlotColors();
    Solve();
}

void Figure::SetSkin(std::string_view name) {
    const Skin* skin = model->FindSkin(name);
    if (!skin) return WarnOnce(fmt::format("The figure \"{}\" has no skin \"{}\"", model->name, name));
    for (Worn& slot : slots) slot.piece = nullptr;
    Wear(*skin);
    ResetSlotColors();
    for (std::size_t i = 0; i < local.size(); ++i) local[i] = model->bones[i].rest;
}

void Figure::AddSkins(const std::vector<std::string>& names) {
    for (const std::string& name : names) {
        // A name that ends with its folder asks for nothing: a face without a beard.
        if (name.empty() || name.back() == '/') continue;
        if (const Skin* skin = model->FindSkin(name)) {
            Wear(*skin);
        } else {
            WarnOnce(fmt::format("The figure \"{}\" has no skin \"{}\"", model->name, name));
        }
    }
    ResetSlotColors();
}

void Figure::Wear(const Skin& skin) {
    for (const Attachment& piece : skin.pieces) slots[piece.slot].piece = &piece;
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
        WarnOnce(fmt::format("The figure \"{}\" has no slot \"{}\"", model->name, name));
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

void Figure::ApplyPose() {
    tracks.Apply(channels);
    const float* value = channels.data();
    for (std::size_t i = 0; i < local.size(); ++i, value += FigureModel::BoneChannels) {
        const BonePose& rest = model->bones[i].rest;
        local[i] = {{rest.position.x + value[FigureModel::X], rest.position.y + value[FigureModel::Y]},
                    rest.angle + value[FigureModel::Angle],
                    {rest.scale.x * (1 + value[FigureModel::ScaleX]),
                     rest.scale.y * (1 + value[FigureModel::ScaleY])}};
    }
    Solve();
    OnPosed.Raise();
    for (Event<>* handlers : {&OnAim, &OnHands}) {
        if (!handlers->HasListeners()) continue;
        handlers->Raise();
        Solve();
        OnPosed.Raise();
    }
}

void Figure::Solve() {
    solved = local;
    PlaceBones(0, static_cast<int>(solved.size()));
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
        const BonePose& pose = solved[i];
        const Affine own = Affine::From(pose.position, pose.angle, pose.scale);
        const int parent = model->bones[i].parent;
        world[i] = parent < 0 ? own : world[parent] * own;
    }
}

void Figure::Follow(const Constraint& constraint, const Mix& mix) {
    if (mix.position == Vec2{} && mix.angle == 0) return;
    const Affine target = world[constraint.target];
    for (int bone : constraint.bones) {
        BonePose& pose = solved[bone];
        const Affine parent = world[std::max(model->bones[bone].parent, 0)];
        const Vec2 way = parent.Inverse() * Vec2{target.x0, target.y0} - pose.position;
        pose.position = pose.position + Vec2{way.x * mix.position.x, way.y * mix.position.y};
        const float own = constraint.adds ? 0 : AngleOf(world[bone]);
        pose.angle += ShortAngle(AngleOf(target) - own) * mix.angle;
        PlaceBones(bone, model->bones[bone].end);
    }
}

void Figure::Point(const Constraint& constraint) {
    const int bone = constraint.bones[0];
    const Affine& target = world[constraint.target];
    const Vec2 way = {target.x0 - world[bone].x0, target.y0 - world[bone].y0};
    if (way.Length() < 0.001f) return;
    solved[bone].angle += ShortAngle(AngleOf(way) - AngleOf(world[bone]));
    PlaceBones(bone, model->bones[bone].end);
}

// All is measured in the space that the upper bone hangs in.
void Figure::Reach(const Constraint& constraint) {
    const int upper = constraint.bones[0], lower = constraint.bones[1];
    const Affine& goal = world[constraint.target];
    const Affine parent = world[std::max(model->bones[upper].parent, 0)];
    const Vec2 way = parent.Inverse() * Vec2{goal.x0, goal.y0} - solved[upper].position;
    const Vec2 first = solved[lower].position, second = constraint.end;
    const float a = first.Length(), b = second.Length();
    if (a <= 0 || b <= 0) return;

    const float distance = std::clamp(way.Length(), std::abs(a - b) + 0.001f, a + b - 0.001f);
    const float corner =
        std::acos(std::clamp((a * a + distance * distance - b * b) / (2 * a * distance), -1.f, 1.f));
    const float upperWay = AngleOf(way) + constraint.bend * corner * degrees;
    const Vec2 middle = Affine::From({}, upperWay, {1, 1}) * Vec2{a, 0};
    const Vec2 reached = way * (distance / std::max(way.Length(), 0.001f));
    solved[upper].angle = upperWay - AngleOf(first);
    solved[lower].angle = AngleOf(reached - middle) - AngleOf(second) - solved[upper].angle;
    PlaceBones(upper, model->bones[upper].end);

    if (constraint.foot < 0) return;
    solved[constraint.foot].angle +=
        ShortAngle(AngleOf(world[constraint.target]) - AngleOf(world[constraint.foot]));
    PlaceBones(constraint.foot, model->bones[constraint.foot].end);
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

// Pieces turn all the time, so their pictures are a little finer than the screen. A few sizes serve all.
void Figure::TakePictures(float pixels) {
    constexpr float sizes[] = {0.5f, 1, 1.5f, 2, 3, 4};
    constexpr float finer = 1.3f;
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

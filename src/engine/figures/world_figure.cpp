#include "engine/figures/world_figure.h"

#include <algorithm>

#include "engine/clock.h"

namespace {

// Collects the visuals of this object and of all below it, back to front.
void CollectVisuals(const Object& object, std::vector<Ref<Visual>>& found) {
    if (!object.IsActive()) return;
    object.VisitOwnComponents([&](Component& component) {
        auto* visual = component.As<Visual>();
        if (!visual || !visual->IsActive()) return;
        auto isBelow = [](Ref<Visual> a, Ref<Visual> b) { return a->order < b->order; };
        found.insert(std::upper_bound(found.begin(), found.end(), Ref(visual), isBelow), visual);
    });
    for (const Object* child : object.GetChildren()) CollectVisuals(*child, found);
}

}  // namespace

void StepFigures() {
    const auto& figures = Listed<WorldFigure>::All();
    for (std::size_t i = 0; i < figures.size(); ++i) {
        if (!figures[i]->IsAlive() || !figures[i]->IsActive()) continue;
        Figure& figure = figures[i]->figure;
        figure.Advance(Now().frameSeconds);
        if (figure.HasFollowers()) figure.ApplyPose();
    }
}

void WorldFigure::Draw(Painter& painter) { figure.Draw(painter); }

void BoneFollower::Wake() {
    host = GetObject().GetInParents<WorldFigure>();
    if (!host) return;
    bone = host->figure.GetModel().FindBone(boneName);
    host->figure.OnPosed.Add(*this, &BoneFollower::TakePlace);
    if (!slotName.empty()) {
        host->figure.AddGuest(slotName, *this, [this](Painter& painter) { DrawHeld(painter); });
        BeforeDrawing().Add(*this, &BoneFollower::CollectHeld);
    }
    TakePlace();
}

void BoneFollower::TakePlace() {
    if (bone < 0 || !host) return;
    // The figure may be further up than the object's parent.
    const Object* parent = GetObject().GetParent();
    const Affine toParent =
        parent == &host->GetObject()
            ? host->figure.GetBone(bone)
            : parent->ToWorld().Inverse() * (host->GetObject().ToWorld() * host->figure.GetBone(bone));
    GetObject().SetPose(toParent);
}

void BoneFollower::CollectHeld() {
    std::vector<Ref<Visual>> visuals;
    CollectVisuals(GetObject(), visuals);
    SetHeld(std::move(visuals));
}

void BoneFollower::SetHeld(std::vector<Ref<Visual>> visuals) {
    for (const Ref<Visual>& visual : held) {
        if (visual) visual->isHeld = false;
    }
    held = std::move(visuals);
    for (const Ref<Visual>& visual : held) visual->isHeld = true;
}

void BoneFollower::DrawHeld(Painter& painter) {
    const Affine figureToScreen = painter.transform;
    const Affine worldToFigure = host->GetObject().ToWorld().Inverse();
    for (const Ref<Visual>& visual : held) {
        if (!visual || !visual->IsActive()) continue;
        painter.transform = figureToScreen * (worldToFigure * visual->GetObject().ToWorld());
        visual->Draw(painter);
    }
    painter.transform = figureToScreen;
}

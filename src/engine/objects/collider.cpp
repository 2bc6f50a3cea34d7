#include "engine/objects/collider.h"

#include <algorithm>

namespace {

bool IsThere(const Collider& collider) { return collider.IsAlive() && collider.IsActive(); }

void Tell(const Collider& told, Collider& other) {
    told.GetObject().VisitOwnComponents([&](Component& component) {
        if (component.IsAlive() && other.IsAlive()) component.Touched(other);
    });
}

}  // namespace

Vec2 Collider::ClosestPoint(Vec2 point) const {
    if (size == Vec2{}) {
        const Vec2 middle = GetObject().GetWorldPosition().Flat();
        const float distance = (point - middle).Length();
        return distance <= radius ? point : middle + (point - middle) * (radius / distance);
    }
    const Affine toWorld = GetObject().ToWorld();
    const Vec2 own = toWorld.Inverse() * point;
    const Vec2 closest = Least(Greatest(own, size * -0.5f), size * 0.5f);
    return closest == own ? point : toWorld * closest;
}

void Collider::Seek() {
    std::vector<Collider*> met = OverlapCircle(GetObject().GetWorldPosition().Flat(), radius, soughtLayers);
    std::erase_if(met, [](const Collider* other) { return other->seeks; });
    const std::vector<LifeHandle> before = std::exchange(touching, {});
    for (const Collider* target : met) touching.push_back(target->Life());
    // A call may destroy targets, but their memory stays until the frame ends.
    for (Collider* target : met) {
        if (std::ranges::find(before, target->Life()) != before.end()) continue;
        Tell(*this, *target);
        Tell(*target, *this);
    }
}

std::vector<Collider*> OverlapCircle(Vec2 center, float radius, Layers layers) {
    std::vector<Collider*> found;
    for (Collider* collider : Listed<Collider>::All()) {
        if (!(collider->layer & layers) || !IsThere(*collider)) continue;
        if ((collider->ClosestPoint(center) - center).Length() <= radius) found.push_back(collider);
    }
    return found;
}

void FindContacts() {
    const std::vector<Collider*>& all = Listed<Collider>::All();
    // By index: a `Touched` call may create more colliders.
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (all[i]->seeks && IsThere(*all[i])) all[i]->Seek();
    }
}

#include "engine/objects/collider.h"

#include <algorithm>

void FindContacts() {
    if (std::ranges::none_of(Listed<Collider>::All(), &Collider::seeks)) return;
    // What is destroyed meanwhile stays in memory until the frame ends.
    std::vector<Collider*> seekers, targets;
    for (Collider* collider : Listed<Collider>::All()) {
        if (collider->IsAlive() && collider->IsActive())
            (collider->seeks ? seekers : targets).push_back(collider);
    }

    const auto tell = [](const Collider& told, Collider& other) {
        told.GetObject().VisitOwnComponents([&](Component& component) {
            if (component.IsAlive() && other.IsAlive()) component.Touched(other);
        });
    };
    for (Collider* seeker : seekers) {
        if (!seeker->IsAlive()) continue;
        const Vec3 place = seeker->GetObject().GetWorldPosition();
        std::vector<LifeHandle> touching;
        std::vector<Collider*> met;
        for (Collider* target : targets) {
            if (!target->IsAlive()) continue;
            const Vec2 gap = (place - target->GetObject().GetWorldPosition()).Flat();
            if (gap.Length() > seeker->radius + target->radius) continue;
            touching.push_back(target->Life());
            if (std::ranges::find(seeker->touching, target->Life()) == seeker->touching.end())
                met.push_back(target);
        }
        seeker->touching = std::move(touching);
        for (Collider* target : met) {
            tell(*seeker, *target);
            tell(*target, *seeker);
        }
    }
}

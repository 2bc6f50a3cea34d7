#include "engine/objects/collider.h"

#include <algorithm>

namespace {

// In the order of their creation: contacts are looked for too often to search all components. Never
// destroyed.
std::vector<Collider*>& AllColliders() {
    static auto& colliders = *new std::vector<Collider*>;
    return colliders;
}

}  // namespace

Collider::Collider() { AllColliders().push_back(this); }
Collider::~Collider() { std::erase(AllColliders(), this); }

void FindContacts() {
    if (std::ranges::none_of(AllColliders(), &Collider::seeks)) return;
    std::vector<Ref<Collider>> seekers, targets;
    for (Collider* collider : AllColliders()) {
        if (collider->IsAlive() && collider->IsActive())
            (collider->seeks ? seekers : targets).push_back(collider);
    }

    const auto tell = [](const Ref<Collider>& told, const Ref<Collider>& other) {
        if (!told || !other) return;
        std::vector<Ref<Component>> listeners;
        told->GetObject().VisitOwnComponents([&](Component& component) { listeners.push_back(component); });
        for (const Ref<Component>& listener : listeners) {
            if (listener && other) listener->Touched(*other);
        }
    };
    for (const Ref<Collider>& seeker : seekers) {
        if (!seeker) continue;
        std::vector<LifeHandle> touching;
        std::vector<Ref<Collider>> met;
        for (const Ref<Collider>& target : targets) {
            if (!target) continue;
            const Vec3 gap = seeker->GetObject().GetWorldPosition() - target->GetObject().GetWorldPosition();
            if (gap.Flat().Length() > seeker->radius + target->radius) continue;
            touching.push_back(target->Life());
            if (std::ranges::find(seeker->touching, target->Life()) == seeker->touching.end())
                met.push_back(target);
        }
        seeker->touching = std::move(touching);
        for (const Ref<Collider>& target : met) {
            tell(seeker, target);
            tell(target, seeker);
        }
    }
}

#include "widgets/badges.h"

#include <set>

#include "engine/objects/tween.h"
#include "records/shared.h"

namespace {

constexpr float growSeconds = 0.25f;

class LitBadges : public Asset {
public:
    std::set<std::string, std::less<>> names;
    Event<> OnChanged;
};

class NamedBadge : public Component {
public:
    explicit NamedBadge(std::string name) : name(std::move(name)) {}

    void Wake() override {
        Shared<LitBadges>().OnChanged.Add(*this, &NamedBadge::Follow);
        GetObject().SetActive(IsBadgeOn(name));
    }

private:
    void Follow() {
        const bool on = IsBadgeOn(name);
        if (on == GetObject().IsActiveItself()) return;
        GetObject().SetActive(on);
        if (!on) return;
        Box& box = *GetObject().Get<Box>();
        box.zoom = 0;
        tween::To(box, &Box::zoom, 1.0f, growSeconds).SetEase(Ease::OutBack);
    }

    std::string name;
};

}  // namespace

void SetBadge(std::string_view name, bool on) {
    LitBadges& lit = Shared<LitBadges>();
    const auto found = lit.names.find(name);
    if (on == (found != lit.names.end())) return;
    if (on) {
        lit.names.emplace(name);
    } else {
        lit.names.erase(found);
    }
    lit.OnChanged.Raise();
}

bool IsBadgeOn(std::string_view name) {
    const auto& names = Shared<LitBadges>().names;
    for (auto lit = names.lower_bound(name); lit != names.end() && lit->starts_with(name); ++lit) {
        if (lit->size() == name.size() || (*lit)[name.size()] == '/') return true;
    }
    return false;
}

Object& AddNamedBadge(Parent parent, std::string name, float size, Badge look) {
    Object& mark = AddBadge(parent, look, size);
    mark.Add<NamedBadge>(std::move(name));
    return mark;
}

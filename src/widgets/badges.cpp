#include "widgets/badges.h"

#include <map>
#include <set>

#include "engine/objects/tween.h"
#include "records/shared.h"

namespace {

constexpr float growSeconds = 0.25f;

class Badges : public Asset {
public:
    std::map<std::string, bool, std::less<>> isLit;
    std::set<std::string> marked;  // the names of all marks so far
    Event<> OnChanged;
};

class NamedBadge : public Component {
public:
    explicit NamedBadge(std::string name) : name(std::move(name)) {}

    void Wake() override {
        Shared<Badges>().OnChanged.Add(*this, &NamedBadge::Follow);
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
    Badges& badges = Shared<Badges>();
    auto badge = badges.isLit.find(name);
    if (badge == badges.isLit.end()) badge = badges.isLit.emplace(name, false).first;
    if (std::exchange(badge->second, on) != on) badges.OnChanged.Raise();
}

bool IsBadgeOn(std::string_view name) {
    const auto& isLit = Shared<Badges>().isLit;
    for (auto badge = isLit.lower_bound(name); badge != isLit.end(); ++badge) {
        const std::string_view found = badge->first;
        if (!found.starts_with(name)) break;
        const bool isThere =
            found.size() == name.size() || found[name.size()] == '/' || found[name.size()] == ':';
        if (isThere && badge->second) return true;
    }
    return false;
}

Object& AddNamedBadge(Parent parent, std::string name, float size, Badge look) {
    Shared<Badges>().marked.insert(name);
    Object& mark = AddBadge(parent, look, size);
    mark.Add<NamedBadge>(std::move(name));
    return mark;
}

std::vector<std::string> ListBadgesWithoutMark() {
    std::vector<std::string> unmarked;
    for (const auto& [name, isLit] : Shared<Badges>().isLit) {
        if (!Shared<Badges>().marked.contains(name.substr(0, name.find(':')))) unmarked.push_back(name);
    }
    return unmarked;
}

#include "engine/interface/controls.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "engine/interface/button.h"
#include "engine/interface/label.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/theme.h"
#include "engine/interface/toggle.h"

namespace {

bool IsControl(const Object& object) { return object.Get<Button>() || object.Get<Toggle>(); }

Rect SeenPart(const Shown& shown) { return shown.box->GetScreenArea().Overlap(shown.clip); }

bool HasListeners(const Object& object) {
    if (const Button* button = object.Get<Button>()) {
        return button->OnClick.HasListeners() || button->OnPointerDown.HasListeners() ||
               button->OnPointerUp.HasListeners();
    }
    const Toggle* toggle = object.Get<Toggle>();
    return toggle->OnValueChanged.HasListeners() || toggle->OnClick.HasListeners();
}

bool HasPath(const Object& object, std::string_view path) {
    if (!path.ends_with(object.name)) return false;
    path.remove_suffix(object.name.size());
    if (path.empty()) return true;
    if (!path.ends_with('/')) return false;
    path.remove_suffix(1);
    for (const Object* outer = object.GetParent(); outer; outer = outer->GetParent()) {
        if (HasPath(*outer, path)) return true;
    }
    return false;
}

std::optional<Shown> FindShownControl(std::string_view path) {
    std::optional<Shown> found;
    for (const Shown& shown : ListShown()) {
        if (HasPath(*shown.object, path) && IsControl(*shown.object)) found = shown;
    }
    return found;
}

bool IsEmpty(Rect area) { return area.size.x <= 0 || area.size.y <= 0; }

}  // namespace

std::vector<Control> ListControls() {
    std::vector<Control> controls;
    for (const Shown& shown : ListShown()) {
        if (shown.alpha <= 0 || !shown.blocksTouches || !IsControl(*shown.object)) continue;
        const Rect area = SeenPart(shown);
        if (IsEmpty(area)) continue;
        controls.push_back({shown.object, area, shown.order,
                            shown.interactable && shown.object->Get<Touchable>()->interactable});
    }
    return controls;
}

Object* FindShown(std::string_view path) {
    Object* found = nullptr;
    for (const Shown& shown : ListShown()) {
        if (shown.alpha > 0 && HasPath(*shown.object, path)) found = shown.object;
    }
    return found;
}

Object* FindControl(std::string_view path) {
    const std::optional<Shown> control = FindShownControl(path);
    return control ? control->object : nullptr;
}

std::string FindObstacle(std::string_view path) {
    const std::optional<Shown> control = FindShownControl(path);
    if (!control) return fmt::format("there is no control \"{}\" on the screen", path);
    const Object* target = control->object;
    Rect area = SeenPart(*control);
    // If the player must scroll to the control, its list must be uncovered instead.
    if (const ScrollView* list = target->GetInParents<ScrollView>(); list && IsEmpty(area)) {
        target = &list->GetObject();
        area = target->Get<Box>()->GetScreenArea();
    }
    if (control->alpha <= 0 || !control->blocksTouches || IsEmpty(area)) {
        return fmt::format("\"{}\" is out of sight", path);
    }
    if (!control->interactable || !control->object->Get<Touchable>()->interactable) {
        return fmt::format("\"{}\" does not react", path);
    }
    const std::vector<Object*> hits = FindObjectsAt(area.Center());
    if (!hits.empty() && hits.front()->LiesIn(*target)) return {};
    return fmt::format("\"{}\" is covered by \"{}\"", path, hits.empty() ? "" : hits.front()->name);
}

std::string PressControl(std::string_view path) {
    if (const Object* object = FindControl(path)) {
        if (auto* list = object->GetInParents<ScrollView>()) list->BringIntoView(*object->Get<Box>());
    }
    const std::string obstacle = FindObstacle(path);
    if (obstacle.empty()) SendTap(SeenPart(*FindShownControl(path)).Center());
    return obstacle;
}

// --- Faults of the layout ---

namespace {

bool IsTextTooSmall(const Label& label) {
    return !label.text.empty() && label.style.size * label.FindScale() < theme::smallestText;
}

// Ignores controls in a list, because the player can scroll to them.
bool ReachesBeyondScreen(const Object& control) {
    if (control.GetInParents<ScrollView>()) return false;
    const Rect area = control.Get<Box>()->GetScreenArea();
    const Vec2 screen = GetScreenSize();
    return area.position.x < 0 || area.position.y < 0 || area.End().x > screen.x || area.End().y > screen.y;
}

// Whether something other than `front` covers all corners of `back`, as a curtain does.
bool IsCovered(const Control& back, const Control& front) {
    const auto isCoveredAt = [&](Vec2 point) {
        const std::vector<Object*> hits = FindObjectsAt(point);
        const auto next =
            std::ranges::find_if_not(hits, [&](const Object* hit) { return hit->LiesIn(*front.object); });
        return next != hits.end() && !(*next)->LiesIn(*back.object);
    };
    const Rect area = back.area.Inset(1);
    return isCoveredAt(area.position) && isCoveredAt(area.End()) &&
           isCoveredAt({area.position.x, area.End().y}) && isCoveredAt({area.End().x, area.position.y});
}

// Whether `front` visibly overlaps `back`. Returns false if they are on canvases of different order, or if
// `front` is a part of `back`.
bool LiesOn(const Control& front, const Control& back) {
    constexpr float tolerance = 6;  // frames may touch
    const Vec2 shared = back.area.Overlap(front.area).size;
    return shared.x > tolerance && shared.y > tolerance && front.order == back.order &&
           !front.object->LiesIn(*back.object) && !IsCovered(back, front);
}

}  // namespace

std::vector<std::string> FindLayoutFaults() {
    std::vector<std::string> faults;
    for (const Shown& shown : ListShown()) {
        const Label* label = shown.object->Get<Label>();
        if (shown.alpha > 0 && label && IsTextTooSmall(*label))
            faults.push_back(fmt::format("the text \"{}\" does not fit", label->text));
    }
    const std::vector<Control> controls = ListControls();
    for (auto control = controls.begin(); control != controls.end(); ++control) {
        const std::string& name = control->Name();
        if (ReachesBeyondScreen(*control->object))
            faults.push_back(fmt::format("\"{}\" reaches beyond the screen", name));
        if (!HasListeners(*control->object)) faults.push_back(fmt::format("\"{}\" does nothing", name));
        for (auto front = control + 1; front != controls.end(); ++front) {
            if (LiesOn(*front, *control))
                faults.push_back(fmt::format("\"{}\" and \"{}\" overlap", name, front->Name()));
        }
    }
    return faults;
}

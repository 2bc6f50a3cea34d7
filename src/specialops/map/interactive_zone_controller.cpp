#include "specialops/map/interactive_zone_controller.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/objects/tween.h"
#include "records/specialops/special_ops.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/map/map_territory.h"
#include "specialops/special_ops_pieces.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"

namespace {

constexpr Color doneColor = Color::Hex(0x1F6B45), closedColor = Color::Hex(0x666C94),
                mist = Color::Hex(0xB8B0E0);

Place Around(Vec2 middle, Vec2 size) {
    return At(middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y);
}

}  // namespace

// The path from level to level. The part that the player has completed is golden.
class LevelPath : public Drawable {
public:
    std::vector<Vec2> points;
    int walked = 0;  // how many pieces of the path are golden

    void Draw(Painter& painter, Rect /*area*/) override {
        const Affine own = painter.transform;
        for (std::size_t i = 0; i + 1 < points.size(); ++i) {
            const Vec2 way = points[i + 1] - points[i];
            painter.transform = own * Affine::From(points[i], way.Angle(), {1, 1});
            DrawDisc(painter, {{0, -15}, {way.Length(), 30}}, theme::ink);
            DrawDisc(painter, {{0, -9}, {way.Length(), 18}},
                     static_cast<int>(i) < walked ? theme::number : Color::Hex(0xF6E3B4));
        }
        painter.transform = own;
    }
};

// --- Layout ---

void InteractiveZoneController::Build(const Layers& layers) {
    land = &AddImage(layers.land, Fill(), territory.picture);
    BuildScenery(layers.scenery);
    BuildPlate(layers.marks);
    BuildLevels(layers.marks);
}

void InteractiveZoneController::BuildScenery(Box& layer) {
    std::vector<std::pair<Vec2, const FieldProp*>> all;
    for (const FieldProp& prop : territory.props) {
        for (const Vec2 place : prop.places) all.emplace_back(place, &prop);
    }
    std::ranges::sort(all, {}, [](const auto& entry) { return entry.first.y; });
    for (const auto& [place, prop] : all) {
        props.push_back(&AddImage(layer, Around(place, FindPicture(prop->picture).drawing.size * prop->size),
                                  prop->picture));
    }
}

void InteractiveZoneController::BuildPlate(Box& layer) {
    Box& box = AddBox(layer, Around(territory.middle - Vec2{0, 30}, {300, 250}), "Plate");
    zonePanel = &AddFading(box, ViewContainer::State::Visible);
    zoneButton = &AddBareButton(box, fmt::format("Zone {}", index + 1), Fill());
    pin = &AddImage(*zoneButton, {Middle(116), Top(0, 116)}, "");
    plate = &AddFrame(*zoneButton, {Stretch(), Bottom(0, 136)}, frames::panel, theme::card, 0.8f);
    zoneName = &AddLabel(*plate, {Stretch(16, 16), Top(16, 48)},
                         fmt::format("{}. {}", territory.zone->zoneIndex, territory.zone->zoneName),
                         {35, theme::text}, Align::Center);
    milestoneStars = AddStarRow(*plate, {Stretch(), Top(64, 56)}, 3, 8);
    starsPanel = milestoneStars.front()->GetObject().GetParent();
    condition = &AddLabel(*plate, {Stretch(16, 16), Top(70, 42)}, fmt::format("Finish zone {}", index),
                          {29, theme::number}, Align::Center);
    AddNamedBadge(*plate, "Ops/" + territory.zone->ID);
    zoneButton->OnClick.Add(*this, [this] { OnZoneButonPressed.Raise(); });
}

void InteractiveZoneController::BuildLevels(Box& layer) {
    Box& box = AddBox(layer, Around(territory.middle, {1080, 1080}), "Levels");
    box.GetObject().scale = {1 / zoom, 1 / zoom};
    levelsPanel = &AddFading(box);
    path = &box.GetObject().Add<LevelPath>();
    for (const Vec2 place : territory.levelPlaces) path->points.push_back((place - territory.middle) * zoom);
    for (int level = 0; level < std::ssize(path->points); ++level)
        levelsList.push_back(BuildLevel(box, level));
}

auto InteractiveZoneController::BuildLevel(Parent parent, int level) -> LevelButton {
    const InteractiveLevelSO& model = *territory.zone->zoneLevels[level];
    const std::string name = fmt::format("{}-{}", territory.zone->zoneIndex, model.levelIndex);
    const Vec2 place = path->points[level];
    Button& button = AddBareButton(parent, "Level " + name, {Middle(132, place.x), Middle(98, place.y)});
    Frame& selection = AddFrame(button, Fill(-17), frames::panel, theme::number, 0.9f);
    Frame& frame = AddFrame(button, Fill(), frames::panel, theme::selected, 0.72f);
    Label& label = AddLabel(frame, {Stretch(10, 10), Stretch(8, 12)}, name, {38, theme::text}, Align::Center);
    Image& padlock = AddImage(button, {Right(-20, 52), Top(-22, 52)}, "icons/lock");
    Image& mode =
        AddImage(button, At(-24, -24, 58, 58), model.isSurvival ? "icons/survival" : "icons/defense");
    button.OnClick.Add(*this, [this, level, &button] {
        Punch(button.GetObject(), 0.1f, 0.3f);
        OnLevelButtonPressed.Raise(level);
    });
    return {&button,
            &frame,
            &selection,
            &label,
            &padlock.GetObject(),
            &mode.GetObject(),
            AddStarRow(button, {Stretch(), Bottom(-28, 44)}, starsOfLevel)};
}

// --- Showing the records ---

void InteractiveZoneController::Refresh(int selectedLevel) {
    const InteractiveMapInstance& map = *GetSpecialOpsMap();
    const InteractiveZoneInstance& zone = *map.MapZonesInstances[index];
    const bool isUnlocked = map.IsZoneUnlocked(index);
    land->color = !isUnlocked            ? territory.lockedColor
                  : zone.ZoneCompleted() ? territory.completedColor
                                         : territory.unlockedColor;
    for (Image* prop : props) prop->color = isUnlocked ? Color{} : mist;
    RefreshPlate(zone, isUnlocked);
    RefreshLevels(zone, selectedLevel);
}

void InteractiveZoneController::RefreshPlate(const InteractiveZoneInstance& zone, bool isUnlocked) {
    const bool isDone = zone.ZoneCompleted();
    zoneButton->interactable = isUnlocked;
    pin->picture = !isUnlocked ? "icons/zone_locked" : isDone ? "icons/zone_done" : "icons/zone_open";
    plate->color = !isUnlocked ? Color::Hex(0x4A4E76) : isDone ? doneColor : theme::selected;
    zoneName->color = isUnlocked ? theme::text : theme::softText;
    condition->GetObject().SetActive(!isUnlocked);
    starsPanel->SetActive(isUnlocked);
    const auto& stages = HordeDefenseZoneRewardsManager::stageAmounts;
    LightStars(milestoneStars,
               static_cast<int>(std::ranges::upper_bound(stages, zone.GetTotalZoneStars()) - stages.begin()));

    // Makes the pin of the next zone swell, to draw attention to it. Gold comes in all the time and refreshes
    // the map, so do not start this again while it runs.
    const bool swells = isUnlocked && !isDone;
    if (std::exchange(pinSwells, swells) == swells) return;
    Box& pinBox = *pin->GetObject().Get<Box>();
    tween::Kill(pinBox);
    pinBox.zoom = 1;
    if (swells) tween::To(pinBox, &Box::zoom, 1.16f, 0.5f).SetEase(Ease::InOutSine).Yoyo();
}

void InteractiveZoneController::RefreshLevels(const InteractiveZoneInstance& zone, int selectedLevel) {
    path->walked = 0;
    for (int i = 0; i < std::ssize(levelsList); ++i) {
        const InteractiveLevelInstance& level = *zone.ZoneLevelsInstances[i];
        const LevelButton& view = levelsList[i];
        const bool isUnlocked = zone.IsLevelUnlocked(i);
        if (level.isCompleted) path->walked = i + 1;
        view.button->interactable = isUnlocked;
        view.frame->color = !isUnlocked ? closedColor : level.isCompleted ? doneColor : theme::selected;
        view.name->color = isUnlocked ? theme::text : theme::softText;
        view.selection->GetObject().SetActive(i == selectedLevel);
        view.padlock->SetActive(!isUnlocked);
        view.mode->SetActive(isUnlocked);
        view.stars.front()->GetObject().GetParent()->SetActive(level.isCompleted);
        LightStars(view.stars, level.starsGetted);
    }
}

void InteractiveZoneController::Show(View view) {
    view == View::Plate ? zonePanel->Show() : zonePanel->Hide();
    view == View::Levels ? levelsPanel->Show() : levelsPanel->Hide();
}

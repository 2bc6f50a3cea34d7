#include "modes/dungeons/dungeon_pieces.h"

#include <fmt/format.h>

#include "modes/dungeons/dungeon_manager.h"
#include "records/player/resources.h"
#include "visuals/figure_templates.h"
#include "widgets/timer_object.h"

namespace {

constexpr float posterRim = 6, posterCorners = 0.6f;
constexpr float backdropShape = 3.2f;  // width divided by height
// As shares of the poster's height.
constexpr float starHeight = 0.6f, extraHeight = 0.52f, figureStep = 0.62f;
constexpr float closeUp = 1.5f, closeUpDrop = 0.3f;  // a low poster shows its boss from the belt up
constexpr Color extraLight = Color::Hex(0xD9CCDD);

}  // namespace

void DungeonPoster::Build(const DungeonSO& dungeon, Vec2 size) {
    color = dungeon.color;
    ground = &AddFrame(*this, Fill(), frames::panel, color, posterCorners);
    Box& stage = AddBox(*this, Fill(posterRim), "Stage");
    stage.clips = true;
    const float height = size.y - 2 * posterRim;
    figures.push_back(
        &AddImage(stage, Center(height * backdropShape, height), dungeon.tarselRudoreBackgroundSprite));

    // Add the outer bosses first, so that the star is in front of the others.
    const bool isAlone = size.x < 2 * size.y, isCloseUp = isAlone && size.x > 1.2f * size.y;
    const int shown = isAlone ? 1 : static_cast<int>(dungeon.lineUp.size());
    for (int i = shown - 1; i >= 0; --i) {
        const float tall = height * (i == 0 ? starHeight : extraHeight) * (isCloseUp ? closeUp : 1);
        const float shift = height * figureStep * static_cast<float>(i % 2 ? -(i + 1) / 2 : i / 2);
        const float floor = height * (isCloseUp ? -closeUpDrop : 0.04f);
        Box& box = AddBox(stage, {Middle(tall, shift), Bottom(floor, tall)}, "Boss");
        if (!isCloseUp)
            AddImage(stage, {Middle(tall, shift), Bottom(floor - tall * 0.2f, tall / 2)}, "effects/shadow");
        box.GetObject().SetSiblingIndex(-1);
        InterfaceFigure& figure =
            AddZombiePicture(box.GetObject(), *dungeon.lineUp[i], InterfaceFigure::View::WholeBody);
        figure.figure.Advance(0.37f * static_cast<float>(i));  // so that they do not breathe in step
        if (i == 0) {
            figures.push_back(&figure);
        } else {
            figure.color = extraLight;
        }
    }
    AddFrame(*this, Fill(), frames::ring, theme::ink, posterCorners).receivesTouches = false;
}

void DungeonPoster::SetLit(bool isLit) {
    ground->color = isLit ? color : theme::card;
    for (Drawable* figure : figures) figure->color = isLit ? Color() : Mix(theme::back, theme::ink, 0.5f);
    figures.front()->GetObject().SetActive(isLit);
}

DungeonPoster& AddDungeonPoster(Parent parent, const DungeonSO& dungeon, Vec2 corner, Vec2 size) {
    auto& poster =
        AddBox(parent, At(corner.x, corner.y, size.x, size.y), "Poster").GetObject().Add<DungeonPoster>();
    poster.Build(dungeon, size);
    return poster;
}

void EntryCounter::Show(const DungeonSO& dungeon) {
    const bool showsVideos =
        !DungeonManager::CanEnterDungeonWithKeys(dungeon) && DungeonManager::CanEnterDungeonWithAds(dungeon);
    icon->picture = showsVideos ? "icons/video" : dungeon.dungeonKeySO->resourceIcon;
    amount->text =
        showsVideos ? fmt::format("{}/{}", DungeonManager::CountAdEntries(dungeon), dungeon.adEntranceLimit)
                    : fmt::format("{}/{}", DungeonManager::CountKeys(dungeon), keysPerDay);
    if (newKeys) newKeys->SetActive(DungeonManager::CountKeys(dungeon) < keysPerDay);
}

EntryCounter& AddEntryCounter(Parent parent, const Place& place) {
    const float height = place.down.end - place.down.begin;
    Box& box = AddBox(parent, place, "Keys");
    AddFrame(box, Fill(), frames::pill, theme::deepWell, height / 90);
    auto& counter = box.GetObject().Add<EntryCounter>();
    counter.icon = &AddImage(box, {Left(-height * 0.2f, height * 1.25f), Middle(height * 1.25f)}, "");
    counter.amount = &AddLabel(box, {Stretch(height, height / 3), Stretch()}, "",
                               {height * 0.56f, theme::text}, Align::Center);
    return counter;
}

void AddKeyTimer(EntryCounter& keys, Parent parent, const Place& place) {
    Label& label = AddLabel(parent, place, "", theme::small);
    keys.newKeys = &label.GetObject();
    AddTimer(label, "<sprite=icons/clock> New keys in <color=#FFFFFF>").SetGoalTimeAtDailyReset();
}

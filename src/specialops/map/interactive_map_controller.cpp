// The map of Special Ops: the whole island, or one zone with its levels. The window can be opened with the ID
// of a zone or level as its subject, and then zooms to that zone if it is unlocked.

#include <fmt/format.h>

#include <algorithm>

#include "engine/objects/tween.h"
#include "player/resources_manager.h"
#include "records/shared.h"
#include "specialops/map/horde_defense_zone_rewards_manager.h"
#include "specialops/map/interactive_map_level_popup.h"
#include "specialops/map/interactive_map_resources_gui.h"
#include "specialops/map/interactive_zone_controller.h"
#include "specialops/map/map_territory.h"
#include "specialops/map/sea.h"
#include "specialops/map/stars_progression_reward_manager.h"
#include "specialops/special_ops_pieces.h"
#include "specialops/special_ops_settings.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

using View = InteractiveZoneController::View;

constexpr Vec2 islandSize = {1080, 1920};
constexpr float onTablets = 1.4f;  // how much larger the island is on tablets
constexpr float headHeight = 112, barHeight = 106;
constexpr float seaAround = 120;  // extra room above and below the island, for scrolling
constexpr float zoomSeconds = 0.3f;
constexpr float farAway = 0.47f, arrivalDelay = 0.75f, arrivalSeconds = 0.75f;

// The island's pictures are the largest of all windows, so they are drawn in parallel, not one after another.
class Island : public Drawable {
public:
    std::vector<std::string> pictures = {"island/coast"};

    void Draw(Painter& painter, Rect /*area*/) override {
        for (const std::string& picture : pictures)
            DrawAhead(FindPicture(picture), painter.GetPixelsPerUnit());
    }
};

class InteractiveMapController : public ISimplePanel {
public:
    // A phone can be folded at any time.
    void Update() override {
        if (fittedScreen == GetScreenSize()) return;
        FitScreen();
        if (selectedZone >= 0) MoveToZone();
    }

private:
    // --- Layout ---

    void Build() override {
        const FullScreenParts screen = MakeFullScreen("Special Ops");
        title = &screen.title;
        close = &screen.close.GetObject();
        screen.room.clips = true;
        AddSea(screen.room);
        BuildIsland(screen.room);
        clouds = &AddClouds(screen.room);
        BuildOverview(screen);
        BuildZoneView(screen);

        Follow(HordeDefenseZoneRewardsManager::OnChanged());
        if (auto* wallet = Singleton<ResourcesManager>::get()) Follow(wallet->OnResourcesUpdate);
    }

    void BuildIsland(Box& room) {
        mapScrollRect = &AddBox(room, Fill(), "Map").GetObject().Add<ScrollView>();
        waters = &AddBox(*mapScrollRect, {Stretch(), Top(0, 0)}, "Waters");
        Box& map = AddBox(*waters, Center(islandSize.x, islandSize.y));
        specialOpsMap = &map.GetObject();
        Box& picture = AddBox(map, Fill(), "Island");
        island = &picture.GetObject();
        auto& pictures = island->Add<Island>().pictures;
        AddImage(picture, Fill(), pictures.front());
        const InteractiveZoneController::Layers layers = {AddBox(picture, Fill()), AddBox(picture, Fill()),
                                                          AddBox(picture, Fill())};
        const std::vector<MapTerritorySO*> territories = AllAssets<MapTerritorySO>();
        for (const InteractiveZoneSO* model : GetSpecialOps().map->mapZones) {
            const auto territory = std::ranges::find(territories, model, &MapTerritorySO::zone);
            if (territory == territories.end()) break;
            const int index = static_cast<int>(zones.size());
            auto& zone = island->Add<InteractiveZoneController>(**territory, index);
            zone.Build(layers);
            pictures.push_back((*territory)->picture);
            zone.OnZoneButonPressed.Add(*this, [this, index] { MapZoneZoomIn(index); });
            zone.OnLevelButtonPressed.Add(*this, &InteractiveMapController::SetSelectedLevel);
            zones.push_back(&zone);
        }
    }

    void BuildOverview(const FullScreenParts& screen) {
        Box& stars = AddBox(screen.head, {Right(114, 400), Stretch(0, 6)});
        globalStars = &AddCount(stars, {Stretch(0, 116), Middle(64)}, "icons/star", "Stars");
        Button& cup = AddButton(stars, "Leaderboard", {Right(0, 88), Middle(88)}, theme::quiet);
        AddImage(cup, {Middle(60), Middle(60, -4)}, "icons/trophy");
        cup.OnClick.Add(*this, [] { OpenScreen("Leaderboard", "Special Ops"); });
        Image& bar = AddPlain(screen.room, {Stretch(), Top(0, barHeight)}, theme::bar);
        AddPlain(bar, {Stretch(), Bottom(0, 6)}, theme::ink);
        AddMapResources(bar, {Stretch(), Stretch(0, 6)});
        overviewParts = {&AddFading(stars), &AddFading(bar)};
    }

    void BuildZoneView(const FullScreenParts& screen) {
        Box& head = AddBox(screen.head, Fill());
        Button& back = AddButton(head, "Back", {Left(16, 88), Middle(88, -3)}, theme::action);
        AddImage(back, {Middle(56), Middle(56, -4)}, "icons/back");
        zoneName = &AddLabel(head, {Stretch(126, 420), Stretch(0, 4)}, "", {50, theme::text});
        AddEnergyDisplay(head, {Right(24, 356), Middle(62, -3)});
        back.OnClick.Add(*this, &InteractiveMapController::MapZoneZoomOut);

        Box& top =
            AddBox(screen.room, {Middle(1052), Top(16, StarsProgressionRewardManager::height)}, "Milestones");
        milestones = &top.GetObject().Add<StarsProgressionRewardManager>();
        milestones->OnRewardPressed.Add(*this, [this](int stage) {
            Singleton<HordeDefenseZoneRewardsManager>::get()->ComputeZoneRewardsSequence(GetZone(), stage);
        });
        Box& bottom =
            AddBox(screen.room, {Middle(1056), Bottom(12, InteractiveMapLevelPopup::height)}, "Level");
        popup = &bottom.GetObject().Add<InteractiveMapLevelPopup>();
        zoneParts = {&AddFading(head), &AddFading(top), &AddFading(bottom)};
    }

    // --- What it shows ---

    void FitScreen() {
        fittedScreen = GetScreenSize();
        const float valueSize = IsTablet(fittedScreen) ? onTablets : 1;
        specialOpsMap->scale = {valueSize, valueSize};
        const float roomHeight = fittedScreen.y - headHeight;
        waters->SetPlace({Stretch(), Top(0, std::max(roomHeight, islandSize.y * valueSize) + seaAround)});
        GetObject().Get<Box>()->LayOut();
    }

    void Opened() override {
        FitScreen();
        selectedZone = -1;
        clouds->ResetCloudMovement();
        if (!ZoomToSubject()) MapGeneralZoomIn();
    }

    bool ZoomToSubject() {
        const InteractiveMapInstance* map = GetSpecialOpsMap();
        for (int i = 0; map && i < std::ssize(zones); ++i) {
            if (!subject.starts_with(zones[i]->territory.zone->ID) || !map->IsZoneUnlocked(i)) continue;
            MapZoneZoomIn(i);
            return true;
        }
        return false;
    }

    void Refresh() override {
        const InteractiveMapInstance* map = GetSpecialOpsMap();
        if (!map) return;
        globalStars->text = fmt::format("{}/{}", map->CountStars(), map->CountLevels() * starsOfLevel);
        for (int i = 0; i < std::ssize(zones); ++i) zones[i]->Refresh(i == selectedZone ? selectedLevel : -1);
        if (selectedZone < 0) return;
        InteractiveZoneInstance& zone = GetZone();
        zoneName->text = fmt::format("{}. {}", zone.GetModel()->zoneIndex, zone.GetModel()->zoneName);
        milestones->SetRewardsInfo(zone);
        popup->RefreshUI(*zone.GetModel(), *zone.ZoneLevelsInstances[selectedLevel]);
    }

    InteractiveZoneInstance& GetZone() const { return *GetSpecialOpsMap()->MapZonesInstances[selectedZone]; }

    void SetSelectedLevel(int level) {
        if (selectedZone < 0) return;
        selectedLevel = level;
        auto& data = Shared<HordeDefenseDataSO>();
        data.InteractiveZoneModel = GetZone().GetModel();
        data.InteractiveLevelModel = data.InteractiveZoneModel->zoneLevels[level];
        PlayOpenMenuAudio();
        Refresh();
    }

    // --- Zooming ---

    // Flies out of the clouds, down to the end of the island where the next zone is.
    void MapGeneralZoomIn() {
        ShowParts();
        const InteractiveMapInstance* map = GetSpecialOpsMap();
        const float next = zones[map ? map->GiveLastPlayeableZone() : 0]->territory.middle.y;
        mapScrollRect->SetNormalizedPosition(next > islandSize.y / 2 ? 0.15f : 0.7f);
        mapScrollRect->vertical = false;  // no scrolling until the flight is over
        tween::Kill(*island);
        island->position = {};
        island->scale = {farAway, farAway};
        island->Get<Box>()->isGrowing = true;
        tween::Scale(*island, 1, arrivalSeconds)
            .SetEase(Ease::InOutSine)
            .SetDelay(arrivalDelay)
            .OnComplete([this] { mapScrollRect->vertical = true; });
    }

    void MapZoneZoomIn(int zone) {
        selectedZone = zone;
        ShowParts();
        MoveToZone();
        SetSelectedLevel(GetZone().FindNextPlayableLevel());
    }

    // Zooms to the zone, so that its middle is between the milestones and the popup.
    void MoveToZone() {
        constexpr float zoom = InteractiveZoneController::zoom;
        const float free = (GetScreenSize().y - headHeight + StarsProgressionRewardManager::height -
                            InteractiveMapLevelPopup::height) /
                           2;
        const Vec2 place = Vec2{0, free - waters->size.y / 2} * (1 / specialOpsMap->scale.y) -
                           (zones[selectedZone]->territory.middle - islandSize * 0.5f) * zoom;
        tween::Kill(*mapScrollRect);
        tween::To(*mapScrollRect, &ScrollView::offset, Vec2{}, zoomSeconds);
        MoveIsland(place, zoom);
    }

    void MapZoneZoomOut() {
        if (selectedZone < 0) return;
        const bool isSouth = zones[std::exchange(selectedZone, -1)]->territory.middle.y > islandSize.y / 2;
        ShowParts();
        const float most = waters->size.y - (GetScreenSize().y - headHeight);
        tween::Kill(*mapScrollRect);
        tween::To(*mapScrollRect, &ScrollView::offset, Vec2{0, most * (isSouth ? 0.85f : 0.3f)}, zoomSeconds);
        MoveIsland({}, 1);
        Refresh();
    }

    void MoveIsland(Vec2 place, float scale) {
        island->Get<Box>()->isGrowing = false;
        tween::Kill(*island);
        tween::MoveLocal(*island, {place.x, place.y, 0}, zoomSeconds);
        tween::Scale(*island, scale, zoomSeconds);
    }

    void ShowParts() {
        const bool isOverview = selectedZone < 0;
        for (ViewContainer* part : overviewParts) isOverview ? part->Show() : part->Hide();
        for (ViewContainer* part : zoneParts) isOverview ? part->Hide() : part->Show();
        title->GetObject().SetActive(isOverview);
        close->SetActive(isOverview);
        mapScrollRect->vertical = isOverview;
        for (int i = 0; i < std::ssize(zones); ++i) {
            zones[i]->Show(isOverview ? View::Plate : i == selectedZone ? View::Levels : View::Nothing);
        }
    }

    int selectedZone = -1, selectedLevel = 0;
    Vec2 fittedScreen;

    ScrollView* mapScrollRect = nullptr;
    Box* waters = nullptr;
    Object *specialOpsMap = nullptr, *island = nullptr, *close = nullptr;
    MapClouds* clouds = nullptr;
    std::vector<InteractiveZoneController*> zones;
    std::vector<ViewContainer*> overviewParts, zoneParts;
    Label *title = nullptr, *zoneName = nullptr, *globalStars = nullptr;
    StarsProgressionRewardManager* milestones = nullptr;
    InteractiveMapLevelPopup* popup = nullptr;
};

const RegisteredWindow<InteractiveMapController> specialOpsMap("Special Ops");

}  // namespace

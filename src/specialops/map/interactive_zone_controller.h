#pragma once

#include "engine/interface/build.h"
#include "engine/interface/view_container.h"

class InteractiveZoneInstance;
class LevelPath;
class MapTerritorySO;

// One zone on the island: its land, its plate in the overview, and its levels when the map has zoomed in.
class InteractiveZoneController : public Component {
public:
    static constexpr float zoom = 2.3f;  // the zoom at which its levels have their full size

    // The island's layers, from back to front.
    struct Layers {
        Box &land, &scenery, &marks;
    };
    InteractiveZoneController(const MapTerritorySO& territory, int index)
        : territory(territory), index(index) {}
    void Build(const Layers& layers);

    const MapTerritorySO& territory;
    Event<> OnZoneButonPressed;
    Event<int> OnLevelButtonPressed;

    // `selectedLevel` is negative if no level is selected.
    void Refresh(int selectedLevel);
    enum class View { Plate, Levels, Nothing };
    void Show(View view);

private:
    struct LevelButton {
        Button* button;
        Frame *frame, *selection;
        Label* name;
        Object *padlock, *mode;
        std::vector<Image*> stars;
    };
    void BuildScenery(Box& layer);
    void BuildPlate(Box& layer);
    void BuildLevels(Box& layer);
    LevelButton BuildLevel(Parent parent, int level);
    void RefreshPlate(const InteractiveZoneInstance& zone, bool isUnlocked);
    void RefreshLevels(const InteractiveZoneInstance& zone, int selectedLevel);

    int index;
    Image *land = nullptr, *pin = nullptr;
    bool pinSwells = false;
    std::vector<Image*> props, milestoneStars;
    ViewContainer *zonePanel = nullptr, *levelsPanel = nullptr;
    Button* zoneButton = nullptr;
    Frame* plate = nullptr;
    Label *zoneName = nullptr, *condition = nullptr;
    Object* starsPanel = nullptr;
    LevelPath* path = nullptr;
    std::vector<LevelButton> levelsList;
};

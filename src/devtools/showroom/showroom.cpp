// The entrance of the showroom: a button for each of its pages.

#include "engine/interface/screens.h"
#include "engine/objects/create_manager.h"
#include "engine/objects/scenes.h"
#include "widgets/badge_pulse.h"
#include "widgets/black_courtain_manager.h"
#include "widgets/canvas_order.h"
#include "widgets/fader_controller.h"
#include "widgets/pieces.h"
#include "widgets/tooltips.h"
#include "widgets/unused/travelers.h"

namespace {

struct Door {
    const char *name, *icon, *screen;
};
const Door doors[] = {{"Controls", "icons/cog", "Showroom controls"},
                      {"Cards", "icons/cards", "Showroom cards"},
                      {"Motion", "icons/wand", "Showroom motion"},
                      {"Places and sounds", "icons/map", "Showroom places"},
                      {"Parade", "icons/helmet", "Showroom parade"}};

void FurnishDoors(Object& screen) {
    AddPlain(screen, Fill(), theme::back);
    AddCaption(screen, "Showroom", {Stretch(40, 40), Top(120, 80)}, theme::title);
    Arrange& column = AddBox(screen, {Middle(760), Stretch(280, 320)}).GetObject().Add<Arrange>();
    column.gap = {0, 30};
    for (const Door& door : doors) {
        Button& button =
            AddActionButton(column, door.name, At(0, 0, 760, 150), theme::action, door.name, door.icon);
        button.OnClick.Add(button, [&door] { CreateScreen(door.screen); });
    }
    AddParagraph(
        screen, {Stretch(80, 80), Bottom(100, 180)},
        "Scenes of their own, for --scene: ShootingRange, SkillRange, HeroSheet, CreativePlayerIdle");
}

const RegisteredScreen mainPage("Showroom", FurnishDoors, canvas_order::mainScreen);

const RegisteredScene showroom("Showroom", [] {
    CreateManager<AnimationSyncManager>("Beat");
    CreateScreen("Showroom");
    CreateBlackCourtain();
    CreateTravelers();
    CreateTooltips();
    CreateFader();
});

}  // namespace

#include <gtest/gtest.h>

#include "engine/content/content.h"
#include "engine/frame.h"
#include "engine/interface/controls.h"
#include "engine/interface/screens.h"
#include "engine/interface/view_container.h"
#include "engine/objects/scenes.h"
#include "play_on.h"

namespace {

// Opens the screens on phones and tablets of different shapes. Windows need a player, so tests/play/scenes
// opens those.
TEST(ScreensTest, EveryScreenFitsEveryShape) {
    LoadContent("content");
    for (const Vec2 shape : {Vec2{1080, 1920}, Vec2{1080, 2400}, Vec2{1590, 2120}, Vec2{2120, 2120}}) {
        for (const RegisteredScreen* screen : ListScreens()) {
            if (screen->isWindow) continue;
            SetScreenSize(shape);
            CreateScreen(screen->name);
            StepFrame(0.02f);
            for (ViewContainer* view : FindAll<ViewContainer>()) view->InstantShow();
            PlayOn(0.2);
            for (const std::string& fault : FindLayoutFaults()) {
                ADD_FAILURE() << screen->name << " at " << shape.x << "x" << shape.y << ": " << fault;
            }
            UnloadEverything();
        }
    }
}

}  // namespace

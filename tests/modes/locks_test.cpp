#include "engine/interface/controls.h"
#include "main_mode.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "widgets/simple_panel.h"

namespace {

using LocksTest = MainModeTest;

TEST_F(LocksTest, AModeOpensOnlyWhenItIsReached) {
    struct Case {
        const char *tab, *button, *screen;
    };
    const Case cases[] = {{"Camp", "Camp/Mine", "Mine"},
                          {"Camp", "Camp/Research", "Research"},
                          {"Camp", "Camp/World Boss", "World Boss"},
                          {"Camp", "Camp/Grenades", "Grenades"},
                          {"Dungeons", "Dungeons/boss_rush/Enter", "Boss Rush"},
                          {"Dungeons", "Dungeons/gold_rush/Enter", "Gold Rush"},
                          {"Dungeons", "Dungeons/zombie_king/Enter", "Zombie King"}};
    Create("Pickaxes", nullptr).Add<RechargePickaxesManager>();
    for (const bool isReached : {false, true}) {
        if (isReached) Reach(10, 1);
        for (const auto& [tab, button, screen] : cases) {
            OpenScreen(tab);
            PlayOn(0.1);
            FindShown(button)->Get<Button>()->OnClick.Raise();
            EXPECT_EQ(IsScreenOpen(screen), isReached) << screen;
            CloseAllScreens();
        }
    }
}

}  // namespace

// Tests the example feature of docs/building.md, with the content and the code that are printed there.

#include <gtest/gtest.h>

#include "engine/interface/controls.h"
#include "engine/objects/scenes.h"
#include "liveops/beggar.h"
#include "platform/files.h"
#include "platform/log.h"
#include "play_on.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "widgets/badges.h"
#include "widgets/main_buttons.h"
#include "widgets/simple_panel.h"

namespace {

std::string CutFromGuide(const std::string& firstLine) {
    const std::string guide = ReadFile("docs/building.md").text;
    const std::size_t begin = guide.find(firstLine);
    return guide.substr(begin, guide.find("```", begin) - begin);
}

TEST(Guide, ItsFeatureWorks) {
    SetScreenSize({1080, 1920});
    LoadContent({{"resources.json", ReadFile("content/player/resources.json").text},
                 {"beggar.json", CutFromGuide("// content/liveops/beggar.json")}});
    ASSERT_EQ(GetContentErrors().size(), 0u) << GetContentErrors().front();
    FindAsset<MainButtonSO>("Beggar")->lock = {};
    ResourcesManager::Wallet().AddItem(kinds::gems->GetNewInstance());
    Create("Wallet", nullptr, [](Object& object) { object.Add<ResourcesManager>(); });
    BuildBeggar();
    BuildSideButtons();
    PlayOn(1);
    EXPECT_TRUE(IsBadgeOn("Beggar"));

    for (const char* control : {"Beggar", "Beggar/Beg", "Beggar/Beg"}) {
        EXPECT_EQ(PressControl(control), "");
        PlayOn(1);
    }
    EXPECT_EQ(GetOwned(kinds::gems).amountInteger, 5);
    EXPECT_FALSE(IsBadgeOn("Beggar"));
    EXPECT_EQ(CountLoggedErrors(), 0) << GetLastLoggedError();
    UnloadEverything();
}

}  // namespace

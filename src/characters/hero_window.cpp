// The HERO tab. Its pages (hero, skills, companions, mastery) are listed in the content of their features.

#include "widgets/main_screen_places.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float tabWidth = 255;

class HeroWindow : public ISimplePanel {
    void Build() override { tabs = &AddFolderPages(MakeTabPage(folderTabsTop), "Hero", tabWidth); }
    void Opened() override { tabs->Choose(subject); }

    PageTabs* tabs = nullptr;
};
const RegisteredWindow<HeroWindow> heroWindow("Hero");

}  // namespace

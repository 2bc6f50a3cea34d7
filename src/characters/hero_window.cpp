// The HERO tab. Its pages are content of the features that they show: hero, skills, allies, mastery.

#include "widgets/main_screen_places.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float tabWidth = 255;

class HeroWindow : public ISimplePanel {
    void Build() override {
        Box& page = MakeTabPage(folderTabsTop);
        Image& ground = AddPlain(page, {Stretch(), Stretch(TabRow::height, 0)}, theme::panel);
        AddImage(ground, {Stretch(), Top(0, 6)}, frames::plain, theme::ink);
        tabs = &AddPageTabs(page, "Hero", {Middle(1044), Top(0, TabRow::height)}, tabWidth,
                            {Middle(1080), Stretch(belowPurse - folderTabsTop, 0)});
    }
    void Opened() override { tabs->Choose(subject); }

    PageTabs* tabs = nullptr;
};
const RegisteredWindow<HeroWindow> heroWindow("Hero");

}  // namespace

// The SHOP tab. Its pages are listed in the content: SUMMON is in this file, the others belong to the
// features that sell something.

#include "cards/summons/section_panel.h"
#include "widgets/main_screen_places.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float tabWidth = 342;

// One panel for each section.
class ShopGUI : public Component {
public:
    void Wake() override {
        const ScrollParts scroll = AddScrollList(*this, Fill());
        scroll.arrange.rim = {0, 6};
        list = &scroll.view;
        for (const auto& section : GetShopSections()) AddSectionPanel(scroll.content, *section);
    }

    void BringIntoView(std::string_view sectionId) {
        const ShopSectionInstance* section = FindShopSection(sectionId);
        if (const Object* panel = section ? GetObject().FindChild(section->GetModel()->title) : nullptr) {
            list->BringIntoView(*panel->Get<Box>());
        }
    }

private:
    ScrollView* list = nullptr;
};
const RegisteredPrefab summonPage("summon_page", FurnishWith<ShopGUI>);

// The window's subject is a page, like "Special", or a page and one of its sections, like "Summon/skills".
class ShopWindow : public ISimplePanel {
    void Build() override { pages = &AddFolderPages(MakeTabPage(folderTabsTop), "Shop", tabWidth); }

    void Opened() override {
        const std::size_t slash = subject.find('/');
        pages->Choose(subject.substr(0, slash));
        if (slash != std::string::npos) StartRoutine(ShowSection(subject.substr(slash + 1)));
    }

    // The page has no size until it has been shown once, so wait a frame.
    Routine ShowSection(std::string id) {
        co_await Frames(1);
        GetObject().Get<Box>()->LayOut();
        if (auto* summons = GetObject().GetInChildren<ShopGUI>()) summons->BringIntoView(id);
    }

    PageTabs* pages = nullptr;
};
const RegisteredWindow<ShopWindow> shopWindow("Shop");

}  // namespace

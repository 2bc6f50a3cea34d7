#include "widgets/page_tabs.h"

#include <algorithm>
#include <utility>

#include "engine/interface/canvas.h"
#include "engine/interface/window_names.h"
#include "engine/objects/tween.h"
#include "widgets/badges.h"
#include "widgets/lock_cover.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"

namespace {

const AssetClasses<PageSO> pageClasses;

constexpr float fadeSeconds = 0.15f;

}  // namespace

void PageSO::Fields(FieldList& fields) {
    fields("window", window);
    fields("rank", rank);
    fields("lock", lock);
    fields.Optional("view", view);
    fields("screen", screen);
}

void PageSO::Check(const ContentComplaint& complain) const {
    CheckWindowName(complain, "window", window);
    if (!screen.empty()) CheckWindowName(complain, "screen", screen);
    if (!view && screen.empty()) complain("needs a view or a screen");
}

void PageTabs::Build(const std::string& window, TabRow& row, float tabWidth) {
    tabs = &row;
    for (const PageSO* page : AllAssets<PageSO>()) {
        if (page->window == window) pages.push_back({page});
    }
    std::ranges::sort(pages, {}, [](const Page& page) { return page.content->rank; });
    for (const Page& page : pages) {
        Toggle& tab = tabs->AddTab(page.content->ID, tabWidth);
        AddLockCover(tab, page.content->lock, LockCover::Look::Corner);
        AddNamedBadge(tab, window + "/" + page.content->ID, 42);
    }
    tabs->OnChosen.Add(*this, [this](int) { ShowChosen(); });
    screen = GetScreenSize();
}

// Pages fit the screen only when they are built, so they are rebuilt when its size changes: a phone can be
// folded at any time.
void PageTabs::Update() {
    if (screen == GetScreenSize()) return;
    screen = GetScreenSize();
    for (Page& page : pages) {
        if (page.view) Destroy(*std::exchange(page.view, nullptr));
    }
    ShowChosen();
}

void PageTabs::Choose(std::string_view name) {
    if (pages.empty()) return;
    const auto page = std::ranges::find(pages, name, [](const Page& page) { return page.content->ID; });
    if (page != pages.end() && page->content->lock.IsOpen())
        tabs->Choose(static_cast<int>(page - pages.begin()));
    if (!pages[tabs->chosen].view) ShowChosen();
}

void PageTabs::ShowChosen() {
    Page& chosen = pages[tabs->chosen];
    if (!chosen.content->view) {
        tabs->Choose(shown);
        return OpenScreen(chosen.content->screen);
    }
    shown = tabs->chosen;
    for (const Page& page : pages) {
        if (page.view && &page != &chosen) page.view->SetActive(false);
    }
    if (!chosen.view) {
        chosen.view = &Create(chosen.content->ID + " page", &GetObject(), [&](Object& view) {
            view.Add<Box>().SetPlace(Fill());
            chosen.content->view.Furnish(view);
        });
    }
    chosen.view->SetActive(true);
    Box& box = *chosen.view->Get<Box>();
    box.alpha = 0;
    tween::To(box, &Box::alpha, 1.0f, fadeSeconds);
    OnChosen.Raise(chosen.content->ID);
}

PageTabs& AddPageTabs(Parent parent, const std::string& window, const Place& tabs, float tabWidth,
                      const Place& pages) {
    auto& added = AddBox(parent, pages, "Pages").GetObject().Add<PageTabs>();
    added.Build(window, AddTabRow(parent, tabs), tabWidth);
    return added;
}

PageTabs& AddFolderPages(Box& tabPage, const std::string& window, float tabWidth) {
    Image& ground = AddPlain(tabPage, {Stretch(), Stretch(TabRow::height, 0)}, theme::panel);
    AddImage(ground, {Stretch(), Top(0, 6)}, frames::plain, theme::ink);
    return AddPageTabs(tabPage, window, {Middle(1044), Top(0, TabRow::height)}, tabWidth,
                       {Stretch(), Stretch(belowPurse - folderTabsTop, 0)});
}

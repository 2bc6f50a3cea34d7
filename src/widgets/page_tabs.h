#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "player/feature_lock.h"
#include "widgets/pieces.h"

// A page with a folder tab. It is part of the content of the feature that it shows, so the window with the
// tabs need not know the rooms that fill them. Its ID is the name of its tab. The name of its badge begins
// with the window: "Hero/Skills".
//
//     "PageSO": {"Skills": {"window": "Hero", "rank": 2, "view": "skills_page", "lock": {"slot": "skills"}}}
//     const RegisteredPrefab page("skills_page", FurnishWith<PlayerSkillInventoryGUI>);
class PageSO : public Asset {
public:
    std::string window;
    int rank = 0;  // from the left
    FeatureLock lock;
    Prefab view;         // builds the page in a box of its size, when it is first chosen
    std::string screen;  // instead of a view: the window that the tab opens

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The folder tabs of one window, and their pages. Only the chosen page is switched on.
class PageTabs : public Component {
public:
    Event<std::string> OnChosen;

    // Keeps the current page if the name is unknown or empty, or if that page is locked.
    void Choose(std::string_view page);
    const std::string& GetChosen() const { return pages[tabs->chosen].content->ID; }

    void Build(const std::string& window, TabRow& row, float tabWidth);
    void Update() override;

private:
    struct Page {
        const PageSO* content;
        Object* view = nullptr;
    };
    void ShowChosen();

    TabRow* tabs = nullptr;
    std::vector<Page> pages;
    int shown = 0;
    Vec2 screen;  // the screen's size when the pages were built
};

// No page is built before `Choose` is called: do that in the window's `Opened`, with its subject.
PageTabs& AddPageTabs(Parent parent, const std::string& window, const Place& tabs, float tabWidth,
                      const Place& pages);

// Fills a foot tab's page that begins at `folderTabsTop`: adds its background, the tabs above the purse, and
// the pages below it.
PageTabs& AddFolderPages(Box& tabPage, const std::string& window, float tabWidth);

#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "player/feature_lock.h"
#include "widgets/pieces.h"

// A page behind a folder tab. It is content of the feature that it shows, so the window that holds the tabs
// need not know the rooms that fill them. Its ID names its tab, and its badge is "Hero/Skills".
//
//     "PageSO": {"Skills": {"window": "Hero", "rank": 2, "view": "skills_page", "lock": {"slot": "skills"}}}
//     const RegisteredPrefab skillsPage("skills_page", FurnishWith<SkillsPage>);
class PageSO : public Asset {
public:
    std::string window;
    int rank = 0;  // from the left
    FeatureLock lock;
    Prefab view;         // furnishes a box as large as the page, when it is first chosen
    std::string screen;  // in place of a view: the window that the tab opens

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The folder tabs of one window, and their pages: the chosen one is switched on, the others are off.
class PageTabs : public Component {
public:
    Event<std::string> OnChosen;

    // An unknown name, none, or a locked page leaves the choice as it is.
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
    Vec2 screen;  // for which the pages are built
};

// Call `Choose` in the window's `Opened`, with its subject: until then no page is built.
PageTabs& AddPageTabs(Parent parent, const std::string& window, const Place& tabs, float tabWidth,
                      const Place& pages);

// All of a foot tab's page that begins at `folderTabsTop`: its ground, the tabs on the road, the pages below
// the purse.
PageTabs& AddFolderPages(Box& tabPage, const std::string& window, float tabWidth);

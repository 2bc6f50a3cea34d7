#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "player/feature_lock.h"

// The part of the main screen that a button belongs to.
enum class MainSide { Foot, Left, Right, Shelf };
inline EnumNames NamesOf(MainSide) { return {"Foot", "Left", "Right", "Shelf"}; }

// A tab of the foot bar, or a button at the edge of the fight. Buttons are part of the content of the feature
// that they open. The ID names the control and its red dot; the badge "ID video" shows a film icon on it. A
// locked tab explains what opens it. A locked button is hidden, and its neighbours close the gap.
//
//     "MainButtonSO": {"Mailbox": {"screen": "Mailbox", "icon": "icons/mail", "side": "Right", "rank": 3,
//                                  "lock": {"slot": "mailbox", "remoteSwitch": "Mailbox"}}}
class MainButtonSO : public Asset {
public:
    std::string screen;  // the window that it opens; empty if `view` handles the press
    std::string icon;
    Color color = Color().WithAlpha(0);  // for a raised button; if transparent, the icon is on dark glass
    MainSide side = MainSide::Shelf;
    int rank = 0;  // from the left, or from the top
    FeatureLock lock;
    Prefab view;  // anything else on the button: days left, a countdown

    // Features with a rule of their own override these.
    virtual bool IsOpen() const { return lock.IsOpen(); }
    virtual std::string Explain() const { return lock.Explain(); }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The buttons of one side, by rank.
std::vector<MainButtonSO*> ListMainButtons(MainSide side);

void BuildFootBar();
void BuildSideButtons();

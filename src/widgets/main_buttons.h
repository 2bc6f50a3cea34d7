#pragma once

#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "player/feature_lock.h"

// Where on the main screen a button stands.
enum class MainSide { Foot, Left, Right, Shelf };
inline EnumNames NamesOf(MainSide) { return {"Foot", "Left", "Right", "Shelf"}; }

// A tab of the foot bar or a button at the fight's edge: content of the feature that it leads to. Its ID
// names the control and its red dot; the badge "ID video" puts a film mark on it. A locked tab says what
// opens it; a locked button is absent, and its neighbours close up.
//
//     "MainButtonSO": {"Mailbox": {"screen": "Mailbox", "icon": "icons/mail", "side": "Right", "rank": 3,
//                                  "lock": {"slot": "mailbox", "remoteSwitch": "Mailbox"}}}
class MainButtonSO : public Asset {
public:
    std::string screen;  // the window that it opens; none where `view` answers the press
    std::string icon;
    Color color = Color().WithAlpha(0);  // of a raised button; without one the icon lies on dark glass
    MainSide side = MainSide::Shelf;
    int rank = 0;  // from the left, or from the top
    FeatureLock lock;
    Prefab view;  // what else is on the button: days left, a countdown

    // A feature with a rule of its own derives from this class.
    virtual bool IsOpen() const { return lock.IsOpen(); }
    virtual std::string Explain() const { return lock.Explain(); }

    void Fields(FieldList& fields) override;
    void Check(const ContentComplaint& complain) const override;
};

// The buttons of one side, by rank.
std::vector<MainButtonSO*> ListMainButtons(MainSide side);

void BuildFootBar();
void BuildSideButtons();

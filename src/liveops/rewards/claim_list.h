#pragma once

#include "liveops/rewards/claims.h"
#include "liveops/rewards/reward_pieces.h"

// What one row shows: reward, text, bar, button.
struct ClaimFace {
    // How it is claimed. The button is the control "Claim", "Video", "Read" or "Premium" within the row.
    enum class Way { Claim, Video, Read, Premium };

    std::string id;  // names the row, and is handed back when it is pressed
    RewardFace reward;
    std::string text;
    std::string note;             // a small second line
    std::string corner;           // small, at the right end of the text: a countdown
    int current = 0, target = 0;  // no bar without a target
    ClaimState state = ClaimState::Ready;
    Way way = Way::Claim;
    std::string completedText = "Completed!";  // on the full bar
    std::string claimedText;                   // beside the tick
};

class ClaimRow;

// The one list of things to claim. A window hands it all its rows at each `Refresh`, and it shows what has
// changed: bars grow, a claimed reward flies off, rows glide to their new places, missing ones leave.
//
//     list = &AddClaimList(panel, {Stretch(26, 26), Stretch(130, 26)});
//     list->OnPressed.Add(manager, &QuestsManager::ClaimUnit);
class ClaimList : public Component {
public:
    Event<std::string> OnPressed;  // with the row's id
    float rowHeight = 144;
    Object* rewardsFlyTo = nullptr;  // for what has no counter; none: the bag

    void Show(const std::vector<ClaimFace>& faces);
    // Begins anew at the top: for `Opened`, and before another page is shown.
    void Clear();

private:
    friend ClaimList& AddClaimList(Parent parent, const Place& place);

    ScrollView* view = nullptr;
    Box* content = nullptr;
    std::vector<ClaimRow*> rows;
};
ClaimList& AddClaimList(Parent parent, const Place& place);

#pragma once

#include "rewards/claims.h"
#include "rewards/reward_pieces.h"

// What one row shows: reward, text, bar, button.
struct ClaimFace {
    // How the reward is claimed. The row's button is named "Claim", "Video", "Read" or "Premium".
    enum class Way { Claim, Video, Read, Premium };

    std::string id;  // names the row, and is passed to `OnPressed`
    RewardFace reward;
    std::string text;
    std::string note;             // a small second line
    std::string corner;           // small text at the right end, such as a countdown
    int current = 0, target = 0;  // the bar is hidden if `target` is 0
    ClaimState state = ClaimState::Ready;
    Way way = Way::Claim;
    std::string completedText = "Completed!";  // shown on the full bar
    std::string claimedText;                   // shown beside the tick
};

class ClaimRow;

// A list of rewards to claim. At each `Refresh`, a window passes all its rows to `Show`, which animates what
// has changed: bars grow, a claimed reward flies off, rows glide to their new places, and missing rows leave.
// Until the next claim, rows that are already shown keep their order.
//
//     list = &AddClaimList(panel, {Stretch(26, 26), Stretch(130, 26)});
//     list->OnPressed.Add(manager, &DailyQuestSystemManager::RequestClaim);
class ClaimList : public Component {
public:
    Event<std::string> OnPressed;  // with the row's id
    float rowHeight = 144;
    Object* rewardsFlyTo = nullptr;  // where the icons of rewards without a counter fly; null: into the bag

    void Show(std::vector<ClaimFace> faces);
    // Removes all rows and returns to the top. Call this in `Opened`, and before showing another page.
    void Clear();

private:
    friend ClaimList& AddClaimList(Parent parent, const Place& place);
    void KeepPlaces(std::vector<ClaimFace>& faces) const;

    ScrollView* view = nullptr;
    Box* content = nullptr;
    std::vector<ClaimRow*> rows;
};
ClaimList& AddClaimList(Parent parent, const Place& place);

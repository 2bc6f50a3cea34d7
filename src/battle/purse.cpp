#include "battle/purse.h"

#include <algorithm>

#include "battle/spawn_manager.h"
#include "engine/clock.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "widgets/main_screen_places.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/resources_representation_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/unused/rewards_manager.h"

namespace {

// A counter that rewards of its kind fly to. Its plus button is for getting more.
CounterParts AddPurseCounter(Object& column, const std::string& name, Span across,
                             ResourceConfigurationSO* kind) {
    const CounterParts counter = AddCounter(column, name, {across, Top(purseTop, 58)}, kind->resourceIcon);
    counter.more.OnClick.Add(column, [kind] { GetWallet().OnResourceMissing.Raise(kind); });
    // For `RewardsManager`, which no feature uses yet. The purse's own receiver shows flying rewards.
    auto& rewards = counter.icon.GetObject().Add<RewardsEnd>();
    rewards._resourceConfiguration = kind;
    rewards._travellerEnd = &counter.icon.GetObject().Add<SimpleTravelerEnd>();
    return counter;
}

// The row with the counters and the bag. If rewards fly to it from a window, which hides it, the row moves to
// the upper edge of the screen, in front of the window, until the player has read the new amount.
class Purse : public Component {
public:
    void Wake() override {
        group = &GetObject().Add<Group>();
        column = &AddBox(*this, {Middle(mainColumnWidth), Stretch()}, "Column");
        tray = &AddFrame(*column, {Left(4, 778), Top(purseTop - 60, 128)}, frames::panel, theme::panel, 0.72f)
                    .GetObject();
        tray->SetActive(false);
        Object& row = column->GetObject();
        const CounterParts gold = AddPurseCounter(row, "More gold", Left(24, 330), kinds::gold);
        const CounterParts gems = AddPurseCounter(row, "More gems", Left(376, 290), kinds::gems);
        displays = &GetObject().Add<ResourcesRepresentationManager>();
        displays->goldRepresentations = {gold.amount};
        displays->gemsRepresentations = {gems.amount};

        Button& bag = AddButton(row, "Inventory", At(690, purseTop - 1, 72, 61), theme::quiet);
        AddImage(bag, {Middle(48), Middle(48, -2)}, "icons/bag");
        bag.OnClick.Add(*this, [] { OpenScreen("Inventory"); });

        receiver = CreateResourcesReceiver(
                       {{kinds::gold, &gold.icon.GetObject()}, {kinds::gems, &gems.icon.GetObject()}})
                       .GetInChildren<ResourcesReceiverManager>();
        SpawnManager::OnCommunicateResources().Add(*receiver,
                                                   &ResourcesReceiverManager::AddResourcesFromWorld);
    }

    // Fades the row out in one place, then in at the other.
    void Update() override {
        displays->SetDelay(IsFightHidden() ? secondsToCounter : 0);
        // Full screens have counters of their own at the upper edge.
        const bool shouldRise = IsFramedWindowOpen() && receiver->IsExpectingIcons();
        const float step = Now().frameSeconds / fadeSeconds;
        column->alpha = std::min(column->alpha + (shouldRise == isRaised ? step : -step), 1.0f);
        if (column->alpha <= 0) MoveRow(shouldRise);
    }

private:
    void MoveRow(bool up) {
        isRaised = up;
        tray->SetActive(up);
        column->scroll = up ? toUpperEdge : Vec2{};
        column->alpha = 0.01f;  // not 0: icons cannot fly to a bag that is invisible
        GetObject().Get<Canvas>()->sortOrder = up ? canvas_order::raisedPurse : canvas_order::purse;
        group->blocksTouches = !up;
    }

    static constexpr Vec2 toUpperEdge = {-147, purseTop - 6};  // and from the left to the middle
    static constexpr float fadeSeconds = 0.1f;
    static constexpr float secondsToCounter = 0.75f;  // from a claim until its icons arrive

    Group* group = nullptr;
    Box* column = nullptr;
    Object* tray = nullptr;  // behind the raised row
    ResourcesRepresentationManager* displays = nullptr;
    Ref<ResourcesReceiverManager> receiver;
    bool isRaised = false;
};

}  // namespace

void BuildPurse() {
    CreateCanvas("Purse", canvas_order::purse, [](Object& canvas) { canvas.Add<Purse>(); });
}

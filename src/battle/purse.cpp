#include "battle/purse.h"

#include "battle/spawn_manager.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "widgets/main_screen_places.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/resources_representation_manager.h"
#include "widgets/rewards_manager.h"
#include "widgets/simple_panel.h"

namespace {

// A counter that rewards of its kind fly to. Its plus button is for getting more.
CounterParts AddPurseCounter(Object& column, const std::string& name, Span across,
                             ResourceConfigurationSO* kind) {
    const CounterParts counter = AddCounter(column, name, {across, Top(purseTop, 58)}, kind->resourceIcon);
    counter.more.OnClick.Add(column, [kind] { GetWallet().OnResourceMissing.Raise(kind); });
    auto& rewards = counter.icon.GetObject().Add<RewardsEnd>();
    rewards._resourceConfiguration = kind;
    rewards._travellerEnd = &counter.icon.GetObject().Add<SimpleTravelerEnd>();
    return counter;
}

void FurnishPurse(Object& canvas) {
    Object& column = AddBox(canvas, {Middle(mainColumnWidth), Stretch()}, "Column").GetObject();
    const CounterParts gold = AddPurseCounter(column, "More gold", Left(24, 330), kinds::gold);
    const CounterParts gems = AddPurseCounter(column, "More gems", Left(376, 290), kinds::gems);
    auto& displays = canvas.Add<ResourcesRepresentationManager>();
    displays.goldRepresentations = {gold.amount};
    displays.gemsRepresentations = {gems.amount};

    Button& bag = AddButton(column, "Inventory", At(690, purseTop - 1, 72, 61), theme::quiet);
    AddImage(bag, {Middle(48), Middle(48, -2)}, "icons/bag");
    bag.OnClick.Add(canvas, [] { OpenScreen("Inventory"); });

    Object& receiver = CreateResourcesReceiver(
        {{kinds::gold, &gold.icon.GetObject()}, {kinds::gems, &gems.icon.GetObject()}});
    SpawnManager::OnCommunicateResources().Add(*receiver.GetInChildren<ResourcesReceiverManager>(),
                                               &ResourcesReceiverManager::AddResourcesFromWorld);
}

}  // namespace

void BuildPurse() { CreateCanvas("Purse", canvas_order::purse, FurnishPurse); }

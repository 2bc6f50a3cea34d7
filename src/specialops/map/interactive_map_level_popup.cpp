#include "specialops/map/interactive_map_level_popup.h"

#include <fmt/format.h>

#include "ads/promo_resources_ad_cooldown_manager.h"
#include "specialops/map/interactive_maps_manager.h"
#include "specialops/run/horde_level_rewards_manager.h"
#include "specialops/special_ops_pieces.h"
#include "specialops/special_ops_settings.h"
#include "widgets/pieces.h"

void InteractiveMapLevelPopup::Wake() {
    Frame& panel = AddFrame(*this, Fill(), frames::panel, theme::panel);
    mode = &AddImage(panel, At(26, 22, 92, 92), "");
    levelNameText = &AddLabel(panel, {Stretch(134, 290), Top(20, 58)}, "", {48, theme::text});
    levelNameText->GetObject().name = "Name";
    goal = &AddLabel(panel, {Stretch(134, 290), Top(80, 36)}, "", theme::small);
    starsList = AddStarRow(panel, {Right(30, 252), Top(26, 84)}, starsOfLevel);

    Arrange& row = AddRow(panel, {Stretch(), Top(134, 196)});
    for (int stars = 1; stars <= starsOfLevel; ++stars) AddPrize(row, stars);
    Frame& always = AddFrame(panel, {Middle(960), Top(348, 78)}, frames::pill, theme::well, 0.72f);
    everyWin = &AddLabel(always, {Stretch(24, 24), Stretch()}, "", {30, theme::softText}, Align::Center);

    Button& enter = AddButton(panel, "Enter", {Stretch(24, 24), Bottom(34, 170)}, theme::buy);
    enterFrame = enter.GetObject().Get<Frame>();
    AddCaption(enter, "Enter", {Middle(420, -140), Stretch(10, 22)}, {60, theme::text});
    Frame& price =
        AddFrame(enter, {Middle(270, 280), Middle(90, -6)}, frames::pill, theme::ink.WithAlpha(0.4f), 0.8f);
    AddImage(price, {Left(6, 92), Middle(92)}, "icons/energy");
    keysAmountText = &AddLabel(price, {Stretch(90, 20), Stretch()}, "", {52, theme::text}, Align::Center);
    videoMark = &AddBadge(enter, Badge::Video, 64);
    enter.OnClick.Add(*this, InteractiveMapsManager::EnterLevelPressed);
}

void InteractiveMapLevelPopup::AddPrize(Parent row, int stars) {
    Frame& tile = AddFrame(row, At(0, 0, 328, 196), frames::panel, theme::card, 0.8f);
    AddStarRow(tile, {Stretch(), Top(16, 50)}, stars, 6);
    Box& offer = AddBox(tile, {Stretch(), Top(78, 100)});
    rewardsList.push_back({&offer.GetObject(), &AddImage(offer, At(36, 2, 96, 96), ""),
                           &AddLabel(offer, {Stretch(142, 16), Stretch()}, "", {48, theme::number}),
                           &AddImage(tile, {Middle(92), Top(80, 92)}, "icons/check").GetObject()});
}

void InteractiveMapLevelPopup::RefreshUI(const InteractiveZoneSO& zone,
                                         const InteractiveLevelInstance& level) {
    const InteractiveLevelSO& model = *level.GetModel();
    mode->picture = model.isSurvival ? "icons/survival" : "icons/defense";
    levelNameText->text = NameLevel(zone, model);
    goal->text = model.isSurvival ? "Outlast the horde and kill its boss" : "Hold the base for six waves";
    LightStars(starsList, level.starsGetted);

    const std::vector<ResourceAmount> prizes =
        ListPayments(model, GetAuthoredPackage(model), 0, starsOfLevel);
    for (int i = 0; i < starsOfLevel; ++i) {
        const Prize& prize = rewardsList[i];
        prize.icon->picture = prizes[i].GetModel()->resourceIcon;
        prize.amount->text = prizes[i].ToString();
        prize.offer->SetActive(i >= level.starsGetted);
        prize.taken->SetActive(i < level.starsGetted);
    }
    everyWin->text = fmt::format(
        "Every win   <size=48><sprite={}></size> <color=#FFD23C><size=38>{}</size></color>     "
        "<size=48><sprite=icons/people></size> people you rescue",
        prizes.back().GetModel()->resourceIcon, prizes.back().ToString());

    const bool canEnter = InteractiveMapsManager::CanEnter(zone, model);
    keysAmountText->text = std::to_string(InteractiveMapsManager::GetEnergyCost(zone, model));
    keysAmountText->color = canEnter ? theme::text : theme::cannotPay;
    enterFrame->color = canEnter ? theme::buy : theme::disabled;
    videoMark->SetActive(!canEnter && IsResourceAdAvailable(zone.energyNeeded.specificationResource));
}

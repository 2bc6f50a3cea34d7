#include "ads/ads_manager.h"
#include "cards/chests/flying_chest_action.h"
#include "cards/chests/flying_chest_manager.h"
#include "cards/prize_window.h"
#include "engine/objects/tween.h"

namespace {

// Offers the contents of the flying chest for a video. However the window closes, the chest flies off.
class FlyingChestGUI : public PrizeWindow {
    void Build() override {
        Frame& panel = MakePrizeWindow("Flying chest", {816, 580}, 110).panel;
        darkness = Darkness::Middle;
        Box& bobbing = AddBox(AddBox(panel, {Middle(340), Top(-390, 340)}), Fill());
        chest = &AddWingedChest(bobbing, 340);
        tween::MoveLocalY(bobbing.GetObject(), -24, 0.7f).SetEase(Ease::InOutSine).Yoyo();
        AddFrame(panel, {Stretch(38, 38), Top(84, 260)}, frames::panel, theme::well, 0.72f);
        rewardValue =
            &AddLabel(panel, {Stretch(40, 40), Top(104, 150)}, "", {76, theme::number}, Align::Center);
        text = &AddLabel(panel, {Stretch(60, 60), Top(264, 56)}, "", theme::detail, Align::Center);
        CloseOn(AddActionButton(panel, "Cancel", {Left(38, 252), Bottom(56, 150)}, theme::quiet, "Cancel"));
        AddWatchButton(panel, {Right(38, 472), Bottom(56, 150)}).OnClick.Add(*this, [] {
            if (auto* manager = Singleton<FlyingChestManager>::get()) manager->TakeForVideo();
        });
    }

    void Refresh() override {
        const auto* manager = Singleton<FlyingChestManager>::get();
        if (!manager) return;
        const FlyingChestManager::Offer& offer = manager->GetOffer();
        chest->picture = offer.picture;
        rewardValue->text = "<size=130><sprite=" + offer.reward.GetModel()->resourceIcon + "></size> x" +
                            offer.reward.ToString();
        text->text = HasNoAds() ? "All of this is yours" : offer.text;
    }

    void Closed() override {
        if (auto* manager = Singleton<FlyingChestManager>::get()) manager->MoveOut();
    }

    Image* chest = nullptr;
    Label *rewardValue = nullptr, *text = nullptr;
};
const RegisteredWindow<FlyingChestGUI> flyingChestWindow("Flying chest");

}  // namespace

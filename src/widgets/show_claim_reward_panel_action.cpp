#include "widgets/show_claim_reward_panel_action.h"

#include <algorithm>

#include "engine/objects/tween.h"
#include "records/onboarding/lessons.h"
#include "widgets/celebration.h"
#include "widgets/reward_tile.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/window_panel.h"

namespace {

constexpr int columns = 3;
constexpr int mostLines = 4;  // the player scrolls to the rest
constexpr float width = 952, tileGap = 24, heightAroundTiles = 214;
constexpr float loneTileScale = 1.7f, pairedTileScale = 1.4f;  // so that one or two rewards fill the panel
constexpr float ribbonFoot = 58, giftSize = 270, raysSize = 760;
constexpr float popSeconds = 0.3f, secondsBetweenTiles = 0.07f;
constexpr float lessonSeconds = 1.5f;

void AddScaledTile(Box& room, const ObtainedReward& reward, float scale) {
    const auto& [icon, amount, name, furnish] = reward;
    Object& tile = *AddRewardTile(room, icon, name.empty() ? "x" + amount : name).GetObject().GetParent();
    tile.Get<Box>()->SetPlace(Center(rewardTileSize.x, rewardTileSize.y));
    tile.scale = {scale, scale};
    if (furnish) furnish(AddBox(tile, {Middle(140), Top(12, 140)}).GetObject());
}

// Adds stars on both sides of a single reward.
void AddTwinkles(Box& room) {
    constexpr struct {
        float x, y, size;
    } stars[] = {{-318, -70, 120}, {-372, 46, 56}, {-290, 112, 76},
                 {300, -112, 72},  {372, -30, 52}, {322, 76, 116}};
    for (const auto& [x, y, size] : stars) {
        Image& star = AddImage(room, {Middle(size, x), Middle(size, y)}, "summons/star", theme::number);
        tween::Scale(star.GetObject(), 0.55f, size / 100).SetEase(Ease::InOutSine).Yoyo();
    }
}

class ShowClaimRewardPanelAction : public ISimplePanel {
public:
    std::vector<ObtainedReward> rewards;
    std::string title;

private:
    void Build() override {
        darkness = Darkness::Full;
        playsMenuSounds = false;
        rays = &AddBox(*this, Fill(), "Rays");
        rays->GetObject().Add<SunRays>();
        confetti = &AddConfetti(*this);  // behind the panel, so that amounts stay readable

        Frame& panel = AddWindowPanel(*this, Center(width, 690));
        panelView = &panel.GetObject().Add<ViewContainer>();
        gift = &AddImage(AddGlow(panel, Fill(), theme::number.WithAlpha(0.6f)), Center(giftSize, giftSize),
                         "icons/gift");
        Frame& ribbon = AddRibbon(panel, {Middle(836), Top(-60, 118)}, theme::special);
        message = &AddLabel(ribbon, Fill(20), "", theme::title, Align::Center);

        const ScrollParts list = AddScrollList(panel, {Stretch(56, 56), Stretch(86, 110)}, tileGap);
        list.arrange.columns = columns;
        list.arrange.align = 0.5f;
        tiles = &list.content;

        Button& ok = AddButton(panel, "OK", {Middle(554), Bottom(-62, 148)}, theme::buy);
        AddCaption(ok, "OK", {Stretch(20, 20), Stretch(12, 22)}, theme::title);
        CloseOn(ok);
    }

    void Opened() override {
        PlayRewardAudio();
        message->text = title;
        const float ribbonHeight = title.find('\n') == std::string::npos ? 118 : 168;
        message->GetObject().GetParent()->Get<Box>()->SetPlace(
            {Middle(836), Top(ribbonFoot - ribbonHeight, ribbonHeight)});
        DealTiles();
        PlaceGift(ribbonFoot - ribbonHeight - giftSize / 2 + 10);
        panelView->InstantHide();
        panelView->Show();
        confetti->Throw();
        StopAllRoutines();
        if (IsLessonRunning()) StartRoutine(CloseSoon());
    }

    // `middle` is measured from the panel's upper edge.
    void PlaceGift(float middle) {
        constexpr float lightSize = 2 * giftSize;
        gift->GetObject().GetParent()->Get<Box>()->SetPlace(
            {Middle(lightSize), Top(middle - lightSize / 2, lightSize)});
        rays->SetPlace(
            {Middle(raysSize), Middle(raysSize, middle - panelView->GetObject().Get<Box>()->size.y / 2)});
        PopIn(gift->GetObject());
    }

    void DealTiles() {
        DestroyChildren(*tiles);
        std::erase_if(rewards, [](const ObtainedReward& reward) { return reward.amount == "0"; });
        const int count = static_cast<int>(rewards.size());
        const float scale = count == 1 ? loneTileScale : count == 2 ? pairedTileScale : 1;
        const Vec2 size = rewardTileSize * scale;
        float delay = 0;
        for (const ObtainedReward& reward : rewards) {
            Box& room = AddBox(*tiles, At(0, 0, size.x, size.y), "Reward");
            if (count == 1) AddTwinkles(room);
            AddScaledTile(room, reward, scale);
            room.zoom = 0;
            tween::To(room, &Box::zoom, 1.0f, popSeconds)
                .SetEase(Ease::OutBack)
                .SetDelay(delay += secondsBetweenTiles);
        }
        const int lines = std::clamp((count + columns - 1) / columns, 1, mostLines);
        const float height = static_cast<float>(lines) * (size.y + tileGap) + heightAroundTiles;
        panelView->GetObject().Get<Box>()->SetPlace(Center(width, height));
    }

    Routine CloseSoon() {
        co_await Seconds(lessonSeconds);
        HidePanel();
    }

    void Closed() override {
        PlayRewardAudio();
        OnOkButtonPressed().Raise();
    }

    ViewContainer* panelView = nullptr;
    Box* rays = nullptr;
    Image* gift = nullptr;
    Label* message = nullptr;
    Object* tiles = nullptr;
    Confetti* confetti = nullptr;
};

const RegisteredWindow<ShowClaimRewardPanelAction> rewardsWindow("Rewards obtained");

}  // namespace

void ShowRewardsObtained(std::vector<ObtainedReward> rewards, std::string title) {
    ShowClaimRewardPanelAction& window = rewardsWindow.Get();
    window.rewards = std::move(rewards);
    window.title = std::move(title);
    window.ShowPanel();
}

Event<>& OnOkButtonPressed() {
    static auto& event = *new Event<>;
    return event;
}

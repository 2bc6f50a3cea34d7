#include "liveops/seasonpass/season_pass_rewards_page.h"

#include <fmt/format.h>

#include <algorithm>

#include "liveops/seasonpass/season_pass_manager.h"
#include "rewards/claims.h"
#include "rewards/reward_pieces.h"
#include "widgets/celebration.h"
#include "widgets/live_view.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float rowHeight = 160, headHeight = 66, chestHeight = 166;
constexpr float railWidth = 104;  // between the tracks
constexpr float dimmed = 0.45f;

struct TrackLook {
    const char* name;
    Span across;
    Color head, tile, waiting, ready;
};
constexpr TrackLook trackLooks[] = {  // in the order of `PassTrack`
    {"Free",
     {0, 0, 0.5f, -railWidth / 2},
     theme::quiet,
     Color::Hex(0x5F6BB0),
     Color::Hex(0x3A4270),
     Color::Hex(0x4468C8)},
    {"Premium",
     {0.5f, railWidth / 2, 1, 0},
     Color::Hex(0x7E4FB2),
     Color::Hex(0x8E63CC),
     Color::Hex(0x553884),
     Color::Hex(0x8A45D0)}};
constexpr Color claimedColor = Color::Hex(0x2D3359), chestColor = Color::Hex(0x8A5A2E),
                fullChestColor = Color::Hex(0xC9852F);

// One reward of one track.
class RewardSide : public Component {
public:
    void Build(PassTrack ofTrack, int ofLevel) {
        track = ofTrack;
        level = ofLevel;
        background = &AddFrame(*this, Fill(), frames::panel, GetLook().waiting, 0.72f);
        picture = &AddRewardPicture(*this, {Left(14, 124), Middle(124)});

        constexpr Place action = {Stretch(166, 34), Middle(96)};
        claim = &AddGlint(AddActionButton(*this, "Claim", action, theme::buy, "Claim"));
        waiting = &AddFrame(*this, action, frames::button, theme::disabled);
        AddCaption(*waiting, "Claim", {Stretch(14, 14), Stretch(6, 14)}).color = theme::softText;
        tick = &AddImage(AddBox(*this, action), Center(84, 84), "icons/check");
        padlock = &AddBareButton(*this, "Locked", action);
        AddImage(*padlock, {Right(-12, 60), Middle(60)}, "icons/lock");
        prizeName = &AddLabel(*padlock, {Stretch(-12, 52), Stretch()}, "", {32, theme::text});
        prizeName->wraps = true;

        claim->OnClick.Add(*this, &RewardSide::ClaimReward);
        padlock->OnClick.Add(*this, [] { ShowNotice(needsPremiumPass); });
    }

    void Refresh() {
        // An unclaimed hero turns into a box of cards once the player has him.
        if (prize.name.empty() || !GetReward().isClaimed) ShowPrize();
        const ClaimState state =
            FindClaimState(SeasonPassManager::CanClaim(track, level), GetReward().isClaimed);
        const bool isLocked = track == PassTrack::Premium && !GetSeasonPass().playerHasPremium;
        background->color = state == ClaimState::Claimed ? claimedColor
                            : state == ClaimState::Ready ? GetLook().ready
                                                         : GetLook().waiting;
        picture->GetObject().Get<Box>()->alpha = state == ClaimState::Claimed ? dimmed : 1;
        claim->GetObject().SetActive(state == ClaimState::Ready);
        waiting->GetObject().SetActive(state == ClaimState::Pending && !isLocked);
        padlock->GetObject().SetActive(state == ClaimState::Pending && isLocked);
        tick->GetObject().SetActive(state == ClaimState::Claimed);
    }

private:
    const TrackLook& GetLook() const { return trackLooks[static_cast<int>(track)]; }
    const SeasonPassRewardInstance& GetReward() const { return *SeasonPassManager::FindReward(track, level); }

    void ShowPrize() {
        prize = Describe(SeasonPassManager::GetPrize(GetReward()));
        prizeName->text = prize.name;
        picture->frame->color = prize.hero ? theme::special : GetLook().tile;
        picture->Show(prize);
    }

    void ClaimReward() {
        if (!SeasonPassManager::CanClaim(track, level)) return;
        GetPassManager().ClaimReward(track, level);
        picture->Celebrate();
        if (prize.hero) ShowRewardsObtained({Portray(*prize.hero)}, "New hero!");
        PopIn(tick->GetObject(), 0.5f);
    }

    PassTrack track = PassTrack::Free;
    int level = 0;
    RewardFace prize;  // what the tile shows; empty before the first `Refresh`
    Frame *background = nullptr, *waiting = nullptr;
    RewardPicture* picture = nullptr;
    Button *claim = nullptr, *padlock = nullptr;
    Label* prizeName = nullptr;
    Image* tick = nullptr;
};

// One level: its number on the rail, between its two rewards.
class SeasonPassRewardUnit : public Component {
public:
    void SetupSeasonPassRewardUnit(int level) {
        rewardLvl = level;
        AddImage(*this, {Middle(26), Stretch()}, "", theme::ink);
        levelBar = &AddImage(*this, {Middle(14), Stretch(-1, -1)}, "", theme::quiet);
        dot = &AddImage(*this, Center(84, 84), frames::dot, theme::quiet);
        AddLabel(*dot, Fill(12), std::to_string(level), {36, theme::text}, Align::Center);
        for (const PassTrack track : {PassTrack::Free, PassTrack::Premium}) {
            if (!SeasonPassManager::FindReward(track, level)) continue;
            const TrackLook& look = trackLooks[static_cast<int>(track)];
            sides.push_back(
                &AddBox(*this, {look.across, Stretch(6, 6)}, look.name).GetObject().Add<RewardSide>());
            sides.back()->Build(track, level);
        }
    }

    void Refresh() {
        dot->color = levelBar->color =
            rewardLvl <= SeasonPassManager::GetLevel() ? theme::number : theme::quiet;
        for (RewardSide* side : sides) side->Refresh();
    }

private:
    int rewardLvl = 0;
    Image *levelBar = nullptr, *dot = nullptr;
    std::vector<RewardSide*> sides;
};

class SeasonPassLoopableRewardUnit : public LiveView {
    void Build() override {
        background = &AddFrame(*this, Fill(), frames::panel, chestColor, 0.72f);
        rays = &AddBox(*this, {Left(40, 100), Middle(100)}).GetObject();
        rays->Add<SunRays>().color = theme::number.WithAlpha(0.9f);
        AddImage(*this, {Left(22, 136), Middle(136)}, "icons/chest");
        title = &AddLabel(*this, {Stretch(180, 250), Top(24, 50)}, "");
        currencySlider = &AddSlider(*this, {Stretch(180, 250), Bottom(26, 56)}, theme::number);
        sliderText = &AddLabel(*currencySlider, Fill(4), "", {30, theme::text}, Align::Center);
        note = &AddParagraph(*this, {Right(20, 216), Middle(90)}, "", theme::small);
        rewardButton = &AddActionButton(*this, "Open", {Right(22, 206), Middle(108)}, theme::buy, "Open");

        rewardButton->OnClick.Add(GetPassManager(), &SeasonPassManager::ClaimChest);
        Follow(GetPassManager().OnChanged);
    }

    void Refresh() override {
        const SeasonPassLoopableRewardInstance& chest = *GetSeasonPass().LoopableRewardsList.GetUnique();
        const SeasonPassLoopableRewardSO& model = *chest.GetModel();
        const bool isFull = SeasonPassManager::CanClaimChest();
        background->color = SeasonPassManager::IsChestOpen() ? fullChestColor : chestColor;
        title->text = fmt::format("Extra chests <color=#C9D2FF>({}/{})",
                                  model.maxRewards - chest.totalRewardsGiven, model.maxRewards);
        currencySlider->value = chest.isClaimed ? 1
                                                : std::min(static_cast<float>(chest.totalCurrencyStored) /
                                                               static_cast<float>(model.targetCurrency),
                                                           1.0f);
        sliderText->text = chest.isClaimed ? "Completed!"
                                           : fmt::format("<sprite=icons/token> {}/{}",
                                                         chest.totalCurrencyStored, model.targetCurrency);
        note->text = SeasonPassManager::IsChestOpen()
                         ? fmt::format("<size=52><sprite=icons/cards></size> x{}", model.summonQuantity)
                         : fmt::format("After level {}", SeasonPassManager::lastLevel);
        note->GetObject().SetActive(!isFull);
        rays->SetActive(isFull);
        rewardButton->GetObject().SetActive(isFull);
    }

    Frame* background = nullptr;
    Object* rays = nullptr;
    Label *title = nullptr, *sliderText = nullptr, *note = nullptr;
    Slider* currencySlider = nullptr;
    Button* rewardButton = nullptr;
};

class RewardsPage : public LiveView {
    void Build() override {
        for (const TrackLook& look : trackLooks) {
            Frame& head = AddFrame(*this, {look.across, Top(0, headHeight)}, frames::panel, look.head, 0.5f);
            const bool isPremium = &look != trackLooks;
            AddCaption(head,
                       (isPremium ? "<size=48><sprite=icons/pass></size> " : "") + std::string(look.name),
                       Fill(6), {34, theme::text});
        }
        const ScrollParts scroll =
            AddScrollList(*this, {Stretch(), Stretch(headHeight + 8, chestHeight + 16)}, 0);
        list = &scroll.view;
        for (int level = 1; level <= GetSeasonPass().FreeRewardsList.GetCount(); ++level) {
            Box& row = AddBox(scroll.content, {Stretch(), Top(0, rowHeight)}, fmt::format("Level {}", level));
            units.push_back(&row.GetObject().Add<SeasonPassRewardUnit>());
            units.back()->SetupSeasonPassRewardUnit(level);
        }
        if (GetSeasonPass().LoopableRewardsList.HasInstances())
            AddBox(*this, {Stretch(), Bottom(0, chestHeight)}, "Extra chests")
                .GetObject()
                .Add<SeasonPassLoopableRewardUnit>();
        Follow(GetPassManager().OnChanged);
    }

    void Enabled() override {
        LiveView::Enabled();
        ScrollTo(FindLevelOfInterest());
    }

    void Refresh() override {
        for (SeasonPassRewardUnit* unit : units) unit->Refresh();
    }

    // Returns the first level with a reward to claim, otherwise the one that the player has reached.
    static int FindLevelOfInterest() {
        int level = 1;
        while (level < SeasonPassManager::GetLevel() &&
               !SeasonPassManager::CanClaim(PassTrack::Free, level) &&
               !SeasonPassManager::CanClaim(PassTrack::Premium, level))
            ++level;
        return level;
    }

    void ScrollTo(int level) {
        GetObject().Get<Box>()->LayOut();
        const float end = rowHeight * static_cast<float>(units.size()) - list->GetObject().Get<Box>()->size.y;
        list->offset.y = std::max(std::min(rowHeight * static_cast<float>(level - 2), end), 0.0f);
    }

    ScrollView* list = nullptr;
    std::vector<SeasonPassRewardUnit*> units;
};

}  // namespace

Object& AddSeasonPassRewardsPage(Parent parent, const Place& place) {
    Object& page = AddBox(parent, place, "Rewards page").GetObject();
    page.Add<RewardsPage>();
    return page;
}

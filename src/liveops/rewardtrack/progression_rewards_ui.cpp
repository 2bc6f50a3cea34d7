// The window "Reward track": the campaign from bottom to top, with the hero's head at the last step reached.

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "engine/color_text.h"
#include "liveops/rewardtrack/progression_rewards_manager.h"
#include "player/unlocking_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "rewards/reward_pieces.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

using Loot = ProgressionRewardsLootInstance;

constexpr float panelHeight = 264, lowPanelHeight = 192, headerHeight = 112;  // each includes its gap
constexpr float indicatorHeight = 228;
constexpr float lineMiddle = 98, panelLeft = 204;
constexpr float claimedAlpha = 0.55f;
constexpr Vec2 tileSize = {140, 144};
constexpr Color readyColor = Color::Hex(0x4468C8), claimedColor = Color::Hex(0x2D3359);
constexpr Color lockedColor = Color::Hex(0x3E4678);

const Sound bigRewardAudioClip("wheel_win");

std::string WriteStage(const GlobalLevelProgression& position) {
    return fmt::format("{}-{}", position.currentRound, position.currentStage);
}

// A reward that unlocks no feature needs less height: its stage is shown beside the prizes.
bool IsLow(const ProgressionRewardsLootSO& loot) { return loot.unlockablesStrings.empty(); }

// Draws ruins along the bottom of a row. Each round shows another part of them.
void AddSkyline(Parent row, int round) {
    Box& foot = AddBox(row, {Stretch(10, 10), Bottom(8, 140)});
    foot.clips = true;
    auto& skyline = foot.GetObject().Add<Pattern>();
    skyline.picture = "camp_skyline/skyline";
    skyline.tileSize = {395, 140};
    skyline.offset.x = 110 * static_cast<float>(round);
}

// Draws one step's part of the line at the left, with its dot and icon.
void AddLine(Parent step, bool isReached, const std::string& icon) {
    const Color color = isReached ? theme::number : theme::quiet;
    AddImage(step, {Left(lineMiddle - 13, 26), Stretch(-1, -1)}, "", theme::ink);
    AddImage(step, {Left(lineMiddle - 8, 16), Stretch(-2, -2)}, "", color);
    AddImage(AddImage(step, {Left(lineMiddle - 36, 72), Middle(72)}, frames::dot, color), Fill(14), icon);
}

void FurnishHeader(Parent step, const GlobalLevelDifficultySO& difficulty, bool isReached) {
    AddLine(step, isReached, "icons/skull");
    const Color ground = Mix(theme::well, difficulty.difficultyColor, isReached ? 0.35f : 0.12f);
    Frame& frame = AddFrame(step, {Stretch(panelLeft, 0), Stretch(6, 6)}, frames::panel, ground, 0.72f);
    AddCaption(frame, difficulty.difficultyName, Fill(14), {48, difficulty.difficultyColor});
}

// One reward of the track. It is rebuilt whenever its state changes.
class ProgressionRewardsPanel : public Component {
public:
    void SetPanel(const Loot& loot) {
        const ClaimState before = std::exchange(state, ProgressionRewardsManager::GetState(loot));
        if (!tiles.empty() && state == before) return;
        const bool celebrates = !tiles.empty() && state == ClaimState::Claimed;
        DestroyChildren(GetObject());
        tiles.clear();
        Build(*loot.GetModel());
        if (!celebrates) return;
        PlayOneShotUI(bigRewardAudioClip);
        for (RewardPicture* tile : tiles) tile->Celebrate();
    }

private:
    void Build(const ProgressionRewardsLootSO& loot) {
        const bool isReady = state == ClaimState::Ready, isLocked = state == ClaimState::Pending;
        AddLine(*this, !isLocked, isReady ? "icons/gift" : isLocked ? "icons/lock" : "icons/check");
        Frame& frame = AddFrame(*this, {Stretch(panelLeft, 0), Stretch(6, 6)}, frames::panel,
                                isReady    ? readyColor
                                : isLocked ? lockedColor
                                           : claimedColor,
                                0.72f);
        const GlobalLevelDifficultySO& difficulty = *loot.RewardPanelProgression.currentLevelDifficulty;
        AddSkyline(frame, loot.RewardPanelProgression.currentRound);
        tileTop = IsLow(loot) ? 18 : 82;
        const std::string names = BuildRewards(frame, loot);
        const Span besidePrizes = Stretch(FindNextLeft() + 10, 230);
        AddLabel(frame,
                 IsLow(loot) ? Place{besidePrizes, Middle(54, -24)} : Place{Stretch(28, 28), Top(16, 54)},
                 fmt::format("<color={}>{}</color> {}", WriteColor(difficulty.difficultyColor),
                             Capitalize(difficulty.difficultyName), WriteStage(loot.RewardPanelProgression)),
                 {42, theme::text});
        if (IsLow(loot)) AddLabel(frame, {besidePrizes, Middle(42, 28)}, names, theme::detail);
        BuildUnlockables(frame, loot);

        const float drop = IsLow(loot) ? 0 : 24;
        if (isLocked) AddImage(frame, {Right(40, 76), Middle(76, drop)}, "icons/lock");
        if (state == ClaimState::Claimed) AddImage(frame, {Right(34, 88), Middle(88, drop)}, "icons/seal");
        if (!isReady) return;
        AddFrame(frame, Fill(4), frames::ring, theme::number, 0.72f).receivesTouches = false;
        Button& claimReward =
            AddActionButton(frame, "Claim", {Right(24, 196), Middle(104, drop)}, theme::buy, "Claim");
        AddBadge(AddGlint(claimReward), Badge::Alert, 40);
        auto& manager = *Singleton<ProgressionRewardsManager>::get();
        claimReward.OnClick.Add(manager, [&manager, &loot] { manager.GiveReward(loot.ID); });
    }

    // Returns the names of all prizes.
    std::string BuildRewards(Parent frame, const ProgressionRewardsLootSO& loot) {
        std::vector<std::string> names;
        for (const Reward& prize : ProgressionRewardsManager::ListPrizes(loot)) {
            const RewardFace face = Describe(prize, "x");
            names.push_back(face.hero ? "New hero" : face.name);
            RewardPicture& tile =
                AddRewardPicture(frame, At(FindNextLeft(), tileTop, tileSize.x, tileSize.y));
            tiles.push_back(&tile);
            tile.Show(face);
            tile.GetObject().Get<Box>()->alpha = state == ClaimState::Claimed ? claimedAlpha : 1;
            if (!face.hero) continue;
            tile.frame->color = theme::rare;
            tile.amount->text = face.name;
        }
        return fmt::format("{}", fmt::join(names, ", "));
    }

    void BuildUnlockables(Parent frame, const ProgressionRewardsLootSO& loot) const {
        if (loot.unlockablesStrings.empty()) return;
        const float left = FindNextLeft() + 10;
        AddLabel(frame, At(left, 84, 200, 34), "Opens", {28, theme::softText});
        const float size = loot.unlockablesStrings.size() == 1 ? 96 : 56;
        float top = 122;
        for (std::size_t i = 0; i < loot.unlockablesStrings.size(); ++i, top += size) {
            AddImage(frame, At(left, top, size, size), loot.unlockablesSprites[i]);
            AddLabel(frame, {Stretch(left + size + 10, 230), Top(top, size)}, loot.unlockablesStrings[i],
                     {40, theme::text});
        }
    }

    float FindNextLeft() const { return 26 + static_cast<float>(tiles.size()) * (tileSize.x + theme::gap); }

    ClaimState state = ClaimState::Pending;
    float tileTop = 0;
    std::vector<RewardPicture*> tiles;
};

class ProgressionRewardsUI : public ISimplePanel {
    // A reward, or the header of a difficulty if `loot` is null.
    struct Step {
        const Loot* loot;
        GlobalLevelProgression position;
        float top = 0, height = 0;
        Ref<Object> view;  // built when first needed: there are about a hundred
    };

    void Build() override {
        Frame& panel = MakeWindow("Reward track", {1032, 1680}, "icons/flag");
        darkness = Darkness::Strong;
        const ScrollRoom list = AddScrollRoom(panel, {Stretch(12, 26), Stretch(72, 20)});
        scrollRect = &list.view;
        track = &AddBox(list.content, Fill(), "Track").GetObject();
        list.content.SetPlace({Stretch(), Top(0, LayOutSteps())});

        indicator = &AddBox(list.content, Fill(), "Indicator");
        AddFrame(*indicator, Fill(), frames::panel, theme::selected, 0.72f);
        AddFrame(*indicator, Fill(), frames::ring, theme::number, 0.72f);
        indicatorCharacter = &AddHeroHead(*indicator, {Middle(130), Top(14, 130)});
        indicatorLevel =
            &AddLabel(*indicator, {Stretch(14, 14), Bottom(14, 70)}, "", {28, theme::text}, Align::Center);
        Follow(Singleton<ProgressionRewardsManager>::get()->OnChanged);
    }

    // Returns the height of the whole track.
    float LayOutSteps() {
        for (const auto& loot : GetPlayerData()->ProgressionRewardsLootInstancesList) {
            const GlobalLevelProgression& position = loot->GetModel()->RewardPanelProgression;
            if (steps.empty() ||
                steps.back().position.currentLevelDifficulty != position.currentLevelDifficulty) {
                steps.push_back({nullptr, {.currentLevelDifficulty = position.currentLevelDifficulty}});
            }
            steps.push_back({loot.get(), position});
        }
        float top = (indicatorHeight - lowPanelHeight) / 2;
        for (auto step = steps.rbegin(); step != steps.rend(); ++step) {
            step->height = !step->loot                      ? headerHeight
                           : IsLow(*step->loot->GetModel()) ? lowPanelHeight
                                                            : panelHeight;
            step->top = std::exchange(top, top + step->height);
        }
        return top + panelHeight / 4;  // room for the indicator, which is taller than a header
    }

    static bool IsReady(const Step& step) {
        return step.loot && ProgressionRewardsManager::GetState(*step.loot) == ClaimState::Ready;
    }

    // Unless a hero is sought, shows the highest reward to claim: it may be far below the last one reached.
    void Opened() override {
        const Step* focused = &FindLastReached();
        for (const Step& step : steps) {
            const CharacterUnitSO* hero = step.loot ? step.loot->GetModel()->rewardCharacter : nullptr;
            const bool isSought = subject.empty() ? IsReady(step) : hero && hero->ID == subject;
            if (isSought) focused = &step;
        }
        const float room = scrollRect->GetObject().Get<Box>()->size.y;
        const float end = track->GetParent()->Get<Box>()->size.y - room;
        scrollRect->offset.y =
            std::clamp(focused->top + (focused->height - room) / 2, 0.0f, std::max(end, 0.0f));
    }

    const Step& FindLastReached() const {
        const auto isReached = [](const Step& step) {
            return UnlockingManager::CheckIfUnlock(step.position);
        };
        const auto last = std::find_if(steps.rbegin(), steps.rend(), isReached);
        return last != steps.rend() ? *last : steps.front();
    }

    void Refresh() override {
        for (Step& step : steps) {
            if (step.view && !step.loot) Destroy(*step.view);
            if (step.view || IsReady(step)) ShowStep(step);
        }
        Update();

        const Step& last = FindLastReached();
        const GlobalLevelProgression& position = GetPlayerData()->globalLevelProgression;
        indicator->SetPlace({Left(lineMiddle - 92, 184),
                             Top(last.top + (last.height - indicatorHeight) / 2, indicatorHeight)});
        indicatorCharacter->Show(*GetPlayerData()->currentPlayerCharacter->GetModel());
        indicatorLevel->text =
            Capitalize(position.currentLevelDifficulty->difficultyName) + "\n" + WriteStage(position);
    }

    void ShowStep(Step& step) {
        if (!step.view) {
            step.view = AddBox(*track, {Stretch(), Top(step.top, step.height)},
                               step.loot ? step.loot->GetModel()->ID : "Header")
                            .GetObject();
            if (step.loot) step.view->Add<ProgressionRewardsPanel>();
        }
        if (step.loot) return step.view->Get<ProgressionRewardsPanel>()->SetPanel(*step.loot);
        FurnishHeader(*step.view, *step.position.currentLevelDifficulty,
                      UnlockingManager::CheckIfUnlock(step.position));
    }

public:
    void Update() override {
        const float from = scrollRect->offset.y - 2 * panelHeight;
        const float to = scrollRect->offset.y + scrollRect->GetObject().Get<Box>()->size.y + panelHeight;
        for (Step& step : steps) {
            if (!step.view && step.top > from && step.top < to) ShowStep(step);
        }
    }

private:
    std::vector<Step> steps;  // from the bottom of the track to its top
    ScrollView* scrollRect = nullptr;
    Object* track = nullptr;
    Box* indicator = nullptr;
    PlayerUIAvatar* indicatorCharacter = nullptr;
    Label* indicatorLevel = nullptr;
};
const RegisteredWindow<ProgressionRewardsUI> rewardTrackWindow("Reward track");

}  // namespace

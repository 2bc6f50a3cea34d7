// The window of the season pass, its button on the main screen, and the question before a late purchase.

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "cards/prize_window.h"
#include "engine/interface/particle_image.h"
#include "engine/interface/text_input.h"
#include "engine/keys.h"
#include "engine/objects/tween.h"
#include "framework/stable_sort.h"
#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/seasonpass/season_pass_rewards_page.h"
#include "liveops/shop/in_app_purchase_system_manager.h"
#include "liveops/shop/offers.h"
#include "records/onboarding/lessons.h"
#include "rewards/claim_list.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/choice_bar.h"
#include "widgets/main_buttons.h"
#include "widgets/page_tabs.h"
#include "widgets/sign_buttons.h"
#include "widgets/sounds.h"
#include "widgets/timer_object.h"
#include "widgets/unlock_information_display.h"
#include "widgets/window_panel.h"

namespace {

constexpr std::int64_t urgentSeconds = 3 * DateTime::secondsPerDay;
constexpr float bannerHeight = 326, tabsHeight = 98, rim = 22;
constexpr float barSeconds = 0.5f;
constexpr Color bannerColor = Color::Hex(0x7E5BC2), urgentColor = Color::Hex(0xFF6B6B);

const Sound levelSound("level_up");

// Shows on its label how much time is left in the season.
class SeasonCountdown : public Component {
public:
    void Enabled() override { StartRoutine(CountDown()); }

private:
    Routine CountDown() {
        for (Label& label = *GetObject().Get<Label>();; co_await Seconds(1)) {
            const std::int64_t left = GetSeasonPass().GetSecondsLeft().value_or(0);
            label.text = FormatCountdown(left);
            label.color = left < urgentSeconds ? urgentColor : theme::text;
        }
    }
};

// --- The button on the main screen ---

class SeasonPassButtonSO : public MainButtonSO {
public:
    bool IsOpen() const override { return SeasonPassManager::IsSeasonPassUnlocked(); }
};
const AssetClasses<SeasonPassButtonSO> buttonClasses;

// Shows the season's hero, and how long he can still be won.
class ShelfButton : public Component {
public:
    void Wake() override {
        if (const CharacterUnitSO* hero = GetSeasonPass().GetModel()->seasonalCharacter)
            AddHeroHead(*this, Fill(4)).Show(*hero);
        Frame& pill = AddFrame(*this, {Middle(104), Bottom(-22, 34)}, frames::pill, theme::deepWell, 0.4f);
        pill.receivesTouches = false;
        AddLabel(pill, {Stretch(8, 8), Stretch()}, "", {22, theme::text}, Align::Center)
            .GetObject()
            .Add<SeasonCountdown>();
    }
    void Update() override {
        if (WasKeyPressed("S") && !GetFocusedInput() && !IsAnyWindowOpen() && !IsLessonRunning())
            OpenScreen("Season pass");
    }
};
const RegisteredPrefab shelfButton("season_pass_button", FurnishWith<ShelfButton>);

// --- The quests ---

ClaimFace DescribeQuest(const SeasonPassQuestInstance& quest) {
    const SeasonPassQuestSO& model = *quest.GetModel();
    const DateTime now = TarselDateTimeParser::DateTimeUtcNow();
    const DateTime renewal = model.isPremium ? GetNextWeeklyReset() : GetNextDailyReset();
    const bool isLocked = model.isPremium && !GetSeasonPass().playerHasPremium;
    return {.id = model.ID,
            .reward = Describe(ResourceAmount(model.rewards.front())),
            .text = (model.isPremium ? "<sprite=icons/pass> " : "") + model.QuestDescription(),
            .corner = "<sprite=icons/clock> " + FormatCountdown(renewal - now),
            .current = quest.currentAmount,
            .target = model.targetAmount,
            .state = FindClaimState(quest),
            .way = isLocked ? ClaimFace::Way::Premium : ClaimFace::Way::Claim,
            .completedText = "Completed"};
}

std::vector<ClaimFace> ListQuests() {
    auto quests = GetSeasonPass().QuestList.GetItems();
    const auto rank = [](const auto& quest) {
        return std::pair(FindClaimState(*quest), !quest->IsPremium());
    };
    StableSort(quests, [rank](const auto& left, const auto& right) { return rank(left) < rank(right); });
    std::vector<ClaimFace> faces;
    for (const auto& quest : quests) faces.push_back(DescribeQuest(*quest));
    return faces;
}

// --- The window ---

// The window's subject is a tab, "Rewards" or "Quests". Without one, the window opens on the tab that was
// shown last.
class SeasonPassWindow : public ISimplePanel {
    enum Tab { Rewards, Quests };

    void Build() override {
        darkness = Darkness::Strong;
        Frame& panel = AddWindowPanel(*this, {Middle(1030), Stretch(150, 52)});
        _uiView = &panel.GetObject().Add<ViewContainer>();
        BuildBanner(
            AddFrame(panel, {Stretch(rim, rim), Top(rim, bannerHeight)}, frames::panel, bannerColor, 0.72f));

        const float tabsTop = rim + bannerHeight + 16;
        tabs = &AddChoiceBar(panel, {Stretch(rim, rim), Top(tabsTop, tabsHeight)});
        AddNamedBadge(tabs->AddChoice("Rewards", "icons/gift"), "Season pass/Rewards", 42);
        AddNamedBadge(tabs->AddChoice("Quests", "icons/quest"), "Season pass/Quests", 42);
        const Place pages = {Stretch(rim + 3, rim + 3), Stretch(tabsTop + tabsHeight + 16, rim)};
        rewards = &AddSeasonPassRewardsPage(panel, pages);
        quests = &AddClaimList(panel, pages);
        quests->rowHeight = 160;
        quests->rewardsFlyTo = &token->GetObject();

        Button& close = AddCrossButton(panel, "Close", {Right(0, 92), Top(-46, 92)});

        CloseOn(close);
        tabs->OnChosen.Add(*this, [this](int) { ShowChosenTab(); });
        quests->OnPressed.Add(*this, &SeasonPassWindow::PressQuest);
        premiumPassBuyButton->OnClick.Add(GetShop(), &InAppPurchaseSystemManager::BuySeasonPass);
        Follow(GetPassManager().OnChanged);
        Follow(GetShop().OnChanged);
    }

    void BuildBanner(Frame& banner) {
        const SeasonPassSO& season = *GetSeasonPass().GetModel();
        AddImage(banner, Fill(8), season.seasonalBackgroundSprite);
        if (season.seasonalCharacter)
            AddHeroPicture(banner, {Left(0, 250), Stretch(22, 18)}).ShowPortrait(*season.seasonalCharacter);
        AddLabel(banner, {Stretch(280, 70), Top(24, 54)}, season.seasonPassTitle, {40, theme::text},
                 Align::Center);

        bar = &AddSlider(banner, At(372, 124, 270, 62), theme::number);
        sliderText = &AddLabel(*bar, {Stretch(30, 30), Stretch()}, "", {34, theme::text}, Align::Center);
        token = &AddImage(banner, At(604, 113, 84, 84), "icons/token");
        medal = &AddImage(banner, At(296, 103, 104, 104), frames::dot, theme::number);
        seasonPassLevelText = &AddLabel(*medal, Fill(16), "", {52, theme::text}, Align::Center);
        seasonPassLevelText->GetObject().name = "Level";
        sparkles = &AddSparkles(*medal, Center(10, 10), 18, 520);
        AddClockPill(banner, At(392, 230, 210, 56)).GetObject().Add<SeasonCountdown>();

        constexpr Place corner = {Right(18, 270), Top(100, 200)};
        premiumPassBuyButton = &AddButton(banner, "Buy", corner, theme::special);
        AddCaption(*premiumPassBuyButton, "<size=50><sprite=icons/pass></size> Premium",
                   {Stretch(14, 14), Top(30, 60)}, {34, theme::text});
        premiumPassBuyPrice =
            &AddCaption(*premiumPassBuyButton, "", {Stretch(14, 14), Top(98, 70)}, {58, theme::text});
        premiumMark = &AddBox(banner, corner, "Premium owned").GetObject();
        AddImage(*premiumMark, {Middle(150), Top(-4, 150)}, "icons/pass");
        AddCaption(*premiumMark, "Premium", {Stretch(), Bottom(8, 54)}, {42, theme::number});
    }

    void Opened() override {
        if (!subject.empty()) tabs->Choose(subject == "Quests" ? Quests : Rewards);
        shownTokens = static_cast<float>(SeasonPassManager::GetTokens());
        SetSliderValues(shownTokens);
        ShowChosenTab();
        StopAllRoutines();
        StartRoutine(KeepTime());
    }

    void ShowChosenTab() {
        rewards->SetActive(tabs->chosen == Rewards);
        quests->GetObject().SetActive(tabs->chosen == Quests);
        quests->Clear();
        Refresh();
    }

    Routine KeepTime() {
        for (;;) {
            co_await Seconds(1);
            if (GetSeasonPass().GetSecondsLeft().value_or(0) <= 0) Hide();
            Refresh();
        }
    }

    void Refresh() override {
        const bool hasPremium = GetSeasonPass().playerHasPremium;
        premiumPassBuyButton->GetObject().SetActive(!hasPremium);
        premiumMark->SetActive(hasPremium);
        premiumPassBuyPrice->text = GetLocalizedPrice(*offers::seasonPass.Get());
        if (tabs->chosen == Quests) quests->Show(ListQuests());

        const auto tokens = static_cast<float>(SeasonPassManager::GetTokens());
        if (tokens == shownTokens) return;
        filling.Kill();
        filling = tween::Count(*this, shownTokens, tokens, barSeconds, [this](float now) { FillBar(now); });
    }

    void FillBar(float tokens) {
        const std::string before = seasonPassLevelText->text;
        SetSliderValues(shownTokens = tokens);
        if (seasonPassLevelText->text == before) return;
        Swell(medal->GetObject(), 0.35f, 0.5f);
        sparkles->Play();
        PlayOneShotUI(levelSound);
    }

    void SetSliderValues(float tokens) {
        constexpr int perLevel = SeasonPassManager::tokensPerLevel;
        const int whole = static_cast<int>(tokens),
                  level = std::min(whole / perLevel, SeasonPassManager::lastLevel);
        const bool isMax = level == SeasonPassManager::lastLevel;
        seasonPassLevelText->text = std::to_string(level);
        sliderText->text = isMax ? "Max" : fmt::format("{}/{}", whole % perLevel, perLevel);
        bar->value = isMax ? 1 : tokens / perLevel - static_cast<float>(level);
    }

    void PressQuest(std::string id) {
        const auto* quest = FindAsset<SeasonPassQuestSO>(id);
        if (quest->isPremium && !GetSeasonPass().playerHasPremium) {
            Swell(premiumPassBuyButton->GetObject(), 0.15f, 0.5f);
            return ShowNotice(needsPremiumPass);
        }
        GetPassManager().ClaimQuestUnit(id);
    }

    ChoiceBar* tabs = nullptr;
    Object *rewards = nullptr, *premiumMark = nullptr;
    ClaimList* quests = nullptr;
    Slider* bar = nullptr;
    Image *medal = nullptr, *token = nullptr;
    ParticleImage* sparkles = nullptr;
    Label *sliderText = nullptr, *seasonPassLevelText = nullptr, *premiumPassBuyPrice = nullptr;
    Button* premiumPassBuyButton = nullptr;
    float shownTokens = 0;
    Tween filling;
};
const RegisteredWindow<SeasonPassWindow> seasonPassWindow("Season pass");

class SeasonPassAlert : public ISimplePanel {
    void Build() override {
        darkness = Darkness::Strong;
        Frame& panel = MakeWindow("Season ends soon", {1020, 860}, "icons/clock", theme::danger);
        AddEmblem(panel, {Middle(200), Top(104, 200)}, "icons/pass", theme::special);
        AddLabel(panel, {Stretch(60, 60), Top(330, 110)}, "", {84, theme::text}, Align::Center)
            .GetObject()
            .Add<SeasonCountdown>();
        AddParagraph(panel, {Stretch(60, 60), Top(450, 200)},
                     "The Premium Pass ends with this season, and you lose all rewards that you have not "
                     "claimed by then.\nBuy it anyway?");
        CloseOn(AddActionButton(panel, "Cancel", {Left(50, 400), Bottom(48, 124)}, theme::quiet, "Cancel"));
        Button& accept =
            AddActionButton(panel, "Accept", {Right(50, 400), Bottom(48, 124)}, theme::buy, "Buy");
        accept.OnClick.Add(*this, [this] {
            Hide();
            GetShop().Buy(*offers::seasonPass.Get());
        });
    }
};
const RegisteredWindow<SeasonPassAlert> seasonPassAlert("Late season");

}  // namespace

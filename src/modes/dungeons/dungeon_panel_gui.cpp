// The DUNGEONS tab: a card for each dungeon, shown in place of the statistics.

#include <cmath>

#include "ads/ads_manager.h"
#include "engine/content/content.h"
#include "modes/dungeons/dungeon_manager.h"
#include "modes/dungeons/dungeon_pieces.h"
#include "modes/dungeons/dungeon_rewards.h"
#include "player/feature_lock.h"
#include "player/resources_manager.h"
#include "records/liveops/calendars.h"
#include "widgets/badges.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float cardGap = 6, posterWidth = 276, posterRim = 12;
constexpr float aroundCards = 75;  // the part of the page's height that the cards cannot use
constexpr Span words = Stretch(310, 270);

// Three cards fill the page on any screen.
float GetCardHeight() { return std::floor((GetScreenSize().y - belowSkills - footHeight - aroundCards) / 3); }

class DungeonPanelGUI : public LiveView {
public:
    explicit DungeonPanelGUI(const DungeonSO& dungeon) : dungeon(dungeon) {}

private:
    void Build() override {
        AddFrame(*this, Fill(), frames::panel, theme::card, 0.8f);
        poster = &AddDungeonPoster(*this, dungeon, {14, posterRim},
                                   {posterWidth, GetCardHeight() - 2 * posterRim});
        padlock = &AddImage(*poster, Center(76, 76), "icons/lock").GetObject();
        AddLabel(*this, {words, Middle(52, -50)}, dungeon.dungeonName, {42, theme::text});
        AddLabel(*this, {words, Middle(38, -3)}, dungeon.task, theme::small);
        reward = &AddLabel(*this, {words, Middle(54, 47)}, "", {40, theme::number});
        unlockText = &AddLabel(*this, {words, Middle(54, 47)}, "", {30, theme::text});
        entries = &AddEntryCounter(*this, {Right(50, 168), Middle(52, -54)});

        enterButton = &AddButton(*this, "Enter", {Right(20, 236), Middle(96, 31)}, theme::buy);
        verb = &AddCaption(*enterButton, "", {Stretch(14, 14), Stretch(8, 16)});
        AddNamedBadge(*enterButton, "Dungeons/" + dungeon.ID);
        enterButton->OnClick.Add(*this, &DungeonPanelGUI::EnterButtonPressed);

        auto& manager = *Singleton<DungeonManager>::get();
        Follow(manager.OnPanelUIRefresh);
        Follow(manager.OnDungeonWatchAd);
        Follow(GetWallet().OnResourcesUpdate);
        Follow(OnDailyReset());
        Follow(OnScreensChanged());  // the player may have chosen another level in the dungeon's window
    }

    void Refresh() override {
        const bool isOpen = Lock().IsOpen();
        poster->SetLit(isOpen);
        padlock->SetActive(!isOpen);
        reward->text = isOpen ? DescribeReward() : "";
        unlockText->text = isOpen ? "" : Lock().ExplainAtLength(panelLockColor);
        entries->Show(dungeon);

        const bool hasKey = DungeonManager::CanEnterDungeonWithKeys(dungeon);
        const bool canEnter = isOpen && DungeonManager::CanEnterDungeon(dungeon);
        enterButton->GetObject().Get<Frame>()->color = !canEnter ? theme::disabled
                                                       : hasKey  ? theme::buy
                                                                 : theme::special;
        verb->text = !isOpen                              ? "<size=50><sprite=icons/lock>"
                     : canEnter && !hasKey && !HasNoAds() ? "Watch"
                                                          : "Enter";
    }

    std::string DescribeReward() const {
        const auto* levels = dynamic_cast<const LevelDungeonSO*>(&dungeon);
        if (!levels) return WithIcon(dungeon.tarselRudoreTypeSprite, "Cards");
        const int level = GetDungeonInstance(dungeon).GetSelectedLevel();
        return WithIcon(dungeon.tarselRudoreTypeSprite, GetLevelReward(*levels, level).ToString());
    }

    void EnterButtonPressed() {
        if (!Lock().IsOpen()) return ShowNotice(Lock().ExplainAtLength(panelLockColor));
        DungeonManager::ShowPopupGUI(dungeon);
    }

    FeatureLock Lock() const { return {dungeon.unlockeableSlotSO}; }

    const DungeonSO& dungeon;
    DungeonPoster* poster = nullptr;
    Object* padlock = nullptr;
    Label *reward = nullptr, *unlockText = nullptr, *verb = nullptr;
    EntryCounter* entries = nullptr;
    Button* enterButton = nullptr;
};

class DungeonSelector : public ISimplePanel {
public:
    // A phone can be folded at any time.
    void Update() override {
        if (cardHeight != GetCardHeight()) AddCards();
    }

private:
    void Build() override {
        Box& page = MakeTabPage(belowSkills);
        AddPlain(page, Fill(), theme::back);
        Frame& well = AddFrame(page, {Stretch(12, 12), Stretch(12, 20)}, frames::panel, theme::panel);
        cards = &AddScrollList(well, Fill(15), cardGap).content;
        AddCards();
    }

    void AddCards() {
        DestroyChildren(*cards);
        cardHeight = GetCardHeight();
        for (const DungeonSO* dungeon : AllAssets<DungeonSO>())
            AddBox(*cards, {Stretch(), Top(0, cardHeight)}, dungeon->ID)
                .GetObject()
                .Add<DungeonPanelGUI>(*dungeon);
    }

    Object* cards = nullptr;
    float cardHeight = 0;
};

const RegisteredWindow<DungeonSelector> dungeonsTab("Dungeons");

}  // namespace

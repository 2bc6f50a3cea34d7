// The DUNGEONS tab: a card for each dungeon, in the place of the statistics.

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

constexpr float cardHeight = 201, cardGap = 6;
constexpr Vec2 posterSize = {276, 177};
constexpr Span words = Stretch(310, 270);

class DungeonPanelGUI : public LiveView {
public:
    explicit DungeonPanelGUI(const DungeonSO& dungeon) : dungeon(dungeon) {}

private:
    void Build() override {
        AddFrame(*this, Fill(), frames::panel, theme::card, 0.8f);
        poster = &AddDungeonPoster(*this, dungeon, {14, 12}, posterSize);
        padlock = &AddImage(*poster, Center(76, 76), "icons/lock").GetObject();
        AddLabel(*this, {words, Top(24, 52)}, dungeon.dungeonName, {42, theme::text});
        AddLabel(*this, {words, Top(78, 38)}, dungeon.task, theme::small);
        reward = &AddLabel(*this, {words, Top(120, 54)}, "", {40, theme::number});
        unlockText = &AddLabel(*this, {words, Top(120, 54)}, "", {30, theme::text});
        entries = &AddEntryCounter(*this, {Right(50, 168), Top(20, 52)});

        enterButton = &AddButton(*this, "Enter", {Right(20, 236), Bottom(22, 96)}, theme::buy);
        verb = &AddCaption(*enterButton, "", {Stretch(14, 14), Stretch(8, 16)});
        AddNamedBadge(*enterButton, "Dungeons/" + dungeon.ID);
        enterButton->OnClick.Add(*this, &DungeonPanelGUI::EnterButtonPressed);

        auto& manager = *Singleton<DungeonManager>::get();
        Follow(manager.OnPanelUIRefresh);
        Follow(manager.OnDungeonWatchAd);
        Follow(GetWallet().OnResourcesUpdate);
        Follow(OnDailyReset());
        Follow(OnScreensChanged());  // the dungeon's window chooses the level
    }

    void Refresh() override {
        const bool isOpen = Lock().IsOpen();
        poster->SetLit(isOpen);
        padlock->SetActive(!isOpen);
        reward->text = isOpen ? DescribeReward() : "";
        unlockText->text = isOpen ? "" : Lock().Explain();
        entries->Show(dungeon);

        const bool hasKey = DungeonManager::CanEnterDungeonWithKeys(dungeon);
        const bool canEnter = isOpen && DungeonManager::CanEnterDungeon(dungeon);
        enterButton->GetObject().Get<Frame>()->color = !canEnter ? theme::disabled
                                                       : hasKey  ? theme::buy
                                                                 : theme::special;
        verb->text = !isOpen ? "<size=50><sprite=icons/lock>" : canEnter && !hasKey ? "Watch" : "Enter";
    }

    std::string DescribeReward() const {
        const auto* levels = dynamic_cast<const LevelDungeonSO*>(&dungeon);
        if (!levels) return WithIcon(dungeon.tarselRudoreTypeSprite, "Cards");
        const int level = GetDungeonInstance(dungeon).GetSelectedLevel();
        return WithIcon(dungeon.tarselRudoreTypeSprite, GetLevelReward(*levels, level).ToString());
    }

    void EnterButtonPressed() {
        if (!Lock().IsOpen()) return ShowNotice(Lock().Explain());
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
    void Build() override {
        Box& page = MakeTabPage(belowSkills);
        AddPlain(page, Fill(), theme::back);
        Frame& well = AddFrame(page, {Stretch(12, 12), Stretch(12, 20)}, frames::panel, theme::panel);
        const ScrollParts list = AddScrollList(well, Fill(15), cardGap);
        for (const DungeonSO* dungeon : AllAssets<DungeonSO>())
            AddBox(list.content, {Stretch(), Top(0, cardHeight)}, dungeon->ID)
                .GetObject()
                .Add<DungeonPanelGUI>(*dungeon);
    }
};

const RegisteredWindow<DungeonSelector> dungeonsTab("Dungeons");

}  // namespace

// The main screen around the fight: who fights, what he owns, where his skills will be, and the six tabs.

#include <fmt/format.h>

#include "battle/campaign/global_level_manager.h"
#include "battle/fight_scene.h"
#include "battle/spawn_manager.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "framework/remote_config_manager.h"
#include "player/unlocking_manager.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/player/unlocking.h"
#include "records/visuals/skins.h"
#include "startup/settings/settings_manager.h"
#include "stats/player_statistics_upgrade_manager.h"
#include "visuals/figure_templates.h"
#include "widgets/canvas_order.h"
#include "widgets/inventory_manager.h"
#include "widgets/resource_displays.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/rewards_manager.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float footHeight = 164;  // the bar with the tabs
constexpr int skillSlots = 6;
// From the middle of the screen to the middle of each; the big skill stands between the third and fourth.
constexpr float skillShifts[skillSlots] = {-449, -307, -165, 165, 307, 449};

struct Tab {
    const char* name;
    const char* icon;
    const char* screen;        // opened by the tab; one that is not there yet keeps it locked
    const char* lock;          // what must be reached first; none where nothing must
    const char* remoteSwitch;  // closes the tab while it is mended; none for those that always run
};
constexpr Tab tabs[] = {
    {"Hero", "icons/helmet", "Hero", "", "CharacterTab"},
    {"Dungeons", "icons/gate", "Dungeons", "", "MetaUITab"},
    {"Ops", "icons/map", "Special Ops", "tab_ops", "SpecialOpsTab"},
    {"Camp", "icons/tent", "Camp", "tab_camp", ""},
    {"Social", "icons/community", "Social", "", "SocialTab"},
    {"Shop", "icons/chest", "Shop", "tab_shop", "ShopTab"},
};

class Landing : public Component {
public:
    void Wake() override {
        AddImage(*this, {Stretch(), Stretch(fightHeight, 0)}, "", theme::back).receivesTouches = true;
        AddImage(*this, {Stretch(), Top(fightHeight, 6)}, "", theme::ink);
        BuildHead();
        BuildPurse();
        BuildSkills();
        BuildFoot();
    }

    void Start() override {
        ShowName();
        ShowFace();
        ShowLocks();
        if (PlayerProfileInstance* profile = GetPlayerProfile()) {
            profile->onNameUpdated.Add(*this, &Landing::ShowName);
        }
        if (auto* campaign = Singleton<GlobalLevelManager>::get()) {
            campaign->OnBossClearedAndStageStarted.Add(*this, &Landing::OpenLocks);
        }
    }

private:
    struct FootTab {
        const Tab* tab;
        Image* icon;
        Label* name;
        Object* padlock;
    };

    // --- Layout ---

    void BuildHead() {
        Button& portrait = AddBareButton(*this, "Profile", At(20, 20, 104, 104));
        face = &AddBox(AddTile(portrait, Fill(), theme::selected, "").frame, Fill(8));
        face->clips = true;
        playerName = &AddLabel(*this, At(138, 30, 190, 44), "", {31, theme::text});
        Button& settings = AddButton(*this, "Settings", {Right(20, 84), Top(22, 84)}, theme::quiet);
        AddImage(settings, {Middle(60), Middle(60, -4)}, "icons/cog");

        settings.GetObject().Add<CommunityBadge>();

        portrait.OnClick.Add(*this, [this] { Open("Profile"); });
        settings.OnClick.Add(*this, [this] { Open("Settings"); });
    }

    void BuildPurse() {
        auto& displays = GetObject().Add<ResourcesRepresentationManager>();
        const CounterParts gold = AddCounter(*this, "More gold", At(24, 826, 330, 58), "icons/coin");
        const CounterParts gems = AddCounter(*this, "More gems", At(376, 826, 290, 58), "icons/gem");
        displays.goldRepresentations = {gold.amount};
        displays.gemsRepresentations = {gems.amount};
        for (const CounterParts* counter : {&gold, &gems}) {
            counter->more.OnClick.Add(*this, [this] { Open("Shop"); });
        }
        Button& bag = AddButton(*this, "Inventory", At(690, 825, 72, 61), theme::quiet);
        AddImage(bag, {Middle(48), Middle(48, -2)}, "icons/bag");
        CreateScreen("Inventory").Get<InventoryManager>()->openInvButton = bag;

        const std::vector<ResourceCounter> counters = {
            {FindAsset<ResourceConfigurationSO>("gold"), &gold.icon.GetObject()},
            {FindAsset<ResourceConfigurationSO>("gems"), &gems.icon.GetObject()}};
        for (const auto& [kind, icon] : counters) {
            auto& rewards = icon->Add<RewardsEnd>();
            rewards._resourceConfiguration = kind;
            rewards._travellerEnd = &icon->Add<SimpleTravelerEnd>();
        }
        Object& receiver = CreateResourcesReceiver(counters);
        SpawnManager::OnCommunicateResources().Add(*receiver.GetInChildren<ResourcesReceiverManager>(),
                                                   &ResourcesReceiverManager::AddResourcesFromWorld);
    }

    // Skills come later; until then their places are locked.
    void BuildSkills() {
        Box& bar = AddBox(*this, {Stretch(), Top(892, 184)}, "Skill bar");
        AddFrame(bar, {Middle(1032), Top(149, 28)}, frames::pill, theme::deepWell, 0.4f);
        for (float shift : skillShifts) {
            Button& slot = AddBareButton(bar, "Skill", {Middle(134, shift), Top(12, 134)});
            AddFrame(slot, Fill(), frames::panel, theme::panel, 0.72f);
            AddImage(slot, Center(56, 56), "icons/lock", theme::mutedText);
            slot.OnClick.Add(*this, &Landing::SayComingSoon);
        }
        Button& plane = AddBareButton(bar, "Air strike", {Middle(184), Top(0, 184)});
        AddFrame(plane, Fill(), frames::disc, theme::ink);
        AddFrame(plane, Fill(6), frames::disc, theme::panel);
        AddImage(plane, Center(110, 110), "icons/plane", theme::mutedText.WithAlpha(0.6f));
        plane.OnClick.Add(*this, &Landing::SayComingSoon);
    }

    void BuildFoot() {
        Frame& bar = AddFrame(*this, {Stretch(), Bottom(0, footHeight)}, frames::flat, theme::bar, 0.01f);
        AddImage(bar, {Stretch(), Top(0, 6)}, "", theme::ink);
        const float part = 1.0f / std::size(tabs);
        for (std::size_t i = 0; i < std::size(tabs); ++i) {
            const Tab& tab = tabs[i];
            const float from = part * static_cast<float>(i);
            Button& button = AddBareButton(bar, tab.name, {{from, 0, from + part, 0}, Stretch(6, 0)});
            Image& icon = AddImage(button, {Middle(96), Top(10, 96)}, tab.icon);
            Label& name = AddCaption(button, tab.name, {Stretch(6, 6), Top(112, 30)}, {26, theme::softText});
            Object& padlock = AddImage(button, {Middle(44, 38), Top(66, 44)}, "icons/lock").GetObject();
            if (i > 0) AddImage(button, {Left(-2, 3), Stretch(24, 30)}, "", theme::back);
            footTabs.push_back({&tab, &icon, &name, &padlock});
            button.OnClick.Add(*this, [this, &tab] { Press(tab); });
        }
    }

    // --- Reactions ---

    void ShowName() {
        if (const PlayerProfileInstance* profile = GetPlayerProfile()) {
            playerName->text = PlainText(profile->GetName());
        }
    }

    void ShowFace() {
        const PlayerGameplayDataInstance* player = GetPlayerData();
        if (!player || !player->currentPlayerCharacter) return;
        AddSoldierPicture(face->GetObject(), *player->currentPlayerCharacter->GetModel()->modularSkinSO,
                          InterfaceFigure::View::Head);
    }

    static bool HasScreen(std::string_view name) {
        return std::ranges::any_of(ListScreens(), [&](const auto* screen) { return screen->name == name; });
    }
    static const UnlockeableSlotSO* FindLock(const Tab& tab) {
        return FindAsset<UnlockeableSlotSO>(tab.lock);
    }
    static bool IsSwitchedOff(const Tab& tab) {
        return *tab.remoteSwitch && !RemoteConfigManager::GetValue(tab.remoteSwitch).AsBool();
    }
    static bool IsLocked(const Tab& tab) {
        const UnlockeableSlotSO* lock = FindLock(tab);
        return IsSwitchedOff(tab) || (lock && !UnlockingManager::CheckIfUnlock(lock->UnlockingSpecification));
    }
    static std::string SayWhatOpens(const Tab& tab) {
        if (IsSwitchedOff(tab)) return "Feature currently under maintenance.";
        const UnlockingSpecification& condition = FindLock(tab)->UnlockingSpecification;
        if (condition.wayToUnlock != UnlockingTypeSO::Level) {
            return UnlockingManager::UnlockingSpecificationToString(condition);
        }
        const GlobalLevelProgression& level = condition.Level;
        return fmt::format("Unlock at <color=#BF9D27>{} {}-{}</color>",
                           level.currentLevelDifficulty->difficultyName, level.currentRound,
                           level.currentStage);
    }

    void OpenLocks() {
        UnlockingManager::CheckAndUpdatePlayerUnlockables();
        if (auto* shop = Singleton<PlayerStatisticsUpgradeManager>::get()) shop->TryToUnlockAllStats();
        ShowLocks();
    }

    void ShowLocks() {
        for (const FootTab& foot : footTabs) {
            const bool isLocked = IsLocked(*foot.tab) || !HasScreen(foot.tab->screen);
            foot.padlock->SetActive(isLocked);
            foot.icon->color = isLocked ? Color::Hex(0x6A70A0, 0.7f) : Color{};
            foot.name->color = isLocked ? theme::mutedText : theme::text;
        }
    }

    void Press(const Tab& tab) {
        if (!IsLocked(tab)) return Open(tab.screen);
        Tell(SayWhatOpens(tab));
    }

    void Open(const std::string& screen) {
        if (HasScreen(screen)) {
            CreateScreen(screen);
        } else {
            SayComingSoon();
        }
    }

    void SayComingSoon() { Tell(""); }  // an empty text stands for it

    void Tell(const std::string& text) {
        if (auto* locks = Singleton<UnlockingManager>::get()) locks->onLockedButtonPressed.Raise(text);
    }

    Label* playerName = nullptr;
    Box* face = nullptr;
    std::vector<FootTab> footTabs;
};

const RegisteredScene landing("Landing", [] {
    CreateCanvas("Landing", canvas_order::mainScreen, [](Object& canvas) { canvas.Add<Landing>(); });
    BuildNotices();
    CreateScreen("Statistics");
});

}  // namespace

// The CAMP tab: a card for each of its places.
#include <fmt/format.h>

#include "engine/interface/window_names.h"
#include "engine/objects/tween.h"
#include "modes/grenade/zombieland_manager.h"
#include "modes/mine/recharge_pickaxes_manager.h"
#include "player/resources_manager.h"
#include "records/player/resource_kinds.h"
#include "upgrades/research/research_manager.h"
#include "widgets/badges.h"
#include "widgets/equal_part.h"
#include "widgets/lock_cover.h"
#include "widgets/main_screen_places.h"
#include "widgets/page_tabs.h"
#include "widgets/simple_panel.h"
#include "widgets/timer_object.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr int columns = 2;
constexpr float statusHeight = 100;

// A place's ID is its title, and also names its button and its badge ("Camp/Mine").
class CampPlaceSO : public Asset {
public:
    std::string screen;  // the window that the place opens
    FeatureLock lock;
    Color color;
    std::string picture, scenery;
    Prefab status;  // builds the status line beside the button

    void Fields(FieldList& fields) override {
        fields("screen", screen);
        fields("lock", lock);
        fields("color", color);
        fields("picture", picture);
        fields("scenery", scenery);
        fields.Optional("status", status);
    }
    void Check(const ContentComplaint& complain) const override {
        CheckWindowName(complain, "screen", screen);
    }
};
const AssetClasses<CampPlaceSO> campClasses;

// --- The status line of each place ---

class StatusLine : public Component {
public:
    explicit StatusLine(std::string (*describe)()) : describe(describe) {}

    void Wake() override { label = &AddLabel(*this, Fill(), "", {34, theme::text}); }
    void Enabled() override { StartRoutine(KeepUp()); }

private:
    Routine KeepUp() {
        while (true) {
            label->text = describe();
            co_await Seconds(0.5f);
        }
    }

    std::string (*describe)();
    Label* label = nullptr;
};

std::string DescribeMine() {
    const auto& pickaxes = *Singleton<RechargePickaxesManager>::get();
    return fmt::format("<sprite=icons/pickaxe> {}/{}", pickaxes.GetAmount(), pickaxes.GetLimit());
}

std::string DescribeResearch() {
    const ResearchInstance* running = ResearchManager::GetRunning();
    if (!running) return "<sprite=icons/ore> " + GetOwned(kinds::ore).ToString();
    const std::int64_t left = ResearchManager::GetGoal(*running) - TarselDateTimeParser::DateTimeUtcNow();
    return left > 0 ? "<sprite=icons/clock> " + FormatCountdown(left) : "<color=#9DF06A>Done!";
}

std::string DescribeWorldBoss() {
    return fmt::format("<sprite=icons/ticket> {} <size=27><color=#C9D2FF><sprite=icons/trophy> {}",
                       GetOwned(kinds::worldBossTickets).ToString(),
                       FormatCountdown(GetNextWeeklyReset() - TarselDateTimeParser::DateTimeUtcNow()));
}

std::string DescribeGrenades() {
    return fmt::format("<sprite=icons/flag> Level {}", GetStoredParabolicLevel());
}

struct Status {
    const char* prefab;
    std::string (*describe)();
};
const Status statuses[] = {{"mine_status", DescribeMine},
                           {"research_status", DescribeResearch},
                           {"world_boss_status", DescribeWorldBoss},
                           {"grenades_status", DescribeGrenades}};

void FurnishStatus(Object& line, const Status& status) { line.Add<StatusLine>(status.describe); }
const RegisteredPrefabs<Status> statusPrefabs(statuses, FurnishStatus);

// --- The tab ---

class MetasUIManager : public ISimplePanel {
    void Build() override {
        Box& page = MakeTabPage(belowSkills);
        AddPlain(page, Fill(), theme::back);
        Box& room =
            AddBox(AddFrame(page, {Stretch(12, 12), Stretch(6, 12)}, frames::panel, theme::well), Fill(12));
        const std::vector<CampPlaceSO*> places = AllAssets<CampPlaceSO>();
        const int rows = (static_cast<int>(places.size()) + columns - 1) / columns;
        for (int i = 0; i < std::ssize(places); ++i) {
            AddPlace(room,
                     {EqualPart(i % columns, columns, theme::gap), EqualPart(i / columns, rows, theme::gap)},
                     *places[i]);
        }
    }

    void AddPlace(Parent room, const Place& where, const CampPlaceSO& place) {
        Button& card = AddBareButton(room, place.ID, where);
        AddFrame(card, Fill(), frames::panel, theme::card);
        Frame& banner = AddFrame(card, {Stretch(12, 12), Stretch(12, statusHeight + 6)}, frames::panel,
                                 place.color, 0.7f);
        Box& view = AddBox(banner, Fill(7));
        view.clips = true;
        auto& scenery = AddBox(view, {Stretch(), Bottom(0, 170)}).GetObject().Add<Pattern>();
        scenery.picture = place.scenery;
        scenery.tileSize = {480, 170};
        Object& emblem = AddImage(view, {Right(10, 340), Stretch(4, 0)}, place.picture).GetObject();
        emblem.angle = -1.5f;
        tween::Rotate(emblem, 1.5f, 1.7f).SetEase(Ease::InOutSine).Yoyo();

        place.status.Furnish(
            AddBox(card, {Stretch(26, 216), Bottom(14, statusHeight - 16)}, "Status").GetObject());
        AddCaption(AddFrame(card, {Right(16, 192), Bottom(16, 82)}, frames::button, theme::buy, 0.85f),
                   "Open");
        AddNamedBadge(card, "Camp/" + place.ID);
        AddLockCover(card, place.lock, LockCover::Look::Panel);
        // Drawn over the lock, so that the player can see what is locked.
        AddLabel(card, {Stretch(32, 32), Top(26, 50)}, place.ID, {40, theme::text});
        card.OnClick.Add(*this, [&place] {
            place.lock.IsOpen() ? OpenScreen(place.screen)
                                : ShowNotice(place.lock.ExplainAtLength(panelLockColor));
        });
    }
};

const RegisteredWindow<MetasUIManager> camp("Camp");

}  // namespace

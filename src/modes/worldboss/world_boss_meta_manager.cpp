#include "modes/worldboss/world_boss_meta_manager.h"

#include "modes/worldboss/world_boss_manager.h"
#include "modes/worldboss/world_boss_prizes.h"
#include "player/broken_tries.h"
#include "player/feature_lock.h"
#include "records/player/resource_kinds.h"
#include "startup/scenes/game_modes.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float badgeSeconds = 1;

FeatureLock Lock() { return {GetWorldBoss().worldbossUnlock}; }

class WorldBossMetaManager : public Component {
public:
    void Start() override {
        ReturnForBrokenTry(kinds::worldBossTickets);
        StartRoutine(WatchTickets());
        StartRoutine(CatchUpOnWorldBossPrizes());
    }

private:
    static Routine WatchTickets() {
        while (true) {
            SetBadge("Camp/World Boss", Lock().IsOpen() && WorldBossManager::CountTickets() > 0);
            co_await Seconds(badgeSeconds);
        }
    }
};

// The rest of the game opens the world boss by name, like a window. This window is empty and only starts the
// mode.
class WorldBossDoor : public ISimplePanel {
    void Opened() override {
        if (Lock().IsOpen()) return ChangeGameMode(GetWorldBoss().worldbossGameMode);
        ShowNotice(Lock().ExplainAtLength(panelLockColor));
        HidePanel();
    }
};

const RegisteredWindow<WorldBossDoor> door("World Boss");

}  // namespace

void BuildWorldBossEntry() { Create("World boss entry", nullptr).Add<WorldBossMetaManager>(); }

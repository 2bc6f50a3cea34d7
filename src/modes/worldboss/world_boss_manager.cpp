#include "modes/worldboss/world_boss_manager.h"

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "engine/clock.h"
#include "engine/drawing/camera_rig.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/canvas.h"
#include "engine/objects/scenes.h"
#include "framework/remote_config_manager.h"
#include "modes/worldboss/world_boss_prizes.h"
#include "modes/worldboss/world_boss_screens.h"
#include "player/broken_tries.h"
#include "player/resources_manager.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "startup/saving/persistency_manager.h"
#include "startup/scenes/game_modes.h"
#include "startup/server/server_error_manager.h"
#include "stats/rankable_variables_manager.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float secondsToFight = 1.5f, moveSeconds = 1.1f, secondsToResult = 1.5f;

// Where the camera looks, in world units, and how many screen units one world unit takes up. On the party
// screen, `choosingHeight` is in the middle of the gap that shows the field.
constexpr float choosingHeight = 2.9f, choosingScale = 70;
constexpr Vec2 fightingMiddle = {-0.45f, 1.4f};
constexpr float fightingScale = 86;
constexpr Vec3 bossPlace = {3.6f, -0.3f};
constexpr float fieldWidth = 24;

const Sound fightClip("boss_banner");

float FindChoosingOffset() {
    return choosingHeight - (GetScreenSize().y / 2 - partyGapMiddle) / choosingScale;
}

// Continues the sky and the ground above and below their drawings, for tall phones.
class Beyond : public Visual {
    void Draw(Painter& painter) override {
        painter.Fill({{-40, 0}, {80, 40}}, Color::Hex(0x1E1848));
        painter.Fill({{-40, -40}, {80, 40}}, Color::Hex(0x40326A));
    }
};

}  // namespace

void BuildWorldBoss() {
    auto& manager = Create("World boss manager", nullptr).Add<WorldBossManager>();
    BuildPartyScreen(manager);
    BuildFightScreen(manager);
}

// --- Choosing the party ---

void WorldBossManager::Wake() {
    for (const auto& hero : GetPlayerData()->charactersList) {
        if (hero->IsUnlocked) party.roster.push_back(hero);
    }
    party.ConfigurePlatforms(RemoteConfigManager::GetValue(platformsKey).text, GetWorldBoss().places);
}

void WorldBossManager::Start() {
    BuildField();
    OnBeforeUnload().Add(*this, &WorldBossManager::BreakOff);
    if (auto* errors = Singleton<ServerErrorManager>::get())
        errors->OnStuck.Add(*this, &WorldBossManager::BreakOff);
    ChangeMusic(GetWorldBoss().bossMusic);
}

void WorldBossManager::BuildField() {
    Object& field = GetObject();
    field.Add<Beyond>().order = draw_order::sky - 1;
    for (const float side : {-1.0f, 0.0f, 1.0f}) {  // an unfolded phone is wider than the drawing
        Object& part = Create("Part", &field);
        part.position.x = side * fieldWidth;
        if (side != 0) part.scale.x = -1;
        part.Add<Sprite>("places/crater/sky").order = draw_order::sky;
        part.Add<Sprite>("places/crater/ground").order = draw_order::ground;
    }
    airAttack = field.Add<WorldBossAirAttack>();

    boss = AddPoint(field, "Giant", bossPlace).Add<WorldBossEnemy>();
    boss->SetEnemyWorldBoss(GetWorldBoss());
    boss->OnWorldBossUnitNotTarget.Add(*this, [this] { StartRoutine(GetRewards()); });
    for (const WorldBossCharacterPlatformSlot& slot : party.slots) {
        platforms.push_back(&Create("Platform", &field).Add<WorldBossCharacterPlatform>(slot));
        party.OnChanged.Add(*platforms.back(), &WorldBossCharacterPlatform::Refresh);
    }

    Create("Camera rig", &field, [this](Object& rig) {
        camera = &rig.Add<CameraRig>();
        camera->followed = GetObject();
        camera->screenUnits = choosingScale;
        camera->offset.y = FindChoosingOffset();
    });
}

// A phone can be folded at any time.
void WorldBossManager::Update() {
    if (stage == Stage::Choosing) camera->offset.y = FindChoosingOffset();
}

int WorldBossManager::CountTickets() { return GetOwned(kinds::worldBossTickets).amountInteger; }

void WorldBossManager::SetStage(Stage next) {
    stage = next;
    OnStageChanged.Raise();
}

// --- The fight ---

void WorldBossManager::StartFight() {
    if (stage != Stage::Choosing || isExitWanted || !MaySpend()) return;
    if (party.CheckNumberCharactersOnPlatforms() == 0 || CountTickets() <= 0) return;
    SubstractResources({kinds::worldBossTickets, 1});
    ForceSaveAll();
    SetStage(Stage::Fighting);
    StartRoutine(StartWorldBossSequence());
}

Routine WorldBossManager::StartWorldBossSequence() {
    PlayOneShotUI(fightClip);
    tween::To(*camera, camera->offset.x, fightingMiddle.x, moveSeconds).SetEase(Ease::OutCubic);
    tween::To(*camera, camera->offset.y, fightingMiddle.y, moveSeconds).SetEase(Ease::OutCubic);
    tween::To(*camera, camera->screenUnits, fightingScale, moveSeconds).SetEase(Ease::OutCubic);
    for (WorldBossCharacterPlatform* platform : platforms) platform->MoveToBattle(moveSeconds);
    co_await Seconds(secondsToFight);

    std::vector<Ref<BattleUnitController>> members;
    for (const WorldBossCharacterPlatform* platform : platforms) {
        if (!platform->member) continue;
        platform->member->StartAttack(*boss);
        members.push_back(*platform->member);
    }
    boss->StartFight(members);
    airAttack->SliderAirAttackRefill();
}

// The air strike is as strong as the whole party, including the heroes who have died.
void WorldBossManager::CallAirAttack() {
    if (stage != Stage::Fighting) return;
    IdleNumber damage;
    for (const WorldBossCharacterPlatform* platform : platforms) {
        if (platform->member) damage = damage + platform->member->atkInstance.RealValue;
    }
    airAttack->ExecuteSkill(*boss, damage);
}

// If the game must restart during the fight, because there was no connection or the player was away for a
// long time, he gets the ticket back.
void WorldBossManager::BreakOff() {
    if (stage == Stage::Fighting && !isExitWanted) OweForBrokenTry({kinds::worldBossTickets, 1});
}

// --- The result ---

Routine WorldBossManager::GetRewards() {
    if (isExitWanted || IsBeginningAnew()) co_return;
    const double resultAt = Now().realTime + secondsToResult;
    SetStage(Stage::Paying);
    RankableVariablesManager::AddWorldBossScore(CountTrophies(boss->timesDefeated));
    RankableVariablesManager::SetWorldBossRecordDmg(boss->totalDamageTaken);
    OweWorldBossPrize();
    ForceSaveAll();  // saves the score without waiting for the server

    co_await PayWorldBossPrize([this](const ResourceAmount& paid) { prize = paid; });
    co_await Until([this, resultAt] { return isExitWanted || Now().realTime >= resultAt; });
    SetStage(Stage::Paid);
    OpenScreen("Boss result");
}

void WorldBossManager::Exit() {
    isExitWanted = true;
    if (stage != Stage::Paying) ChangeGameModeToDefault();
}

#include "onboarding/story/chatter.h"

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "battle/map/dynamic_map_action.h"
#include "battle/spawn_manager.h"
#include "battle/units/ally_controller.h"
#include "battle/units/enemy_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/content/named_asset.h"
#include "engine/drawing/camera.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "framework/game_speed.h"
#include "records/characters/alternative_cast.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "widgets/canvas_order.h"

const AssetClasses<BubbleTextConfigSO> chatterClasses;

void BubbleTextConfigSO::Fields(FieldList& fields) { fields("textListToSpawn", textListToSpawn); }

void BubbleTextConfigSO::Check(const ContentComplaint& complain) const {
    if (textListToSpawn.size() < 2) complain("textListToSpawn needs at least two lines");
}

namespace {

constexpr Vec2 bubbleSize = {330, 104};
constexpr float tipHeight = 22;
constexpr Vec3 aboveHead = {0.3f, 3.3f, 0};
constexpr float lean = 45;  // moves the words outwards, as a boss's health bar is in the middle
constexpr float fadeSeconds = 0.15f, growSeconds = 0.3f;
constexpr int linesInHundredKills = 15;
constexpr float nearestTalker = 2;  // world units from the soldier

const NamedAsset<BubbleTextConfigSO> grannyLines("granny"), soldierLines("soldier"),
    soldierLinesBeforeTheGate("soldier_before_the_gate"), zombieLines("zombies");

bool IsGrannyFighting() {
    return GetPlayerData()->currentPlayerCharacter->GetModel() ==
           ModularGrannyEnabler::GetGrannyCharacterUnit();
}

// While a boss is there, zombies are silent, so that no bubble of theirs covers his health bar.
bool IsBossThere() {
    return std::ranges::any_of(Singleton<SpawnManager>::get()->currentSpawnedEnemies, [](const auto& unit) {
        const auto* enemy = dynamic_cast<const EnemyController*>(unit.Get());
        return enemy && enemy->enemyModelSO->IsBoss;
    });
}

// While the campaign is closed, there are no zombies for the soldier to taunt.
const BubbleTextConfigSO& GetSoldierLines() {
    const auto* gate = Singleton<LandingGameplayLimiterManager>::get();
    return gate && !gate->IsLandingUnlocked ? *soldierLinesBeforeTheGate : *soldierLines;
}

template <class Bubble>
Bubble& AddBubble(Object& canvas, const char* name) {
    return AddBox(canvas, Center(0, 0), name).GetObject().Add<Bubble>();
}

}  // namespace

DialoguesManager& BuildChatter() {
    Object& chatter = CreateCanvas("Chatter", canvas_order::fightCover, [](Object& canvas) {
        canvas.Add<Group>().blocksTouches = false;
        canvas.Add<BubbleTextManager>().playerBubbleText = AddBubble<BubbleTextUnit>(canvas, "Granny");
        auto& dialogues = canvas.Add<DialoguesManager>();
        dialogues.playerCanvas = AddBubble<SpeechBubble>(canvas, "Soldier");
        dialogues.enemyCanvas = AddBubble<SpeechBubble>(canvas, "Zombie");
    });
    return *chatter.Get<DialoguesManager>();
}

// --- The bubble ---

void SpeechBubble::Wake() {
    bubble = &AddBox(*this, Center(0, 0), "Bubble");
    bubble->alpha = 0;
    bubble->shown = false;
    Frame& frame = AddFrame(*bubble, {}, frames::pill, theme::text, 0.8f);
    words = frame.GetObject().Get<Box>();
    AddImage(*bubble, {Middle(1200), Middle(1200, -28)}, "first_battle/bubble_tip");
    text = &AddLabel(frame, {Stretch(22, 22), Stretch(12, 12)}, "", {32, theme::ink, Font::Normal, 0},
                     Align::Center);
    text->wraps = true;
}

void SpeechBubble::Open(BattleUnitController& newSpeaker) {
    speaker = newSpeaker;
    isOpen = bubble->shown = true;
    Write("");
    tween::Kill(*bubble);
    bubble->zoom = 0;
    tween::To(*bubble, &Box::alpha, 1.0f, fadeSeconds);
    tween::To(*bubble, &Box::zoom, 1.0f, growSeconds).SetEase(Ease::OutBack);
    Update();
}

void SpeechBubble::WriteAnyOf(std::vector<std::string> lines) {
    const auto last = std::ranges::find(lines, lastDrawn);
    if (last != lines.end() && lines.size() > 1) lines.erase(last);
    lastDrawn = RandomItem(lines);
    Write(lastDrawn);
}

void SpeechBubble::Close() {
    isOpen = false;
    tween::Kill(*bubble);
    tween::To(*bubble, &Box::alpha, 0.0f, fadeSeconds);
    tween::To(*bubble, &Box::zoom, 0.0f, growSeconds).OnComplete([this] { bubble->shown = false; });
}

void SpeechBubble::Update() {
    if (!isOpen) return;
    if (!speaker || speaker->healthInstance.CurrentValue <= IdleNumber() || IsRunningToNextStage())
        return Close();
    const Vec2 screen = GetScreenSize();
    const Vec2 buttons = Find<Camera>()->covered;
    Vec3 head = FindOnScreen(speaker->GetObject().GetWorldPosition() + aboveHead);
    head.y = std::max(head.y, buttons.y + bubbleSize.y + tipHeight);
    GetObject().position = {head.x - screen.x / 2, head.y - screen.y / 2};
    const float margin = buttons.x + bubbleSize.x / 2;
    const float middle =
        std::clamp(head.x + (head.x < screen.x / 2 ? -lean : lean), margin, screen.x - margin);
    words->SetPlace(
        {Middle(bubbleSize.x, middle - head.x), Middle(bubbleSize.y, -bubbleSize.y / 2 - tipHeight)});
}

// --- The grandmother ---

void BubbleTextUnit::ShowBubbleText(Line line) {
    if (line == Line::AboutTheGun) HideBubbleText();
    if (!IsShowing()) speaking = StartRoutine(Speak(line));
}

void BubbleTextUnit::HideBubbleText() {
    speaking.Stop();
    Close();
}

Routine BubbleTextUnit::Speak(Line line) {
    co_await Frames(1);
    Open(*PlayerBattleManager::GetSoldier());
    co_await Seconds(0.2f);
    const std::vector<std::string>& lines = grannyLines->textListToSpawn;
    if (line == Line::AboutTheGun) {
        Write(lines.front());
    } else {
        WriteAnyOf({lines.begin() + 1, lines.end()});
    }
    co_await Seconds(3);
    Close();
}

void BubbleTextManager::Start() {
    using enum BubbleTextUnit::Line;
    SpawnManager& spawner = *Singleton<SpawnManager>::get();
    spawner.OnWaveZombieKilled.Add(*this, [this] { CheckForBubbleSpawn(Any); });
    spawner.OnFirstGunTaken.Add(*this, [this] { CheckForBubbleSpawn(AboutTheGun); });
}

void BubbleTextManager::CheckForBubbleSpawn(BubbleTextUnit::Line line) {
    if (!IsGrannyFighting()) return;
    if (line == BubbleTextUnit::Line::AboutTheGun || RandomInt(0, 100) < linesInHundredKills) {
        playerBubbleText->ShowBubbleText(line);
    }
}

// --- Chatter ---

void DialoguesManager::StartDialogues() {
    StopAllRoutines();
    const float wait = DrawWait();
    StartRoutine(LetEnemiesTalk(wait));
    StartRoutine(LetSoldierTalk(wait));
}

void DialoguesManager::StopDialogues() {
    StopAllRoutines();
    HidePlayerText();
    HideEnemyText();
}

float DialoguesManager::DrawWait() const { return RandomFloat(minWaitTime, maxWaitTime); }

Routine DialoguesManager::LetEnemiesTalk(float wait) {
    while (true) {
        co_await Seconds(wait);
        const SpawnManager& spawner = *Singleton<SpawnManager>::get();
        const int count = spawner.GiveAvailableEnemiesCountToAttack();
        if (count == 0 || IsBossThere()) continue;
        BattleUnitController& enemy = *spawner.currentSpawnedEnemies[RandomInt(0, count)];
        const Vec3 apart = enemy.GetObject().GetWorldPosition() -
                           PlayerBattleManager::GetSoldier()->GetObject().GetWorldPosition();
        if (apart.Flat().Length() > nearestTalker && IsGameRunning()) {
            enemyCanvas->Open(enemy);
            enemyCanvas->WriteAnyOf(zombieLines->textListToSpawn);
        }
        co_await Seconds(dialogueDuration);
        HideEnemyText();
        wait = DrawWait();
    }
}

Routine DialoguesManager::LetSoldierTalk(float wait) {
    while (true) {
        co_await Seconds(wait);
        // The soldier is silent while the fight is stopped. The grandmother has her own bubble.
        AllyController* soldier = PlayerBattleManager::GetSoldier();
        if (soldier && IsGameRunning() && !IsGrannyFighting()) {
            playerCanvas->Open(*soldier);
            playerCanvas->WriteAnyOf(GetSoldierLines().textListToSpawn);
        }
        co_await Seconds(dialogueDuration);
        HidePlayerText();
        wait = DrawWait();
    }
}

/*
 * Plays a zombie's animations. Track 0 carries the body's states, started through PlayNow, and a
 * second track carries the wince, so a hit doesn't interrupt the walk. SetSkeleton has to come
 * first, because the states need a bound skeleton. IsRunning, IsAfterAttack and IsAfterStumble
 * decide whether an unforced Idle or Run may replace what is playing, and IsDead blocks both until
 * SetSkeleton clears it.
 */
#include "visuals/enemy_animation_executor.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/random.h"
#include "framework/game_speed.h"
#include "records/visuals/figure_animations.h"
#include "visuals/enemy_skin_setup_executor.h"
#include "visuals/unit_avatar.h"

namespace {

constexpr float mixTime = 0.2f;         // seconds from one state to the next
constexpr float stumbleMixTime = 0.1f;  // seconds
constexpr float walkingPace = 1.2f;     // the walking speed that the animation was drawn for
constexpr int winceTrack = 1;
constexpr int eyeFadeStep = 4;  // how much darker the eyes get at each step, out of 255
constexpr float eyeFadeSeconds = 0.025f;

}  // namespace

void EnemyAnimationExecutor::SetAvatar(UnitAvatar& newAvatar) { avatar = newAvatar; }

void EnemyAnimationExecutor::SetSkeleton(Figure& skeleton, ModularZombieSkinSO* skin,
                                         ModularZombieAnimationSO* animations,
                                         const std::vector<int>& colorIndex, FollowGameSpeed follow,
                                         SwitchesFigureOn newSwitchesFigureOn) {
    switchesFigureOn = newSwitchesFigureOn;
    useTarselTimeScale = follow == FollowGameSpeed::Yes;
    skeletonAnimation = skeleton;
    modularSkinSO = skin;
    modularZombieAnimationSO = animations;
    // Looked up once and kept for later skeletons. Without this component or without a skin, the
    // figure is bound but not dressed.
    if (!enemySkinSetupExecutor) enemySkinSetupExecutor = GetObject().Get<EnemySkinSetupExecutor>();
    if (enemySkinSetupExecutor && skin) {
        enemySkinSetupExecutor->SetSkeleton(skeleton);
        enemySkinSetupExecutor->Dress(*skin, colorIndex);
    }
    // Lets a figure that has died be used again.
    IsDead = false;
}

void EnemyAnimationExecutor::PlayAny(const std::vector<std::string>& names, int forcedIndex, Play play,
                                     float mix) {
    if (names.empty()) return;
    const int count = static_cast<int>(names.size());
    const int any = RandomInt(0, count);
    // An index outside the list means a random choice. With three names, 1 plays the second one,
    // while -1 or 3 leaves it to chance.
    PlayNow(names[forcedIndex >= 0 && forcedIndex < count ? forcedIndex : any], play, mix);
    if (switchesFigureOn == SwitchesFigureOn::Yes && avatar) {  // show the new pose in this frame
        avatar->SkeletonAnimation()->SetEnabled(true);
        skeletonAnimation->Advance(Now().frameSeconds);
        skeletonAnimation->ApplyPose();
    }
    // The new entry knows nothing of the speed set on the one before it, so it is set again.
    if (Singleton<TarselTimeScaleManager>::get()) SetupTimeScale();
}

void EnemyAnimationExecutor::PlayNow(const std::string& name, Play play, float mix) {
    // Each call replaces TrackEntry, so speed and start time have to be set after it, not before.
    TrackEntry = skeletonAnimation->tracks.Set(0, name, play);
    TrackEntry->mixDuration = mix;
}

void EnemyAnimationExecutor::Idle(Force force, int forcedIndex) {
    if (IsDead || !IsBound()) return;
    // Unforced, this goes on only if the zombie was running or its attack has played to the end.
    // Otherwise repeated calls would restart the idle animation.
    if (force == Force::No && !IsRunning && !(IsAfterAttack && IsEntryComplete())) return;
    PlayAny(modularZombieAnimationSO->idleAnimationList, forcedIndex, Play::Looped, mixTime);
    IsRunning = false;
    IsAfterAttack = false;
}

void EnemyAnimationExecutor::Run(Force force, int forcedIndex) {
    if (IsDead || !IsBound()) return;
    // A running zombie keeps its walk animation. The exception is a finished stumble, which has
    // taken the walk's place on the track.
    if (force == Force::No && IsRunning && !(IsAfterStumble && IsEntryComplete())) return;
    PlayAny(modularZombieAnimationSO->walkAnimationList, forcedIndex, Play::Looped, mixTime);
    IsRunning = true;
    IsAfterStumble = false;
}

void EnemyAnimationExecutor::Attack(int forcedIndex, Play play) {
    if (!IsBound()) return;
    PlayAny(modularZombieAnimationSO->attackAnimationList, forcedIndex, play, mixTime);
    // Lets an unforced Idle take over once the attack is complete.
    IsAfterAttack = true;
}

void EnemyAnimationExecutor::Death(int forcedIndex, Play play) {
    // Set before the check below, so the death counts even without a skeleton.
    IsDead = true;
    if (!IsBound()) return;
    // The wince has a track of its own, so the death animation would not replace it.
    wince.Stop();
    skeletonAnimation->tracks.Clear(winceTrack);
    PlayAny(modularZombieAnimationSO->deathAnimationList, forcedIndex, play,
            skeletonAnimation->GetModel().mix);
}

void EnemyAnimationExecutor::ShowOff(Play play) {
    if (!IsBound() || !modularZombieAnimationSO->HasShowOff) return Idle(Force::Yes);
    PlayNow(modularZombieAnimationSO->showOffAnimation, play, mixTime);
    TrackEntry->timeScale = GetTarselTimeScale();
}

void EnemyAnimationExecutor::StartShowOffSequence(float delay) {
    // Otherwise a second call would leave two loops running that fight over the same track.
    StopShowOffSequence();
    showOffRoutine = StartRoutine(RepeatShowOff(delay));
}

// Has no end of its own, so it goes on until the routine is stopped.
Routine EnemyAnimationExecutor::RepeatShowOff(float delay) {
    while (true) {
        ShowOff(Play::Once);
        co_await Until([this] { return IsEntryComplete(); });
        Idle(Force::Yes);
        co_await Seconds(delay);
    }
}

void EnemyAnimationExecutor::StopShowOffSequence() { showOffRoutine.Stop(); }

void EnemyAnimationExecutor::Stumble() {
    if (IsDead || !IsRunning || !IsBound() || !modularZombieAnimationSO->HasStumblingEvent) return;
    PlayNow("ANIM_Z_StumblingEvent", Play::Once, stumbleMixTime);
    // IsRunning stays true during the stumble, so this flag is what allows Run to start the walk
    // again afterwards.
    IsAfterStumble = true;
    TrackEntry->timeScale = GetTarselTimeScale();
}

void EnemyAnimationExecutor::Wince() {
    if (IsDead || !IsBound()) return;
    // An older routine would clear the track when it finished and cut the new wince short.
    wince.Stop();
    wince = StartRoutine(PlayWince());
}

Routine EnemyAnimationExecutor::PlayWince() {
    const TrackHandle entry = skeletonAnimation->tracks.Set(winceTrack, "ANIM_Z_Wince", Play::Once);
    // Starts at once, without blending in.
    entry->mixDuration = 0;
    co_await Until([entry] { return entry->IsComplete(); });
    skeletonAnimation->tracks.Clear(winceTrack);
}

void EnemyAnimationExecutor::FadeEyes() { StartRoutine(DarkenEyes()); }

Routine EnemyAnimationExecutor::DarkenEyes() {
    // The eyes darken in 64 steps, from 255 down to 3, which takes about 1.6 battle seconds. The
    // skeleton is checked at each step, since it may be gone after a wait.
    for (int light = 255; light > 0 && skeletonAnimation; light -= eyeFadeStep) {
        for (const char* slot : {"Head_Eyes", "HeadL_Eyes", "HeadR_Eyes"}) {
            // Not every model has all three slots, so a missing one is skipped.
            if (skeletonAnimation->GetModel().FindSlot(slot) < 0) continue;
            Color color = skeletonAnimation->GetSlotColor(slot);
            // The last step would take 3 to -1, which would wrap to 255 in a byte, so max stops it
            // at 0.
            for (std::uint8_t* channel : {&color.r, &color.g, &color.b}) {
                *channel = static_cast<std::uint8_t>(std::max(0, *channel - eyeFadeStep));
            }
            skeletonAnimation->SetSlotColor(slot, color);
        }
        co_await Seconds(BattleSeconds(eyeFadeSeconds));
    }
}

void EnemyAnimationExecutor::SetTrackStartRandomRange(float startRange, float endRange) {
    if (avatar && TrackEntry) TrackEntry->trackTime = RandomFloat(startRange, endRange);
}

// A forced speed is used as it is. Otherwise the time scale manager decides if there is one, and
// without it only a running zombie is adjusted: a speed of 2.4 plays the walk at 2.4 / 1.2 = 2
// times its pace.
void EnemyAnimationExecutor::SetAnimSpeed(float speed, Force force) {
    if (IsDead || !TrackEntry) return;
    if (force == Force::Yes) {
        TrackEntry->timeScale = speed;
    } else if (Singleton<TarselTimeScaleManager>::get()) {
        SetupTimeScale();
    } else if (IsRunning) {
        TrackEntry->timeScale = speed / walkingPace;
    }
}

void EnemyAnimationExecutor::SetupTimeScale() {
    // Figures that don't follow the game speed are put back to normal speed.
    if (TrackEntry) TrackEntry->timeScale = useTarselTimeScale ? GetTarselTimeScale() : 1;
}

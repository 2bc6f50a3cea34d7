#include "liveops/doublespeed/time_acceleration_manager.h"

#include <algorithm>
#include <cmath>

#include "ads/ads_manager.h"
#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "framework/game_speed.h"
#include "framework/remote_config_manager.h"
#include "records/liveops/double_speed.h"
#include "records/onboarding/lessons.h"
#include "records/player/unlocking.h"
#include "records/shared.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

namespace {

constexpr const char* lessonId = "SpeedX2";
const NamedAsset<UnlockeableSlotSO> unlockableX2Speed("double_speed");

TimeAccelerationInstance& Record() { return Shared<TimeAccelerationInstance>(); }
const TimeAccelerationModelSO& Model() { return Shared<TimeAccelerationModelSO>(); }

}  // namespace

void TimeAccelerationManager::Start() {
    if (auto* saves = PersistencyManager::get()) {
        saves->OnAllDataLoaded.Add(*this, &TimeAccelerationManager::GoOnAfterLoad);
    }
    if (auto* client = ClientServerConnection::get()) {
        client->OnAccountDeleted.Add(*this, &TimeAccelerationManager::StopAccelerating);
    }
}

void TimeAccelerationManager::GoOnAfterLoad() {
    TimeAccelerationInstance& speed = Record();
    speed.remainingUses = std::clamp(speed.remainingUses, 0, TimeAccelerationInstance::usesPerDay);
    const bool goesOn = speed.timeAccelerating && RemoteConfigManager::GetValue("SpeedX2").AsBool();
    if (goesOn || speed.permanentAcceleration) return AccelerateTime(speed.timePassed);
    StopAccelerating();  // the save before this one may have left it running
}

void TimeAccelerationManager::RequestUse() {
    if (IsAccelerating()) return;
    if (IsLessonOfferingIt()) return AccelerateTime(0);
    if (Record().remainingUses <= 0) return;
    WatchVideo(*this, {"SpeedX2_Ad", "ADS:SPEEDX2"}, [this] {
        // An earlier video's late reward may already have started double speed. This video then costs no use.
        if (!IsAccelerating()) Record().SubstractUsage();
        AccelerateTime(0);
        ForceSaveAll();
    });
}

void TimeAccelerationManager::AccelerateTime(float timePassed) {
    Record().timeAccelerating = true;
    Record().timePassed = std::clamp(timePassed, 0.0f, Model().time);
    startedAt = Now().gameTime - Record().timePassed;
    isCounting = true;
    SetGameSpeed();
}

void TimeAccelerationManager::ActivateAutoAcceleration() {
    Record().permanentAcceleration = true;
    Record().ResetRemainingUses();
    AccelerateTime(0);
}

void TimeAccelerationManager::Update() {
    if (!isCounting || Record().permanentAcceleration) return;
    const double seconds = Now().gameTime - startedAt;
    // Counts each second as soon as it begins, so that players gain no time by restarting the game.
    Record().timePassed = std::min(static_cast<float>(std::floor(seconds)) + 1, Model().time);
    if (seconds >= Model().time) StopAccelerating();
}

void TimeAccelerationManager::StopAccelerating() {
    if (Record().permanentAcceleration) return;
    Record().timeAccelerating = isCounting = false;
    SetGameSpeed();
}

void TimeAccelerationManager::SetGameSpeed() {
    auto* speed = Singleton<TarselTimeScaleManager>::get();
    if (speed)
        speed->SetTarselTimeScale(IsAccelerating() ? Model().newTimeScaleValue
                                                   : Model().normalTimeScaleValue);
}

FeatureLock TimeAccelerationManager::GetLock() { return {unlockableX2Speed, "SpeedX2"}; }

bool TimeAccelerationManager::IsAccelerating() { return Record().timeAccelerating; }

bool TimeAccelerationManager::IsLessonOfferingIt() {
    const FunelUnitSO* lesson = GetLessonState().currentFunelModel;
    return IsLessonRunning() && lesson && lesson->ID == lessonId;
}

int TimeAccelerationManager::GetSecondsLeft() { return static_cast<int>(Model().time - Record().timePassed); }

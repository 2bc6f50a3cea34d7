#include "engine/frame.h"

#include <map>
#include <vector>

#include "engine/clock.h"
#include "engine/objects/routine.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "engine/objects/world.h"
#include "platform/files.h"
#include "platform/finished_work.h"
#include "platform/preferences.h"

namespace {

std::map<FramePhase, std::vector<std::function<void()>>>& Turns() {
    static auto& turns = *new std::map<FramePhase, std::vector<std::function<void()>>>;
    return turns;
}

void TakeTurns(FramePhase phase) {
    for (const auto& turn : Turns()[phase]) turn();
}

}  // namespace

void AddToFrame(FramePhase phase, std::function<void()> turn) { Turns()[phase].push_back(std::move(turn)); }

void StepFrame(float gameSeconds, float realSeconds) {
    AdvanceClock(gameSeconds, realSeconds);

    TakeTurns(FramePhase::Input);

    FinishWork(Now().realTime);
    TakeTurns(FramePhase::FinishedWork);
    FinishSceneWork();

    TheWorld().StepPhysics();
    TakeTurns(FramePhase::Physics);

    TheWorld().StartPending();
    TakeTurns(FramePhase::Start);

    TheWorld().Update();
    TakeTurns(FramePhase::Update);

    ResumeRoutines();
    TakeTurns(FramePhase::Routines);

    UpdateTweens();
    TakeTurns(FramePhase::Tweens);

    TakeTurns(FramePhase::Figures);
    TakeTurns(FramePhase::Draw);

    ResumeEndOfFrameRoutines();
    TakeTurns(FramePhase::EndOfFrame);
    preferences::Flush();
    TheWorld().FreeDestroyed();
}

namespace {

void Tell(void (Component::*notice)(bool), bool value) {
    VisitComponents([=](Component& component) {
        (component.*notice)(value);
        return true;
    });
}

}  // namespace

void LeaveApp() {
    Tell(&Component::Focused, false);
    Tell(&Component::Paused, true);
    preferences::Flush();
    FinishWriting();
}

void ReturnToApp() {
    Tell(&Component::Paused, false);
    Tell(&Component::Focused, true);
}

#include "engine/frame.h"

#include "engine/clock.h"
#include "engine/drawing/particle_system.h"
#include "engine/figures/world_figure.h"
#include "engine/interface/touch.h"
#include "engine/objects/collider.h"
#include "engine/objects/routine.h"
#include "engine/objects/scenes.h"
#include "engine/objects/tween.h"
#include "engine/objects/world.h"
#include "platform/files.h"
#include "platform/finished_work.h"
#include "platform/preferences.h"

namespace {

// Calls this method on every active component.
void Tell(void (Component::*notice)(bool), bool value) {
    for (Component* component : FindAll<Component>()) {
        if (component->IsAlive() && component->IsActive()) (component->*notice)(value);
    }
}

}  // namespace

void StepFrame(float gameSeconds, float realSeconds) {
    AdvanceClock(gameSeconds, realSeconds);
    HandleTouches();
    FinishWork(Now().realTime);  // runs callbacks, for example for replies from the web
    FinishSceneWork();
    TheWorld().StepPhysics(FindContacts);
    TheWorld().StartPending();
    TheWorld().Update();
    ResumeRoutines();
    UpdateTweens();
    StepFigures();
    StepParticles();
    ResumeEndOfFrameRoutines();
    preferences::Flush();
    TheWorld().FreeDestroyed();
}

void FocusApp(bool focused) { Tell(&Component::Focused, focused); }

void LeaveApp() {
    Tell(&Component::Focused, false);
    Tell(&Component::Paused, true);
    FinishWriting();
    FinishWorkOfThreads();  // may set preferences that had to wait until a save was on the disk
    preferences::Flush();
    FinishWriting();
}

void ReturnToApp() {
    Tell(&Component::Paused, false);
    Tell(&Component::Focused, true);
}

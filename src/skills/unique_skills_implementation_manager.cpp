#include "skills/unique_skills_implementation_manager.h"

#include "records/characters/characters.h"
#include "records/player/player.h"
#include "skills/skill_implementation.h"

namespace {

constexpr float firstPause = 4;  // seconds

}  // namespace

void UniqueSkillsImplementationManager::ResetUniqueSkills() {
    StopAllRoutines();
    if (running) running->ResetSkill();
    StartRoutine(ExecuteCurrentCharacterUniqueSkill());
}

Routine UniqueSkillsImplementationManager::ExecuteCurrentCharacterUniqueSkill() {
    co_await Seconds(firstPause);
    if (running) Destroy(running->GetObject());
    const PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player || !player->currentPlayerCharacter) co_return;
    UniqueSkillSO* model = player->currentPlayerCharacter->GetModel()->uniqueSkill;
    if (!model || !model->behaviour) co_return;

    running = Create(model->ID, &GetObject(), model->behaviour).Get<IUniqueSkillImplementation>();
    if (!running) co_return;
    running->uniqueSkillModel = model;
    running->ExecuteSkill();
}

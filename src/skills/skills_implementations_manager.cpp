#include "skills/skills_implementations_manager.h"

#include "skills/player_skills_gameplay_manager.h"
#include "skills/skill_implementation.h"
#include "widgets/audio_manager.h"

// A behaviour has no props until its skill fires, so no picture is made for a skill that never fires.
void SkillsImplementationsManager::Wake() {
    for (SkillSO* model : AllAssets<SkillSO>()) {
        if (!model->behaviour) continue;
        const std::string& name = model->behaviour.GetName();
        Object* object = GetObject().FindChild(name);
        if (!object) object = &Create(name, &GetObject(), model->behaviour);
        auto* behaviour = object->Get<ISkillImplementation>();
        if (!behaviour) continue;
        if (behaviour->_skillModels.empty()) skillImplementationList.push_back(behaviour);
        behaviour->_skillModels.push_back(model);
    }
}

void SkillsImplementationsManager::Start() {
    OnSkillsReset().Add(*this, &SkillsImplementationsManager::ResetSkills);
    if (auto* audio = Singleton<AudioManager>::get()) {
        audio->OnSetSoundsVolume.Add(*this,
                                     &SkillsImplementationsManager::SetSoundsVolumeSkillsImplementations);
    }
}

void SkillsImplementationsManager::ResetSkills(Cooldowns cooldowns) {
    for (const auto& behaviour : skillImplementationList) behaviour->ResetSkill();
    if (auto* bar = Singleton<PlayerSkillsGameplayManager>::get()) bar->RefreshSkills(cooldowns);
}

void SkillsImplementationsManager::SetSoundsVolumeSkillsImplementations(float volume) {
    for (const auto& behaviour : skillImplementationList) behaviour->SetSoundsVolume(volume);
}

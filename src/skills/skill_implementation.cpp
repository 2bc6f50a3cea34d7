#include "skills/skill_implementation.h"

#include "skills/player_skills_gameplay_manager.h"
#include "widgets/audio_manager.h"

bool ISkillImplementation::IsCompatibleImplementation(const SkillInstance& skill) const {
    return std::ranges::find(_skillModels, skill.GetModel()) != _skillModels.end();
}

IIndependentManager* ISkillImplementation::TargetManager() const {
    return Singleton<PlayerSkillsGameplayManager>::get();
}

void ISkillImplementation::ResetSkill() {
    StopAllRoutines();
    StopLoop();
    ResetProps(*this);
}

void ISkillImplementation::SetSoundsVolume(float multiplierVolume) {
    if (isLooping) loopChannel->volume = multiplierVolume;
}

void ISkillImplementation::PlayLoop(AudioClip* clip) {
    auto* audio = Singleton<AudioManager>::get();
    if (!audio) return;
    if (!loopChannel) loopChannel = GetObject().Add<AudioChannel>();
    loopChannel->loop = isLooping = true;
    audio->PlayLoop(*loopChannel, clip);
}

void ISkillImplementation::StopLoop() {
    auto* audio = Singleton<AudioManager>::get();
    if (std::exchange(isLooping, false) && audio) audio->StopLoop(*loopChannel);
}

void IUniqueSkillImplementation::ResetSkill() {
    StopAllRoutines();
    ResetProps(*this);
}

#include "widgets/unused/sounds_of_buttons.h"

#include "widgets/audio_manager.h"
#include "widgets/sounds.h"

void OpenMenuSFX::PlayOpenMenuSFX() { PlayOpenMenuAudio(); }

void CloseMenuSFX::PlayCloseMenuSFX() { PlayCloseMenuAudio(); }

void RewardObtainedSFX::PlayRewardObtainerSFX() { PlayRewardAudio(); }

void EquipGearSFX::PlayEquipGearSFX() { PlayOneShotUI(equipGearAudioClip); }

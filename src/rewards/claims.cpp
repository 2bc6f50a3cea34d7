#include "rewards/claims.h"

#include "startup/saving/persistency_manager.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

bool Claim(bool isReached, bool& isClaimed, const std::function<void()>& pay) {
    if (!isReached || isClaimed) return false;
    isClaimed = true;
    PlayRewardAudio();
    VibrationManager::Light();
    pay();
    ForceSaveAll();
    return true;
}

#include "widgets/vibration_manager.h"

void VibrationManager::Light() {
    if (auto* manager = Singleton<VibrationManager>::get()) manager->LightVibration();
}
void VibrationManager::Medium() {
    if (auto* manager = Singleton<VibrationManager>::get()) manager->MediumVibration();
}
void VibrationManager::Heavy() {
    if (auto* manager = Singleton<VibrationManager>::get()) manager->HeavyVibration();
}

Routine VibrationManager::GivePulse(HapticPulse pulse) {
    bool& isUnderWay = isVibrating[static_cast<int>(pulse)];
    if (isUnderWay) co_return;
    isUnderWay = true;
    GiveHapticPulse(pulse);
    co_await Seconds(waitTiime);
    isUnderWay = false;
}

#include "battle/units/battle_unit_controller_eyes_changer.h"

#include "engine/random.h"

void BattleUnitControllerEyesChanger::SetEyes() {
    for (const Ref<Object>& pair : eyes) pair->SetActive(false);
    if (!eyes.empty()) RandomItem(eyes)->SetActive(true);
}

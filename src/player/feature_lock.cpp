#include "player/feature_lock.h"

#include <fmt/format.h>

#include "framework/remote_config_manager.h"
#include "player/unlocking_manager.h"
#include "records/specialops/special_ops.h"
#include "records/stats/statistics.h"

bool FeatureLock::IsReached() const {
    return !slot || UnlockingManager::CheckIfUnlock(slot->UnlockingSpecification);
}

bool FeatureLock::IsSwitchedOff() const {
    return !remoteSwitch.empty() && !RemoteConfigManager::GetValue(remoteSwitch).AsBool();
}

std::string FeatureLock::NameCondition() const {
    if (!slot) return "";
    const UnlockingSpecification& condition = slot->UnlockingSpecification;
    const GlobalLevelProgression& level = condition.Level;
    switch (condition.wayToUnlock) {
        case UnlockingTypeSO::Quest:
            return fmt::format("Quest {}", condition.Quest);
        case UnlockingTypeSO::Level:
            return fmt::format("{} {}-{}", level.currentLevelDifficulty->difficultyName, level.currentRound,
                               level.currentStage);
        case UnlockingTypeSO::Stat:
            return fmt::format("{} Lv {}", condition.StatRequired->statisticRepresentation.nameStatistic,
                               condition.GetOpeningStatLevel());
        case UnlockingTypeSO::SOpsLevel:
            return fmt::format("{} {}", condition.specialOpsZone->zoneName,
                               condition.specialOpsLevel->levelIndex);
        case UnlockingTypeSO::None:
            break;
    }
    return "";
}

std::string FeatureLock::Explain() const {
    if (IsSwitchedOff()) return underMaintenance;
    if (slot && slot->UnlockingSpecification.wayToUnlock == UnlockingTypeSO::SOpsLevel) {
        const UnlockingSpecification& level = slot->UnlockingSpecification;
        return fmt::format("Unlock after <color=yellow> {} - {}</color>", level.specialOpsZone->zoneName,
                           level.specialOpsLevel->levelIndex);
    }
    const std::string condition = NameCondition();
    return condition.empty() ? "" : SayUnlockAt(condition);
}

std::string FeatureLock::ExplainAtLength(const char* color) const {
    if (IsSwitchedOff() || !slot) return Explain();
    const std::string text =
        UnlockingManager::UnlockingSpecificationToString(slot->UnlockingSpecification, color);
    return text.empty() ? Explain() : text;
}

std::string SayUnlockAt(const std::string& condition) {
    return "Unlock at <color=#BF9D27>" + condition + "</color>";
}

void FeatureLock::Fields(FieldList& fields) {
    fields.Optional("slot", slot);
    fields("remoteSwitch", remoteSwitch);
    CheckRemoteSwitch(fields, "remoteSwitch", remoteSwitch);
}

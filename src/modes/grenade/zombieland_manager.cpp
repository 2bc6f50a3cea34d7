#include "modes/grenade/zombieland_manager.h"

#include "framework/idle_number.h"
#include "platform/preferences.h"

namespace {

constexpr char levelKey[] = "ParabolicLevel";

}  // namespace

int GetStoredParabolicLevel() {
    if (!preferences::Has(levelKey)) preferences::SetInt(levelKey, 1);
    return preferences::GetInt(levelKey);
}

std::string FormatParabolicReward(int level) { return Big(100 + 5 * level).ToString(); }

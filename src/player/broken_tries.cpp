#include "player/broken_tries.h"

#include "platform/preferences.h"
#include "player/resources_manager.h"

namespace {

std::string GetKey(const ResourceConfigurationSO& kind) { return "OwedForBrokenTry_" + kind.ID; }

}  // namespace

// Does not wait for the next save, as the player's state may be about to be loaded again.
void OweForBrokenTry(const ResourceAmount& price) {
    if (price.amountInteger > 0) preferences::SetInt(GetKey(*price.GetModel()), price.amountInteger);
}

void ReturnForBrokenTry(ResourceConfigurationSO* kind) {
    const std::string key = GetKey(*kind);
    const int owed = preferences::GetInt(key);
    if (owed <= 0) return;
    AddResource({kind, owed});
    preferences::SetWithSave(key, 0);
}

#include "framework/variables_validation_manager.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdint>

#include "engine/random.h"

namespace {

int DrawUnseeded(int min, int max) { return RandomInt(min, min <= max && max < INT_MAX ? max + 1 : max); }

}  // namespace

void VariablesValidationManager::SetSeed(int seedNumber) {
    RandomSeed.emplace(seedNumber);
    RandomSeedNumber = seedNumber;
}

int VariablesValidationManager::GetRandomIntValue(int min, int max) {
    if (!RandomSeed) return DrawUnseeded(min, max);
    const float share = static_cast<float>(RandomSeed->Next(0, 100)) / 99;
    const float low = static_cast<float>(min), high = static_cast<float>(max);
    // Halves go to the even neighbour. Very large limits are not exact as floats, so the result could leave
    // the range.
    const auto value = static_cast<std::int64_t>(std::nearbyint((high - low) * share + low));
    return static_cast<int>(std::clamp<std::int64_t>(value, std::min(min, max), std::max(min, max)));
}

int GetRandomIntValue(int min, int max) {
    auto* manager = Singleton<VariablesValidationManager>::get();
    return manager ? manager->GetRandomIntValue(min, max) : DrawUnseeded(min, max);
}

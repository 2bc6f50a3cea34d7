#include "battle/blows.h"

#include "widgets/camera_shake_manager.h"

namespace {

struct Shake {
    float seconds;
    float strength;  // world units
    int swings;      // a second
};
constexpr Shake shakes[] = {{0.12f, 0.06f, 4}, {0.2f, 0.13f, 6}, {0.4f, 0.26f, 12}};

}  // namespace

void FeelBlow(Blow blow) {
    const Shake& shake = shakes[static_cast<int>(blow)];
    ShakeMainCamera(shake.seconds, shake.strength, shake.swings);
}

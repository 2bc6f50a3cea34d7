#include "skills/behaviours/air_strike.h"

namespace {

constexpr Vec3 flightPath = FightPlace(0, 315);
constexpr float planeReach = 2.6f;  // about half the length of a plane, at size 1
constexpr float releaseHeight = FightPlace(0, -40).y;
constexpr float noseLength = 0.6f;  // at size 1: a bomb has landed when its middle is this far above the road
constexpr float bombTilt = 15;

const Sound whistle("bomb_fall");

}  // namespace

SkillProp& AirStrike::FlyOver(const PropLook& plane, AudioClip* sound, float seconds) {
    PlayOneShotMiddle(sound);
    ShakeCamera(0.5f, 2, 5);
    SkillProp& prop = AddProp(*this, plane, LeftOfScreen(flightPath, planeReach * plane.size));
    prop.Leave(RightOfScreen(flightPath, planeReach * plane.size), BattleSeconds(seconds), Ease::Linear);
    return prop;
}

void AirStrike::DropBomb(const PropLook& bomb, float seconds, std::function<void(Vec3)> onLanding) {
    PlayOneShotLow(whistle);
    const Vec3 ground = FindCrowd();
    SkillProp& prop = AddProp(*this, bomb, {ground.x, releaseHeight, 0});
    tween::To(prop, prop.tilt, bombTilt, BattleSeconds(0.4f));
    prop.Strike(
        prop.MoveTo(ground + Vec3{0, noseLength * bomb.size, 0}, BattleSeconds(seconds), Ease::Linear),
        [=](Vec3) { onLanding(ground); });
}

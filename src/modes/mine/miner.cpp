#include "modes/mine/miner.h"

#include "engine/objects/tween.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "visuals/player_ui_avatar.h"

namespace {

constexpr float restingAngle = -10, raisedAngle = -75, strikingAngle = 70;  // degrees
constexpr float leapSeconds = 0.12f;

}  // namespace

void Miner::Wake() {
    AddImage(*this, Center(330, 330), "mine/lamplight");
    body = &AddBox(*this, Fill(), "Body").GetObject();
    hero = &AddHeroPicture(*body, {Middle(100, -8), Bottom(0, 118)});
    arm = &AddBox(*body, {Middle(0, 14), Middle(0, 24)}, "Arm").GetObject();
    arm->angle = restingAngle;
    AddImage(*arm, {Middle(76, 24), Middle(76, -22)}, "icons/pickaxe");
}

void Miner::Enabled() { hero->Show(*GetPlayerData()->currentPlayerCharacter->GetModel()); }

void Miner::StandAt(Vec2 place) {
    tween::Kill(GetObject());
    GetObject().position = {place.x, place.y};
}

void Miner::LeapTo(Vec2 place) {
    tween::Kill(GetObject());
    tween::MoveLocal(GetObject(), {place.x, place.y}, leapSeconds);
}

void Miner::Swing(Vec2 from, Vec2 target) {
    LeapTo(from);
    if (target.x != from.x) body->scale.x = target.x > from.x ? 1 : -1;
    tween::Kill(*arm);
    arm->angle = raisedAngle;
    tween::Rotate(*arm, strikingAngle, 0.07f).SetEase(Ease::InQuad).OnComplete([this] {
        tween::Rotate(*arm, restingAngle, 0.3f).SetEase(Ease::OutBack);
    });
}

void Miner::Cheer() { hero->Cheer(); }

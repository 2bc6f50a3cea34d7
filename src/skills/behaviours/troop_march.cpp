#include "skills/behaviours/troop_march.h"

#include "engine/figures/world_figure.h"
#include "records/visuals/skins.h"
#include "visuals/character_default_skin_setter.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr int volleys = 6;
// In single file along the far kerb, out of the way of companions and of vehicles that park on the road.
constexpr Vec3 formation[] = {{0.9f, 1.5f, 0}, {-0.3f, 1.58f, 0}, {-1.5f, 1.5f, 0}, {-2.7f, 1.58f, 0}};
constexpr float trooperSize = 0.66f;
constexpr float squadReach = 2.4f;
constexpr float tracerRange = 6, tracerSeconds = 0.16f;

const PropLook packLook = {"squad", {}};

}  // namespace

Routine TroopMarch::ExecuteSkillSequence(SkillCast cast) {
    SkillTimeline time;
    const Vec3 exit = RightOfScreen({}, squadReach);
    SkillProp& pack = AddProp(*this, packLook, LeftOfScreen({}, squadReach - 1));
    std::vector<CharacterDefaultSkinSetter*> troopers;
    for (const Vec3 place : formation) troopers.push_back(&AddTrooper(pack.GetObject(), place));
    pack.atReset = [exit](SkillProp& pack) { pack.Leave(exit, BattleSeconds(1.3f), Ease::Linear); };
    // The squad fires its last volley before it gets here.
    const Vec3 end = FindCrowd() + Vec3{squadReach, 0, 0};
    pack.MoveTo(end, squad.marchSeconds, Ease::Linear).OnComplete([this] { ResetSkill(); });
    co_await time.Scaled(squad.firstVolley);

    for (int volley = 0; volley < volleys; ++volley) {
        if (squad.volleySound) PlayOneShotWeapons(*squad.volleySound);
        for (CharacterDefaultSkinSetter* trooper : troopers) Fire(*trooper);
        DamageAllEnemies(cast.Roll().DividedBy(volleys), squad.onEachEnemy);
        co_await time.Scaled(0.4f);
    }
}

CharacterDefaultSkinSetter& TroopMarch::AddTrooper(Object& pack, Vec3 place) const {
    CharacterDefaultSkinSetter& trooper = AddShownSoldier(pack);
    Object& figure = trooper.GetObject();
    figure.position = place;
    figure.scale = {trooperSize, trooperSize};
    Figure& body = figure.Get<WorldFigure>()->figure;
    auto& animation = trooper.GetAnimation();
    animation.SetSkeleton(body, squad.skin, nullptr, FollowGameSpeed::No, squad.stride);
    animation.ResetTo("Medium", "On");
    animation.IsRunningShooting = true;
    animation.Run(Force::Yes);

    for (const Kit& kit : squad.kit) {
        Object& bone = Create(kit.bone, &figure, [&](Object& bone) {
            bone.Add<BoneFollower>(kit.bone, kit.slot);
            Create(kit.picture, &bone)
                .Add<GearPicture>(kit.picture,
                                  body.GetModel().DrawingToBone(body.GetModel().FindBone(kit.bone)));
        });
        if (kit.flapping != 0) tween::Rotate(*bone.GetChildren().front(), kit.flapping, 0.11f).Yoyo();
    }

    trooper.Hold(*squad.weapon.Get());
    trooper.muzzleVFX = squad.muzzleFlash;
    return trooper;
}

void TroopMarch::Fire(CharacterDefaultSkinSetter& trooper) {
    trooper.ShootVFX();
    const Vec3 from = trooper.muzzle->GetWorldPosition();
    AddProp(*this, squad.tracer, from + Vec3{1, 0, 0})
        .Leave(from + Vec3{tracerRange, 0, 0}, tracerSeconds, Ease::Linear);
}

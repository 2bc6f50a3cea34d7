// The bullets of a fight, and the spent cartridge cases.

#include "battle/draw_order.h"
#include "battle/weapons/ranged_autoattack.h"
#include "battle/weapons/ranged_bullet_shell_drop.h"
#include "battle/weapons/tap_autoattack.h"
#include "engine/content/content.h"
#include "engine/content/prefab.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/collider.h"
#include "engine/sound/audio_clip.h"

namespace {

struct Bullet {
    const char* prefab;
    const char* picture;
    float size;      // of the whole drawing, in world units
    float duration;  // seconds of the longest flight
    const char* impact;
    const char* impactSound;
    bool hasSmoke = false;
    int order = draw_order::bullets;
};
// Each bullet is registered as "name", "name_2" and "name_3": for single, double and triple shots.
const Bullet bullets[] = {
    {"pistol_bullet", "effects/tracer_pistol", 4, 0.2f, "bullet_hit", "impact_bullet"},
    {"rifle_bullet", "effects/tracer", 4, 0.16f, "bullet_hit", "impact_bullet"},
    {"shotgun_bullet", "effects/pellets", 4.4f, 0.2f, "bullet_hit", "impact_bullet"},
    {"minigun_bullet", "effects/tracer_minigun", 4, 0.14f, "bullet_hit", "impact_bullet"},
    {"rocket", "effects/rocket", 4, 0.3f, "explosion", "impact_rocket", true},
    {"rail_bolt", "effects/rail_bolt", 5, 0.08f, "laser_hit", "impact_energy"},
    {"sting", "rare_shots/sting", 4, 0.18f, "laser_hit", "impact_energy"},
    {"icicle", "rare_shots/icicle", 4, 0.16f, "laser_hit", "impact_bullet"},
    {"sun_bullet", "rare_shots/sun", 4.4f, 0.22f, "fire_hit", "impact_fire"},
    {"firebird", "rare_shots/firebird", 4.4f, 0.24f, "fire_hit", "impact_fire"},
    {"hellfire", "rare_shots/hellfire", 4, 0.18f, "fire_hit", "impact_fire"},
    {"void_bolt", "rare_shots/void", 5, 0.12f, "laser_hit", "impact_energy"},
    {"cane_blow", "", 1, 0.05f, "cane_hit", "impact_cane"},
    {"companion_bullet", "effects/tracer_ally", 3.6f, 0.25f, "companion_hit", "", false,
     draw_order::companionBullets},
    {"companion_sting", "rare_shots/sting", 3, 0.28f, "companion_hit", "", false,
     draw_order::companionBullets},
    {"companion_icicle", "rare_shots/icicle", 3, 0.28f, "companion_hit", "", false,
     draw_order::companionBullets},
    {"companion_sun", "rare_shots/sun", 3, 0.28f, "companion_hit", "", false, draw_order::companionBullets},
    {"companion_fire", "rare_shots/hellfire", 3, 0.28f, "companion_hit", "", false,
     draw_order::companionBullets},
};

// Places of the bullets in a single, double or triple shot: side by side, with one of them ahead.
constexpr Vec2 places[3][3] = {
    {{}}, {{0, 0.13f}, {-0.2f, -0.13f}}, {{0.1f, 0}, {-0.2f, 0.22f}, {-0.2f, -0.22f}}};

void AddSmoke(Object& bullet, RangedAutoattack& attack) {
    Create("Smoke", &bullet, [&](Object& object) {
        auto& smoke = object.Add<ParticleSystem>();
        smoke.picture = FindPicture("effects/smoke_1");
        smoke.order = draw_order::bullets - 1;
        smoke.rate = 60;
        smoke.loops = true;
        smoke.speed = {0, 0.4f};
        smoke.size = {0.7f, 1.1f};
        smoke.lifetime = {0.3f, 0.5f};
        smoke.endSize = 1.6f;
        smoke.startColor = Color{}.WithAlpha(0.8f);
        attack.smokeTrailTransform = smoke;
    });
}

template <int shots>
void FurnishBullet(Object& object, const Bullet& bullet) {
    auto& attack = object.Add<RangedAutoattack>();
    attack.duration = bullet.duration;
    attack.hurtParticlesPrefab = Prefab(bullet.impact);
    attack.impactAudioClip = FindAsset<AudioClip>(bullet.impactSound);
    attack.bulletTransform = Create("Bullet", &object);
    for (int i = 0; i < shots && *bullet.picture; ++i) {
        Create("Picture", attack.bulletTransform.Get(), [&](Object& picture) {
            picture.position = {places[shots - 1][i].x, places[shots - 1][i].y, 0};
            picture.Add<Sprite>(bullet.picture, Vec2{bullet.size, bullet.size}).order = bullet.order;
        });
    }
    if (bullet.hasSmoke) AddSmoke(object, attack);
}

const RegisteredPrefabs<Bullet> singleBullets(bullets, FurnishBullet<1>),
    doubleBullets(bullets, FurnishBullet<2>, "_2"), tripleBullets(bullets, FurnishBullet<3>, "_3");

// --- Spit, taps and cartridge cases ---

struct Spit {
    const char *prefab, *picture, *impact;
};
const Spit spits[] = {{"ToxicSpit", "effects/spit", "slime_hit"},
                      {"HexBolt", "effects/hex_bolt", "laser_hit"}};

void FurnishSpit(Object& object, const Spit& spit) {
    auto& attack = object.Add<RangedAutoattack>();
    attack.isEnemyAttack = true;
    attack.duration = 0.8f;
    attack.hurtParticlesPrefab = Prefab(spit.impact);
    attack.bulletTransform = Create("Bullet", &object, [&](Object& picture) {
        picture.Add<Sprite>(spit.picture, Vec2{3.4f, 3.4f}).order = draw_order::bullets;
    });
    attack.shadowTransform = Create("Shadow", &object, [](Object& shadow) {
        shadow.position = {0, -1.4f, 0};
        shadow.Add<Sprite>("effects/shadow", Vec2{1.4f, 1.4f}).order = draw_order::shadows;
    });
}
const RegisteredPrefabs<Spit> spitPrefabs(spits, FurnishSpit);

void FurnishTapBullet(Object& object) {
    auto& attack = object.Add<TapAutoattack>();
    attack.hitParticles = Prefab("bullet_hit");
    auto& picture = object.Add<Sprite>("effects/tap_bullet", Vec2{2.8f, 2.8f});
    picture.order = draw_order::bullets;
    attack.picture = picture;
    auto& collider = object.Add<Collider>();
    collider.radius = 0.2f;
    collider.seeks = true;
}
const RegisteredPrefab tapBullet("tap_bullet", FurnishTapBullet);

struct Shell {
    const char* prefab;
    const char* picture;
    float size;  // of the whole drawing, in world units
};
const Shell shells[] = {{"pistol_shell", "effects/shell_pistol", 4},
                        {"rifle_shell", "effects/shell_rifle", 4},
                        {"shotgun_shell", "effects/shell_shotgun", 4}};

void FurnishShell(Object& object, const Shell& shell) {
    object.Add<RangedBulletShellDrop>().spriteBulletShell =
        Create("Picture", &object, [&](Object& picture) {
            picture.Add<Sprite>(shell.picture, Vec2{shell.size, shell.size}).order = draw_order::units - 1;
        }).Get<Sprite>();
}
const RegisteredPrefabs<Shell> shellPrefabs(shells, FurnishShell);

}  // namespace

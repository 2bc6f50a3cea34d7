#include "modes/worldboss/world_boss_character_platform.h"

#include <fmt/format.h>

#include "battle/draw_order.h"
#include "battle/fight_scene.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/theme.h"

namespace {

constexpr double roleFactor = 1.2;
constexpr float heroSize = 0.92f, dropHeight = 1.6f, dropSeconds = 0.4f, fadeSeconds = 0.3f;

// In world units from the middle of the stand, with y pointing down, as on a screen.
constexpr Rect roleMark = {{-0.34f, 0.2f}, {0.68f, 0.68f}};
constexpr Vec2 levelPlace = {0, 0.66f}, bonusPlace = {0, -2.72f};

}  // namespace

void WorldBossCharacterPlatform::Wake() {
    Object& stand = GetObject();
    order = draw_order::healthBars;
    stand.position = {slot.place->whileChoosing.x, slot.place->whileChoosing.y, 0};
    const Color color = slot.roleBoosted->colorRole;

    platformSprite = &stand.Add<Sprite>("stands/stand");
    platformSprite->color = color;
    platformSprite->order = draw_order::shadows;
    platformHighlightSprite = &stand.Add<Sprite>("stands/light");
    platformHighlightSprite->color = color.WithAlpha(0);
    platformHighlightSprite->order = draw_order::scorch;

    boostParticles = &stand.Add<ParticleSystem>();
    boostParticles->picture = FindPicture(slot.roleBoosted->materialSpriteParticlesRole);
    boostParticles->playsWhenShown = false;
    boostParticles->loops = true;
    boostParticles->rate = 7;
    boostParticles->area = {1.8f, 0.4f};
    boostParticles->spread = 0;
    boostParticles->speed = {1.2f, 2.4f};
    boostParticles->size = {0.8f, 1.4f};
    boostParticles->startColor = Mix(color, theme::text, 0.5f);
    boostParticles->endColor = color.WithAlpha(0);
    boostParticles->Stop();
}

void WorldBossCharacterPlatform::Refresh() {
    if (shown == slot.CharacterReference) return;
    shown = slot.CharacterReference;
    if (member) {
        tween::Scale(member->GetObject(), {heroSize, 0}, fadeSeconds / 2).SetEase(Ease::InBack);
        DestroyAfter(member->GetObject(), fadeSeconds / 2);
    }
    member = nullptr;
    ShowBoost();
    if (!shown) return;

    Object& hero = AddPoint(GetObject(), "Hero", {0, dropHeight});
    member = hero.Add<WorldBossCharacter>();
    member->Setup(*shown->GetModel(), shown->GetLevel(), slot.IsBoosted() ? roleFactor : 1);
    member->OnBattleUnitDead.Add(*this, [this](BattleUnitController&) { GoDark(); });
    hero.scale = {0, heroSize};
    tween::Scale(hero, heroSize, dropSeconds / 3);
    tween::MoveLocalY(hero, 0, dropSeconds).SetEase(Ease::OutBounce);
}

void WorldBossCharacterPlatform::ShowBoost() {
    const float alpha = slot.IsBoosted() ? 1 : 0;
    tween::To(*this, bonusAlpha, alpha, fadeSeconds);
    tween::To(*platformHighlightSprite, &Sprite::color, platformHighlightSprite->color.WithAlpha(alpha),
              fadeSeconds);
    slot.IsBoosted() ? boostParticles->Play() : boostParticles->Stop();
}

void WorldBossCharacterPlatform::MoveToBattle(float seconds) {
    tween::Kill(*this);
    tween::To(*this, bonusAlpha, 0, fadeSeconds);
    isInBattle = true;
    const Vec2 place = slot.place->whileFighting;
    tween::MoveLocal(GetObject(), {place.x, place.y, 0}, seconds).SetEase(Ease::InOutSine);
    if (!member) tween::Scale(GetObject(), 0, fadeSeconds).SetEase(Ease::InBack);
}

void WorldBossCharacterPlatform::GoDark() {
    boostParticles->Stop();
    tween::To(*platformSprite, &Sprite::color, theme::disabled, fadeSeconds);
    tween::To(*platformHighlightSprite, &Sprite::color, platformHighlightSprite->color.WithAlpha(0),
              fadeSeconds);
}

void WorldBossCharacterPlatform::Draw(Painter& painter) {
    painter.transform = TurnedForPictures(painter.transform);
    if (isInBattle && shown) {
        painter.Write(fmt::format("Lv {}", shown->GetLevel()), levelPlace, {0.36f, theme::number},
                      Align::Center);
    } else {
        painter.Draw(FindPicture(slot.roleBoosted->spriteRole), roleMark);
    }
    painter.alpha = bonusAlpha;
    painter.Write(fmt::format("+{}%", GetWorldBoss().percentBonusRoleBoost), bonusPlace,
                  {0.56f, Mix(slot.roleBoosted->colorRole, theme::text, 0.35f)}, Align::Center);
}

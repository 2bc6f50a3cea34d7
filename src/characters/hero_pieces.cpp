#include "characters/hero_pieces.h"

#include "cards/prize_window.h"
#include "engine/color_text.h"
#include "engine/objects/tween.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "stats/character_owned_effects.h"
#include "visuals/show_hide_helmet.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"

namespace {

constexpr Color dusk = Color::Hex(0x33285A);  // mixed into a role's colour to darken it
constexpr float duskPart = 0.52f;
constexpr float heroShift = -0.13f;  // share of his height; leaves room for the weapon in front of him
constexpr float feetPart = 0.035f;   // share of a picture's height that is below the feet

}  // namespace

// --- The backdrop ---

Color FindGroundColor(const RoleSO& role) { return Mix(role.colorRole, dusk, duskPart); }

RoleBackdrop& AddRoleBackdrop(Parent parent, const Place& place) {
    auto& backdrop = AddBox(parent, place, "Backdrop").GetObject().Add<RoleBackdrop>();
    backdrop.Build();
    return backdrop;
}

void RoleBackdrop::Build() {
    frame = &AddFrame(*this, Fill(), frames::panel, dusk, 0.72f);
    frame->receivesTouches = false;
    AddRaysWithin(*this, Fill()).turnSpeed = 4;
}

void RoleBackdrop::Show(const RoleSO& role) { frame->color = FindGroundColor(role); }

// --- The stage ---

PlayerCharacterView& AddHeroStage(Parent parent, const Place& place, float heroHeight, float feetAbove) {
    auto& stage = AddBox(parent, place, "Stage").GetObject().Add<PlayerCharacterView>();
    stage.Build(heroHeight, feetAbove);
    return stage;
}

void PlayerCharacterView::Build(float heroHeight, float feetAbove) {
    backdrop = &AddRoleBackdrop(*this, Fill());
    Box& room = AddBox(*this, Fill(6));
    room.clips = true;
    Box& hero = AddBox(room, {Middle(heroHeight, heroHeight * heroShift),
                              Bottom(feetAbove - heroHeight * feetPart, heroHeight)});
    glow = &AddImage(hero, Fill(-heroHeight * 0.15f), "stage/glow", Color().WithAlpha(0));
    const float floorSize = heroHeight * 0.74f;
    const Place onFloor = {Middle(floorSize, heroHeight * 0.03f),
                           Bottom(heroHeight * feetPart - floorSize / 2, floorSize)};
    floor = &AddImage(hero, onFloor, "stage/floor");
    wave = &AddImage(hero, onFloor, "stage/wave", Color().WithAlpha(0));
    avatar = &AddHeroPicture(hero, Fill());

    shards = &AddBox(hero, {Middle(10), Bottom(-feetAbove, 10)}).GetObject().Add<ParticleImage>();
    shards->picture = "icons/shard";
    shards->burst = 1;
    shards->seconds = 0.45f;
    shards->speed = 700;
    shards->attractor = hero.GetObject();
    stars = &AddSparkles(hero, Center(10, 10), 10, 620);
    roleImage = &AddImage(*this, At(12, 12, 80, 80), "");
}

void PlayerCharacterView::ShowRole(const CharacterUnitSO& character) {
    const RoleSO& role = *character.roleCharacter;
    backdrop->Show(role);
    floor->color = role.colorRole;
    roleImage->picture = role.spriteRole;
}

void PlayerCharacterView::RefreshGearedView(const CharacterUnitSO& character) {
    ShowRole(character);
    const GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
    const GearSO* weapon = SwingsWalkingCane(character) ? nullptr : FindWornWeapon(gear);
    avatar->Show(character, weapon, FindShownHelmet(gear));
}

void PlayerCharacterView::ShowPortrait(const CharacterUnitSO& character) {
    ShowRole(character);
    avatar->ShowPortrait(character);
}

void PlayerCharacterView::ShowUnarmed(const CharacterUnitSO& character) {
    ShowRole(character);
    avatar->Show(character);
}

// Shards can come twenty times a second, so do not restart a wave that is still running.
void PlayerCharacterView::SendWave(float size, float seconds) {
    if (wave->color.a > 0) return;
    wave->color = theme::text;
    wave->GetObject().scale = {0.5f, 0.5f};
    tween::Scale(wave->GetObject(), size, seconds);
    tween::To(*wave, &Image::color, theme::text.WithAlpha(0), seconds).SetEase(Ease::InQuad);
}

void PlayerCharacterView::TriggerUpgradeVFX() {
    shards->Play();
    SendWave(1.4f, 0.35f);
    tween::Kill(*glow);
    glow->color = theme::rare.WithAlpha(0.9f);
    tween::To(*glow, &Image::color, theme::rare.WithAlpha(0), 0.5f);
}

void PlayerCharacterView::TriggerLevelUpVFX() {
    stars->Play();
    avatar->GetPicture().figure.Flash(0.45f, 0.25f);
    avatar->Cheer();
}

// --- The hero's skill ---

CharacterUniqueSkillController& AddUniqueSkillPanel(Parent parent, const Place& place) {
    Frame& frame = AddFrame(parent, place, frames::panel, theme::card, 0.72f);
    auto& panel = frame.GetObject().Add<CharacterUniqueSkillController>();
    panel.Build();
    return panel;
}

void CharacterUniqueSkillController::Build() {
    skillImage = &AddTile(*this, {Left(12, 104), Middle(104)}, theme::special, "").icon;
    skillName = &AddLabel(*this, {Stretch(126, 12), Top(12, 38)}, "", {30, theme::text});
    skillDescription = &AddLabel(*this, {Stretch(126, 10), Stretch(52, 8)}, "", {27, theme::softText});
    skillDescription->wraps = true;
    skillDescription->alignDown = 0;
}

void CharacterUniqueSkillController::SetUniqueSkillInfo(const UniqueSkillSO* uniqueSkill) {
    GetObject().SetActive(uniqueSkill != nullptr);
    if (!uniqueSkill) return;
    skillName->text = uniqueSkill->nameSkill;
    skillDescription->text = uniqueSkill->skillDescription;
    skillImage->picture = uniqueSkill->skillSprite;
}

// --- The hero's bonuses ---

CharacterOwnedEffectsController& AddBonusRows(Parent parent, const Place& place) {
    return AddBox(parent, place, "Bonuses").GetObject().Add<CharacterOwnedEffectsController>();
}

void SetupOwnedEffects(CharacterOwnedEffectsController& rows, const PlayerInstance& character) {
    const CharacterUnitSO& model = *character.GetModel();
    rows.Setup(model.ownedCharacterEffects, model.ownedCharacterEffectsPromotions, character.GetLevel(),
               character.levelAttributeInstance->promotionsApplied);
}

// --- The hero's rarity ---

std::string DescribeRarity(const CharacterUnitSO& character) {
    return Colored(character.rankCharacter->nameRank, character.rankCharacter->colorRank);
}

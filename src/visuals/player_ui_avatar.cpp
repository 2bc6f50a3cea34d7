#include "visuals/player_ui_avatar.h"

#include <numeric>

#include "records/battle/weapons.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/visuals/figure_animations.h"
#include "visuals/pictured_gear.h"
#include "visuals/player_animation_executor.h"
#include "visuals/skin_setup_executor.h"

namespace {

constexpr float hastyIdle = 100;       // so fast that the animation ends immediately, in its last pose
constexpr float longestHeadStart = 2;  // seconds; no hero blinks before that

// Heroes start at different points of the idle animation. Otherwise, all heroes in a list would blink at the
// same time.
float FindHeadStart(const CharacterUnitSO& character) {
    constexpr unsigned places = 17;
    const unsigned place = std::accumulate(character.ID.begin(), character.ID.end(), 0u) % places;
    return longestHeadStart * static_cast<float>(place) / places;
}

PlayerUIAvatar& AddAvatar(Box& box, InterfaceFigure::View view) {
    auto& avatar = box.GetObject().Add<PlayerUIAvatar>();
    avatar.Build(view);
    return avatar;
}

}  // namespace

PlayerUIAvatar& AddHeroPicture(Parent parent, const Place& place) {
    return AddAvatar(AddBox(parent, place, "Hero picture"), InterfaceFigure::View::WholeBody);
}

PlayerUIAvatar& AddHeroHead(Parent parent, const Place& place) {
    Box& box = AddBox(parent, place, "Hero head");
    box.clips = true;
    return AddAvatar(box, InterfaceFigure::View::Head);
}

void PlayerUIAvatar::Build(InterfaceFigure::View view) {
    picture = &GetObject().Add<InterfaceFigure>("soldier");
    picture->view = view;
    GetObject().Add<SkinSetupExecutor>();
    gear = &GetObject().Add<PicturedGear>();
    dresser = &GetObject().Add<PlayerAnimationExecutor>();
}

void PlayerUIAvatar::Show(const CharacterUnitSO& character, const GearSO* weapon, const GearSO* helmet) {
    const WeaponSO* held = weapon ? weapon->GetWeapon() : nullptr;
    const WeaponDrawingSO* weaponDrawing = held ? held->drawing : nullptr;
    const HelmetDrawingSO* helmetDrawing = helmet ? helmet->helmet : nullptr;
    // Screens refresh many times a second. That must not restart the idle animation each time.
    if (UnitModel == &character && gear->weapon == weaponDrawing && gear->helmet == helmetDrawing) return;
    UnitModel = &character;
    gear->weapon = weaponDrawing;
    gear->helmet = helmetDrawing;

    dresser->SetSkeleton(picture->figure, character.modularSkinSO, character.modularAnimationCharacterSO,
                         FollowGameSpeed::No);
    dresser->Dress(held ? held->weaponAnimationSO->animationType : "Unarmed",
                   helmetDrawing ? helmetDrawing->GetAnimationType() : "Off");
    Idle(Play::Looped);
}

void PlayerUIAvatar::ShowPortrait(const CharacterUnitSO& character) {
    Show(character, character.portraitWeapon);
}

std::string PlayerUIAvatar::GetIdleAnimation() const {
    return "ANIM_" + dresser->currentMovementType + "_Idle";
}

void PlayerUIAvatar::Idle(Play play) {
    const TrackHandle entry = picture->figure.tracks.Set(0, GetIdleAnimation(), play);
    if (play == Play::Once) {
        entry->timeScale = hastyIdle;
    } else if (UnitModel) {
        entry->trackTime = FindHeadStart(*UnitModel);
    }
}

void PlayerUIAvatar::Cheer() {
    picture->figure.tracks.Set(0, "ANIM_ShowOff2_Entry", Play::Once);
    picture->figure.tracks.Queue(0, GetIdleAnimation(), Play::Looped);
}

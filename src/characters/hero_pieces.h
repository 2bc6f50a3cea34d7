#pragma once

#include "visuals/player_ui_avatar.h"

class ParticleImage;
class PlayerInstance;
class RankSO;
class RoleSO;
class UniqueSkillSO;

// Parts that the screens about heroes share.

// Returns the colour of a role, darkened so that a hero stands out against it.
Color FindGroundColor(const RoleSO& role);

// A ground in the colour of a role, with pale rays, behind a hero.
class RoleBackdrop : public Component {
public:
    void Show(const RoleSO& role);
    void Build();

private:
    Frame* frame = nullptr;
};
RoleBackdrop& AddRoleBackdrop(Parent parent, const Place& place);

// A hero on a round floor, in front of the backdrop of his role.
class PlayerCharacterView : public Component {
public:
    // Shows the hero with the player's equipped gear, as in the fight.
    void RefreshGearedView(const CharacterUnitSO& character);
    void ShowPortrait(const CharacterUnitSO& character);
    void ShowUnarmed(const CharacterUnitSO& character);  // for offers

    void TriggerUpgradeVFX();  // a shard flies into the hero
    void TriggerLevelUpVFX();

    PlayerUIAvatar* avatar = nullptr;

    void Build(float heroHeight, float feetAbove);

private:
    void ShowRole(const CharacterUnitSO& character);
    void SendWave(float size, float seconds);

    RoleBackdrop* backdrop = nullptr;
    Image *floor = nullptr, *wave = nullptr, *glow = nullptr, *roleImage = nullptr;
    ParticleImage *shards = nullptr, *stars = nullptr;
};
// The hero's feet are `feetAbove` units above the lower edge.
PlayerCharacterView& AddHeroStage(Parent parent, const Place& place, float heroHeight, float feetAbove);

// Describes a hero's own skill.
class CharacterUniqueSkillController : public Component {
public:
    void SetUniqueSkillInfo(const UniqueSkillSO* uniqueSkill);  // null hides the panel
    void Build();

private:
    Label *skillName = nullptr, *skillDescription = nullptr;
    Image* skillImage = nullptr;
};
CharacterUniqueSkillController& AddUniqueSkillPanel(Parent parent, const Place& place);

// The five bonuses from levels and the one from promotions. A press on one explains it.
class CharacterOwnedEffectsController;
CharacterOwnedEffectsController& AddBonusRows(Parent parent, const Place& place);
void SetupOwnedEffects(CharacterOwnedEffectsController& rows, const PlayerInstance& character);
constexpr Vec2 bonusRowsSize = {382, 195};

// Returns the name of the hero's rarity, in its colour.
std::string DescribeRarity(const CharacterUnitSO& character);

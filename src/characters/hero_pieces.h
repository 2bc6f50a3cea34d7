#pragma once

#include "visuals/player_ui_avatar.h"

class ParticleImage;
class PlayerInstance;
class RankSO;
class RoleSO;
class UniqueSkillSO;

// What the screens of heroes have in common.

// The colour of a role, dark enough for a hero to stand before it.
Color FindGroundColor(const RoleSO& role);

// Rays in the colour of a role, behind a hero.
class RoleBackdrop : public Component {
public:
    void Show(const RoleSO& role);
    void Build();

private:
    Frame* frame = nullptr;
};
RoleBackdrop& AddRoleBackdrop(Parent parent, const Place& place);

// A hero on a round floor before the rays of his role.
class PlayerCharacterView : public Component {
public:
    // With what the player has equipped, as he stands in the fight.
    void RefreshGearedView(const CharacterUnitSO& character);
    void ShowPortrait(const CharacterUnitSO& character);
    void ShowUnarmed(const CharacterUnitSO& character);  // in an offer

    void TriggerUpgradeVFX();  // a shard is drawn into him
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
// His feet stand `feetAbove` over the lower edge.
PlayerCharacterView& AddHeroStage(Parent parent, const Place& place, float heroHeight, float feetAbove);

// Tells of a hero's own skill.
class CharacterUniqueSkillController : public Component {
public:
    void SetUniqueSkillInfo(const UniqueSkillSO* uniqueSkill);  // none hides it
    void Build();

private:
    Label *skillName = nullptr, *skillDescription = nullptr;
    Image* skillImage = nullptr;
};
CharacterUniqueSkillController& AddUniqueSkillPanel(Parent parent, const Place& place);

// The five bonuses of levels and that of promotions; a press on one tells what it does.
class CharacterOwnedEffectsController;
CharacterOwnedEffectsController& AddBonusRows(Parent parent, const Place& place);
void SetupOwnedEffects(CharacterOwnedEffectsController& rows, const PlayerInstance& character);
constexpr Vec2 bonusRowsSize = {382, 195};

// The name of his rarity, in its colour.
std::string DescribeRarity(const CharacterUnitSO& character);

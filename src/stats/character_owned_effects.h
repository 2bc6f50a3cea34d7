#pragma once

#include "engine/objects/event.h"
#include "engine/objects/object.h"

class Frame;
class Image;
class Label;
class OwnedEffectCharacter;

// One bonus of a character: its picture, and the level that unlocks it.
class PlayerCharacterOwnedEffectItem : public Component {
public:
    Event<PlayerCharacterOwnedEffectItem*> OnButtonOwnedPressed;
    const OwnedEffectCharacter* ownedEffectData = nullptr;
    bool isUnlocked = false;
    int levelOwnedRequired = 0;

    void SetOwnedEffect(bool unlocked, const OwnedEffectCharacter& effect, int levelRequired);
    void SetPromotionOwnedEffect(const OwnedEffectCharacter& effect, int promotionsApplied);

    void Wake() override;

private:
    void Show(bool unlocked, const OwnedEffectCharacter& effect);

    Frame* back = nullptr;
    Image* image = nullptr;
    Label* unlockLevel = nullptr;
    Image* promotionMark = nullptr;
};

// Shows what a pressed bonus does. Pressing the same one again or leaving the page closes it.
class OwnedEffectInfoController : public Component {
public:
    void SetupOwnedInfoPanel(PlayerCharacterOwnedEffectItem* item);
    void SetupPromotionOwnedInfoPanel(PlayerCharacterOwnedEffectItem* item, int promotionsApplied);
    void HideOwnedInfoPanel();

    void Wake() override;
    void Enabled() override { HideOwnedInfoPanel(); }

private:
    bool OpensFor(const PlayerCharacterOwnedEffectItem& item);
    void Show(bool unlocked);

    Object* ownedInfoPanel = nullptr;
    Label* ownedEffectText = nullptr;
    Label* unlockingLevelText = nullptr;
    Label* allCharactersText = nullptr;
    int lastLvlOwned = -1;  // level of the bonus that is shown, or -1
};

// The bonuses of one character: those for its levels, and last the one for promotions. Takes up 382 x 195
// units.
class CharacterOwnedEffectsController : public Component {
public:
    void Setup(const std::vector<OwnedEffectCharacter>& ownedEffects,
               const std::vector<OwnedEffectCharacter>& ownedEffectsPromotions, int characterLevel,
               int characterPromotionsApplied);

    void Wake() override;

private:
    std::vector<PlayerCharacterOwnedEffectItem*> ownedEffectItems;
    PlayerCharacterOwnedEffectItem* ownedEffectItemPromotions = nullptr;
    OwnedEffectInfoController* ownedEffectInfoController = nullptr;
};

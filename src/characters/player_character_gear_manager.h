#pragma once

#include <optional>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/characters/characters.h"

// Raises the hero in use: shards give levels, and promotions allow further levels. Also opens the gear slots.
// Only a promotion saves immediately; everything else waits for the regular save.
class PlayerCharacterGearManager : public Component {
public:
    // Returns the experience that one shard gives, with the player's bonus.
    static int CalculateShardExperience();
    // Spends one shard, and returns whether it did. If the player has none, offers more or says where they
    // are found.
    static bool UpgradeCharacter();
    // Returns whether the player could get shards for a video now.
    static bool IsShardVideoAvailable();

    struct Promotion {
        ResourceAmount gold, manuals;  // the promotion's price
        int nextCap;
        const OwnedEffectCharacter* effect;
        IdleNumber percentage;  // the bonus of all the hero's promotions, including this one
    };
    // Returns nothing unless the hero is due for promotion.
    static std::optional<Promotion> FindNextPromotion(const PlayerInstance& character);
    // Returns whether it was bought: the hero must be due for promotion, and the player must have both
    // prices.
    static bool Promote(PlayerInstance& character);

    // Opens the gear slots whose condition is met. A slot never closes again. The manager also does this
    // regularly by itself.
    static void UpdateUnlockableSlots();

    void Start() override;

private:
    Routine WatchSlots();
};

PlayerInstance& GetCurrentCharacter();

// Gives the player this hero. The caller must save.
void GetNewCharacter(const CharacterUnitSO* newCharacter);

Event<>& OnCharacterEnhanced();      // a shard was spent
Event<>& OnLevelUpCharacter();       // once for each level before the promotions begin
Event<>& OnLevelUpCharacterPromo();  // for promoted heroes, once for each shard, however many levels it gives
Event<>& OnPromoteCharacter();
Event<>& OnNewCharacterGetted();
// A level or a promotion has unlocked this bonus. The number is what the bonus is now worth, in percent.
Event<const OwnedEffectCharacter*, IdleNumber>& OnOwnedEffectUnlocked();

void BuildHeroes();

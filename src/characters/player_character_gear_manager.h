#pragma once

#include <optional>

#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "records/characters/characters.h"

// How the hero in use grows: shards become levels, and promotions open further levels. Also opens his gear
// slots. Nothing here saves, but for a promotion; the regular save takes the rest.
class PlayerCharacterGearManager : public Component {
public:
    // What one shard gives with the player's bonus.
    static int CalculateShardExperience();
    // Spends one shard, and answers whether it did. Without a shard it offers more.
    static bool UpgradeCharacter();
    // A video would bring shards now.
    static bool IsShardVideoAvailable();

    struct Promotion {
        ResourceAmount gold, manuals;  // its price
        int nextCap;
        const OwnedEffectCharacter* effect;
        IdleNumber percentage;  // of all his promotions together, with this one
    };
    // None unless he waits for it.
    static std::optional<Promotion> FindNextPromotion(const PlayerInstance& character);
    // Answers whether it was bought: he must wait for it, and both prices must be there.
    static bool Promote(PlayerInstance& character);

    // Opens the gear slots whose time has come; none ever closes. It looks for them by itself too.
    static void UpdateUnlockableSlots();

    void Start() override;

private:
    Routine WatchSlots();
};

PlayerInstance& GetCurrentCharacter();

// The player owns this hero from now on. The caller saves.
void GetNewCharacter(const CharacterUnitSO* newCharacter);

Event<>& OnCharacterEnhanced();      // a shard was spent
Event<>& OnLevelUpCharacter();       // once for each level before the promotions begin
Event<>& OnLevelUpCharacterPromo();  // once for each shard behind them, after its levels
Event<>& OnPromoteCharacter();
Event<>& OnNewCharacterGetted();
// A level or a promotion has brought this bonus, which is now worth so many percent.
Event<const OwnedEffectCharacter*, IdleNumber>& OnOwnedEffectUnlocked();

void BuildHeroes();

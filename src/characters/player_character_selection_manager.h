#pragma once

#include <memory>
#include <string>

#include "engine/objects/event.h"

class PlayerInstance;
class ResourceAmount;

// Changes the hero who fights, and lets the player buy heroes or find out where to get them.
namespace PlayerCharacterSelectionManager {

// What the player can do with a hero now.
enum class Action { InUse, Equip, Buy, Obtain, CannotObtain };
Action FindAction(const PlayerInstance& character);

// Does nothing if the hero is not owned, or already in use.
void EquipNewCharacter(const std::shared_ptr<PlayerInstance>& character);

ResourceAmount GetGemPrice(const PlayerInstance& character);  // only if the hero's action is `Buy`
// Pays for the hero, unlocks him and saves. Returns whether he was bought. If gems are missing, offers more.
bool MethodGems(const PlayerInstance& character);

// Opens the screen where the player can get the hero: the season pass, the shop or the reward track. For a
// login reward, a notice says how.
void FollowMethod(const PlayerInstance& character);
// Returns the text of a notice that says why the player cannot get the hero now.
std::string ExplainCannotObtain(const PlayerInstance& character);

}  // namespace PlayerCharacterSelectionManager

Event<>& OnNewCharacterEquipped();

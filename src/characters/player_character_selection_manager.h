#pragma once

#include <memory>
#include <string>

#include "engine/objects/event.h"

class PlayerInstance;
class ResourceAmount;

// Choosing the hero who fights, and the ways to those whom the player does not own.
namespace PlayerCharacterSelectionManager {

// The one thing that the player can do about a hero.
enum class Action { InUse, Equip, Buy, Obtain, CannotObtain };
Action FindAction(const PlayerInstance& character);

// Nothing happens for one who is not owned, or is in use.
void EquipNewCharacter(const std::shared_ptr<PlayerInstance>& character);

ResourceAmount GetGemPrice(const PlayerInstance& character);  // of one whose action is `Buy`
// Pays, hands him over and saves; answers whether it did. Short of gems it offers more.
bool MethodGems(const PlayerInstance& character);

// Leads to where he is won: the pass, the shop, the reward track; or tells how.
void FollowMethod(const PlayerInstance& character);
// Why that way is closed, for a notice.
std::string ExplainCannotObtain(const PlayerInstance& character);

}  // namespace PlayerCharacterSelectionManager

Event<>& OnNewCharacterEquipped();

#pragma once

struct StorePurchase;

// Knows which purchases the player's current state already includes.
//
// A save has no room for receipts, and a note in another file could reach the disk without the save. So
// before the goods are given, a line is written here that can be checked against the save: "this purchase is
// the third of its offer". If the save's lifetime counter for that offer is lower, the save with the goods
// was lost, and the player still has to get them.
namespace purchase_ledger {

bool IsGranted(const StorePurchase& purchase);
// Call this right before counting the purchase on its offer. False means that the line is not on the disk:
// the goods must wait. If they were given now, the server would save them without the line, and every start
// would grant them again.
[[nodiscard]] bool WriteAhead(const StorePurchase& purchase);

}  // namespace purchase_ledger

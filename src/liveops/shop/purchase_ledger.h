#pragma once

struct StorePurchase;

// Knows which purchases the running state of the player holds.
//
// A save has no room for receipts, and a mark beside it could reach the disk without it. So a line is written
// ahead of the goods, and names a witness within the save: "this purchase is the third of its offer". While
// the offer's lifetime counter stands below that, the save that held the goods was lost, and they are still
// owed.
namespace purchase_ledger {

bool IsGranted(const StorePurchase& purchase);
// Right before the purchase is counted on its offer. False: the line is not on the disk, and the goods must
// wait. The server would keep them without it, and every start would grant them anew.
[[nodiscard]] bool WriteAhead(const StorePurchase& purchase);

}  // namespace purchase_ledger

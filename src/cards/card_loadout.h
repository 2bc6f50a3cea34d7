#pragma once

#include "engine/objects/object.h"
#include "records/cards/cards.h"

class UnlockeableSlotSO;

// The slots of skills or of companions, the cards in them, and the card that waits while all slots are taken.
// Exists from the start of the scene; the loadout page, the detail window and replace mode only use it.
//
//     class PlayerSkillInventoryManager : public CardLoadout {
//     public:
//         PlayerSkillInventoryManager() : CardLoadout(CardKind::Skill) {}
//         Details Describe(const ICard& card) const override;
//         void Apply() override { ... the skill bar takes the new skills ... }
//     };
//     AddLoadoutPage(page, CardKind::Skill);
class CardLoadout : public Component {
public:
    explicit CardLoadout(CardKind kind) : kind(kind) {}
    static CardLoadout* Of(CardKind kind);  // of the running mode, or null

    const CardKind kind;

    // The facts that depend on the kind of card, for the detail window. Empty texts are left out.
    struct Details {
        std::string description, dps, duration;
    };
    virtual Details Describe(const ICard& card) const = 0;

    struct Slot {
        std::shared_ptr<ICard> card;  // null while the slot is free
        bool isUnlocked;
        UnlockeableSlotSO* lock;
    };
    std::vector<Slot> GetSlots() const;

    // Puts the card into the first free slot. If all are taken, the card waits: open replace mode, where the
    // player chooses a slot.
    void TryEquip(const std::shared_ptr<ICard>& card);
    void Unequip(const std::shared_ptr<ICard>& card);
    // Fills the open slots with these cards in order. Slots that are left over become empty.
    void EquipInOrder(const Cards& cards);

    const std::shared_ptr<ICard>& GetWaitingCard() const { return waitingCard; }
    void SwitchInto(int slot);
    void ExitSwitchMode() { waitingCard = nullptr; }

    // Opens the slots whose condition is now met. The loadout also does this regularly by itself.
    void UpdateUnlockableSlots();

    void Start() override;

protected:
    // Called when the cards in the slots have changed: passes the change on to the fight.
    virtual void Apply() = 0;

private:
    void PatchSlots();
    Routine WatchLocks();
    void Put(int slot, const std::shared_ptr<ICard>& card);  // null empties the slot
    void Changed();

    std::shared_ptr<ICard> waitingCard;
};

#pragma once

#include "engine/objects/object.h"
#include "records/cards/cards.h"

class UnlockeableSlotSO;

// The slots of skills or of companions: what sits in them, and the card that waits while all are taken. Lives
// from the scene's start; the loadout page, the detail window and replace mode only ask it.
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
    static CardLoadout* Of(CardKind kind);  // the running mode's, or none

    const CardKind kind;

    // What only this kind of card can tell the detail window; an empty text is left out.
    struct Details {
        std::string description, dps, duration;
    };
    virtual Details Describe(const ICard& card) const = 0;

    struct Slot {
        std::shared_ptr<ICard> card;  // none while it is free
        bool isUnlocked;
        UnlockeableSlotSO* lock;
    };
    std::vector<Slot> GetSlots() const;

    // Into the first free slot; when there is none the card waits, and replace mode asks for one.
    void TryEquip(const std::shared_ptr<ICard>& card);
    void Unequip(const std::shared_ptr<ICard>& card);
    // The open slots get these cards in order; those left over end empty.
    void EquipInOrder(const Cards& cards);

    const std::shared_ptr<ICard>& GetWaitingCard() const { return waitingCard; }
    void SwitchInto(int slot);
    void ExitSwitchMode() { waitingCard = nullptr; }

    // Opens the slots whose condition is met by now. It looks for them by itself too.
    void UpdateUnlockableSlots();

    void Start() override;

protected:
    // The slots have changed: the fight takes them over.
    virtual void Apply() = 0;

private:
    void PatchSlots();
    Routine WatchLocks();
    void Put(int slot, const std::shared_ptr<ICard>& card);  // none empties it
    void Changed();

    std::shared_ptr<ICard> waitingCard;
};

#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

// All cards of one kind, even those that the player never obtained, and the slots in which some of them are
// equipped. A slot has `isFilled`, `IsUnlocked` and `Content()`; a card has `isEquiped` and a `uid`.
template <class Card, class Slot>
class PlayerConfiguration {
public:
    std::vector<std::shared_ptr<Card>> instances;  // in the order of their models
    std::vector<std::shared_ptr<Slot>> slots;

    // Slots that are unlocked and empty.
    std::vector<std::shared_ptr<Slot>> GetEquipableSlots() const {
        std::vector<std::shared_ptr<Slot>> free;
        std::ranges::copy_if(slots, std::back_inserter(free),
                             [](const auto& slot) { return !slot->isFilled && slot->IsUnlocked; });
        return free;
    }
    // Also finds a slot that was emptied but still holds the card.
    std::shared_ptr<Slot> GetSlotWithSkillInstance(const std::shared_ptr<Card>& card) const {
        const auto found =
            std::ranges::find_if(slots, [&](const auto& slot) { return slot->Content() == card; });
        return found == slots.end() ? nullptr : *found;
    }
    // Call `EmptySlot` on a filled slot first. Otherwise, its old card stays marked as equipped.
    void FillSlot(Slot& slot, const std::shared_ptr<Card>& card) {
        slot.Content() = card;
        if (card) card->isEquiped = true;
        slot.isFilled = true;
    }
    // Frees the slot, but leaves the card in `Content()`.
    void EmptySlot(Slot& slot) {
        if (slot.Content()) slot.Content()->isEquiped = false;
        slot.isFilled = false;
    }
    // Points every filled slot at the card in `instances` with the same `uid`, or at null if there is none.
    void Synchronize() {
        for (const auto& slot : slots) {
            if (!slot->isFilled || !slot->Content()) continue;
            const std::string uid = slot->Content()->UID();
            const auto owned =
                std::ranges::find_if(instances, [&](const auto& card) { return card->UID() == uid; });
            slot->Content() = owned == instances.end() ? nullptr : *owned;
        }
    }
    // The cards in filled slots, in slot order.
    std::vector<std::shared_ptr<Card>> GetEquiped() const {
        std::vector<std::shared_ptr<Card>> equiped;
        for (const auto& slot : slots) {
            if (slot->isFilled && slot->Content()) equiped.push_back(slot->Content());
        }
        return equiped;
    }
};

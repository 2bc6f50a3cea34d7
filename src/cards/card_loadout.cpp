#include "cards/card_loadout.h"

#include <algorithm>

#include "player/feature_lock.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "widgets/lock_cover.h"

namespace {

// The slots of skills and of companions have different classes, but are used in the same way.
template <class Use>
void WithSlots(CardKind kind, Use use) {
    PlayerGameplayDataInstance* player = GetPlayerData();
    if (!player) return;
    if (kind == CardKind::Skill) use(player->skillPlayerConfiguration);
    if (kind == CardKind::Companion) use(player->companionPlayerConfiguration);
}

bool IsReached(UnlockeableSlotSO* lock) { return FeatureLock{.slot = lock}.IsReached(); }

}  // namespace

CardLoadout* CardLoadout::Of(CardKind kind) {
    const std::vector<CardLoadout*> loadouts = FindAll<CardLoadout>();
    const auto found = std::ranges::find(loadouts, kind, &CardLoadout::kind);
    return found == loadouts.end() ? nullptr : *found;
}

void CardLoadout::Start() {
    UpdateUnlockableSlots();
    PatchSlots();
    StartRoutine(WatchLocks());
}

void CardLoadout::PatchSlots() {
    for (const Slot& slot : GetSlots()) {
        if (slot.card && !IsReached(slot.lock)) Unequip(slot.card);
    }
}

Routine CardLoadout::WatchLocks() {
    for (;;) {
        co_await Seconds(lockCheckSeconds);
        UpdateUnlockableSlots();
    }
}

void CardLoadout::UpdateUnlockableSlots() {
    bool hasOpened = false;
    WithSlots(kind, [&](auto& configuration) {
        for (const auto& slot : configuration.slots) {
            if (slot->IsUnlocked || !IsReached(slot->GetModel()->unlockeableSlotSO)) continue;
            slot->IsUnlocked = hasOpened = true;
        }
    });
    if (hasOpened) OnCardsChanged().Raise();
}

std::vector<CardLoadout::Slot> CardLoadout::GetSlots() const {
    std::vector<Slot> slots;
    WithSlots(kind, [&](auto& configuration) {
        for (const auto& slot : configuration.slots) {
            slots.push_back({slot->isFilled ? slot->Content() : nullptr, slot->IsUnlocked,
                             slot->GetModel()->unlockeableSlotSO});
        }
    });
    return slots;
}

// --- Equipping ---

void CardLoadout::TryEquip(const std::shared_ptr<ICard>& card) {
    if (card->isEquiped || card->IsLocked()) return;
    const std::vector<Slot> slots = GetSlots();
    const auto free =
        std::ranges::find_if(slots, [](const Slot& slot) { return slot.isUnlocked && !slot.card; });
    if (free != slots.end()) {
        Put(static_cast<int>(free - slots.begin()), card);
        Changed();
    } else if (std::ranges::any_of(slots, &Slot::isUnlocked)) {
        waitingCard = card;
    }
}

void CardLoadout::Unequip(const std::shared_ptr<ICard>& card) {
    const std::vector<Slot> slots = GetSlots();
    const auto holder = std::ranges::find(slots, card, &Slot::card);
    if (holder != slots.end()) Put(static_cast<int>(holder - slots.begin()), nullptr);
    Changed();
}

void CardLoadout::EquipInOrder(const Cards& cards) {
    UpdateUnlockableSlots();
    const std::vector<Slot> slots = GetSlots();
    const int count = static_cast<int>(slots.size());
    for (int slot = 0; slot < count; ++slot) Put(slot, nullptr);
    auto next = cards.begin();
    for (int slot = 0; slot < count && next != cards.end(); ++slot) {
        if (slots[slot].isUnlocked) Put(slot, *next++);
    }
    Changed();
}

void CardLoadout::SwitchInto(int slot) {
    if (!waitingCard || !GetSlots()[slot].isUnlocked) return;
    if (!waitingCard->isEquiped) Put(slot, waitingCard);
    ExitSwitchMode();
    Changed();
}

void CardLoadout::Put(int index, const std::shared_ptr<ICard>& card) {
    WithSlots(kind, [&](auto& configuration) {
        auto& slot = *configuration.slots[index];
        if (slot.isFilled) configuration.EmptySlot(slot);
        slot.Content() = nullptr;
        const auto owned =
            std::ranges::find_if(configuration.instances, [&](const auto& other) { return other == card; });
        if (owned != configuration.instances.end()) configuration.FillSlot(slot, *owned);
    });
}

void CardLoadout::Changed() {
    Apply();
    OnCardsChanged().Raise();
    OnRecalculateTotalPower().Raise();
}

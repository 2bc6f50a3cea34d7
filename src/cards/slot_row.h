#pragma once

#include "cards/card_loadout.h"
#include "widgets/card_view.h"

// Shows the slots of a loadout side by side, named "Slot 1", "Slot 2" and so on. Each is filled, free, or
// locked with its condition.
class SlotRow : public Component {
public:
    static constexpr float top = 8, height = 156;  // its place on the loadout page

    enum class Mode {
        Loadout,  // a filled slot has a minus button
        Replace,  // a hand points at each open slot
    };
    explicit SlotRow(Mode mode) : mode(mode) {}

    Event<int> OnPressed, OnMinusPressed;

    // Updates the slots, with an animation where the card has changed.
    void Show(const CardLoadout& loadout);
    void Clear();  // call this before showing another loadout
    void Disabled() override { isSeen = false; }

private:
    struct SlotView {
        CardView* view;
        Object* marker;
        const ICard* card = nullptr;
    };
    void AddSlot(const CardLoadout::Slot& slot, CardKind kind);

    Mode mode;
    std::vector<SlotView> views;
    bool isSeen = false;
};

SlotRow& AddSlotRow(Parent parent, float top, SlotRow::Mode mode);

#pragma once

#include "cards/card_loadout.h"
#include "widgets/card_view.h"

// The slots of a loadout side by side, named "Slot 1" and on: filled, free, or locked with their condition.
class SlotRow : public Component {
public:
    static constexpr float top = 8, height = 156;  // on the page

    enum class Mode {
        Loadout,  // a filled one offers its minus
        Replace,  // the open ones are marked, and beckon
    };
    explicit SlotRow(Mode mode) : mode(mode) {}

    Event<int> OnPressed, OnMinusPressed;

    // A slot whose card has changed shows that it has.
    void Show(const CardLoadout& loadout);
    void Clear();  // before it shows another loadout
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

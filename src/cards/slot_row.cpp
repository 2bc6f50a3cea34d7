#include "cards/slot_row.h"

#include <fmt/format.h>

#include "engine/interface/particle_image.h"
#include "widgets/badges.h"
#include "widgets/celebration.h"
#include "widgets/lock_cover.h"

namespace {

constexpr float gap = 19;

}  // namespace

SlotRow& AddSlotRow(Parent parent, float top, SlotRow::Mode mode) {
    Object& row = AddRow(parent, {Stretch(), Top(top, SlotRow::height)}, gap).GetObject();
    row.name = "Slots";
    return row.Add<SlotRow>(mode);
}

void SlotRow::AddSlot(const CardLoadout::Slot& slot, CardKind kind) {
    const int index = static_cast<int>(views.size());
    Box& place = AddBox(*this, At(0, 0, height, height), fmt::format("Slot {}", index + 1));

    Button& free = AddBareButton(place, "Free", Fill());
    AddFrame(free, Fill(), frames::panel, theme::well, 0.72f);
    AddImage(free, Center(60, 60), "icons/plus", theme::mutedText);
    AddNamedBadge(free, kind == CardKind::Skill ? "Hero/Skills/Empty slot" : "Hero/Companions/Empty slot",
                  42);
    Object& marker = AddFrame(place, Fill(-8), frames::ring, theme::number, 0.85f).GetObject();
    marker.Get<Frame>()->receivesTouches = false;
    AddPointingHand(marker, {Middle(76, 6), Bottom(-62, 76)}).SetActive(true);

    CardView& view = AddCard(place, "Card", {}, height);
    view.SetMark(mode == Mode::Loadout ? CardView::Mark::TakeOut : CardView::Mark::None);
    for (Button* button : {&free, view.button})
        button->OnClick.Add(*this, [this, index] { OnPressed.Raise(index); });
    view.takeOut->OnClick.Add(*this, [this, index] { OnMinusPressed.Raise(index); });
    marker.SetSiblingIndex(-1);

    LockCover& cover = AddLockCover(place, {.slot = slot.lock});
    ParticleImage& sparkles = AddSparkles(place, Fill(), 14, 420);
    cover.OnOpened.Add(sparkles, &ParticleImage::Play);
    views.push_back({&view, &marker});
}

void SlotRow::Show(const CardLoadout& loadout) {
    const std::vector<CardLoadout::Slot> slots = loadout.GetSlots();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (i == views.size()) AddSlot(slots[i], loadout.kind);
        const auto& card = slots[i].card;
        SlotView& slot = views[i];
        Object& place = *slot.view->GetObject().GetParent();
        slot.view->GetObject().SetActive(card != nullptr);
        place.FindChild("Free")->SetActive(!card && slots[i].isUnlocked);
        slot.marker->SetActive(mode == Mode::Replace && slots[i].isUnlocked);
        if (card) slot.view->Show(*card, CardView::Detail::Level);
        if (std::exchange(slot.card, card.get()) == card.get() || !isSeen) continue;
        Swell(place, card ? 0.35f : -0.2f, 0.4f);
        if (card) place.GetInChildren<ParticleImage>()->Play();
    }
    isSeen = true;
}

void SlotRow::Clear() {
    DestroyChildren(GetObject());
    views.clear();
    isSeen = false;
}

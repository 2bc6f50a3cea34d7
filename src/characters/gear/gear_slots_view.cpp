#include "characters/gear/gear_slots_view.h"

#include "records/player/player.h"
#include "widgets/badges.h"
#include "widgets/card_view.h"
#include "widgets/lock_cover.h"
#include "widgets/simple_panel.h"

namespace {

class PlayerCharacterGearSlot : public LiveView {
public:
    PlayerCharacterGearSlot(GearSlotSO& gearSlot, float size) : gearSlot(gearSlot), size(size) {}

private:
    void Build() override {
        const GearTypeSO& type = *gearSlot.gearType;
        Button& button = AddBareButton(*this, type.ID, Fill());
        const TileParts empty = AddTile(button, Fill(), theme::well, type.UnequippdGearTypeSprite);
        empty.icon.color = theme::deepWell.WithAlpha(0.7f);
        AddImage(empty.frame, Center(56, 56), "icons/plus");
        card = &AddCardPicture(button, At(0, 0, size, size));
        AddNamedBadge(button, "Hero/Hero/" + type.ID);
        cover = &AddLockCover(*this, {.slot = gearSlot.unlockeableSlotSO}).GetObject();

        button.OnClick.Add(*this, [&type] { OpenScreen("Gear", type.ID); });
        Follow(OnCardsChanged());
    }

    void Refresh() override {
        const auto slot =
            GetPlayerData()->gearPlayerConfiguration.GetGearSlotInstanceFilteredByType(gearSlot.gearType);
        const bool isFilled = slot->isFilled && slot->gearInstance;
        card->GetObject().SetActive(isFilled);
        if (isFilled) card->Show(*slot->gearInstance, CardView::Detail::Level);
        cover->SetActive(!isFilled && !slot->IsUnlocked);
    }

    GearSlotSO& gearSlot;
    float size;
    CardView* card = nullptr;
    Object* cover = nullptr;
};

}  // namespace

void AddGearSlotsView(Parent parent, const Place& place) {
    Box& column = AddBox(parent, place, "Gear slots");
    const float size = place.across.end - place.across.begin;
    const auto& slots = GetPlayerData()->gearPlayerConfiguration.slots;
    const float gaps = std::max(static_cast<float>(slots.size()) - 1, 1.0f);
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const float part = static_cast<float>(i) / gaps;
        const Span down = {part, -size * part, part, size * (1 - part)};
        AddBox(column, {Stretch(), down}, slots[i]->GetModel()->ID)
            .GetObject()
            .Add<PlayerCharacterGearSlot>(*slots[i]->GetModel(), size);
    }
}

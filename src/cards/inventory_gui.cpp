#include "cards/inventory_gui.h"

#include <fmt/format.h>

#include "cards/card_detail.h"
#include "cards/card_list.h"
#include "cards/card_presses.h"
#include "cards/card_upgrades.h"
#include "cards/slot_row.h"
#include "cards/summons/open_shop_action.h"
#include "records/player/player_cards.h"
#include "widgets/badges.h"
#include "widgets/live_view.h"

namespace {

constexpr float buttonHeight = 92;

class InventoryGUI : public LiveView {
public:
    explicit InventoryGUI(CardKind kind) : kind(kind) {}

private:
    void Build() override {
        slots = &AddSlotRow(*this, SlotRow::top, SlotRow::Mode::Loadout);
        Frame& well = AddFrame(*this, {Stretch(12, 12), Stretch(186, buttonHeight + 24)}, frames::panel,
                               theme::well, 0.85f);
        totalOwnedEffect =
            &AddLabel(well, {Stretch(24, 24), Top(12, 52)}, "", {36, theme::softText}, Align::Center);
        list = &AddCardList(well, Stretch(60, 22), GetScreenSize().x - 36);
        upgradeAll = &AddActionButton(*this, "Upgrade all", {Middle(510, -261), Bottom(14, buttonHeight)},
                                      theme::buy, "Upgrade all", "icons/arrow");
        AddNamedBadge(*upgradeAll,
                      kind == CardKind::Skill ? "Hero/Skills/Upgrade" : "Hero/Companions/Upgrade", 42);
        summon = &AddActionButton(*this, "Summon", {Middle(510, 261), Bottom(14, buttonHeight)},
                                  theme::action, "Summon", "icons/chest");
        AddNamedBadge(*summon,
                      kind == CardKind::Skill ? "Summon mission/skills" : "Summon mission/companions", 42);

        list->decorate = [](CardView& view, const ICard& card) {
            using Mark = CardView::Mark;
            view.SetMark(card.isEquiped ? Mark::TakeOut : card.IsLocked() ? Mark::None : Mark::Add);
        };
        list->OnPressed.Add(*this,
                            [this](std::shared_ptr<ICard> card) { ShowCardDetail(card, list->GetListed()); });
        list->OnCornerPressed.Add(*this, ToggleCardEquipped);
        slots->OnPressed.Add(*this, &InventoryGUI::PressSlot);
        slots->OnMinusPressed.Add(*this, [this](int slot) {
            if (const auto card = GetCardIn(slot)) ToggleCardEquipped(card);
        });
        upgradeAll->OnClick.Add(*this, [this] { PressUpgradeAll(family); });
        summon->OnClick.Add(*this, [this] {
            if (!family.empty()) GoToShop(*family.front());
        });
        Follow(OnCardsChanged());
    }

    void Refresh() override {
        family = GetPlayerCards(kind);
        if (const CardLoadout* loadout = CardLoadout::Of(kind)) slots->Show(*loadout);
        list->Setup(family);
        totalOwnedEffect->text =
            fmt::format("Owned Effect: <color=#F7FF40>ATK +{}</color>", SumOwnedEffect(family).ToPercent());
        const bool canUpgrade = IsAnyUpgradeable(family);
        upgradeAll->GetObject().Get<Frame>()->color = canUpgrade ? theme::buy : theme::disabled;
        const bool canSummon = !family.empty() && IsSummonUnlocked(*family.front());
        summon->GetObject().Get<Frame>()->color = canSummon ? theme::action : theme::disabled;
    }

    std::shared_ptr<ICard> GetCardIn(int slot) const {
        const CardLoadout* loadout = CardLoadout::Of(kind);
        return loadout ? loadout->GetSlots()[slot].card : nullptr;
    }

    void PressSlot(int slot) {
        if (const auto card = GetCardIn(slot)) return ShowCardDetail(card, list->GetListed());
        list->BounceCorners();
    }

    CardKind kind;
    Cards family;
    SlotRow* slots = nullptr;
    Label* totalOwnedEffect = nullptr;
    CardList* list = nullptr;
    Button *upgradeAll = nullptr, *summon = nullptr;
};

}  // namespace

void AddLoadoutPage(Parent parent, CardKind kind) {
    AddBox(parent, Fill(), "Loadout").GetObject().Add<InventoryGUI>(kind);
}

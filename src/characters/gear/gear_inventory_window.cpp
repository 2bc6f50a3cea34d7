// The cards of one type of gear, which is the window's subject: "weapon", "armour" or "tag".

#include <fmt/format.h>

#include <algorithm>

#include "cards/card_list.h"
#include "cards/card_presses.h"
#include "cards/card_upgrades.h"
#include "cards/summons/open_shop_action.h"
#include "characters/gear/gear_inventory_manager.h"
#include "characters/gear/gear_inventory_visualization.h"
#include "characters/gear/optimize_equipment_action.h"
#include "records/battle/weapons.h"
#include "records/liveops/vip.h"
#include "records/player/player.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float buttonHeight = 146, buttonWidth = 326, footHeight = buttonHeight + 46;
constexpr Vec2 largestSize = {1064, 1790};  // with more cards, the list scrolls
constexpr float detailTop = 72, listTop = detailTop + GearInventoryVisualization::height + 70;

const Sound equipSound("equip");

const char* NameFamily(const GearTypeSO& type) {
    return type.GearTypeValue == weaponTypeValue   ? "Weapons"
           : type.GearTypeValue == armourTypeValue ? "Helmets"
                                                   : "Tags";
}

Button& AddFootButton(Frame& panel, const std::string& name, Span across, Color color,
                      const std::string& icon) {
    Button& button = AddButton(panel, name, {across, Bottom(26, buttonHeight)}, color);
    AddImage(button, {Left(18, 80), Middle(80, -5)}, icon);
    AddCaption(button, name, {Stretch(100, 20), Stretch(14, 24)}, theme::name).wraps = true;
    return button;
}

// Shown while a mission asks for summons from this section of the shop.
Object& AddMissionMark(Button& summon, const std::string& section) {
    Object& mark = AddBox(summon, Fill(), "Mission mark").GetObject();
    AddNamedBadge(mark, "Summon mission/" + section);
    return mark;
}

void Paint(Button& button, Color color) { button.GetObject().Get<Frame>()->color = color; }

class GearInventoryGUI : public ISimplePanel {
    // --- Layout ---

    void Build() override {
        const WindowParts window = MakeWindowParts("Weapons", largestSize);
        title = &window.title;
        Frame& panel = window.panel;
        panelBox = panel.GetObject().Get<Box>();

        detail = &AddGearVisualization(panel,
                                       {Stretch(24, 24), Top(detailTop, GearInventoryVisualization::height)});
        gearTotalOwnedEffect =
            &AddLabel(panel, {Stretch(24, 24), Top(listTop - 56, 52)}, "", theme::name, Align::Center);
        list = &AddCardList(panel, Stretch(listTop, footHeight));
        AddImage(panel, {Stretch(8, 8), Bottom(footHeight - 4, 5)}, frames::plain, theme::ink);
        BuildButtons(panel);

        list->decorate = [this](CardView& view, const ICard& card) {
            Decorate(view, static_cast<const GearInstance&>(card));
        };
        list->OnPressed.Add(*this, [this](std::shared_ptr<ICard> card) {
            selected = std::static_pointer_cast<GearInstance>(card);
            Refresh();
        });
        detail->equipButton->OnClick.Add(*this, &GearInventoryGUI::Equip);
        detail->enhanceButton->OnClick.Add(*this, &GearInventoryGUI::Upgrade);
        Follow(OnCardsChanged());
        Follow(OnVipCalculated());
    }

    void BuildButtons(Frame& panel) {
        enhanceAllButton =
            &AddFootButton(panel, "Upgrade all", Left(24, buttonWidth), theme::buy, "icons/arrow");
        optimizeButton = &AddFootButton(panel, "Optimize", Middle(buttonWidth), theme::special, "icons/wand");
        summonButton = &AddFootButton(panel, "Summon", Right(24, buttonWidth), theme::action, "icons/chest");
        gearMission = &AddMissionMark(*summonButton, "gear");
        tagMission = &AddMissionMark(*summonButton, "tags");
        gearAlarm = &AddBadge(*enhanceAllButton, Badge::Alert);
        vipMark = &AddImage(*optimizeButton, {Right(-14, 66), Top(-26, 66)}, "icons/crown").GetObject();

        enhanceAllButton->OnClick.Add(*this, [this] { PressUpgradeAll(family); });
        optimizeButton->OnClick.Add(*this, [] {
            if (auto* action = Singleton<OptimizeEquipmentAction>::get()) action->Press();
        });
        summonButton->OnClick.Add(*this, [this] { GoToShop(*selected); });
        OnGearEquipped().Add(*this, [this](GearInstance* gear) {
            if (!IsOpen() || gear->GearType() != selected->GearType()) return;
            SelectDefaultGear(*gear->GearType());
            detail->Show(*selected);
            detail->Celebrate();
        });
    }

    // --- What it shows ---

    void Opened() override {
        const GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
        const GearTypeSO* type = FindAsset<GearTypeSO>(subject);
        if (!type) type = gear.slots.front()->GearType();
        family = AsCards(gear.GetGearInstancesFilteredByType(type));
        title->text = NameFamily(*type);
        const bool areTags = type->GearTypeValue == tagTypeValue;
        gearMission->SetActive(!areTags);
        tagMission->SetActive(areTags);
        SelectDefaultGear(*type);
    }

    // Selects the equipped gear. If there is none, selects the best that the player owns, or else the first
    // in the list.
    void SelectDefaultGear(const GearTypeSO& type) {
        const GearPlayerConfiguration& gear = GetPlayerData()->gearPlayerConfiguration;
        const auto slot = gear.GetGearSlotInstanceFilteredByType(&type);
        selected = slot && slot->isFilled ? slot->gearInstance : gear.CalculateStrongestGear(&type);
        if (!selected) selected = std::static_pointer_cast<GearInstance>(family.front());
    }

    void Refresh() override {
        detail->Show(*selected);
        list->Setup(family);
        panelBox->SetPlace(
            Center(largestSize.x, std::min(listTop + list->MeasureHeight() + footHeight, largestSize.y)));
        gearTotalOwnedEffect->text =
            fmt::format("OWNED EFFECT: <color=#b7df2a>{} +{}</color>", GetEffectAffix(*selected),
                        SumOwnedEffect(family).ToPercent());
        const bool canUpgrade = IsAnyUpgradeable(family), canOptimize = OptimizeEquipmentAction::IsAllowed();
        Paint(*enhanceAllButton, canUpgrade ? theme::buy : theme::disabled);
        gearAlarm->SetActive(canUpgrade);
        Paint(*optimizeButton, canOptimize ? theme::special : theme::disabled);
        vipMark->SetActive(!canOptimize);
        Paint(*summonButton, IsSummonUnlocked(*selected) ? theme::action : theme::disabled);
    }

    void Decorate(CardView& view, const GearInstance& gear) const {
        using Mark = CardView::Mark;
        const WeaponSO* weapon = gear.GetModel()->GetWeapon();
        view.SetKind(weapon && weapon->weaponTypeSO ? weapon->weaponTypeSO->weaponTypeIcon : "");
        view.SetMark(gear.isEquiped ? Mark::InUse : IsBestUnequipped(gear) ? Mark::Better : Mark::None);
        view.SetSelected(&gear == selected.get());
    }

    // --- What it does ---

    void Equip() {
        if (selected->IsLocked()) return TellThatCardIsUnowned();
        if (selected->isEquiped) return ShowNotice(selected->CardName() + " is already equipped.");
        EquipGear(selected);
        PlayOneShotUI(equipSound);
        VibrationManager::Medium();
    }

    void Upgrade() {
        if (PressUpgrade(selected)) detail->Celebrate();
    }

    Cards family;
    std::shared_ptr<GearInstance> selected;
    GearInventoryVisualization* detail = nullptr;
    Box* panelBox = nullptr;
    CardList* list = nullptr;
    Label *title = nullptr, *gearTotalOwnedEffect = nullptr;
    Button *enhanceAllButton = nullptr, *optimizeButton = nullptr, *summonButton = nullptr;
    Object *gearAlarm = nullptr, *vipMark = nullptr, *gearMission = nullptr, *tagMission = nullptr;
};
const RegisteredWindow<GearInventoryGUI> gearWindow("Gear");

}  // namespace

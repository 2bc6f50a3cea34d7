#include "characters/gear/gear_inventory_visualization.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "cards/card_upgrades.h"
#include "cards/prize_window.h"
#include "characters/gear/gear_inventory_manager.h"
#include "engine/color_text.h"
#include "records/battle/weapons.h"
#include "records/characters/gear.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"

namespace {

constexpr float factsLeft = 404;
constexpr float lineHeight = 64;

}  // namespace

GearInventoryVisualization& AddGearVisualization(Parent parent, const Place& place) {
    auto& added =
        AddFrame(parent, place, frames::panel, theme::card).GetObject().Add<GearInventoryVisualization>();
    added.GetObject().name = "Chosen";
    added.Build();
    return added;
}

// --- Layout ---

void GearInventoryVisualization::Build() {
    BuildPicture();
    Box& facts = AddBox(*this, {Stretch(factsLeft, 26), Stretch()}, "Facts");
    gearName = &AddLabel(facts, {Stretch(), Top(24, 66)}, "", theme::title);
    gearRarity = &AddLabel(facts, {Stretch(), Top(96, 48)}, "", {36, theme::softText});
    AddImage(facts, {Stretch(), Top(160, 4)}, frames::plain, theme::panel);
    equippedEffect = &AddLine(facts, 176, "Equipped");
    ownedEffect = &AddLine(facts, 176 + lineHeight, "Owned");
    Box& fireRate = AddBox(facts, {Stretch(), Top(176 + 2 * lineHeight, lineHeight)});
    fireRateLine = &fireRate.GetObject();
    AddLine(fireRate, 0, "Fire rate");
    float fromRight = 3 * 104;
    for (Slider*& bar : firerateSliderList) {
        bar = &AddSlider(fireRate, {Right(fromRight -= 104, 98), Middle(36)}, theme::special);
    }

    enhanceButton =
        &AddActionButton(*this, "Upgrade", {{0, 22, 0.5f, -6}, Bottom(16, 92)}, theme::buy, "Upgrade");
    equipButton = &AddButton(*this, "Equip", {{0.5f, 6, 1, -22}, Bottom(16, 92)}, theme::action);
    equipText = &AddCaption(*equipButton, "", {Stretch(18, 18), Stretch(10, 16)}, {38, theme::text});
    equipGearAlarm = &AddBadge(*equipButton, Badge::Alert);
}

void GearInventoryVisualization::BuildPicture() {
    backgroundRaritySprite = &AddFrame(*this, At(20, 18, 360, 372), frames::panel, {});
    Box& room = AddBox(*backgroundRaritySprite, Fill(12));
    room.clips = true;
    auto& rays = room.GetObject().Add<SunRays>();

    rays.color = theme::text.WithAlpha(0.28f);
    gearSprite = &AddImage(room, {Middle(280), Middle(280, -8)}, "");
    sparkles = &AddSparkles(*backgroundRaritySprite, Center(10, 10), 12, 520);

    levelText = &AddLabel(*backgroundRaritySprite, At(22, 16, 160, 44), "");
    Frame& badge = AddFrame(*backgroundRaritySprite, {Right(14, 62), Top(14, 62)}, frames::disc, theme::ink);
    weaponTypeIcon = &AddImage(badge, Fill(10), "");
    gearAmountSlider = &AddSlider(*backgroundRaritySprite, {Stretch(2, 2), Bottom(-22, 50)}, theme::selected);
    gearCards = &AddLabel(*gearAmountSlider, Fill(), "", {30, theme::text}, Align::Center);
}

// Returns the label for the value.
Label& GearInventoryVisualization::AddLine(Parent parent, float top, const std::string& words) {
    AddLabel(parent, {Left(0, 220), Top(top, lineHeight)}, words, {36, theme::softText});
    return AddLabel(parent, {Stretch(220, 0), Top(top, lineHeight)}, "", theme::name, Align::Right);
}

// --- What it shows ---

void GearInventoryVisualization::Show(const GearInstance& gear) {
    const WeaponSO* weapon = gear.GetModel()->GetWeapon();
    const RaritySO& rarity = *gear.CardRarity();
    gearName->text = gear.CardName();
    gearRarity->text = Colored(rarity.nameRarity, rarity.colorRarity);
    if (weapon && weapon->groupSO) gearRarity->text += "  " + weapon->groupSO->weaponGroupName;
    equippedEffect->text =
        fmt::format("{} +{}", GetEffectAffix(gear), gear.GetEquippedEffectAmount().ToPercent());
    ownedEffect->text = fmt::format("{} +{}", GetEffectAffix(gear), gear.GetOwnedEffectAmount().ToPercent());
    ShowPicture(gear);
    ShowFireRate(gear);
    ShowButtons(gear);
}

void GearInventoryVisualization::ShowPicture(const GearInstance& gear) {
    const WeaponSO* weapon = gear.GetModel()->GetWeapon();
    gearSprite->picture = gear.CardSprite();
    backgroundRaritySprite->picture = gear.CardRarity()->raritySprite;
    weaponTypeIcon->picture =
        weapon && weapon->weaponTypeSO ? weapon->weaponTypeSO->weaponTypeIcon : gear.CardTypeSprite();

    levelText->text = gear.Level->GetLevelString();
    ShowCopies(*gearAmountSlider, *gearCards, gear.Level->currentAmount, GetCopiesNeeded(gear));
}

// Shows one bar for each shot per second, in steps of half a bar.
void GearInventoryVisualization::ShowFireRate(const GearInstance& gear) {
    const WeaponSO* weapon = gear.GetModel()->GetWeapon();
    fireRateLine->SetActive(weapon != nullptr);
    if (!weapon) return;
    float shots = std::floor(weapon->fireRate * 2) / 2;
    for (Slider* bar : firerateSliderList) bar->value = std::clamp(shots--, 0.0f, 1.0f);
}

void GearInventoryVisualization::ShowButtons(const GearInstance& gear) {
    enhanceButton->GetObject().Get<Frame>()->color = CanUpgrade(gear) ? theme::buy : theme::disabled;
    equipButton->GetObject().Get<Frame>()->color =
        gear.isEquiped || gear.IsLocked() ? theme::disabled : theme::action;
    equipText->text = gear.isEquiped ? "Equipped" : "Equip";
    equipGearAlarm->SetActive(IsBestUnequipped(gear));
}

void GearInventoryVisualization::Celebrate() {
    sparkles->Play();
    Swell(backgroundRaritySprite->GetObject(), 0.06f);
}

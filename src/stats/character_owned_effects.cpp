/*
 * Builds and fills the part of a character's page that shows the bonuses the character brings.
 * CharacterOwnedEffectsController creates the tiles and one info panel in Wake, and Setup then
 * fills them for a character, so Wake has to come first. A pressed tile raises its event with
 * itself as the argument, and the panel reads the level and effect from that tile to decide
 * whether to open or close. Tiles keep pointers into the lists passed to Setup, so those lists
 * must stay alive and unmoved while the tiles can be pressed.
 */
#include "stats/character_owned_effects.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/interface/build.h"
#include "engine/objects/tween.h"
#include "records/characters/characters.h"
#include "records/stats/statistics.h"

namespace {

// With the promotion tile this makes six tiles, two full rows of three.
constexpr int levelBonuses = 5, columns = 3;
// The pitch is the tile size plus a gap of 8 across and 9 down. Three columns take 2 * 130 + 122 =
// 382 units and two rows 102 + 93 = 195.
constexpr Vec2 itemSize = {122, 93}, itemPitch = {130, 102};
constexpr float lockedAlpha = 0.45f;

std::string Describe(const OwnedEffectCharacter& effect, IdleNumber percentage) {
    return fmt::format("Increase {} by {}", effect.statisticModel->nameStatistic, percentage.ToPercent());
}

}  // namespace

// --- One bonus ---

void PlayerCharacterOwnedEffectItem::Wake() {
    Button& button = AddBareButton(*this, GetObject().name, Fill());
    back = &AddFrame(button, Fill(), frames::panel, theme::selected, 0.6f);
    // The frame fills the whole button, so it must not take the touches meant for it.
    back->receivesTouches = false;
    image = &AddImage(back->GetObject(), {Middle(56), Top(8, 54)}, "");
    unlockLevel =
        &AddLabel(back->GetObject(), {Stretch(4, 4), Bottom(4, 30)}, "", {26, theme::number}, Align::Center);
    promotionMark = &AddImage(back->GetObject(), {Right(8, 34), Bottom(8, 34)}, "icons/arrow");
    button.OnClick.Add(*this, [this] { OnButtonOwnedPressed.Raise(this); });
}

// Hides the promotion mark, as a level bonus shows its required level instead.
void PlayerCharacterOwnedEffectItem::SetOwnedEffect(bool unlocked, const OwnedEffectCharacter& effect,
                                                    int levelRequired) {
    levelOwnedRequired = levelRequired;
    isUnlocked = unlocked;
    unlockLevel->text = fmt::format("Lv.{}", levelRequired);
    promotionMark->GetObject().SetActive(false);
    Show(unlocked, effect);
}

// Doesn't set levelOwnedRequired or isUnlocked. On the promotion tile they keep their defaults, so
// 0 is the level by which OpensFor knows this tile, and the panel gets the number of promotions as
// an argument instead.
void PlayerCharacterOwnedEffectItem::SetPromotionOwnedEffect(const OwnedEffectCharacter& effect,
                                                             int promotionsApplied) {
    unlockLevel->text = "";
    promotionMark->GetObject().SetActive(true);
    Show(promotionsApplied > 0, effect);
}

void PlayerCharacterOwnedEffectItem::Show(bool unlocked, const OwnedEffectCharacter& effect) {
    // Keeps the address and no copy. The panel reads the effect through it at each press.
    ownedEffectData = &effect;
    image->picture = effect.statisticModel->statisticRepresentation.spriteStatistic;
    image->color = Color().WithAlpha(unlocked ? 1 : lockedAlpha);
    back->color = unlocked ? theme::selected : theme::panel;
    unlockLevel->color = unlocked ? theme::number : theme::mutedText;
}

// --- The text about a bonus ---

void OwnedEffectInfoController::Wake() {
    Frame& panel = AddFrame(*this, Fill(), frames::panel, theme::deepWell, 0.72f);
    panel.receivesTouches = false;
    // Only this child is switched on and off, not the controller's own object. HideOwnedInfoPanel
    // uses the pointer without a check, and Enabled calls it, so Wake must have run by then.
    ownedInfoPanel = &panel.GetObject();
    ownedEffectText = &AddLabel(panel, {Stretch(16, 16), Top(12, 40)}, "", {30, theme::text}, Align::Center);
    allCharactersText =
        &AddLabel(panel, {Stretch(16, 16), Top(52, 34)}, "For all heroes", {26, theme::text}, Align::Center);
    unlockingLevelText =
        &AddLabel(panel, {Stretch(16, 16), Top(88, 34)}, "", {26, theme::number}, Align::Center);
}

// Only the level is remembered, not the bonus. So if two bonuses have the same level, pressing one closes the
// text of the other.
bool OwnedEffectInfoController::OpensFor(const PlayerCharacterOwnedEffectItem& item) {
    // Must be read before HideOwnedInfoPanel resets it to -1. Pressing a level 10 bonus finds -1,
    // stores 10 and returns true. Pressing it again finds 10, closes the panel and returns false,
    // with -1 left behind.
    const bool isOpen = lastLvlOwned == item.levelOwnedRequired;
    HideOwnedInfoPanel();
    if (!isOpen) lastLvlOwned = item.levelOwnedRequired;
    return !isOpen;
}

void OwnedEffectInfoController::SetupOwnedInfoPanel(PlayerCharacterOwnedEffectItem* item) {
    if (!OpensFor(*item)) return;
    const OwnedEffectCharacter& effect = *item->ownedEffectData;
    ownedEffectText->text = Describe(effect, effect.percentageToMultiplier);
    // An unlocked bonus needs the empty text to clear what an earlier locked one wrote.
    unlockingLevelText->text =
        item->isUnlocked ? "" : fmt::format("Unlock at Lv {}", item->levelOwnedRequired);
    Show(item->isUnlocked);
}

void OwnedEffectInfoController::SetupPromotionOwnedInfoPanel(PlayerCharacterOwnedEffectItem* item,
                                                             int promotionsApplied) {
    if (!OpensFor(*item)) return;
    const OwnedEffectCharacter& effect = *item->ownedEffectData;
    const bool isUnlocked = promotionsApplied > 0;
    // Before the first promotion, show what it will add.
    const int promotions = isUnlocked ? promotionsApplied : promotionsApplied + 1;
    // The bonus is multiplied by the number of promotions and loses its decimals: 2.5 with three
    // promotions gives 7.5, which becomes 7.
    ownedEffectText->text = Describe(
        effect, Big(std::trunc(effect.percentageToMultiplier.value * static_cast<float>(promotions))));
    unlockingLevelText->text = "";
    Show(isUnlocked);
}

// Runs after OpensFor, which has put the scale back to 1, so the tween starts from the same size
// at each opening.
void OwnedEffectInfoController::Show(bool unlocked) {
    ownedEffectText->color = unlocked ? theme::text : theme::mutedText;
    allCharactersText->color = unlocked ? theme::special : theme::mutedText;
    ownedInfoPanel->SetActive(true);
    tween::Scale(*ownedInfoPanel, 1.2f, 0.2f);
}

void OwnedEffectInfoController::HideOwnedInfoPanel() {
    lastLvlOwned = -1;
    // The tween has to stop before the scale is reset below, or it could go on changing the scale
    // of the hidden panel.
    tween::Kill(*ownedInfoPanel);
    ownedInfoPanel->SetActive(false);
    ownedInfoPanel->scale = {1, 1};
}

// --- All bonuses of a character ---

void CharacterOwnedEffectsController::Wake() {
    // Runs once more than there are level bonuses; the last round makes the promotion tile. For i
    // = 4 the column is 4 % 3 = 1 and the row 4 / 3 = 1, so the tile goes to x 130, y 102.
    for (int i = 0; i <= levelBonuses; ++i) {
        const float x = itemPitch.x * static_cast<float>(i % columns);
        const float y = itemPitch.y * static_cast<float>(i / columns);
        PlayerCharacterOwnedEffectItem* item = nullptr;
        Create(fmt::format("Bonus {}", i + 1), &GetObject(), [&](Object& object) {
            object.Add<Box>().SetPlace(At(x, y, itemSize.x, itemSize.y));
            item = &object.Add<PlayerCharacterOwnedEffectItem>();
        });
        if (i < levelBonuses) {
            ownedEffectItems.push_back(item);
        } else {
            ownedEffectItemPromotions = item;
        }
    }
    Create("Bonus info", &GetObject(), [&](Object& object) {
        // The negative top puts the panel above the tiles: it starts 150 units over them and is
        // 130 high, which leaves 20 free.
        object.Add<Box>().SetPlace({Middle(330), Top(-150, 130)});
        ownedEffectInfoController = &object.Add<OwnedEffectInfoController>();
    });
}

// Can be called again for another character or after a change, as it sets up each tile anew. Level
// bonuses beyond the fifth get no tile, and tiles without a bonus are hidden.
void CharacterOwnedEffectsController::Setup(const std::vector<OwnedEffectCharacter>& ownedEffects,
                                            const std::vector<OwnedEffectCharacter>& ownedEffectsPromotions,
                                            int characterLevel, int characterPromotionsApplied) {
    OwnedEffectInfoController& info = *ownedEffectInfoController;
    info.HideOwnedInfoPanel();
    for (std::size_t i = 0; i < ownedEffectItems.size(); ++i) {
        PlayerCharacterOwnedEffectItem& item = *ownedEffectItems[i];
        item.GetObject().SetActive(i < ownedEffects.size());
        // Without this, a second Setup would leave two handlers on a tile, and one press would
        // open the panel and close it again at once.
        item.OnButtonOwnedPressed.Clear();
        if (i >= ownedEffects.size()) continue;
        const int level = ownedEffects[i].levelToUnlock;
        item.SetOwnedEffect(characterLevel >= level, ownedEffects[i], level);
        item.OnButtonOwnedPressed.Add(info, &OwnedEffectInfoController::SetupOwnedInfoPanel);
    }
    PlayerCharacterOwnedEffectItem& promotion = *ownedEffectItemPromotions;
    promotion.GetObject().SetActive(!ownedEffectsPromotions.empty());
    promotion.OnButtonOwnedPressed.Clear();
    if (ownedEffectsPromotions.empty()) return;
    // Only the first promotion effect is shown; the panel multiplies it by the number of
    // promotions.
    promotion.SetPromotionOwnedEffect(ownedEffectsPromotions[0], characterPromotionsApplied);
    // The number of promotions is captured by value, so the text uses the one from this Setup
    // until the next call.
    promotion.OnButtonOwnedPressed.Add(
        info, [&info, characterPromotionsApplied](PlayerCharacterOwnedEffectItem* item) {
            info.SetupPromotionOwnedInfoPanel(item, characterPromotionsApplied);
        });
}

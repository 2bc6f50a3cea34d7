// The veteran effects of the current hero, and the window that explains where the points come from.

#include <fmt/format.h>

#include <algorithm>

#include "battle/battle_events.h"
#include "characters/hero_pieces.h"
#include "records/characters/characters.h"
#include "records/player/player.h"
#include "records/stats/statistics.h"
#include "upgrades/veterans/veteran_upgrades_manager.h"
#include "widgets/celebration.h"
#include "widgets/cost_button.h"
#include "widgets/sign_buttons.h"
#include "widgets/simple_panel.h"
#include "widgets/sounds.h"

namespace {

constexpr float slotsWidth = 560, slotHeight = 196;
constexpr Vec2 slotGap = {16, 12};
const Sound upgradeSound("upgrade");

// Looked up again at each call, so the window follows a change of the current hero. There has to
// be a current hero.
PlayerInstance& Hero() { return *GetPlayerData()->currentPlayerCharacter; }

// Each link of this chain has to be set, because the slots and the upgrade panel both read the
// name and sprite through it.
const StatisticRepresentationSO& LookOf(const OwnedEffectVeteranInstance& effect) {
    return effect.OwnedEffectCharacterReference->statisticModel->statisticRepresentation;
}

std::string WriteLevel(const OwnedEffectVeteranInstance& effect) {
    return effect.IsMaxLevel() ? "Lv Max" : fmt::format("Lv {}", effect.OwnedEffectVeteranLevel);
}

std::string WriteValues(const OwnedEffectVeteranInstance& effect) {
    // The value grows in a straight line with the level: at level 4, the text shows four times the
    // value of one level, then the arrow and five times that value.
    const auto at = [&](int level) {
        return (effect.OwnedEffectCharacterReference->percentageToMultiplier * Big(level)).ToPercent();
    };
    const int level = effect.OwnedEffectVeteranLevel;
    // Returns before at(level + 1), so no value is shown for a level that can't be bought.
    if (effect.IsMaxLevel()) return fmt::format("{}\nMax Level!", at(level));
    return fmt::format("{}     <sprite=icons/next>     <color=#9DF06A>{}</color>", at(level), at(level + 1));
}

// Build makes the fixed widgets once with empty texts. Opened fills in what depends on the hero
// and makes the slots, and Refresh writes what changes with points, levels and the selection. The
// slots follow the order of the hero's effect list, so one index serves both.
class VeteranWindow : public ISimplePanel {
    // The widgets of one effect. They belong to slotParent, so these pointers are valid only until
    // its children are destroyed.
    struct VeteranOwnedEffectSlot {
        Frame* frame;
        Label* level;
        Object *chosen, *alarm;
    };

    void Build() override {
        Frame& panel = MakeWindow("Veteran", {980, 1290}, "icons/veteran");
        Button& info = AddInfoButton(panel, "Info", At(28, 66, 84, 84));
        info.OnClick.Add(*this, [] { OpenScreen("About veterans"); });
        characterPanelNameText = &AddLabel(panel, {Stretch(132, 40), Top(76, 64)}, "", {48, theme::text});

        stage = &AddHeroStage(panel, At(28, 170, 340, 404), 310, 46);

        slotParent = &AddBox(panel, {Stretch(392, 28), Top(170, 404)}, "Effects").GetObject();
        slotParent->Add<Arrange>().gap = slotGap;

        BuildUpgradePanel(panel);
        Follow(OnVeteranPoint());
    }

    // Only places the widgets. SetUpgradePanel gives them their contents whenever the selection or
    // the hero's data is refreshed.
    void BuildUpgradePanel(Parent panel) {
        Frame& card = AddFrame(panel, {Stretch(28, 28), Top(602, 400)}, frames::panel, theme::card);
        const TileParts parts = AddTile(card, At(26, 26, 170, 170), theme::card, "");
        tile = &parts.frame;
        effectImage = &parts.icon;
        effectName = &AddLabel(card, {Stretch(224, 24), Top(40, 66)}, "", {50, theme::text});
        effectLevel = &AddLabel(card, {Stretch(224, 24), Top(116, 54)}, "", {40, theme::number});
        Frame& well = AddFrame(card, {Stretch(26, 26), Bottom(26, 152)}, frames::panel, theme::well, 0.72f);
        // At the last level, there are two lines. They fit, because a paragraph shrinks its text to its
        // height.
        effectValues = &AddParagraph(well, Fill(18), "", {72, theme::text});
        effectValues->GetObject().name = "Values";

        upgrade = &AddCostButton(panel, "Upgrade", {Stretch(28, 28), Top(1030, 160)});
        upgrade->button->OnClick.Add(*this, &VeteranWindow::PressUpgrade);
        // Has the same place as the upgrade button. SetUpgradePanel hides the button at the last
        // level and empties this text at the other levels, so the two are not seen together.
        pointsAtLastLevel =
            &AddLabel(panel, {Stretch(28, 28), Top(1030, 160)}, "", theme::title, Align::Center);
        // This rate is plain text, as are the rate and the limit in the window about veterans.
        // They have to be edited by hand if the rules change.
        AddLabel(panel, {Stretch(28, 28), Bottom(30, 50)}, "1 point a minute for the hero in use",
                 theme::small, Align::Center);
    }

    void Opened() override {
        const CharacterUnitSO& model = *Hero().GetModel();
        characterPanelNameText->text = model.nameCharacter;
        stage->ShowPortrait(model);
        FillOwnedEffectSlotList();
        // The last hero may have had more effects, so an old index could point past the end of the
        // new list.
        current = 0;
    }

    void FillOwnedEffectSlotList() {
        DestroyChildren(*slotParent);
        // Has to go along with the children, because the slots point to widgets that were just
        // destroyed.
        slots.clear();
        // In two rows at most, however many effects the hero has.
        const int columns = std::max<int>(1, (std::ssize(Hero().OwnedEffectVeteranInstancesList) + 1) / 2);
        // One gap fewer than columns is needed, so one gap is added to the width before it is
        // divided. Five effects make 3 columns of (560 + 16) / 3 - 16 = 176, and 3 * 176 + 2 * 16
        // fills the 560 again.
        const float slotWidth = (slotsWidth + slotGap.x) / static_cast<float>(columns) - slotGap.x;
        slotParent->Get<Arrange>()->columns = columns;
        for (const OwnedEffectVeteranInstance& effect : Hero().OwnedEffectVeteranInstancesList) {
            Button& button =
                AddBareButton(*slotParent, LookOf(effect).nameStatistic, At(0, 0, slotWidth, slotHeight));
            Frame& frame = AddFrame(button, Fill(), frames::panel, theme::card, 0.72f);
            AddImage(button, {Middle(104), Top(22, 104)}, LookOf(effect).spriteStatistic);
            Label& level =
                AddLabel(button, {Stretch(10, 10), Bottom(16, 44)}, "", {32, theme::number}, Align::Center);
            // slots.size() is read before push_back below, so it is the index of this slot and of
            // its effect.
            button.OnClick.Add(*this, [this, index = slots.size()] {
                current = index;
                Refresh();
            });
            Frame& ring = AddFrame(button, Fill(-5), frames::ring, theme::number);
            slots.push_back({&frame, &level, &ring.GetObject(), &AddBadge(button, Badge::Alert, 38)});
        }
    }

    // Expects that the slots were made for the current hero's list, since it reads an effect for
    // each slot. After a change of hero, FillOwnedEffectSlotList has to run first.
    void Refresh() override {
        const auto& effects = Hero().OwnedEffectVeteranInstancesList;
        for (std::size_t i = 0; i < slots.size(); ++i) {
            slots[i].frame->color = i == current ? theme::selected : theme::card;
            slots[i].chosen->SetActive(i == current);
            slots[i].level->text = WriteLevel(effects[i]);
            slots[i].alarm->SetActive(VeteranUpgradesManager::CanUpgrade(Hero(), effects[i]));
        }
        // A hero without effects has nothing at index 0, so the panel is left as it was.
        if (!effects.empty()) SetUpgradePanel(effects[current]);
    }

    void SetUpgradePanel(const OwnedEffectVeteranInstance& effect) {
        tile->color = LookOf(effect).colorStatistic;
        effectImage->picture = LookOf(effect).spriteStatistic;
        effectName->text = LookOf(effect).nameStatistic;
        effectLevel->text = WriteLevel(effect);
        effectValues->text = WriteValues(effect);

        // What the hero has, then what the next level costs: 30 points against a price of 50 read
        // "30/50".
        const std::string points = fmt::format("{}/{}", Hero().VeteranPoints, effect.GetUpgradeCost());
        const bool canUpgrade = VeteranUpgradesManager::CanUpgrade(Hero(), effect);
        // Hides the whole button at the last level, when there is nothing left to buy. With too
        // few points it stays visible, but can't be pressed.
        upgrade->GetObject().SetActive(!effect.IsMaxLevel());
        upgrade->Show("icons/veteran", points, Affords(canUpgrade));
        upgrade->button->interactable = canUpgrade;
        // The points stay visible at the last level, now in the label instead of on the button.
        pointsAtLastLevel->text = effect.IsMaxLevel() ? "<sprite=icons/veteran> " + points : "";
    }

    void PressUpgrade() {
        // Upgrade checks the price again and pays it. If it refuses, there is no sound or effect
        // and nothing needs a refresh.
        if (!VeteranUpgradesManager::Upgrade(Hero(), Hero().OwnedEffectVeteranInstancesList[current])) return;
        PlayOneShotUI(upgradeSound);
        stage->TriggerLevelUpVFX();
        Swell(tile->GetObject(), 0.2f);
        // The upgrade spent points that all effects share, so every slot's alarm has to be checked
        // again, not only the chosen one.
        Refresh();
    }

    std::size_t current = 0;
    std::vector<VeteranOwnedEffectSlot> slots;
    Object* slotParent = nullptr;
    PlayerCharacterView* stage = nullptr;
    Frame* tile = nullptr;
    Image* effectImage = nullptr;
    Label *characterPanelNameText = nullptr, *effectName = nullptr, *effectLevel = nullptr,
          *effectValues = nullptr, *pointsAtLastLevel = nullptr;
    CostButton* upgrade = nullptr;
};
const RegisteredWindow<VeteranWindow> veteranWindow("Veteran");

// Fixed text only, so it has no Refresh and reads nothing from the player's data.
class AboutVeteransWindow : public ISimplePanel {
    void Build() override {
        Frame& panel = MakeWindow("Veteran points", {900, 680}, "icons/info");
        AddEmblem(panel, {Middle(190), Top(104, 190)}, "icons/veteran");
        AddParagraph(
            panel, {Stretch(60, 60), Stretch(336, 40)},
            "The hero who fights earns one point a minute, up to 10000. Each hero has separate points, "
            "and what they buy makes all of your heroes stronger.");
    }
};
// The name has to match the one that the info button of the veteran window passes to OpenScreen.
const RegisteredWindow<AboutVeteransWindow> aboutVeterans("About veterans");

}  // namespace

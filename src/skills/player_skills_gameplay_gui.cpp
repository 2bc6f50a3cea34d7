#include "skills/player_skills_gameplay_gui.h"

#include <fmt/format.h>

#include "cards/card_loadout.h"
#include "framework/game_speed.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "skills/player_skills_gameplay_manager.h"
#include "widgets/celebration.h"
#include "widgets/lock_cover.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/unlock_information_display.h"

namespace {

constexpr float slotSize = 134, slotTop = 904, slotCorners = 0.72f;
// From the middle of the screen to the middle of each slot. The ultimate is between the third and the fourth.
constexpr float slotShifts[] = {-449, -307, -165, 165, 307, 449};
constexpr float tenthsBelow = 10;  // seconds; a shorter cooldown is shown with tenths
constexpr float hideSeconds = 0.2f, flipSeconds = 0.15f;
constexpr float knobShift = 18;

constexpr Color working = Color::Hex(0xFFF1A8), waiting = Color::Hex(0xA8ACC8);
constexpr Color autoOn = Color::Hex(0x2F5E94);

const Sound pressSound("skill_press"), readySound("skill_ready");

// The button of one slot: locked, empty, ready, active or recharging.
class PlayerSkillsGameplayItem : public Component {
public:
    PlayerSkillsGameplayItem(std::size_t index, PlayerSkillsGameplayManager& manager)
        : index(index), manager(manager) {}

    void Wake() override {
        Button& empty = AddBareButton(*this, "Empty", Fill());
        AddFrame(empty, Fill(), frames::panel, theme::well, slotCorners);
        AddImage(empty, Center(46, 46), "icons/plus", theme::mutedText);
        emptyMode = &empty.GetObject();
        BuildSkill();

        empty.OnClick.Add(*this, &PlayerSkillsGameplayItem::EmptyModePressed);
        manager->OnSkillsChanged.Add(*this, &PlayerSkillsGameplayItem::Setup);
    }

    void Start() override {
        Setup();
        if (const SkillSlotInstance* slot = FindSlot(); slot && !slot->IsUnlocked) {
            AddLockCover(*this, {.slot = slot->GetModel()->unlockeableSlotSO});
        }
    }

    void Update() override {
        if (!skill) return;
        if (skill->IsCooldown()) ShowCooldown();
        if (skill->IsExecuting()) timeLeft->value = skill->CurrentDurationNormalized();
        const bool hasRecharged = cooldownMode->IsActiveItself() && skill->IsReady();
        ShowMode();
        if (hasRecharged) Shine();
    }

private:
    // --- Layout ---

    void BuildSkill() {
        Button& button = AddBareButton(*this, "Skill", Fill());
        skillMode = &button.GetObject();
        rarity = &AddFrame(button, Fill(), frames::panel, {}, slotCorners);
        picture = &AddImage(button, Fill(15), "");

        cooldownMode = &AddBox(button, Fill(), "Recharging").GetObject();
        shade = &AddFrame(*cooldownMode, Fill(5), frames::flat, theme::curtain.WithAlpha(0.62f), 0.6f);
        shade->fillFrom = Image::Fill::FromBottom;
        seconds = &AddLabel(*cooldownMode, Fill(8), "", {48, theme::text}, Align::Center);
        cooldownMode->SetActive(false);  // otherwise, every skill would seem to have recharged just now

        executingMode = &AddBox(button, Fill(), "At work").GetObject();
        AddFrame(*executingMode, Fill(-6), frames::ring, working, 0.8f);
        timeLeft = &AddSlider(*executingMode, {Stretch(12, 12), Bottom(9, 18)}, theme::buy);
        timeLeft->rim = 1;

        flash = &AddFrame(button, Fill(4), frames::flat, Color{}.WithAlpha(0), 0.6f);
        button.OnClick.Add(*this, &PlayerSkillsGameplayItem::OnPressedSkill);
    }

    // --- What it shows ---

    const SkillSlotInstance* FindSlot() const {
        const PlayerGameplayDataInstance* player = GetPlayerData();
        if (!player || index >= player->skillPlayerConfiguration.slots.size()) return nullptr;
        return player->skillPlayerConfiguration.slots[index].get();
    }

    void Setup() {
        const SkillSlotInstance* slot = FindSlot();
        skill = slot && slot->isFilled ? slot->skillInstance : nullptr;
        emptyMode->SetActive(!skill);
        skillMode->SetActive(skill != nullptr);
        if (!skill) return;
        picture->picture = skill->CardSprite();
        if (skill->CardRarity()) rarity->picture = skill->CardRarity()->raritySprite;
    }

    void ShowMode() {
        cooldownMode->SetActive(skill->IsCooldown());
        executingMode->SetActive(skill->IsExecuting());
        picture->color = skill->IsCooldown() ? waiting : Color{};
    }

    void ShowCooldown() {
        shade->fill = skill->CurrentCooldownNormalized();
        const bool isNear = skill->currentCooldown < tenthsBelow - 0.1f;
        const int tenths = static_cast<int>(std::ceil(skill->currentCooldown * 10));
        if (std::exchange(shownTenths, tenths) == tenths) return;
        seconds->text =
            isNear ? fmt::format("{}.{}", tenths / 10, tenths % 10) : std::to_string((tenths + 9) / 10);
    }

    void Shine() {
        if (!manager->IsAutoOn() && IsGameRunning()) PlayOneShotLow(readySound);
        flash->color = Color{}.WithAlpha(0.85f);
        tween::To(*flash, flash->color, Color{}.WithAlpha(0), 0.35f);
        SpringFrom(picture->GetObject(), 1.3f, 0.35f);
    }

    // --- Reactions ---

    void OnPressedSkill() {
        if (!skill->IsReady()) return PlayLockedMenuAudio();
        PlayOneShotUI(pressSound);
        skill->OnPressed.Raise();
    }

    // Side modes have no loadout page that could be opened.
    void EmptyModePressed() {
        if (!CardLoadout::Of(CardKind::Skill)) return ShowNotice("Equip skills before the battle.");
        if (FeatureLock{.remoteSwitch = "CharacterTab"}.IsSwitchedOff()) return ShowNotice(underMaintenance);
        OpenScreen("Hero", "Skills");
    }

    const std::size_t index;
    const Ref<PlayerSkillsGameplayManager> manager;
    std::shared_ptr<SkillInstance> skill;
    int shownTenths = 0;

    Object *emptyMode = nullptr, *skillMode = nullptr, *cooldownMode = nullptr, *executingMode = nullptr;
    Frame *rarity = nullptr, *shade = nullptr, *flash = nullptr;
    Image* picture = nullptr;
    Label* seconds = nullptr;
    Slider* timeLeft = nullptr;
};

class AutoSwitch : public Component {
public:
    explicit AutoSwitch(PlayerSkillsGameplayManager& manager) : manager(manager) {}

    void Wake() override {
        pill = &AddFrame(*this, Fill(), frames::pill, theme::panel, 0.6f);
        caption = &AddLabel(*this, {Left(22, 84), Stretch()}, "AUTO", {31, theme::text});
        track = &AddFrame(*this, {Right(12, 76), Middle(40)}, frames::disc, theme::deepWell);
        knob = &AddFrame(*track, Center(32, 32), frames::disc, theme::disabled);
        AddBareButton(*this, "Auto", Fill(-6)).OnClick.Add(*this, &AutoSwitch::Flip);
        AddLockCover(*this, lock, LockCover::Look::Padlock).OnOpened.Add(*this, [this] {
            manager->InitializeAutoMode();
            Show();
        });
        manager->OnAutoModeChanged.Add(*this, [this](bool) { Show(); });
    }
    void Start() override { Show(); }

private:
    void Flip() { manager->SetAutoMode(!manager->IsAutoOn()); }

    void Show() {
        const bool isOn = manager->IsAutoOn();
        track->GetObject().SetActive(lock.IsOpen());
        tween::MoveLocalX(knob->GetObject(), isOn ? knobShift : -knobShift, flipSeconds);
        tween::To(*knob, knob->color, isOn ? theme::buy : theme::disabled, flipSeconds);
        caption->color = lock.IsOpen() ? theme::text : theme::mutedText;
        tween::To(*pill, pill->color, isOn ? autoOn : theme::panel, flipSeconds);
    }

    const FeatureLock lock = {.slot = Shared<SkillBarSO>().autoButtonEnable};
    const Ref<PlayerSkillsGameplayManager> manager;
    Frame *pill = nullptr, *track = nullptr, *knob = nullptr;
    Label* caption = nullptr;
};

}  // namespace

void AddSkillSlots(Parent bar, PlayerSkillsGameplayManager& manager) {
    for (std::size_t i = 0; i < std::size(slotShifts); ++i) {
        AddBox(bar, {Middle(slotSize, slotShifts[i]), Top(slotTop, slotSize)}, fmt::format("Slot {}", i + 1))
            .GetObject()
            .Add<PlayerSkillsGameplayItem>(i, manager);
    }
}

void AddSkillSockets(Parent bar) {
    constexpr float ultimateSize = 168, ultimateTop = 900;
    for (const float shift : slotShifts) {
        AddFrame(bar, {Middle(slotSize, shift), Top(slotTop, slotSize)}, frames::panel, theme::well,
                 slotCorners)
            .receivesTouches = false;
    }
    AddImage(AddImage(bar, {Middle(ultimateSize), Top(ultimateTop, ultimateSize)}, frames::disc, theme::ink),
             Fill(5), frames::disc, theme::well);
}

void AddAutoSwitch(Parent bar, PlayerSkillsGameplayManager& manager) {
    constexpr float width = 196;
    AddBox(bar, {Middle(width, (mainColumnWidth - width) / 2 - theme::rim), Top(purseTop, 58)}, "Auto switch")
        .GetObject()
        .Add<AutoSwitch>(manager);
}

// --- Hiding ---

void HideSkillsAction::Wake() {
    skillsGUI = &GetObject().Add<Group>();
    OnSkillsHidden().Add(*this, [this](bool isHidden) { isHidden ? HideUI() : ShowUI(); });
}

void HideSkillsAction::Show(float alpha) {
    skillsGUI->interactable = alpha > 0;
    tween::Kill(*skillsGUI);
    tween::To(*skillsGUI, &Group::alpha, alpha, hideSeconds);
}

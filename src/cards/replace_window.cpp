#include "cards/replace_window.h"

#include <fmt/format.h>

#include "cards/card_upgrades.h"
#include "cards/slot_row.h"
#include "engine/objects/tween.h"
#include "widgets/celebration.h"
#include "widgets/main_screen_places.h"
#include "widgets/simple_panel.h"
#include "widgets/small_components.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float cardSize = 250;
constexpr float wiggleAngles[] = {-10, 10, -10, 10, -5, 0};
constexpr float wiggleStepSeconds = 0.05f;

const Sound equipSound("equip");

class ReplaceWindow : public ISimplePanel {
public:
    void Present(CardLoadout& asking) {
        loadout = asking;
        ShowPanel();
    }

private:
    void Build() override {
        darkness = Darkness::Full;
        Button& outside = AddBareButton(*this, "Close", Fill());
        outside.pressAnimation = false;
        CloseOn(outside);
        request =
            &AddLabel(outside, {Stretch(40, 40), Top(belowPurse - 240, 80)}, "", theme::title, Align::Center);

        const Span cardPlace = Top(belowPurse + 330, cardSize);
        Box& stage = AddBox(outside, {Middle(cardSize), cardPlace});
        AddImage(stage, Center(720, 720), "summons/rays", theme::special.WithAlpha(0.6f))
            .GetObject()
            .Add<RotateZ>()
            .rotationSpeed = 2;
        waiting = &AddCardPicture(stage, Center(cardSize, cardSize));
        Button& cancel =
            AddButton(outside, "Cancel", {Middle(496), Top(belowPurse + 706, 108)}, theme::quiet);
        AddCaption(cancel, "Cancel");
        CloseOn(cancel);

        // The slots are in the same place as on the page behind this window.
        slots = &AddSlotRow(outside, belowPurse + SlotRow::top, SlotRow::Mode::Replace);
        slots->OnPressed.Add(*this, &ReplaceWindow::Choose);
    }

    void Opened() override {
        if (!loadout || !loadout->GetWaitingCard()) return;
        request->text =
            fmt::format("Tap the {} to replace", loadout->kind == CardKind::Skill ? "skill" : "companion");
        const ICard& card = *loadout->GetWaitingCard();
        waiting->Show(card, CardView::Detail::Copies);
        waiting->SetCopies(card.Level->currentAmount, GetCopiesNeeded(card));
        slots->Clear();
        slots->Show(*loadout);
        PopIn(waiting->GetObject(), 0.4f);
        StopAllRoutines();
        StartRoutine(TriggerEquipAnimation());
    }

    void Closed() override {
        if (loadout) loadout->ExitSwitchMode();
    }

    Routine TriggerEquipAnimation() {
        for (;;) {
            co_await Seconds(0.5f);
            for (const float angle : wiggleAngles) {
                tween::Rotate(waiting->GetObject(), angle, wiggleStepSeconds);
                co_await Seconds(wiggleStepSeconds);
            }
            co_await Seconds(1.7f);
        }
    }

    void Choose(int slot) {
        if (!loadout) return;
        PlayOneShotUI(equipSound);
        VibrationManager::Light();
        loadout->SwitchInto(slot);
        Hide();
    }

    Ref<CardLoadout> loadout;
    Label* request = nullptr;
    CardView* waiting = nullptr;
    SlotRow* slots = nullptr;
};
const RegisteredWindow<ReplaceWindow> replaceWindow("Replace");

}  // namespace

void EnterSwitchMode(CardLoadout& loadout) { replaceWindow.Get().Present(loadout); }

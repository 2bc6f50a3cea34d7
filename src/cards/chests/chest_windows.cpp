// The windows "Idle chest" and "Bonus chest".

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "cards/chests/chest_manager.h"
#include "cards/prize_window.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "records/cards/chests.h"
#include "records/player/player.h"
#include "records/player/resource_kinds.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/resources_receiver_manager.h"
#include "widgets/sounds.h"
#include "widgets/unlock_information_display.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr Vec2 windowSize = {1000, 900};
constexpr float windowDrop = 150;  // room for the chest, which stands on the window
constexpr float rim = 38, chestSize = 440, trayHeight = 326;
constexpr Vec2 lidOffset = {0, -110};  // coins that burst from here stay clear of the title
constexpr float rattleSeconds = 0.5f, countSeconds = 0.8f, cardSeconds = 0.08f;

const Sound openSound("chest_open"), cardSound("card_rise");

// A chest rattles and springs open. Below it, the gold counts up, and the cards appear one by one.
class ChestWindow : public PrizeWindow {
protected:
    WindowParts MakeChestWindow(const std::string& title, std::string chestPicture, float goldTop) {
        const WindowParts window = MakePrizeWindow(title, windowSize, windowDrop);
        picture = std::move(chestPicture);
        chest = &AddImage(window.panel, {Middle(chestSize), Top(-chestSize - 6, chestSize)}, picture);
        chest->GetObject().SetSiblingIndex(0);
        AddGlow(window.panel, {Middle(720), Top(-600, 720)}, theme::number.WithAlpha(0.4f))
            .GetObject()
            .SetSiblingIndex(0);
        AddFrame(window.panel, {Stretch(rim, rim), Top(goldTop, trayHeight)}, frames::panel, theme::well,
                 0.72f);
        sparkles = &AddSparkles(*chest, Center(10, 10), 26, 700);
        sparkles->rate = 5;
        gold = &AddLabel(window.panel, {Stretch(rim, rim), Top(goldTop + 14, 104)}, "", {72, theme::number},
                         Align::Center);
        cardRow = &AddRow(window.panel, {Stretch(rim, rim), Top(goldTop + 124, 190)}, 6).GetObject();
        return window;
    }

    void Reveal(const ChestContents& contents) {
        StopAllRoutines();
        StartRoutine(RevealSequence(contents));
    }

    virtual void SprangOpen() {}
    Vec2 GetLidPlace() const { return chest->GetObject().GetWorldPosition().Flat() + lidOffset; }

private:
    void ShowGold(IdleNumber amount) {
        gold->text = "<size=92><sprite=icons/coin></size> " + amount.ToWhole().ToString();
    }

    Routine RevealSequence(ChestContents contents) {
        const float cardSize = contents.cards.size() > 5 ? 144 : 166;
        DestroyChildren(*cardRow);
        std::vector<Object*> cards;
        for (const auto& card : contents.cards) {
            // A question mark is shown until the card appears, so that the tray is never empty.
            Frame& slot = AddFrame(*cardRow, {Left(0, cardSize), Middle(cardSize, -12)}, frames::panel,
                                   theme::panel, 0.72f);
            AddLabel(slot, Fill(), "?", {72, theme::mutedText}, Align::Center);
            CardView& view = AddCardPicture(slot, Center(cardSize, cardSize));
            cards.push_back(&view.GetObject());
            view.Show(*card);
            view.SetKind(card->CardTypeSprite());
            view.SetFooter(std::to_string(card->Level->currentAmount), 0.46f);
            view.GetObject().scale = {0, 0};
        }
        tween::Kill(*gold);
        ShowGold({});
        chest->picture = picture;
        sparkles->Stop();
        tween::Kill(chest->GetObject());
        chest->GetObject().angle = -5;
        tween::Rotate(chest->GetObject(), 5, rattleSeconds / 8).Yoyo();
        co_await Seconds(rattleSeconds);

        chest->picture = picture + "_open";
        chest->GetObject().angle = 0;
        Swell(chest->GetObject(), 0.3f, 0.4f);
        sparkles->Play();
        PlayOneShotUI(openSound);
        VibrationManager::Medium();
        SprangOpen();
        tween::Count(*gold, 0, 1, countSeconds, [this, total = contents.gold](float part) {
            ShowGold(total * Big(part));
        }).OnComplete([this] { Swell(gold->GetObject(), 0.25f); });
        for (Object* view : cards) {
            co_await Seconds(cardSeconds);
            PopIn(*view, 0.5f);
            PlayOneShotUI(cardSound);
        }
    }

    std::string picture;
    Image* chest = nullptr;
    ParticleImage* sparkles = nullptr;
    Label* gold = nullptr;
    Object* cardRow = nullptr;
};

// Shows what the idle chest has just paid.
class ChestGUI : public ChestWindow {
    void Build() override {
        Frame& panel = MakeChestWindow("Idle chest", "chests/gold", 184).panel;
        const auto addFact = [&](Span across, const char* icon) {
            Frame& well = AddFrame(panel, {across, Top(76, 96)}, frames::panel, theme::well, 0.72f);
            AddImage(well, {Left(20, 64), Middle(64)}, icon);
            return &AddLabel(well, {Stretch(114, 16), Stretch()}, "");
        };
        accumulatedMinutes = addFact(Left(rim, 456), "icons/clock");
        accumulatedMinutes->GetObject().name = "Minutes";
        goldPerMinute = addFact(Right(rim, 456), "icons/coin");

        CloseOn(AddOkButton(panel, {Stretch(rim, rim), Bottom(196, 168)}));
        bonusButton = &AddActionButton(panel, "Bonus", {Stretch(rim, rim), Bottom(44, 132)}, theme::special,
                                       "Bonus chest", "icons/video");
        AddGlint(*bonusButton);
        bonusButton->OnClick.Add(*this, [] { OpenScreen("Bonus chest"); });
        lockedBonusButton =
            &AddButton(panel, "Next bonus", {Stretch(rim, rim), Bottom(44, 132)}, theme::disabled);
        timeToUnlockBonus = &AddLabel(*lockedBonusButton, Fill(14), "", theme::name, Align::Center);
        lockedBonusButton->OnClick.Add(*this, [] { ShowNotice("The bonus chest is still filling!"); });
        Follow(OnBonusChestClaimed());
    }

    void Opened() override {
        PrizeWindow::Opened();
        const auto* chests = Singleton<ChestManager>::get();
        if (chests) contents = chests->GetLastContents();
        accumulatedMinutes->text = fmt::format("{} min", contents.minutes);
        goldPerMinute->text = contents.goldPerMinute.ToString() + "/m";
        Reveal(contents);
        StartRoutine(WatchBonus());
    }

    void SprangOpen() override {
        FlyToCounter({kinds::gold, contents.gold}, GetLidPlace(), RandomInt(15, 25));
    }

    Routine WatchBonus() {
        for (;;) {
            co_await Seconds(1);
            Refresh();
        }
    }

    void Refresh() override {
        const int minutes = GetPlayerData()->currentChest->GetTimeToUnlock();
        bonusButton->GetObject().SetActive(minutes <= 0);
        lockedBonusButton->GetObject().SetActive(minutes > 0);
        timeToUnlockBonus->text = fmt::format("{} minutes Next Bonus", minutes);
    }

    ChestContents contents;
    Label *accumulatedMinutes = nullptr, *goldPerMinute = nullptr, *timeToUnlockBonus = nullptr;
    Button *bonusButton = nullptr, *lockedBonusButton = nullptr;
};
const RegisteredWindow<ChestGUI> idleChestWindow("Idle chest");

// Covers the idle chest's window exactly, and shows what a video would pay.
class BonusChestGUI : public ChestWindow {
    void Build() override {
        const WindowParts window = MakeChestWindow("Bonus chest", "chests/gems", 84);
        window.close.GetObject().SetActive(true);
        rays->color = theme::rare.WithAlpha(0.6f);
        promise =
            &AddLabel(window.panel, {Stretch(rim, rim), Top(462, 56)}, "", {42, theme::text}, Align::Center);
        AddWatchButton(window.panel, {Stretch(rim, rim), Bottom(156, 180)}).OnClick.Add(*this, [] {
            if (auto* chests = Singleton<ChestManager>::get()) chests->TakeBonusForVideo();
        });
        again = &AddLabel(window.panel, {Stretch(rim, rim), Bottom(60, 56)}, "", {32, theme::mutedText},
                          Align::Center);
    }

    void Opened() override {
        PrizeWindow::Opened();
        promise->text = HasNoAds() ? "All of this is yours" : "One short video, and all of this is yours";
        again->text =
            fmt::format("Again in {} minutes", GetPlayerData()->currentChest->GetModel()->bonusCooldownTime);
        if (auto* chests = Singleton<ChestManager>::get()) Reveal(chests->GetBonusContents());
    }

    Label *promise = nullptr, *again = nullptr;
};
const RegisteredWindow<BonusChestGUI> bonusChestWindow("Bonus chest");

}  // namespace

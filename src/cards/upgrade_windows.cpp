#include "cards/upgrade_windows.h"

#include <fmt/format.h>

#include <algorithm>

#include "cards/prize_window.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "framework/number_text.h"
#include "widgets/card_view.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr float windowWidth = 956;
const Place okPlace = {Middle(700), Bottom(40, 148)};
constexpr float revealSeconds = 0.1f;  // from one card to the next
constexpr float glowSeconds = 0.4f;    // for each step of a card's animation

const Sound cardSound("card_rise");

// Shows the total effect before and after, and each card with its old and new level.
class CardUpgradeGUI : public PrizeWindow {
public:
    void ShowUpgrades(const Upgrades& shown) {
        upgrades = shown;
        ShowPanel();
    }

private:
    static constexpr int columns = 4, mostRows = 4;
    static constexpr float cardSize = 204, rowHeight = 262;
    static constexpr float listTop = 206, listBottom = 208;

    void Build() override {
        Frame& panel = MakePrizeWindow("Upgraded!", {windowWidth, 1000}).panel;
        Frame& totals = AddFrame(panel, {Stretch(40, 40), Top(76, 120)}, frames::panel, theme::well, 0.72f);
        before = &AddLabel(totals, {Left(20, 400), Stretch()}, "", {50, theme::softText}, Align::Center);
        AddImage(totals, {Middle(64, 24), Middle(64)}, "icons/next");
        after = &AddLabel(totals, {Right(20, 350), Stretch()}, "", {50, theme::betterNumber}, Align::Center);

        const ScrollParts scroll = AddScrollList(panel, {Stretch(20, 20), Stretch(listTop, listBottom)});
        scroll.arrange.columns = columns;
        scroll.arrange.gap = {20, 0};
        scroll.arrange.rim = {20, 0};
        scroll.arrange.align = 0.5f;
        list = &scroll.view;
        content = &scroll.content;
        CloseOn(AddOkButton(panel, okPlace));
    }

    void Opened() override {
        PrizeWindow::Opened();
        const int rows =
            std::clamp((static_cast<int>(upgrades.steps.size()) + columns - 1) / columns, 1, mostRows);
        Resize({windowWidth, listTop + rowHeight * static_cast<float>(rows) + listBottom});
        before->text = fmt::format("{}: {}", upgrades.affix, WriteTotal(upgrades.before));
        after->text = WriteTotal(upgrades.before);
        tween::Kill(*list);
        list->SetNormalizedPosition(1);
        DestroyChildren(*content);
        StopAllRoutines();
        StartRoutine(RevealCards());
    }

    Routine RevealCards() {
        std::vector<CardView*> views;
        for (const Upgrades::Step& step : upgrades.steps) {
            CardView& view = AddCardPicture(AddBox(*content, At(0, 0, cardSize, rowHeight)),
                                            At(0, 16, cardSize, cardSize));
            view.Show(*step.card);
            view.GetObject().scale = {0, 0};
            views.push_back(&view);
        }
        GetObject().Get<Box>()->LayOut();  // the list must know its length to scroll
        CountUpTotal(glowSeconds * 2 + revealSeconds * static_cast<float>(views.size()));
        for (std::size_t i = 0; i < views.size(); ++i) {
            const int rowsAbove = static_cast<int>(i) / columns + 1 - mostRows;
            if (rowsAbove > 0 && i % columns == 0)
                tween::To(*list, list->offset.y, rowHeight * static_cast<float>(rowsAbove), glowSeconds);
            StartRoutine(RaiseLevel(*views[i], upgrades.steps[i]));
            co_await Seconds(revealSeconds);
        }
    }

    // Above 1000 %, the short form leaves out the last digits, so it may be the same before and after. Then
    // both totals are written in full.
    std::string WriteTotal(IdleNumber total) const {
        const bool isHidden = upgrades.before.ToString() == upgrades.after.ToString();
        return isHidden ? WriteFloat(static_cast<float>(total.ToDouble())) + "%" : total.ToPercent();
    }

    void CountUpTotal(float seconds) {
        tween::Kill(*after);
        tween::Count(*after, 0, 1, seconds, [this](float part) {
            after->text = WriteTotal(upgrades.before + (upgrades.after - upgrades.before) * Big(part));
        }).OnComplete([this] {
            after->text = WriteTotal(upgrades.after);
            Swell(after->GetObject(), 0.4f, 0.5f);
        });
    }

    // A spark runs from the old level to the new one, and the card sparkles.
    Routine RaiseLevel(CardView& view, Upgrades::Step step) {
        view.SetFooter(fmt::format("<color=#C9D2FF>{}</color> <sprite=icons/next> <color=#9DF06A>{}</color>",
                                   step.previousLevel, step.nextLevel),
                       0.98f);
        PopIn(view.GetObject());
        PlayOneShotUI(cardSound);
        VibrationManager::Light();
        co_await Seconds(glowSeconds);
        Object& spark = AddImage(view, {Middle(64, -60), Bottom(-32, 64)}, "summons/star").GetObject();
        tween::MoveLocalX(spark, 60, glowSeconds);
        tween::Rotate(spark, 180, glowSeconds);
        co_await Seconds(glowSeconds);
        tween::Scale(spark, 0, revealSeconds);
        AddSparkles(view, Fill(), 8, 300, theme::betterNumber).Play();
    }

    Upgrades upgrades;

    Label *before = nullptr, *after = nullptr;
    ScrollView* list = nullptr;
    Object* content = nullptr;
};
const RegisteredWindow<CardUpgradeGUI> upgradedWindow("Upgraded");

// Shows the cards at their last level that gave copies, and below them the cards that received copies.
class CardFuseGUI : public PrizeWindow {
public:
    void ShowFuses(const Fuses& shown, const Upgrades& following) {
        fuses = shown;
        upgrades = following;
        ShowPanel();
    }

private:
    static constexpr float rowWidth = 880, gap = 24;

    void Build() override {
        Frame& panel = MakePrizeWindow("Fused!", {windowWidth, 1090}).panel;
        AddFrame(panel, {Stretch(30, 30), Top(84, 310)}, frames::panel, theme::well, 0.72f);
        rule = &AddLabel(panel, {Stretch(50, 50), Top(100, 50)}, "", theme::name, Align::Center);
        givers = &AddCardRow(panel, Top(156, 220));
        Frame& gain = AddFrame(panel, {Stretch(30, 30), Top(466, 410)}, frames::panel, theme::card, 0.72f);
        AddRaysWithin(gain, {Middle(320), Middle(320, 30)});
        AddImage(panel, {Middle(120), Top(374, 120)}, "icons/arrow").GetObject().angle = 180;
        AddLabel(panel, {Stretch(50, 50), Top(504, 50)}, "become 1 copy of the next card", theme::name,
                 Align::Center);
        takers = &AddCardRow(panel, Top(572, 280));
        AddOkButton(panel, okPlace).OnClick.Add(*this, [this] {
            Hide();
            ShowUpgradeResults({}, upgrades);
        });
    }

    static Object& AddCardRow(Frame& panel, Span down) {
        const ScrollParts scroll = AddScrollList(panel, {Middle(rowWidth), down}, gap);
        scroll.view.vertical = false;
        scroll.view.horizontal = true;
        scroll.arrange.columns = 0;
        return scroll.content;
    }

    void Opened() override {
        PrizeWindow::Opened();
        const int price = fuses.cardsToFuse.empty()
                              ? LevelAttributeSO().fuseAmount
                              : fuses.cardsToFuse.front()->Level->GetModel()->fuseAmount;
        rule->text = fmt::format("Every {} spare copies of a maxed card", price);
        DestroyChildren(*givers);
        DestroyChildren(*takers);
        for (const auto& card : fuses.cardsToFuse) AddItem(*givers, 176, *card, "<color=#FFD23C>MAX</color>");
        for (const auto& [card, copies] : fuses.cardsFused)
            AddItem(*takers, 222, *card, fmt::format("x{}", copies));
    }

    // A short row is centred, a long one scrolls.
    static void AddItem(Object& row, float size, const ICard& card, const std::string& footer) {
        const auto index = static_cast<float>(row.GetChildren().size());
        CardView& view = AddCardPicture(row, At(0, 8, size, size));
        view.Show(card);
        view.SetFooter(footer, 0.62f);
        PopIn(view.GetObject(), 0.7f, revealSeconds * (index + 1));
        row.Get<Box>()->SetPlace({Left(0, rowWidth), Stretch()});
        row.Get<Arrange>()->rim.x = std::max((rowWidth - size - index * (size + gap)) / 2, 0.0f);
    }

    Fuses fuses;
    Upgrades upgrades;
    Label* rule = nullptr;
    Object *givers = nullptr, *takers = nullptr;
};
const RegisteredWindow<CardFuseGUI> fusedWindow("Fused");

}  // namespace

void ShowUpgradeResults(const Fuses& fuses, const Upgrades& upgrades) {
    if (!fuses.cardsToFuse.empty()) return fusedWindow.Get().ShowFuses(fuses, upgrades);
    if (!upgrades.steps.empty()) upgradedWindow.Get().ShowUpgrades(upgrades);
}

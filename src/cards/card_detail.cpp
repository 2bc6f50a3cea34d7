#include "cards/card_detail.h"

#include <fmt/format.h>

#include <algorithm>

#include "cards/card_loadout.h"
#include "cards/card_presses.h"
#include "cards/card_upgrades.h"
#include "engine/objects/tween.h"
#include "widgets/card_view.h"
#include "widgets/celebration.h"
#include "widgets/simple_panel.h"

namespace {

constexpr Vec2 windowSize = {956, 1300};
constexpr float cardSize = 480, cardTop = 80;
constexpr float descriptionHeight = 96;
constexpr float rim = 28, halfWidth = 442;

class CardDetailGUI : public ISimplePanel {
public:
    void Present(const std::shared_ptr<ICard>& card, const Cards& others) {
        currentCard = card;
        otherCards = others;
        ShowPanel();
    }

private:
    void Build() override {
        const WindowParts window = MakeWindowParts("Skill", windowSize);
        darkness = Darkness::Full;
        title = &window.title;
        panel = &window.panel;
        BuildCard();
        BuildFacts();

        const auto addButton = [&](const char* label, Span across, Color color) -> Button& {
            Button& button = AddButton(*panel, label, {across, Bottom(rim, 140)}, color);
            AddCaption(button, label, Fill(14), theme::title);
            return button;
        };
        equipButton = &addButton("Equip", Left(rim, halfWidth), theme::action);
        removeButton = &addButton("Remove", Left(rim, halfWidth), theme::danger);
        upgradeButton = &addButton("Upgrade", Right(rim, halfWidth), theme::buy);
        equipButton->OnClick.Add(*this, &CardDetailGUI::ToggleEquipped);
        removeButton->OnClick.Add(*this, &CardDetailGUI::ToggleEquipped);
        upgradeButton->OnClick.Add(*this, &CardDetailGUI::Upgrade);
        Follow(OnCardsChanged());
    }

    void BuildCard() {
        view = &AddCardPicture(*panel, {Middle(cardSize), Top(cardTop, cardSize)});
        Box& light = AddBox(*view, Fill(24), "Rays");
        light.clips = true;
        auto& rays = light.GetObject().Add<SunRays>();

        rays.color = Color{}.WithAlpha(0.32f);
        light.GetObject().SetSiblingIndex(2);  // between frame and picture
        tween::MoveLocalY(view->picture->GetObject(), 8, 1.4f).SetEase(Ease::InOutSine).Yoyo();
        sparkles = &AddSparkles(*panel, {Middle(10), Top(cardTop + cardSize / 2, 10)}, 24, 800);

        copies = &AddSlider(*panel, {Middle(cardSize), Top(576, 66)}, theme::selected);
        copiesText = &AddLabel(*copies, Fill(6), "", theme::name, Align::Center);
        arrow = &AddImage(*copies, {Left(-8, 84), Bottom(0, 84)}, "icons/arrow").GetObject();
        name = &AddLabel(*panel, {Stretch(rim, rim), Top(656, 66)}, "", theme::title, Align::Center);
        name->GetObject().name = "Name";
        rarity = &AddLabel(*panel, {Stretch(rim, rim), Top(722, 46)}, "", theme::name, Align::Center);
        description = &AddParagraph(*panel, {Stretch(70, 70), Top(774, descriptionHeight + 8)}, "",
                                    {30, theme::softText});

        for (const int step : {-1, 1}) {
            Button& turn =
                AddButton(*panel, step < 0 ? "Previous" : "Next",
                          {step < 0 ? Left(20, 120) : Right(20, 120), Top(250, 140)}, theme::quiet);
            AddImage(turn, {Middle(76), Middle(76, -4)}, step < 0 ? "icons/page_left" : "icons/page_right");
            turn.OnClick.Add(*this, [this, step] { Turn(step); });
        }
    }

    void BuildFacts() {
        const auto addFact = [&](const Place& place, const char* icon) {
            Frame& row = AddFrame(*panel, place, frames::panel, theme::card, 0.6f);
            AddImage(row, {Left(24, 68), Middle(68)}, icon);
            return &AddLabel(row, {Stretch(106, 20), Stretch()}, "");
        };
        dps = addFact({Left(rim, halfWidth), Bottom(304, 100)}, "icons/boom");
        duration = addFact({Right(rim, halfWidth), Bottom(304, 100)}, "icons/clock");
        Label& owned = *addFact({Stretch(rim, rim), Bottom(194, 100)}, "icons/star");
        owned.text = "Owned Effect";
        owned.color = theme::softText;
        ownedEffect = &AddLabel(*owned.GetObject().GetParent(), {Right(26, 420), Stretch()}, "",
                                theme::amount, Align::Right);
    }

    void Refresh() override {
        if (!currentCard) return;
        const ICard& card = *currentCard;
        const bool canUpgrade = CanUpgrade(card);
        title->text = card.Kind() == CardKind::Skill ? "Skill" : "Companion";
        view->Show(card, CardView::Detail::Level);
        view->SetLocked(card.IsLocked());
        ShowCopies(*copies, *copiesText, card.Level->currentAmount, GetCopiesNeeded(card));
        arrow->SetActive(canUpgrade);
        name->text = card.CardName();
        rarity->text = card.CardRarity()->nameRarity;
        rarity->color = card.CardRarity()->colorRarity;
        ownedEffect->text =
            fmt::format("{} +{}", GetEffectAffix(card), card.GetOwnedEffectAmount().ToPercent());
        if (const CardLoadout* loadout = CardLoadout::Of(card.Kind())) ShowDetails(loadout->Describe(card));

        equipButton->GetObject().SetActive(!card.isEquiped);
        removeButton->GetObject().SetActive(card.isEquiped);
        equipButton->GetObject().Get<Frame>()->color = card.IsLocked() ? theme::disabled : theme::action;
        upgradeButton->GetObject().Get<Frame>()->color = canUpgrade ? theme::buy : theme::disabled;
    }

    // Leaves no gaps for facts that this kind of card does not have.
    void ShowDetails(const CardLoadout::Details& details) {
        const bool isTimed = !details.duration.empty();
        description->text = details.description;
        dps->text = details.dps;
        duration->text = details.duration;
        duration->GetObject().GetParent()->SetActive(isTimed);
        dps->GetObject().GetParent()->Get<Box>()->SetPlace(
            {isTimed ? Left(rim, halfWidth) : Stretch(rim, rim), Bottom(304, 100)});
        const float height = windowSize.y - (details.description.empty() ? descriptionHeight : 0);
        panel->GetObject().Get<Box>()->SetPlace({Middle(windowSize.x), Middle(height, -60)});
    }

    void Turn(int step) {
        if (otherCards.empty()) return;
        const int count = static_cast<int>(otherCards.size());
        const int at = static_cast<int>(std::ranges::find(otherCards, currentCard) - otherCards.begin());
        currentCard = otherCards[(at + step + count) % count];
        Refresh();
        Swell(view->GetObject(), -0.15f);
    }

    void ToggleEquipped() {
        if (currentCard) ToggleCardEquipped(currentCard);
    }

    void Upgrade() {
        if (!currentCard || !PressUpgrade(currentCard)) return;
        Swell(view->GetObject());
        Swell(ownedEffect->GetObject());
        sparkles->Play();
    }

    std::shared_ptr<ICard> currentCard;
    Cards otherCards;
    Frame* panel = nullptr;
    CardView* view = nullptr;
    ParticleImage* sparkles = nullptr;
    Slider* copies = nullptr;
    Object* arrow = nullptr;
    Label *title = nullptr, *copiesText = nullptr, *name = nullptr, *rarity = nullptr, *description = nullptr;
    Label *dps = nullptr, *duration = nullptr, *ownedEffect = nullptr;
    Button *equipButton = nullptr, *removeButton = nullptr, *upgradeButton = nullptr;
};
const RegisteredWindow<CardDetailGUI> detailWindow("Card detail");

}  // namespace

void ShowCardDetail(const std::shared_ptr<ICard>& selectedCard, const Cards& otherCards) {
    detailWindow.Get().Present(selectedCard, otherCards);
}

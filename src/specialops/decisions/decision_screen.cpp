#include "specialops/decisions/decision_screen.h"

#include <fmt/format.h>

#include "ads/ads_manager.h"
#include "engine/interface/particle_image.h"
#include "engine/objects/tween.h"
#include "framework/number_text.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_pieces.h"
#include "specialops/special_ops_settings.h"
#include "visuals/player_ui_avatar.h"
#include "widgets/celebration.h"
#include "widgets/pieces.h"
#include "widgets/vibration_manager.h"

namespace {

constexpr Vec2 cardSize = {340, 800};
constexpr float cardStep = 352, cardsTop = 440;
constexpr float dealSeconds = 0.28f, dealStagger = 0.07f;

constexpr std::pair<DecisionKind, const char*> shownStats[] = {
    {DecisionKind::Attack, "ATK"},
    {DecisionKind::AttackSpeed, "Atk speed"},
    {DecisionKind::CritRate, "Crit rate"},
    {DecisionKind::CritDamage, "Crit dmg"},
    {DecisionKind::MovementSpeed, "Move speed"},
    {DecisionKind::AutoRecover, "Recovery"},
};

Color Darker(Color color, float part) { return Mix(color, Color::Hex(0x2B1B4B), part); }

// One card. The whole card is a button.
class DecisionPanel : public Component {
public:
    void Build(const Decision& card, const HordeManager& run, std::string_view recoveryPeriod) {
        const DecisionTypeSO& type = card.GetType();
        const CharacterUnitSO* character = card.recruit.character;
        AddLabel(*this, {Stretch(16, 16), Top(30, 68)}, character ? character->nameCharacter : type.title,
                 {38, theme::text}, Align::Center);
        AddPicture(AddFrame(*this, {Stretch(20, 20), Top(108, 332)}, frames::panel, Darker(type.color, 0.36f),
                            0.72f),
                   card);

        Frame& words = AddFrame(*this, {Stretch(20, 20), Top(458, 172)}, frames::panel,
                                Darker(type.color, 0.55f), 0.72f);
        Decision::Description description = card.Describe(recoveryPeriod);
        if (character) {
            description.gain = "<sprite=icons/swords> <color=#FFD23C>" +
                               run.CalculateAttack(card.recruit).ToWhole().ToString();
        }
        if (description.gain.empty()) {
            AddParagraph(words, Fill(16), description.subject, {42, theme::number});
        } else {
            AddLabel(words, {Stretch(14, 14), Top(24, 52)}, description.subject, {36, theme::softText},
                     Align::Center);
            AddLabel(words, {Stretch(14, 14), Top(80, 70)}, description.gain, {54, theme::betterNumber},
                     Align::Center);
        }

        button = &AddFrame(*this, {Stretch(20, 20), Bottom(28, 120)}, frames::button, theme::buy);
        price = &AddCaption(*button, "", {Stretch(16, 16), Stretch(8, 18)}, {40, theme::text});
        if (card.isAd && !HasNoAds()) AddImage(*this, {Right(-6, 76), Top(-30, 76)}, "icons/video");
    }

    void ShowPrice(const Decision& card, int gems, Prices prices) {
        const bool canPay = gems >= card.finalCost;
        button->color = card.isAd ? theme::special : canPay ? theme::buy : theme::disabled;
        price->color = canPay ? theme::text : theme::cannotPay;
        price->text = card.isAd && !HasNoAds() ? "<size=56><sprite=icons/video></size> Watch"
                      : prices == Prices::None ? "Take"
                      : card.finalCost == 0
                          ? "Free"
                          : fmt::format("<size=56><sprite=icons/run_gem></size> {}", card.finalCost);
        GetObject().Get<Button>()->interactable = canPay;
    }

    void ShowChosen() {
        Punch(GetObject(), 0.15f, 0.25f);
        auto& sparks = AddBox(*this, Center(10, 10)).GetObject().Add<ParticleImage>();
        sparks.picture = "effects/sparkle";
        sparks.size = {260, 260};
        sparks.burst = 14;
        sparks.speed = 1100;
        sparks.seconds = 0.4f;
        sparks.Play();
        VibrationManager::Medium();
    }

private:
    static void AddPicture(Frame& well, const Decision& card) {
        AddFrame(well, Center(250, 250), frames::disc, Color{}.WithAlpha(0.12f));
        if (const CharacterUnitSO* character = card.recruit.character) {
            PlayerUIAvatar& hero = AddHeroPicture(well, {Middle(236, -14), Bottom(12, 240)});
            hero.Show(*character, card.recruit.weapon);
            hero.Idle(Play::Once);
            const RankSO& rank = *character->rankCharacter;
            AddLabel(well, {Stretch(), Top(10, 38)}, rank.nameRank, {28, rank.colorRank}, Align::Center);
            return;
        }
        const GearSO* weapon = card.recruit.weapon;
        const float size = weapon ? 290 : 210;
        Object& icon =
            AddImage(well, Center(size, size), weapon ? weapon->gearSprite : card.GetType().iconSprite)
                .GetObject();
        tween::MoveLocalY(icon, -10, 0.9f).SetEase(Ease::InOutSine).Yoyo();
    }

    Frame* button = nullptr;
    Label* price = nullptr;
};

class DecisionScreen : public Component {
public:
    DecisionScreen(HordeManager& run, const char* recoveryPeriod, Prices prices)
        : run(run),
          decisions(*run.GetObject().Get<DecisionManager>()),
          recoveryPeriod(recoveryPeriod),
          prices(prices) {}

    void Wake() override {
        Image& curtain = AddPlain(*this, Fill(), theme::curtain.WithAlpha(0.66f));
        view =
            &curtain.GetObject().Add<ViewContainer>(ViewContainer::State::Hidden, ViewContainer::Style::Fade);
        view->showSeconds = view->hideSeconds;
        table = &AddBox(curtain, {Middle(1080), Middle(1520, 90)}, "Table");
        touches = &table->GetObject().Add<Group>();
        occasion =
            &AddLabel(*table, {Middle(600), Top(10, 46)}, "", {36, theme::betterNumber}, Align::Center);
        AddCaption(*table, "Choose a card", {Middle(620), Top(60, 70)}, theme::title);
        BuildStats();
        parentDecisions = &AddBox(*table, {Stretch(), Top(cardsTop, cardSize.y)}, "Cards").GetObject();

        refresh = &AddActionButton(*table, "New cards", {Middle(600), Top(1340, 146)}, theme::special,
                                   "New cards", "icons/refresh");
        refreshesLeft = &AddCount(*refresh, {Right(-20, 170), Top(-30, 58)}, "icons/video", "Left");
        hand = &AddPointingHand(*table, {Middle(170, 50), Top(cardsTop + cardSize.y - 70, 170)});

        refresh->OnClick.Add(decisions, &DecisionManager::RefreshDecisions);
        decisions.OnDecisionShown.Add(*this, &DecisionScreen::ShowCards);
        decisions.OnCardChosen.Add(*this, [this](int card) { cards[card]->ShowChosen(); });
        view->OnHidden.Add(*this, &DecisionScreen::ClearDecisions);
    }

    // Refreshes the prices all the time, because gems may still be flying to the squad.
    void Update() override {
        if (decisions.phase == DecisionManager::Phase::Hidden) return view->Hide();
        for (std::size_t i = 0; i < cards.size(); ++i)
            cards[i]->ShowPrice(decisions.deal.cards[i], decisions.gemsAmount, prices);
        refresh->interactable = decisions.CanRefresh();
        refresh->GetObject().Get<Frame>()->color = refresh->interactable ? theme::special : theme::disabled;
        occasion->text =
            prices == Prices::None
                ? fmt::format("Wave {} completed!", run.GetWave() - 1)
                : fmt::format("You have <sprite=icons/run_gem> <color=#FFD23C>{}", decisions.gemsAmount);
    }

private:
    void BuildStats() {
        Frame& panel = AddFrame(*table, {Stretch(16, 16), Top(190, 176)}, frames::panel, theme::panel);
        for (const auto& [kind, name] : shownStats) {
            const auto column = static_cast<float>(stats.size() % 3),
                       row = static_cast<float>(stats.size() / 3);
            const std::string& icon = Decision{kind}.GetType().iconSprite;
            stats.push_back(&AddCount(panel, At(38 + column * 338, 22 + row * 70, 302, 62), icon, name));
            stats.back()->color = theme::number;
        }
    }

    void UpdateStats() {
        const DecisionOwnedEffects& effects = run.effects;
        const std::string texts[] = {"+" + effects.decisionsOwnedATK.ToPercent(),
                                     fmt::format("{:.0f}%", effects.decisionsOwnedASPD.ToDouble() * 100),
                                     effects.decisionsOwnedCritRate.ToPercent(),
                                     effects.decisionsOwnedCritDmg.ToPercent(),
                                     WriteFloat(effects.decisionsOwnedMovSpeed * 100) + "%",
                                     "+" + effects.decisionsOwnedRecoverHealth.ToString()};
        for (std::size_t i = 0; i < stats.size(); ++i) {
            stats[i]->text =
                fmt::format("<size=23><color=#C9CFF2>{}</color></size> {}", shownStats[i].second, texts[i]);
        }
    }

    void ShowCards() {
        ClearDecisions();
        touches->interactable = false;
        UpdateStats();
        for (const Decision& card : decisions.deal.cards) AddCard(card);
        refresh->GetObject().SetActive(!decisions.deal.isGuided);
        refreshesLeft->text =
            fmt::format("{}/{}", decisions.refreshDecisionTimes, decisions.originalAdsTimes);
        hand->SetActive(decisions.deal.showsHand);
        view->Show();
        Update();
    }

    // The cards are turned over one after another. A press that starts before the last one is turned does not
    // count, because it was meant for the joystick.
    void AddCard(const Decision& card) {
        const int index = static_cast<int>(cards.size());
        Button& button = AddButton(*parentDecisions, fmt::format("Card {}", index + 1),
                                   {Middle(cardSize.x, cardStep * static_cast<float>(index - 1)), Stretch()},
                                   card.GetType().color);
        cards.push_back(&button.GetObject().Add<DecisionPanel>());
        cards.back()->Build(card, run, recoveryPeriod);
        button.OnClick.Add(*this, [this, index] { decisions.TakeDecision(index); });
        button.GetObject().scale.x = 0;
        tween::Scale(button.GetObject(), 1, dealSeconds)
            .SetEase(Ease::OutBack)
            .SetDelay(dealStagger * static_cast<float>(index))
            .OnComplete(
                [this, index] { touches->interactable = index == std::ssize(decisions.deal.cards) - 1; });
    }

    void ClearDecisions() {
        DestroyChildren(*parentDecisions);
        cards.clear();
    }

    HordeManager& run;
    DecisionManager& decisions;
    const char* recoveryPeriod;
    Prices prices;

    ViewContainer* view = nullptr;
    Box* table = nullptr;
    Group* touches = nullptr;
    Object *parentDecisions = nullptr, *hand = nullptr;
    Label *occasion = nullptr, *refreshesLeft = nullptr;
    Button* refresh = nullptr;
    std::vector<Label*> stats;
    std::vector<DecisionPanel*> cards;
};

}  // namespace

void AddDecisionScreen(Parent parent, HordeManager& run, const char* recoveryPeriod, Prices prices) {
    AddBox(parent, Fill(), "Decisions").GetObject().Add<DecisionScreen>(run, recoveryPeriod, prices);
}

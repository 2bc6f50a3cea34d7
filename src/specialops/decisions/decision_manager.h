#pragma once

#include "ads/ads_manager.h"
#include "specialops/decisions/decision_dealer.h"

// Shows the player three cards, charges the price of the one that he chooses, and gives its effect to the
// run.
class DecisionManager : public Component {
public:
    enum class Phase {
        Hidden,
        Shown,
        Busy,  // a card is being taken, or a video is running: other presses are ignored
    };
    Phase phase = Phase::Hidden;
    Deal deal;
    // Gems that the player can spend in this run. A defense has none, and its cards are free.
    int gemsAmount = 0;

    int originalAdsTimes = 2;  // how often the player can watch a video to replace the cards of a pick
    int refreshDecisionTimes = 2;

    Event<> OnDecisionShown;  // raised again when the cards are replaced
    Event<int> OnCardChosen;  // the card's index in the deal
    Event<> OnDecisionTaken;

    void Start() override;

    void ShowDecisions(float waitSeconds) { StartRoutine(ShowDecisionsSequence(waitSeconds)); }
    // Hides the cards without taking one, and cancels cards that are about to appear.
    void HideDecisions();
    bool CanTake(int card) const;
    void TakeDecision(int card);
    bool CanRefresh() const { return phase == Phase::Shown && !deal.isGuided && !areRefreshesSpent; }
    void RefreshDecisions();
    void UpdateGems(int extraGems) { gemsAmount += extraGems; }

    // Applies the card's effect immediately, without charging for it.
    static void GiveDecision(const Decision& card);

protected:
    virtual Deal DealCards() const;
    virtual std::string NameVideoEvent(std::string_view what) const;

private:
    Routine ShowDecisionsSequence(float waitSeconds);
    void LayCards();
    Routine DecisionTaken(Decision card);
    void Finish(const Decision& card);
    // Calls `pay` when the video's reward is due, unless these cards are gone by then.
    void OfferVideo(const VideoRequest& request, std::function<void()> pay);

    int deals = 0;
    bool areRefreshesSpent = false;
};

// The manager for survival runs, with prices, and with a hand that guides the player in the first levels.
class DecisionSurvivalManager : public DecisionManager {
protected:
    Deal DealCards() const override;
    std::string NameVideoEvent(std::string_view what) const override;
};

#pragma once

#include "ads/ads_manager.h"
#include "specialops/decisions/decision_dealer.h"

// Lays three cards before the player, takes his choice and its price, and gives the run what it brings.
class DecisionManager : public Component {
public:
    enum class Phase {
        Hidden,
        Shown,
        Busy,  // a card is on its way, or a video runs: no other press is heard
    };
    Phase phase = Phase::Hidden;
    Deal deal;
    int gemsAmount = 0;  // picked up in this run; a defense has none and asks for none

    int originalAdsTimes = 2;  // new cards for a video, at each pick
    int refreshDecisionTimes = 2;

    Event<> OnDecisionShown;  // also for new cards
    Event<int> OnCardChosen;  // its place in the deal
    Event<> OnDecisionTaken;

    void Start() override;

    void ShowDecisions(float waitSeconds) { StartRoutine(ShowDecisionsSequence(waitSeconds)); }
    // None is taken, and none comes.
    void HideDecisions();
    bool CanTake(int card) const;
    void TakeDecision(int card);
    bool CanRefresh() const { return phase == Phase::Shown && !deal.isGuided && !areRefreshesSpent; }
    void RefreshDecisions();
    void UpdateGems(int extraGems) { gemsAmount += extraGems; }

    // What the card brings, at once and for nothing.
    static void GiveDecision(const Decision& card);

protected:
    virtual Deal DealCards() const;
    virtual std::string NameVideoEvent(std::string_view what) const;

private:
    Routine ShowDecisionsSequence(float waitSeconds);
    void LayCards();
    Routine DecisionTaken(Decision card);
    void Finish(const Decision& card);
    // `pay` is heard only while the same cards lie there.
    void OfferVideo(const VideoRequest& request, std::function<void()> pay);

    int deals = 0;
    bool areRefreshesSpent = false;
};

// The same with prices, and with a guiding hand in the first levels.
class DecisionSurvivalManager : public DecisionManager {
protected:
    Deal DealCards() const override;
    std::string NameVideoEvent(std::string_view what) const override;
};

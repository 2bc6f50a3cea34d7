#include "rewards/claims.h"

#include "cards/summons/reward_summons.h"
#include "framework/saturating.h"
#include "records/player/player_cards.h"
#include "records/stats/statistics.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/show_claim_reward_panel_action.h"
#include "widgets/sounds.h"
#include "widgets/vibration_manager.h"

bool Claim(bool isReached, bool& isClaimed, const std::function<void()>& pay) {
    if (!isReached || isClaimed) return false;
    isClaimed = true;
    PlayRewardAudio();
    VibrationManager::Light();
    pay();
    ForceSaveAll();
    return true;
}

void GiveCopies(const ICardModel& card, int copies) {
    const std::shared_ptr<ICard> owned = FindPlayerCard(&card);
    if (!owned) return;
    owned->Level->currentAmount = AddSaturating(owned->Level->currentAmount, copies);
    OnCardsAdded().Raise();
    OnCardsChanged().Raise();
    OnRecalculateTotalPower().Raise();
}

void GiveManuals(int quantity) {
    const std::vector<ResourceAmount> manuals = SummonRandomPromotionCurrency(quantity);
    ShowRewardsObtained({manuals.begin(), manuals.end()});
}

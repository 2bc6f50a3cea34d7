#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/promo_system_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"

namespace {

// Shows two offers, one after the other, while the fight goes on. Ends when they are closed, no matter how.
class FunelUnit_SeasonPass : public FunelImplementation {
    bool MeetConditions() const override { return SeasonPassManager::IsSeasonPassUnlocked(); }

    Routine FunelSequence() override {
        Runner().HideFunelMode();
        Singleton<SeasonPassManager>::get()->ShowSeasonPassPromo();
        co_await Until(std::not_fn(PromoSystemManager::ShowingPromo));
    }
};

const RegisteredLesson<FunelUnit_SeasonPass> seasonPass("SeasonPass");

}  // namespace

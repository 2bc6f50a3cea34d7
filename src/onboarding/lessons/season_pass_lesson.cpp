#include "liveops/seasonpass/season_pass_manager.h"
#include "liveops/shop/promo_system_manager.h"
#include "onboarding/lessons/funel_implementation.h"
#include "onboarding/lessons/funel_manager.h"

namespace {

// Two offers, one behind the other, while the fight goes on. It is over when they are gone, whoever closed
// them.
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

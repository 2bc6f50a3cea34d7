// The shop's tab follows two rules. Until the campaign opens, its ordinary lock applies, so that a newcomer's
// lesson can use the shop. After that, it opens with the mission that needs it, or if that lesson was passed.

#include <algorithm>

#include "battle/campaign/landing_gameplay_limiter_manager.h"
#include "records/onboarding/lessons.h"
#include "records/player/player.h"
#include "widgets/main_buttons.h"

class UnlockShopAction : public MainButtonSO {
public:
    GameplayQuestSO* questSummon35Gears = nullptr;
    FunelUnitSO* summonGearFunnelUnit = nullptr;

    bool IsOpen() const override { return TryUnlockShop(); }

    std::string Explain() const override {
        if (lock.IsSwitchedOff()) return underMaintenance;
        const GameplayQuestInstance* quest = FindQuest();
        if (!IsLandingUnlocked() || !quest) return SayUnlockAt(lock.NameCondition());
        return SayUnlockAt("Quest " + std::to_string(quest->questIndex));
    }

    void Fields(FieldList& fields) override {
        MainButtonSO::Fields(fields);
        fields("questSummon35Gears", questSummon35Gears);
        fields("summonGearFunnelUnit", summonGearFunnelUnit);
    }

private:
    bool TryUnlockShop() const {
        const GameplayQuestInstance* quest = FindQuest();
        if (!IsLandingUnlocked() || !quest || lock.IsSwitchedOff()) return lock.IsOpen();
        return quest == GetCurrentQuest() || quest->IsCompleted || HasPassed(summonGearFunnelUnit);
    }

    const GameplayQuestInstance* FindQuest() const {
        const PlayerGameplayDataInstance* player = GetPlayerData();
        return player && questSummon35Gears ? player->questConfiguration.Find(questSummon35Gears->ID)
                                            : nullptr;
    }
};

const AssetClasses<UnlockShopAction> shopTabClasses;

#include "upgrades/blessings/blessings_system_manager.h"

#include <algorithm>

#include "ads/ads_manager.h"
#include "engine/objects/create_manager.h"
#include "framework/remote_config_manager.h"
#include "records/player/player.h"
#include "records/shared.h"
#include "records/stats/statistics.h"
#include "skills/player_skills_gameplay_manager.h"
#include "startup/saving/persistency_manager.h"
#include "widgets/badges.h"
#include "widgets/sounds.h"

namespace {

const Sound activateBlessingAudioClip("heal");

enum class Kind { Menu, AdKing };

std::vector<BlessingInstance*> ListBlessings(Kind kind) {
    std::vector<BlessingInstance*> blessings;
    for (const auto& blessing : Shared<BlessingsInstanceListSO>().GetItems()) {
        if (blessing->GetModel()->IsVip() == (kind == Kind::AdKing)) blessings.push_back(blessing.get());
    }
    return blessings;
}

void EnableDisableNotificationAlarm() {
    const auto blessings = BlessingsSystemManager::ListMenuBlessings();
    const bool isOneFree =
        std::ranges::any_of(blessings, [](const auto* it) { return BlessingsSystemManager::IsFree(*it); });
    SetBadge("Blessings", isOneFree);
    SetBadge("Blessings video", !isOneFree && !std::ranges::all_of(blessings, &BlessingInstance::isActive));
}

}  // namespace

std::vector<BlessingInstance*> BlessingsSystemManager::ListMenuBlessings() {
    return ListBlessings(Kind::Menu);
}
std::vector<BlessingInstance*> BlessingsSystemManager::ListVipBlessings() {
    return ListBlessings(Kind::AdKing);
}

void BlessingsSystemManager::Start() {
    AdsManager::OnVideoCounted().Add(*this, &BlessingsSystemManager::UpgradeBlessingLevelOnWatchedAd);
    EnableDisableNotificationAlarm();
    StartRoutine(CompleteBlessingCooldown());
}

void BlessingsSystemManager::AskForBlessing(const BlessingSO& model) {
    const auto find = [&model]() -> BlessingInstance& {
        return *Shared<BlessingsInstanceListSO>().Find(&model);
    };
    if (find().isActive) return;
    if (IsFree(find())) return ActivateBlessing(find());
    WatchVideo(*this,
               {model.blessingRepresentation.nameAbreviatedBlessing + "_Ad", "ADS:BLESSING_" + model.ID},
               [this, find] {
                   ActivateBlessing(find());
                   ForceSaveAll();
               });
}

void BlessingsSystemManager::ActivateAutoBlessings() {
    for (BlessingInstance* blessing : ListMenuBlessings()) {
        blessing->autoBlessingActive = true;
        ActivateBlessing(*blessing);
    }
}

void BlessingsSystemManager::ActivateBlessing(BlessingInstance& blessing) {
    if (blessing.GetModel()->formula.formula == BlessingFormulaSO::Kind::Cooldown) {
        if (auto* bar = Singleton<PlayerSkillsGameplayManager>::get()) bar->MakeReady();
    }
    PlayOneShotUI(activateBlessingAudioClip);
    blessing.currentBlessingCooldown = blessing.GetModel()->blessingTime;
    blessing.Upgrade();
    blessing.isActive = true;
    OnBlessingObtained().Raise();
    TellChange();
}

Routine BlessingsSystemManager::CompleteBlessingCooldown() {
    for (;;) {
        co_await Seconds(1);
        const bool isSwitchedOn = RemoteConfigManager::GetValue("Blessings").AsBool();
        for (BlessingInstance* blessing : ListMenuBlessings()) {
            const bool ends =
                blessing->isActive && (!isSwitchedOn || --blessing->currentBlessingCooldown <= 0);
            if (ends) blessing->isActive = false;
            // This also restarts a blessing that the remote switch has ended, because the player has paid for
            // it.
            if (!blessing->isActive && blessing->autoBlessingActive && isSwitchedOn) {
                ActivateBlessing(*blessing);
            } else if (ends) {
                TellChange();
            }
        }
        OnChanged.Raise();
    }
}

void BlessingsSystemManager::UpgradeBlessingLevelOnWatchedAd() {
    for (BlessingInstance* blessing : ListVipBlessings()) blessing->Upgrade();
    TellChange();
}

void BlessingsSystemManager::TellChange() {
    EnableDisableNotificationAlarm();
    OnRecalculateTotalPower().Raise();
    OnChanged.Raise();
}

void BuildBlessings() { CreateManager<BlessingsSystemManager>("Blessings manager"); }

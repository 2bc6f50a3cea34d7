#include "battle/units/companions_manager.h"

#include "battle/units/companion_controller.h"
#include "battle/units/player_battle_manager.h"
#include "records/characters/companions.h"
#include "records/player/player.h"

void BuildCompanions() {
    Create("Companions", nullptr, [](Object& object) { object.Add<CompanionsManager>(); });
}

void CompanionsManager::Start() { UpdateGameplayCompanions(); }

void CompanionsManager::UpdateGameplayCompanions() {
    for (const Ref<CompanionController>& companion : currentCompanions) {
        if (companion) Destroy(companion->GetObject());
    }
    currentCompanions.clear();
    const PlayerGameplayDataInstance* data = GetPlayerData();
    if (!Singleton<PlayerBattleManager>::get() || !data) return;
    const auto& slots = data->companionPlayerConfiguration.slots;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        if (slots[i]->isFilled && slots[i]->companionInstance) Place(slots[i]->companionInstance, i);
    }
}

void CompanionsManager::Place(const std::shared_ptr<CompanionInstance>& companion, std::size_t position) {
    const auto& positions = Singleton<PlayerBattleManager>::get()->companionPositions;
    if (position >= positions.size()) return;
    Object& object =
        Create("Companion", positions[position].Get(), companion->GetModel()->companionBehaviour);
    auto* controller = object.Get<CompanionController>();
    if (!controller) return;
    controller->AssignCompanionInstance(companion);
    currentCompanions.push_back(controller);
}

#include "battle/units/companions_manager.h"

#include <algorithm>
#include <utility>

#include "battle/units/companion_controller.h"
#include "battle/units/player_battle_manager.h"
#include "engine/objects/create_manager.h"
#include "engine/objects/tween.h"
#include "records/characters/companions.h"
#include "records/player/player.h"

namespace {

constexpr float arrivalSeconds = 0.3f, farewellSeconds = 0.15f;

void SendAway(CompanionController& companion) {
    Object& object = companion.GetObject();
    companion.StopAllRoutines();
    tween::Kill(object);
    tween::Scale(object, 0.1f, farewellSeconds).OnComplete([&object] { Destroy(object); });
}

}  // namespace

void BuildCompanions() { CreateManager<CompanionsManager>("Companions"); }

void CompanionsManager::Start() { UpdateGameplayCompanions(); }

// Companions that keep their slot stay as they are; the others shrink away, and new ones pop up.
void CompanionsManager::UpdateGameplayCompanions() {
    std::vector<Ref<CompanionController>> leaving = std::exchange(currentCompanions, {});
    const auto* battle = Singleton<PlayerBattleManager>::get();
    const PlayerGameplayDataInstance* data = GetPlayerData();
    if (battle && data) {
        const auto& slots = data->companionPlayerConfiguration.slots;
        for (std::size_t i = 0; i < std::min(slots.size(), battle->companionPositions.size()); ++i) {
            const std::shared_ptr<CompanionInstance>& card = slots[i]->companionInstance;
            if (!slots[i]->isFilled || !card) continue;
            Object& position = *battle->companionPositions[i];
            const auto stays = std::ranges::find_if(leaving, [&](const auto& it) {
                return it && it->companionInstance == card && it->GetObject().GetParent() == &position;
            });
            if (stays == leaving.end()) {
                Place(card, position);
            } else {
                currentCompanions.push_back(std::exchange(*stays, {}));
            }
        }
    }
    for (const Ref<CompanionController>& companion : leaving) {
        if (companion) SendAway(*companion);
    }
}

void CompanionsManager::Place(const std::shared_ptr<CompanionInstance>& companion, Object& position) {
    Object& object = Create("Companion", &position, companion->GetModel()->companionBehaviour);
    auto* controller = object.Get<CompanionController>();
    if (!controller) return;
    controller->AssignCompanionInstance(companion);
    currentCompanions.push_back(controller);
    const Vec2 size = std::exchange(object.scale, {0.1f, 0.1f});
    tween::Scale(object, size, arrivalSeconds).SetEase(Ease::OutBack);
}

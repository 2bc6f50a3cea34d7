#include "characters/role_boost_manager.h"

#include "records/characters/characters.h"
#include "records/shared.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

void RoleBoostManager::Start() {
    PersistencyManager::get()->OnAllDataLoaded.Add(*this, [this] {
        if (!PersistencyManager::get()->newUser) GetBoostedRoleFromServer();
    });
}

void RoleBoostManager::GetBoostedRoleFromServer() {
    if (!request.IsRunning()) request = StartRoutine(GetBoostedRoleFromServerSequence());
}

// If the server does not answer, or names an unknown role, this picks the first role.
Routine RoleBoostManager::GetBoostedRoleFromServerSequence() {
    int number = 1;
    co_await ClientServerConnection::GetBoostedRole([&number](int answer) { number = answer; });
    RoleBoostSO& boost = Shared<RoleBoostSO>();
    if (boost.roles.empty()) co_return;
    const bool isKnown = number >= 1 && number <= std::ssize(boost.roles);
    boost.boostedRole = boost.roles[isKnown ? number - 1 : 0];
}

RoleSO* RoleBoostManager::GetBoostedRole() { return Shared<RoleBoostSO>().boostedRole; }

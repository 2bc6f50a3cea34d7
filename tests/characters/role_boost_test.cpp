/*
 * Checks how the boosted role is taken from a server's answer, with the assault role as the
 * fallback for failed requests and unusable text. The answer is served by a local function that
 * captures `reply` by reference, so each case only replaces that variable.
 */
#include <gtest/gtest.h>

#include "characters/role_boost_manager.h"
#include "engine/objects/scenes.h"
#include "platform/direct_server.h"
#include "play_on.h"
#include "records/characters/characters.h"
#include "records/shared.h"
#include "startup/saving/persistency_manager.h"
#include "startup/server/client_server_connection.h"

namespace {

TEST(RoleBoost, AnyAnswerButARolesNumberMeansTheFirstRole) {
    LoadContent("content");
    Reply reply;
    ServeDirectly("http://game.local", [&](const Request&) { return reply; });
    Object& managers = Create("Managers", nullptr, [](Object& object) {
        object.Add<ClientServerConnection>();
        object.Add<PersistencyManager>();
        object.Add<RoleBoostManager>();
    });
    const std::pair<Reply, const char*> cases[] = {
        {{200, "3"}, "scout"},   {{200, "4"}, "medic"},    {{200, "5"}, "assault"},
        {{200, "0"}, "assault"}, {{200, "-2"}, "assault"}, {{200, "heavy"}, "assault"},
        {{500, "2"}, "assault"},
    };
    for (const auto& [answer, role] : cases) {
        reply = answer;
        // No case expects heavy, so an answer that leaves the old role in place is noticed.
        Shared<RoleBoostSO>().boostedRole = FindAsset<RoleSO>("heavy");
        managers.Get<RoleBoostManager>()->GetBoostedRoleFromServer();
        PlayOn(1);
        EXPECT_EQ(RoleBoostManager::GetBoostedRole()->ID, role) << answer.text;
    }
    UnloadEverything();
}

}  // namespace

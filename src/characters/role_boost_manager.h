#pragma once

#include "engine/objects/object.h"

class RoleSO;

// Asks the server, whenever a returning player's save was loaded, which role it favours. Nobody waits for the
// answer.
class RoleBoostManager : public Component {
public:
    void Start() override;

    void GetBoostedRoleFromServer();
    static RoleSO* GetBoostedRole();

private:
    Routine GetBoostedRoleFromServerSequence();

    RoutineHandle request;
};

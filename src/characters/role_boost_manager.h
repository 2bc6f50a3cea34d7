#pragma once

#include "engine/objects/object.h"

class RoleSO;

// Whenever a returning player's save is loaded, this requests the boosted role from the server. Nothing waits
// for the answer.
class RoleBoostManager : public Component {
public:
    void Start() override;

    void GetBoostedRoleFromServer();
    static RoleSO* GetBoostedRole();

private:
    Routine GetBoostedRoleFromServerSequence();

    RoutineHandle request;
};

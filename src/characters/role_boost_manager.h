#pragma once

#include "engine/objects/object.h"

class RoleSO;

// Requests the role that the server favours whenever a returning player's save is loaded. Nothing waits for
// the answer.
class RoleBoostManager : public Component {
public:
    void Start() override;

    void GetBoostedRoleFromServer();
    static RoleSO* GetBoostedRole();

private:
    Routine GetBoostedRoleFromServerSequence();

    RoutineHandle request;
};

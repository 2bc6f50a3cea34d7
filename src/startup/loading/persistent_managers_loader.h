#pragma once

#include "framework/single_copy.h"

// The root of all managers that live for the whole run. Every time the loading screen runs, it destroys this
// root and builds a new one, so that no manager carries anything over from one run to the next.
class PersistentManagersLoader : public SingleCopy<PersistentManagersLoader> {
public:
    void Start() override;
};

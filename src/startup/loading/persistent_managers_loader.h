#pragma once

#include "framework/single_copy.h"

// The root of all managers that live for the whole run. Every pass through the loading screen destroys it and
// builds another: no manager carries anything from one run into the next.
class PersistentManagersLoader : public SingleCopy<PersistentManagersLoader> {
public:
    void Start() override;
};

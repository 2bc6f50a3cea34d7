#pragma once

// What other rooms may use of the save codec.
#include "savecodec/optimized_persistence_manager.h"

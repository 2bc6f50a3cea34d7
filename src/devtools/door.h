#pragma once

// What other rooms may use of the developers' tools.
#include "devtools/play_script.h"

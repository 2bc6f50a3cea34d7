#pragma once

#include "engine/objects/event.h"

// Raised when a finger comes down on any button, to play its click sound.
Event<>& OnAnyButtonPressed();

#pragma once

#include "engine/objects/event.h"

// A finger has come down on any button: the moment for its click.
Event<>& OnAnyButtonPressed();

#pragma once

// Whether an animation restarts if the figure is already playing it.
enum class Force { No, Yes };

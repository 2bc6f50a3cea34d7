#pragma once

// Without force, a call does nothing if the figure is already playing what the call requests.
enum class Force { No, Yes };

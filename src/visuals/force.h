#pragma once

// Unforced calls do nothing while the figure already shows what they ask for.
enum class Force { No, Yes };

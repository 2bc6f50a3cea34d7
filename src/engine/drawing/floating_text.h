#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"

class Object;

constexpr int orderOfFloatingTexts = 5000;  // their `Visual::order`

enum class TextSize { Full, Small };

// Shows a number that jumps up from a place in the world, and shrinks away. `key` names the kind of text
// ("element" for units in a fight, "None" for the player's life in Special Ops, "reward" for what is paid or
// healed), `style` is "default" or "critical". If `followed` is given, the text moves with it.
void ShowFloatingText(std::string text, Vec3 worldPosition, std::string_view key, std::string_view style,
                      TextSize size = TextSize::Full, Object* followed = nullptr);

#pragma once

#include <string>
#include <string_view>

#include "engine/geometry.h"

class Object;

constexpr int orderOfFloatingTexts = 5000;  // of visuals

enum class TextSize { Full, Small };

// A number that jumps up from where something was hit, and fades. `key` names the kind of text ("element":
// the units of a fight; "None": a base; "reward": what is paid), `style` is "default" or "critical". The text
// stays over `followed`, if any.
void ShowFloatingText(std::string text, Vec3 worldPosition, std::string_view key, std::string_view style,
                      TextSize size = TextSize::Full, Object* followed = nullptr);

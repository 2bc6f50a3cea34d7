#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/figures/figure_model.h"

// Reads a model from JSON text. `load` returns the text of another model's file, for models that extend it.
// `complain` is called with every fault and its place.
FigureModel ReadFigureModel(std::string name, const std::string& text,
                            const std::function<std::string(const std::string& name)>& load,
                            const std::function<void(const std::string& fault)>& complain);

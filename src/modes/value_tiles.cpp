#include "modes/value_tiles.h"

#include <fmt/format.h>

Label& AddValueRow(Parent parent, const Place& place, const std::string& name) {
    Frame& row = AddFrame(parent, place, frames::panel, theme::card);
    row.GetObject().name = name;
    AddLabel(row, {Left(44, 220), Stretch()}, name, {34, theme::softText});
    return AddLabel(row, {Stretch(270, 270), Stretch()}, "", {64, theme::number}, Align::Center);
}

Label& AddValueTile(Parent parent, const Place& place, const std::string& name) {
    Frame& tile = AddFrame(parent, place, frames::panel, theme::card);
    tile.GetObject().name = name;
    AddLabel(tile, {Stretch(20, 20), {0.12f, 0, 0.4f, 0}}, name, theme::detail, Align::Center);
    return AddLabel(tile, {Stretch(20, 20), {0.4f, 0, 0.88f, 0}}, "", {60, theme::number}, Align::Center);
}

std::string WithIcon(const std::string& icon, const std::string& amount) {
    return fmt::format("<sprite={}> {}", icon, amount);
}

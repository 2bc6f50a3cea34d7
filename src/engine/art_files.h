#pragma once

#include <string>
#include <string_view>
#include <vector>

// Drawings and figures lie in a folder of art/ for each room, and are named without it: "icons.svg" is
// art/widgets/icons.svg, "places/park.svg" is art/battle/places/park.svg. So a drawing may move to another
// room without anybody noticing, and two rooms must not use the same name.

// The file's path; of an unknown name, one that leads nowhere but reads well in an error.
std::string FindArtFile(std::string_view name);

// Not on a server, where nobody looks at pictures.
bool HasArt();

// The names of all files with this ending (".svg"), without it.
std::vector<std::string> ListArtFiles(std::string_view ending);

#pragma once

#include <string>
#include <string_view>
#include <vector>

// Drawings and figures are in art/, in the folder of the room that they belong to, but their names leave that
// folder out: "icons.svg" is art/widgets/icons.svg, "places/park.svg" is art/battle/places/park.svg. So a
// drawing can move to another room without any other change, but no two rooms may use the same file name.

// Returns the file's path, or for an unknown name, a path that does not exist but reads well in an error.
std::string FindArtFile(std::string_view name);

// Returns false if there is no art/ folder: a server does not need pictures.
bool HasArt();

// Returns the names of all files with this ending (".svg"), without the ending.
std::vector<std::string> ListArtFiles(std::string_view ending);

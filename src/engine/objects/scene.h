#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/objects/tracked.h"

class Object;

// A named part of the game, whose objects are destroyed with it. The functions in scenes.h load and
// unload scenes.
class Scene : public Tracked {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}

    const std::string name;
    const std::vector<Object*>& GetRoots() const { return roots; }

private:
    friend class Object;
    friend struct ObjectWorld;
    std::vector<Object*> roots;
};

#pragma once

#include "engine/interface/build.h"

class DungeonSO;

// What the screens of the dungeons are made of.

// The dungeon's place with its bosses in it, breathing. `size` is that of the place.
class DungeonPoster : public Component {
public:
    void Build(const DungeonSO& dungeon, Vec2 size);
    // Locked, it shows only their shadows.
    void SetLit(bool isLit);

private:
    Color color;
    Frame* ground = nullptr;
    std::vector<Drawable*> figures;
};
DungeonPoster& AddDungeonPoster(Parent parent, const DungeonSO& dungeon, Vec2 corner, Vec2 size);

// The keys that the player has; without any, the entries for a video that are left.
class EntryCounter : public Component {
public:
    void Show(const DungeonSO& dungeon);

    Image* icon = nullptr;
    Label* amount = nullptr;
};
EntryCounter& AddEntryCounter(Parent parent, const Place& place);

// "New keys in 5h 12m"
void AddKeyTimer(Parent parent, const Place& place);

// A card with a word at its left and a large value in its middle. Answers the value.
Label& AddValueRow(Parent parent, const Place& place, const std::string& name);
// A card with a word above a large value. Answers the value.
Label& AddValueTile(Parent parent, const Place& place, const std::string& name);

// An amount behind its icon.
std::string WithIcon(const std::string& icon, const std::string& amount);

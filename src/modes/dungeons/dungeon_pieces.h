#pragma once

#include "modes/value_tiles.h"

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
    Object* newKeys = nullptr;
};
EntryCounter& AddEntryCounter(Parent parent, const Place& place);

// "New keys in 5h 12m", while the day will bring any.
void AddKeyTimer(EntryCounter& keys, Parent parent, const Place& place);

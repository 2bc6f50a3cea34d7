#pragma once

#include "modes/value_tiles.h"

class DungeonSO;

// Pieces that the screens of the dungeons share.

// A picture of the dungeon with its breathing bosses. `size` is that of the whole poster.
class DungeonPoster : public Component {
public:
    void Build(const DungeonSO& dungeon, Vec2 size);
    // An unlit poster, such as that of a locked dungeon, shows only silhouettes.
    void SetLit(bool isLit);

private:
    Color color;
    Frame* ground = nullptr;
    std::vector<Drawable*> figures;
};
DungeonPoster& AddDungeonPoster(Parent parent, const DungeonSO& dungeon, Vec2 corner, Vec2 size);

// Shows how many keys the player has. If he can enter only for a video, shows how many such entries are left.
class EntryCounter : public Component {
public:
    void Show(const DungeonSO& dungeon);

    Image* icon = nullptr;
    Label* amount = nullptr;
    Object* newKeys = nullptr;
};
EntryCounter& AddEntryCounter(Parent parent, const Place& place);

// Adds "New keys in 5h 12m". It is hidden while the player has at least the daily number of keys.
void AddKeyTimer(EntryCounter& keys, Parent parent, const Place& place);

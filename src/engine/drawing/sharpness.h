#pragma once

#include <cstdint>
#include <vector>

// Chooses among copies of one thing that were made for several sizes. What stands still gets a copy of
// exactly its size; what grows or shrinks makes do with those there are, since a new one each frame would
// cost more than anybody sees.
class SharpSizes {
public:
    // Which of the sizes made so far to use, or -1: make one of exactly this size.
    int Choose(float size);
    void AddMade(float size) { made.push_back(size); }
    void Forget(int index) { made.erase(made.begin() + index); }

private:
    struct Wish {
        float size;
        std::uint64_t firstPainting, lastPainting;
    };
    bool IsSteady(float size);

    std::vector<float> made;
    std::vector<Wish> wishes;
};

// Tells that a new picture of the whole screen begins.
void BeginPainting();
std::uint64_t CountPaintings();

#pragma once

#include <cstdint>
#include <vector>

// Chooses among copies of one picture that were made for several sizes. A picture at rest gets a copy of
// exactly its size. One that grows or shrinks uses the existing copies: a new one in each frame would cost
// too much for a difference that nobody sees.
class SharpSizes {
public:
    // Returns which of the existing sizes to use, or -1 if one of exactly this size must be made.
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

// Call this when the drawing of a new frame or image begins.
void BeginPainting();
std::uint64_t CountPaintings();

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "platform/memory.h"

// Allocates memory that is already filled with zeros, so that it is not cleared a second time.
template <class T>
struct ZeroedMemory {
    using value_type = T;

    ZeroedMemory() = default;
    template <class U>
    ZeroedMemory(const ZeroedMemory<U>&) {}
    bool operator==(const ZeroedMemory&) const { return true; }

    T* allocate(std::size_t count) { return static_cast<T*>(AllocateZeroed(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) { FreeZeroed(memory, count * sizeof(T)); }
    void construct(T*) {}  // already zero
    void construct(T* place, T value) { *place = value; }
};

// Pixels in memory, row by row from the top. Each has four bytes: red, green, blue and alpha. The colours are
// multiplied by alpha, so that pictures blend and shrink without dark edges.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<std::uint32_t, ZeroedMemory<std::uint32_t>> pixels;

    Bitmap() = default;
    Bitmap(int width, int height)  // all transparent
        : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}

    std::uint32_t* Row(int y) { return &pixels[static_cast<std::size_t>(y) * width]; }
    const std::uint32_t* Row(int y) const { return &pixels[static_cast<std::size_t>(y) * width]; }
};

// Convert between the game's colours and the pixels of an image, which are multiplied by alpha.
std::uint32_t ToPixel(Color color);
Color ToColor(std::uint32_t pixel);

// Returns whether the file was written. If not, logs why.
bool WritePng(const Bitmap& image, const std::string& path);

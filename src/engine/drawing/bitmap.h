#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "platform/memory.h"

// Memory that the system hands out full of zeros, so that nobody wipes it a second time.
template <class T>
struct ZeroedMemory {
    using value_type = T;

    ZeroedMemory() = default;
    template <class U>
    ZeroedMemory(const ZeroedMemory<U>&) {}
    bool operator==(const ZeroedMemory&) const { return true; }

    T* allocate(std::size_t count) { return static_cast<T*>(AllocateZeroed(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) { FreeZeroed(memory, count * sizeof(T)); }
    void construct(T*) {}  // it is zero already
    void construct(T* place, T value) { *place = value; }
};

// Pixels in memory, rows from the top. Each holds red, green, blue and alpha, a byte each, with the colour
// multiplied by alpha: so pictures blend and shrink without dark edges.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<std::uint32_t, ZeroedMemory<std::uint32_t>> pixels;

    Bitmap() = default;
    Bitmap(int width, int height)  // all transparent
        : width(width), height(height), pixels(static_cast<std::size_t>(width) * height) {}

    std::uint32_t* Row(int y) { return &pixels[static_cast<std::size_t>(y) * width]; }
    const std::uint32_t* Row(int y) const { return &pixels[static_cast<std::size_t>(y) * width]; }
};

// Between the straight colours of the game and the pixels of an image.
std::uint32_t ToPixel(Color color);
Color ToColor(std::uint32_t pixel);

// Answers whether the file was written; says in the log why not.
bool WritePng(const Bitmap& image, const std::string& path);

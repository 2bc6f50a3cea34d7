#pragma once

#include <cstddef>

// The first access to each 4 KB of new memory halts the game for a moment. In a virtual machine, that takes
// longer than drawing on it. So the game uses pages of 2 MB, if the system has them, and for images, another
// thread touches them in advance.

// Call this once, before much memory is allocated.
void PrepareHeap();

// Returns memory for an image, filled with zeros. Throws if there is none left.
void* AllocateZeroed(std::size_t bytes);
void FreeZeroed(void* memory, std::size_t bytes);

// Freed memory leaves holes in the heap. Returns these to the system.
void ReturnFreedMemory();

#pragma once

#include <cstddef>

// The first touch of each 4 KB of fresh memory halts the game for a moment, in a virtual machine for longer
// than drawing on it takes. So memory is asked for in pages of 2 MB, where the system has them, and for
// images another thread touches it ahead.

// Once, before much is allocated.
void PrepareHeap();

// For images: full of zeros. Throws when there is no memory.
void* AllocateZeroed(std::size_t bytes);
void FreeZeroed(void* memory, std::size_t bytes);

// What was freed leaves holes in the heap; these go back to the system.
void ReturnFreedMemory();

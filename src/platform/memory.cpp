#include "platform/memory.h"

#include <sys/mman.h>

#include <cstdint>
#include <cstdlib>
#include <new>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

constexpr std::size_t largePage = 2 << 20;
constexpr std::size_t largeBlock = largePage / 2;  // from here on an image has pages of its own
constexpr std::size_t heapStep = 16 * largePage;

// The end of a block gets a large page only if it fills most of it.
std::size_t FindMappedLength(std::size_t bytes) {
    constexpr std::size_t smallPage = 1 << 16;  // a multiple of every system's
    const std::size_t step = bytes % largePage >= largePage / 2 ? largePage : smallPage;
    return (bytes + step - 1) / step * step;
}

char* FindNextLargePage(void* place) {
    return static_cast<char*>(place) + -reinterpret_cast<std::uintptr_t>(place) % largePage;
}

void AskForLargePages([[maybe_unused]] char* begin, [[maybe_unused]] std::size_t length) {
#ifdef MADV_HUGEPAGE
    madvise(begin, length, MADV_HUGEPAGE);  // a system without them just says no
#endif
}

}  // namespace

void PrepareHeap() {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, heapStep);
    mallopt(M_TRIM_THRESHOLD, 2 * heapStep);
    // The heap grows by this block, and keeps the room when it is freed.
    if (void* const room = std::malloc(heapStep - largePage)) {
        AskForLargePages(FindNextLargePage(room), heapStep - 2 * largePage);
        std::free(room);
    }
    mallopt(M_MMAP_THRESHOLD, largePage);
#endif
}

void* AllocateZeroed(std::size_t bytes) {
    if (bytes < largeBlock) {
        if (void* memory = std::calloc(bytes, 1)) return memory;
        throw std::bad_alloc();
    }
    // More than is needed, to cut out a piece that begins with a large page.
    const std::size_t length = FindMappedLength(bytes);
    void* const mapped =
        mmap(nullptr, length + largePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (mapped == MAP_FAILED) throw std::bad_alloc();
    char* const begin = FindNextLargePage(mapped);
    const std::size_t before = begin - static_cast<char*>(mapped);
    if (before > 0) munmap(mapped, before);
    munmap(begin + length, largePage - before);
    AskForLargePages(begin, length);
    return begin;
}

void FreeZeroed(void* memory, std::size_t bytes) {
    if (bytes < largeBlock) return std::free(memory);
    munmap(memory, FindMappedLength(bytes));
}

void ReturnFreedMemory() {
#ifdef __GLIBC__
    malloc_trim(heapStep);
#endif
}

#include "platform/memory.h"

#include <malloc.h>
#include <sys/mman.h>

#include <condition_variable>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <new>
#include <thread>
#include <utility>
#include <vector>

namespace {

constexpr std::size_t largePage = 2 << 20;
constexpr std::size_t largeBlock = largePage / 2;  // an image of this size or more gets pages of its own
constexpr std::size_t heapRoom = 14 * largePage;   // the game's objects and content take up this much
constexpr std::size_t pagesInReserve = 6;          // enough for the pictures of the richest window

char* preparedRoom = nullptr;

// Rounds up to whole large pages. Moving only a part of one takes longer, because the system first splits it
// into small pages.
std::size_t FindMappedLength(std::size_t bytes) { return (bytes + largePage - 1) / largePage * largePage; }

char* FindNextLargePage(void* place) {
    return static_cast<char*>(place) + -reinterpret_cast<std::uintptr_t>(place) % largePage;
}

// Returns null if there is no memory. Maps more than needed, to cut out a piece that starts on a large page.
char* Map(std::size_t length) {
    void* const mapped =
        mmap(nullptr, length + largePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (mapped == MAP_FAILED) return nullptr;
    char* const begin = FindNextLargePage(mapped);
    const std::size_t before = begin - static_cast<char*>(mapped);
    if (before > 0) munmap(mapped, before);
    munmap(begin + length, largePage - before);
    madvise(begin, length, MADV_HUGEPAGE);  // has no effect on a system without large pages
    return begin;
}

// Keeps large pages ready that another thread has already touched.
class Reserve {
public:
    Reserve() {
        std::thread([this] { Refill(); }).detach();
    }

    // Replaces the block's pages, which nothing has touched yet, with those in reserve, until none are left.
    void Furnish(char* block, std::size_t length) {
        const std::lock_guard lock(mutex);
        for (std::size_t done = 0; done < length && !pages.empty(); done += largePage) {
            if (mremap(pages.back(), largePage, largePage, MREMAP_MAYMOVE | MREMAP_FIXED, block + done) ==
                MAP_FAILED)
                throw std::bad_alloc();
            pages.pop_back();
        }
        taken.notify_one();
    }

private:
    void Refill() {
        while (char* const page = Map(largePage)) {
            std::memset(page, 0, largePage);
            std::unique_lock lock(mutex);
            pages.push_back(page);
            taken.wait(lock, [this] { return pages.size() < pagesInReserve; });
        }
    }

    std::mutex mutex;
    std::condition_variable taken;
    std::vector<char*> pages;
};

}  // namespace

void PrepareHeap() {
    mallopt(M_ARENA_MAX, 2);  // otherwise, each thread that prepares pictures keeps its own heap
    // Makes the heap grow by one large block, and keep that room after the block is freed.
    mallopt(M_MMAP_THRESHOLD, heapRoom + 2 * largePage);
    mallopt(M_TRIM_THRESHOLD, 2 * heapRoom);
    if (void* const room = std::malloc(heapRoom + largePage)) {
        preparedRoom = FindNextLargePage(room);
        madvise(preparedRoom, heapRoom, MADV_HUGEPAGE);
        std::free(room);
    }
    mallopt(M_MMAP_THRESHOLD, largePage);
}

void* AllocateZeroed(std::size_t bytes) {
    void* const memory = bytes < largeBlock ? std::calloc(bytes, 1) : Map(FindMappedLength(bytes));
    if (!memory) throw std::bad_alloc();
    if (bytes < largeBlock) return memory;
    static Reserve& reserve = *new Reserve;  // never destroyed: its thread ends with the program
    reserve.Furnish(static_cast<char*>(memory), FindMappedLength(bytes));
    return memory;
}

void FreeZeroed(void* memory, std::size_t bytes) {
    if (bytes < largeBlock) return std::free(memory);
    munmap(memory, FindMappedLength(bytes));
}

void ReturnFreedMemory() {
    // The game has started, so allow no more large pages in this part of the heap. Otherwise, the system
    // would soon fill the freed holes again to make large pages of them.
    if (char* const room = std::exchange(preparedRoom, nullptr)) madvise(room, heapRoom, MADV_NOHUGEPAGE);
    mallopt(M_TRIM_THRESHOLD, largePage);  // for the heaps of other threads, which shrink only by themselves
    malloc_trim(0);
}

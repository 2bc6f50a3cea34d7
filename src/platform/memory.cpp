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
#include <vector>

namespace {

constexpr std::size_t largePage = 2 << 20;
constexpr std::size_t largeBlock = largePage / 2;  // from here on an image has pages of its own
constexpr std::size_t heapRoom = 14 * largePage;   // what the game's objects and content take
constexpr std::size_t pagesInReserve = 5;          // enough for the pictures of the richest window

// The end of a block gets a large page only if it fills most of it.
std::size_t FindMappedLength(std::size_t bytes) {
    constexpr std::size_t smallPage = 1 << 16;  // a multiple of every system's
    const std::size_t step = bytes % largePage >= largePage / 2 ? largePage : smallPage;
    return (bytes + step - 1) / step * step;
}

char* FindNextLargePage(void* place) {
    return static_cast<char*>(place) + -reinterpret_cast<std::uintptr_t>(place) % largePage;
}

// None when there is no memory. Takes more than is needed, to cut out a piece that begins with a large page.
char* Map(std::size_t length) {
    void* const mapped =
        mmap(nullptr, length + largePage, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (mapped == MAP_FAILED) return nullptr;
    char* const begin = FindNextLargePage(mapped);
    const std::size_t before = begin - static_cast<char*>(mapped);
    if (before > 0) munmap(mapped, before);
    munmap(begin + length, largePage - before);
    madvise(begin, length, MADV_HUGEPAGE);  // a system without them just says no
    return begin;
}

// Large pages that another thread has touched already.
class Reserve {
public:
    Reserve() {
        std::thread([this] { Refill(); }).detach();
    }

    // Puts them in the place of untouched ones, as far as they go.
    void Furnish(char* block, std::size_t length) {
        const std::lock_guard lock(mutex);
        for (std::size_t done = 0; done + largePage <= length && !pages.empty(); done += largePage) {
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
    // The heap grows by one block, and keeps the room when that is freed.
    mallopt(M_MMAP_THRESHOLD, heapRoom + 2 * largePage);
    mallopt(M_TRIM_THRESHOLD, 2 * heapRoom);
    if (void* const room = std::malloc(heapRoom + largePage)) {
        madvise(FindNextLargePage(room), heapRoom, MADV_HUGEPAGE);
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

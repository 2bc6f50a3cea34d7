#include "platform/wall_clock.h"

#include <chrono>
#include <ctime>

namespace {
std::function<std::int64_t()> replacement;
}

std::int64_t GetWallTime() {
    if (replacement) return replacement();
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::int64_t GetLocalTimeOffset() {
    if (replacement) return 0;
    const std::time_t now = std::time(nullptr);
    std::tm local = {};
    localtime_r(&now, &local);
    return local.tm_gmtoff * std::int64_t{1000};
}

void UseWallClock(std::function<std::int64_t()> milliseconds) { replacement = std::move(milliseconds); }

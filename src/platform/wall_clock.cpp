#include "platform/wall_clock.h"

#include <chrono>
#include <cstdlib>
#include <ctime>

namespace {
std::function<std::int64_t()> replacement;
}

std::int64_t GetWallTime() {
    if (replacement) return replacement();
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::int64_t GetLocalTimeOffset(std::int64_t time) {
    const std::time_t seconds = time / 1000;
    std::tm local = {};
    localtime_r(&seconds, &local);
    return local.tm_gmtoff * std::int64_t{1000};
}

void UseWallClock(std::function<std::int64_t()> milliseconds) { replacement = std::move(milliseconds); }

void UseTimeZone(const std::string& zone) {
    setenv("TZ", zone.c_str(), 1);
    tzset();
}

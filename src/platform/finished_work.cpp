#include "platform/finished_work.h"

#include <map>
#include <mutex>
#include <utility>
#include <vector>

#include "platform/web_over_http.h"

namespace {

std::mutex mutex;
std::vector<std::function<void()>> finished;  // by other threads

double now = 0;
std::multimap<double, std::function<void()>> later;  // by the time when it is due

std::vector<std::function<void()>> TakeFinished() {
    const std::lock_guard lock(mutex);
    return std::exchange(finished, {});
}

}  // namespace

void FinishOnMainThread(std::function<void()> work) {
    const std::lock_guard lock(mutex);
    finished.push_back(std::move(work));
}

void FinishAfter(double seconds, std::function<void()> work) {
    later.emplace(now + seconds, std::move(work));
}

void FinishWork(double realTime) {
    now = realTime;
    ReceiveOverHttp();

    std::vector<std::function<void()>> ready = TakeFinished();
    // Taken out first: what finishes may start more, and that waits for the next frame at least.
    while (!later.empty() && later.begin()->first <= now) {
        ready.push_back(std::move(later.begin()->second));
        later.erase(later.begin());
    }
    for (const auto& work : ready) work();
}

void FinishWorkOfThreads() {
    for (const auto& work : TakeFinished()) work();
}

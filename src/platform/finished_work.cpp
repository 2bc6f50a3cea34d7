#include "platform/finished_work.h"

#include <map>
#include <mutex>
#include <utility>
#include <vector>

#include "platform/web_over_http.h"

namespace {

std::mutex mutex;
std::vector<std::function<void()>> finished;  // added by other threads

double now = 0;
std::multimap<double, std::function<void()>> later;  // sorted by the time when each is due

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
    // Take the work out first: it may add more, which has to wait at least until the next frame.
    while (!later.empty() && later.begin()->first <= now) {
        ready.push_back(std::move(later.begin()->second));
        later.erase(later.begin());
    }
    for (const auto& work : ready) work();
}

void FinishWorkOfThreads() {
    for (const auto& work : TakeFinished()) work();
}

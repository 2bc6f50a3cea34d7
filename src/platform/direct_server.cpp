#include "platform/direct_server.h"

#include <algorithm>
#include <charconv>
#include <future>

#include "platform/finished_work.h"

namespace {

constexpr double answerSeconds = 0.05;  // there and back on a good phone connection

std::string ownUrl;
std::function<Reply(const Request&)> ownServer;

// How the server misbehaves when this path is requested. If a path has several entries, the last one counts.
struct Mood {
    std::string what, path, text;
};
std::vector<Mood> moods;
bool isDown = false, isOffline = false, servesInBackground = false;

const std::string loginPage = "<!DOCTYPE html><html><body><h1>Welcome! Please log in.</h1></body></html>";

int ReadStatus(const std::string& text) {
    int status = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), status);
    return error == std::errc() && end == text.data() + text.size() && status >= 200 && status < 600 ? status
                                                                                                     : 0;
}

struct Behaviour {
    std::string name;
    void (*change)(Reply& reply);
};
const Behaviour behaviours[] = {
    {"empty", [](Reply& reply) { reply = {200, ""}; }},
    {"page", [](Reply& reply) { reply = {200, loginPage}; }},
    {"cut", [](Reply& reply) { reply.text.resize(reply.text.size() / 2); }},
    {"huge", [](Reply& reply) { reply.text.assign(longestWebText + 1, '|'); }},
    {"late", [](Reply& reply) { reply = {0, ""}; }},
    {"twice", [](Reply&) {}},
};

// Created at its first use, and so destroyed before the objects that get the results of the work. Destroying
// it waits for the work.
std::future<void>& WorkInBackground() {
    static std::future<void> work;
    return work;
}

void DoInBackground(std::function<void()> job) {
    std::future<void>& work = WorkInBackground();
    work = std::async(std::launch::async, [before = std::move(work), job = std::move(job)]() mutable {
        before = {};  // waits for the previous job
        job();
    });
}

}  // namespace

void ServeDirectly(const std::string& baseUrl, std::function<Reply(const Request&)> server) {
    ownUrl = baseUrl;
    ownServer = std::move(server);
    servesInBackground = false;
}

void ServeInBackground() { servesInBackground = true; }
void FinishServing() { WorkInBackground() = {}; }

std::string TellServer(const std::vector<std::string>& words) {
    if (words.size() == 1 && (words[0] == "up" || words[0] == "down" || words[0] == "offline")) {
        isDown = words[0] != "up";
        if (!isDown) moods.clear();
        isOffline = words[0] == "offline";
        return {};
    }
    if (words.size() < 3 || words.size() > 4 || words[0] != "answer") {
        return "say: down, offline, up, or answer 500 /api/Users/Time";
    }
    const bool isKnown = std::ranges::find(behaviours, words[1], &Behaviour::name) != std::end(behaviours);
    if (!isKnown && ReadStatus(words[1]) == 0) return "a server cannot answer " + words[1];
    moods.push_back({words[1], words[2], words.size() > 3 ? words[3] : ""});
    return {};
}

bool IsTakenOffline() { return isOffline; }

bool SendDirectly(const WebRequest& request, const WebArrival& arrived) {
    if (!ownServer || !request.url.starts_with(ownUrl)) return false;
    const std::string path = request.url.substr(ownUrl.size());
    if (isDown) {
        FinishAfter(answerSeconds, [arrived] { arrived(0, "", "connection refused"); });
        return true;
    }
    const auto mood = std::find_if(moods.rbegin(), moods.rend(),
                                   [&](const Mood& mood) { return mood.path == path || mood.path == "*"; });
    const std::string what = mood == moods.rend() ? "" : mood->what;

    const double patience = request.timeoutSeconds > 0 ? request.timeoutSeconds : deadConnectionSeconds;
    const auto answer = [arrived, patience](const Reply& reply) {
        FinishAfter(reply.status == 0 ? patience : answerSeconds, [arrived, reply] {
            arrived(reply.status, reply.text, reply.status == 0 ? "timed out" : "");
        });
    };
    if (const int status = ReadStatus(what)) {
        answer({status, mood->text});
        return true;
    }
    const auto work = [server = ownServer, received = Request{path, request.body}, what] {
        if (what == "twice") server(received);
        Reply reply = server(received);
        const auto* behaviour = std::ranges::find(behaviours, what, &Behaviour::name);
        if (behaviour != std::end(behaviours)) behaviour->change(reply);
        return reply;
    };
    // The server handles the request, even if the game ends before the answer arrives.
    if (servesInBackground) {
        DoInBackground([work, answer] { FinishOnMainThread([answer, reply = work()] { answer(reply); }); });
    } else {
        answer(work());
    }
    return true;
}

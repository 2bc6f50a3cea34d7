#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>

#include "platform/web_request.h"

struct WebAnswer {
    enum class Result {
        TransferFailed,  // no connection, no reply, a time-out
        HttpError,       // status 400 or higher
        Unprocessable,   // a web page, or longer than any reply that the game can use
        Success,         // every other status, including 202 and 204
    };
    Result result = Result::TransferFailed;
    int status = 0;  // 0: no reply
    std::string text;
    std::string error;  // for the log

    bool IsSuccess() const { return result == Result::Success; }
};

// A request that is under way. Destroying this object cancels the request, and its callback never runs.
class WebCall {
public:
    WebCall() = default;
    explicit WebCall(std::uint64_t id) : id(id) {}
    WebCall(WebCall&& other) noexcept : id(std::exchange(other.id, 0)) {}
    WebCall& operator=(WebCall&& other) noexcept {
        std::swap(id, other.id);
        return *this;
    }
    ~WebCall() { Cancel(); }
    void Cancel();

private:
    std::uint64_t id = 0;
};

// Sends a request. Any number can be under way at the same time. `answered` runs once, on the main thread, in
// a later frame (finished_work.h). The address decides how a request is sent: the server inside this program
// is called directly (direct_server.h), all others over HTTP.
[[nodiscard]] WebCall SendWebRequest(WebRequest request, std::function<void(const WebAnswer&)> answered);

// Returns false while the device has no network. A game whose server is on the same device needs none.
bool IsInternetReachable();

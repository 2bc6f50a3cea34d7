#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

struct WebRequest {
    enum class Method { Get, Post };
    Method method = Method::Get;
    std::string url;
    std::string body = {};
    std::vector<std::pair<std::string, std::string>> headers = {};
    int timeoutSeconds = 0;  // 0: waits as long as the connection lives
};

// --- For the two ways that a request can take: direct_server.h and web_over_http.h ---

constexpr std::size_t longestWebText = 4 << 20;  // bytes; a save text has about 27,000
constexpr int deadConnectionSeconds = 60;        // seconds without a byte until a connection counts as dead

// Called with the reply. Status 0 means that there was none, and `error` says why.
using WebArrival = std::function<void(int status, std::string text, std::string error)>;

#pragma once

#include "platform/web.h"

// What web.cpp and the two ways of a request share.

constexpr std::size_t longestWebText = 4 << 20;  // bytes; a save text has about 60,000
constexpr int deadConnectionSeconds = 60;        // without a byte, for requests without a time-out

// For the ways: ends the request, unless it was cancelled.
void EndWebCall(std::uint64_t id, int status, std::string text, std::string error);

// Directly, to a function of this program (direct_server.cpp). False: the address is not its own.
bool SendDirectly(std::uint64_t id, const WebRequest& request);

// Over HTTP (web_over_http.cpp).
void SendOverHttp(std::uint64_t id, const WebRequest& request);
void CancelOverHttp(std::uint64_t id);
void ReceiveOverHttp();  // once a frame

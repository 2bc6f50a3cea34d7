#pragma once

#include <cstdint>

#include "platform/web_request.h"

// Sends requests to every server except the one inside this program. The game uses web.h, which decides where
// each request goes.

void SendOverHttp(std::uint64_t id, const WebRequest& request, WebArrival arrived);
void CancelOverHttp(std::uint64_t id);

// Returns whether such requests fail because this machine has no network.
bool LacksNetwork();

// For the frame loop: advances all transfers, and calls back for those that have ended.
void ReceiveOverHttp();

// For games that play hours in seconds: from now on each frame waits for the replies.
void WaitForHttpInEveryFrame();

#pragma once

#include <cstdint>

#include "platform/web_request.h"

// The way to every server but the one inside this program. The game sends with web.h, which chooses the way.

void SendOverHttp(std::uint64_t id, const WebRequest& request, WebArrival arrived);
void CancelOverHttp(std::uint64_t id);

// For the frame loop: moves all transfers on, and tells of those that have ended.
void ReceiveOverHttp();

// For games that play hours in seconds: from now on each frame waits for the replies.
void WaitForHttpInEveryFrame();

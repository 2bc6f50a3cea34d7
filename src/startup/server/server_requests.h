#pragma once

#include "engine/content/content.h"
#include "engine/web.h"
#include "startup/server/request_payloads.h"

// What all requests to the game server have in common. For the source files of this folder.

constexpr int requestSeconds = 6;  // how long most of them wait for an answer

Send GetFromServer(const std::string& path, int timeoutSeconds = 0);
Send PostText(const std::string& path, const std::string& body, int timeoutSeconds);

// `payload` is one of request_payloads.h.
template <class Payload>
Send PostToServer(const std::string& path, Payload payload, int timeoutSeconds = requestSeconds) {
    return PostText(path, WriteFields([&](FieldList& fields) { payload.Fields(fields); }), timeoutSeconds);
}

// Tells the panel that says what is wrong: the status, 0 when no answer came, 200 when all is well.
void ReportStatus(const WebAnswer& answer);
// The same for all but successes. Answers whether it was one.
bool IsSuccessOrReport(const WebAnswer& answer);

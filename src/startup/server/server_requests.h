#pragma once

#include "engine/content/content.h"
#include "engine/web.h"
#include "startup/server/request_payloads.h"

// Shared by all requests to the game server. Only for the source files of this folder.

constexpr int requestSeconds = 6;  // how long most requests wait for an answer

Send GetFromServer(const std::string& path, int timeoutSeconds = 0);
Send PostText(const std::string& path, const std::string& body, int timeoutSeconds);

// `payload` is one of the structs in request_payloads.h.
template <class Payload>
Send PostToServer(const std::string& path, Payload payload, int timeoutSeconds = requestSeconds) {
    return PostText(path, WriteFields([&](FieldList& fields) { payload.Fields(fields); }), timeoutSeconds);
}

// Returns why a request failed, for the log.
std::string DescribeFailure(const WebAnswer& answer);
// Reports how the request ended to the ServerErrorManager, even if it succeeded.
void ReportStatus(const WebAnswer& answer);
// Reports only failures. Returns whether the answer was a success.
bool IsSuccessOrReport(const WebAnswer& answer);

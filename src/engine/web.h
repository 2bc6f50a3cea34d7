#pragma once

#include <memory>

#include "engine/objects/routine.h"
#include "platform/web.h"

// Sends a request from a routine: `const WebAnswer answer = co_await Send(request);`
// If the routine ends before the reply, the request is cancelled.
class [[nodiscard]] Send {
public:
    explicit Send(WebRequest request)
        : call(SendWebRequest(std::move(request),
                              [answer = answer](const WebAnswer& arrived) { answer.Finish(arrived); })) {}
    Pending<WebAnswer>::Awaiter operator co_await() const { return answer.operator co_await(); }

private:
    Pending<WebAnswer> answer;
    WebCall call;
};

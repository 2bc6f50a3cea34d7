#include "platform/web.h"

#include <map>

#include "platform/direct_server.h"
#include "platform/web_over_http.h"

namespace {
std::map<std::uint64_t, std::function<void(const WebAnswer&)>> waiting;
std::uint64_t lastId = 0;
// Does nothing for a request that was cancelled.
void EndWebCall(std::uint64_t id, int status, std::string text, std::string error) {
    const auto call = waiting.extract(id);
    if (!call) return;
    WebAnswer answer = {WebAnswer::Result::Success, status, std::move(text), std::move(error)};
    if (status == 0) {
        answer.result = WebAnswer::Result::TransferFailed;
    } else if (status >= 400) {
        answer.result = WebAnswer::Result::HttpError;
    } else if (answer.text.size() > longestWebText) {
        answer.result = WebAnswer::Result::Unprocessable;
        answer.error = "the reply is too long";
    }
    if (answer.text.size() > longestWebText) answer.text.clear();
    call.mapped()(answer);
}

}  // namespace

WebCall SendWebRequest(WebRequest request, std::function<void(const WebAnswer&)> answered) {
    const std::uint64_t id = ++lastId;
    waiting.emplace(id, std::move(answered));
    const WebArrival arrived = std::bind_front(EndWebCall, id);
    if (!SendDirectly(request, arrived)) SendOverHttp(id, request, arrived);
    return WebCall(id);
}

void WebCall::Cancel() {
    if (waiting.erase(id) > 0) CancelOverHttp(id);
    id = 0;
}

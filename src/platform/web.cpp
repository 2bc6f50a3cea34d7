#include "platform/web.h"

#include <map>

#include "platform/direct_server.h"
#include "platform/web_over_http.h"

namespace {
std::map<std::uint64_t, std::function<void(const WebAnswer&)>> waiting;
std::uint64_t lastId = 0;

// The network of a hotel or a train may answer in place of any server, with status 200 and its own login
// page. No reply that the game expects begins and ends like a web page.
bool IsPage(std::string_view text) {
    constexpr const char* space = " \t\r\n";
    const std::size_t first = text.find_first_not_of(space);
    return first != std::string_view::npos && text[first] == '<' && text[text.find_last_not_of(space)] == '>';
}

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
    } else if (IsPage(answer.text)) {
        answer.result = WebAnswer::Result::Unprocessable;
        answer.error = "the reply is a page, perhaps the login of this network";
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

bool IsInternetReachable() { return !IsTakenOffline() && !LacksNetwork(); }

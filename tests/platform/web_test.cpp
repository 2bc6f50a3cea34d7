#include "platform/web.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <optional>
#include <thread>

#include "platform/device.h"
#include "platform/direct_server.h"
#include "platform/finished_work.h"

namespace {

using Result = WebAnswer::Result;

struct WebTest : testing::Test {
    double now = 0;
    int requestsReceived = 0;

    void SetUp() override {
        ServeDirectly("http://game.local", [this](const Request& request) {
            ++requestsReceived;
            return request.path == "/echo" ? Reply{200, request.body} : Reply{404, "no such path"};
        });
        FinishWork(now);
    }
    void TearDown() override {
        TellServer({"up"});
        ServeDirectly("", {});
    }
    void Pass(double seconds) { FinishWork(now += seconds); }
};

TEST_F(WebTest, TheDirectServerBehavesAsTold) {
    struct Case {
        std::vector<std::string> words;
        std::string path;
        Result result;
        int status;
        std::string text;
        double seconds;
        int received;
    };
    const Case cases[] = {
        {{"up"}, "/echo", Result::Success, 200, "hello!", 0.1, 1},
        {{"up"}, "/other", Result::HttpError, 404, "no such path", 0.1, 1},
        {{"down"}, "/echo", Result::TransferFailed, 0, "", 0.1, 0},
        {{"offline"}, "/echo", Result::TransferFailed, 0, "", 0.1, 0},
        {{"answer", "503", "/echo"}, "/echo", Result::HttpError, 503, "", 0.1, 0},
        {{"answer", "202", "/echo", "77~"}, "/echo", Result::Success, 202, "77~", 0.1, 0},
        {{"answer", "cut", "*"}, "/echo", Result::Success, 200, "hel", 0.1, 1},
        {{"answer", "huge", "/echo"}, "/echo", Result::Unprocessable, 200, "", 0.1, 1},
        {{"answer", "200", "/echo", " <html>Log in</html>\n"},
         "/echo",
         Result::Unprocessable,
         200,
         " <html>Log in</html>\n",
         0.1,
         0},
        {{"answer", "twice", "/echo"}, "/echo", Result::Success, 200, "hello!", 0.1, 2},
        {{"answer", "late", "/echo"}, "/echo", Result::TransferFailed, 0, "", 6, 1},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(testing::PrintToString(expected.words));
        requestsReceived = 0;
        ASSERT_EQ(TellServer({"up"}), "");
        ASSERT_EQ(TellServer(expected.words), "");
        std::optional<WebAnswer> answer;
        const WebCall call =
            SendWebRequest({WebRequest::Method::Post, "http://game.local" + expected.path, "hello!", {}, 6},
                           [&](const WebAnswer& arrived) { answer = arrived; });
        Pass(expected.seconds * 0.4);
        EXPECT_FALSE(answer);
        Pass(expected.seconds * 0.7);
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->result, expected.result);
        EXPECT_EQ(answer->status, expected.status);
        EXPECT_EQ(answer->text, expected.text);
        EXPECT_EQ(requestsReceived, expected.received);
        EXPECT_EQ(TheDevice().isInternetReachable, expected.words[0] != "offline");
    }
    EXPECT_NE(TellServer({"answer", "wrongly", "*"}), "");
    EXPECT_NE(TellServer({"sideways"}), "");
}

TEST_F(WebTest, NoFrameWaitsForTheServerInsideTheGame) {
    std::promise<void> disk;
    std::string received;
    ServeDirectly("http://game.local", [&, isReady = disk.get_future().share()](const Request& request) {
        isReady.wait();
        received += request.body;
        return Reply{200, received};
    });
    ServeInBackground();
    std::vector<std::string> answers;
    std::vector<WebCall> calls;
    for (const char* body : {"a", "b", "c"}) {
        calls.push_back(SendWebRequest({WebRequest::Method::Post, "http://game.local/", body},
                                       [&](const WebAnswer& answer) { answers.push_back(answer.text); }));
    }
    Pass(1);
    EXPECT_TRUE(answers.empty());
    disk.set_value();
    while (answers.size() < calls.size()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Pass(0.1);
    }
    EXPECT_EQ(answers, (std::vector<std::string>{"a", "ab", "abc"}));
}

TEST_F(WebTest, ADroppedCallNeverCallsBack) {
    int answers = 0;
    const auto count = [&](const WebAnswer&) { ++answers; };
    const WebRequest request = {WebRequest::Method::Get, "http://game.local/echo"};
    WebCall kept = SendWebRequest(request, count);
    {
        const WebCall dropped = SendWebRequest(request, count);
    }
    WebCall replaced = SendWebRequest(request, count);
    replaced = SendWebRequest(request, count);
    Pass(1);
    EXPECT_EQ(answers, 2);
}

}  // namespace

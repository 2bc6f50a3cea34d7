#include "platform/web.h"

#include <gtest/gtest.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <optional>
#include <thread>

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
        EXPECT_EQ(IsInternetReachable(), expected.words[0] != "offline");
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

// Leaves this process no network but the machine itself. Returns whether it could.
bool LeaveNetwork() {
    if (unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0) return false;
    ifreq loopback = {.ifr_ifrn = {"lo"}, .ifr_ifru = {}};
    loopback.ifr_flags = IFF_UP;
    return ioctl(socket(AF_INET, SOCK_DGRAM, 0), SIOCSIFFLAGS, &loopback) == 0;
}

bool IsInternetReachableAfter(const std::string& url) {
    bool hasEnded = false;
    const WebCall call =
        SendWebRequest({WebRequest::Method::Get, url}, [&](const WebAnswer&) { hasEnded = true; });
    double now = 0;
    while (!hasEnded) FinishWork(now += 0.1);
    return IsInternetReachable();
}

TEST(NetworkTest, WithoutANetworkOnlyAServerOnThisMachineIsReachable) {
    constexpr int cannotLeave = 77;
    const pid_t child = fork();
    if (child == 0) {
        if (!LeaveNetwork()) _exit(cannotLeave);
        EXPECT_TRUE(IsInternetReachable()) << "the server inside the game needs no network";
        EXPECT_FALSE(IsInternetReachableAfter("http://192.0.2.1/"));
        EXPECT_TRUE(IsInternetReachableAfter("http://127.0.0.1:1/")) << "nobody listens there";
        std::fflush(stdout);
        _exit(testing::Test::HasFailure());
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (WIFEXITED(status) && WEXITSTATUS(status) == cannotLeave)
        GTEST_SKIP() << "this system does not let a process leave the network";
    EXPECT_EQ(status, 0);
}

}  // namespace

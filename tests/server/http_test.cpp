#include <gtest/gtest.h>
#include <httplib.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <thread>

#include "platform/finished_work.h"
#include "platform/web.h"
#include "server/http_server.h"

namespace {

using Result = WebAnswer::Result;
using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

// Plays frames until the answer is there.
WebAnswer Wait(const WebRequest& request) {
    std::optional<WebAnswer> answer;
    const WebCall call = SendWebRequest(request, [&](const WebAnswer& arrived) { answer = arrived; });
    const auto start = Clock::now();
    while (!answer && SecondsSince(start) < 10) {
        FinishWork(SecondsSince(start));
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return answer.value_or(WebAnswer{});
}

TEST(Http, AnswersAndTimeOutsLookLikeThoseOfTheDirectServer) {
    httplib::Server server;
    server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_header_value("Content-Type") + " " + request.body, "text/plain");
    });
    server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1500));
    });
    server.Get("/huge", [](const httplib::Request&, httplib::Response& response) {
        response.set_content(std::string(5 << 20, '|'), "text/plain");
    });
    server.Get("/cut", [](const httplib::Request&, httplib::Response& response) {
        response.set_content_provider(1000, "text/plain",
                                      [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                          sink.write("half", 4);
                                          return false;
                                      });
    });
    server.Get("/status",
               [](const httplib::Request&, httplib::Response& response) { response.status = 503; });
    server.set_keep_alive_timeout(1);
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });
    const std::string url = "http://127.0.0.1:" + std::to_string(port);
    using Method = WebRequest::Method;

    const std::string save(100000, '~');
    const WebAnswer echo =
        Wait({Method::Post, url + "/echo", save, {{"Content-Type", "application/json"}}, 6});
    EXPECT_EQ(echo.result, Result::Success);
    EXPECT_EQ(echo.status, 200);
    EXPECT_EQ(echo.text, "application/json " + save);

    const auto start = Clock::now();
    const WebAnswer slow = Wait({Method::Get, url + "/slow", "", {}, 1});
    EXPECT_EQ(slow.result, Result::TransferFailed);
    EXPECT_EQ(slow.status, 0);
    EXPECT_NEAR(SecondsSince(start), 1, 0.4);

    EXPECT_EQ(Wait({Method::Get, url + "/huge"}).result, Result::Unprocessable);
    EXPECT_EQ(Wait({Method::Get, url + "/cut"}).result, Result::TransferFailed);
    EXPECT_EQ(Wait({Method::Get, url + "/status"}).result, Result::HttpError);
    EXPECT_EQ(Wait({Method::Get, url + "/status"}).status, 503);

    bool answered = false;
    {
        const WebCall dropped = SendWebRequest({Method::Get, url + "/echo"}, [&](auto&) { answered = true; });
    }
    server.stop();
    thread.join();
    EXPECT_EQ(Wait({Method::Get, url + "/echo"}).result, Result::TransferFailed);
    EXPECT_FALSE(answered);
}

TEST(Http, TheGameServerRunsAlone) {
    const int port = 20000 + getpid() % 20000;  // other tests may run beside this one
    const std::string folder = testing::TempDir() + "http_server_test";
    std::filesystem::remove_all(folder);
    int exitCode = -1;
    std::thread thread([&] { exitCode = RunServer(folder, port); });
    const std::string url = "http://127.0.0.1:" + std::to_string(port) + "/api/";
    WebAnswer time;
    for (int attempt = 0; attempt < 100 && !time.IsSuccess(); ++attempt) {
        time = Wait({WebRequest::Method::Get, url + "Users/Time"});
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_GT(time.text.size(), 12u);
    const std::string players = url + "Operations/UsersInsightSnapshot";
    EXPECT_EQ(Wait({WebRequest::Method::Get, players}).status, 200);
    EXPECT_EQ(Wait({WebRequest::Method::Get, players, "", {{"X-Forwarded-For", "203.0.113.5"}}}).status, 403);
    std::raise(SIGTERM);
    thread.join();
    EXPECT_EQ(exitCode, 0);
}

}  // namespace

#include <arpa/inet.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <future>
#include <list>
#include <memory>
#include <stdexcept>
#include <thread>

#include "platform/finished_work.h"
#include "platform/log.h"
#include "platform/web.h"
#include "server/database.h"
#include "server/http_server.h"
#include "server/wary_http_server.h"

namespace {

using Method = WebRequest::Method;
using Result = WebAnswer::Result;
using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point start) {
    return std::chrono::duration<double>(Clock::now() - start).count();
}

// Sends the request, and waits for the answer.
WebAnswer Wait(const WebRequest& request) {
    std::optional<WebAnswer> answer;
    const WebCall call = SendWebRequest(request, [&](const WebAnswer& arrived) { answer = arrived; });
    const auto start = Clock::now();
    while (!answer) {
        FinishWork(SecondsSince(start));
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return *answer;
}

TEST(Http, AnswersAndTimeOutsLookLikeThoseOfTheDirectServer) {
    std::promise<void> gaveUp;
    httplib::Server server;
    server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.get_header_value("Content-Type") + " " + request.body, "text/plain");
    });
    server.Get("/slow", [&](const httplib::Request&, httplib::Response&) {
        gaveUp.get_future().wait_for(std::chrono::minutes(1));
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
    server.Post("/moved", [](const httplib::Request&, httplib::Response& response) {
        response.set_redirect("/echo", 308);
    });
    server.Post("/secure", [](const httplib::Request& request, httplib::Response& response) {
        response.set_redirect("https://" + request.get_header_value("Host") + "/secure", 301);
    });
    // Redirects in a circle, from the sixth time on over HTTPS.
    server.Get("/circle", [asked = 0](const httplib::Request& request, httplib::Response& response) mutable {
        const std::string start = ++asked > 5 ? "https://" + request.get_header_value("Host") : "";
        response.set_redirect(start + "/circle");
    });
    server.set_keep_alive_timeout(1);
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });
    const std::string url = "http://127.0.0.1:" + std::to_string(port);

    const std::string save(100000, '~');
    const WebAnswer echo =
        Wait({Method::Post, url + "/echo", save, {{"Content-Type", "application/json"}}, 60});
    EXPECT_EQ(echo.result, Result::Success);
    EXPECT_EQ(echo.status, 200);
    EXPECT_EQ(echo.text, "application/json " + save);

    const auto start = Clock::now();
    const WebAnswer slow = Wait({Method::Get, url + "/slow", "", {}, 1});
    EXPECT_EQ(slow.result, Result::TransferFailed);
    EXPECT_EQ(slow.status, 0);
    EXPECT_GT(SecondsSince(start), 0.9);
    gaveUp.set_value();

    EXPECT_EQ(Wait({Method::Get, url + "/huge"}).result, Result::Unprocessable);
    EXPECT_EQ(Wait({Method::Get, url + "/cut"}).result, Result::TransferFailed);
    EXPECT_EQ(Wait({Method::Get, url + "/status"}).result, Result::HttpError);
    EXPECT_EQ(Wait({Method::Get, url + "/status"}).status, 503);

    EXPECT_EQ(Wait({Method::Post, url + "/moved", "me"}).result, Result::TransferFailed)
        << "a stranger could get the player's ID";
    EXPECT_EQ(Wait({Method::Post, url + "/secure", "me"}).error, "SSL connect error")
        << "the game followed the redirection";
    EXPECT_EQ(Wait({Method::Get, url + "/circle"}).error.substr(0, 7), "sent to")
        << "the game never stops asking";

    bool answered = false;
    {
        const WebCall dropped = SendWebRequest({Method::Get, url + "/echo"}, [&](auto&) { answered = true; });
    }
    server.stop();
    thread.join();
    EXPECT_EQ(Wait({Method::Get, url + "/echo"}).result, Result::TransferFailed);
    EXPECT_FALSE(answered);
}

TEST(Http, AProxyLeadsToOtherMachinesOnly) {
    httplib::Server proxyAndServer;
    proxyAndServer.Get(".*", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(request.target, "text/plain");
    });
    proxyAndServer.set_keep_alive_timeout(1);
    const std::string port = std::to_string(proxyAndServer.bind_to_any_port("127.0.0.1"));
    std::thread thread([&] { proxyAndServer.listen_after_bind(); });
    const std::string proxy = "http://127.0.0.1:" + port;
    const std::string elsewhere = "http://0.0.0.0:" + port + "/time";  // counts as another machine
    for (const char* variable : {"no_proxy", "NO_PROXY"}) unsetenv(variable);
    for (const char* variable : {"http_proxy", "all_proxy"}) {
        setenv(variable, proxy.c_str(), 1);
        for (const char* host : {"127.0.0.1:", "localhost:"})
            EXPECT_EQ(Wait({Method::Get, "http://" + (host + port) + "/time"}).text, "/time") << variable;
        EXPECT_EQ(Wait({Method::Get, elsewhere}).text, elsewhere) << variable;
        unsetenv(variable);
    }
    // The user's own exceptions from the proxy apply, whichever of the two variables they are in.
    setenv("http_proxy", proxy.c_str(), 1);
    setenv("no_proxy", "", 1);
    setenv("NO_PROXY", "0.0.0.0", 1);
    EXPECT_EQ(Wait({Method::Get, elsewhere}).text, "/time");
    for (const char* variable : {"http_proxy", "no_proxy", "NO_PROXY"}) unsetenv(variable);
    proxyAndServer.stop();
    thread.join();
}

// A client that can break the rules of HTTP.
class RawConnection {
public:
    explicit RawConnection(int port) {
        const sockaddr_in address = {
            AF_INET, htons(static_cast<std::uint16_t>(port)), {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(handle, reinterpret_cast<const sockaddr*>(&address), sizeof(address)), 0);
    }
    RawConnection(const RawConnection&) = delete;
    ~RawConnection() { close(handle); }

    bool Send(const std::string& text) { return send(handle, text.data(), text.size(), MSG_NOSIGNAL) > 0; }
    bool IsAccepted() {
        char answer[12] = {};
        recv(handle, answer, sizeof(answer), MSG_WAITALL);
        return std::string_view(answer, sizeof(answer)) == "HTTP/1.1 200";
    }
    bool HasAnswer() {
        char first = 0;
        return recv(handle, &first, 1, MSG_PEEK | MSG_DONTWAIT) >= 0;
    }
    void WaitForEnd() {
        char ignored[1000];
        while (recv(handle, ignored, sizeof(ignored), 0) > 0) continue;
    }

private:
    const int handle = socket(AF_INET, SOCK_STREAM, 0);
};

TEST(ServerStartTest, APortInUseDamagedDataAndFaultySettingsAreRefused) {
    const std::string folder = testing::TempDir() + "server_start_test";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    // If a server did start, it would run for ever, so this stops it.
    const auto neverListens = [](int) { throw std::logic_error("it listens"); };
    WaryHttpServer other;
    EXPECT_EQ(RunServer(folder, other.Bind("127.0.0.1", 0), neverListens), 1);
    // With faulty settings, the server might lack its key, and anyone on its machine could read the
    // operators' pages.
    for (const char* settings : {R"({"operatorKey": "secret)", R"({"operatorkey": "secret"})",
                                 R"({"operatorKey": ""})", R"({"address": ""})"}) {
        std::ofstream(folder + "/settings.json") << settings;
        EXPECT_EQ(RunServer(folder, 0, neverListens), 1) << settings;
        EXPECT_THAT(GetLastLoggedError(), testing::Not(testing::HasSubstr("secret")));
    }
    std::ofstream(folder + "/settings.json") << "{\"operatorKey\": \"secret\"\n\"address\": \"\"}";
    EXPECT_EQ(RunServer(folder, 0, neverListens), 1);
    EXPECT_THAT(GetLastLoggedError(), testing::EndsWith("settings.json: parse error at line 2, column 9"));
    std::filesystem::remove(folder + "/settings.json");
    std::ofstream(folder + "/server.db") << std::string(5000, 'x');
    EXPECT_EQ(RunServer(folder, 0, neverListens), 1);
}

struct ServerAloneTest : testing::Test {
    const std::string folder = testing::TempDir() + "http_server_test";
    std::future<int> exitCode;
    int port = 0;

    void SetUp() override {
        std::filesystem::remove_all(folder);
        std::promise<int> listening;
        exitCode = std::async(std::launch::async,
                              [&] { return RunServer(folder, 0, [&](int at) { listening.set_value(at); }); });
        port = listening.get_future().get();
        EXPECT_EQ(Ask("/api/Users/Time"), 200);
    }
    void TearDown() override {
        std::raise(SIGTERM);
        EXPECT_EQ(exitCode.get(), 0);
    }
    std::unique_ptr<httplib::Client> Connect() const {
        auto client = std::make_unique<httplib::Client>("127.0.0.1", port);
        client->set_read_timeout(std::chrono::hours(1));  // the machine may be slow
        return client;
    }
    int Ask(const std::string& path, const httplib::Headers& headers = {}) const {
        const auto answer = Connect()->Get(path, headers);
        return answer ? answer->status : 0;
    }
};

TEST_F(ServerAloneTest, OnlyThisMachinesOwnRequestsAreAnOperators) {
    const std::string players = "/api/Operations/UsersInsightSnapshot";
    EXPECT_EQ(Ask(players), 200);
    EXPECT_EQ(Ask(players, {{"X-Forwarded-For", "203.0.113.5"}}), 403);
    EXPECT_EQ(Ask(players, {{"Origin", "https://elsewhere.example"}}), 403);
    EXPECT_EQ(Ask(players, {{"Host", "localhost.elsewhere.example"}}), 403);
}

// The page may be open in a browser on the server's own machine.
TEST_F(ServerAloneTest, AForeignWebPageStoresAndReadsNothing) {
    const std::string path = "/api/Users/PlayerData/Post/User",
                      save = R"({"Id": "eve", "PlayerPrefs": "5~|*"})";
    EXPECT_EQ(Connect()->Post(path, save, "text/plain")->status, 200);
    EXPECT_EQ(Connect()->Post(path, {{"Origin", "https://elsewhere.example"}}, save, "text/plain")->status,
              403);
    // A page that loads an answer as a script sends no origin. This header keeps browsers from running it.
    const auto players = Connect()->Get("/api/Operations/UsersInsightSnapshot");
    EXPECT_EQ(players->get_header_value("X-Content-Type-Options"), "nosniff");
}

TEST_F(ServerAloneTest, PlayersGoOnWhileAnOperatorsTableIsMade) {
    Database(folder + "/server.db").Run(R"(
        WITH RECURSIVE player (number) AS (SELECT 1 UNION ALL SELECT number + 1 FROM player WHERE number < 5000)
        INSERT INTO saves (user, text, time) SELECT 'user' || number, '5~|*', 0 FROM player)");
    auto table = std::async(std::launch::async, [&] { return Ask("/api/Operations/UsersInsightSnapshot"); });
    int answered = 0;
    while (table.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
        EXPECT_EQ(Ask("/api/Users/Time"), 200);
        ++answered;
    }
    EXPECT_EQ(table.get(), 200);
    EXPECT_GT(answered, 5);
}

TEST_F(ServerAloneTest, SlowSendersHoldUpNobodyAndAreSentAway) {
    std::list<RawConnection> slow;
    for (int i = 0; i < 16; ++i) slow.emplace_back(port).Send("GET /");
    EXPECT_EQ(Ask("/api/Users/Time"), 200);
    EXPECT_FALSE(std::ranges::any_of(slow, &RawConnection::HasAnswer)) << "the player had to wait for them";
    while (!slow.empty()) {  // the server has to close them all in the end
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        slow.remove_if([](RawConnection& connection) { return !connection.Send("a"); });
    }
}

TEST_F(ServerAloneTest, NoRequestIsLargerThanItsLimitHoweverItComes) {
    const auto isAccepted = [&](const std::string& headers, const std::string& body) {
        RawConnection connection(port);
        connection.Send("POST /api/Users/Time HTTP/1.1\r\n" + headers + "\r\n" + body);
        return connection.IsAccepted();
    };
    const auto inOneChunk = [](std::size_t blanks) {
        return fmt::format("{:x}\r\n{{{}}}\r\n0\r\n\r\n", blanks + 2, std::string(blanks, ' '));
    };
    const std::string chunked = "Transfer-Encoding: chunked\r\n";
    EXPECT_TRUE(isAccepted(chunked, inOneChunk(100000)));
    EXPECT_FALSE(isAccepted(chunked, inOneChunk(5 << 20)));

    EXPECT_FALSE(isAccepted(chunked + "X-Filler: " + std::string(3000, 'a') + "\r\n", inOneChunk(0)));
    const std::string form = "--a\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\na\r\n--a--\r\n";
    EXPECT_FALSE(isAccepted(
        fmt::format("Content-Type: multipart/form-data; boundary=a\r\nContent-Length: {}\r\n", form.size()),
        form));

    const auto packing = Connect();
    packing->set_compress(true);
    const auto answer =
        packing->Post("/api/Users/Time", "{" + std::string(5 << 20, ' ') + "}", "application/json");
    EXPECT_TRUE(!answer || answer->status != 200);
}

// Compressing a board takes so long that a few requests a second would keep all players out.
TEST_F(ServerAloneTest, NoAnswerIsCompressed) {
    const auto answer = Connect()->Get("/api/RemoteConfiguration", {{"Accept-Encoding", "gzip, br"}});
    EXPECT_EQ(answer->status, 200);
    EXPECT_FALSE(answer->has_header("Content-Encoding"));
}

// A proxy takes the second request for the body of the first, and lets it pass unchecked.
TEST_F(ServerAloneTest, NoRequestHidesBehindAnother) {
    const std::string player = "/api/Users/PlayerData/", save = R"({"Id": "eve", "PlayerPrefs": "5~|*"})";
    const std::string second =
        fmt::format("POST {}Post/User HTTP/1.1\r\nContent-Length: {}\r\n\r\n{}", player, save.size(), save);
    for (const char* first :
         {"GET / HTTP/1.1\r\n", "GET / HTTP/1.1\r\nConnection: keep-alive\r\n", "POST /?a?b HTTP/1.1\r\n",
          "UNKNOWN / HTTP/1.1\r\n", "POST / HTTP/1.1\r\nRange: none\r\n"}) {
        RawConnection connection(port);
        connection.Send(fmt::format("{}Content-Length: {}\r\n\r\n{}", first, second.size(), second));
        connection.WaitForEnd();
        const auto answer =
            Connect()->Post(player + "Get/PersistentData", R"({"Id": "eve"})", "application/json");
        ASSERT_EQ(answer->status, 202) << first << "a save was stored";
    }
}

}  // namespace

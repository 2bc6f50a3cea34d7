#include "server/wary_http_server.h"

#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <string>
#include <utility>

namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

// To receive a request, and again to send the answer. The game gives up on most requests after this time.
constexpr auto timeForRequest = 6s;
// In bytes. For each byte of a path, the library uses 600 bytes of a thread's stack. The game's requests have
// up to 250 bytes before the body.
constexpr std::size_t longestHead = 2 << 10, longestBody = 4 << 20;
constexpr int connectionsAtOnce = 128;

// A connection for one request. It reads no more bytes than it is allowed to, and stops when its time is up.
// Nothing here is marked `override`, because each version of the library declares only some of these
// functions.
class LimitedStream : public httplib::Stream {
public:
    explicit LimitedStream(socket_t handle) : handle(handle) {}

    void AllowBytes(std::size_t count) { bytesLeft = count; }

    bool is_readable() const { return next < filled; }
    bool wait_readable() const { return is_readable() || WaitFor(POLLIN); }
    bool is_writable() const { return WaitFor(POLLOUT); }
    bool wait_writable() const { return is_writable(); }
    time_t duration() const { return 0; }  // only the library's own clients use this

    ssize_t read(char* into, size_t size) {
        if (bytesLeft == 0 || (next == filled && !Receive())) return -1;
        const std::size_t count = std::min({size, bytesLeft, filled - next});
        std::copy_n(buffer + next, count, into);
        next += count;
        bytesLeft -= count;
        return static_cast<ssize_t>(count);
    }

    ssize_t write(const char* text, size_t size) {
        if (!std::exchange(isAnswering, true)) deadline = Clock::now() + timeForRequest;
        for (std::size_t sent = 0; sent < size;) {
            const ssize_t count =
                is_writable() ? send(handle, text + sent, size - sent, MSG_NOSIGNAL | MSG_DONTWAIT) : -1;
            if (count < 0) return -1;
            sent += static_cast<std::size_t>(count);
        }
        return static_cast<ssize_t>(size);
    }

    void get_remote_ip_and_port(std::string& ip, int& port) const { Describe(getpeername, ip, port); }
    void get_local_ip_and_port(std::string& ip, int& port) const { Describe(getsockname, ip, port); }
    socket_t socket() const { return handle; }

private:
    bool WaitFor(short event) const {
        for (;;) {
            const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - Clock::now());
            if (left <= 0ms) return false;
            pollfd wanted = {handle, event, 0};
            const int result = poll(&wanted, 1, static_cast<int>(left.count()));
            if (result >= 0 || errno != EINTR) return result > 0;
        }
    }

    bool Receive() {
        const ssize_t count = WaitFor(POLLIN) ? recv(handle, buffer, sizeof(buffer), MSG_DONTWAIT) : -1;
        next = 0;
        filled = static_cast<std::size_t>(std::max<ssize_t>(count, 0));
        return count > 0;
    }

    void Describe(int (*ask)(int, sockaddr*, socklen_t*), std::string& ip, int& port) const {
        sockaddr_storage storage = {};
        socklen_t length = sizeof(storage);
        auto* address = reinterpret_cast<sockaddr*>(&storage);
        char host[NI_MAXHOST], service[NI_MAXSERV];
        if (ask(handle, address, &length) != 0) return;
        if (getnameinfo(address, length, host, sizeof(host), service, sizeof(service),
                        NI_NUMERICHOST | NI_NUMERICSERV) != 0)
            return;
        ip = host;
        port = std::atoi(service);
    }

    const socket_t handle;
    Clock::time_point deadline = Clock::now() + timeForRequest;
    std::size_t bytesLeft = longestHead;
    bool isAnswering = false;
    char buffer[16 << 10];
    std::size_t next = 0, filled = 0;
};

}  // namespace

WaryHttpServer::WaryHttpServer() {
    new_task_queue = [] { return new httplib::ThreadPool(connectionsAtOnce); };
    set_payload_max_length(longestBody);
    // With the library's own options, a second server could share the port.
    set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
}

int WaryHttpServer::Bind(const std::string& address, int port) {
    if (port == 0) {
        port = std::max(bind_to_any_port(address), 0);
    } else if (!bind_to_port(address, port)) {
        port = 0;
    }
    if (port != 0) ::listen(svr_sock_, SOMAXCONN);  // the library would let only five connections wait
    return port;
}

bool WaryHttpServer::process_and_close_socket(socket_t socket) {
    LimitedStream stream(socket);
    const auto afterHead = [&stream](httplib::Request& request) {
        // Refuse compressed bodies, which can unpack to any size, and forms, which take the library seconds
        // to split. Ignore ranges, which could request the same answer many times over.
        const bool isPlain = !request.has_header("Content-Encoding") && !request.is_multipart_form_data();
        stream.AllowBytes(isPlain ? longestBody : 0);
        request.ranges.clear();
        request.headers.erase("Accept-Encoding");  // compressing a board takes the library up to 0.4 seconds
    };
    // Only one request is answered on each connection. A proxy may have taken a second one for a part of the
    // first, and so has not marked it as coming from elsewhere.
    constexpr bool isLast = true;
    bool ends = false;  // the library sets this, but every connection ends here anyway
    const auto process = [&](auto& server) {
        if constexpr (requires { server.process_request(stream, isLast, ends, afterHead); }) {
            server.process_request(stream, isLast, ends, afterHead);
        } else {  // newer versions of the library need the addresses as arguments
            std::string sender, receiver;
            int senderPort = 0, receiverPort = 0;
            stream.get_remote_ip_and_port(sender, senderPort);
            stream.get_local_ip_and_port(receiver, receiverPort);
            server.process_request(stream, sender, senderPort, receiver, receiverPort, isLast, ends,
                                   afterHead);
        }
    };
    // When the server is ending, connections that still wait for a thread are closed without an answer.
    if (svr_sock_ != INVALID_SOCKET) process(*this);
    shutdown(socket, SHUT_RDWR);
    close(socket);
    return true;
}

#pragma once

#include <httplib.h>

#include <string>

// An HTTP server that slow or huge requests cannot block: each request has a limited time and size, however
// it is sent.
class WaryHttpServer : public httplib::Server {
public:
    WaryHttpServer();

    // Returns the port that it took: a free one if `port` is 0. Returns 0 if it cannot have the port.
    int Bind(const std::string& address, int port);

private:
    bool process_and_close_socket(socket_t socket) override;
};

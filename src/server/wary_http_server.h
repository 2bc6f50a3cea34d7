#pragma once

#include <httplib.h>

#include <string>

// An HTTP server that no sender can hold up or fill: each request has so much time and so many bytes, however
// they are sent.
class WaryHttpServer : public httplib::Server {
public:
    WaryHttpServer();

    // Answers the port, a free one for 0; or 0 when another program has it.
    int Bind(const std::string& address, int port);

private:
    bool process_and_close_socket(socket_t socket) override;
};

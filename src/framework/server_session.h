#pragma once

#include <string>

#include "framework/date_time.h"

// What the whole game asks about its server. Only the client of the game server writes it.
struct ServerSession {
    std::string userID;    // begins with "!" on a development device
    DateTime networkTime;  // the server's clock; unknown until the first answer
};

inline ServerSession& GetServerSession() {
    static ServerSession session;
    return session;
}

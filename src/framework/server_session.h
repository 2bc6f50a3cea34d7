#pragma once

#include <string>

#include "framework/date_time.h"

// The server session, for the whole game to read. Only the game server's client changes it.
struct ServerSession {
    std::string userID;    // begins with "!" on a development device
    DateTime networkTime;  // the time now; unknown until the first request for it has ended
};

inline ServerSession& GetServerSession() {
    static ServerSession session;
    return session;
}

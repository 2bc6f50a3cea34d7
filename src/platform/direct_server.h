#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/web_request.h"

// A game server inside this program, called as a function. To the game, it looks like any other server: its
// answers take time on the game's clock, and it can be made to misbehave as real servers do.

struct Request {
    std::string path;  // "/api/Users/Time"
    std::string body;
    std::string operatorKey;  // empty if the sender gave none
    bool isFromThisMachine = true;
};

struct Reply {
    int status = 200;
    std::string text;
};

// From now on, requests to addresses that begin with `baseUrl` go to `server`.
void ServeDirectly(const std::string& baseUrl, std::function<Reply(const Request&)> server);

// From now on, that server works on another thread, because a disk may take longer than a frame. It still
// handles one request after another.
void ServeInBackground();
// Waits until the server has handled all requests.
void FinishServing();

// `SendWebRequest` tries this first. Returns false if the address is not that server's.
bool SendDirectly(const WebRequest& request, const WebArrival& arrived);

// Makes that server misbehave. Play scripts and tests give the order as words. Returns what is wrong with
// them, or nothing.
//   down                   nobody answers
//   offline                the same, and the device knows that it has no network
//   up                     all is well again
//   answer WHAT PATH       from now on, this path gets this answer; "*" stands for all paths. WHAT is a
//                          status like 500, or one of: empty, page (a hotel's login page), cut (in the
//                          middle), huge, late (times out, but the server did its work), twice (the
//                          request arrives twice)
//   answer 200 PATH TEXT   the same, with this text
std::string TellServer(const std::vector<std::string>& words);
bool IsTakenOffline();  // by that order

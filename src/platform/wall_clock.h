#pragma once

#include <cstdint>
#include <functional>
#include <string>

// The day and time outside the game, in milliseconds since 1970, UTC. The game's own timers read the server's
// clock instead, which players cannot turn.
std::int64_t GetWallTime();
// What to add to this time for what the device's clock shows then: summer time may lie between now and it.
std::int64_t GetLocalTimeOffset(std::int64_t time);

// Takes the time from elsewhere: a play script lives through weeks in a minute.
void UseWallClock(std::function<std::int64_t()> milliseconds);
// Moves the device to another zone: "UTC0", or "PST8PDT,M3.2.0,M11.1.0" with the rule of its summer time.
void UseTimeZone(const std::string& zone);

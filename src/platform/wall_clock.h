#pragma once

#include <cstdint>
#include <functional>
#include <string>

// The day and time outside the game, in milliseconds since 1970, UTC. The game's own timers use the server's
// clock instead.
std::int64_t GetWallTime();
// Returns what to add to UTC to get the device's local time at the given moment. This may differ from today's
// value, because of summer time.
std::int64_t GetLocalTimeOffset(std::int64_t time);

// Replaces the clock, so that a play script can live through weeks in a minute.
void UseWallClock(std::function<std::int64_t()> milliseconds);
// Moves the device to another zone: "UTC0", or "PST8PDT,M3.2.0,M11.1.0" with the rule of its summer time.
void UseTimeZone(const std::string& zone);

#pragma once

#include <cstdint>
#include <functional>

// The day and time outside the game, in milliseconds since 1970, UTC. The game's own timers read the server's
// clock instead, which players cannot turn.
std::int64_t GetWallTime();
// What to add for the time that this device shows.
std::int64_t GetLocalTimeOffset();

// Takes the time from elsewhere: a play script lives through weeks in a minute. The offset is 0 then.
void UseWallClock(std::function<std::int64_t()> milliseconds);

#pragma once

// The HTTP statuses that the game server uses.
namespace http {

constexpr int ok = 200;
constexpr int accepted = 202;  // tells the game that this player is new
constexpr int badRequest = 400;
constexpr int forbidden = 403;
constexpr int notFound = 404;
constexpr int conflict = 409;
constexpr int tooLarge = 413;
constexpr int serverError = 500;

}  // namespace http

#pragma once

// The statuses with which the game server answers.
namespace http {

constexpr int ok = 200;
constexpr int accepted = 202;  // the game takes it for: this player is new
constexpr int badRequest = 400;
constexpr int forbidden = 403;
constexpr int notFound = 404;
constexpr int conflict = 409;
constexpr int tooLarge = 413;
constexpr int serverError = 500;

}  // namespace http

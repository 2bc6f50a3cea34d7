#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/interface/touch.h"
#include "engine/objects/routine.h"

// The eyes and the finger of the simulated player behind `play`. Habits are written with these functions:
//
//     Routine FetchMail() {
//         co_await Press("Mailbox");
//         while (CanPress("Mailbox/Claim")) co_await Press("Mailbox/Claim");
//     }
//     const RegisteredHabit mail("mail", 300, [] { return Sees("Mailbox/Badge"); }, FetchMail);
//
// Things are named by their paths (engine/interface/controls.h). Points are in screen units.

bool Sees(std::string_view path);             // any part of the interface, even behind a window
bool CanPress(std::string_view path);         // the control reacts, and nothing covers it
std::string ReadText(std::string_view path);  // the text of all labels on and in it, without mark-up
bool WatchesVideos();                         // whether the latest `play` was one with `videos`
bool HasOrdinaryThumb();                      // whether it was one with `ordinary`

// Waits a little for the control, presses it, and pauses to see what happens. If the control does not appear,
// the player gives the habit up.
Routine Press(std::string path);
Routine PressIfThere(std::string path);
// Presses the button that `findButton` names, quickly and repeatedly. An empty name ends it early.
Routine PressWhileThere(std::string (*findButton)());
// Waits for the condition. If it takes too long, the player gives the habit up.
Routine WaitFor(std::function<bool()> condition, float longestSeconds);
// Presses controls that lead back, until there are none left.
Routine GoBack();

constexpr int skillSlots = 6;
Routine FireSkillIfReady(int slot);  // slots are numbered from 1

constexpr Vec2 amidEnemies = {760, 520};  // in the main fight

Routine Tap(Vec2 point);
Routine DoubleTap(Vec2 point);
Routine Hold(Vec2 point, float seconds);
Routine Drag(Vec2 from, Vec2 to, float seconds);

// For steering. Puts the finger down at this point, or moves it there if it is already down. The finger is
// lifted when the habit ends.
void PutFinger(Vec2 point);
void LiftFinger(TouchPhase end = TouchPhase::Up);

// For commands. Lets the game run until the player has finished the deed. Returns why he gave up, or an empty
// text.
std::string Perform(Routine deed, double longestSeconds = 600);
// Performs a deed as often as the script says in `times`. `makeDeed` gets the number of each turn, from 0.
std::string PerformOften(const std::string& times, Routine (*makeDeed)(int time));

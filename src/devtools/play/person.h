#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/interface/touch.h"
#include "engine/objects/routine.h"

// The eyes and the finger of the person behind `play`: the words in which habits are written.
//
//     Routine FetchMail() {
//         co_await Press("Mailbox");
//         while (CanPress("Mailbox/Claim")) co_await Press("Mailbox/Claim");
//     }
//     const RegisteredHabit mail("mail", 300, [] { return Sees("Mailbox/Badge"); }, FetchMail);
//
// Things are named by their paths (engine/interface/controls.h), points in screen units.

bool Sees(std::string_view path);             // any part of the interface, also behind a window
bool CanPress(std::string_view path);         // it reacts, and nothing covers it
std::string ReadText(std::string_view path);  // of all labels on and in it, without mark-up
bool WatchesVideos();                         // `play 30m videos`

// Waits a little for the control, presses it, and takes a moment to see what happens. If it does not come he
// gives the habit up.
Routine Press(std::string path);
Routine PressIfThere(std::string path);
// Presses quickly, again and again, whatever `findButton` names, until it names none.
Routine PressWhileThere(std::string (*findButton)());
// Gives the habit up if it does not hold in time.
Routine WaitFor(std::function<bool()> condition, float longestSeconds);
// Presses ways back until none is left.
Routine GoBack();

constexpr int skillSlots = 6;
Routine FireSkillIfReady(int slot);  // from 1

constexpr Vec2 amidEnemies = {760, 520};  // of the main fight

Routine Tap(Vec2 point);
Routine DoubleTap(Vec2 point);
Routine Hold(Vec2 point, float seconds);
Routine Drag(Vec2 from, Vec2 to, float seconds);

// For steering: puts the finger down there, or moves it there if it is down. It lifts when the habit ends.
void PutFinger(Vec2 point);
void LiftFinger(TouchPhase end = TouchPhase::Up);

// For commands: lets the game run until he has done this. Answers why he gave up, or nothing.
std::string Perform(Routine deed, double longestSeconds = 600);
// The same so many times over, as the word of a script says. `makeDeed` hears which time it is, from 0.
std::string PerformOften(const std::string& times, Routine (*makeDeed)(int time));

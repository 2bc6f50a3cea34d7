// Commands for a script's finger, and readings of what is on the screen.
#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>

#include "devtools/play/person.h"
#include "devtools/play/shares.h"
#include "engine/interface/controls.h"
#include "engine/interface/text_input.h"
#include "engine/keys.h"
#include "engine/screen.h"
#include "widgets/badges.h"
#include "widgets/simple_panel.h"

namespace {

constexpr float usualDragSeconds = 0.3f, secondsForAnimations = 0.5f;
constexpr char noPlace[] = "no place on the screen, and nothing that the player sees";

// Takes a place from the front of the words: two numbers, or the path of something visible.
std::optional<Vec2> TakePlace(Words& words) {
    if (words.empty()) return {};
    const std::optional<double> x = ReadNumber(words[0]);
    const std::optional<double> y = words.size() > 1 ? ReadNumber(words[1]) : std::nullopt;
    const Object* named = FindShown(words[0]);
    words.erase(words.begin(), words.begin() + (x && y ? 2 : 1));
    if (x && y) return Vec2{static_cast<float>(*x), static_cast<float>(*y)};
    if (!named || !named->Get<Box>()) return {};
    return named->Get<Box>()->GetScreenArea().Center();
}

std::string TouchAt(Words words, Routine (*touch)(Vec2)) {
    const std::optional<Vec2> place = TakePlace(words);
    return place && words.empty() ? Perform(touch(*place)) : noPlace;
}

std::string HoldDown(Words words) {
    const std::optional<Vec2> place = TakePlace(words);
    const std::optional<double> seconds = words.size() == 1 ? ReadSeconds(words[0]) : std::nullopt;
    if (!place) return noPlace;
    return seconds ? Perform(Hold(*place, static_cast<float>(*seconds)), *seconds + 1) : "say for how long";
}

std::string DragAcross(Words words) {
    const std::optional<Vec2> from = TakePlace(words), to = TakePlace(words);
    const std::optional<double> seconds = words.empty() ? usualDragSeconds : ReadSeconds(words[0]);
    if (!from || !to) return noPlace;
    return seconds ? Perform(Drag(*from, *to, static_cast<float>(*seconds))) : "no time: " + words[0];
}

std::string MoveFinger(Words words) {
    if (words == Words{"up"}) {
        LiftFinger();
    } else if (words == Words{"lost"}) {
        LiftFinger(TouchPhase::Lost);
    } else if (const std::optional<Vec2> place = TakePlace(words)) {
        PutFinger(*place);
    } else {
        return noPlace;
    }
    return PlayUntilHeard();
}

std::string Type(const Words& words) {
    const TextInput* input = GetFocusedInput();
    if (!input) return "no line has the keyboard: tap one first";
    for (std::size_t bytes = input->text.size(); bytes > 0; --bytes) SendTextKey(TextKey::Backspace);
    SendText(words[0]);
    SendTextKey(TextKey::Enter);
    return PlayUntilHeard();
}

std::string WritePicture(const Words& words) {
    static int series = 0;
    std::string file = words[0];
    if (const std::size_t star = file.find('*'); star != std::string::npos)
        file.replace(star, 1, fmt::format("{:03}", ++series));
    std::error_code ignored;  // if this fails, `WritePng` logs an error
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    return WritePng(TakePicture(GetScreenSize()), file) ? "" : "cannot be written";
}

const RegisteredCommand commands[] = {
    {"press \"Shop/Close\"", "taps a control by its name or path, and fails if a player could not",
     [](const Words& words) { return PressAndPlayOn(words[0]); }},
    {"tap 540 [700]", "touches a PLACE: two numbers (1080 wide, from the upper left corner), or a path",
     [](const Words& words) { return TouchAt(words, Tap); }},
    {"doubletap 540 [700]", "touches a PLACE twice",
     [](const Words& words) { return TouchAt(words, DoubleTap); }},
    {"hold PLACE 5 ...", "keeps the finger there for this many seconds", HoldDown},
    {"drag PLACE PLACE [0.3] ...",
     "drags the finger from the first PLACE to the second, in this many seconds", DragAcross},
    {"finger 540 [700]",
     "puts the finger down at a PLACE or moves it there; ends with: finger up, or finger lost if the system "
     "takes it",
     MoveFinger},
    {"type \"Ada\"", "replaces the text of the line that has the keyboard, and presses Enter", Type},
    {"key Back", "presses a key; this one is a phone's back key",
     [](const Words& words) {
         SendKey(words[0]);
         return PlayUntilHeard();
     }},
    {"open Hero [Skills]", "opens a window by its name, wherever the player is",
     [](const Words& words) {
         OpenScreen(words[0], words.size() > 1 ? words[1] : "");
         return PlayFor(secondsForAnimations);
     }},
    {"picture after.png", "saves what the player sees now; a * in the name counts up, for series",
     WritePicture},
};

std::string ListButtons() {
    std::string names;
    for (const Control& control : ListControls()) names += control.Name() + " ";
    return names;
}

// Makes a reading that is 1 or 0 for the thing that the script names.
auto Whether(std::function<bool(std::string_view path)> holds) {
    return [=](const Words& words) -> std::optional<Reading> {
        if (words.size() != 1) return {};
        return holds(words[0]);
    };
}

const RegisteredReading readings[] = {
    {"sees", "the buttons that the player sees: until sees Accept max 20", ListButtons},
    {"seen", "1 if the player sees this control: expect seen Shop/Close; also: hidden", Whether(Sees)},
    {"hidden", "", Whether(std::not_fn(Sees))},
    {"pressable", "1 if this control reacts and is not covered: until pressable Claim max 5; also: blocked",
     Whether(CanPress)},
    {"blocked", "", Whether(std::not_fn(CanPress))},
    {"text", "all text on a control: expect text Shop/Price = \"50\"",
     [](const Words& words) -> std::optional<Reading> {
         if (words.size() != 1 || !Sees(words[0])) return {};
         return ReadText(words[0]);
     }},
    {"badge", "1 if this red dot is shown: badge Hero/Skills", Whether(IsBadgeOn)},
    {"faults", "what is wrong with the layout: expect faults = \"\"",
     [] { return fmt::format("{}", fmt::join(FindLayoutFaults(), "; ")); }},
};

}  // namespace

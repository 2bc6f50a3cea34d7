#include "engine/interface/typewriter.h"

#include "engine/clock.h"

namespace {

// Returns where the letter or tag that begins here ends, or npos for a tag without an end.
std::size_t FindPieceEnd(const std::string& text, std::size_t begin) {
    if (text[begin] == '<') {
        const std::size_t close = text.find('>', begin);
        return close == std::string::npos ? close : close + 1;
    }
    std::size_t end = begin + 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;  // UTF-8
    return end;
}

}  // namespace

Routine TypeOut(Ref<Label> label, std::string text, float secondsPerLetter) {
    if (label) label->text.clear();
    double due = Now().gameTime;  // a slow frame types several letters
    for (std::size_t typed = 0; typed < text.size() && label;) {
        typed = FindPieceEnd(text, typed);
        if (typed == std::string::npos) break;
        label->text = text.substr(0, typed);
        due += secondsPerLetter;
        while (Now().gameTime < due) co_await Frames(1);
    }
}

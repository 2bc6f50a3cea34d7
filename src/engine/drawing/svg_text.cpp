#include "engine/drawing/svg_text.h"

#include <fmt/core.h>

#include <charconv>
#include <optional>
#include <string>

#include "engine/color_text.h"
#include "platform/log.h"

namespace svg {

constexpr std::string_view spaces = " \t\r\n";

bool ReadTag(std::string_view text, std::size_t& at, Tag& tag) {
    for (at = text.find('<', at); at != std::string_view::npos; at = text.find('<', at)) {
        const bool isComment = text.substr(at).starts_with("<!--");
        const std::size_t end = text.find(isComment ? "-->" : ">", at);
        if (end == std::string_view::npos) return false;
        std::string_view inside = text.substr(at + 1, end - at - 1);
        tag.begin = at;
        tag.end = at = end + 1;
        if (isComment || inside.starts_with('?') || inside.starts_with('!')) continue;
        tag.closes = inside.starts_with('/') || inside.ends_with('/');
        tag.opens = !inside.starts_with('/');
        if (!tag.opens) inside.remove_prefix(1);
        const std::size_t nameEnd = std::min(inside.find_first_of(" \t\r\n/"), inside.size());
        tag.name = inside.substr(0, nameEnd);
        tag.attributes.clear();
        for (std::size_t place = inside.find_first_not_of(spaces, nameEnd); place < inside.size();) {
            const std::size_t equals = inside.find("=\"", place);
            if (equals == std::string_view::npos) break;
            const std::size_t valueEnd = std::min(inside.find('"', equals + 2), inside.size());
            tag.attributes.push_back(
                {inside.substr(place, equals - place), inside.substr(equals + 2, valueEnd - equals - 2)});
            place = inside.find_first_not_of(spaces, std::min(valueEnd + 1, inside.size()));
        }
        return true;
    }
    return false;
}

void Numbers::SkipSpace() { text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n,"), text.size())); }

bool Numbers::IsNext() {
    SkipSpace();
    return !text.empty() && std::string_view("+-.0123456789").find(text[0]) != std::string_view::npos;
}

float Numbers::Next() {
    SkipSpace();
    if (text.starts_with('+')) text.remove_prefix(1);
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Always skip at least one character: otherwise, text that is not a number would be read for ever.
    text.remove_prefix(std::max<std::ptrdiff_t>(end - text.data(), text.empty() ? 0 : 1));
    return error == std::errc() ? number : 0;
}

Vec2 Numbers::NextPoint() {
    const float x = Next();
    return {x, Next()};
}

bool Numbers::NextFlag() {
    SkipSpace();
    const bool flag = text.starts_with('1');
    text.remove_prefix(std::min<std::size_t>(1, text.size()));
    return flag;
}

float ReadNumber(std::string_view text, float otherwise) {
    return text.empty() ? otherwise : Numbers{text}.Next();
}

Color FindColor(std::string_view text) {
    std::string whole(text);
    if (text.size() == 4) whole = {text[0], text[1], text[1], text[2], text[2], text[3], text[3]};  // "#FC0"
    if (const std::optional<Color> color = ReadColor(whole)) return *color;
    if (text == "white") return Color::Hex(0xFFFFFF);
    if (text != "black")
        LogError(fmt::format("{} has the colour \"{}\": write it like #FF8000", readNow, text));
    return Color::Hex(0);
}

Affine ReadTransform(std::string_view text) {
    Affine all;
    while (true) {
        const std::size_t open = text.find('(');
        if (open == std::string_view::npos) return all;
        std::string_view name = text.substr(0, open);
        name.remove_prefix(std::min(name.find_first_not_of(" \t\r\n,)"), name.size()));
        Numbers numbers = {text.substr(open + 1, text.find(')') - open - 1)};
        const float first = numbers.Next();
        if (name == "translate") {
            all = all * Affine::From({first, numbers.Next()}, 0, {1, 1});
        } else if (name == "scale") {
            all = all * Affine::From({}, 0, {first, numbers.IsNext() ? numbers.Next() : first});
        } else if (name == "rotate") {
            const Vec2 around = numbers.NextPoint();
            all = all * Affine::From(around, first, {1, 1}) * Affine::From(around * -1, 0, {1, 1});
        } else {
            LogError(fmt::format("{} has the transform \"{}\", which is not known", readNow, name));
        }
        text.remove_prefix(std::min(text.find(')'), text.size() - 1) + 1);
    }
}

namespace {

// A path is a series of steps, each with a letter and its numbers. After a lowercase letter, places are
// relative to the pen.
class PathReader {
public:
    PathReader(std::string_view text, Pen& pen) : numbers{text}, pen(pen) {}

    void Read() {
        for (numbers.SkipSpace(); !numbers.text.empty(); numbers.SkipSpace()) {
            if (!numbers.IsNext()) {  // if a number follows, the last letter still applies
                command = numbers.text[0];
                numbers.text.remove_prefix(1);
            }
            if (!TakeStep())
                return LogError(fmt::format("{} has a path that cannot be read at \"{}\"", readNow, command));
        }
    }

private:
    enum class Curve { None, Cubic, Quadratic };

    bool TakeStep() {
        const bool isRelative = command >= 'a';
        origin = isRelative ? pen.place : Vec2{};
        curveBefore = std::exchange(curve, Curve::None);
        switch (isRelative ? command - 'a' + 'A' : command) {
            case 'M':
                pen.MoveTo(NextPoint());
                command = isRelative ? 'l' : 'L';  // for points that follow without a letter
                return true;
            case 'L':
                pen.LineTo(NextPoint());
                return true;
            case 'H':
                pen.LineTo({origin.x + numbers.Next(), pen.place.y});
                return true;
            case 'V':
                pen.LineTo({pen.place.x, origin.y + numbers.Next()});
                return true;
            case 'C':
                DrawCubic(NextPoint());
                return true;
            case 'S':
                DrawCubic(FindSmoothPull(Curve::Cubic));
                return true;
            case 'Q':
                DrawQuadratic(NextPoint());
                return true;
            case 'T':
                DrawQuadratic(FindSmoothPull(Curve::Quadratic));
                return true;
            case 'A':
                DrawArc();
                return true;
            case 'Z':
                pen.Close();
                return !numbers.IsNext();  // a number here would be read for ever
            default:
                return false;
        }
    }

    Vec2 NextPoint() { return origin + numbers.NextPoint(); }

    // Returns the last curve's control point, mirrored at the pen, if the step before was a curve of this
    // kind. Otherwise, returns the pen's place.
    Vec2 FindSmoothPull(Curve kind) const {
        return curveBefore == kind ? pen.place * 2 - lastPull : pen.place;
    }

    void DrawCubic(Vec2 firstPull) {
        lastPull = NextPoint();
        curve = Curve::Cubic;
        pen.CurveTo(firstPull, lastPull, NextPoint());
    }

    void DrawQuadratic(Vec2 pull) {
        lastPull = pull;
        curve = Curve::Quadratic;
        const Vec2 from = pen.place, to = NextPoint();
        pen.CurveTo(from + (pull - from) * (2 / 3.0f), to + (pull - to) * (2 / 3.0f), to);
    }

    void DrawArc() {
        const Vec2 radii = numbers.NextPoint();
        const float angle = numbers.Next();
        const bool large = numbers.NextFlag(), forward = numbers.NextFlag();
        pen.ArcTo(radii, angle, large, forward, NextPoint());
    }

    Numbers numbers;
    Pen& pen;
    char command = 0;
    Vec2 origin, lastPull;
    Curve curve = Curve::None, curveBefore = Curve::None;
};

}  // namespace

void ReadPath(std::string_view text, Pen& pen) { PathReader(text, pen).Read(); }

}  // namespace svg

#include "engine/drawing/text.h"

#include <algorithm>
#include <charconv>

#include "engine/color_text.h"

namespace {

constexpr float lineDistance = 1.12f;    // relative to the text's size
constexpr float pictureAdvance = 1.12f;  // relative to the text's size
constexpr char shownBracket = '\x01';    // replaces "<" in texts without mark-up

// The pictures that <sprite=0>, <sprite=1> ... show.
constexpr std::string_view numberedPictures[] = {"icons/coin", "icons/gem", "icons/energy"};

constexpr std::pair<std::string_view, std::uint32_t> namedColors[] = {
    {"white", 0xFFFFFF},  {"black", 0x1E1A2B},  {"red", 0xF4515B},    {"green", 0x7BDB3F}, {"blue", 0x3FA9F5},
    {"yellow", 0xFFD23C}, {"orange", 0xF59E2E}, {"purple", 0x9B6BD8}, {"gray", 0x98A2D8},  {"grey", 0x98A2D8},
};

constexpr std::string_view tagNames[] = {"color", "size", "sprite", "br", "b", "i", "u", "s"};

char32_t ReadLetter(std::string_view text, std::size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    const std::size_t following = first < 0xC2   ? 0
                                  : first < 0xE0 ? 1
                                  : first < 0xF0 ? 2
                                  : first < 0xF5 ? 3
                                                 : 0;
    if (following == 0 || at + following > text.size()) return '?';
    char32_t letter = first & (0x3F >> following);
    for (std::size_t i = 0; i < following; ++i) {
        const auto next = static_cast<unsigned char>(text[at + i]);
        if ((next & 0xC0) != 0x80) return '?';
        letter = letter << 6 | (next & 0x3F);
    }
    at += following;
    return letter;
}

// <name=value>, <name> or </name>.
struct Tag {
    std::string_view name, value;
    bool closes = false;
    std::size_t length = 0;  // 0 if this "<" does not begin a tag
};

Tag ReadTag(std::string_view text) {
    Tag tag;
    const std::size_t end = text.find('>');
    std::string_view inside = text.substr(1, end == std::string_view::npos ? end : end - 1);
    tag.closes = inside.starts_with('/');
    if (tag.closes) inside.remove_prefix(1);
    tag.name = inside.substr(0, inside.find_first_of("= /"));
    const std::string_view rest = inside.substr(tag.name.size());
    // A text that was cut off may end within a tag.
    const bool isBegun = end == std::string_view::npos && rest.empty();
    const bool isKnown = std::ranges::any_of(tagNames, [&](std::string_view name) {
        return name == tag.name || (isBegun && name.starts_with(tag.name));
    });
    if (!isKnown || rest.starts_with(' ')) return tag;
    tag.length = end == std::string_view::npos ? text.size() : end + 1;
    if (!rest.empty()) tag.value = rest.substr(1);
    while (tag.value.starts_with('"')) tag.value.remove_prefix(1);
    while (tag.value.ends_with('"')) tag.value.remove_suffix(1);
    return tag;
}

Color FindColor(std::string_view value, Color otherwise) {
    for (const auto& [name, rgb] : namedColors) {
        if (value == name) return Color::Hex(rgb);
    }
    return ReadColor(value).value_or(otherwise);
}

// Reads "50", or "80%" of the size outside of the tag.
float ReadSize(std::string_view value, float outside) {
    int number = 0;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
    if (error != std::errc() || number <= 0) return outside;
    const bool isPart = end != value.data() + value.size() && *end == '%';
    return isPart ? outside * static_cast<float>(number) / 100 : static_cast<float>(number);
}

const Picture* FindPictureInText(std::string_view value) {
    std::size_t number = 0;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
    if (error != std::errc()) return value.find('/') < value.size() ? &FindPicture(value) : nullptr;
    return &FindPicture(numberedPictures[std::min(number, std::size(numberedPictures) - 1)]);
}

class TextReader {
public:
    TextReader(std::string_view text, const TextStyle& style)
        : text(text), style(style), colors(1, style.color), sizes(1, style.size) {}

    std::vector<TextLine> Read() {
        while (at < text.size()) {
            const Tag tag = text[at] == '<' ? ReadTag(text.substr(at)) : Tag();
            at += tag.length;
            if (tag.length > 0) {
                Obey(tag);
            } else if (const char32_t code = ReadLetter(text, at); code == '\n') {
                BreakLine();
            } else if (code != '\r') {
                AddLetter(FindLetter(style.font, code == shownBracket ? '<' : code));
            }
        }
        return std::move(lines);
    }

private:
    void Obey(const Tag& tag) {
        if (tag.name == "color") {
            Change(colors, tag, [&] { return FindColor(tag.value, colors.back()); });
        } else if (tag.name == "size") {
            Change(sizes, tag, [&] { return ReadSize(tag.value, sizes.back()); });
        } else if (tag.name == "br") {
            BreakLine();
        } else if (tag.name == "sprite" && !tag.closes) {
            if (const Picture* picture = FindPictureInText(tag.value)) {
                Add({nullptr, picture}, pictureAdvance);
            }
        }
    }
    template <class Value, class Read>
    static void Change(std::vector<Value>& values, const Tag& tag, Read read) {
        if (!tag.closes) {
            values.push_back(read());
        } else if (values.size() > 1) {
            values.pop_back();
        }
    }
    void BreakLine() {
        lines.emplace_back();
        last = nullptr;
    }
    void AddLetter(Letter& letter) {
        if (last) lines.back().width += GetKerning(*last, letter) * sizes.back();
        Add({&letter}, letter.advance);
        last = &letter;
    }
    void Add(TextPiece piece, float advance) {
        TextLine& line = lines.back();
        piece.x = line.width;
        piece.size = sizes.back();
        piece.color = colors.back();
        piece.textEnd = at;
        line.pieces.push_back(piece);
        line.width += advance * piece.size;
        last = nullptr;
    }

    std::string_view text;
    const TextStyle& style;
    std::vector<Color> colors;
    std::vector<float> sizes;
    std::size_t at = 0;
    std::vector<TextLine> lines = std::vector<TextLine>(1);
    const Letter* last = nullptr;
};

}  // namespace

std::vector<TextLine> LayOutText(std::string_view text, const TextStyle& style) {
    return TextReader(text, style).Read();
}

Vec2 MeasureText(std::string_view text, const TextStyle& style) {
    const std::vector<TextLine> lines = LayOutText(text, style);
    float width = 0;
    for (const TextLine& line : lines) width = std::max(width, line.width);
    return {width, static_cast<float>(lines.size()) * LineHeight(style)};
}

float LineHeight(const TextStyle& style) { return style.size * lineDistance; }

float CapitalHeight(const TextStyle& style) { return style.size * FindLetter(style.font, 'H').height; }

std::string WrapText(std::string_view text, const TextStyle& style, float width) {
    std::string wrapped;
    std::size_t copied = 0;
    const auto breakAt = [&](std::size_t spaceEnd) {
        wrapped += text.substr(copied, spaceEnd - 1 - copied);
        wrapped += '\n';
        copied = spaceEnd;
    };
    for (const TextLine& line : LayOutText(text, style)) {
        float lineBegin = 0;
        const TextPiece* space = nullptr;
        for (std::size_t i = 0; i < line.pieces.size(); ++i) {
            const TextPiece& piece = line.pieces[i];
            if (piece.letter && piece.letter->code == ' ') {
                space = &piece;
                continue;
            }
            const float end = i + 1 < line.pieces.size() ? line.pieces[i + 1].x : line.width;
            if (!space || end - lineBegin <= width) continue;
            breakAt(space->textEnd);
            lineBegin = (space + 1)->x;
            space = nullptr;
        }
    }
    wrapped += text.substr(copied);
    return wrapped;
}

std::string PlainText(std::string_view text) {
    std::string plain;
    std::size_t words = 0;   // where the latest Hebrew or Arabic words begin
    std::size_t spaces = 0;  // after them
    for (std::size_t at = 0, begin = 0; at < text.size(); begin = at) {
        const char32_t code = ReadLetter(text, at);
        const std::string_view letter = text.substr(begin, at - begin);
        if (code >= 0x590 && code < 0x900) {
            std::rotate(plain.begin() + words, plain.end() - spaces, plain.end());
            plain.insert(words, letter);
            spaces = 0;
            continue;
        }
        const bool maySeparateWords = code == ' ' && plain.size() > words;
        plain += letter;
        spaces = maySeparateWords ? spaces + 1 : 0;
        if (!maySeparateWords) words = plain.size();
    }
    std::ranges::replace(plain, '<', shownBracket);
    return plain;
}

std::string KeepShownLetters(std::string_view text) {
    std::string shown;
    for (std::size_t at = 0, begin = 0; at < text.size(); begin = at) {
        if (CanBeShown(ReadLetter(text, at))) shown += text.substr(begin, at - begin);
    }
    return shown;
}

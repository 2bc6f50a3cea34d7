#include "engine/drawing/glyphs.h"

#include <SDL2/SDL_ttf.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numeric>
#include <optional>
#include <tuple>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "engine/drawing/sharpness.h"
#include "engine/drawing/textures.h"
#include "platform/log.h"

namespace {

struct FontFile {
    const char *path, *package;
};
constexpr FontFile fontFiles[] = {
    {"/usr/share/fonts/opentype/league-spartan/LeagueSpartan-Black.otf", "fonts-league-spartan"},
    {"/usr/share/fonts/opentype/gemunu-libre/GemunuLibre-ExtraBold.otf", "fonts-gemunu-libre"},
    // For letters that the first two lack, in players' names: Greek and Cyrillic, East Asian, emoji.
    {"/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", "fonts-dejavu-core"},
    {"/usr/share/fonts/truetype/wqy/wqy-microhei.ttc", "fonts-wqy-microhei"},
    {"/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf", "fonts-symbola"},
};
constexpr int firstSubstitute = 2;

constexpr float outlineWidth = 0.095f;  // relative to the text's size
constexpr float dropHeight = 0.07f;     // relative to the text's size
constexpr int fineness = 4;             // letters are first drawn this many times larger
constexpr float largeLetter = 48;       // pixels; for larger letters, half that fineness looks the same
constexpr float smallestInMotion = 16;  // pixels
constexpr int measuringSize = 200;      // pixels
constexpr float mostEnlarged = 1.25f;   // how much larger than its copy a letter in motion may be
constexpr float largestInMotion = 256, largestAtRest = 400;  // pixels; larger ones would stall the game

struct FontFace {
    TTF_Font *measuring = nullptr, *drawing = nullptr;
    std::unordered_map<std::uint64_t, float> kernings;
    // Sizes that a text has kept for two frames in a row; then all other sizes, of this frame and the last.
    std::unordered_set<float> restingSizes;
    std::vector<float> newSizes, sizesBefore;
    std::uint64_t painting = 0;
};

// Keeps the font's file in memory: otherwise, the library would read from the disk several times for every
// letter.
FontFace OpenFace(const FontFile& file) {
    if (!TTF_WasInit()) TTF_Init();
    FontFace face;
    std::size_t length = 0;
    const void* const bytes = SDL_LoadFile(file.path, &length);
    for (TTF_Font** font : {&face.measuring, &face.drawing}) {
        if (bytes)
            *font = TTF_OpenFontRW(SDL_RWFromConstMem(bytes, static_cast<int>(length)), 1, measuringSize);
        if (*font) TTF_SetFontHinting(*font, TTF_HINTING_NONE);
    }
    if (!face.drawing)
        LogError(fmt::format("{} cannot be read: install the package {}", file.path, file.package));
    return face;
}

FontFace& GetFace(int index) {
    static auto& faces = *new std::array<std::optional<FontFace>, std::size(fontFiles)>;
    if (!faces[index]) faces[index] = OpenFace(fontFiles[index]);
    return *faces[index];
}

// Whether a text has ever had exactly this size in two frames in a row.
bool IsAtRest(FontFace& face, float size) {
    if (face.restingSizes.contains(size)) return true;
    if (face.painting != CountPaintings()) {
        face.sizesBefore = std::exchange(face.newSizes, {});
        face.painting = CountPaintings();
    }
    if (std::ranges::count(face.sizesBefore, size) > 0) return face.restingSizes.insert(size).second;
    if (std::ranges::count(face.newSizes, size) == 0) face.newSizes.push_back(size);
    return false;
}

// How much of each fine pixel is covered, 0 to 255. Fine pixels are those of letters that are drawn enlarged.
struct Coverage {
    int left = 0, top = 0;  // from the pen on the baseline, y pointing down
    int width = 0, height = 0;
    std::vector<std::uint8_t> values;
};

// Draws the letter, `outline` fine pixels thicker on each side. `corner` is the top left corner of the letter
// without that outline.
Coverage DrawLetter(TTF_Font* font, char32_t letter, SDL_Point corner, int outline) {
    if (outline != TTF_GetFontOutline(font)) TTF_SetFontOutline(font, outline);
    // The surface has one byte per pixel: its coverage.
    SDL_Surface* surface = TTF_RenderGlyph32_Shaded(font, letter, {255, 255, 255, 255}, {0, 0, 0, 255});
    if (!surface) return {};
    const auto row = [&](int y) {
        return static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
    };
    // The surface has an empty border, which differs from letter to letter. Cut it off: `corner`, from the
    // font's metrics, says where the letter begins.
    int left = surface->w, right = 0, top = surface->h, bottom = 0;
    for (int y = 0; y < surface->h; ++y) {
        int begin = 0, end = surface->w;
        if (std::accumulate(row(y), row(y) + end, std::uint8_t{0}, std::bit_or<std::uint8_t>()) == 0)
            continue;
        while (begin < left && row(y)[begin] == 0) ++begin;
        while (end > right && row(y)[end - 1] == 0) --end;
        left = std::min(left, begin), right = std::max(right, end);
        top = std::min(top, y), bottom = y + 1;
    }
    Coverage coverage = {corner.x - outline, corner.y - outline, std::max(0, right - left),
                         std::max(0, bottom - top)};
    coverage.values.reserve(static_cast<std::size_t>(coverage.width) * coverage.height);
    for (int y = top; y < bottom; ++y)
        coverage.values.insert(coverage.values.end(), row(y) + left, row(y) + right);
    SDL_FreeSurface(surface);
    return coverage;
}

// Returns everything that either image covers, with `below` moved down by `drop` fine pixels.
Coverage Join(const Coverage& above, const Coverage& below, int drop) {
    Coverage joined;
    joined.left = std::min(above.left, below.left);
    joined.top = std::min(above.top, below.top + drop);
    joined.width = std::max(above.left + above.width, below.left + below.width) - joined.left;
    joined.height = std::max(above.top + above.height, below.top + drop + below.height) - joined.top;
    joined.values.resize(static_cast<std::size_t>(joined.width) * joined.height);
    const auto add = [&](const Coverage& part, int moved) {
        for (int y = 0; y < part.height; ++y) {
            const std::uint8_t* const from = &part.values[y * part.width];
            std::uint8_t* const to =
                &joined.values[(part.top + moved + y - joined.top) * joined.width + part.left - joined.left];
            for (int x = 0, width = part.width; x < width; ++x) to[x] = std::max(to[x], from[x]);
        }
    };
    add(above, 0);
    add(below, drop);
    return joined;
}

int DivideDown(int place, int by) { return static_cast<int>(std::floor(static_cast<float>(place) / by)); }

// Takes a letter that was drawn `times` larger, and merges its rows to the height of the screen's pixels.
// Horizontally, the result has the full `fineness`, so that it serves for all shifts to the right.
Coverage MergeRows(const Coverage& fine, int times) {
    if (fine.values.empty()) return {};
    const int repeats = fineness / times, width = fine.width, top = DivideDown(fine.top, times);
    Coverage merged = {fine.left * repeats, top, width * repeats,
                       DivideDown(fine.top + fine.height - 1, times) + 1 - top};
    merged.values.resize(static_cast<std::size_t>(merged.width) * merged.height);
    std::vector<std::uint16_t> columns;
    for (int y = 0; y < merged.height; ++y) {
        columns.assign(width, 0);
        std::uint16_t* const sums = columns.data();
        const int begin = (top + y) * times - fine.top;
        for (int row = std::max(begin, 0); row < std::min(begin + times, fine.height); ++row) {
            const std::uint8_t* const from = &fine.values[row * width];
            for (int x = 0; x < width; ++x) sums[x] += from[x];
        }
        std::uint8_t* const to = &merged.values[y * merged.width];
        for (int x = 0; x < width; ++x) sums[x] = (sums[x] * repeats + fineness / 2) / fineness;
        for (int i = 0; i < repeats; ++i) {
            for (int x = 0; x < width; ++x) to[x * repeats + i] = static_cast<std::uint8_t>(sums[x]);
        }
    }
    return merged;
}

// Puts a letter with merged rows into the atlas, moved right by `shift` fine pixels.
GlyphImage AddGlyphImage(const Coverage& fine, int shift) {
    if (fine.values.empty()) return {};
    const int left = DivideDown(fine.left + shift, fineness) - 1, top = fine.top - 1;
    const int right = DivideDown(fine.left + fine.width + shift, fineness) + 2;
    Bitmap image(right - left, fine.height + 2);
    const int first = fine.left + shift - left * fineness, width = image.width;
    std::vector<std::uint8_t> row(static_cast<std::size_t>(width) * fineness);
    for (int y = 0; y < fine.height; ++y) {
        std::copy_n(&fine.values[y * fine.width], fine.width, &row[first]);
        std::uint32_t* const pixels = image.Row(y + 1);
        for (int x = 0; x < width; ++x) {
            const std::uint8_t* const parts = &row[x * fineness];
            const std::uint32_t sum = std::accumulate(parts, parts + fineness, fineness / 2);
            pixels[x] = sum / fineness * 0x01010101u;
        }
    }
    const AtlasPlace place = AddToAtlas(image, AtlasKind::Letters);
    const Bitmap& atlas = GetTexture(place.texture).image;
    const auto toUv = [&](int x, int y) -> Vec2 {
        return {static_cast<float>(x) / static_cast<float>(atlas.width),
                static_cast<float>(y) / static_cast<float>(atlas.height)};
    };
    return {place.texture,
            toUv(place.x, place.y),
            toUv(place.x + image.width, place.y + image.height),
            {{static_cast<float>(left), static_cast<float>(top)},
             {static_cast<float>(image.width), static_cast<float>(image.height)}}};
}

struct FineLetter {
    Coverage fill, ink;
};

FineLetter DrawFineLetter(TTF_Font* font, char32_t letter, float size, float outline) {
    if (!font) return {};
    const int times = size < largeLetter ? fineness : fineness / 2;
    const float fineSize = size * static_cast<float>(times);
    TTF_SetFontOutline(font, 0);
    TTF_SetFontSize(font, std::max(1, static_cast<int>(std::lround(fineSize))));
    int left = 0, height = 0;
    TTF_GlyphMetrics32(font, letter, &left, nullptr, nullptr, &height, nullptr);
    const Coverage fill = DrawLetter(font, letter, {left, -height}, 0);

    const int width = static_cast<int>(std::lround(fineSize * outlineWidth * outline));
    if (fill.values.empty() || width <= 0) return {MergeRows(fill, times), {}};
    const int drop = static_cast<int>(std::lround(fineSize * dropHeight * std::min(outline, 1.0f)));
    const Coverage ink = Join(fill, DrawLetter(font, letter, {left, -height}, width), 0);
    return {MergeRows(fill, times), MergeRows(Join(ink, ink, drop), times)};
}

// Remembers letters for one frame: the texts of a new window need the same letter with many shifts.
const FineLetter& FindFineLetter(const Letter& letter, float size, float outline) {
    static std::map<std::tuple<const Letter*, float, float>, FineLetter> drawn;
    static std::uint64_t painting = 0;
    if (std::exchange(painting, CountPaintings()) != CountPaintings()) drawn.clear();
    const auto [entry, isNew] = drawn.try_emplace({&letter, size, outline});
    if (isNew) entry->second = DrawFineLetter(GetFace(letter.face).drawing, letter.code, size, outline);
    return entry->second;
}

float MeasureWidth(TTF_Font* font, std::initializer_list<char32_t> letters) {
    std::u32string text(letters);
    std::string bytes;
    for (const char32_t letter : text) {
        if (letter < 0x80) {
            bytes += static_cast<char>(letter);
        } else if (letter < 0x800) {
            bytes += {static_cast<char>(0xC0 | letter >> 6), static_cast<char>(0x80 | (letter & 63))};
        } else if (letter < 0x10000) {
            bytes += {static_cast<char>(0xE0 | letter >> 12), static_cast<char>(0x80 | (letter >> 6 & 63)),
                      static_cast<char>(0x80 | (letter & 63))};
        }
    }
    int width = 0;
    TTF_SizeUTF8(font, bytes.c_str(), &width, nullptr);
    return static_cast<float>(width);
}

std::unordered_map<std::uint64_t, Letter>& Letters() {
    static auto& letters = *new std::unordered_map<std::uint64_t, Letter>;
    return letters;
}

SharesInSight MeasureSharesInSight() {
    SharesInSight shares;
    for (const auto& [key, letter] : Letters()) {
        for (const Letter::Copy& copy : letter.copies) {
            if (copy.lastPainting != CountPaintings()) continue;
            for (const GlyphImage& image : {copy.glyph.ink, copy.glyph.fill}) {
                const Vec2 part = image.uvMax - image.uvMin;
                shares[image.texture] += part.x * part.y;
            }
        }
    }
    return shares;
}

void Vacate(TextureId page) {
    for (auto& [key, letter] : Letters()) {
        for (Letter::Copy& copy : letter.copies) {
            for (GlyphImage* image : {&copy.glyph.ink, &copy.glyph.fill}) {
                if (image->texture == page && copy.lastPainting == CountPaintings())
                    MoveToOtherPage(AtlasKind::Letters, image->texture, image->uvMin, image->uvMax);
            }
        }
        std::erase_if(letter.copies, [&](const Letter::Copy& copy) {
            return copy.glyph.ink.texture == page || copy.glyph.fill.texture == page;
        });
    }
}

// Returns the first font that has this letter, if any.
std::optional<int> FindFace(Font font, char32_t code) {
    const auto has = [code](int face) {
        TTF_Font* const measuring = GetFace(face).measuring;
        return measuring && TTF_GlyphIsProvided32(measuring, code);
    };
    // Accents that are letters of their own stand over the letter before them only in the substitutes.
    const bool isAccent = code >= 0x300 && code < 0x370;
    if (!isAccent && has(static_cast<int>(font))) return static_cast<int>(font);
    for (int face = firstSubstitute; face < std::ssize(fontFiles); ++face) {
        if (has(face)) return face;
    }
    return {};
}

}  // namespace

bool HasFonts() {
    return std::ranges::any_of(fontFiles, [](const FontFile& file) { return access(file.path, R_OK) == 0; });
}

Letter& FindLetter(Font font, char32_t code) {
    const auto [entry, isNew] = Letters().try_emplace(static_cast<std::uint64_t>(font) << 32 | code);
    Letter& letter = entry->second;
    if (!isNew) return letter;
    letter.code = code;
    letter.face = FindFace(font, code).value_or(firstSubstitute);
    if (TTF_Font* measuring = GetFace(letter.face).measuring) {
        int advance = 0, top = 0;
        TTF_GlyphMetrics32(measuring, code, nullptr, nullptr, nullptr, &top, &advance);
        letter.advance = static_cast<float>(advance) / measuringSize;
        letter.height = static_cast<float>(top) / measuringSize;
    }
    return letter;
}

bool CanBeShown(char32_t code) {
    const bool isSkinTone = code >= 0x1F3FB && code <= 0x1F3FF;  // would be a patch beside its emoji
    return !isSkinTone && FindFace(Font::Normal, code);
}

float GetKerning(const Letter& left, const Letter& right) {
    FontFace& face = GetFace(left.face);
    if (left.face != right.face || !face.measuring) return 0;
    const std::uint64_t pair = static_cast<std::uint64_t>(left.code) << 32 | right.code;
    const auto [entry, isNew] = face.kernings.try_emplace(pair, 0.0f);
    if (isNew) {
        // Put a '|' at both ends. Letters are not kerned to it, so the two sums differ only by the kerning of
        // this pair.
        const float together = MeasureWidth(face.measuring, {'|', left.code, right.code, '|'}) +
                               MeasureWidth(face.measuring, {'|', '|'});
        const float apart = MeasureWidth(face.measuring, {'|', left.code, '|'}) +
                            MeasureWidth(face.measuring, {'|', right.code, '|'});
        entry->second = (together - apart) / measuringSize;
    }
    return entry->second;
}

float ChooseGlyphSize(Font font, float size) {
    if (size <= largestAtRest && IsAtRest(GetFace(static_cast<int>(font)), size))
        return std::max(1.0f, std::round(size * fineness)) / fineness;
    // All texts that grow or shrink share a few sizes, each twice the one before.
    return std::exp2(
        std::ceil(std::log2(std::clamp(size / mostEnlarged, smallestInMotion, largestInMotion))));
}

const Glyph& FindGlyph(Letter& letter, float size, float outline, int shift) {
    for (Letter::Copy& copy : letter.copies) {
        if (copy.size != size || copy.shift != shift || copy.outline != outline) continue;
        copy.lastPainting = CountPaintings();
        return copy.glyph;
    }
    const FineLetter& fine = FindFineLetter(letter, size, outline);
    const Glyph glyph = {.ink = AddGlyphImage(fine.ink, shift), .fill = AddGlyphImage(fine.fill, shift)};
    return letter.copies.emplace_back(size, outline, shift, glyph, CountPaintings()).glyph;
}

void KeepLetterBudget() { GiveUpPage(AtlasKind::Letters, mostLetterPages, MeasureSharesInSight, Vacate); }

#include "engine/drawing/glyphs.h"

#include <SDL2/SDL_ttf.h>
#include <fmt/core.h>

#include <algorithm>
#include <unordered_map>

#include "engine/drawing/sharpness.h"
#include "engine/drawing/textures.h"
#include "platform/log.h"

namespace {

constexpr const char* fontFiles[] = {
    "/usr/share/fonts/opentype/league-spartan/LeagueSpartan-Black.otf",
    "/usr/share/fonts/opentype/gemunu-libre/GemunuLibre-ExtraBold.otf",
    "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf",  // for letters that the others lack
};
constexpr int substituteFont = 2;

constexpr float outlineWidth = 0.095f;  // of the size
constexpr float dropHeight = 0.07f;     // of the size
constexpr int fineness = 4;             // letters are first drawn so many times larger
constexpr int measuringSize = 200;      // pixels

struct FontFace {
    TTF_Font *measuring = nullptr, *drawing = nullptr;
    SharpSizes sizes;
    std::vector<float> madeSizes;
    std::unordered_map<std::uint64_t, float> kernings;
};

TTF_Font* OpenFont(int index) {
    if (!TTF_WasInit()) TTF_Init();
    TTF_Font* font = TTF_OpenFont(fontFiles[index], measuringSize);
    if (font) {
        TTF_SetFontHinting(font, TTF_HINTING_NONE);
    } else {
        LogError(fmt::format("{}: cannot be read ({})", fontFiles[index], TTF_GetError()));
    }
    return font;
}

FontFace& GetFace(int index) {
    static auto& faces = *new std::array<FontFace, std::size(fontFiles)>;
    FontFace& face = faces[index];
    if (!face.measuring) {
        face.measuring = OpenFont(index);
        face.drawing = OpenFont(index);
    }
    return face;
}

// How much of each fine pixel is covered, 0 to 255.
struct Coverage {
    int left = 0, top = 0;  // from the pen on the base line, y pointing down
    int width = 0, height = 0;
    std::vector<std::uint8_t> values;
};

// The letter as the font draws it, `outline` fine pixels thicker on each side.
Coverage DrawLetter(TTF_Font* font, char32_t letter, int outline) {
    int minX = 0, maxX = 0, minY = 0, maxY = 0, advance = 0;
    TTF_SetFontOutline(font, 0);
    TTF_GlyphMetrics32(font, letter, &minX, &maxX, &minY, &maxY, &advance);
    TTF_SetFontOutline(font, outline);
    SDL_Surface* surface = TTF_RenderGlyph32_Blended(font, letter, {255, 255, 255, 255});
    if (!surface) return {};
    const auto alpha = [&](int x, int y) {
        return static_cast<const std::uint8_t*>(surface->pixels)[y * surface->pitch + 4 * x + 3];
    };
    // The surface has room around the letter, a different one for each. Its ink begins where the metrics say.
    int left = surface->w, right = 0, top = surface->h, bottom = 0;
    for (int y = 0; y < surface->h; ++y) {
        for (int x = 0; x < surface->w; ++x) {
            if (alpha(x, y) == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    Coverage coverage = {minX - outline, -maxY - outline, std::max(0, right - left),
                         std::max(0, bottom - top)};
    coverage.values.reserve(static_cast<std::size_t>(coverage.width) * coverage.height);
    for (int y = top; y < bottom; ++y) {
        for (int x = left; x < right; ++x) coverage.values.push_back(alpha(x, y));
    }
    SDL_FreeSurface(surface);
    return coverage;
}

// Whatever either of them covers, with `below` moved down by `drop` fine pixels.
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
            for (int x = 0; x < part.width; ++x) to[x] = std::max(to[x], from[x]);
        }
    };
    add(above, 0);
    add(below, drop);
    return joined;
}

// Puts the mean of each fine square into the atlas, moved right by `shift` fine pixels.
GlyphImage AddGlyphImage(const Coverage& fine, int shift) {
    const auto pixel = [](int place) {
        return static_cast<int>(std::floor(static_cast<float>(place) / fineness));
    };
    const int left = pixel(fine.left + shift) - 1, top = pixel(fine.top) - 1;
    const int right = pixel(fine.left + fine.width + shift) + 2, bottom = pixel(fine.top + fine.height) + 2;
    Bitmap image(right - left, bottom - top);
    for (int y = 0; y < fine.height; ++y) {
        std::uint32_t* const row = image.Row((fine.top + y - top * fineness) / fineness);
        const int first = fine.left + shift - left * fineness;
        const std::uint8_t* const values = &fine.values[y * fine.width];
        for (int x = 0; x < fine.width; ++x) row[(first + x) / fineness] += values[x];
    }
    for (std::uint32_t& sum : image.pixels) {
        sum = (sum + fineness * fineness / 2) / (fineness * fineness) * 0x01010101u;
    }
    const AtlasPlace place = AddToAtlas(image);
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

Glyph DrawGlyphImages(TTF_Font* font, char32_t letter, float size, float outline, int shift) {
    Glyph glyph;
    if (!font) return glyph;
    const float fineSize = size * fineness;
    TTF_SetFontSize(font, std::max(1, static_cast<int>(std::lround(fineSize))));
    const Coverage fill = DrawLetter(font, letter, 0);
    if (fill.values.empty()) return glyph;
    glyph.fill = AddGlyphImage(fill, shift);

    const int width = static_cast<int>(std::lround(fineSize * outlineWidth * outline));
    if (width <= 0) return glyph;
    const Coverage border = DrawLetter(font, letter, width);
    const int drop = static_cast<int>(std::lround(fineSize * dropHeight * std::min(outline, 1.0f)));
    const Coverage ink = Join(fill, border, 0);
    glyph.ink = AddGlyphImage(Join(ink, ink, drop), shift);
    return glyph;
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

}  // namespace

Letter& FindLetter(Font font, char32_t code) {
    static auto& letters = *new std::unordered_map<std::uint64_t, Letter>;
    const auto [entry, isNew] = letters.try_emplace(static_cast<std::uint64_t>(font) << 32 | code);
    Letter& letter = entry->second;
    if (!isNew) return letter;
    letter.code = code;
    letter.face = static_cast<int>(font);
    const TTF_Font* wanted = GetFace(letter.face).measuring;
    if (!wanted || !TTF_GlyphIsProvided32(const_cast<TTF_Font*>(wanted), code)) letter.face = substituteFont;
    if (TTF_Font* measuring = GetFace(letter.face).measuring) {
        int advance = 0, top = 0;
        TTF_GlyphMetrics32(measuring, code, nullptr, nullptr, nullptr, &top, &advance);
        letter.advance = static_cast<float>(advance) / measuringSize;
        letter.height = static_cast<float>(top) / measuringSize;
    }
    return letter;
}

float GetKerning(const Letter& left, const Letter& right) {
    FontFace& face = GetFace(left.face);
    if (left.face != right.face || !face.measuring) return 0;
    const std::uint64_t pair = static_cast<std::uint64_t>(left.code) << 32 | right.code;
    const auto [entry, isNew] = face.kernings.try_emplace(pair, 0.0f);
    if (isNew) {
        // Between bars, which nothing is kerned to, widths are sums of advances and kernings alone.
        const float together = MeasureWidth(face.measuring, {'|', left.code, right.code, '|'}) +
                               MeasureWidth(face.measuring, {'|', '|'});
        const float apart = MeasureWidth(face.measuring, {'|', left.code, '|'}) +
                            MeasureWidth(face.measuring, {'|', right.code, '|'});
        entry->second = (together - apart) / measuringSize;
    }
    return entry->second;
}

float ChooseGlyphSize(Font font, float size) {
    const float rounded = std::max(1.0f, std::round(size * fineness)) / fineness;
    FontFace& face = GetFace(static_cast<int>(font));
    const int choice = face.sizes.Choose(rounded);
    if (choice >= 0) return face.madeSizes[choice];
    face.sizes.AddMade(rounded);
    face.madeSizes.push_back(rounded);
    return rounded;
}

const Glyph& FindGlyph(Letter& letter, float size, float outline, int shift) {
    for (const Letter::Copy& copy : letter.copies) {
        if (copy.size == size && copy.shift == shift && copy.outline == outline) return copy.glyph;
    }
    const Glyph glyph = DrawGlyphImages(GetFace(letter.face).drawing, letter.code, size, outline, shift);
    return letter.copies.emplace_back(size, outline, shift, glyph).glyph;
}

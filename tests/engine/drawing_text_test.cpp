#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <set>

#include "engine/drawing/glyphs.h"
#include "engine/drawing/sharpness.h"
#include "engine/drawing/text.h"
#include "engine/drawing/textures.h"
#include "engine/screen.h"
#include "platform/log.h"

namespace {

// Returns what a text shows: "@" for a picture, "/" between lines.
std::string Shown(std::string_view text) {
    std::string shown;
    for (const TextLine& line : LayOutText(text, {})) {
        if (!shown.empty()) shown += '/';
        for (const TextPiece& piece : line.pieces) {
            shown += piece.picture ? '@' : static_cast<char>(piece.letter->code);
        }
    }
    return shown;
}

TEST(Text, NeverShowsItsTags) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"<color=#FF0000>red</color> text", "red text"},
        {"<color=yellow>never <size=80>closed", "never closed"},
        {"20%</color> stray</size>", "20% stray"},
        {"<sprite=0> 8.4A", "@ 8.4A"},
        {"one<br>two\nthree", "one/two/three"},
        {"<color=#FF00", ""},  // still being typed
        {"<col", ""},
        {"1 < 2 and a <b <3 >", "1 < 2 and a <b <3 >"},
        {"<unknown>", "<unknown>"},
        {"", ""},
    };
    for (const auto& [text, shown] : cases) EXPECT_EQ(Shown(text), shown) << text;
    EXPECT_EQ(Shown(PlainText("<color=red>Name</color>")), "<color=red>Name</color>");
    EXPECT_EQ(PlainText("Ada-שלום7"), "Ada-םולש7");
    EXPECT_EQ(PlainText("Ada דוד כהן 7"), "Ada ןהכ דוד 7") << "the first name is on the right";
}

TEST(Text, TakesColoursAndSizesFromNestedTags) {
    const std::vector<TextLine> lines =
        LayOutText("a<color=#102030>b<size=50>c<color=#01020380>d</color>e</size></color>f", {.size = 20});
    const auto& pieces = lines[0].pieces;
    const Color white, dark = Color::Hex(0x102030);
    const Color colors[] = {white, dark, dark, {1, 2, 3, 128}, dark, white};
    const float sizes[] = {20, 20, 50, 50, 50, 20};
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(pieces[i].color, colors[i]) << i;
        EXPECT_EQ(pieces[i].size, sizes[i]) << i;
    }
}

TEST(Text, KernsAndBreaksLinesWhereTheyFit) {
    const TextStyle style = {.size = 100};
    const auto width = [&](std::string_view text) { return MeasureText(text, style).x; };
    EXPECT_LT(width("AV"), width("A") + width("V") - 3);
    const std::string wrapped =
        WrapText("one <color=red>two three</color> four\nfive", style, width("one two three") + 1);
    EXPECT_EQ(wrapped, "one <color=red>two three</color>\nfour\nfive");
    EXPECT_EQ(WrapText("Onelongword", style, 5), "Onelongword");
}

TEST(Text, InMotionSharesAFewSizesAndAtRestHasItsOwn) {
    std::set<float> sizes;
    for (float size = 20.1f; size < 900; size *= 1.001f) {
        BeginPainting();
        sizes.insert(ChooseGlyphSize(Font{}, size));
    }
    EXPECT_EQ(sizes, (std::set<float>{32, 64, 128, 256}));
    ChooseGlyphSize(Font{}, 41.5f);
    BeginPainting();
    EXPECT_EQ(ChooseGlyphSize(Font{}, 41.5f), 41.5f);
}

TEST(Text, StaysWithinItsPagesAndKeepsWhatIsInSight) {
    Letter& letter = FindLetter(Font{}, 'W');
    for (float size = 300; size < 400; ++size) {
        BeginPainting();
        FindGlyph(letter, size, 0, 0);
        KeepLetterBudget();
        for (const Letter::Copy& copy : letter.copies)
            ASSERT_FALSE(GetTexture(copy.glyph.fill.texture).image.pixels.empty());
        ASSERT_EQ(letter.copies.back().size, size);
    }
    EXPECT_EQ(ListPages(AtlasKind::Letters).size(), mostLetterPages);
}

TEST(Text, ThatIsSeenThroughShowsNoOutlinesBehindItsLetters) {
    const auto write = [](float alpha, float angle) {
        return DrawOffScreen({300, 120}, 1, [&](DrawList& list) {
            Painter painter(list);
            painter.transform = Affine::From({20.4f, 70}, angle, {1, 1});
            painter.alpha = alpha;
            painter.Write("TO<color=red>Y<sprite=0>", {}, {.size = 60});
        });
    };
    for (const float angle : {0.0f, 8.0f}) {
        const Bitmap solid = write(1, angle), faded = write(0.5f, angle);
        int most = 0, covered = 0;
        for (std::size_t i = 0; i < solid.pixels.size(); ++i) {
            covered += solid.pixels[i] >> 24 == 255;
            for (const int channel : {0, 8, 16, 24}) {
                const auto value = [&](const Bitmap& of) {
                    return static_cast<int>(of.pixels[i] >> channel & 255);
                };
                most = std::max(most, std::abs(value(solid) - 2 * value(faded)));
            }
        }
        EXPECT_GT(covered, 5000);
        EXPECT_LE(most, angle == 0 ? 3 : 80) << "its edges are mixed twice where it is turned";
    }
}

// This happens on a card that turns over while it fades.
TEST(Text, ThatFadesMayBeTurnedEdgeOn) {
    DrawList list;
    list.Clear({540, 960});
    Painter painter(list);
    painter.alpha = 0.5f;
    for (const float width : {1e-6f, 1e-9f, 1e-12f, 1e-30f}) {
        for (const float height : {1.0f, width}) {
            painter.transform = Affine::From({540, 700}, 30, {width, height});
            painter.Write("TOY", {}, {.size = 60});
        }
    }
    for (const Quad& quad : list.quads) {
        for (const Vertex& corner : quad.corners) EXPECT_LT(std::abs(corner.position.x), 1080);
    }
}

TEST(Text, OfOtherAlphabetsAndBrokenBytesIsDrawnWithoutErrors) {
    const int errors = CountLoggedErrors();
    EXPECT_GT(MeasureText("Привет → °", {}).x, 100);
    EXPECT_EQ(Shown("Zoé"), "Zo\xE9") << "the two bytes are one letter";
    EXPECT_EQ(Shown("a\xC3"), "a?");
    EXPECT_EQ(Shown("\xFF\xE2\x28"),
              "?"
              "?(");
    EXPECT_EQ(CountLoggedErrors(), errors);
}

}  // namespace

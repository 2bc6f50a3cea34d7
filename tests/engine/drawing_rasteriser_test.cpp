#include <gtest/gtest.h>
#include <sys/resource.h>

#include "engine/drawing/painter.h"
#include "engine/drawing/rasteriser.h"
#include "engine/drawing/texture_rows.h"
#include "engine/drawing/textures.h"

namespace {

Bitmap Draw(Vec2 size, const std::function<void(Painter&)>& paint) {
    DrawList list;
    list.Clear(size);
    Painter painter(list);
    paint(painter);
    Bitmap image(static_cast<int>(size.x), static_cast<int>(size.y));
    Rasterize(list, image);
    return image;
}

TEST(Rasteriser, FillsExactlyWhatIsInsideTheClip) {
    const Bitmap image = Draw({8, 8}, [](Painter& painter) {
        painter.Fill({{0, 0}, {8, 8}}, Color::Hex(0x0000FF));
        painter.PushClip({{2, 2}, {4, 9}});
        painter.PushClip({{0, 0}, {5, 5}});
        painter.Fill({{-5, -5}, {50, 50}}, {255, 0, 0, 128});
        painter.PopClip();
        painter.PopClip();
    });
    const Color mixed = ToColor(image.Row(2)[2]), outside = {0, 0, 255, 255};
    EXPECT_NEAR(mixed.r, 128, 1);
    EXPECT_NEAR(mixed.b, 127, 1);
    EXPECT_EQ(mixed.a, 255);
    for (const auto& [x, y, inside] : {std::tuple{4, 4, true}, {1, 2, false}, {5, 2, false}, {2, 5, false}}) {
        EXPECT_EQ(ToColor(image.Row(y)[x]), inside ? mixed : outside) << x << " " << y;
    }
}

TEST(Rasteriser, LeavesOutOnlyWhatIsHidden) {
    const Color ground = Color::Hex(0x0000FF), panel = Color::Hex(0xFF0000);
    const Rect opaque = {{10, 30}, {20, 150}}, glass = {{32, 0}, {60, 200}};
    const Bitmap image = Draw({100, 200}, [&](Painter& painter) {
        painter.Fill({{0, 0}, {100, 200}}, ground);
        painter.Fill(opaque, panel);
        painter.Fill(glass, {0, 255, 0, 128});
    });
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            const Vec2 place = {static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            const int blue = opaque.Contains(place) ? 0 : glass.Contains(place) ? 127 : 255;
            ASSERT_NEAR(ToColor(image.Row(y)[x]).b, blue, 1) << x << " " << y;
        }
    }
}

TEST(Rasteriser, LeavesNoSeamsAndNoDoublePixelsBetweenNeighbours) {
    // Half transparent pieces around a point that is not on a pixel: each pixel must be touched exactly once.
    const Bitmap image = Draw({40, 40}, [](Painter& painter) {
        const Vec2 middle = {19.37f, 21.61f};
        const Vec2 around[] = {{0, 0}, {23.3f, 0}, {40, 0}, {40, 40}, {11.7f, 40}, {0, 40}, {0, 0}};
        const Picture white = WholeTexture(0);
        for (int i = 0; i + 1 < 7; ++i) {
            painter.DrawBetween(white, {middle, around[i], around[i + 1], middle}, {255, 255, 255, 100});
        }
    });
    for (const std::uint32_t pixel : image.pixels) ASSERT_EQ(ToColor(pixel).a, 100);
}

TEST(Rasteriser, StretchesGeneratedTexturesWithoutBleedingAtTheirEdges) {
    Bitmap gradient(1, 2);
    gradient.pixels = {ToPixel(Color::Hex(0xFF0000)), ToPixel(Color::Hex(0x0000FF))};
    const Picture picture = WholeTexture(AddTexture(std::move(gradient)));
    const Bitmap image =
        Draw({4, 40}, [&](Painter& painter) { painter.Draw(picture, {{0, 0}, {4, 40}}, Color()); });
    EXPECT_EQ(ToColor(image.Row(0)[3]), Color::Hex(0xFF0000));
    EXPECT_NEAR(ToColor(image.Row(20)[1]).r, 127, 8);
    EXPECT_EQ(ToColor(image.Row(39)[0]), Color::Hex(0x0000FF));
}

// Pixels that are drawn eight at a time get the same colours as single ones. Covered pixels, and those after
// the row, do not change.
TEST(Rasteriser, DrawsRowsOfAnyLengthLikeSinglePixels) {
    Bitmap texture(16, 9);
    for (std::uint32_t i = 0; i < texture.pixels.size(); ++i) texture.pixels[i] = i * 0x9E3779B1 | 0xFF000000;
    constexpr int one = 1 << 16, room = 30;
    constexpr std::uint32_t cover = 0xFF336699, white = 0xFFFFFFFF;
    const std::pair<const char*, TexturePath> kinds[] = {
        {"mixed, from near one corner to near the opposite one", {-100'000, -30'000, 50'000, 21'000}},
        {"copied, up to the last pixel of the texture", {3 * one, 8 * one, one, 0}},
        {"a single colour", {40'000, 70'000, 0, 0}}};
    for (const auto& [kind, path] : kinds) {
        for (int count = 0; count <= room; ++count) {
            std::vector<std::uint32_t> row(room);
            std::fill_n(&row[9], 12, cover);
            std::vector<std::uint32_t> expected = row;
            for (int i = 0; i < count; ++i) {
                if (row[i] != cover) expected[i] = MixTexels(texture, path.From(i).u, path.From(i).v);
            }
            DrawRow({row.data(), count, room}, texture, path, white);
            EXPECT_EQ(row, expected) << kind << ", " << count;
        }
    }
}

TEST(Rasteriser, GivesTheSamePictureForAnyNumberOfThreads) {
    const auto paint = [](Painter& painter) {
        for (int i = 0; i < 60; ++i) {
            const float place = static_cast<float>(i);
            painter.transform = Affine::From({place * 5, 150 + place}, place * 7, {0.7f, 0.9f});
            painter.Draw(FindPicture("icons/chest", 1), Color::Hex(0xFFEECC, 0.9f));
        }
        painter.transform = {};
        painter.DrawFrame(FindPicture("frames/panel"), {{20, 20}, {200, 90}}, Color::Hex(0x343B66), 40, 0.5f);
        painter.Write("Same <color=yellow>picture", {120, 70}, {}, Align::Center);
    };
    SetDrawingThreads(1);
    Draw({300, 300}, paint);  // text only gets its exact size from the second picture on
    const Bitmap alone = Draw({300, 300}, paint);
    for (const int threads : {2, 3, 8}) {
        SetDrawingThreads(threads);
        EXPECT_TRUE(Draw({300, 300}, paint).pixels == alone.pixels) << threads;
    }
}

// Fading text is drawn as a small picture in each frame. The calling thread does that alone, while the others
// sleep on.
TEST(Rasteriser, WakesNoOtherThreadForASmallPicture) {
    SetDrawingThreads(8);
    const auto countSleeps = [] {
        rusage usage;
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_nvcsw;
    };
    const auto paint = [](Painter& painter) { painter.Fill({{0, 0}, {90, 40}}, Color()); };
    Draw({90, 40}, paint);
    const long before = countSleeps();
    for (int i = 0; i < 200; ++i) Draw({90, 40}, paint);
    EXPECT_LT(countSleeps() - before, 200);
}

}  // namespace

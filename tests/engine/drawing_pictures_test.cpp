#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/art_files.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/pictures.h"
#include "engine/drawing/sharpness.h"
#include "engine/drawing/svg.h"
#include "engine/drawing/textures.h"
#include "platform/log.h"

namespace {

constexpr const char* twoGroups =
    R"svg(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 -10 100 60" width="100" height="60">
  <!-- <g id="never"> -->
  <defs><linearGradient id="fade" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="100" y2="0">
    <stop offset="0" stop-color="#FF0000"/><stop offset="1" stop-color="#0000FF"/></linearGradient></defs>
  <g id="square"><g id="inner"><rect x="20" y="0" width="10" height="10" fill="#00FF00"/></g></g>
  <g id="sky"><rect x="-50" y="-50" width="300" height="300" fill="url(#fade)"/></g>
  <g id="nothing"/>
</svg>)svg";

Color PixelAt(const Picture& picture, Vec2 unit) {
    const Bitmap& image = GetTexture(picture.texture).image;
    const Vec2 part = {(unit.x - picture.box.position.x) / picture.box.size.x,
                       (unit.y - picture.box.position.y) / picture.box.size.y};
    const Vec2 uv = {picture.uvMin.x + (picture.uvMax.x - picture.uvMin.x) * part.x,
                     picture.uvMin.y + (picture.uvMax.y - picture.uvMin.y) * part.y};
    return ToColor(image.Row(static_cast<int>(
        uv.y * static_cast<float>(image.height)))[static_cast<int>(uv.x * static_cast<float>(image.width))]);
}

TEST(Pictures, AreCutOutAtTheirPlace) {
    const Picture square = DrawSvg(twoGroups, "square", 2);
    // One free pixel around the square of 10 units.
    EXPECT_EQ(square.box, (Rect{{19.5f, -0.5f}, {11, 11}}));
    EXPECT_EQ(square.drawing, (Rect{{0, -10}, {100, 60}}));
    EXPECT_EQ(PixelAt(square, {25, 5}), (Color{0, 255, 0, 255}));
    EXPECT_EQ(PixelAt(square, {19.7f, 5}).a, 0);
}

TEST(Pictures, KeepGradientsAndEndAtTheEdgeOfTheirDrawing) {
    const Picture sky = DrawSvg(twoGroups, "sky", 1);
    EXPECT_EQ(sky.box, (Rect{{-1, -11}, {102, 62}}));
    EXPECT_GT(PixelAt(sky, {2, 0}).r, 240);
    EXPECT_GT(PixelAt(sky, {98, 0}).b, 240);
}

// Returns the area of a shape in a drawing of 100 x 100 pixels, from the sum of its alpha.
double MeasureArea(const std::string& shape) {
    const SvgDrawing drawing("<svg viewBox=\"0 0 100 100\"><g id=\"shape\" stroke=\"none\">" + shape +
                             "</g></svg>");
    Vec2 corner;
    double area = 0;
    for (const std::uint32_t pixel : drawing.Rasterize("shape", 1, corner).pixels) area += pixel >> 24;
    return area / 255;
}

TEST(Pictures, CoverExactlyWhatTheirShapesEnclose) {
    constexpr double pi = 3.14159265;
    const struct {
        std::string shape;
        double area;
    } cases[] = {
        {R"(<rect x="10.25" y="10.5" width="20" height="10"/>)", 200},
        {R"(<rect x="10" y="10" width="40" height="30" rx="10"/>)", 1200 - (4 - pi) * 100},
        {R"(<circle cx="50" cy="50" r="30"/>)", pi * 900},
        {R"(<circle cx="0" cy="50" r="30"/>)", pi * 450},  // half of it beyond the edge
        {R"svg(<g transform="translate(50 50) rotate(30) scale(2 1)"><ellipse rx="10" ry="5"/></g>)svg",
         pi * 100},
        {R"(<path d="M10 10h30v20H10z m40 40 l10 0 0 10 -10 0Z"/>)", 700},
        {R"(<path d="M10 10h30v20H10Z 5"/>)", 600},            // a misplaced number ends the path
        {R"(<path d="M20 50A30 30 0 0180 50Z"/>)", pi * 450},  // flags need no space before the next number
        {R"(<path d="M10 50Q30 10 50 50T90 50V90H10Z"/>)", 3200},
        {R"(<path d="M10 10 L60 10" fill="none" stroke="#000" stroke-width="10"/>)", 500},
        {R"(<path d="M20 20 L60 20" fill="none" stroke="#000" stroke-width="10" stroke-linecap="round"/>)",
         400 + pi * 25},
        {R"(<path d="M20 20H60V60H20Z" fill="none" stroke="#000" stroke-width="10"/>)", 1600},
        {R"(<path d="M10 10 H90" fill="none" stroke="#000" stroke-width="10" stroke-dasharray="6 14"/>)",
         240},
        {R"(<circle cx="50" cy="50" r="30" fill="none" stroke="#000" stroke-width="4"/>)", pi * 240},
    };
    for (const auto& [shape, area] : cases) EXPECT_NEAR(MeasureArea(shape), area, area * 0.005) << shape;
}

TEST(Pictures, ThatAreMissingAreLoggedOnceAndStayEmpty) {
    const int errors = CountLoggedErrors();
    EXPECT_TRUE(DrawSvg(twoGroups, "nothing", 1).IsEmpty());
    EXPECT_EQ(CountLoggedErrors(), errors);
    EXPECT_TRUE(DrawSvg(twoGroups, "inner", 1).IsEmpty());
    EXPECT_TRUE(FindPicture("icons/no such icon").IsEmpty());
    EXPECT_TRUE(FindPicture("icons/no such icon").IsEmpty());
    EXPECT_TRUE(FindPicture("no such file/coin").IsEmpty());
    EXPECT_EQ(CountLoggedErrors(), errors + 3);
}

TEST(Pictures, OfAllDrawingsCanBeFound) {
    const int errors = CountLoggedErrors();
    for (const std::string& name : ListArtFiles(".svg")) {
        if (name.find('/') != std::string::npos) continue;  // in "places/park", "park" would be a group
        EXPECT_FALSE(FindPicture(name, 0.5f).IsEmpty()) << name;
    }
    EXPECT_FALSE(FindPicture("icons/coin").IsEmpty());
    EXPECT_EQ(CountLoggedErrors(), errors);
}

TEST(SharpSizes, FollowWhatStandsStillAndLeaveMotionAlone) {
    SharpSizes sizes;
    EXPECT_EQ(sizes.Choose(1), -1);  // there is no copy yet
    sizes.AddMade(1);
    for (const float growing : {0.5f, 0.6f, 0.8f, 1.1f, 1.3f}) {
        BeginPainting();
        EXPECT_EQ(sizes.Choose(growing), 0) << growing;
    }
    EXPECT_EQ(sizes.Choose(3), -1);  // the copy would be too blurred
    BeginPainting();
    EXPECT_EQ(sizes.Choose(1.3f), -1);  // the picture has stopped growing
    sizes.AddMade(1.3f);
    EXPECT_EQ(sizes.Choose(1.3f), 1);
}

TEST(Pictures, WithoutAnEdgeStaySmall) {
    EXPECT_LT(Sharpen(FindPicture("summons/glow"), 7).scale, 2);
    // This glow surrounds a bulb, which has an edge.
    EXPECT_EQ(Sharpen(FindPicture("wheel_parts/light"), 7).scale, 7);
}

TEST(Pictures, InAWindowThatOpensAreDrawnOnceForTheirLastSize) {
    std::vector<Vec2> copies;
    for (const float zoom : {0.7f, 0.9f, 1.04f, 1.0f, 1.0f, 1.0f}) {
        DrawList list;
        list.Clear({1080, 1920});
        Painter painter(list);
        painter.transform = Affine::From({}, 0, {zoom, zoom});
        painter.passingZoom = zoom;
        painter.Draw(FindPicture("icons/gem"), {{0, 0}, {333, 333}});
        copies.push_back(list.quads.at(0).corners[0].uv);
    }
    EXPECT_EQ(std::ranges::count(copies, copies.back()), std::ssize(copies));
}

TEST(Pictures, StayWithinTheirPagesHoweverManyPassBy) {
    const Picture& coin = FindPicture("icons/coin");
    for (float pixels = 300; pixels < 440; pixels += 2) {
        for (int frame = 0; frame < 2; ++frame) {
            KeepPictureBudget();
            BeginPainting();
            Sharpen(coin, pixels / std::max(coin.box.size.x, coin.box.size.y));
            ASSERT_FALSE(GetTexture(Sharpen(coin, 1).texture).image.pixels.empty());
        }
    }
    KeepPictureBudget();
    EXPECT_EQ(ListPages(AtlasKind::SharpCopies).size(), mostPicturePages);
}

TEST(Pictures, KeepTheirPixelsWhenTheyMoveToAnotherPlace) {
    const auto readPixels = [](const Picture& copy) {
        const Bitmap& page = GetTexture(copy.texture).image;
        std::vector<std::uint32_t> pixels;
        for (int y = copy.uvMin.y * page.height; y < copy.uvMax.y * page.height; ++y) {
            for (int x = copy.uvMin.x * page.width; x < copy.uvMax.x * page.width; ++x)
                pixels.push_back(page.Row(y)[x]);
        }
        return pixels;
    };
    const Picture first = Sharpen(FindPicture("icons/gem", 0.77f), 1);
    Picture moved = first;
    MoveToOtherPage(AtlasKind::Lasting, moved.texture, moved.uvMin, moved.uvMax);
    EXPECT_NE(moved.texture, first.texture);
    ASSERT_GT(readPixels(first).size(), 1000u);
    EXPECT_EQ(readPixels(moved), readPixels(first));
}

TEST(Pictures, OfAnyLargeSizeAndOfFixedScalesDoNotPileUp) {
    const auto countPixels = [] {
        std::size_t pixels = 0;
        for (TextureId id = 0; id < CountTextures(); ++id) pixels += GetTexture(id).image.pixels.size();
        return pixels;
    };
    const std::size_t before = countPixels();
    const Rect box = FindPicture("icons/coin").box;
    const auto find = [&](float pixels) -> const Picture& {
        return FindPicture("icons/coin", pixels / box.size.x);
    };
    for (float pixels = 500; pixels < 1300; pixels += 7) {
        KeepPictureBudget();
        BeginPainting();
        Sharpen(find(pixels), 1);
    }
    EXPECT_LT(countPixels(), before + 29'000'000);

    const Picture& again = Sharpen(find(500), 1);
    EXPECT_EQ(again.box, find(500).box);
    const Bitmap& image = GetTexture(again.texture).image;
    const Vec2 middle = (again.uvMin + again.uvMax) * 0.5f;
    EXPECT_EQ(
        image.Row(static_cast<int>(middle.y * image.height))[static_cast<int>(middle.x * image.width)] >> 24,
        255u);
}

TEST(Pictures, OfPlacesThatThePlayerHasLeftAreFreedAndComeBack) {
    const auto isFree = [](TextureId texture) { return GetTexture(texture).image.pixels.empty(); };
    const Picture& sky = FindPicture("places/city/sky_1");
    const TextureId texture = Sharpen(sky, 0.5f).texture;
    BeginPainting();
    Sharpen(FindPicture("places/city/sky_2"), 0.5f);
    EXPECT_FALSE(isFree(texture));
    for (int i = 0; i < 1000; ++i) BeginPainting();
    Sharpen(FindPicture("places/city/sky_3"), 0.5f);
    EXPECT_TRUE(isFree(texture));
    EXPECT_FALSE(isFree(Sharpen(sky, 0.5f).texture));
}

}  // namespace

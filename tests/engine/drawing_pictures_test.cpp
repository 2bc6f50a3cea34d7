#include <gtest/gtest.h>

#include <filesystem>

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

TEST(Pictures, AreCutOutWhereTheyLay) {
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

TEST(Pictures, ThatAreMissingAreToldOnceAndStayEmpty) {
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
    for (const auto& entry : std::filesystem::directory_iterator("art")) {
        if (entry.path().extension() != ".svg") continue;
        EXPECT_FALSE(FindPicture(entry.path().stem().string(), 0.5f).IsEmpty()) << entry.path();
    }
    EXPECT_FALSE(FindPicture("icons/coin").IsEmpty());
    EXPECT_EQ(CountLoggedErrors(), errors);
}

TEST(SharpSizes, FollowWhatStandsStillAndLeaveMotionAlone) {
    SharpSizes sizes;
    EXPECT_EQ(sizes.Choose(1), -1);  // there is none yet
    sizes.AddMade(1);
    for (const float growing : {0.5f, 0.6f, 0.8f, 1.1f, 1.3f}) {
        BeginPainting();
        EXPECT_EQ(sizes.Choose(growing), 0) << growing;
    }
    EXPECT_EQ(sizes.Choose(3), -1);  // too blurred
    BeginPainting();
    EXPECT_EQ(sizes.Choose(1.3f), -1);  // it has come to rest
    sizes.AddMade(1.3f);
    EXPECT_EQ(sizes.Choose(1.3f), 1);
}

}  // namespace

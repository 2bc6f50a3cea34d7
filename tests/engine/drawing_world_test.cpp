#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/floating_text.h"
#include "engine/drawing/line_visual.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/sprite.h"
#include "engine/frame.h"
#include "engine/objects/scenes.h"

namespace {

class WorldDrawingTest : public testing::Test {
protected:
    void SetUp() override {
        Object& object = Create("Camera", nullptr);
        object.position = {5, 1, -10};
        camera = &object.Add<Camera>();
        camera->height = 8;
        camera->viewport = {{0, 0}, {1000, 800}};
    }
    void TearDown() override { UnloadEverything(); }

    std::vector<Quad> DrawnQuads() {
        DrawList list;
        list.Clear({1000, 1900});
        DrawWorld(list);
        return list.quads;
    }
    Camera* camera = nullptr;
};

Sprite& AddSprite(Vec3 position, int order, Color color) {
    Object& object = Create("Sprite", nullptr);
    object.position = position;
    Sprite& sprite = object.Add<Sprite>();
    sprite.picture = WholeTexture(0);
    sprite.size = {2, 1};
    sprite.order = order;
    sprite.color = color;
    return sprite;
}

TEST_F(WorldDrawingTest, ShowsWorldPlacesOnTheScreenAndFindsThemAgain) {
    EXPECT_EQ(camera->ToScreen({5, 1, 0}), (Vec2{500, 400}));
    EXPECT_EQ(camera->ToScreen({6, 2, 7}), (Vec2{600, 300}));
    EXPECT_EQ(camera->ToWorld({600, 300}), (Vec3{6, 2, 0}));
    AddSprite({6, 2, 0}, 0, {});
    const std::vector<Quad> quads = DrawnQuads();
    ASSERT_EQ(quads.size(), 1u);
    EXPECT_EQ(quads[0].corners[0].position, (Vec2{500, 250}));
    EXPECT_EQ(quads[0].corners[2].position, (Vec2{700, 350}));
}

TEST_F(WorldDrawingTest, DrawsByOrderAndThenTheNearerOneInFront) {
    const Color colors[] = {Color::Hex(1), Color::Hex(2), Color::Hex(3), Color::Hex(4)};
    AddSprite({0, 0, 0}, 1, colors[3]);
    AddSprite({0, -1, 0}, 0, colors[1]);
    AddSprite({0, -1, 0}, 0, colors[2]);
    AddSprite({0, 3, 0}, 0, colors[0]);
    AddSprite({0, 0, 0}, 9, {}).GetObject().SetActive(false);
    std::vector<Color> drawn;
    for (const Quad& quad : DrawnQuads()) drawn.push_back(quad.color);
    EXPECT_EQ(drawn, std::vector(std::begin(colors), std::end(colors)));
}

TEST_F(WorldDrawingTest, ParticlesBurstStreamPauseAndTakeTheirObjectAlong) {
    Object& object = Create("Sparks", nullptr);
    object.position = {5, 1, 0};  // in the middle, because particles outside of the view are not drawn
    ParticleSystem& sparks = object.Add<ParticleSystem>();
    sparks.picture = WholeTexture(0);
    sparks.burst = 5;
    sparks.rate = 10;
    sparks.duration = 0.5f;
    sparks.lifetime = {1, 1};
    sparks.destroysItself = true;
    sparks.Restart();
    const Ref<Object> alive = object;
    EXPECT_EQ(sparks.CountParticles(), 5u);
    for (int i = 0; i < 4; ++i) StepFrame(0.125f);
    EXPECT_EQ(sparks.CountParticles(), 10u);
    EXPECT_EQ(DrawnQuads().size(), 10u);
    sparks.Pause();
    EXPECT_FALSE(sparks.IsPlaying());
    for (int i = 0; i < 20; ++i) StepFrame(0.125f);
    EXPECT_EQ(sparks.CountParticles(), 10u);
    sparks.Play();
    for (int i = 0; i < 9; ++i) StepFrame(0.125f);
    EXPECT_FALSE(alive);
}

TEST_F(WorldDrawingTest, LinesGrowFromOneWidthToTheOther) {
    LineVisual& line = Create("Ray", nullptr).Add<LineVisual>();
    EXPECT_TRUE(DrawnQuads().empty());
    line.picture = WholeTexture(0);
    line.points = {{5, 1}, {6, 1}, {7, 1}};
    line.startWidth = 0;
    line.endWidth = 2;
    const std::vector<Quad> quads = DrawnQuads();
    ASSERT_EQ(quads.size(), 2u);
    EXPECT_EQ(quads[0].corners[0].position, (Vec2{500, 400}));
    EXPECT_EQ(quads[0].corners[1].position, (Vec2{600, 350}));
    EXPECT_EQ(quads[1].corners[1].position, (Vec2{700, 300}));
    EXPECT_EQ(quads[1].corners[0].uv.x, 0.5f);
}

TEST_F(WorldDrawingTest, DamageNumbersRiseAndGoAway) {
    ShowFloatingText("3.82A", {5, 1, 0}, "element", "critical");
    StepFrame(0.2f);
    const std::vector<Quad> before = DrawnQuads();
    ASSERT_FALSE(before.empty());
    StepFrame(0.2f);
    EXPECT_LT(DrawnQuads()[0].corners[0].position.y, before[0].corners[0].position.y);
    StepFrame(1);
    EXPECT_TRUE(DrawnQuads().empty());
}

TEST_F(WorldDrawingTest, ANumberDrawnBeforeItStartsKeepsClearOfAnOlderOne) {
    StepFrame(5);
    ShowFloatingText("8", {5, 1, 0}, "element", "default");
    StepFrame(0.02f);
    const std::size_t one = DrawnQuads().size();
    ShowFloatingText("8", {5, 1, 0}, "element", "default");
    DrawnQuads();
    StepFrame(0.2f);
    const std::vector<Quad> both = DrawnQuads();
    ASSERT_EQ(both.size(), 2 * one);
    EXPECT_GT((both[0].corners[0].position - both[one].corners[0].position).Length(), 30);
}

TEST_F(WorldDrawingTest, NumbersKeepClearOfTheButtonsAtTheEdges) {
    camera->covered = {120, 250};
    for (const float x : {0.0f, 10.0f}) ShowFloatingText("888.88A", {x, 4.5f, 0}, "element", "default");
    StepFrame(0.3f);
    const std::vector<Quad> quads = DrawnQuads();
    ASSERT_FALSE(quads.empty());
    for (const Quad& quad : quads) {
        for (const auto& corner : quad.corners) {
            EXPECT_GT(corner.position.x, 120);
            EXPECT_LT(corner.position.x, 880);
            EXPECT_GT(corner.position.y, 240);  // outlines reach beyond the letters
        }
    }
}

TEST_F(WorldDrawingTest, AHailOfNumbersStaysReadable) {
    const auto hit = [](const char* style) { ShowFloatingText("888.88A", {5, 1, 0}, "element", style); };
    const auto countQuads = [&] {
        StepFrame(0.02f);
        return DrawnQuads().size();
    };
    hit("default");
    const std::size_t one = countQuads();
    hit("default");
    EXPECT_EQ(countQuads(), 2 * one) << "the second number finds room";
    for (int i = 0; i < 20; ++i) hit("default");
    EXPECT_LE(countQuads(), 3 * one) << "one number in each row: the others have given way";

    StepFrame(1);
    hit("critical");
    const std::size_t critical = countQuads();
    for (int i = 0; i < 20; ++i) hit("default");
    EXPECT_EQ(countQuads(), critical + one) << "the number of a critical hit gives way to no plain one";
}

}  // namespace

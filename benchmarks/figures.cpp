#include "bench.h"
#include "engine/content/content.h"
#include "engine/figures/figure.h"
#include "engine/figures/world_figure.h"
#include "records/visuals/skins.h"
#include "visuals/enemy_skin_setup_executor.h"
#include "visuals/figure_templates.h"

// Compares crowds of figures with simple loops that do without skins, blending and aiming.

namespace {

constexpr float frame = 1 / 60.f;  // seconds

// The least work for a skeleton: find each bone's angle between two keys, and attach the bone to its parent.
struct PlainFigure {
    std::vector<Affine> world = std::vector<Affine>(30);
    std::vector<float> from = std::vector<float>(30, 10), to = std::vector<float>(30, 20);
    float time = 0;

    void Step() {
        time += frame;
        const float part = time - std::floor(time);
        for (int i = 0; i < 30; ++i) {
            const float angle = from[i] + (to[i] - from[i]) * part;
            const Affine own = Affine::From({0, 0.2f}, angle, {1, 1});
            world[i] = i == 0 ? own : world[i - 1] * own;
        }
    }
};

const Benchmark figures([] {
    LoadContent("content");
    const FigureModel& soldier = FindFigureModel("soldier");
    std::vector<Figure> soldiers;
    for (int i = 0; i < 200; ++i) {
        soldiers.emplace_back(soldier);
        soldiers.back().tracks.Set(0, "ANIM_Medium_Run", Play::Looped)->trackTime =
            static_cast<float>(i) * 0.01f;
    }
    std::vector<PlainFigure> plain(200);
    Compare({.name = "200 soldiers run, against plain poses of 30 bones",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours =
                 [&] {
                     for (Figure& figure : soldiers) {
                         figure.Advance(frame);
                         figure.ApplyPose();
                     }
                 },
             .baseline =
                 [&] {
                     for (PlainFigure& figure : plain) figure.Step();
                 }});
});

const Benchmark crowd([] {
    LoadContent("content");
    const auto skins = AllAssets<ModularZombieSkinSO>();
    Object& place = Create("Crowd", nullptr);
    std::vector<Figure*> zombies;
    for (int i = 0; i < 60; ++i) {
        ModularZombieSkinSO& skin = *skins[i % skins.size()];
        Object& zombie = AddZombieFigure(place, skin.figure);
        zombies.push_back(&zombie.Get<WorldFigure>()->figure);
        zombie.Get<EnemySkinSetupExecutor>()->Dress(skin, {});
        zombies.back()->tracks.Set(0, "ANIM_Z_Walk_1", Play::Looped)->trackTime =
            static_cast<float>(i) * 0.05f;
    }
    DrawList list;
    const Picture& piece = FindPicture("zombie/head", 1);
    Compare({.name = "60 dressed zombies walk and are drawn, against 60 x 20 turned pictures",
             .goal = Comparison::Goal::TimesTheCost,
             .wanted = 3,
             .ours =
                 [&] {
                     list.Clear({1080, 1920});
                     Painter painter(list);
                     for (std::size_t i = 0; i < zombies.size(); ++i) {
                         painter.transform = {100, 0, 0, -100, static_cast<float>(i * 17), 900};
                         zombies[i]->Advance(frame);
                         zombies[i]->ApplyPose();
                         zombies[i]->Draw(painter);
                     }
                 },
             .baseline =
                 [&] {
                     list.Clear({1080, 1920});
                     Painter painter(list);
                     for (int i = 0; i < 60 * 20; ++i) {
                         painter.transform =
                             Affine::From({static_cast<float>(i), 900}, static_cast<float>(i), {1, 1});
                         painter.Draw(piece);
                     }
                 }});
    Destroy(place);
});

}  // namespace

#include "onboarding/story/prologue/prologue_stage.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/canvas.h"
#include "engine/interface/theme.h"
#include "engine/random.h"
#include "onboarding/story/story_props.h"
#include "records/battle/environments.h"
#include "records/visuals/skins.h"
#include "skills/skill_effects.h"
#include "visuals/character_default_skin_setter.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr float roadShare = 0.56f;  // part of the screen's height above the middle of the road
constexpr float rubbleHeight = -3.3f, rubbleLength = 20, kerbTop = -2.2f;
constexpr Color belowRubble = Color::Hex(0x1B1436), aboveSky = Color::Hex(0x120C2E);
constexpr int skyOrder = draw_order::sky + 1;

struct CampPiece {
    const char* picture;
    float x;
    float size = 1;
};
constexpr float campHeight = 1.5f;
constexpr CampPiece camp[] = {
    {"ward", -3},  {"supplies", 1}, {"tent", 5},      {"flag", 8.5f},   {"tent", 12},      {"radar", 17},
    {"fence", 21}, {"tower", 24},   {"supplies", 27}, {"tent", 32},     {"ward", 37},      {"flag", 40.5f},
    {"tent", 44},  {"fence", 49},   {"radar", 52},    {"supplies", 56}, {"tent", 61},      {"flag", 65},
    {"fence", 68}, {"fence", 72},   {"sandbags", 70}, {"tower", 75},    {"gate", 80, 1.2f}};
constexpr float troopers[] = {2.5f, 9, 10.3f, 20, 29, 41, 42.3f, 48, 58, 66, 67.3f, 73, 79, 81};

const SkillEffect farBlast = {"bomber/blast", 6, 0.45f, draw_order::sky + 15, nullptr, 0, 0.1f};
const NamedAsset<ModularSkinSO> uniform("rook");
const NamedAsset<WeaponDrawingSO> rifle("rifle");

// The sky and the rubble reach beyond the edges of any screen.
class BurningSky : public Visual {
    void Start() override { StartRoutine(ShellTown()); }

    // Shows distant explosions between the houses.
    static Routine ShellTown() {
        while (true) {
            co_await Seconds(RandomFloat(0.4f, 1.3f));
            ShowEffect(farBlast, {RandomFloat(-7, 7), RandomFloat(3, 5.5f)});
        }
    }

    void Draw(Painter& painter) override {
        painter.Fill({{-30, 12}, {60, 20}}, aboveSky);
        painter.transform = painter.transform * Affine::From({0, 1.5f}, 0, {0.3f, -0.01f});
        painter.Draw(FindPicture("prologue/sky", 0.25f));
    }
};

// The rubble is nearer than the street, so it passes faster.
class Rubble : public Visual {
public:
    void Update() override {
        way = std::fmod(way + 1.3f * GetFightPace().currentMapSpeed * Now().frameSeconds, rubbleLength);
    }
    void Draw(Painter& painter) override {
        const Affine world = painter.transform;
        for (const float x : {-0.5f, 0.5f, 1.5f}) {  // the widest screen is longer than the picture
            painter.transform =
                world * Affine::From({x * rubbleLength - way, rubbleHeight}, 0, {0.01001f, -0.01f});
            painter.Draw(FindPicture("prologue/rubble"));
        }
        painter.transform = world;
        painter.Fill({{-30, rubbleHeight - 24}, {60, 20}}, belowRubble);
        // Skills darken only what is behind the rubble, so the rubble has to be darkened here.
        painter.Fill({{-30, kerbTop - 24}, {60, 24}}, theme::curtain.WithAlpha(DarkOverlay::GetDeepest()));
    }

private:
    float way = 0;
};

void FurnishSky(Object& stage) {
    stage.Add<BurningSky>().order = skyOrder;
    AddScenery(stage, "prologue/moon", {3.4f, 9.6f}, skyOrder + 1, 1.25f);
    for (const float x : {-4.5f, 0.5f, 5.5f}) {
        Object& light = AddScenery(stage, "prologue/searchlight", {x, 2}, skyOrder + 2).GetObject();
        light.angle = x < 0 ? -26 : 22;
        tween::Rotate(light, -light.angle * 0.8f, 4 + x / 4).SetEase(Ease::InOutSine).Yoyo();
    }
    for (const Vec3 place : {Vec3{-4, 11.5f}, Vec3{5.5f, 8.3f}, Vec3{0.5f, 12.8f}, Vec3{13, 10.5f}}) {
        Scenery& smoke = AddScenery(stage, "prologue/smoke", place, skyOrder + 3, 1.3f);
        tween::MoveLocalX(smoke.GetObject(), place.x - 14, 70).SetEase(Ease::Linear).Yoyo();
    }
    Object& squadron = Create("Bombers", &stage);
    for (const Vec3 place :
         {Vec3{0, 10}, Vec3{-1.6f, 10.8f}, Vec3{-1.9f, 9.3f}, Vec3{-3.3f, 11.5f}, Vec3{-3.8f, 8.7f}}) {
        AddScenery(squadron, "prologue/bomber", place, skyOrder + 4, 0.7f);
    }
    squadron.position.x = -fightEdge - FindExtraSight();
    tween::MoveLocalX(squadron, 2 * fightEdge, 16).SetEase(Ease::Linear).Loop();
}

void FurnishEmbers(Object& object) {
    auto& embers = object.Add<ParticleSystem>();
    embers.picture = FindPicture("effects/ember");
    embers.order = draw_order::front + 2;
    embers.loops = true;
    embers.rate = 12;
    embers.area = {2 * fightEdge, 8};
    embers.lifetime = {2, 4};
    embers.size = {0.6f, 1.5f};
    embers.direction = 115;
    embers.spread = 40;
}

void AddTrooper(Object& base, float x) {
    CharacterDefaultSkinSetter& trooper = AddShownSoldier(base);
    trooper.GetObject().position = {x, campHeight - 0.3f};
    trooper.GetObject().scale = {0.75f, 0.75f};
    trooper.modularSkinSO = uniform;
    trooper.SetCharacter("Medium");
    trooper.Hold(*rifle);
    trooper.GetAnimation().ShowOff(RandomInt(0, 2));
}

}  // namespace

float GetStageShift() { return GetScreenSize().y * roadShare - roadLine; }

void FillScreenWithFight() {
    Camera& camera = *Find<Camera>();
    const Vec2 screen = GetScreenSize();
    camera.viewport = {{0, 0}, screen};
    camera.height = FightLength(screen.y);
    camera.GetObject().position = FightPlace(540, screen.y / 2 - GetStageShift());
}

void BuildPrologueStage(Object& parent) {
    Create("Stage", &parent, [](Object& stage) {
        FurnishSky(stage);
        stage.Add<Rubble>().order = draw_order::front + 1;
        Create(FurnishEmbers, {2, -4}, &stage);
    });
}

Object& CreateSoldierBase() {
    Object& base = Create("Camp", nullptr);
    for (const CampPiece& piece : camp) {
        AddScenery(base, std::string("prologue/") + piece.picture, {piece.x, campHeight},
                   draw_order::roadside + 1, piece.size * 1.15f);
    }
    for (const float x : troopers) AddTrooper(base, x);
    return base;
}

void SendHelicopters(Component& owner) {
    for (const Vec3 start : {Vec3{-6, 7.2f}, Vec3{-13, 9.6f}, Vec3{-21, 6.4f}}) {
        AddProp(owner, escortHelicopter, start).Leave({start.x + 36, start.y + 1}, 9, Ease::InSine);
    }
}

void SendTank(Component& owner) {
    constexpr float lane = -1.3f;
    AddProp(owner, escortTank, {-fightEdge - 2, lane}).Leave({fightEdge + 4, lane}, 4.5f, Ease::Linear);
}

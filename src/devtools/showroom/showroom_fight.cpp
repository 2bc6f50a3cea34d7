// The fight above the showroom's main screen: a soldier who never tires, and zombies who always come again.

#include "devtools/showroom/showroom_fight.h"

#include <fmt/format.h>

#include "engine/clock.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/floating_text.h"
#include "engine/drawing/sprite.h"
#include "engine/figures/world_figure.h"
#include "engine/interface/canvas.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/character_default_skin_setter.h"
#include "visuals/enemy_animation_executor.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"

namespace {

constexpr float pixelsPerUnit = 96;
constexpr float shotPause = 0.45f;    // seconds
constexpr float walkingSpeed = 1.1f;  // world units a second
constexpr int hitsToFall = 4;

// Where a point of the picture lies in the world, whose middle is the middle of the fight.
Vec3 FromPicture(float x, float y) { return {(x - 540) / pixelsPerUnit, (400 - y) / pixelsPerUnit, 0}; }

struct Place {
    const char* skin;
    float x, y;  // where its feet stop, as in the picture
};
const Place places[] = {{"shambler_1", 660, 574}, {"shambler_2", 800, 566}, {"shambler_5", 940, 560},
                        {"gremlin_1", 730, 690},  {"shambler_7", 890, 700}, {"toxic_1", 1010, 696}};

class Fight : public Component {
public:
    void Wake() override {
        BuildPlace();
        BuildSoldier();
        BuildFriends();
        for (const Place& place : places) AddFoe(place);
        StartRoutine(Shoot());
    }

    void Update() override {
        camera->viewport = {{0, 0}, {GetScreenSize().x, showroomFightHeight}};
        for (Foe& foe : foes) {
            if (foe.hits >= hitsToFall || foe.object->position.x <= foe.stop.x) continue;
            foe.object->position.x -= walkingSpeed * Now().frameSeconds;
            if (foe.object->position.x <= foe.stop.x) foe.moves->Idle(Force::Yes);
        }
    }

private:
    struct Foe {
        Object* object;
        EnemyAnimationExecutor* moves;
        WorldFigure* body;
        Vec3 stop;
        int hits = 0;
    };

    void BuildPlace() {
        camera = &Create("Camera", &GetObject()).Add<Camera>();
        camera->height = showroomFightHeight / pixelsPerUnit;
        int order = -100;
        for (const char* layer : {"sky", "far", "mid", "near", "ground"}) {
            const float width = 1080 / pixelsPerUnit;
            for (int copy = -1; copy <= 1; ++copy) {
                Object& piece = Create(layer, &GetObject());
                piece.position = {width * static_cast<float>(copy), 400 / pixelsPerUnit, 0};
                Sprite& sprite = piece.Add<Sprite>(fmt::format("city/{}", layer), Vec2{width, 0});
                sprite.anchor = {0.5f, 0};
                sprite.order = order;
            }
            ++order;
        }
    }

    void BuildSoldier() {
        Object& place = Create("Soldier", &GetObject());
        place.position = FromPicture(238, 632);
        CharacterDefaultSkinSetter& shown = AddShownSoldier(place);
        shown.modularSkinSO = FindAsset<ModularSkinSO>("rook");
        shown.SetCharacter("Medium");
        shown.Hold(*FindAsset<WeaponDrawingSO>("rifle"));
        soldier = &shown.GetAnimation();
        muzzle = shown.muzzle;
    }

    void BuildFriends() {
        const Place friendPlaces[] = {{"robot", 82, 566}, {"dog", 106, 702}, {"parrot", 386, 696}};
        for (const Place& place : friendPlaces) {
            Object& object = Create(place.skin, &GetObject());
            object.position = FromPicture(place.x, place.y);
            Object& figure = AddCompanionFigure(object, place.skin);
            figure.Get<WorldFigure>()->figure.tracks.Set(0, "Shoot", Play::Looped);
        }
    }

    void AddFoe(const Place& place) {
        auto* skin = FindAsset<ModularZombieSkinSO>(place.skin);
        if (!skin) return;
        Foe foe;
        foe.object = &Create(place.skin, &GetObject());
        foe.stop = FromPicture(place.x, place.y);
        foe.object->position = foe.stop + Vec3{RandomFloat(0, 1.5f), 0, 0};
        Object& figure = AddZombieFigure(*foe.object, skin->figure);
        foe.body = figure.Get<WorldFigure>();
        foe.moves = figure.Get<EnemyAnimationExecutor>();
        foe.moves->SetSkeleton(foe.body->figure, skin, FindAsset<ModularZombieAnimationSO>("shambler"), {},
                               FollowGameSpeed::No);
        foe.moves->Run(Force::Yes);
        foes.push_back(foe);
    }

    Routine Shoot() {
        while (true) {
            co_await Seconds(shotPause);
            Foe* target = nullptr;
            for (Foe& foe : foes) {
                if (foe.hits < hitsToFall &&
                    (!target || foe.object->position.x < target->object->position.x)) {
                    target = &foe;
                }
            }
            if (!target) continue;
            soldier->Shoot(shotPause);
            Flash();
            Hit(*target);
        }
    }

    void Flash() {
        if (!muzzle) return;
        Object& flash = Create("Flash", nullptr);
        flash.position = muzzle->GetWorldPosition();
        flash.Add<Sprite>("effects/flash", Vec2{0.9f, 0}).order = 50;
        DestroyAfter(flash, 0.06f);
    }

    void Hit(Foe& foe) {
        const bool critical = RandomInt(0, 5) == 0;
        const Vec3 head = foe.object->GetWorldPosition() + Vec3{RandomFloat(-0.4f, 0.2f), 3, 0};
        ShowFloatingText(critical ? "3.82A" : "1.25A", head, "element", critical ? "critical" : "default");
        foe.body->figure.Flash(0.8f, 0.15f);
        if (++foe.hits < hitsToFall) return;
        foe.moves->Death();
        StartRoutine(ComeAgain(foe));
    }

    Routine ComeAgain(Foe& foe) {
        co_await Seconds(1.6f);
        foe.object->position = foe.stop;
        foe.object->position.x = FromPicture(GetScreenSize().x, 0).x + RandomFloat(1, 3);
        foe.hits = 0;
        foe.moves->Run(Force::Yes);
    }

    Camera* camera = nullptr;
    PlayerAnimationExecutor* soldier = nullptr;
    Ref<Object> muzzle;
    std::vector<Foe> foes;
};

}  // namespace

void CreateShowroomFight() {
    Create("Fight", nullptr, [](Object& object) { object.Add<Fight>(); });
}

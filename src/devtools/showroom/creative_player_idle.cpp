// A soldier for pictures and films: he stands still while buttons change his weapon and his helmet.

#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "visuals/force.h"
#include "visuals/player_animation_executor.h"
#include "visuals/player_weapon_dynamic_stabilization.h"

namespace {

constexpr float viewHeight = 6;  // world units
constexpr Vec3 soldierPlace = {0, -1, 0};
constexpr const char* weapons[] = {"rifle", "minigun", "shotgun"};
constexpr const char* helmet = "steel";

class CreativePlayerIdle : public Component {
public:
    void Wake() override {
        stage = Create("Stage", nullptr, [](Object& object) { object.Add<Camera>().height = viewHeight; });
        figure = &AddSoldierFigure(*stage);
        figure->position = soldierPlace;
        playerAnimationExecutor = figure->Get<PlayerAnimationExecutor>();
        playerAnimationExecutor->SetSkeleton(
            figure->Get<WorldFigure>()->figure, FindAsset<ModularSkinSO>("rook"),
            FindAsset<ModularCharacterAnimationSO>("soldier"), FollowGameSpeed::No);
        playerAnimationExecutor->ResetTo("Medium", "Off");
        playerAnimationExecutor->Idle(Force::Yes);
        EquipWeapon(weapons[0]);

        Arrange& row = AddRow(*this, {Middle(1040), Bottom(60, 110)}, 12);
        for (const char* weapon : weapons) {
            AddChoice(row, weapon).OnClick.Add(*this, [this, weapon] { EquipWeapon(weapon); });
        }
        AddChoice(row, "helmet").OnClick.Add(*this, [this] { EquipHelmet(); });
    }
    void Destroyed() override {
        if (stage) Destroy(*stage);
    }

private:
    static Button& AddChoice(Arrange& row, const char* name) {
        Button& button = AddButton(row, name, At(0, 0, 250, 110), theme::selected);
        AddCaption(button, name);
        return button;
    }

    void EquipWeapon(const char* name) {
        Object& hands = *figure->FindChild("Weapon");
        DestroyChildren(hands);
        const WeaponPoints points = FurnishWeapon(Create(name, &hands), *FindAsset<WeaponDrawingSO>(name));
        figure->Get<PlayerWeaponDynamicStabilization>()->SetCurrentWeapon(&points.supportHand, nullptr);
    }
    void EquipHelmet() {
        Object& head = *figure->FindChild("Helmet");
        DestroyChildren(head);
        FurnishHelmet(Create(helmet, &head), *FindAsset<HelmetDrawingSO>(helmet));
        playerAnimationExecutor->ResetTo("Medium", "On");
    }

    Ref<Object> stage;
    Object* figure = nullptr;
    PlayerAnimationExecutor* playerAnimationExecutor = nullptr;
};

const RegisteredScreen page("Showroom soldier", [](Object& screen) { screen.Add<CreativePlayerIdle>(); });

const RegisteredScene scene("CreativePlayerIdle", [] { CreateScreen("Showroom soldier"); });

}  // namespace

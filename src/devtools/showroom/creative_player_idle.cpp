// A soldier for pictures and films. He stands still, and buttons give him other weapons and a helmet.

#include "devtools/showroom/choice_button.h"
#include "engine/content/content.h"
#include "engine/drawing/camera.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/characters/characters.h"
#include "visuals/character_default_skin_setter.h"

namespace {

constexpr float viewHeight = 6;  // world units
constexpr Vec2 choiceSize = {250, 110};
constexpr Vec3 soldierPlace = {0, -1, 0};
constexpr const char* weapons[] = {"rifle", "minigun", "shotgun"};
constexpr const char* helmet = "steel";

class CreativePlayerIdle : public Component {
public:
    void Wake() override {
        stage = Create("Stage", nullptr, [](Object& object) { object.Add<Camera>().height = viewHeight; });
        soldier = &AddShownSoldier(*stage);
        soldier->GetObject().position = soldierPlace;
        soldier->SetCharacter("Medium", FindAsset<CharacterUnitSO>("rook"));
        EquipWeapon(weapons[0]);

        Arrange& row = AddRow(*this, {Middle(1040), Bottom(60, 110)}, 12);
        for (const char* weapon : weapons) {
            AddChoiceButton(row, weapon, choiceSize).OnClick.Add(*this, [this, weapon] {
                EquipWeapon(weapon);
            });
        }
        AddChoiceButton(row, "helmet", choiceSize).OnClick.Add(*this, [this] { EquipHelmet(); });
    }
    void Destroyed() override {
        if (stage) Destroy(*stage);
    }

private:
    void EquipWeapon(const char* name) { soldier->Hold(*FindAsset<WeaponDrawingSO>(name)); }
    void EquipHelmet() { soldier->Wear(*FindAsset<HelmetDrawingSO>(helmet)); }

    Ref<Object> stage;
    CharacterDefaultSkinSetter* soldier = nullptr;
};

const RegisteredScreen page("Showroom soldier", [](Object& screen) { screen.Add<CreativePlayerIdle>(); });

const RegisteredScene scene("CreativePlayerIdle", [] { CreateScreen("Showroom soldier"); });

}  // namespace

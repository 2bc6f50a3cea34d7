// Every hero with every class of weapon and with helmets, both as menus show him and as he looks in the
// world. Shows whether the hands are on the guns, and whether hair sticks out of a helmet.

#include <map>

#include "devtools/showroom/choice_button.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/battle/weapons.h"
#include "records/characters/characters.h"
#include "records/characters/gear.h"
#include "records/visuals/figure_animations.h"
#include "visuals/character_default_skin_setter.h"
#include "visuals/player_ui_avatar.h"

namespace {

constexpr int columns = 4, rows = 6;  // a class of weapon in each column, a hero in each row
constexpr Vec2 cell = {270, 296};
constexpr float heroHeight = 240;              // in screen units
constexpr float unitSize = heroHeight / 2.9f;  // screen units per world unit
constexpr Vec2 feet = {100, cell.y - 14};
constexpr const char* weaponClasses[columns] = {"Light", "Medium", "Heavy", "Shoulder"};
constexpr Color ground = Color::Hex(0x8B7FA3);

class HeroSheet : public Component {
public:
    void Wake() override {
        for (const GearSO* gear : AllAssets<GearSO>()) {
            if (const WeaponSO* weapon = gear->GetWeapon())
                weapons[weapon->weaponAnimationSO->animationType].push_back(gear);
            if (gear->helmet) helmets.push_back(gear);
        }
        menu = &AddBox(*this, Fill()).GetObject();
        Arrange& row = AddRow(*this, {Middle(1040), Bottom(20, 100)}, 12);
        AddChoice(row, "Next", [this] { ++page; });
        AddChoice(row, "Menu or world", [this] { showsWorld = !showsWorld; });
        Show();
    }
    void Destroyed() override {
        if (world) Destroy(*world);
    }

private:
    void AddChoice(Arrange& row, const char* name, const std::function<void()>& choose) {
        AddChoiceButton(row, name, {400, 100}).OnClick.Add(*this, [this, choose] {
            choose();
            Show();
        });
    }

    void Show() {
        DestroyChildren(*menu);
        if (world) Destroy(*world);
        world =
            Create("Sheet", nullptr, [](Object& object) { object.Add<Camera>().height = 1920 / unitSize; });
        auto& backdrop = Create("Ground", world.Get()).Add<Sprite>(frames::flat, Vec2{60, 60});
        backdrop.color = ground;
        backdrop.order = -1;
        const std::vector<CharacterUnitSO*> heroes = AllAssets<CharacterUnitSO>();
        for (int i = 0; i < columns * rows; ++i) {
            const int column = i % columns, row = i / columns, line = page * rows + row;
            const auto& ofClass = weapons[weaponClasses[column]];
            // Shift the helmets by one each time all heroes have been shown.
            const std::size_t helmet = page * columns * rows + i + line / heroes.size();
            AddHero(*heroes[line % heroes.size()], *ofClass[line % ofClass.size()],
                    *helmets[helmet % helmets.size()],
                    Vec2{cell.x * static_cast<float>(column), cell.y * static_cast<float>(row)} + feet);
        }
    }

    void AddHero(const CharacterUnitSO& hero, const GearSO& weapon, const GearSO& helmet, Vec2 place) {
        if (!showsWorld) {
            const Place box =
                At(place.x - heroHeight / 2, place.y - heroHeight * 0.965f, heroHeight, heroHeight);
            return AddHeroPicture(*menu, box).Show(hero, &weapon, &helmet);
        }
        CharacterDefaultSkinSetter& soldier = AddShownSoldier(*world);
        soldier.GetObject().position = world->Get<Camera>()->ToWorld(place);
        soldier.SetCharacter(weapon.GetWeapon()->weaponAnimationSO->animationType, &hero);
        soldier.Hold(*weapon.GetWeapon()->drawing);
        soldier.Wear(*helmet.helmet);
    }

    std::map<std::string, std::vector<const GearSO*>> weapons;  // by class
    std::vector<const GearSO*> helmets;
    Object* menu = nullptr;
    Ref<Object> world;
    int page = 0;
    bool showsWorld = false;
};

const RegisteredScreen sheet("Showroom heroes", [](Object& screen) { screen.Add<HeroSheet>(); });

const RegisteredScene scene("HeroSheet", [] { CreateScreen("Showroom heroes"); });

}  // namespace

// The parade: every soldier, zombie and boss. The buttons choose what they all do.

#include <algorithm>

#include "engine/clock.h"
#include "engine/content/content.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/scenes.h"
#include "records/battle/enemies.h"
#include "records/visuals/figure_animations.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/pieces.h"

namespace {

constexpr int columns = 3;
constexpr float cellHeight = 350;
constexpr Color dusk = Color::Hex(0x8F86B6);
constexpr float pause = 2;  // seconds after which a motion that does not loop is played again

using Zombie = ModularZombieAnimationSO;

struct Act {
    const char *name, *soldier;
    std::vector<std::string> Zombie::* zombie;  // if null, `zombieName` is used
    const char* zombieName;
    Play play;
    bool hasKick = false;  // soldiers start this motion without blending, as in a fight
};
const Act acts[] = {{"Idle", "ANIM_Medium_Idle", &Zombie::idleAnimationList, "", Play::Looped},
                    {"Run", "ANIM_Medium_Run", &Zombie::walkAnimationList, "", Play::Looped},
                    {"Shoot", "ANIM_Medium_Shoot", &Zombie::attackAnimationList, "", Play::Once, true},
                    {"Stumble", "ANIM_ShowOff2_Entry", nullptr, "ANIM_Z_StumblingEvent", Play::Once},
                    {"Show off", "ANIM_ShowOff_Entry", nullptr, "ANIM_Z_ShowOff", Play::Once},
                    {"Die", "ANIM_Death", &Zombie::deathAnimationList, "", Play::Once}};

class ParadePage : public Component {
public:
    void Wake() override {
        FullScreenParts screen = AddFullScreen(*this, "Parade");
        screen.close.OnClick.Add(*this, [this] { Destroy(GetObject()); });

        Arrange& buttons = AddRow(screen.room, {Stretch(16, 16), Bottom(16, 92)}, 10);
        for (const Act& shown : acts) {
            Button& button = AddButton(buttons, shown.name, At(0, 0, 164, 92), theme::selected);
            AddCaption(button, shown.name, Fill(10), {28, theme::text});
            button.OnClick.Add(*this, [this, &shown] { Show(shown); });
        }

        AddPlain(screen.room, {Stretch(), Stretch(0, 124)}, dusk);
        const ScrollParts list = AddScrollList(screen.room, {Stretch(), Stretch(0, 124)}, 0);
        list.arrange.columns = columns;
        const auto weapons = AllAssets<WeaponDrawingSO>();
        for (ModularSkinSO* skin : AllAssets<ModularSkinSO>()) {
            const auto* weapon = weapons.empty() ? nullptr : weapons[marchers.size() % weapons.size()];
            Object& cell = AddCell(list.content, skin->ID);
            marchers.push_back(
                {&AddSoldierPicture(cell, *skin, InterfaceFigure::View::WholeBody, weapon), nullptr});
        }
        const auto soldiers = AllAssets<ModularSkinSO>();
        for (const HelmetDrawingSO* helmet : AllAssets<HelmetDrawingSO>()) {
            Object& cell = AddCell(list.content, helmet->ID + " helmet");
            marchers.push_back({&AddSoldierPicture(cell, *soldiers[marchers.size() % soldiers.size()],
                                                   InterfaceFigure::View::WholeBody,
                                                   FindAsset<WeaponDrawingSO>("rifle"), helmet),
                                nullptr});
        }
        for (ModularZombieSkinSO* skin : AllAssets<ModularZombieSkinSO>()) {
            Object& cell = AddCell(list.content, skin->ID);
            InterfaceFigure& picture = AddZombiePicture(cell, *skin, InterfaceFigure::View::WholeBody);
            if (skin->isBoss) picture.size = 0.72f;
            marchers.push_back({&picture, FindMotions(*skin)});
        }
        screen.view.Show();
        Show(acts[0]);
    }

    void Update() override {
        if (act->play == Play::Once && Now().gameTime > shownAt + pause) Show(*act);
    }

private:
    struct Marcher {
        InterfaceFigure* picture;
        const Zombie* motions;  // null for a soldier
    };

    // Finds the motions of an enemy who fights in this skin.
    static const Zombie* FindMotions(const ModularZombieSkinSO& skin) {
        for (const EnemyUnitModelSO* enemy : AllAssets<EnemyUnitModelSO>()) {
            if (std::ranges::count(enemy->ModularSkinSO, &skin) > 0) return enemy->ModularZombieAnimationSO;
        }
        return FindAsset<Zombie>("shambler");
    }

    static Object& AddCell(Object& list, const std::string& name) {
        Box& cell = AddBox(list, At(0, 0, 1080.f / columns, cellHeight), name);
        AddLabel(cell, {Stretch(), Bottom(6, 30)}, name, theme::small, Align::Center);
        return AddBox(cell, {Stretch(), Stretch(30, 44)}, "Figure").GetObject();
    }

    void Show(const Act& shown) {
        act = &shown;
        shownAt = Now().gameTime;
        for (std::size_t i = 0; i < marchers.size(); ++i) {
            std::string motion = shown.soldier;
            if (const Zombie* zombie = marchers[i].motions) {
                const std::vector<std::string> names =
                    shown.zombie ? zombie->*shown.zombie : std::vector<std::string>{shown.zombieName};
                motion = names[i % names.size()];
            }
            const TrackHandle entry = marchers[i].picture->figure.tracks.Set(0, motion, shown.play);
            if (shown.hasKick && !marchers[i].motions) entry->mixDuration = 0;
        }
    }

    std::vector<Marcher> marchers;
    const Act* act = acts;
    double shownAt = 0;
};

const RegisteredScreen parade("Showroom parade", [](Object& screen) { screen.Add<ParadePage>(); });

const RegisteredScene scene("Parade", [] { CreateScreen("Showroom parade"); });

}  // namespace

#include "specialops/survival/horde_survival_pickable_gem.h"

#include "battle/draw_order.h"
#include "engine/clock.h"
#include "engine/content/prefab.h"
#include "engine/objects/tween.h"
#include "engine/random.h"
#include "specialops/decisions/decision_manager.h"
#include "specialops/run/field.h"
#include "specialops/run/horde_character_unit.h"
#include "specialops/run/horde_manager.h"
#include "widgets/sounds.h"

namespace {

constexpr int worth = 10;
constexpr float gemWidth = 1.9f;  // of its drawing, in world units
constexpr float hopHeight = 1.2f, hopSeconds = 0.35f;
constexpr float lookSeconds = 0.1f;
constexpr float pullRange = 3.6f, pickRange = 0.3f;
constexpr float startingForce = 7, forceEachSecond = 40;  // world units a second
constexpr Vec2 chest = {0, 1};

const Sound pickSound("run_gem");

class HordeSurvivalPickableGem : public Component {
public:
    bool isAttracting = false;

    void Start() override { StartRoutine(LieAndFly()); }

private:
    Routine LieAndFly() {
        co_await Seconds(hopSeconds + RandomFloat(0, lookSeconds));
        const HordeCharacterUnit* picker = nullptr;
        while (!(picker = FindPicker())) co_await Seconds(lookSeconds);

        isAttracting = true;
        GetObject().Get<Sprite>()->order = draw_order::bullets;
        for (float force = startingForce;; force += forceEachSecond * Now().frameSeconds) {
            const Vec2 goal = PlaceOf(*picker) + chest;
            GetObject().position = OnGround(MoveTowards(PlaceOf(*this), goal, force * Now().frameSeconds));
            if (Distance(PlaceOf(*this), goal) < pickRange) break;
            co_await Frames(1);
        }
        PickGem();
    }

    const HordeCharacterUnit* FindPicker() const {
        for (const HordeCharacterUnit* character : GetRun().ListCharacters()) {
            if (Distance(PlaceOf(*this), PlaceOf(*character)) < pullRange) return character;
        }
        return nullptr;
    }

    void PickGem() {
        Create(Prefab("horde_gem_picked"), GetObject().position);
        PlayOneShotMiddle(pickSound);
        GetRun().GetDecisions().UpdateGems(worth);
        Destroy(GetObject());
    }
};

}  // namespace

void DropGem(Vec2 from, Vec2 to) {
    const Template furnish = [](Object& object) {
        object.Add<Sprite>("horde/gem", Vec2{gemWidth, gemWidth}).order = draw_order::corpses;
        object.Add<HordeSurvivalPickableGem>();
    };
    tween::Jump(Create(furnish, OnGround(from)), OnGround(to), hopHeight, 1, hopSeconds)
        .SetEase(Ease::Linear);
}

std::vector<Vec2> ListLyingGems() {
    std::vector<Vec2> places;
    for (const auto* gem : FindAll<HordeSurvivalPickableGem>()) {
        if (!gem->isAttracting) places.push_back(PlaceOf(*gem));
    }
    return places;
}

#include "specialops/run/edge_pointers.h"

#include "specialops/run/field.h"
#include "specialops/run/horde_enemy_manager.h"
#include "specialops/run/horde_human_manager.h"
#include "specialops/run/horde_manager.h"
#include "specialops/special_ops_settings.h"

namespace {

constexpr float hugePointer = 190, largePointer = 150, smallPointer = 76;
constexpr Vec2 bodyMiddle = {0, 1.3f};

class EdgePointers : public Drawable {
public:
    void Draw(Painter& painter, Rect area) override {
        const HordeManager* run = Singleton<HordeManager>::get();
        if (!run || !run->camera || !run->CanSteer()) return;
        const bool isDefense = !GetChosenLevel().isSurvival;
        for (const auto& zombie : run->GetEnemies().HordeDefenseEnemiesList) {
            if (zombie->IsCrowned()) {
                Point(painter, area, PlaceOf(*zombie), {"icons/crown", theme::danger, hugePointer});
            } else if (zombie->enemyModelSO->IsBoss) {
                Point(painter, area, PlaceOf(*zombie), {"icons/boss", theme::danger, largePointer});
            } else if (isDefense) {
                Point(painter, area, PlaceOf(*zombie), {"icons/skull", theme::danger, smallPointer});
            }
        }
        if (const auto& human = run->GetHumans().waitingHuman) {
            Point(painter, area, PlaceOf(*human), {"icons/people", theme::buy, largePointer});
        }
        if (isDefense) Point(painter, area, {}, {"icons/defense", theme::action, largePointer});
    }

private:
    struct Pointer {
        const char* icon;
        Color color;
        float size;
    };

    static void Point(Painter& painter, Rect area, Vec2 place, const Pointer& pointer) {
        const Affine own = painter.transform;
        const Vec2 target = own.Inverse() * Singleton<Camera>::get()->ToScreen(OnGround(place + bodyMiddle));
        if (area.Contains(target)) return;
        const Rect track = area.Inset(pointer.size * 0.52f);
        const Vec2 at = Least(Greatest(target, track.position), track.End());
        const Rect box = {Vec2{pointer.size, pointer.size} * -0.5f, {pointer.size, pointer.size}};
        painter.transform = own * Affine::From(at, (target - at).Angle(), {1, 1});
        painter.Draw(FindPicture("horde/pointer"), box, pointer.color);
        painter.transform = own * Affine::From(at, 0, {1, 1});
        painter.Draw(FindPicture(pointer.icon), box.Inset(pointer.size * 0.29f));
        painter.transform = own;
    }
};

}  // namespace

void AddEdgePointers(Parent parent, Span down) {
    AddBox(parent, {Stretch(), down}, "Pointers").GetObject().Add<EdgePointers>();
}

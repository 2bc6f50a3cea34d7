#include "engine/content/prefab.h"
#include "engine/drawing/visual.h"

namespace {

// What spitters throw.
class ToxicSpit : public Visual {
public:
    void Draw(Painter& painter) override {
        constexpr Vec2 size = {0.7f, 0.5f};  // world units
        painter.Draw(FindPicture("effects/splat"), {size * -0.5f, size});
    }
};

const bool isRegistered = (RegisterPrefab("ToxicSpit", [](Object& spit) { spit.Add<ToxicSpit>(); }), true);

}  // namespace

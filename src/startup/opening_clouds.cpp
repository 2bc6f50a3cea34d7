// When the game opens, the clouds before the battlefield drift apart.

#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"

namespace {

constexpr int cloudCanvas = -1;  // over the fight, below the main screen
constexpr float fightHeight = 800;
constexpr float waitSeconds = 0.4f;  // until the cover of the scene change has cleared
constexpr float driftSeconds = 1.4f;

struct Cloud {
    float x, y;  // its middle, from the middle of the screen and from the top
    float width;
    float drift;  // to the side
};
constexpr Cloud clouds[] = {{-420, 170, 1100, -1300}, {430, 240, 1150, 1350},   {-260, 470, 1000, -1250},
                            {330, 560, 1100, 1300},   {-400, 720, 1150, -1400}, {380, 760, 1000, 1300}};
constexpr float heightOfWidth = 176.0f / 340;

class OpeningCloudsAction : public Component {
public:
    void Wake() override {
        Box& fight = AddBox(*this, {Stretch(), Top(0, fightHeight)});
        fight.clips = true;
        for (const Cloud& cloud : clouds) {
            const float height = cloud.width * heightOfWidth;
            Object& object =
                AddImage(fight, {Middle(cloud.width, cloud.x), Top(cloud.y - height / 2, height)},
                         "opening/cloud")
                    .GetObject();
            tween::MoveLocalX(object, object.position.x + cloud.drift, driftSeconds)
                .SetEase(Ease::InQuad)
                .SetDelay(waitSeconds);
        }
        DestroyAfter(GetObject(), waitSeconds + driftSeconds);
    }
};

const RegisteredScreen openingClouds(
    "Opening clouds", [](Object& screen) { screen.Add<OpeningCloudsAction>(); }, cloudCanvas);

}  // namespace

#include "battle/campaign/opening_clouds.h"

#include "battle/fight_scene.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/objects/tween.h"
#include "widgets/canvas_order.h"

namespace {

constexpr float waitSeconds = 0.4f;  // until the cover of the scene change has cleared
constexpr float lightSeconds = 1;    // from black to full light
constexpr float driftSeconds = 1.4f;

struct Cloud {
    float x, y;  // the cloud's middle, measured from the middle of the screen's upper edge
    float width;
    float drift;  // how far the cloud moves to the side
};
constexpr Cloud clouds[] = {{-420, 170, 1100, -1300}, {430, 240, 1150, 1350},   {-340, 480, 1150, -1350},
                            {330, 560, 1100, 1300},   {-400, 720, 1150, -1400}, {380, 760, 1000, 1300}};
constexpr float heightOfWidth = 176.0f / 340;

class FadeOutSceneAction : public Component {
public:
    Image* blackCanvas = nullptr;
    Group* blackCanvasGroup = nullptr;
    float time = 0;  // seconds before the fade

    void Start() override { StartRoutine(FadeOut()); }

private:
    Routine FadeOut() {
        co_await Seconds(time);
        tween::To(*blackCanvasGroup, &Group::alpha, 0.0f, lightSeconds).OnComplete([this] {
            blackCanvas->GetObject().SetActive(false);
        });
    }
};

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
        Image& black = AddImage(fight, Fill(), "", theme::ink);
        auto& light = GetObject().Add<FadeOutSceneAction>();
        light.blackCanvas = &black;
        light.blackCanvasGroup = &black.GetObject().Add<Group>();
        DestroyAfter(GetObject(), waitSeconds + driftSeconds);
    }
};

}  // namespace

void BuildOpeningClouds() {
    CreateCanvas("Opening clouds", canvas_order::fightCover,
                 [](Object& canvas) { canvas.Add<OpeningCloudsAction>(); });
}

// Buttons for all environments, which scroll by, and for all sounds.

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "engine/sound/audio_channel.h"
#include "engine/sound/sound_effect.h"
#include "records/battle/environments.h"
#include "widgets/pieces.h"

namespace {

constexpr float viewHeight = 800;
constexpr float groundLine = 640;    // where the middle of the drawings is in the view
constexpr float pixelsPerUnit = 96;  // for each world unit
constexpr float walkingSpeed = 4;    // world units per second

// Draws the battlefield of an environment, without a battle.
class PassingPlace : public Drawable {
public:
    const EnvironmentSO* environment = nullptr;

    void Update() override { way += walkingSpeed * Now().frameSeconds; }

    void Draw(Painter& painter, Rect area) override {
        if (!environment) return;
        painter.PushClip(area);
        using enum LayerKind;
        for (const LayerKind kind : {Parallax4, Parallax3, Parallax2, Parallax1, Ground, Ground2}) {
            DrawLayer(painter, area, environment->GetSprites(kind), way * GetScrollFactor(kind));
        }
        painter.PopClip();
    }

private:
    static void DrawLayer(Painter& painter, Rect area, const std::vector<std::string>& tiles, float passed) {
        if (tiles.empty()) return;
        const Vec2 drawing = FindPicture(tiles.front()).drawing.size;
        const float scale = pixelsPerUnit / 100, width = drawing.x * scale;
        const float y = area.position.y + groundLine - drawing.y / 2 * scale;
        const Affine outer = painter.transform;
        for (int i = static_cast<int>(passed * pixelsPerUnit / width);; ++i) {
            const float x = area.position.x + static_cast<float>(i) * width - passed * pixelsPerUnit;
            if (x > area.position.x + area.size.x) break;
            painter.transform = outer * Affine::From({x, y}, 0, {scale, scale});
            painter.Draw(FindPicture(tiles[i % tiles.size()]));
        }
        painter.transform = outer;
    }

    float way = 0;  // world units
};

class PlacesAndSoundsPage : public Component {
public:
    void Wake() override {
        FullScreenParts screen = AddFullScreen(*this, "Places and sounds");
        screen.close.OnClick.Add(*this, [this] { Destroy(GetObject()); });

        auto& view =
            AddBox(screen.room, {Stretch(), Top(0, viewHeight)}, "Place").GetObject().Add<PassingPlace>();
        Arrange& places = AddRow(screen.room, {Stretch(16, 16), Top(viewHeight + 16, 194)}, 10);
        places.columns = 5;
        places.gap.y = 10;
        for (const EnvironmentSO* environment : AllAssets<EnvironmentSO>()) {
            if (!view.environment) view.environment = environment;
            AddChoice(places, environment->ID, 200, theme::selected).OnClick.Add(*this, [&view, environment] {
                view.environment = environment;
            });
        }

        const ScrollParts list =
            AddScrollList(screen.room, {Stretch(16, 16), Stretch(viewHeight + 226, 8)}, 10);
        list.arrange.columns = 3;
        for (AudioClip* clip : AllAssets<AudioClip>()) {
            const bool isEffect = dynamic_cast<SoundEffect*>(clip) != nullptr;
            AddChoice(list.content, clip->ID, 338, isEffect ? theme::quiet : theme::special)
                .OnClick.Add(*this, [this, clip] { Play(clip); });
        }
        channel = &GetObject().Add<AudioChannel>();
        screen.view.Show();
    }

private:
    Button& AddChoice(Parent parent, const std::string& name, float width, Color color) {
        Button& button = AddButton(parent, name, At(0, 0, width, 92), color);
        AddLabel(button, {Stretch(12, 12), Stretch(0, 6)}, name, {26, theme::text}, Align::Center);
        return button;
    }

    // Plays one sound at a time: a song ends when the next sound is chosen.
    void Play(AudioClip* clip) {
        channel->Stop();
        channel->clip = clip;
        channel->Play();
    }

    AudioChannel* channel = nullptr;
};

const RegisteredScreen page("Showroom places", [](Object& screen) { screen.Add<PlacesAndSoundsPage>(); });

}  // namespace

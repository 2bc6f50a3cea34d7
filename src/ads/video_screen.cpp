// Stands in for the free videos of the advertisement service: shows a short chase on a television until the
// reward comes. Game time stands still during a video, so all of this uses the real clock.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/content/named_asset.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "platform/services/videos.h"
#include "records/visuals/skins.h"
#include "visuals/figure_templates.h"
#include "widgets/canvas_order.h"
#include "widgets/celebration.h"
#include "widgets/sign_buttons.h"

namespace {

constexpr float fadeSeconds = 0.2f;
constexpr Vec2 setSize = {960, 860}, filmSize = {700, 480};
constexpr float townSpeed = 90, roadSpeed = 420;  // units a second
constexpr float chasePace = 1.8f;                 // how much faster the zombies move their legs

const NamedAsset<ModularSkinSO> runner("rook");
const NamedAsset<ModularZombieSkinSO> chasers[] = {NamedAsset<ModularZombieSkinSO>("shambler_3"),
                                                   NamedAsset<ModularZombieSkinSO>("shambler_1")};

class VideoScreen : public Component {
public:
    void Wake() override {
        cover = &AddPlain(*this, Fill(), theme::back).GetObject();
        fade = &cover->Add<Group>();
        fade->alpha = 0;
        rays = &AddBox(*cover, {Stretch(), Middle(2400, -100)}).GetObject();
        rays->Add<SunRays>().color = theme::selected.WithAlpha(0.16f);
        AddTelevision(AddImage(*cover, {Middle(setSize.x), Middle(setSize.y, -190)}, "television/set"));
        AddLabel(*cover, {Stretch(60, 60), Middle(80, 340)}, "A free video would play here", theme::title,
                 Align::Center);
        progress = &AddSlider(*cover, {Middle(840), Middle(72, 460)}, theme::special);
        countdown = &AddLabel(*progress, Fill(), "", theme::name, Align::Center);
        AddLabel(*cover, {Stretch(60, 60), Middle(50, 545)}, "Close it early and there is no reward.",
                 theme::detail, Align::Center);
        Button& close = AddCrossButton(*cover, "Close video", {Right(24, 92), Top(24, 92)});
        cover->SetActive(false);

        close.OnClick.Add(*this, CloseVideoEarly);
    }

    void Update() override {
        const auto step = static_cast<float>(Now().realTime - lastTime);
        lastTime = Now().realTime;
        const bool isPlaying = !GetVideoOnScreen().empty();
        if (isPlaying && !fade->blocksTouches) startedAt = Now().realTime;
        fade->blocksTouches = fade->interactable = isPlaying;
        fade->alpha = std::clamp(fade->alpha + (isPlaying ? step : -step) / fadeSeconds, 0.0f, 1.0f);
        cover->SetActive(isPlaying || fade->alpha > 0);
        if (isPlaying) RunFilm(step);
    }

private:
    void AddTelevision(Image& set) {
        film = &AddImage(set, At(70, 250, filmSize.x, filmSize.y), "film/sky").GetObject();
        film->Get<Box>()->clips = true;
        for (Pattern** layer : {&town, &road}) {
            *layer = &AddBox(*film, Fill()).GetObject().Add<Pattern>();
            (*layer)->tileSize = filmSize;
        }
        town->picture = "film/town";
        road->picture = "film/road";
        AddImage(set, Fill(), "television/glass");
    }

    // Only called for the first video, because most runs of the game show none.
    void AddActors() {
        float x = 20;
        for (const auto& skin : chasers) {
            Object& place = AddBox(*film, {Left(x, 240), Bottom(44, 240)}).GetObject();
            actors.push_back(&AddZombiePicture(place, *skin.Get(), InterfaceFigure::View::WholeBody));
            actors.back()->isMirrored = true;
            actors.back()->figure.tracks.Set(0, fmt::format("ANIM_Z_Walk_{}", actors.size()), Play::Looped);
            x += 150;
        }
        Object& place = AddBox(*film, {Right(30, 270), Bottom(40, 270)}).GetObject();
        actors.push_back(&AddSoldierPicture(place, *runner.Get(), InterfaceFigure::View::WholeBody));
        actors.back()->figure.tracks.Set(0, "ANIM_Unarmed_Run", Play::Looped);
    }

    void RunFilm(float step) {
        if (actors.empty()) AddActors();
        for (InterfaceFigure* actor : actors)
            actor->figure.Advance(step * (actor->isMirrored ? chasePace : 1));
        const auto seconds = static_cast<float>(Now().realTime - startedAt);
        town->offset.x = -seconds * townSpeed;
        road->offset.x = -seconds * roadSpeed;
        rays->angle = seconds * 8;
        progress->value = seconds / static_cast<float>(videoSeconds);
        countdown->text = fmt::format("Reward in {:.0f}", std::ceil(std::max(videoSeconds - seconds, 1.0)));
    }

    Object* cover = nullptr;
    Group* fade = nullptr;
    Object* rays = nullptr;
    Object* film = nullptr;
    Pattern* town = nullptr;
    Pattern* road = nullptr;
    std::vector<InterfaceFigure*> actors;
    Label* countdown = nullptr;
    Slider* progress = nullptr;
    double startedAt = 0, lastTime = 0;
};

const RegisteredScreen video("Video", [](Object& screen) { screen.Add<VideoScreen>(); }, canvas_order::video);

}  // namespace

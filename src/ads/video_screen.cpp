// Stands in for the free videos of the advertisement service: something to look at until the reward comes.
// Game time stands still meanwhile, so all of this goes by the real clock.

#include <fmt/format.h>

#include <cmath>

#include "engine/clock.h"
#include "engine/interface/build.h"
#include "engine/interface/screens.h"
#include "platform/services/videos.h"
#include "widgets/canvas_order.h"

namespace {

class VideoScreen : public Component {
public:
    void Wake() override {
        Image& back = AddImage(*this, Fill(), "", theme::deepWell);
        back.receivesTouches = true;
        cover = &back.GetObject();
        film = &AddImage(back, {Middle(420), Middle(420, -160)}, "icons/video").GetObject();
        AddLabel(back, {Stretch(60, 60), Middle(80, 160)}, "A free video would play here", theme::title,
                 Align::Center);
        countdown = &AddLabel(back, {Stretch(60, 60), Middle(60, 250)}, "", theme::amount, Align::Center);
        progress = &AddSlider(back, {Stretch(90, 90), Bottom(120, 44)}, theme::special);
        Button& close = AddButton(back, "Close video", {Right(24, 92), Top(24, 92)}, theme::quiet);
        AddImage(close, {Middle(56), Middle(56, -4)}, "icons/cross");
        close.OnClick.Add(*this, CloseVideoEarly);
        cover->SetActive(false);
    }

    void Update() override {
        const bool isPlaying = !GetVideoOnScreen().empty();
        if (isPlaying && !cover->IsActive()) startedAt = Now().realTime;
        cover->SetActive(isPlaying);
        if (!isPlaying) return;
        const double seconds = Now().realTime - startedAt;
        countdown->text =
            fmt::format("Your reward in {:.0f}", std::ceil(std::max(videoSeconds - seconds, 0.0)));
        progress->value = static_cast<float>(seconds / videoSeconds);
        film->angle = static_cast<float>(std::sin(seconds * 4)) * 8;
    }

private:
    Object* cover = nullptr;
    Object* film = nullptr;
    Label* countdown = nullptr;
    Slider* progress = nullptr;
    double startedAt = 0;
};

const RegisteredScreen video("Video", [](Object& screen) { screen.Add<VideoScreen>(); }, canvas_order::video);

}  // namespace

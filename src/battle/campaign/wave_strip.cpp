#include "battle/campaign/wave_strip.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/interface/theme.h"
#include "records/battle/campaign.h"

namespace {

constexpr float barHeight = 24, dot = 34, skull = 62;
constexpr float swelling = 10;  // how much larger the current wave's dot is
const TextStyle digits = {22, theme::text};

}  // namespace

void WaveStrip::Draw(Painter& painter, Rect area) {
    const float middle = area.Center().y;
    const float first = area.position.x + dot / 2, last = area.position.x + area.size.x - skull / 2;
    auto around = [&](float x, float size) { return Rect{{x - size / 2, middle - size / 2}, {size, size}}; };
    const Rect bar = {{first, middle - barHeight / 2}, {last - first, barHeight}};
    painter.DrawFrame(FindPicture(frames::pill), bar, theme::well, theme::frameCorner, 0.3f);
    Rect done = {bar.position + Vec2{3, 5}, {(bar.size.x - 6) * std::max(fill, 0.0f), barHeight - 10}};
    if (done.size.x > 0) painter.Fill(done, theme::number);

    for (int wave = 1; wave < wavesPerStage; ++wave) {
        const float part = static_cast<float>(wave - 1) / (wavesPerStage - 1);
        const bool isNow = fill >= part - 0.01f && fill < part + 0.24f;
        const Color color = isNow ? theme::text : fill > part ? theme::number : theme::quiet;
        const float x = first + (last - first) * part;
        // Each dot swells as the bar passes it.
        const float nearness = std::max(0.0f, 1 - std::abs(fill - part) * (wavesPerStage - 1));
        painter.Draw(FindPicture(frames::dot), around(x, dot + swelling * nearness), color);
        painter.Write(std::to_string(wave), {x, middle + CapitalHeight(digits) / 2}, digits, Align::Center);
    }
    painter.Draw(FindPicture(frames::dot), around(last, skull), theme::danger);
    painter.Draw(FindPicture("icons/skull"), around(last, skull * 0.66f));
}

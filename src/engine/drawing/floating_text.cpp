#include "engine/drawing/floating_text.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"

namespace {

constexpr int orderOfTexts = 5000;  // over everything in the world
constexpr float lifetime = 0.7f;    // seconds
constexpr float popTime = 0.18f;    // seconds until it has its size
constexpr float fadeTime = 0.25f;   // seconds, at the end
constexpr float jump = 62;          // screen units; then they drift on, so that the next one finds room
// Numbers that come quickly stand beside each other, in screen units.
constexpr float asides[] = {0, -46, 44, -18, 70};
constexpr float smallSize = 0.6f;  // of a text; it rises less, too
constexpr float edge = 130;        // of the screen, in screen units: whole numbers keep within it

struct Look {
    std::string_view key, style;
    TextStyle text;
    std::string_view heading;
    float drift = 26;  // screen units
    bool standsAside = true;
};
const Look looks[] = {
    {"element", "default", {46, Color::Hex(0xFFFFFF)}, ""},
    {"element", "critical", {68, Color::Hex(0xFFD23C)}, "CRITICAL!"},
    {"None", "default", {40, Color::Hex(0xFF8A7A)}, ""},
    {"reward", "default", {38, Color::Hex(0xFFD23C)}, "", 50, false},
};
const TextStyle headingStyle = {28, Color::Hex(0xFF9A45)};

const Look& FindLook(std::string_view key, std::string_view style) {
    for (const Look& look : looks) {
        if (look.key == key && look.style == style) return look;
    }
    return looks[0];
}

class FloatingText : public Visual {
public:
    FloatingText(std::string text, const Look& look, float aside, float size)
        : text(std::move(text)), look(look), aside(aside), size(size) {
        order = orderOfTexts;
    }
    void Start() override { born = Now().gameTime; }

    void Draw(Painter& painter) override {
        const auto age = static_cast<float>(Now().gameTime - born);
        const float pop = std::clamp(age / popTime, 0.0f, 1.0f);
        const float scale = size * (0.4f + 0.6f * ApplyEase(Ease::OutBack, pop));
        const float height = size * (jump * ApplyEase(Ease::OutCubic, pop) + look.drift * age / lifetime);
        const Vec2 place = painter.transform * Vec2{};
        const Rect& seen = painter.GetClip();
        const float x = std::clamp(place.x, seen.position.x + edge, seen.End().x - edge) + aside;
        painter.transform = Affine::From({x, place.y - height}, 0, {scale, scale});
        painter.alpha = std::clamp((lifetime - age) / fadeTime, 0.0f, 1.0f);
        painter.Write(text, {}, look.text, Align::Center);
        if (!look.heading.empty() && size == 1)
            painter.Write(look.heading, {0, -look.text.size * 0.86f}, headingStyle, Align::Center);
    }

private:
    std::string text;
    const Look& look;
    float aside;
    float size;
    double born = 0;
};

}  // namespace

void ShowFloatingText(std::string text, Vec3 worldPosition, std::string_view key, std::string_view style,
                      TextSize size, Object* followed) {
    static int shown = 0;
    const Look& look = FindLook(key, style);
    const float scale = size == TextSize::Small ? smallSize : 1;
    const float aside = look.standsAside ? asides[++shown % std::size(asides)] : 0;
    Object& object =
        Create([&](Object& made) { made.Add<FloatingText>(std::move(text), look, aside, scale); },
               worldPosition, followed);
    DestroyAfter(object, lifetime);
}

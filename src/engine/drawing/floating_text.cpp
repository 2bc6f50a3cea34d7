#include "engine/drawing/floating_text.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"

namespace {

constexpr float lifetime = 0.7f;   // seconds
constexpr float popTime = 0.18f;   // seconds until it has its size
constexpr float fadeTime = 0.25f;  // seconds, at the end
constexpr float jump = 62;         // screen units; then they drift on
// Where a text may stand, the best first, in screen units.
constexpr Vec2 places[] = {{0, 0}, {-64, 0}, {64, 0}, {26, -48}, {-30, 48}, {-60, -48}, {56, 48}};
constexpr float lineHeight = 0.86f, gap = 16;  // of a text's size; screen units between neighbours
constexpr float unbearable = std::numeric_limits<float>::infinity();
constexpr float smallSize = 0.6f;  // of a text; it rises less, too
constexpr float edge = 4;          // of the screen, in screen units: whole numbers keep within it

struct Look {
    std::string_view key, style;
    TextStyle text;
    std::string_view heading;
    float drift = 26;  // screen units
};
const Look looks[] = {
    {"element", "default", {46, Color::Hex(0xFFFFFF)}, ""},
    {"element", "critical", {68, Color::Hex(0xFFD23C)}, "CRITICAL!"},
    {"None", "default", {40, Color::Hex(0xFF8A7A)}, ""},
    {"reward", "default", {38, Color::Hex(0xFFD23C)}, "", 50},
};
const TextStyle headingStyle = {28, Color::Hex(0xFF9A45)};

const Look& FindLook(std::string_view key, std::string_view style) {
    for (const Look& look : looks) {
        if (look.key == key && look.style == style) return look;
    }
    return looks[0];
}

// Texts that come quickly never stand on each other: each takes a free place near its victim, or else that of
// an older one. Places are sought just before anything is drawn, so a game without pictures spares the work.
class FloatingText : public Visual {
public:
    FloatingText(std::string text, const Look& look, float size)
        : text(std::move(text)), look(look), size(size) {
        order = orderOfFloatingTexts;
    }
    void Start() override { born = Now().gameTime; }

    void Draw(Painter& painter) override {
        for (FloatingText* other : Listed<FloatingText>::All()) {
            if (other->state == State::New) other->TakePlace(painter.GetClip());
        }
        if (state == State::Ousted) return;
        area = FindArea(painter.transform * Vec2{}, place, painter.GetClip());

        const auto age = static_cast<float>(Now().gameTime - born);
        const float pop = std::clamp(age / popTime, 0.0f, 1.0f);
        const float scale = size * (0.4f + 0.6f * ApplyEase(Ease::OutBack, pop));
        const float toRise = size * jump * (1 - ApplyEase(Ease::OutCubic, pop));
        const Vec2 foot = {area.position.x + area.size.x / 2,
                           area.End().y + toRise - look.drift * age / lifetime};
        painter.transform = Affine::From(foot, 0, {scale, scale});
        painter.alpha = std::clamp((lifetime - age) / fadeTime, 0.0f, 1.0f);
        painter.Write(text, {}, look.text, Align::Center);
        if (HasHeading())
            painter.Write(look.heading, {0, -look.text.size * lineHeight}, headingStyle, Align::Center);
    }

private:
    enum class State { New, Shown, Ousted };

    bool HasHeading() const { return !look.heading.empty() && size == 1; }
    float GetLetterSize() const { return look.text.size * size; }

    // What it covers after its jump.
    Rect FindArea(Vec2 origin, Vec2 shift, const Rect& seen) const {
        const float left = std::min(origin.x + shift.x - extent.x / 2, seen.End().x - edge - extent.x);
        return {{std::max(left, seen.position.x + edge), origin.y + shift.y - size * jump - extent.y},
                extent};
    }

    std::vector<FloatingText*> FindRivals(const Rect& wanted) const {
        std::vector<FloatingText*> rivals;
        for (FloatingText* other : Listed<FloatingText>::All()) {
            if (other->state != State::Shown || other->look.key != look.key) continue;
            const Vec2 shared = other->area.Overlap(wanted).size;
            if (shared.x > 0 && shared.y > 0) rivals.push_back(other);
        }
        return rivals;
    }

    // How much would be lost if it stood here: the life that its rivals have left. None gives way to a
    // smaller one.
    float WeighLoss(const Rect& wanted) const {
        float loss = 0;
        for (const FloatingText* rival : FindRivals(wanted)) {
            if (rival->GetLetterSize() > GetLetterSize()) return unbearable;
            loss += lifetime - static_cast<float>(Now().gameTime - rival->born);
        }
        return loss;
    }

    void TakePlace(const Rect& seen) {
        const Vec2 origin = FindOnScreen(GetObject().GetWorldPosition()).Flat();
        const float height = (look.text.size + (HasHeading() ? headingStyle.size : 0)) * lineHeight;
        extent = Vec2{MeasureText(text, look.text).x + gap, height} * size;
        const auto lossAt = [&](Vec2 shift) { return WeighLoss(FindArea(origin, shift, seen)); };
        place = std::ranges::min(places, {}, lossAt);
        if (lossAt(place) == unbearable) {
            state = State::Ousted;
            return;
        }
        area = FindArea(origin, place, seen);
        for (FloatingText* rival : FindRivals(area)) rival->state = State::Ousted;
        state = State::Shown;
    }

    std::string text;
    const Look& look;
    float size;
    double born = 0;
    State state = State::New;
    Vec2 extent, place;  // these three in screen units
    Rect area;
    const Listed<FloatingText> listed{*this};
};

}  // namespace

void ShowFloatingText(std::string text, Vec3 worldPosition, std::string_view key, std::string_view style,
                      TextSize size, Object* followed) {
    const Look& look = FindLook(key, style);
    const float scale = size == TextSize::Small ? smallSize : 1;
    Object& object = Create([&](Object& made) { made.Add<FloatingText>(std::move(text), look, scale); },
                            worldPosition, followed);
    DestroyAfter(object, lifetime);
}

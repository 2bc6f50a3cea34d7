#include "engine/drawing/floating_text.h"

#include <algorithm>
#include <limits>
#include <span>
#include <vector>

#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/visual.h"
#include "engine/objects/tween.h"

namespace {

constexpr float lifetime = 0.7f;                                        // seconds
constexpr float popTime = 0.14f, leaveTime = 0.12f, yieldTime = 0.05f;  // seconds to grow, vanish, make way
constexpr float jump = 72;  // screen units above the hit, where a text appears and starts to drift
// The places for a text, best first, as offsets in its own widths and heights. The last is above a heading.
constexpr Vec2 places[] = {{0, 0}, {-0.25f, -1.05f}, {-0.6f, 0}, {0.6f, 0}, {-0.7f, -1.05f}, {0, -2.2f}};
constexpr float lineHeight = 0.92f, gap = 18;  // relative to a text's size; screen units between neighbours
constexpr float unbearable = std::numeric_limits<float>::infinity();
// Relative sizes of small texts, and of texts without a heading because another text already shows it.
constexpr float smallSize = 0.64f, echoSize = 0.76f;
constexpr std::size_t mostAtOnce = 6;  // texts with the same key; nobody can read more
constexpr float edge = 4;              // screen units kept free at the sides, so that no number is cut off

struct Look {
    std::string_view key, style;
    TextStyle text;
    std::string_view heading;
    float drift = 34;  // screen units; texts with the same key drift equally far, so they keep their distance
};
const Look looks[] = {
    {"element", "default", {42, Color::Hex(0xFFFFFF)}, ""},
    {"element", "critical", {62, Color::Hex(0xFFD23C)}, "CRITICAL!"},
    {"None", "default", {40, Color::Hex(0xFF8A7A)}, ""},
    {"reward", "default", {38, Color::Hex(0xFFD23C)}, "", 50},
};
const TextStyle headingStyle = {27, Color::Hex(0xFF9A45)};

// Returns the part of the screen where texts may be.
Rect FindFreeArea(const Rect& screen) {
    const Camera* camera = Find<Camera>();
    const Vec2 covered = (camera ? camera->covered : Vec2{}) + Vec2{edge, 0};
    return {screen.position + covered, screen.size - Vec2{2 * covered.x, covered.y}};
}

const Look& FindLook(std::string_view key, std::string_view style) {
    for (const Look& look : looks) {
        if (look.key == key && look.style == style) return look;
    }
    return looks[0];
}

// Texts of one kind do not cover each other, even if many come quickly: each takes a free place near the hit,
// or that of an older text, or is not shown. Places are only chosen when something is drawn, so a game
// without a window saves the work.
class FloatingText : public Visual {
public:
    FloatingText(std::string text, const Look& look, float size)
        : text(std::move(text)), look(look), size(size) {
        order = orderOfFloatingTexts;
    }

    void Draw(Painter& painter) override {
        const Rect free = FindFreeArea(painter.GetClip());
        for (FloatingText* other : Listed<FloatingText>::All()) {
            if (other->state == State::New) other->TakePlace(free);
        }
        const float pop = ApplyEase(Ease::OutBack, std::min(GetAge() / popTime, 1.0f));
        const float stay =
            std::min((end - GetAge()) / (state == State::Ousted ? yieldTime : leaveTime), 1.0f);
        if (stay <= 0) return;

        const Rect area = FindArea(place, free);
        const float scale = size * (0.5f + 0.5f * pop) * stay;
        painter.transform = Affine::From(area.position + area.size * 0.5f, 0, {scale, scale});
        const float baseLine = extent.y / size / 2 - look.text.size * 0.1f;
        painter.Write(text, {0, baseLine}, look.text, Align::Center);
        if (hasHeading)
            painter.Write(look.heading, {0, baseLine - look.text.size * 0.86f}, headingStyle, Align::Center);
    }

private:
    enum class State { New, Shown, Ousted };
    using Texts = std::vector<FloatingText*>;

    float GetAge() const { return static_cast<float>(Now().gameTime - born); }
    float GetLetterSize() const { return look.text.size * size; }

    Rect FindArea(Vec2 at, const Rect& free) const {
        const Vec2 foot = FindOnScreen(GetObject().GetWorldPosition()).Flat() +
                          Vec2{at.x * extent.x, at.y * extent.y - jump - look.drift * GetAge() / lifetime};
        const Vec2 corner = {std::min(foot.x - extent.x / 2, free.End().x - extent.x), foot.y - extent.y};
        return {Greatest(corner, free.position), extent};
    }

    Texts FindShown() const {
        Texts shown;
        for (FloatingText* other : Listed<FloatingText>::All()) {
            if (other->state == State::Shown && other->look.key == look.key) shown.push_back(other);
        }
        return shown;
    }

    // Returns the texts that must go if this one takes the place `at`: those in its way, or else the smallest
    // one if there are too many.
    Texts FindRivals(const Texts& shown, Vec2 at, const Rect& free) const {
        const Rect wanted = FindArea(at, free);
        Texts rivals;
        for (FloatingText* other : shown) {
            const Vec2 shared = other->FindArea(other->place, free).Overlap(wanted).size;
            if (shared.x > 0 && shared.y > 0) rivals.push_back(other);
        }
        if (!rivals.empty() || shown.size() < mostAtOnce) return rivals;
        return {std::ranges::min(
            shown, {}, [](const FloatingText* it) { return std::pair(it->GetLetterSize(), it->born); })};
    }

    // Returns how many seconds on the screen the rivals would lose. No text gives way to a smaller one, nor
    // to one of the same size before it could be read.
    float WeighLoss(const Texts& rivals) const {
        float loss = 0;
        for (const FloatingText* rival : rivals) {
            if (rival->GetLetterSize() > GetLetterSize()) return unbearable;
            const auto lead = static_cast<float>(born - rival->born);
            if (rival->GetLetterSize() == GetLetterSize() && lead < 2 * popTime) return unbearable;
            loss += lifetime - lead;
        }
        return loss;
    }

    void TakePlace(const Rect& free) {
        const Texts shown = FindShown();
        const bool isHeadingUp = std::ranges::any_of(shown, &FloatingText::hasHeading);
        if (!look.heading.empty() && size == 1) {
            hasHeading = !isHeadingUp;
            if (isHeadingUp) size = echoSize;
        }
        const float height = (look.text.size + (hasHeading ? headingStyle.size : 0)) * lineHeight;
        extent = Vec2{MeasureText(text, look.text).x + gap, height} * size;

        // A text with a heading is too tall for any place but the first. The last place is above another
        // text's heading, so it is only used while there is one.
        const auto choice =
            std::span(places).first(hasHeading ? 1 : std::size(places) - (isHeadingUp ? 0 : 1));
        const auto lossAt = [&](Vec2 at) { return WeighLoss(FindRivals(shown, at, free)); };
        place = std::ranges::min(choice, {}, lossAt);
        if (lossAt(place) == unbearable) return Oust(born);
        for (FloatingText* rival : FindRivals(shown, place, free)) rival->Oust(born + yieldTime);
        state = State::Shown;
    }

    void Oust(double goneAt) {
        state = State::Ousted;
        end = std::min(end, static_cast<float>(goneAt - born));
    }

    std::string text;
    const Look& look;
    float size;
    bool hasHeading = false;
    double born = Now().gameTime;  // not set in Start, because a text from a bullet is drawn before that
    float end = lifetime;          // the age at which the text disappears
    State state = State::New;
    Vec2 extent;  // screen units
    Vec2 place;   // one of `places`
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

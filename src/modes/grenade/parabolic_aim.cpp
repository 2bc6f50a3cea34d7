#include "modes/grenade/parabolic_aim.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/drawing/camera.h"
#include "engine/interface/frame.h"
#include "engine/interface/theme.h"
#include "modes/grenade/parabolic_defense_manager.h"

namespace {

using Phase = ParabolicDefenseManager::Phase;

constexpr std::size_t markersBetweenDots = 5;
constexpr float largestDot = 34, smallestDot = 18, paleDot = 14;  // screen units
constexpr float bandWidth = 12;
constexpr float lessonSeconds = 2.2f;
constexpr Vec2 lessonPull = {-125, 82};  // this pull hits the first zombie of the first level

Vec2 OnScreen(Vec2 world) { return FindOnScreen({world.x, world.y}).Flat(); }

Rect Around(Vec2 point, float size) { return {point - Vec2{size, size} * 0.5f, {size, size}}; }

void DrawBand(Painter& painter, Vec2 from, Vec2 to, Color color) {
    const float length = (to - from).Length();
    painter.transform = Affine::From(from, (to - from).Angle(), {1, 1});
    painter.Fill({{0, -bandWidth / 2 - 4}, {length, bandWidth + 8}}, theme::ink);
    painter.Fill({{0, -bandWidth / 2}, {length, bandWidth}}, color);
    painter.transform = {};
    DrawDisc(painter, Around(to, 84), theme::text.WithAlpha(0.4f));
    painter.Draw(FindPicture("grenade/dot"), Around(to, largestDot), color);
}

void DisplayTrajectory(Painter& painter, const DragAndShoot& grenade) {
    const DragAndShoot::Flight flight = grenade.Trace(grenade.dragVector);
    const Vec2 end = flight.points.back();
    if (flight.met) {
        const float reach = (OnScreen(end + Vec2{grenade.modelRef.AOE, 0}) - OnScreen(end)).x;
        painter.Draw(FindPicture("grenade/reach"), Around(OnScreen(end), 2 * reach));
    }
    for (std::size_t i = markersBetweenDots; i < flight.points.size(); i += markersBetweenDots) {
        const float way = static_cast<float>(i) / static_cast<float>(flight.points.size());
        painter.Draw(FindPicture("grenade/dot", 0.25f),
                     Around(OnScreen(flight.points[i]), std::lerp(largestDot, smallestDot, way)));
    }
}

// Draws a hand that pulls back and lets go, again and again.
void DrawLesson(Painter& painter, Vec2 grenade) {
    const auto time = static_cast<float>(std::fmod(Now().gameTime, lessonSeconds));
    const Vec2 finger = grenade + lessonPull * std::min(time, 1.0f);
    painter.alpha *= std::clamp((lessonSeconds - 0.4f - time) * 4, 0.0f, std::min(time * 4, 1.0f));
    DrawBand(painter, grenade, finger, theme::special);
    painter.Draw(FindPicture("icons/hand_up"), {finger - Vec2{44, 4}, {110, 110}});
}

}  // namespace

void ParabolicAim::Draw(Painter& painter, Rect) {
    const ParabolicDefenseManager& defense = GetParabolicDefense();
    if (defense.GetPhase() != Phase::Holding && defense.GetPhase() != Phase::Aiming) return;
    painter.transform = {};
    for (std::size_t i = markersBetweenDots; i < defense.lastTrajectoryPoints.size();
         i += markersBetweenDots) {
        DrawDisc(painter, Around(OnScreen(defense.lastTrajectoryPoints[i]), paleDot),
                 theme::text.WithAlpha(0.45f));
    }
    const DragAndShoot& grenade = *defense.currentGrenade;
    const Vec2 held = OnScreen(grenade.GetObject().GetWorldPosition().Flat());
    if (!grenade.isDragging) {
        if (defense.level == 1 && defense.lastTrajectoryPoints.empty()) DrawLesson(painter, held);
        return;
    }
    const Vec2 pull = Vec2{-grenade.dragVector.x, grenade.dragVector.y} * DragAndShoot::screenUnitsOfAPull;
    DrawBand(painter, held, held + pull, grenade.IsPulledFarEnough() ? theme::special : theme::disabled);
    if (grenade.IsPulledFarEnough()) DisplayTrajectory(painter, grenade);
}

/*
 * Turns the wheel by how far the finger's angle around the middle changes, not by where it takes
 * hold, so a touch alone moves nothing. Every change of the angle goes through TurnTo, which
 * limits it and reports it as a share of full lock.
 */
#include "kit/touch/SteeringWheel.h"

#include "engine/ui/Handler.h"

#include <cmath>
#include <numbers>

using namespace ui;

namespace {
constexpr float kFullLock = 270, kGoesBack = 1000; // degrees, and those a second
constexpr float kHub = 20;                         // pixels: nobody turns it there
} // namespace

// Zero is at the top and right is positive: a way of {1, 0} gives 90.
float SteeringWheel::AngleOf(Vec2 at) const {
    const Vec2 way = at - area_.Center();
    return std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>;
}

void SteeringWheel::Hold(Vec2 at) {
    isHeld_ = true;
    grip_ = AngleOf(at);
}

void SteeringWheel::Drag(Vec2 at) {
    const float before = std::exchange(grip_, AngleOf(at));
    // The remainder takes the short way round: from 170 to -170 is 20 degrees, not -340. In the
    // hub the grip still follows the finger, so leaving it causes no leap.
    if (Length(at - area_.Center()) > kHub) TurnTo(angle + std::remainder(grip_ - before, 360.f));
}

void SteeringWheel::Update(float seconds) {
    if (!isHeld_ && angle != 0) TurnTo(Approach(angle, 0, kGoesBack * seconds));
}

void SteeringWheel::TurnTo(float degrees) {
    angle = std::clamp(degrees, -kFullLock, kFullLock);
    Call(onChange, angle / kFullLock);
}

void SteeringWheel::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    const Vec2 middle = area_.Center();
    p.Shadow(area_, radius, radius * 0.1f);
    for (const float spoke : {-90.f, 0.f, 90.f}) {
        const int since = p.Mark();
        p.Box({middle - Vec2{radius * 0.11f, 0}, middle + Vec2{radius * 0.11f, radius * 0.9f}}, 2,
              theme.white, theme.plain.edge);
        p.Change(since, middle, 1, spoke, 1);
    }
    p.Frame(area_, radius, theme.dark.edge, radius * 0.24f);
    p.Frame(area_.Grown(-3, -3), radius, theme.dark.top, radius * 0.12f);
    p.Box(Around(middle, radius * 0.3f), radius, theme.pink.top, theme.pink.bottom);
    p.Sign(Icon::Blossom, middle, radius * 0.4f, theme.white);
}

/*
 * Maps between the world and pixels for one eye. HalfView tells how much is seen at a distance,
 * and ScreenPoint and RayThrough use it in opposite directions.
 */
#include "engine/render/Camera.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"

void Camera::Enabled() { Game::Instance().visibility.Join(*this); }
void Camera::Disabled() { Game::Instance().visibility.Leave(*this); }

Vec2 Camera::Pixels() const {
    if (Target) return {float(Target->width), float(Target->height)};
    return Game::Instance().visibility.pixels * (RectangleTo - RectangleFrom);
}

Vec2 Camera::HalfView(float distance) const {
    const Vec2 pixels = Pixels();
    const float up =
        OrthographicSize > 0 ? OrthographicSize : distance * std::tan(Rad(FieldOfView) / 2);
    // At 10 metres and 40 degrees, up is 3.64, and a picture of 1920 by 1080 makes 6.47 to the
    // side. A picture without height divides by 1 instead of 0.
    return {up * pixels.x / std::max(pixels.y, 1.f), up};
}

Vec2 Camera::Corner() const {
    return Target ? Vec2{0} : Game::Instance().visibility.pixels * RectangleFrom;
}

Vec3 Camera::ScreenPoint(Vec3 world) const {
    const Vec3 to = world - object->Position();
    const Vec3 seen{Dot(to, object->Right()), Dot(to, object->Up()), Dot(to, object->Forward())};
    // The distance loses its sign here and cannot be zero, so points behind are not mirrored; z
    // still tells them apart.
    const Vec2 half = HalfView(std::max(std::abs(seen.z), 1e-6f));
    const Vec2 at =
        Corner() + Pixels() * Vec2{0.5f + seen.x / half.x / 2, 0.5f - seen.y / half.y / 2};
    return {at.x, at.y, seen.z};
}

Camera::Ray Camera::RayThrough(Vec2 pixel) const {
    const Vec2 share = (pixel - Corner()) / Pixels(), half = HalfView(1);
    const Vec3 aside = object->Right() * ((share.x * 2 - 1) * half.x) +
                       object->Up() * ((1 - share.y * 2) * half.y);
    // Parallel rays differ in where they start, those in perspective in where they go.
    if (OrthographicSize > 0) return {object->Position() + aside, object->Forward()};
    return {object->Position(), Normalize(object->Forward() + aside)};
}

/*
 * Lays the beam from its own place towards the handler's aim point and stretches it to the first
 * thing hit, or shrinks it to almost nothing when no handler is above it or the item does not need
 * both hands.
 */
#include "kit/characters/items/LaserSight.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Item.h"
#include "kit/characters/items/ItemHandler.h"

namespace {

constexpr float kDark = 0.01f; // switched off: the item hangs, is loaded, or lies on a shelf

} // namespace

void LaserSight::LateFrame() {
    const auto* handler = object->GetAbove<ItemHandler>();
    const auto* item = object->GetAbove<Item>();
    if (!handler || (item && !item->NeedsBothHands())) return object->SetLocalScale(kDark);
    const Object& wielder = *handler->object;
    const Vec3 from = object->Position();
    Vec3 way = Normalize(handler->AimPoint(from) - from);
    if (Dot(way, wielder.Forward()) < 0)
        way = UpperBodyTrm ? UpperBodyTrm->Forward() : wielder.Forward();
    const auto hit =
        FirstInWay(Game::Instance().physics.RaycastAll(from, way, Range, {.ignore = &wielder}));
    object->SetRotation(Facing(way));
    // Only z grows: a hit at 7.5 metres makes the scale 7.5.
    object->SetLocalScale({1, 1, hit ? hit->distance : Range});
}

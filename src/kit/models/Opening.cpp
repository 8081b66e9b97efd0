/*
 * Moves the leaves by one share between shut and open. MoveTo sets a goal and enables the
 * component, Frame brings the share closer, and SetOpen ends the movement and disables it again.
 */
#include "kit/models/Opening.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"

namespace {

constexpr float kDegreesAMetre = 200;

} // namespace

void Opening::Created() {
    for (const auto& [leaf, side] : {std::pair{DoorL, 1.f}, {DoorR, -1.f}})
        if (leaf) leaves_.push_back({leaf, leaf->LocalPosition(), leaf->LocalRotation(), side});
    // Before this, leaves_ was empty, so an earlier SetOpen could only store its share.
    SetOpen(share_); // which a scene may have set while it was loading
}

void Opening::SetOpen(float share) {
    goal_ = share;
    Place(share);
    Harden();
    SetEnabled(false);
}

void Opening::MoveTo(bool open) {
    goal_ = open ? 1 : 0;
    if (share_ == goal_) return SetOpen(goal_);
    // The goal has changed by now, so an opening door lets people through before it first moves. A
    // closing one turns solid only when SetOpen puts its share at 0.
    Harden();
    SetEnabled(true);
}

void Opening::Frame() {
    // The speed is divided by the whole way to get shares: 95 degrees count as 95 / 200 = 0.475
    // metres, which takes 0.3 seconds at 1.6. Limits may be negative, hence the abs.
    const float whole = openType == OpenType::Slide ? SlideLimit : RotateLimit / kDegreesAMetre;
    const float way = Speed * Game::Instance().time.Delta / std::abs(whole);
    if (std::abs(goal_ - share_) <= way) return SetOpen(goal_);
    Place(Approach(share_, goal_, way));
}

void Opening::Place(float share) {
    share_ = share;
    const Vec3 axis{float(moveXYZ == XYZ::X), float(moveXYZ == XYZ::Y), float(moveXYZ == XYZ::Z)};
    // Reckoned from the shut place each time, so that no errors add up over the frames.
    for (const Leaf& leaf : leaves_)
        if (openType == OpenType::Slide)
            leaf.object->SetLocalPosition(leaf.place + axis * (leaf.side * share * SlideLimit));
        else
            leaf.object->SetLocalRotation(About(axis, leaf.side * share * RotateLimit) * leaf.turn);
}

void Opening::SetSolid(bool solid) {
    isSolid_ = solid;
    Harden();
}

void Opening::Harden() {
    for (const Leaf& leaf : leaves_)
        for (Collider* panel : leaf.object->GetAllBelow<Collider>(Among::All))
            panel->SetEnabled(isSolid_ && IsShut());
}

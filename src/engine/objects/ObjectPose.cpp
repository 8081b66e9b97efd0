/*
 * Works out world poses only when they are asked for. Setters write the local pose and call
 * PoseChanged, which marks the object and all below it stale; Matrix later rebuilds matrix, scale
 * and rotation together. World setters convert through the parent and end in the local ones.
 */
#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/objects/World.h"

namespace {

// Adds or takes off one turn at most: -30 becomes 330. The second test also catches a tiny
// negative angle that rounds to 360 when the turn is added.
Vec3 Positive(Vec3 degrees) {
    for (size_t i = 0; i < 3; ++i) {
        if (degrees[i] < 0) degrees[i] += 360;
        if (degrees[i] >= 360) degrees[i] -= 360;
    }
    return degrees;
}

// What has been read from an object and is written back stays the same to the bit.
Quat Unit(Quat q) { return std::abs(Dot(q, q) - 1) < 1e-6f ? q : Normalize(q); }

} // namespace

void Object::PoseChanged() {
    // Everything below a stale object is stale already, so the walk can stop here.
    if (isStale_) return;
    isStale_ = true;
    // Calls only if some watcher is not listed yet: watchers 3 with listed 1 leaves 2.
    if (watchers_ & ~listed_) Game::Instance().world.ListMoved(*this);
    for (const auto& child : children_) child->PoseChanged();
}

void Object::Watch(Watcher watcher) {
    watchers_ |= uint8_t(watcher);
    // Listed directly, as PoseChanged would do nothing for a stale object.
    Game::Instance().world.ListMoved(*this);
}

const Mat4& Object::Matrix() const {
    if (!isStale_) return matrix_;
    const Mat4 turned{rotation_};
    const Mat4 own{{turned[0].Xyz() * scale_.x, 0},
                   {turned[1].Xyz() * scale_.y, 0},
                   {turned[2].Xyz() * scale_.z, 0},
                   {position_, 1}};
    // The parent's Matrix must come first: it also refreshes the parent's worldScale_, which the
    // next line reads directly.
    matrix_ = parent_ ? parent_->Matrix() * own : own;
    worldScale_ = parent_ ? parent_->worldScale_ * scale_ : scale_;
    worldRotation_ = parent_ ? parent_->ToWorld(rotation_) : rotation_;
    isStale_ = false;
    return matrix_;
}

Quat Object::Rotation() const {
    Matrix();
    return worldRotation_;
}

Vec3 Object::WorldScale() const {
    Matrix();
    return worldScale_;
}

Quat Object::ToWorld(Quat rotation) const { return Rotation() * Mirrored(rotation, worldScale_); }

Quat Object::ToLocal(Quat rotation) const {
    return Mirrored(Inverse(Rotation()) * rotation, worldScale_);
}

Vec3 Object::LocalAngles() const { return Positive(AnglesOf(rotation_)); }
Vec3 Object::Angles() const { return Positive(AnglesOf(Rotation())); }

void Object::SetLocalPosition(Vec3 position) {
    position_ = position;
    PoseChanged();
}

void Object::SetLocalRotation(Quat rotation) {
    rotation_ = Unit(rotation);
    PoseChanged();
}

void Object::SetLocalScale(Vec3 scale) {
    scale_ = scale;
    PoseChanged();
}

void Object::SetLocalPose(Vec3 position, Quat rotation) {
    position_ = position;
    rotation_ = Unit(rotation);
    PoseChanged();
}

void Object::SetPosition(Vec3 position) {
    SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

void Object::SetRotation(Quat rotation) {
    SetLocalRotation(parent_ ? parent_->ToLocal(rotation) : rotation);
}

void Object::SetPose(Vec3 position, Quat rotation) {
    SetLocalPose(parent_ ? parent_->ToLocal(position) : position,
                 parent_ ? parent_->ToLocal(rotation) : rotation);
}

void Object::LookAt(Vec3 point) {
    const Vec3 way = point - Position();
    // A point at the object's own position gives no direction, so the rotation stays.
    if (Length(way) > 1e-6f) SetRotation(Facing(way));
}

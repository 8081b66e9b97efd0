/*
 * Lets the "center" below a figure drift from its old pose to the figure's new one. Begin stores
 * the world pose and must come before the figure is moved; the first LateFrame turns it into a
 * local one, which then fades to nothing.
 */
#include "kit/characters/Glide.h"

#include "engine/Game.h"

void Glide::Begin(Object& figure, float seconds) {
    Object* center = figure.Below("center");
    if (!center) return;
    auto* glide = figure.Get<Glide>();
    if (!glide) glide = &figure.Add<Glide>();
    glide->center_ = center;
    glide->from_ = center->Position();
    glide->fromTurn_ = center->Rotation();
    glide->isPlaced_ = false;
    glide->time_ = 0;
    glide->seconds_ = seconds;
    glide->SetEnabled(true);
}

void Glide::Offset(Object& figure, Vec3 place, Quat turn) {
    Object* center = figure.Below("center");
    if (!center) return;
    const auto* glide = figure.Get<Glide>();
    // During a glide the offset is added to the local pose found there, so a second call in the
    // same frame would add to the first.
    if (glide && glide->IsEnabled())
        center->SetLocalPose(place + turn * center->LocalPosition(),
                             turn * center->LocalRotation());
    else
        center->SetLocalPose(place, turn);
}

void Glide::LeaveThere(Object& bone) {
    if (!center_) return;
    // Before the first LateFrame the centre has already moved along with the figure; its old pose
    // is restored to find where the bone was seen.
    if (!isPlaced_) center_->SetPose(from_, fromTurn_);
    const Vec3 place = bone.Position();
    const Quat turn = bone.Rotation();
    // Disabled resets the centre and moves the bones below it, hence the pose is read before and
    // set after.
    SetEnabled(false);
    bone.SetPose(place, turn);
}

void Glide::LateFrame() {
    if (!center_) return SetEnabled(false);
    if (!std::exchange(isPlaced_, true)) {
        const Object& above = *center_->Parent();
        from_ = above.ToLocal(from_);
        fromTurn_ = above.ToLocal(fromTurn_);
    }
    time_ += Game::Instance().time.Delta;
    const float share = Ramp(0, seconds_, time_);
    // At a share of 0.25, an offset of 2 metres is down to 1.5.
    center_->SetLocalPose(from_ * (1 - share), Between(fromTurn_, {}, share));
    if (share >= 1) SetEnabled(false);
}

void Glide::Disabled() {
    if (center_) center_->SetLocalPose({}, {});
}

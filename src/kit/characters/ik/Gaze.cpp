/*
 * Turns spine, neck and eyes towards what a LookAtIK aims at, on top of the clip's pose. In each
 * frame the bones are straightened, Find gives a direction and how much it counts, TurnHead eases
 * towards it and TurnEyes covers what the head leaves over. Directions are degrees to the side and
 * up as seen from the chain's root, so they hold while the figure turns. It goes on after the look
 * has stopped, until head and eyes are back, and then switches itself off.
 */
#include "kit/characters/ik/Gaze.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "kit/characters/ik/Nearness.h"
#include "kit/figures/Face.h"

namespace {

constexpr float kNear = 14, kFar = 18;               // metres from the camera
constexpr float kTurnsTo = 72;                       // degrees to the side
constexpr float kTires = 80, kGivesUp = 115;         // likewise: what is behind is ignored
constexpr float kHighest = 40, kLowest = -35;        // degrees
constexpr float kHeadSeconds = 0.32f, kEyeRate = 18; // eyes are there long before the head
constexpr Vec2 kEyeRange{32, 26};                    // degrees
constexpr float kTooClose = 0.15f;                   // metres
constexpr float kNeckShare = 0.4f;                   // of the head's turn
constexpr float kLivelyEyes = 0.05f;                 // the weight with which they follow fully

} // namespace

void Gaze::Follow(LookAtIK& look) {
    look_ = look;
    SetEnabled(true);
}

// Both lists run from the body towards the head, as Turn gives the last bone the whole turn.
// Missing bones are left out, so either list may be empty.
void Gaze::Bind(const LookChain& chain) {
    chain_ = chain;
    animator_ = object->GetBelow<Animator>(Among::All);
    spine_.clear();
    neck_.clear();
    for (const Ref<Object>& bone : chain.Spine)
        if (bone) spine_.emplace_back(bone.Get());
    if (chain.Neck) neck_.emplace_back(chain.Neck.Get());
    if (chain.Head) neck_.emplace_back(chain.Head.Get());
}

void Gaze::LateFrame() {
    if (!look_) return SetEnabled(false);
    if (chain_ != look_->Chain) Bind(look_->Chain);
    const float nearness = animator_ ? NearnessOf(*animator_, kNear, kFar) : 0;
    if (nearness <= 0 || !chain_.Head || !chain_.Root) return;
    for (std::vector<BentBone>* bones : {&spine_, &neck_})
        for (BentBone& bone : *bones) bone.Straighten();
    const Interest interest = Find();
    TurnHead(interest, nearness);
    TurnEyes(interest);
    // Switching off earlier would make the head snap back to the clip.
    if (!look_->IsRunning() && share_.now < 0.001f && Length(eyes_) < 0.01f) SetEnabled(false);
}

// Straight ahead is 0 and 0; a way of {1, 0, 1} in the root's space is 45 degrees to the side. The
// clamp is for rounding, since asin has no answer beyond 1.
Gaze::Way Gaze::WayOf(Vec3 inWorld) const {
    const Vec3 way = Normalize(Inverse(chain_.Root->Rotation()) * inWorld);
    return {std::atan2(way.x, way.z) * 180 / kPi,
            std::asin(std::clamp(way.y, -1.f, 1.f)) * 180 / kPi};
}

Gaze::Interest Gaze::Find() const {
    const std::optional<Vec3> aim = look_->IsRunning() ? look_->Aim() : std::nullopt;
    if (!aim) return {};
    Vec3 from = chain_.Head->Position();
    if (chain_.Eyes.size() == 2 && chain_.Eyes[0] && chain_.Eyes[1])
        from = (chain_.Eyes[0]->Position() + chain_.Eyes[1]->Position()) / 2;
    // So close to the eyes, a tiny movement would swing the direction wildly.
    if (Distance(*aim, from) < kTooClose) return {};
    const Way way = WayOf(*aim - from);
    // Counts fully up to 80 degrees to the side and not at all from 115 on, so the head lets go
    // gradually of what passes behind.
    return {way, look_->Weight * (1 - Ramp(kTires, kGivesUp, std::abs(way.side)))};
}

void Gaze::TurnHead(const Interest& interest, float nearness) {
    const float seconds = Game::Instance().time.Delta;
    if (interest.share > 0) {
        // The head stops at 72 degrees while the interest lasts to 115, so something at 90 is
        // still looked at from the corner of the eye.
        const float side = std::clamp(interest.way.side, -kTurnsTo, kTurnsTo),
                    up = std::clamp(interest.way.up, kLowest, kHighest);
        // A head that is not turned yet starts with the new direction. Otherwise it would sweep
        // over from wherever it looked last.
        if (share_.now < 0.01f) side_ = {side}, up_ = {up};
        side_.Follow(side, kHeadSeconds, seconds);
        up_.Follow(up, kHeadSeconds, seconds);
    }
    // Runs without interest too: the direction stays as it was, and only its share fades.
    share_.Follow(interest.share, kHeadSeconds, seconds);
    const float share = share_.now * nearness;
    if (share < 0.001f) return;
    Turn(spine_, look_->BodyWeight * share);
    // Turn measures the head's direction anew, so the neck adds only what the spine has left to
    // do.
    Turn(neck_, look_->HeadWeight * share);
}

// All of the bones take part; the last one ends up turned that much of the way.
void Gaze::Turn(std::vector<BentBone>& bones, float weight) {
    if (bones.empty() || weight <= 0) return;
    const Quat root = chain_.Root->Rotation();
    const Way now = WayOf(chain_.Head->Forward());
    // The turn in the world that takes the head from its present way to the blended one: from 10
    // degrees to the side, with 50 wanted and weight 0.5, it goes to 30.
    const Quat turn =
        root * Turned({-Blend(now.up, up_.now, weight), Blend(now.side, side_.now, weight), 0}) *
        Inverse(root * Turned({-now.up, now.side, 0}));
    // Worked out before the loop, because turning the lower bones carries the last one along. Set
    // at the end, it undoes whatever they added.
    const Quat last = turn * bones.back()->Rotation();
    for (size_t i = 0; i + 1 < bones.size(); ++i)
        bones[i].Turn(Between({}, turn, kNeckShare) * bones[i]->Rotation());
    bones.back().Turn(last);
}

void Gaze::TurnEyes(const Interest& interest) {
    Vec2 wanted;
    if (interest.share > 0) {
        // Read after the head has turned, so the eyes only make up the difference.
        const Way head = WayOf(chain_.Head->Forward());
        const float follow = interest.share * look_->EyesWeight / kLivelyEyes;
        wanted = {std::clamp((interest.way.side - head.side) / kEyeRange.x * follow, -1.f, 1.f),
                  std::clamp((interest.way.up - head.up) / kEyeRange.y * follow, -1.f, 1.f)};
    }
    // The exponential makes the pace independent of the frame rate: about 83 percent of the way is
    // done in 0.1 seconds.
    eyes_ += (wanted - eyes_) * (1 - std::exp(-kEyeRate * Game::Instance().time.Delta));
    if (!face_) face_ = object->Get<Face>();
    if (face_) face_->LookTo(eyes_);
}

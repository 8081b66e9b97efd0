/*
 * Lifts the character onto a ledge along a path worked out here, step by step. CanStartAbility
 * searches with Find and keeps the result in ledge_; AbilityStarted takes hold of the body and
 * puts the hands on the edge; Move carries share_ from 0 to 1, which lets the ability stop;
 * AbilityStopped gives body and hands back. AbilityStarted does not search by itself, so ledge_
 * must have been filled before.
 */
#include "kit/characters/abilities/ShortClimb.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/ik/CharacterIK.h"

namespace {

constexpr float kNear = 0.45f;                          // metres to the wall
constexpr float kInside = 0.3f;                         // where it stands, behind the edge
constexpr float kLevel = 0.8f;                          // the least upward part of the top's normal
constexpr float kHandsApart = 0.2f;                     // each from the middle
constexpr float kLetsGo = 0.6f;                         // share of the climb
constexpr float kOutOfWater = 0.95f, kLeastOut = 0.45f; // metres above the surface
constexpr float kWants = 0.5f;                          // of the stick

} // namespace

ShortClimb::ShortClimb() {
    m_InputName = "Jump";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::Automatic;
    m_TransitionDuration = 0.1f;
}

// A pier has no wall below the water.
std::optional<RayHit> ShortClimb::FindWall() const {
    const float size = object->WorldScale().y;
    const auto wallAt = [&](float height) {
        return Game::Instance().physics.Raycast(object->Position() + Vec3{0, height, 0},
                                                object->Forward(),
                                                (m_Controller->Radius + kNear) * size,
                                                {.mask = Layer::kGround, .ignore = object.Get()});
    };
    // Just above what the controller can step onto, so that a low kerb is not taken for a wall.
    auto wall = wallAt(m_Controller->m_MaxStepHeight * size + 0.05f);
    // Tried only when the first ray has missed: 0.1 and then 0.4 metres above the surface.
    for (const float above : {0.1f, 0.4f})
        if (!wall && Afloat > 0) wall = wallAt(Afloat + above);
    return wall;
}

bool ShortClimb::Find(Ledge& ledge) const {
    const Physics& physics = Game::Instance().physics;
    const Query solid{.mask = Layer::kGround, .ignore = object.Get()};
    const float size = object->WorldScale().y;
    // On land 1.15 for an adult. With 1.2 metres of water it is 2.15; at size 0.4 the share above
    // water would be 0.38, so the least of 0.45 counts instead.
    const float highest = ledge.highest =
        Afloat > 0 ? Afloat + std::max(kOutOfWater * size, kLeastOut) : m_MaxHeight * size;
    const float radius = m_Controller->Radius * size, step = m_Controller->m_MaxStepHeight * size;
    const Vec3 feet = object->Position(), up{0, 1, 0};
    const auto wall = FindWall();
    if (!wall) return false;
    // Straight into the wall, however slantingly the character faces it.
    ledge.ahead = Normalize(Vec3{-wall->normal.x, 0, -wall->normal.z});
    const Vec3 above = wall->point + ledge.ahead * (kInside * size);
    // Looks down from 0.1 above the highest reach and ends 0.1 above the feet: for 1.15, from 1.25
    // down to 0.1.
    const auto top =
        physics.Raycast({above.x, feet.y + highest + 0.1f, above.z}, {0, -1, 0}, highest, solid);
    // A normal of 0.8 upwards allows a slope of about 37 degrees. Whatever is lower than a step is
    // left to walking.
    if (!top || top->normal.y < kLevel || top->point.y - feet.y < step) return false;
    ledge.top = top->point;
    ledge.edge = {wall->point.x, top->point.y, wall->point.z};
    // Room to stand.
    const float height = m_Controller->Height * size;
    // One sphere near the feet and one at the head. The lower one is raised and a little thinner,
    // so that a flat top does not itself count as an obstacle.
    return physics.OverlapSphere(ledge.top + up * (radius + 0.1f), radius * 0.9f, solid).empty() &&
           physics.OverlapSphere(ledge.top + up * (height - radius), radius * 0.9f, solid).empty();
}

bool ShortClimb::CanStartAbility() {
    if (!m_Controller || !m_Controller->m_Grounded) return false;
    // A button is wish enough. An automatic climb also needs the stick pushed forward, or merely
    // standing at a ledge would set it off.
    const bool isWanted =
        m_StartType != AbilityStartType::Automatic || m_Controller->m_RelativeInput.z > kWants;
    return isWanted && Find(ledge_);
}

void ShortClimb::AbilityStarted() {
    // It is still 1 after a finished climb, and CanStopAbility would end the new one at once.
    share_ = 0;
    from_ = object->Position();
    m_Controller->StopMovement();
    // AbilityStopped must let go again under the same holder.
    HeldBody::Take(*object, *this, {.off = Hold::Weight | Hold::Freedom | Hold::Shape});
    HoldOn(true);
    Ability::AbilityStarted();
}

void ShortClimb::HoldOn(bool on) {
    auto* ik = object->Get<CharacterIK>();
    if (!ik) return;
    for (const Limb hand : {Limb::LeftHand, Limb::RightHand}) {
        const float side = hand == Limb::LeftHand ? -kHandsApart : kHandsApart;
        // 0.2 metres to each side of the point where the wall was hit, and 0.06 in from the edge.
        const Vec3 place =
            ledge_.edge + ledge_.ahead * 0.06f + Cross({0, 1, 0}, ledge_.ahead) * side;
        if (on)
            ik->Reach(hand, {.Place = place}, 0.15f);
        else
            ik->Release(hand, 0.25f);
    }
}

// First up, then ahead.
bool ShortClimb::Move() {
    const float height = ledge_.top.y - from_.y;
    // The full reach takes m_Seconds, half of it three quarters of that. The fixed half keeps low
    // climbs from becoming a jerk.
    const float seconds = m_Seconds * (0.5f + 0.5f * height / ledge_.highest);
    const float before = share_;
    share_ = std::min(share_ + Game::Instance().time.StepSeconds / seconds, 1.f);
    // True in just the one step that crosses 0.6, so the hands are released once.
    if (before < kLetsGo && share_ >= kLetsGo) HoldOn(false);
    // It rises from 0.1 to 0.75 of the climb and goes ahead from 0.45 to the end. The overlap
    // rounds the corner, and the late start ahead keeps the body from passing through the wall.
    const float risen = Ramp(0.1f, 0.75f, share_), gone = Ramp(0.45f, 1, share_);
    m_Controller->SetPosition({Blend(from_.x, ledge_.top.x, gone),
                               Blend(from_.y, ledge_.top.y, risen),
                               Blend(from_.z, ledge_.top.z, gone)});
    m_Controller->SetRotation(Between(object->Rotation(), Facing(ledge_.ahead), 0.2f));
    // A shorter climb plays faster: 0.75 seconds gives about 1.33.
    if (m_Animator) m_Animator->SetSpeed(AnimationLayer::Base, 1 / seconds);
    return false;
}

void ShortClimb::AbilityStopped() {
    // Needed as well as the release in Move, since a forced stop can come before the hands have
    // let go.
    HoldOn(false);
    HeldBody::LetGo(*object, *this);
    Ability::AbilityStopped();
}

std::string_view ShortClimb::GetDestinationState(AnimationLayer layer) {
    return layer <= AnimationLayer::RightArm ? std::string_view(m_StateName) : std::string_view();
}

/*
 * Keeps two characters hand in hand by placing one of them beside the other. SetHoldHands switches
 * off the partner's own control, physics and falling, and notes where it stands. From then on
 * Frame checks whether both can go on, passes on the leader's jumps and sets the partner's pose,
 * and LateFrame joins the hands where the two have come to stand. Bearing, distance and height are
 * kept from frame to frame and only eased towards their aims, so the partner does not jerk. Every
 * end goes through EndHoldHands, which gives back what was taken.
 */
#include "conversation/contact/HoldHandsIKManager.h"

#include "actions/DamageVisualization.h"
#include "actions/DanceGeneric.h"
#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/Situation.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/KeptApart.h"
#include "editor/props/HeldUp.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Does.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/following/Duties.h"
#include "npc/following/Following.h"
#include "npc/following/WaitsOutside.h"
#include "persistence/settings/SettingManager.h"
#include "vehicles/fleet/CarManager.h"

namespace {

constexpr float kApart = 0.54f;                   // metres between two adults
constexpr float kHeadsApart = 0.46f;              // at least, if their heads were all of them
constexpr float kFromAnimal = 0.36f;              // metres between an adult and its side
constexpr float kUmbrella = 0.75f;                // metres from who holds it to somebody taller,
constexpr float kTaller = 1.15f;                  // by so much
// Compared with a squared length, so hands part at about 3.16 metres, height included.
constexpr float kTooFar = 10;                     // squared metres
constexpr float kSides[] = {90, 115, 140, 160};   // degrees from ahead: beside, or behind
constexpr float kElbow = 0.2f, kBreast = 0.9f;    // metres: what has to be free, and how high
constexpr float kOverSteps = 0.55f;               // the same: nobody walks over benches
constexpr float kSwings = 0.12f, kSteps = 0.08f;  // seconds it takes to follow a turn, and a step
constexpr float kCloser = 0.8f;                   // seconds: nobody comes close in front
constexpr float kStepUp = 0.7f, kStepDown = 1.2f; // metres

constexpr float kTurns = 200; // degrees a second: nobody is swung about
constexpr float kStays = 10;  // seconds, by whoever sits down: long enough to be asked along

// Needs the hands, or is hurt.
bool IsBusy(const Object& who) {
    return !Ability::CanAct(who) || !HasFreeHands(who) || IsArmed(who) ||
           Does<DamageVisualization>(who);
}

// Not merely lands, as at the foot of a slide.
bool Falls(const Object& who) {
    return Does<Fall>(who) && !who.Get<CharacterController>()->m_Grounded;
}

// Magic has made one of them tiny, or a giant: their hands are far apart.
bool AreOutOfReach(const Object& leader, const Object& partner) {
    // Only a difference counts: two who are both tiny still reach each other. Without a status on
    // either side nobody is out of reach.
    const auto *one = leader.Get<CharacterStatus>(), *other = partner.Get<CharacterStatus>();
    return one && other && (one->isSmall != other->isSmall || one->isBig != other->isBig);
}

// Children's heads need more room than the rest of them, and so does their umbrella.
float ApartOf(Object& leader, Object& partner) {
    const float size = BodySizeOf(leader);
    // An animal's width does not follow from its size, so its radius is added: beside a leader of
    // size 1, one with a radius of 0.3 walks 0.66 metres away.
    if (partner.Get<DanceGeneric>())
        return kFromAnimal * size + partner.Get<CharacterController>()->Radius;
    const bool isAtEyes = leader.Get<HeldUp>() && BodySizeOf(partner) > kTaller * size;
    // The largest demand wins. Two of size 1 walk 0.54 metres apart. If the partner has size 0.5
    // and head size 0.9, the bodies ask for 0.405 and the heads for 0.437, so the heads decide. A
    // partner of size 1.2 beside a held umbrella gets 0.75 instead of 0.594.
    return std::max({kApart * (size + BodySizeOf(partner)) / 2,
                     kHeadsApart * (HeadSizeOf(leader) + HeadSizeOf(partner)) / 2,
                     isAtEyes ? kUmbrella : 0});
}

void Mark(Object& who, bool isHolding) {
    if (auto* mind = who.Get<CharacterAI>()) mind->isHoldHands = isHolding;
}

} // namespace

bool HoldHandsIKManager::CanLead(const Object& leader, const Object& partner) {
    return Encounter::CanMeet(leader, partner) && !Does<Swim>(leader) && !Does<Swim>(partner) &&
           !AreOutOfReach(leader, partner) && !WaitsOutside(partner, leader, leader.Position());
}

void HoldHandsIKManager::SetHoldHands(Object& charaA, Object& charaB) {
    for (Object* who : {&charaA, &charaB}) {
        EmptyHands(*who);
        GetUp(*who);
    }
    // Has to be set before Hold, which hands the leader on to HeldBody.
    leader_ = charaA;
    partner_ = charaB;
    isHolding_ = true;
    HoldHands_MoveTarget = {};
    HandsTarget = {};
    // The easing starts from where the partner really stands, so it walks into place and does not
    // jump there. A partner one metre along x gives a bearing of 90 degrees, counted from the z
    // axis as At counts it.
    const Vec3 way = charaB.Position() - charaA.Position();
    bearing_ = std::atan2(way.x, way.z) * 180 / kPi;
    apart_ = Length(Level(way));
    height_ = way.y;
    auto& controller = *charaA.Get<CharacterController>();
    turnedBefore_ = std::exchange(controller.m_RotationSpeed, kTurns);
    WearBagAt(Hip::Left, charaA); // not between them
    Hold(charaB);
    for (Object* who : {&charaA, &charaB}) {
        Mark(*who, true);
        if (auto* anime = who->Get<GenericAnime>()) anime->StopGenericAnime(); // stands up for it
    }
}

void HoldHandsIKManager::Hold(Object& partner) {
    GetOutOfCar(partner);
    if (auto* mind = partner.Get<CharacterAI>()) {
        SetOut(*mind);
        // Interrupted in this manager's name; Release has to give the same name to GoOn, and
        // likewise to HeldBody.
        Interrupt(*mind, MoveMode::Stop, this);
        mind->WaitMode = false; // for the player, who takes it along now
        mind->CharaView(true);
        if (mind->m_IsRendered) mind->m_IsRendered->StopBecame();
    }
    HeldBody::Take(
        partner, *this,
        {.off = Hold::Weight | Hold::Physics | Hold::Control | Hold::Falling | Hold::Navigation,
         .through = leader_.Get()});
}

void HoldHandsIKManager::EndHoldHands() {
    // The flag falls first, so a second call, or one that comes back from the steps below, does
    // nothing and restores nothing twice.
    if (!std::exchange(isHolding_, false)) return;
    for (const Ref<Object>& who : {leader_, partner_})
        if (who) {
            Mark(*who, false);
            Handclasp::LetGo(*who);
        }
    if (leader_) {
        leader_->Get<CharacterController>()->m_RotationSpeed = turnedBefore_;
        WearBagAt(Hip::Right, *leader_);
    }
    // Release still asks whether the leader sits, so both references are cleared only after it.
    if (partner_) Release(*partner_);
    leader_ = partner_ = nullptr;
}

void HoldHandsIKManager::LetGoOf(const Object& who) {
    const bool isHeld = instance_ && (instance_->leader_ == &who || instance_->partner_ == &who);
    if (isHeld) instance_->EndHoldHands();
}

void HoldHandsIKManager::Release(Object& partner) {
    if (auto* jump = partner.Get<Jump>(); jump && std::exchange(isLeaping_, false))
        jump->StopAbility(true);
    HeldBody::LetGo(partner, *this);
    auto* mind = partner.Get<CharacterAI>();
    if (auto* animal = partner.Get<DanceGeneric>()) animal->ResetAvatar();
    if (!mind) return;
    if (mind->m_IsRendered && !mind->IsPlayed()) mind->m_IsRendered->StartBecame();
    GoOn(*mind, this);
    if (leader_ && Does<Sit>(*leader_) && !IsFollowing(*mind)) // companions sit down, too
        InterruptFor(*mind, kStays);
}

// Otherwise the leader would keep the slower turning and the partner would stay without control of
// its own.
void HoldHandsIKManager::Destroyed() { EndHoldHands(); }

bool HoldHandsIKManager::Keeps(const CharacterAI& mind) const {
    return isHolding_ && partner_ == mind.object;
}

bool HoldHandsIKManager::CanAct(const Object& player) const {
    return isHolding_ && leader_ == &player && SettingManager::Chosen().ActionHoldHandsEnd;
}

bool HoldHandsIKManager::CanGoOn() const {
    // Either may have been removed since the last frame; everything below relies on both being
    // there.
    if (!leader_ || !partner_ || !leader_->IsActive() || !partner_->IsActive()) return false;
    const Vec3 way = leader_->Position() - partner_->Position();
    return leader_->tag == "Player" && Dot(way, way) < kTooFar &&
           (isLeaping_ || !Falls(*leader_)) && !IsBusy(*leader_) && !IsBusy(*partner_) &&
           CanLead(*leader_, *partner_);
}

void HoldHandsIKManager::Frame() {
    if (!isHolding_) return;
    if (!CanGoOn()) return EndHoldHands();
    NoteVisit();
    JumpAlong();
    // JumpAlong may have let go and cleared both references, which WalkBeside uses unchecked.
    if (isHolding_) WalkBeside();
}

// Whoever cannot is let go.
void HoldHandsIKManager::JumpAlong() {
    const bool isInAir = !leader_->Get<CharacterController>()->m_Grounded || Does<Fall>(*leader_);
    // A leap begins with the jump and lasts until the leader is on the ground again, even if the
    // jump itself has ended by then. Stepping off an edge is no leap, so CanGoOn parts them in
    // that fall.
    const bool leaps = Does<Jump>(*leader_) || (isLeaping_ && isInAir);
    // Only a change goes on: the partner's jump is started once at the take-off and stopped once
    // at the landing.
    if (std::exchange(isLeaping_, leaps) == leaps) return;
    auto* jump = partner_->Get<Jump>();
    if (!jump) return EndHoldHands();
    if (leaps)
        jump->StartAbility();
    else
        jump->StopAbility(true);
}

Vec3 HoldHandsIKManager::At(float bearing) const {
    return leader_->Position() + Turned({0, bearing, 0}) * Vec3{0, 0, apart_};
}

// Through doors one goes behind the other.
float HoldHandsIKManager::FreeSide() const {
    const float ahead = leader_->Angles().y;
    const Vec3 from = leader_->Position();
    const auto isFree = [&](Vec3 way, float height) {
        return !Game::Instance().physics.SphereCast(from + Vec3{0, height, 0}, kElbow, way,
                                                    Length(way), {.mask = Layer::kGround});
    };
    // The first free side wins, so beside comes before behind. With a wall 0.4 metres to the right
    // and 0.54 between them, 90, 115 and 140 degrees all touch it; at 160 the partner is 0.18
    // metres to the side, and with the 0.2 of the sphere just fits. If none is free, straight
    // behind is taken untested.
    for (const float side : kSides) {
        const Vec3 way = At(ahead + side) - from;
        if (isFree(way, kBreast * BodySizeOf(*partner_)) && isFree(way, kOverSteps))
            return ahead + side;
    }
    return ahead + 180;
}

void HoldHandsIKManager::WalkBeside() {
    const float seconds = Game::Instance().time.Delta;
    // While time stands still the partner stays as it is.
    if (seconds <= 0) return;
    // The difference is wrapped, so from 350 to 10 degrees the partner swings by 20 and not all
    // the way round.
    bearing_ += WrappedAngle(FreeSide() - bearing_) * Covered(seconds, kSwings);
    apart_ = Blend(apart_, ApartOf(*leader_, *partner_), Covered(seconds, kCloser));
    const float left = leader_->Get<CharacterController>()->m_PrevGroundHeight;
    // The height of the jump is taken off before the ground is looked for and added again
    // afterwards. With the leader at 1.5 over ground at 1.0, the ray is cast around 1.0; if the
    // partner's ground is at 1.2, its height settles at 0.2 and it ends at 1.7, as far above its
    // own ground as the leader.
    const float leap = isLeaping_ ? std::max(leader_->Position().y - left, 0.f) : 0;
    // The arrangement is in the leader's view and is turned into the world's first. Its level part
    // counts before the ray, so the ground is sought under the final place; its height is added
    // last, so it does not mix with the ground's.
    const Vec3 moved = PartnerKeptApart(leader_->Rotation() * HoldHands_MoveTarget,
                                        At(bearing_) - leader_->Position());
    Vec3 at = At(bearing_) + Level(moved) - Vec3{0, leap, 0};
    const auto ground =
        Game::Instance().physics.Raycast(at + Vec3{0, kStepUp, 0}, {0, -1, 0}, kStepUp + kStepDown,
                                         {.mask = Layer::kGround, .ignore = partner_.Get()});
    // Where the ray finds no ground, the partner eases back to the leader's level.
    height_ = Blend(height_, ground ? ground->point.y - at.y : 0, Covered(seconds, kSteps));
    at.y += height_ + leap + moved.y;
    const float yaw = partner_->Angles().y;
    const float turn = WrappedAngle(leader_->Angles().y - yaw) * Covered(seconds, kSwings);
    partner_->SetPose(at, Turned({0, yaw + turn, 0}));
}

void HoldHandsIKManager::LateFrame() {
    if (!isHolding_ || !leader_ || !partner_) return;
    const Vec3 between = Level(partner_->Position() - leader_->Position());
    // HandsTarget is in the leader's view, so the way between them is turned into that view before
    // its limits are taken from it.
    Handclasp::Join(*leader_, *partner_,
                    HandsKeptApart(HandsTarget, Inverse(leader_->Rotation()) * between));
}

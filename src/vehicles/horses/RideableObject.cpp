/*
 * Lends a horse to one rider at a time and returns it to its own life afterwards. WaitFor reserves
 * and halts it; BeLed gives it to the player's reins or, under anybody else, back to its own mind;
 * LetGo takes rider and reins away again. From then on GoHomeUnseen looks every few seconds
 * whether the horse may be put back home and its mind go on. In between, LateFrame lets riders
 * sway with the back and keeps the pillion in place.
 */
#include "vehicles/horses/RideableObject.h"

#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Jump.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/following/Following.h"
#include "vehicles/horses/Bridle.h"
#include "vehicles/horses/Reins.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/ramming/KnockOver.h"

namespace {

constexpr const char* kPoints[] = {"PositionBig1",    "PositionBig2",     "PositionMiddle1",
                                   "PositionMiddle2", "PositionMiddle3",  "PositionSmall1",
                                   "PositionSmall2",  "PositionCatButler"};
constexpr float kLeap = 6.6f;               // metres a second, upwards
constexpr float kLooks = 3;                 // seconds from one look for its rider to the next
constexpr float kNotices = 0.5f, kNear = 6; // seconds; metres from who comes to ride it
constexpr float kKnocksOver = 3.5f, kNever = 1e9f; // metres a second
constexpr float kFar = 75;                         // metres: nobody sees who is gone
constexpr float kAtHome = 25;                      // metres

} // namespace

void RideableObject::Created() {
    isRiding = false;
    rider_ = nullptr;
    home_ = object->Position();
    SitPosition = object->Below("SitPosition");
    for (int i = 0; i < kCharacterHeights; ++i)
        PointOf(CharacterHeightTypeID(i)) = object->Below(kPoints[i]);
    back_ = object->Below("spine");
    // Remembers where the seat lies on the back's bone before it moves. Swing measures the sway
    // against this.
    if (back_ && SitPosition) saddle_ = back_->ToLocal(SitPosition->Position());
    if (auto* jump = object->Get<::Jump>()) jump->Speed = kLeap;
    reins_ = object->Get<Reins>();
    if (!reins_) reins_ = object->Add<Reins>([](Reins& reins) { reins.SetEnabled(false); });
    reins_->SetEnabled(false);
    bridle_ = object->Get<Bridle>();
    if (!bridle_) bridle_ = object->Add<Bridle>();
    AddPillion();
    if (back_ && pillion_) {
        body_ = object->Below("hips")->Parent();
        behind_ = body_->ToLocal(pillion_->object->Position());
    }
    if (!object->Get<CarAttack>())
        object->Add<CarAttack>([](CarAttack& attack) { attack.m_DefaultImpactSound = "Horse"; });
    if (!object->Get<KnockOver>()) object->Add<KnockOver>();
    // Comes last, as it needs both components from above.
    Ram(nullptr);
}

// Under a rider it makes its way through a crowd.
void RideableObject::Ram(Object* rider) {
    auto& attack = *object->Get<CarAttack>();
    attack.SetAttacker(rider ? rider : object.Get());
    attack.AttackSwitch(rider, true);
    // No horse gets as fast as kNever, so without a rider it knocks nobody over.
    object->Get<KnockOver>()->LeastSpeed = rider ? kKnocksOver : kNever;
}

void RideableObject::AddPillion() {
    Object* behind = object->Below("SitPoints[0]");
    if (!behind) return;
    pillion_ = behind->Get<SitObject>();
    if (pillion_) return;
    pillion_ = behind->Add<SitObject>([&](SitObject& seat) {
        seat.Furniture = object;
        seat.HorsePose = seat.MoveInstant = seat.IsKinematicON = seat.ParentSet = true;
        seat.FallON = false;
    });
}

const Object& RideableObject::GetSitPosition(CharacterHeightTypeID height) const {
    const Object* point = PointFor(height);
    // Falls back from the point for this height to the common seat, and then to the horse itself,
    // so there is something to return in each case.
    return point ? *point : SitPosition ? *SitPosition : *object;
}

SitObject* RideableObject::Pillion() const { return pillion_.Get(); }

float RideableObject::Speed() const {
    const auto* controller = object->Get<CharacterController>();
    return controller ? Length(Level(controller->Velocity())) : 0;
}

void RideableObject::Started() { Every(0, kNotices, &RideableObject::LetComeNear); }

// It strolls on when nobody wants to ride it after all, and comes along when asked.
void RideableObject::LetComeNear() {
    const auto* system = SystemManager::Instance();
    auto* mind = object->Get<CharacterAI>();
    if (isRiding || !mind || IsFollowing(*mind)) return;
    if (!system || Distance(object->Position(), system->cPos) > kNear) return;
    // Each pause lasts a second and is renewed every half second, so it doesn't lapse while
    // somebody is near, and ends within a second after.
    InterruptFor(*mind, 2 * kNotices);
}

void RideableObject::WaitFor(Object& rider) {
    isRiding = true;
    rider_ = rider;
    // Otherwise a look left over from the last ride could put the horse back home under its new
    // rider.
    Cancel(&RideableObject::GoHomeUnseen);
    if (auto* mind = object->Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop, this);
    if (auto* status = object->Get<CharacterStatus>()) status->MovedFlag = true;
    if (auto* sight = object->GetBelow<IsRendered>(Among::All)) sight->StopBecame();
    // Keeps navigation off while the rider comes. For the player this lasts until LetGo, for
    // others until BeLed.
    HeldBody::Take(*object, *this,
                   {.off = Hold::Navigation, .also = {object->Get<NavMeshAgentBridge>()}});
    Halt();
}

void RideableObject::BeLed() {
    if (!rider_) return;
    Ram(rider_.Get());
    bridle_->Rider = rider_;
    if (rider_->tag == "Player") {
        reins_->Rider = rider_;
        // Enabling the reins also clears IsHalting, which WaitFor has set through Halt.
        reins_->SetEnabled(true);
        return;
    }
    // Under anybody else the horse walks by its own mind, so its navigation is given back before
    // that goes on.
    HeldBody::LetGo(*object, *this);
    if (auto* mind = object->Get<CharacterAI>()) GoOn(*mind, this);
}

void RideableObject::Halt() {
    reins_->IsHalting = true;
    // Reins that are off don't run their Step, so the controller has to be stopped directly.
    if (!reins_->IsEnabled())
        if (auto* controller = object->Get<CharacterController>()) controller->StopMovement();
}

// Below a ceiling it leaps only as high as there is room over its rider.
float RideableObject::LeapHere(float weight) const {
    constexpr float kCrown = 0.6f; // metres over the head's joint, and for the view
    const auto* status = rider_ ? rider_->Get<CharacterStatus>() : nullptr;
    if (!status || !status->Headtrm) return kLeap;
    const Physics& physics = Game::Instance().physics;
    // The height of a full leap is v² / 2g: with a pull of 10, 6.6 metres a second reach 2.18
    // metres. A ceiling further above the head than that and the crown doesn't matter.
    const float pull = -physics.Gravity().y * weight, highest = kLeap * kLeap / (2 * pull);
    const auto ceiling = physics.Raycast(status->Headtrm->Position(), {0, 1, 0}, highest + kCrown,
                                         {.mask = Layer::kGround, .ignore = object.Get()});
    if (!ceiling) return kLeap;
    const float room = ceiling->point.y - status->Headtrm->Position().y - kCrown;
    // The same formula solved for speed: one metre of room at a pull of 10 allows 4.47 metres a
    // second. With no room the speed is 0.
    return std::min(std::sqrt(2 * pull * std::max(room, 0.f)), kLeap);
}

void RideableObject::Jump() {
    auto* controller = object->Get<CharacterController>();
    auto* jump = object->Get<::Jump>();
    if (!jump || !controller) return;
    // Set anew for each jump, since the last one may have been lowered by a ceiling.
    jump->Speed = LeapHere(controller->Weight);
    controller->TryStartAbility(*jump);
}

void RideableObject::LetGo() {
    isRiding = false;
    rider_ = bridle_->Rider = nullptr;
    Ram(nullptr);
    // Turning the reins off also stops the controller's movement, through their Disabled.
    reins_->SetEnabled(false);
    HeldBody::LetGo(*object, *this);
    // A path from before the ride needn't fit the place where the rider left the horse.
    if (auto* agent = object->Get<NavAgent>()) agent->ForgetPath();
    if (auto* sight = object->GetBelow<IsRendered>(Among::All)) sight->StartBecame();
    Every(0, kLooks, &RideableObject::GoHomeUnseen);
}

bool RideableObject::Keeps(const CharacterAI&) const {
    // The horse stays kept after the ride too, until GoHomeUnseen cancels its own repetition.
    return isRiding || IsWaiting(&RideableObject::GoHomeUnseen);
}

// Whom it goes along with, it follows from where it stands.
void RideableObject::GoHomeUnseen() {
    const auto* system = SystemManager::Instance();
    auto* mind = object->Get<CharacterAI>();
    const Vec3 here = object->Position();
    // Within 25 metres of home, or when it follows somebody, it isn't moved, and its mind goes on
    // at once even if it is seen.
    const bool stays = Distance(here, home_) < kAtHome || (mind && IsFollowing(*mind));
    // Both places must be far from the viewer, as the horse vanishes from one and appears at the
    // other. Without a system it counts as seen.
    const bool isSeen =
        !system || Distance(here, system->cPos) < kFar || Distance(home_, system->cPos) < kFar;
    if (!stays && isSeen) return;
    // Cancelled before the mind goes on, so that Keeps no longer holds the horse by then.
    Cancel(&RideableObject::GoHomeUnseen);
    auto* controller = object->Get<CharacterController>();
    if (!stays && controller) controller->SetPosition(home_);
    if (auto* status = object->Get<CharacterStatus>()) status->MovedFlag = false;
    if (mind) GoOn(*mind, this);
}

void RideableObject::LateFrame() {
    if (!back_ || !SitPosition) return;
    for (const auto& each : object->Children())
        if (each->Get<CharacterController>()) Swing(*each);
    // Puts the seat back to its place relative to the parent of the hips, so the bones' movement
    // doesn't carry it off.
    if (pillion_) pillion_->object->SetPosition(body_->ToWorld(behind_));
}

void RideableObject::Swing(Object& rider) const {
    // How far the back's bone has carried the saddle away from the seat point, in the world's
    // axes.
    const Vec3 swing = back_->ToWorld(saddle_) - SitPosition->Position();
    // The offset counts in the rider's own axes and scale: a sway of 0.05 metres becomes 0.1 for a
    // rider of scale 0.5.
    Glide::Offset(rider, Inverse(rider.Rotation()) * swing / rider.WorldScale(), {});
}

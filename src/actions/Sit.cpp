#include "actions/Sit.h"

#include "actions/Companions.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/SitObject.h"
#include "actions/StandingRoom.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/CharacterIK.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kSitDown = 0.55f, kStandUp = 0.5f;  // seconds
constexpr float kTouches = 0.4f;                    // seconds after the arrival
constexpr float kSettles = 0.6f, kOthersSettle = 1; // seconds after the arrival
constexpr double kOffered = 0.5; // seconds after somebody has turned from the seat
constexpr float kPush = 0.1f, kPushOnSwivel = 0.2f; // of the stick: stands up
constexpr float kSwivel = 8;                        // degrees a step with the stick at its end
constexpr Vec3 kInFront[] = {{0, 0, 0.42f}, {0, 0, 0.5f}, {0, 0, 0.6f}}; // of deep seats
constexpr Vec3 kBeside[] = {
    {0.6f, 0, -0.05f}, {-0.6f, 0, -0.05f}, {0, 0, -0.5f}}; // the last one: on floors
constexpr float kFarthestGlide = 8;                        // metres, off a ride
constexpr float kWithin = 2; // metres from the seat, where there is no such place

// There, or on another seat of the same vehicle.
SitObject* FreeSeatWith(SitObject& first) {
    if (first.CanSit()) return &first;
    for (SitObject* seat : first.object->Parent()->GetAllBelow<SitObject>())
        if (seat->SitNearDefender && seat->CanSit()) return seat;
    return nullptr;
}

// In a spinning cup.
void Cheer(Object& rider) {
    constexpr float kSmiles = 10, kHeardWithin = 10; // seconds, metres
    if (auto* status = rider.Get<CharacterStatus>()) status->SetShapeSmile(kSmiles);
    if (auto* voice = rider.Get<ChatEvent>())
        voice->Chat(Localize::FindChat("ぐるぐる楽しい！"), kHeardWithin);
}

} // namespace

Sit::Sit() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_TransitionDuration = kSitDown;
}

void Sit::Created() {
    Ability::Created();
    m_RideID = RideID::None; // a copy of somebody seated stands
    SatOnFlag = isSat = false;
    Sitting = -1;
    if (auto* limbs = object->Get<CharacterIK>()) limbs->TableTop.reset();
}

void Sit::SetSitObject(SitObject* sitObj) {
    m_SitEventObject = sitObj;
    if (!m_Active) m_SitObject = sitObj; // nobody changes the seat under a sitter
}

void Sit::SetSmall(bool bl) {
    if (bl) CharacterHeightOriginal = CharacterHeightType;
    CharacterHeightType = bl ? CharacterHeightTypeID::CatButler : CharacterHeightOriginal;
}

bool Sit::CanStartAbility() {
    if (m_SitEventObject) {
        m_SitObject = m_SitEventObject;
        return m_SitObject->CanSit();
    }
    if (!IsEnabled() || !IsPlayer()) return false;
    const double now = Game::Instance().time.Now;
    if (SitObject* seat = SeatAhead()) {
        m_SitObject = seat;
        faced_ = now;
    }
    const bool isOffered = m_SitObject && now - faced_ < kOffered;
    return isOffered && m_SitObject->CanSit();
}

SitObject* Sit::SeatAhead() const {
    const auto hit = Game::Instance().physics.Raycast(object->Position() + object->Up() * 0.1f,
                                                      object->Forward(), m_MountDistance,
                                                      {.mask = m_SitLayer, .ignore = object.Get()});
    return hit ? hit->collider->object->Get<SitObject>() : nullptr;
}

void Sit::AbilityStarted() {
    if (Sitting >= 0) return;                     // already
    if (!m_SitObject || !m_SitObject->CanSit()) { // somebody else was faster
        m_Active = false;
        return;
    }
    SitObject& seat = *m_SitObject;
    m_Controller->MakeWayFor(*this);
    if (auto* anime = object->Get<GenericAnime>()) anime->FreeLegs();
    seat.GetSitPosition(CharacterHeightType, true, 0);
    Sitting = seat.GetSittingNum();
    Cscale = object->LocalScale();
    HeldBody::Take(*object, *this, {.through = &seat.Around()});
    if (IsPlayer() && seat.SitEventInstantON) seat.SitEventStart();
    Ability::AbilityStarted();
    SeatCompanions(); // who is near now: a ride may be some steps away
    GoThere();
}

Object* Sit::SeatPoint() const {
    return m_SitObject ? m_SitObject->GetSitPosition(CharacterHeightType, false, Sitting) : nullptr;
}

void Sit::GoThere() {
    const bool isUnseen = m_Animator && !m_Animator->IsSeen();
    if (m_SitObject->MoveInstant || isUnseen) return InPosition();
    m_Controller->MoveToTarget(PlaceToStand(object->Position()), SeatPoint()->Rotation(),
                               m_MinMoveToTargetSpeed, *this);
}

// In front of the seat, or beside it where a table is in the way.
Vec3 Sit::PlaceToStand(Vec3 nearTo) const {
    if (m_SitObject->Exit) return m_SitObject->Exit->Position();
    const Object& point = *SeatPoint();
    const float size = object->WorldScale().y;
    for (const Vec3& inFront : kInFront)
        if (const auto place = StandingRoom(point, {&inFront, 1}, size, nearTo)) return *place;
    const auto sides = std::span(kBeside).first(m_SitObject->HasFloor() ? 2 : 3);
    if (const auto place = StandingRoom(point, sides, size, nearTo)) return *place;
    return Game::Instance()
        .navigation.Nearest(point.Position(), kWithin)
        .value_or(point.Position());
}

void Sit::InPosition() {
    m_RideID = RideID::Mount;
    SatOnFlag = true;
    Glide::Begin(*object, kSitDown);
    LeanForwards();
    Stay();
    HoldBody();
    ShowState();
    After(kTouches, &Sit::TouchSeat);
    if (m_SitObject->object->name.find("CupColl") != std::string::npos) Cheer(*object);
    After(IsPlayer() ? kSettles : kOthersSettle, &Sit::isSatON);
    if (!IsPlayer()) return;
    if (auto* system = SystemManager::Instance()) system->isCharacterSitting = true;
    CameraSet();
}

void Sit::LeanForwards() {
    if (m_Animator && IsHumanoid(*object)) m_Animator->Play("Sit.Lean");
}

// An animal has no legs to let hang.
void Sit::Stay() {
    const Object& point = *SeatPoint();
    Vec3 at = point.Position();
    if (!IsHumanoid(*object)) at.y = m_SitObject->object->Position().y;
    m_Controller->StayAt(at, point.Rotation());
}

void Sit::HoldBody() {
    SitObject& seat = *m_SitObject;
    uint32_t off = Hold::Weight | Hold::Navigation;
    if (seat.Freeze) off |= Hold::Freedom;
    if (seat.IsKinematicON) off |= Hold::Physics | Hold::Freedom;
    if (!seat.ColliderON) off |= Hold::Shape;
    if (!seat.FallON) off |= Hold::Falling;
    Object* parent = seat.ParentSet_SitPosition ? SeatPoint()
                     : seat.ParentSet           ? seat.object.Get()
                                                : nullptr;
    HeldBody::Take(*object, *this, {.off = off, .parent = parent, .through = &seat.Around()});
    auto* limbs = object->Get<CharacterIK>();
    if (limbs && seat.TableTop > 0) limbs->TableTop = seat.object->Position().y + seat.TableTop;
}

void Sit::TouchSeat() { Game::Instance().audio.PlayAt("StepSoft", object->Position(), 0.6f); }

void Sit::isSatON() {
    if (!SatOnFlag) return;
    isSat = true;
    if (!IsPlayer()) return;
    if (auto* system = SystemManager::Instance()) system->isCharacterSat = true;
    if (m_SitObject && m_SitObject->SitEventON) m_SitObject->SitEventStart();
}

void Sit::CameraSet() {
    if (auto* system = SystemManager::Instance(); system && m_SitObject)
        m_SitObject->SetCamera(*system);
}

// Whoever goes along sits down, too, while there is room.
void Sit::SeatCompanions() {
    if (!m_SitObject->SitNearDefender) return;
    for (const Object* companion : CompanionsNear(*object)) {
        auto* sit = companion->Get<Sit>();
        SitObject* seat = FreeSeatWith(*m_SitObject);
        if (!sit || sit->m_Active || !seat) continue;
        sit->SetSitObject(seat);
        sit->StartAbility();
    }
}

bool Sit::Move() {
    if (!m_SitObject) {
        StopAbility(true);
        return true;
    }
    if (m_RideID == RideID::None) return true;
    const Vec3 stick = m_Controller->m_RelativeInput;
    const bool isOnSwivel = m_SitObject->RotateChair && m_SitObject->ChairParent;
    if (isOnSwivel)
        m_SitObject->ChairParent->SetLocalRotation(m_SitObject->ChairParent->LocalRotation() *
                                                   About({0, 1, 0}, kSwivel * stick.x));
    Stay();
    const bool wantsUp =
        isOnSwivel ? stick.z < -kPushOnSwivel : stick.z < -kPush || std::abs(stick.x) > kPush;
    if (wantsUp && isSat) StopAbility();
    return true;
}

std::string_view Sit::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    if (m_RideID == RideID::None || !isOfBody || !m_SitObject) return {};
    if (IsHumanoid(*object)) return m_SitObject->StateFor(Sitting);
    return layer == AnimationLayer::Base ? "Arm_Cat|Sit_idle_2" : "";
}

// Who kneels or lies has no feet on the floor.
bool Sit::CanUseIK(AnimationLayer layer) {
    return layer != AnimationLayer::Base || m_RideID == RideID::None || !m_SitObject ||
           m_SitObject->HasFloor();
}

void Sit::AbilityStopped() {
    const bool wasSeated = std::exchange(m_RideID, RideID::None) != RideID::None;
    SatOnFlag = isSat = false;
    Cancel(&Sit::isSatON);
    Cancel(&Sit::TouchSeat);
    const bool isFar = m_SitObject && m_SitObject->Exit &&
                       Distance(object->Position(), m_SitObject->Exit->Position()) > kFarthestGlide;
    if (wasSeated && !isFar) Glide::Begin(*object, kStandUp);
    if (wasSeated) LeanForwards();
    Ability::AbilityStopped();
    HeldBody::LetGo(*object, *this);
    if (auto* limbs = object->Get<CharacterIK>()) limbs->TableTop.reset();
    if (wasSeated) StepAside();
    if (m_SitObject) m_SitObject->ResetSittingNum(Sitting);
    Sitting = -1;
    m_SitEventObject = nullptr;
    if (DisableObject) EndMeal();
    if (auto* status = object->Get<CharacterStatus>()) {
        status->EatChatEnd = status->DrinkChatEnd = false;
        if (status->Sex == 1) status->SetShapeSkirtReset();
    }
    if (IsPlayer() && wasSeated) GiveBackView(isFar);
}

void Sit::EndMeal() {
    DisableObject->Destroy();
    if (auto* anime = object->Get<GenericAnime>()) anime->StopAbility();
}

void Sit::GiveBackView(bool atOnce) {
    auto* system = SystemManager::Instance();
    if (!system) return;
    system->isCharacterSitting = system->isCharacterSat = false;
    if (m_SitObject && m_SitObject->CameraBehind)
        system->cameras->CameraResetFromBehind();
    else if (system->cameras->m_CameraController)
        system->cameras->m_CameraController->SetStaticHeight(false, 0);
    system->cameras->CameraStateReset();
    if (atOnce && system->cameras->m_CameraController)
        system->cameras->m_CameraController->ImmediatePosition();
}

// Where the stick points, if there is a choice.
void Sit::StepAside() {
    if (!m_SitObject) return;
    const Quat look = Turned({0, AnglesOf(m_Controller->m_LookRotation).y, 0});
    const Vec3 stick = look * m_Controller->m_InputVector;
    m_Controller->SetPosition(PlaceToStand(object->Position() + stick));
    if ((m_SitObject->ParentSet || m_SitObject->ParentSet_SitPosition) && ParentBU)
        object->SetParent(ParentBU.Get());
    if (m_SitObject->ScaleReset) RestoreSize();
}

// It may have grown or shrunk on the seat.
void Sit::RestoreSize() {
    const auto* status = object->Get<CharacterStatus>();
    if (status && status->isBig && object->LocalScale() != Cscale)
        object->SetLocalScale(Vec3{status->OriginalSize * 3});
    else if (status && status->isSmall && object->LocalScale() != Cscale)
        object->SetLocalScale(Vec3{status->OriginalSize / 5});
    else
        object->SetLocalScale(Cscale);
}

#include "actions/Sleep.h"

#include "actions/Blanket.h"
#include "actions/Companions.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SleepObject.h"
#include "actions/StandingRoom.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/CameraController.h"

namespace {

constexpr float kSitDown = 0.5f, kOnEdge = 0.6f, kLieDown = 0.9f, kStandUp = 0.4f; // seconds
constexpr float kPush = 0.3f;                    // of the stick: gets up
constexpr float kRecovery = 0.02f;               // of health, each step
constexpr float kToEdge = 0.32f, kSeat = 0.435f; // metres, of an adult
constexpr float kLow = 0.25f;                    // a bed that one kneels on rather than sits
constexpr Vec3 kBeside[] = {{0.8f, 0, 0.1f}, {-0.8f, 0, 0.1f}, {0, 0, 1.4f}};

} // namespace

Sleep::Sleep() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_TransitionDuration = kSitDown;
}

void Sleep::Created() {
    Ability::Created();
    where_ = Where::Beside; // a copy of somebody asleep stands
    place_ = -1;
}

void Sleep::SetSleepObject(SleepObject* sleepObj) {
    m_SleepEventObject = sleepObj;
    if (!m_Active) m_SleepObject = sleepObj; // nobody changes the bed under a sleeper
}

void Sleep::BeLaidIn(SleepObject& bed) {
    StopAbility(true);
    SetSleepObject(&bed);
    isLaid_ = true;
    StartAbility(true);
    isLaid_ = false;
}

bool Sleep::CanStartAbility() {
    if (!m_SleepEventObject) return false;
    m_SleepObject = m_SleepEventObject;
    return m_SleepObject->CanSleep();
}

void Sleep::AbilityStarted() {
    if (place_ >= 0) return; // already
    if (m_SleepObject) place_ = m_SleepObject->Take(*object);
    if (place_ < 0) { // somebody else was faster
        m_Active = false;
        return;
    }
    m_Controller->MakeWayFor(*this);
    if (auto* anime = object->Get<GenericAnime>()) anime->FreeLegs();
    HeldBody::Take(*object, *this, {.through = &m_SleepObject->Around()});
    ChoosePose();
    Ability::AbilityStarted();
    After(1, &Sleep::LayCompanions);
    GoThere();
}

void Sleep::GoThere() {
    const Object& point = PointOfBed();
    const auto beside = StandingRoom(point, kBeside, 1, object->Position());
    bedside_ = beside ? point.ToLocal(*beside) : Vec3{};
    if (!beside || isLaid_ || (m_Animator && !m_Animator->IsSeen())) return LieDown();
    const Vec3 out = *beside - point.Position();
    m_Controller->MoveToTarget(*beside, Facing(Level(out)), m_MinMoveToTargetSpeed, *this);
}

void Sleep::ChoosePose() {
    const int poses = int(AnimeName.size());
    AnimeNum = isLaid_ ? poses - 1 : (AnimeNum + 1) % poses; // the last one lies on the back
    isAnimeName = AnimeName[size_t(AnimeNum)];
    if (IsHumanoid(*object)) return;
    const auto* status = object->Get<CharacterStatus>();
    isAnimeName = status && status->isCat ? "Lie" : "Sit";
}

float Sleep::BodySize() const {
    return m_Animator ? m_Animator->BodySize * object->WorldScale().y : 1;
}

Object& Sleep::PointOfBed() const {
    const auto* sit = object->Get<Sit>();
    return m_SleepObject->GetSitPosition(sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1);
}

// One sits down on the edge first. An animal jumps up.
void Sleep::InPosition() {
    if (!IsHumanoid(*object)) return LieDown();
    Put(Where::OnEdge);
    After(kOnEdge, &Sleep::LieDown);
}

void Sleep::LieDown() {
    Put(Where::InBed);
    Game::Instance().audio.PlayAt("StepSoft", object->Position(), 0.6f);
    Blanket* blanket = m_SleepObject->object->Get<Blanket>();
    if (blanket && IsHumanoid(*object)) blanket->Cover(*object);
}

void Sleep::Put(Where where) {
    where_ = where;
    Glide::Begin(*object, GetTransitionDuration());
    Stay();
    HoldBody();
    ShowState();
    if (IsPlayer()) CameraSet();
}

void Sleep::Stay() {
    const Object& point = PointOfBed();
    Vec3 at = point.Position();
    Quat turn = point.Rotation();
    if (where_ == Where::OnEdge) {
        const Vec3 out = Normalize(Level(bedside_));
        const float legs = IsLow() ? 0 : kSeat * BodySize();
        at = point.ToWorld(out * kToEdge - Vec3{0, legs, 0});
        turn = point.ToWorld(Facing(out));
    }
    m_Controller->StayAt(at, turn);
}

bool Sleep::IsLow() const { return bedside_.y > -kLow; }

void Sleep::HoldBody() {
    SleepObject& bed = *m_SleepObject;
    uint32_t off = Hold::Weight | Hold::Freedom | Hold::Navigation;
    if (bed.IsKinematicON) off |= Hold::Physics;
    if (!bed.ColliderON) off |= Hold::Shape;
    HeldBody::Take(*object, *this,
                   {.off = off,
                    .parent = bed.ParentSet ? bed.object.Get() : nullptr,
                    .through = &bed.Around()});
}

std::string_view Sleep::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    if (where_ == Where::Beside || !isOfBody) return {};
    if (layer != AnimationLayer::Base && !IsHumanoid(*object)) return {};
    return where_ == Where::InBed ? std::string_view(isAnimeName)
           : IsLow()              ? "sit_04"
                                  : "Sit.Movement";
}

float Sleep::GetTransitionDuration() { return where_ == Where::InBed ? kLieDown : kSitDown; }

bool Sleep::Move() {
    if (!m_SleepObject) {
        StopAbility(true);
        return true;
    }
    if (where_ == Where::Beside) return true;
    Stay();
    auto* health = object->Get<Health>();
    if (health && !health->IsAlive()) return true; // until somebody brings them back
    if (health && health->m_CurrentHealth < health->m_MaxHealth) health->Heal(kRecovery);
    const Vec3 stick = m_Controller->m_RelativeInput;
    if (where_ == Where::InBed && std::max(std::abs(stick.x), std::abs(stick.z)) > kPush) GetUp();
    return true;
}

void Sleep::GetUp() {
    Uncover();
    if (bedside_ == Vec3{} || !IsHumanoid(*object)) return StopAbility();
    Put(Where::OnEdge);
    After(kOnEdge, &Sleep::Rise);
}

void Sleep::Uncover() {
    if (Blanket* blanket = m_SleepObject->object->Get<Blanket>()) blanket->Uncover();
}

void Sleep::AbilityStopped() {
    const bool wasInBed = std::exchange(where_, Where::Beside) != Where::Beside;
    CancelAll();
    if (wasInBed) Glide::Begin(*object, kStandUp);
    Ability::AbilityStopped();
    HeldBody::LetGo(*object, *this);
    if (m_SleepObject) {
        Uncover();
        if (wasInBed && bedside_ != Vec3{})
            m_Controller->SetPosition(PointOfBed().ToWorld(bedside_));
        m_SleepObject->Leave(*object, place_);
    }
    place_ = -1;
    m_SleepEventObject = nullptr;
    for (const Object* companion : CompanionsOf(*object))
        if (auto* sleep = companion->Get<Sleep>()) sleep->StopAbility();
    if (auto* system = SystemManager::Instance(); system && IsPlayer() && wasInBed)
        system->cameras->CameraStateReset();
}

void Sleep::CameraSet() {
    auto* system = SystemManager::Instance();
    if (system && system->cameras->m_CameraController)
        system->cameras->m_CameraController->SetAnchorNeck(true);
}

// Whoever goes along lies down, too, while there is room.
void Sleep::LayCompanions() {
    if (!m_SleepObject || !m_SleepObject->SleepNearDefender) return;
    for (Object* companion : CompanionsNear(*object)) {
        if (!m_SleepObject->CanSleep()) return;
        auto* sleep = companion->Get<Sleep>();
        if (!sleep) sleep = &companion->Add<Sleep>();
        if (sleep->m_Active) continue;
        sleep->SetSleepObject(m_SleepObject.Get());
        sleep->StartAbility();
    }
}

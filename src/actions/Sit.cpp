#include "actions/Sit.h"

#include "actions/Companions.h"
#include "actions/DanceGeneric.h"
#include "actions/EatTrigger.h"
#include "actions/GenericAnime.h"
#include "actions/LaidBag.h"
#include "actions/SeatEdge.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/CharacterIK.h"
#include "motion/Swinging.h"
#include "persistence/texts/Localize.h"
#include "props/Tops.h"

namespace {

constexpr float kSitDown = 0.55f;                   // seconds
constexpr float kTouches = 0.4f;                    // seconds after the arrival
constexpr float kSettles = 0.6f, kOthersSettle = 1; // seconds after the arrival
constexpr double kOffered = 0.5; // seconds after somebody has turned from the seat
constexpr float kWithinReach = 1.4f, kSeatHeight = 0.45f; // metres
constexpr float kAhead = 0.5f;                            // the cosine of 60 degrees
constexpr float kPush = 0.1f, kPushOnSwivel = 0.2f;       // of the stick: stands up
constexpr float kGetsOff = 0.6f; // seconds that the stick is held on a ride
constexpr float kSwivel = 8;     // degrees a step with the stick at its end
constexpr std::pair<Limb, const char*> kGrips[] = {
    {Limb::LeftHand, "leftHand"}, {Limb::RightHand, "rightHand"}};       // of some places
constexpr Vec3 kInFront[] = {{0, 0, 0.42f}, {0, 0, 0.5f}, {0, 0, 0.6f}}; // of deep seats
constexpr Vec3 kBesideHorse[] = {{-0.85f, 0, -0.5f}, {0.85f, 0, -0.5f}};
constexpr Vec3 kBesideBike[] = {{-1, 0, 0}, {1, 0, 0}}; // which may still roll
constexpr Vec3 kBeside[] = {
    {0.6f, 0, -0.05f}, {-0.6f, 0, -0.05f}, {0, 0, -0.5f}}; // the last one: on floors

// In metres: seen from as low as somebody who has shrunk, the legs of a chair are a wall.
Vec3 From(const Object& who, Vec3 place) { return who.Position() + who.Rotation() * place; }

bool IsWallBetween(const Object& who, Vec3 place) {
    const Vec3 chest = From(who, {0, 1.2f, 0});
    return Game::Instance()
        .physics
        .Linecast(chest, {place.x, chest.y, place.z}, {.mask = Layer::kGround, .ignore = &who})
        .has_value();
}

// Whoever gets off a horse looks for a place on the ground, not as high as its back.
bool StandsAtHorse(const Sit& sit) { return sit.m_SitObject->HorsePose && !sit.SatOnFlag; }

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
    Aboard::Created();
    isSat = holdsHair_ = false;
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
    if (HasGrown(*object)) return false; // and would break it
    if (m_SitEventObject) {
        Offer(*m_SitEventObject);
        return m_SitObject->CanSit();
    }
    if (!IsEnabled() || !IsPlayer()) return false;
    const double now = Game::Instance().time.Now;
    if (SitObject* seat = SeatAhead()) {
        Offer(*seat);
        faced_ = now;
    }
    const bool isOffered = m_SitObject && now - faced_ < kOffered;
    return isOffered && m_SitObject->WelcomesGuests();
}

void Sit::Offer(SitObject& seat) {
    const auto* status = object->Get<CharacterStatus>();
    const bool isOwn = status && status->MySeat.Get() == &seat; // in class
    m_SitObject = seat;
    m_Indicator = isOwn                  ? "prompt.SitMySeat"
                  : seat.FuroLie         ? "prompt.SitInBath"
                  : seat.ObakeKanokePose ? "prompt.Sleep"
                  : seat.Exit            ? "prompt.GetOnRide"
                                         : "prompt.Sit";
}

// Whoever stands at their own desk means their own chair, wherever they look.
SitObject* Sit::OwnSeatNear() const {
    const auto* status = object->Get<CharacterStatus>();
    SitObject* seat = status ? status->MySeat.Get() : nullptr;
    if (!seat || !seat->CanSit()) return nullptr;
    const Vec3 at = seat->object->Position();
    const bool isNear = Distance(at, object->Position()) < kWithinReach;
    return isNear && !IsWallBetween(*object, at) ? seat : nullptr;
}

// The one in front. Where that is taken, or nobody aims so well, the nearest free one ahead.
SitObject* Sit::SeatAhead() const {
    if (SitObject* own = OwnSeatNear()) return own;
    const auto hit = Game::Instance().physics.Raycast(From(*object, {0, 0.1f, 0}),
                                                      object->Forward(), m_MountDistance,
                                                      {.mask = m_SitLayer, .ignore = object.Get()});
    const bool isInRoom = hit && !IsWallBetween(*object, hit->collider->Bounds().Center());
    SitObject* seat = isInRoom ? hit->collider->object->Get<SitObject>() : nullptr;
    if (seat && seat->WelcomesGuests()) return seat;
    SitObject* other = NearestSeat();
    return other ? other : seat;
}

SitObject* Sit::NearestSeat() const {
    SitObject* nearest = nullptr;
    float least = kWithinReach;
    for (const Collider* part : Game::Instance().physics.OverlapSphere(
             From(*object, {0, kSeatHeight, kWithinReach / 2}), kWithinReach / 2,
             {.mask = m_SitLayer, .ignore = object.Get()})) {
        SitObject* seat = part->object->Get<SitObject>();
        const Vec3 at = part->Bounds().Center(), way = Level(at - object->Position());
        const float far = Length(way);
        const bool isAhead = Dot(way, object->Forward()) > far * kAhead;
        if (!seat || !isAhead || far >= least || !seat->WelcomesGuests() ||
            IsWallBetween(*object, at))
            continue;
        nearest = seat;
        least = far;
    }
    return nearest;
}

void Sit::AbilityStarted() {
    if (Sitting >= 0) return; // already
    // Somebody else was faster, or it has grown meanwhile.
    if (!m_SitObject || !m_SitObject->CanSit() || HasGrown(*object)) {
        m_Active = false;
        return;
    }
    SitObject& seat = *m_SitObject;
    isPlayersChoice = IsPlayer();
    SetOut(seat.Around());
    seat.GetSitPosition(CharacterHeightType, true, 0);
    Sitting = seat.GetSittingNum();
    if (IsPlayer() && seat.SitEventInstantON) seat.SitEventStart();
    holdsHair_ = IsPlayer() && seat.HairPhysicsOFF;
    if (holdsHair_) HairPhysicsONOFF(false);
    Ability::AbilityStarted();
    SeatCompanions(); // who is near now: a ride may be some steps away
    if (seat.MoveInstant || !IsSeen()) return InPosition();
    m_Controller->MoveToTarget(PlaceToStand(object->Position()), Point()->Rotation(),
                               m_MinMoveToTargetSpeed, *this);
}

const Object* Sit::Point() const {
    if (!m_SitObject) return nullptr;
    if (Sitting < 0) return m_SitObject->object.Get(); // nobody has taken a place yet
    return StandsAtHorse(*this) ? &m_SitObject->Around()
                                : m_SitObject->GetSitPosition(CharacterHeightType, false, Sitting);
}

std::string_view Sit::SeatedState() const {
    if (StandsAtHorse(*this)) return {};
    return IsHumanoid(*object) ? m_SitObject->StateFor(Sitting) : "Arm_Cat|Sit_idle_2";
}

Aboard::Spot Sit::SpotNow() const {
    const Spot spot = Aboard::SpotNow();
    return {spot.at + spot.turn * Vec3{0, 0, toEdge_}, spot.turn};
}

// In front of the seat, or beside it where a table is in the way.
std::vector<StandingRoom::Places> Sit::Beside() const {
    if (m_SitObject->HorsePose) return {kBesideHorse};
    if (m_SitObject->Bike) return {kBesideBike};
    std::vector<StandingRoom::Places> rows;
    for (const Vec3& inFront : kInFront) rows.emplace_back(&inFront, 1);
    rows.push_back(StandingRoom::Places(kBeside).first(m_SitObject->HasFloor() ? 2 : 3));
    return rows;
}

const Object* Sit::WayOut() const { return m_SitObject->Exit.Get(); }

Hold Sit::HoldOn() const {
    SitObject& seat = *m_SitObject;
    uint32_t off = Hold::Weight | Hold::Navigation;
    if (seat.Freeze) off |= Hold::Freedom;
    if (seat.IsKinematicON) off |= Hold::Physics | Hold::Freedom;
    if (!seat.ColliderON) off |= Hold::Shape;
    if (!seat.FallON) off |= Hold::Falling;
    Object* parent = seat.ParentSet_SitPosition
                         ? seat.GetSitPosition(CharacterHeightType, false, Sitting)
                     : seat.ParentSet ? seat.object.Get()
                                      : nullptr;
    return {.off = off, .parent = parent, .through = &seat.Around()};
}

// It hangs at the own desk, and stands on the floor beside other chairs.
void Sit::PutBagDown() {
    constexpr float kAside = 0.45f; // metres
    const auto* status = object->Get<CharacterStatus>();
    if (status && status->MySeat == m_SitObject) return;
    if (m_SitObject->HasFloor() && !m_SitObject->RotateChair)
        LaidBag::Begin(*object, kAside);
    else
        Aboard::PutBagDown();
}

void Sit::InPosition() {
    toEdge_ = IsHumanoid(*object) && m_Animator ? WayToEdge(*Point(), *m_Animator) : 0;
    GetOn(kSitDown);
    LeanForwards();
    if (const auto* meal = m_SitObject->object->GetBelow<EatTrigger>())
        DisableObject = meal->object;
    if (IsPlayer() && m_SitObject->CameraAhead)
        System().cameras->m_CameraController->SwingTo(AnglesOf(Point()->Rotation()).y);
    auto* limbs = object->Get<CharacterIK>();
    if (limbs) limbs->TableTop = TableTop();
    if (limbs)
        for (const auto& [limb, name] : kGrips)
            if (Object* grip = Point()->Child(name)) limbs->Reach(limb, {.Target = *grip});
    After(kTouches, &Sit::TouchSeat);
    if (m_SitObject->object->name.find("CupColl") != std::string::npos) Cheer(*object);
    After(IsPlayer() ? kSettles : kOthersSettle, &Sit::isSatON);
}

// In the world, where hands reach it. To look for it takes a while, but it stays where it is.
std::optional<float> Sit::TableTop() const {
    constexpr float kNearest = 0.2f, kFarthest = 0.4f, kLowest = 0.15f, kHighest = 0.4f; // metres
    constexpr float kAside = 0.2f; // of the dishes
    SitObject& seat = *m_SitObject;
    if (seat.ParentSet || seat.FuroLie) return {};
    if (!seat.TableTop) {
        const Tops tops(*seat.object,
                        {{-kAside, kLowest, kNearest}, {kAside, kHighest, kFarthest}});
        seat.TableTop = 0;
        for (float z = kNearest; z < kFarthest && *seat.TableTop == 0; z += 0.01f)
            seat.TableTop = std::min(tops.At(kAside * 0.99f, z).value_or(0),
                                     tops.At(-kAside * 0.99f, z).value_or(0));
    }
    if (*seat.TableTop == 0) return {};
    return seat.object->Position().y + *seat.TableTop;
}

void Sit::LeanForwards() {
    if (m_Animator && IsSeen() && IsHumanoid(*object)) m_Animator->Play("Sit.Lean");
}

void Sit::TouchSeat() { Game::Instance().audio.PlayAt("StepSoft", object->Position(), 0.6f); }

void Sit::isSatON() {
    if (!SatOnFlag) return;
    isSat = true;
    if (IsPlayer() && m_SitObject && m_SitObject->SitEventON) m_SitObject->SitEventStart();
}

void Sit::ShowView(Cameras& cameras) {
    if (SatOnFlag && m_SitObject) m_SitObject->SetCamera(cameras);
}

void Sit::PlayerLeaves() {
    if (!m_Active) SetSitObject(nullptr);
}

// Whoever goes along sits down, too, while there is room.
void Sit::SeatCompanions() {
    constexpr float kAtTable = 4.5f, kAtRide = 10; // metres: no ride waits for who comes running
    if (!m_SitObject->SitNearDefender) return;
    const float near = m_SitObject->MoveInstant ? kAtRide : kAtTable;
    for (const Object* companion : CompanionsNear(*object, near)) {
        auto* sit = companion->Get<Sit>();
        SitObject* seat = m_SitObject->FreeWith();
        if (!sit || sit->m_Active || !seat) continue;
        sit->SetSitObject(seat);
        sit->StartAbility();
    }
}

bool Sit::Move() {
    const Vec3 stick = m_Controller->m_RelativeInput;
    const bool isOnSwivel =
        SatOnFlag && m_SitObject && m_SitObject->RotateChair && m_SitObject->ChairParent;
    if (isOnSwivel)
        m_SitObject->ChairParent->SetLocalRotation(m_SitObject->ChairParent->LocalRotation() *
                                                   About({0, 1, 0}, kSwivel * stick.x));
    Aboard::Move();
    const bool wantsUp =
        isOnSwivel ? stick.z < -kPushOnSwivel : stick.z < -kPush || std::abs(stick.x) > kPush;
    pushed_ = wantsUp && isSat ? pushed_ + Game::Instance().time.StepSeconds : 0;
    if (pushed_ > (IsOnRide() ? kGetsOff : 0)) StopAbility();
    return true;
}

// No slip of the thumb ends it: the next train is a long way off.
bool Sit::IsOnRide() const { return SatOnFlag && m_SitObject && m_SitObject->Exit; }

bool IsOnRide(const Object& who) {
    const auto* sit = who.Get<Sit>();
    return sit && sit->IsOnRide();
}

std::string_view Sit::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    if (!SatOnFlag || !isOfBody || !m_SitObject) return {};
    return IsHumanoid(*object) || layer == AnimationLayer::Base ? SeatedState() : "";
}

// Who kneels, lies or rides has no feet on the floor.
bool Sit::CanUseIK(AnimationLayer layer) {
    return layer != AnimationLayer::Base || !SatOnFlag || !m_SitObject || m_SitObject->HasFloor();
}

void Sit::AbilityStopped() {
    const bool wasSeated = SatOnFlag;
    isSat = false;
    Cancel(&Sit::isSatON);
    Cancel(&Sit::TouchSeat);
    Aboard::AbilityStopped();
    if (std::exchange(holdsHair_, false)) HairPhysicsONOFF(true);
    if (wasSeated) LeanForwards();
    if (auto* limbs = object->Get<CharacterIK>()) {
        limbs->TableTop.reset();
        if (wasSeated && m_SitObject)
            for (const auto& [limb, name] : kGrips)
                if (Point()->Child(name)) limbs->Release(limb);
    }
    if (m_SitObject) m_SitObject->ResetSittingNum(Sitting);
    Sitting = -1;
    m_SitEventObject = nullptr;
    if (DisableObject) EndMeal();
    if (auto* status = object->Get<CharacterStatus>()) {
        status->EatChatEnd = status->DrinkChatEnd = false;
        if (status->Sex == 1) status->SetShapeSkirtReset();
    }
}

// What has been paid for waits on the table until somebody sits down to it.
void Sit::EndMeal() {
    const Ref<Object> dish = std::exchange(DisableObject, nullptr);
    if (const auto* meal = dish->Get<EatTrigger>(); meal && !meal->Ate) return;
    dish->Destroy();
    if (auto* anime = object->Get<GenericAnime>()) anime->StopAbility();
}

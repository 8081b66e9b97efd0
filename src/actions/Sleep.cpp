/*
 * Takes a place in the offered bed, walks to its side, sits on the edge, lies down and goes the
 * same way back when the stick is pushed. CanStartAbility turns the offer into the bed in use,
 * AbilityStarted claims a place there, and AbilityStopped gives it back. In between, isLying_
 * decides which spot and which animation count, and bedside_ remembers where the sleeper gets in
 * and out. Timers lead from one stage to the next, so a stop has to cancel them.
 */
#include "actions/Sleep.h"

#include "actions/Blanket.h"
#include "actions/Companions.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kSitDown = 0.5f, kOnEdge = 0.6f, kLieDown = 0.9f; // seconds
constexpr float kPush = 0.3f;                                     // of the stick: gets up
constexpr float kRecovery = 0.02f;                                // of health, each step
constexpr float kToEdge = 0.32f, kHipsToHead = 0.65f;             // metres, of an adult
constexpr Vec3 kOntoPillow{0, 0.085f, -0.19f}; // for whoever has shrunk: inside it nobody sees them
constexpr float kLow = 0.25f;                  // a bed that one kneels on rather than sits
constexpr Vec3 kBeside[] = {{0.8f, 0, 0.1f}, {-0.8f, 0, 0.1f}, {0, 0, 1.4f}};

} // namespace

const std::vector<NamedCall> Sleep::kCalls = {{"HoursPass", &Sleep::HoursPass},
                                              {"BodyChanged", &Sleep::Cover}};

Sleep::Sleep() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_TransitionDuration = kSitDown;
}

void Sleep::Created() {
    Aboard::Created();
    isLying_ = false;
    place_ = -1;
}

void Sleep::SetSleepObject(SleepObject* sleepObj) {
    m_SleepEventObject = sleepObj;
    if (!m_Active) m_SleepObject = sleepObj; // nobody changes the bed under a sleeper
}

// Stopping comes first, because AbilityStopped clears the offer that is set here afterwards.
// Whoever has grown regains their size, as CanStartAbility would refuse them. isLaid_ is up just
// around the start, for ChoosePose and GoThere to read.
void Sleep::BeLaidIn(SleepObject& bed) {
    StopAbility(true);
    if (HasGrown(*object)) object->Get<CharacterStatus>()->RegainSize(true);
    SetSleepObject(&bed);
    isLaid_ = true;
    StartAbility(true);
    isLaid_ = false;
}

bool Sleep::CanStartAbility() {
    if (!m_SleepEventObject || HasGrown(*object)) return false;
    m_SleepObject = m_SleepEventObject;
    return m_SleepObject->CanSleep();
}

void Sleep::AbilityStarted() {
    // A second start would otherwise claim another place, and the first number would be lost and
    // never given back.
    if (place_ >= 0) return; // already
    if (m_SleepObject) place_ = m_SleepObject->Take(*object);
    if (place_ < 0) { // somebody else was faster
        m_Active = false;
        return;
    }
    SetOut(m_SleepObject->Around());
    ChoosePose();
    Ability::AbilityStarted();
    After(1, &Sleep::LayCompanions);
    GoThere();
}

void Sleep::GoThere() {
    const Vec3 place = PlaceToStand(object->Position());
    // Kept as seen from the bed's point, so that WhereTo still finds the bedside after the bed has
    // moved or turned.
    bedside_ = Point()->ToLocal(place);
    if (!HasEdge() || isLaid_ || !IsSeen()) return LieDown();
    m_Controller->MoveToTarget(place, Facing(Level(place - Point()->Position())),
                               m_MinMoveToTargetSpeed, *this);
}

// The edge lies 0.32 m out from the point. With a bedside 0.2 m away on the level there is nothing
// to sit on, so the sleeper lies down or gets up directly.
bool Sleep::HasEdge() const { return Length(Level(bedside_)) > kToEdge; }

void Sleep::ChoosePose() {
    const int poses = int(AnimeName.size());
    // Of seven names, whoever is laid down gets index 6; others go on from the last one, 0 to 1
    // and 6 to 0. The list must not be empty, as its size is the divisor.
    AnimeNum = isLaid_ ? poses - 1 : (AnimeNum + 1) % poses; // the last one lies on the back
    isAnimeName = AnimeName[size_t(AnimeNum)];
    if (IsHumanoid(*object)) return;
    const auto* status = object->Get<CharacterStatus>();
    isAnimeName = status && status->isCat ? "Lie" : "Sit";
}

float Sleep::BodySize() const {
    return m_Animator ? m_Animator->BodySize * object->WorldScale().y : 1;
}

const Object* Sleep::Point() const {
    const auto* sit = object->Get<Sit>();
    // The bed's points go by the height that Sit knows; without a Sit the middle size has to do.
    const auto height = sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1;
    return m_SleepObject ? &m_SleepObject->GetSitPosition(height) : nullptr;
}

Aboard::Spot Sleep::SpotNow() const {
    const Object& point = *Point();
    if (isLying_) { // the smaller, the nearer to the pillow; tall ones need the whole length
        constexpr float kShrunk = 0.25f, kSmallest = 0.5f; // of an adult
        // A body of 0.8 moves 0.2 * 0.65 = 0.13 m towards the head end, which is -z because the
        // point faces the feet. One of 1.2 moves as far.
        const float size = BodySize(), up = std::abs(size - 1) * kHipsToHead;
        const Vec3 onto = kOntoPillow * (1 - Ramp(kShrunk, kSmallest, size));
        return {point.ToWorld(onto - Vec3{0, 0, up}), point.Rotation()};
    }
    // SitOnEdge is called only after HasEdge has agreed, so bedside_ is long enough on the level
    // to give a direction.
    const Vec3 out = Normalize(Level(bedside_));
    const float legs = m_Animator ? m_Animator->SeatHeight(OnEdge()) : 0;
    return {point.ToWorld(out * kToEdge - Vec3{0, legs, 0}), point.ToWorld(Facing(out))};
}

std::vector<StandingRoom::Places> Sleep::Beside() const { return {kBeside}; }

Hold Sleep::HoldOn() const {
    SleepObject& bed = *m_SleepObject;
    // Weight, freedom and navigation are off in any bed; physics and shape go by the bed's own
    // settings.
    uint32_t off = Hold::Weight | Hold::Freedom | Hold::Navigation;
    if (bed.IsKinematicON) off |= Hold::Physics;
    if (!bed.ColliderON) off |= Hold::Shape;
    return {
        .off = off, .parent = bed.ParentSet ? bed.object.Get() : nullptr, .through = &bed.Around()};
}

const char* Sleep::OnEdge() const {
    // Measured from the bed's point down to the ground beside it: 0.15 m below gives y = -0.15 and
    // counts as low, 0.45 m does not.
    const bool isLow = bedside_.y > -kLow;
    return isLow ? "sit_04" : "Sit.Movement";
}

// One sits down on the edge first. An animal jumps up.
void Sleep::InPosition() {
    if (!IsHumanoid(*object)) return LieDown();
    SitOnEdge();
    After(kOnEdge, &Sleep::LieDown);
}

void Sleep::SitOnEdge() {
    isLying_ = false;
    GetOn(kSitDown);
}

void Sleep::LieDown() {
    // Set before GetOn and Cover, since the spot, the animation and the blanket all depend on it.
    isLying_ = true;
    GetOn(kLieDown);
    Game::Instance().audio.PlayAt("StepSoft", object->Position(), 0.6f);
    Cover();
}

void Sleep::Cover() {
    // A change of body can call this at any stage, so whoever still sits on the edge gets no
    // blanket.
    Blanket* blanket = isLying_ && m_SleepObject ? m_SleepObject->object->Get<Blanket>() : nullptr;
    if (blanket && IsHumanoid(*object)) blanket->Cover(*object);
}

std::string_view Sleep::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer == AnimationLayer::Base || layer == AnimationLayer::UpperBody;
    if (!SatOnFlag || !isOfBody) return {};
    // Animals answer for the base layer alone; an empty answer names no state.
    if (layer != AnimationLayer::Base && !IsHumanoid(*object)) return {};
    return isLying_ ? std::string_view(isAnimeName) : OnEdge();
}

bool Sleep::Move() {
    Aboard::Move();
    if (!SatOnFlag) return true;
    if (isLying_ && IsPlayer()) TellHowToSleepOn();
    auto* health = object->Get<Health>();
    if (health && !health->IsAlive()) return true; // until somebody brings them back
    // At 0.02 a step, one point of health takes 50 steps.
    if (health && health->m_CurrentHealth < health->m_MaxHealth) health->Heal(kRecovery);
    const Vec3 stick = m_Controller->m_RelativeInput;
    // The larger axis counts, not the length: 0.25 both ways leaves them asleep. GetUp clears
    // isLying_, so a stick that stays pushed does not start it again.
    if (isLying_ && std::max(std::abs(stick.x), std::abs(stick.z)) > kPush) GetUp();
    return true;
}

// Not in the morning: that would cost the whole day.
void Sleep::TellHowToSleepOn() {
    const auto* system = SystemManager::Instance();
    if (!system) return;
    const double now = system->clock->GameTime();
    // Reminds before 6 and from 12 on; in between it keeps quiet.
    if (now < At(6) || now >= At(12)) system->messages->Remind(Localize::FindKey("sleep.on"));
}

void Sleep::HoursPass() {
    auto* health = object->Get<Health>();
    // The full maximum covers whatever is missing. The dead are left as they are.
    if (SatOnFlag && health && health->IsAlive()) health->Heal(health->m_MaxHealth);
}

// On the side where it got in, unless something stands there now.
void Sleep::GetUp() {
    Uncover();
    // WhereTo still reads the old bedside_ here; the place found near it then replaces it, and the
    // edge is chosen anew on that side.
    bedside_ = Point()->ToLocal(PlaceToStand(WhereTo(), true));
    if (!HasEdge() || !IsHumanoid(*object)) return StopAbility();
    SitOnEdge();
    After(kOnEdge, &Sleep::Rise);
}

void Sleep::Uncover() {
    if (Blanket* blanket = m_SleepObject->object->Get<Blanket>()) blanket->Uncover();
}

void Sleep::AbilityStopped() {
    // Without this a waiting LieDown, Rise or LayCompanions would still run after the sleeper has
    // got up.
    CancelAll();
    if (m_SleepObject) Uncover();
    Aboard::AbilityStopped();
    isLying_ = false;
    // Needs the number from Take, so place_ is reset only afterwards; with -1 Leave does nothing.
    if (m_SleepObject) m_SleepObject->Leave(*object, place_);
    place_ = -1;
    m_SleepEventObject = nullptr;
    object->Call("GotUp");
    // Companions get up along with whom they follow, whichever bed they lie in.
    for (const Object* companion : CompanionsOf(*object))
        if (auto* sleep = companion->Get<Sleep>()) sleep->StopAbility();
}

void Sleep::ShowView(Cameras& cameras) {
    if (SatOnFlag) cameras.m_CameraController->SetAnchorNeck(true);
}

void Sleep::PlayerLeaves() {
    if (!m_Active) SetSleepObject(nullptr);
}

// Whoever goes along lies down, too, while there is room.
void Sleep::LayCompanions() {
    if (!m_SleepObject || !m_SleepObject->SleepNearDefender) return;
    for (Object* companion : CompanionsNear(*object)) {
        // Asked anew for each one, since every companion who starts takes a place: a bed for three
        // has room for two besides the first sleeper.
        if (!m_SleepObject->CanSleep()) return;
        auto* sleep = companion->Get<Sleep>();
        if (!sleep) sleep = &companion->Add<Sleep>();
        if (sleep->m_Active) continue;
        // Made as an offer, because CanStartAbility looks for one and refuses without it.
        sleep->SetSleepObject(m_SleepObject.Get());
        sleep->StartAbility();
    }
}

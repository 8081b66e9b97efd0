/*
 * Puts a character onto a point of some thing and later finds room for it to stand beside that
 * thing. SetOut frees the body from whatever else it does and lets it pass through the thing.
 * GetOn then sets SatOnFlag and pins the body to SpotNow. From then on Move pins it again at each
 * call, so it follows a thing that moves. AbilityStopped reads the flag to tell a body that sits
 * from one still on its way.
 */
#include "actions/Aboard.h"

#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/LaidBag.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/animation/Animator.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/CharacterIK.h"

#include <algorithm>

namespace {

constexpr float kGetOff = 0.5f;     // seconds
constexpr float kFarthestGlide = 8; // metres
constexpr Vec3 kRoundWayOut[] = {
    {0, 0, 0}, {0.8f, 0, 0}, {-0.8f, 0, 0}, {0, 0, 0.8f}, {0, 0, -0.8f}};

// Metres from the middle to each leg: no horse is narrower for short ones.
constexpr std::pair<std::string_view, float> kAstride[] = {{"Ride.Ride", 0.27f},
                                                           {"obake_mokuba", 0.2f},
                                                           {"RideBike.Stand", 0.2f},
                                                           {"RideBikePolice.Stand", 0.2f},
                                                           {"drive_bike_boy_backseat", 0.2f}};

void SpreadLegs(const Object& character, std::string_view state) {
    auto* limbs = character.Get<CharacterIK>();
    const auto row = std::ranges::find(kAstride, state, &std::pair<std::string_view, float>::first);
    // A state that is not in the table gives 0, and so does the empty one that AbilityStopped
    // passes to close the legs again.
    if (limbs) limbs->Astride = row == std::end(kAstride) ? 0 : row->second;
}

void BringView(const Object& character) {
    const auto* system = SystemManager::Instance();
    // Only the character that the system holds moves the view; others may be taken far away
    // without it.
    if (system && system->m_Character == &character && system->cameras->m_CameraController)
        system->cameras->m_CameraController->ImmediatePosition();
}

} // namespace

Vec3 FeetBelow(const Object& point, const Animator& sitter, std::string_view state) {
    // The height is turned along with the point, so on a leaning thing the feet move along its own
    // up axis. An upright point at 0.9 with a seat height of 0.5 puts them at 0.4.
    return point.Position() - point.Rotation() * Vec3{0, sitter.SeatHeight(state), 0};
}

void Aboard::Created() {
    Ability::Created();
    SatOnFlag = false; // a copy of somebody who sits there stands
}

void Aboard::SetOut(Object& thing) {
    LetGoOfFriends(*object);
    m_Controller->MakeWayFor(*this);
    if (auto* anime = object->Get<GenericAnime>()) anime->FreeLegs();
    HeldBody::Take(*object, *this, {.through = &thing});
}

bool Aboard::IsSeen() const { return !m_Animator || m_Animator->IsSeen(); }

Vec3 Aboard::FeetOnPoint() const {
    return m_Animator ? FeetBelow(*Point(), *m_Animator, SeatedState()) : Point()->Position();
}

Aboard::Spot Aboard::SpotNow() const { return {FeetOnPoint(), Point()->Rotation()}; }

Vec3 Aboard::PlaceToStand(Vec3 nearTo, bool keepsOffPeople) const {
    // A way out is tried at its middle, then 0.8 m to each of four sides. If none of these has
    // room, the middle is taken all the same, so there is always a place.
    if (const Object* out = WayOut())
        return StandingRoom(*out, *object, out->Position(), keepsOffPeople)
            .Among(kRoundWayOut)
            .value_or(out->Position());
    return StandingRoom(*Point(), *object, nearTo, keepsOffPeople)
        .SeenFrom(FeetOnPoint())
        .Find(Beside());
}

// Out of sight nobody glides: as one looks, they would still hover over their seats.
void Aboard::GoSoftly(float seconds) {
    if (IsPlayer() || IsSeen()) Glide::Begin(*object, seconds);
}

void Aboard::GetOn(float seconds) {
    SatOnFlag = true;
    const auto [at, turn] = SpotNow();
    // This has to be measured before StayAt, as it compares the old place with the new one. Beyond
    // 8 metres nothing glides, SecondsToGetOn gives 0 and the view jumps along.
    const bool isFar = Distance(at, object->Position()) > kFarthestGlide; // from the sky to a bed
    getsOnIn_ = isFar ? 0 : seconds;
    if (!isFar) GoSoftly(seconds);
    m_Controller->StayAt(at, turn);
    HeldBody::Take(*object, *this, HoldOn());
    PutBagDown();
    ShowState();
    SpreadLegs(*object, GetDestinationState(AnimationLayer::Base));
    ViewChanges(*object);
    if (isFar) BringView(*object);
}

bool Aboard::Move() {
    if (!Point()) {
        StopAbility(true);
    } else if (SatOnFlag) {
        const auto [at, turn] = SpotNow();
        m_Controller->StayAt(at, turn);
    }
    return true;
}

Vec3 Aboard::WhereTo() const {
    // Only the yaw of the look counts, so looking up or down neither shortens the step nor lifts
    // it off the ground.
    const Quat look = Turned({0, AnglesOf(m_Controller->m_LookRotation).y, 0});
    return object->Position() + look * m_Controller->m_InputVector;
}

void Aboard::AbilityStopped() {
    LaidBag::End(*object);
    bag_.TakeBack();
    // Whoever is stopped on the way never sat, so they stay where they are and need no place to
    // stand.
    if (!std::exchange(SatOnFlag, false)) {
        Ability::AbilityStopped();
        return HeldBody::LetGo(*object, *this);
    }
    SpreadLegs(*object, {});
    // The place is sought while the body is still held at its seat. If the thing is gone, the body
    // stays where it is.
    const Vec3 from = object->Position(), place = Point() ? PlaceToStand(WhereTo(), true) : from;
    const bool isFar = Distance(place, from) > kFarthestGlide;
    if (!isFar) GoSoftly(kGetOff);
    Ability::AbilityStopped();
    HeldBody::LetGo(*object, *this);
    m_Controller->SetPosition(place);
    ViewChanges(*object);
    if (isFar) BringView(*object);
}

/*
 * Hands out the places of a seat and tells each sitter where to sit, what to play and how the
 * camera looks on. Sitting marks a place as taken, SittingON that its number has been collected
 * too. A sitter calls GetSitPosition with begin set, then GetSittingNum for the number, and gives
 * it back through ResetSittingNum, which clears both marks. Poses and cameras come from tables
 * searched from the top.
 */
#include "actions/SitObject.h"

#include "core/camera/Cameras.h"
#include "core/places/TownMap.h"
#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/camera/CameraController.h"

#include <algorithm>

namespace {

// What the seat wants, and what its sitter plays then. The first one counts.
struct PoseRule {
    // The order decides between several wishes: a seat with both FuroLie and HorsePose plays
    // "bath_lay".
    bool SeatPose::*wish;
    const char* state; // none: as passengers sit
};
constexpr PoseRule kPoses[] = {
    {&SeatPose::FreeFallPose, "FreeFallSit"},
    {&SeatPose::SeizaPose, "sit_04"},
    {&SeatPose::FuroLie, "bath_lay"},
    {&SeatPose::ObakeMokubaPose, "obake_mokuba"},
    {&SeatPose::ObakeIsuPose, "obake_isu"},
    {&SeatPose::ObakeKagamiPose, "obake_kagami"},
    {&SeatPose::ObakeKanokePose, "obake_kanoke"},
    {&SeatPose::DrivePassengerSeatPose, nullptr},
    {&SeatPose::SisoPose, "action_siso"},
    {&SeatPose::TaiikuZuwariPoze, "sit_03TaiikuBoy"},
    {&SeatPose::HorsePose, "Ride.Ride"},
};
constexpr const char* kOnChair = "Sit.Movement";

// What the seat wants the player to look from. The first one counts.
struct CameraRule {
    bool SeatCamera::*wish;
    void (*set)(CameraController& view, Object& seat);
};
constexpr CameraRule kCameras[] = {
    {&SeatCamera::CameraAnchorSitObj,
     [](auto& view, Object& seat) { view.SetAnchorObj(true, &seat); }},
    {&SeatCamera::CameraAnchorUpperBody,
     [](auto& view, Object&) { view.SetAnchorUpperBody(true); }},
    {&SeatCamera::CameraAnchorNeck, [](auto& view, Object&) { view.SetAnchorNeck(true); }},
    {&SeatCamera::CameraYup, [](auto& view, Object&) { view.SetStaticHeight(true, 2); }},
    {&SeatCamera::CameraYdown, [](auto& view, Object&) { view.SetStaticHeight(true, 0.8f); }},
    {&SeatCamera::CameraYdown2, [](auto& view, Object&) { view.SetStaticHeight(true, 0.4f); }},
};
constexpr float kAboveSeat = 1.1f; // metres, for all others

// Whoever sits in the back holds on, where there is something to hold on to.
const char* PassengerState(const SitObject& seat, int place) {
    // The tests run from special to general. With four places in a "Keitora", place 3 is the last
    // and gets "action_car_hold", place 2 gets "photo_sit01_otoko", place 1 the common state.
    const auto isCalled = [&](const char* part) {
        return seat.object->name.find(part) != std::string::npos;
    };
    if (seat.Bike) return "drive_bike_boy_backseat";
    if (place == seat.HowManyChair - 1 && !isCalled("Syoubou")) return "action_car_hold";
    if (place >= 2 && isCalled("Keitora")) return "photo_sit01_otoko";
    if (place >= 2 && seat.KyukyuSya) return kOnChair;
    return "sit_drive_Passenger_seat";
}

} // namespace

void SitObject::Created() {
    if (SitPoints.size() >= 2) HowManyChair = int(SitPoints.size());
    Sitting.assign(size_t(HowManyChair), false);
    SittingON = Sitting;
    NotePlaces();
    // Place 0 is never offered here, so the first guest gets place 1. Both marks are needed: with
    // Sitting alone, GetSittingNum would hand out 0.
    if (DrivePassengerSeatPose && !Bike) Sitting[0] = SittingON[0] = true;
}

void SitObject::NotePlaces() {
    SitPointsBU.clear();
    for (const Ref<Object>& point : SitPoints) SitPointsBU.push_back(point->LocalPosition());
    for (int size = 0; size < kCharacterHeights; ++size) {
        const Ref<Object>& point = PointOf(CharacterHeightTypeID(size));
        // Without a point for this height the offset is zero, which leaves PosAdjust at the noted
        // place.
        const bool isKnown = point && SitPosition;
        Pos.push_back(isKnown ? point->LocalPosition() - SitPosition->LocalPosition() : Vec3{});
    }
}

bool SitObject::CanSit() const { return std::ranges::find(Sitting, false) != Sitting.end(); }

// Stricter than CanSit: an active keeper less than 6 metres away holds even a free seat back.
bool SitObject::WelcomesGuests() const {
    constexpr float kAtWork = 6; // metres
    const bool isKept =
        Keeper && Keeper->IsActive() && Distance(Keeper->Position(), object->Position()) < kAtWork;
    return CanSit() && !isKept;
}

bool SitObject::isSitting() const { return std::ranges::find(Sitting, true) != Sitting.end(); }

bool SitObject::IsInRoomWith(Vec3 place) const {
    constexpr Vec3 kAbove{0, 1.2f, 0}; // metres: over tables
    const Vec3 from = place + kAbove, to = object->Position() + kAbove;
    return IsSameSpace(from, to) && !IsWallBetween(from, to);
}

// Tries the opposite seat, then this one, then the first that suits under the same parent, and
// only then the nearest around. Null when none is left.
SitObject* SitObject::FreeWith() {
    constexpr float kAround = 4, kOfRide = 10; // metres
    const auto suits = [](const SitObject& seat) {
        return seat.SitNearDefender && seat.WelcomesGuests();
    };
    if (Opposite && Opposite->CanSit()) return Opposite.Get();
    if (CanSit()) return this;
    for (SitObject* seat : object->Parent()->GetAllBelow<SitObject>())
        if (suits(*seat)) return seat;
    SitObject* nearest = nullptr;
    float least = kOfRide;
    for (SitObject* seat : Game::Instance().world.FindAll<SitObject>()) {
        const float away = Distance(seat->object->Position(), object->Position());
        const bool isOfRide = Exit && seat->Exit == Exit;
        // Seats sharing this one's Exit count up to 10 metres, others up to 4: one of the others 5
        // metres away fails against min(10, 4). Without an Exit nothing counts as the same ride.
        if (away >= std::min(least, isOfRide ? kOfRide : kAround) || !suits(*seat)) continue;
        if (isOfRide || seat->IsInRoomWith(object->Position())) nearest = seat, least = away;
    }
    return nearest;
}

// With begin, the search starts from the first free place: marks of {true, false, false} and
// spoint 0 give place 1. A full seat gives an index past the end, hence null. Looking up a place
// without begin marks it taken as well, so ask only for one that is still held.
Object* SitObject::GetSitPosition(CharacterHeightTypeID chID, bool begin, int spoint) {
    if (begin) spoint += int(std::ranges::find(Sitting, false) - Sitting.begin());
    if (spoint < 0 || spoint >= int(Sitting.size())) return nullptr;
    Sitting[size_t(spoint)] = true;
    if (size_t(spoint) < SitPoints.size()) return PosAdjust(chID, spoint);
    if (!SitPosition) return object.Get();
    Object* own = PointFor(chID);
    return own ? own : SitPosition.Get();
}

// Adds the height's offset to the noted place, not to the point's present one, so offsets don't
// pile up from sitter to sitter: (1, 0, 0) and (0, 0.1, 0) always give (1, 0.1, 0).
Object* SitObject::PosAdjust(CharacterHeightTypeID tID, int spoint) {
    Object& point = *SitPoints[size_t(spoint)];
    const Vec3 place = SitPointsBU[size_t(spoint)] + Pos[size_t(tID)];
    if (point.LocalPosition() != place) point.SetLocalPosition(place);
    return &point;
}

// Collects the first place that is taken but not yet numbered, so it belongs right after
// GetSitPosition, before anybody else takes a place.
int SitObject::GetSittingNum() {
    for (size_t place = 0; place < Sitting.size(); ++place)
        if (Sitting[place] && !SittingON[place]) {
            SittingON[place] = true;
            return int(place);
        }
    return 0;
}

void SitObject::ResetSittingNum(int num) {
    if (num < 0 || num >= int(Sitting.size())) return;
    Sitting[size_t(num)] = SittingON[size_t(num)] = false;
}

const char* SitObject::StateFor(int place) const {
    for (const PoseRule& rule : kPoses)
        if (this->*rule.wish) return rule.state ? rule.state : PassengerState(*this, place);
    return kOnChair;
}

// Place 0 answers for the whole seat. Passenger seats never pass, as PassengerState gives kOnChair
// only from place 2 on.
bool SitObject::HasFloor() const { return !IsKinematicON && StateFor(0) == kOnChair; }

void SitObject::SetCamera(Cameras& cameras) {
    // Leaves early: neither the table nor the room set below applies to a camera behind.
    if (CameraBehind) return cameras.CameraChangeBehind(!FreeFallPose, RoomBehind);
    CameraController& view = *cameras.m_CameraController;
    const auto* const rule =
        std::ranges::find_if(kCameras, [this](const CameraRule& each) { return this->*each.wish; });
    if (rule == std::end(kCameras))
        view.SetStaticHeight(true, kAboveSeat);
    else
        rule->set(view, *object);
    view.SetRoom(RoomAside, RoomAbove);
}

// What one plays on in Nakayoshi Park.
#include "actions/SitObject.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavGround.h"
#include "kit/services/Volumes.h"
#include "props/Seats.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/rides/AddForceTrigger.h"
#include "world/rides/Boarding.h"
#include "world/rides/Rocker.h"
#include "world/rides/RollingEnterTrigger.h"
#include "world/rides/SuberidaiTrigger.h"

namespace {

void AddSlide(Object& ground, Object& start) {
    // The zone is found from the slide's start, 0.8 up and 0.7 ahead in its own space, so it
    // follows if that point is moved or turned.
    AddZone(ground, "Slide", start.ToWorld(Vec3{0, 0.8f, 0.7f}), {0.8f, 1.4f, 0.4f})
        .Add<SuberidaiTrigger>()
        .StartTrm = start;
}

// The ground round it offers its seats.
Rocker& AddRocker(Object& part, Object& ground, Vec3 size, const std::vector<SitObject*>& seats) {
    // The zone hangs on the ground and not on the moving part, or it would rock along with it.
    Boarding& boarding = AddZone(ground, "Boarding", {0, 1, 0}, size).Add<Boarding>();
    boarding.Seats.assign(seats.begin(), seats.end());
    boarding.Reach = 1.8f;
    Rocker& rocker = part.Add<Rocker>();
    // Copied from the boarding, so this must come after its list is filled. Both have to name the
    // same seats.
    rocker.Seats = boarding.Seats;
    return rocker;
}

// What its sitter holds on to.
void AddGrips(const SitObject& seat, Vec3 right) {
    // The left grip mirrors the right one in x: {0.22, 0.25, 0} gives {-0.22, 0.25, 0}.
    seat.object->AddChild("leftHand", right * Vec3{-1, 1, 1});
    seat.object->AddChild("rightHand", right);
}

void AddSwing(Object& ground, Object& swing) {
    constexpr float kRods = 1.98f, kHigh = 0.47f;
    // A point on the level below the swing, which keeps still. Zone and exit hang on it while the
    // seat hangs on the swing.
    Object& below = ground.AddChild("Swing", Level(swing.Position()));
    // The swing's origin is where it hangs from, so the seat lies the length of the rods below it.
    SitObject& seat = MakeRideSeat(AddSeat(swing, {0, -kRods, 0}, -90, kHigh),
                                   &below.AddChild("Exit", {-1.2f, 0, 0}));
    AddGrips(seat, {0.22f, 0.25f, 0});
    AddRocker(swing, below, {2.8f, 2, 1.6f}, {&seat}).Axis = {0, 0, 1};
}

void AddSeesaw(Object& ground, Vec3 at) {
    Object& seesaw = PutUp(ground, "Scene/Seesaw", at);
    // Just the board moves; the frame keeps still and carries the zone and the exits.
    Object& board = MakeMoving(*seesaw.Below("sisoita"));
    // No common exit is given, because each seat gets its own below.
    const std::vector<SitObject*> seats = AddRideSeats(seesaw, nullptr);
    for (SitObject* seat : seats) {
        seat->SisoPose = true;
        AddGrips(*seat, {0.1f, 0.26f, 0.36f});
        // Beside the seat at the same distance along the board, but on the frame, so getting off
        // leads to a fixed spot however the board tilts.
        seat->Exit = seesaw.AddChild("Exit", {-0.8f, 0, seat->object->LocalPosition().z});
    }
    Rocker& rocker = AddRocker(board, seesaw, {2.4f, 2, 5}, seats);
    rocker.Widest = 11;
    rocker.Period = 2.4f; // as the legs push
    rocker.Slowness = 0.6f;
}

void AddThrower(Object& machine, std::string_view part, const char* motion, Vec3 force) {
    Object& thrower = *machine.Below(part);
    AddForceTrigger& trigger = thrower.Add<AddForceTrigger>();
    // The force is given in the machine's space and turned with it. The catapult faces 180
    // degrees, so {0, 520, 400} throws towards {0, 520, -400}.
    trigger.Force = machine.Rotation() * force;
    trigger.Tags = {"Player", "Character 1", "Enemy"};
    trigger.Machine = machine.Get<Animator>();
    trigger.Motion = motion;
    // Keeps walkers from being routed over a machine that would throw them.
    machine.Add<NavSurface>().Area = kNavBlocked;
}

} // namespace

void FitPlayground(const TownSite& site) {
    // Left at the town's origin, so the places below are the town's own coordinates.
    Object& ground = site.town.AddChild("Playground");
    AddSlide(ground, site.Point("SuberidaiTrigger.StartTrm"));
    for (const char* swing : {"Swing 87", "Swing 90"}) AddSwing(ground, site.Mover(swing));
    AddSeesaw(ground, {-6, 0, -106});
    // Let into the ground, so that one can step onto it.
    AddThrower(PutUp(ground, "Scene/Trampoline", {-5.5f, -0.38f, -112.5f}), "Mat", "bounce",
               {0, 450, 0});
    AddThrower(PutUp(ground, "Scene/Catapult", {-5.5f, 0, -121}, 180), "Arm", "throw",
               {0, 520, 400});
    RollingEnterTrigger::AddTo(site.Mover("Rotating stage"), 2);
}

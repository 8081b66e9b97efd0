/*
 * Turns the nodes of furniture into seats, baths and beds. AddSeats, AddBeds and AddRideSeats
 * collect nodes by name, and AddRows makes one SitObject of each row of seat nodes. MakeBath and
 * MakeRideSeat then change what AddSeat has set, so they come after it. Callers without nodes give
 * a surface to the public AddSeat and AddBed, which use the same builders.
 */
#include "props/Seats.h"

#include "actions/Blanket.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "actions/SleepTrigger.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/models/Notes.h"
#include "props/KotatsuScript.h"

namespace {

// Metres, of an adult.
constexpr float kKneel = 0.2f; // one kneels on lower seats
constexpr float kReach = 0.8f; // from where one gets into a bed
constexpr float kDeep = 0.5f;  // the water that one lies in

using Row = std::vector<Vec3>; // surfaces of places side by side

std::vector<Object*> Below(Object& furniture, std::string_view name) {
    std::vector<Object*> found;
    furniture.ForEach([&](Object& each) {
        if (each.name == name) found.push_back(&each);
    });
    return found;
}

// A single place needs no points, since the seat itself stands there. In a longer row the first
// place gets a point too, at the seat's own origin.
void AddPlaces(SitObject& seat, const Row& places) {
    if (places.size() == 1) return;
    for (const Vec3 place : places) seat.SitPoints.push_back(seat.object->AddChild("Place", place));
}

// Easy to find for whoever looks for it, which is just above the floor. It is wider than the
// furniture, which is what people walk against.
void AddShape(Object& at, Vec3 lastPlace, float height) {
    Game::Instance().physics.IgnoreLayers(Layer::Sit, Layer::Player);
    const float high = std::max(height, 0.3f), wide = 0.65f;
    at.Add<BoxCollider>([&](BoxCollider& box) {
        // The seat's origin is on its surface, so the floor is at -height, and the box stands on
        // it. A height of 0.45 gives a box from -0.45 to 0, and a height of 0.1 one from -0.1 to
        // 0.2. If the last place is 1.2 along x, the box is 1.85 wide and reaches 0.325 beyond the
        // first and last places.
        box.Center = lastPlace / 2 + Vec3{0, high / 2 - height, 0};
        box.Size = {std::abs(lastPlace.x) + wide, high, std::abs(lastPlace.z) + wide};
    });
}

SitObject& AddSeat(Object& furniture, Object& parent, const Row& row, Quat turn, float height) {
    Object& at = parent.AddChild("Seat");
    at.SetLocalPose(row[0], turn);
    at.SetLayer(Layer::Sit);
    at.SetActive(false); // all parts first
    SitObject& seat = at.Add<SitObject>();
    seat.Furniture = furniture;
    seat.Freeze = true;
    // A cushion at 0.05 sets both, a chair at 0.45 neither, and a height of exactly 0.2 counts as
    // a chair.
    seat.SeizaPose = seat.CameraYdown = height < kKneel;
    seat.RotateChair = parent.name == "Turn";
    if (seat.RotateChair) seat.ChairParent = parent;
    Row places; // seen from the first one
    // The row comes in the parent's space and goes through the world into the seat's, so the seat
    // must have its pose by now. The first place becomes the origin.
    for (const Vec3 place : row) places.push_back(at.ToLocal(parent.ToWorld(place)));
    AddPlaces(seat, places);
    AddShape(at, places.back(), height);
    at.SetActive(true);
    return seat;
}

std::vector<SitObject*> AddRows(Object& furniture, std::vector<Object*> nodes) {
    std::vector<SitObject*> seats;
    while (!nodes.empty()) {
        // This refers to the object, not to its slot in the vector, so it stays the same node
        // while the partition moves the pointers about.
        const Object& first = *nodes[0];
        const auto isInRow = [&](const Object* node) {
            return node->Parent() == first.Parent() &&
                   AngleBetween(node->LocalRotation(), first.LocalRotation()) < 1;
        };
        // Nodes keep their order within a row, so its last one is the far end that AddShape needs.
        // With A, B and D looking one way and C the other, the rows are A B D and C. The first
        // node is in its own row, so each round removes at least one and the loop ends.
        const auto rest = std::stable_partition(nodes.begin(), nodes.end(), isInRow);
        Row row;
        std::transform(nodes.begin(), rest, std::back_inserter(row),
                       [](const Object* node) { return node->LocalPosition(); });
        // The height is measured in the furniture's space, not the parent's, with the furniture's
        // origin taken as the floor.
        seats.push_back(&AddSeat(furniture, *first.Parent(), row, first.LocalRotation(),
                                 furniture.ToLocal(first.Position()).y));
        nodes.erase(nodes.begin(), rest);
    }
    return seats;
}

void AddBedside(Object& at, SleepObject& bed) {
    Object& zone = at.AddChild("Zone");
    zone.Add<BoxCollider>([&](BoxCollider& box) {
        // This is 2.6 by 1.4 by 2.8, around the bed's origin. As a trigger it notices people
        // without blocking them.
        box.Size = {1 + 2 * kReach, 1.4f, 2 + kReach};
        box.SetTrigger(true);
    });
    zone.Add<SleepTrigger>([&](SleepTrigger& trigger) { trigger.m_SleepObject = bed; });
}

// In the colour that the furniture's own has.
std::string BlanketOf(const Object& node) {
    const auto* notes = node.Get<Notes>();
    const std::string* color = notes ? notes->Find("blanket") : nullptr;
    return color ? *color : "";
}

SleepObject& AddBed(Object& furniture, Object& parent, Vec3 surface, Quat turn,
                    const std::string& blanket) {
    Object& at = parent.AddChild("Bed");
    at.SetLocalPose(surface, turn);
    at.SetLayer(Layer::Sleep);
    SleepObject& bed = at.Add<SleepObject>();
    bed.Furniture = furniture;
    AddBedside(at, bed);
    // The text is read as hexadecimal, so "ff8040" becomes 0xff8040. std::stoul throws if no
    // number can be read from it.
    if (!blanket.empty()) at.Add<Blanket>().Cloth = Color(std::stoul(blanket, nullptr, 16));
    return bed;
}

} // namespace

SleepObject& AddBed(Object& furniture, Vec3 surface, float yaw, const std::string& blanket) {
    return AddBed(furniture, furniture, surface, Turned({0, yaw, 0}), blanket);
}

SitObject& AddSeat(Object& furniture, Vec3 surface, float yaw, float height) {
    return AddSeat(furniture, furniture, {surface}, Turned({0, yaw, 0}), height);
}

SitObject& MakeBath(SitObject& seat) {
    seat.SeizaPose = false;
    seat.FuroLie = true;
    seat.MoveInstant = true; // over the rim
    // The smaller, the higher: no nose is under water.
    seat.SitPosition = seat.object;
    // Somebody of size 1 lies at the surface itself, and one of size 0.6 lies (1 - 0.6) * 0.5 =
    // 0.2 above it.
    for (int i = 0; i < kCharacterHeights; ++i) {
        const auto height = CharacterHeightTypeID(i);
        seat.PointOf(height) =
            seat.object->AddChild("Position", {0, (1 - BodySizeOf(height)) * kDeep, 0});
    }
    return seat;
}

std::vector<SitObject*> AddSeats(Object& furniture) {
    std::vector<SitObject*> seats = AddRows(furniture, Below(furniture, "Sit"));
    for (SitObject* bath : AddRows(furniture, Below(furniture, "Bath")))
        seats.push_back(&MakeBath(*bath));
    // That of a heated table lies on the laps of those who sit there.
    if (Object* quilt = furniture.Child("Quilt"))
        quilt->Add<KotatsuScript>().sitObjs.assign(seats.begin(), seats.end());
    return seats;
}

// Expects a seat fresh from AddSeat: it takes away the collider made there and turns off the
// kneeling that a low seat would have.
SitObject& MakeRideSeat(SitObject& seat, Object* exit) {
    seat.MoveInstant = seat.ParentSet = seat.IsKinematicON = seat.TrophySitCheck = true;
    seat.SitNearDefender = true;
    seat.FallON = seat.SeizaPose = seat.CameraYdown = false;
    seat.Exit = exit;
    seat.object->name = seat.object->Parent()->name + " seat";
    seat.object->Get<Collider>()->Destroy();
    return seat;
}

std::vector<SitObject*> AddRideSeats(Object& ride, Object* exit) {
    std::vector<Object*> places;
    ride.ForEach([&](Object& each) {
        if (each.name.starts_with("SitPoints[")) places.push_back(&each);
    });
    // The second name counts only if there is no node of the first kind, so the two are not mixed.
    if (places.empty()) places = Below(ride, "SitPosition");
    const std::vector<SitObject*> seats = AddRows(ride, places);
    for (SitObject* seat : seats) MakeRideSeat(*seat, exit);
    return seats;
}

std::vector<SleepObject*> AddBeds(Object& furniture) {
    std::vector<SleepObject*> beds;
    // The bed goes under the node's parent with the node's own pose, so it follows that part of
    // the furniture.
    for (Object* node : Below(furniture, "Sleep"))
        beds.push_back(&AddBed(furniture, *node->Parent(), node->LocalPosition(),
                               node->LocalRotation(), BlanketOf(*node)));
    return beds;
}

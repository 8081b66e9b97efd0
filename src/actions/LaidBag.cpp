/*
 * Stands the wearer's bag on the floor near them and later gives it back. Begin adds a LaidBag to
 * the active bag, with a spot and a turn as seen from the wearer; LateFrame poses the bag from
 * these again and again, so it follows when the wearer moves. End destroys the component, and
 * Disabled restores the pose and the strap that Enabled had found.
 */
#include "actions/LaidBag.h"

#include "characters/CharacterMarkers.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/OwnParts.h"
#include "npc/actions/SchoolBag.h"

namespace {

constexpr float kKnees = 0.4f; // metres

// Seen from the wearer. Its broad side is to the lens.
struct Spot {
    Vec3 at;
    Quat turn;
};

std::optional<float> FloorBelow(Vec3 at) {
    constexpr float kDeepest = 3; // metres
    const auto floor =
        Game::Instance().physics.Raycast(at, {0, -1, 0}, kDeepest, {.mask = Layer::kGround});
    return floor ? std::optional(floor->point.y) : std::nullopt;
}

// No wall is between, and it stands there with both ends, as high or as low as that.
bool HasRoom(const Object& wearer, const Spot& spot, float least) {
    constexpr float kHalf = 0.3f, kEven = 0.05f; // metres
    const Vec3 at = wearer.ToWorld(spot.at);
    if (Game::Instance().physics.Linecast(wearer.ToWorld({0, kKnees, 0}), at,
                                          {.mask = Layer::kGround}))
        return false;
    const Vec3 end = wearer.Rotation() * spot.turn * Vec3{kHalf, 0, 0};
    const auto left = FloorBelow(at - end), right = FloorBelow(at + end);
    // The spot is 0.4 above the wearer's own level. For a wearer of size 1, a least of 0.5 allows
    // a floor 0.1 lower, and a least of 3 one that is 2.6 lower.
    if (!left || !right || *left < at.y - least) return false;
    return std::abs(*left - *right) < kEven;
}

// Behind them, as the lens sees it, if there is room.
Spot SpotBeside(const Object& wearer, float aside) {
    constexpr float kOnOneFloor = kKnees + 0.1f, kBelow = 3; // metres
    const Camera* lens = Game::Instance().visibility.Main();
    const Vec3 eye = lens ? wearer.ToLocal(lens->object->Position()) : Vec3{0, 0, 1};
    // With the lens on the positive side, a positive aside is turned negative, which puts the bag
    // on the far side of the wearer.
    if (eye.x > 0) aside = -aside;
    const Quat turn = Turned({0, std::abs(eye.x) > std::abs(eye.z) ? 90.f : 0.f, 0});
    const Spot behind{{aside, kKnees, 0}, turn};
    // All four places are tried on the wearer's own floor before any lower one. For an aside of
    // 0.5 they are 0.5, -0.5, 0.75 and -0.75. If none has room, the first is used all the same.
    for (const float least : {kOnOneFloor, kBelow})
        for (const float side : {1.f, -1.f, 1.5f, -1.5f})
            if (const Spot spot{{aside * side, kKnees, 0}, turn}; HasRoom(wearer, spot, least))
                return spot;
    return behind;
}

} // namespace

void LaidBag::Begin(Object& wearer, float aside) {
    const auto* bag = OwnPart<Kaban>(wearer, Among::Active);
    // A bag that is laid already keeps its first spot.
    if (!bag || bag->object->Get<LaidBag>()) return;
    bag->object->Add<LaidBag>([&](LaidBag& laid) {
        laid.wearer_ = wearer;
        const Spot spot = SpotBeside(wearer, aside);
        laid.spot_ = spot.at;
        laid.facing_ = spot.turn;
    });
}

void LaidBag::End(Object& wearer) {
    if (auto* bag = OwnPart<LaidBag>(wearer)) bag->Destroy();
}

void LaidBag::Enabled() {
    place_ = object->LocalPosition();
    turn_ = object->LocalRotation();
    LayStrap(*object, Strap::Loose);
}

void LaidBag::LateFrame() {
    StandBag(*object, wearer_->ToWorld(spot_), wearer_->Rotation() * facing_);
}

void LaidBag::Disabled() {
    object->SetLocalPose(place_, turn_);
    LayStrap(*object, Strap::Worn);
}

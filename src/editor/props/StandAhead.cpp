#include "editor/props/StandAhead.h"

#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "core/places/Walls.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/PlacedProps.h"
#include "engine/Game.h"
#include "engine/navigation/Columns.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/Layers.h"
#include "kit/models/Extent.h"
#include "props/ItemSub.h"

#include <algorithm>
#include <optional>

namespace {

using T = PropType;

// Metres.
struct Habit {
    std::vector<T> types;
    float ahead = 1, up = 0;
    bool hangs = false; // on a wall, if one is near
};
const Habit kHabits[] = {
    {{T::Jaguchi, T::ToiletPaperHolder, T::JaguchiKitchen, T::WallLamp, T::WashBasin, T::Aircon},
     1,
     0.95f,
     true},
    {{T::NotePC}, 1, 0.95f},
    {{T::Obj_Board}, 1, 1.6f},
    {{T::CheckeredMat}, 1, 0.01f},
    {{T::Obj_Cone, T::Obj_Tube, T::Stairs, T::StairsHalf, T::PentagonalPrism, T::PentagonalTube},
     1.2f},
    {{T::Obj_Wall, T::Obj_Floor, T::Obj_Wall2}, 2},
    {{T::Particle_PirelA, T::Particle_PirelB, T::Particle_PirelA_Add, T::Particle_PirelB_Add},
     1,
     2.5f},
};
constexpr T kAboutTheirMiddle[] = {T::Obj_Cylinder, T::Obj_Sphere, T::Obj_Cube};

constexpr float kElbowRoom = 0.45f; // between somebody and a large thing
constexpr float kEyes = 1.3f, kDeepest = 3, kTable = 0.3f;
constexpr float kUneven = 0.03f, kSlope = 0.1f; // of the ground below it
constexpr float kThreshold = 0.12f;             // what it may stand over
constexpr float kOverhead = 2;
constexpr float kSmall = 0.25f, kLow = 0.6f; // half the width, and the height
constexpr float kMuch = 1.8f;                // times as wide
constexpr float kWallWithin = 2.5f;
constexpr float kFarther[] = {0, 0.5f, 1, 1.5f, 2.5f, 4, 6, 9};
constexpr float kFeet = 0.1f, kKnees = 0.5f; // between them, people are in the way of flat things
constexpr float kWays[] = {0,   25,   -25, 50,   -50, 80,  -80, // degrees from straight ahead
                           110, -110, 130, -130, 155, -155};

Habit HabitOf(const Object& prop, T type) {
    for (const Habit& habit : kHabits)
        if (std::ranges::find(habit.types, type) != habit.types.end()) return habit;
    const bool isRound = std::ranges::find(kAboutTheirMiddle, type) != std::end(kAboutTheirMiddle);
    return {{}, 1, isRound ? prop.LocalScale().y / 2 : 0};
}

float ToEighth(float degrees) { return 45 * std::ceil(degrees / 45 - 0.5f); }

// As the prop stands now: what one sees of it, but of tall things only what one bumps into, as
// trees spread above everybody's heads.
Bounds SpaceOf(const Object& prop) {
    Bounds all{Vec3{1e9f}, Vec3{-1e9f}};
    NavGeometry solid;
    GatherArea(prop, Layer::kGround, solid, kNavGround);
    for (const NavBox& box : solid.boxes)
        all = Joined(all, {box.centre - HalfAround(box), box.centre + HalfAround(box)});
    for (const NavTriangle& t : solid.triangles)
        for (const Vec3 corner : {t.a, t.b, t.c}) all = Joined(all, {corner, corner});
    const bool isSolid = all.lo.x <= all.hi.x;
    for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>()) {
        const Bounds seen = WorldExtentOf(*part);
        if (!isSolid || seen.hi.y < kOverhead) all = Joined(all, seen);
    }
    return all.lo.x <= all.hi.x ? all : Bounds{prop.Position(), prop.Position()};
}

// Where it would be hidden by the panels, and where it would hide whoever looks into the lens:
// cosines from the lens.
constexpr float kBelowPanels = -0.6f, kBeforeLens = 0.26f;

float TowardsLens(Vec3 at, Vec3 who) {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera) return -1;
    const Vec3 lens = Level(camera->object->Position() - who);
    return Dot(Normalize(lens), Normalize(Level(at - who)));
}

class Search {
public:
    Search(const Object& prop, const Object& who, Bounds space, Quat turn)
        : prop_(prop), who_(who), space_(space),
          turn_(turn), solid_{.mask = Layer::kGround, .ignore = &prop} {}

    // The first place that is no closer to the lens than that.
    std::optional<Vec3> Room(float ahead, float towardsLens, bool isSeen) const {
        const Vec3 here = who_.Position();
        for (const float way : kWays)
            for (const float farther : kFarther) {
                const Vec3 reach{0, 0, ahead + farther};
                const Vec3 at = here + Turned({0, who_.Angles().y + way, 0}) * reach;
                if (TowardsLens(at, here) > towardsLens || IsBeforeLens(at)) continue;
                const auto floor = Floor(at);
                if (!floor) continue;
                const Vec3 there{at.x, *floor, at.z};
                if (!isSeen || (!IsHidden(there) && !HidesSomebody(there))) return there;
            }
        return {};
    }

    // How high the prop stands there; none: it has no room.
    std::optional<float> Floor(Vec3 at) const {
        const auto middle = FreeGroundAt(at);
        if (!middle || !IsInReach(at)) return {};
        const Vec3 half = space_.Half();
        for (const Vec3 corner : {Vec3{1, 0, 1}, {-1, 0, 1}, {1, 0, -1}, {-1, 0, -1}}) {
            const auto ground = FreeGroundAt(at + turn_ * (space_.Center() + half * corner * 0.9f));
            const float most = kUneven + kSlope * std::max(half.x, half.z);
            if (!ground || std::abs(*ground - *middle) > most) return {};
        }
        return IsFree({at.x, *middle, at.z}) ? middle : std::nullopt;
    }

    std::optional<float> GroundAt(Vec3 at) const {
        const auto hit = Below(at);
        return hit ? std::optional(hit->point.y) : std::nullopt;
    }

private:
    Vec3 MiddleAt(Vec3 at) const {
        constexpr float kLeast = 0.05f; // metres above the ground
        return at + Vec3{0, std::max({space_.Center().y, space_.Half().y, kLeast}), 0};
    }
    // By companions, trees and walls, or by the studio's panels.
    bool IsHidden(Vec3 at) const {
        constexpr float kBetweenPanels = 0.2f; // of the picture, to both sides of its middle
        const Game& game = Game::Instance();
        const Camera* camera = game.visibility.Main();
        if (!camera) return false;
        const Vec3 middle = MiddleAt(at);
        const float aside = camera->ScreenPoint(middle).x / camera->Pixels().x - 0.5f;
        return (game.layers.IsBeside() && std::abs(aside) > kBetweenPanels) ||
               game.physics.Linecast(
                   camera->object->Position(), middle,
                   {.mask = Layer::kGround | Layer::Bit(Layer::Player), .ignore = &who_});
    }
    // What hangs in the air is not before a companion's chest.
    bool HidesSomebody(Vec3 at) const {
        constexpr float kBehind = 2; // times as far from the lens
        const Game& game = Game::Instance();
        const Camera* camera = game.visibility.Main();
        if (!camera || space_.lo.y < kKnees) return false;
        const Vec3 lens = camera->object->Position();
        return bool(game.physics.Linecast(lens, lens + (MiddleAt(at) - lens) * kBehind,
                                          {.mask = Layer::Bit(Layer::Player)}));
    }
    // Between somebody and the lens, or so close to that line that the view would give way to it.
    bool IsBeforeLens(Vec3 at) const {
        constexpr float kStep = 0.1f, kBeside = 0.3f; // of the way, and of its length
        const Camera* camera = Game::Instance().visibility.Main();
        if (!camera) return false;
        const Quat back = Inverse(turn_);
        const Vec3 eyes = back * (who_.Position() + Vec3{0, kEyes, 0} - at),
                   lens = back * (camera->object->Position() - at);
        for (float way = kStep; way <= 1; way += kStep) {
            const Vec3 beside{kBeside * way * Distance(eyes, lens)};
            if (Bounds{space_.lo - beside, space_.hi + beside}.Has(Blend(eyes, lens, way)))
                return true;
        }
        return false;
    }
    std::optional<RayHit> Below(Vec3 at) const {
        const Vec3 from{at.x, who_.Position().y + kEyes, at.z};
        return Game::Instance().physics.Raycast(from, {0, -1, 0}, kEyes + kDeepest, solid_);
    }
    std::optional<float> FreeGroundAt(Vec3 at) const {
        const auto hit = Below(at);
        if (!hit || !Carries(*hit->collider->object, hit->point.y)) return {};
        return hit->point.y;
    }
    // What the player has put there carries what is much smaller, and a table only small things.
    bool Carries(const Object& ground, float high) const {
        const Object* prop = &ground;
        while (prop && !prop->Get<ItemEquipPosemode>()) prop = prop->Parent();
        if (!prop) return true;
        const Vec3 room = ground.Get<Collider>()->Bounds().Half(), half = space_.Half();
        const float wide = std::max(half.x, half.z);
        const bool isSmall = wide < kSmall && 2 * half.y < kLow;
        return std::min(room.x, room.z) > kMuch * wide &&
               (isSmall || high < who_.Position().y + kTable);
    }
    bool IsInReach(Vec3 at) const {
        const Vec3 eyes = who_.Position() + Vec3{0, kEyes, 0};
        return !IsWallBetween(eyes, {at.x, eyes.y, at.z});
    }
    bool IsFree(Vec3 at) const {
        const float most = kThreshold + kSlope * std::max(space_.Half().x, space_.Half().z);
        return !Meets(at, most, space_.hi.y, solid_.mask) &&
               !Meets(at, kFeet, std::max(space_.hi.y, kKnees),
                      Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy));
    }
    bool Meets(Vec3 at, float from, float to, uint32_t mask) const {
        Bounds room = space_;
        room.lo.y = std::max(room.lo.y, 0.f) + from;
        room.hi.y = to;
        const Query taken{.mask = mask, .ignore = &prop_};
        return room.lo.y < to &&
               !Game::Instance()
                    .physics
                    .OverlapBox(at + turn_ * room.Center(), room.Size() * 0.95f, turn_, taken)
                    .empty();
    }

    const Object &prop_, &who_;
    const Bounds space_; // seen from the prop
    const Quat turn_;
    const Query solid_;
};

// Seats and beds have their front along z, as whoever uses them; all else faces whoever looks along
// z. In a row all of a kind agree, also when the view has turned a little meanwhile.
float YawShowingFront(const Object& prop, const Object& who, T type) {
    constexpr float kRow = 15, kLittle = 60; // metres, degrees
    const Camera* camera = Game::Instance().visibility.Main();
    const bool isForBodies =
        prop.GetBelow<SitObject>(Among::All) || prop.GetBelow<SleepObject>(Among::All);
    const float yaw = ToEighth((camera ? *camera->object : who).Angles().y) + 180 * isForBodies;
    for (const Ref<Object>& other : PlacedProps::Instance()->PropslistObjs)
        if (other && other != &prop && PlacedProps::RecordOf(*other).objType == type &&
            Distance(other->Position(), who.Position()) < kRow &&
            std::abs(WrappedAngle(other->Angles().y - yaw)) < kLittle)
            return other->Angles().y;
    return yaw;
}

// The wall that somebody looks at.
std::optional<Vec3> WallAhead(const Object& who, Vec3 ahead, float up) {
    const auto hit = Game::Instance().physics.Raycast(who.Position() + Vec3{0, up, 0}, ahead,
                                                      kWallWithin, {.mask = Layer::kGround});
    return hit && Dot(hit->normal, ahead) < -0.95f ? std::optional(hit->point) : std::nullopt;
}

} // namespace

void StandAhead(Object& prop, const Object& who, PropType type) {
    const Habit habit = HabitOf(prop, type);
    if (habit.hangs) {
        const Quat towardsWall = Turned({0, ToEighth(who.Angles().y), 0});
        if (const auto wall = WallAhead(who, towardsWall * Vec3{0, 0, 1}, habit.up))
            return prop.SetPose(*wall, towardsWall);
    }
    prop.SetPose({}, {});
    Bounds space = SpaceOf(prop);
    if (habit.hangs) space.lo.y += habit.up, space.hi.y += habit.up;
    const Quat turn = Turned({0, YawShowingFront(prop, who, type), 0});
    prop.SetRotation(turn);
    const float ahead = std::max(habit.ahead, kElbowRoom - space.lo.z);
    const Search search(prop, who, space, turn);
    const Vec3 up{0, habit.up, 0}, here = who.Position();
    constexpr std::pair<float, bool> kWishes[] = {
        {kBelowPanels, true}, {kBeforeLens, true}, {kBelowPanels, false}, {kBeforeLens, false}};
    for (const auto& [towardsLens, isSeen] : kWishes)
        if (const auto at = search.Room(ahead, towardsLens, isSeen)) {
            // What lies on a table is up already.
            const bool isUp = type == T::NotePC && at->y > here.y + kTable;
            return prop.SetPosition(isUp ? *at : *at + up);
        }
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 fromLens = camera ? Level(here - camera->object->Position()) : who.Forward();
    Vec3 at = here + Normalize(fromLens) * ahead;
    at.y = search.GroundAt(at).value_or(here.y);
    prop.SetPosition(at + up);
}

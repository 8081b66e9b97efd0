// The school's skeleton and its two statues, as pupils know them, and the room of the night class.
#include "actions/SitObject.h"
#include "actions/combat/EnemyReplaceTrigger.h"
#include "art/machines/Ornaments.h"
#include "characters/People.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/night/HoneoManager.h"
#include "kit/Layers.h"
#include "kit/models/Opening.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/doors/DoorOpen.h"

namespace {

constexpr const char* kClassroom = "syodou";
constexpr int kPupils[] = {0, 2, 5, 7, 8, 10, 13, 15}; // every other cushion
constexpr const char* kNightSchool = "夜間授業 19:00～";
constexpr float kDoor = 1.4f, kNear = 1.5f; // metres

// One can walk round it, not through it.
Object& AddFigure(Object& to, const char* who, const char* pose, Vec3 at, float yaw) {
    Object& place = to.AddChild(who, at, {0, yaw, 0});
    // This is the shared helper from outside this namespace, not the function being defined.
    // Position and turn are set on the place above it.
    Object& figure = ::AddFigure(place, who, {});
    figure.Add<RigidBody>([](RigidBody& body) { body.SetKinematic(true); });
    // The centre is at half the height, 0.85 of 1.7, so the capsule stands on the floor instead of
    // sinking into it.
    figure.Add<CapsuleCollider>([](CapsuleCollider& shape) {
        shape.Radius = 0.3f;
        shape.Height = 1.7f;
        shape.Center = {0, 0.85f, 0};
    });
    // Speed 0 holds the figure in its pose. One without an animator is left as it is.
    if (auto* animator = figure.Get<Animator>()) {
        animator->Play(pose);
        animator->Speed = 0;
    }
    // Callers get the place, not the figure, so what they add stays apart from the solid body
    // below.
    return place;
}

// Adds a trigger round the place of a frozen figure. The sphere's radius is 1.5 and its centre 1
// above the floor, so at floor level it reaches about 1.1, the root of 2.25 - 1.
EnemyReplaceTrigger& AddSleeper(Object& to, const char* who, const char* pose,
                                const Object& point) {
    Object& place = AddFigure(to, who, pose, point.Position(), point.Angles().y);
    place.SetLayer(Layer::Doorway);
    place.Add<SphereCollider>([](SphereCollider& area) {
        area.Radius = kNear;
        area.Center = {0, 1, 0};
        area.SetTrigger(true);
    });
    return place.Add<EnemyReplaceTrigger>();
}

// Gives the manager the pupils' seats and the doors of the classroom. Both are looked up in the
// town, so they must be built before.
void FitRoom(const TownSite& site, HoneoManager& night) {
    for (const int number : kPupils)
        night.ObjPoint.emplace_back(
            site.Seat(std::string(kClassroom) + "." + std::to_string(number)));
    for (Opening* door : site.town.GetAllBelow<Opening>(Among::All)) {
        // The building must match exactly, but the Id need only contain the room's name, so
        // several doors can qualify.
        if (door->Building != "school" || door->Id.find(kClassroom) == std::string::npos) continue;
        Object& seal = door->object->AddChild("DoorSyodouFuusa", {0, 0, 0.1f});
        site.content.models.Build(seal, art::DoorSeal(kNightSchool, kDoor));
        // A door that passes the test above must carry a DoorOpen, as it is dereferenced here.
        night.BronzeDoor.emplace_back(*door->object->Get<DoorOpen>());
    }
}

} // namespace

// Puts the three figures under the object that carries their manager. The first two get a trigger
// of their own; the bronze is only a frozen figure.
void FitSchoolNight(const TownSite& site) {
    constexpr Vec3 kPedestal{0, 0.5f, -1.1f};
    Object& school = site.scene.Add("School night");
    school.Add<HoneoManager>([&](HoneoManager& night) {
        night.HoneoFreezeObj =
            AddSleeper(school, "HoneoObj", "HoneoIdle1", site.Point("HoneoPoint"));
        night.TyoukokuFreezeObj =
            AddSleeper(school, "TyoukokuObj", "sekkouzo", site.Point("TyoukokuPoint"));
        night.BronzePoint = site.Point("BronzePoint");
        // Reads BronzePoint, so that must be set first. The offset follows the point's own axes,
        // but the figure's yaw is 0 however the point is turned.
        night.BronzeFreezeObj = AddFigure(school, "BronzeObj", "bronz_pose_01",
                                          night.BronzePoint->ToWorld(kPedestal), 0);
        FitRoom(site, night);
    });
}

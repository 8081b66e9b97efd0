// The segway's obstacle course on the school's field. It stands there while the player does.
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/field/PrankBomb.h"
#include "events/field/SyogaibutuManager.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "vehicles/segway/SegwayController.h"

namespace {

using Things = std::vector<Ref<Object>>;

constexpr float kBombSize = 3; // times that of one for hands

// Calls make with the position and yaw of each point listed under the manager's field, so "Baria"
// reads "SyogaibutuManager.Baria". The things come back in the order of the points.
template <class Make> Things PutUp(const TownSite& site, const std::string& name, Make make) {
    Things things;
    for (const Ref<Object>& point : site.Points("SyogaibutuManager." + name))
        things.emplace_back(make(point->Position(), point->Angles().y));
    return things;
}

Object& AddMine(Object& course, Vec3 at) {
    Object& mine = course.AddChild("Mine", at);
    AddProp(mine, "Obj/Jirai (1)");
    // A cube of side 1, raised by half so that it stands on the ground.
    MakeVolume(mine, {1, 1, 1}, {0, 0.5f, 0});
    mine.Add<Mine>();
    return mine;
}

// Makes the one bomb the manager is given, switched off from the start.
Object& AddBomb(Object& course) {
    Object& bomb = course.AddChild("Bomb");
    bomb.SetActive(false);
    // The scale goes on the model below the bomb, so the collider's radius of 0.2 isn't multiplied
    // by it.
    AddProp(bomb, "Scene/Grenade")->SetLocalScale(kBombSize);
    bomb.Add<SphereCollider>().Radius = 0.2f;
    bomb.SetLayer(Layer::Belongings);
    bomb.Add<RigidBody>().SetMass(0.5f);
    bomb.Add<TossedBomb>();
    return bomb;
}

} // namespace

void FitSegwayCourse(const TownSite& site) {
    Object& course = site.scene.Add("Segway course");
    // Makes a maker for PutUp out of a prop's path. The path is copied into the inner function, as
    // it has to last after this one returns.
    const auto thing = [&](const char* path) {
        return [&course, path](Vec3 at, float yaw) -> Object& {
            return *AddProp(course, path, at, yaw);
        };
    };
    Object& start = site.Volume("SegwayStartTrigger");
    start.Add<SegwayStartTrigger>();
    // The start and bomb points are handed over as they are; for the other lists something is put
    // up at each point.
    course.Add<SyogaibutuManager>([&](SyogaibutuManager& its) {
        its.StartTrigger = start;
        its.StartPoint = site.Points("SyogaibutuManager.StartPoint");
        its.BombPoint = site.Points("SyogaibutuManager.BombPoint");
        its.Baria = PutUp(site, "Baria", thing("Scene/Baria"));
        its.CheckPoint = PutUp(site, "CheckPoint", thing("Scene/CheckPoint"));
        // A mine has no front, so the point's yaw is dropped.
        its.Jirai =
            PutUp(site, "Jirai", [&](Vec3 at, float) -> Object& { return AddMine(course, at); });
        its.Bomb = AddBomb(course);
        // The segway must already stand in the town, as it is dereferenced here.
        its.Segway = site.town.GetBelow<SegwayController>(Among::All)->object;
        // The arches come from the same maker as the barriers, so their own component is added
        // afterwards.
        for (const Ref<Object>& arch : its.CheckPoint) arch->Add<SyogaibutuCheckPoint>();
    });
}

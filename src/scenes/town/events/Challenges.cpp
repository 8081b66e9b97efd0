// The prank bombs on the vacant lot, and the targets of the archery range.
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "events/challenges/JiraiEventManager.h"
#include "events/challenges/KyudoMatoTrigger.h"
#include "kit/characters/Health.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "props/pickups/LetLie.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr float kBomb = 0.3f, kStep = 0.45f; // metres: what shots hit, and what a foot sets off

constexpr float kTargets[] = {-5.4f, -3.1f, 0, 2.3f, 4.7f}; // metres along the bank
constexpr Vec3 kTarget{0.84f, 0.84f, 0.8f};

Object& AddBomb(Object& lot, const Object& place) {
    // The turn is made from the place's x, so bombs lie differently but the same on each run: 3.5
    // gives 180 degrees, and places 7 metres apart in x look alike.
    Object& bomb = *AddProp(lot, "Obj/Jirai (1)", place.Position(), 360 * place.Position().x / 7);
    // The model's own colliders go first; after the spheres are added, this loop would destroy
    // them too.
    for (Collider* part : bomb.GetAllBelow<Collider>(Among::All)) part->Destroy();
    bomb.Add<SphereCollider>([](SphereCollider& shape) { shape.Radius = kBomb; });
    // Called while the bomb has just its small solid sphere. The wider one that follows is a
    // trigger, which notices a foot without stopping it.
    LetPeoplePass(bomb);
    bomb.Add<SphereCollider>([](SphereCollider& around) {
        around.Radius = kStep;
        around.SetTrigger(true);
    });
    bomb.Add<Health>([](Health& health) { health.m_MaxHealth = 1; });
    bomb.Add<JiraiEventCheck>();
    return bomb;
}

} // namespace

void FitChallenges(const TownSite& site) {
    Object& lot = site.scene.Add("Prank bombs");
    auto& bombs = lot.Add<JiraiEventManager>();
    for (const Ref<Object>& place : site.Points("JiraiEventManager.Jirais1"))
        bombs.Jirais1.emplace_back(AddBomb(lot, *place));

    Object& targets = site.Point("KyudoMatoTrigger");
    // Five boxes, unevenly spaced along the point's own x, are served by the one trigger component
    // added after them.
    for (const float aside : kTargets) MakeVolume(targets, kTarget, {aside, 0, 0});
    targets.Add<KyudoMatoTrigger>();
}

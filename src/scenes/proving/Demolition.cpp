/*
 * Sets out two breakable buildings, a turret, a bomb and an armour at fixed spots. Each starts
 * from a prop template and gets its behaviour from a component or call added here; turret and
 * armour also get a volume that notices who comes.
 */
#include "scenes/proving/Demolition.h"

#include "actions/combat/shots/ToyTurret.h"
#include "core/places/PlayerTrigger.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"
#include "world/breaking/BombEnterTrigger.h"
#include "world/breaking/HouseBreak.h"
#include "world/breaking/ShieldUpTrigger.h"

namespace {

constexpr float kWatches = 14; // metres

// Shoots at the player as long as he is near.
class Guard : public ComponentOf<Guard, PlayerTrigger> {
public:
    Ref<ToyTurret> Turret;

    void Entered(Object& player) override { Turret->AttackStart(player); }
};

void AddTurret(Object& place, Vec3 at, float yaw) {
    Object& robot = *AddProp(place, "Enemy/Robo_Kabocha", at, yaw);
    auto& turret = robot.Add<ToyTurret>([&](ToyTurret& its) {
        // Head and fire point are found by name, so the template needs parts that are called
        // exactly this.
        its.TurretHead = robot.Below("TurretHead");
        its.m_FirePoint = robot.Below("m_FirePoint");
        its.m_Projectile = "Shot/Star";
        its.m_ProjectileSpeed = 9;
        its.m_FireDelay = 1.6f;
        its.m_FireRange = kWatches;
        its.FireRangeON = true;
        its.m_FireSound = "toyShot";
        its.SeekTag = "Player";
    });
    // The size is the full width, hence twice the range: the sides are 14 m away, and the corners,
    // at nearly 20 m, lie beyond m_FireRange.
    Object& sight = AddZone(robot, "Sight", {0, 1, 0}, {2 * kWatches, 4, 2 * kWatches});
    sight.Add<Guard>().Turret = turret;
}

void AddBomb(Object& place, Vec3 at) {
    Object& bomb = *AddProp(place, "Scene/Bomb", at);
    bomb.Add<BombEnterTrigger>().m_Explosion = "Blast/Bomb";
}

void AddArmour(Object& place, Vec3 at) {
    Object& armour = place.AddChild("Armour", at);
    // The colliders of the look are removed, which leaves the volume below as the one thing to
    // touch. Without the template the volume is still made.
    if (const Ref<Object> look = AddProp(armour, "Scene/ArmourGold"))
        for (Collider* collider : look->GetAllBelow<Collider>(Among::All)) collider->Destroy();
    MakeVolume(armour, {0.9f, 2, 0.9f}, {0, 1, 0}).Add<ShieldUpTrigger>();
}

} // namespace

// The templates of buildings, robot and bomb must be registered before this, as their copies are
// used without a test for null.
void AddDemolition(Object& place) {
    float z = 1;
    for (const char* path :
         {"Building/Momogumi/BuildingBreakMini_Moto", "Building/Yuhodo/HouseBreakNewMoto"})
        MakeBreakable(*AddProp(place, path, {0, 0, std::exchange(z, 9.f)}), path);
    AddTurret(place, {0, 0, -11}, 0);
    AddBomb(place, {2.6f, 0, -4});
    AddArmour(place, {-2.6f, 0, 5});
}

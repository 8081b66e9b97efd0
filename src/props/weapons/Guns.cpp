// What shoots: darts, foam, water and light.
#include "actions/combat/shots/ToyGun.h"
#include "actions/combat/shots/ToyLaserSight.h"
#include "art/shapes/Palette.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/items/Scope.h"
#include "kit/models/Models.h"
#include "props/weapons/Templates.h"

namespace {

constexpr const char *kRifle = "aim-rifle", *kAtHip = "carry-at-hip";
constexpr float kBeam = 0.004f; // metres

// The fields from aimed on have defaults, and the rows below fill them by position. To reach a
// late one, a row has to write out those before it: Pistol repeats "aim-pistol" to "recoil" just
// to set hasLaser.
struct Gun {
    const char *name, *model, *shot, *sound;
    float speed, rate; // metres a second, shots a second
    const char* aimed = "aim-pistol";
    const char* carried = ""; // a long one would scrape the ground
    int count = 1;
    float spread = 0; // degrees
    bool isAutomatic = false;
    const char* recoil = "recoil";
    bool hasLaser = false;
};
constexpr Gun kGuns[] = {
    {"WaterPistol", "Weapon/PistolFunny", "Shot/Water", "Squirt", 14, 7, "aim-pistol", "", 1, 1.5f,
     true, ""},
    {"Pistol", "Scene/Pistol", "Shot/Dart", "Pistol", 40, 3, "aim-pistol", "", 1, 0, false,
     "recoil", true},
    {"Shotgun", "Scene/Shotgun", "Shot/ShortDart", "Shotgun", 32, 1.2f, kRifle, kAtHip, 6, 5},
    {"AssaultRifle", "Scene/AssaultRifle", "Shot/FoamBall", "AssaultRifle", 40, 8, kRifle, kAtHip,
     1, 1.5f, true, "recoil", true},
    {"SniperRifle", "Scene/SniperRifle", "Shot/LongDart", "SniperRifle", 70, 1.2f, kRifle, kAtHip},
    {"RocketLauncher", "Scene/RocketLauncher", "Shot/Rocket", "RocketLauncher", 22, 0.8f,
     "aim-launcher", "carry-launcher"},
    {"BeamLauncher", "Scene/BeamLauncher", "Shot/Beam", "BeamLauncher", 45, 3, kRifle, kAtHip},
    {"Bow", "Scene/Bow", "Shot/Arrow", "Arrow", 34, 1, "aim-bow", "", 1, 0, false, ""},
};

// In toy mode.
struct Toy {
    // Has to equal the name of a Gun. One without a row here keeps its looks, shot and sound in
    // toy mode.
    std::string_view gun;
    const char* model;
    const char* shot = ""; // in place of its own
};
constexpr Toy kToys[] = {
    {"Pistol", "Weapon/PistolFunny"},
    {"Shotgun", "Weapon/ShotGunFunny"},
    {"AssaultRifle", "Weapon/AssaultRifleFunny"},
    {"SniperRifle", "Weapon/SniperRifleFunny"},
    {"RocketLauncher", "Weapon/RocketLauncherFunny", "Shot/RocketFunny"},
};

// Works on its own copy, so the table stays as it is. In toy mode Pistol gets the model
// "Weapon/PistolFunny" and the sound "toyShot" but still sends "Shot/Dart", while RocketLauncher
// sends "Shot/RocketFunny" too.
Gun AsChosen(Gun kind) {
    // gun is a string_view, so names are compared by their letters and not by address.
    const Toy* toy = std::ranges::find(kToys, kind.name, &Toy::gun);
    if (toy == std::end(kToys) || !IsToyMode()) return kind;
    kind.model = toy->model;
    kind.sound = "toyShot";
    if (*toy->shot) kind.shot = toy->shot;
    return kind;
}

// Needs an "m_FirePoint" below the item, from which the beam hangs, so this comes last in
// BuildGun.
void AddLaser(Object& item, Models& models) {
    art::Mesh beam;
    beam.Ink(0xff4a3a, Surface::Lamp).Rod({}, {0, 0, 1}, kBeam, kBeam, 6);
    Object& sight = item.Below("m_FirePoint")->AddChild("Laser", {0, -0.03f, 0});
    MeshRenderer& looks = models.AddMesh(sight, std::move(beam));
    // The beam moves along with the gun, so it can't be static.
    looks.IsStatic = looks.CastsShadow = false;
    sight.Add<ToyLaserSight>();
}

void BuildGun(Object& item, const Gun& kind, Models& models) {
    const bool isBow = std::string_view(kind.name) == "Bow";
    Hold(item, kind.model, isBow);
    item.Add<ToyGun>([&](ToyGun& gun) {
        gun.IsLeftHanded = isBow;
        gun.m_Projectile = kind.shot;
        gun.m_ProjectileSpeed = kind.speed;
        gun.m_FireRate = kind.rate;
        gun.m_FireCount = kind.count;
        gun.m_Spread = kind.spread;
        gun.m_IsAutomatic = kind.isAutomatic;
        gun.m_FireSound = {kind.sound};
        gun.m_AimState = kind.aimed;
        gun.m_RecoilState = kind.recoil;
        gun.HoldState = kind.carried;
        if (isBow) gun.RaiseSeconds = 0.6f; // it has to be drawn
    });
    if (std::string_view(kind.name) == "SniperRifle") item.Add<Scope>();
    if (kind.hasLaser) AddLaser(item, models);
}

} // namespace

void AddGuns(const WeaponTemplates& to) {
    for (const Gun& kind : kGuns)
        to.Add(kind.name, [&kind, &models = to.models](Object& item) {
            BuildGun(item, AsChosen(kind), models);
        });
}

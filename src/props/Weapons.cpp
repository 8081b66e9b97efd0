#include "props/Weapons.h"

#include "actions/combat/CharacterMelee.h"
#include "art/machines/Weapons.h"
#include "art/shapes/Palette.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "engine/objects/Resources.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/characters/items/Projectile.h"
#include "kit/characters/items/Scope.h"
#include "kit/characters/items/ShootableWeapon.h"
#include "kit/characters/items/ThrowableItem.h"
#include "kit/models/Models.h"
#include "math/Rotation.h"
#include "props/Props.h"

namespace {

constexpr std::string_view kPath = "Item/";

// As the hand's bone holds it.
Ref<Object> Hold(Object& item, const char* model) {
    const Mat4 grip = art::InHand();
    item.SetLocalPose(grip[3].Xyz(), RotationOf(grip));
    return AddProp(item, model);
}

void BuildFist(Object& item) {
    item.Add<CharacterMelee>([](CharacterMelee& fist) {
        fist.StandingUse = {{{"Attack Left"}, {"Attack Right"}, {"Attack Combo"}}};
        fist.MovingUse = {{{"Punch", true}}};
        fist.m_AttackSound = {"Swing"};
        fist.m_ImpactForce = 110;
        fist.m_SingleHit = true;
    });
}

void BuildSword(Object& item, const char* model) {
    Hold(item, model);
    item.Add<CharacterMelee>([](CharacterMelee& sword) {
        sword.StandingUse = sword.MovingUse = {{{"strike", true}, {"slash", true}}};
        sword.HoldState = "carry-on-shoulder";
        sword.m_AttackSound = {"Swing"};
        sword.Reach = 1.6f;
        sword.Tip = {0, 0.6f, 0};
    });
}

void BuildBall(Object& item) {
    if (const Ref<Object> look = Hold(item, "Scene/ThrowingBall"))
        look->SetLocalPosition({0, -0.075f, 0.05f}); // it lies in the palm
    item.Add<ThrowableItem>([](ThrowableItem& ball) {
        ball.m_ThrownObject = "Thrown/Ball";
        ball.m_ThrowSound = "Swing";
    });
}

// It can be picked up again.
void BuildThrownBall(Object& thing, const ItemTypes& types) {
    AddProp(thing, "Scene/ThrowingBall");
    thing.SetLayer(Layer::LooseProp);
    thing.Add<RigidBody>([](RigidBody& body) {
        body.SetMass(0.4f);
        body.SetFast(true);
        body.SetDrag(0, 0.6f);
    });
    thing.Add<ItemPickup>([&](ItemPickup& pickup) {
        pickup.m_ItemList = {{types.Find("Ball"), 1, true}};
        pickup.m_PickupOnTrigger = false;
    });
}

void BuildWaterPistol(Object& item) {
    Hold(item, "Weapon/PistolFunny");
    item.Add<ShootableWeapon>([](ShootableWeapon& pistol) {
        pistol.m_Projectile = "Shot/Water";
        pistol.m_ProjectileSpeed = 14;
        pistol.m_FireRate = 7;
        pistol.m_IsAutomatic = true;
        pistol.m_Spread = 1.5f;
        pistol.m_FireSound = {"Squirt"};
        pistol.m_RecoilState.clear();
    });
}

// Its foam darts stick for a while.
void BuildDartRifle(Object& item) {
    Hold(item, "Scene/SniperRifle");
    item.Add<ShootableWeapon>([](ShootableWeapon& rifle) {
        rifle.m_Projectile = "Shot/Dart";
        rifle.m_ProjectileSpeed = 70;
        rifle.m_FireRate = 1.2f;
        rifle.m_FireSound = {"SniperRifle"};
        rifle.HoldState = "carry-on-shoulder"; // or it would scrape the ground
        rifle.m_AimState = "aim-rifle";
    });
    item.Add<Scope>();
}

void BuildDart(Object& dart, Models& models) {
    art::Mesh m;
    m.Ink(art::pal::kRoofRed, Surface::Satin)
        .Rod({0, 0, -0.07f}, {0, 0, -0.01f}, 0.011f, 0.011f, 10);
    m.Ink(art::pal::kGold, Surface::Gloss).Ball({0, 0, -0.01f}, {0.014f, 0.014f, 0.012f}, 10, 6);
    models.AddMesh(dart, std::move(m)).IsStatic = false;
    dart.Add<Projectile>([](Projectile& flight) {
        flight.m_DamageAmount = 0;
        flight.m_ImpactForce = -1;
        flight.Sticks = true;
        flight.m_Lifespan = 8;
    });
}

void BuildWater(Object& drop, Models& models) {
    art::Mesh m;
    m.Ink(0x9fdcff, Surface::Gloss).Ball({}, {0.028f, 0.028f, 0.07f}, 9, 6);
    models.AddMesh(drop, std::move(m)).IsStatic = false;
    drop.Add<Projectile>([](Projectile& water) {
        water.m_DamageAmount = 0;
        water.m_ImpactForce = -1.5f;
        water.Gravity = 6;
        water.m_Lifespan = 3;
    });
}

} // namespace

std::shared_ptr<const ItemTypes> LoadItemTypes() {
    return std::make_shared<ItemTypes>(Table(ReadData("items.tsv")),
                                       std::make_shared<Surfaces>(Table(ReadData("surfaces.tsv"))));
}

void RegisterWeapons(Resources& resources, Models& models,
                     const std::shared_ptr<const ItemTypes>& types) {
    const auto add = [&](const char* name, auto build) {
        resources.Register(std::string(kPath) + name, [types, name, build](Object& item) {
            build(item);
            item.Get<Item>()->m_ItemType = types->Find(name);
        });
    };
    add("Fist", BuildFist);
    add("Katana", [](Object& item) { BuildSword(item, "Scene/Katana"); });
    add("BambooSword", [](Object& item) { BuildSword(item, "Scene/BambooSword"); });
    add("Ball", BuildBall);
    add("WaterPistol", BuildWaterPistol);
    add("SniperRifle", BuildDartRifle);
    resources.Register("Thrown/Ball", [types](Object& thing) { BuildThrownBall(thing, *types); });
    resources.Register("Shot/Dart", [&models](Object& dart) { BuildDart(dart, models); });
    resources.Register("Shot/Water", [&models](Object& drop) { BuildWater(drop, models); });
}

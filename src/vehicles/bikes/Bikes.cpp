/*
 * Registers a builder for each path in kBikes, which puts a whole bike together on demand. The
 * model comes first, since the components that follow look up its parts by name; then come
 * control, looks, sounds, gun, seats and health.
 */
#include "vehicles/bikes/Bikes.h"

#include "actions/combat/shots/ToyTurret.h"
#include "art/machines/Machines.h"
#include "core/light/FootShadows.h"
#include "engine/objects/Resources.h"
#include "kit/Layers.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/models/Models.h"
#include "kit/vehicles/Tyres.h"
#include "vehicles/CarHealth.h"
#include "vehicles/CarSitPoint.h"
#include "vehicles/bikes/BikeBody.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/BikeLamps.h"
#include "vehicles/bikes/BikeSounds.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/ramming/KnockOver.h"

namespace {

constexpr struct Kind {
    const char* path;
    bool automaticGear = true; // else its rider shifts
} kBikes[] = {{"Car/Motorbike3 Original2"}, {"Car/Motorbike Police"}, {"Scene/Motorbike"}};

// The one that asks for a shot is to blame for it, too.
void AddGun(Object& bike) {
    Object* head = bike.Below("TurretHead");
    // No turret head, no gun. BikeControl::AddTo sets AttackButtonON by the same part, so the two
    // agree.
    if (!head) return;
    bike.Add<ToyTurret>([&](ToyTurret& gun) {
        gun.m_FirePoint = bike.Below("m_FirePoint")->AddChild("Muzzle", {}, {0, 180, 0});
        gun.m_Projectile = "Shot/Bubble";
        gun.m_FireDelay = 0.5f;
        gun.m_FireSound = "Squirt";
    });
}

void BuildBike(Object& bike, const Kind& kind, Models& models) {
    models.Build(bike, art::BuildMachine(kind.path));
    // This reaches only the parts built so far. What is added later, such as the wheels that
    // BikeControl makes, does not get its layer and tag here.
    bike.ForEach([](Object& part) {
        part.SetLayer(Layer::Vehicle);
        part.tag = "Car";
    });
    // It has to follow the loop, which would put this part back on the vehicles' layer.
    bike.Below("Reach")->SetLayer(Layer::Doorway);
    // The model must contain wheelFront and wheelBack, as they are used there without a check.
    BikeControl::AddTo(bike, kind.automaticGear);
    BikeBody::AddTo(bike);
    BikeLamps::AddTo(bike);
    BikeSounds::AddTo(bike);
    Tyres::AddTo(bike);
    AddGun(bike);
    AddVehicleSeats(bike, true);
    bike.AddChild("SpotLight", {0, 0.33f, 1.64f});
    bike.Add<CarAttack>();
    bike.Add<KnockOver>();
    bike.Add<CarHealth>([&](CarHealth& health) {
        health.DamageSmokeTrm = bike.Below("DamageSmokeTrm");
        health.DamageFireTrm = health.BrokenFireTrm = bike.Below("DamageFireTrm");
        health.cartype = CarType::MobBike;
    });
    if (auto* paint = bike.Get<MaterialChangeColorInfo>()) paint->MakeInstance = true;
    FootShadow::AddBelow(bike);
}

} // namespace

void RegisterBikes(Resources& resources, Models& models) {
    // The builder keeps references: kind lies in kBikes, which lasts as long as the program, but
    // models must live as long as a bike may still be built.
    for (const Kind& kind : kBikes)
        resources.Register(kind.path, [&](Object& bike) { BuildBike(bike, kind, models); });
}

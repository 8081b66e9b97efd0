// What a model needs to become a car.
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/vehicles/Skidmarks.h"
#include "kit/vehicles/Tyres.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleDamage.h"
#include "kit/vehicles/VehicleImpacts.h"
#include "kit/vehicles/VehicleInput.h"

namespace {

// The rows below fill this by position: one that sets a late member has to spell out those before
// it.
struct Kind {
    std::string_view name;             // is in that of the car; the last one is in all
    float mass, pull, top;             // kilograms, metres a second squared, metres a second
    float view = 6.5f, height = 1;     // metres to the eye
    float corners = 8.5f, grip = 1.5f; // what steering asks of its tyres, and what they give
    float calm = 1, rolling = 1.2f;    // as in VehicleController
};

// The first row whose name is found in the car's name wins, so the row that fits all has to stay
// last.
constexpr Kind kKinds[] = {
    {"Sports", 1200, 9, 67},
    {"RaceCar", 1100, 9, 58, 6.5f, 1, 13, 3, 0.5f, 7},
    {"SUV", 1500, 6, 48},
    {"Keitora", 850, 5, 36},
    {"MiniBan", 1500, 5.5f, 42, 6.5f},
    {"Sedan", 1300, 6.5f, 50},
    {"Pato", 1200, 7.5f, 56},
    {"Kyukyu", 2200, 6, 44, 7.5f, 1.4f},
    {"Syoubou", 3500, 5, 38, 8.5f, 1.6f},
    {"", 950, 6, 45},
};

// Takes the result of the search without a test for the end, and so depends on that last row.
// Upper and lower case count as different.
const Kind& KindOf(const Object& car) {
    return *std::ranges::find_if(
        kKinds, [&](const Kind& kind) { return car.name.find(kind.name) != std::string::npos; });
}

// Of a grown driver's eyes, from the seat.
constexpr Vec3 kEyes{-0.04f, 0.76f, -0.06f}, kLooksDown{9, 0, 0};

// Its belly hangs no lower than the hubs, and slides: else it would catch on every kerb.
void RaiseBelly(Object& shell, float hubs) {
    for (BoxCollider* box : shell.GetAll<BoxCollider>()) {
        box->SetFriction(0.2f);
        const float top = box->Center.y + box->Size.y / 2,
                    low = std::max(box->Center.y - box->Size.y / 2, hubs);
        // The top stays and the bottom moves up. A box from 0.1 to 1.1 with hubs at 0.35 gets
        // centre 0.725 and height 0.75.
        box->Center.y = (top + low) / 2;
        box->Size.y = top - low;
    }
}

// `share` is the mass that rests on this wheel. Spring and damper grow with it: a car of 1200 kg
// has 300 on each, which gives 42000 and 4200.
Wheel& AddWheel(Object& node, float share, float grip) {
    node.Add<WheelSkidmarks>();
    return node.Add<Wheel>([&](Wheel& wheel) {
        // The height of the hub serves as the radius, so the node's parent needs its origin at
        // ground level.
        wheel.radius = node.LocalPosition().y;
        wheel.spring = share * 140;
        wheel.damper = share * 14;
        wheel.forward.stiffness = wheel.sideways.stiffness = grip;
        wheel.ground = Layer::kGround;
        wheel.brake = 1e5f;
    });
}

AudioSource& AddEngine(Object& car) {
    return car.AddChild("EngineSound").Add<AudioSource>([](AudioSource& source) {
        source.Clip = "CarEngine";
        source.Volume = 0.5f;
        source.Loop = true;
        source.Near = 6, source.Far = 90;
    });
}

// Controller, input and audio start switched off. VehicleImpacts::Wake can switch on the
// controller; an enabled input means that the player drives.
template <class T> T& AddSwitchedOff(Object& car) {
    return car.Add<T>([](T& part) { part.SetEnabled(false); });
}

} // namespace

// The order matters: the body has to exist before its centre of mass is set, and the wheels come
// before the shell, because the height of their hubs decides both the centre and the belly.
void AddVehicleParts(Object& car) {
    const Kind& kind = KindOf(car);
    car.tag = "Car";
    car.ForEach([](Object& part) {
        part.SetLayer(Layer::Vehicle);
        // VehicleImpacts looks at the tag of the object that was hit, which may be a part below
        // the car, so parts with a collider carry it too.
        if (part.Get<Collider>()) part.tag = "Car";
    });
    // Has to follow the loop above, which puts the parts on the vehicle layer.
    if (Object* reach = car.Below("Reach")) reach->SetLayer(Layer::Doorway);
    car.Add<RigidBody>([&](RigidBody& body) {
        body.SetMass(kind.mass);
        body.SetDrag(0, 0.1f);
    });
    auto& controller = AddSwitchedOff<VehicleController>(car);
    float hubs = 0, middle = 0;
    for (const char* name : {"WheelFL", "WheelFR", "WheelBL", "WheelBR"}) {
        Object* node = car.Below(name);
        // A model may lack a wheel. The sixth letter of the name, F or B, tells front from back.
        if (!node) continue;
        (name[5] == 'F' ? controller.FrontWheels : controller.BackWheels)
            .emplace_back(AddWheel(*node, kind.mass / 4, kind.grip));
        hubs = node->LocalPosition().y;
        // Adds up to the mean of four wheels: two at 1.3 and two at -1.2 give 0.05. A missing one
        // counts as 0.
        middle += node->LocalPosition().z / 4;
    }
    // Just above the hubs and between the axles; a low centre keeps the car from tipping over in
    // bends.
    car.Get<RigidBody>()->SetCenterOfMass({0, hubs + 0.1f, middle});
    if (Object* shell = car.Below("Body")) {
        RaiseBelly(*shell, hubs);
        controller.Shell = shell->Get<MeshRenderer>();
    }
    controller.SteeringWheel = car.Below("SteeringWheel");
    if (const Object* seat = car.Below("m_SitPosR"))
        car.AddChild("CameraPlace", seat->LocalPosition() + kEyes, kLooksDown);
    controller.pull = kind.pull;
    controller.topSpeed = controller.speedLimit = kind.top;
    controller.sidewaysPull = kind.corners;
    controller.calm = kind.calm;
    controller.rolling = kind.rolling;
    controller.viewDistance = kind.view;
    controller.minViewHeight = kind.height;
    AddSwitchedOff<VehicleInput>(car);
    AddSwitchedOff<VehicleAudio>(car).Engine = AddEngine(car);
    Tyres::AddTo(car);
    car.Add<VehicleDamage>();
    car.Add<VehicleImpacts>();
}

/*
 * Moves the visible parts of a motorbike after what BikeControl and its wheels report. AddTo finds
 * the parts and gives the pipes their flames, Created remembers where the axles rest, and Frame
 * then poses body, bar and wheels anew and switches the flames. A bike without pipes simply has no
 * flames, but both axles and their wheels must exist.
 */
#include "vehicles/bikes/BikeBody.h"

#include "engine/Game.h"
#include "engine/physics/Wheel.h"
#include "engine/render/ParticleSystem.h"
#include "vehicles/bikes/BikeControl.h"

namespace {

ParticleSystem* AddFlame(Object* pipe) {
    if (!pipe) return nullptr;
    return &pipe->Add<ParticleSystem>([](ParticleSystem& flame) {
        flame.PlaysByItself = false;
        flame.Rate = 50;
        flame.Way = {0, 0, 1};
        flame.Spread = 8;
        flame.Speed = 2.5f;
        flame.Form = ParticleRecipe::Shape::Flame;
        flame.Glows = true;
        flame.Follows = true;
        flame.Lifetime = 0.25f;
        flame.StartSize = 0.16f;
        flame.Growth = 0.3f;
        flame.StartColor = 0x8ae0ff;
        flame.EndColor = 0xffa040;
    });
}

} // namespace

void BikeBody::AddTo(Object& bike) {
    bike.Add<BikeBody>([&](BikeBody& body) {
        body.MainBody = bike.Child("MainBody");
        body.bikeSteer = bike.Below("bikeSteer");
        body.shiftParticle1 = AddFlame(bike.Below("shiftParticle1"));
        body.shiftParticle2 = AddFlame(bike.Below("shiftParticle2"));
    });
}

void BikeBody::Created() {
    const auto find = [&](const char* axle, const char* wheel) {
        Object& at = *object->Below(axle);
        // The place at rest is kept because Show adds the lift to it each frame; added to the
        // current place, it would pile up.
        return Axle{at, *at.Child(wheel), at.LocalPosition(), 0};
    };
    front_ = find("AxleFront", "wheelFront");
    back_ = find("AxleBack", "wheelBack");
}

void BikeBody::Frame() {
    const auto* bike = object->Get<BikeControl>();
    if (!bike->IsEnabled()) return;
    MainBody->SetLocalRotation(Turned({-bike->Wheelie, 0, bike->MotorRotation}));
    bikeSteer->SetLocalAngles({0, bike->Front().steer, 0});
    Show(front_, bike->Front());
    Show(back_, bike->Back());
    // Play and Stop are called just when the flame differs from the engine's state, not in each
    // frame.
    for (const Ref<ParticleSystem>& flame : {shiftParticle1, shiftParticle2})
        if (flame && flame->IsPlaying() != bike->engine.shifting)
            bike->engine.shifting ? flame->Play() : flame->Stop();
}

// A locked wheel stands, whatever the road does.
void BikeBody::Show(Axle& axle, const Wheel& wheel) const {
    // With the wheel's centre at 0.35 and its object at 0.5, the axle sinks by 0.15. Both heights
    // must be in the bike's space.
    const float lift = object->ToLocal(wheel.CenterNow()).y - wheel.object->LocalPosition().y;
    axle.axle->SetLocalPosition(axle.place + Vec3{0, lift, 0});
    // One turn a minute is 6 degrees a second: 500 of them over 0.02 seconds turn it by 60. The
    // remainder keeps the angle small and so exact.
    axle.turned = std::fmod(axle.turned + wheel.Rpm() * 6 * Game::Instance().time.Delta, 360.f);
    axle.wheel->SetLocalAngles({axle.turned, 0, 0});
}

/*
 * Turns the slip of each wheel and the speed of the vehicle into two looping sounds and a cloud
 * per tyre. Created() collects the wheels, so they have to be there before it runs; Enabled()
 * starts the loops and finds the soft ground. Frame() then looks at the ground, lets each wheel
 * drive its own cloud, and passes the largest slip on to the one squeal they share. The ground
 * flags are shared, too: one look at the vehicle's position serves all its wheels.
 */
#include "kit/vehicles/Tyres.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/SoftGround.h"

namespace {

constexpr float kMoves = 2.5f;                 // metres a second: slower cars stop without sliding
constexpr float kSqueals = 0.2f, kLoud = 0.6f; // slip
constexpr float kSmokes = 0.4f;                // slip: there it leaves marks, too
constexpr float kRaisesDust = 4, kThick = 16;  // metres a second
constexpr Color kSmoke = 0xf4f4f8, kDust = 0xe0cfa8;
constexpr float kSmokeRate = 45, kDustRate = 28; // puffs a second

AudioSource& AddLoop(Object& vehicle, const char* name, const char* clip) {
    return vehicle.AddChild(name).Add<AudioSource>([&](AudioSource& source) {
        source.Clip = clip;
        source.Volume = 0;
        source.Loop = true;
        source.Near = 6, source.Far = 90;
    });
}

ParticleSystem& AddCloud(Object& vehicle) {
    return vehicle.AddChild("TyreCloud").Add<ParticleSystem>([](ParticleSystem& cloud) {
        cloud.PlaysByItself = false;
        cloud.Area = {0.15f, 0, 0.15f};
        cloud.Spread = 60;
        cloud.Radius = 0.1f;
        cloud.Speed = 0.9f;
        cloud.Gravity = -0.5f;
        cloud.Drag = 1.5f;
        cloud.Lifetime = 1.1f;
        cloud.StartSize = 0.35f;
        cloud.Growth = 3;
        cloud.Alpha = 0.4f;
        cloud.Variety = 0.4f;
    });
}

// A locked wheel slides, too; one that pulls does not.
float SlipOf(const Wheel& wheel) {
    const Wheel::Ground& ground = wheel.Hit();
    // Sideways slip counts in both directions, forward slip only below zero: -0.3 sideways and
    // -0.7 forward give 0.7, while 0.1 sideways and 0.9 forward give 0.1. A wheel in the air has
    // none.
    return ground.collider ? std::max(std::abs(ground.sidewaysSlip), -ground.forwardSlip) : 0;
}

} // namespace

void Tyres::AddTo(Object& vehicle) {
    vehicle.Add<Tyres>([&](Tyres& tyres) {
        tyres.Sliding = AddLoop(vehicle, "TyreSound", "Skid");
        tyres.Rolling = AddLoop(vehicle, "RoadSound", "RoadHard");
        tyres.SetEnabled(false);
    });
}

void Tyres::Created() {
    tyres_.clear();
    for (Wheel* wheel : object->GetAllBelow<Wheel>(Among::All)) tyres_.push_back({*wheel, {}});
}

void Tyres::Enabled() {
    land_ = Game::Instance().world.FindFirst<SoftGround>();
    for (const Ref<AudioSource>& source : {Sliding, Rolling}) source->Play();
}

void Tyres::Disabled() {
    for (const Ref<AudioSource>& source : {Sliding, Rolling})
        if (source) source->Stop();
    for (const Tyre& tyre : tyres_)
        if (tyre.cloud) tyre.cloud->Stop();
}

float Tyres::Speed() const {
    const auto* body = object->Get<RigidBody>();
    return body && !body->IsKinematic() ? Length(body->Velocity()) : 0;
}

void Tyres::LookAtGround() {
    constexpr float kLooksAfter = 1; // metres
    const Vec3 at = object->Position();
    // Between looks the flags keep their last values, for up to a metre of driving. lookedAt_
    // starts far outside, so that the first look is not skipped.
    if (Distance(at, lookedAt_) <= kLooksAfter) return;
    lookedAt_ = at;
    isSoft_ = land_ && land_->IsAt(at);
    isWet_ =
        !Game::Instance()
             .physics.OverlapSphere(at, 0.01f, {.mask = Layer::Bit(Layer::Water), .triggers = true})
             .empty();
}

bool Tyres::IsFar() const {
    constexpr float kFar = 120; // metres
    const Camera* camera = Game::Instance().visibility.Main();
    // Without a main camera nothing counts as far.
    return camera && Distance(camera->object->Position(), object->Position()) > kFar;
}

void Tyres::Frame() {
    if (IsFar()) return;
    const bool moves = Speed() > kMoves;
    if (moves) LookAtGround();
    float most = 0;
    bool isOnGround = false;
    for (Tyre& tyre : tyres_) {
        if (!tyre.wheel) continue;
        // A slow vehicle counts as not slipping, but its wheels still reach ShowCloud() and
        // Sound(), so that smoke stops and the squeal fades.
        const float slip = moves ? SlipOf(*tyre.wheel) : 0;
        most = std::max(most, slip);
        isOnGround |= tyre.wheel->Hit().collider != nullptr;
        ShowCloud(tyre, slip);
    }
    Sound(most, isOnGround);
}

void Tyres::Sound(float slip, bool isOnGround) {
    const float speed = Speed();
    Sliding->Volume = Blend(Sliding->Volume, Ramp(kSqueals, kLoud, slip) * 0.5f,
                            Covered(Game::Instance().time.Delta, 0.08f));
    Rolling->Volume = isOnGround ? Ramp(1, 16, speed) * 0.35f : 0;
    Rolling->Pitch = 0.8f + 0.02f * speed;
    const char* clip = isSoft_ ? "RoadSoft" : "RoadHard";
    // A new clip waits until the loop has some volume; while the clip stays the same there is
    // nothing to start.
    if (Rolling->Volume == 0 || Rolling->Clip == clip) return;
    Rolling->Clip = clip;
    Rolling->Play();
}

void Tyres::ShowCloud(Tyre& tyre, float slip) {
    const Wheel::Ground& ground = tyre.wheel->Hit();
    const float dust =
        isSoft_ && ground.collider ? Ramp(kRaisesDust, kThick, Speed()) * kDustRate : 0;
    // Water beats smoke, and smoke beats dust. On dry soft ground at 10 metres a second, halfway
    // from kRaisesDust to kThick, slip 0.3 gives 14 puffs a second and slip 0.5 gives 45. Both
    // need a wheel on the ground, since slip is 0 in the air, so past the return below there is a
    // contact point to put the cloud at.
    const float rate = isWet_ ? 0 : slip > kSmokes ? kSmokeRate : dust;
    if (rate == 0) {
        if (tyre.cloud && tyre.cloud->IsPlaying()) tyre.cloud->Stop();
        return;
    }
    if (!tyre.cloud) tyre.cloud = AddCloud(*object);
    ParticleSystem& cloud = *tyre.cloud;
    cloud.object->SetPosition(ground.point);
    cloud.Rate = rate;
    cloud.StartColor = cloud.EndColor = isSoft_ ? kDust : kSmoke;
    if (!cloud.IsPlaying()) cloud.Play();
}

/*
 * Eases the flames of a jet pack towards the length that its state asks for, and plays or stops
 * the smoke trails of its bursts. Callers set the state, and Frame lets the shared strength_
 * follow it, so that flames grow and die down smoothly. After a stop the object stays active until
 * its flames are nearly out, then switches itself off; AnimeStart switches it on again.
 */
#include "vehicles/flight/JetPackFire.h"

#include "engine/Game.h"
#include "engine/render/ParticleSystem.h"

namespace {

constexpr float kHovers = 0.7f;                 // of the flame's length at full speed
constexpr float kFollows = 0.08f;               // seconds
constexpr float kFlickers = 0.12f, kQuick = 55; // of the length; radians a second

ParticleSystem& AddTrail(Object& nozzle) {
    return nozzle.Add<ParticleSystem>([](ParticleSystem& smoke) {
        smoke.PlaysByItself = false;
        smoke.Form = ParticleSystem::Shape::Puff;
        smoke.Rate = 34, smoke.Way = {0, 0, 1}, smoke.Speed = 1.5f, smoke.Spread = 14;
        smoke.Lifetime = 0.8f, smoke.StartSize = 0.1f, smoke.Growth = 4, smoke.Alpha = 0.4f;
        smoke.StartColor = 0xfff0d0, smoke.EndColor = 0xf4f6fa;
    });
}

} // namespace

void JetPackFire::Created() {
    jets_.clear();
    boosts_.clear();
    for (const char* name : {"jetL", "jetR"})
        if (Object* flame = object->Child(name)) jets_.push_back({*flame, flame->LocalScale()});
    for (const char* name : {"BoostL", "BoostR"})
        if (Object* nozzle = object->Child(name)) {
            auto* trail = nozzle->Get<ParticleSystem>();
            boosts_.emplace_back(trail ? *trail : AddTrail(*nozzle));
        }
}

void JetPackFire::AnimeStart() {
    object->SetActive(true);
    // Flames that already burn weakly or strongly keep their state.
    if (state == state_OFF) state = state_ON;
}

void JetPackFire::AnimeStop() {
    state = state_OFF;
    BoostONOFF(false);
}

void JetPackFire::BoostONOFF(bool on) {
    for (const Ref<ParticleSystem>& trail : boosts_)
        if (trail && trail->IsPlaying() != on) on ? trail->Play() : trail->Stop();
}

void JetPackFire::Frame() {
    const float wanted = state == state_OFF ? 0 : state == state_Strong ? 1 : kHovers;
    const Time& time = Game::Instance().time;
    strength_ = Blend(strength_, wanted, Covered(time.Delta, kFollows));
    float phase = 0;
    for (const Jet& jet : jets_) {
        // The phase moves on by a radian from one jet to the next, so that they don't flicker in
        // step. The length swings between 0.88 and 1.12 of the strength.
        const float flicker = 1 + kFlickers * std::sin(float(time.Now) * kQuick + phase++);
        // At a strength of 0.25 a flame is a quarter as long but still half as wide.
        const float wide = std::sqrt(strength_);
        if (jet.flame) jet.flame->SetLocalScale(jet.size * Vec3{wide, strength_ * flicker, wide});
    }
    // Easing comes close to zero without quite getting there, hence a threshold.
    if (state == state_OFF && strength_ < 0.03f) JetFireDissapear();
}

void JetPackFire::JetFireDissapear() { object->SetActive(false); }

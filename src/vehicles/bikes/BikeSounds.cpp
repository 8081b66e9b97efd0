/*
 * Mixes the engine's sound from three loops by revs and throttle, and adds the boost, gear changes
 * and knocks. RideBike starts and stops the loops with the ride. In between, Step only moves
 * volumes and pitch, a share at a time, so that nothing clicks in or out.
 */
#include "vehicles/bikes/BikeSounds.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collision.h"
#include "kit/vehicles/Tyres.h"
#include "vehicles/bikes/BikeControl.h"

namespace {

constexpr float kShiftsIn = 10; // steps
constexpr float kKnock = 2;     // metres a second: less is only a touch
constexpr float kHard = 10;     // the same: as loud as it gets
constexpr double kPause = 0.3;  // seconds between two knocks

AudioSource& AddSource(Object& bike, const char* name, const char* clip, bool loops) {
    // A part of that name in the model is used where there is one, so the sound comes from its
    // place.
    Object* place = bike.Below(name);
    return (place ? *place : bike.AddChild(name)).Add<AudioSource>([&](AudioSource& source) {
        source.Clip = clip;
        source.Loop = loops;
        // Loops start silent and are faded in by Step; the others play at once.
        source.Volume = loops ? 0 : 1;
        source.Near = 5, source.Far = 90;
    });
}

void Fade(AudioSource& source, float volume, float share) {
    source.Volume = Blend(source.Volume, std::max(volume, 0.f), share);
}

} // namespace

void BikeSounds::AddTo(Object& bike) {
    bike.Add<BikeSounds>([&](BikeSounds& sounds) {
        sounds.IdleEngine = AddSource(bike, "IdleEngine", "BikeIdle", true);
        sounds.LowEngine = AddSource(bike, "LowEngine", "BikeLow", true);
        sounds.HighEngine = AddSource(bike, "HighEngine", "BikeHigh", true);
        sounds.nitro = AddSource(bike, "nitro", "BikeBoost", true);
        sounds.lowCrash = AddSource(bike, "crashSound", "Crash", false);
        sounds.switchGear = AddSource(bike, "switchGear", "GearShift", false);
    });
}

void BikeSounds::PlaySound() {
    // The boost is left out, as SoundBoost starts it when needed.
    for (const auto& source : {IdleEngine, LowEngine, HighEngine}) source->Play();
    object->Get<Tyres>()->SetEnabled(true);
}

void BikeSounds::StopSound() {
    for (const auto& source : {IdleEngine, LowEngine, HighEngine, nitro}) source->Stop();
    object->Get<Tyres>()->SetEnabled(false);
}

void BikeSounds::ShiftsGear() {
    switchGear->Play();
    shifts_ = 1;
}

void BikeSounds::Step() {
    const auto* bike = object->Get<BikeControl>();
    if (!bike->activeControl) return;
    const BikeEngine& engine = bike->engine;
    constexpr float kRange = BikeEngine::kShiftUpRPM - BikeEngine::kIdleRPM;
    // 700 revs give 1.2 and 4000 give 2.2. At 40 or fewer the clamp returns exactly 1, which is
    // why the comparison with 1 below works.
    const float pitch =
        std::clamp((engine.motorRPM - BikeEngine::kIdleRPM) / kRange + 1.2f, 1.f, 10.f);
    shifts_ = Approach(shifts_, 0, 1 / kShiftsIn);
    const bool isIdle = pitch == 1 || engine.currentGear == 0;
    // For ten steps after a gear change the engine counts as not pulling, so the high loop dips
    // and the low one swells.
    const bool pulls = (pitch > pitch_ || bike->accel > 0) && shifts_ == 0;
    // Out of idle, this loop aims at 0.6 at 700 revs and at nothing from 2680 on.
    Fade(*IdleEngine, isIdle ? 1 : 1.8f - pitch, 0.1f);
    Fade(*LowEngine, isIdle ? 0.5f : !pulls, isIdle ? 0.1f : 0.2f);
    Fade(*HighEngine, !isIdle && pulls, isIdle ? 0.1f : 0.2f);
    LowEngine->Pitch = HighEngine->Pitch = pitch;
    pitch_ = pitch;
    SoundBoost(engine.shifting);
}

void BikeSounds::SoundBoost(bool on) {
    if (on && !isBoosting_) nitro->Play();
    // The loop runs on after the boost until it has faded to almost nothing, and only then stops.
    isBoosting_ = on || nitro->Volume > 0.01f;
    Fade(*nitro, on, on ? 0.2f : 0.04f);
    if (!isBoosting_) nitro->Stop();
}

void BikeSounds::CollisionEnter(const Collision& collision) {
    const double now = Game::Instance().time.Now;
    const float speed = Length(collision.relativeVelocity);
    // A bike scraping along would otherwise rattle with a knock at every contact.
    if (speed < kKnock || now - knocked_ < kPause) return;
    knocked_ = now;
    // A knock at 5 m/s sounds at half volume.
    lowCrash->Volume = std::min(speed / kHard, 1.f);
    lowCrash->Play();
}

/*
 * Computes particles on demand instead of moving them from frame to frame. CatchUp drops the
 * flights that have ended and launches those that fell due since the last look; a Flight keeps
 * only its start, and PlaceOf and InAir work out from its age where it is and how it looks.
 * Whatever reads the flights or changes how they are launched therefore calls CatchUp first. It is
 * const, so the flights and the marks of how far emission has come are mutable.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"

#include <numbers>

namespace {

double Now() { return Game::Instance().time.Now; }

// On a cap around +z, or on its rim. Irrational steps spread them more evenly than chance would.
Vec3 WayWithin(float degrees, bool isHollow, uint64_t number) {
    // The remainder keeps the product small enough for its fraction to stay exact.
    const auto share = [&](double step) {
        return float(std::fmod(double(number % 99991) * step, 1));
    };
    // Equal steps in z cover equal areas of a sphere, so the ways do not crowd around the axis.
    // Hollow takes the far end alone: at 90 degrees z is 0, which leaves a flat circle.
    const float z = Blend(1, std::cos(Rad(degrees)), isHollow ? 1 : share(std::numbers::sqrt2));
    const float around = 2 * kPi * share(std::numbers::phi);
    const float beside = std::sqrt(std::max(1 - z * z, 0.f));
    return {beside * std::cos(around), beside * std::sin(around), z};
}

} // namespace

void ParticleSystem::Enabled() {
    Game::Instance().visibility.Join(*this);
    flights_.clear();
    isPlaying_ = false;
    seed_ = Serial() << 32;
    if (PlaysByItself) Begin();
}

void ParticleSystem::Disabled() {
    Game::Instance().visibility.Leave(*this);
    flights_ = {};
    isPlaying_ = false;
}

void ParticleSystem::Begin() {
    isPlaying_ = IsRunning();
    // Both may lie ahead by Delay, and CatchUp launches nothing before begun_. Flights from an
    // earlier round of play are kept and end by themselves.
    until_ = begun_ = Now() + Delay;
    streamed_ = 0;
    rounds_ = 0;
    seed_ = Random(seed_).Next();
}

void ParticleSystem::Play() {
    for (ParticleSystem* system : object->GetAllBelow<ParticleSystem>()) system->Begin();
}

void ParticleSystem::Stop() {
    for (ParticleSystem* system : object->GetAllBelow<ParticleSystem>()) {
        // Launches what was due up to now; once isPlaying_ is false, CatchUp would leave it out.
        system->CatchUp();
        system->isPlaying_ = false;
    }
}

bool ParticleSystem::IsPlaying() const {
    return std::ranges::any_of(object->GetAllBelow<ParticleSystem>(), [](ParticleSystem* system) {
        // isPlaying_ stays true after the last round, so the end has to be compared as well. A
        // system still in its Delay counts as playing.
        return system->isPlaying_ && Now() < system->End();
    });
}

bool ParticleSystem::IsAlive() const {
    return IsPlaying() ||
           std::ranges::any_of(object->GetAllBelow<ParticleSystem>(), &ParticleSystem::Count);
}

void ParticleSystem::Emit(int count) {
    if (!IsRunning()) return;
    // What was due before still gets the old seed. The new one makes this shower differ from the
    // last, although both count from 0.
    CatchUp();
    seed_ = Random(seed_).Next();
    for (int i = 0; i < count; ++i) Launch(Now(), uint64_t(i));
}

size_t ParticleSystem::Count() const {
    CatchUp();
    return flights_.size();
}

Vec3 ParticleSystem::Scales() const {
    return Abs(Scale == Scaling::Own ? object->LocalScale() : object->WorldScale());
}

// A wide and flat object spreads them widely, but makes them no larger.
float ParticleSystem::Scaled(float metres) const {
    const Vec3 scale = Scales();
    return metres * std::min({scale.x, scale.y, scale.z});
}

float ParticleSystem::Reach() const {
    // Gravity * Lifetime / 2 is the mean speed of a fall: with 10 and 2 seconds it is 10 metres a
    // second, which makes 20 metres. Drag is left out because it only shortens the way.
    const float pace = std::abs(Speed) + std::abs(Gravity) * Lifetime / 2 + Flutter + Length(Wind);
    return Length(Area * Scales()) / 2 +
           Scaled(Radius + pace * Lifetime + StartSize * std::max(Growth, 1.f));
}

double ParticleSystem::End() const { return Loops ? INFINITY : begun_ + Duration; }

void ParticleSystem::CatchUp() const {
    const double now = Now();
    // Goes first, to make room below Most for the new ones.
    std::erase_if(flights_, [&](const Flight& f) { return now >= f.begun + f.lifetime; });
    if (!isPlaying_ || now < begun_) return;
    const double to = std::min(now, End());
    LaunchBursts(to);
    // until_ moves on even if LaunchStream returns at once, so time spent with Emits off is not
    // made up for later.
    LaunchStream(std::exchange(until_, to), to);
}

void ParticleSystem::LaunchBursts(double to) const {
    const float round = std::max(Duration, 0.01f);
    const int64_t due = Loops ? int64_t((to - begun_) / round) + 1 : 1;
    // Skips rounds whose particles would have ended by now. With rounds of 1 second, a Lifetime of
    // 2.5 and 10.3 seconds gone, due is 11 and only rounds 8, 9 and 10 are launched, however long
    // nobody has looked.
    const int64_t first =
        std::max(std::exchange(rounds_, due), due - 1 - int64_t(Lifetime / round));
    for (int64_t r = first; Emits && r < due; ++r)
        for (int i = 0; i < Burst; ++i)
            Launch(begun_ + double(r) * round, uint64_t(r * Burst + i) + (1 << 30));
}

void ParticleSystem::LaunchStream(double from, double to) const {
    if (!Emits || Rate <= 0 || to <= from) return;
    // streamed_ keeps its fraction, so the rate does not depend on how often somebody looks. At 10
    // a second, the first 0.25 seconds bring it to 2.5: numbers 1 and 2 are launched, dated 0.1
    // and 0.2 seconds after the start, and the half counts towards number 3.
    const double before = std::exchange(streamed_, streamed_ + (to - from) * Rate);
    const double first = std::floor(std::max(before, streamed_ - double(Lifetime) * Rate)) + 1;
    for (double n = first; n <= streamed_; ++n) Launch(to - (streamed_ - n) / Rate, uint64_t(n));
}

// Each has its own chance, so that it is the same whenever it is made.
void ParticleSystem::Launch(double when, uint64_t number) const {
    Random chance(seed_ + number);
    const auto varied = [&](float most) { return most * (1 - Variety * chance.Unit()); };
    const float lifetime = varied(Lifetime);
    // Those beyond Most are dropped, not put off. As nothing is launched ahead of time, this also
    // refuses a lifetime of zero, by which InAir divides.
    if (when + lifetime <= Now() || int(flights_.size()) >= Most) return;
    const Quat turn = Follows ? Quat{} : object->Rotation();
    // Another direction is needed when Way is nearly upright, because up must not be parallel to
    // it.
    const Vec3 up = std::abs(Normalize(Way).y) > 0.9f ? Vec3{0, 0, 1} : Vec3{0, 1, 0};
    const Vec3 way = turn * (Facing(Way, up) * WayWithin(Spread, Hollow, seed_ + number));
    const Vec3 within = Vec3{chance.Unit(), chance.Unit(), chance.Unit()} - 0.5f;
    // If it follows, place and velocity stay in the object's axes and PlaceOf turns and moves them
    // each time; otherwise they are fixed in the world here. The scale is applied already in both
    // cases.
    const Vec3 from = turn * (within * Area * Scales()) + way * Scaled(Radius);
    flights_.push_back({.begun = when,
                        .from = Follows ? from : from + object->Position(),
                        .velocity = way * Scaled(varied(Speed)),
                        .lifetime = lifetime,
                        .size = Scaled(varied(StartSize)),
                        .phase = chance.Range(0.f, 2 * kPi)});
}

Vec3 ParticleSystem::PlaceOf(const Flight& flight, float age, float scale) const {
    const bool isSlowed = Drag > 0.01f;
    // The way under a speed that fades as exp(-Drag * age), and below it the fall under the same
    // drag. With Drag 1 after 1 second they are 0.63 and 0.37, instead of 1 and 0.5. Almost no
    // drag would divide by nearly zero, hence the plain formulas.
    const float flown = isSlowed ? (1 - std::exp(-Drag * age)) / Drag : age;
    const float fallen = isSlowed ? (age - flown) / Drag : age * age / 2;
    Vec3 at = flight.from + flight.velocity * flown;
    if (Follows) at = object->Position() + object->Rotation() * at;
    at += (Wind * age - Vec3{0, Gravity * fallen, 0}) * scale;
    if (Flutter <= 0) return at;
    const float p = flight.phase, q = 7 * flight.phase;
    // Taking off the sine at age 0 lets each start exactly where it was launched.
    const Vec3 aside{std::sin(2.1f * age + p) - std::sin(p), 0,
                     std::sin(1.7f * age + q) - std::sin(q)};
    return at + aside * (Flutter * scale / 2);
}

std::vector<ParticleSystem::Particle> ParticleSystem::InAir() const {
    CatchUp();
    const double now = Now();
    const float scale = Scaled(1);
    const Vec3 first = Channels(StartColor), last = Channels(EndColor);
    const float appearing = Form == Shape::Mist ? 0.3f : Sticks ? 0.005f : 0.06f; // of its life
    std::vector<Particle> all;
    all.reserve(flights_.size());
    for (const Flight& flight : flights_) {
        // CatchUp has removed those that ended, so share stays below 1.
        const float age = float(now - flight.begun), share = age / flight.lifetime;
        const Vec3 at = PlaceOf(flight, age, scale);
        const float dimmed =
            Twinkle ? Twinkle * Ramp(-0.5f, 0.5f, std::sin(24 * age + 5 * flight.phase)) : 0;
        // Size changes quickly at first and then settles: with Growth 3 it is 2.5 times as large
        // at half its life. Fading out begins at 0.6 of it.
        all.push_back(
            {.at = at,
             .tail =
                 Form == Shape::Streak ? PlaceOf(flight, std::max(age - Stretch, 0.f), scale) : at,
             .size = flight.size * Blend(1, Growth, share * (2 - share)),
             .turn = flight.phase + (flight.phase - kPi) * age * (0.3f + Flutter),
             .alpha = Alpha * Ramp(0, appearing, share) * Ramp(1, 0.6f, share) * (1 - dimmed),
             .color = Blend(first, last, share)});
    }
    return all;
}

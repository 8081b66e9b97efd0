// Many small things that fly, fall and fade, drawn in one go: sparks, smoke, petals, rain.
// It does nothing from frame to frame: each flight is a formula, and those that were due are made
// when somebody looks, with the fields as they are then.
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

struct TextureData;

struct ParticleRecipe {
    // All face the camera, but the ring, which lies flat. The material knows them by their numbers.
    enum class Shape {
        Puff,
        Glow,
        Star,
        Drop,
        Streak,
        Flake,
        Petal,
        Ring,
        Mist,
        Flame,
        Bubble,
        Glint
    };
    enum class Scaling { Own, Hierarchy }; // the object's own scale counts, or its parents' too

    // When.
    bool PlaysByItself = true; // whenever it is switched on
    bool Loops = true;
    float Delay = 0;    // seconds before the first round
    float Duration = 1; // seconds of one round
    bool Emits = true;
    float Rate = 10; // a second
    int Burst = 0;   // at the start of each round
    int Most = 1000;

    // Where from and where to, in the object's space.
    Vec3 Area{};          // the size of the box in which they appear
    Vec3 Way{0, 1, 0};    // of their flight
    float Spread = 15;    // degrees around it; 180 is everywhere
    bool Hollow = false;  // at just that angle: 90 makes a circle
    float Radius = 0;     // they appear so far along their way
    float Speed = 1;      // metres a second
    float Gravity = 0;    // metres a second squared, downwards in the world
    float Drag = 0;       // the share of its speed that one loses in a second
    float Flutter = 0;    // metres a second to and fro
    Vec3 Wind{};          // metres a second, in the world
    bool Follows = false; // they move with the object

    // How each looks.
    Shape Form = Shape::Puff;
    std::shared_ptr<const TextureData> Sprite{}; // shown upright in place of the shape
    bool Sticks = false;                         // lies across the object's z axis, as on a wall
    bool Glows = false;                          // shines over what is behind it
    float Lifetime = 1;                          // seconds
    float StartSize = 0.2f, Growth = 1;          // metres; times as large at the end
    Color StartColor = 0xffffff, EndColor = 0xffffff;
    float Alpha = 1;       // it fades out by itself
    float Stretch = 0.04f; // a streak is as long as the way of so many seconds
    float Twinkle = 0;     // how deeply it flickers, 0..1
    float Variety = 0.25f; // the share by which one may be slower, smaller and shorter-lived
    Scaling Scale = Scaling::Own;
    float SeenFrom = 70; // metres
};

class ParticleSystem : public ComponentOf<ParticleSystem>, public ParticleRecipe {
public:
    using ParticleRecipe::Delay; // not the component's

    // These four also mean the systems below it.
    void Play(); // from the beginning
    void Stop(); // those in the air fly on
    bool IsPlaying() const;
    bool IsAlive() const; // playing, or some are in the air

    void Emit(int count); // at once
    size_t Count() const;

    // As they are now, in the world.
    struct Particle {
        Vec3 at, tail; // a streak reaches back to its tail
        float size, turn, alpha;
        Vec3 color;
    };
    std::vector<Particle> InAir() const;
    float Reach() const; // no particle gets further from where the object was

    void Enabled() override;
    void Disabled() override;

private:
    struct Flight {
        double begun;
        Vec3 from, velocity;
        float lifetime, size, phase;
    };
    void Begin();
    Vec3 Scales() const;
    float Scaled(float metres) const;
    double End() const; // of the emission
    void CatchUp() const;
    void LaunchStream(double from, double to) const;
    void LaunchBursts(double to) const;
    void Launch(double when, uint64_t number) const;
    Vec3 PlaceOf(const Flight& flight, float age, float scale) const;

    bool isPlaying_ = false;
    double begun_ = 0; // the first round
    uint64_t seed_ = 0;
    mutable double until_ = 0, streamed_ = 0;
    mutable int64_t rounds_ = 0;
    mutable std::vector<Flight> flights_;
};

// Many small things that fly, fall and fade, drawn in one go: sparks, smoke, petals, rain.
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

class ParticleSystem : public ComponentOf<ParticleSystem> {
public:
    enum class Shape { Puff, Glow, Star, Drop, Streak, Flake, Petal, Ring };
    enum class Scaling { Own, Hierarchy };

    // When.
    bool PlaysByItself = true; // whenever it is switched on
    bool Loops = true;
    float Duration = 1; // seconds of one round
    bool Emits = true;
    float Rate = 10; // a second
    int Burst = 0;   // at the start of each round
    int Most = 1000;

    // Where from and where to, in the object's space.
    Vec3 Area;            // the size of the box in which they appear
    Vec3 Way{0, 1, 0};    // of their flight
    float Spread = 15;    // degrees around it; 180 is everywhere
    float Speed = 1;      // metres a second
    float Gravity = 0;    // metres a second squared, downwards in the world
    float Drag = 0;       // the share of its speed that one loses in a second
    float Flutter = 0;    // metres a second to and fro
    bool Follows = false; // they move with the object

    // How each looks.
    Shape Form = Shape::Puff;
    bool Glows = false;                 // shines over what is behind it
    float Lifetime = 1;                 // seconds
    float StartSize = 0.2f, Growth = 1; // metres; times as large at the end
    Color StartColor = 0xffffff, EndColor = 0xffffff;
    float Alpha = 1; // it fades out by itself
    Scaling Scale = Scaling::Own;

    // These four also mean the systems below it.
    void Play() {}
    void Stop() {} // those in the air fly on
    bool IsPlaying() const { return false; }
    bool IsAlive() const { return false; } // playing, or some are in the air

    void Emit(int /*count*/) {} // at once
    size_t Count() const { return 0; }
};

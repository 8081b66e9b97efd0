// What somebody stirs up in water. Each is a child of the character, and waits to be played.
#pragma once

class Object;
class ParticleSystem;

ParticleSystem& AddSpray(Object& character);
ParticleSystem& AddRipples(Object& character);
ParticleSystem& AddBubbles(Object& character);
void StopWake(ParticleSystem& part); // what was stirred up fades, if it is in water

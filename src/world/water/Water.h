// A trigger volume full of water. Who gets into it splashes, and learns to swim.
#pragma once

#include "engine/objects/Object.h"

class CharacterController;
class ParticleSystem;

class Water : public ComponentOf<Water> {
public:
    Ref<ParticleSystem> m_EntrySplash;       // none: the one that all share
    float m_EntrySplashVerticalVelocity = 2; // metres a second
    bool DontSwim = false;
    float FogHeight = 0;    // of the surface
    float FogDistance = 10; // how far one sees in it

    static const Water* At(Vec3 point); // of several, the one whose surface is highest
    static std::optional<Vec3> ShoreOf(Vec3 point); // where one can lie, if that is in water

    void TriggerEnter(Collider& other) override;
    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;

private:
    void Splash(const CharacterController& controller);
};

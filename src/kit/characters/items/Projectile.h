// Flies, hits what is in its way and is used up. What is used again goes back to its pool.
//   Projectile::Launch("Shot/Water", muzzle, aim * 20, hana);
#pragma once

#include "kit/characters/items/Destructable.h"

class Projectile : public ComponentOf<Projectile, Destructable> {
public:
    bool FriendlyFire = true; // off: spares who is on its originator's side
    float Gravity = 0;        // metres a second squared
    float m_Lifespan = 10;    // seconds
    bool Sticks = false;      // stays for a while in what it hits
    uint32_t Layers = ~0u;
    float Strength = 1; // times its damage, for this flight

    // None for an unknown path.
    static Projectile* Launch(const std::string& path, Vec3 from, Vec3 velocity,
                              Object* originator);
    void Collide(Object* originator, Object* hit, Vec3 point, Vec3 normal, bool destroy) override;

    void Frame() override;

protected:
    virtual void Launched() {}
    const Object* Originator() const { return originator_.Get(); }
    virtual void Steer(Vec3& velocity, float seconds); // it falls
    float Damage() const override { return m_DamageAmount * Strength; }
    bool MayHurt(const Object* originator, const Object& hit) const override;

private:
    bool StickTo(Object& hit);
    void End();

    Vec3 velocity_;
    Ref<Object> originator_;
    bool isFlying_ = false;
};

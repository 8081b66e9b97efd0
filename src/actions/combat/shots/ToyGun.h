// What shoots darts, balls and light in this town. What its shots leave comes from the shared
// effects, so there is never too much of it.
#pragma once

#include "kit/characters/items/ShootableWeapon.h"
#include "world/effects/ParticleManager.h"

class ToyGun : public ComponentOf<ToyGun, ShootableWeapon> {
public:
    bool DustON = true; // smoke, dust, marks and empty shells
    int TryUseCnt = 0;  // tries in a row that came to nothing

    bool TryUse() override;
    void TryStopUse() override;

    void Created() override;
    void Frame() override;
    void Disabled() override;

protected:
    bool TryFire() override;
    void DoFire() override;
    void ShowMuzzle() override;
    void Fired(Projectile& shot) override;
    void AimStarted() override;
    float Strength() const override;

private:
    bool SuitsCostume() const;
    void TellIfEmpty() const;
    std::string WhereMoreIs() const;
    bool IsTold() const;
    bool IsOutOfPlace() const; // in the middle of a lesson
    void StopFiring() { ShootableWeapon::TryStopUse(); }
    void ShowBow();

    // Of a bow: its arrow lies on the nock, between two halves of the string.
    Ref<Object> resting_, nock_;
    std::array<Ref<Object>, 2> string_;
    float drawn_ = 0; // metres
};

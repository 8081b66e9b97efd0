// What shoots: it is raised, aims, uses up its clip and is loaded again. What it shoots either
// arrives at once or flies.
#pragma once

#include "kit/characters/items/Item.h"

class ItemHandler;
class Projectile;
struct Impact;

class ShootableWeapon : public ComponentOf<ShootableWeapon, Item> {
public:
    float m_HitscanDamageAmount = 10;
    float m_HitscanImpactForce = 50; // newton seconds
    float m_FireRange = 100;         // metres
    std::string m_Projectile;        // a resource; empty: it arrives at once
    float m_ProjectileSpeed = 25;
    float m_FireRate = 4; // shots a second
    int m_FireCount = 1;  // at a time
    float m_Spread = 0;   // degrees
    bool m_IsAutomatic = false;
    float m_ReloadSeconds = 0.6f;
    float RaiseSeconds = 0.2f; // before it can shoot
    std::string m_AimState = "aim-pistol", m_RecoilState = "recoil";
    std::vector<std::string> m_FireSound;
    std::string m_EmptySound = "DryFire", m_ReloadSound = "Reload";
    std::string m_Smoke, m_Shell, m_Tracer; // resources

    ShootableWeapon() { m_CanAim = true; }
    void SetFireSound(std::string aclip);

    bool TryUse() override;
    void TryStopUse() override { isTriggerHeld_ = false; }
    void EndUse() override;
    bool IsInUse() const override { return isRaised_; }
    bool NeedsBothHands() const override { return IsAtTheReady(); }
    std::string_view StateFor(AnimationLayer layer) override;

    void Frame() override;

protected:
    virtual bool TryFire(); // when the trigger is pulled, and as long as an automatic one is held
    virtual void DoFire();  // one shot
    virtual void ShowMuzzle(); // what comes out besides the shot
    virtual void Fired(Projectile& /*shot*/) {}
    virtual void AimStarted() {}
    bool IsAtTheReady() const { return isRaised_ && !isReloading_; }
    virtual float Strength() const { return 1; } // times the damage of a shot

    Vec3 PlaceOf(const char* node) const; // the item's, if it has none

private:
    ItemHandler* Handler() const;
    Vec3 Muzzle() const;
    bool IsReady() const;
    void ShowFire();
    void Raise();
    bool Reload(); // false: nothing is left
    void FinishReload();
    void Shoot(Vec3 direction);

    double raisedAt_ = 0, firedAt_ = -10;
    bool isTriggerHeld_ = false, isRaised_ = false, isDue_ = false, isReloading_ = false,
         isAiming_ = false;
};

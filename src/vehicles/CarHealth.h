// What hits do to a car or a motorbike: it smokes below a third of its health, burns below a tenth,
// and breaks down at the end, until somebody repairs it. Water puts out smoke and fire. Whoever
// sits in it gets out then, and its components are told by the calls "Wrecked" and "Mended".
#pragma once

#include "kit/characters/Health.h"
#include "vehicles/fleet/CarKinds.h"

class CarHealth : public ComponentOf<CarHealth, Health> {
public:
    static const std::vector<NamedCall> kCalls;

    bool DamagedEffectON = true;                              // else hits only take health
    Ref<Object> DamageSmokeTrm, DamageFireTrm, BrokenFireTrm; // where they show; none: on itself
    std::string DamageSE, DamageVOICE;                        // of each hit
    std::string BrokenSE = "fireboo2", BrokenVOICE;
    bool isEnemyRobot = false; // is hurt where nobody looks, too
    CarType cartype = CarType::None;

    bool IsBroken() const { return isBroken_; }
    void ExplosionStart(bool instantiate); // or the last one again
    void EnabledONlate();                  // can be driven from the next moment on

    void Damage(const Hit& hit) override;
    void Heal(float amount) override;
    void Started() override; // joins the town's vehicles
    void Frame() override;

private:
    bool IsSeen() const;
    void Flash(float strength);
    void ShowDamage();
    void Breakdown();
    void ThrowOut();
    void Switch(bool isMended);
    void EnabledONInvoke();
    void HideCar();
    void HoursPass(); // a wreck has burnt out

    Ref<Object> smoke_, fire_, explosion_;
    float flash_ = 0;
    bool isBroken_ = false;
};

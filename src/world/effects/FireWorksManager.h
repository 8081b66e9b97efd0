// A show of fireworks around the object: eight rockets, again and again for a minute and a half.
#pragma once

#include "core/Manager.h"

#include <array>

class Firework;

class FireWorksManager : public ManagerOf<FireWorksManager> {
public:
    static constexpr std::array ResPath = {"Particle/FireWorks/Eff_FireWorks_14_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_15_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_16_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_25_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_27_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_14_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_15_oneShot",
                                           "Particle/FireWorks/Eff_FireWorks_16_oneShot"};
    static constexpr size_t posMax = ResPath.size();

    std::array<Ref<Object>, posMax> FirePoints;
    float EndTime = 0; // seconds since the show was started
    std::vector<Ref<Firework>> Hanabis;
    size_t posCnt = 0; // the next point

    static const std::vector<NamedCall> kCalls;

    void StartFire();
    void StopFire();
    void ResetHanabi();

    void Created() override { SetEnabled(false); }
    void Frame() override;

private:
    Routine LaunchAll();
    void Relaunch(size_t index);
    Vec3 TakePoint();

    RoutineHandle launching_;
};

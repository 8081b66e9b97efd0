// Brings somebody back: whole, on their feet, and free of all that held them.
//   respawner.SpawnThere(); // where they lie
#pragma once

#include "engine/objects/Object.h"

// Where a scene takes people in after a fall.
class SpawnPoint : public ComponentOf<SpawnPoint> {
public:
    std::string Tag = "Player"; // of those whom it takes in
};

class CharacterRespawner : public ComponentOf<CharacterRespawner> {
public:
    float m_RespawnTime = 1;   // seconds after a death, unless this component is disabled
    bool UntilMorning = false; // instead: then it is at home
    Vec3 m_StartPosition;      // where it was created
    Quat m_StartRotation;

    void Spawn(); // at the nearest point for such people; without one, where they lie
    void SpawnLocal(Vec3 position, Quat rotation);
    void SpawnThere();
    void SpawnStartPosition() { SpawnLocal(m_StartPosition, m_StartRotation); }
    void HealthStart(); // can be hurt again

    static const std::vector<NamedCall> kCalls;
    void Created() override;

private:
    void OnDeath();
    bool SleepsItOff();
    void SpawnInTime();
    void HoursPass();
    void GetWell() const;
    void WakeUp();
    void FreeHands();
    void StandAtOnce() const;
    void ReturnToPlay();

    bool isSafe_ = false; // for a moment
};

// The mind of an invader: it goes from wave to wave, brings others along, shoots at the player, and
// falls down in the end.
#pragma once

#include "engine/objects/Object.h"
#include "events/invaders/Waves.h"

class SimpleTurret;

class UFO_AI : public ComponentOf<UFO_AI> {
public:
    std::span<const Waves> waves;
    FlightMode isMoveMode = FlightMode::Stop;
    float speed = 1;    // metres a second
    float hoversAt = 0; // metres above the player; 0: walks
    int bumps = 0;      // what its rush takes from whoever it bowls over; 0: does not rush
    std::vector<Ref<SimpleTurret>> turrets;
    float AttackWait = 4, AttackCancelTime = 1.5f; // seconds between two bursts, and of one
    int DamageCnt = 0;                             // first hits that take nothing
    bool isBoss = false;
    bool ExplosionEffectBoss = false;

    std::vector<Ref<Object>> SpawnedObj; // whom it has brought
    size_t WaveCnt = 0;

    void Started() override;
    void Frame() override;

private:
    const Waves* Wave() const;
    void CheckWaveSetting();
    bool IsOver(const Waves& wave) const;
    void SpawnDue(const Waves& wave);
    void SpawnEnemy(EnemyType type);
    void TookDamage(float, Vec3, Vec3, Object*);
    void Hiccup(float step);
    void Move(float step);
    void Arrive(size_t points);
    void Approach(float step);
    bool HasRoom(Vec3 player, Vec3 way) const;
    Vec3 PlaceBeside(Vec3 player, Vec3 way, float aside) const; // degrees
    bool IsWall(Vec3 from, Vec3 way) const;
    bool Rush(float step); // false: has no reason to
    void SetBumping(bool isOn);
    void GoTo(Vec3 goal, float pace, float step);
    void FlyTo(Vec3 goal, float pace, float step);
    void Face(Vec3 what, float step);
    void Shoot(float step);
    void AttackStopInvoke();
    void Fall();
    void Explode();
    void Vanish();

    Vec3 home_; // where it began
    Vec3 size_, rushesTo_;
    float ring_ = 0;                  // metres from the player at which it stops
    float rush_ = 100;                // seconds since it began to shake
    double tiredUntil_ = 0;           // second of the game
    float CntTime = 0, AttackCnt = 0; // seconds since it has brought somebody, and since it shot
    float lasts_ = 0, hiccup_ = 0;    // seconds, of this wave and of what a hit has done
    float restsUntil_ = 0;            // second of this wave
    size_t SpawnCnt = 0, movePointCnt = 0;
    static inline double lastBurst_ = 0; // second of the game
    int explosions_ = 0;
    bool isThere_ = false, isHit_ = false, isDie = false;
};

// Turns towards whoever of its targets is most ahead of it. The player's are after foes, a turret's
// after whom it says, and those of others fly straight on.
#pragma once

#include "kit/characters/items/Projectile.h"

class SeekingShot : public ComponentOf<SeekingShot, Projectile> {
public:
    std::string seekTag = "Enemy";
    float seekRate = 2;              // how fast it turns
    float targetListUpdateRate = 10; // seconds
    std::vector<Ref<Object>> enemyList;
    bool seekCharacter1 = false; // the player's, with no enemy in sight and friendly fire on

    void Seek(std::string tag);
    void UpdateEnemyList();

protected:
    void Launched() override;
    void Steer(Vec3& velocity, float seconds) override;

private:
    bool IsPlayers() const { return seekTag == "Enemy"; }
    bool IsTarget(const Object& candidate) const;
    static Vec3 AimAt(const Object& target);
    const Object* Choose() const;
    void LookElsewhere();

    float targetListUpdateTimer = 0;
};

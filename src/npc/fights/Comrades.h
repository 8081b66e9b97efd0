// They stand together: whoever is struck hits back, and each blow brings one more to help, but
// never many at once, and they strike by turns. However many are angry, only the nearest close in:
// the others stand around. None of them runs, and other people's fights are none of their business.
#pragma once

#include "engine/objects/Object.h"

class Comrades : public ComponentOf<Comrades> {
public:
    std::vector<Ref<Object>> Friends; // itself may be among them, and whoever is played
    int AtOnce = 2;                   // that fight
    bool IsBoss = false;              // strikes back, however many blows come
    bool KnowsPlayer = false;         // who has struck it

    void Threaten(const std::string& words); // by turns, too: bubbles hide who speaks
    void HasStruck();                        // the others wait for their turn
    bool StandsBy(const Object& foe) const;  // near enough, while others fight
    bool IsProvoked() const;                 // has just been struck
    bool MayFall();                          // a boss not again before he has struck

    void Enabled() override;
    void Disabled() override;

private:
    void Shout();
    void TookDamage(float amount, Vec3 position, Vec3 force, Object* attacker);

    bool mayFall_ = true;
    std::string threat_;
    double shoutsUntil_ = 0, provokedUntil_ = 0; // seconds of the game
};

// How meals taste. Whoever eats says so, once a seat. A bite of sushi can do more: a forehead and
// fists on the table. The clips lead it; Event_EatType says what was on the plate.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

class Palate : public ComponentOf<Palate> {
public:
    void OnEatChat();
    void OnDrinkChat();
    void Bite();       // with a smile
    void OnAnimeEat(); // sushi
    void OnAnimeAttackEffect_HeadButt();
    void OnAnimeAttackEffect_TukueBanban();
    void OnAnimeAgonyEnd();
    bool HasJustEaten() const; // or drunk
    static const std::vector<NamedCall> kCalls;

private:
    CharacterStatus& Eater() const;
    void Enjoy(bool& hasPraised, const char* occasion);
    void Play(const char* state) const;
    void Bang(); // with the head or the fists
    void End();

    int bangs_ = 0;      // since the bite
    double bite_ = -1e9; // second of the game
};

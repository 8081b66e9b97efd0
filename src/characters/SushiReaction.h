// What a bite of sushi does to somebody: praise, or a forehead and fists on the table. The clips
// lead it; Event_EatType says what was on the plate.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

class SushiReaction : public ComponentOf<SushiReaction> {
public:
    void OnAnimeEat();
    void OnAnimeAttackEffect_HeadButt();
    void OnAnimeAttackEffect_TukueBanban();
    void OnAnimeAgonyEnd();
    static const std::vector<NamedCall> kCalls;

private:
    CharacterStatus& Eater() const;
    void Play(const char* state) const;
    void Bang(); // with the head or the fists
    void End();

    int bangs_ = 0; // since the bite
};

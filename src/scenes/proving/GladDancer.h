// An animal that stands up and dances when somebody asks, bows, and is an animal again.
#pragma once

#include "kit/characters/abilities/ReachFor.h"

class GladDancer : public ComponentOf<GladDancer> {
public:
    bool IsDancing() const;
    void DanceFor(const Object& somebody);

private:
    void Play(const char* state);
    void Dance();
    void Bow();
    void GoOn();

    size_t next_ = 0; // of its dances
};

// Asks the one in front.
class AskForDance : public ComponentOf<AskForDance, ReachFor> {
public:
    AskForDance() { m_StateName = "come_on"; }

protected:
    bool IsMeant(Object& thing) override;
    void Handle(Object& thing) override;
};

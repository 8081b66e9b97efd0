// Whoever takes somebody away from what they do says so, and answers for how long.
//   class Hug : public ComponentOf<Hug>, public Interrupter { ... };
//   Interrupt(mind, MoveMode::Stop, this); // a dance, a hug, a fall
//   GoOn(mind, this);                      // at once, not just with its next thought
// Interruptions add up. When the last one is over, in whatever order they end, somebody follows
// whom they followed, waits where they waited, or goes on with their day.
#pragma once

#include "npc/Modes.h"

class CharacterAI;
class Component;

// Nobody has to be told to go on: the mind asks whoever keeps it, again and again, and goes on by
// itself when that is over, or when whoever it was has gone.
class Interrupter {
public:
    virtual bool Keeps(const CharacterAI& mind) const = 0;

protected:
    ~Interrupter() = default;
};

// It gets up, drops its work, and is in that mode. `by` replaces its own last one; without `by` it
// is an affair of the mind itself, such as anger.
bool WaitsForPlayer(const CharacterAI& mind); // stays where the player has left it
void Interrupt(CharacterAI& mind, MoveMode mode, Interrupter* by = nullptr);
void GoOn(CharacterAI& mind, Component* by = nullptr);
bool IsInterrupted(const CharacterAI& mind);
void GoOnIfOver(CharacterAI& mind); // asks whoever keeps it

// Somebody or something else says where it goes just now: the player, a talk, its timetable.
bool IsLed(const CharacterAI& mind);

// For a word or a gift: it stands still, keeps its seat, its work and its way, and goes on by
// itself.
void InterruptFor(CharacterAI& mind, float seconds);
void EndWait(CharacterAI& mind); // at once

// What the pair is made of, for those who change what somebody does by itself.
void LeaveWork(CharacterAI& mind, bool getsUp = true);
void ReturnToWork(CharacterAI& mind); // unless it is interrupted

// A game on the school's field. A class joins in, out of its lesson if need be, and goes back to
// its day when it is over. There is only one game at a time.
#pragma once

#include "engine/objects/Object.h"
#include "npc/Interruption.h"

class FieldGame : public Component, public Interrupter {
public:
    Ref<Object> StartTrigger;
    std::vector<Ref<Object>> StartPoint; // the player's, then those of the pupils
    bool isOn = false;                   // somebody plays
    bool Goaled = false;

    virtual void GameStart() = 0;
    virtual void End() = 0;

    void CharacterSet(int c, int r); // grade and class: everybody to their starts, and the player

    bool Keeps(const CharacterAI& mind) const override; // it takes part
    static bool MayBegin(); // by itself: nobody is taken out of a car for it, or out of a mission

protected:
    void Begin(); // ends any other one
    void Stop();
    void LetGo(); // the pupils, also before the clock takes them elsewhere
    static bool IsPlayerOnField();
    static bool IsPlayerUp();
    void PlacePupils(int c, int r);
    void Tell(std::string_view notice); // a key of its texts; true until it stops
    static void TellResult(const std::string& result);

    std::vector<Ref<CharacterAI>> pupils_; // who play

private:
    bool CanPlay(const Object& pupil) const;
    void Free(CharacterAI& mind);
    std::string told_;
    static inline Ref<FieldGame> playing_;
};

// Somebody's part in a talk: stops, turns to the other, speaks, gestures, and then goes on.
#pragma once

#include "engine/objects/Object.h"

class Talker : public ComponentOf<Talker> {
public:
    static Talker& Of(Object& character); // who has none yet gets one

    // An animal cries, too.
    void Answer(const Object& other, const std::string& words, bool sitsDown = false);
    void Add(const std::string& words);                     // once that has been read
    void SayNext();                                         // what was added, at once
    void Face(const Object& other);                         // for a moment
    void Gesture(const char* state, const char* base = ""); // for arms alone, or legs as well
    void Part();                                            // the talk is over for a while
    bool HasParted() const;
    // A greeting; or, once the player has been greeted, something new.
    std::string OrNews(const std::string& greeting);

    std::string Farewell; // its greeting after school
    int Closeness = -1;   // to the player, as it last spoke of it: 0..3; -1: not yet

private:
    void LookAhead();

    std::string next_;
    bool hasGreeted_ = false;
    double parted_ = -1e9; // second of the game
};

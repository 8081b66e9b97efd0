// Somebody's part in a talk: stops, turns to the other, speaks, gestures, and then goes on.
#pragma once

#include "engine/objects/Object.h"

class Talker : public ComponentOf<Talker> {
public:
    static Talker& Of(Object& character); // who has none yet gets one

    // An animal cries, too.
    void Answer(const Object& other, const std::string& words, bool sitsDown = false);
    void Face(const Object& other);                         // for a moment
    void Gesture(const char* state, const char* base = ""); // for arms alone, or legs as well
    void Part();                                            // the talk is over for a while
    bool HasParted() const;

private:
    void LookAhead();

    double parted_ = -1e9; // second of the game
};

// Somebody's part in a talk: stops, turns to the other, speaks, gestures, and then goes on.
#pragma once

#include "engine/objects/Object.h"

class Talker : public ComponentOf<Talker> {
public:
    static Talker& Of(Object& character); // who has none yet gets one

    void Answer(const Object& other, const std::string& words);
    void Gesture(const char* state); // of the upper body

private:
    void GoOn();
    void EndGesture();

    std::string gesture_;
};

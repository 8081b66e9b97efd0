// The front door of a house, for its people. Where nobody else gets in, it is there while one of
// them comes or goes; else one sees the door that is painted on the wall.
#pragma once

#include "engine/objects/Object.h"

class FrontDoor : public ComponentOf<FrontDoor> {
public:
    // Opens for one more, after all others. Seconds until it is their turn.
    float LetThrough();

    void Created() override;

private:
    void Open();
    void Close();
    void Vanish();

    double isFreeFrom_ = 0, closesAt_ = 0;
};

// Stops, waves and says hello when the player comes by, now and then.
#pragma once

#include "engine/objects/Object.h"

class Greeter : public ComponentOf<Greeter> {
public:
    void Frame() override;

private:
    void Greet();
    void GoOn();

    double quietUntil_ = 0;
};

// Stops, waves and says hello when the player comes by, now and then.
#pragma once

#include "engine/objects/Object.h"

class Greeter : public ComponentOf<Greeter> {
public:
    std::string Words;

    void Created() override;
    void Frame() override;

private:
    void Greet();
    void FallSilent();
    void GoOn();

    Ref<Object> speech_;
    double quietUntil_ = 0;
};

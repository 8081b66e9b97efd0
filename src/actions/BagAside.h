// Nobody sits or sleeps on their school bag, or swims with it: it is out of the way meanwhile.
#pragma once

#include "engine/objects/Object.h"

class BagAside {
public:
    void Lay(const Object& wearer); // who may have none
    void TakeBack();

private:
    Ref<Object> bag_;
};

class OutOfTheWay : public ComponentOf<OutOfTheWay> { // such a bag is still carried
public:
    bool isWorn = true; // later; else it waits with the uniform
    void End();         // it is worn again, or put down
};

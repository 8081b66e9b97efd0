// What somebody flies with, as far as one can see it. It is put on anew with other clothes.
#pragma once

#include "engine/objects/Object.h"

class JetPackFire;
class JetPackOpenClose;

class FlightGear {
public:
    static bool IsBroom(const Object& flyer); // else a jet pack, or jets in the soles

    bool PutOn(Object& flyer); // false: has it on already
    void PutAway();
    void Burn(bool isStrong, bool isBoosted);

private:
    Ref<Object> broom_;
    Ref<JetPackOpenClose> pack_;
    Ref<JetPackFire> fire_;
};

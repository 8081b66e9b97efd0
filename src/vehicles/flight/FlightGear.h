// What somebody flies with, as far as one can see it. It is put on anew with other clothes.
#pragma once

#include "engine/objects/Object.h"

class JetPackFire;
class JetPackOpenClose;

class FlightGear {
public:
    static bool IsBroom(const Object& flyer); // else a jet pack, jets in the soles or nothing
    static bool IsMagic(const Object& flyer); // of witches and wizards

    bool PutOn(Object& flyer); // false: has it on already, or needs none
    void PutAway();
    void Burn(bool isStrong, bool isBoosted);

private:
    Ref<Object> broom_;
    Ref<JetPackOpenClose> pack_;
    Ref<JetPackFire> fire_;
};

// The floor before a counter where nothing is left to buy: whoever comes in hears so, and once more
// whoever sits down there to eat.
#pragma once

#include "core/places/PlayerTrigger.h"

class Nameless;

class SoldOut : public ComponentOf<SoldOut, PlayerTrigger> {
public:
    Ref<Nameless> Keeper;

    static void AddTo(Nameless& keeper);

    void Stays(Object& player) override;
    void Left(Object&) override { isTold_ = sits_ = false; }

private:
    bool isTold_ = false; // this visit
    bool sits_ = false;   // when last told
};

// Whoever sits for small pictures, as they look now. Animals are shown as the player.
#pragma once

#include "art/people/Figure.h"
#include "creator/CharaLook.h"

#include <memory>

class CharacterStatus;

struct Sitter {
    int id;
    CharaLook look;
    art::Person person;
    art::Figure figure; // from the middle distance: that is enough, and soon made
};

class Sitting {
public:
    const std::shared_ptr<const Sitter>&
    Now(const CharacterStatus& who); // the same until the looks change
    static const CharacterStatus& ModelFor(const CharacterStatus& who);

private:
    std::shared_ptr<const Sitter> sitter_;
};

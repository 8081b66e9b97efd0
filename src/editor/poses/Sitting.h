// Whoever sits for small pictures, as they look now. Who has no looks of a person, such as an
// animal or a teddy bear, is shown as the player.
#pragma once

#include "art/people/Figure.h"
#include "engine/objects/Object.h"

class CharacterStatus;

struct Sitter {
    Ref<const CharacterStatus> who;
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

// Whoever sits for small pictures, as they look now. Animals are shown as the player.
#pragma once

#include "art/people/Figure.h"
#include "creator/CharaLook.h"

#include <memory>
#include <mutex>

class CharacterStatus;

struct Sitter {
    int id;
    CharaLook look;
    art::Person person;
    const art::Wardrobe& wardrobe;
    std::once_flag isTailored{};
    art::Figure figure{};

    const art::Figure& Figure(); // tailored by whichever painter comes first
};

class Sitting {
public:
    const std::shared_ptr<Sitter>&
    Now(const CharacterStatus& who); // the same until the looks change
    static const CharacterStatus& ModelFor(const CharacterStatus& who);

private:
    std::shared_ptr<Sitter> sitter_;
};

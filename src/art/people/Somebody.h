// The same number is always the same person: face, hair, colours and height, grown to an age.
#pragma once
#include "art/people/Figure.h"

namespace art {

Person Somebody(const Wardrobe& w, uint32_t number, bool female, float age,
                std::string_view outfit = "hoodie");

// The same person in other clothes, which have their own colours; uniforms keep that of the class.
Person InOutfit(const Wardrobe& w, Person p, std::string_view outfit);

} // namespace art

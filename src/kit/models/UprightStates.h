// People's clips on other bodies that stand on two legs: bears and robots always, cats and horses
// when they feel like it.
#pragma once

#include "kit/models/BodyStates.h"

// None for a model that cannot stand so.
Avatar UprightAvatar(const art::Model& model, const SharedMotion& shared);

#pragma once

namespace art::town {

constexpr float kAboveEyes = 2.7f; // metres: a lamp that hangs lower hides the guests

struct In;
void Trade(In& in); // furnishes a shop of the shopping street

} // namespace art::town

#pragma once

namespace art::town {

struct In;
void HauntedHouse(In& in); // dark and winding

} // namespace art::town

#pragma once

namespace art::town {

struct In;
void Trade(In& in); // furnishes a shop of the shopping street

} // namespace art::town

/*
 * Gives the office a plain front and lists no rooms to furnish.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

extern const Premises kOfficeHouse{.id = "office", .front = PlainFront};

} // namespace art::town

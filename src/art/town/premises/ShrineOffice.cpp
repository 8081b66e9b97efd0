/*
 * Fits out the shrine's office with a counter of charms, a shelf, a screen and lanterns, and hangs
 * a name and a door lamp outside.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

void CharmCounter(In& in) {
    in.Counter(0.45f, 4.65f, 5.55f, 5.2f, 0xc8402e, pal::kPaleWood, "Clerks[13]");
    for (int i = 0; i < 16; ++i) {
        // The sixteenth charm covers 5.15 to 5.31, still on the counter, which ends at 5.55. A
        // seventeenth would just fit, an eighteenth would hang over.
        const float x = 0.65f + 0.3f * float(i);
        in.Box(x, 4.8f, x + 0.16f, 5.05f, In::kCounterTop, 1,
               in.dice.Pick({0xe5402eu, 0x3f7fc8u, 0xf5c542u, 0xf59bbbu, 0x67b558u}), false);
    }
}

void Office(In& in) {
    CharmCounter(in);
    in.Shelf(South, 0.45f, 7.05f, 0.34f, 1.8f, 4);
    Timbered(in);
    Hang(in, MenuTablets(12), East, 3.15f, 1.3f);
    StandAt(in, FoldingScreen(4, pal::kGilt), East, 3.35f);
    for (const float x : {1.15f, 6.35f}) StandAt(in, Borrowed(in, "Scene/Andon"), South, x);
    in.Rug(1.75f, 1.35f, 5.35f, 3.55f, pal::kOldRed, 0xe8d0a0);
}

void Front(Outside& out) {
    out.Name(2.62f, 0.52f, 1.04f); // on the wall, the low eaves would hide it
    out.DoorLamp();
}

constexpr Interior kRooms[] = {{"shrine_office_in", Office}};

} // namespace

extern const Premises kShrineOffice{"shrine_office", kRooms, Front};

} // namespace art::town

// What lies on shelves.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Mesh.h"

namespace art::town {

// One row of a shelf: the mesh's frame has its origin at the middle of the back edge, and z leads
// towards whoever looks at it.
struct Row {
    Mesh& m;
    Chance& dice;
    float wide, high, deep; // what there is room for
};

using Wares = void (*)(Row&); // fills it

namespace wares {

void Cartons(Row& r);
void Packets(Row& r); // a few of each kind, with its label
void Books(Row& r);
void Bottles(Row& r);
void Loaves(Row& r);
void Pastries(Row& r);   // little cakes with a berry, and boxes with a ribbon
void Vegetables(Row& r); // by the crate
void Meat(Row& r);       // hams and strings of sausages under the board above
void Fish(Row& r);       // on ice
void TeaTins(Row& r);
void Medicine(Row& r);
void Toys(Row& r);
void Paints(Row& r); // and boxes of screws
void FoldedClothes(Row& r);
void Shoes(Row& r);      // in pairs, their toes towards the customer
void Stationery(Row& r); // notebooks in piles, pencils in pots
void Records(Row& r);    // sleeves that lean back, a disc printed on each
void Cameras(Row& r);
void Crockery(Row& r); // cups beside piles of bowls
void Parcels(Row& r);  // with a string round them
void Prizes(Row& r);   // soft toys with ears
void Helmets(Row& r);  // each over a rolled hose

} // namespace wares

} // namespace art::town

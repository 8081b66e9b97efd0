// What gives rooms their character. Each looks along +z. What stands has its origin on the floor;
// what hangs on a wall has its back at z = 0 and its lower edge at y = 0; what hangs from the
// ceiling, its top there.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Mesh.h"

namespace art::town {

// Of old houses (OldOrnaments.cpp).
Mesh FoldingScreen(int panels, Color ground);
Mesh GreatDrum();
Mesh Banner(Color cloth, Color crest, float high); // for walls, like the next
Mesh MenuTablets(int count);

// Of halls and everyday rooms (Ornaments.cpp).
Mesh Sofa(Color cloth);
Mesh Column(float high, Color shaft, Color trim);
Mesh FlowerUrn(Chance& dice);
Mesh Chandelier();
Mesh GrandPiano();
Mesh Lockers(int columns, int rows, Color doors);
Mesh Aquarium(Chance& dice);
Mesh Planter(float length, Chance& dice);
Mesh Wardrobe(Color wood);
Mesh ToyBear(Color fur);
Mesh WashPlace();               // its back is at the wall
Mesh NoticeBoard(Chance& dice); // for walls, like the next
Mesh Bunting(float length);
Mesh NameHooks(int count, Chance& dice); // with what hangs there
Mesh UmbrellaStand(Chance& dice);        // on the floor

// Of shops, stables, the harbour and clubs (TradeOrnaments.cpp).
Mesh Bicycle(Color frame);
Mesh DrumKit(Color shell);
Mesh Garment(Chance& dice);    // hangs
Mesh FishingNet(Chance& dice); // for walls, like the next
Mesh LifeRing();

} // namespace art::town

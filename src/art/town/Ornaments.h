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
Mesh SpearRack();
Mesh Banner(Color cloth, Color crest, float high); // for walls, like the next
Mesh MenuTablets(int count);
Mesh StrawRope(float length); // with paper strips; hangs by its ends
Mesh ShrineAltar();

// Of halls and everyday rooms (Ornaments.cpp).
Mesh Sofa(Color cloth);
Mesh Column(float high, Color shaft, Color trim);
Mesh FlowerUrn(Chance& dice);
Mesh Chandelier();
Mesh Throne();
Mesh BackOfThrone(); // so solid that no view comes through it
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
Mesh Garment(Chance& dice);   // hangs
Mesh StallWall(float length); // towards +z
Mesh StallGate(float wide);
Mesh SaddleStand(Color cloth);
Mesh HayBales(int count); // up to six, in a heap
Mesh FishTank(Chance& dice);
Mesh Barrel();
Mesh Anchor();
Mesh FishingNet(Chance& dice); // for walls, like the next
Mesh LifeRing();
Mesh BallBin(Chance& dice);
Mesh HandPump(); // of the fire brigade, from the time before engines
Mesh HoseReel();

} // namespace art::town

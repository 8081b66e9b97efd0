// The one large thing that tells each trade from the door. Their backs are at z = 0, their lower
// edges at y = 0, and they look along +z.
#pragma once
#include "art/shapes/Mesh.h"

namespace art::town::street {

Mesh BigLoaf();
Mesh BigCarrot();
Mesh BigHam();
Mesh BigFlower();
Mesh BigBook();
Mesh BigTeapot();
Mesh BigBear();
Mesh BigCamera();
Mesh BigScissors();
Mesh BigSaw();
Mesh BigShirt();
Mesh GreenCross();
Mesh FilmScene(); // on the cinema's screen
Mesh BigNoodles();
Mesh BigPancake();
Mesh BigPencil();
Mesh BigNotes();
Mesh PixelHeart();
Mesh BigShoe();
Mesh BigWheel();
Mesh CoffeeMill();
Mesh VaultDoor();
Mesh BigLetter();
Mesh WhiteBear();

} // namespace art::town::street

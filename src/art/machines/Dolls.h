// Everything that walks upright on the people's skeleton and plays their clips: bears, bones,
// robots, the butler.
#pragma once
#include "art/motion/Clip.h"
#include "art/people/Figure.h"
#include "art/shapes/Forms.h"

namespace art {

struct BearLook {
    Color fur = 0xc98f5a, belly = 0xf2d8b0;
    bool mask = false, horns = false, bow = false, sack = false; // robber; tag player; dancer
    float size = 1;                                              // 1.32 m
};
Model Teddy(const BearLook& look);
Model Bones(Color bone, Surface surface, bool gold = false);
Model TinRobot(int kind);                                     // 0..2; 3: the giant
Model Sculpture(const Wardrobe& wardrobe, const Person& who); // a person as one thing with bones
Model CatButler();

} // namespace art

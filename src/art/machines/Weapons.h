// Toys that the game calls weapons. One rule for all: the hand closes around the y axis at the
// origin, thumb up; what has a barrel points it along +z, what is swung stands along +y with its
// edge towards +z.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

// From a weapon's space to that of the hand's bone, for a grown-up hand.
Mat4 InHand(bool left = false);

enum class Blaster { Pistol, Shotgun, AssaultRifle, SniperRifle };
Model BuildBlaster(Blaster kind);
Model RocketLauncher();
Model BeamLauncher();
Model WoodenSword();
Model Baton();
Model ToyBow();
Model ThrowingStar();
Model MagicStick();

enum class Silly { Duck, Elephant, Crocodile, Pencil, Carp, Hammer }; // the toy-weapon mode's
Model SillyWeapon(Silly kind);

// What flies, flies along +z.
Model Rocket();
Model BeamBolt(Color color);
Model Arrow();
Model BubbleShot();
Model StarShot();
Model InkShot();
Model Pineapple();
Model Bomb();
Model BoundBomb();
Model BigBall();
enum class Load { Darts, Long, Balls, Rockets, Glow };
Model Ammunition(Load load, Color color, Color tip, std::string_view sign);

Model JetPack();
Model Broom();

} // namespace art

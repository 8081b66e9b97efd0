// The layers of physics and look-ups. Their numbers are baked into masks, so they never change.
#pragma once

#include <cstdint>

namespace Layer {
enum : int {
    Default = 0,
    IgnoreRaycast = 2, // no query finds it
    Water = 4,
    Prop = 9,
    Ragdoll = 11,
    Doorway = 12, // notices people, and nothing else
    Sit = 13,
    Landmark = 14, // moves, and is seen from across the town all the same
    Steps = 15,    // of stairs, for feet alone: bodies go up the slope beneath
    Vehicle = 20,
    LooseProp = 23,
    Belongings = 24, // lie about, and nobody stumbles over them
    Legs = 25,       // of giants, for what others push
    Sleep = 27,
    DestroyObject = 28,
    Enemy = 30,
    Player = 31, // all people and animals
};
constexpr uint32_t Bit(int layer) { return 1u << layer; }
// What somebody stands on, and what a camera keeps away from.
constexpr uint32_t kGround =
    ~(Bit(1) | Bit(IgnoreRaycast) | Bit(Water) | Bit(Ragdoll) | Bit(Sit) | Bit(Steps) |
      Bit(Belongings) | Bit(Legs) | Bit(Sleep) | Bit(DestroyObject) | Bit(Enemy) | Bit(Player));
} // namespace Layer

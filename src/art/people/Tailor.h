// Sews an outfit onto the body. Garments are lofts and patches; skin weights follow from where they
// lie.
#pragma once
#include "art/people/Drapes.h"
#include "art/people/Recipe.h"

namespace art {

// The shape of the clothes: lengths are shares, heights are metres on an adult.
struct Cut {
    Tint top, trim, sleeves; // main cloth; its edges; arms when they differ
    float sleeve = 0.30f, bell = 0,
          puff = 0;                  // 0 none .. 1 to the wrist; wide ends; round shoulders
    float hang = 0;                  // a kimono sleeve's bag, metres
    float hem = 0.88f, loose = 0.2f; // where the top ends; how wide it hangs
    float plump = 0;                 // stuffed like a toy
    Tint legs{0x3f5b8c};
    float trouser = -1,
          wide = 0; // 0.45 shorts .. 1 to the ankle; -1: long, but shorts below a skirt
    Tint skirt, frill;
    float skirtHem = 0, flare = 0.3f,
          pleat = 0;                        // height of the hem (0: no skirt); 0.50 is the knee
    float round = 0, tiers = 0, joined = 0; // bell shape; ruffles; in one piece with the top
    Tint socks;
    float sock = 0.15f; // height
    Tint shoes{0x6b4430}, sole{0xf2ede2};
    float boot = 0, thick = 0.020f; // the boot's height; the sole's
    Tint hands{0, Tint::Skin};
};

struct Body { // whom to dress
    bool female;
    float build; // -1 thin .. 1 stout
    int detail;  // 2 near, 1 middle, 0 far away
};

struct Print {                     // a pattern strewn over cloth
    int points = 0;                // of each motif; 0: plain
    float inner = 1, size = 0.03f; // 1 a dot .. 0.4 a star
    Tint color{}, heart{};
};

struct Clothes {
    Mesh body, skirt, extra; // extra: what can be taken off, like a sword
    std::vector<Drape> drapes;
};

// Draws everything below the head in the T-pose, feet at the origin, an adult's size.
Clothes Dress(const Body& body, const Cut& cut, std::span<const Piece> details,
              std::span<const Piece> extra, const Print& print, const Palette& colors);

bool SetCut(Cut& cut, const Piece& p); // false when the verb is none of its own

} // namespace art

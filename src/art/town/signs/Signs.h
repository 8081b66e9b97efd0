// Everything printed: shop signs, blackboards, posters, clock faces. One small texture, drawn at
// start.
#pragma once
#include "art/shapes/Mesh.h"

#include <string>
#include <string_view>

namespace art {

enum class Sign {
    Sushi,
    Gym,
    Shrine,
    Open,
    Menu,
    BusStop,
    Clock,
    CleaningDuties,
    Posters,
    Drinks,
    Map,
    Prices,
    Drawings,    // by children
    Calligraphy, // like the next
    Courage,
    Friendship,
    Dream,
    Blackboard, // of a class; the next are those of other rooms
    BoardScience,
    BoardMusic,
    BoardCooking,
    BoardArt,
    BoardComputer,
    BoardBrush
};

// Rgba, square, for the world material's "atlas". Its first corner is white.
std::vector<uint8_t> SignSheet(const std::string& fontFile);

// Shop signs and name boards: a table of words, each with a place of its own in the sheet.
struct Lettering {
    const char *id, *text;
    Color ink, ground, rim = 0; // rim 0: none
    bool vertical = false;
    int fine = 1; // 2: twice as many pixels, for small signs with many strokes
};
const Lettering& WordsOf(std::string_view id); // throws when there are none
float Aspect(const Lettering& words);          // width / height
void PutWords(Mesh& m, std::string_view id, Vec3 foot, float yaw, float height, float depth = 0.05f,
              Surface surface = Surface::Ink);

float Aspect(Sign sign);
// Its foot is the middle of its lower edge.
void PutSign(Mesh& m, Sign sign, Vec3 foot, float yaw, float height, float depth = 0,
             Surface surface = Surface::Ink);

} // namespace art

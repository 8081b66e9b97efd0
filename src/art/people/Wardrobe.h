// Everything that people can wear, by resource path or by key. What the text files say is described
// in wardrobe.md.
#pragma once
#include "art/people/Face.h"
#include "art/people/Tailor.h"

namespace art {

struct Pattern {
    std::string name;
    std::vector<Tint> colors;
}; // they replace the first colours

struct Outfit {
    enum Wearer : uint8_t { Anyone, Boy, Girl } wearer = Anyone;
    std::array<Color, 4> dyes{0xffffff, 0xffffff, 0xffffff, 0xffffff}; // @1 .. @4
    int slots = 0;                 // how many of them the player may change
    int own = 1;                   // the one that a person's own colour replaces
    std::vector<Pattern> patterns; // an outfit with patterns keeps its colours
    Cut cut;
    std::vector<Piece> details, head, hat, mask, extra;
    bool hidesHair = false, hidesFace = false; // below its hat
    Tint skin{0, Tint::Skin};                  // fur, stone
    float dip = 0;       // how much of it is cast in the first colour, as statues are
    std::string machine; // not a person at all: the path of the machine that it is

    Palette ColorsOn(Color skin, Color hair, std::span<const Color> own = {},
                     int pattern = 0) const;
    Print PrintOf(int pattern) const;
};

class Wardrobe {
public:
    explicit Wardrobe(const std::string& folder); // throws, naming file and line
    const Outfit* FindOutfit(
        std::string_view key) const; // the playable twin "...(Player" is found under "...(Make"
    const std::vector<Piece>* FindHair(std::string_view key) const { return hairs.Find(key); }
    const std::vector<Piece>* FindWorn(std::string_view key) const {
        return things.Find(key);
    } // hats, hair accessories, glasses, masks
    const FaceLook* FindFace(std::string_view key) const;

private:
    std::string common_; // colours and pieces for all books
public:
    const Book outfits, hairs, faces, things;

private:
    std::map<std::string, Outfit, std::less<>> outfitOf_;
    std::map<std::string, FaceLook, std::less<>> faceOf_;
};

Color EyeColor(Color own, int number); // the player's ten eye colours; 0: the face's own

} // namespace art

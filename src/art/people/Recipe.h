// Recipes from text: keys at the left edge, what belongs to them indented below. The notation is
// described in wardrobe.md.
#pragma once
#include "art/shapes/Shape.h"

#include <map>
#include <memory>
#include <span>

namespace art {

// A colour, or the place of one that is only known when somebody puts the thing on.
struct Tint {
    enum Dye : uint8_t { Fixed, First, Second, Third, Fourth, Hair, Skin, Dyes };
    Color color = 0xffffff;
    Dye dye = Fixed;
    int8_t shade = 0; // steps lighter (+) or darker (-)
    Surface surface = Surface::Matt;
};

enum class Part : uint8_t {
    Body,
    Head, // ears and muzzle of whoever is no human
    Hat,
    Mask,
    Extra
}; // outfits bring own things for the head and the back

struct Piece : Call { // one instruction with everything filled in
    Part part = Part::Body;
    std::string on;          // the bone that carries a shape
    std::vector<Tint> tints; // shapes have two: at the foot and at the top
    Shape shape = nullptr;   // none: the builder knows the verb
    Mat4 at;
    Tint TintAt(size_t i, Tint otherwise = {}) const {
        return i < tints.size() ? tints[i] : otherwise;
    }
};

class Book {
public:
    Book(std::string_view common,
         std::string_view
             text); // colours and pieces for several books, then this one; throws, naming the line
    const std::vector<Piece>* Find(std::string_view key) const;
    const std::vector<std::string>& Keys() const { return order_; }
    const std::string& PlaceOf(std::string_view key) const { return places_.find(key)->second; }
    // All keys that share this one's recipe, itself included.
    std::vector<std::string> Twins(std::string_view key) const;

private:
    std::vector<std::string> order_;
    std::map<std::string, std::string, std::less<>> places_; // "line 12"
    std::map<std::string, size_t, std::less<>> bodies_;
    std::vector<std::vector<Piece>> pieces_;
};

// Draws a shape in the colours that its wearer gives to the dyes.
struct Palette {
    Color dyes[Tint::Dyes] = {};
    Color operator()(const Tint& t) const;
};
void DrawShape(Mesh& m, const Piece& p, const Palette& colors);

} // namespace art

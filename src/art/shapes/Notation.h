// What all books of recipes share: numbers, places, repetition, the values of pieces.
#pragma once
#include "art/shapes/Shape.h"

#include <map>
#include <optional>

namespace art {

[[noreturn]] void Fail(const std::string& why); // throws std::runtime_error; readers add the line
std::optional<float> NumberFrom(std::string_view word); // ".3", ".1*2+.02"
Vec3 Three(const std::vector<float>& numbers, size_t first = 0);
bool IsPlacing(std::string_view word); // one of: at up turn by row around mirror strew
Mat4 Placed(const Call& c);            // by first, then turn, then at
std::vector<Mat4>
Copies(const Call& c); // the repeating words work in the order in which they are written

using Args = std::map<std::string, std::string, std::less<>>;
std::string Filled(const std::string& word, const Args& args); // puts the values in for $name
std::optional<Surface> SurfaceMarked(char mark);    // ! gloss, ~ satin, * shines, ^ printed
Color Shaded(Color c, int steps);                   // + lighter, - darker
void ShadeUpwards(Mesh& m, Color low, Color high);  // from foot to top
size_t NameEnd(std::string_view word, size_t from); // where the letters and digits end

} // namespace art

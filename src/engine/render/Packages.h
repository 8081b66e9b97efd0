// The compiled materials, which are part of the program.
#pragma once

#include <string_view>

namespace filament {
class Engine;
class Material;
} // namespace filament

filament::Material* LoadMaterial(filament::Engine& engine, std::string_view name);

// The shapes that prop recipes are made of. They stand on y = 0, about the y axis.
#pragma once
#include "art/shapes/Mesh.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace art {

// One line of a recipe, sorted: the verb, its numbers, then words with numbers of their own.
struct Call {
    std::string verb;
    std::vector<float> numbers;
    std::vector<std::pair<std::string, std::vector<float>>> options;

    const std::vector<float>* Option(std::string_view name) const {
        for (auto& [word, list] : options)
            if (word == name) return &list;
        return nullptr;
    }
    bool Has(std::string_view name) const { return Option(name); }
    float Get(std::string_view name, float otherwise, size_t i = 0) const {
        auto* list = Option(name);
        return list && i < list->size() ? (*list)[i] : otherwise;
    }
    float Arg(size_t i) const {
        if (i >= numbers.size()) throw std::runtime_error(verb + " needs more numbers");
        return numbers[i];
    }
    float Arg(size_t i, float otherwise) const {
        return i < numbers.size() ? numbers[i] : otherwise;
    }
};

using Shape = void (*)(Mesh&, const Call&); // draws with the mesh's colour and surface
Shape ShapeNamed(std::string_view name);    // none when there is no such shape
void Strip(Mesh& m, float width, float height,
           float bend); // quads for printed words, uv 0..1, facing -z

} // namespace art

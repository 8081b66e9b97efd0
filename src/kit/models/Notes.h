// What a model tells the game about one of its nodes: "wheel" may be "steer", "pose" "throw".
#pragma once

#include "engine/objects/Object.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

class Notes : public ComponentOf<Notes> {
public:
    std::vector<std::pair<std::string, std::string>> Words;

    const std::string* Find(std::string_view key) const {
        const auto found = std::ranges::find(Words, key, [](auto& one) { return one.first; });
        return found == Words.end() ? nullptr : &found->second;
    }
};

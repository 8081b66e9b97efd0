// Props from text: reads a book of recipes and builds any of them as a small tree of nodes with
// meshes. The notation is described in props.md.
#pragma once
#include "art/shapes/Model.h"
#include "art/shapes/Outline.h"

#include <map>
#include <string>
#include <string_view>
#include <utility>

namespace art {

class PropBook {
public:
    explicit PropBook(std::string_view text); // throws std::runtime_error, naming the line
    Model Build(std::string_view path) const; // throws when the path is unknown or its recipe wrong
    bool Knows(std::string_view path) const { return recipes_.contains(path); }
    const std::vector<std::string>& Paths() const { return order_; }

private:
    friend class PropMaker;
    std::vector<std::vector<RecipeLine>> bodies_;
    std::vector<std::string> order_;
    std::map<std::string, size_t, std::less<>> recipes_; // path -> body
    std::map<std::string, Macro, std::less<>> macros_;
    std::map<std::string, Color, std::less<>> colors_;
};

} // namespace art

// Every kind of thing that people hold, wear, eat from, or find on a table.
#pragma once

#include <optional>
#include <string_view>

enum class PropType {
#define PROP(name, path) name,
#include "props/PropTypes.inc"
#undef PROP
};

std::string_view NameOf(PropType type);
std::optional<PropType> PropNamed(std::string_view name);

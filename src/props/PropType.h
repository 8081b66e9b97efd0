// Every kind of thing that people hold, wear, eat from, or find on a table.
#pragma once

enum class PropType {
#define PROP(name, path) name,
#include "props/PropTypes.inc"
#undef PROP
};

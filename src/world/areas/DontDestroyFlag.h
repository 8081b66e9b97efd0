// Marks what stays when the area that brought it is left.
#pragma once

#include "engine/objects/Component.h"

class DontDestroyFlag : public ComponentOf<DontDestroyFlag> {};

// A camera that looks straight down on the town, north up, into a picture of the interface.
#pragma once

#include "engine/objects/Object.h"

struct TextureData;

Object& AddEyeAbove(const char* name, const std::shared_ptr<TextureData>& picture, float height);

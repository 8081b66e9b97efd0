// A camera that looks straight down on the town, north up, into a picture of the interface.
#pragma once

#include "engine/objects/Object.h"

struct TextureData;

constexpr float kAboveTown = 320; // metres: over every hill

std::shared_ptr<TextureData> MapPicture(); // as large as the window of the map shows it
Object& AddEyeAbove(const char* name, const std::shared_ptr<TextureData>& picture, float height);

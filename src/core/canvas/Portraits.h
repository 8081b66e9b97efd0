// Faces for the interface.
#pragma once

#include "engine/render/TextureData.h"

#include <memory>

// Of the person of that number; none for who has no looks.
inline std::shared_ptr<const TextureData> PortraitOf(int /*id*/) { return nullptr; }

// The sounds that the art makes, as the engine plays them.
#pragma once

#include "engine/audio/AudioClip.h"

ClipLibrary GameClips();

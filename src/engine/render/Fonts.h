// Finds the letters of the interface among the computer's fonts.
#pragma once

#include <filesystem>

std::filesystem::path FindFont(); // empty if none has Japanese letters

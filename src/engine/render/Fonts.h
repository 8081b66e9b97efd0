// Finds the letters of the interface among the computer's fonts.
#pragma once

#include <filesystem>
#include <string>

std::filesystem::path FindFont(); // empty if none has Japanese letters

std::string RareLettersIn(const std::string& text); // all but those of everyday Japanese

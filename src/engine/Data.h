// The files that the game loads: the folder "data", beside the program or in a folder above it.
// The environment variable TSUBAME_DATA names another one.
#pragma once

#include <filesystem>
#include <string>

// Of a file or folder in there. Throws when it does not exist, and says where it was sought.
std::filesystem::path DataPath(const std::string& name);
std::string ReadData(const std::string& name); // the whole file

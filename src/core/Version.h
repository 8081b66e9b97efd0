#pragma once

inline constexpr const char* kVersion = "1.0"; // of the game

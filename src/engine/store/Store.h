// Saved values.
#pragma once

#include <filesystem>

class Store {
public:
    explicit Store(const std::filesystem::path& folder);
};

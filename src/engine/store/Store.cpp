#include "engine/store/Store.h"

Store::Store(const std::filesystem::path&) {}

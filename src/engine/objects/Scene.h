// A set of objects that come and go together. Nothing in it runs before it is live.
#pragma once

#include "engine/objects/Object.h"

class Scene {
public:
    explicit Scene(std::string name) : name(std::move(name)) {}
    Scene(const Scene&) = delete;

    const std::string name;
    Object& Add(std::string objectName, Vec3 position = {}, Vec3 angles = {});
    const std::vector<std::unique_ptr<Object>>& Roots() const { return roots_; }
    bool IsLive() const { return isLive_; }

private:
    friend class World;
    friend class Object;
    std::vector<std::unique_ptr<Object>> roots_;
    bool isLive_ = false;
};

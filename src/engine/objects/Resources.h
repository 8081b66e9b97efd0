// Templates by path: each is built when it is first asked for, and copied from then on.
#pragma once

#include "engine/objects/Ref.h"

#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Object;
class World;

class Resources {
public:
    // Fills in the template. It is never active itself.
    using Builder = std::function<void(Object& root)>;

    explicit Resources(World& world) : world_(world) {}
    void Register(std::string path, Builder builder) {
        builders_[std::move(path)] = std::move(builder);
    }
    bool Knows(const std::string& path) const { return builders_.contains(path); }
    std::vector<std::string> Paths() const;

    // None for an unknown path, which is logged once. Paths are case-sensitive.
    Object* Find(const std::string& path);
    void Release(const std::string& path); // copies stay; it is built anew when next asked for
    // Fills in another object in the same way: a template that is more than this one. False, and
    // logged, if that fails.
    bool Build(const std::string& path, Object& root);

    // Builds these one a frame, so that nobody waits for them later.
    void Prepare(const std::vector<std::string>& paths);
    size_t Waiting() const { return waiting_.size(); }
    void Advance();

private:
    World& world_;
    std::unordered_map<std::string, Builder> builders_;
    std::unordered_map<std::string, Ref<Object>> templates_;
    std::deque<std::string> waiting_;
};

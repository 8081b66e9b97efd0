/*
 * Turns registered builders into template objects, at most one for a path, and remembers what came
 * of it. Find does the work and answers from memory where it can; Prepare only puts paths in line,
 * and each Advance hands the first of them to Find.
 */
#include "engine/objects/Resources.h"

#include "engine/Faults.h"
#include "engine/Log.h"
#include "engine/objects/World.h"

#include <algorithm>

std::vector<std::string> Resources::Paths() const {
    std::vector<std::string> paths;
    for (const auto& [path, builder] : builders_) paths.push_back(path);
    std::ranges::sort(paths);
    return paths;
}

Object* Resources::Find(const std::string& path) {
    if (const auto known = templates_.find(path); known != templates_.end())
        return known->second.Get();
    if (!Knows(path)) {
        LogWarningOnce("resource " + path, "no resource " + path);
        return nullptr;
    }
    // What follows the last slash names the root: "props/Crate" gives "Crate". Without a slash,
    // npos + 1 is 0 and the whole path is the name.
    Object* root = &world_.Templates().Add(path.substr(path.rfind('/') + 1));
    if (!Build(path, *root)) {
        root->DestroyNow();
        root = nullptr;
    }
    // A failed build is remembered too, as null, so its builder is not run again until Release
    // forgets the path.
    templates_[path] = root;
    return root;
}

bool Resources::Build(const std::string& path, Object& root) {
    try {
        builders_.at(path)(root);
        return true;
    } catch (const std::exception& fault) {
        LogError("resource " + path + ": " + fault.what());
        NoteFault(path, {path, fault.what()});
        return false;
    }
}

void Resources::Release(const std::string& path) {
    if (const auto known = templates_.extract(path); known && known.mapped())
        known.mapped()->DestroyNow();
}

void Resources::Prepare(const std::vector<std::string>& paths) {
    waiting_.insert(waiting_.end(), paths.begin(), paths.end());
}

void Resources::Advance() {
    if (waiting_.empty()) return;
    const std::string path = std::move(waiting_.front());
    waiting_.pop_front();
    Find(path);
}

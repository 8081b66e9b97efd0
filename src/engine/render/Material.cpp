/*
 * Stores named values and gives every change a new version, so that users can tell by one number
 * whether they are up to date. The counter is shared by all Properties, materials and renderers'
 * values alike.
 */
#include "engine/render/Material.h"

#include <algorithm>

static constexpr std::string_view kOwn = " (Instance)";

template <class T> const T* Properties::Find(std::string_view name) const {
    // A value of another type counts as missing: Number("_Color") returns its fallback.
    const auto found = values_.find(name);
    return found == values_.end() ? nullptr : std::get_if<T>(&found->second);
}

Vec4 Properties::Color(std::string_view name, Vec4 otherwise) const {
    const Vec4* found = Find<Vec4>(name);
    return found ? *found : otherwise;
}

float Properties::Number(std::string_view name, float otherwise) const {
    const float* found = Find<float>(name);
    return found ? *found : otherwise;
}

std::shared_ptr<const TextureData> Properties::Texture(std::string_view name) const {
    const auto* found = Find<std::shared_ptr<const TextureData>>(name);
    return found ? *found : nullptr;
}

void Properties::Put(std::string_view name, Value value) {
    values_.insert_or_assign(std::string(name), std::move(value));
    // Putting the same value again also counts as a change.
    version_ = ++lastVersion_;
}

void Properties::Remove(std::string_view name) {
    const auto found = values_.find(name);
    if (found == values_.end()) return;
    values_.erase(found);
    version_ = ++lastVersion_;
}

void Properties::Clear() {
    values_.clear();
    version_ = ++lastVersion_;
}

Material::Material(std::string name, Look look) : name(std::move(name)), look(look) {
    Set("_Color", Vec4{1, 1, 1, 1});
}

// The copy shares textures and dyes with the original, so a change to a dye shows in both. It also
// keeps the version until it is first changed.
std::shared_ptr<Material> Material::Copy() const {
    auto copy = std::make_shared<Material>(*this);
    if (!copy->name.ends_with(kOwn)) copy->name += kOwn;
    return copy;
}

// Versions only grow, and none comes twice.
uint32_t Material::Version() const {
    uint32_t last = Properties::Version();
    for (const auto& dye : dyes)
        if (dye) last = std::max(last, dye->Version());
    // A change takes the highest number so far, so the maximum shows it wherever it was made: with
    // 7 and dyes of 4 and 9 it is 9, and a later change to any of them exceeds that.
    return last;
}

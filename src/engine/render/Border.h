// The border to Filament, whose world is right-handed: everything is mirrored in z on the way in.
// For the .cpp files of this folder only.
#pragma once

#include "math/MeshData.h"

#include <backend/BufferDescriptor.h>
#include <filament/Engine.h>
#include <filament/Scene.h>
#include <math/mat4.h>
#include <math/vec3.h>
#include <math/vec4.h>
#include <utils/EntityManager.h>

#include <vector>

inline filament::math::float3 Plain(Vec3 v) { return {v.x, v.y, v.z}; }
inline filament::math::float3 Mirrored(Vec3 v) { return {v.x, v.y, -v.z}; }
inline filament::math::mat4f Mirrored(const Mat4& m) {
    filament::math::mat4f out;
    for (int i = 0; i < 4; ++i)
        out[i] = {m[size_t(i)].x, m[size_t(i)].y, -m[size_t(i)].z, m[size_t(i)].w};
    out[2] = -out[2];
    return out;
}

// Our headers know Filament's entities by their numbers.
inline void Remove(int entity, filament::Engine& engine, filament::Scene& scene) {
    const utils::Entity removed = utils::Entity::import(entity);
    scene.remove(removed);
    engine.destroy(removed);
    utils::EntityManager::get().destroy(removed);
}

// Hands a vector over to Filament, which reads it later, on a thread of its own, and then frees it.
template <class Descriptor = filament::backend::BufferDescriptor, class T, class... Format>
Descriptor HandOver(std::vector<T> data, Format... format) {
    auto* kept = new std::vector<T>(std::move(data));
    return {kept->data(), kept->size() * sizeof(T), format...,
            [](void*, size_t, void* user) { delete static_cast<std::vector<T>*>(user); }, kept};
}

// Meshes on the graphics card, shared by all who show them.
#pragma once

#include "math/MeshData.h"

#include <map>
#include <memory>

namespace filament {
class Engine;
class IndexBuffer;
class VertexBuffer;
} // namespace filament

class Shape {
public:
    Shape(filament::Engine& engine, const MeshData& mesh, bool isSkinned);
    ~Shape();
    Shape(const Shape&) = delete;
    void Update(const MeshData& mesh); // of the same topology

    struct Part {
        size_t from, count; // indices
    };
    Part Seen(bool isNear) const; // which triangles are drawn

    const bool isSkinned;
    filament::VertexBuffer* vertices;
    filament::IndexBuffer* indices;

private:
    friend class Shapes;
    filament::Engine& engine_;
    size_t lists_[3];
    std::shared_ptr<const MeshData> source_; // keeps its address taken
    std::shared_ptr<size_t> triangles_;      // of all shapes
};

class Shapes {
public:
    explicit Shapes(filament::Engine& engine) : engine_(engine) {}
    std::shared_ptr<Shape> Of(const std::shared_ptr<const MeshData>& mesh, bool isSkinned);
    // For one owner alone, who may bend it.
    std::shared_ptr<Shape> Make(const MeshData& mesh, bool isSkinned = false);
    void Forget(); // each frame: what nobody shows any more
    size_t Alive() const { return size_t(triangles_.use_count()) - 1; }
    size_t Triangles() const { return *triangles_; }

private:
    filament::Engine& engine_;
    std::map<std::pair<const MeshData*, bool>, std::weak_ptr<Shape>> shared_;
    size_t waiting_ = 0; // triangles of this frame
    const std::shared_ptr<size_t> triangles_ = std::make_shared<size_t>(); // every shape shares it
};

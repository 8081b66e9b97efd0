#include "engine/physics/CollisionMesh.h"

#include "math/MeshData.h"

struct CollisionMesh::Parts {};

CollisionMesh::CollisionMesh(std::vector<Vec3> points, std::vector<uint32_t> corners)
    : points_(std::move(points)), corners_(std::move(corners)) {}

CollisionMesh::CollisionMesh(const MeshData& mesh) {
    points_.reserve(mesh.vertices.size());
    for (const Vertex& vertex : mesh.vertices) points_.push_back(vertex.pos);
    for (const auto list : {MeshData::Near, MeshData::Both})
        corners_.insert(corners_.end(), mesh.lists[list].begin(), mesh.lists[list].end());
}

CollisionMesh::~CollisionMesh() = default;

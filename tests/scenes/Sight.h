// Whether one sees from one place to another. Views keep away from what is solid; this asks what is
// drawn. People do not count, nor do leaves: both step aside.
//   Sight sight(game);
//   if (sight.IsFree(eye, face)) ...
#pragma once

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"

#include <array>
#include <map>

class Sight {
public:
    explicit Sight(const Game& game) : game_(game) {}

    bool IsFree(Vec3 from, Vec3 to) {
        const auto between = game_.visibility.Within({Min(from, to), Max(from, to)});
        return std::ranges::none_of(between, [&](const MeshRenderer* one) {
            return Hides(*one) &&
                   TrianglesOf(one->Mesh())
                       .AreBetween(one->object->ToLocal(from), one->object->ToLocal(to));
        });
    }

private:
    class Triangles {
    public:
        explicit Triangles(const MeshData& mesh) {
            for (const auto& list : {mesh.lists[MeshData::Near], mesh.lists[MeshData::Both]})
                for (size_t i = 0; i + 2 < list.size(); i += 3)
                    Add({mesh.VertexAt(list[i]).pos, mesh.VertexAt(list[i + 1]).pos,
                         mesh.VertexAt(list[i + 2]).pos});
        }
        bool AreBetween(Vec3 from, Vec3 to) const {
            const auto areIn = [&](const std::vector<Triangle>& some) {
                return std::ranges::any_of(some, [&](auto& t) { return IsCrossed(t, from, to); });
            };
            bool found = areIn(large_);
            ForPlaces(Min(from, to), Max(from, to), [&](Place place) {
                const auto near = found ? places_.end() : places_.find(place);
                if (near != places_.end()) found = areIn(near->second);
            });
            return found;
        }

    private:
        using Triangle = std::array<Vec3, 3>;
        using Place = std::pair<int, int>;
        static constexpr float kLarge = 12; // metres

        static void ForPlaces(Vec3 lo, Vec3 hi, auto&& use) { // by whole metres
            for (int x = int(std::floor(lo.x)); x <= int(std::floor(hi.x)); ++x)
                for (int z = int(std::floor(lo.z)); z <= int(std::floor(hi.z)); ++z) use({x, z});
        }
        // From behind, a triangle is not drawn.
        static bool IsCrossed(const Triangle& t, Vec3 from, Vec3 to) {
            const Vec3 way = to - from, ab = t[1] - t[0], ac = t[2] - t[0], out = Cross(ab, ac);
            const float slant = -Dot(way, out);
            if (slant <= 0) return false;
            const Vec3 start = from - t[0], across = Cross(start, way);
            const float along = Dot(start, out), v = Dot(ac, across), w = -Dot(ab, across);
            return along >= 0 && along <= slant && v >= 0 && w >= 0 && v + w <= slant;
        }
        void Add(const Triangle& t) {
            const Vec3 lo = Min(t[0], Min(t[1], t[2])), hi = Max(t[0], Max(t[1], t[2]));
            if (std::max(hi.x - lo.x, hi.z - lo.z) > kLarge)
                large_.push_back(t);
            else
                ForPlaces(lo, hi, [&](Place place) { places_[place].push_back(t); });
        }

        std::map<Place, std::vector<Triangle>> places_;
        std::vector<Triangle> large_;
    };

    static bool Hides(const MeshRenderer& one) {
        const auto& material = one.SharedMaterial();
        if (!material) return true;
        const auto* body = one.object->GetAbove<Animator>();
        const bool isFigure = body && body->Body && body->Body->object->Get<SkinnedMeshRenderer>();
        return (material->look == Look::Solid || material->look == Look::Ground) &&
               !material->Has("_Aside") && !one.Override().Has("_Fade") && !isFigure;
    }
    const Triangles& TrianglesOf(const std::shared_ptr<const MeshData>& mesh) {
        return meshes_.try_emplace(mesh, *mesh).first->second;
    }

    const Game& game_;
    std::map<std::shared_ptr<const MeshData>, Triangles> meshes_;
};

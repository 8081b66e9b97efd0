#include "props/FreePlace.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"

namespace {

// Metres from a seat's middle.
constexpr float kWide = 0.6f, kDeep = 1.3f, kLowest = 0.12f, kHighest = 0.8f;
constexpr float kNearest = 0.16f, kFarthest = 0.95f, kStep = 0.03f;
constexpr float kUneven = 0.003f;

Vec3 Transformed(const Mat4& by, Vec3 point) { return (by * Vec4{point, 1}).Xyz(); }

// Most meshes are packed, and to unpack whole vertices takes ten times as long.
Vec3 PlaceOf(const MeshData& mesh, uint32_t vertex) {
    return mesh.tight.empty() ? mesh.vertices[vertex].pos : mesh.tight[vertex].pos;
}

// Around a box that is turned.
Bounds Around(const Bounds& box, const Mat4& by) {
    const Vec3 middle = Transformed(by, box.Center()), half = box.Half();
    const Vec3 reach =
        Abs(by[0].Xyz()) * half.x + Abs(by[1].Xyz()) * half.y + Abs(by[2].Xyz()) * half.z;
    return {middle - reach, middle + reach};
}

} // namespace

FreePlace::FreePlace(const Object& seat, float x, const Object& without) : seat_(seat), x_(x) {
    const Bounds space{{x - kWide, kLowest, 0}, {x + kWide, kHighest, kDeep}};
    const Bounds around = Around(space, seat.Matrix());
    for (const MeshRenderer* renderer : Game::Instance().visibility.Within(around))
        if (!renderer->object->IsBelow(without) && !renderer->object->GetAbove<Animator>())
            TakeIn(*renderer, space);
}

void FreePlace::TakeIn(const MeshRenderer& renderer, const Bounds& space) {
    const Mat4 toSeat = Inverse(seat_.Matrix()) * renderer.object->Matrix();
    const Bounds there = Around(space, Inverse(toSeat));
    const MeshData& mesh = *renderer.Mesh();
    for (const auto lod : {MeshData::Near, MeshData::Both}) {
        const std::vector<uint32_t>& list = mesh.lists[lod];
        for (size_t i = 0; i < list.size(); i += 3) {
            const Vec3 a = PlaceOf(mesh, list[i]), b = PlaceOf(mesh, list[i + 1]),
                       c = PlaceOf(mesh, list[i + 2]);
            if (there.Meets({Min(a, Min(b, c)), Max(a, Max(b, c))}))
                TakeIn({Transformed(toSeat, a), Transformed(toSeat, b), Transformed(toSeat, c)});
        }
    }
}

void FreePlace::TakeIn(const Face& face) {
    if (Normalize(Cross(face[1] - face[0], face[2] - face[0])).y > 0.9f) faces_.push_back(face);
}

std::optional<float> FreePlace::TopAt(float x, float z) const {
    std::optional<float> top;
    for (const auto& [a, b, c] : faces_) {
        const auto side = [&](Vec3 from, Vec3 to) {
            return (to.x - from.x) * (z - from.z) - (to.z - from.z) * (x - from.x);
        };
        const float u = side(b, c), v = side(c, a), w = side(a, b), all = u + v + w;
        if (all == 0 || u / all < 0 || v / all < 0 || w / all < 0) continue;
        const float y = (a.y * u + b.y * v + c.y * w) / all;
        if (y > kLowest && y < kHighest && y > top.value_or(0)) top = y;
    }
    return top;
}

// It must not stick out over an edge.
std::optional<FreePlace::Spot> FreePlace::Look(float x, float z, Vec2 half) const {
    std::optional<float> least, most = TopAt(x, z);
    least = most;
    for (int i = 0; i < 8 && most; ++i) {
        const float angle = float(i) * kPi / 4;
        const auto top = TopAt(x + half.x * std::sin(angle), z + half.y * std::cos(angle));
        if (!top) return {};
        least = std::min(*least, *top), most = std::max(*most, *top);
    }
    return most ? std::optional(Spot{*most, *most - *least}) : std::nullopt;
}

std::optional<Vec3> FreePlace::Find(Vec2 half, float aside) const {
    std::optional<Vec3> best;
    float least = 1;
    for (const float shift : {0.f, 0.1f, -0.1f, 0.2f, -0.2f})
        for (float z = kNearest + half.y; z < kFarthest; z += kStep) {
            const float x = x_ + aside + shift;
            const auto spot = Look(x, z, half);
            if (!spot || spot->unevenness >= least) continue;
            best = {x, spot->height, z};
            if (spot->unevenness < kUneven) return best;
            least = spot->unevenness;
        }
    return best;
}

#include "kit/figures/HairRenderer.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

constexpr float kFirm = 0.19f, kLoose = 0.42f;    // from the middle of a head, metres of an adult
constexpr float kEnough = 3;                      // vertices: fewer are not worth it
constexpr float kSeen = 14;                       // metres from the camera
constexpr float kPull = 95, kBrake = 6;           // back to the rest: a second squared, a second
constexpr float kAir = 2.2f;                      // a second: hair trails behind who runs
constexpr float kHangs = 0.28f;                   // metres: of a head that is not upright
constexpr float kMost = 0.3f, kMostAhead = 0.05f; // metres: a neck and a back are in the way
constexpr float kLeap = 0.5f;                     // metres a frame: another place
constexpr float kLongestFrame = 0.05f;            // seconds

} // namespace

std::optional<Vec3> HairRenderer::Loosen(MeshData& hair, Vec3 middle, float headSize) {
    Vec3 sum;
    float loose = 0;
    for (Vertex& vertex : hair.vertices) {
        const float share = Ramp(kFirm * headSize, kLoose * headSize, Distance(vertex.pos, middle));
        const auto weight = uint8_t(std::lround(255 * share));
        vertex.skin = {{0, 1, 0, 0}, {uint8_t(255 - weight), weight, 0, 0}};
        sum += vertex.pos * share;
        loose += share;
    }
    return loose > kEnough ? std::optional(sum / loose) : std::nullopt;
}

Bounds HairRenderer::BoundsOf(const MeshData& mesh) const {
    const Bounds rest = MeshRenderer::BoundsOf(mesh);
    return {rest.lo - kMost, rest.hi + kMost};
}

void HairRenderer::LateFrame() {
    const Vec3 before = std::exchange(rest_, object->ToWorld(Tip)), way = rest_ - before;
    const Camera* camera = Game::Instance().visibility.Main();
    const float seconds = std::min(Game::Instance().time.Delta, kLongestFrame);
    if (seconds <= 0) return;
    const Vec3 head = way / seconds;
    const bool isFar = !camera || Distance(camera->object->Position(), rest_) > kSeen;
    if (!IsSeen() || isFar || Length(way) > kLeap) {
        away_ = {};
        speed_ = Length(way) > kLeap ? Vec3{} : head;
        return;
    }
    const Vec3 down{0, -1, 0}, sag = (down - object->Rotation() * down) * kHangs;
    speed_ -= ((away_ - sag) * kPull + (speed_ - head) * kBrake + speed_ * kAir) * seconds;
    away_ += (speed_ - head) * seconds;
    const Vec3 forward = object->Forward();
    away_ -= forward * std::max(Dot(away_, forward) - kMostAhead, 0.f);
    away_ *= std::min(kMost / std::max(Length(away_), 1e-4f), 1.f);
}

// Turns what is loose about the middle of the head.
std::vector<Mat4> HairRenderer::Skinning() const {
    const Vec3 from = Normalize(Tip - Middle),
               to = Normalize(object->ToLocal(rest_ + away_) - Middle);
    const Quat turn = Normalize(Quat{Cross(from, to), 1 + Dot(from, to)});
    const bool isAtRest = away_ == Vec3{};
    return {{},
            isAtRest ? Mat4{}
                     : Mat4::Translation(Middle) * Mat4{turn} * Mat4::Translation(-Middle)};
}

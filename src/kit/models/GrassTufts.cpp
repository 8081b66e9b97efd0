/*
 * Keeps one mesh of grass tufts around the main camera and builds it anew once the camera has
 * moved far enough. LateFrame walks the tiles in reach and asks On for their tufts, which come
 * from a cache or are grown by GrownOn. Where tufts stand depends on the tile and the lawn, not on
 * the camera, which only decides how large they are drawn. LawnAt has to be set before the first
 * frame with a camera.
 */
#include "kit/models/GrassTufts.h"

#include "art/shapes/Chance.h"
#include "art/town/ground/Soils.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"

namespace {

constexpr float kNear = 20, kFull = 13, kStep = 2.5f; // metres
constexpr float kTile = 8, kApart = 1, kEdge = 0.6f;
constexpr float kShareInside = 0.2f; // of the places amid a lawn where some grows
constexpr size_t kMostTiles = 400;
constexpr Color kFoot = 0x7fbf58, kTip = 0xa9dc74;

void Draw(art::Mesh& mesh, Vec3 foot, float size, art::Chance dice) {
    const int blades = 4 + int(dice.Unit() * 3);
    const float first = dice.Between(0, 360);
    for (int i = 0; i < blades; ++i) {
        const float turn = Rad(first + 360 * float(i) / float(blades) + dice.Between(-20, 20));
        const Vec3 out{std::sin(turn), 0, std::cos(turn)}, side{out.z, 0, -out.x};
        const float high = size * dice.Between(0.12f, 0.24f), wide = size * 0.032f;
        const Vec3 root = foot + out * (0.03f * size);
        const uint32_t a = mesh.Put(root - side * wide, {0, 1, 0}, kFoot);
        mesh.Put(root + side * wide, {0, 1, 0}, kFoot);
        mesh.Put(root + out * (high * 0.55f) + Vec3{0, high, 0}, {0, 1, 0}, kTip);
        // Both windings, so that a blade shows from either side.
        mesh.Tri(a, a + 1, a + 2);
        mesh.Tri(a, a + 2, a + 1);
    }
}

bool IsRoofed(Vec3 lawn) {
    constexpr float from = 0.3f, to = 12; // metres above
    return bool(Game::Instance().physics.Raycast(lawn + Vec3{0, from, 0}, {0, 1, 0}, to - from,
                                                 {.mask = Layer::Bit(Layer::Default)}));
}

} // namespace

void GrassTufts::LateFrame() {
    const Camera* camera = Game::Instance().visibility.Main();
    // lookedFrom_ starts immensely far away, so the first frame with a camera builds the grass at
    // once.
    if (!camera || Distance(camera->object->Position(), lookedFrom_) < kStep) return;
    const Vec3 eye = lookedFrom_ = camera->object->Position();
    if (shown_) shown_->Destroy();
    art::Mesh grass;
    grass.surface = art::town::kLawn;
    // Rounds down also below zero: -1 lies in tile -1, where a plain cast would put it into tile
    // 0.
    const auto tileOf = [](float x) { return int(std::floor(x / kTile)); };
    for (int x = tileOf(eye.x - kNear); x <= tileOf(eye.x + kNear); ++x)
        for (int z = tileOf(eye.z - kNear); z <= tileOf(eye.z + kNear); ++z)
            for (const Tuft& tuft : On({x, z}))
                if (const float size = Ramp(kNear, kFull, Distance(tuft.at, eye)); size > 0.1f)
                    Draw(grass, tuft.at, size, art::Chance(tuft.chance));
    if (grass.vertices.empty()) return;
    shown_ = object->AddChild("Grass");
    shown_->Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.CastsShadow = false;
        renderer.SetMesh(std::make_shared<MeshData>(std::move(grass)));
        renderer.SetMaterial(Blades);
    });
}

const std::vector<GrassTufts::Tuft>& GrassTufts::On(Tile tile) {
    if (const auto known = grown_.find(tile); known != grown_.end()) return known->second;
    // Clearing ends the life of every list handed out before, so a caller must be done with one
    // tile before asking for the next. Adding tiles alone leaves the others in place.
    if (grown_.size() > kMostTiles) grown_.clear();
    return grown_[tile] = GrownOn(tile);
}

std::vector<GrassTufts::Tuft> GrassTufts::GrownOn(Tile tile) const {
    // The seed comes from the tile alone, so a tile that was dropped from the cache grows back the
    // same.
    art::Chance dice(uint32_t(tile.first * 7919 + tile.second * 104729));
    std::vector<Tuft> tufts;
    for (float x = 0; x < kTile; x += kApart)
        for (float z = 0; z < kTile; z += kApart) {
            const float atX = float(tile.first) * kTile + x + dice.Between(0, kApart),
                        atZ = float(tile.second) * kTile + z + dice.Between(0, kApart);
            // All dice for a place are thrown before it can be skipped. A place without lawn
            // therefore doesn't shift the tufts that follow it.
            const bool isInside = dice.Unit() < kShareInside;
            const uint32_t chance = uint32_t(dice.Unit() * 1e6f);
            const std::optional<float> height = LawnAt(atX, atZ);
            if (!height || IsRoofed({atX, *height, atZ})) continue;
            // If lawn is missing 0.6 m away on any of four sides, the place counts as an edge and
            // gets its tuft. Amid the lawn about one place in five does.
            if (isInside || !LawnAt(atX + kEdge, atZ) || !LawnAt(atX - kEdge, atZ) ||
                !LawnAt(atX, atZ + kEdge) || !LawnAt(atX, atZ - kEdge))
                tufts.push_back({{atX, *height, atZ}, chance});
        }
    return tufts;
}

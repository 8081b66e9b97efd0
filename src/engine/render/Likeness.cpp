/*
 * Decides which of up to two drawings of a mesh is shown, and which one to ask for next. The
 * meshes are counted first; then each Follow lets go, shows and returns a need, which the caller
 * answers through Take. The whole drawing takes the place of the coarse one, which stays in store
 * for when the whole one is dropped.
 */
#include "engine/render/Likeness.h"

namespace {

// Metres. Detail is asked for before it shows, and kept for who turns round.
constexpr float kAhead = 15, kBehind = 40;
constexpr float kUnseenDetail = 25;    // of what only throws shadows into the view
constexpr float kShadowDistance = 110; // casters further away make the shadows near by coarse

// Nobody misses the shadow of a door at the end of the street, and each is drawn up to three times.
Drawing::Shadows ShadowsAt(const Likeness::Sight& sight) {
    using enum Drawing::Shadows;
    if (sight.distance >= kShadowDistance) return Neither;
    // Something 2 m in size casts a shadow up to 24 m away outdoors, but only up to 10 m when seen
    // from a room.
    const float reach = sight.isRoofed ? 5 * sight.size : 8 + 8 * sight.size;
    return sight.isShadowSeen && sight.distance < reach ? CastsAndTakes : Takes;
}

} // namespace

MeshData CoarseOf(const MeshData& mesh) {
    constexpr uint32_t unused = ~0u;
    std::vector<uint32_t> places(mesh.VertexCount(), unused);
    MeshData coarse;
    std::vector<uint32_t>& corners = coarse.lists[MeshData::Both];
    corners.reserve(mesh.lists[MeshData::Both].size() + mesh.lists[MeshData::Far].size());
    for (const MeshData::Lod list : {MeshData::Both, MeshData::Far})
        for (const uint32_t index : mesh.lists[list]) {
            // Vertices are numbered anew in the order of their first use, so corners 7, 9, 7
            // become 0, 1, 0. Those that only near triangles use are never copied.
            if (places[index] == unused) {
                places[index] = uint32_t(coarse.vertices.size());
                coarse.vertices.push_back(mesh.VertexAt(index));
            }
            corners.push_back(places[index]);
        }
    return coarse;
}

void Likeness::Count(const MeshData& mesh) {
    const size_t nearOnly = mesh.lists[MeshData::Near].size() / 3;
    nearOnly_ += nearOnly;
    far_ += mesh.Triangles() - nearOnly;
}

std::optional<Likeness::Need> Likeness::Follow(const Sight& sight) {
    // Comes before Show, so that the coarse drawing steps in at once. With a limit of 100 m, the
    // whole one is asked for below 115 m and dropped beyond 140 m; the gap keeps it from coming
    // and going at the border.
    if (sight.distance > WholeUpTo(sight) + kBehind) whole_.reset();
    Show(sight);
    return Lack(sight);
}

void Likeness::Take(Detail detail, std::unique_ptr<Drawing> drawing) {
    (detail == Detail::Whole ? whole_ : coarse_) = std::move(drawing);
}

void Likeness::MoveTo(const Mat4& at) {
    if (coarse_) coarse_->MoveTo(at);
    if (whole_) whole_->MoveTo(at);
}

void Likeness::Show(const Sight& sight) {
    // Both contain the far triangles, which would otherwise be drawn twice.
    if (whole_ && coarse_) coarse_->Hide();
    Drawing* const best = whole_ ? whole_.get() : coarse_.get();
    if (!best) return;
    const Drawing::Shadows shadows = ShadowsAt(sight);
    // Behind walls it is still needed if its shadow can fall into the view.
    const bool isMissed = !sight.isBehindWalls || shadows == Drawing::Shadows::CastsAndTakes;
    if (sight.isHidden || !isMissed || sight.distance > sight.reach) return best->Hide();
    best->ShowTo(sight.cameras);
    const bool isNear =
        sight.distance < (sight.isSeen ? sight.nearness : std::min(sight.nearness, kUnseenDetail));
    best->Show(isNear, shadows);
}

std::optional<Likeness::Need> Likeness::Lack(const Sight& sight) const {
    const bool isMissed =
        !whole_ && !coarse_ && sight.isSeen && !sight.isHidden && sight.distance <= sight.reach;
    const bool lacksWhole = !whole_ && sight.distance < WholeUpTo(sight) + kAhead;
    const bool lacksCoarse = !coarse_ && IsTwofold() && far_ > 0;
    const size_t all = nearOnly_ + far_;
    // The whole mesh goes first if it is close, or if it leaves a gap that no coarse one could
    // fill. Otherwise the smaller coarse one does, and the whole one follows without haste.
    if (lacksWhole && (sight.isClose || (isMissed && !IsTwofold())))
        return Need{Detail::Whole, all, true};
    if (lacksCoarse) return Need{Detail::Coarse, far_, isMissed};
    if (lacksWhole) return Need{Detail::Whole, all, false};
    return {};
}

float Likeness::WholeUpTo(const Sight& sight) const {
    return IsTwofold() ? std::min(sight.nearness, sight.reach) : sight.reach;
}

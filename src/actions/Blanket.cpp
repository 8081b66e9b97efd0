/*
 * Builds a cloth mesh that follows the shape of whoever lies below it. Cover and Uncover only note
 * who is there and wake the component; LateFrame moves the share drawn_ up or down and makes a new
 * Drape from it. A Drape raises a grid of heights over the body's surface, lets it fall away in
 * slopes, softens it and turns it into a mesh. Once the cloth has settled or is put back, no more
 * meshes are made.
 */
#include "actions/Blanket.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/Corners.h"
#include "engine/render/MeshRenderer.h"

#include <array>

namespace {

constexpr int kAcross = 25, kAlong = 30; // points
constexpr int kFoldRows = 3;             // that are folded back, in the other colour
constexpr float kThick = 0.04f;          // metres
constexpr float kFine = 0.04f;           // between the points of what it lies on
constexpr float kOverhang = 0.06f;       // beyond what lies over the edge
constexpr float kHem = 0.2f;             // how far from the rim it bends down, in its cells
constexpr float kMostOver = 0.12f;       // or it follows whoever is still getting in
constexpr float kLiesDown = 0.45f, kDrawUp = 0.7f, kPutBack = 0.35f; // seconds
constexpr float kRests = 2; // seconds after which nothing moves any more

// Between corners that are far apart.
void AddPoints(Vec3 a, Vec3 b, Vec3 c, std::vector<Vec3>& points) {
    // Each round halves the sides, until all are shorter than 4 cm: a longest side of 0.1 becomes
    // 0.05, then 0.025, so it is split twice. Without this a large triangle could poke through the
    // cloth between its corners. Midpoints that neighbours share come twice, which changes
    // nothing, as LieOn keeps only the greatest heights.
    if (std::max({Distance(a, b), Distance(b, c), Distance(c, a)}) < kFine) return;
    const Vec3 ab = (a + b) / 2, bc = (b + c) / 2, ca = (c + a) / 2;
    points.insert(points.end(), {ab, bc, ca});
    AddPoints(a, ab, ca, points);
    AddPoints(ab, b, bc, points);
    AddPoints(ca, bc, c, points);
    AddPoints(ab, bc, ca, points);
}

// Of the body and all clothes.
std::vector<Vec3> SurfaceOf(const Object& sleeper, const Object& bed) {
    std::vector<Vec3> points;
    for (const auto* part : sleeper.GetAllBelow<SkinnedMeshRenderer>()) {
        const std::vector<Vec3> corners = CornersOf(*part);
        points.insert(points.end(), corners.begin(), corners.end());
        for (const MeshData::Lod lod : {MeshData::Near, MeshData::Both}) {
            const std::vector<uint32_t>& list = part->Mesh()->lists[lod];
            for (size_t i = 0; i < list.size(); i += 3)
                AddPoints(corners[list[i]], corners[list[i + 1]], corners[list[i + 2]], points);
        }
    }
    // From here on the points are in the bed's space, as are Width, From, To and Height.
    const Mat4 toBed = Inverse(bed.Matrix());
    for (Vec3& point : points) point = (toBed * Vec4{point, 1}).Xyz();
    return points;
}

} // namespace

// The cloth over whoever lies there, as heights over a grid.
class Blanket::Drape {
public:
    // The upper edge starts 2 cm short of To, so the cloth has some depth even at drawn 0 and Deep
    // is not zero. With the default measures it goes from 0.98 over 0.31 at half way to -0.36.
    Drape(const Blanket& blanket, const Object* sleeper, float drawn)
        : blanket_(blanket), from_(Blend(blanket.To - 0.02f, blanket.From, drawn)),
          width_(blanket.Width), to_(blanket.To) {
        heights_.fill(blanket.Height);
        if (sleeper) LieOn(SurfaceOf(*sleeper, *blanket.object));
        Slope();
        for (int pass = 0; pass < 2; ++pass) Soften();
    }
    MeshData Mesh() const;

private:
    float X(int column) const {
        // The second column from each side is pushed outwards to 0.2 cells from the rim. At a
        // width of 1.08 a cell is 4.5 cm, so the cloth bends down within 9 mm. The foot end does
        // the same in Z; the head end does not hang and needs none.
        const float hem = column == 1 ? kHem - 1 : column == kAcross - 2 ? 1 - kHem : 0;
        return width_ * ((float(column) + hem) / (kAcross - 1) - 0.5f);
    }
    float Z(int row) const {
        const float hem = row == kAlong - 2 ? 1 - kHem : 0;
        return Blend(from_, to_, (float(row) + hem) / (kAlong - 1));
    }
    float& At(int column, int row) { return heights_[size_t(row * kAcross + column)]; }
    // Unlike the writable one, this clamps, so a neighbour beyond the rim reads the rim's own
    // height. Slope, Soften and the normals rely on that.
    float At(int column, int row) const {
        return heights_[size_t(std::clamp(row, 0, kAlong - 1) * kAcross +
                               std::clamp(column, 0, kAcross - 1))];
    }
    float Wide() const { return width_ / (kAcross - 1); }
    float Deep() const { return (to_ - from_) / (kAlong - 1); }
    void LieOn(std::vector<Vec3> surface);
    void Slope();
    void Soften();
    void AddRows(MeshData& mesh, int first, int last, Color color) const;

    const Blanket& blanket_;
    const float from_;
    float width_, to_;
    std::array<float, kAcross * kAlong> heights_;
};

void Blanket::Drape::LieOn(std::vector<Vec3> surface) {
    std::erase_if(surface, [&](Vec3 at) {
        return at.y < blanket_.Height || at.z < from_ || at.z > blanket_.To + kMostOver ||
               std::abs(at.x) > blanket_.Width / 2 + kMostOver;
    });
    // The size must be final before the next loop, since Wide and Deep depend on it. A point at x
    // 0.5 widens the cloth from 1.08 to 2 * (0.5 + 0.06) = 1.12. The overhang also keeps column +
    // 1 within the grid.
    for (const Vec3 at : surface) {
        width_ = std::max(width_, 2 * (std::abs(at.x) + kOverhang));
        to_ = std::max(to_, at.z + kOverhang);
    }
    for (const Vec3 at : surface) {
        const int column = int((at.x + width_ / 2) / Wide()), row = int((at.z - from_) / Deep());
        // All four corners of the cell are raised, so the cloth between them does not dip below
        // the point.
        for (const int x : {column, column + 1})
            for (const int z : {row, std::min(row + 1, kAlong - 1)})
                At(x, z) = std::max(At(x, z), at.y + kThick);
    }
}

// It leaves what it lies on as a straight slope.
void Blanket::Drape::Slope() {
    // This is the same grid, not a copy: a height raised in a sweep is passed on to the next cell
    // at once. The first sweep carries slopes to higher columns and rows, the second one back.
    // Each cell may drop by its own width, which is 45 degrees: with cells of 0.045, a peak of 0.3
    // leaves 0.255 and then 0.21 beside it.
    const Drape& now = *this;
    const auto hang = [&](int column, int row, int way) {
        const float beside =
            std::max(now.At(column - way, row) - Wide(), now.At(column, row - way) - Deep());
        At(column, row) = std::max(At(column, row), beside);
    };
    for (int row = 0; row < kAlong; ++row)
        for (int column = 0; column < kAcross; ++column) hang(column, row, 1);
    for (int row = kAlong - 1; row >= 0; --row)
        for (int column = kAcross - 1; column >= 0; --column) hang(column, row, -1);
}

void Blanket::Drape::Soften() {
    // The averages need the heights from before this pass, hence the copy. Taking the greater
    // value fills hollows but never lowers the cloth into the body.
    const Drape before = *this;
    for (int row = 0; row < kAlong; ++row)
        for (int column = 0; column < kAcross; ++column) {
            const float around = before.At(column - 1, row) + before.At(column + 1, row) +
                                 before.At(column, row - 1) + before.At(column, row + 1);
            At(column, row) = std::max(before.At(column, row), around / 4);
        }
}

MeshData Blanket::Drape::Mesh() const {
    MeshData mesh;
    // Both parts have their own points for row kFoldRows, so the colour changes there without a
    // blend.
    AddRows(mesh, 0, kFoldRows, blanket_.Fold);
    AddRows(mesh, kFoldRows, kAlong - 1, blanket_.Cloth);
    return mesh;
}

void Blanket::Drape::AddRows(MeshData& mesh, int first, int last, Color color) const {
    const uint32_t start = uint32_t(mesh.vertices.size());
    for (int row = first; row <= last; ++row)
        for (int column = 0; column < kAcross; ++column) {
            const bool hangs = column == 0 || column == kAcross - 1 || row == kAlong - 1;
            // The rim at the sides and the foot goes to 8 cm below Height, whatever lies there.
            // The row at the head goes 8 cm below its own height instead, which gives the fold an
            // edge.
            const float height =
                (hangs ? blanket_.Height : At(column, row)) - (hangs || row == 0 ? 2 * kThick : 0);
            // The heights on either side are two cells apart, hence the 2 for the upward part.
            const Vec3 normal{(At(column - 1, row) - At(column + 1, row)) / Wide(), 2,
                              (At(column, row - 1) - At(column, row + 1)) / Deep()};
            mesh.vertices.push_back({.pos = {X(column), height, Z(row)},
                                     .normal = Normalize(normal),
                                     .color = color,
                                     .surface = Surface::Satin});
        }
    for (int row = first; row < last; ++row)
        for (int column = 0; column + 1 < kAcross; ++column) {
            const uint32_t a = start + uint32_t((row - first) * kAcross + column), b = a + kAcross;
            for (const uint32_t i : {a, b, a + 1, a + 1, b, b + 1})
                mesh.lists[MeshData::Both].push_back(i);
        }
}

void Blanket::Cover(Object& sleeper) {
    sleeper_ = sleeper;
    resting_ = 0;
    SetEnabled(true);
    if (cloth_) return;
    cloth_ = object->AddChild("Blanket").Add<MeshRenderer>([](MeshRenderer& renderer) {
        renderer.SetMaterial(std::make_shared<Material>("Blanket"));
    });
}

void Blanket::Uncover() {
    sleeper_ = nullptr;
    resting_ = 0;
    // LateFrame has to run on to put the cloth back, and it may have switched itself off.
    SetEnabled(true);
}

void Blanket::LateFrame() {
    if (!cloth_) return SetEnabled(false);
    const float seconds = Game::Instance().time.Delta;
    resting_ += seconds;
    if (sleeper_ && sleeper_->WorldScale() != size_) { // it grows or shrinks
        size_ = sleeper_->WorldScale();
        // Going back to 0.45 seconds at most lets the cloth follow the new size for another 1.55
        // seconds, without the wait before it is drawn up.
        resting_ = std::min(resting_, kLiesDown);
    }
    if (!sleeper_)
        drawn_ -= seconds / kPutBack;
    else if (resting_ > kLiesDown)
        drawn_ = std::min(drawn_ + seconds / kDrawUp, 1.f);
    cloth_->SetEnabled(drawn_ > 0);
    if (drawn_ <= 0 && !sleeper_) return SetEnabled(false);
    // Drawing up begins at 0.45 seconds and takes 0.7, so it is done at about 1.15. The rest of
    // the 2 seconds is for a body that still settles; afterwards the last mesh stays.
    if (drawn_ <= 0 || resting_ > kRests) return;
    if (sleeper_ && cloth_->Mesh() && !sleeper_->GetBelow<SkinnedMeshRenderer>()) {
        resting_ = kLiesDown; // a body that is switched off has no shape: it waits
        return;
    }
    auto* animator = sleeper_ ? sleeper_->GetBelow<Animator>() : nullptr;
    // The drape is made from the body's corners, so a body out of sight is posed first.
    if (animator && !animator->IsSeen()) animator->PoseNow();
    const Drape drape(*this, sleeper_.Get(), Ramp(0, 1, drawn_));
    cloth_->SetMesh(std::make_shared<MeshData>(drape.Mesh()));
}

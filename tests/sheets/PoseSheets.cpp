// Draws every pose of the studio on the five who can be played and on a teacher, a row each, and
// says where hands reach into bodies, and what is below the floor:
//   build/release/tests/PoseSheets /tmp/sheets banzai mic
//   montage -label '%t' /tmp/sheets/*.ppm -tile 2x -geometry +2+2 /tmp/sheet.png
// Without names it draws all.
#include "Sheet.h"
#include "art/people/Portrait.h"
#include "characters/Cast.h"
#include "creator/CharaLook.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/PosePictures.h"
#include "kit/figures/Figures.h"

#include <atomic>
#include <cmath>
#include <cstdio>
#include <set>
#include <span>
#include <thread>

namespace {

using namespace art;

// Measures how deep hands reach into the trunk and feet into the floor, and paints small pictures
// of the same figures. main builds the figures once, then asks PoseOf for every pose with every
// figure before four threads start, because the animation states are shared and must not be worked
// out by two threads at a time. Each thread then takes the next pose, measures it, prints what
// lies too deep and saves one sheet. The figures are only read while the threads run.
constexpr int kPeople[] = {48, 8, 100, 101, 144, 112};
constexpr float kShown[] = {0.1f, 0.6f}; // moments
constexpr int kMoments = 16;             // that are measured
constexpr int kWidth = 110, kHeight = 132;
// Up to these depths nothing is told, and up to kSkin a tile keeps its usual background.
constexpr float kSkin = 0.015f, kSole = 0.03f; // metres that nobody sees

struct Built {
    int id;
    Figure figure;
    std::shared_ptr<const AnimationStates> states;
};

// Keeps only the deepest find. It starts at 0, so places above the floor, which come in as
// negative depths, never count.
struct Fault {
    float depth = 0, moment = 0;
    int bone = 0; // of what is hit, or below the floor
    void Take(float found, float when, int what) {
        if (found > depth) depth = found, moment = when, bone = what;
    }
    // Numbers from BoneCount on have no entry in kBoneName and are told as cloth. A depth of 0.02
    // prints as 2.0 cm.
    void Tell(const std::string& pose, int who, const char* what, float allowed) const {
        if (depth > allowed)
            std::printf("%-24s %3d %s %4.1f cm deep at %.2f: %s\n", pose.c_str(), who, what,
                        double(depth * 100), double(moment),
                        bone < BoneCount ? kBoneName[bone] : "cloth");
    }
};

// Blends what up to four bones make of a vertex, with a weight of 255 counting as one whole. The
// places keep the order of the vertices, so the index lists of the mesh fit them too.
std::vector<Vec3> Posed(const Mesh& mesh, std::span<const Mat4> skin) {
    std::vector<Vec3> places;
    for (const Vertex& vertex : mesh.vertices) {
        Vec3 at{0};
        for (int i = 0; i < 4; ++i)
            at +=
                Apply(skin[vertex.skin.bone[i]], vertex.pos) * (float(vertex.skin.weight[i]) / 255);
        places.push_back(at);
    }
    return places;
}

// Only the first of the four bones is asked, whatever the others weigh.
bool IsOf(const Vertex& vertex, std::initializer_list<int> bones) {
    return std::ranges::find(bones, int(vertex.skin.bone[0])) != bones.end();
}

// How often the surface goes round the point, by the angles that its triangles fill.
float Around(Vec3 point, const std::vector<Vec3>& at, std::span<const uint32_t> corners) {
    float sum = 0;
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vec3 a = at[corners[i]] - point, b = at[corners[i + 1]] - point,
                   c = at[corners[i + 2]] - point;
        const float la = Length(a), lb = Length(b), lc = Length(c);
        // atan2 gives half the solid angle of the triangle, so a closed surface sums to 2 pi round
        // a point inside and to 0 round one outside. Triangles that face away count against the
        // others.
        sum += std::atan2(Dot(a, Cross(b, c)),
                          la * lb * lc + Dot(a, b) * lc + Dot(b, c) * la + Dot(c, a) * lb);
    }
    // The sign depends only on which way the triangles are wound, so it is dropped. Inside gives
    // about 1, outside about 0.
    return std::abs(sum) / (2 * kPi);
}

// From the point to the nearest place of a triangle.
float Away(Vec3 point, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 ab = b - a, ac = c - a, way = point - a;
    const float bb = Dot(ab, ab), bc = Dot(ab, ac), cc = Dot(ac, ac), pb = Dot(way, ab),
                pc = Dot(way, ac), area = bb * cc - bc * bc;
    // These are the shares of ab and ac at the foot of the point on the plane. With corners
    // (0,0,0), (1,0,0), (0,1,0) and the point (0.25,0.25,2) both are 0.25, which lies inside, and
    // the distance is 2.
    const float v = (cc * pb - bc * pc) / area, w = (bb * pc - bc * pb) / area;
    if (v >= 0 && w >= 0 && v + w <= 1) return Distance(way, ab * v + ac * w);
    const auto fromSide = [&](Vec3 from, Vec3 to) {
        const Vec3 side = to - from;
        // The clamp keeps the nearest place between the two ends of the side.
        const float share = std::clamp(Dot(point - from, side) / Dot(side, side), 0.f, 1.f);
        return Distance(point, from + side * share);
    };
    return std::min({fromSide(a, b), fromSide(b, c), fromSide(c, a)});
}

// The trunk and the palms are chosen once, as the lists of the mesh stay the same in every pose.
// Only the places of the vertices are worked out anew for each moment.
void Measure(const Built& who, std::string_view pose, Fault& hands, Fault& floor) {
    const Mesh& body = who.figure.body;
    std::vector<uint32_t> trunk; // what is no arm
    for (const auto lod : {Mesh::Near, Mesh::Both})
        for (size_t i = 0; i + 2 < body.lists[lod].size(); i += 3) {
            const uint32_t* corner = &body.lists[lod][i];
            // The first corner decides for the whole triangle. Arms have to be left out, or every
            // hand would be found inside itself.
            if (!IsOf(body.vertices[*corner],
                      {ArmL, ArmR, ElbowL, ElbowR, WristL, WristR, kSleeveL, kSleeveR}))
                trunk.insert(trunk.end(), corner, corner + 3);
        }
    std::vector<uint32_t> palms;
    for (uint32_t i = 0; i < body.vertices.size(); ++i)
        if (IsOf(body.vertices[i], {WristL, WristR})) palms.push_back(i);
    for (int i = 0; i < kMoments; ++i) {
        // Runs from 0 to 0.9375 in sixteenths, so 1 itself is not measured.
        const float moment = float(i) / kMoments;
        const Matrices bones =
            BonesOf(who.figure.skeleton, PoseOf(*who.states, pose, moment), who.figure.scale);
        const std::vector<Vec3> at = Posed(body, SkinOf(who.figure, bones));
        // The floor is at height 0, so a foot at -0.04 is 4 cm deep.
        for (size_t k = 0; k < at.size(); ++k)
            floor.Take(-at[k].y, moment, body.vertices[k].skin.bone[0]);
        // Tries about a dozen points of the hands: 100 vertices give steps of 8 and so 13 points.
        // With fewer than 12 the division gives 0, and the loop would never end without the 1.
        for (size_t k = 0; k < palms.size(); k += std::max<size_t>(palms.size() / 12, 1)) {
            const Vec3 point = at[palms[k]];
            // Leaving out the arms can open the surface, so the sum need not be whole, and 0.6 is
            // taken as inside. This also spares points outside the slower search below.
            if (Around(point, at, trunk) < 0.6f) continue;
            float depth = 9;
            int bone = 0;
            for (size_t n = 0; n < trunk.size(); n += 3) {
                const uint32_t* corner = &trunk[n];
                const float away = Away(point, at[corner[0]], at[corner[1]], at[corner[2]]);
                if (away < depth) depth = away, bone = body.vertices[*corner].skin.bone[0];
            }
            hands.Take(depth, moment, bone);
        }
    }
}

void Draw(const std::vector<Built>& people, const std::string& pose, const std::string& folder) {
    std::vector<std::vector<uint8_t>> tiles;
    for (const Built& who : people) {
        Fault hands, floor;
        Measure(who, pose, hands, floor);
        hands.Tell(pose, who.id, " hand", kSkin);
        floor.Tell(pose, who.id, "floor", kSole);
        // The tint comes from the deepest hit of all measured moments, so a tinted tile need not
        // show the hit itself.
        for (const float moment : kShown)
            tiles.push_back(PaintPosed(who.figure, PoseOf(*who.states, pose, moment), kWidth,
                                       kHeight, hands.depth > kSkin ? 0xFFB0B0 : 0xE3EBFF));
    }
    SaveSheet(folder + "/" + pose + ".ppm", {tiles}, kWidth, kHeight);
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("PoseSheets FOLDER [POSE...]"), 1;
    Figures figures;
    const Cast cast(figures.wardrobe);
    std::vector<Built> people;
    for (const int id : kPeople) {
        Figure figure = BuildFigure(figures.wardrobe, LooksOf(figures.wardrobe, cast.At(id)));
        // This has to be read before the figure is moved away in the next line.
        const float head = figure.headScale / figure.scale / kBigHead;
        people.push_back({id, std::move(figure), figures.states.For(head)});
    }
    // The set drops poses that are named twice, so no two threads write the same file.
    std::set<std::string> poses(words + 2, words + count);
    if (poses.empty())
        for (const PoseKind& kind : PoseKinds()) poses.insert(kind.anime.begin(), kind.anime.end());
    for (const std::string& pose : poses) // clips are worked out by one alone
        for (const Built& who : people) PoseOf(*who.states, pose, 0);
    const std::vector<std::string> all(poses.begin(), poses.end());
    std::atomic<size_t> next = 0;
    // Declared last, so the threads are joined first when main ends, while everything they refer
    // to still lives.
    std::vector<std::jthread> painters;
    for (int i = 0; i < 4; ++i)
        painters.emplace_back([&] {
            // The atomic count gives every index to one thread only, and a thread ends at the
            // first index past the list.
            for (size_t k; (k = next++) < all.size();) Draw(people, all[k], words[1]);
        });
}

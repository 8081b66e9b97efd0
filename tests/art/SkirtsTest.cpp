// Do skirts lie on the legs that move below them?
#include "art/motion/States.h"
#include "art/people/Figure.h"
#include "engine/Data.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace art {

namespace {

// Radii in metres for a figure of scale 1; DepthOf multiplies them by the figure's scale.
constexpr float kThick = 0.067f, kThin = 0.05f; // of an adult's bare legs: thigh, shin

// GoogleTest makes a new fixture for each test, so the wardrobe and the clips are loaded again
// every time. A test poses a figure, turns its cloth into points and measures them with the same
// skin matrices that posed the legs.
class Skirts : public testing::Test {
protected:
    Figure FigureIn(const std::string& outfit) const {
        Person person{.female = true, .height = 1.6f};
        person.outfit = outfit;
        return BuildFigure(wardrobe, person);
    }

    // In the middle of a leg's length; negative: it is clear of them.
    static float DepthOf(std::span<const Vec3> points, const Figure& figure,
                         std::span<const Mat4> skin) {
        // Stays at -1 when no point is level with a leg, or when there are no points at all, and
        // so passes the upper limits that the tests set.
        float most = -1;
        // Relies on the order of the bones: both thighs, both shins, both ankles. So leg + 2 is
        // the next joint down on the same side.
        for (size_t leg = LegL; leg <= KneeR; ++leg) {
            // Points are taken back to the rest pose, where the legs hang down. There the distance
            // from the leg's line is a plain hypot of x and z, however the leg is bent in the
            // clip.
            const Mat4 toRest = Inverse(skin[leg]);
            const Vec3 top = figure.skeleton.rest[leg], end = figure.skeleton.rest[leg + 2];
            const float thick = (leg < KneeL ? kThick : kThin) * figure.scale;
            for (const Vec3 point : points) {
                const Vec3 way = Apply(toRest, point) - top;
                // Both differences are negative, so their quotient is the share of the way down.
                // With the hip at 0.8 and the knee at 0.45, a point at 0.6 gives -0.2 / -0.35 =
                // 0.57 and counts. The ends are left out because the shape near a joint is no
                // simple cylinder.
                if (const float down = way.y / (end.y - top.y); down > 0.2f && down < 0.95f)
                    most = std::max(most, thick - std::hypot(way.x, way.z));
            }
        }
        return most;
    }
    static std::vector<Vec3> StrandsOf(const Figure& figure, std::span<const Mat4> skin,
                                       DrapeKind kind = DrapeKind::Skirt) {
        std::vector<Vec3> joints;
        // The joints of all drapes have their matrices after those of the skeleton, in the order
        // of the drapes. The knot must advance for drapes of other kinds too, or later joints
        // would get a wrong matrix.
        size_t knot = kSkinBones;
        for (const Drape& drape : figure.drapes)
            for (const Vec3 joint : drape.strand.joints) {
                if (drape.kind == kind) joints.push_back(Apply(skin[knot], joint));
                ++knot;
            }
        return joints;
    }
    // Blends the four bones as the weights say. These are bytes, so 255 stands for the whole.
    static Vec3 PlaceOf(const Vertex& v, std::span<const Mat4> skin) {
        Vec3 sum;
        for (size_t i = 0; i < 4; ++i)
            sum += Apply(skin[v.skin.bone[i]], v.pos) * (float(v.skin.weight[i]) / 255);
        return sum;
    }
    // Its corners, and the middle of each edge.
    static std::vector<Vec3> ClothOf(const Figure& figure, std::span<const Mat4> skin) {
        // Judged by the place at rest, not by the pose, so the same vertices are left out in every
        // clip.
        const auto isLining = [&](const Vertex& v) {
            return v.pos.y < 0.55f * figure.scale &&
                   std::abs(v.pos.z) < 0.11f * figure.scale; // round the legs
        };
        const auto at = [&](const Vertex& v) { return PlaceOf(v, skin); };
        std::vector<Vec3> cloth;
        const std::vector<uint32_t>& corners = figure.skirt.lists[Mesh::Both];
        for (size_t i = 0; i < corners.size(); ++i) {
            // Corners come in threes, and the third one leads back to the first: corner 5 is
            // joined with corner 3.
            const Vertex &from = figure.skirt.vertices[corners[i]],
                         &to = figure.skirt.vertices[corners[i % 3 < 2 ? i + 1 : i - 2]];
            if (isLining(from) || isLining(to)) continue;
            cloth.push_back(at(from));
            // Both ends of an edge may be clear of a leg while the edge cuts through it, so its
            // middle is measured as well.
            cloth.push_back((at(from) + at(to)) / 2);
        }
        return cloth;
    }
    // Calls check about twenty times per clip. Clips for animals or for the upper body are passed
    // over as a whole, since the loop's condition fails at once.
    template <class F> void InAllClips(const Figure& figure, F check) const {
        for (const Clip& clip : book.All())
            for (float t = 0; t < 1 && !clip.animal && !clip.upper; t += 0.05f)
                check(clip, t,
                      SkinOf(figure, BonesOf(figure.skeleton, clip.PoseAt(t, figure.headScale),
                                             figure.scale)));
    }

    const Wardrobe wardrobe{DataPath("people")};
    const ClipBook book = LoadClips(DataPath("clips"));
};

TEST_F(Skirts, NoStrandLiesInALeg) {
    for (const char* outfit : {"blazer girl", "frilled dress", "witch", "yukata"}) {
        const Figure figure = FigureIn(outfit);
        InAllClips(figure, [&](const Clip& clip, float t, const std::vector<Mat4>& skin) {
            EXPECT_LT(DepthOf(StrandsOf(figure, skin), figure, skin), 0.02f)
                << outfit << ": " << clip.name << " at " << t;
        });
    }
}

// Whoever folds up on the floor is left out: there the legs go through the belly, too.
TEST_F(Skirts, ClothBetweenThemLiesOnTheLegs) {
    for (const auto& [outfit, allowed] : {std::pair{"blazer girl", 0.03f}, // it bends at no knee
                                          {"party dress", 0.043f}}) {
        const Figure figure = FigureIn(outfit);
        InAllClips(figure, [&](const Clip& clip, float t, const std::vector<Mat4>& skin) {
            // Only clips that step or sit count, and of those none that uses the paws. The return
            // leaves just this one pose.
            const bool isUpright = (clip.step.on || clip.seat > 0) && !clip.paw.on;
            if (!isUpright) return;
            EXPECT_LT(DepthOf(ClothOf(figure, skin), figure, skin), allowed)
                << outfit << ": " << clip.name << " at " << t;
        });
    }
}

TEST_F(Skirts, ApronsOverTrousersLieOnTheLegs) {
    for (const char* outfit : {"sushi cook", "surgeon"}) {
        const Figure figure = FigureIn(outfit);
        InAllClips(figure, [&](const Clip& clip, float t, const std::vector<Mat4>& skin) {
            if (!(clip.step.on || clip.seat > 0) || clip.paw.on) return;
            std::vector<Vec3> apron; // the middle of each edge
            for (const std::vector<uint32_t>& corners : figure.body.lists)
                for (size_t i = 0; i < corners.size(); ++i) {
                    const Vertex &from = figure.body.vertices[corners[i]],
                                 &to = figure.body.vertices[corners[i % 3 < 2 ? i + 1 : i - 2]];
                    // The apron is part of the body's mesh. It is told apart by its first bone,
                    // whose number lies beyond the skeleton's own; both ends must have such a
                    // bone.
                    if (from.skin.bone[0] >= BoneCount && to.skin.bone[0] >= BoneCount)
                        apron.push_back((PlaceOf(from, skin) + PlaceOf(to, skin)) / 2);
                }
            // Without this an outfit that lost its apron would pass, as DepthOf answers -1 for no
            // points.
            ASSERT_FALSE(apron.empty());
            EXPECT_LT(DepthOf(apron, figure, skin), 0.008f)
                << outfit << ": " << clip.name << " at " << t;
        });
    }
}

TEST_F(Skirts, EndBeforeTheKneesOfWhoeverKneels) {
    for (const char* outfit : {"blazer girl", "frilled dress", "witch", "party dress"}) {
        const Figure figure = FigureIn(outfit);
        const std::vector<Mat4> skin = SkinOf(
            figure, BonesOf(figure.skeleton, book.Find("sit-seiza")->PoseAt(0, 1), figure.scale));
        const auto places = [&](const Mesh& mesh, auto isMeant) {
            std::vector<float> ahead;
            for (const Vertex& v : mesh.vertices) {
                if (!isMeant(v)) continue;
                // The new element starts at zero and the reference holds until the next
                // emplace_back, so the weighted sum can grow in place.
                float& z = ahead.emplace_back();
                for (size_t i = 0; i < 4; ++i)
                    z += Apply(skin[v.skin.bone[i]], v.pos).z * (float(v.skin.weight[i]) / 255);
            }
            return ahead;
        };
        // The lowest height at rest; vertices up to 1 cm above it count as the hem. The skirt must
        // have vertices, as min takes no empty range.
        const float hem = std::ranges::min(figure.skirt.vertices, {}, [](const Vertex& v) {
                              return v.pos.y;
                          }).pos.y;
        const auto isHem = [&](const Vertex& v) { return v.pos.y < hem + 0.01f; };
        const auto isLeg = [](const Vertex& v) {
            return v.skin.bone[0] >= LegL && v.skin.bone[0] <= AnkleR;
        };
        // The rearmost spot of the hem has to be ahead of the foremost spot of the legs, with z
        // pointing forward.
        EXPECT_GT(std::ranges::min(places(figure.skirt, isHem)),
                  std::ranges::max(places(figure.body, isLeg)))
            << outfit;
    }
}

TEST_F(Skirts, CapesAndSleevesLieNeitherInLegsNorInSeats) {
    for (const auto& [outfit, kind] : {std::pair{"prince", DrapeKind::Cape},
                                       {"witch", DrapeKind::Cape},
                                       {"shrine priest", DrapeKind::Sleeve}}) {
        const Figure figure = FigureIn(outfit);
        InAllClips(figure, [&](const Clip& clip, float t, const std::vector<Mat4>& skin) {
            const std::vector<Vec3> joints = StrandsOf(figure, skin, kind);
            EXPECT_LT(DepthOf(joints, figure, skin), 0.02f)
                << outfit << ": " << clip.name << " at " << t;
            if (clip.seat <= 0) return;
            // On a seat the lowest joint may hang at most 12 cm below the hip joint, or it would
            // go through what one sits on.
            const float hips = Apply(skin[LegL], figure.skeleton.rest[LegL]).y;
            EXPECT_GT(std::ranges::min(joints, {}, &Vec3::y).y, hips - 0.12f)
                << outfit << ": " << clip.name;
        });
    }
}

TEST_F(Skirts, WideSleevesHangDownOfWhoeverStoops) {
    const Figure figure = FigureIn("kimono");
    for (const char* clip : {"greet", "crouch", "sneak"})
        for (float t = 0; t < 1; t += 0.1f) {
            const std::vector<Mat4> skin = SkinOf(
                figure, BonesOf(figure.skeleton, book.Find(clip)->PoseAt(t, 1), figure.scale));
            const std::vector<Vec3> joints = StrandsOf(figure, skin, DrapeKind::Sleeve);
            ASSERT_FALSE(joints.empty());
            // The joints of the two sleeves follow each other and are equal in number. With 8
            // joints each is 4, and the pairs compared are 0 with 3 and 4 with 7. A y below -0.9
            // means within about 26 degrees of straight down.
            const size_t each = joints.size() / 2;
            for (const size_t top : {size_t(0), each})
                EXPECT_LT(Normalize(joints[top + each - 1] - joints[top]).y, -0.9f)
                    << clip << " at " << t;
        }
}

} // namespace

} // namespace art

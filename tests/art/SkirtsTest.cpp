// Do skirts lie on the legs that move below them?
#include "art/motion/States.h"
#include "art/people/Figure.h"
#include "engine/Data.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace art {

namespace {

constexpr float kThick = 0.067f, kThin = 0.05f; // of an adult's bare legs: thigh, shin
constexpr float kMost = 0.03f;                  // metres

class Skirts : public testing::Test {
protected:
    Skirts() {
        Person person{.female = true, .height = 1.6f};
        person.outfit = "blazer girl";
        figure = BuildFigure(Wardrobe(DataPath("people")), person);
        for (const Vertex& v : figure.skirt.vertices) // not the lining, which closes round the legs
            if (v.pos.y > 0.55f * figure.scale || std::abs(v.pos.z) > 0.11f * figure.scale)
                outside.push_back(v);
    }

    // In the middle of a leg's length; negative: it is clear of them.
    float DepthAt(const Pose& pose) const {
        const std::vector<Mat4> skin = SkinOf(figure, BonesOf(figure.skeleton, pose, figure.scale));
        std::array<Mat4, 4> toRest;
        for (size_t i = 0; i < 4; ++i) toRest[i] = Inverse(skin[LegL + i]);
        float most = -1;
        for (const Vertex& v : outside) {
            Vec3 at;
            for (size_t i = 0; i < 4; ++i)
                at += Apply(skin[v.skin.bone[i]], v.pos) * (float(v.skin.weight[i]) / 255);
            for (size_t i = 0; i < 4; ++i) {
                const Vec3 top = figure.skeleton.rest[LegL + i],
                           end = figure.skeleton.rest[KneeL + i], way = Apply(toRest[i], at) - top;
                if (const float down = way.y / (end.y - top.y); down < 0.2f || down > 0.95f)
                    continue;
                const float thick = (i < 2 ? kThick : kThin) * figure.scale;
                most = std::max(most, thick - std::hypot(way.x, way.z));
            }
        }
        return most;
    }

    Figure figure;
    std::vector<Vertex> outside;
};

// Whoever folds up on the floor is left out: there the legs go through the belly, too.
TEST_F(Skirts, LieOnTheLegs) {
    const ClipBook book = LoadClips(DataPath("clips"));
    for (const Clip& clip : book.All()) {
        const bool isUpright = clip.step.on || clip.seat > 0;
        if (clip.animal || clip.upper || !isUpright || clip.paw.on) continue;
        for (float t = 0; t < 1; t += 0.05f)
            EXPECT_LT(DepthAt(clip.PoseAt(t, figure.headScale)), kMost) << clip.name << " at " << t;
    }
}

} // namespace

} // namespace art

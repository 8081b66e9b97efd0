/*
 * Builds a bear, a skeleton, tin robots, a wardrobe figure and a cat as skinned models on one kind
 * of skeleton, so that the same clips move them. Doll works out rest positions and nodes from a
 * Build of joint distances; drawing then appends vertices to the single mesh of the node "Mesh"
 * and gives them their bones right away. Rigid pieces go through On, soft limbs through Limb and
 * the body through Trunk, and Done adds a collider and hands the model over. Scaling and extra
 * nodes follow after Done. Sculpture uses only the node setup and takes its meshes from
 * BuildFigure.
 */
#include "art/machines/Dolls.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kDark = 0x2f323e, kGold = 0xf5c542, kSteel = 0xc9d2de;

// Sets the joints, not the drawing. Pieces with written-out sizes, such as the rods in Bones or
// the boots in TinRobot, fit the values used there and do not follow a change of these.
struct Build { // metres, joint to joint
    float leg = 0.42f, shin = 0.40f, foot = 0.08f,
          stride = 0.09f; // thigh, shin, ankle's height, half distance of the legs
    float waist = 0.10f, back = 0.15f, neck = 0.22f,
          head = 0.08f; // hips to spine, to chest, to neck, to head
    float shoulder = 0.16f, lift = 0.17f, arm = 0.26f,
          fore = 0.24f; // half width and height of the shoulders above the chest
};

// A mesh on the people's skeleton. Nodes have the fixed names, so every clip of theirs fits.
struct Doll {
    Model v;
    Skeleton s;
    // Points at the mesh inside v: a copied Doll would go on drawing into the first one's mesh.
    Mesh* m;
    // Holds the rings of the last Trunk call for Bib, and is empty until Trunk has run.
    Hull hull; // the trunk

    explicit Doll(const Build& b) {
        // The leg joints hang 0.05 below the hips; with that added, the ankles rest exactly foot
        // above the ground. The default Build gives hips at 0.95, legs at 0.90, knees at 0.48 and
        // ankles at 0.08.
        const float hip = b.leg + b.shin + b.foot + 0.05f;
        // Offsets from the parent joint, in the order of the Bone enum, left at -x and right at
        // +x. The arm chain has no drop in y, so the rest pose holds the arms straight out.
        Vec3 at[BoneCount] = {{0, hip, 0},
                              {-b.stride, -0.05f, 0},
                              {b.stride, -0.05f, 0},
                              {0, -b.leg, 0},
                              {0, -b.leg, 0},
                              {0, -b.shin, 0},
                              {0, -b.shin, 0},
                              {0, b.waist, 0},
                              {0, b.back, 0},
                              {0, b.neck, 0},
                              {0, b.head, 0},
                              {-b.shoulder * 0.25f, b.lift, 0},
                              {b.shoulder * 0.25f, b.lift, 0},
                              {-b.shoulder * 0.75f, 0, 0},
                              {b.shoulder * 0.75f, 0, 0},
                              {-b.arm, 0, 0},
                              {b.arm, 0, 0},
                              {-b.fore, 0, 0},
                              {b.fore, 0, 0}};
        // Sums the offsets down the chain in index order, which needs each parent to have a lower
        // index than its children.
        for (int i = 0; i < BoneCount; ++i)
            s.rest[size_t(i)] = at[i] + (kParent[i] < 0 ? Vec3{0} : s.rest[size_t(kParent[i])]);
        SkeletonNodes(v, s);
        m = &v["Mesh"].plain;
    }
    // Static, so that Sculpture can call it with a skeleton of its own. v.bones maps a Bone to the
    // index of its node, which is why the size is read just before the node is added. Node
    // positions are relative to the parent, while rest holds them from the ground.
    static void SkeletonNodes(Model& v, const Skeleton& s) {
        v.Part("Mesh");
        v.skinned = int(v.nodes.size()) - 1;
        v.Part("root");
        v.Part("center", {0}, "root");
        for (int i = 0; i < BoneCount; ++i) {
            v.bones.push_back(int(v.nodes.size()));
            v.Part(kBoneName[i],
                   s.rest[size_t(i)] - (kParent[i] < 0 ? Vec3{0} : s.rest[size_t(kParent[i])]),
                   kParent[i] < 0 ? "center" : kBoneName[kParent[i]]);
        }
        // These entries come after the bones proper and point at the nodes of legs and elbows once
        // more, so a vertex skinned to such a slot follows the plain limb. They read v.bones, so
        // the loop above has to be done first.
        for (Bone b : {LegL, LegR, ElbowL, ElbowR})
            v.bones.push_back(v.bones[b]); // in place of the helpers for loose cloth
    }
    Vec3 Joint(int bone) const { return s.rest[size_t(bone)]; }
    template <class D>
    void On(Bone b, D draw) { // drawn around the joint, all of it moved by that bone
        // Local shifts what is drawn by the joint, so vertices are stored in model space. draw
        // works on the shared mesh: it may only append, since the vertices from first on are given
        // to the bone, and the ink it leaves behind stays in force for whatever is drawn next.
        Local here(*m, Move(Joint(b)));
        const size_t first = m->vertices.size();
        draw(*m);
        for (size_t i = first; i < m->vertices.size(); ++i) m->vertices[i].skin.bone[0] = b;
    }
    // A soft limb through several joints, ending at a point; one radius a joint and one for the
    // end.
    void Limb(std::initializer_list<Bone> bones, Vec3 end, std::initializer_list<float> radii,
              int sides = 12) {
        // Bone k carries the stretch from path[k] to path[k + 1]. The end makes path one longer
        // than bones, and radii must match path: three bones take four radii.
        std::vector<Vec3> path;
        for (Bone b : bones) path.push_back(Joint(b));
        path.push_back(end);
        std::vector<Ring> rings;
        const std::vector<float> r(radii);
        const size_t n = path.size() - 1;
        { // a round beginning, so that a lowered arm has a shoulder
            // The cross product needs a helper axis that is not parallel to the limb: x for limbs
            // that hang down, y for arms held sideways. Each segment chooses anew, so a limb that
            // bends across the 0.7 limit would twist its rings.
            const Vec3 d = Normalize(path[1] - path[0]),
                       u = std::abs(d.y) > 0.7f ? Vec3{1, 0, 0} : Vec3{0, 1, 0},
                       side = Normalize(Cross(d, u));
            // Three rings of a half ball behind the first joint, r * sin(a) back and r * cos(a) in
            // radius: the first lies 0.98 r behind and is 0.21 r in radius. The full ring at the
            // joint comes from the loop below.
            for (float a : {78.f, 52.f, 26.f})
                rings.push_back({path[0] - d * (r[0] * std::sin(Rad(a))),
                                 Cross(side, d) * (r[0] * std::cos(Rad(a))),
                                 side * (r[0] * std::cos(Rad(a)))});
        }
        for (size_t k = 0; k < n; ++k)
            for (float t : {0.f, 0.25f, 0.5f, 0.75f}) {
                const Vec3 d = Normalize(path[k + 1] - path[k]),
                           u = std::abs(d.y) > 0.7f ? Vec3{1, 0, 0} : Vec3{0, 1, 0},
                           side = Normalize(Cross(d, u));
                const float w = Blend(r[k], r[k + 1], t);
                rings.push_back({Blend(path[k], path[k + 1], t), Cross(side, d) * w, side * w});
            }
        // The loop stops at three quarters of the last segment. The closing ring takes its
        // direction from the one before and is scaled to the end radius; the lower limit avoids a
        // division by zero when that ring has no size.
        Ring last = rings.back();
        last.c = end;
        const float w = r[n] / std::max(Length(last.u), 1e-4f);
        last.u *= w, last.v *= w;
        rings.push_back(last);
        const size_t first = m->vertices.size();
        m->Loft(rings, sides, true, true);
        const std::vector<Bone> list(bones);
        for (size_t i = first; i < m->vertices.size();
             ++i) { // blend over the thickness of the limb
            const Vec3 p = m->vertices[i].pos;
            size_t k = 0;
            // Steps on to the next segment while the vertex is past the plane through the next
            // joint that halves the bend there. k + 1 < n comes first because path[k + 2] must
            // exist.
            while (k + 1 < n && Dot(p - path[k + 1], Normalize(path[k + 1] - path[k]) +
                                                         Normalize(path[k + 2] - path[k + 1])) > 0)
                ++k;
            // Signed distance past joint j, in units of the limb's radius there.
            auto along = [&](size_t j) {
                return Dot(p - path[j], Normalize(path[std::min(j + 1, n)] - path[j ? j - 1 : 0])) /
                       r[j];
            };
            Skin q;
            q.bone[0] = list[k];
            float other = 0;
            // Within one radius of a joint the neighbouring bone takes part: by half at the joint,
            // by nothing a radius away, so both sides agree where they meet. Take an elbow of
            // radius 0.08 and a vertex 0.04 past it: along is 0.5 and other 0.25, so the arm bone
            // gets weight 63 and the elbow bone 192.
            if (k > 0 && along(k) < 1)
                q.bone[1] = list[k - 1], other = 0.5f - 0.5f * along(k);
            else if (k + 1 < n && along(k + 1) > -1)
                q.bone[1] = list[k + 1], other = 0.5f + 0.5f * along(k + 1);
            // Rounded down to a byte; the main bone takes the rest, so that the two add up to 255.
            // The clamp leaves the main bone at least 128.
            q.weight[1] = uint8_t(std::clamp(other, 0.f, 0.5f) * 255);
            q.weight[0] = uint8_t(255 - q.weight[1]);
            m->vertices[i].skin = q;
        }
    }
    // The trunk: rings from the hips up, blended over hips, spine and chest.
    void Trunk(std::initializer_list<Loop> loops, int sides = 18) {
        // The old rings go first, so a Bib belongs to the Trunk called last before it. No Local is
        // in force here, so pos.y is the height that TrunkSkin expects.
        hull.rings.clear();
        for (const Loop& l : loops)
            hull.rings.push_back(FlatRing({0, l.y, l.z}, l.rx, l.rz, 0, l.square));
        const size_t first = m->vertices.size();
        m->Loft(hull.rings, sides, true, true);
        for (size_t i = first; i < m->vertices.size(); ++i)
            m->vertices[i].skin = TrunkSkin(m->vertices[i].pos.y);
    }
    void Bib(float y, float wide, float high, float lift) { // an oval laid onto the trunk's front
        constexpr int Around = 24, Rows = 4;
        std::vector<uint32_t> v;
        auto put = [&](float x, float up, float out) {
            // The skin follows the same height rule as the trunk's own, so the patch moves with
            // the surface below it.
            const Hull::Spot spot = hull.At(x, up, out);
            v.push_back(m->Put(spot.pos, spot.normal, m->color));
            m->vertices.back().skin = TrunkSkin(up);
        };
        put(0, y, lift);
        // One row more than Rows: it repeats the outline of row 4, as k is held at 1, but 0.02
        // inside the trunk. The rim thus dips under the surface and shows no open edge. This makes
        // 1 + 5 * 24 = 121 vertices.
        for (int r = 1; r <= Rows + 1; ++r)
            for (int i = 0; i < Around; ++i) {
                const float a = 2 * kPi * float(i) / Around, k = std::min(float(r) / Rows, 1.f);
                put(wide * k * std::sin(a), y + high * k * std::cos(a), r > Rows ? -0.02f : lift);
            }
        // Row 0 is the single centre vertex, so the first ring is a fan with one triangle a step
        // and the others get two. c % Around joins the last column to the first.
        for (int r = 0; r <= Rows; ++r)
            for (int i = 0; i < Around; ++i) {
                auto at = [&](int row, int c) {
                    return row ? v[size_t(1 + (row - 1) * Around + c % Around)] : v[0];
                };
                m->Tri(at(r, i), at(r + 1, i + 1), at(r + 1, i));
                if (r) m->Tri(at(r, i), at(r, i + 1), at(r + 1, i + 1));
            }
    }
    // Chooses bones by height alone: hips with spine up to the spine joint, spine with chest up to
    // the chest joint, the chest alone above it. As x and z play no part, whatever is laid on the
    // trunk can be skinned from its height.
    Skin TrunkSkin(float y) const {
        const float a = Joint(Spine).y, b = Joint(Chest).y, c = b + (b - a);
        Skin q;
        const bool high = y > b;
        q.bone[0] = high ? Chest : y > a ? Spine : Hips;
        q.bone[1] = high ? Chest : y > a ? Chest : Spine;
        const float t = high ? 0 : y > a ? Ramp(a, c, y) : Ramp(a - (b - a), a + (b - a), y) * 0.5f;
        q.weight[1] = uint8_t(t * 255);
        q.weight[0] = uint8_t(255 - q.weight[1]);
        return q;
    }
    // The height is measured from what has been drawn so far, so nodes added after this call do
    // not count. The pill's radius is 0.22 of the height up to a limit of 0.32, reached at 1.45 m.
    // The model is moved out, so nothing can be drawn on the Doll afterwards.
    Model Done() {
        const auto [lo, hi] = v.Extent();
        v.Root().colliders.push_back(
            {Collider::Pill, {0, hi.y / 2, 0}, {0}, {std::min(0.32f, hi.y * 0.22f), hi.y, 0}});
        return std::move(v);
    }
};

} // namespace

// The head takes hats, sweat drops and blushes where the game's tables for bears put them.
Model Teddy(const BearLook& look) {
    Build b{.leg = 0.17f,
            .shin = 0.15f,
            .foot = 0.07f,
            .stride = 0.13f,
            .waist = 0.08f,
            .back = 0.12f,
            .neck = 0.17f,
            .head = 0.03f,
            .shoulder = 0.19f,
            .lift = 0.12f,
            .arm = 0.16f,
            .fore = 0.15f};
    Doll d(b);
    Mesh& m = *d.m;
    const Color fur = look.fur, belly = look.belly;
    m.Ink(fur, Surface::Satin);
    const float h = d.Joint(Hips).y;
    d.Trunk({{h - 0.16f, 0.08f, 0.08f},
             {h - 0.11f, 0.21f, 0.19f},
             {h + 0.02f, 0.255f, 0.235f, 0.01f},
             {h + 0.16f, 0.235f, 0.21f, 0.01f},
             {h + 0.30f, 0.19f, 0.165f},
             {h + 0.38f, 0.10f, 0.09f}});
    for (int side : {0, 1}) {
        const float s = side ? 1.f : -1.f;
        // Left and right bones follow each other in the enum, so adding side picks the partner; s
        // is the same choice as a sign for x.
        const Bone leg = Bone(LegL + side), knee = Bone(KneeL + side), ankle = Bone(AnkleL + side),
                   arm = Bone(ArmL + side), elbow = Bone(ElbowL + side),
                   wrist = Bone(WristL + side);
        m.Ink(fur, Surface::Satin);
        d.Limb({leg, knee, ankle}, d.Joint(ankle) - Vec3{0, 0.05f, 0},
               {0.115f, 0.105f, 0.10f, 0.09f}, 12);
        d.On(ankle, [&](Mesh& q) {
            q.Ball({0, -0.01f, 0.05f}, {0.105f, 0.072f, 0.145f}, 14, 8);
            Button(q.Ink(belly, Surface::Satin), {0, -0.005f, 0.180f}, 0.052f, 0.02f, 14);
        });
        // The pad of the paw left the belly's colour in force on the shared mesh; without this the
        // arm would take it.
        m.Ink(fur, Surface::Satin);
        d.Limb({arm, elbow, wrist}, d.Joint(wrist) + Vec3{s * 0.05f, 0, 0},
               {0.085f, 0.080f, 0.078f, 0.06f}, 12);
        d.On(wrist, [&](Mesh& q) {
            q.Ball({s * 0.05f, 0, 0}, {0.085f, 0.078f, 0.078f}, 12, 8);
            q.Ink(belly, Surface::Satin)
                .Ball({s * 0.065f, -0.045f, 0}, {0.05f, 0.040f, 0.05f}, 10, 6);
        });
    }
    m.Ink(belly, Surface::Satin);
    d.Bib(h + 0.07f, 0.150f, 0.165f, 0.008f);
    d.On(Head, [&](Mesh& q) {
        q.Ink(fur, Surface::Satin).Ball({0, 0.215f, 0.01f}, {0.275f, 0.250f, 0.245f}, 20, 13);
        for (float s : kSides) {
            q.Ink(fur, Surface::Satin)
                .Ball({s * 0.205f, 0.415f, -0.02f}, {0.088f, 0.088f, 0.05f}, 12, 8);
            q.Ink(belly, Surface::Satin)
                .Ball({s * 0.207f, 0.413f, 0.016f}, {0.052f, 0.052f, 0.025f}, 10, 6);
            q.Ink(0xffa8a0, Surface::Satin)
                .Ball({s * 0.165f, 0.135f, 0.175f}, {0.040f, 0.028f, 0.03f}, 8, 4);
        }
        q.Ink(belly, Surface::Satin).Ball({0, 0.125f, 0.205f}, {0.110f, 0.088f, 0.075f}, 14, 9);
        q.Ink(0x3a2a26, Surface::Gloss).Ball({0, 0.165f, 0.272f}, {0.036f, 0.026f, 0.020f}, 10, 6);
        q.Ink(0x4a342e, Surface::Satin);
        Pipe(q, {{0, 0.145f, 0.280f}, {0, 0.108f, 0.281f}}, 0.006f, 4);
        Pipe(q, {{-0.040f, 0.094f, 0.268f}, {0, 0.080f, 0.274f}, {0.040f, 0.094f, 0.268f}}, 0.006f,
             4, 3);
        Eyes(q, {0, 0.245f, 0.232f}, 0.098f, 0.030f, 0x2a2220);
        if (look.mask) { // a robber's mask, a scarf over nothing: one still sees the grin
            Skinning band(4, 19);
            for (int r = 0; r < 4; ++r)
                for (int c = 0; c < 19; ++c) {
                    // The band runs from -111.6 to 111.6 degrees with column 9 in front and stays
                    // open at the back. k is the relative width of the head's ball at height y,
                    // plus 1.5 percent to lie just outside it. 0.215, 0.250, 0.275 and 0.245
                    // repeat that ball's centre and radii and must change with them. In front, row
                    // 1 has y 0.227 and k 1.014, so z is 0.01 + 0.245 * 1.014 = 0.258.
                    const float a = kPi * (float(c) - 9) / 9 * 0.62f,
                                y = 0.185f + 0.042f * float(r) - 0.012f * std::abs(a),
                                k = std::sqrt(1 - std::pow((y - 0.215f) / 0.250f, 2.f)) * 1.015f;
                    band.At(r, c) = {0.275f * k * std::sin(a), y, 0.01f + 0.245f * k * std::cos(a)};
                }
            band.Draw([&](int, int) {
                return Skinning::Cell{&q, 0x3a3654, Surface::Satin, 0.004f, 0x3a3654};
            });
            for (float s : kSides) {
                Button(q.Ink(kWhite, Surface::Satin), {s * 0.098f, 0.246f, 0.226f}, 0.044f, 0.022f,
                       14);
                Button(q.Ink(0x2a2220, Surface::Ink), {s * 0.094f, 0.244f, 0.248f}, 0.022f, 0.010f,
                       10);
            }
        }
        if (look.horns)
            for (float s : kSides) {
                q.Ink(0xffe9a0, Surface::Gloss);
                Local horn(q, Move({s * 0.085f, 0.440f, 0.05f}) * Tilt(8, 0, s * -14));
                Lathe(q, {{0.038f, 0}, {0.030f, 0.045f}, {0.016f, 0.085f}, {0, 0.115f}}, 10);
            }
    });
    if (look.bow)
        d.On(Neck, [&](Mesh& q) {
            q.Ink(0xf5c542, Surface::Gloss);
            for (float s : kSides)
                q.Ball({s * 0.085f, -0.01f, 0.185f}, {0.080f, 0.052f, 0.028f}, 10, 6);
            q.Ink(0xff9a4a, Surface::Gloss)
                .Ball({0, -0.01f, 0.198f}, {0.030f, 0.034f, 0.028f}, 8, 6);
        });
    if (look.sack) // with the loot
        d.On(Chest, [&](Mesh& q) {
            q.Ink(0xe0c890, Surface::Matt)
                .Ball({0.02f, -0.02f, -0.32f}, {0.22f, 0.25f, 0.19f}, 14, 9);
            q.Ink(0xc8a860, Surface::Matt)
                .Ball({0.02f, 0.25f, -0.26f}, {0.07f, 0.07f, 0.07f}, 10, 6);
            q.Ink(0x8a6a3a, Surface::Satin);
            Local tie(q, Move({0.02f, 0.205f, -0.27f}));
            Hoop(q, 0.065f, 0.014f, 12, 5);
        });
    Model v = d.Done();
    v.Root().by = Vec3{look.size};
    return v;
}

Model Bones(Color bone, Surface surface, bool gold) {
    Doll d(Build{});
    const Color shade = Mixed(bone, 0x4a4458, 0.75f);
    auto rod = [&](Bone b, Vec3 from, Vec3 to, float r) {
        d.On(b, [&](Mesh& q) {
            q.Ink(bone, surface);
            q.Rod(from, to, r, r, 7);
            q.Ball(from, Vec3{r * 1.75f}, 8, 6);
            q.Ball(to, Vec3{r * 1.75f}, 8, 6);
        });
    };
    for (int side : {0, 1}) {
        const float s = side ? 1.f : -1.f;
        // The lengths are written out for the default Build and stop 0.015 to 0.02 short of the
        // next joint: 0.40 of a thigh of 0.42, 0.245 of an upper arm of 0.26.
        rod(Bone(LegL + side), {0}, {0, -0.40f, 0}, 0.022f);
        rod(Bone(KneeL + side), {0}, {0, -0.38f, 0}, 0.019f);
        rod(Bone(ArmL + side), {0}, {s * 0.245f, 0, 0}, 0.018f);
        rod(Bone(ElbowL + side), {0}, {s * 0.225f, 0, 0}, 0.015f);
        rod(Bone(ShoulderL + side), {-s * 0.02f, 0.01f, 0.05f}, {s * 0.11f, 0.01f, 0.01f}, 0.013f);
        d.On(Bone(AnkleL + side), [&](Mesh& q) {
            q.Ink(bone, surface).Ball({0, -0.055f, -0.02f}, {0.034f, 0.026f, 0.036f}, 8, 5);
            for (int i = -1; i <= 1; ++i)
                q.Rod({0.006f * float(i), -0.045f, 0.01f}, {0.024f * float(i), -0.066f, 0.15f},
                      0.013f, 0.012f, 6);
        });
        d.On(Bone(WristL + side), [&](Mesh& q) {
            q.Ink(bone, surface).Ball({s * 0.035f, 0, 0}, {0.034f, 0.015f, 0.034f}, 8, 5);
            for (int i = -1; i <= 2; ++i)
                q.Rod({s * 0.05f, 0, 0.018f * float(i) - 0.008f},
                      {s * 0.135f, -0.006f, 0.025f * float(i) - 0.012f}, 0.008f, 0.007f, 5);
            q.Rod({s * 0.02f, 0, 0.03f}, {s * 0.07f, -0.004f, 0.068f}, 0.009f, 0.008f, 5);
        });
    }
    d.On(Hips, [&](Mesh& q) {
        q.Ink(bone, surface);
        for (float s : kSides) q.Ball({s * 0.075f, 0, -0.01f}, {0.070f, 0.075f, 0.035f}, 10, 7);
        q.Ball({0, -0.04f, 0.02f}, {0.05f, 0.03f, 0.03f}, 8, 5);
    });
    for (Bone b : {Hips, Spine, Chest})
        d.On(b, [&](Mesh& q) {
            // Balls 0.045 apart: five fill the 0.22 from chest to neck, three serve the shorter
            // stretches below. Each group hangs on its own bone, so the column bends with the
            // body.
            for (int i = 0; i < (b == Chest ? 5 : 3); ++i)
                q.Ink(bone, surface)
                    .Ball({0, 0.045f * float(i) + 0.015f, -0.045f}, {0.026f, 0.019f, 0.028f}, 8, 5);
        });
    d.On(Chest, [&](Mesh& q) {
        q.Ink(bone, surface).RoundBox({-0.018f, -0.06f, 0.095f}, {0.018f, 0.14f, 0.115f}, 0.01f);
        for (int i = 0; i < 5; ++i) {
            // From the top pair at 0.125 down to the last at -0.059. The pairs widen by 0.013
            // each, but the last is drawn in by 0.02. Every pipe starts at the spine and falls
            // 0.042 on its way round to the breastbone.
            const float y = 0.125f - 0.046f * float(i),
                        w = 0.105f + 0.013f * float(i) - (i == 4 ? 0.02f : 0);
            for (float s : kSides)
                Pipe(q,
                     {{0, y + 0.012f, -0.055f},
                      {s * w, y, -0.03f},
                      {s * w, y - 0.018f, 0.05f},
                      {s * 0.02f, y - 0.03f, 0.105f}},
                     0.0115f, 6, 3);
        }
    });
    d.On(Neck, [&](Mesh& q) {
        q.Ink(bone, surface).Rod({0, -0.04f, -0.02f}, {0, 0.09f, 0}, 0.022f, 0.022f, 8);
    });
    d.On(Head, [&](Mesh& q) {
        q.Ink(bone, surface).Ball({0, 0.145f, 0}, {0.158f, 0.150f, 0.160f}, 18, 12);
        Along(q,
              {{-0.02f, 0.02f, 0.075f, 0.05f},
               {0.08f, 0.012f, 0.085f, 0.058f},
               {0.135f, 0.015f, 0.060f, 0.042f}},
              12, 0.3f);
        for (float s : kSides) {
            Button(q.Ink(shade, Surface::Satin), {s * 0.062f, 0.128f, 0.138f}, 0.042f, 0.012f, 14);
            q.Ink(gold ? 0xff7a5a : 0x9af0ff, Surface::Lamp)
                .Ball({s * 0.062f, 0.126f, 0.150f}, {0.013f, 0.013f, 0.008f}, 8, 4);
            q.Ink(bone, surface).Ball({s * 0.105f, 0.065f, 0.085f}, {0.040f, 0.030f, 0.040f}, 8, 5);
        }
        const Vec3 nose[] = {
            {-0.014f, 0.072f, 0.162f}, {0, 0.100f, 0.166f}, {0.014f, 0.072f, 0.162f}};
        std::vector<Vec3> o(std::begin(nose), std::end(nose));
        // The triangle has to face forward. As listed, the points give a cross product with z of
        // about -0.0008, so they are reversed; the test keeps this right if the nose changes
        // shape.
        if (Cross(o[1] - o[0], o[2] - o[0]).z < 0) std::reverse(o.begin(), o.end());
        q.Ink(shade).Fan(o);
        for (int i = -3; i <= 3; ++i)
            q.Ink(shade).Box(
                {0.015f * float(i) - 0.0022f, 0.000f, 0.128f - 0.0022f * float(i * i)},
                {0.015f * float(i) + 0.0022f, 0.034f, 0.140f - 0.0022f * float(i * i)});
        if (gold) {
            Local up(q, Move({0, 0.275f, 0}) * Tilt(-6));
            q.Ink(kGold, Surface::Gloss);
            Lathe(q, {{0.085f, 0}, {0.10f, 0.055f}, {0.088f, 0.055f}, {0.075f, 0}}, 12);
            for (int i = 0; i < 5; ++i)
                q.Ball({0.095f * std::sin(1.257f * float(i)), 0.075f,
                        0.095f * std::cos(1.257f * float(i))},
                       {0.018f, 0.026f, 0.018f}, 6, 5);
        }
    });
    return d.Done();
}

Model TinRobot(int kind) {
    // kind indexes coats unchecked and must be 0 to 3. It also picks the head: a dome for 0 and 3,
    // a box for 1, a ball for 2. Kind 1 has claws on both hands, and kind 3 gets gold trim, a
    // crown and five times the size.
    const Color coats[] = {0x5c9ad8, 0xe8604a, 0x6cc08a, 0xb08ad8}, coat = coats[kind],
                trim = kind == 3 ? kGold : Color(0xffd45c);
    Doll d(Build{.leg = 0.36f,
                 .shin = 0.36f,
                 .foot = 0.12f,
                 .stride = 0.13f,
                 .waist = 0.10f,
                 .back = 0.16f,
                 .neck = 0.20f,
                 .head = 0.06f,
                 .shoulder = 0.26f,
                 .lift = 0.12f,
                 .arm = 0.25f,
                 .fore = 0.24f});
    for (int side : {0, 1}) {
        const float s = side ? 1.f : -1.f;
        // Legs and arms are made of rigid pieces, each on a single bone. The balls at the joints
        // cover the gaps that open when they bend.
        d.On(Bone(LegL + side), [&](Mesh& q) {
            q.Ink(kSteel, Surface::Gloss).Ball({0}, {0.075f, 0.075f, 0.075f}, 10, 7);
            for (int i = 0; i < 4; ++i)
                q.Ink(i % 2 ? kSteel : Color(0x9aa4b6), Surface::Gloss)
                    .Rod({0, -0.05f - 0.07f * float(i), 0}, {0, -0.12f - 0.07f * float(i), 0},
                         0.055f, 0.055f, 10);
        });
        d.On(Bone(KneeL + side), [&](Mesh& q) {
            q.Ink(trim, Surface::Gloss).Ball({0}, {0.078f, 0.078f, 0.078f}, 10, 7);
            q.Ink(coat, Surface::Gloss);
            Lathe(q, {{0.10f, -0.40f}, {0.115f, -0.36f}, {0.085f, -0.08f}, {0.07f, -0.05f}}, 14);
        });
        // The boot reaches 0.12 down from an ankle that rests at 0.12, so its sole is level with
        // the ground.
        d.On(Bone(AnkleL + side), [&](Mesh& q) {
            q.Ink(trim, Surface::Gloss)
                .RoundBox({-0.10f, -0.12f, -0.12f}, {0.10f, -0.02f, 0.20f}, 0.04f);
        });
        d.On(Bone(ArmL + side), [&](Mesh& q) {
            q.Ink(trim, Surface::Gloss).Ball({0}, {0.085f, 0.085f, 0.085f}, 10, 7);
            for (int i = 0; i < 3; ++i)
                q.Ink(i % 2 ? kSteel : Color(0x9aa4b6), Surface::Gloss)
                    .Rod({s * (0.05f + 0.065f * float(i)), 0, 0},
                         {s * (0.115f + 0.065f * float(i)), 0, 0}, 0.042f, 0.042f, 9);
        });
        d.On(Bone(ElbowL + side), [&](Mesh& q) {
            Local along(q, Tilt(0, 0, -s * 90));
            q.Ink(coat, Surface::Gloss);
            Lathe(q, {{0.055f, -0.01f}, {0.075f, 0.03f}, {0.085f, 0.20f}, {0.070f, 0.225f}}, 12);
        });
        d.On(Bone(WristL + side), [&](Mesh& q) {
            // side is 1 for the right hand. The return leaves only the drawing; On still gives the
            // cannon's vertices their bone.
            if (side && kind != 1) { // one hand is a bubble cannon
                Local along(q, Tilt(0, 0, -s * 90));
                q.Ink(trim, Surface::Gloss);
                Lathe(q,
                      {{0.050f, -0.02f},
                       {0.060f, 0.10f},
                       {0.085f, 0.16f},
                       {0.065f, 0.16f},
                       {0.045f, 0.08f}},
                      14);
                return;
            }
            q.Ink(kSteel, Surface::Gloss);
            for (float e : kSides)
                Pipe(q,
                     {{s * 0.00f, 0, 0},
                      {s * 0.05f, 0, e * 0.075f},
                      {s * 0.12f, 0, e * 0.07f},
                      {s * 0.15f, 0, e * 0.03f}},
                     0.024f, 7, 3);
        });
    }
    d.On(Hips, [&](Mesh& q) {
        q.Ink(kSteel, Surface::Gloss)
            .RoundBox({-0.19f, -0.08f, -0.12f}, {0.19f, 0.07f, 0.12f}, 0.05f);
    });
    d.On(Spine, [&](Mesh& q) {
        q.Ink(0x9aa4b6, Surface::Gloss).Rod({0, -0.06f, 0}, {0, 0.08f, 0}, 0.13f, 0.13f, 14);
    });
    d.On(Chest, [&](Mesh& q) {
        q.Ink(coat, Surface::Gloss)
            .RoundBox({-0.24f, -0.12f, -0.16f}, {0.24f, 0.23f, 0.17f}, 0.06f);
        q.Ink(0x3a3e4c, Surface::Gloss)
            .RoundBox({-0.14f, 0.00f, 0.15f}, {0.14f, 0.15f, 0.18f}, 0.025f);
        const Color lamps[] = {0xff6a5a, 0xffd45c, 0x7af08a};
        for (int i = 0; i < 3; ++i)
            Button(q.Ink(lamps[i], Surface::Lamp), {-0.08f + 0.08f * float(i), 0.075f, 0.178f},
                   0.026f, 0.014f, 12);
        q.Ink(trim, Surface::Gloss)
            .Rod({0, 0.05f, -0.15f}, {0, 0.05f, -0.26f}, 0.022f, 0.022f, 8); // wound up with a key
        for (float s : kSides) {
            Local key(q, Move({s * 0.075f, 0.05f, -0.28f}) * Tilt(90));
            Hoop(q, 0.060f, 0.020f, 14, 6);
        }
    });
    d.On(Head, [&](Mesh& q) {
        q.Ink(0x9aa4b6, Surface::Gloss).Rod({0, -0.08f, 0}, {0, 0.03f, 0}, 0.07f, 0.07f, 10);
        q.Ink(coat, Surface::Gloss);
        if (kind == 0 || kind == 3)
            Lathe(q,
                  {{0.17f, 0.02f},
                   {0.19f, 0.05f},
                   {0.19f, 0.19f},
                   {0.15f, 0.29f},
                   {0.07f, 0.345f},
                   {0, 0.355f}},
                  20);
        if (kind == 1) q.RoundBox({-0.21f, 0.02f, -0.16f}, {0.21f, 0.32f, 0.17f}, 0.05f);
        if (kind == 2) q.Ball({0, 0.17f, 0}, {0.22f, 0.17f, 0.19f}, 18, 12);
        // Depth of the front of each head, from which eyes, mouth and teeth are placed. The box is
        // flat, so its eyes sit at this depth; on the rounded heads the surface falls back towards
        // the sides, so the white discs go 0.012 deeper.
        const float face = kind == 1 ? 0.168f : kind == 2 ? 0.172f : 0.180f;
        for (float s : kSides) {
            Button(q.Ink(kWhite, Surface::Gloss), {s * 0.082f, 0.19f, face - 0.012f * (kind != 1)},
                   0.052f, 0.025f, 16);
            Button(q.Ink(0x2a2c38, Surface::Ink), {s * 0.078f, 0.19f, face + 0.012f}, 0.024f,
                   0.014f, 12);
            q.Ink(trim, Surface::Gloss)
                .Rod({s * 0.18f, 0.16f, 0}, {s * 0.245f, 0.16f, 0}, 0.045f, 0.035f, 10);
        }
        q.Ink(0x3a3e4c, Surface::Satin)
            .RoundBox({-0.07f, 0.075f, face - 0.02f}, {0.07f, 0.105f, face + 0.012f}, 0.012f);
        for (float x : {-0.035f, 0.f, 0.035f})
            q.Ink(kWhite, Surface::Gloss)
                .Box({x - 0.012f, 0.080f, face + 0.010f}, {x + 0.012f, 0.100f, face + 0.016f});
        q.Ink(kSteel, Surface::Gloss).Rod({0, 0.30f, 0}, {0, 0.44f, 0}, 0.012f, 0.010f, 6);
        q.Ink(0xff6a5a, Surface::Lamp).Ball({0, 0.46f, 0}, {0.032f, 0.032f, 0.032f}, 10, 6);
        if (kind == 3) {
            Local up(q, Move({0, 0.30f, 0}));
            q.Ink(kGold, Surface::Gloss);
            Lathe(q, {{0.15f, 0}, {0.17f, 0.08f}, {0.155f, 0.08f}, {0.13f, 0}}, 14);
            for (int i = 0; i < 6; ++i)
                q.Ball({0.165f * std::sin(1.047f * float(i)), 0.11f,
                        0.165f * std::cos(1.047f * float(i))},
                       {0.026f, 0.040f, 0.026f}, 7, 5);
        }
    });
    Model v = d.Done();
    // The turn by -90 about y makes this node's -z the wrist's +x. The fire point below therefore
    // lies 0.05 + 0.14 = 0.19 along the arm, 0.03 in front of the cannon's mouth at 0.16.
    v.Part("TurretHead", {0.05f, 0, 0}, "wrist_R",
           {0, -90, 0}); // fires along its back: along the arm
    v.Part("m_FirePoint", {0, 0, -0.14f}, "TurretHead");
    if (kind == 3) v.Root().by = {5, 5, 5};
    return v;
}

Model Sculpture(const Wardrobe& wardrobe, const Person& who) {
    // Nothing here assigns bones, so the figure's meshes have to bring their skin with them, and
    // the nodes must come from the same f.skeleton. The pill is fixed at 1.76 tall with radius
    // 0.28, not measured as in Done, and does not follow the person's size.
    const Figure f = BuildFigure(wardrobe, who);
    Model v;
    Doll::SkeletonNodes(v, f.skeleton);
    for (const Mesh* q : f.Meshes()) v["Mesh"].plain.Add(*q);
    v.Root().colliders.push_back({Collider::Pill, {0, 0.88f, 0}, {0}, {0.28f, 1.76f, 0}});
    return v;
}

// Drawn twice as large as it stands: then hats and face effects land where the game's tables put
// them.
Model CatButler() {
    // The ball of this head is centred on its joint, hence a head of 0.22 where the bear has 0.03.
    // The joint rests at 0.93 and the ball reaches down to 0.64. After the scaling by 0.52 the ear
    // tips, drawn at 1.325, stand at about 0.69.
    Doll d(Build{.leg = 0.15f,
                 .shin = 0.13f,
                 .foot = 0.07f,
                 .stride = 0.10f,
                 .waist = 0.07f,
                 .back = 0.10f,
                 .neck = 0.14f,
                 .head = 0.22f,
                 .shoulder = 0.15f,
                 .lift = 0.09f,
                 .arm = 0.14f,
                 .fore = 0.13f});
    Mesh& m = *d.m;
    const Color fur = 0xf4f0ea, grey = 0x9aa6ba, coat = 0x34384c;
    const float h = d.Joint(Hips).y;
    m.Ink(coat, Surface::Satin);
    d.Trunk({{h - 0.09f, 0.09f, 0.08f},
             {h - 0.04f, 0.165f, 0.135f},
             {h + 0.08f, 0.175f, 0.145f},
             {h + 0.20f, 0.165f, 0.130f},
             {h + 0.29f, 0.10f, 0.085f}});
    for (int side : {0, 1}) {
        const float s = side ? 1.f : -1.f;
        const Bone leg = Bone(LegL + side), knee = Bone(KneeL + side), ankle = Bone(AnkleL + side),
                   arm = Bone(ArmL + side), elbow = Bone(ElbowL + side),
                   wrist = Bone(WristL + side);
        m.Ink(0x4a5068, Surface::Satin);
        d.Limb({leg, knee}, d.Joint(ankle), {0.080f, 0.070f, 0.062f});
        d.On(ankle, [&](Mesh& q) {
            q.Ink(0x2a2c38, Surface::Gloss)
                .Ball({0, -0.02f, 0.035f}, {0.072f, 0.055f, 0.110f}, 12, 7);
        });
        m.Ink(coat, Surface::Satin);
        d.Limb({arm, elbow}, d.Joint(wrist), {0.060f, 0.055f, 0.055f});
        d.On(wrist, [&](Mesh& q) {
            q.Ink(kWhite, Surface::Satin)
                .Rod({s * -0.015f, 0, 0}, {s * 0.015f, 0, 0}, 0.062f, 0.062f, 12);
            q.Ball({s * 0.065f, 0, 0}, {0.062f, 0.055f, 0.060f}, 12, 8);
        });
    }
    d.On(Chest, [&](Mesh& q) { // shirt front, waistcoat buttons, bow tie, tails
        q.Ink(kWhite, Surface::Satin).Ball({0, 0.01f, 0.080f}, {0.070f, 0.125f, 0.062f}, 12, 8);
        for (int i = 0; i < 3; ++i)
            Button(q.Ink(kGold, Surface::Gloss),
                   {0, 0.035f - 0.055f * float(i), 0.138f + 0.003f * float(i)}, 0.011f, 0.008f, 8);
        q.Ink(0xd8403c, Surface::Gloss);
        for (float s : kSides) q.Ball({s * 0.046f, 0.098f, 0.128f}, {0.042f, 0.030f, 0.018f}, 9, 6);
        q.Ball({0, 0.098f, 0.136f}, {0.016f, 0.020f, 0.016f}, 7, 5);
    });
    d.On(Hips, [&](Mesh& q) {
        for (float s : kSides)
            q.Ink(coat, Surface::Satin)
                .Ball({s * 0.075f, -0.09f, -0.125f}, {0.070f, 0.150f, 0.028f}, 10, 7);
        q.Ink(grey, Surface::Satin);
        Pipe(
            q,
            {{0, 0.0f, -0.13f}, {0, 0.02f, -0.28f}, {0.03f, 0.16f, -0.38f}, {0.02f, 0.32f, -0.36f}},
            0.038f, 8, 4, 0.030f);
        q.Ink(fur, Surface::Satin).Ball({0.02f, 0.34f, -0.355f}, {0.042f, 0.052f, 0.042f}, 9, 6);
    });
    d.On(Head, [&](Mesh& q) {
        const size_t first = q.vertices.size();
        q.Ink(fur, Surface::Gloss).Ball({0, 0.0f, 0.02f}, {0.385f, 0.290f, 0.320f}, 28, 18);
        for (size_t i = first; i < q.vertices.size();
             ++i) { // a darker cap of fur, pointed over the nose
            // Stored positions are in model space; taking the joint off gives back the coordinates
            // used in this drawing.
            const Vec3 p = q.vertices[i].pos - d.Joint(Head);
            // The edge of the grey is raised in front by up to 0.12, and further by a quarter of
            // the distance from x 0.14, near the eyes. At the back it lies at y -0.04 to 0.01; at
            // z 0.3 it lies at 0.08 to 0.13 above an eye and at 0.115 to 0.165 over the nose,
            // which leaves a white point there. Colour is set by vertex, so a coarser ball would
            // blur this edge.
            q.vertices[i].color = Mixed(
                fur, grey,
                Ramp(-0.02f, 0.03f,
                     p.y - 0.12f * Ramp(0.0f, 0.3f, p.z) -
                         0.25f * std::abs(std::abs(p.x) - 0.14f) * Ramp(0, 0.2f, p.z) + 0.02f));
        }
        for (float s : kSides) {
            std::vector<Ring> ear{{{s * 0.215f, 0.18f, 0}, {0.125f, 0, 0}, {0, 0, 0.06f}},
                                  {{s * 0.245f, 0.28f, -0.005f}, {0.080f, 0, 0}, {0, 0, 0.045f}},
                                  {{s * 0.275f, 0.395f, -0.01f}, {0.008f, 0, 0}, {0, 0, 0.008f}}};
            q.Ink(grey, Surface::Gloss).Loft(ear, 10);
            // The same rings serve again for the inner ear, narrower and 0.035 further forward: at
            // the foot the pink reaches z 0.035 + 0.036 = 0.071, in front of the grey at 0.06.
            for (Ring& r : ear) r.u *= 0.62f, r.c.z += 0.035f, r.v *= 0.6f;
            q.Ink(0xffb8b8, Surface::Satin).Loft(ear, 8);
            q.Ink(0x4aa0d8, Surface::Ink)
                .Ball({s * 0.150f, 0.015f, 0.288f}, {0.062f, 0.078f, 0.034f}, 14, 9);
            q.Ink(0x22263a, Surface::Ink)
                .Ball({s * 0.146f, 0.012f, 0.306f}, {0.032f, 0.056f, 0.024f}, 10, 7);
            q.Ink(kWhite, Surface::Ink)
                .Ball({s * 0.146f - 0.018f, 0.040f, 0.322f}, {0.015f, 0.018f, 0.010f}, 6, 4);
            q.Ink(0xffb0b0, Surface::Satin)
                .Ball({s * 0.245f, -0.095f, 0.245f}, {0.050f, 0.030f, 0.024f}, 9, 5);
            q.Ink(0x8a8f9c);
            for (float y : {-0.045f, -0.085f})
                q.Rod({s * 0.21f, y - 0.01f, 0.285f},
                      {s * 0.42f, y + (y > -0.06f ? 0.02f : -0.02f), 0.235f}, 0.0045f, 0.003f, 4,
                      false);
        }
        q.Ink(fur, Surface::Gloss).Ball({0, -0.085f, 0.285f}, {0.105f, 0.070f, 0.062f}, 14, 8);
        q.Ink(0xff8a98, Surface::Gloss).Ball({0, -0.045f, 0.345f}, {0.026f, 0.018f, 0.016f}, 9, 6);
        q.Ink(0x6a4a50, Surface::Satin);
        for (float s : kSides)
            Pipe(q,
                 {{0, -0.072f, 0.348f},
                  {s * 0.030f, -0.098f, 0.342f},
                  {s * 0.062f, -0.080f, 0.330f}},
                 0.006f, 4, 3);
        { // a monocle: he is a butler
            Local glass(q, Move({0.150f, 0.012f, 0.335f}) * Tilt(90));
            Hoop(q.Ink(kGold, Surface::Gloss), 0.086f, 0.009f, 18, 5);
        }
        q.Ink(kGold, Surface::Gloss);
        Pipe(q, {{0.225f, -0.03f, 0.325f}, {0.285f, -0.16f, 0.24f}, {0.20f, -0.27f, 0.16f}}, 0.005f,
             4, 3);
    });
    Model v = d.Done();
    v.Root().by = Vec3{0.52f};
    v.Part("JetPackFire", {0}, "center").Note("jetType", "Foot"); // he flies on his feet
    for (float s : kSides) {
        // center rests at ground level, so the flames hang from the soles down to -0.21, and x
        // 0.10 equals the Build's stride. As children of JetPackFire they keep their place under
        // the body and do not follow the ankles. They start hidden.
        Node& jet = v.Part(s < 0 ? "jetL" : "jetR", {s * 0.10f, -0.01f, 0}, "JetPackFire");
        jet.plain.Ink(0xffc45c, Surface::Lamp);
        Lathe(jet.plain, {{0, -0.20f}, {0.030f, -0.12f}, {0.045f, -0.04f}, {0.030f, 0}}, 10);
        jet.hidden = true;
    }
    return v;
}

} // namespace art

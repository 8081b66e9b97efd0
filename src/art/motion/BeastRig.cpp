/*
 * Poses a four-legged animal from a clip. The constructor measures the model once: where its
 * joints rest, how thick trunk and head are, where the tail ends. Joints turns the clip's tracks
 * into matrices in the order trunk, tail, legs, because the legs hang from a trunk that must
 * already have found its height. PoseAt rewrites those matrices as angles and a shift for the
 * model's own nodes.
 */
#include "art/motion/BeastRig.h"

namespace art {

namespace {

struct Bend {
    Quat thigh, shin; // in the world
};

// Minus y runs along the bone and z leans towards the pole, so the two must not be parallel: z
// would have no length left to normalize.
Quat Frame(Vec3 along, Vec3 pole) { // of a bone that points along, in the plane of its leg
    const Vec3 y = Normalize(-along), z = Normalize(pole - y * Dot(pole, y));
    return RotationOf(Cross(y, z), y, z);
}

// Two bones that lie so at rest come from the hip to a place; the joint between them moves towards
// the pole.
Bend BendLeg(Vec3 hip, Vec3 thighAtRest, Vec3 shinAtRest, Vec3 to, Vec3 pole) {
    const float upper = Length(thighAtRest), lower = Length(shinAtRest);
    const Vec3 way = to - hip, d = Normalize(way), p = Normalize(pole - d * Dot(pole, d));
    // Keeps the triangle solvable and the joint a little bent: with bones of 0.5 and 0.4 the
    // distance stays between 0.148 and about 0.8996, so a place farther off is not reached.
    const float far =
        std::clamp(Length(way), std::abs(upper - lower) + 0.12f * lower, (upper + lower) * 0.9995f);
    const float cosine =
        std::clamp((upper * upper + far * far - lower * lower) / (2 * upper * far), -1.f, 1.f);
    const Vec3 thigh = d * cosine + p * std::sqrt(1 - cosine * cosine),
               shin = d * far - thigh * upper;
    return {Frame(thigh, pole) * Inverse(Frame(thighAtRest, pole)),
            Frame(shin, pole) * Inverse(Frame(shinAtRest, pole))};
}

// Tries to do with as little as possible, 0 to 1: `slack` carries it out and says how much room
// that leaves.
template <class F> void Least(F slack) {
    float best = 0, most = slack(0.f);
    // Stops at the first step with room; if none has any, the one that came closest is kept.
    for (float t = 0.05f; t < 1.01f && most < 0; t += 0.05f) {
        const float room = slack(t);
        if (room > most) best = t, most = room;
    }
    // The step before best had no room, so the limit lies between them; eight halvings narrow 0.05
    // to about 0.0002.
    float no = best - 0.05f, yes = best;
    for (int i = 0; i < 8 && best > 0 && most >= 0; ++i)
        (slack((no + yes) / 2) >= 0 ? yes : no) = (no + yes) / 2;
    // The last trial may have been a refused one, and slack leaves its effects behind, so the
    // chosen value is carried out once more.
    slack(yes);
}

} // namespace

BeastRig::BeastRig(const Model& beast) : bones_(beast.bones), nodes_(beast.nodes.size()) {
    const std::vector<Mat4> world = beast.World();
    for (size_t b = 0; b < BeastBones; ++b) rest_[b] = world[size_t(bones_[b])][3].Xyz();
    // The length of the x axis of the node above the rump, which therefore has to have a parent.
    unit_ = Length(world[size_t(beast.nodes[size_t(bones_[Rump])].parent)][0].Xyz());
    for (const Vertex& v : beast.nodes[size_t(beast.skinned)].plain.vertices) {
        // The second bone wins once its weight passes 127. The index is compared with BeastBone
        // values, so the skin has to number its bones in that order.
        const size_t bone = v.skin.bone[v.skin.weight[1] > 127];
        if (bone == Back || bone == Breast) girth_ = std::max(girth_, std::abs(v.pos.x));
        if (bone == Skull) head_ = std::max(head_, v.pos.z - rest_[Skull].z);
        if (bone == Tail2 && (tailTip_ == Vec3{0} ||
                              Distance(v.pos, rest_[Tail1]) > Distance(tailTip_, rest_[Tail1])))
            tailTip_ = v.pos;
    }
    head_ *= 0.6f;  // without the muzzle
    tailTip_.x = 0; // the tip has a left and a right side, as far away as each other
    tailTip_ = Blend(rest_[Tail2], tailTip_, 0.5f); // hair may touch the ground
}

std::array<Mat4, BeastBones> BeastRig::Joints(const Clip& c, float t) const {
    t = c.loop ? t - std::floor(t) : std::clamp(t, 0.f, 1.f);
    const float H = Hip();
    std::array<Quat, BeastBones> turn;
    const Vec3 back = c.Value(Torso, t) * 0.5f;
    // A whole number of breaths, at least one, so that a loop closes: 8 seconds give round(3.08) =
    // 3.
    const float breath =
        c.still ? 0 : std::sin(2 * kPi * std::max(1.f, std::round(c.seconds / 2.6f)) * t);
    turn[Rump] = Turned(c.Value(Hips, t));
    turn[Back] = Turned(c.Value(Spine, t) + back);
    turn[Breast] = Turned(c.Value(Chest, t) + back + Vec3{-0.8f * breath, 0, 0});
    turn[Tail1] = Turned(c.Value(Tail, t));
    turn[Tail2] = Turned(c.Value(TailEnd, t));
    if (c.Has(Look)) { // seen from the ground, however the body is turned
        const Quat want =
            Inverse(turn[Rump] * turn[Back] * turn[Breast]) * Turned(c.Value(Look, t));
        // Goes 0.55 of the way from no turn to the wanted one; the skull takes what is left, so
        // both together give the wanted turn before neck and head are added.
        turn[Throat] = Normalize(Quat{want.Xyz() * 0.55f, 1 + (want.w - 1) * 0.55f});
        turn[Skull] = Inverse(turn[Throat]) * want;
    }
    turn[Throat] = turn[Throat] * Turned(c.Value(Neck, t));
    turn[Skull] = turn[Skull] * Turned(c.Value(Head, t));

    Vec3 root = rest_[Rump] + c.Value(At, t) * H;
    std::array<Mat4, BeastBones> m;
    // Reads the parent's matrix, so parents have to come first, as the order of BeastBone sees to.
    auto joint = [&](int i) {
        const int parent = kBeastParent[i];
        const Mat4 own{turn[size_t(i)]};
        m[size_t(i)] =
            parent < 0 ? Move(root) * own
                       : m[size_t(parent)] * Move(rest_[size_t(i)] - rest_[size_t(parent)]) * own;
    };
    auto trunk = [&] {
        for (int i = Rump; i <= Tail2; ++i) joint(i);
    };
    trunk();
    if (c.rest) { // the belly, or the rump, lies on the ground, and the forelegs reach it
        const Vec3 shoulder = rest_[FrontL] - rest_[Breast];
        const float leg = (rest_[FrontL].y - rest_[FrontFootL].y) * 0.985f;
        const Quat pitch = turn[Rump];
        // Each trial flattens the rump's pitch by `down`, then sets the body with its lowest point
        // at the height the At track asks for. The room is how far the foreleg's length exceeds
        // the shoulder's height.
        Least([&](float down) {
            turn[Rump] = Normalize(Quat{pitch.Xyz() * (1 - down), pitch.w});
            root.y = rest_[Rump].y;
            trunk();
            float low = Apply(m[Skull], {0, 0, head_ * 0.5f}).y - head_ * 0.7f;
            for (int i : {Rump, Back, Breast})
                low = std::min(low, m[size_t(i)][3].y - girth_ * 0.98f);
            root.y += c.Value(At, t).y * H - low;
            trunk();
            return leg - (Apply(m[Breast], shoulder).y - rest_[FrontFootL].y);
        });
    }
    if (!c.free) // nor does the tail go into it
        Least([&](float up) {
            turn[Tail1] = Turned(c.Value(Tail, t) + Vec3{up * 120, 0, 0});
            joint(Tail1), joint(Tail2);
            return std::min(m[Tail2][3].y, Apply(m[Tail2], tailTip_ - rest_[Tail2]).y) - 0.03f * H;
        });
    for (int leg = 0; leg < 4; ++leg) {
        const bool fore = leg < 2, right = leg % 2;
        const int up = FrontL + leg, shin = FrontShinL + leg, foot = FrontFootL + leg;
        const int upTrack = (fore ? ArmL : LegL) + right,
                  shinTrack = (fore ? ElbowL : KneeL) + right,
                  footTrack = (fore ? WristL : AnkleL) + right;
        // Keys for the upper bone or the shin switch the whole leg to plain angles; wrist or ankle
        // keys alone do not, and are then not read.
        if (c.Has(upTrack) || c.Has(shinTrack)) {
            turn[size_t(up)] = Turned(c.Value(upTrack, t));
            turn[size_t(shin)] = Turned(c.Value(shinTrack, t));
            turn[size_t(foot)] = Turned(c.Value(footTrack, t));
        } else { // the foot has its place on the ground
            const Steps& g = fore ? c.paw : c.step;
            Step s{{0}, {0}, true};
            if (g.on) s = StepOf(g, t, right), s.at.x = 0;
            s.at += c.Value((fore ? HandL : FootL) + right, t);
            s.turn += fore ? Vec3{0} : c.Value(SoleL + right, t);
            const int above = kBeastParent[up];
            const Mat4& body = m[size_t(above)];
            const Vec3 hip = Apply(body, rest_[size_t(up)] - rest_[size_t(above)]),
                       to = rest_[size_t(foot)] + s.at * H;
            const Vec3 pole = fore && !g.on ? Vec3{0, 0.2f, -1} : Vec3{0, 0.5f, 1};
            const Bend q = BendLeg(hip, rest_[size_t(shin)] - rest_[size_t(up)],
                                   rest_[size_t(foot)] - rest_[size_t(shin)], to, pole);
            // The bend is given in the world, so each turn is taken relative to the bone above;
            // the foot undoes the shin's and keeps its angle to the ground.
            turn[size_t(up)] = Inverse(RotationOf(body)) * q.thigh;
            turn[size_t(shin)] = Inverse(q.thigh) * q.shin;
            turn[size_t(foot)] = Inverse(q.shin) * Turned({s.turn.x, s.turn.y, 0});
        }
        for (int i : {up, shin, foot}) joint(i);
    }
    return m;
}

Model::Pose BeastRig::PoseAt(const Clip& clip, float t) const {
    const std::array<Mat4, BeastBones> m = Joints(clip, t);
    Model::Pose p(nodes_);
    for (size_t b = 0; b < BeastBones; ++b) {
        const Quat above = kBeastParent[b] < 0 ? Quat{} : RotationOf(m[size_t(kBeastParent[b])]);
        p.turn[size_t(bones_[b])] = AnglesOf(Inverse(above) * RotationOf(m[b]));
    }
    // The shift was found in the model's space, but the node counts in its parent's units.
    p.at[size_t(bones_[Rump])] = (m[Rump][3].Xyz() - rest_[Rump]) / unit_;
    return p;
}

} // namespace art

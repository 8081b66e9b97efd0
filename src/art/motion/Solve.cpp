// From keys to poses: steps, legs that reach the ground, arms that reach their targets.
#include "art/motion/Clip.h"
#include "art/motion/Limbs.h"

#include <algorithm>

namespace art {

namespace {

const Skeleton kAdult = AdultSkeleton();
// The bends are worked out from these lengths, but BonesOf places the bones by kAdult. The two
// have to agree, or hands and feet miss their targets.
constexpr float kThigh = 0.42f, kShin = 0.40f, kUpperArm = 0.26f, kForeArm = 0.24f, kPalm = 0.07f,
                kSole = 0.08f;

// q and -q are the same turn, so b is first flipped to the side of a; otherwise the mixture would
// take the long way round.
Quat Mix(Quat a, Quat b, float t) {
    if (Dot(a, b) < 0) b = -b;
    return Normalize(a * (1 - t) + b * t);
}

// A smooth curve through the keys that never shoots past them: hills and holds are flat.
// Angles that end a cycle whole turns away from where they began go on turning.
Vec3 Sample(const Curve& k, float t, bool loop, bool angles = false) {
    const int n = int(k.size());
    Vec3 turns{0};
    // Keys that go from 0 to 350 degrees round to one whole turn, so each cycle adds 360. With a
    // last key of 100 it is 0, and the curve swings back.
    if (loop && angles)
        for (size_t x = 0; x < 3; ++x)
            turns[x] = 360 * std::round((k.back().v[x] - k.front().v[x]) / 360);
    // There has to be at least one key. A single one must leave here, as the lookup below wraps by
    // one cycle only and would still be out of range.
    if (n == 1) return k[0].v;
    if (!loop) {
        if (t <= k.front().t) return k.front().v;
        if (t >= k.back().t) return k.back().v;
    }
    // The last key at or before t, or -1 ahead of the first key of a loop: with keys at 0.1 and
    // 0.6 and t = 0.05, b is the last key moved to -0.4, c the first one, and u is 0.9.
    int i =
        int(std::upper_bound(k.begin(), k.end(), t, [](float a, const Key& b) { return a < b.t; }) -
            k.begin()) -
        1;
    // A key of the next cycle comes with its time moved by 1 and its angles by the whole turns.
    // Without a loop the end keys repeat, which makes the slope there 0, so the curve starts and
    // stops flat.
    auto at = [&](int j) -> Key {
        if (!loop) return k[size_t(std::clamp(j, 0, n - 1))];
        int turn = j < 0 ? -1 : j >= n ? 1 : 0;
        Key q = k[size_t(j - turn * n)];
        q.t += float(turn);
        q.v += turns * float(turn);
        return q;
    };
    const Key a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    const float span = std::max(c.t - b.t, 1e-4f), u = (t - b.t) / span, u2 = u * u, u3 = u2 * u;
    Vec3 out;
    for (size_t x = 0; x < 3; ++x) {
        auto slope = [&](const Key& p, const Key& q, const Key& r) {
            const float before = (q.v[x] - p.v[x]) / std::max(q.t - p.t, 1e-4f),
                        after = (r.v[x] - q.v[x]) / std::max(r.t - q.t, 1e-4f);
            if (before * after <= 0) return 0.f;
            // Three times the smaller neighbouring slope is the known bound that keeps a cubic
            // between its two keys. With evenly spaced keys and slopes of 1 and 10 the mean is 5.5
            // and gets cut to 3.
            const float mean = (r.v[x] - p.v[x]) / std::max(r.t - p.t, 1e-4f),
                        most = 3 * std::min(std::abs(before), std::abs(after));
            return std::clamp(mean, -most, most);
        };
        out[x] = b.v[x] * (2 * u3 - 3 * u2 + 1) + slope(a, b, c) * span * (u3 - 2 * u2 + u) +
                 c.v[x] * (3 * u2 - 2 * u3) + slope(b, c, d) * span * (u3 - u2);
    }
    return out;
}

// How a hand stands to its forearm: turned about it, then bent.
struct Grip {
    float twist = 0; // 0: thumb up, 90: palm down, -90: palm up
    Quat bend;
    // While this is false, GripAt and Arm still have to work the grip out.
    bool known = false;
    float out = 0; // the elbow moves, so that the forearm need not turn further than it can
};
Grip GripOf(Quat q) {
    // The turn about x alone follows from x and w and may come out as up to 360 degrees either
    // way; the next line makes -160 of 200.
    Grip g{2 * std::atan2(q.x, q.w) * 180 / kPi, {}, true};
    if (std::abs(g.twist) > 180) g.twist -= std::copysign(360.f, g.twist);
    g.bend = About({1, 0, 0}, -g.twist) * q;
    // The absolute value lets q and -q count alike. A bend of 120 degrees is cut to 80 / 120 of
    // its way.
    const float bent = 2 * std::acos(std::clamp(std::abs(g.bend.w), 0.f, 1.f)) * 180 / kPi;
    g.bend = Mix(Quat{}, g.bend,
                 std::min(1.f, 80 / std::max(bent, 1.f))); // a wrist bends 80 degrees and no more
    return g;
}
using Grips = std::array<std::vector<Grip>, 2>; // at the keys of both hands

} // namespace

// u is the share of the cycle since this foot came down, the left one being phase later than the
// right. It stands for the first duty of the cycle and swings for the rest, so duty has to be
// above 0.
Step StepOf(const Steps& g, float t, bool right) {
    float u = t - g.first - (right ? 0 : g.phase);
    u -= std::floor(u);
    Step s{{0}, {0, right ? g.out : -g.out, 0}, u < g.duty};
    float way, pitch, lift = 0;
    if (s.down) {
        u /= g.duty;
        // The standing foot goes back by one len at an even pace. Clip::Speed uses the same len
        // and duty, so a body moved at that speed has feet that do not slide.
        way = 0.5f - u;
        // Raised toes come down within the first 15 percent, the foot lies flat until half of its
        // stand, then the heel rises: at u = 0.75 it has 0.5 to the power of 1.7, about 0.31, of
        // push.
        pitch = u < 0.15f ? -g.strike * (1 - Ramp(0, 0.15f, u))
                          : g.push * std::pow(std::max(0.f, (u - 0.5f) / 0.5f), 1.7f);
    } else {
        u = (u - g.duty) / (1 - g.duty);
        // Half the pace of the stand, counted per swing: a duty of 0.6 gives -0.5 * 0.4 / 0.6,
        // about -0.33.
        const float slope = -0.5f * (1 - g.duty) / g.duty, u2 = u * u,
                    u3 = u2 * u; // leaves and lands moving back a little
        way = -0.5f * (2 * u3 - 3 * u2 + 1) + slope * (u3 - 2 * u2 + u) + 0.5f * (3 * u2 - 2 * u3) +
              slope * (u3 - u2);
        pitch = Blend(g.push, -g.strike, Ramp(0.12f, 0.92f, u));
        lift = g.lift * (u < g.peak ? Ramp(0, g.peak, u) : Ramp(1, g.peak, u));
    }
    const float side = right ? 1.f : -1.f;
    s.at = {side * g.wide + std::sin(Rad(g.dir)) * way * g.len, lift,
            g.z + std::cos(Rad(g.dir)) * way * g.len};
    s.turn.x = pitch;
    return s;
}

// The curves of a track add up, and a track without any gives zero. Tracks below At and both soles
// hold angles, which may go on turning from cycle to cycle.
Vec3 Clip::Value(int t, float moment) const {
    Vec3 v{0};
    for (const Curve& k : track[size_t(t)])
        v += Sample(k, moment, loop, t < int(At) || t == SoleL || t == SoleR);
    return v;
}

namespace {

// A raised heel leaves the toes where they are, raised toes the heel.
Vec3 AnkleOf(Vec3 sole, Vec3 turn) {
    // The pivot jumps with the sign of the pitch, but the ankle does not: at a pitch of 0 either
    // pivot cancels out.
    const Vec3 pivot{0, 0, turn.x > 0 ? 0.145f : -0.07f};
    return sole + Turned({0, turn.y, 0}) *
                      (pivot + Turned({turn.x, 0, turn.z}) * (Vec3{0, kSole, 0} - pivot));
}

struct Touch { // where bodies meet the floor
    Bone bone;
    Vec3 at;
    float radius;
};
constexpr Touch kSkull{Head, {0, 0.10f, 0}, 0.172f};
constexpr Touch kTouches[] = {{Hips, {0.07f, -0.04f, -0.03f}, 0.095f},
                              {Hips, {-0.07f, -0.04f, -0.03f}, 0.095f},
                              {Hips, {0, 0, 0.03f}, 0.085f},
                              {Spine, {0, 0.05f, 0.01f}, 0.095f},
                              {Chest, {0.05f, 0.08f, 0}, 0.09f},
                              {Chest, {-0.05f, 0.08f, 0}, 0.09f},
                              kSkull,
                              {KneeL, {0, 0, 0}, 0.06f},
                              {KneeR, {0, 0, 0}, 0.06f},
                              {KneeL, {0, -0.2f, 0}, 0.05f},
                              {KneeR, {0, -0.2f, 0}, 0.05f},
                              {AnkleL, {0, -0.055f, -0.05f}, 0.025f},
                              {AnkleR, {0, -0.055f, -0.05f}, 0.025f},
                              {AnkleL, {0, -0.06f, 0.13f}, 0.02f},
                              {AnkleR, {0, -0.06f, 0.13f}, 0.02f},
                              {ArmL, {0, 0, 0}, 0.052f},
                              {ArmR, {0, 0, 0}, 0.052f},
                              {ElbowL, {0, 0, 0}, 0.042f},
                              {ElbowR, {0, 0, 0}, 0.042f},
                              {WristL, {-0.05f, 0, 0}, 0.022f},
                              {WristR, {0.05f, 0, 0}, 0.022f},
                              {WristL, {-0.12f, -0.01f, 0}, 0.012f},
                              {WristR, {0.12f, -0.01f, 0}, 0.012f}};

// Turns an elbow or knee about the line through its limb's ends until it is clear of the floor.
Vec3 AboveFloor(Vec3 pole, Vec3 to, float y, float out, float least) {
    // Tries 0, 6, -6, 12, -12 and so on, so the smallest turn that clears wins; if none does, the
    // pole stays as it was. The joint can go round a circle whose middle is at height y and whose
    // radius is out, which takes a pole of length 1.
    for (float turn = 0; turn <= 180; turn += 6)
        for (float way : {turn, -turn})
            if (const Vec3 p = About(to, way) * pole; y + p.y * out >= least) return p;
    return pole;
}

// Makes the pose of one moment. Run first sets the turns as keyed, then legs, head and arms
// replace theirs to meet their targets. These steps write to p_ but read places from m_, which
// lags behind until Update is called.
class Solver {
public:
    Solver(const Clip& c, float t, float head, Grips& grips, bool exact = false)
        : c_(c), t_(t), headSize_(head), grips_(grips), exact_(exact) {}
    Pose Run();

private:
    const Clip& c_;
    const float t_, headSize_;
    // Shared by the solvers of all moments in Frames, so that a key's grip is worked out once.
    Grips& grips_;
    const bool exact_; // hands turned as written, not on the way to the next key
    Grip now_[2];
    Pose p_;
    Matrices m_;

    bool Has(int track) const { return c_.Has(track); }
    Vec3 Value(int track) const { return c_.Value(track, t_); }
    void Update() { m_ = BonesOf(kAdult, p_); }
    bool FreeLegs() const { return Has(LegL) || Has(LegR) || Has(KneeL) || Has(KneeR); }
    void Legs();
    void Leg(bool right, Vec3 sole, Vec3 turn);
    void RaiseHead();
    void TurnHead();
    void Arm(bool right);
    Vec3 BesideCrown(bool right, Vec3 palm) const;
    Quat BendArm(bool right, Vec3 to, float fore, float out = 0);
    Quat Aim(bool right, size_t key) const;
    Grip GripAt(bool right, size_t key);
    float Lowest(bool arms) const;
};

// Needs an Update after the last change of the pose. Without arms, the bones from ElbowL on in the
// order of Bone are passed over.
float Solver::Lowest(bool arms) const {
    float y = 1e9f;
    for (const Touch& q : kTouches) {
        const float size = q.bone == Head ? headSize_ : 1;
        if (c_.pillow && q.bone == Head) continue;
        if (arms || q.bone < ElbowL)
            y = std::min(y, Apply(m_[q.bone], q.at * size).y - q.radius * size);
    }
    return y;
}

void Solver::Leg(bool right, Vec3 sole, Vec3 turn) {
    const Bone hip = right ? LegR : LegL, knee = right ? KneeR : KneeL,
               ankle = right ? AnkleR : AnkleL;
    const Quat hips = RotationOf(m_[Hips]), foot = Turned(turn);
    const Vec3 from = Apply(m_[Hips], kAdult.rest[hip] - kAdult.rest[Hips]),
               way = AnkleOf(sole, turn) - from;
    // Staying just short of the full 0.82 keeps the knee bent a little, so that it still has a
    // side to go to. A foot further away is not reached.
    const float far = std::clamp(Length(way), 0.12f, kThigh + kShin - 0.0008f);
    const Vec3 to = Normalize(way);
    Vec3 pole = hips * Vec3{0, 0.5f, 0.6f} +
                Turned({0, turn.y, 0}) * Vec3{0, 0, 0.4f}; // knees point forwards, or up
    pole = Upright(pole, to);
    if (int out = right ? KneeOutR : KneeOutL; Has(out))
        pole = About(to, Value(out).x * (right ? -1.f : 1.f)) * pole;
    const float cosine = CosineAtTop(far, kThigh, kShin);
    const float sine = std::sqrt(1 - cosine * cosine);
    if (!c_.free)
        pole = AboveFloor(pole, to, from.y + to.y * cosine * kThigh, sine * kThigh, 0.06f);
    const LimbBend leg = BendLeg(to * far, pole, kThigh, kShin);
    p_.turn[hip] = Inverse(hips) * leg.upper;
    p_.turn[knee] = leg.lower;
    // Taking the leg's turn out again lets the sole keep the turn that was asked for, however hip
    // and knee bend.
    p_.turn[ankle] = Inverse(leg.upper * leg.lower) * foot;
}

void Solver::Legs() {
    if (FreeLegs()) {
        if (c_.free) return;
        Update();
        // A resting body is set down on its lowest ball. The forearms count only while no hand has
        // a target, because Arm has not bent them yet.
        if (c_.rest)
            p_.hips.y -= Lowest(!Has(HandL) && !Has(HandR));
        else {
            float low = 1e9f;
            for (Bone a : {AnkleL, AnkleR})
                for (float z : {-0.07f, 0.15f}) low = std::min(low, Apply(m_[a], {0, -kSole, z}).y);
            p_.hips.y -= low;
        }
        // Run left this height out, so that it counts from the ground just found.
        if (Has(At)) p_.hips.y += Value(At).y;
        if (c_.pillow) RaiseHead();
        return;
    }
    Step foot[2];
    for (int side : {0, 1}) {
        const bool right = side;
        if (c_.step.on)
            foot[side] = StepOf(c_.step, t_, right);
        else
            foot[side] = {{right ? 0.095f : -0.095f, 0, 0}, {0, right ? 7.f : -7.f, 0}, true};
        // Keyed feet replace the plain stance but are added to a step. The left and right tracks
        // have to be neighbours in the enum, here and for the soles.
        if (int f = FootL + side; Has(f))
            foot[side].at = Value(f) + (c_.step.on ? foot[side].at : Vec3{0});
        if (int s = SoleL + side; Has(s))
            foot[side].turn = Value(s) + (c_.step.on ? foot[side].turn : Vec3{0});
    }
    // hips come down as far as the feet ask for
    Update();
    // Becomes how far the hips can rise before a leg is too short. With a leg of 0.816 and an
    // ankle at height 0.08 and 0.3 aside, the joint may be at 0.08 + 0.759 = 0.839; if it is at
    // 0.9, high is -0.061.
    float high = 1e9f;
    for (int side : {0, 1}) {
        const Vec3 joint = Apply(m_[Hips], kAdult.rest[LegL + side] - kAdult.rest[Hips]),
                   ankle = AnkleOf(foot[side].at, foot[side].turn);
        const float flat = std::hypot(joint.x - ankle.x, joint.z - ankle.z),
                    leg = kThigh + kShin - 0.004f;
        high = std::min(high,
                        ankle.y + std::sqrt(std::max(leg * leg - flat * flat, 0.0001f)) - joint.y);
    }
    constexpr float soft = 0.018f; // no jerk when a leg gets straight
    // Between 0.018 and -0.018 a parabola leads from no change to the full drop without a kink: at
    // high = 0 the hips sink by 0.0045, at -0.018 by 0.018.
    if (!c_.free)
        p_.hips.y += high > soft    ? 0
                     : high < -soft ? high
                                    : -(soft - high) * (soft - high) / (4 * soft);
    Update();
    for (int side : {0, 1}) Leg(side, foot[side].at, foot[side].turn);
}

// The neck bends until the head lies as high as the body.
void Solver::RaiseHead() {
    Update();
    const Vec3 neck = Apply(m_[Neck], {}), way = Apply(m_[Head], kSkull.at * headSize_) - neck;
    // The skull's ball rests on the floor when its middle is one radius up; high is that height as
    // seen from the neck.
    const float far = Length(way), high = kSkull.radius * headSize_ - neck.y;
    if (way.y >= high) return;
    // With far = 0.2, raising the head from 0 to 0.1 takes 30 degrees. A height out of reach
    // counts as straight up.
    const auto slope = [&](float up) { return std::asin(std::min(up / far, 1.f)) * 180 / kPi; };
    const Quat chest = RotationOf(m_[Chest]),
               up = About(Normalize(Cross(way, {0, 1, 0})), slope(high) - slope(way.y));
    // The turn is meant in the room but kept in the chest's frame, so it is carried over.
    p_.turn[Neck] = Inverse(chest) * up * chest * p_.turn[Neck];
}

void Solver::TurnHead() {
    if (!Has(Look)) return;
    Update();
    // Look counts in the room, or from the chest in clips of the upper body. It replaces what neck
    // and head had from their own keys.
    const Quat chest = c_.upper ? Quat{} : RotationOf(m_[Chest]);
    Quat turn = Inverse(chest) * Turned(Value(Look));
    if (c_.upper) turn = Turned(Value(Look));
    // With w below 0, a turn of 30 degrees would be measured as 330 and cut down.
    if (turn.w < 0) turn = -turn;
    const float angle = 2 * std::acos(std::clamp(turn.w, -1.f, 1.f)) * 180 / kPi, most = 80;
    if (angle > most) turn = Mix(Quat{}, turn, most / angle);
    // The neck takes two fifths and the head the rest, so together they make the whole turn.
    p_.turn[Neck] = Mix(Quat{}, turn, 0.4f);
    p_.turn[Head] = Inverse(p_.turn[Neck]) * turn;
}

// Two bones to a point; returns how the forearm then lies.
Quat Solver::BendArm(bool right, Vec3 target, float fore, float more) {
    const float side = right ? 1.f : -1.f;
    const Bone shoulder = right ? ShoulderR : ShoulderL;
    // Only chest and shoulder are read from m_, not the arm itself, so Arm can call this
    // repeatedly without an Update between.
    const Quat chest = RotationOf(m_[Chest]);
    const Vec3 from = Apply(m_[shoulder], {side * 0.12f, 0, 0}), way = target - from,
               to = Normalize(way);
    const float far = std::clamp(Length(way), 0.13f, kUpperArm + fore - 0.0015f);
    Vec3 pole = chest * ElbowWay(Inverse(chest) * to, right);
    pole = About(to, (Value(right ? ElbowOutR : ElbowOutL).x + more) * side) * pole;
    const float cosine = CosineAtTop(far, kUpperArm, fore);
    const float sine = std::sqrt(1 - cosine * cosine);
    if (!c_.upper && !c_.free)
        pole = AboveFloor(pole, to, from.y + to.y * cosine * kUpperArm, sine * kUpperArm,
                          c_.rest ? 0.03f : 0.045f);
    const LimbBend arm = art::BendArm(to * far, pole, kUpperArm, fore, right);
    p_.turn[right ? ArmR : ArmL] = Inverse(RotationOf(m_[shoulder])) * arm.upper;
    p_.turn[right ? ElbowR : ElbowL] = arm.lower;
    return arm.upper * arm.lower;
}

// The hand's x runs along the fingers on the right and against them on the left, its y out of the
// back of the hand. The palm is read at the index of the finger key, so both tracks need matching
// keys.
Quat Solver::Aim(bool right, size_t key) const {
    const Vec3 x = Normalize(c_.track[right ? FingersR : FingersL].back()[key].v) *
                   (right ? 1.f : -1.f),
               y = Upright(-c_.track[right ? PalmR : PalmL].back()[key].v, x);
    return RotationOf(x, y, Cross(x, y));
}

Grip Solver::GripAt(bool right, size_t key) {
    std::vector<Grip>& known = grips_[right];
    const Curve& keys = c_.track[right ? FingersR : FingersL].back();
    known.resize(keys.size());
    // The whole body is solved at the key's moment to learn how the hand then stands to its
    // forearm. That solver is exact, which makes its u 0 or 1, so it does not come here again.
    if (!known[key].known) {
        Solver s(c_, keys[key].t, headSize_, grips_, true);
        s.Run();
        known[key] = s.now_[right];
    }
    return known[key];
}

// Where a hand is over the head, big heads are in its way, or short arms do not get there.
Vec3 Solver::BesideCrown(bool right, Vec3 palm) const {
    constexpr Vec3 kMiddle{0, 0.14f, 0};
    constexpr float kRadius = 0.175f, kReach = kUpperArm + kForeArm + kPalm;
    const Vec3 crown = Apply(m_[Head], kMiddle * headSize_),
               from = Apply(m_[right ? ShoulderR : ShoulderL], {right ? 0.12f : -0.12f, 0, 0});
    // Reach and head can pull against each other, so they take turns. After six rounds the push
    // away from the head has the last word.
    for (int i = 0; i < 6; ++i) {
        if (const Vec3 way = palm - from; Length(way) > kReach)
            palm = from + Normalize(way) * kReach;
        const Vec3 off = palm - crown;
        if (Length(off) >= kRadius * headSize_) break;
        palm = crown + Normalize(off) * (kRadius * headSize_);
    }
    return palm;
}

void Solver::Arm(bool right) {
    const int hand = right ? HandR : HandL;
    const bool walks = !Has(hand);
    if (walks && !c_.paw.on) return;
    const float side = right ? 1.f : -1.f;
    const Bone elbow = right ? ElbowR : ElbowL, wrist = right ? WristR : WristL;
    Update();
    Frame f = c_.frame[size_t(hand)];
    if (f == Frame::Own) f = c_.upper ? Frame::Chest : Frame::Body;
    Mat4 frame; // of the target
    if (f == Frame::Chest) frame = m_[Chest];
    if (f == Frame::Head) frame = m_[Head];
    if (f == Frame::Hips) frame = m_[Hips];
    // The target starts from the other palm but keeps the axes of chest or room, so it does not
    // swing round when that hand turns.
    if (f == Frame::Hand)
        frame = Move(Apply(m_[right ? WristL : WristR], {-side * kPalm, 0, 0})) *
                (c_.upper ? Mat4{RotationOf(m_[Chest])} : Mat4{});
    Vec3 palm = Apply(frame, Value(hand) * (f == Frame::Head ? headSize_ : 1.f));
    if (f != Frame::Head && f != Frame::Hand) palm = BesideCrown(right, palm);
    const Vec3 middle{side * kPalm, 0, 0};

    // The wrist's keyed turn has to be read now: it goes on top of the aimed one, and the wrist is
    // overwritten at the end.
    Quat turn, own = p_.turn[wrist];
    Grip grip;
    if (walks) { // hands that walk, fingers forwards
        const Step s = StepOf(c_.paw, t_, right);
        turn = Turned(s.turn) * RotationOf({0, 0, side}, {0, 1, 0}, {-side, 0, 0});
        palm = s.at + Vec3{0, 0.03f + 0.07f * std::abs(std::sin(Rad(s.turn.x))), 0};
    } else if (const auto& aims = c_.track[right ? FingersR : FingersL];
               aims.empty()) { // as the forearm comes
        // Forearm and palm act as one bone of 0.31 here, and the wrist keeps its keyed turn.
        BendArm(right, palm, kForeArm + kPalm);
        return;
    } else {
        const Curve& keys = aims.back();
        const size_t n = keys.size();
        size_t i = size_t(std::upper_bound(keys.begin(), keys.end(), t_,
                                           [](float a, const Key& b) { return a < b.t; }) -
                          keys.begin());
        const bool ends = !c_.loop && (i == 0 || i == n);
        // The keys on both sides of t, wrapped in a loop: with keys at 0.2 and 0.7 and t = 0.9, a
        // is the second, b the first, and the way runs from 0.7 to 1.2. Outside the keys of a clip
        // without loop both are the same one.
        const size_t a = i ? i - 1 : c_.loop ? n - 1 : 0, b = ends ? a : i % n;
        const float start = keys[a].t - (i ? 0.f : 1.f), stop = keys[b].t + (i == n ? 1.f : 0.f);
        const Quat base = RotationOf(frame), from = base * Aim(right, a), to = base * Aim(right, b);
        const float u =
            ends || exact_ ? (!ends && t_ > stop - 1e-5f ? 1.f : 0.f) : Ramp(start, stop, t_);
        turn = Mix(from, to, u);
        if (u > 0 && u < 1 &&
            std::abs(Dot(from, to)) <
                0.9999f) { // on the way, the forearm and the wrist turn, each a little
            const Grip g0 = GripAt(right, a), g1 = GripAt(right, b);
            grip = {Blend(g0.twist, g1.twist, u), Mix(g0.bend, g1.bend, u), true,
                    Blend(g0.out, g1.out, u)};
            // The forearm depends on where the wrist is, that on the hand's turn, and this again
            // on the forearm, so each round starts from the result of the last.
            for (int k = 0; k < 4; ++k)
                turn = BendArm(right, palm - turn * middle, kForeArm, grip.out) *
                       About({1, 0, 0}, grip.twist) * grip.bend;
        } else
            turn = turn * own;
    }
    // The first round finds the twist with the elbow as keyed; what exceeds 88 degrees moves the
    // elbow in the second. A twist of 120 is 32 too much and gives 28.8.
    if (!grip.known)
        for (float out = 0, k = 0; k < 2; ++k) {
            grip = GripOf(Inverse(BendArm(right, palm - turn * middle, kForeArm, out)) * turn);
            grip.out = out;
            out =
                std::clamp(0.9f * (grip.twist - std::clamp(grip.twist, -88.f, 88.f)), -60.f, 60.f);
        }
    now_[right] = grip;
    // BendArm sets the elbow anew on each call, so this has to follow the last one.
    p_.turn[elbow] =
        p_.turn[elbow] * About({1, 0, 0}, grip.twist / 2); // half of the twist shows at the elbow
    p_.turn[wrist] = About({1, 0, 0}, grip.twist / 2) * grip.bend;
}

Pose Solver::Run() {
    // Whole breaths let a loop close: 10 seconds have 10 / 3.4, rounded to 3.
    const float breaths = std::max(1.f, std::round(c_.seconds / 3.4f)),
                breath = c_.loop && !c_.still && !c_.swap && c_.seconds > 1.2f
                             ? std::sin(2 * kPi * breaths * t_)
                             : 0;
    const Vec3 back = Value(Torso) * 0.5f;
    for (int b = 0; b < BoneCount; ++b) {
        Vec3 v = Value(b);
        if (b == Spine || b == Chest) v += back;
        if (b == Chest) v.x -= 1.1f * breath;
        if (b == Neck) v.x += 0.7f * breath;
        if (b == ShoulderL || b == ShoulderR) v.z += (b == ShoulderR ? 0.9f : -0.9f) * breath;
        p_.turn[size_t(b)] = Turned(v);
    }
    // Multiplied on the right, spin.z turns the body about its own long axis; on the left, spin.x
    // tips it over in the room. Feet and hands are solved afterwards and still go to their
    // targets.
    if (c_.spin.z != 0) p_.turn[Hips] = p_.turn[Hips] * About({0, 1, 0}, 360 * c_.spin.z * t_);
    if (c_.spin.x != 0) p_.turn[Hips] = About({1, 0, 0}, 360 * c_.spin.x * t_) * p_.turn[Hips];
    if (!c_.upper) {
        if (Has(At)) p_.hips = FreeLegs() && !c_.free ? Value(At) * Vec3{1, 0, 1} : Value(At);
        Legs();
    }
    TurnHead();
    // A hand placed by the other one has to be solved second.
    const bool rightLast = c_.frame[HandR] == Frame::Hand;
    Arm(!rightLast);
    Arm(rightLast);
    if (c_.spin.y != 0) { // everything, hands and feet too
        const Quat turn = About({0, 1, 0}, 360 * c_.spin.y * t_);
        p_.turn[Hips] = turn * p_.turn[Hips];
        p_.hips = turn * p_.hips;
    }
    return p_;
}

} // namespace

// Stretches fade into each other within a third of a second.
Pose Joined(const Clip& c, float t, float head) {
    // Blending covers this many seconds on either side of a join. At the join itself both sides
    // have half of each pose, so they meet.
    constexpr float fade = 0.16f;
    auto at = [&](size_t part, float seconds) {
        return c.parts[part].clip->PoseAt(seconds / c.parts[part].clip->seconds, head);
    };
    float start = 0;
    for (size_t i = 0; i < c.parts.size(); ++i) {
        const float length = c.parts[i].clip->seconds * c.parts[i].cycles,
                    now = t * c.seconds - start;
        if (now <= length || i + 1 == c.parts.size()) {
            const Pose own = at(i, now);
            const bool first = i == 0 && !c.loop, last = i + 1 == c.parts.size() && !c.loop;
            const size_t before = i ? i - 1 : c.parts.size() - 1,
                         after = i + 1 < c.parts.size() ? i + 1 : 0;
            // The part before is asked for a time past its end: there a looping clip goes on and
            // another holds its last pose.
            if (now < fade && !first)
                return Between(
                    at(before, c.parts[before].clip->seconds * c.parts[before].cycles + now), own,
                    Ramp(-fade, fade, now));
            if (length - now < fade && !last)
                return Between(at(after, now - length), own, Ramp(-fade, fade, length - now));
            return own;
        }
        start += length;
    }
    return {};
}

// A standing foot covers len in its share of the cycle: 0.6 within 0.6 of one second makes a speed
// of 1.
float Clip::Speed() const {
    return step.on && step.len > 0 ? step.len / (step.duty * seconds) : pace;
}

const std::vector<Pose>& Clip::Frames(float head) const {
    // Kept per eighth of head size, so 1 and 1.05 share the frames of whichever came first.
    std::vector<Pose>& f = frames_[int(std::lround(head * 8))];
    if (!f.empty()) return f;
    const int n = std::clamp(int(seconds * 30 + 0.5f), 12, 1200);
    Grips grips;
    for (int i = 0; i <= n; ++i) {
        // The last pose of a loop is solved at 0 again, so that its end meets its start.
        const float moment = loop && i == n ? 0.f : float(i) / float(n);
        f.push_back(parts.empty() ? Solver(*this, moment, head, grips).Run()
                                  : Joined(*this, moment, head));
        if (i)
            for (size_t b = 0; b < BoneCount; ++b)
                if (Dot(f[size_t(i)].turn[b], f[size_t(i - 1)].turn[b]) < 0)
                    f[size_t(i)].turn[b] = -f[size_t(i)].turn[b];
    }
    return f;
}

Pose Clip::PoseAt(float t, float head) const {
    const std::vector<Pose>& f = Frames(head);
    const float x = (loop ? t - std::floor(t) : std::clamp(t, 0.f, 1.f)) * float(f.size() - 1);
    // At the very end x is the last index; staying one below keeps i + 1 in range, with a blend of
    // 1.
    const size_t i = std::min(size_t(x), f.size() - 2);
    return Between(f[i], f[i + 1], x - float(i));
}

void Clip::Express(float t, Expression& e) const {
    // Parts write first, so the clip's own shapes win over theirs.
    for (float start = 0; const ClipPart& p : parts) {
        const float now = (loop ? t - std::floor(t) : t) * seconds - start,
                    length = p.clip->seconds * p.cycles;
        if (now >= 0 && now < length) p.clip->Express(now / p.clip->seconds, e);
        start += length;
    }
    for (auto& [shape, keys] : shapes)
        e.face[size_t(shape)] = Sample(keys, loop ? t - std::floor(t) : t, loop).x;
}

bool Clip::Moves(Bone b) const {
    if (arm) return RightArm(b);
    if (!upper) return true;
    if (!track[b].empty()) return true;
    // Bones that are solved towards a target count as moved when the target has keys.
    switch (b) {
    case Spine:
    case Chest:
        return !track[Torso].empty();
    case Neck:
    case Head:
        return !track[Look].empty();
    case ArmL:
    case ElbowL:
    case WristL:
        return !track[HandL].empty();
    case ArmR:
    case ElbowR:
    case WristR:
        return !track[HandR].empty();
    default:
        return false;
    }
}

Pose Layered(const Pose& base, const Pose& top, const Clip& c, float w) {
    Pose p = base;
    for (size_t b = 0; b < BoneCount; ++b)
        if (UpperBody(Bone(b)) && c.Moves(Bone(b))) p.turn[b] = Mix(base.turn[b], top.turn[b], w);
    return p;
}

Pose Between(const Pose& a, const Pose& b, float t) {
    Pose p;
    for (size_t i = 0; i < BoneCount; ++i) p.turn[i] = Mix(a.turn[i], b.turn[i], t);
    p.hips = Blend(a.hips, b.hips, t);
    return p;
}

} // namespace art

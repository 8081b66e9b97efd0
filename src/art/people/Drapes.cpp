/*
 * Works out how hanging cloth follows the body. A Curtain collects strands side by side and gives
 * points of the cloth weights on the knots of the two nearest strands. For each pose, KnotsOf then
 * makes one matrix per knot: the skin's bones carry it, swings move it, and it is pushed clear of
 * seat, legs and knees. Knots are numbered after the skin's bones in the order in which drapes
 * were hung, so KnotsOf has to get the drapes in that same order.
 */
#include "art/people/Drapes.h"

#include <algorithm>

namespace art {

// The weights add up to 255 whatever the rounding does: two halves become 128 and 127, and what is
// left over goes to the first. Shares up to 0.004 and those after the fourth that counts are
// dropped.
Skin Weights(std::initializer_list<std::pair<int, float>> parts) {
    Skin s;
    int i = 0, left = 255;
    for (auto [bone, w] : parts)
        if (w > 0.004f && i < 4) {
            s.bone[i] = uint8_t(bone);
            s.weight[i] = uint8_t(std::min(left, int(w * 255 + 0.5f)));
            left -= s.weight[i++];
        }
    s.weight[0] = uint8_t(s.weight[0] + left);
    return s;
}

// Puts the joint at the origin and turns the side that the drape faces to +z.
Mat4 Drape::ToFold(size_t bone) const {
    return Mat4(Turned({0, -facing, 0})) * Mat4::Translation(-strand.joints[bone]);
}

static Mat4 Between(const Mat4& a, const Mat4& b, float share) {
    Mat4 m;
    for (size_t c = 0; c < 4; ++c) m[c] = a[c] * (1 - share) + b[c] * share;
    return m;
}

// Whoever draws takes no other bones: a mixture of turns is a bent one.
static Mat4 Rigid(const Mat4& bone, Vec3 joint, Vec3 at) {
    // The bone's y keeps its direction, x gives way to get a right angle, and any stretching is
    // lost. The joint then lands on the given place.
    const Vec3 y = Normalize(bone[1].Xyz()), z = Normalize(Cross(bone[0].Xyz(), y));
    return Move(at) * Mat4(RotationOf(Cross(y, z), y, z)) * Move(-joint);
}

static Mat4 Carried(const Skin& knot, std::span<const Mat4> skin) {
    Mat4 sum{{}, {}, {}, {}};
    for (size_t i = 0; i < 4; ++i)
        if (const float share = float(knot.weight[i]) / 255; share > 0)
            for (size_t c = 0; c < 4; ++c) sum[c] = sum[c] + skin[knot.bone[i]][c] * share;
    return sum;
}

// Legs that lift the cloth: what they carry together with the hips would sink into them.
class Legs {
public:
    Legs(const Skeleton& s, std::span<const Mat4> skin) {
        // The four bones have to be neighbours in this order, as bone + 2 is the joint at the
        // limb's lower end.
        for (const size_t bone : {LegL, LegR, KneeL, KneeR}) {
            const Vec3 top = s.rest[bone];
            limbs_[bone - LegL] = {skin[bone], Inverse(skin[bone]), top, top.y - s.rest[bone + 2].y,
                                   bone < KneeL ? 1 : 0.8f};
        }
    }
    // To the side where the cloth hangs. Out of one may be into the next, where they fold.
    Vec3 Lifted(Vec3 point, Vec3 out, float thickness) const {
        constexpr int kMostTries = 6;
        bool isClear = false;
        for (int i = 0; i < kMostTries && !isClear; ++i) {
            isClear = true;
            for (const Limb& limb : limbs_) {
                // Cloth that hangs at one side is not pushed out by the leg of the other.
                const bool isBesideOther = std::abs(out.x) > 0.7f && out.x * limb.top.x < 0;
                const float way = isBesideOther ? 0 : limb.WayOut(point, out, thickness);
                if (way < 0.001f) continue;
                point += (limb.skin * Vec4{out * way, 0}).Xyz();
                isClear = false;
            }
        }
        return point;
    }

private:
    struct Limb {
        Mat4 skin, toRest;
        Vec3 top;
        float length, thick;

        float WayOut(Vec3 point, Vec3 out, float thickness) const {
            Vec3 from = Apply(toRest, point) - top;
            // The limb is an upright cylinder at rest, and y / length is 0 at its top and -1 at
            // its end. Its radius grows from nothing at 0.15 above the top to full at -0.1, and
            // goes back to nothing from -1.2 to -1.5.
            const float radius = thickness * thick * Ramp(0.15f, -0.1f, from.y / length) *
                                 Ramp(-1.5f, -1.2f, from.y / length);
            from.y = 0;
            const float ahead = Dot(from, out), aside2 = Dot(from, from) - ahead * ahead;
            if (aside2 >= radius * radius) return 0;
            // Half the chord on which the point can leave the circle. With a radius of 0.1 and a
            // point 0.06 aside, it is 0.08, which is also the way out from the chord's middle.
            const float round = std::sqrt(radius * radius - aside2);
            return std::clamp(round - ahead, 0.f, 2 * round);
        }
    };
    std::array<Limb, 4> limbs_;
};

// Cloth goes where the legs point, however they turn about their own length.
static void Untwist(const Skeleton& s, std::span<Mat4> skin) {
    for (const size_t thigh : {LegL, LegR}) {
        // The twist is undone about each joint's place at rest, in thigh and shin alike, so the
        // knee stays closed.
        const Mat4 back = Turn(-TwistOf(skin[thigh], skin[Hips]));
        for (const size_t bone : {thigh, thigh + 2})
            skin[bone] = skin[bone] * Move(s.rest[bone]) * back * Move(-s.rest[bone]);
    }
}

// Around shins that lie on the floor, a long skirt does, too.
static void LieFlat(const Skeleton& s, std::span<Mat4> skin) {
    for (const size_t shin : {KneeL, KneeR}) {
        const float height = Apply(skin[shin], s.rest[shin]).y;
        // 0 for an upright shin and 0.5 for a level one, whose cloth thus keeps half its height,
        // measured from the knee.
        const float flat = 0.5f * (1 - std::abs(skin[shin][1].y));
        skin[shin] = Move({0, height, 0}) * Mat4::Scaling({1, 1 - flat, 1}) *
                     Move({0, -height, 0}) * skin[shin];
    }
}

// Below this nothing hangs of whoever sits: they do so on the end of their cape, and wide sleeves
// lie in their lap.
static float LowestOf(DrapeKind kind, const Skeleton& s, std::span<const Mat4> skin) {
    constexpr float kThigh = 0.08f; // its thickness, for the length of the legs
    if (kind != DrapeKind::Cape && kind != DrapeKind::Sleeve) return -1e3f;
    const float aside = kind == DrapeKind::Cape ? -kThigh : kThigh;
    float height = 0;
    for (const Bone leg : {LegL, LegR})
        height += (Apply(skin[leg], s.rest[leg]).y + aside * s.rest[leg].y) / 2;
    return height;
}

// 0..1. Whoever crouches or bows has nothing below them: there the thighs stay steep.
static float SitsOn(std::span<const Mat4> skin) {
    // The steeper thigh decides, so both have to be level.
    const float steep = std::max(skin[LegL][1].y, skin[LegR][1].y);
    return Ramp(0.3f, 0.8f, LapOf(skin)) * Ramp(0.5f, 0.3f, steep);
}

// Of whoever kneels, a short skirt ends on the floor before the knees.
class Knees {
public:
    Knees(const Skeleton& s, std::span<const Mat4> skin) : thickness_(0.055f * s.rest[LegL].y) {
        for (const Bone leg : {LegL, LegR}) {
            const Vec3 thigh = skin[leg][1].Xyz(), shin = skin[leg + 2][1].Xyz();
            middle_ += Apply(skin[leg], s.rest[leg + 2]) / 2;
            ahead_ -= thigh / 2;
            // A product over both legs: one that is stretched or has its shin upright is enough to
            // switch this off.
            folded_ *= Ramp(-0.4f, -0.8f, Dot(thigh, shin)) * Ramp(0.7f, 0.4f, std::abs(shin.y));
        }
    }
    Vec3 Covered(Vec3 hem) const {
        // The hem is brought to at least two thicknesses before the knees. Then it comes down by
        // half of its height above the floor, or all the way up if it is below.
        const float missing = 2 * thickness_ - Dot(hem - middle_, ahead_);
        hem += ahead_ * (folded_ * std::max(missing, 0.f));
        const float above = hem.y - (middle_.y - thickness_);
        hem.y -= folded_ * (above > 0 ? 0.5f * above : above);
        return hem;
    }

private:
    float thickness_, folded_ = 1;
    Vec3 middle_, ahead_;
};

std::vector<Mat4> KnotsOf(const Skeleton& s, std::span<const Drape> drapes,
                          std::span<const Mat4> bones, std::span<const Mat4> swings) {
    std::vector<Mat4> skin(bones.begin(), bones.end());
    Untwist(s, skin);
    // Legs and Knees copy what they need, so they have to be made after Untwist and before LieFlat
    // squeezes the shins.
    const Legs legs(s, skin);
    const Knees knees(s, skin);
    LieFlat(s, skin);
    const float sits = SitsOn(skin), highShin = 0.6f * s.rest[KneeL].y;
    std::vector<Mat4> knots;
    size_t first = 0;
    for (const Drape& drape : drapes) {
        const size_t bones = drape.strand.Bones();
        const Vec3 out{std::sin(Rad(drape.facing)), 0, std::cos(Rad(drape.facing))};
        // No wind lifts what lies on a lap, under the hands.
        const float lowest = LowestOf(drape.kind, s, skin);
        const bool isOnLap = drape.kind == DrapeKind::Skirt || drape.kind == DrapeKind::Apron;
        const float lap = isOnLap ? LapOf(skin) : 0;
        const bool isShort = drape.kind == DrapeKind::Skirt &&
                             drape.strand.joints.back().y > highShin; // others follow the shins
        for (size_t i = 0; i <= bones; ++i) {
            knots.push_back(Carried(drape.knots[i], skin));
            // Swings are counted per bone through all drapes. A strand has one knot more than
            // bones, so the last knot shares the swing of the last bone.
            if (!swings.empty())
                knots.back() = Between(
                    knots.back(), knots.back() * swings[first + std::min(i, bones - 1)], 1 - lap);
            Vec3 at = Apply(knots.back(), drape.strand.joints[i]);
            at.y += sits * std::max(lowest - at.y, 0.f);
            if (drape.offLegs > 0) at = legs.Lifted(at, out, drape.offLegs);
            if (isShort && i > 1) at = knees.Covered(at);
            knots.back() = Rigid(knots.back(), drape.strand.joints[i], at);
        }
        first += bones;
    }
    return knots;
}

// Strands have to be hung in rising order of where, as SkinAt stops at the first one that lies
// beyond its point.
void Curtain::Hang(float where, Drape drape) {
    size_t knot = kSkinBones;
    for (const Drape& each : drapes_) knot += each.knots.size();
    for (const Vec3 joint : drape.strand.joints) drape.knots.push_back(atRest_(joint));
    strands_.push_back({where, drapes_.size(), knot});
    drapes_.push_back(std::move(drape));
}

Skin Curtain::SkinAt(float where, Vec3 point) const {
    if (strands_.empty()) return atRest_(point);
    size_t next = 0;
    while (next < strands_.size() && strands_[next].where <= where) ++next;
    const bool isBeyond = next == 0 || next == strands_.size();
    const Hanging& left =
        strands_[next == 0 && round_ > 0 ? strands_.size() - 1 : std::max<size_t>(next, 1) - 1];
    const Hanging& right = strands_[next < strands_.size() ? next : round_ > 0 ? 0 : next - 1];
    const Strand& strand = drapes_[left.drape].strand;
    const float down = strand.PlaceOf(point);
    // Above the top of the strand, cloth moves as the body does.
    if (down <= 0) return atRest_(point);
    float share = 0;
    if (!isBeyond)
        share = (where - left.where) / (right.where - left.where);
    else if (round_ > 0) {
        // The gap across the seam: with round_ = 1 and strands at 0.8 and 0.1 it is 0.3, so a
        // point at 0.95 gets a share of 0.5.
        const float gap = right.where + round_ - left.where;
        share = std::fmod(where - left.where + round_, round_) / gap;
    }
    const int knot = std::min(int(down), int(strand.Bones()) - 1);
    const float lower = down - float(knot);
    // Both strands are entered at the same knot, so neighbours need equally many bones.
    const int a = int(left.knot) + knot, b = int(right.knot) + knot;
    return Weights({{a, (1 - share) * (1 - lower)},
                    {a + 1, (1 - share) * lower},
                    {b, share * (1 - lower)},
                    {b + 1, share * lower}});
}

} // namespace art

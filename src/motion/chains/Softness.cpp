// Soft things give way to what presses on them, and swing back.
#include "motion/chains/SmoothJoint.h"

#include "motion/chains/Measures.h"

using namespace chains;

namespace {

constexpr float kMostMove = 0.75f, kMostSquash = 0.33f; // of a bone's length; of its size

Vec3 Within(Vec3 v, Vec3 most) {
    // NaN is caught first, because clamp would hand it through.
    for (size_t a = 0; a < 3; ++a)
        v[a] = std::isnan(v[a]) ? 0 : std::clamp(v[a], -most[a], most[a]);
    return v;
}

// 2 unless another one is larger.
size_t LongestAxis(Vec3 v) {
    const Vec3 size = Abs(v);
    size_t axis = 0;
    for (size_t a = 1; a < 3; ++a)
        if (size[a] >= size[axis]) axis = a;
    return axis;
}

float Pressed(float radius, float push) { return radius > 0 ? push / radius : 0; }

} // namespace

// Only for joints with a next one. Turns a contact into shares from 0 to 1: a depth of 0.02 at a
// radius of 0.08 makes Chvl 0.75, and a contact 0.05 along a bone of 0.2 makes Hitja 0.25.
void SmoothJoint::PressureDeformationSet(size_t i, const UCollData& ucoll) {
    const auto [depth, along, radius] = ucoll.Hitd1;
    if (depth <= 0) return;
    if (radius > 0) Chvl = std::clamp(1 - depth / radius, 0.f, 1.f);
    if (!IsZero(joints_[i].HItFD) && !IsZero(ucoll.JotPos))
        MASJd =
            std::abs(Dot(Unit(Place(i + 1) - ucoll.JotPos), Unit(joints_[i].HItFD - ucoll.JotPos)));
    Hitja = std::clamp(along / std::max(joints_[i].TargeLength, 1e-5f), 0.f, 1.f);
}

void SmoothJoint::ReleaseSpringSet(Vec3 rsv) {
    if (AddImpact == 0 || IsZero(AddSpring)) return; // without a spring it would never end
    // Starts against the last push, weaker the deeper the contact was; a Chvl of 0 counts as 1.
    // Emptying oldHP keeps the same push from being released again.
    STHPow = {.at = -rsv * AddImpact * (Chvl > 0 ? Chvl : 1)};
    oldHP = {};
}

// How things press in this step, along one axis. It stays so until nothing does.
void SmoothJoint::RememberPushes(Vec3 pushes, int hits, float depths) {
    if (!hits) {
        MASVs = {};
        MASFs = 0;
    } else if (IsZero(MASVs) && !IsZero(pushes) && depths > 0) {
        // Contacts 0.03 and 0.01 deep give 0.02, on the axis where the summed push is largest. The
        // sign of the push is dropped.
        MASFs = depths / float(hits);
        MASVs[LongestAxis(pushes)] = MASFs;
    }
}

// Flat along the push, and wider across.
Vec3 SmoothJoint::ScaleAddSet(size_t i, Vec3 vec, float pow) const {
    if (IsZero(vec)) return {};
    // With a rest scale of 1, a pow of 0.4 makes it 0.1 wider on two axes and 0.1 flatter on the
    // third. The push is turned into the bone's own axes, where scale applies.
    Vec3 squash = joints_[i].OldScale * pow * 0.25f;
    float& along = squash[LongestAxis(LocalOf(i, Unit(vec)))];
    along = -along;
    return squash;
}

Vec3 SmoothJoint::ScaleVecAddSet(size_t i, Vec3 vec, float pow) const {
    const Vec3 bone = i + 1 < Count() ? Unit(Place(i) - Place(i + 1)) : Vec3{};
    // A push from the next joint towards this one counts fully, one across the bone not at all,
    // and one the other way turns squashing into stretching.
    const float ahead = IsZero(bone) || IsZero(vec) ? 1 : Dot(bone, Unit(vec));
    return ScaleAddSet(i, vec, pow) * ahead;
}

void SmoothJoint::MoveAndScaleSet(size_t i, bool hitf, float jcr) {
    // FixRoot as a number is 1 when set, which leaves out the root.
    if (!IsSoft() || i < size_t(FixRoot)) return;
    // No contact gave a radius, so the joint's own serves.
    if (jcr == 0) jcr = CollisionRadius[i];
    const Vec3 gravity{0, Gravity * AddPressureGravity, 0};
    if (i >= 1 && i + 1 < Count()) MoveNext(i, gravity, hitf, jcr);
    Squash(i, gravity, hitf, jcr);
}

void SmoothJoint::MoveNext(size_t i, Vec3 gravity, bool hitf, float jcr) {
    const auto within = [&](Vec3 v) { return Within(v, Vec3{0.5f * jcr}); };
    // Each part is held to half the radius before they are added, so that no single one runs away
    // with the joint. In contact, the spring behind the root counts a tenth.
    Vec3 way = within(gravity) + within(SVData) * (IsZero(joints_[i].HItFD) ? 1.f : 0.1f);
    way += within(STHPow.at) * Shared(1) + within(STIKPow.at) * 0.25f * Shared(1);
    if (hitf) way = Within(way + MASVs * AddPressure, Vec3{jcr});
    way = Within(LocalOf(i, way) * AddMove, Vec3{joints_[i].TargeLength * kMostMove});
    // Set from the rest position, not from the present one, so that shifts don't pile up over the
    // steps.
    At(i + 1).SetLocalPosition(joints_[i + 1].OldPos + Blend(way, way * Weight(i), AddRectify));
}

void SmoothJoint::Squash(size_t i, Vec3 gravity, bool hitf, float jcr) {
    const float radius = CollisionRadius[i];
    const auto release = [&](const Impulse& impulse, float share) {
        const float push = std::clamp(Length(impulse.at), 0.f, 0.5f * radius);
        return ScaleAddSet(i, impulse.at, Shared(Pressed(radius, push)) * share) * AddImpact;
    };
    Vec3 squash = release(STHPow, 1) + release(STIKPow, 0.25f);
    // Worked out at the first contact and then kept, so that the squash holds steady. MASVs is
    // filled only at the end of a step; until then this stays zero and is tried again.
    if (!hitf)
        OldSASd = {};
    else if (IsZero(OldSASd)) {
        const float press = std::min(std::abs(MASFs * AddPressure), 0.5f * jcr);
        OldSASd =
            ScaleAddSet(i, MASVs,
                        Blend(Pressed(jcr, press), Pressed(joints_[i].TargeLength, press), MASJd)) *
            0.5f;
    }
    if (hitf) squash += OldSASd * AddPressure;
    const float weight = std::min(Pressed(radius, std::abs(gravity.y)), 0.5f);
    squash = Blend(squash, squash * Weight(i), AddRectify) +
             ScaleVecAddSet(i, gravity, weight) * AddPressureGravity;
    squash = Within(squash * AddScale, Vec3{kMostSquash});

    // What lies nearer to the next joint squashes that one.
    const Vec3 size = (joints_[i].OldScale + squash * (1 - Hitja)) * SizeAdd + OPress;
    // The root's scale is left alone.
    if (i >= 1) At(i).SetLocalScale(size);
    const bool isLast = i + 1 == Count();
    // SizeAdd and OPress pass from joint to joint, which needs the order from root to tip. A joint
    // squashed from 1 to 0.8 gives the next one 1.25, which cancels it when the two multiply. The
    // last joint resets both for the next step.
    SizeAdd = hitf && !isLast ? joints_[i].OldScale / size : Vec3{1};
    OPress = isLast ? Vec3{} : Blend(squash, squash * Weight(i), AddRectify) * Hitja;
}

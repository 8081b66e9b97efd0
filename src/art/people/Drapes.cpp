#include "art/people/Drapes.h"

#include <algorithm>

namespace art {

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

Mat4 Drape::ToFold(size_t bone) const {
    return Mat4(Turned({0, -facing, 0})) * Mat4::Translation(-strand.joints[bone]);
}

static Mat4 Carried(const Skin& knot, std::span<const Mat4> skin) {
    Mat4 sum{{}, {}, {}, {}};
    for (size_t i = 0; i < 4; ++i)
        if (const float share = float(knot.weight[i]) / 255; share > 0)
            for (size_t c = 0; c < 4; ++c) sum[c] = sum[c] + skin[knot.bone[i]][c] * share;
    return sum;
}

std::vector<Mat4> KnotsOf(std::span<const Drape> drapes, std::span<const Mat4> skin,
                          std::span<const Mat4> swings) {
    std::vector<Mat4> knots;
    size_t first = 0;
    for (const Drape& drape : drapes) {
        const size_t bones = drape.strand.Bones();
        for (size_t i = 0; i <= bones; ++i) {
            knots.push_back(Carried(drape.knots[i], skin));
            if (!swings.empty())
                knots.back() = knots.back() * swings[first + std::min(i, bones - 1)];
        }
        first += bones;
    }
    return knots;
}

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
    if (down <= 0) return atRest_(point);
    float share = 0;
    if (!isBeyond)
        share = (where - left.where) / (right.where - left.where);
    else if (round_ > 0) {
        const float gap = right.where + round_ - left.where;
        share = std::fmod(where - left.where + round_, round_) / gap;
    }
    const int knot = std::min(int(down), int(strand.Bones()) - 1);
    const float lower = down - float(knot);
    const int a = int(left.knot) + knot, b = int(right.knot) + knot;
    return Weights({{a, (1 - share) * (1 - lower)},
                    {a + 1, (1 - share) * lower},
                    {b, share * (1 - lower)},
                    {b + 1, share * lower}});
}

} // namespace art

#include "art/people/Hair.h"

#include <array>

namespace art {

namespace {

constexpr Vec3 kRadii{0.128f, 0.140f, 0.139f};
constexpr float kHangs = 0.12f, kLong = 0.24f; // metres down: what swings, and with a third bone
constexpr float kTuft = 0.04f;                 // metres from the end of a tress
constexpr float kPointed = 0.2f;               // of a tail's width: a tip that needs no lid
constexpr float kBehindEars = 100;             // degrees: where hair swings
constexpr float kNape = 1.15f;                 // from how far down
constexpr float kOnCap = 0.010f;               // above the skull: edges of a lock without an inside
Vec3 Outward(float phi) { return {std::sin(Rad(phi)), 0, std::cos(Rad(phi))}; }
// As near to the skull as that, if it is farther away.
Vec3 LaidOn(Vec3 p, float lift) {
    const float below = std::max(kHeadMiddle.y - p.y, 0.f);
    const Vec3 middle = kHeadMiddle - Vec3{0, below, 0}, away = p - middle;
    const float far = Length(away / (kRadii + Vec3{lift}));
    return far > 1 ? middle + away / far : p;
}
Vec3 Closer(Vec3 p, float phi, float down, float hug) { // short hair follows the head into the nape
    const float k = hug * Ramp(1, 1.75f, down) * Ramp(0.5f, -0.4f, std::cos(Rad(phi)));
    return {p.x * (1 - 0.26f * k), p.y, p.z * (1 - 0.34f * k)};
}

struct Lock {                       // a tapered, slightly arched strip
    float phi, phiEnd, from, to;    // where it starts and ends: degrees, and how far down
    float width;                    // half, at its widest
    float lift = 0.010f, flick = 0; // above the skull; outwards at the tip
    float thick = 0.012f, blunt = 0,
          bend = 1; // ridge; 0 pointed .. 1 cut straight; above 1 the turn comes late
    float wave = 0; // swings to and fro, degrees
    float hug = 0;
};

class Barber {
public:
    Barber(Mesh& m, const Palette& c, HatRoom room, bool coarse)
        : m_(m), colors_(c), room_(room), coarse_(coarse), base_(c.dyes[Tint::Hair]) {}

    void Cut(const Piece& p) {
        const size_t first = m_.vertices.size(), triangles = m_.lists[Mesh::Both].size();
        turnNo_ = 0;
        m_.Ink(p.tints.empty() ? base_ : colors_(p.tints[0]), Surface::Satin);
        ink_ = m_.color;
        if (p.shape)
            DrawShape(m_, p, colors_);
        else if (p.verb == "cap")
            Cap(p);
        else if (p.verb == "lock")
            Locks(p);
        else if (p.verb == "fringe")
            Fringe(p);
        else if (p.verb == "sides")
            Sides(p);
        else if (p.verb == "tail")
            Tail(p);
        else if (p.verb == "braid")
            Braid(p);
        else if (p.verb == "drill")
            Drill(p);
        else if (p.verb == "spikes")
            Spikes(p);
        else
            throw std::runtime_error("hair knows no \"" + p.verb + "\"");
        if (IsHidden(p))
            Drop(first, triangles);
        else if (room_.IsCovered())
            Press(first, triangles, p.shape);
        if (p.shape) TieToEnds(first);
    }
    std::vector<Tress> tresses;

private:
    Mesh& m_;
    const Palette& colors_;
    HatRoom room_;
    bool coarse_;
    Color base_, ink_ = 0;
    int turnNo_ = 0;

    bool IsHidden(const Piece& p) const {
        const bool isInFront =
            p.verb == "cap" || p.verb == "fringe" || (p.verb == "lock" && std::abs(p.Arg(1)) < 56);
        return room_.bare || (room_.hood && !isInFront);
    }
    void Drop(size_t first, size_t triangles) { // and not its tress
        m_.vertices.resize(first);
        m_.lists[Mesh::Both].resize(triangles);
        for (Tress& tress : tresses)
            std::erase_if(tress.vertices, [&](size_t vertex) { return vertex >= first; });
    }

    // A new tress, or the one that ends where this begins: the tuft of a braid.
    size_t Loosen(std::span<const Vec3> path) { return Loosen(path, BonesIn(path)); }
    size_t Loosen(std::span<const Vec3> path, size_t bones) {
        for (size_t i = 0; i < tresses.size(); ++i)
            if (Distance(tresses[i].strand.joints.back(), path.front()) < kTuft) return i;
        tresses.push_back({Strand::Along(path, bones), {}});
        return tresses.size() - 1;
    }
    static size_t BonesIn(std::span<const Vec3> path) {
        return path.front().y - path.back().y > kLong ? 3 : 2;
    }
    void Tie(size_t tress, size_t first) { // all that is drawn from this vertex on
        for (size_t i = first; i < m_.vertices.size(); ++i)
            tresses[tress].vertices.push_back(uint32_t(i));
    }
    void TieToEnds(size_t first) { // the band at the end of a braid goes with it
        for (Tress& tress : tresses)
            for (size_t i = first; i < m_.vertices.size(); ++i)
                if (Distance(m_.vertices[i].pos, tress.strand.joints.back()) < 2 * kTuft)
                    tress.vertices.push_back(uint32_t(i));
    }

    // A band of light runs round the head; tips and undersides are deeper.
    Color Tone(Vec3 p, float deep) const {
        const float band =
            std::exp(-std::pow((p.y - 0.168f + 0.05f * std::max(p.z, 0.f)) / 0.022f, 2.f));
        Color c = Lighter(ink_, 0.20f * band * (1 - deep));
        return Darker(c, 0.20f * deep);
    }

    // cap FRONT SIDE BACK: the hair line over the forehead, in front of the ears and in the nape
    void Cap(const Piece& p) {
        const float front = p.Arg(0), side = p.Arg(1), back = p.Arg(2),
                    lift = p.Get("lift", 0.010f) + 0.005f;
        const int n = coarse_ ? 8 : 14;
        constexpr float rows[] = {0.001f, 0.36f, 0.66f,
                                  0.95f,  9,     9}; // as far down as the hair line lets them
        std::vector<Vec3> points;
        for (int i = 0; i < 6; ++i)
            for (int j = 0; j < n; ++j) {
                const float phi = 360.f * float(j) / float(n), a = phi > 180 ? 360 - phi : phi;
                const float ragged =
                    (j % 2 ? 0.07f : -0.05f) * Ramp(100, 130, a); // no ruler in the nape
                const float end = a < 75 ? Blend(front, side, Ramp(35, 75, a))
                                         : Blend(side, back, Ramp(85, 130, a)) + ragged;
                const float down = std::min(rows[i], end);
                points.push_back(Closer(OnHead(phi, down,
                                               i == 5           ? -0.012f
                                               : rows[i] >= end ? lift * 0.8f
                                                                : lift),
                                        phi, down, 1));
            }
        const size_t first = m_.vertices.size();
        ink_ = Mixed(ink_, colors_.dyes[Tint::Skin],
                     p.Get("thin", 0)); // very short hair lets the skin through
        const std::vector<Color> bands(6, ink_);
        m_.Weave(points, n, bands, {}, {}, 1);
        for (size_t i = first; i < m_.vertices.size(); ++i)
            m_.vertices[i].color = Tone(m_.vertices[i].pos, 0.25f);
    }

    void Lay(Lock l) {
        const int turn = turnNo_++;
        if (coarse_ && turn % 2) return;
        if (coarse_) l.width *= 1.7f;
        struct Row {
            float t, wide;
        };
        std::vector<Row> rows = {{0, 0.55f}, {0.28f, 0.95f}, {0.58f, 1}, {0.84f, 0.66f}, {1, 0}};
        uint32_t root = 1; // rows that are never seen from below
        // Where the head is widest, the cap would come through a straight piece. Hats need the
        // room.
        const float widest = (1 - l.from) / (l.to - l.from);
        if (!coarse_ && !room_.IsCovered() && widest > 0 && widest < rows[3].t) {
            const auto below = std::ranges::find(rows, true, [&](Row r) { return r.t > widest; });
            root = uint32_t(below - rows.begin());
            rows.insert(below, {widest, std::max(below[-1].wide, below->wide)});
        }
        const uint32_t N = uint32_t(rows.size());
        const Color was = ink_;
        l.hug = Ramp(2.05f, 1.70f, l.to);
        ink_ = turn % 3 == 1 ? Lighter(ink_, 0.05f) : turn % 3 == 2 ? Darker(ink_, 0.05f) : ink_;
        const bool free = l.to > 1.25f || l.flick > 0.012f; // can be seen from behind
        auto angle = [&](float t) {
            return Blend(l.phi, l.phiEnd, std::pow(std::max(t, 0.f), l.bend)) +
                   l.wave * std::sin(t * 7.5f + float(turn)) * t;
        };
        auto point = [&](float t) {
            const float phi = angle(t), down = Blend(l.from, l.to, t);
            const float rise =
                free ? 1
                     : 1 - 0.85f *
                               Ramp(0.55f, 1, t); // what has no inside lies on the skin at its tip
            const float lift = Blend(-0.004f - 4 * l.width * l.width, l.lift * rise,
                                     std::min(1.f, t * 3.2f)); // it grows out of the cap
            return Closer(OnHead(phi, down, lift), phi, down, l.hug) +
                   Outward(phi) * (l.flick * t * t * t);
        };
        const uint32_t first = uint32_t(m_.vertices.size());
        for (uint32_t i = 0; i < N; ++i) {
            const float t = rows[i].t, phi = angle(t);
            const Vec3 c = point(t), along = Normalize(point(t + 0.06f) -
                                                       point(t - 0.06f + (t == 0 ? 0.06f : 0)));
            const Vec3 out =
                Normalize(Outward(phi) + Vec3{0, std::max(c.y - kHeadMiddle.y, 0.f) * 9, 0});
            const Vec3 side = Normalize(Cross(out, along)), up = Normalize(Cross(along, side));
            const float w = l.width * std::max(rows[i].wide, i == N - 1   ? l.blunt * 0.8f
                                                             : i == N - 2 ? 0.66f + 0.3f * l.blunt
                                                                          : 0.f);
            const float h = l.thick * (i == N - 1 ? 0.25f : i == 0 ? 0.4f : 1);
            const float deep = i == 0 ? 0.1f : i == N - 1 ? 0.55f : 0.f;
            const bool isHollow = !free || i <= root;
            for (float s : {1.f, 0.f, -1.f}) {
                const Vec3 at = c + side * (w * s) + up * (s ? 0.f : h);
                m_.Put(s && isHollow ? LaidOn(at, kOnCap) : at, up + side * (s * 0.75f),
                       Tone(c, deep + (s ? 0.25f : 0)));
            }
            if (free) m_.Put(c - up * (h * 0.5f), -up, Darker(ink_, 0.30f));
        }
        const uint32_t n = free ? 4 : 3;
        for (uint32_t i = 0; i + 1 < N; ++i)
            for (uint32_t k = 0; k < n; ++k) {
                if ((!free && k == 2) || (k > 1 && i < root)) continue;
                const uint32_t a = first + i * n + k, b = first + i * n + (k + 1) % n, c = a + n,
                               d = b + n;
                m_.Tri(a, d, c);
                m_.Tri(a, b, d);
            }
        ink_ = was;
    }
    Lock Common(const Piece& p) const {
        Lock l{};
        l.width = p.Get("wide", 0.034f);
        l.lift = p.Get("lift", 0.012f);
        l.flick = p.Get("flick", 0);
        l.thick = p.Get("thick", 0.012f);
        l.blunt = p.Get("blunt", 0);
        l.bend = p.Get("bend", 1);
        l.wave = p.Get("wave", 0);
        if (room_.IsCovered()) l.flick = std::min(l.flick, 0.012f); // a hat presses the tips down
        if (room_.flat) l.lift = std::min(l.lift, 0.010f), l.thick = std::min(l.thick, 0.009f);
        return l;
    }
    // lock PHI TO FROM DOWN; mirror: on both sides
    void Locks(const Piece& p) {
        for (float s : {1.f, -1.f}) {
            if (s < 0 && !p.Has("both")) return;
            Lock l = Common(p);
            l.phi = p.Arg(0) * s;
            l.phiEnd = p.Arg(1) * s;
            l.from = p.Arg(2);
            l.to = p.Arg(3);
            Lay(l);
        }
    }
    // fringe COUNT REACH DOWN: from temple to temple; sweep bends the tips to one side, part is
    // where they spring from
    void Fringe(const Piece& p) {
        const int n = int(p.Arg(0));
        const float reach = p.Arg(1), down = p.Arg(2), sweep = p.Get("sweep", 0),
                    part = p.Get("part", 0), jag = p.Get("jag", 0.05f);
        for (int i = 0; i < n; ++i) {
            const float t = n > 1 ? float(i) / float(n - 1) * 2 - 1 : 0, phi = t * reach;
            Lock l = Common(p);
            l.phi = part + (phi - part) * p.Get("gather", 0.5f);
            l.phiEnd = phi + sweep;
            l.from = p.Get("from", 0.22f);
            l.to = down + (i % 2 ? jag : 0) + p.Get("arch", 0.06f) * std::abs(t);
            l.width = p.Get("wide", 0.012f + 0.0030f * reach / float(n));
            Lay(l);
        }
    }
    // sides COUNT FROM TO LENGTH LENGTH: hanging hair on both sides, from one angle to another
    void Sides(const Piece& p) {
        const int n = int(p.Arg(0));
        // Both sides meet at the back, and swing as one: or there would be a step between them.
        const std::array mane{OnHead(180, kNape, 0.015f), OnHead(180, p.Arg(4, p.Arg(3)), 0.015f)};
        const bool hangs = p.Arg(2) > kBehindEars && mane[0].y - mane[1].y > kHangs;
        const size_t tress = hangs ? Loosen(mane) : 0;
        for (float s : {-1.f, 1.f}) {
            for (int i = 0; i < n; ++i) {
                const float t = n > 1 ? float(i) / float(n - 1) : 0,
                            phi = Blend(p.Arg(1), p.Arg(2), t) * s;
                Lock l = Common(p);
                l.phi = phi * 0.97f;
                l.phiEnd = phi + s * p.Get("sweep", 0);
                l.from = p.Get("from", 0.45f);
                l.to = Blend(p.Arg(3), p.Arg(4, p.Arg(3)), t) + (i % 2 ? p.Get("jag", 0.05f) : 0);
                const size_t first = m_.vertices.size();
                Lay(l);
                if (hangs && std::abs(phi) > kBehindEars) Tie(tress, first);
            }
        }
    }
    static std::vector<Vec3> Curve(const std::vector<Vec3>& p) { // Catmull-Rom, two steps a span
        const int n = int(p.size());
        auto at = [&](int i) { return p[size_t(std::clamp(i, 0, n - 1))]; };
        std::vector<Vec3> out;
        for (int i = 0; i + 1 < n; ++i) {
            out.push_back(p[size_t(i)]);
            out.push_back((at(i) + at(i + 1)) * 0.5625f - (at(i - 1) + at(i + 2)) * 0.0625f);
        }
        out.push_back(p.back());
        return out;
    }
    // It swings from where it has left the head.
    static std::span<const Vec3> LooseIn(std::span<const Vec3> tail) {
        if (tail[0].y < kHeadMiddle.y - kLong) return tail;
        const std::span<const Vec3> loose = tail.subspan(2);
        return loose.front().y - loose.back().y > kHangs ? loose : std::span<const Vec3>();
    }
    // tail RADIUS x y z ...: a free strand through points, thick in the middle; both: also on the
    // left
    void Tail(const Piece& p) {
        for (float s : {1.f, -1.f}) {
            if (s < 0 && !p.Has("both")) return;
            std::vector<Vec3> q;
            for (size_t i = 1; i + 2 < p.numbers.size(); i += 3)
                q.push_back({s * p.Arg(i), p.Arg(i + 1), p.Arg(i + 2)});
            const std::vector<Vec3> whole = Curve(q);
            const std::span<const Vec3> loose = LooseIn(whole);
            if (room_.IsCovered()) { // it comes out below the hat
                size_t high = 0;
                while (high < q.size() && room_.Takes(q[high], 0.030f)) ++high;
                if (high == q.size()) {
                    if (!loose.empty()) Loosen(loose);
                    continue;
                }
                if (high) {
                    const Vec3 root = q[high - 1], d = Normalize(Vec3{root.x, 0, root.z});
                    q.erase(q.begin(), q.begin() + long(high) - 1);
                    q[0] = Vec3{d.x * 0.125f, room_.brim - 0.042f, d.z * 0.130f};
                }
            }
            q = Curve(q);
            std::vector<Ring> rings;
            const size_t n = q.size();
            Vec3 u{0};
            for (size_t i = 0; i < n; ++i) {
                const float t = float(i) / float(n - 1),
                            r = p.Arg(0) *
                                (i == 0 ? 0.5f
                                 : i + 1 == n
                                     ? p.Get("tip", 0.08f)
                                     : 0.72f + 0.45f * std::sin(kPi * std::min(t * 1.15f, 1.f)));
                const Vec3 d = Normalize(q[std::min(i + 1, n - 1)] - q[i ? i - 1 : 0]);
                u = i ? Normalize(u - d * Dot(u, d))
                      : Normalize(Cross(std::abs(d.y) > 0.95f ? Vec3{0, 0, 1} : Vec3{0, 1, 0}, d));
                rings.push_back({q[i], u * r, Cross(d, u) * r * p.Get("flat", 1)});
            }
            const size_t first = m_.vertices.size();
            const bool isBlunt = p.Get("tip", 0) > kPointed;
            m_.Loft(rings, coarse_ ? 4 : int(p.Get("sides", 6)), false, isBlunt);
            for (size_t i = first; i < m_.vertices.size(); ++i)
                m_.vertices[i].color =
                    Darker(Lighter(ink_, 0.14f * Ramp(-0.05f, 0.12f, m_.vertices[i].pos.y)),
                           0.12f * Ramp(0.0f, -0.25f, m_.vertices[i].pos.y));
            if (loose.empty()) continue;
            const std::span<const Vec3> shown = LooseIn(q);
            const size_t tress = Loosen(shown.empty() ? loose : shown, BonesIn(loose));
            if (!shown.empty()) Tie(tress, first);
        }
    }
    // braid RADIUS COUNT x y z x y z: beads from one point to another, smaller towards the end
    void Braid(const Piece& p) {
        for (float s : {1.f, -1.f}) {
            if (s < 0 && !p.Has("both")) return;
            const Vec3 a{s * p.Arg(2), p.Arg(3), p.Arg(4)}, b{s * p.Arg(5), p.Arg(6), p.Arg(7)};
            const int n = int(p.Arg(1));
            const size_t first = m_.vertices.size();
            for (int i = 0; i < n; ++i) {
                const float t = float(i) / float(n - 1), r = p.Arg(0) * (1 - 0.28f * t);
                const Vec3 c = Blend(a, b, t) + Vec3{s * 0.006f * float(i % 2 ? 1 : -1), 0,
                                                     p.Get("bow", 0) * std::sin(kPi * t)};
                m_.Ink(i % 2 ? Lighter(ink_, 0.08f) : ink_, Surface::Satin)
                    .Ball(c, Vec3{r, r * 0.95f, r}, coarse_ ? 4 : 6, coarse_ ? 2 : 3);
            }
            Tie(Loosen(std::array{a, b}), first);
        }
    }

    // drill RADIUS LENGTH x y z: a corkscrew curl hanging from a point
    void Drill(const Piece& p) {
        for (float s : {1.f, -1.f}) {
            if (s < 0 && !p.Has("both")) return;
            const int n = int(p.Get("turns", 5)) * 2;
            std::vector<Ring> rings;
            for (int i = 0; i <= n; ++i) {
                const float t = float(i) / float(n),
                            r = p.Arg(0) * (i == 0   ? 0.4f
                                            : i == n ? 0.1f
                                                     : (i % 2 ? 1.f : 0.74f) * (1.05f - 0.62f * t));
                const Vec3 c{s * (p.Arg(2) + p.Get("lean", 0) * t), p.Arg(3) - p.Arg(1) * t,
                             p.Arg(4) + 0.01f * std::sin(t * 5)};
                rings.push_back(
                    {c, {r, s * r * 0.42f, 0}, {0, 0, r}, i % 2 ? ink_ : Lighter(ink_, 0.07f)});
            }
            const size_t first = m_.vertices.size();
            m_.Loft(rings, coarse_ ? 4 : 6, true, true);
            Tie(Loosen(std::array{rings[2].c, rings.back().c}), first);
        }
    }
    // spikes COUNT FROM TO DOWN LENGTH: standing tufts; up: how steep; lean: towards one side
    void Spikes(const Piece& p) {
        const int n = int(p.Arg(0));
        for (int i = 0; i < n; ++i) {
            if (coarse_ && i % 2) continue;
            const float phi = n > 1 ? Blend(p.Arg(1), p.Arg(2), float(i) / float(n - 1)) : p.Arg(1),
                        length = p.Arg(4) * (i % 2 ? 0.82f : 1.f);
            const Vec3 n0 = Outward(phi), side = Cross(Vec3{0, 1, 0}, n0);
            const Vec3 way = Normalize(n0 * (1 - p.Get("up", 0.6f)) +
                                       Vec3{0, p.Get("up", 0.6f), 0} + side * p.Get("lean", 0)) *
                             length;
            const Vec3 a = OnHead(phi, p.Arg(3), -0.012f), b = a + way * 0.55f,
                       c = b + way * 0.5f + Vec3{0, p.Get("droop", 0) * length, 0} +
                           side * (p.Get("curl", 0) * length);
            if (room_.Takes(a, 0.03f)) continue; // or its tip would stick out below the hat
            const Vec3 u = Normalize(Cross(side, way)), v = Normalize(Cross(way, u));
            const float w = p.Get("wide", 0.036f);
            const size_t first = m_.vertices.size();
            m_.Loft(std::array{Ring{a, v * w, u * w * 0.75f}, Ring{b, v * w * 0.8f, u * w * 0.6f},
                               Ring{c, v * 0.001f, u * 0.001f}},
                    5);
            for (size_t k = first; k < m_.vertices.size(); ++k)
                m_.vertices[k].color = Tone(m_.vertices[k].pos, 0.1f);
        }
    }

    // Under a hat: what lies above the brim is pressed onto the head; buns, bows and slides that
    // would be in the way are left out.
    void Press(size_t first, size_t triangles, bool ornament) {
        Vec3 low{9}, high{-9};
        for (size_t i = first; i < m_.vertices.size(); ++i)
            low = Min(low, m_.vertices[i].pos), high = Max(high, m_.vertices[i].pos);
        const Vec3 middle = (low + high) / 2,
                   inmost{std::clamp(0.f, low.x, high.x), middle.y, std::clamp(0.f, low.z, high.z)};
        if (!room_.hood && (room_.Takes({middle.x, low.y, middle.z}, 0.02f) ||
                            (ornament && room_.Takes(inmost, 0.03f))))
            return Drop(first, triangles);
        for (size_t i = first; i < m_.vertices.size(); ++i) {
            Vec3& p = m_.vertices[i].pos;
            const Vec3 away = (p - kHeadMiddle) / kRadii;
            const float r = Length(away),
                        open = Ramp(0.35f, 0.60f, away.z / r); // a hood is open in front
            const float most =
                room_.hood
                    ? Blend(1.06f, 1.14f, open)
                    : Blend(1.12f, 1.03f, Ramp(room_.brim - 0.010f, room_.brim + 0.035f, p.y));
            if (room_.Takes(p, 0.010f) && r > most)
                p = kHeadMiddle + (p - kHeadMiddle) * (most / r);
        }
    }
};

} // namespace

Vec3 OnHead(float phi, float down, float lift) {
    const float a = std::clamp(down, 0.f, 1.f) * kPi / 2;
    const Vec3 d = Outward(phi) * std::sin(a) + Vec3{0, std::cos(a), 0};
    Vec3 p = kHeadMiddle + kRadii * d + Normalize(d / kRadii) * lift;
    p.y -= std::max(down - 1, 0.f) * 0.2f;
    return p;
}

float ReachOf(const Mesh& hair, Vec3 way, float most) {
    float reach = 1 / Length(way / kRadii);
    const std::vector<uint32_t>& corners = hair.lists[Mesh::Both];
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vec3 a = hair.vertices[corners[i]].pos, u = hair.vertices[corners[i + 1]].pos - a,
                   v = hair.vertices[corners[i + 2]].pos - a, from = kHeadMiddle - a;
        const Vec3 h = Cross(way, v), q = Cross(from, u);
        const float area = Dot(u, h), x = Dot(from, h) / area, y = Dot(way, q) / area,
                    far = Dot(v, q) / area;
        if (x >= 0 && y >= 0 && x + y <= 1 && far < most) reach = std::max(reach, far);
    }
    return reach;
}

// Normals lean away from the head, so that the locks read as one head of hair.
static void Comb(Mesh& m, size_t first) {
    for (size_t i = first; i < m.vertices.size(); ++i) {
        Vertex& v = m.vertices[i];
        const Vec3 away = Normalize(v.pos - Vec3{0, std::min(v.pos.y, 0.08f), 0});
        v.normal = Normalize(v.normal * 0.6f + away * std::max(Dot(away, v.normal), 0.f));
    }
}

std::vector<Tress> DrawHair(Mesh& m, std::span<const Piece> style, const Palette& colors,
                            HatRoom room, bool coarse) {
    const size_t first = m.vertices.size();
    Barber barber(m, colors, room, coarse);
    for (const Piece& p : style) barber.Cut(p);
    Comb(m, first);
    return std::move(barber.tresses);
}

} // namespace art

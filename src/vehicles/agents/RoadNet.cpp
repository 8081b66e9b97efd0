/*
 * Keeps roads as a net of straight pieces that share corners, and finds the shortest way through
 * it. Add cuts pieces where they cross, so that a way can change roads at a corner. Way puts both
 * places onto their nearest pieces, searches from corner to corner by length (Dijkstra's search)
 * and reads the result backwards. Pieces name corners by index, so corners_ may grow but not be
 * reordered.
 */
#include "vehicles/agents/RoadNet.h"

#include <algorithm>
#include <limits>
#include <optional>

namespace {

constexpr float kSame = 0.5f;     // metres between what is one corner
constexpr float kTurnsRound = 40; // metres that a detour may take instead
constexpr float kInfinity = std::numeric_limits<float>::infinity();

// As seen from above; a bridge crosses nothing.
std::optional<Vec3> Crossing(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    const Vec3 first = Level(b - a), second = Level(d - c), between = Level(c - a);
    const float turn = Cross(first, second).y;
    // Parallel lines, and those without length, leave here, before anything is divided by turn or
    // by a length.
    if (std::abs(turn) < 1e-3f) return {};
    // How far along each line they meet, as a part of its length: (0, 0, 0) to (10, 0, 0), crossed
    // by (4, 0, -5) to (4, 0, 5), gives s = 0.4 and t = 0.5, so the corner is at (4, 0, 0).
    const float s = Cross(between, second).y / turn, t = Cross(between, first).y / turn;
    const float edge = kSame / Length(first), other = kSame / Length(second);
    if (s < -edge || s > 1 + edge || t < -other || t > 1 + other) return {};
    const Vec3 at = Blend(a, b, std::clamp(s, 0.f, 1.f));
    if (std::abs(at.y - Blend(c, d, std::clamp(t, 0.f, 1.f)).y) > 2) return {};
    return at;
}

} // namespace

Vec3 ClosestOn(Vec3 a, Vec3 b, Vec3 to) {
    const Vec3 way = b - a;
    return a + way * std::clamp(Dot(to - a, way) / std::max(Dot(way, way), 1e-6f), 0.f, 1.f);
}

size_t RoadNet::CornerAt(Vec3 at) {
    const auto known =
        std::ranges::find_if(corners_, [&](Vec3 corner) { return Distance(corner, at) < kSame; });
    if (known != corners_.end()) return size_t(known - corners_.begin());
    corners_.push_back(at);
    return corners_.size() - 1;
}

void RoadNet::Cut(size_t piece, size_t corner) {
    // A copy, since push_back may move the pieces. The first part stays at its old index, so the
    // loop in Add can go on.
    const Piece whole = pieces_[piece];
    if (corner == whole.from || corner == whole.to) return;
    pieces_[piece].to = corner;
    pieces_.push_back({corner, whole.to, whole.width});
}

void RoadNet::Add(Vec3 from, Vec3 to, float width) {
    std::vector<size_t> on = {CornerAt(from), CornerAt(to)};
    // What Cut appends meanwhile needs no look: a straight road crosses a straight piece just
    // once.
    for (size_t i = 0, known = pieces_.size(); i < known; ++i)
        if (const auto at =
                Crossing(from, to, corners_[pieces_[i].from], corners_[pieces_[i].to])) {
            on.push_back(CornerAt(*at));
            Cut(i, on.back());
        }
    std::ranges::sort(on, {}, [&](size_t corner) { return Distance(corners_[corner], from); });
    // A crossing at an end gives the same corner twice, which would make a piece without length.
    const auto again = std::ranges::unique(on);
    on.erase(again.begin(), again.end());
    for (size_t i = 1; i < on.size(); ++i) pieces_.push_back({on[i - 1], on[i], width});
}

RoadNet::Place RoadNet::Nearest(Vec3 to) const {
    Place nearest;
    float least = kInfinity;
    for (size_t i = 0; i < pieces_.size(); ++i) {
        const Vec3 at = ClosestOn(corners_[pieces_[i].from], corners_[pieces_[i].to], to);
        if (const float away = Distance(at, to); away < least) least = away, nearest = {i, at};
    }
    return nearest;
}

std::vector<RoadNet::Stop> RoadNet::Way(Vec3 from, Vec3 heading, Vec3 to) const {
    if (pieces_.empty()) return {};
    const Place start = Nearest(from), end = Nearest(to);
    const float width = pieces_[end.piece].width;
    if (start.piece == end.piece) return {{start.at, width}, {end.at, width}};

    struct Known {
        float length = kInfinity;
        size_t before = SIZE_MAX; // a corner
        float width = 0;
        bool isDone = false;
    };
    std::vector<Known> known(corners_.size());
    const Piece& first = pieces_[start.piece];
    for (const size_t corner : {first.from, first.to}) {
        const Vec3 way = corners_[corner] - start.at;
        // A corner 10 metres behind counts as 50, so one 30 metres ahead is tried first.
        known[corner] = {.length = Length(way) + (Dot(way, heading) < 0 ? kTurnsRound : 0),
                         .width = first.width};
    }
    const auto next = [&] {
        return std::ranges::min_element(known, {}, [](const Known& corner) {
            return corner.isDone ? kInfinity : corner.length;
        });
    };
    // Ends when all corners are done or the rest can't be reached, as next counts done ones as
    // infinite.
    for (auto at = next(); !at->isDone && at->length < kInfinity; at = next()) {
        at->isDone = true;
        const size_t here = size_t(at - known.begin());
        for (const Piece& piece : pieces_) {
            if (piece.from != here && piece.to != here) continue;
            const size_t there = piece.from == here ? piece.to : piece.from;
            const float length = at->length + Distance(corners_[here], corners_[there]);
            if (length < known[there].length) known[there] = {length, here, piece.width};
        }
    }
    const Piece& last = pieces_[end.piece];
    const auto whole = [&](size_t corner) {
        return known[corner].length + Distance(corners_[corner], end.at);
    };
    std::vector<Stop> way = {{end.at, width}};
    // Goes back until a corner of the first piece, whose before is still SIZE_MAX. If no roads
    // join the two places, both sums are infinite and last.to alone lies between start and end.
    for (size_t at = whole(last.from) < whole(last.to) ? last.from : last.to; at != SIZE_MAX;
         at = known[at].before)
        way.push_back({corners_[at], known[at].width});
    way.push_back({start.at, first.width});
    std::ranges::reverse(way);
    return way;
}

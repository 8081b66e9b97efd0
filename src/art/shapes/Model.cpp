/*
 * Keeps a model as named nodes in a list where parents come before their children, so that places
 * and hidden flags pass down in one go. Part appends nodes; Weld gathers the plain meshes of those
 * there so far into one, which Skin's matrices then bend. ParseMotions reads motions from text,
 * PoseAt samples their tracks with Sampled, and World turns the pose into matrices.
 */
#include "art/shapes/Model.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace art {

Node& Node::Solid(Vec3 size, Vec3 middle) {
    colliders.push_back({Collider::Box, middle, {0}, size});
    return *this;
}
Node& Node::Zone(Vec3 size, Vec3 middle) {
    colliders.push_back({Collider::Box, middle, {0}, size, true});
    return *this;
}

// Scales first, then turns, then moves, so a node's own by does not stretch its at.
Mat4 PlaceOf(const Node& n) { return Move(n.at) * Euler(n.turn) * Mat4::Scaling(n.by); }

int Model::Find(std::string_view name) const {
    // From the end, so of nodes with the same name the newest wins.
    for (int i = int(nodes.size()) - 1; i >= 0; --i)
        if (nodes[size_t(i)].name == name) return i;
    return -1;
}

Node& Model::operator[](std::string_view name) {
    const int i = Find(name);
    if (i < 0) throw std::runtime_error("no node " + std::string(name));
    return nodes[size_t(i)];
}

Node& Model::Part(std::string name, Vec3 at, std::string_view parent, Vec3 turn) {
    // The parent has to exist already, which keeps parents ahead of children. An empty name means
    // node 0.
    const int up = parent.empty() ? 0 : Find(parent);
    if (up < 0) throw std::runtime_error("no node " + std::string(parent) + " to hold " + name);
    Node& n = nodes.emplace_back();
    n.name = std::move(name);
    n.parent = up;
    n.at = at;
    n.turn = turn;
    return n;
}

void Model::Weld() {
    const std::vector<Mat4> at = World();
    Mesh all;
    for (size_t i = 0; i < at.size(); ++i) {
        Mesh& part = nodes[i].plain;
        if (part.vertices.empty()) continue;
        // The index counts bones, not nodes, and is one byte, so up to 256 nodes can bring a plain
        // mesh.
        for (Vertex& v : part.vertices) v.skin = {{uint8_t(bones.size())}};
        bones.push_back(int(i));
        all.Add(part, Inverse(at[0]) * at[i]);
        part = {};
    }
    skinned = int(at.size());
    Part("Skin").plain = std::move(all);
}

std::vector<Mat4> Model::World(const Pose* pose) const {
    std::vector<Mat4> out;
    for (size_t i = 0; i < nodes.size(); ++i) {
        const Node& n = nodes[i];
        // A pose adds to the resting place and turn and multiplies the scale. It has to hold an
        // entry for each node.
        const Mat4 own = pose ? Move(n.at + pose->at[i]) * Euler(n.turn + pose->turn[i]) *
                                    Mat4::Scaling(n.by * pose->by[i])
                              : PlaceOf(n);
        out.push_back(i ? out[size_t(n.parent)] * own : own);
    }
    return out;
}

std::vector<Mat4> Model::Skin(const std::vector<Mat4>& now) const {
    std::vector<Mat4> out;
    if (skinned < 0) return out;
    const std::vector<Mat4> rest = World();
    // The product below reads from the right: out of the welded node's space at rest, into the
    // bone's, along with the bone as it is now, and back into the welded node's. With nothing
    // moved it comes to the identity.
    const Mat4 to = Inverse(now[size_t(skinned)]), from = rest[size_t(skinned)];
    for (int b : bones) out.push_back(to * now[size_t(b)] * Inverse(rest[size_t(b)]) * from);
    return out;
}

Model::Pose Model::PoseAt(const Motion& m, float t) const {
    Pose p(nodes.size());
    for (const Motion::Track& track : m.tracks)
        for (size_t i = 0; i < nodes.size(); ++i) {
            if (nodes[i].name != track.node) continue;
            const Vec3 v = Sampled(track.keys, t, m.loop);
            if (track.of == Motion::Track::Turn)
                p.turn[i] += v;
            else if (track.of == Motion::Track::At)
                p.at[i] += v;
            else if (track.of == Motion::Track::By)
                p.by[i] *= v;
            else
                p.weights.push_back({int(i), {track.shape, v.x}});
        }
    return p;
}

std::vector<Vec3> Model::Points() const {
    std::vector<Vec3> out;
    const std::vector<Mat4> at = World();
    std::vector<bool> hidden;
    for (size_t i = 0; i < nodes.size(); ++i) {
        hidden.push_back(nodes[i].hidden || (i && hidden[size_t(nodes[i].parent)]));
        if (hidden.back()) continue;
        for (const Mesh* m : {&nodes[i].plain, &nodes[i].dye, &nodes[i].clear})
            for (const Vertex& v : m->vertices) out.push_back(Apply(at[i], v.pos));
    }
    return out;
}

std::pair<Vec3, Vec3> Model::Extent() const {
    Vec3 lo{1e9f}, hi{-1e9f};
    for (const Vec3& p : Points()) lo = Min(lo, p), hi = Max(hi, p);
    return {lo, hi};
}

size_t Model::Triangles() const {
    size_t sum = 0;
    std::vector<bool> hidden;
    for (const Node& n : nodes) {
        hidden.push_back(n.hidden || (n.parent >= 0 && hidden[size_t(n.parent)]));
        sum += hidden.back() ? 0 : n.plain.Triangles() + n.dye.Triangles() + n.clear.Triangles();
    }
    return sum;
}

// There must be at least one key, and keys sorted by time, which runs from 0 to 1 over the motion.
// A loop keeps the fraction, so 1.25 reads as 0.25.
Vec3 Sampled(const std::vector<Motion::Key>& k, float t, bool loop) {
    const int n = int(k.size());
    if (n == 1) return k[0].v;
    t = loop ? t - std::floor(t) : std::clamp(t, 0.f, 1.f);
    if (!loop && t <= k.front().t) return k.front().v;
    if (!loop && t >= k.back().t) return k.back().v;
    const bool whole =
        loop && k.front().t == 0 && k.back().t == 1; // spins: 0 .. 360 is not bent back to 0
    // The last key at or before t, or -1 in a loop before the first: with keys at 0.2 and 0.7, t =
    // 0.1 runs from the last key, set back to -0.3, to the one at 0.2.
    const int i = int(std::upper_bound(k.begin(), k.end(), t,
                                       [](float a, const Motion::Key& b) { return a < b.t; }) -
                      k.begin()) -
                  1;
    auto at = [&](int j) -> Motion::Key {
        if (whole) {
            // The last key stands for the first one a round later, so a round has n - 1 steps.
            // Values shift by the whole spin: with 0, 180, 360 at 0, 0.5, 1, index -1 gives -180
            // at -0.5.
            const int m = n - 1, turn = j < 0 ? -1 : j > m ? 1 : 0;
            Motion::Key q = k[size_t(j - turn * m)];
            q.t += float(turn);
            q.v += (k.back().v - k.front().v) * float(turn);
            return q;
        }
        if (!loop) return k[size_t(std::clamp(j, 0, n - 1))];
        const int turn = j < 0 ? -1 : j >= n ? 1 : 0;
        Motion::Key q = k[size_t(j - turn * n)];
        q.t += float(turn);
        return q;
    };
    const Motion::Key a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    const float span = std::max(c.t - b.t, 1e-4f), u = (t - b.t) / span, u2 = u * u, u3 = u2 * u;
    // Slopes are taken between a key's two neighbours and scaled by the span, so the speed does
    // not jump at a key even where keys are spaced unevenly.
    const Vec3 mb = (c.v - a.v) * (span / std::max(c.t - a.t, 1e-4f)),
               mc = (d.v - b.v) * (span / std::max(d.t - b.t, 1e-4f));
    return b.v * (2 * u3 - 3 * u2 + 1) + mb * (u3 - 2 * u2 + u) + c.v * (3 * u2 - 2 * u3) +
           mc * (u3 - u2);
}

std::vector<Motion> ParseMotions(std::string_view text) {
    std::vector<Motion> out;
    std::istringstream in{std::string(text)};
    for (std::string line; std::getline(in, line);) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word)) continue;
        // A line that does not start with a space opens a motion, and the indented ones after it
        // belong to it, so the text must begin with an unindented line.
        if (line[0] != ' ') {
            Motion m;
            m.name = word;
            words >> m.seconds;
            while (words >> word) m.loop = m.loop || word == "loop";
            out.push_back(std::move(m));
            continue;
        }
        Motion& m = out.back();
        if (word == "!") {
            Motion::Cue cue{};
            words >> cue.t >> std::ws;
            std::getline(words, cue.call);
            m.cues.push_back(std::move(cue));
            continue;
        }
        Motion::Track track{.node = word, .of = Motion::Track::Turn, .shape = {}, .keys = {}};
        words >> word;
        if (word[0] == ':')
            track.of = Motion::Track::Weight, track.shape = word.substr(1);
        else if (word == "at")
            track.of = Motion::Track::At;
        else if (word == "by")
            track.of = Motion::Track::By;
        else if (word != "turn")
            throw std::runtime_error("motion " + m.name + ": " + word);
        const bool one = track.of == Motion::Track::Weight;
        // Groups of t x y z, or t and one number for a weight; an incomplete last group is
        // dropped. Keys stay in the order written, so their times must rise for Sampled.
        for (Motion::Key k{}; words >> k.t >> k.v.x && (one || words >> k.v.y >> k.v.z);)
            track.keys.push_back(k);
        if (track.keys.empty())
            throw std::runtime_error("motion " + m.name + ": no keys for " + track.node);
        m.tracks.push_back(std::move(track));
    }
    return out;
}

} // namespace art

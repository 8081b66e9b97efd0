// Builds everything, compares it with what is wanted and looks for faults in the meshes.
#include "art/machines/Machines.h"

#include "art/Support.h"
#include "art/people/Wardrobe.h"
#include "art/props/PropBook.h"
#include "art/shapes/Forms.h"
#include "art/shapes/Labels.h"
#include "engine/Data.h"

#include <map>
#include <set>
#include <sstream>

namespace art {

static void Fault(const std::string& path, const std::string& what) {
    ADD_FAILURE() << path << ": " << what;
}

// One line of the list: the range for the longest side in metres, what the thing rests on, and the
// names of what it must have.
struct Wanted {
    float low = 0, high = 0;
    std::string rest;
    std::vector<std::string> things;
};

static std::string Trimmed(std::string s) {
    while (!s.empty() && s.front() == ' ') s.erase(0, 1);
    while (!s.empty() && s.back() == ' ') s.pop_back();
    return s;
}

static std::map<std::string, Wanted> ReadWanted() {
    std::map<std::string, Wanted> all;
    std::map<std::string, std::vector<std::string>> sets;
    // Splits at commas. A word with "=" stands for a set of words and is replaced by them. The set
    // has to be defined further up, as at() throws for an unknown one.
    auto list = [&](const std::string& text) {
        std::vector<std::string> out;
        std::istringstream in(text);
        for (std::string word; std::getline(in, word, ',');) {
            word = Trimmed(word);
            if (word.starts_with('='))
                out.insert(out.end(), sets.at(word).begin(), sets.at(word).end());
            else if (!word.empty())
                out.push_back(word);
        }
        return out;
    };
    std::istringstream in(ReadList("machines.txt"));
    for (std::string line; std::getline(in, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '=') {
            const size_t cut = line.find(':');
            // The key keeps its "=", which is how the words of other lines refer to it.
            sets[line.substr(0, cut)] = list(line.substr(cut + 1));
            continue;
        }
        std::string cell[4];
        size_t from = 0;
        for (int i = 0; i < 4; ++i) {
            // A cell ends at a space with a bar, and both are skipped; the fourth takes the rest
            // of the line. "a | 1 2 | ground | x" gives "a", "1 2", "ground" and "x".
            const size_t to = i < 3 ? line.find(" |", from) : line.size();
            cell[i] = Trimmed(line.substr(from, to - from));
            from = to + 2;
        }
        Wanted w;
        std::istringstream(cell[1]) >> w.low >> w.high;
        w.rest = cell[2];
        w.things = list(cell[3]);
        all[cell[0]] = std::move(w);
    }
    return all;
}

// Counts faults over the whole mesh and reports each sort once. With 0 for bones the mesh has no
// skin and its weights are not looked at.
static void CheckMesh(const std::string& path, const std::string& node, const Mesh& m,
                      size_t bones) {
    size_t odd = 0, loose = 0;
    float inward = 0, area = 0;
    for (const Vertex& v : m.vertices) {
        const float n = Dot(v.normal, v.normal);
        // Asked as "not within", so that a normal of NaN counts as broken too; such a number fails
        // each comparison. The sum of the coordinates is not finite as soon as one of them is not.
        if (!(n > 0.98f && n < 1.02f) || !std::isfinite(v.pos.x + v.pos.y + v.pos.z)) ++odd;
        int weight = 0;
        for (int i = 0; i < 4; ++i)
            weight += v.skin.weight[i],
                loose += bones && v.skin.weight[i] && v.skin.bone[i] >= bones;
        loose += bones && std::abs(weight - 255) > 2;
    }
    // Only the list of triangles for both levels named here is walked; at() throws if an index
    // points past the vertices.
    for (size_t i = 0; i + 2 < m.lists[Mesh::Both].size(); i += 3) {
        const Vertex &a = m.vertices.at(m.lists[Mesh::Both][i]),
                     &b = m.vertices.at(m.lists[Mesh::Both][i + 1]),
                     &c = m.vertices.at(m.lists[Mesh::Both][i + 2]);
        const Vec3 n = Cross(b.pos - a.pos, c.pos - a.pos), s = a.normal + b.normal + c.normal;
        // The cross product is twice the triangle's area, in both sums alike, so their ratio is
        // right without halving.
        area += Length(n);
        // Compares the side given by the order of the corners with the mean of their normals.
        // Beyond about 107 degrees apart the triangle faces inwards; up to 0.3 % of the surface
        // may, for slivers and sharp folds.
        if (Dot(n, s) < -0.3f * Length(n) * Length(s)) inward += Length(n);
    }
    if (odd) Fault(path, node + ": " + std::to_string(odd) + " broken vertices");
    if (loose) Fault(path, node + ": " + std::to_string(loose) + " vertices with a wrong skin");
    if (inward > 0.003f * area)
        Fault(path, node + ": " + std::to_string(inward / area * 100) +
                        " % of the surface faces inwards");
}

// Tells whether a node acts as a bone, so that a part without triangles of its own still counts as
// visible. Only the first bone of each vertex is looked at.
static bool MovesSkin(const Model& v, int node) {
    return v.skinned >= 0 && std::ranges::any_of(v.nodes[size_t(v.skinned)].plain.vertices,
                                                 [&](const Vertex& vertex) {
                                                     return v.bones[vertex.skin.bone[0]] == node;
                                                 });
}

static void CheckModel(const std::string& path, const Model& v) {
    for (const Node& n : v.nodes) {
        // Only the node that carries the skin is checked against the bones. The max keeps the
        // index within the nodes where skinned is -1.
        for (const Mesh* m : {&n.plain, &n.dye, &n.clear})
            CheckMesh(path, n.name, *m,
                      &n == &v.nodes[size_t(std::max(v.skinned, 0))] ? v.bones.size() : 0);
        // One fault a node is enough, so the loop stops at the first vertex that differs.
        for (const Vertex& q : n.dye.vertices)
            if (q.color != n.dye.vertices[0].color) {
                Fault(path, n.name + ": more than one colour where it can be dyed");
                break;
            }
        // A blend shape is applied vertex by vertex, so it needs as many as the plain mesh.
        for (const BlendShape& s : n.shapes)
            if (s.to.size() != n.plain.vertices.size())
                Fault(path, n.name + ": the blend shape " + s.name + " has other vertices");
        for (const Label& l : n.labels)
            if (l.first + l.count > n.plain.vertices.size())
                Fault(path, n.name + ": the label " + l.text + " has no vertices");
        // A hull is taken from the plain vertices and needs some; the other kinds need a size.
        for (const Collider& c : n.colliders)
            if (c.kind == Collider::Hull ? n.plain.vertices.empty() : c.size.x <= 0)
                Fault(path, n.name + ": an empty collider");
    }
    for (const Motion& m : v.motions)
        for (const Motion::Track& t : m.tracks) {
            const int i = v.Find(t.node);
            if (i < 0) {
                Fault(path, m.name + " moves " + t.node + ", which is not there");
                continue;
            }
            // Only a track of weights refers to a blend shape; any other kind passes once its node
            // is found.
            bool shape = t.of != Motion::Track::Weight;
            for (const BlendShape& s : v.nodes[size_t(i)].shapes)
                shape = shape || s.name == t.shape;
            if (!shape)
                Fault(path, m.name + " moves the shape " + t.shape + ", which is not there");
        }
}

// Sets a model against its line in the list: size, rest and parts. Each thing that does not fit is
// a fault of its own, so one run shows them all.
static void Compare(const std::string& path, const Model& v, const Wanted& w) {
    const auto [lo, hi] = v.Extent();
    const Vec3 size = hi - lo;
    const float longest = std::max({size.x, size.y, size.z});
    char text[99];
    if (longest < w.low || longest > w.high)
        std::snprintf(text, sizeof text, "is %.2f m long, not %.2f to %.2f", longest, w.low,
                      w.high),
            Fault(path, text);
    // Tall things may stand less exactly: 2 cm and a hundredth of the height, which makes 12 cm
    // for one of 10 m.
    const float sink = 0.02f + 0.01f * size.y;
    if (w.rest == "ground" && std::abs(lo.y) > sink)
        std::snprintf(text, sizeof text, "stands at %.3f m", lo.y), Fault(path, text);
    if (w.rest == "water" && !(lo.y < 0 && hi.y > 0)) Fault(path, "does not float");
    if (w.rest == "air" && !(lo.y < 0.01f && hi.y > 0))
        Fault(path, "does not hang about its middle");
    // The first sign tells what is wanted: "~" a motion, ":" a blend shape, "&" a note, otherwise
    // a node. A star at the end of a node's name asks that it can be seen. The word is copied
    // because the star is cut off.
    for (std::string t : w.things) {
        bool there = false;
        if (t[0] == '~')
            for (const Motion& m : v.motions) there = there || m.name == t.substr(1);
        else if (t[0] == ':')
            for (const Node& n : v.nodes)
                for (const BlendShape& s : n.shapes) there = there || s.name == t.substr(1);
        else if (t[0] == '&')
            for (const Node& n : v.nodes)
                for (auto& [key, words] : n.notes) there = there || key == t.substr(1);
        else {
            const bool seen = t.back() == '*';
            if (seen) t.pop_back();
            for (size_t i = 1; i < v.nodes.size() && !there; ++i) {
                if (v.nodes[i].name != t) continue;
                if (!seen) there = true;
                std::vector<bool> below(v.nodes.size()); // the node or what hangs on it
                below[i] = true;
                for (size_t j = i; j < v.nodes.size(); ++j) {
                    // Whatever hangs on a marked node is marked as well. One pass does it only
                    // because parents stand before their children in the list, an order that
                    // models have to keep.
                    if (j > i) below[j] = below[size_t(v.nodes[j].parent)];
                    there = there || (below[j] &&
                                      (v.nodes[j].plain.Triangles() + v.nodes[j].dye.Triangles() +
                                           v.nodes[j].clear.Triangles() ||
                                       MovesSkin(v, int(j))));
                }
            }
        }
        if (!there) Fault(path, "lacks " + t);
    }
}

// Names of all nodes; "Gondola[0..23]" for a row of them.
static std::string NodeList(const Model& v) {
    // The order keeps stems as they first appear, which the map alone would sort by name.
    std::vector<std::string> order;
    std::map<std::string, std::set<int>> rows;
    for (size_t i = 1; i < v.nodes.size(); ++i) {
        const std::string& n = v.nodes[i].name;
        const size_t cut = n.find('[');
        const std::string stem = n.substr(0, cut);
        if (!rows.count(stem)) order.push_back(stem);
        std::set<int>& r = rows[stem];
        // The number is read up to the closing bracket. A set sorts the numbers and drops repeats.
        if (cut != std::string::npos) r.insert(std::stoi(n.substr(cut + 1)));
    }
    std::string out;
    for (const std::string& s : order) {
        const std::set<int>& r = rows[s];
        out += (out.empty() ? "" : ", ") + s;
        // Only the lowest and the highest number are shown, or the one there is: "[0..23]" or
        // "[3]".
        if (!r.empty())
            out += "[" + std::to_string(*r.begin()) +
                   (r.size() > 1 ? ".." + std::to_string(*r.rbegin()) : "") + "]";
    }
    return out;
}

TEST(Machines, AreWhatTheGameNeeds) {
    const Wardrobe wardrobe(DataPath("people"));
    std::map<std::string, Wanted> wanted = ReadWanted();
    for (const Machine& m : Machines()) {
        const Model v = BuildMachine(m.path, &wardrobe);
        if (m.build) CheckModel(m.path, v); // outfits have a test of their own
        // What has been compared is taken off the list, so that whatever is left after the loop
        // was wanted but not built.
        if (const auto w = wanted.find(m.path); w == wanted.end())
            Fault(m.path, "nobody wants it");
        else
            Compare(m.path, v, w->second), wanted.erase(w);
    }
    for (auto& [path, w] : wanted) Fault(path, "has no builder");
}

TEST(Machines, AndPropsHaveTheirWordsOnOneSheet) {
    const Wardrobe wardrobe(DataPath("people"));
    const PropBook props(ReadData("props.txt"));
    std::vector<uint8_t> rgba;
    LabelSheet sheet("", rgba);
    // The model is taken by value because painting changes its uv. All calls share one sheet,
    // which fills up from model to model.
    const auto expectWords = [&](const std::string& path, Model model) {
        sheet.Paint(model);
        for (const Node& n : model.nodes)
            for (const Label& l : n.labels) {
                // The uv is read after painting and turned into pixels. A label that found no
                // space points at the white corner of the sheet, less than 6 pixels from its
                // origin.
                const Vec2 uv = n.plain.vertices[l.first].uv * float(LabelSheet::kSize);
                if (std::max(uv.x, uv.y) < 6) Fault(path, "no room for " + l.text); // white
            }
    };
    for (const std::string& path : props.Paths()) expectWords(path, props.Build(path));
    for (const Machine& m : Machines()) expectWords(m.path, BuildMachine(m.path, &wardrobe));
    // Sixty different signs come last, when the sheet already holds all other words, to show that
    // there is still room for them.
    Model typed; // by players, in the studio
    for (int i = 0; i < 60; ++i)
        Words(typed.Part("Sign" + std::to_string(i), {}), "Sign " + std::to_string(i), 0.1f, 0,
              0xffffff);
    expectWords("the studio's signs", typed);
}

// The cells follow the headings in the test below; a change to one needs the same in the other.
static std::string Row(const Machine& m, const Model& v) {
    const auto [lo, hi] = v.Extent();
    char size[64];
    std::snprintf(size, sizeof size, "%.2f x %.2f x %.2f", hi.x - lo.x, hi.y - lo.y, hi.z - lo.z);
    std::string motions;
    for (const Motion& q : v.motions) motions += (motions.empty() ? "" : ", ") + q.name;
    return std::string(m.path) + '\t' + size + '\t' + std::to_string(v.Triangles()) + '\t' +
           NodeList(v) + '\t' + motions + '\t' + m.use + '\n';
}

TEST(Machines, TableOfThemIsUpToDate) {
    const Wardrobe wardrobe(DataPath("people"));
    std::string table = "path\tsize\ttriangles\tnodes\tmotions\tuse\n";
    for (const Machine& m : Machines()) table += Row(m, BuildMachine(m.path, &wardrobe));
    ExpectTable("machines.tsv", table);
}

} // namespace art

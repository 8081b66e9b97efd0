// Tells piece by piece what a change has made of the town and its machines, in whatever order it is
// built:
//   build/release/tests/SameTown keep FILE   remembers how it is
//   build/release/tests/SameTown FILE        compares, and names what is gone and what is new
#include "art/machines/Machines.h"
#include "art/town/Town.h"
#include "scenes/Townscape.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <fstream>
#include <map>
#include <unordered_map>

namespace art::town {

namespace {

// Breaks the town and its machines into a flat list of pieces, each with the name of its kind, a
// place and a few figures, so that two builds can be compared without regard to order. Keep writes
// such a list to a file. Compare builds the town anew, looks in the kept list for a partner to
// every piece, and tells what has none on either side. Its result is 1 if anything differs.
// TownNow makes the list for both, so whatever it leaves out can change unnoticed.
constexpr float kSame = 0.002f, kTiny = 0.03f, kFar = 1e5f; // metres
constexpr int kSameShade = 3;                                // of 255

// Keep writes these as raw bytes and Kept reads them back, so a piece must hold no pointers, and a
// change of its fields makes older files useless.
struct Piece {
    uint32_t kind; // its name's place in Pieces::kinds
    Vec3 at;
    // Other pieces keep sizes, angles and the like here. They are compared with the same kSame as
    // places.
    std::array<Vec3, 3> more; // of a triangle: its corners
    std::array<Color, 3> colors{};
};

struct Pieces {
    std::vector<std::string> kinds;
    std::vector<Piece> all;

    // Numbers names in the order in which they first come. The numbers hold only within these
    // Pieces, so another list has to be asked by name.
    uint32_t KindOf(const std::string& name) {
        const auto [known, isNew] = places_.try_emplace(name, uint32_t(kinds.size()));
        if (isNew) kinds.push_back(name);
        return known->second;
    }
    void Add(const std::string& name, Vec3 at, Vec3 a = {}, Vec3 b = {}, Vec3 c = {}) {
        all.push_back({KindOf(name), at, {a, b, c}});
    }

private:
    std::unordered_map<std::string, uint32_t> places_;
};

void AddMesh(Pieces& to, const std::string& name, const MeshData& mesh) {
    constexpr const char* kNear[] = {", near", "", ", far"};
    // Spares putting together the long name for every triangle.
    std::map<std::pair<int, Surface>, uint32_t> kinds;
    for (int list = 0; list < 3; ++list)
        for (size_t i = 0; i + 2 < mesh.lists[list].size(); i += 3) {
            std::array<Vertex, 3> v;
            for (size_t k = 0; k < 3; ++k) v[k] = mesh.vertices[mesh.lists[list][i + k]];
            // Slivers whose first two sides come to less than 3 cm are left out.
            if (Distance(v[0].pos, v[1].pos) + Distance(v[1].pos, v[2].pos) < kTiny) continue;
            auto [kind, isNew] = kinds.try_emplace({list, v[0].surface});
            if (isNew)
                kind->second = to.KindOf("triangle of " + name + kNear[list] + ", surface " +
                                         std::to_string(int(v[0].surface)));
            // The centre is the same whichever corner comes first, so the triangle is still found
            // by place when its corners have been turned.
            to.all.push_back({kind->second,
                              (v[0].pos + v[1].pos + v[2].pos) / 3,
                              {v[0].pos, v[1].pos, v[2].pos},
                              {v[0].color, v[1].color, v[2].color}});
        }
}

void AddCells(Pieces& to, const Town& town) {
    // Both lists are read by number, so they have to follow the order of the cell kinds and of the
    // materials.
    constexpr const char *kKinds[] = {"land", "shell", "inside"},
                         *kMaterials[] = {"", " ground", " glass", " water", " trees"};
    for (const Cell& cell : town.cells)
        for (int i = 0; i < MaterialCount; ++i)
            AddMesh(to,
                    kKinds[cell.kind] + (" " + cell.building) + " floor " +
                        std::to_string(cell.floor) + kMaterials[i],
                    cell.mesh[i]);
    for (const Model& model : town.models) {
        AddMesh(to, "model " + model.name, model.solid);
        AddMesh(to, "glass model " + model.name, model.glass);
    }
}

void AddCollider(Pieces& to, const std::string& owner, const Collider& c, const Town& town) {
    // Kind and layer are in the name, so a collider that changes its layer is told as one gone and
    // one new.
    const std::string name =
        owner + "collider " + std::to_string(c.kind) + " of layer " + std::to_string(int(c.layer));
    // Only surfaces have a mesh to look up by c.surface. The others are told by their measures
    // alone.
    if (c.kind != Collider::Surface) return to.Add(name, c.at, c.half, {c.yaw, 0, 0});
    const SurfaceMesh& mesh = town.surfaces[c.surface];
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const Vec3 a = mesh.points[mesh.triangles[i]], b = mesh.points[mesh.triangles[i + 1]],
                   d = mesh.points[mesh.triangles[i + 2]];
        to.Add("triangle of " + name, (a + b + d) / 3, a, b, d);
    }
}

void AddMovers(Pieces& to, const Town& town) {
    for (const Mover& mover : town.movers) {
        const std::string name = "mover " + mover.id + " of " + mover.building + ", ";
        // A stop is only a height, so it goes into y.
        for (const float stop : mover.stops) to.Add(name + "stop", {0, stop, 0});
        for (const Node& node : mover.nodes) {
            // A negative number means that the node has no model.
            const std::string model = node.model < 0 ? "" : town.models[size_t(node.model)].name;
            to.Add(name + node.name + ' ' + model, node.at, node.slide, {node.yaw, node.turn, 0});
            for (const Collider& c : node.colliders) AddCollider(to, name, c, town);
        }
    }
}

// Words and whole choices go into the name, where any change makes another kind. Measures go into
// the vectors, where differences below kSame are forgiven.
void AddSpots(Pieces& to, const Town& town) {
    constexpr std::pair<const char*, std::vector<Spot> Town::*> kSpots[] = {
        {"seat ", &Town::seats},   {"bed ", &Town::beds},         {"lectern ", &Town::lecterns},
        {"board ", &Town::boards}, {"counter ", &Town::counters}, {"place ", &Town::places},
        {"point ", &Town::points}, {"clock ", &Town::clocks},     {"home ", &Town::homes}};
    for (const auto& [name, spots] : kSpots)
        for (const Spot& s : town.*spots)
            to.Add(name + s.id + " in " + s.room + ' ' + s.blanket + s.chair +
                       (s.isBath ? " bath" : ""),
                   s.at, {s.yaw, s.height, 0});
    for (const Gathering& gathering : town.contents.gatherings)
        for (const Guest& g : gathering.guests)
            to.Add("guest " + std::to_string(g.number) + " in " + g.outfit + ", " + g.words + ' ' +
                       std::to_string(g.doing) + std::to_string(g.sex) + std::to_string(g.days),
                   g.at, {g.age, float(g.from), float(g.until)},
                   {g.yaw, g.far, gathering.seenFrom});
    for (const Ornament& o : town.contents.ornaments)
        to.Add("ornament " + std::string(o.path) + " in " + o.room, o.at, {o.yaw, 0, 0});
    for (const SignPlace& s : town.signs)
        to.Add("sign " + s.text + " of " + s.building, s.at, {s.yaw, s.width, s.height});
}

void AddRooms(Pieces& to, const Town& town) {
    // Rooms and shafts are told under the same names, so moving one between the lists is no
    // change.
    for (const auto& list : {town.rooms, town.shafts})
        for (const RoomBox& r : list) {
            to.Add("room " + r.id + " of " + r.building, r.lo, r.hi, {float(r.isWooden), 0, 0});
            for (const Bounds& hole : r.openings) to.Add("opening of " + r.id, hole.lo, hole.hi);
        }
    // Volumes may reach to infinity, and infinity minus infinity is no number and would never
    // count as near. Ends are cut off at 100 km instead, and a missing floor is put at the lower
    // one.
    const auto within = [](Vec3 corner) { return Min(Max(corner, Vec3{-kFar}), Vec3{kFar}); };
    for (const Volume& v : town.volumes)
        to.Add("volume " + v.id + " of use " + std::to_string(v.use), within(v.lo), within(v.hi),
               {v.floor.value_or(-kFar), 0, 0});
}

// Takes a town that it does not use, to fit into the list of functions in TownNow.
void AddMachines(Pieces& to, const Town&) {
    for (const Machine& machine : Machines()) {
        if (machine.outfit) continue; // a person
        const art::Model built = BuildMachine(machine.path);
        const std::string name = "machine " + std::string(machine.path) + ' ';
        for (const art::Node& node : built.nodes) {
            to.Add(name + node.name, node.at, node.turn, node.by);
            // The text is all in the name and the place is always 0, so a changed note shows up as
            // gone and new.
            for (const auto& [words, value] : node.notes)
                to.Add(name + node.name + ": " + words + ' ' + value, {});
            for (const art::Collider& c : node.colliders)
                to.Add(name + node.name + " collider", c.at, c.size);
            for (const Mesh* mesh : {&node.plain, &node.dye, &node.clear})
                AddMesh(to, name + node.name, *mesh);
        }
    }
}

void AddStreets(Pieces& to, const Town& town) {
    // Both lists make pieces called street, told apart only by their measures and by whether they
    // are for cars.
    for (const auto& list : {town.streets, town.roads})
        for (const Street& s : list)
            to.Add("street", s.from, s.to, {s.width, float(s.isForCars), 0});
    // A wire of n points makes n - 1 pieces, one for each stretch.
    for (const auto& wire : town.wires)
        for (size_t i = 1; i < wire.size(); ++i) to.Add("wire", wire[i - 1], wire[i]);
    for (const Tree& t : town.trees)
        to.Add("tree " + std::to_string(t.kind), t.at, {t.yaw, t.size, 0});
    // A colour of 24 bits fits exactly into a float, and one step in it is far more than kSame, so
    // lamps must match in colour exactly.
    for (const Lamp& l : town.lamps)
        to.Add(l.inside ? "lamp indoors" : "lamp", l.at,
               {l.candela, l.reach, float(l.color & 0xffffff)});
}

Pieces TownNow() {
    const Town town = Build(TownTexts());
    Pieces pieces;
    AddCells(pieces, town);
    for (const Collider& c : town.colliders) AddCollider(pieces, "", c, town);
    for (const auto add : {AddMovers, AddSpots, AddRooms, AddStreets, AddMachines})
        add(pieces, town);
    return pieces;
}

void Keep(const Pieces& pieces, const char* file) {
    std::ofstream out(file, std::ios::binary);
    // Kept needs both counts to know where the names end and how many bytes follow.
    out << pieces.kinds.size() << ' ' << pieces.all.size() << '\n';
    for (const std::string& kind : pieces.kinds) out << kind << '\n';
    out.write(reinterpret_cast<const char*>(pieces.all.data()),
              std::streamsize(pieces.all.size() * sizeof(Piece)));
}

Pieces Kept(const char* file) {
    std::ifstream in(file, std::ios::binary);
    size_t kinds = 0, all = 0;
    in >> kinds >> all;
    // Skips the line break after the counts, which would otherwise be read as an empty first name.
    in.ignore();
    Pieces pieces;
    std::string kind;
    while (pieces.kinds.size() < kinds && std::getline(in, kind)) pieces.KindOf(kind);
    pieces.all.resize(all);
    in.read(reinterpret_cast<char*>(pieces.all.data()), std::streamsize(all * sizeof(Piece)));
    // One check is enough for a file that is absent, too short or no such list, as a stream that
    // has failed once stays so.
    if (!in) throw std::runtime_error(std::string("nothing was kept in ") + file);
    return pieces;
}

bool IsNear(Vec3 a, Vec3 b) {
    // Looks at each axis by itself: 1.9 mm off on all three is still near, 2.1 mm on one is not.
    const Vec3 apart = Abs(a - b);
    return std::max({apart.x, apart.y, apart.z}) < kSame;
}

bool IsNear(Color a, Color b) {
    // Compares the three lower bytes and leaves out the highest.
    for (const int shift : {0, 8, 16})
        if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > kSameShade) return false;
    return true;
}

// A triangle may begin at any of its corners.
bool IsSame(const Piece& a, const Piece& b, bool isTriangle) {
    // With a turn of 1, corners 0, 1, 2 are held against 1, 2, 0. The direction round the triangle
    // stays the same, so one that faces the other way is not the same.
    for (size_t turn = 0; turn < (isTriangle ? 3 : 1); ++turn) {
        bool isSame = true;
        for (size_t i = 0; i < 3 && isSame; ++i)
            isSame = IsNear(a.more[i], b.more[(i + turn) % 3]) &&
                     IsNear(a.colors[i], b.colors[(i + turn) % 3]);
        if (isSame) return true;
    }
    return false;
}

// Finds pieces by where they are.
class Heap {
public:
    explicit Heap(const Pieces& pieces) : pieces_(pieces), isTaken_(pieces.all.size()) {
        // Every piece is filed once, under the cell that it lies in.
        for (uint32_t i = 0; i < pieces.all.size(); ++i)
            byPlace_.emplace(PlaceOf(pieces.all[i].kind, pieces.all[i].at, {}), i);
    }
    // Finds a kept piece that is near enough and marks it, so two equal pieces need two partners.
    // The kind must be a number of the kept list.
    bool Take(const Piece& like, uint32_t kind, bool isTriangle) {
        std::array<uint64_t, 8> places;
        // A partner up to 2 mm away may lie in the next cell, so all eight corners around the
        // place are looked up. From x = 0.051 they reach 0.049 and 0.053, on both sides of the
        // border at 0.05.
        for (uint32_t i = 0; i < 8; ++i)
            places[i] =
                PlaceOf(kind, like.at,
                        {i & 1 ? kSame : -kSame, i & 2 ? kSame : -kSame, i & 4 ? kSame : -kSame});
        // Mostly the corners fall into the same cell, which is then searched only once.
        std::ranges::sort(places);
        const auto end = std::unique(places.begin(), places.end());
        for (auto place = places.begin(); place != end; ++place)
            for (auto [at, last] = byPlace_.equal_range(*place); at != last; ++at) {
                const Piece& piece = pieces_.all[at->second];
                // The kind is asked again because different kinds and cells can end up with the
                // same number.
                if (isTaken_[at->second] || piece.kind != kind || !IsNear(piece.at, like.at) ||
                    !IsSame(piece, like, isTriangle))
                    continue;
                return isTaken_[at->second] = true;
            }
        return false;
    }
    // Means what is gone only after all new pieces have been through Take.
    std::vector<Piece> Left() const {
        std::vector<Piece> left;
        for (size_t i = 0; i < isTaken_.size(); ++i)
            if (!isTaken_[i]) left.push_back(pieces_.all[i]);
        return left;
    }

private:
    // Must outlive the heap, and its pieces must stay where they are, since they are found by
    // index. New names do no harm.
    const Pieces& pieces_;
    std::vector<bool> isTaken_;
    std::unordered_multimap<uint64_t, uint32_t> byPlace_;

    static uint64_t PlaceOf(uint32_t kind, Vec3 at, Vec3 aside) {
        // Has to stay wider than twice kSame, or a cell between the corners could be missed in
        // Take.
        constexpr float kWide = 0.05f;
        uint64_t place = kind;
        // Rounds down below zero as well, so the cells are equally wide on both sides of 0. The
        // product may overflow, which for unsigned numbers just wraps round.
        for (const float part : {at.x + aside.x, at.y + aside.y, at.z + aside.z})
            place = place * 0x9e3779b97f4a7c15 + uint64_t(int64_t(std::floor(part / kWide)));
        return place;
    }
};

// The pieces must carry the kind numbers of the list given with them, so gone ones go with the old
// list and new ones with the present one.
void Tell(const char* what, const Pieces& in, const std::vector<Piece>& pieces) {
    constexpr size_t kMostKinds = 60, kMostPieces = 4;
    // Sorts by name, so the report does not depend on the order of building.
    std::map<std::string, std::vector<const Piece*>> byKind;
    for (const Piece& piece : pieces) byKind[in.kinds[piece.kind]].push_back(&piece);
    std::printf("%zu pieces are %s\n", pieces.size(), what);
    size_t told = 0;
    for (const auto& [kind, some] : byKind) {
        // The number of pieces above is complete, but only the first 60 kinds are named.
        if (++told > kMostKinds) return;
        std::printf("  %zu %s\n", some.size(), kind.c_str());
        for (size_t i = 0; i < std::min(some.size(), kMostPieces); ++i) {
            const Piece& p = *some[i];
            std::printf("    at %.3f %.3f %.3f, %06x", p.at.x, p.at.y, p.at.z, p.colors[0]);
            for (const Vec3& m : p.more) std::printf(" | %.3f %.3f %.3f", m.x, m.y, m.z);
            std::puts("");
        }
    }
}

int Compare(const char* file) {
    const Pieces now = TownNow();
    // Not const, because looking up a kind may add its name.
    Pieces before = Kept(file);
    Heap heap(before);
    std::vector<Piece> added;
    for (const Piece& piece : now.all) {
        const std::string& kind = now.kinds[piece.kind];
        // Translates the number of the kind by its name. A name that was not kept gets a fresh
        // number that no kept piece has, so the piece counts as new. Only names that begin with
        // triangle may match with turned corners.
        if (!heap.Take(piece, before.KindOf(kind), kind.starts_with("triangle")))
            added.push_back(piece);
    }
    const std::vector<Piece> gone = heap.Left();
    Tell("gone", before, gone);
    Tell("new", now, added);
    return !gone.empty() || !added.empty();
}

} // namespace

} // namespace art::town

int main(int count, char** words) {
    // The number of words alone decides whether to compare or to keep.
    if (count == 2) return art::town::Compare(words[1]);
    if (count == 3) return art::town::Keep(art::town::TownNow(), words[2]), 0;
    return std::puts("SameTown [keep] FILE"), 1;
}

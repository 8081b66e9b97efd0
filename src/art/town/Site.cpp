/*
 * Collects what the builders place: meshes go into cells found by a text key, while colliders,
 * lamps, seats, beds and signs go into `out`. Open, Shell and Inside create a cell on first use
 * and return the same one for the same key, so separate calls add to one mesh. Props come from the
 * Cupboard, which flattens a model into Furniture once and keeps it; it is the part with a lock,
 * while a Site's own lists have none and belong to one job at a time.
 */
#include "art/town/Site.h"

#include "art/machines/Machines.h"

namespace art::town {

namespace {

std::string BlanketOf(const art::Node& bed) {
    const auto note = std::ranges::find(bed.notes, "blanket", [](auto& n) { return n.first; });
    return note == bed.notes.end() ? "" : note->second;
}

// Column 3 of the matrix is the node's position and column 2 its z axis, from which the yaw is
// taken. One seat below a "Turn" node is enough to make the whole piece turn.
void NoteSpots(Furniture& to, const art::Model& prop, const art::Node& node, const Mat4& place) {
    const Vec3 at = place[3].Xyz();
    const float yaw = YawOf(place[2].Xyz());
    const bool isSeat = node.name == "Sit", isBath = node.name == "Bath";
    if (isSeat || isBath)
        to.seats.push_back({.at = at, .yaw = yaw, .height = at.y, .isBath = isBath});
    to.turns |= isSeat && node.parent >= 0 && prop.nodes[size_t(node.parent)].name == "Turn";
    if (node.name == "Sleep") to.beds.push_back({"", at, yaw, "", at.y, BlanketOf(node)});
}

void HideWords(art::Node& node) { // they are too small to read from standing height
    for (const Label& label : node.labels)
        for (uint32_t i = label.first; i < label.first + label.count; ++i) {
            // Ground colour on the sheet's white pixel makes the lettering vanish into its board.
            node.plain.vertices[i].color = label.ground;
            node.plain.vertices[i].uv = {0, 0};
        }
}

Furniture Made(art::Model prop) {
    Furniture made;
    // Both lists get an entry for each node, skipped ones too, because children look up their
    // parent by index. A parent must therefore come before its children.
    std::vector<Mat4> places;
    std::vector<bool> hidden;
    for (art::Node& node : prop.nodes) {
        const bool hasParent = node.parent >= 0;
        const size_t parent = size_t(node.parent);
        places.push_back(hasParent ? places[parent] * PlaceOf(node) : PlaceOf(node));
        hidden.push_back(node.hidden || (hasParent && hidden[parent]));
        const Mat4& place = places.back();
        // Stands before the skip below, so seats and beds on hidden nodes are noted as well.
        NoteSpots(made, prop, node, place);
        if (node.name == "Steam" && !hidden.back()) made.steam.push_back(place[3].Xyz());
        if (hidden.back() || node.name == "Steam" || node.name == "Quilt")
            continue; // the game's own
        HideWords(node);
        made.solid.Add(node.plain, place);
        made.solid.Add(node.dye, place);
        made.glass.Add(node.clear, place);
    }
    made.box = ExtentOf(made.solid);
    return made;
}

} // namespace

const Furniture& Cupboard::Get(const std::string& path) {
    // Held while building, so a second thread that wants the same prop waits instead of building
    // it again. The reference stays valid later, since a std::map doesn't move its entries.
    std::lock_guard guard(lock_);
    const auto [prop, isNew] = made_.try_emplace(path);
    if (isNew) prop->second = Made(book_.Knows(path) ? book_.Build(path) : BuildMachine(path));
    return prop->second;
}

Cell& Site::Open(float x, float z) {
    const bool isInTown = Rect{-300, -310, 540, 420}.Has(x, z);
    const float size = isInTown ? 60 : 150;
    // Rounds down, also below zero: in town, x = -10 and z = 130 give "t-1,2". Cutting off the
    // fraction would merge the cells on both sides of 0. The letter keeps the two grid sizes
    // apart.
    const int i = int(std::floor(x / size)), k = int(std::floor(z / size));
    Cell& c = cells[(isInTown ? "t" : "w") + std::to_string(i) + "," + std::to_string(k)];
    c.near = isInTown ? 62 : 70;
    return c;
}

Cell& Site::Shell(const House& house) {
    Cell& c = cells["s" + house.id];
    c.kind = Cell::Shell;
    c.building = house.id;
    c.near = 40;
    return c;
}

// A corridor is a part by itself, or whoever looks along one class would see all of them.
Cell& Site::Inside(const House& house, int floor, const Rect& room) {
    constexpr float kWidth = 21; // of a part
    const Rect b = house.Bounds();
    // A house 50 wide gets round(50 / 21) = 2 parts, numbered 0 and 1. A room wider than 31.5 goes
    // to number 2, which such wide rooms of the floor share. The clamp keeps a room at or beyond
    // the outer wall in the nearest part.
    const int parts = std::max(1, int(std::round(b.Width() / kWidth)));
    const int part =
        room.Width() > 1.5f * kWidth
            ? parts
            : std::clamp(int((room.Middle().x - b.x0) / b.Width() * float(parts)), 0, parts - 1);
    Cell& c = cells["i" + house.id + " " + std::to_string(floor) + " " + std::to_string(part)];
    c.kind = Cell::Inside;
    c.building = house.id;
    c.floor = floor;
    c.enclosed = house.kind == "hideout";
    c.near = 40;
    return c;
}

void Site::Add(Cell& c, const Structure& b, Vec3 at, float yaw, bool indoors) {
    const Mat4 m = Move(at) * Turn(yaw);
    c.mesh[Solid].Add(b.solid, m);
    c.mesh[Glass].Add(b.glass, m);
    for (const Structure::Lamp& l : b.lamps)
        Lamp(Apply(m, l.at), l.color, l.candela, l.reach, indoors);
    Roof(b.roof, m);
}

void Site::Roof(const std::vector<Vec3>& corners, const Mat4& at) {
    if (corners.empty()) return;
    SurfaceMesh faces;
    for (const Vec3 corner : corners) faces.points.push_back(Apply(at, corner));
    for (uint32_t i = 0; i < corners.size(); i += 4) {
        // Splits four corners into (0, 1, 2) and (0, 2, 3). A triangle repeats a corner, which
        // leaves one half without area, and that half is dropped. The number of corners must be a
        // multiple of four.
        for (const uint32_t b : {i + 1, i + 2}) { // a face may be a triangle
            const Vec3 p = faces.points[i], q = faces.points[b], r = faces.points[b + 1];
            if (Length(Cross(q - p, r - p)) > 1e-4f)
                faces.triangles.insert(faces.triangles.end(), {i, b, b + 1});
        }
    }
    Collider solid{Collider::Surface, Layer::Wall, faces.points[0]};
    // Read before the faces are added below, so it is the index they are about to get.
    solid.surface = uint32_t(out.surfaces.size());
    out.colliders.push_back(solid);
    out.surfaces.push_back(std::move(faces));
}

void Site::Prop(Cell& c, const char* path, Vec3 at, float yaw, const std::string& room, bool free,
                float scale) {
    const Furniture& f = cupboard.Get(path);
    const Mat4 m = Move(at) * Turn(yaw) * Mat4::Scaling(Vec3{scale});
    // A turning piece is left out of the cell's mesh, which can't move; its seats carry the path
    // in `chair` instead. It still blocks the way.
    if (!f.turns) {
        c.mesh[Solid].Add(f.solid, m);
        c.mesh[Glass].Add(f.glass, m);
    }
    if (!free) {
        Block(Apply(m, f.box.Center()), f.box.Half() * scale, yaw, Layer::Furniture);
    }
    auto note = [&](std::vector<Spot> from, std::vector<Spot>& to) {
        for (Spot s : from) {
            // On a turning piece the spot is the prop's own origin, the point it turns about. y is
            // set to the foot, and the height above it is kept apart.
            s.at = f.turns ? at : Apply(m, s.at);
            s.at.y = at.y;
            if (f.turns) s.chair = path;
            s.height *= scale;
            s.yaw += yaw;
            s.room = room;
            // Counts through the whole list, not per room: the third seat of a Site ends in ".2"
            // whatever its room.
            s.id = room + "." + std::to_string(to.size());
            to.push_back(s);
        }
    };
    note(f.seats, out.seats);
    note(f.beds, out.beds);
    for (const Vec3 steam : f.steam) out.places.push_back({"Steam", Apply(m, steam), 0, room});
}

void Site::Gather(const std::string& place, std::span<const Guest> guests, float seenFrom,
                  Vec3 corner) {
    out.contents.gatherings.push_back({place, {guests.begin(), guests.end()}, seenFrom});
    // Shifts the copies just stored, so the caller's list can be used again with another corner.
    for (Guest& guest : out.contents.gatherings.back().guests) guest.at = guest.at + corner;
}

void Site::Clock(Mesh& m, Vec3 foot, float yaw, float size) {
    PutSign(m, Sign::Clock, foot, yaw, size);
    // Notes the middle of the dial, half the size above the foot, where the hands belong.
    out.clocks.push_back({"", foot + Vec3{0, size / 2, 0}, yaw, "", size});
}

void Site::Box(Vec3 lo, Vec3 hi, Layer layer) {
    // Drops boxes thinner than a millimetre or turned inside out, so callers may pass leftover
    // pieces of wall without checking them.
    if (hi.x - lo.x < 0.001f || hi.y - lo.y < 0.001f || hi.z - lo.z < 0.001f) return;
    out.colliders.push_back({Collider::Box, layer, (lo + hi) * 0.5f, (hi - lo) * 0.5f});
}
void Site::Block(Vec3 at, Vec3 half, float yaw, Layer layer) {
    out.colliders.push_back({Collider::Box, layer, at, half, yaw});
}
void Site::Ramp(Vec3 at, Vec3 half, float yaw, Layer layer) {
    out.colliders.push_back({Collider::Ramp, layer, at, half, yaw});
}

void Site::Sign(Cell& c, const char* id, const std::string& building, Vec3 at, float yaw,
                float height, float depth, Surface s) {
    const Lettering& w = WordsOf(id);
    PutWords(c.mesh[Solid], id, at, yaw, height, depth, s);
    out.signs.push_back({w.text, building, at, yaw, height * Aspect(w), height});
}

} // namespace art::town

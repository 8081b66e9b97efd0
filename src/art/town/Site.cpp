#include "art/town/Site.h"

#include "art/machines/Machines.h"

namespace art::town {

static std::string BlanketOf(const art::Node& bed) {
    const auto note = std::ranges::find(bed.notes, "blanket", [](auto& n) { return n.first; });
    return note == bed.notes.end() ? "" : note->second;
}

const Furniture& Cupboard::Get(const std::string& path) {
    std::lock_guard guard(lock_);
    auto [it, isNew] = made_.try_emplace(path);
    Furniture& f = it->second;
    if (!isNew) return f;
    art::Model p = book_.Knows(path) ? book_.Build(path) : BuildMachine(path);
    std::vector<Mat4> at;
    std::vector<bool> hidden;
    for (art::Node& n : p.nodes) {
        at.push_back(n.parent < 0 ? PlaceOf(n) : at[size_t(n.parent)] * PlaceOf(n));
        hidden.push_back(n.hidden || (n.parent >= 0 && hidden[size_t(n.parent)]));
        const Vec3 o = at.back()[3].Xyz(), z = at.back()[2].Xyz();
        const float yaw = std::atan2(z.x, z.z) * 180 / kPi;
        if (n.name == "Sit" || n.name == "Bath")
            f.seats.push_back({.at = o, .yaw = yaw, .height = o.y, .isBath = n.name == "Bath"});
        f.turns |= n.name == "Sit" && n.parent >= 0 && p.nodes[size_t(n.parent)].name == "Turn";
        if (n.name == "Sleep") f.beds.push_back({"", o, yaw, "", o.y, BlanketOf(n)});
        if (n.name == "Steam" && !hidden.back()) f.steam.push_back(o);
        if (hidden.back() || n.name == "Steam" || n.name == "Quilt") continue; // the game's own
        for (const Label& l : n.labels) // words too small to read from standing height
            for (uint32_t i = l.first; i < l.first + l.count; ++i)
                n.plain.vertices[i].color = l.ground, n.plain.vertices[i].uv = {0, 0};
        f.solid.Add(n.plain, at.back());
        f.solid.Add(n.dye, at.back());
        f.glass.Add(n.clear, at.back());
    }
    f.lo = Vec3{1e9f}, f.hi = Vec3{-1e9f};
    for (const Vertex& v : f.solid.vertices) f.lo = Min(f.lo, v.pos), f.hi = Max(f.hi, v.pos);
    return f;
}

Cell& Site::Open(float x, float z) {
    const bool town = x > -300 && x < 540 && z > -310 && z < 420;
    const float size = town ? 60 : 150;
    const int i = int(std::floor(x / size)), k = int(std::floor(z / size));
    Cell& c = cells[(town ? "t" : "w") + std::to_string(i) + "," + std::to_string(k)];
    c.near = town ? 62 : 70;
    return c;
}

Cell& Site::Shell(const House& h) {
    Cell& c = cells["s" + h.id];
    c.kind = Cell::Shell;
    c.building = h.id;
    c.near = 40;
    return c;
}

// A corridor is a part by itself, or whoever looks along one class would see all of them.
Cell& Site::Inside(const House& h, int floor, const Rect& room) {
    constexpr float width = 21;
    const Rect b = h.Bounds();
    const int parts = std::max(1, int(std::round(b.Width() / width)));
    const int part =
        room.Width() > 1.5f * width
            ? parts
            : std::clamp(int((room.Middle().x - b.x0) / b.Width() * float(parts)), 0, parts - 1);
    Cell& c = cells["i" + h.id + " " + std::to_string(floor) + " " + std::to_string(part)];
    c.kind = Cell::Inside;
    c.building = h.id;
    c.floor = floor;
    c.enclosed = h.kind == "hideout";
    c.near = 40;
    return c;
}

void Site::Add(Cell& c, const Building& b, Vec3 at, float yaw, bool indoors) {
    const Mat4 m = Move(at) * Turn(yaw);
    c.mesh[Solid].Add(b.solid, m);
    c.mesh[Glass].Add(b.glass, m);
    for (const Building::Lamp& l : b.lamps)
        Lamp(Apply(m, l.at), l.color, l.candela, l.reach, indoors);
    Roof(b.roof, m);
}

void Site::Roof(const std::vector<Vec3>& corners, const Mat4& at) {
    if (corners.empty()) return;
    SurfaceMesh faces;
    for (const Vec3 corner : corners) faces.points.push_back(Apply(at, corner));
    for (uint32_t i = 0; i < corners.size(); i += 4) {
        const auto add = [&](uint32_t b, uint32_t c) { // a face may be a triangle
            const Vec3 p = faces.points[i], q = faces.points[i + b], r = faces.points[i + c];
            if (Length(Cross(q - p, r - p)) > 1e-4f)
                faces.triangles.insert(faces.triangles.end(), {i, i + b, i + c});
        };
        add(1, 2), add(2, 3);
    }
    Collider solid{Collider::Surface, Layer::Wall, faces.points[0]};
    solid.surface = uint32_t(out.surfaces.size());
    out.colliders.push_back(solid);
    out.surfaces.push_back(std::move(faces));
}

void Site::Prop(Cell& c, const char* path, Vec3 at, float yaw, const std::string& room, bool free,
                float scale) {
    const Furniture& f = cupboard.Get(path);
    const Mat4 m = Move(at) * Turn(yaw) * Mat4::Scaling(Vec3{scale});
    if (!f.turns) {
        c.mesh[Solid].Add(f.solid, m);
        c.mesh[Glass].Add(f.glass, m);
    }
    if (!free) {
        const Vec3 half = (f.hi - f.lo) * 0.5f * scale;
        Block(Apply(m, (f.lo + f.hi) * 0.5f), half, yaw, Layer::Furniture);
    }
    auto note = [&](std::vector<Spot> from, std::vector<Spot>& to) {
        for (Spot s : from) {
            s.at = f.turns ? at : Apply(m, s.at);
            s.at.y = at.y;
            if (f.turns) s.chair = path;
            s.height *= scale;
            s.yaw += yaw;
            s.room = room;
            s.id = room + "." + std::to_string(to.size());
            to.push_back(s);
        }
    };
    note(f.seats, out.seats);
    note(f.beds, out.beds);
    for (const Vec3 steam : f.steam) out.places.push_back({"Steam", Apply(m, steam), 0, room});
}

void Site::Clock(Mesh& m, Vec3 foot, float yaw, float size) {
    PutSign(m, Sign::Clock, foot, yaw, size);
    out.clocks.push_back({"", foot + Vec3{0, size / 2, 0}, yaw, "", size});
}

void Site::Box(Vec3 lo, Vec3 hi, Layer layer) {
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
    const Mesh::Lod keep = c.mesh[Solid].lod;
    PutWords(c.mesh[Solid], id, at, yaw, height, depth, s);
    c.mesh[Solid].lod = keep;
    out.signs.push_back({w.text, building, at, yaw, height * Aspect(w), height});
}

} // namespace art::town

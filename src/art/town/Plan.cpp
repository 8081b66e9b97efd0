/*
 * Turns the two JSON texts into the flat lists of a Plan. The constructor checks and parses both,
 * reads ground, waters and streets, then each building, then what belongs to the town itself, and
 * last the points of the timetables. Whatever a building holds is written from its own corner and
 * passes through Corner into the town's coordinates; kWorld does the same for the rest and adds
 * nothing. Faults leave as std::runtime_error. CropTo afterwards cuts a finished plan down to a
 * piece, and the Find methods look things up by id.
 */
#include "art/town/Plan.h"

// Has to stand before the include, since the library reads it while it is being compiled.
#define JSON_DIAGNOSTICS 1 // faults name the place: /buildings/3/roof
#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace art::town {

namespace {

using nlohmann::json;

// What a building holds is measured from its own corner. The sums are made of longer numbers, so
// that each gives what one would have written.
struct Corner {
    double x = 0, y = 0, z = 0;
    // A null or a text throws here, so a gap in the plan does not turn into a zero.
    float X(const json& number) const { return float(x + number.get<double>()); }
    float Y(const json& number) const { return float(y + number.get<double>()); }
    float Z(const json& number) const { return float(z + number.get<double>()); }
    Vec3 Spot(const json& j) const { return {X(j.at("x")), Y(j.at("y")), Z(j.at("z"))}; }
    // The list goes x0, z0, x1, z1, so its even places move with x and its odd ones with z.
    art::town::Rect Rect(const json& j) const {
        return {X(j.at(0)), Z(j.at(1)), X(j.at(2)), Z(j.at(3))};
    }
};
constexpr Corner kWorld;

// A place beyond the horizon would take the ground with it.
void CheckNumbers(const std::string& file, std::string_view text) {
    // Works on the raw text, before parsing, because a parsed value no longer knows its line. A
    // minus sign is no digit and is passed over, so -150000 is read as 150000 and refused just the
    // same.
    constexpr float kFarthest = 100'000;
    int line = 1;
    const char* const end = text.data() + text.size();
    for (const char* at = text.data(); at != end; ++at) {
        line += *at == '\n';
        // Jumps to the closing mark, so that the digits of an id such as "road_2" are not taken
        // for a number.
        if (*at == '"') at = std::find(at + 1, end - 1, '"'); // no text in it has marks
        if (!std::isdigit(uint8_t(*at))) continue;
        float number = 0;
        const auto [stop, fault] = std::from_chars(at, end, number);
        // A number too large for a float comes back as a fault and not as a value, so both have to
        // be asked.
        if (fault != std::errc() || number > kFarthest)
            throw std::runtime_error(file + " line " + std::to_string(line) + ": " +
                                     std::string(at, stop) + " is too far away");
        // The loop steps on by one itself. Without this, "120.5" would be looked at again from its
        // second digit.
        at = stop - 1;
    }
}

// What is missing in it reads as null, which no number takes.
json Parsed(const char* file, std::string_view text) {
    CheckNumbers(file, text);
    try {
        return json::parse(text);
    } catch (const json::exception& fault) {
        // This is no json::exception, so the handler of the constructor lets it pass and the name
        // of the file stays right.
        throw std::runtime_error(std::string(file) + ": " + fault.what());
    }
}

void Expect(bool isSo, const std::string& fault) {
    if (!isSo) throw std::runtime_error("town.json: " + fault);
}

// The empty name is what VolumeOf puts in for a volume without a use, which makes it an Area.
constexpr struct NamedUse {
    std::string_view name;
    Volume::Use use;
} kUses[] = {{"", Volume::Area},
             {"place", Volume::Place},
             {"detail", Volume::Detail},
             {"ground", Volume::Ground}};

// Where its box has no number, it has no end.
Volume VolumeOf(const json& j, const Corner& corner) {
    const std::string id = j.at("id"), use = j.value("use", "");
    const auto known = std::ranges::find(kUses, use, &NamedUse::name);
    // Must come before known->use is read, for an unknown name leaves known at the end of the
    // table.
    Expect(known != std::end(kUses), id + " has an unknown use");
    const double from[] = {corner.x, corner.y, corner.z};
    // The box goes x0, y0, z0, x1, y1, z1: i % 3 picks the axis, and i < 3 tells the lower side
    // from the upper. From a corner at (100, 4, -50), the box [0, 0, 0, 10, null, 8] reaches from
    // (100, 4, -50) to (110, infinity, -42).
    const auto edge = [&](size_t i) {
        const json& number = j.at("box").at(i);
        return number.is_null() ? (i < 3 ? -INFINITY : INFINITY)
                                : float(from[i % 3] + number.get<double>());
    };
    Volume volume{id, {edge(0), edge(1), edge(2)}, {edge(3), edge(4), edge(5)}, known->use};
    if (j.contains("floor")) volume.floor = corner.Y(j["floor"]);
    return volume;
}

// Of whatever has none in the plan.
uint32_t DiceOf(std::string_view name, uint32_t seed = 0) {
    // Depends on the letters and their order alone, so a name gives the same number in each run:
    // "ab" gives 97 * 31 + 98 = 3105, "ba" gives 3135. Long names overflow, which for unsigned
    // numbers just wraps round.
    for (const char letter : name) seed = seed * 31 + uint8_t(letter);
    return seed;
}

uint32_t DiceOf(const json& j, std::string_view name) {
    // Read as signed, so the plan may hold negative dice; -1 becomes 4294967295.
    return j.contains("dice") ? uint32_t(j["dice"].get<int32_t>()) : DiceOf(name);
}

// The id comes separately, because in the timetables it is the key of the point and not a member
// of it. An "in" that is not a text counts as outdoors and leaves the name empty.
void AddPoint(Plan& plan, const std::string& id, const json& p, const Corner& corner) {
    const bool isIndoors = p.contains("in") && p["in"].is_string();
    plan.points.push_back(
        {id, corner.Spot(p), p.at("yaw"), isIndoors ? p["in"].get<std::string>() : ""});
}

// What both the town and a building may have.
void AddContents(Plan& plan, const json& j, const Corner& corner) {
    const auto each = [&](const char* list, auto&& add) {
        // A list that is absent adds nothing, so neither a building nor the town needs to have all
        // three.
        if (j.contains(list))
            for (const json& one : j[list]) add(one);
    };
    each("objects", [&](const json& o) {
        Thing thing{o.at("id"), o.at("kind"), corner.Rect(o.at("rect"))};
        // Levels come from a list alone; a "y" that is a single number is passed over.
        if (o.contains("y") && o["y"].is_array())
            for (const json& level : o["y"]) thing.levels.push_back(corner.Y(level));
        plan.things.push_back(thing);
    });
    each("points", [&](const json& p) { AddPoint(plan, p.at("id"), p, corner); });
    each("volumes", [&](const json& v) { plan.volumes.push_back(VolumeOf(v, corner)); });
}

// The ground is the height of the corner itself, while roof, floors, parts and doors are measured
// up from it.
House HouseOf(const json& building, const Corner& corner) {
    House house{building.at("id"), building.at("kind"), building.at("district"), float(corner.y),
                corner.Y(building.at("roof"))};
    house.home = building.value("home_point", "");
    house.at = {float(corner.x), float(corner.y), float(corner.z)};
    // The seed 7 keeps the house apart from a room whose dice come from the same name, as in
    // OnlyRoomOf. A "dice" in the building goes to that room and not to the house.
    house.dice = DiceOf(house.id, 7);
    for (const json& floor : building.at("floors")) house.floors.push_back(corner.Y(floor));
    for (const json& part : building.at("parts"))
        house.parts.push_back(
            {corner.Rect(part.at("rect")), corner.Y(part.at("y0")), corner.Y(part.at("y1"))});
    for (const json& door : building.at("entrances")) {
        const Vec3 at = corner.Spot(door);
        // A Door has its height last, after yaw and width, so the spot cannot be handed over in
        // one go.
        house.entrances.push_back({at.x, at.z, door.at("yaw"), door.at("width"), at.y});
    }
    // House::Bounds and OnlyRoomOf read the first part, and OnlyRoomOf the first floor, without
    // asking whether there is one.
    Expect(!house.parts.empty() && !house.floors.empty(), house.id + " has no parts or no floors");
    return house;
}

Room RoomOf(const json& r, const House& house, const Corner& corner) {
    const json& box = r.at("box");
    // The box has six numbers with the heights at 1 and 4, so the floor plan is made of the other
    // four.
    const Rect floor{corner.X(box.at(0)), corner.Z(box.at(2)), corner.X(box.at(3)),
                     corner.Z(box.at(5))};
    Room room{r.at("id"), house.id, floor, corner.Y(box.at(1)), corner.Y(box.at(4))};
    room.dice = DiceOf(r, room.id);
    for (const json& d : r.at("doors"))
        room.doors.push_back({corner.X(d.at(0)), corner.Z(d.at(1)), d.at(2), d.at(3), room.y0});
    if (r.contains("seats")) {
        const json& s = r["seats"];
        // x and z are a place and move with the corner; dx and dz are steps from seat to seat and
        // stay as they are. A room without seats keeps zero rows.
        room.seats = {s.at("rows"), s.at("cols"), corner.X(s.at("x")), corner.Z(s.at("z")),
                      s.at("dx"),   s.at("dz"),   s.at("yaw")};
    }
    return room;
}

// Shops and halls whose ground floor the plan leaves open have one.
bool HasOneRoom(const House& house) {
    constexpr std::string_view kKinds[] = {"shop",   "stand",      "hall",   "archery hall",
                                           "stable", "restaurant", "shrine", "club house"};
    return std::ranges::count(kKinds, house.kind);
}

Room OnlyRoomOf(const House& house, uint32_t dice) {
    // With a floor above, the room ends 0.25 below it. Otherwise the lower of two limits counts:
    // with its floor at 0.5 and its roof at 4.5, a shop ends at min(4.25, 3.9) = 3.9, and a hall
    // at min(4.25, 6.5) = 4.25.
    const float high = house.kind == "hall" ? 6 : 3.4f;
    const float top = house.floors.size() > 1
                          ? house.floors[1] - 0.25f
                          : std::min(house.roof - 0.25f, house.floors[0] + high);
    return {.id = house.id + "_in",
            .building = house.id,
            .rect = house.parts[0].rect.Grown(-0.25f),
            .y0 = house.floors[0],
            .y1 = top,
            .dice = dice};
}

void AddBuilding(Plan& plan, const json& b) {
    const Corner corner{b.at("at").at(0), b.at("at").at(1), b.at("at").at(2)};
    const House house = HouseOf(b, corner);
    // A list of rooms, even an empty one, keeps the room of HasOneRoom from being made.
    if (b.contains("rooms"))
        for (const json& r : b["rooms"]) plan.rooms.push_back(RoomOf(r, house, corner));
    else if (HasOneRoom(house))
        plan.rooms.push_back(OnlyRoomOf(house, DiceOf(b, house.id)));
    if (b.contains("stairs"))
        for (const json& s : b["stairs"])
            plan.stairs.push_back({s.at("id"), house.id, corner.Rect(s.at("rect")),
                                   corner.Y(s.at("y0")), corner.Y(s.at("y1")), s.at("run"),
                                   s.at("yaw"), s.at("width"), s.at("kind") == "U"});
    AddContents(plan, b, corner);
    plan.houses.push_back(house);
}

Flat FlatOf(const json& j) {
    // Any axis but x and z makes the flat Even, and y1 then says nothing; where it is absent it is
    // 0.
    const std::string axis = j.value("axis", "");
    return {
        j.at("id"), j.at("kind"),       kWorld.Rect(j.at("rect")),
        j.at("y"),  j.value("y1", 0.f), axis == "x" ? Flat::X : axis == "z" ? Flat::Z : Flat::Even};
}

void AddGround(Plan& plan, const json& j) {
    plan.bounds = kWorld.Rect(j.at("bounds"));
    plan.sea = j.at("sea").at("surface");
    plan.shore = j.at("sea").at("shore_z");
    const json& raster = j.at("ground");
    plan.gridX = raster.at("x0");
    plan.gridZ = raster.at("z0");
    plan.cell = raster.at("cell");
    plan.nx = raster.at("nx");
    plan.nz = raster.at("nz");
    plan.heights = raster.at("h").get<std::vector<float>>();
    // CropRaster finds a height at k * nx + i without checking, so the count has to be exact. The
    // sizes are widened before they are multiplied, so that the product does not overflow an int.
    Expect(plan.nx > 1 && plan.nz > 1 && plan.heights.size() == size_t(plan.nx) * size_t(plan.nz),
           "the ground needs a height for each of its points");
    for (const json& flat : j.at("flats")) plan.flats.push_back(FlatOf(flat));
    for (const json& t : j.at("trees"))
        plan.woods.push_back(
            {t.at("id"), t.at("kind"), kWorld.Rect(t.at("rect")), t.at("spacing"), t.at("patchy")});
}

// Takes the three numbers as they come. For a river they are a place, for a bridge x, z and its
// length.
Vec3 ThreeOf(const json& p) { return {p.at(0), p.at(1), p.at(2)}; }

void AddWaters(Plan& plan, const json& j) {
    for (const json& w : j.at("water")) {
        Pond pond{w.at("id"), w.at("kind"), {}, w.at("surface"), w.at("bed"), w.at("dig")};
        for (const json& p : w.at("polygon")) pond.shape.push_back({p.at(0), p.at(1)});
        // CropTo judges a pond by its first corner, so there must be one.
        Expect(!pond.shape.empty(), pond.id + " has no shape");
        plan.ponds.push_back(pond);
    }
    for (const json& p : j.at("river").at("points")) plan.river.push_back(ThreeOf(p));
    for (const json& p : j.at("coaster")) plan.coaster.push_back(ThreeOf(p));
}

void AddStreets(Plan& plan, const json& j) {
    for (const json& r : j.at("roads")) {
        Road road{r.at("id"), r.at("kind"), r.at("width"), r.at("walk"), {}, {}};
        for (const json& p : r.at("points"))
            road.line.push_back(p.size() == 3 ? ThreeOf(p) : Vec3{p.at(0), 0, p.at(1)});
        for (const json& b : r.at("bridges")) road.bridges.push_back(ThreeOf(b));
        plan.roads.push_back(road);
    }
    for (const json& z : j.at("zebras")) plan.zebras.push_back(kWorld.Rect(z.at("rect")));
    for (const json& c : j.at("crossings"))
        if (c.at("signals")) plan.crossings.push_back({c.at("x"), c.at("z")});
    for (const json& r : j.at("traffic")) {
        plan.traffic.push_back({r.at("id"), {}});
        for (const json& p : r.at("corners"))
            plan.traffic.back().corners.push_back({p.at(0), p.at(1)});
    }
    for (const json& f : j.at("fences")) {
        Plan::Fence fence{f.at("id"), f.at("kind"), f.at("height"), {}, {}};
        for (const json& p : f.at("points")) fence.line.push_back({p.at(0), p.at(1)});
        for (const json& p : f.at("gates")) fence.gates.push_back(ThreeOf(p));
        plan.fences.push_back(fence);
    }
}

// The raster keeps its lines, so that a piece has the heights of the whole.
void CropRaster(Plan& plan, const Rect& area) {
    const float cell = plan.cell;
    // The low sides round down and the high sides up, so the piece covers the area as far as the
    // raster goes. With gridX -100 and cells of 4, an area from -51 to -30 takes columns 12 to 18,
    // which lie at -52 to -28.
    const int west = std::max(0, int((area.x0 - plan.gridX) / cell)),
              south = std::max(0, int((area.z0 - plan.gridZ) / cell)),
              east = std::min(plan.nx - 1, int(std::ceil((area.x1 - plan.gridX) / cell))),
              north = std::min(plan.nz - 1, int(std::ceil((area.z1 - plan.gridZ) / cell)));
    std::vector<float> piece;
    // The rows still have their old length here, so nx may change only after the copying.
    for (int k = south; k <= north; ++k)
        for (int i = west; i <= east; ++i) piece.push_back(plan.heights[size_t(k * plan.nx + i)]);
    plan.heights = std::move(piece);
    plan.gridX += float(west) * cell;
    plan.gridZ += float(south) * cell;
    plan.nx = east - west + 1;
    plan.nz = north - south + 1;
}

// The first of several with the same id wins. The reference points into the list and does not
// outlive a change to it, such as CropTo makes.
template <class T> const T& Named(const std::vector<T>& list, std::string_view id) {
    for (const T& t : list)
        if (t.id == id) return t;
    throw std::runtime_error("the plan has no " + std::string(id));
}

} // namespace

Rect House::Bounds() const {
    // Starts from a part and not from an empty Rect, which would draw the origin of the town into
    // the bounds.
    Rect r = parts[0].rect;
    for (const Part& p : parts)
        r = {std::min(r.x0, p.rect.x0), std::min(r.z0, p.rect.z0), std::max(r.x1, p.rect.x1),
             std::max(r.z1, p.rect.z1)};
    return r;
}

int House::FloorAt(float y) const {
    int floor = 0;
    // The last floor that fits wins, so the floors must go upwards. The 0.6 lets somebody on the
    // last steps count as upstairs: with floors at 0 and 3.4, a height of 2.9 is on floor 1 and
    // 2.7 on floor 0. Anything lower than all of them is on floor 0.
    for (size_t i = 0; i < floors.size(); ++i)
        if (y > floors[i] - 0.6f) floor = int(i);
    return floor;
}

// Works on its own copy. Rooms and stairs belong to the plan and know the house by its id, so they
// do not move along.
House Moved(House house, Vec3 by) {
    house.at = house.at + by;
    house.ground += by.y;
    house.roof += by.y;
    for (float& floor : house.floors) floor += by.y;
    for (Part& part : house.parts) {
        part.rect = part.rect.Moved(by.x, by.z);
        part.y0 += by.y;
        part.y1 += by.y;
    }
    for (Door& door : house.entrances) {
        door.x += by.x;
        door.y += by.y;
        door.z += by.z;
    }
    return house;
}

// The handler surrounds the whole constructor. By the time it runs the members are gone, so it
// uses nothing but the fault.
Plan::Plan(std::string_view town, std::string_view timetables) try {
    const json j = Parsed("town.json", town), times = Parsed("timetables.json", timetables);
    for (const auto add : {AddGround, AddWaters, AddStreets}) add(*this, j);
    for (const json& b : j.at("buildings")) AddBuilding(*this, b);
    // Comes after the buildings and before the timetables, which decides between equal ids:
    // FindPoint meets a building's point first, then the town's, then a timetable's.
    AddContents(*this, j, kWorld);
    for (const auto& [id, p] : times.at("points").items()) AddPoint(*this, id, p, kWorld);
} catch (const nlohmann::json::exception& fault) {
    throw std::runtime_error(std::string("town.json: ") + fault.what());
}

void Plan::CropTo(const Rect& area) {
    CropRaster(*this, area);
    // The bounds follow the lines of the raster and not the area asked for, and all that comes
    // below is judged by them.
    bounds = {gridX, gridZ, gridX + cell * float(nx - 1), gridZ + cell * float(nz - 1)};

    const auto keep = [](auto& list, auto isInside) {
        std::erase_if(list, [&](const auto& one) { return !isInside(one); });
    };
    keep(houses, [&](const House& house) {
        // A house stays only if it lies inside as a whole; both corners of its bounds are asked.
        const Rect r = house.Bounds();
        return bounds.Has(r.x0, r.z0) && bounds.Has(r.x1, r.z1);
    });
    // Looks among the houses that are left, so the houses must be cropped before rooms and stairs.
    const auto isKept = [&](const auto& one) {
        return std::ranges::any_of(houses,
                                   [&](const House& house) { return house.id == one.building; });
    };
    keep(rooms, isKept);
    keep(stairs, isKept);
    // A wood that merely touches the piece stays, with its whole rectangle.
    keep(woods, [&](const Wood& w) { return bounds.Meets(w.rect); });
    keep(ponds, [&](const Pond& p) { return bounds.Has(p.shape[0].x, p.shape[0].y); });
    keep(points, [&](const Point& p) { return bounds.Has(p.at.x, p.at.z); });
    // One point inside keeps the whole fence. A fence that crosses the piece without a point in it
    // goes.
    keep(fences, [&](const Fence& f) {
        return std::ranges::any_of(f.line, [&](Vec2 p) { return bounds.Has(p.x, p.y); });
    });
    river.clear();
    coaster.clear();
}

const House& Plan::FindHouse(std::string_view id) const { return Named(houses, id); }
const Thing& Plan::FindThing(std::string_view id) const { return Named(things, id); }
const Point& Plan::FindPoint(std::string_view id) const { return Named(points, id); }

bool Plan::IsOnPlaza(float x, float z) const {
    return std::ranges::any_of(
        things, [&](const Thing& it) { return it.kind == "plaza" && it.rect.Has(x, z); });
}

} // namespace art::town

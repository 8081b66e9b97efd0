#include "art/town/Plan.h"

#define JSON_DIAGNOSTICS 1 // faults name the place: /buildings/3/roof
#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace art::town {

namespace {

using nlohmann::json;

Rect RectOf(const json& j) { return {j.at(0), j.at(1), j.at(2), j.at(3)}; }

// A place beyond the horizon would take the ground with it.
void CheckNumbers(const std::string& file, std::string_view text) {
    constexpr float kFarthest = 100'000;
    int line = 1;
    const char* const end = text.data() + text.size();
    for (const char* at = text.data(); at != end; ++at) {
        line += *at == '\n';
        if (*at == '"') at = std::find(at + 1, end - 1, '"'); // no text in it has marks
        if (!std::isdigit(uint8_t(*at))) continue;
        float number = 0;
        const auto [stop, fault] = std::from_chars(at, end, number);
        if (fault != std::errc() || number > kFarthest)
            throw std::runtime_error(file + " line " + std::to_string(line) + ": " +
                                     std::string(at, stop) + " is too far away");
        at = stop - 1;
    }
}

// What is missing in it reads as null, which no number takes.
json Parsed(const char* file, std::string_view text) {
    CheckNumbers(file, text);
    try {
        return json::parse(text);
    } catch (const json::exception& fault) {
        throw std::runtime_error(std::string(file) + ": " + fault.what());
    }
}

void Expect(bool isSo, const std::string& fault) {
    if (!isSo) throw std::runtime_error("town.json: " + fault);
}

// Where its box has no number, it has no end.
Volume VolumeOf(const json& j) {
    constexpr std::pair<std::string_view, Volume::Use> kUses[] = {{"", Volume::Area},
                                                                  {"place", Volume::Place},
                                                                  {"detail", Volume::Detail},
                                                                  {"ground", Volume::Ground}};
    const std::string id = j.at("id"), use = j.value("use", "");
    const auto* const known =
        std::ranges::find(kUses, use, &std::pair<std::string_view, Volume::Use>::first);
    Expect(known != std::end(kUses), id + " has an unknown use");
    const auto edge = [&](size_t i) {
        const json& number = j.at("box").at(i);
        return number.is_null() ? (i < 3 ? -INFINITY : INFINITY) : number.get<float>();
    };
    Volume volume{id, {edge(0), edge(1), edge(2)}, {edge(3), edge(4), edge(5)}, known->second};
    if (j.contains("floor")) volume.floor = j["floor"].get<float>();
    return volume;
}

template <class T> const T& Named(const std::vector<T>& list, std::string_view id) {
    for (const T& t : list)
        if (t.id == id) return t;
    throw std::runtime_error("the plan has no " + std::string(id));
}

} // namespace

Rect House::Bounds() const {
    Rect r = parts[0].rect;
    for (const Part& p : parts)
        r = {std::min(r.x0, p.rect.x0), std::min(r.z0, p.rect.z0), std::max(r.x1, p.rect.x1),
             std::max(r.z1, p.rect.z1)};
    return r;
}

Plan::Plan(std::string_view town, std::string_view timetables) try {
    json j = Parsed("town.json", town), times = Parsed("timetables.json", timetables);
    bounds = RectOf(j["bounds"]);
    sea = j["sea"]["surface"];
    shore = j["sea"]["shore_z"];
    json& g = j["ground"];
    gridX = g["x0"], gridZ = g["z0"], cell = g["cell"], nx = g["nx"], nz = g["nz"];
    heights = g["h"].get<std::vector<float>>();
    Expect(nx > 1 && nz > 1 && heights.size() == size_t(nx) * size_t(nz),
           "the ground needs a height for each of its points");
    for (auto& f : j["flats"]) {
        const std::string axis = f.value("axis", "");
        flats.push_back({f["id"], f["kind"], RectOf(f["rect"]), f["y"], f.value("y1", 0.f),
                         axis == "x"   ? 1
                         : axis == "z" ? 2
                                       : 0});
    }
    for (auto& r : j["roads"]) {
        Road q{r["id"], r["kind"], r["width"], r["walk"], {}, {}};
        for (auto& p : r["points"])
            q.line.push_back(p.size() == 3 ? Vec3{p[0], p[1], p[2]} : Vec3{p[0], 0, p[1]});
        for (auto& b : r["bridges"]) q.bridges.push_back({b[0], b[1], b[2]});
        roads.push_back(q);
    }
    for (auto& w : j["water"]) {
        Pond q{w["id"], w["kind"], {}, w["surface"], w["bed"], w["dig"]};
        for (auto& p : w["polygon"]) q.shape.push_back({p[0], p[1]});
        Expect(!q.shape.empty(), q.id + " has no shape");
        ponds.push_back(q);
    }
    for (auto& p : j["river"]["points"]) river.push_back({p[0], p[1], p[2]});
    for (auto& p : j["coaster"]) coaster.push_back({p[0], p[1], p[2]});
    for (auto& b : j["buildings"]) {
        House h{b["id"],
                b["name"],
                b["kind"],
                b["district"],
                b["ground"],
                b["roof"],
                b["floors"].get<std::vector<float>>(),
                {},
                {},
                b.value("home_point", "")};
        for (auto& p : b["parts"]) h.parts.push_back({RectOf(p["rect"]), p["y0"], p["y1"]});
        for (auto& e : b["entrances"])
            h.entrances.push_back({e["x"], e["z"], e["yaw"], e["width"], e["y"]});
        Expect(!h.parts.empty() && !h.floors.empty(), h.id + " has no parts or no floors");
        houses.push_back(h);
    }
    for (auto& r : j["rooms"]) {
        auto& b = r["box"];
        Room q{r["id"], r["building"], r["name"], {b[0], b[2], b[3], b[5]}, b[1], b[4], {}, {}};
        for (auto& d : r["doors"]) q.doors.push_back({d[0], d[1], d[2], d[3], q.y0});
        if (r.contains("seats")) {
            auto& s = r["seats"];
            q.seats = {s["rows"], s["cols"], s["x"], s["z"], s["dx"], s["dz"], s["yaw"]};
        }
        rooms.push_back(q);
    }
    for (const House& h :
         houses) { // shops and halls whose ground floor the plan leaves open get one room
        const bool known =
            std::ranges::any_of(rooms, [&](const Room& r) { return r.building == h.id; });
        const bool shop = h.kind == "shop" || h.kind == "stand" || h.kind == "hall" ||
                          h.kind == "archery hall" || h.kind == "stable" ||
                          h.kind == "restaurant" || h.kind == "shrine" || h.id == "clubhouse";
        if (known || !shop) continue;
        const Rect r = h.parts[0].rect;
        const float top =
            h.floors.size() > 1
                ? h.floors[1] - 0.25f
                : std::min(h.roof - 0.25f, h.floors[0] + (h.kind == "hall" ? 6.f : 3.4f));
        rooms.push_back({h.id + "_in", h.id, h.name, r.Grown(-0.25f), h.floors[0], top, {}, {}});
    }
    for (auto& s : j["stairs"])
        stairs.push_back({s["id"], s["building"], RectOf(s["rect"]), s["y0"], s["y1"], s["run"],
                          s["yaw"], s["width"], s["kind"] == "U"});
    for (auto& o : j["objects"]) {
        float y = NAN;
        if (o.contains("y")) y = o["y"].is_array() ? o["y"][0] : o["y"];
        things.push_back({o["id"], o["kind"], RectOf(o["rect"]), y});
    }
    for (auto& t : j["trees"])
        woods.push_back({t["id"], t["kind"], RectOf(t["rect"]), t["spacing"], t["patchy"]});
    for (auto& p : j["points"])
        points.push_back(
            {p["id"],
             {p["x"], p["y"], p["z"]},
             p["yaw"],
             p.contains("in") && p["in"].is_string() ? p["in"].get<std::string>() : ""});
    planPoints = points.size();
    for (auto& [id, p] : times["points"].items())
        points.push_back({id, {p["x"], p["y"], p["z"]}, p["yaw"], p.value("in", "")});
    for (auto& v : j["volumes"]) volumes.push_back(VolumeOf(v));
    for (auto& z : j["zebras"]) zebras.push_back(RectOf(z["rect"]));
    for (auto& c : j["crossings"])
        if (c["signals"]) crossings.push_back({c["x"], c["z"]});
    for (auto& r : j["traffic"]) {
        traffic.push_back({r["id"], {}});
        for (auto& p : r["corners"]) traffic.back().corners.push_back({p[0], p[1]});
    }
    for (auto& f : j["fences"]) {
        Fence q{f["id"], f["kind"], f["height"], {}, {}};
        for (auto& p : f["points"]) q.line.push_back({p[0], p[1]});
        for (auto& p : f["gates"]) q.gates.push_back({p[0], p[1], p[2]});
        fences.push_back(q);
    }
} catch (const nlohmann::json::exception& fault) {
    throw std::runtime_error(std::string("town.json: ") + fault.what());
}

void Plan::CropTo(const Rect& area) {
    // The raster keeps its lines, so that a piece has the heights of the whole.
    const int i0 = std::max(0, int((area.x0 - gridX) / cell)),
              k0 = std::max(0, int((area.z0 - gridZ) / cell)),
              i1 = std::min(nx - 1, int(std::ceil((area.x1 - gridX) / cell))),
              k1 = std::min(nz - 1, int(std::ceil((area.z1 - gridZ) / cell)));
    std::vector<float> piece;
    for (int k = k0; k <= k1; ++k)
        for (int i = i0; i <= i1; ++i) piece.push_back(heights[size_t(k * nx + i)]);
    heights = std::move(piece);
    gridX += float(i0) * cell, gridZ += float(k0) * cell;
    nx = i1 - i0 + 1, nz = k1 - k0 + 1;
    bounds = {gridX, gridZ, gridX + cell * float(nx - 1), gridZ + cell * float(nz - 1)};

    const auto keep = [](auto& list, auto isInside) {
        std::erase_if(list, [&](const auto& one) { return !isInside(one); });
    };
    keep(houses, [&](const House& h) {
        const Rect r = h.Bounds();
        return bounds.Has(r.x0, r.z0) && bounds.Has(r.x1, r.z1);
    });
    const auto isKept = [&](const auto& one) {
        return std::ranges::any_of(houses, [&](const House& h) { return h.id == one.building; });
    };
    keep(rooms, isKept);
    keep(stairs, isKept);
    keep(woods, [&](const Wood& w) { return bounds.Meets(w.rect); });
    keep(ponds, [&](const Pond& p) { return bounds.Has(p.shape[0].x, p.shape[0].y); });
    keep(points, [&](const Point& p) { return bounds.Has(p.at.x, p.at.z); });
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

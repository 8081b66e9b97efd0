// Runs all builders on all cores and joins what they made, always in the same order.
#include "art/town/Jobs.h"

#include "art/InParallel.h"
#include "art/town/FloorShade.h"
#include "art/town/Frame.h"

#include <future>

namespace art::town {

namespace {

void Append(std::vector<uint32_t>& to, const std::vector<uint32_t>& from, uint32_t first) {
    const size_t at = to.size();
    to.resize(at + from.size());
    for (size_t i = 0; i < from.size(); ++i) to[at + i] = from[i] + first;
}

Cell Joined(std::vector<Cell*>& parts) {
    Cell c = std::move(*parts[0]);
    for (int m = 0; m < MaterialCount; ++m) {
        Mesh& to = c.mesh[m];
        size_t vertices = 0, indices[3] = {};
        for (Cell* p : parts) {
            const Mesh& from = p == parts[0] ? to : p->mesh[m];
            vertices += from.vertices.size();
            for (int l = 0; l < 3; ++l) indices[l] += from.lists[l].size();
        }
        to.vertices.reserve(vertices);
        for (int l = 0; l < 3; ++l) to.lists[l].reserve(indices[l]);
        for (Cell* p : parts) {
            if (p == parts[0]) continue;
            const uint32_t first = uint32_t(to.vertices.size());
            to.vertices.insert(to.vertices.end(), p->mesh[m].vertices.begin(),
                               p->mesh[m].vertices.end());
            for (int l = 0; l < 3; ++l) Append(to.lists[l], p->mesh[m].lists[l], first);
            p->mesh[m] = {};
        }
        for (const Vertex& v : to.vertices) c.lo = Min(c.lo, v.pos), c.hi = Max(c.hi, v.pos);
    }
    return c;
}

template <class T> void Move(std::vector<T>& to, std::vector<T>& from) {
    to.insert(to.end(), std::make_move_iterator(from.begin()), std::make_move_iterator(from.end()));
}

} // namespace

size_t Town::Triangles() const {
    size_t sum = 0;
    for (const Cell& c : cells)
        for (const Mesh& m : c.mesh) sum += m.Triangles();
    return sum;
}

namespace {

// A step outside the front door. Those who live high up come and go behind the lift.
Spot Doorstep(const Plan& plan, const House& house) {
    if (house.id == "tower") {
        const Rect lift = LiftHole(plan);
        return {house.home, {lift.Middle().x, kLiftStops[0], lift.z1 + 1.7f}, 0, house.id};
    }
    const Door& door = house.entrances[0];
    const float yaw = Rad(door.yaw);
    return {house.home,
            {door.x + 1.2f * std::sin(yaw), house.ground, door.z + 1.2f * std::cos(yaw)},
            door.yaw,
            house.id};
}

std::vector<Street> StreetsOf(const Plan& plan) {
    std::vector<Street> streets;
    for (const bool isForCars : {false, true})
        for (const Road& r : plan.roads)
            for (size_t i = 0; i + 1 < r.line.size() && (!isForCars || r.walk > 0); ++i)
                streets.push_back({r.line[i], r.line[i + 1],
                                   isForCars ? r.width : r.width + 2 * r.walk, isForCars});
    for (const Rect& z : plan.zebras) {
        const Vec3 middle{z.Middle().x, 0, z.Middle().y};
        const bool isAcrossZ = z.Depth() > z.Width();
        const Vec3 half = isAcrossZ ? Vec3{0, 0, z.Depth() / 2} : Vec3{z.Width() / 2, 0, 0};
        streets.push_back({middle - half, middle + half, std::min(z.Width(), z.Depth())});
    }
    return streets;
}

// Outlives the building, to tell what the ground is made of.
struct Survey {
    explicit Survey(Plan from) : plan(std::move(from)), land(plan) {}
    const Plan plan;
    const Land land;
};

Town BuildFrom(Plan from, const Texts& texts, bool isWhole, int threads) {
    std::future signs = std::async(std::launch::async, SignSheet, texts.font);
    const auto survey = std::make_shared<Survey>(std::move(from));
    const Plan& plan = survey->plan;
    Cupboard cupboard(texts.props);
    const World world{plan, survey->land, cupboard};
    std::vector<Job> jobs;
    HouseJobs(world, jobs); // the longest first
    if (isWhole) PlaceJobs(world, jobs);
    StreetJobs(world, jobs);
    GroundJobs(world, jobs);
    std::vector<Site> sites(jobs.size(), Site(world));
    InParallel(jobs.size(), threads, [&](size_t i) {
        jobs[i](sites[i]);
        for (auto& [key, cell] : sites[i].cells)
            for (Mesh& mesh : cell.mesh) mesh.Unite(), mesh.Trim();
    });

    Town t;
    std::map<std::string, std::vector<Cell*>> parts;
    for (Site& s : sites) {
        for (auto& [key, cell] : s.cells) parts[key].push_back(&cell);
        std::vector<int> model;
        for (Model& m : s.out.models) {
            size_t at = 0;
            while (at < t.models.size() && t.models[at].name != m.name) ++at;
            if (at == t.models.size()) t.models.push_back(std::move(m));
            model.push_back(int(at));
        }
        for (Mover& m : s.out.movers)
            for (Node& n : m.nodes)
                if (n.model >= 0) n.model = model[size_t(n.model)];
        for (Collider& c : s.out.colliders) c.surface += uint32_t(t.surfaces.size());
        Move(t.colliders, s.out.colliders);
        Move(t.surfaces, s.out.surfaces);
        Move(t.movers, s.out.movers);
        for (auto list : {&Town::seats, &Town::beds, &Town::lecterns, &Town::boards,
                          &Town::counters, &Town::places, &Town::clocks})
            Move(t.*list, s.out.*list);
        Move(t.lamps, s.out.lamps);
        Move(t.wires, s.out.wires);
        Move(t.rooms, s.out.rooms);
        Move(t.shafts, s.out.shafts);
        Move(t.signs, s.out.signs);
        Move(t.trees, s.out.trees);
    }
    std::vector<std::vector<Cell*>*> order;
    for (auto& [key, list] : parts) order.push_back(&list);
    t.cells.resize(order.size());
    InParallel(order.size(), threads, [&](size_t i) {
        t.cells[i] = Joined(*order[i]);
        if (t.cells[i].kind == Cell::Inside) ShadeFloors(t.cells[i].mesh[Solid]);
    });
    for (const Point& p : plan.points) t.points.push_back({p.id, p.at, p.yaw, p.in, 0});
    for (const House& h : plan.houses)
        if (!h.home.empty()) t.homes.push_back(Doorstep(plan, h));
    t.volumes = plan.volumes;
    t.streets = StreetsOf(plan);
    for (const Road& r : plan.roads)
        for (size_t i = 0; i + 1 < r.line.size() && r.kind != "path"; ++i)
            t.roads.push_back({r.line[i], r.line[i + 1], r.width});
    for (const Plan::Route& route : plan.traffic)
        for (size_t i = 0; i < route.corners.size(); ++i)
            t.places.push_back({route.id + "[" + std::to_string(i) + "]",
                                {route.corners[i].x, 0, route.corners[i].y}});
    t.roundTrees = RoundTrees();
    t.isSoft = [survey](Vec3 at) { return survey->land.IsSoft(at); };
    t.lawnAt = [survey](float x, float z) { return survey->land.LawnAt(x, z); };
    t.signSheet = signs.get();
    return t;
}

// Jobs go by roads and meadows, which reach beyond a piece.
void DropOutside(Town& t, const Rect& area) {
    const auto drop = [&](auto& list, auto spot) {
        std::erase_if(list, [&](const auto& one) {
            const Vec3 at = spot(one);
            return !area.Has(at.x, at.z);
        });
    };
    std::erase_if(t.cells, [&](const Cell& c) {
        const Vec3 middle = (c.lo + c.hi) * 0.5f;
        return c.mesh[Ground].vertices.empty() && !area.Has(middle.x, middle.z);
    });
    std::erase_if(t.colliders, [&](const Collider& c) {
        const bool isGround = c.kind == Collider::Surface && c.layer == Layer::Ground;
        return !isGround && !area.Has(c.at.x, c.at.z);
    });
    drop(t.lamps, [](const Lamp& l) { return l.at; });
    drop(t.wires, [](const std::vector<Vec3>& wire) { return wire.back(); });
    drop(t.clocks, [](const Spot& c) { return c.at; });
    drop(t.signs, [](const SignPlace& s) { return s.at; });
    drop(t.trees, [](const Tree& tree) { return tree.at; });
    drop(t.movers, [](const Mover& m) { return m.nodes[0].at; });
}

} // namespace

Town Build(const Texts& texts, int threads) {
    return BuildFrom(Plan(texts.plan, texts.timetables), texts, true, threads);
}

Town BuildPiece(const Texts& texts, const Rect& area, std::vector<Rect> plazas) {
    Plan plan(texts.plan, texts.timetables);
    plan.CropTo(area);
    for (const Rect& plaza : plazas) plan.things.push_back({"", "plaza", plaza, NAN});
    Town piece = BuildFrom(plan, texts, false, 0);
    DropOutside(piece, plan.bounds);
    return piece;
}

} // namespace art::town

// Runs all builders on all cores and joins what they made, always in the same order.
#include "art/town/Jobs.h"

#include "art/InParallel.h"
#include "art/town/frame/Frame.h"
#include "art/town/rooms/FloorShade.h"
#include "art/town/streets/Trees.h"

#include <future>

namespace art::town {

namespace {

// Reserves the final size of the vertices and of each index list, so that the Take calls after it
// append without reallocating.
void MakeRoom(Mesh& to, std::span<const Mesh* const> others) {
    size_t vertices = to.vertices.size();
    for (const Mesh* other : others) vertices += other->vertices.size();
    to.vertices.reserve(vertices);
    for (size_t lod = 0; lod < std::size(to.lists); ++lod) {
        size_t indices = to.lists[lod].size();
        for (const Mesh* other : others) indices += other->lists[lod].size();
        to.lists[lod].reserve(indices);
    }
}

// Indices count from the first vertex of their own mesh, so they shift by what is there already:
// behind 100 vertices an index 5 becomes 105. The shift must be read before the insert.
void Take(Mesh& to, Mesh& from) {
    const uint32_t first = uint32_t(to.vertices.size());
    to.vertices.insert(to.vertices.end(), from.vertices.begin(), from.vertices.end());
    for (size_t lod = 0; lod < std::size(to.lists); ++lod)
        for (const uint32_t index : from.lists[lod]) to.lists[lod].push_back(index + first);
    // Frees the source at once, so that parts and joined copies do not all fill the memory
    // together.
    from = {};
}

// Needs at least one part. The first is moved out and gives the kind, building, floor and the
// rest; of the others only the meshes are used.
Cell Joined(std::span<Cell* const> parts) {
    Cell cell = std::move(*parts[0]);
    for (int material = 0; material < MaterialCount; ++material) {
        Mesh& mesh = cell.mesh[material];
        std::vector<Mesh*> others;
        for (Cell* part : parts.subspan(1)) others.push_back(&part->mesh[material]);
        MakeRoom(mesh, others);
        for (Mesh* other : others) Take(mesh, *other);
        // Measured on the joined mesh, because the boxes of the later parts are not read.
        const Bounds box = ExtentOf(mesh);
        cell.lo = Min(cell.lo, box.lo);
        cell.hi = Max(cell.hi, box.hi);
    }
    return cell;
}

template <class T> void Move(std::vector<T>& to, std::vector<T>& from) {
    to.insert(to.end(), std::make_move_iterator(from.begin()), std::make_move_iterator(from.end()));
}

// A step outside the front door. Those who live high up come and go behind the lift.
Spot Doorstep(const Plan& plan, const House& house) {
    const Thing& lift = plan.FindThing("lift");
    // A house that meets the lift gets a spot 1.58 m past the lift's z1: with z1 at 10 that is z
    // 11.58. Any other house must have an entrance, as the first one is taken.
    if (house.Bounds().Meets(lift.rect)) {
        const Vec3 behind{lift.rect.Middle().x, lift.levels[0], lift.rect.z1 + 1.58f};
        return {house.home, behind, 0, house.id};
    }
    const Door& door = house.entrances[0];
    const Vec3 before = Away({door.x, house.ground, door.z}, door.yaw, 1.2f);
    return {house.home, before, door.yaw, house.id};
}

// A piece for each of its stretches.
void AddStreet(std::vector<Street>& to, const Road& road, Street piece) {
    // A line of n points gives n - 1 pieces. Written as i + 1 so that an empty line gives none
    // instead of wrapping below zero.
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        piece.from = road.line[i];
        piece.to = road.line[i + 1];
        to.push_back(piece);
    }
}

// The order matters, as later streets lie on earlier ones: whole widths, then the carriageways
// between pavements, then the crossings. A road 4 wide with walks of 1.5 gives a strip of 7 and on
// it one of 4 for cars.
std::vector<Street> StreetsOf(const Plan& plan) {
    std::vector<Street> streets;
    for (const Road& road : plan.roads)
        AddStreet(streets, road, {.width = road.width + 2 * road.walk});
    for (const Road& road : plan.roads)
        if (road.walk > 0) AddStreet(streets, road, {.width = road.width, .isForCars = true});
    // A crossing runs along its longer side: one 3 wide and 6 deep becomes a line of 6 along z
    // with a width of 3.
    for (const Rect& zebra : plan.zebras) {
        const float wide = zebra.Width(), deep = zebra.Depth();
        const Vec3 middle{zebra.Middle().x, 0, zebra.Middle().y},
            half = deep > wide ? Vec3{0, 0, deep / 2} : Vec3{wide / 2, 0, 0};
        streets.push_back({middle - half, middle + half, std::min(wide, deep)});
    }
    return streets;
}

// Outlives the building, to tell what the ground is made of.
struct Survey {
    // Members are made in the order of their declaration, so the plan must stay before the land,
    // which is made from it and not from the emptied argument.
    explicit Survey(Plan from) : plan(std::move(from)), land(plan) {}
    const Plan plan;
    const Land land;
};

std::vector<Site> Built(const World& world, bool isWhole, int threads) {
    std::vector<Job> jobs;
    HouseJobs(world, jobs); // the longest first
    if (isWhole) PlaceJobs(world, jobs);
    StreetJobs(world, jobs);
    GroundJobs(world, jobs);
    // Made beforehand, one for each job, so that a thread writes to its own site alone and the
    // result keeps the order of the jobs, whichever ends first.
    std::vector<Site> sites(jobs.size(), Site(world));
    InParallel(jobs.size(), threads, [&](size_t i) {
        jobs[i](sites[i]);
        for (auto& [key, cell] : sites[i].cells)
            for (Mesh& mesh : cell.mesh) {
                // Done inside the job, so that this work is spread over the threads as well.
                mesh.Unite();
                mesh.Trim();
            }
    });
    return sites;
}

// Several sites may have made the same one. Answers where each is now.
std::vector<int> MoveModels(Town& town, std::vector<Model>& models) {
    std::vector<int> places;
    for (Model& m : models) {
        const auto known = std::ranges::find(town.models, m.name, &Model::name);
        // For an unknown name this is the size of the list, just where the push below puts the
        // model. With three models there, one known at 1 and one new give 1 and 3.
        places.push_back(int(known - town.models.begin()));
        if (known == town.models.end()) town.models.push_back(std::move(m));
    }
    return places;
}

void Take(Town& town, Town& from) {
    const std::vector<int> models = MoveModels(town, from.models);
    for (Mover& mover : from.movers)
        for (Node& node : mover.nodes)
            if (node.model >= 0) node.model = models[size_t(node.model)];
    // Must come before the surfaces are moved below, while the size is still the count of those
    // from earlier sites.
    for (Collider& c : from.colliders) c.surface += uint32_t(town.surfaces.size());
    // Spots and room boxes need a loop each, as one braced list holds pointers of one type. Points
    // and homes are not here because TakeNames fills them from the plan.
    for (const auto list : {&Town::seats, &Town::beds, &Town::lecterns, &Town::boards,
                            &Town::counters, &Town::places, &Town::clocks})
        Move(town.*list, from.*list);
    for (const auto list : {&Town::rooms, &Town::shafts}) Move(town.*list, from.*list);
    Move(town.colliders, from.colliders);
    Move(town.surfaces, from.surfaces);
    Move(town.movers, from.movers);
    Move(town.contents.gatherings, from.contents.gatherings);
    Move(town.contents.ornaments, from.contents.ornaments);
    Move(town.lamps, from.lamps);
    Move(town.wires, from.wires);
    Move(town.signs, from.signs);
    Move(town.trees, from.trees);
}

std::vector<Cell> JoinedCells(std::vector<Site>& sites, int threads) {
    // Sorted by key, and within a key in the order of the sites, so the cells come out in the same
    // order however the threads ran. The pointers lead into the sites, which must outlive the
    // joining.
    std::map<std::string, std::vector<Cell*>> parts;
    for (Site& site : sites)
        for (auto& [key, cell] : site.cells) parts[key].push_back(&cell);
    std::vector<std::vector<Cell*>*> order;
    for (auto& [key, list] : parts) order.push_back(&list);
    std::vector<Cell> cells(order.size());
    InParallel(order.size(), threads, [&](size_t i) {
        cells[i] = Joined(*order[i]);
        // Waits for the joining, so that it works on what all sites put on this floor.
        if (cells[i].kind == Cell::Inside) ShadeFloors(cells[i].mesh[Solid]);
    });
    return cells;
}

// What the game asks by name, and by which people and cars find their ways.
void TakeNames(Town& town, const Plan& plan) {
    for (const Point& p : plan.points) town.points.push_back({p.id, p.at, p.yaw, p.in, 0});
    for (const House& house : plan.houses) {
        town.contents.corners[house.id] = house.at;
        if (!house.home.empty()) town.homes.push_back(Doorstep(plan, house));
    }
    for (const Room& room : plan.rooms)
        town.contents.corners[room.id] = {room.rect.x0, room.y0, room.rect.z0};
    town.volumes = plan.volumes;
    town.streets = StreetsOf(plan);
    for (const Road& road : plan.roads)
        if (road.kind != "path") AddStreet(town.roads, road, {.width = road.width});
    // Each corner becomes a place named by its route and number, such as r[0]; the y of a corner
    // is the z of the world.
    for (const Plan::Route& route : plan.traffic)
        for (size_t i = 0; i < route.corners.size(); ++i)
            town.places.push_back({route.id + "[" + std::to_string(i) + "]",
                                   {route.corners[i].x, 0, route.corners[i].y}});
}

Town BuildFrom(Plan from, const Texts& texts, bool isWhole, int threads) {
    // Runs beside the building; get at the end waits for it.
    std::future signs = std::async(std::launch::async, SignSheet, texts.font);
    const auto survey = std::make_shared<Survey>(std::move(from));
    Cupboard cupboard(texts.props);
    const World world{survey->plan, survey->land, cupboard};
    std::vector<Site> sites = Built(world, isWhole, threads);
    Town town;
    for (Site& site : sites) Take(town, site.out);
    town.cells = JoinedCells(sites, threads);
    TakeNames(town, survey->plan);
    town.roundTrees = RoundTrees();
    // Both functions hold a share of the survey, so the land lives as long as the town or a copy
    // of it.
    town.isSoft = [survey](Vec3 at) { return survey->land.IsSoft(at); };
    town.lawnAt = [survey](float x, float z) { return survey->land.LawnAt(x, z); };
    town.signSheet = signs.get();
    return town;
}

// Jobs go by roads and meadows, which reach beyond a piece.
void DropOutside(Town& town, const Rect& area) {
    // Surfaces and models stay even where nothing uses them now, since colliders and nodes find
    // them by index.
    const auto drop = [&](auto& list, auto spot) {
        std::erase_if(list, [&](const auto& one) {
            const Vec3 at = spot(one);
            return !area.Has(at.x, at.z);
        });
    };
    std::erase_if(town.cells, [&](const Cell& c) {
        const Vec3 middle = (c.lo + c.hi) * 0.5f;
        return c.mesh[Ground].vertices.empty() && !area.Has(middle.x, middle.z);
    });
    std::erase_if(town.colliders, [&](const Collider& c) {
        const bool isGround = c.kind == Collider::Surface && c.layer == Layer::Ground;
        return !isGround && !area.Has(c.at.x, c.at.z);
    });
    drop(town.lamps, [](const Lamp& l) { return l.at; });
    // Judged by its last point, so a wire that leads out of the area goes and one that leads in
    // stays.
    drop(town.wires, [](const std::vector<Vec3>& wire) { return wire.back(); });
    drop(town.clocks, [](const Spot& c) { return c.at; });
    drop(town.signs, [](const SignPlace& s) { return s.at; });
    drop(town.trees, [](const Tree& tree) { return tree.at; });
    drop(town.movers, [](const Mover& m) { return m.nodes[0].at; });
}

} // namespace

// The upright box round the turned one. Half sizes of 2 and 0.5 along x and z become 0.5 and 2 at
// a yaw of 90, and about 1.77 each at 45.
Bounds BoundsOf(const Collider& c) {
    const float s = std::abs(std::sin(Rad(c.yaw))), k = std::abs(std::cos(Rad(c.yaw)));
    const Vec3 half{c.half.x * k + c.half.z * s, c.half.y, c.half.x * s + c.half.z * k};
    return {c.at - half, c.at + half};
}

size_t Town::Triangles() const {
    size_t sum = 0;
    for (const Cell& c : cells)
        for (const Mesh& m : c.mesh) sum += m.Triangles();
    return sum;
}

Town Build(const Texts& texts, int threads) {
    return BuildFrom(Plan(texts.plan, texts.timetables), texts, true, threads);
}

Town BuildPiece(const Texts& texts, const Rect& area, std::vector<Rect> plazas) {
    Plan plan(texts.plan, texts.timetables);
    plan.CropTo(area);
    // Added after the crop, which therefore leaves them as they were given.
    for (const Rect& plaza : plazas) plan.things.push_back({"", "plaza", plaza});
    // The plan is copied here, not moved, because its bounds are needed on the next line.
    Town piece = BuildFrom(plan, texts, false, 0);
    DropOutside(piece, plan.bounds);
    return piece;
}

} // namespace art::town

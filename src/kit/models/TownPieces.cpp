/*
 * Makes objects out of a built town in two steps. ReadyTown does what needs no objects: halos,
 * collision meshes and the trimming of cells, partly in parallel. AddTown then takes it over and
 * empties it on the way, moving meshes, trees and functions into components, so whatever reads a
 * part of the town has to come before the step that moves it away. Materials are made once and
 * copied for indoors and outdoors, while doors and other movers keep the first set.
 */
#include "kit/models/TownPieces.h"

#include "art/InParallel.h"
#include "engine/Game.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/physics/CollisionMesh.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprites.h"
#include "kit/Layers.h"
#include "kit/NavAreas.h"
#include "kit/characters/SoftGround.h"
#include "kit/models/GrassTufts.h"
#include "kit/models/Halos.h"
#include "kit/models/Opening.h"
#include "kit/models/RoundTrees.h"

#include <array>
#include <map>

namespace town = art::town;

namespace {

// Metres. The sun's shadows are spread over all that takes them, so the horizon must not.
constexpr float kWidestInShadow = 1000;
constexpr int kClearStoreys = 4;

using Materials = std::array<std::shared_ptr<Material>, town::MaterialCount>;

Materials MaterialsOf(town::Town& town) {
    auto signs = std::make_shared<TextureData>();
    // The sheet is square, with four bytes to a pixel: 1048576 bytes are 262144 pixels, so 512 a
    // side. It is moved out of the town, so this can be done only once for each.
    signs->width = signs->height = int(std::sqrt(town.signSheet.size() / 4));
    signs->rgba = std::move(town.signSheet);
    signs->Pack();
    Materials materials;
    // In the order of the town's material numbers, which also index the meshes of a cell.
    constexpr Look kLooks[] = {Look::Solid, Look::Ground, Look::Glass, Look::Water, Look::Solid};
    for (size_t i = 0; i < materials.size(); ++i) {
        materials[i] = std::make_shared<Material>("Town", kLooks[i]);
        materials[i]->Set("_MainTex", signs);
    }
    return materials;
}

// The weather changes those outside and lamplight those of rooms, each without the others.
Materials CopyOf(Materials materials) {
    // The array holds pointers, so copying it alone would leave both sets pointing at the same
    // materials.
    for (auto& material : materials) material = std::make_shared<Material>(*material);
    return materials;
}

using SharedMesh = std::shared_ptr<const MeshData>;

SharedMesh Shareable(art::Mesh mesh) { return std::make_shared<MeshData>(std::move(mesh)); }

// A mesh without vertices gets no renderer. A distance of 0 leaves the renderer movable and its
// NearDistance as it was; anything above makes it static.
void AddMesh(Object& object, const SharedMesh& mesh, const std::shared_ptr<Material>& material,
             float nearDistance = 0, std::optional<Bounds> nearTo = {}) {
    if (!mesh->VertexCount()) return;
    object.Add<MeshRenderer>([&](MeshRenderer& renderer) {
        renderer.SetMesh(mesh);
        renderer.SetMaterial(material);
        renderer.IsStatic = nearDistance > 0;
        if (renderer.IsStatic) renderer.NearDistance = nearDistance;
        renderer.NearTo = nearTo;
        // The size is the diagonal: ground of 800 by 800 metres measures 1131 and gets no shadows,
        // while 700 by 700 measures 990 and does.
        renderer.ReceivesShadow = Length(renderer.LocalBounds().Size()) < kWidestInShadow;
    });
}

// From afar nobody sees into a house.
void ShowOnlyNear(art::Mesh& mesh) {
    // What was for both distances is kept for near alone, and the other two lists end up empty.
    // Only cells inside houses are treated so.
    std::vector<uint32_t>&near = mesh.lists[art::Mesh::Near], &both = mesh.lists[art::Mesh::Both];
    near.insert(near.end(), both.begin(), both.end());
    both.clear();
    mesh.lists[art::Mesh::Far].clear();
}

// These meshes are half of the game's memory.
void Settle(town::Cell& cell) {
    for (art::Mesh& mesh : cell.mesh) {
        if (cell.kind == town::Cell::Inside) ShowOnlyNear(mesh);
        mesh.Tighten();
    }
}

// A house's clear panes come and go with the rooms behind them, or one would see the sky through
// it. Higher up the panes are painted: there a storey counts by itself, from end to end.
std::optional<Bounds> NearnessOf(const town::Cell& cell, const std::vector<town::Cell>& cells) {
    // Land has no house to belong to and goes by its distance alone. For other cells the box spans
    // every cell of the same building, and it is given only if one of them is a room.
    if (cell.kind == town::Cell::Land) return {};
    Bounds house{cell.lo, cell.hi};
    bool hasRooms = false;
    for (const town::Cell& other : cells) {
        if (other.building != cell.building) continue;
        house = Joined(house, {other.lo, other.hi});
        hasRooms |= other.kind == town::Cell::Inside;
    }
    // In a house from 0 to 30 metres, a room cell on floor 5 that reaches from 15 to 18 keeps the
    // width and depth of the house but only its own height. On floors below 4 it gets the whole
    // house.
    if (cell.kind == town::Cell::Inside && cell.floor >= kClearStoreys)
        house.lo.y = cell.lo.y, house.hi.y = cell.hi.y;
    return hasRooms ? std::optional(house) : std::nullopt;
}

void AddCells(Object& parent, Object& trees, std::vector<town::Cell>& cells,
              const Materials& indoors, const Materials& outdoors) {
    for (town::Cell& cell : cells) {
        Object& object = parent.AddChild(cell.building.empty() ? "Land" : cell.building);
        const std::optional<Bounds> nearTo = NearnessOf(cell, cells);
        const Materials& materials = cell.kind == town::Cell::Inside ? indoors : outdoors;
        for (size_t i = 0; i < materials.size(); ++i) {
            // Trees from all cells go to the one object for trees, so that they can be switched
            // together. An enclosed cell gets 0.01 and not 0, since 0 would make AddMesh treat its
            // renderer as movable.
            AddMesh(i == town::Trees ? trees : object, Shareable(std::move(cell.mesh[i])),
                    materials[i], cell.enclosed ? 0.01f : cell.near, nearTo);
        }
    }
}

int LayerOf(town::Layer layer) {
    switch (layer) {
    case town::Layer::Water:
        return Layer::Water;
    case town::Layer::Furniture:
    case town::Layer::Hedge:
        return Layer::Prop;
    case town::Layer::Steps:
        return Layer::Steps;
    case town::Layer::Ground:
    case town::Layer::Wall:
    case town::Layer::Trunk:
        break;
    }
    return Layer::Default;
}

// Rises along z from its lower edge to its full height. It is hollow below, or nobody would fit
// between two flights of stairs.
std::shared_ptr<const CollisionMesh> Ramp(Vec3 at, Vec3 half) {
    constexpr float thick = 0.5f;
    // The side of the ramp has four corners, given as height and depth from -1 to 1. With half.y =
    // 1.5 the cut is 0.33, so the upper back edge is 0.5 metres thick and the underside runs
    // parallel to the slope. A ramp of 0.5 metres or less in height reaches the limit of 2, where
    // the last two corners meet and the wedge is full.
    const float cut = std::min(thick / half.y, 2.f);
    std::vector<Vec3> corners;
    for (const float x : {-1.f, 1.f})
        for (const Vec2 side : {Vec2{-1, -1}, {1, 1}, {1 - cut, 1}, {-1, cut - 1}})
            corners.push_back(at + half * Vec3{x, side.x, side.y});
    // Corners 0 to 3 are the left side and 4 to 7 the right, so i and i + 4 face each other. The
    // triangles are, in pairs, the slope, the back edge, the bottom edge, the underside and the
    // two ends.
    return std::make_shared<CollisionMesh>(
        std::move(corners),
        std::vector<uint32_t>{0, 1, 5, 0, 5, 4, 2, 6, 5, 2, 5, 1, 0, 4, 7, 0, 7, 3,
                              3, 7, 6, 3, 6, 2, 0, 3, 2, 0, 2, 1, 4, 5, 6, 4, 6, 7});
}

using Grounds = std::vector<std::shared_ptr<const CollisionMesh>>;

// One swims in water, and a car goes through a hedge. Whoever can go round them does.
bool LetsThrough(town::Layer layer) {
    return layer == town::Layer::Water || layer == town::Layer::Hedge;
}

void AddCollider(Object& object, const town::Collider& from, Vec3 at, const Grounds& grounds) {
    if (from.kind == town::Collider::Box)
        object.Add<BoxCollider>([&](BoxCollider& box) {
            box.Center = at;
            box.Size = from.half * 2;
            box.SetTrigger(LetsThrough(from.layer));
        });
    else
        object.Add<MeshCollider>([&](MeshCollider& mesh) {
            const bool isRamp = from.kind == town::Collider::Ramp;
            // A surface number beyond the list makes at() throw. Trunks and movers come with an
            // empty list, so their colliders have to be boxes or ramps.
            mesh.Mesh = isRamp ? Ramp(at, from.half) : grounds.at(from.surface);
        });
}

// Colliders lie along their object's axes, so all that look the same way share one.
void AddColliders(Object& parent, const std::vector<town::Collider>& colliders,
                  const Grounds& grounds) {
    std::map<std::pair<town::Layer, float>, Object*> objects;
    for (const town::Collider& from : colliders) {
        // A reference into the map, so a new object takes the slot at once. Yaws share an object
        // only when they are exactly equal.
        Object*& object = objects[{from.layer, from.yaw}];
        if (!object || from.layer == town::Layer::Water) { // each has a surface of its own
            object = &parent.AddChild("Colliders", {}, {0, from.yaw, 0});
            object->SetLayer(LayerOf(from.layer));
            // Nobody walks on tables.
            if (from.layer != town::Layer::Ground)
                object->Add<NavSurface>().Area = LetsThrough(from.layer) ? kNavWater : kNavBlocked;
        }
        // The object is turned but not moved, so the place is turned back first: with a yaw of
        // 180, {3, 0, 2} is stored as {-3, 0, -2} and ends up at {3, 0, 2} again.
        AddCollider(*object, from, Inverse(object->LocalRotation()) * from.at, grounds);
    }
}

// Hundreds of doors look alike.
struct Shared {
    struct Model {
        SharedMesh solid, glass;
    };
    // Keeps the order of the models, because nodes of movers refer to them by number. They are
    // tightened first, as the shared meshes are const afterwards.
    Shared(std::vector<town::Model> from, Materials materials) : materials(std::move(materials)) {
        for (town::Model& model : from) {
            for (art::Mesh* mesh : {&model.solid, &model.glass}) mesh->Tighten();
            models.push_back(
                {Shareable(std::move(model.solid)), Shareable(std::move(model.glass))});
        }
    }
    std::vector<Model> models;
    Materials materials;
};

// The leaves are the very material that the plain trees outdoors have, so what RoundTrees sets on
// it holds for both.
void AddRoundTrees(Object& trees, town::Town& town, const std::shared_ptr<Material>& leaves) {
    trees.Add<RoundTrees>([&](RoundTrees& round) {
        round.Trees = std::move(town.trees);
        round.Kinds = std::move(town.roundTrees);
        round.Leaves = leaves;
    });
}

// The first is the left one, and tells how both move.
void AddLeaf(Opening& opening, Object& leaf, const town::Node& node) {
    (opening.DoorL ? opening.DoorR : opening.DoorL) = leaf;
    // The right leaf only fills its place, since Opening moves it by the left one's limits with
    // the sign turned. A mover should therefore have at most two moving nodes.
    if (opening.DoorR) return;
    // The plan gives the slide along the leaf's own axes, but Opening moves along those of the
    // parent. A leaf with a yaw of 180 and a slide of {1, 0, 0} thus gets a limit of -1. Only
    // height or x is taken over.
    const Vec3 slide = leaf.LocalRotation() * node.slide;
    const bool turns = node.turn != 0, rises = node.slide.y != 0;
    opening.openType = turns ? Opening::OpenType::Rotate : Opening::OpenType::Slide;
    opening.moveXYZ = turns || rises ? Opening::XYZ::Y : Opening::XYZ::X;
    opening.RotateLimit = node.turn;
    opening.SlideLimit = rises ? slide.y : slide.x;
}

// Nodes find their parent by its number among the objects made so far, so parents must come before
// their children; a negative number means the town itself. There has to be at least one node, as
// the first carries the Opening.
void AddMover(Object& parent, const town::Mover& mover, const Shared& shared) {
    std::vector<Object*> objects;
    for (const town::Node& node : mover.nodes) {
        Object& above = node.parent < 0 ? parent : *objects[size_t(node.parent)];
        Object& object = above.AddChild(node.name, node.at, {0, node.yaw, 0});
        objects.push_back(&object);
        if (node.model >= 0) {
            const Shared::Model& model = shared.models[size_t(node.model)];
            AddMesh(object, model.solid, shared.materials[town::Solid]);
            AddMesh(object, model.glass, shared.materials[town::Glass]);
        }
        AddColliders(object, node.colliders, {});
        if (!node.colliders.empty())
            object.Add<RigidBody>([](RigidBody& body) { body.MakeScenery(); });
    }
    // Opening::Created collects its leaves from DoorL and DoorR, so they are filled in here,
    // within the callback. Nodes that neither turn nor slide, such as a frame, are left where they
    // are.
    objects[0]->Add<Opening>([&](Opening& opening) {
        opening.Kind = mover.kind;
        opening.Id = mover.id;
        opening.Building = mover.building;
        for (size_t i = 0; i < objects.size(); ++i)
            if (const town::Node& node = mover.nodes[i]; node.turn != 0 || node.slide != Vec3{})
                AddLeaf(opening, *objects[i], node);
    });
}

void AddWires(Object& parent, const std::vector<std::vector<Vec3>>& wires) {
    constexpr Color kColor = 0x4a4e5c;
    constexpr float kRadius = 0.013f, kAlways = 1; // metres
    auto mesh = std::make_shared<MeshData>();
    for (const std::vector<Vec3>& wire : wires) AddWire(*mesh, wire, kColor, kRadius);
    // One mesh holds the wires of the whole town. A distance above 0 also makes its renderer
    // static.
    AddMesh(parent.AddChild("Wires"), mesh, std::make_shared<Material>("Wire", Look::Wire),
            kAlways);
}

void AddLamp(Object& parent, const town::Lamp& lamp) {
    parent.AddChild("Lamp", lamp.at).Add<Light>([&](Light& light) {
        light.Tint = lamp.color;
        // The same lamp is a fifth weaker inside: 1000 candela give 32 there and 40 outside.
        light.Strength = lamp.candela * (lamp.inside ? 0.032f : 0.04f);
        light.Reach = lamp.reach;
        light.OnlyAtNight = true;
    });
}

} // namespace

// The members are declared in this order, so the halos are made from the town after it has moved
// in. From the argument they would find no cells.
ReadyTown::ReadyTown(town::Town built) : town(std::move(built)), halos(HalosOf(town.cells)) {
    // The order is kept, since colliders name their surface by its number here. The exchange
    // leaves the town without surfaces, while the loop runs over the list taken out.
    for (town::SurfaceMesh& surface : std::exchange(town.surfaces, {}))
        grounds.push_back(std::make_shared<CollisionMesh>(std::move(surface.points),
                                                          std::move(surface.triangles)));
    // Each index touches only its own mesh or cell, so the calls can run side by side.
    art::InParallel(grounds.size(), 0, [&](size_t i) { grounds[i]->Prepare(); });
    art::InParallel(town.cells.size(), 0, [&](size_t i) { Settle(town.cells[i]); });
}

TownParts AddTown(Object& parent, ReadyTown ready) {
    town::Town& town = ready.town;
    TownParts parts;
    parts.trees = parent.AddChild("Trees");
    parts.streetLamps = parent.AddChild("Street lamps");
    parts.roomLamps = parent.AddChild("Room lamps");
    parts.schoolLamps = parent.AddChild("School lamps");
    const Shared shared{std::move(town.models), MaterialsOf(town)};
    const Materials indoors = CopyOf(shared.materials), outdoors = CopyOf(shared.materials);
    outdoors[town::Ground]->name = "jimen03";
    for (const auto& material : outdoors) material->Set("_Outdoors", 1.f);
    // RoundTrees reads this number before it first writes it, so it has to be there from the
    // start.
    outdoors[town::Trees]->Set("_Aside", 0.f);
    outdoors[town::Trees]->Remove("_MainTex"); // their uv are for that
    AddCells(parent, *parts.trees, town.cells, indoors, outdoors);
    AddRoundTrees(*parts.trees, town, outdoors[town::Trees]);
    parts.trees->Add<GrassTufts>([&](GrassTufts& tufts) {
        tufts.LawnAt = std::move(town.lawnAt);
        tufts.Blades = outdoors[town::Ground];
    });
    parts.indoors = {indoors[town::Solid], indoors[town::Ground]};
    parts.outdoors = {outdoors[town::Solid], outdoors[town::Ground], outdoors[town::Trees]};
    std::vector<town::Collider> trunks, others;
    // Trunks go under the object of the trees, the rest under the town itself.
    for (const town::Collider& one : town.colliders)
        (one.layer == town::Layer::Trunk ? trunks : others).push_back(one);
    // Steps are kept from colliding with any of the 32 layers, their own included. This is set in
    // the physics of the whole game, not for this town alone.
    for (int layer = 0; layer < 32; ++layer)
        Game::Instance().physics.IgnoreLayers(Layer::Steps, layer);
    AddColliders(*parts.trees, trunks, {});
    AddColliders(parent, others, ready.grounds);
    parent.Add<SoftGround>([&](SoftGround& ground) {
        ground.IsAt = std::move(town.isSoft);
        // The rooms are copied, because the town ends with this function and the ground lives on.
        // Only the lowest 0.6 metres of a room count: with its floor at 3, a place at 3.2 is on
        // wood and one at 4 is not.
        ground.IsWood = [rooms = town.rooms](Vec3 at) {
            return std::ranges::any_of(rooms, [&](const town::RoomBox& room) {
                return room.isWooden && at.x > room.lo.x && at.x < room.hi.x && at.z > room.lo.z &&
                       at.z < room.hi.z && at.y > room.lo.y && at.y < room.lo.y + 0.6f;
            });
        };
    });
    AddWires(parent, town.wires);
    for (const town::Mover& mover : town.movers) AddMover(parent, mover, shared);
    // Shafts count as rooms for whoever asks what is indoors. This comes before the lamps, which
    // are sorted by the school's rooms.
    for (const auto* boxes : {&town.rooms, &town.shafts})
        for (const town::RoomBox& room : *boxes) {
            parts.rooms.push_back({room.lo, room.hi});
            if (room.building == "school" || room.building == "gym")
                parts.schoolRooms.push_back(parts.rooms.back());
        }
    for (const town::Lamp& lamp : town.lamps) {
        // The school comes first: a lamp within its rooms goes there whatever its inside says. The
        // others are split into rooms and streets.
        const bool isAtSchool = std::ranges::any_of(
            parts.schoolRooms, [&](const Bounds& room) { return room.Has(lamp.at); });
        AddLamp(isAtSchool    ? *parts.schoolLamps
                : lamp.inside ? *parts.roomLamps
                              : *parts.streetLamps,
                lamp);
    }
    // On the same object as the street lamps, so that they are switched along with them.
    AddMesh(*parts.streetLamps, Shareable(std::move(ready.halos)),
            std::make_shared<Material>("Halo", Look::Halo));
    return parts;
}

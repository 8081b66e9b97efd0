/*
 * Furnishes a lounge from two sources: school desks built here as meshes with their own boxes,
 * seat and Homework, and ready props placed from a table.
 */
#include "scenes/proving/Lounge.h"

#include "actions/SitObject.h"
#include "art/town/premises/school/School.h"
#include "engine/physics/Collider.h"
#include "props/Props.h"
#include "props/Seats.h"
#include "scenes/Content.h"
#include "scenes/proving/Homework.h"

namespace pal = art::pal;

namespace {

struct Furniture {
    const char* path;
    Vec3 at;
    float yaw;
};
constexpr Furniture kFurniture[] = {
    {"Obj/OfficeDesk", {-1.2f, 0, 0.1f}, 0},  {"Obj/OfficeChair", {-1.35f, 0, -0.75f}, 0},
    {"Obj/Obj_Kotatsu", {1.4f, 0, -0.6f}, 0}, {"Obj/Obj_Zabuton", {1.4f, 0, 1.3f}, 180},
    {"Obj/BedSingleA", {4.4f, 0, -1.5f}, 90}, {"Obj/Obj_Futon2", {4.4f, 0, 0.8f}, 90},
};

void AddBox(Object& to, Vec3 center, Vec3 size) {
    to.Add<BoxCollider>([&](BoxCollider& box) {
        box.Center = center;
        box.Size = size;
    });
}

void AddSchoolDesk(Object& lounge, Content& content, Vec3 at) {
    Object& desk = lounge.AddChild("SchoolDesk", at);
    art::Mesh mesh;
    art::town::school::DeskWithChair(mesh);
    content.models.AddMesh(desk, std::move(mesh));
    // Three boxes stand in for the mesh: the desk from the floor to 0.68, the chair up to 0.42,
    // and its back from 0.4 to 0.8. The seat at 0.425 lies just above the chair's box, so move
    // them together.
    AddBox(desk, {0, 0.34f, 0.43f}, {0.68f, 0.68f, 0.48f});
    AddBox(desk, {0, 0.21f, -0.03f}, {0.4f, 0.42f, 0.4f});
    AddBox(desk, {0, 0.6f, -0.23f}, {0.4f, 0.4f, 0.05f});
    AddSeat(desk, {0, 0.425f, -0.02f}, 0, 0.425f);
    // Sits on the desk that also gets the seat, since Homework accepts only a sitter whose seat is
    // below its own object.
    desk.Add<Homework>();
}

} // namespace

void AddLounge(Object& lounge, Content& content) {
    for (const float x : {-4.6f, -3.3f}) AddSchoolDesk(lounge, content, {x, 0, -0.4f});
    for (const Furniture& each : kFurniture) AddProp(lounge, each.path, each.at, each.yaw);
}

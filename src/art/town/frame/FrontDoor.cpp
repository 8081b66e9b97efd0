/*
 * Draws the front door of a closed house, either fixed or as one that opens. Draw makes the door
 * itself; AddLeaf uses it again for a leaf on a hinge and sets a painted hall behind that, all in
 * one mover. Their depths depend on each other: the hall has to stand in front of everything that
 * Draw puts on the wall.
 */
#include "art/town/frame/FrontDoor.h"

#include "art/shapes/Forms.h"

namespace art::town {

namespace {

constexpr float kBeforeWall = 0.085f; // metres: the painted door ends there
constexpr float kOpen = -105;         // degrees, outwards

// Painted on a pane, too, with its depth.
void DrawHall(Mesh& m, float w, float h) {
    // The far wall is 0.55 as wide as the opening: a door of 1 by 2 gets one from -0.275 to 0.275,
    // and from 0.34 up to 1.68.
    const float x = w / 2, back = x * 0.55f, floor = h * 0.17f, ceiling = h * 0.84f;
    const auto wall = [&](Color c, Vec2 a, Vec2 b, Vec2 e, Vec2 f) {
        m.Ink(c).Quad({a.x, a.y, 0}, {b.x, b.y, 0}, {e.x, e.y, 0}, {f.x, f.y, 0});
    };
    wall(0x6b4a35, {-x, 0}, {x, 0}, {back, floor}, {-back, floor});
    wall(0x8a7760, {-x, 0}, {-back, floor}, {-back, ceiling}, {-x, h});
    wall(0x7d6b56, {back, floor}, {x, 0}, {x, h}, {back, ceiling});
    wall(0x93836c, {-back, ceiling}, {back, ceiling}, {x, h}, {-x, h});
    wall(0xa08c6e, {-back, floor}, {back, floor}, {back, ceiling}, {-back, ceiling});
}

} // namespace

void Draw(Mesh& m, const FrontDoor& door) {
    const float w = door.width, h = door.height;
    m.Ink(door.color, Surface::Satin).Box({-w / 2, 0, 0}, {w / 2, h, 0.055f}, kNoBack);
    Sheet(m.Ink(door.glass, Surface::Window), -w * 0.22f, h * 0.58f, w * 0.44f, h * 0.3f, 0.062f);
    const Seen near(m, Mesh::Near);
    m.Ink(pal::kGold, Surface::Gloss)
        .Ball({w * 0.36f, h * 0.47f, 0.055f}, {0.035f, 0.035f, 0.028f}, 7, 4);
}

void AddLeaf(Site& site, const House& house, const Door& at, const FrontDoor& door) {
    char name[64];
    std::snprintf(name, sizeof name, "Hall %.2f x %.2f", door.width, door.height);
    const int hall =
        site.Model(name, [&](Structure& b) { DrawHall(b.solid, door.width, door.height); });
    std::snprintf(name, sizeof name, "Front door %06x %.2f x %.2f", unsigned(door.color),
                  door.width, door.height);
    const int leaf = site.Model(name, [&](Structure& b) {
        Draw(b.solid, door);
        // Draw leaves out the back, which shows once the leaf has turned; this sheet of 1 mm
        // closes it.
        b.solid.Ink(door.color, Surface::Satin)
            .Box({-door.width / 2, 0, -0.001f}, {door.width / 2, door.height, 0});
    });
    Mover mover{Mover::HouseDoor, "Door " + house.id, house.id, {}, {}};
    // The knob stands out furthest, to 0.055 + 0.028 = 0.083, so at 0.085 the hall just covers it.
    const Vec3 foot = Away({at.x, at.y, at.z}, at.yaw, kBeforeWall);
    mover.nodes.push_back({"Hall", -1, foot, at.yaw, hall});
    // The 2 mm keep the back of the shut leaf 1 mm before the hall.
    mover.nodes.push_back({"Hinge", 0, {-door.width / 2, 0, 0.002f}, 0, -1, {}, kOpen});
    mover.nodes.push_back({"Leaf", 1, {door.width / 2, 0, 0}, 0, leaf});
    site.out.movers.push_back(mover);
}

} // namespace art::town

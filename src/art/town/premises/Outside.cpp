/*
 * Carries out what fronts ask for when they hang things on a building. Callers measure in the
 * building's own metres. Bodies, signs and places are shifted by At as they go to the site, while
 * drawn shapes gather unshifted in `work` until Finish hands them over with the building's
 * position. Without that last call nothing drawn would appear.
 */
#include "art/town/premises/Outside.h"

namespace art::town {

// `walls` reads the moved `house`, so `house` must stay declared before it: members are set up in
// order of declaration. The references must outlive this object.
Outside::Outside(Site& site, const House& inTown, const Look& look, Chance& dice)
    : site(site), inTown(inTown), house(Moved(inTown, -inTown.at)), look(look), dice(dice),
      walls(house.parts[0].rect) {}

void Outside::Place(const std::string& id, Vec3 at, float yaw) {
    site.out.places.push_back({id, At(at), yaw, house.id});
}

void Outside::Sign(const char* id, Vec3 at, float yaw, float high, float depth, Surface surface) {
    site.Sign(site.Shell(house), id, house.id, At(at), yaw, high, depth, surface);
}

void Outside::Name(float up, float high, float out, Surface surface) {
    const Door& door = house.entrances[0];
    // A sign close to the wall is 1 cm deeper than its distance from it, 0.11 for 0.1. From 0.2 on
    // the depth stays 0.12.
    Sign(house.id.c_str(), Away({door.x, up, door.z}, door.yaw, out), door.yaw, high,
         out < 0.2f ? out + 0.01f : 0.12f, surface);
}

float Outside::AboveDoor() const {
    const Door& door = house.entrances[0];
    // Wide doors need more height, but the result stays 0.5 m below the top of the first part. A
    // narrow door at 0.3 gives 2.58, or 2.4 if that top is at 2.9. The house must have an
    // entrance.
    return std::min(door.y + (door.width >= 2.8f ? 2.72f : 2.28f), house.parts[0].y1 - 0.5f);
}

void Outside::DoorLamp() {
    const Door& door = house.entrances[0];
    Lamp(Away({door.x, door.y + 2.4f, door.z}, door.yaw, 1.2f), pal::kLamp, 90, 8);
}

void Outside::Post(Vec3 foot, float top, float radius, int sides, Color color) {
    // `top` is a height above the building's ground, not a length from `foot`. The body is a
    // square around the round post.
    const Vec3 head{foot.x, top, foot.z}, aside{radius, 0, radius};
    m.Ink(color).Rod(foot, head, radius, radius, sides, false);
    Solid(foot - aside, head + aside);
}

void Outside::Railing(Vec3 from, Vec3 to, Color color) {
    constexpr float kHigh = 1.2f, kPost = 0.025f, kBetweenPosts = 1.6f;
    const float length = Distance(from, to);
    // Rounds down, so 5 m gives 3 fields and 4 posts. At least one field keeps the division below
    // from being by zero.
    const int fields = std::max(1, int(length / kBetweenPosts));
    m.Ink(color, Surface::Satin);
    for (const float up : {0.45f, 0.8f, kHigh})
        m.Rod(from + Vec3{0, up, 0}, to + Vec3{0, up, 0}, 0.022f, 0.022f, 5);
    for (int i = 0; i <= fields; ++i) {
        const Vec3 foot = Blend(from, to, float(i) / float(fields));
        m.Box(foot - Vec3{kPost, 0, kPost}, foot + Vec3{kPost, kHigh, kPost}, kNoBottom);
    }
    const float yaw = YawOf(to - from);
    // One turned body, given by its middle and half sizes, stands for all rails and posts.
    site.Block(At((from + to) / 2 + Vec3{0, kHigh / 2, 0}), {0.05f, kHigh / 2, length / 2}, yaw,
               Layer::Wall);
}

void Outside::Terrace(const std::vector<Rect>& floor, Color color, Color rails) {
    // The rails stand 0.2 m within the walls and go round the whole first part, whatever `floor`
    // covers.
    const Rect edge = walls.Grown(-0.2f);
    const float y = house.roof;
    m.Ink(color);
    for (const Rect& r : floor) {
        FaceUp(m, r, y);
        Solid(r, y - 0.3f, y, Layer::Ground);
    }
    for (const float z : {edge.z0, edge.z1}) Railing({edge.x0, y, z}, {edge.x1, y, z}, rails);
    for (const float x : {edge.x0, edge.x1}) Railing({x, y, edge.z0}, {x, y, edge.z1}, rails);
}

void PlainFront(Outside& out) {
    out.Name(out.AboveDoor(), 0.52f);
    out.DoorLamp();
}

} // namespace art::town

/*
 * Builds a house step by step, with spaces, shafts and holes as the state that the steps share.
 * FindSpaces has to come first, since IsClosed merely asks whether there are any spaces, and doors
 * and windows are sought only in a house that is open. Shell, floors, rooms, fittings, stairs and
 * roofs follow, and TellRooms reports the result to site.out. HangCurtains is not part of Build
 * and needs the holes found there.
 */
#include "art/town/frame/Frame.h"

#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

bool Frame::Has(float x, float z, float y) const {
    return std::ranges::any_of(house.parts, [&](const Part& p) {
        return p.rect.Has(x, z) && y > p.y0 - 0.5f && y < p.y1;
    });
}

Frame::Paint Frame::PaintOf(const Space& room) const {
    const Interior& own = InteriorOf(rooms, room.id);
    return own.walls ? Paint{own.floor, own.walls} : Paint{look.floor, look.inside};
}

void Frame::Build() {
    FindSpaces(*this);
    if (!IsClosed()) {
        FindDoors(*this);
        FindWindows(*this);
    }
    HasOutside() ? RaiseWalls() : Enclose();
    LayFloors(*this);
    for (const Space& s : spaces) DrawRoom(*this, s);
    for (const Hole& h : holes) Fit(h);
    for (const Stairs& s : site.plan.stairs)
        if (s.building == house.id) DrawStairs(*this, s);
    DrawRoofs(*this);
    TellRooms();
}

void Frame::RaiseWalls() {
    DrawShell(*this);
    DrawPainted(*this);
    if (!IsClosed()) return FillStoreys(*this);
    // Nothing inside can be walked on, so one solid box does for each part, from half a metre
    // beneath its foot.
    for (const Part& p : house.parts)
        site.Box({p.rect.x0, p.y0 - 0.5f, p.rect.z0}, {p.rect.x1, p.y1, p.rect.z1});
}

void Frame::Enclose() {
    constexpr float kThick = 0.4f;
    // Starts inside out, so that the first space sets both corners.
    Vec3 lo{1e9f}, hi{-1e9f};
    for (const Space& s : spaces) {
        lo = Min(lo, Vec3{s.rect.x0, s.y0, s.rect.z0});
        hi = Max(hi, Vec3{s.rect.x1, s.y1, s.rect.z1});
    }
    Mesh& m = site.Inside(house, 0, lo.x).mesh[Solid];
    m.Ink(look.base).Box(lo - Vec3{kThick}, hi + Vec3{kThick});
    site.Box({lo.x, hi.y, lo.z}, hi + Vec3{0, kThick, 0});
}

void Frame::Fit(const Hole& h) {
    const bool isWindow = h.kind == Hole::Window;
    isWindow ? DrawWindow(*this, h) : DrawDoor(*this, h);
    const float beside = isWindow && look.curtain ? 0.2f : 0;
    // Takes 0.1 beyond both planes of the wall; a curtained window from 1.0 to 2.9 takes 0.8 to
    // 3.1 along it.
    site.onWalls.push_back({AlongWall(h.alongX, h.lo - beside, h.y0, h.from - 0.1f),
                            AlongWall(h.alongX, h.hi + beside, h.y1, h.to + 0.1f)});
}

void Frame::HangCurtains() {
    if (!look.curtain) return;
    for (const Hole& h : holes)
        if (h.kind == Hole::Window) DrawCurtains(*this, h);
}

static Bounds BoundsOf(const auto& s) { // of a space or a shaft
    return {{s.rect.x0, s.y0, s.rect.z0}, {s.rect.x1, s.y1, s.rect.z1}};
}

void Frame::TellRooms() {
    const auto addShaft = [&](const Bounds& box) {
        site.out.shafts.push_back({"stairwell", house.id, box.lo, box.hi});
    };
    for (const Shaft& s : shafts) addShaft(BoundsOf(s));
    for (const Space& s : spaces) {
        const Bounds box = BoundsOf(s);
        // A terrace matches neither case and is not reported.
        if (s.kind == Space::Stairwell) addShaft(box);
        if (s.kind == Space::Indoors)
            site.out.rooms.push_back({s.id, house.id, box.lo - Vec3{0, 0.3f, 0}, box.hi,
                                      IsWood(PaintOf(s).floor), OpeningsOf(s)});
    }
}

// The room must be an element of spaces, not a copy: the last loop leaves it out by its address,
// and a copy would find its own original as an opening.
std::vector<Bounds> Frame::OpeningsOf(const Space& room) const {
    const Bounds box = BoundsOf(room);
    std::vector<Bounds> found;
    const auto take = [&](const Bounds& opening) {
        if (opening.Meets(box)) found.push_back(opening);
    };
    for (const Hole& h : holes)
        take({AlongWall(h.alongX, h.lo, h.y0, h.from), AlongWall(h.alongX, h.hi, h.y1, h.to)});
    for (const Shaft& s : shafts) // through the floor
        take({{s.rect.x0, s.y1 - 0.7f, s.rect.z0}, {s.rect.x1, s.y1 + 0.1f, s.rect.z1}});
    for (const Space& other : spaces) // there is no wall between them
        if (&other != &room) take(BoundsOf(other));
    return found;
}

} // namespace art::town

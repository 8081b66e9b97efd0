// What stands in the rooms. Things keep clear of doors and of the plan's named points.
#include "art/town/Decor.h"

namespace art::town {

namespace {

// Fills what the room's own function left bare: walls get cabinets, shelves, plants and pictures,
// wide floors a place to sit. Nothing is put before doors, stairs and named points.
class Dresser {
public:
    // The taken floor is read once, here, so a Dresser knows only what stands in the room by then.
    // Create it after everything else has been placed.
    Dresser(In& in, Color wood, Color cloth, float gap = 2.4f)
        : in_(in), wood_(wood), cloth_(cloth), gap_(gap), taken_(TakenFloor(in)) {}
    // Tries pieces of random width from the low end of each wall. A misfit moves u on by only 0.3
    // and draws a new width, so a narrow plant may still go where a cabinet could not. On a wall
    // from 0 to 4, a 1.9 piece at 0.4 ends at 2.3 and fits; at 3.4 even the 0.62 one would pass
    // the limit of 3.7, and the next step ends the loop.
    void Walls() {
        for (Side side : {North, West, South, East}) {
            const bool alongX = side == North || side == South;
            const float lo = alongX ? in_.r.rect.x0 : in_.r.rect.z0,
                        hi = alongX ? in_.r.rect.x1 : in_.r.rect.z1;
            for (float u = lo + 0.4f; u < hi - 0.4f;) {
                const float w = in_.dice.Pick({0.62f, 1.3f, 1.5f, 1.9f});
                if (!Fits(side, u, u + w, w < 1 ? 0.62f : 0.45f)) {
                    u += 0.3f;
                    continue;
                }
                Place(side, u, u + w);
                // With a gap_ of 2.4 the wall stays empty for 0.48 to 2.4; with the corridor's 11,
                // for 2.2 to 11.
                u += w + in_.dice.Between(gap_ * 0.2f, gap_);
            }
        }
    }
    // Throws at most 60 random spots and keeps up to five, so a crowded room may end with fewer or
    // none.
    void Floor() {
        const Rect q = in_.r.rect.Grown(-1.0f);
        const float half = 1.15f;
        for (int tries = 0, put = 0; tries < 60 && put < 5; ++tries) {
            // The max keeps the bounds in order when the room is too small. In one 4 wide, q is 2
            // wide, x becomes q.x0 + 1.15 and the spot ends 0.3 beyond q, so the test below
            // refuses it.
            const float x = in_.dice.Between(q.x0 + half, std::max(q.x0 + half, q.x1 - half)),
                        z = in_.dice.Between(q.z0 + half, std::max(q.z0 + half, q.z1 - half));
            const Rect spot{x - half, z - half, x + half, z + half};
            if (spot.x1 > q.x1 + 0.01f || spot.z1 > q.z1 + 0.01f || !Free(spot.Grown(0.9f)))
                continue;
            // Rugs have a list of their own, apart from taken_; without this test two of them
            // could overlap.
            if (std::any_of(in_.rugs.begin(), in_.rugs.end(),
                            [&](const Rect& r) { return r.Meets(spot, 0.3f); }))
                continue;
            in_.Rug(spot.x0, spot.z0, spot.x1, spot.z1, cloth_, Lighter(cloth_, 0.6f));
            const float y = in_.r.y0 + 0.02f;
            in_.m.Ink(wood_, Surface::Satin)
                .Rod({x, y + 0.27f, z}, {x, y + 0.32f, z}, 0.5f, 0.5f, 16);
            // An angle of 2.09 radians is a third of a turn. The legs end at 0.28, slightly inside
            // the table top that begins at 0.27, so no gap shows.
            for (int i = 0; i < 3; ++i)
                in_.m.Rod({x + 0.33f * std::cos(2.09f * float(i)), y,
                           z + 0.33f * std::sin(2.09f * float(i))},
                          {x + 0.3f * std::cos(2.09f * float(i)), y + 0.28f,
                           z + 0.3f * std::sin(2.09f * float(i))},
                          0.025f, 0.03f, 5, false);
            // Heights here count from the room's floor, while y already includes 0.02 for the rug:
            // 0.02 + 0.32 gives the 0.34 of the table top.
            in_.s.Box(in_.At(x - 0.42f, z - 0.42f), in_.At(x + 0.42f, z + 0.42f, 0.34f),
                      Layer::Furniture);
            in_.m.Ink(pal::kWhite, Surface::Gloss)
                .Rod({x + 0.15f, y + 0.32f, z}, {x + 0.15f, y + 0.41f, z}, 0.035f, 0.045f, 8);
            in_.Box(x - 0.3f, z - 0.16f, x - 0.06f, z + 0.16f, 0.34f, 0.37f,
                    in_.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}),
                    false);
            const float turn = in_.dice.Between(0, 360);
            // The negative distance sets each cushion back along its own yaw, which leaves the
            // table in front of whoever sits there. With a radius of 0.27 it reaches 1.09 from the
            // middle, still within the rug's 1.15.
            for (int i = 0; i < 3; ++i) {
                const Vec3 p = Away(in_.At(x, z, 0.022f), turn + 120 * float(i), -0.82f);
                in_.m
                    .Ink(in_.dice.Pick({0xf2803au, 0x5a8fd0u, 0x67b558u, 0xf59bbbu, 0xffc23au}),
                         Surface::Satin)
                    .Rod(p, p + Vec3{0, 0.1f, 0}, 0.27f, 0.25f, 12);
                in_.Seat(p.x, p.z, turn + 120 * float(i), 0.12f);
            }
            // Together with the 0.9 margin in the test above, this keeps the next rug about 3.4
            // away from this one.
            taken_.push_back(spot.Grown(2.5f));
            ++put;
        }
    }

private:
    In& in_;
    const Color wood_, cloth_;
    const float gap_; // between two things, at most
    // Starts with what TakenFloor reports and grows by each group that Floor() puts down. Cabinets
    // are not entered; Floor() avoids them by staying 1 from the walls, as they are at most 0.42
    // deep.
    std::vector<Rect> taken_;

    bool Free(const Rect& q) const {
        return std::none_of(taken_.begin(), taken_.end(),
                            [&](const Rect& t) { return t.Meets(q); });
    }
    // Both from and deep are measured from the wall into the room: on the north wall at z1 = 5, a
    // deep of 0.4 gives z from 4.6 to 5.
    Rect Strip(Side side, float a, float b, float deep, float from = 0) const { // along a wall
        const Rect& q = in_.r.rect;
        if (side == South) return {a, q.z0 + from, b, q.z0 + deep};
        if (side == North) return {a, q.z1 - deep, b, q.z1 - from};
        if (side == West) return {q.x0 + from, a, q.x0 + deep, b};
        return {q.x1 - deep, a, q.x1 - from, b};
    }
    // Checks only the far end of the wall, since Walls() already starts 0.4 from the near one.
    bool Fits(Side side, float a, float b, float deep) const {
        const bool alongX = side == North || side == South;
        return b < (alongX ? in_.r.rect.x1 : in_.r.rect.z1) - 0.3f &&
               Free(Strip(side, a - 0.12f, b + 0.12f, deep));
    }
    bool Hung(Side side, float a, float b) const {
        return std::any_of(in_.hung.begin(), in_.hung.end(), [&](auto& h) {
            return h.first == side && h.second > a - 0.9f && h.second < b + 0.9f;
        });
    }
    // A wall that is not bare still gets its cabinet, but neither shelf nor picture. Only the 0.62
    // width is below 1 and becomes a plant.
    void Place(Side side, float a, float b) {
        const float mid = (a + b) / 2;
        const bool wall = in_.IsBareWall(side, mid, 0.7f, b - a, 1.3f) && !Hung(side, a, b);
        const Rect q = Strip(side, a, b, 0.4f);
        const Vec2 m = q.Middle();
        if (b - a < 1) return in_.Plant(m.x, m.y);
        if (wall && in_.dice.Unit() < 0.3f) return in_.Shelf(side, a, b, 0.32f, 1.7f, 4, wood_);
        // The front reaches 0.015 beyond the body and the top 0.025 beyond the front, so their
        // faces never coincide and flicker.
        const Rect body = Strip(side, a, b, 0.38f, 0.006f),
                   front = Strip(side, a + 0.04f, b - 0.04f, 0.395f, 0.36f);
        in_.Box(body.x0, body.z0, body.x1, body.z1, 0, 0.62f, wood_);
        in_.Box(front.x0, front.z0, front.x1, front.z1, 0.08f, 0.56f, Lighter(wood_, 0.35f), false);
        const Rect top = Strip(side, a - 0.03f, b + 0.03f, 0.42f, 0.003f);
        in_.Box(top.x0, top.z0, top.x1, top.z1, 0.62f, 0.655f, Darker(wood_, 0.1f), false,
                Surface::Satin);
        const bool alongX = side == North || side == South;
        const float end = in_.dice.Pick({a + 0.25f, b - 0.25f});
        const float lx = alongX ? end : m.x, lz = alongX ? m.y : end;
        // This one shape serves as the foot of a lamp or as a vase, as the next draw decides.
        in_.m.Ink(in_.dice.Pick({pal::kWhite, 0x5f8fb0u, 0xe8c48au}), Surface::Satin)
            .Rod(in_.At(lx, lz, 0.655f), in_.At(lx, lz, 0.9f), 0.09f, 0.06f, 10);
        if (in_.dice.Unit() < 0.5f && in_.h.id != "school" && in_.h.id != "hospital")
            in_.m.Ink(0xffe6b8, Surface::Lamp)
                .Rod(in_.At(lx, lz, 0.93f), in_.At(lx, lz, 1.14f), 0.19f, 0.12f, 12);
        else
            for (int i = 0; i < 4; ++i)
                in_.m.Ink(i ? in_.dice.Pick({0xff9ab8u, 0xffd84au, 0xfdfbf5u}) : pal::kLeaf)
                    .Ball(in_.At(lx + (i ? 0.09f * std::cos(2.1f * float(i)) : 0),
                                 lz + (i ? 0.09f * std::sin(2.1f * float(i)) : 0),
                                 i ? 1.06f : 0.98f),
                          {0.09f, 0.08f, 0.09f}, 5, 3);
        // The books take the half without lamp or vase. For a cabinet from 0 to 1.3 with the lamp
        // at 0.25, they run from 0.75 to about 1.07.
        const float books = end > mid ? a + 0.15f : mid + 0.1f; // a row of books
        for (int i = 0; i < 5; ++i) {
            const float u = books + 0.065f * float(i), h = in_.dice.Between(0.18f, 0.27f);
            const Color c = in_.dice.Pick({0xe0604au, 0x5a8fd0u, 0x67b558u, 0xf5c542u, 0xf2f0eau});
            alongX ? in_.Box(u, m.y - 0.09f, u + 0.055f, m.y + 0.09f, 0.655f, 0.655f + h, c, false)
                   : in_.Box(m.x - 0.09f, u, m.x + 0.09f, u + 0.055f, 0.655f, 0.655f + h, c, false);
        }
        if (wall) in_.Picture(side, mid, 1.35f, 0.9f, 0.62f);
    }
};

// Rooms people live in, with the colours of their furniture.
void Dress(In& in) {
    struct Style {
        const char* room;
        Color wood, cloth;
        float gap = 2.4f;
    };
    // The first prefix that matches wins, so longer names must precede shorter ones: hosp_lobby
    // after hosp_ would never be reached. Rooms without an entry are left as they are.
    static const Style kStyles[] = {
        {"corridor", 0xd9b080, 0x8fb87a, 11},  {"hall", 0xd9b080, 0x8fb87a, 4},
        {"kyudo", 0x7a5038, 0x8fb87a, 5},      {"momo_entry", 0xfff0f4, 0xc84a7a, 4},
        {"home_a_living", 0xc8935c, 0x8fb87a}, {"home_a_boku", 0x8fa8c8, 0x5a8fd0},
        {"home_b_living", 0xf0d8c4, 0xf0a8b8}, {"home_b_girl", 0xfdf3ee, 0xf59bbb},
        {"home_b_guest", 0xe2bd8a, 0x9fd0c0},  {"home_b_upper", 0xe8c593, 0xffc8a0},
        {"home_c_hall", 0xe8c593, 0xffc23a},   {"home_c_living", 0xc8935c, 0x7fc0a0},
        {"home_c_boys", 0x9fc4e0, 0x67b558},   {"home_c_girls", 0xfdf3ee, 0xf59bbb},
        {"palace_e", 0xf4ead8, 0x3f5fa0, 7},   {"momo_hall", 0xfff0f4, 0xc84a7a},
        {"momo_boss", 0xfff0f4, 0xc84a7a},     {"yak_boss", 0x5a3024, 0x8a3a34},
        {"yak_corridor", 0x5a3024, 0x8a3a34},  {"tower_11", 0xd8c8b0, 0x5a8fd0},
        {"hotel_up", 0x8f5f3e, 0xb83a4a},      {"hotel_in", 0x8f5f3e, 0xb83a4a},
        {"farm_in", 0xb98a5e, 0xc8543e},       {"hosp_lobby", 0xf4fafa, 0x7fc8cc},
        {"hosp_", 0xf4fafa, 0x7fc8cc, 7},      {"shop_ramen", 0x7a5038, 0xd8402e, 3},
        {"shop_kissa", 0x7a5038, 0x8a5a3a, 3}, {"shop_okonomi", 0x9a6a44, 0xd8402e, 3},
        {"shop_cha", 0x8f7a4a, 0x6f9f5a, 3},   {"sushi_main", 0x7a5038, 0x2b4f8c, 4},
        {"cafe_in", 0x9a6a44, 0x6b9c5a, 4},    {"grill_", 0x7a4a34, 0xb83a4a, 5}};
    for (const Style& s : kStyles)
        if (in.r.id.starts_with(s.room)) {
            Dresser d(in, s.wood, s.cloth, s.gap);
            d.Walls();
            if (in.r.id.starts_with("home") || in.r.id == "tower_11") d.Floor();
            return;
        }
}

} // namespace

void Furnish(Site& site, const House& house) {
    for (const Room& r : site.plan.rooms) {
        if (r.building != house.id) continue;
        int floor = 0;
        // The last floor that passes wins, so the list must rise. With floors at 0, 3 and 6, a
        // room at 2.5 is on floor 1, as 2.5 exceeds 2.4; if none passes, it stays 0.
        for (size_t i = 0; i < house.floors.size(); ++i)
            if (r.y0 > house.floors[i] - 0.6f) floor = int(i);
        In in(site, house, r, floor);
        if (house.id == "school")
            SchoolRoom(in);
        else if (house.id == "gym")
            Gym(in);
        else if (house.kind == "home")
            Homes(in);
        else
            Shops(in), PublicRooms(in), Wonders(in), PalaceRooms(in);
        Decorate(in);
        // Has to come last, because it fills only what the calls before it left free.
        Dress(in);
    }
}

} // namespace art::town

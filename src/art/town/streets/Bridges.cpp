// Where a road leaves the ground: its deck, piers and railings.
#include "art/town/ground/Lines.h"
#include "art/town/streets/Streets.h"

#include <optional>

namespace art::town {

namespace {

// Both this and the lift in DeckOn measure upwards along y; the ground plane is x and z.
constexpr Vec3 kUp{0, 1, 0};

// A straight piece, from the middle of one end to that of the other.
struct Deck {
    // Both ends lie on the road's middle line, 3 cm above it. The left edge is found by
    // subtracting the same vectors that lead to the right one.
    Vec3 from, to, aside, asideOfEnd; // aside: to the right edge
    float length, yaw;
    bool bends; // behind its end
};

// Of a road's i-th stretch, as far as it is on the bridge.
std::optional<Deck> DeckOn(const Road& road, Vec3 bridge, size_t i) {
    // A bridge in the plan is a circle: x and y give its middle on the ground, z its diameter. The
    // deck is the part of the stretch inside that circle.
    const Vec3 start = road.line[i], way = road.line[i + 1] - start, lift = kUp * 0.03f;
    const float length = std::hypot(way.x, way.z), half = bridge.z / 2;
    if (length < 0.01f) return {};
    const Vec2 off{bridge.x - start.x, bridge.y - start.z};
    const float along = (off.x * way.x + off.y * way.z) / length,
                away = std::abs(off.x * way.z - off.y * way.x) / length;
    if (away >= half) return {};
    // Half the chord that the circle cuts from the road. With a diameter of 20 and the road
    // passing 6 m from the middle, reach is 8; if the nearest point is 50 m along, the deck runs
    // from 42 to 58, cut off at the ends of the stretch.
    const float reach = std::sqrt(half * half - away * away), from = std::max(along - reach, 0.f),
                to = std::min(along + reach, length);
    // Negative when the circle meets the line beyond an end of the stretch: along -12 and reach 8
    // give 0 to -4.
    if (to - from < 0.02f) return {};
    const Vec2 side = SideOf(road.line, i), sideOfEnd = SideOf(road.line, i + 1);
    // Blends the sides of both ends. At a bend the two decks that meet ask SideOf for the same
    // corner, so their edges join.
    const auto aside = [&](float t) {
        const Vec2 edge = (side + (sideOfEnd - side) * (t / length)) * (road.width / 2);
        return Vec3{edge.x, 0, edge.y};
    };
    // The last value may compare floats for equality, since std::min hands back length itself when
    // the deck reaches the end.
    return Deck{start + way * (from / length) + lift,
                start + way * (to / length) + lift,
                aside(from),
                aside(to),
                to - from,
                YawOf(way),
                to == length};
}

// Four faces of a slab 0.7 m thick; its ends stay open. The underside names its corners the other
// way round than the top, so that it faces down.
void Slab(Mesh& m, const Deck& deck, Color top) {
    const Vec3 low = kUp * -0.7f;
    const Vec3 left = deck.from - deck.aside, right = deck.from + deck.aside,
               endLeft = deck.to - deck.asideOfEnd, endRight = deck.to + deck.asideOfEnd;
    m.Ink(top).Quad(left, endLeft, endRight, right);
    m.Ink(0xcfc8ba).Quad(right + low, endRight + low, endLeft + low, left + low);
    m.Quad(right, endRight, endRight + low, right + low);
    m.Quad(endLeft, left, left + low, endLeft + low);
}

// Under a bend.
void Pier(Site& site, Vec3 deck, float half) {
    Mesh& m = site.Open(deck.x, deck.z).mesh[Solid].Ink(0xcfc8ba);
    const Vec3 foot = site.land.At(deck.x, deck.z) - kUp * 0.3f;
    m.Rod(deck - kUp * 1.4f, deck - kUp * 0.55f, half * 0.75f, half * 0.9f, 14); // into the slab
    // Starts 0.3 m underground and ends 0.1 m inside the head above it, so that no gap shows at
    // either end.
    m.Rod(foot, deck - kUp * 1.3f, 1.1f, 1.1f, 10, false);
    site.Box(foot - Vec3{0.9f, 0, 0.9f}, deck + Vec3{0.9f, -0.8f, 0.9f});
}

void HoldUp(Site& site, const Deck& deck, float half) {
    const Vec3 middle = (deck.from + deck.to) * 0.5f;
    const float rise = deck.to.y - deck.from.y;
    // At a bend one edge is longer than the other. The longer one sets the size of the collider,
    // halved because the shapes take half extents.
    const float longer = std::max(Distance(deck.from + deck.aside, deck.to + deck.asideOfEnd),
                                  Distance(deck.from - deck.aside, deck.to - deck.asideOfEnd)) /
                         2;
    // With less than 2 cm of rise a flat box does, its top level with the deck. A ramp gets the
    // rise without its sign, and half a turn if the road falls.
    if (std::abs(rise) < 0.02f)
        site.Block(middle - kUp * 0.35f, {half, 0.35f, longer}, deck.yaw, Layer::Ground);
    else
        site.Ramp(middle, {half, std::abs(rise) / 2, longer}, deck.yaw + (rise > 0 ? 0 : 180));
}

struct Style {
    std::string_view road;
    Color deck = pal::kAsphalt, rail = pal::kWhite;
    bool hasKnobs = false; // on the posts
};
constexpr Style kStyles[] = {{"castle", 0xb98a5e, 0xd8402e, true}};

Style StyleOf(const Road& road) {
    const auto style = std::ranges::find(kStyles, road.id, &Style::road);
    return style == std::end(kStyles) ? Style{} : *style;
}

void Railing(Site& site, Mesh& m, const Deck& deck, float side, const Style& style) {
    const Vec3 from = deck.from + deck.aside * side, to = deck.to + deck.asideOfEnd * side;
    m.Ink(style.rail, Surface::Satin).Rod(from + kUp, to + kUp, 0.07f, 0.07f, 7);
    m.Rod(from + kUp * 0.5f, to + kUp * 0.5f, 0.045f, 0.045f, 6);
    // Counts the gaps: a deck of 7 m has 3 of them and 4 posts, 2.33 m apart. There is at least
    // one, since the loop divides by this number.
    const int posts = std::max(1, int(deck.length / 2));
    for (int i = 0; i <= posts; ++i) {
        const Vec3 post = Blend(from, to, float(i) / float(posts));
        m.Ink(style.rail, Surface::Satin)
            .Rod(post - kUp * 0.2f, post + kUp * 1.08f, 0.07f, 0.07f, 7);
        if (style.hasKnobs)
            m.Ink(pal::kGold, Surface::Gloss).Ball(post + kUp * 1.18f, {0.09f, 0.13f, 0.09f}, 7, 5);
    }
    site.Block((from + to) * 0.5f + kUp * 0.5f, {0.08f, 0.6f, Distance(from, to) / 2}, deck.yaw,
               Layer::Wall);
}

void BuildDeck(Site& site, const Road& road, Vec3 bridge, const Deck& deck) {
    const Style style = StyleOf(road);
    const float half = road.width / 2;
    // The slab and railings go into the mesh at the bridge's middle, however far the deck reaches;
    // a pier opens the place where it stands.
    Mesh& m = site.Open(bridge.x, bridge.y).mesh[Solid];
    Slab(m, deck, style.deck);
    if (deck.bends) Pier(site, deck.to, half);
    HoldUp(site, deck, half);
    for (const float side : {-0.97f, 0.97f}) Railing(site, m, deck, side, style);
}

} // namespace

void Bridges(Site& site) {
    for (const Road& road : site.plan.roads)
        for (const Vec3& bridge : road.bridges)
            for (size_t i = 0; i + 1 < road.line.size(); ++i)
                if (const auto deck = DeckOn(road, bridge, i)) BuildDeck(site, road, bridge, *deck);
}

} // namespace art::town

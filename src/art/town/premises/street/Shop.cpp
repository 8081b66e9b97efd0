// What all shops of the street share: a counter with its till, somebody behind it, and a large
// thing on the wall that tells the trade from the door.
#include "art/town/premises/street/Shop.h"

#include "art/town/premises/Premises.h"

namespace art::town {

namespace street {

// Sets up what the street's shops have in common and finds the places their furniture goes to.
// Inside looks up the trade, builds a Shop from it, then the counter, showpiece and shelf, then
// calls the trade's own furnish and adds the people last. FreeFloor runs while the Shop is still
// being built, so in, back and tillWall must stay declared before floor, and floor before middle.
// Since the back may be at either end of z, FreeFloor sorts its two depths.
Rect Shop::FreeFloor() const {
    constexpr float kAtDoor = 1.5f;
    const float atBack = tillWall == back ? 3.3f : 1.5f;
    const float a = FromBack(atBack), b = FromDoor(kAtDoor);
    return {in.floor.x0, std::min(a, b), in.floor.x1, std::max(a, b)};
}

Vec3 Shop::AtCounter(float ahead, float right) const {
    // The counter's front is 2.7 m from the back wall, or 2.2 m from a side wall and 3.3 m from
    // the door.
    const Vec3 front = tillWall == back ? in.Before(back, middle.x, 2.7f)
                                        : in.Before(tillWall, FromDoor(3.3f), 2.2f);
    return Away(front, tillYaw, ahead, right);
}

bool Shop::IsFree(float x, float besideDoor) const {
    constexpr float kTill = 3.3f;
    if (tillWall == West && x < in.floor.x0 + kTill) return false;
    if (tillWall == East && x > in.floor.x1 - kTill) return false;
    return std::abs(x - door) > besideDoor;
}

std::vector<float> Shop::Places(float step, float besideDoor) const {
    std::vector<float> places;
    // Places that are not free are dropped, not moved. With x from 0 to 10, the door at 5, step
    // 2.7 and besideDoor 1.5, 1.7 and 7.1 remain, while 4.4 is too near the door. The result can
    // be empty.
    for (float x = in.floor.x0 + 1.7f; x < in.floor.x1 - 1.5f; x += step)
        if (IsFree(x, besideDoor)) places.push_back(x);
    return places;
}

namespace {

void Signs(Mesh& m, const Trade& trade) {
    const bool isSelfService = !trade.clerk && !trade.keeper.number;
    if (isSelfService) PutWords(m, "self", {-0.95f, 1.24f, -0.1f}, 0, 0.2f, 0.03f);
    // Zero stands for no hours, so a shop that opens at midnight would get no sign.
    if (!trade.opens) return;
    const std::string hours = std::to_string(trade.opens) + "-" + std::to_string(trade.closes);
    PutWords(m, hours, {-0.95f, 1.02f, -0.52f}, 0, 0.14f, 0.03f);
}

void CounterWithTill(const Shop& shop) {
    constexpr float kHalf = 1.6f + kHair, kDeep = 0.6f + kHair;
    In& in = shop.in;
    const Trade& trade = shop.trade;
    const Color color = trade.counter;
    const Vec3 front = shop.AtCounter(0), right = shop.AtCounter(0, -kHalf),
               left = shop.AtCounter(-kDeep, kHalf);
    // The two points are opposite corners as whoever serves sees them. Which has the smaller x or
    // z depends on tillYaw, hence Min and Max.
    const Vec3 lo = Min(left, right), hi = Max(left, right);
    in.Counter(lo.x, lo.z, hi.x, hi.z, color, pal::kWhite,
               trade.clerk ? trade.clerk : in.room.id.c_str(), shop.tillYaw, trade.clerk);

    const Local counter(in.m, Move(in.At(front.x, front.z)) * Turn(shop.tillYaw));
    for (const float x : {-1.05f, 0.f, 1.05f})
        in.m.Ink(Lighter(color, 0.35f))
            .Box({x - 0.45f, 0.14f, 0}, {x + 0.45f, 0.82f, 0.015f}, kNoBack);
    in.m.Ink(0x4a5268, Surface::Satin)
        .Box({0.95f, In::kCounterTop, -0.45f}, {1.35f, 1.12f, -0.12f}, kNoBottom);
    in.m.Box({1, 1.12f, -0.26f}, {1.3f, 1.34f, -0.2f});
    Signs(in.m, trade);
}

Guest BehindCounter(const Shop& shop) {
    const Keeper& keeper = shop.trade.keeper;
    const float behind = shop.tillWall == shop.back ? 1.45f : 1.2f;
    return {.number = keeper.number,
            .doing = Guest::Serves,
            .at = shop.AtCounter(-behind),
            .sex = keeper.sex,
            .age = keeper.age,
            .outfit = keeper.outfit,
            .from = shop.trade.opens,
            .until = shop.trade.closes,
            .yaw = std::fmod(shop.tillYaw + 360, 360.f), // as the tables count
            .days = keeper.days,
            .words = keeper.words};
}

void People(const Shop& shop) {
    const Trade& trade = shop.trade;
    std::vector<Guest> people;
    // A clerk is not added here, having a life elsewhere; number 0 means there is no keeper.
    if (trade.keeper.number) people.push_back(BehindCounter(shop));
    people.insert(people.end(), trade.customers.begin(), trade.customers.end());
    if (!people.empty()) shop.in.Guests(people);
}

void Inside(In& in) {
    const Trade& trade = TradeOf(in.house.id);
    const Shop shop{in, trade};
    // Must come before the shelf and furnish, whose calls to Shelf and Rack name no wares.
    in.wares = trade.wares;
    CounterWithTill(shop);
    Hang(in, trade.showpiece(), shop.back, shop.middle.x, trade.up);
    if (trade.rows)
        in.Shelf(shop.back, in.floor.x0 + 0.4f, in.floor.x1 - 0.4f, 0.36f, 1.7f, trade.rows,
                 trade.shelf);
    trade.furnish(shop);
    People(shop);
}

constexpr Interior kRooms[] = {{"", Inside}};

} // namespace

void LookLikeShop(Look& look, std::string_view shop, Chance& dice) {
    const Colors& colors = TradeOf(shop).colors;
    look.roof = dice.Unit() < 0.5f ? Look::Flat : Look::Gable;
    look.rise = 0.36f;
    look.eaves = 0.35f;
    look.band = pal::kWhite;
    look.leaf = Look::Slide;
    look.sill = 0.5f;
    look.head = 2.45f;
    look.window = 2.3f;
    look.gap = 0.4f;
    look.shopFront = true;
    look.floor = colors.floor;
    look.checks = colors.checks;
    look.inside = colors.walls;
    look.dado = colors.dado;
    look.ceiling = colors.ceiling;
    // Without a dado (0) the skirting follows the floor.
    look.skirting = Darker(colors.dado ? colors.dado : colors.floor, 0.2f);
    look.light = colors.light;
    look.shade = colors.shade;
    look.cord = 0.5f; // one sees the showpiece beneath them
}

} // namespace street

// A const at namespace scope is visible only in its own file unless it is declared extern.
extern const Premises kStreetShop{"shop_", street::kRooms, street::Front};

} // namespace art::town

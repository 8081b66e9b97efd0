/*
 * Shows the town from above in a window: an eye high over it draws into a picture, and signs and
 * names are laid on top. Show settles the land and makes the eye, and Build fills the window with
 * the sheet, the marks and the buttons. Fingers, keys, wheel and buttons change only the middle
 * and the height, through Pan and Zoom. View turns these two into a view kept to the land, and
 * Frame gives that one view to the eye, the floor plan and the marks, so that they lie exactly
 * over each other.
 */
#include "core/map/MapCamera.h"

#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/hud/Battles.h"
#include "core/hud/Popularity.h"
#include "core/map/EyeAbove.h"
#include "core/menus/Destinations.h"
#include "core/menus/Warp.h"
#include "core/places/SchoolPlaces.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "props/shops/ShoppingTrigger.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/fleet/CarRepairTrigger.h"

using namespace ui;

namespace {

// Metres from the middle to the upper edge: a floor, a street, the streets around, the town, and
// all.
constexpr float kHeights[] = {38, 75, 150, 380, 1050};
// Taken from the table itself, because Frame compares the height of the view with kFloor for
// equality.
constexpr float kFloor = kHeights[0], kStreets = kHeights[2];
constexpr float kOutskirts = 150;            // metres around the places that have a name
constexpr float kStep = 0.25f, kLook = 1.2f; // heights of the map: a key, a second of the stick
constexpr float kLegend = 0.23f;             // of the map, from below: nothing is to be read there
constexpr float kBelowSign = 20;             // the name of a shop
constexpr float kDaylight = 0.75f;           // at night, too, a map can be read

// What the map names in the streets, beside places, shops and the school.
constexpr struct {
    const char *volume, *text;
} kSights[] = {{"kick_in", "place.boxing"},    {"BigWheel", "place.wheel"},
               {"Coaster", "place.coaster"},   {"CoffeeCups", "place.cups"},
               {"Carousel", "place.carousel"}, {"Kindergarten", "place.kindergarten"},
               {"sento_hall", "place.bath"}};

// Takes the fingers and keys that move the map.
struct Sheet : Control {
    explicit Sheet(MapCamera& map) : Control(Place{.size = {0, 0}}), map_(map) {}

    void Draw(Painter& p) override { map_.Draw(p, Area()); }
    void Hold(Vec2 at) override { last_ = at; }
    void Drag(Vec2 at) override {
        // Measured in heights of the map, so that the land stays below the finger at any zoom. On
        // a map 500 high, a drag of 50 is 0.1; with 75 metres to the upper edge that is 15 of the
        // 150 shown. Dragged to the right, the view goes west, hence the minus.
        const Vec2 way = (at - std::exchange(last_, at)) / Area().Size().y;
        map_.Pan({-way.x, way.y});
    }
    void Release(bool) override {}
    bool Step(Vec2 direction) override {
        // Pan counts y northwards, while here up is negative.
        map_.Pan(Vec2{direction.x, -direction.y} * kStep);
        return true;
    }
    bool TakesPress() const override { return false; }
    // One level for each call, however many notches it reports.
    void Wheel(float notches) override { map_.Zoom(notches > 0 ? 1 : -1); }

private:
    MapCamera& map_;
    Vec2 last_;
};

void AddLegend(Widget& map) {
    constexpr struct {
        Icon icon;
        const char* text;
    } kSigns[] = {{Icon::Send, "map.you"},      {Icon::Heart, "hud.bestFriends"},
                  {Icon::Enemy, "hud.enemies"}, {Icon::Star, "map.sought"},
                  {Icon::Home, "place.home"},   {Icon::Pencil, "map.class"},
                  {Icon::Car, "map.cars"},      {Icon::Shop, "button.Buy"}};
    std::string words;
    // The pencil is explained only if there is a next lesson, as AddPlaces marks a classroom only
    // then.
    for (const auto& [icon, text] : kSigns)
        if (icon != Icon::Pencil || NextLesson())
            words += (words.empty() ? "" : "    ") + AsText(icon) + " " + Localize::FindKey(text);
    map.Add<Text>(Place{kBottomLeft, {34, 24}}, words, Ink{theme.small}).backing = theme.paper;
}

} // namespace

void MapCamera::Show(Action onBack) {
    middle_ = System().cPos;
    // Comes before anything that asks for the height, which depends on whether a plan is open. The
    // plan is cut around the player's feet and stays there while the map is moved.
    plan_.Open(middle_);
    // Starting from the player, the land is never empty and has the player in it, even far from
    // all destinations. Places from -400 to 600 metres give land from -550 to 750.
    land_ = {middle_, middle_};
    for (const Destination& place : Destinations())
        if (const Object* point = place.Point())
            land_ = Joined(land_, {point->Position(), point->Position()});
    land_ = {land_.lo - kOutskirts, land_.hi + kOutskirts};
    System().popularity->PopCalcDelete();
    // View needs the size of the picture, so this has to precede the first Frame.
    MakeEye();
    MenuWindowOf::Show(std::move(onBack));
    Frame(); // its first picture shows the town, too
}

// Puts out both eyes, so that the town is not drawn for a closed map. They are kept with their
// pictures for the next Show.
void MapCamera::Disabled() {
    if (eye_) eye_->SetActive(false);
    plan_.Show({}, false);
}

void MapCamera::MakeEye() {
    if (!picture_) picture_ = MapPicture();
    if (!eye_) eye_ = AddEyeAbove("MapCamera", picture_, kAboveTown);
    eye_->SetActive(true);
}

// Two levels are remembered, one for the open and one for houses, so that zooming in one does not
// alter the other. Each is an index into kHeights, and Zoom writes through the reference.
int& MapCamera::Height() { return heights_[plan_.IsOpen()]; }

// Where the view cannot move, as with a mere tap, it stays about what it was: from near one sees
// that again.
void MapCamera::Pan(Vec2 screens) {
    const MapView view = View();
    // Starts from the limited middle, not the stored one, so pushing against the edge does not add
    // up. If middle_.x is 40 but the land holds the view at 100, a tap sets 100, the view does not
    // move, and 40 is put back. Each axis is judged by itself.
    const Vec3 about =
        std::exchange(middle_, view.middle + Vec3{screens.x, 0, screens.y} * (2 * view.high));
    const Vec3 moved = View().middle - view.middle;
    if (moved.x == 0) middle_.x = about.x;
    if (moved.z == 0) middle_.z = about.z;
}

// As much of the land as there is something to see, and its south above the legend.
MapView MapCamera::View() {
    // Both are halves, from the middle to an edge: 75 metres up go with about 141 to the side.
    const float high = kHeights[Height()],
                wide = high * float(picture_->width) / float(picture_->height);
    // The view may reach beyond the southern edge by the share the legend covers. At 75 metres the
    // middle stops 40.5 north of that edge, so the lowest 34.5 of the 150 metres shown lie outside
    // the land.
    const Vec3 lo = land_.lo + Vec3{wide, 0, high * (1 - 2 * kLegend)},
               hi = land_.hi - Vec3{wide, 0, high};
    const auto within = [](float at, float least, float most) {
        // If the view is larger than the land, the limits cross, and std::clamp must not be given
        // such a pair. The middle between them then centres the land, in the north-south direction
        // above the legend.
        return least < most ? std::clamp(at, least, most) : (least + most) / 2;
    };
    return {{within(middle_.x, lo.x, hi.x), 0, within(middle_.z, lo.z, hi.z)}, high, wide};
}

void MapCamera::Zoom(int steps) {
    // A positive step goes nearer, to a smaller index: from 150 metres to 75. At either end it
    // stays.
    Height() = std::clamp(Height() - steps, 0, int(std::size(kHeights)) - 1);
}

void MapCamera::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, -4}, {1060, 620}},
                              Localize::FindKey("button.Radar"), Icon::Map, GoBack(), theme.green);
    Sheet& sheet = window.Add<Sheet>(*this);
    sheet.name = "map";
    sheet_ = sheet;
    canvas.focus = sheet;
    canvas.onTurn = [this](int steps) { Zoom(steps); };
    canvas.onLook = [this](Vec2 way) { Pan(Vec2{way.x, way.y} * kLook); };
    // Has to come before marks are added: AddPlayer uses the widget of its mark at once.
    marks_.ShowOn(sheet);
    AddPlaces();
    AddShops();
    AddCars();
    AddPeople();
    AddPlayer();
    AddLegend(sheet);
    const auto addZoom = [&](const char* name, Icon icon, float x, int steps, const char* key) {
        Place corner{kBottomRight, {x, 14}, {46, 46}};
        // Steps and key are captured by value, since both are used long after addZoom has
        // returned.
        sheet.Add<Button>(corner, "", icon, [this, steps] { Zoom(steps); }).name = name;
        sheet.Add<LiveText>(
            Place{kBottomRight, {x, 66}, {46, kFit}},
            [key] { return Game::Instance().layers.device == Device::Gamepad ? key : ""; },
            Ink{theme.small}, 0.5f);
    };
    addZoom("farther", Icon::Minus, -68, -1, "\1LB\2");
    addZoom("closer", Icon::Plus, -14, 1, "\1RB\2");
}

// An arrow tells that stairs lead there: the room below the sign is another one.
Mark& MapCamera::AddSign(Icon icon, const Paint& paint, Vec3 at, bool isFollowed) {
    const int storeys = plan_.StoreysTo(at);
    const std::string stairs = storeys ? AsText(storeys > 0 ? Icon::Up : Icon::Down) : "";
    return marks_.Add({.kind = Mark::Kind::Sign,
                       .text = AsText(icon) + stairs,
                       .ink = {30, paint.bottom, theme.white},
                       .at = at,
                       .isFollowed = isFollowed});
}

void MapCamera::AddNamedSign(Icon icon, const Paint& paint, Vec3 at, const std::string& name,
                             bool isFollowed) {
    marks_.Add({.kind = Mark::Kind::Sign,
                .text = AsText(icon),
                .ink = {22, paint.bottom, theme.white},
                .at = at,
                .isFollowed = isFollowed,
                .farthest = kStreets});
    // Shops that share a name each get a sign, but the name is written once.
    if (!marks_.HasName(name)) AddName(name, theme.small, at, kStreets).below = kBelowSign;
}

Mark& MapCamera::AddName(const std::string& name, float size, Vec3 at, float farthest) {
    return marks_.Add({.kind = Mark::Kind::Name,
                       .text = name,
                       .ink = Outlined(size),
                       .at = at,
                       .farthest = farthest});
}

void MapCamera::AddPlaces() {
    const TownMap& town = *TownMap::Instance();
    const Subject* lesson = NextLesson();
    const SchoolPlace* room = lesson ? lesson->Place() : nullptr;
    // Outside the school the sought destination is followed, inside it the room of the next
    // lesson, so never both.
    const bool seeksSchool = !IsAtSchool(System().cPos);
    if (room && town.Has(room->volume))
        AddNamedSign(Icon::Pencil, theme.purple, room->Area().Center(),
                     plan_.HasFloor(room->Area()) ? room->Name() : room->NameAndWay(),
                     !seeksSchool && !room->Area().Has(System().cPos));
    if (town.Has("Tunnel")) { // where robbers are waited for: it comes before other names
        const Bounds tunnel = town.BoundsOf("Tunnel");
        AddName(Localize::FindKey("place.tunnel"), theme.body, tunnel.Center()).reach = {
            tunnel.Half().x, tunnel.Half().z};
    }
    for (const Destination& place : Destinations())
        if (const std::optional<Vec3> at = place.Middle())
            AddName(Localize::FindKey(place.text), theme.body, *at).isFollowed =
                place.isSought && seeksSchool;
    for (const SchoolPlace& place : SchoolPlaces()) {
        if (!town.Has(place.volume)) continue;
        const Bounds area = place.Area();
        // Compared by address, so a lesson's Place() has to point into SchoolPlaces() itself.
        if (&place == room) continue; // it has its name
        if (!place.IsRoom())
            AddName(place.Name(), theme.small, area.Center(), kStreets).reach = {area.Half().x,
                                                                                 area.Half().z};
        else if (plan_.HasFloor(area))
            AddName(place.Name(), theme.small, area.Center(), kFloor);
    }
    for (const auto& [volume, text] : kSights)
        if (town.Has(volume))
            AddName(Localize::FindKey(text), theme.small, town.BoundsOf(volume).Center(), kStreets);
    if (const Object* home = WarpPointHome())
        AddSign(Icon::Home, theme.yellow, home->Position(), true);
}

void MapCamera::AddShops() {
    const auto add = [this](Vec3 at, const std::string& name) {
        AddNamedSign(Icon::Shop, theme.orange, at, Localize::FindKey(name));
    };
    const auto* town = StudentManager::Instance();
    for (const ShoppingTrigger* shop : Game::Instance().world.FindAll<ShoppingTrigger>(Among::All))
        if (!town || !town->IsDealerToCome(shop->Keeper))
            add(shop->object->Parent()->Position(), shop->Title); // at the counter
    if (const auto* garage = Game::Instance().world.FindFirst<CarRepairTrigger>())
        add(garage->object->Position(), "place.repair");
}

// The nearest one can always be found.
void MapCamera::AddCars() {
    const auto* cars = CarManager::Instance();
    if (!cars) return;
    const auto far = [&](const Ref<Object>& car) {
        // A car that is gone counts as farthest, so it is chosen only if all are gone, and then
        // the loop skips them.
        return car ? Distance(car->Position(), System().cPos) : 1e9f;
    };
    const auto nearest = std::ranges::min_element(cars->MyCars, {}, far);
    for (const Ref<Object>& car : cars->MyCars) {
        if (!car) continue;
        // Addresses are compared, not distances, so one car is chosen even if two are equally far.
        // With no cars the iterator is the end, but then the loop never reads it.
        const bool isNearest = &car == &*nearest;
        Mark& sign = AddSign(Icon::Car, theme.blue, car->Position(), isNearest);
        if (!isNearest) sign.farthest = kStreets; // they would cover the town
    }
}

void MapCamera::AddPeople() {
    for (const Ref<Object>& friendly : System().popularity->BestFriendObj)
        if (friendly) AddSign(Icon::Heart, theme.pink, friendly->Position());
    const auto* battles = Battles::Instance();
    if (!battles) return;
    std::vector<Object*> foes = battles->Foes();
    const std::vector<Object*> treasures = battles->Treasures();
    for (const Ref<Object>& sought : battles->EnemyObjs) {
        const auto* health = sought ? sought->Get<Health>() : nullptr;
        if (!health || !health->IsAlive() || !sought->IsActive()) continue;
        // One who is both sought and already fighting would otherwise get two signs.
        if (std::ranges::find(foes, sought.Get()) == foes.end()) foes.push_back(sought.Get());
    }
    const auto far = [](const Object* foe) { return Distance(foe->Position(), System().cPos); };
    const auto strength = [](const Object* foe) {
        const auto* health = foe->Get<Health>();
        return health ? health->m_MaxHealth : 0;
    };
    const auto nearest = std::ranges::min_element(foes, {}, far);
    const auto boss = std::ranges::max_element(foes, {}, strength);
    // Two can be followed, the nearest and the one with the greatest health: of foes with 100, 100
    // and 300 at 10, 20 and 50 metres, the first and the third. The loop must go by reference, for
    // the address of a copied pointer would match neither.
    for (Object* const& foe : foes)
        AddSign(Icon::Enemy, theme.red, foe->Position(), &foe == &*nearest || &foe == &*boss);
    const auto next = std::ranges::min_element(treasures, {}, far);
    for (Object* const& thing : treasures)
        AddSign(Icon::Star, theme.yellow, thing->Position(), &thing == &*next);
}

void MapCamera::AddPlayer() {
    const Object* player = System().m_Character.Get();
    marks_
        .Add({.kind = Mark::Kind::Player,
              .text = AsText(Icon::Send),
              .ink = {34, theme.green.edge, theme.white},
              .at = System().cPos,
              .isFollowed = true,
              .angle = player ? player->Angles().y - 45 : 0}) // the sign itself points north-east
        .widget->name = "you";
}

void MapCamera::Frame() {
    if (!eye_ || !sheet_) return;
    const MapView view = View();
    eye_->SetPosition(view.middle + Vec3{0, kAboveTown, 0});
    eye_->Get<Camera>()->OrthographicSize = view.high;
    // The plan belongs to the nearest height alone, and Show ignores the wish if no house is open.
    plan_.Show(view, view.high == kFloor);
    marks_.Place(view);
}

void MapCamera::Draw(Painter& p, const Rect& area) const {
    p.Picture(picture_.get(), area, 16);
    // After the town, as the plan has to cover the roof in its picture.
    plan_.Draw(p, area);
}

void MapCamera::LateFrame() {
    // This is the air of the whole scene, not of the map's eye alone, so it is set anew in each
    // frame. Fog would hide the ground from so high up. The ambient light is only ever raised: 0.4
    // becomes 0.75, while 0.9 stays.
    Environment& air = Game::Instance().visibility.environment;
    air.fogDensity = air.banks = 0;
    air.ambient = std::max(air.ambient, kDaylight);
}

#include "core/map/MapCamera.h"

#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/hud/Popularity.h"
#include "core/map/EyeAbove.h"
#include "core/menus/Destinations.h"
#include "core/menus/Warp.h"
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

constexpr float kHeights[] = {75, 150, 380, 1050}; // metres from the middle to the upper edge
constexpr int kFarthest = int(std::size(kHeights)) - 1, kTown = 1;
constexpr float kOutskirts = 150;                // metres around the places that have a name
constexpr float kAbove = 320;                    // metres: over every hill
constexpr int kWide = 1024, kHigh = 544;         // pixels
constexpr float kStep = 0.25f, kLook = 1.2f;     // heights of the map: a key, a second of the stick
constexpr float kEdge = 0.035f, kLegend = 0.16f; // of the map: followed signs stay inside
constexpr float kSigns = 0.23f, kNames = 0.3f;   // from below: over buttons and legend
constexpr float kButtonsFrom = 0.85f;            // to the right
constexpr const char* kPlayer = "you";
constexpr float kGap = 0.045f;     // of the map: between signs at its edge
constexpr float kBelowSign = 20;   // the name of a shop
constexpr float kDaylight = 0.75f; // at night, too, a map can be read

// Takes the fingers and keys that move the map.
struct Sheet : Control {
    Sheet(std::shared_ptr<const TextureData> picture, MapCamera& map)
        : Control(Place{.size = {0, 0}}), picture_(std::move(picture)), map_(map) {}

    void Draw(Painter& p) override { p.Picture(picture_.get(), Area(), 16); }
    void Hold(Vec2 at) override { last_ = at; }
    void Drag(Vec2 at) override {
        const Vec2 way = (at - std::exchange(last_, at)) / Area().Size().y;
        map_.Pan({-way.x, way.y});
    }
    void Release(bool) override {}
    bool Step(Vec2 direction) override {
        map_.Pan(Vec2{direction.x, -direction.y} * kStep);
        return true;
    }
    bool TakesPress() const override { return false; }
    void Wheel(float notches) override { map_.Zoom(notches > 0 ? 1 : -1); }

private:
    std::shared_ptr<const TextureData> picture_;
    MapCamera& map_;
    Vec2 last_;
};

// To what lies beyond the edge.
std::string Arrow(Vec2 way) {
    if (way.x == 0 && way.y == 0) return {};
    const bool isAside = std::abs(way.x) > std::abs(way.y);
    return AsText(isAside ? (way.x > 0 ? Icon::Next : Icon::Back)
                          : (way.y > 0 ? Icon::Up : Icon::Down));
}

bool IsName(const Text& sign) { return sign.ink.outline == theme.outline; }

bool Overlap(const Rect& a, const Rect& b) {
    return a.min.x < b.max.x && b.min.x < a.max.x && a.min.y < b.max.y && b.min.y < a.max.y;
}

// Signs that can always be found make room for each other: at the edge along it, else as little as
// they can.
Vec2 BesideOthers(Vec2 share, Vec2 half, bool isAtEdge, std::vector<Rect>& others) {
    const bool isRight = share.x > 0.5f;
    const float gap = isAtEdge ? kGap : 0;
    for (const Rect& other : others) {
        const Vec2 way = share - other.Center(), apart = half + other.Size() / 2;
        const Vec2 lack{apart.x - std::abs(way.x), apart.y - std::abs(way.y)};
        if (lack.x <= 0 || lack.y <= 0) continue;
        if (!isAtEdge && lack.y * kHigh < lack.x * kWide)
            share.y += way.y < 0 ? -lack.y : lack.y;
        else if (!isAtEdge)
            share.x += way.x < 0 ? -lack.x : lack.x;
        else
            share.x = isRight ? other.min.x - half.x - gap : other.max.x + half.x + gap;
    }
    others.push_back({share - half, share + half});
    return share;
}

// Whatever letters are capitals.
bool IsSame(std::string_view a, std::string_view b) {
    const auto small = [](unsigned char letter) { return std::tolower(letter); };
    return std::ranges::equal(a, b, {}, small, small);
}

void AddLegend(Widget& map) {
    constexpr struct {
        Icon icon;
        const char* text;
    } kSigns[] = {{Icon::Send, "map.you"},      {Icon::Heart, "hud.bestFriends"},
                  {Icon::Enemy, "hud.enemies"}, {Icon::Star, "map.sought"},
                  {Icon::Home, "place.home"},   {Icon::Car, "map.cars"},
                  {Icon::Shop, "button.Buy"}};
    std::string words;
    for (const auto& [icon, text] : kSigns)
        words += (words.empty() ? "" : "    ") + AsText(icon) + " " + Localize::FindKey(text);
    map.Add<Text>(Place{kBottomLeft, {34, 24}}, words, Ink{theme.small}).backing = theme.paper;
}

} // namespace

void MapCamera::Enabled() {
    middle_ = System().cPos;
    land_ = {middle_, middle_};
    for (const Destination& place : Destinations())
        if (const Object* point = place.Point())
            land_ = Joined(land_, {point->Position(), point->Position()});
    land_ = {land_.lo - kOutskirts, land_.hi + kOutskirts};
    System().popularity->PopCalcDelete();
    MakeEye();
    Refresh();
    Frame(); // its first picture shows the town, too
}

void MapCamera::Disabled() {
    if (eye_) eye_->SetActive(false);
}

void MapCamera::MakeEye() {
    if (!picture_) {
        picture_ = std::make_shared<TextureData>();
        picture_->width = kWide, picture_->height = kHigh;
    }
    if (!eye_) eye_ = AddEyeAbove("MapCamera", picture_, kAbove);
    eye_->SetActive(true);
}

void MapCamera::Pan(Vec2 screens) {
    const float metres = 2 * kHeights[zoom_];
    middle_ = Middle() + Vec3{screens.x, 0, screens.y} * metres;
}

// As much of it as there is something to see, and its south above the legend.
Vec3 MapCamera::Middle() const {
    const float high = kHeights[zoom_], wide = high * float(kWide) / kHigh;
    const Vec3 lo = land_.lo + Vec3{wide, 0, high * (1 - 2 * kSigns)},
               hi = land_.hi - Vec3{wide, 0, high};
    const auto within = [](float at, float least, float most) {
        return least < most ? std::clamp(at, least, most) : (least + most) / 2;
    };
    return {within(middle_.x, lo.x, hi.x), 0, within(middle_.z, lo.z, hi.z)};
}

void MapCamera::Zoom(int steps) { zoom_ = std::clamp(zoom_ - steps, 0, kFarthest); }

void MapCamera::Build(ui::Canvas& canvas) {
    Stack& window = AddWindow(canvas, CanvasOrder::Window, {kCenter, {0, -4}, {1060, 620}},
                              Localize::FindKey("button.Radar"), Icon::Map, GoBack(), theme.green);
    Sheet& sheet = window.Add<Sheet>(picture_, *this);
    sheet.name = "map";
    sheet_ = sheet;
    canvas.focus = sheet;
    canvas.onTurn = [this](int steps) { Zoom(steps); };
    canvas.onLook = [this](Vec2 way) { Pan(Vec2{way.x, way.y} * kLook); };
    marks_.clear();
    AddPlaces();
    AddPeople();
    AddPlayer();
    AddLegend(sheet);
    const auto addZoom = [&](const char* name, Icon icon, float x, int steps, const char* key) {
        Place corner{kBottomRight, {x, 14}, {46, 46}};
        sheet.Add<Button>(corner, "", icon, [this, steps] { Zoom(steps); }).name = name;
        sheet.Add<LiveText>(
            Place{kBottomRight, {x, 66}, {46, kFit}},
            [key] { return Game::Instance().layers.device == Device::Gamepad ? key : ""; },
            Ink{theme.small}, 0.5f);
    };
    addZoom("farther", Icon::Minus, -68, -1, "\1LB\2");
    addZoom("closer", Icon::Plus, -14, 1, "\1RB\2");
}

void MapCamera::AddSign(Icon icon, const Paint& paint, Vec3 at, bool isFollowed) {
    Text& sign = sheet_->Add<Text>(Place{.pivot = kCenter}, AsText(icon),
                                   Ink{30, paint.bottom, theme.white});
    marks_.push_back({sign, at, isFollowed});
    if (isFollowed) marks_.back().name = sign.text; // an arrow joins it at the edge
}

void MapCamera::AddPlaces() {
    const bool seeksGate = !IsAtSchool(System().cPos);
    for (const Destination& place : Destinations())
        if (const Object* point = place.Point()) {
            Text& name = sheet_->Add<Text>(Place{.pivot = kCenter}, Localize::FindKey(place.text),
                                           Outlined(theme.body));
            marks_.push_back({name, point->Position(), place.isSought && seeksGate});
            marks_.back().name = name.text;
        }
    const auto* town = StudentManager::Instance();
    for (const ShoppingTrigger* shop : Game::Instance().world.FindAll<ShoppingTrigger>(Among::All))
        if (!town || !town->IsDealerToCome(shop->Keeper))
            AddShop(shop->object->Parent()->Position(), shop->Title); // at the counter
    if (const auto* garage = Game::Instance().world.FindFirst<CarRepairTrigger>())
        AddShop(garage->object->Position(), "place.repair");
    if (const Object* home = WarpPointHome())
        AddSign(Icon::Home, theme.yellow, home->Position(), true);
    AddCars();
}

void MapCamera::AddShop(Vec3 at, const std::string& text) {
    AddSign(Icon::Shop, theme.orange, at);
    marks_.back().widget->ink.size = 22;
    marks_.back().farthest = kTown;
    const std::string title = Localize::FindKey(text);
    const auto isNamed = [&](const Mark& mark) { return IsSame(mark.name, title); };
    if (std::ranges::any_of(marks_, isNamed)) return;
    Text& name = sheet_->Add<Text>(Place{kTopLeft, {0, -kBelowSign}, {kFit, kFit}, kCenter}, title,
                                   Outlined(theme.small));
    marks_.push_back({.widget = name, .at = at, .farthest = kTown, .below = kBelowSign});
}

// The nearest one can always be found.
void MapCamera::AddCars() {
    const auto* cars = CarManager::Instance();
    if (!cars) return;
    const auto far = [&](const Ref<Object>& car) {
        return car ? Distance(car->Position(), System().cPos) : 1e9f;
    };
    const auto nearest = std::ranges::min_element(cars->MyCars, {}, far);
    for (const Ref<Object>& car : cars->MyCars) {
        if (!car) continue;
        AddSign(Icon::Car, theme.blue, car->Position(), &car == &*nearest);
        if (&car != &*nearest) marks_.back().farthest = kTown; // they would cover the town
    }
}

void MapCamera::AddPeople() {
    for (const Ref<Object>& friendly : System().popularity->BestFriendObj)
        if (friendly) AddSign(Icon::Heart, theme.pink, friendly->Position());
    const auto* battles = Battles::Instance();
    if (!battles) return;
    std::vector<Object*> foes = battles->Foes(), treasures;
    for (const Ref<Object>& sought : battles->EnemyObjs) {
        const auto* health = sought ? sought->Get<Health>() : nullptr;
        if (!sought || !sought->IsActive() || (health && !health->IsAlive())) continue;
        std::vector<Object*>& kind = health ? foes : treasures;
        if (std::ranges::find(kind, sought.Get()) == kind.end()) kind.push_back(sought.Get());
    }
    const auto far = [](const Object* foe) { return Distance(foe->Position(), System().cPos); };
    const auto strength = [](const Object* foe) {
        const auto* health = foe->Get<Health>();
        return health ? health->m_MaxHealth : 0;
    };
    const auto nearest = std::ranges::min_element(foes, {}, far);
    const auto boss = std::ranges::max_element(foes, {}, strength);
    for (Object* const& foe : foes)
        AddSign(Icon::Enemy, theme.red, foe->Position(), &foe == &*nearest || &foe == &*boss);
    const auto next = std::ranges::min_element(treasures, {}, far);
    for (Object* const& thing : treasures)
        AddSign(Icon::Star, theme.yellow, thing->Position(), &thing == &*next);
}

void MapCamera::AddPlayer() {
    AddSign(Icon::Send, theme.green, System().cPos, true);
    Text& you = *marks_.back().widget;
    you.name = kPlayer;
    you.ink = {34, theme.green.edge, theme.white};
    if (const Object* player = System().m_Character.Get())
        marks_.back().angle = player->Angles().y - 45; // the sign itself points north-east
}

Vec2 MapCamera::ShareOf(Vec3 place) const {
    const float high = 2 * kHeights[zoom_], wide = high * float(kWide) / kHigh;
    const Vec3 way = place - Middle();
    return {0.5f + way.x / wide, 0.5f + way.z / high};
}

// Signs make room for the player, and names for signs.
void MapCamera::PlaceMarks() {
    Taken taken;
    const auto rank = [](const Text& sign) { return sign.name == kPlayer ? 0 : 1 + IsName(sign); };
    for (const int now : {0, 1, 2})
        for (const Mark& mark : marks_)
            if (mark.widget && rank(*mark.widget) == now) PlaceMark(mark, taken);
}

// At the edge while its place is farther away, with an arrow there.
Vec2 MapCamera::ShareAtEdge(const Mark& mark, Taken& taken) const {
    const Vec2 size = sheet_->Area().Size(), place = ShareOf(mark.at);
    const bool isName = IsName(*mark.widget);
    const float half = mark.widget->Wanted(size.x).x / 2;
    const float side = std::max(kEdge, half / std::max(size.x, 1.f) + 0.01f);
    const float highest = 1 - kEdge - (isName ? kNames - kSigns : 0); // below signs up there
    const Vec2 share{std::clamp(place.x, side, std::max(side, 1 - side)),
                     std::clamp(place.y, isName ? kNames : kSigns, highest)};
    const std::string arrow = Arrow(place - share);
    if (!mark.name.empty())
        mark.widget->text = arrow + (isName && !arrow.empty() ? " " : "") + mark.name;
    mark.widget->angle = arrow.empty() ? mark.angle : 0;
    if (isName) return share;
    const Vec2 room = mark.widget->Wanted(size.x) / 2;
    const Vec2 beside = BesideOthers(share, room / size, !arrow.empty(), taken.edge);
    if (!arrow.empty()) taken.areas.push_back({beside * size - room, beside * size + room});
    return beside;
}

// Where names would lie on each other, the first one shows; none on the legend, nor on the player.
void MapCamera::PlaceMark(const Mark& mark, Taken& taken) {
    Text& widget = *mark.widget;
    const Vec2 size = sheet_->Area().Size();
    const bool isName = IsName(widget);
    const Vec2 share = mark.isFollowed ? ShareAtEdge(mark, taken) : ShareOf(mark.at);
    const Vec2 half = widget.Wanted(size.x) / 2;
    const auto area = [&] {
        const Vec2 at = share * size + widget.place.offset;
        return Rect{at - half, at + half};
    };
    widget.place.anchor = share;
    widget.place.offset.y = -mark.below;
    if (isName && Overlap(area(), taken.player)) { // it stands over or below the player
        const float y = area().Center().y;
        const bool isOver = y >= taken.player.Center().y;
        widget.place.offset.y +=
            (isOver ? taken.player.max.y + half.y : taken.player.min.y - half.y) - y;
    }
    const Rect now = area();
    if (widget.name == kPlayer) taken.player = now;
    const bool isInside = now.min.x > 0 && now.min.y > 0 && now.max.x < size.x &&
                          now.max.y < size.y && (!isName || share.y >= kLegend) &&
                          (share.x < kButtonsFrom || share.y >= kLegend);
    const bool isFree = !isName || std::ranges::none_of(taken.areas, [&](const Rect& other) {
        return Overlap(now, other);
    });
    widget.active = mark.isFollowed || (isInside && isFree && zoom_ <= mark.farthest);
    if (isName && widget.active) taken.areas.push_back(now);
}

void MapCamera::Frame() {
    if (!eye_ || !sheet_) return;
    eye_->SetPosition(Middle() + Vec3{0, kAbove, 0});
    eye_->Get<Camera>()->OrthographicSize = kHeights[zoom_];
    PlaceMarks();
}

void MapCamera::LateFrame() {
    Environment& air = Game::Instance().visibility.environment;
    air.fogDensity = air.banks = 0;
    air.ambient = std::max(air.ambient, kDaylight);
}

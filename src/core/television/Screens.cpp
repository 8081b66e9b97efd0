/*
 * Draws what Television has on: TvScreen paints frame, picture, station sign and opening card, and
 * AddKeeper adds the keeper's face, shop and line. All of it asks the channel anew, so a change of
 * programme shows without rebuilding the window. TvScreen and KeepersFace also call Watch in each
 * Update, which keeps the channel filming.
 */
#include "core/television/Screens.h"

#include "core/canvas/Portraits.h"
#include "core/canvas/Windows.h"
#include "core/television/Television.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kCard = 1.1f, kFade = 0.3f; // seconds

Television& Channel() { return *Television::Instance(); }

struct KeepersFace : Image {
    explicit KeepersFace(float side) : Image(Place{kLeft, {}, {side, side}}, nullptr, side / 2) {}
    // The keeper changes with the programme, so the portrait is fetched anew each time.
    void Update(float) override {
        Channel().Watch();
        picture = PortraitOf(Channel().Now().keeper);
    }
};

void DrawCard(Painter& p, Rect area, float radius) {
    const Programme& now = Channel().Now();
    const float high = area.Size().y;
    p.Box(area, radius, now.paint.top, now.paint.bottom);
    p.Sign(now.icon, area.Center() - Vec2{0, high * 0.1f}, high * 0.42f, theme.white,
           now.paint.edge);
    const Rect name{{area.min.x + radius, area.max.y - high * 0.32f},
                    {area.max.x - radius, area.max.y - high * 0.1f}};
    p.Label(Localize::FindKey(now.name), name, {high * 0.12f, theme.white, now.paint.edge});
}

void DrawStation(Painter& p, Rect area) {
    const std::string sign = AsText(Icon::Screen) + " " + Localize::FindKey("tv.station");
    // A twentieth of the screen's height, within limits: 270 gives 13.5, while a small banner
    // still gets 10.
    const float letters = std::clamp(area.Size().y * 0.05f, 10.f, 18.f);
    const Vec2 corner = area.min + Vec2{letters, letters} * 0.7f;
    const Rect plate{corner,
                     corner + Vec2{TextWidth(sign, letters) + letters * 1.2f, letters * 1.7f}};
    p.Box(plate, letters * 0.85f, Faded(theme.pink.bottom, 0.9f));
    p.Label(sign, plate, {letters, theme.white});
}

} // namespace

void TvScreen::Update(float) { Channel().Watch(); }

void TvScreen::Draw(Painter& p) {
    const float rim = area_.Size().y > 200 ? 8 : 4, radius = 2 * rim;
    p.Box(area_.Grown(rim, rim), radius + rim, theme.dark.bottom, theme.dark.edge);
    const auto picture = Channel().Picture();
    if (picture) p.Picture(picture.get(), area_, radius);
    DrawStation(p, area_);
    // The card is opaque for the first 0.8 seconds, half faded at 0.95 and gone at 1.1. Without a
    // picture it stays at 1, so the card is all there is to see.
    const float card = picture ? (kCard - Channel().Seconds()) / kFade : 1;
    if (card > 0) {
        // The mark lets Change fade box, sign and label together as one. The value is above 1
        // early in a look, hence the limit.
        const int since = p.Mark();
        DrawCard(p, area_, radius);
        p.Change(since, area_.Center(), 1, 0, std::min(card, 1.f));
    }
}

void AddKeeper(Widget& to, float face, float letters) {
    Stack& row = to.Add<Stack>(Place{kLeft, {}, {0, face}}, 0, 12);
    row.Add<KeepersFace>(face);
    Stack& words = row.Add<Stack>(Place{.size = {0, face}}, 1, 0);
    // LiveText takes a function instead of a finished text, so name and line follow the programme.
    words.Add<LiveText>(
        Place{.size = {0, 22}}, [] { return Localize::FindKey(Channel().Now().name); },
        Ink{theme.small, theme.pink.edge});
    words.Add<LiveText>(
        Place{.size = {0, 0}}, [] { return Localize::FindKey(Channel().Now().line); },
        Ink{letters});
}

/*
 * Paints sheets, texts, pictures, bars and speech bubbles from back to front, around the area_
 * that layout has set before. Wanted tells how large a thing would like to be, and Covers gives
 * the larger place that ribbons, rims and backings take. Children are not painted here: they come
 * on top, after their parent's Draw.
 */
#include "engine/ui/Panels.h"

#include "engine/ui/Layers.h"

#include <algorithm>

namespace ui {

Panel::Panel(Place place, const std::string& title, Icon icon, const Paint& paint)
    : Stack(place), title(icon == Icon::None ? title : AsText(icon) + " " + title), paint(paint) {
    // The ribbon reaches 24 units down into the sheet, so a title moves the content 12 further
    // down.
    padding = {theme.padding, theme.padding + (title.empty() ? 0 : 12)};
}

Rect Panel::Covers() const { // with the ribbon
    const float above = title.empty() ? 0 : 20;
    return {area_.min - Vec2{0, above}, area_.max};
}

void Panel::Draw(Painter& p) {
    p.Shadow(area_, theme.panelRadius, 20);
    p.Box(area_, theme.panelRadius, theme.white);
    p.Box(area_.Grown(-theme.rim, -theme.rim), theme.panelRadius - theme.rim, theme.paper);
    if (title.empty()) return;
    const float letters = theme.title * 0.86f;
    // At least 26 units stay free on either side: on a sheet 400 wide the ribbon ends at 374 at
    // most, and Label makes a longer title smaller.
    const float width = std::min(TextWidth(title, letters) + 40, area_.Size().x - 52);
    const Rect r = {area_.min + Vec2{26, -20}, area_.min + Vec2{26 + width, 24}};
    p.Shadow(r, 14, 7, 0.25f);
    p.Box(r.Moved({0, theme.lip}), 15, paint.edge);
    p.Box(r, 15, paint.top, paint.bottom);
    p.Label(title, r.Grown(-18, 0), On(paint, letters));
}

Vec2 Text::Wanted(float width) const {
    const std::vector<std::string_view> lines = Wrap(text, ink.size, width);
    float widest = 0;
    for (const std::string_view line : lines) widest = std::max(widest, TextWidth(line, ink.size));
    return {widest + 1, ink.size * theme.lineHeight * float(lines.size())};
}

Rect Text::Covers() const {
    if (text.empty()) return {};
    return backing ? area_.Grown(ink.size * 0.9f, ink.size * 0.4f) : area_;
}

void Text::Draw(Painter& p) {
    if (backing) p.Box(Covers(), 18, backing);
    p.Paragraph(text, area_, ink, align);
}

Prompt::Prompt(const Layers& layers, Place place, std::string wanted, Ink ink)
    : Text(place, {}, ink, place.anchor.x), wanted(std::move(wanted)), layers_(layers) {
    if (!ink.outline) backing = Faded(theme.shade, 0.7f);
}

// Overwrites text each time, so a change has to go into wanted.
void Prompt::Update(float) { text = layers_.WithKeys(wanted); }

void Prompt::Draw(Painter& p) {
    if (!text.empty()) Text::Draw(p);
}

void Image::Draw(Painter& p) {
    if (rim > 0) p.Box(area_.Grown(rim, rim), radius + rim, theme.white);
    p.Picture(picture.get(), area_, radius);
}

void Bar::Draw(Painter& p) {
    const float height = area_.Size().y, radius = height / 2;
    // Not narrower than the bar is high, so that the ends stay round: at 200 by 10, a share of
    // 0.02 gives 10 units, not 4.
    const auto part = [&](float share) {
        return Rect{area_.min,
                    {area_.min.x + std::max(area_.Size().x * share, height), area_.max.y}};
    };
    p.Box(area_.Grown(3, 3), radius + 3, theme.white);
    p.Box(area_, radius, track);
    // Update lets lost_ sink by 0.5 a second, so a fall from 0.8 to 0.5 leaves some white for 0.6
    // seconds.
    if (lost_ > value) p.Box(part(lost_), radius, theme.white);
    if (value > 0) p.Box(part(value), radius, paint.top, paint.bottom);
    p.Sign(icon, {area_.min.x - 2, area_.Center().y}, height * 2, paint.bottom, theme.white);
}

Bubble::Bubble(Vec2 tip, const std::string& speaker, const std::string& line)
    : Stack({.anchor = kBottomLeft, .offset = tip + Vec2{0, 14}, .pivot = kBottom}),
      speaker(Add<Text>(Place{kTopLeft, {28, 9}, {kFit, kFit}, kSame, true}, speaker,
                        Ink{theme.small, theme.white})),
      line(Add<Text>(Place{}, line)),
      life(Add<Bar>(Place{kTopRight, {-20, -4}, {80, 6}, kSame, true}, 1.0f, theme.green)) {
    this->speaker.backing = theme.pink.bottom;
    life.track = theme.line;
    padding = {18, 18};
}

Vec2 Bubble::Wanted(float) const {
    const Vec2 size = Stack::Wanted(336);
    // Ignores the width offered: 336 less the padding leaves 300 for the line. The stack does not
    // measure floating children, so the name's room is added here: a name 120 wide beside the life
    // bar needs 280.
    const float besideName = life.active ? 160 : 56;
    return {std::max(size.x, speaker.Wanted(300).x + besideName), size.y};
}

void Bubble::Draw(Painter& p) {
    const Vec2 foot = {area_.Center().x + aside, area_.max.y - 2};
    p.Shadow(area_, 20, 10, 0.22f);
    // The mark comes after the shadow, so that only the tail is turned. The sheet painted last
    // hides the tail's upper part.
    const int tail = p.Mark();
    p.Box(Around(foot, 10), 3, theme.white);
    p.Change(tail, foot, 1, 45, 1);
    p.Box(area_, 20, theme.white);
}

} // namespace ui

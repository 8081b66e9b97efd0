#include "engine/ui/Controls.h"

#include "engine/ui/Handler.h"
#include "engine/ui/Layers.h"

#include <cmath>
#include <utility>

namespace ui {
namespace {

bool IsBright(const Paint& paint) {
    return (paint.top & 255) + 2 * (paint.top >> 8 & 255) + (paint.top >> 16 & 255) > 800;
}

// Text on something painted.
Ink On(const Paint& paint, float size) {
    return IsBright(paint) ? Ink{size} : Ink{size, theme.white, paint.edge};
}

void Paragraph(Painter& p, const std::string& text, Rect r, const Ink& ink, float align) {
    const std::vector<std::string_view> lines = Wrap(text, ink.size, r.Size().x);
    const float height = ink.size * theme.lineHeight;
    r.min.y = r.Center().y - height * float(lines.size()) / 2;
    for (const std::string_view line : lines) {
        p.Label(line, {r.min, {r.max.x, r.min.y + height}}, ink, align);
        r.min.y += height;
    }
}

} // namespace

Panel::Panel(Place place, const std::string& title, Icon icon, const Paint& paint)
    : Stack(place), title(icon == Icon::None ? title : AsText(icon) + " " + title), paint(paint) {
    padding = {theme.padding, theme.padding + (title.empty() ? 0 : 12)};
}

void Panel::Draw(Painter& p) {
    p.Shadow(area_, theme.panelRadius, 20);
    p.Box(area_, theme.panelRadius, theme.white);
    p.Box(area_.Grown(-theme.rim, -theme.rim), theme.panelRadius - theme.rim, theme.paper);
    if (title.empty()) return;
    const float letters = theme.title * 0.86f;
    const float width = std::min(TextWidth(title, letters) + 40, area_.Size().x - 52);
    const Rect r = {area_.min + Vec2{26, -20}, area_.min + Vec2{26 + width, 24}};
    p.Shadow(r, 14, 7, 0.25f);
    p.Box(r.Moved({0, theme.lip}), 15, paint.edge);
    p.Box(r, 15, paint.top, paint.bottom);
    p.Label(title, r.Grown(-18, 0), On(paint, letters));
}

Vec2 Text::Wanted(float width) const {
    std::vector<std::string_view> lines = Wrap(text, ink.size, width);
    // As narrow as this number of lines allows, so that no single word is left for the last one.
    while (lines.size() > 1 && lines.size() < 6 && width > 100) {
        std::vector<std::string_view> narrower = Wrap(text, ink.size, width *= 0.95f);
        if (narrower.size() > lines.size()) break;
        lines = std::move(narrower);
    }
    float widest = 0;
    for (const std::string_view line : lines) widest = std::max(widest, TextWidth(line, ink.size));
    return {widest + 1, ink.size * theme.lineHeight * float(lines.size())};
}

void Text::Draw(Painter& p) {
    if (backing) p.Box(area_.Grown(ink.size * 0.9f, ink.size * 0.4f), 18, backing);
    Paragraph(p, text, area_, ink, align);
}

Prompt::Prompt(const Layers& layers, Place place, std::string wanted, Ink ink)
    : Text(place, {}, ink, place.anchor.x), wanted(std::move(wanted)), layers_(layers) {
    if (!ink.outline) backing = Faded(theme.shade, 0.7f);
}

void Prompt::Update(float) { text = layers_.WithKeys(wanted); }

void Prompt::Draw(Painter& p) {
    if (!text.empty()) Text::Draw(p);
}

void Image::Draw(Painter& p) {
    if (rim > 0) p.Box(area_.Grown(rim, rim), radius + rim, theme.white);
    p.Picture(picture.get(), area_, radius);
}

Button::Button(Place place, std::string label, Icon icon, std::function<void()> onPress,
               const Paint& paint)
    : Control(place), label(std::move(label)), icon(icon), onPress(std::move(onPress)),
      paint(paint) {
    give_ = 0.05f;
}

void Button::Pressed() { Call(onPress); }

Vec2 Button::Wanted(float) const {
    return {TextWidth(label, theme.body) + (icon == Icon::None ? 44 : 76), theme.button};
}

void Button::DrawFace(Painter& p, const Paint& face) const {
    const Rect r = {area_.min, area_.max - Vec2{0, theme.lip}};
    const Vec2 middle = r.Center(), size = r.Size();
    const Color sign = IsBright(face) ? accent.bottom : theme.white;
    p.Shadow(area_, theme.buttonRadius, 6, 0.16f);
    p.Box(r.Moved({0, theme.lip}), theme.buttonRadius, face.edge);
    p.Box(r, theme.buttonRadius, face.top, face.bottom);
    p.Box(
        r, theme.buttonRadius,
        Faded(IsBright(face) ? accent.pale : theme.white, hot_ * (IsBright(face) ? 0.5f : 0.15f)));
    if (isTile) {
        p.Sign(icon, {middle.x, r.min.y + size.y * 0.34f}, size.y * 0.42f, sign);
        Paragraph(p, label, {{r.min.x + 6, r.max.y - 44}, r.max - Vec2{6, 2}},
                  On(face, theme.small), 0.5f);
    } else if (label.empty()) {
        p.Sign(icon, middle, 26, sign);
    } else {
        const float before = icon == Icon::None ? 0 : 36, room = size.x - 28 - before;
        const float width = std::min(TextWidth(label, theme.body), room);
        const float left = r.min.x + 14 + (room - width) * align;
        p.Sign(icon, {left + 12, middle.y}, 26, sign);
        p.Label(label, {{left + before, r.min.y}, {left + before + width, r.max.y}},
                On(face, theme.body));
    }
}

Toggle::Toggle(Place place, std::string label, Icon icon, bool isOn,
               std::function<void(bool)> onChange, const Paint& onPaint)
    : Button(place, std::move(label), icon), onChange(std::move(onChange)), onPaint(onPaint),
      isOn_(isOn) {}

void Toggle::Change(bool on, bool tells) {
    if (on == isOn_) return;
    Group* const group = on ? Within<Group>() : nullptr;
    Toggle* const before = group ? group->Chosen() : nullptr;
    isOn_ = on;
    if (before) before->Change(false, tells);
    if (tells) Call(onChange, on);
}

void Toggle::Pressed() {
    const Group* const group = Within<Group>();
    if (!isOn_ || !group || group->mayBeEmpty) Set(!isOn_);
}

void Toggle::Draw(Painter& p) {
    if (!isSwitch) return DrawFace(p, isOn_ ? onPaint : paint);
    const Vec2 end = {area_.max.x - 10, area_.Center().y};
    const Rect track = {end - Vec2{54, 15}, end + Vec2{0, 15}};
    p.Box(area_, theme.buttonRadius, Faded(accent.pale, hot_));
    p.Label(label, {area_.min + Vec2{12, 0}, {track.min.x - 12, area_.max.y}}, {}, 0);
    p.Box(track, 15, theme.plain.edge);
    p.Box(track, 15, Faded(onPaint.bottom, lit_));
    p.Box(Around({track.min.x + 15 + 24 * lit_, end.y}, 12), 12, theme.white);
}

Toggle* Group::Chosen() {
    Toggle* chosen = nullptr;
    ForEach<Toggle>([&](Toggle& t) { chosen = t.IsOn() ? &t : chosen; });
    return chosen;
}

void Group::Turn(int steps) {
    std::vector<Toggle*> all;
    ForEach<Toggle>([&](Toggle& t) {
        if (t.IsReachable()) all.push_back(&t);
    });
    const int now = int(std::ranges::find(all, Chosen()) - all.begin()), count = int(all.size());
    if (count) all[size_t((now + steps + count) % count)]->Press();
}

void Slider::Set(float value) {
    if (value_ != std::exchange(value_, std::clamp(value, 0.0f, 1.0f))) Call(onChange, value_);
}

void Slider::Drag(Vec2 at) { Set((at.x - area_.min.x - 14) / (area_.Size().x - 28)); }

bool Slider::Step(Vec2 direction) {
    Set(value_ + direction.x * step);
    return direction.x != 0;
}

void Slider::Draw(Painter& p) {
    const Rect track =
        Rect{{area_.min.x, area_.Center().y}, {area_.max.x, area_.Center().y}}.Grown(-8, 6);
    const Vec2 knob = {area_.min.x + 14 + (area_.Size().x - 28) * value_, area_.Center().y};
    p.Box(track, 6, theme.plain.edge);
    p.Box({track.min, {knob.x, track.max.y}}, 6, theme.pink.top, theme.pink.bottom);
    p.Shadow(Around(knob, 13), 13, 4);
    p.Box(Around(knob, 14 + 2 * hot_), 16, theme.white);
    p.Box(Around(knob, 8 + 2 * held_), 16, theme.pink.top, theme.pink.bottom);
}

void Bar::Draw(Painter& p) {
    const float height = area_.Size().y, radius = height / 2;
    const auto part = [&](float share) {
        return Rect{area_.min,
                    {area_.min.x + std::max(area_.Size().x * share, height), area_.max.y}};
    };
    p.Box(area_.Grown(3, 3), radius + 3, theme.white);
    p.Box(area_, radius, track);
    if (lost_ > value) p.Box(part(lost_), radius, theme.white);
    if (value > 0) p.Box(part(value), radius, paint.top, paint.bottom);
    p.Sign(icon, {area_.min.x - 2, area_.Center().y}, height * 2, paint.bottom, theme.white);
}

void TextField::Type(std::string_view typed) {
    if (typed != "\b") {
        text += typed;
    } else if (!text.empty()) {
        size_t end = text.size() - 1;
        while (end && (text[end] & 0xC0) == 0x80) --end; // to the first byte of the letter
        text.resize(end);
    }
    Call(onChange);
}

void TextField::Draw(Painter& p) {
    const bool isTyping = Within<Canvas>()->focus.Get() == this;
    const Rect inner = area_.Grown(-16, 0);
    const float end = inner.min.x + std::min(TextWidth(text, theme.body), inner.Size().x) + 2;
    p.Box(area_, theme.buttonRadius, isTyping ? theme.pink.bottom : theme.line);
    p.Box(area_.Grown(-3, -3), theme.buttonRadius - 3, theme.white);
    p.Label(text.empty() ? emptyText : text, inner,
            {theme.body, text.empty() ? theme.softInk : theme.ink}, 0);
    if (isTyping) p.Box(Around({end, area_.Center().y}, 1).Grown(0, 11), 1, theme.pink.bottom);
}

void Scroll::By(float units) {
    at_ = std::clamp(at_ + units, 0.0f, std::max(Height() - area_.Size().y, 0.0f));
}

void Scroll::Reveal(const Rect& area) {
    By(std::min(area.min.y - area_.min.y - 8, 0.0f) + std::max(area.max.y - area_.max.y + 8, 0.0f));
}

void Scroll::Drag(Vec2 at) {
    speed_ = std::exchange(last_, at.y) - at.y;
    By(speed_);
}

void Scroll::LayChildren() {
    By(0);
    const Rect view = area_;
    area_ = {view.min - Vec2{0, at_}, {view.max.x, view.min.y - at_ + Height()}};
    Widget::LayChildren();
    area_ = view;
}

void Scroll::Update(float seconds) {
    if (!isHeld) By(speed_ * seconds * 60);
    speed_ *= std::exp(-seconds * 4);
}

void Scroll::DrawAbove(Painter& p) {
    p.Unclip();
    const float height = Height(), view = area_.Size().y, top = area_.min.y + view * at_ / height;
    const Rect track = {{area_.max.x + 6, area_.min.y}, {area_.max.x + 13, area_.max.y}};
    if (height <= view + 1) return;
    p.Box(track, 4, theme.well);
    p.Box({{track.min.x, top}, {track.max.x, top + view * view / height}}, 4, theme.pink.top);
}

float List::Height() const {
    return pitch_ * float((count_ + columns_ - 1) / columns_) - theme.gap;
}

void List::LayChildren() {
    By(0);
    const int rows = (int(area_.Size().y / pitch_) + 2) * columns_,
              first = int(at_ / pitch_) * columns_;
    for (; int(items_.size()) < rows; items_.push_back(-1)) addRow_(*this);
    const float width = (area_.Size().x + theme.gap) / float(columns_);
    for (int i = 0; i < rows; ++i) {
        Widget& row = *Children()[size_t(i)];
        const int item = first + (i - first % rows + rows) % rows;
        row.active = item < count_;
        if (!row.active) continue;
        if (std::exchange(items_[size_t(i)], item) != item) fill_(row, item);
        const Vec2 min =
            area_.min + Vec2{width * float(item % columns_), pitch_ * float(item / columns_) - at_};
        row.Lay({min, min + Vec2{width - theme.gap, pitch_ - theme.gap}});
    }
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
    return {std::max(size.x, speaker.Wanted(300).x + 160), size.y};
}

void Bubble::Draw(Painter& p) {
    const Vec2 foot = {area_.Center().x, area_.max.y - 2};
    p.Shadow(area_, 20, 10, 0.22f);
    const int tail = p.Mark();
    p.Box(Around(foot, 10), 3, theme.white);
    p.Change(tail, foot, 1, 45, 1);
    p.Box(area_, 20, theme.white);
}

TouchButton::TouchButton(Vec2 corner, Vec2 middle, float size, Icon icon, std::string label,
                         const Paint& paint, std::function<void(bool)> onHold)
    : Control({corner, middle, {size, size}, kCenter}), icon(icon), label(std::move(label)),
      paint(paint), onHold(std::move(onHold)) {
    give_ = 0.1f;
}

void TouchButton::Hold(Vec2) { Call(onHold, true); }
void TouchButton::Release(bool) { Call(onHold, false); }

void TouchButton::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    const Vec2 middle = area_.Center();
    p.Shadow(area_, radius, radius * 0.2f, 0.25f);
    p.Box(area_, radius, theme.white);
    p.Box(Around(middle, radius * 0.9f), radius, paint.top, paint.bottom);
    p.Sign(icon, middle - Vec2{0, radius * 0.06f}, radius * 1.05f, theme.white);
    p.Label(label, Around(middle + Vec2{0, radius}, radius * 1.5f),
            {radius * 0.36f, theme.white, theme.outline});
}

void Stick::Drag(Vec2 at) {
    const Vec2 way = (at - area_.Center()) * (2 / area_.Size().x);
    Set(Vec2{way.x, -way.y} * (1 / std::max(Length(way), 1.0f)));
}

void Stick::Set(Vec2 value) {
    value_ = value;
    Call(onChange, value);
}

void Stick::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    const Vec2 knob = area_.Center() + Vec2{value_.x, -value_.y} * (radius * 0.6f);
    p.Box(area_, radius, Faded(theme.dark.edge, 0.3f));
    p.Frame(area_, radius, Faded(theme.white, 0.85f), radius * 0.04f);
    p.Box(Around(knob, radius * 0.45f), radius, theme.white, theme.plain.pale);
}

} // namespace ui

/*
 * Measures and draws the widgets and turns input into their values. A press, drag, step or typed
 * text changes the widget's own state first and then reaches the attached handler through Call, so
 * a handler that asks the widget finds the new value. Toggle draws itself with Button's face and
 * looks for a Group around it to switch the previous choice off. TextField keeps no focus of its
 * own: it asks the Canvas it stands in, so it has to be inside one before it is updated or drawn.
 */
#include "engine/ui/Controls.h"

#include "engine/Game.h"
#include "engine/ui/Handler.h"
#include "engine/ui/Layers.h"
#include "math/Words.h"

#include <chrono>
#include <utility>

namespace ui {

namespace {

bool IsCaretShown() {
    using namespace std::chrono;
    // Lit for the first 600 ms of each second of the steady clock, so no field needs a timer.
    return steady_clock::now().time_since_epoch() % 1s < 600ms;
}

// Whoever writes more than the field can show sees the letters that come last.
std::string_view EndWithin(std::string_view text, float room) {
    // Takes off a whole letter at a time, which may be several bytes, so the rest never begins in
    // the middle of one.
    while (!text.empty() && TextWidth(text, theme.body) > room)
        text.remove_prefix(FirstLetters(text, 1).size());
    return text;
}

} // namespace

Button::Button(Place place, std::string label, Icon icon, std::function<void()> onPress,
               const Paint& paint)
    : Control(place), label(std::move(label)), icon(icon), onPress(std::move(onPress)),
      paint(paint) {
    give_ = 0.05f;
}

void Button::Pressed() { Call(onPress); }

Vec2 Button::Wanted(float) const {
    // DrawFace takes 28 for the margins and 36 more for an icon. These widths therefore leave the
    // label 16 to spare without an icon and 12 with one.
    return {TextWidth(label, theme.body) + (icon == Icon::None ? 44 : 76), theme.button};
}

void Button::DrawFace(Painter& p, const Paint& face) const {
    // The face ends a lip above the area's lower edge. The same box in the edge colour, moved down
    // by the lip and drawn first, shows beneath it as the button's thickness.
    const Rect r = {area_.min, area_.max - Vec2{0, theme.lip}};
    const Vec2 middle = r.Center(), size = r.Size();
    const Color sign = face.IsBright() ? accent.bottom : theme.white;
    p.Shadow(area_, theme.buttonRadius, 6, 0.16f);
    p.Box(r.Moved({0, theme.lip}), theme.buttonRadius, face.edge);
    p.Box(r, theme.buttonRadius, face.top, face.bottom);
    p.Box(r, theme.buttonRadius,
          Faded(face.IsBright() ? accent.pale : theme.white,
                hot_ * (face.IsBright() ? 0.5f : 0.15f)));
    if (isTile) {
        // Icon and label are laid out in a centred square. On a face 120 wide and 160 high, the
        // icon's middle is 40.8 below the square's top and the label runs from 76 to 118.
        const float high = std::min(size.y, size.x), top = middle.y - high / 2; // narrow windows
        p.Sign(icon, {middle.x, top + high * 0.34f}, high * 0.42f, sign);
        p.Paragraph(label, {{r.min.x + 6, top + high - 44}, {r.max.x - 6, top + high - 2}},
                    On(face, theme.small), 0.5f);
    } else if (label.empty()) {
        p.Sign(icon, middle, 26, sign);
    } else {
        // With an icon on a face 200 wide, room is 136. A label 80 wide at align 0.5 puts left at
        // 42, so the label runs from 78 to 158 and 42 remain on the right as well. A label wider
        // than room is held to it.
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
    // The previous choice must be looked up before isOn_ changes, or Chosen could find this toggle
    // itself. Switching off looks for no group, so the nested Change goes no deeper. The previous
    // toggle's handler hears false before this one's hears true.
    Group* const group = on ? Within<Group>() : nullptr;
    Toggle* const before = group ? group->Chosen() : nullptr;
    isOn_ = on;
    if (before) before->Change(false, tells);
    if (tells) Call(onChange, on);
}

void Toggle::Pressed() {
    const Group* const group = Within<Group>();
    // A press can't switch off the chosen toggle of a group that may not be empty. Set(false) from
    // code still can.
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
    // The knob's middle goes from 15 to 39 along the track of 54 as lit_ goes from 0 to 1, which
    // leaves 15 at either end.
    p.Box(Around({track.min.x + 15 + 24 * lit_, end.y}, 12), 12, theme.white);
}

Toggle* Group::Chosen() {
    Toggle* chosen = nullptr;
    // If several are on, the last one visited wins; if none is, the result is null.
    ForEach<Toggle>([&](Toggle& t) { chosen = t.IsOn() ? &t : chosen; });
    return chosen;
}

void Group::Turn(int steps) {
    std::vector<Toggle*> all;
    ForEach<Toggle>([&](Toggle& t) {
        if (t.IsReachable()) all.push_back(&t);
    });
    const int now = int(std::ranges::find(all, Chosen()) - all.begin()), count = int(all.size());
    // Adding count lets a step back wrap round: from 0 of 3, -1 gives 2 % 3 = 2. Steps must not go
    // below -count, or the index could be negative. An empty list is skipped, as % by zero is
    // undefined.
    if (count) all[size_t((now + steps + count) % count)]->Press();
}

void Slider::Set(float value) {
    // Compared after clamping, so a drag that goes on past an end calls onChange only once.
    const float before = std::exchange(value_, std::clamp(value, 0.0f, 1.0f));
    if (value_ != before) Call(onChange, value_);
}

// The inverse of the knob's place in Draw: 14 are left free at each end. In an area 228 wide, a
// finger at 114 gives 100 / 200 = 0.5.
void Slider::Drag(Vec2 at) { Set((at.x - area_.min.x - 14) / (area_.Size().x - 28)); }

bool Slider::Step(Vec2 direction) {
    Set(value_ + direction.x * step);
    // A sideways step counts as taken even at an end, where the value stays as it is.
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

// Finish ends the typing while the focus stays here.
bool TextField::IsTyping() { return !isFinished_ && Within<Canvas>()->focus.Get() == this; }

void TextField::Update(float) {
    // Losing the focus forgets that the writer had finished, so typing can begin again when it
    // returns.
    isFinished_ = isFinished_ && Within<Canvas>()->focus.Get() == this;
    isMarked_ = isMarked_ && IsTyping();
}

// Who presses it with a finger or on a gamepad has no letters at hand.
void TextField::Pressed() {
    const Layers& layers = Game::Instance().layers;
    const bool hasKeys = layers.device == Device::Mouse || layers.device == Device::Keyboard;
    isFinished_ = false;
    // A second click takes the mark off again, and typing then adds to the text.
    isMarked_ = layers.device == Device::Mouse && !isMarked_; // Enter goes on with the line
    // Call takes its arguments by value; without std::ref the handler would get a copy of the
    // field and write into that.
    if (!hasKeys) Call(layers.offerLetters, std::ref(*this));
}

void TextField::Type(std::string_view typed) {
    // A marked text goes as a whole, even for "\b", which then finds no letters left to take away.
    if (std::exchange(isMarked_, false)) text.clear();
    const size_t letters = LetterCount(text);
    // Cut by letters, not bytes: with longest 3, "ab" and a typed "cd" become "abc". onChange is
    // called even if the field was full.
    if (typed != "\b")
        text = FirstLetters(text + std::string(typed), longest);
    else if (letters)
        text = FirstLetters(text, letters - 1);
    Call(onChange);
}

std::string TextField::Room() const {
    return std::to_string(LetterCount(text)) + "/" + std::to_string(longest);
}

void TextField::Draw(Painter& p) {
    const bool isTyping = IsTyping();
    p.Box(area_, theme.buttonRadius, isTyping ? theme.pink.bottom : theme.line);
    p.Box(area_.Grown(-3, -3), theme.buttonRadius - 3, theme.white);
    Rect inner = area_.Grown(-16, 0);
    if (isTyping) {
        const Ink ink{theme.small, LetterCount(text) < longest ? theme.softInk : theme.red.edge};
        p.Label(Room(), inner, ink, 1);
        // The counter's width comes off before the text is fitted, so the two don't overlap.
        inner.max.x -= TextWidth(Room(), theme.small) + 8;
    }
    const std::string_view shown = isTyping ? EndWithin(text, inner.Size().x) : text;
    const float end = inner.min.x + std::min(TextWidth(shown, theme.body), inner.Size().x) + 2;
    if (isMarked_ && !text.empty())
        p.Box({{inner.min.x - 3, inner.min.y + 9}, {end + 1, inner.max.y - 9}}, 6, theme.focus);
    p.Label(text.empty() ? emptyText : shown, inner,
            {theme.body, text.empty() ? theme.softInk : theme.ink}, 0);
    if (isTyping && IsCaretShown())
        p.Box(Around({end + 1, area_.Center().y}, 1.5f).Grown(0, 11), 1, theme.ink);
}

TouchButton::TouchButton(Vec2 corner, Vec2 middle, float size, Icon icon, std::string label,
                         const Paint& paint, std::function<void(bool)> onHold)
    : Control({corner, middle, {size, size}, kCenter}), icon(icon), label(std::move(label)),
      paint(paint), onHold(std::move(onHold)) {
    give_ = 0.1f;
}

// Press and release both reach the same handler, as true and then false. Release ignores its
// argument, so the handler hears false however the hold ended.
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
    // Scaled so that the rim is at length 1; longer pulls are shortened to 1 and keep their
    // direction. In a stick 100 wide, a finger 80 right of the middle and 60 above gives (1.6,
    // -1.2), length 2, and so the value (0.8, 0.6).
    const Vec2 way = (at - area_.Center()) * (2 / area_.Size().x);
    Set(Vec2{way.x, -way.y} * (1 / std::max(Length(way), 1.0f)));
}

void Stick::Set(Vec2 value) {
    value_ = value;
    // Unlike Slider, this reports every call, even if the value is the same.
    Call(onChange, value);
}

void Stick::Draw(Painter& p) {
    const float radius = area_.Size().x / 2;
    // The value's y runs upwards and the screen's downwards, hence the sign. The knob goes out by
    // at most 0.6 of the radius.
    const Vec2 knob = area_.Center() + Vec2{value_.x, -value_.y} * (radius * 0.6f);
    p.Box(area_, radius, Faded(theme.dark.edge, 0.3f));
    p.Frame(area_, radius, Faded(theme.white, 0.85f), radius * 0.04f);
    if (!below.empty()) {
        p.Sign(Icon::Down, area_.Center() + Vec2{0, radius * 0.72f}, radius * 0.4f, theme.white);
        p.Label(below, Around(area_.Center() + Vec2{0, radius * 1.1f}, radius * 1.5f),
                {radius * 0.25f, theme.white, theme.outline});
    }
    p.Box(Around(knob, radius * 0.45f), radius, theme.white, theme.plain.pale);
}

} // namespace ui

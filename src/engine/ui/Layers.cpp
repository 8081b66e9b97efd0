/*
 * Keeps the canvases sorted, lays them out and draws them, and hands the player's input to a
 * widget or leaves it to the game. A press enters through Point, which finds its widget with Under
 * and remembers it in fingers_ until release, so later moves go to that widget wherever the finger
 * is. Keys enter through Push, which moves the focus of the canvas chosen by Keyed. Showing
 * numbers what the player has before them, so that a hasty second press is not taken by what has
 * just come up. Update has to run regularly: it advances the time and sorts the canvases, and the
 * searches from front to back rely on that order.
 */
#include "engine/ui/Layers.h"

#include "engine/ui/Handler.h"
#include "engine/ui/Lists.h"

#include <algorithm>
#include <cmath>
#include <imgui.h>
#include <ranges>
#include <utility>

namespace ui {
namespace {

constexpr float kDoubleClick = 0.5f, kSamePlace = 8; // seconds, pixels

// The front-most widget that takes input at a point.
Widget* Hit(Widget& w, Vec2 at) {
    // A widget that is switched off takes its children with it. A list does so for points outside
    // its area, because rows that are scrolled out still have areas beyond its edge.
    if (!w.active || !w.usable || (dynamic_cast<Scroll*>(&w) && !w.Area().Has(at))) return nullptr;
    for (const auto& child : w.Children() | std::views::reverse)
        if (Widget* hit = Hit(*child, at)) return hit;
    return w.TakesInput() && w.Area().Has(at) ? &w : nullptr;
}

bool CanFocus(const Widget& w) { return w.TakesFocus() && !w.isPassedBy && w.IsReachable(); }

bool Holds(const Widget& part, const Widget& wanted) {
    return &part == &wanted || std::ranges::any_of(part.Children(), [&](const auto& child) {
        return Holds(*child, wanted);
    });
}

// The largest part of the canvas that holds the one but not the other.
const Widget& PartOf(const Widget& all, const Widget& held, const Widget& other) {
    // Descends while a part holds both and stops at the first that holds only the one. For two
    // buttons directly in one panel that is the button itself, for buttons in two separate panels
    // it is the whole panel.
    for (const auto& part : all.Children())
        if (Holds(*part, held)) return Holds(*part, other) ? PartOf(*part, held, other) : *part;
    return all;
}

// What is seen of a widget from elsewhere: its list may show only a part of it.
Rect SeenFrom(Widget& other, Widget& w) {
    const Scroll* const list = w.Within<Scroll>();
    // Within the same list both count in full, so that the focus can move on to rows beyond the
    // edge.
    if (!list || list == other.Within<Scroll>()) return w.Area();
    const Rect &all = w.Area(), &view = list->Area();
    return {{all.min.x, std::max(all.min.y, view.min.y)},
            {all.max.x, std::min(all.max.y, view.max.y)}};
}

// How far it is to the next widget in a direction. What lies aside counts as farther.
float Distance(Canvas& canvas, Widget& start, Widget& goal, Vec2 direction) {
    const Rect from = SeenFrom(goal, start), to = SeenFrom(start, goal);
    const Vec2 way = to.Center() - from.Center();
    const float ahead = way.x * direction.x + way.y * direction.y;
    // Negative where the two overlap: a start from 0 to 100 and a goal from 80 to 200 give 80 -
    // 100 = -20.
    const float gapX = std::max(to.min.x - from.max.x, from.min.x - to.max.x);
    const float gapY = std::max(to.min.y - from.max.y, from.min.y - to.max.y);
    const float aside = direction.x != 0 ? gapY : gapX;
    const bool isAboveOrBelow = direction.x != 0 && gapY > 0 && gapX < 0;
    // Go takes only what is nearer than 1e9, so this rules a widget out. It also rules out the
    // start itself, which has 0 ahead.
    if (ahead < 4 || isAboveOrBelow) return 1e9f;
    if (aside > 0) { // what lies beside is reached sideways, what lies above or below is not
        const Rect part = PartOf(canvas, goal, start).Area();
        const bool isBeside = part.min.y < from.max.y && part.max.y > from.min.y;
        if (isBeside != (direction.x != 0)) return 1e9f;
    }
    const float gap = direction.x != 0 ? gapX : gapY; // wide ones are not farther
    // With a gap of 20, 10 aside and 100 between the centers this is 20 + 40 + 30 = 90. The last
    // share decides between widgets with equal gaps.
    return std::max(gap, 0.0f) + std::max(aside, 0.0f) * 4 + Length(way) * 0.3f;
}

void AddCovered(const Widget& w, float scale, std::vector<Rect>& all) {
    if (!w.active) return;
    const Rect own = w.Covers();
    // A widget that covers an area of its own stands for its children too; a width of 0 means that
    // they have to be asked.
    if (own.Size().x > 0) return all.push_back({own.min * scale, own.max * scale});
    for (const auto& child : w.Children()) AddCovered(*child, scale, all);
}

} // namespace

Canvas* Layers::Front() const {
    // Update sorts by rising order, so the search from the end meets the front-most canvas first.
    for (const auto& canvas : canvases_ | std::views::reverse)
        if (canvas->active && canvas->isModal) return canvas.get();
    return nullptr;
}

Canvas* Layers::Keyed() const {
    if (Canvas* front = Front()) return front;
    for (const auto& canvas : canvases_ | std::views::reverse)
        if (canvas->active && canvas->isBeside) return canvas.get();
    return nullptr;
}

int Layers::Showing() {
    const Canvas* const canvas = Keyed();
    const int its = canvas ? canvas->showings : 0;
    // No canvas at all, which is the game, counts as a showing too. After a key other than Accept
    // acceptedAt_ is -1, so the difference is at least 1 second and the new showing is not unread.
    if (canvas != shown_.canvas || its != shown_.itsShowing)
        shown_ = {canvas, its, shown_.number + 1, time_, time_ - acceptedAt_ < kDoubleClick};
    return shown_.number;
}

bool Layers::IsUnread() {
    // Brings shown_ up to date first, as a canvas may have come or gone since the last Update.
    Showing();
    return shown_.isUnread && time_ - shown_.since < kDoubleClick;
}

Vec2 Layers::In(Widget& widget, Vec2 pixel) const {
    return pixel / PixelsPerUnit(pixels, widget.Within<Canvas>()->units);
}

Rect Layers::PixelsOf(Widget& widget) const {
    const float scale = PixelsPerUnit(pixels, widget.Within<Canvas>()->units);
    return {widget.Area().min * scale, widget.Area().max * scale};
}

std::vector<Rect> Layers::InFrontOf(const Canvas& canvas) const {
    std::vector<Rect> all;
    const float own = PixelsPerUnit(pixels, canvas.units);
    // A canvas with 2 pixels per unit seen from one with 4 gives a scale of 0.5: its 100 units are
    // 50 here.
    for (const auto& each : canvases_)
        if (each->order > canvas.order)
            AddCovered(*each, PixelsPerUnit(pixels, each->units) / own, all);
    return all;
}

Widget* Layers::Under(Vec2 pixel) const {
    for (const auto& canvas : canvases_ | std::views::reverse) {
        if (Widget* hit = Hit(*canvas, In(*canvas, pixel))) return hit;
        // Nothing behind a modal canvas is hit, even where that canvas has no widget.
        if (canvas.get() == Front()) break;
    }
    return nullptr;
}

void Layers::Update(float seconds) {
    time_ += seconds;
    // Canvases leave the list only here. A handler that closes its canvas just marks it, so the
    // pointers that Push and Point work with outlast the handler.
    std::erase_if(canvases_, [](const auto& canvas) { return canvas->isRemoved; });
    // Stable, so that among canvases of the same order the one added later stays in front.
    std::ranges::stable_sort(canvases_, {}, [](const auto& canvas) { return canvas->order; });
    Canvas* const front = Front();
    bool isBehind = front;
    // An index outlasts the vector's growth, which an iterator would not. The canvases themselves
    // do not move, as the vector only holds pointers to them.
    for (size_t i = 0; i < canvases_.size(); ++i) { // widgets may add more
        Canvas& canvas = *canvases_[i];
        if (&canvas == front) isBehind = false;
        canvas.isCovered = isBehind;
        canvas.ForEach([](Widget& w) { w.isHot = false; });
        canvas.Animate(seconds);
        if (canvas.active) canvas.Lay({{}, In(canvas, pixels)});
    }
    // After the canvases have moved on, a held widget may be hidden or switched off; it is
    // released without counting as pressed.
    for (Finger& finger : fingers_)
        if (finger.on && !finger.on->IsReachable()) LetGo(finger);
    Showing();
    Canvas* const keyed = Keyed();
    // No direction: this only makes sure that the keys have a widget to start from.
    if (keyed && device >= Device::Keyboard) Go(*keyed, {});
    Widget* const last = keyed ? keyed->focus.Get() : nullptr;
    Widget* const seen = device == Device::Mouse ? Under(mouse_) : last;
    if (seen) seen->isHot = device != Device::Touch;
    hint = seen ? seen->hint : "";
    auto* const field = dynamic_cast<TextField*>(last);
    // Worked out anew from the focus every time, so whatever moves the focus away from a field
    // also ends the typing.
    typing = field && field->IsTyping() ? field : nullptr;
}

std::string Layers::WithKeys(std::string text) const {
    for (size_t open = 0; (open = text.find('{', open)) != text.npos;) {
        const size_t close = text.find('}', open);
        if (close == text.npos) break;
        const std::string button = text.substr(open + 1, close - open - 1);
        // The two control characters mark the piece that Painter draws as a key. The search goes
        // on behind it, so braces in a key's own name are not replaced again.
        const std::string key = "\1" + (keyFor ? keyFor(button) : button) + "\2";
        text.replace(open, close - open + 1, key);
        open += key.size();
    }
    return text;
}

void Layers::Draw() {
    const Canvas* const keyed = Keyed();
    for (size_t i = 0; i < canvases_.size(); ++i) {
        if (isForPhoto && !canvases_[i]->isInPhotos) continue;
        // A window for each canvas, because a draw list holds no more than 65,536 vertices.
        ImGui::SetNextWindowPos({0, 0});
        ImGui::SetNextWindowSize({pixels.x, pixels.y});
        ImGui::Begin(std::to_string(i).c_str(), nullptr,
                     ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground |
                         ImGuiWindowFlags_NoInputs | ImGuiWindowFlags_NoSavedSettings);
        ImDrawList& list = *ImGui::GetWindowDrawList();
        list.PushClipRectFullScreen();
        Painter p(list, PixelsPerUnit(pixels, canvases_[i]->units));
        canvases_[i]->Show(p);
        // Keyboard and Gamepad come last in Device, so this is true for these two; mouse and touch
        // get no ring.
        if (canvases_[i].get() == keyed && device >= Device::Keyboard && keyed->focus) {
            // Swings between 4.5 and 7.5 units around the focused widget.
            const float pulse = 6 + 1.5f * std::sin(time_ * 6);
            const Rect ring = keyed->focus->Area().Grown(pulse, pulse);
            const int since = p.Mark();
            p.Frame(ring.Grown(2, 2), theme.buttonRadius + 8, theme.white, 8);
            p.Frame(ring, theme.buttonRadius + 6, theme.focus, 4);
            // It comes in with its window.
            p.Change(since, ring.Center(), 1, 0,
                     std::min((time_ - shown_.since) / theme.appearTime, 1.0f));
        }
        list.PopClipRect();
        ImGui::End();
    }
}

void Layers::Hold(Finger& finger, Widget& on, Vec2 pixel) {
    // Two would tear it to and fro: the first has it.
    const bool isTaken = std::ranges::any_of(
        fingers_, [&](const Finger& other) { return &other != &finger && other.on.Get() == &on; });
    // A finger that comes second keeps no widget, but it stays in fingers_ and its moves do not go
    // to the game.
    finger.on = isTaken ? Ref<Widget>() : Ref<Widget>(on);
    if (isTaken) return;
    if (CanFocus(on)) on.Within<Canvas>()->focus = on;
    on.isHeld = true;
    // For a list, Hold notes the place and Drag then finds no way gone since, which sets its speed
    // to 0: a touch stops a list that is still rolling.
    on.Hold(In(on, pixel));
    on.Drag(In(on, pixel));
}

void Layers::NoteDevice(int finger, Vec2 pixel, bool isDown) {
    // Some systems let the pointer follow the fingers: only a click ends touch.
    const bool hasMoved = device != Device::Touch && Length(pixel - mouse_) > 0;
    if (finger)
        device = Device::Touch;
    else if (isDown || hasMoved)
        device = Device::Mouse;
    // Only after hasMoved has been worked out, which needs the old place.
    if (finger == 0) mouse_ = pixel;
}

bool Layers::IsSecondOfDoubleClick(Vec2 pixel) {
    // Remembers this click and gets the one before. Only if the showing has changed between them
    // is the second one swallowed, so two quick clicks on the same button of an unchanged window
    // both count.
    const auto last = std::exchange(lastClick_, {Showing(), pixel, time_});
    return last.showing != lastClick_.showing && time_ - last.time < kDoubleClick &&
           (!last.at || Length(pixel - *last.at) < kSamePlace);
}

void Layers::ClickInGame() { lastClick_ = {Showing(), {}, time_}; }

bool Layers::Begin(int finger, Vec2 pixel, bool isDown) {
    if (isDown && IsSecondOfDoubleClick(pixel)) {
        // With no widget and not for the game, the rest of this press is swallowed by Point until
        // the finger is lifted.
        fingers_.push_back({finger, {}, pixel, false}); // for nobody
        return true;
    }
    Widget* const under = Under(pixel);
    const bool isForGame = !under && !Front();
    if (isDown) {
        // Also one beside all widgets is remembered: it stays the game's wherever it goes.
        fingers_.push_back({finger, {}, pixel, isForGame});
        // Without the focus the next Update finds no field to type into.
        if (isForGame && typing) Keyed()->focus = {}; // who turns to the game has finished
        if (under) Hold(fingers_.back(), *under, pixel);
    }
    return !isForGame;
}

bool Layers::Point(int finger, Vec2 pixel, bool isDown) {
    NoteDevice(finger, pixel, isDown);
    const auto known = std::ranges::find(fingers_, finger, &Finger::id);
    if (known == fingers_.end()) return Begin(finger, pixel, isDown);
    // A copy, because the entry is erased on release, before the widget's handlers run.
    const Finger before = *known;
    if (!isDown) fingers_.erase(known);
    Widget* const on = before.on.Get();
    if (!on) return !before.isForGame;
    // Only a press on a button can turn into scrolling; other widgets in a list keep their drag.
    Scroll* const list = dynamic_cast<Button*>(on) ? on->Within<Scroll>() : nullptr;
    // Measured from where the press began: with a threshold of 5, moving from 100 to 104 is still
    // a press and 106 scrolls.
    const bool isScrolling = list && Length(pixel - before.start) > dragThreshold;
    if (!isScrolling) on->Drag(In(*on, pixel));
    if (isDown && !isScrolling) return true;
    if (!before.on) return true; // its handler has taken it away
    // The list takes the finger over and measures from this pixel, so it does not jump by the way
    // already gone. The button is then released as not pressed.
    if (isDown) Hold(*known, *list, pixel);
    on->isHeld = false;
    on->Release(!isScrolling && on->Area().Has(In(*on, pixel)));
    return true;
}

void Layers::LetGo(Finger& finger) {
    // Emptied before Release runs, so a handler that gets back here finds nothing left to let go.
    Widget* const on = std::exchange(finger.on, {}).Get();
    if (!on) return;
    on->isHeld = false;
    on->Release(false);
}

void Layers::LetGo() {
    for (Finger& finger : fingers_) LetGo(finger);
    fingers_.clear();
}

bool Layers::Wheel(float notches) {
    Widget* const on = Under(mouse_);
    Scroll* const list = on ? on->Within<Scroll>() : nullptr;
    if (list)
        list->By(-notches * 70);
    else if (on)
        on->Wheel(notches);
    return list || Front();
}

// Moves the focus. It needs a start: the widget used last, or else the first one, in the part of
// the canvas that has the focus if there is one.
void Layers::Go(Canvas& canvas, Vec2 direction) {
    if (!canvas.focus || !CanFocus(*canvas.focus)) {
        // If the old widget is still there but cannot have the focus, its own children are tried
        // first, then the whole canvas. The first match stays.
        const Ref<Widget> part = std::exchange(canvas.focus, {});
        for (Widget* all : {part.Get(), static_cast<Widget*>(&canvas)})
            if (all)
                all->ForEach([&](Widget& w) {
                    if (!canvas.focus && CanFocus(w)) canvas.focus = w;
                });
        // Among toggles of a group the start is the chosen one, not the first.
        Group* const tabs = canvas.focus ? canvas.focus->Within<Group>() : nullptr;
        if (Toggle* open = tabs ? tabs->Chosen() : nullptr; open && CanFocus(*open))
            canvas.focus = *open;
    }
    Widget* const from = canvas.focus.Get();
    // A widget may use the step itself, and then the focus stays.
    if (!from || Length(direction) == 0 || from->Step(direction)) return;
    float nearest = 1e9f;
    // The focus changes during the search, but distances are measured from the old widget
    // throughout. If nothing is found, it keeps the focus.
    canvas.ForEach([&](Widget& w) {
        const Scroll* list = CanFocus(w) ? w.Within<Scroll>() : nullptr;
        // What is scrolled away lies somewhere else.
        const bool isAway =
            list && list != from->Within<Scroll>() && !list->Area().Has(w.Area().Center());
        const float distance =
            CanFocus(w) && !isAway ? Distance(canvas, *from, w, direction) : 1e9f;
        if (distance < nearest) nearest = distance, canvas.focus = w;
    });
    if (Scroll* list = canvas.focus->Within<Scroll>()) list->Reveal(canvas.focus->Area());
}

void Layers::Turn(Canvas& canvas, int way) {
    if (canvas.onTurn) return Call(canvas.onTurn, way);
    Scroll* list = canvas.focus ? canvas.focus->Within<Scroll>() : nullptr;
    if (!list)
        canvas.ForEach<Scroll>([&](Scroll& each) {
            if (!list && each.IsReachable()) list = &each;
        });
    if (!list) return;
    // Page also lays the children out, so the areas read below are already the new ones.
    list->Page(way);
    Widget* last = nullptr; // the way that it turns
    list->ForEach([&](Widget& w) {
        const float at = w.Area().Center().y;
        // The center is enough to count as visible; Reveal at the end brings in the rest. For way
        // -1, a row at 100 beats one at 140, as -40 * -1 is above 0.
        const bool isIn = CanFocus(w) && list->Area().Has(w.Area().Center());
        if (isIn && (!last || (at - last->Area().Center().y) * float(way) > 0)) last = &w;
    });
    if (!last) return;
    canvas.focus = last;
    list->Reveal(last->Area());
}

bool Layers::Push(Key key, Device from) {
    // Asked before acceptedAt_ changes, because Showing judges a new window by the press before
    // this one.
    const bool isTooMany = key == Key::Accept && IsUnread();
    // Whoever presses anything else has seen what is there.
    acceptedAt_ = key == Key::Accept ? time_ : -1;
    shown_.isUnread &= key == Key::Accept;
    device = from;
    Canvas* const canvas = Keyed();
    // A press too many is used up here; without a canvas the key is for the game.
    if (!canvas || isTooMany) return bool(canvas);
    // Whoever types stays in the line until Enter ends it.
    if (typing && from == Device::Keyboard) {
        // Up, Down and the other keys are not caught here and act as usual, so they can lead out
        // of the field.
        const bool isAlong = key == Key::Left || key == Key::Right;
        if (isAlong) typing->GoOn();
        if (key == Key::Accept) std::exchange(typing, {})->Finish();
        if (isAlong || key == Key::Accept) return true;
    }
    Go(*canvas, {float(key == Key::Right) - float(key == Key::Left),
                 float(key == Key::Down) - float(key == Key::Up)});
    if (key == Key::Accept && canvas->focus) {
        // A copy of the name, since the press may remove the widget.
        const std::string pressed = canvas->focus->name;
        canvas->focus->Press();
        // The press has brought another canvas to the front, or closed this one, and the focus
        // here no longer matters.
        if (Keyed() != canvas) return true;
        Go(*canvas, {}); // it may have gone
        // Where that leads is as new as a window.
        if (canvas->focus && canvas->focus->name != pressed)
            shown_.isUnread = true, shown_.since = time_;
    } else if (key == Key::Back && canvas->onBack)
        Call(canvas->onBack);
    else if (key == Key::PageBack || key == Key::PageOn)
        Turn(*canvas, key == Key::PageOn ? 1 : -1);
    else if (key == Key::Erase)
        Type("\b");
    return true;
}

void Layers::Look(Vec2 way, Device from) {
    Canvas* const canvas = Front();
    if (!canvas || Length(way) == 0) return;
    device = from;
    Call(canvas->onLook, way);
}

bool Layers::Type(std::string_view text) {
    // Without a field the text is refused, and the caller may give it to the game.
    if (typing) typing->Type(text);
    return bool(typing);
}

} // namespace ui

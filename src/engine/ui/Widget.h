// Things on the screen, as a tree. The game builds it once and then switches and changes its
// widgets.
#pragma once

#include "engine/objects/Ref.h"
#include "engine/ui/Painter.h"

#include <functional>
#include <memory>

namespace ui {

// Points of a rectangle. Here y runs upwards, as in the world.
inline constexpr Vec2 kTopLeft{0, 1}, kTop{0.5f, 1}, kTopRight{1, 1}, kLeft{0, 0.5f},
    kCenter{0.5f, 0.5f}, kRight{1, 0.5f}, kBottomLeft{0, 0}, kBottom{0.5f, 0}, kBottomRight{1, 0},
    kSame{-1, -1};                  // for a pivot: the same as the anchor
inline constexpr float kFit = 1e6f; // for a size: what the content needs

// Every canvas has units of its own: so many of them always fit on the screen.
inline constexpr Vec2 kUnits{1280, 720};
inline float PixelsPerUnit(Vec2 pixels, Vec2 units = kUnits) {
    return std::min(pixels.x / units.x, pixels.y / units.y);
}

struct Place {
    Vec2 anchor = kTopLeft;   // a point of the parent
    Vec2 offset = {};         // from there to the pivot
    Vec2 size = {kFit, kFit}; // 0 or less: as large as the parent, plus this
    Vec2 pivot = kSame;       // a point of the widget
    bool floats = false;      // keeps its place where the others are put in a row
};

class Widget : public Tracked {
public:
    explicit Widget(Place place = {}) : place(place) {}
    virtual ~Widget() = default;
    Widget(const Widget&) = delete;

    std::string name, hint; // the hint is told while the player looks at the widget
    Place place;
    float scale = 1, angle = 0, opacity = 1; // of the picture; degrees, clockwise
    bool active = true;                      // off: gone at once, though its picture fades
    bool usable = true;                      // off: pale, and nothing happens on a press

    template <class W, class... Args> W& Add(Args&&... args) {
        auto child = std::make_unique<W>(std::forward<Args>(args)...);
        W& added = *child;
        child->parent_ = this;
        children_.push_back(std::move(child));
        return added;
    }
    void Clear() { children_.clear(); }
    const std::vector<std::unique_ptr<Widget>>& Children() const { return children_; }

    // All widgets of a kind, this one first, then depth first; inactive ones too.
    template <class W = Widget, class F> void ForEach(F use) {
        if (W* self = dynamic_cast<W*>(this)) use(*self);
        for (size_t i = 0; i < children_.size(); ++i) children_[i]->ForEach<W>(use);
    }
    template <class W = Widget> W* Find(std::string_view wanted) {
        W* found = nullptr;
        ForEach<W>([&](W& w) { found = !found && w.name == wanted ? &w : found; });
        return found;
    }
    // This one or the nearest above it that is of a kind.
    template <class W> W* Within() {
        W* self = dynamic_cast<W*>(this);
        return self || !parent_ ? self : parent_->Within<W>();
    }

    // Does what a finger does. False if the player could not press it now.
    bool Press();
    bool IsReachable() const; // active and usable, like all above it, and no window in front

    const Rect& Area() const { return area_; } // in units of its canvas, y downwards
    Vec2 SizeIn(Vec2 room) const;
    void Lay(const Rect& area);
    void Animate(float seconds);
    void Show(Painter& p);

    // What kinds of widgets differ in. Positions are like Area().
    virtual Vec2 Wanted(float width) const; // the size of the content, at most that wide
    virtual void LayChildren();
    virtual Rect Covers() const; // what nothing behind it should lie under; its parts lie within
    virtual void Update(float /*seconds*/) {}
    virtual void Draw(Painter&) {}
    virtual void DrawAbove(Painter&) {}          // over its children
    virtual bool IsLit() const { return false; } // switched on
    virtual bool TakesInput() const { return false; }
    virtual bool TakesFocus() const { return TakesInput(); } // for the arrow keys
    virtual void Pressed() {}
    virtual bool TakesPress() const { return TakesInput(); } // Enter, or A on a gamepad
    virtual void Hold(Vec2 /*at*/) {}
    virtual void Drag(Vec2 /*at*/) {}
    virtual void Release(bool isInside) {
        if (isInside) Press();
    }
    virtual bool Step(Vec2 /*direction*/) { return false; } // arrow keys; true if used up
    virtual void Type(std::string_view) {}
    virtual void Wheel(float /*notches*/) {}

    bool isHeld = false, isHot = false; // a finger is on it; the mouse or the focus is
    bool isPassedBy = false;            // the arrow keys leave it out

protected:
    void LayFree(Widget& child) const; // by its place alone

    Rect area_;
    float shown_ = -1, hot_ = 0, held_ = 0, lit_ = 0; // 0 to 1, following the flags softly
    float give_ = 0;                                  // how much it shrinks under a finger

private:
    Widget* parent_ = nullptr;
    std::vector<std::unique_ptr<Widget>> children_;
};

// Puts its children in one row (columns 0) or in rows of so many equal columns. Children with a
// size of 0 or less share what the others leave.
struct Stack : Widget {
    explicit Stack(Place place = {}, int columns = 1, float gap = theme.gap)
        : Widget(place), columns(columns), gap(gap) {}
    Vec2 Wanted(float width) const override;
    void LayChildren() override;

    int columns;
    float gap;
    Vec2 padding;

private:
    struct Cells;
    Cells Measure(Vec2 room, bool isFinal) const;
    Vec2 Arrange(const Rect& inner, bool isFinal) const; // answers the size used
};

// A screen, or one layer of it.
struct Canvas : Widget {
    explicit Canvas(int order = 0, bool isModal = false)
        : Widget({.size = {0, 0}}), order(order), isModal(isModal) {}
    void Draw(Painter& p) override;
    void Remove() { active = false, isRemoved = true; } // for good; references end with the frame

    int order;             // higher ones are in front
    bool isModal;          // nothing behind it can be used; keys move its focus
    bool isBeside = false; // the game goes on beside it; arrow keys still move its focus
    bool isInPhotos = false;
    int showings = 0;      // one that opens again may ask something else
    Color dim = theme.dim; // over what is behind a modal one
    Vec2 units = kUnits;
    std::function<void()> onBack; // Esc, or B on the gamepad
    // Page keys, Tab, or the shoulder buttons: 1 on, -1 back. Without it they turn a long list.
    std::function<void(int)> onTurn;
    std::function<void(Vec2)> onLook; // the right stick, times the seconds that it was held
    Ref<Widget> focus;
    bool isCovered = false; // by a modal one
    bool isRemoved = false;
};

} // namespace ui

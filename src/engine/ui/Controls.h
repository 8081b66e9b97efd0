// The widgets that screens are made of.
#pragma once

#include "engine/ui/Widget.h"

#include <algorithm>

namespace ui {

class Layers;

// A sheet of paper with its content in a column. A title stands on a ribbon.
struct Panel : Stack {
    explicit Panel(Place place, const std::string& title = {}, Icon icon = Icon::None,
                   const Paint& paint = theme.pink);
    void Draw(Painter& p) override;

    std::string title;
    Paint paint;
};

struct Text : Widget {
    explicit Text(Place place, std::string text = {}, Ink ink = {}, float align = 0)
        : Widget(place), text(std::move(text)), ink(ink), align(align) {}
    Vec2 Wanted(float width) const override;
    void Draw(Painter& p) override;

    std::string text; // AsText(Icon::Heart) is text, too
    Ink ink;
    float align;       // 0 left, 0.5 middle, 1 right
    Color backing = 0; // a soft box behind
};

// What the player can do now, and the key for it: "{Action} Open". Nothing is shown without a text.
struct Prompt : Text {
    Prompt(const Layers& layers, Place place, std::string wanted = {}, Ink ink = {20, theme.white});
    void Update(float seconds) override;
    void Draw(Painter& p) override;

    std::string wanted;

private:
    const Layers& layers_;
};

struct Image : Widget {
    Image(Place place, std::shared_ptr<const TextureData> picture, float radius = 0, float rim = 0)
        : Widget(place), picture(std::move(picture)), radius(radius), rim(rim) {}
    void Draw(Painter& p) override;

    std::shared_ptr<const TextureData> picture;
    float radius, rim; // the rim is white paper
};

// What takes the player's input.
struct Control : Widget {
    using Widget::Widget;
    bool TakesInput() const override { return true; }
};

// Children stand on its face.
struct Button : Control {
    Button(Place place, std::string label, Icon icon = Icon::None,
           std::function<void()> onPress = {}, const Paint& paint = theme.plain);
    void Pressed() override;
    Vec2 Wanted(float width) const override;
    void Draw(Painter& p) override { DrawFace(p, paint); }
    void DrawFace(Painter& p, const Paint& face) const;

    std::string label;
    Icon icon;
    std::function<void()> onPress;
    Paint paint, accent = theme.pink; // the accent is for the icon on a bright button
    float align = 0.5f;               // of icon and label
    bool isTile = false;              // the icon above the label
};

// In a Group, a toggle that goes on switches the others off.
struct Toggle : Button {
    Toggle(Place place, std::string label, Icon icon, bool isOn,
           std::function<void(bool)> onChange = {}, const Paint& onPaint = theme.pink);
    bool IsOn() const { return isOn_; }
    void Set(bool on) { Change(on, true); } // calls onChange if that is a change
    void SetSilently(bool on) { Change(on, false); }
    bool IsLit() const override { return isOn_; }
    void Pressed() override;
    void Draw(Painter& p) override;

    std::function<void(bool)> onChange;
    Paint onPaint;
    bool isSwitch = false; // looks like a switch behind its label

private:
    void Change(bool on, bool tells);
    bool isOn_;
};

struct Group : Stack {
    using Stack::Stack;
    Toggle* Chosen();
    void Turn(int steps); // presses the next toggle, or the one before

    bool mayBeEmpty = false;
};

struct Slider : Control {
    Slider(Place place, float value, std::function<void(float)> onChange = {})
        : Control(place), onChange(std::move(onChange)), value_(value) {}
    float Value() const { return value_; } // 0 to 1
    void Set(float value);                 // calls onChange if that is a change
    void SetSilently(float value) { value_ = std::clamp(value, 0.0f, 1.0f); }
    void Drag(Vec2 at) override;
    bool Step(Vec2 direction) override;
    void Draw(Painter& p) override;

    std::function<void(float)> onChange;
    float step = 0.05f; // of the arrow keys

private:
    float value_;
};

// Progress, life and the like.
struct Bar : Widget {
    Bar(Place place, float value, const Paint& paint = theme.pink, Icon icon = Icon::None)
        : Widget(place), value(value), paint(paint), icon(icon) {}
    void Update(float seconds) override { lost_ = std::max(value, lost_ - seconds * 0.5f); }
    void Draw(Painter& p) override;

    float value; // 0 to 1
    Paint paint;
    Icon icon;
    Color track = theme.dark.edge;

private:
    float lost_ = 0; // shows for a moment what has just gone
};

struct TextField : Control {
    TextField(Place place, std::string text, std::string emptyText = {})
        : Control(place), text(std::move(text)), emptyText(std::move(emptyText)) {}
    void Type(std::string_view typed) override; // "\b" takes a letter away
    void Draw(Painter& p) override;

    std::string text, emptyText;
    std::function<void()> onChange;
};

// A window onto something taller.
struct Scroll : Control {
    using Control::Control;
    void By(float units);
    void Reveal(const Rect& area);
    void Hold(Vec2 at) override { last_ = at.y; }
    void Drag(Vec2 at) override;
    virtual float Height() const { return Wanted(area_.Size().x).y; }
    void LayChildren() override;
    void Update(float seconds) override;
    void Draw(Painter& p) override { p.Clip(area_); }
    void DrawAbove(Painter& p) override;

protected:
    float at_ = 0, speed_ = 0, last_ = 0;
};

// A long list with only as many rows as can be seen: those that leave come back with other items.
struct List : Scroll {
    using Fill = std::function<void(Widget& row, int item)>;
    List(Place place, float pitch, int columns, std::function<void(Widget& list)> addRow, Fill fill)
        : Scroll(place), pitch_(pitch), columns_(columns), addRow_(std::move(addRow)),
          fill_(std::move(fill)) {}
    void SetCount(int count) { count_ = count, Refresh(); }
    void Refresh() { std::ranges::fill(items_, -1); }
    float Height() const override;
    void LayChildren() override;

private:
    float pitch_; // from row to row
    int columns_, count_ = 0;
    std::function<void(Widget&)> addRow_;
    Fill fill_;
    std::vector<int> items_; // what each row shows
};

// What somebody says. The tip is in units from the canvas's bottom left corner.
struct Bubble : Stack {
    Bubble(Vec2 tip, const std::string& speaker, const std::string& line);
    Vec2 Wanted(float width) const override;
    void Draw(Painter& p) override;

    Text &speaker, &line;
    Bar& life;
};

// For fingers: down for as long as it is held.
struct TouchButton : Control {
    TouchButton(Vec2 corner, Vec2 middle, float size, Icon icon, std::string label,
                const Paint& paint = theme.dark, std::function<void(bool)> onHold = {});
    void Pressed() override { Hold({}), Release(false); }
    void Hold(Vec2) override;
    void Release(bool) override;
    void Draw(Painter& p) override;

    Icon icon;
    std::string label;
    Paint paint;
    std::function<void(bool)> onHold;
};

struct Stick : Control {
    explicit Stick(Place place, std::function<void(Vec2)> onChange = {})
        : Control(place), onChange(std::move(onChange)) {}
    Vec2 Value() const { return value_; } // -1 to 1, y upwards
    void Drag(Vec2 at) override;
    void Release(bool) override { Set({}); }
    void Draw(Painter& p) override;

    std::function<void(Vec2)> onChange;

private:
    void Set(Vec2 value);
    Vec2 value_;
};

} // namespace ui

// The widgets that the player presses, turns and writes into.
#pragma once

#include "engine/ui/Widget.h"

#include <algorithm>

namespace ui {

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
    bool TakesPress() const override { return bool(onPress); }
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
    bool TakesPress() const override { return true; }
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
    bool TakesPress() const override { return false; }
    void Draw(Painter& p) override;

    std::function<void(float)> onChange;
    float step = 0.05f; // of the arrow keys

private:
    float value_;
};

struct TextField : Control {
    TextField(Place place, std::string text, std::string emptyText = {})
        : Control(place), text(std::move(text)), emptyText(std::move(emptyText)) {}
    void Type(std::string_view typed) override; // what fits; "\b" takes a letter away
    void Pressed() override;
    void Update(float seconds) override;
    void Draw(Painter& p) override;
    std::string Room() const; // "3/30"
    bool IsTyping();          // until something else has the focus, or the writer has finished
    void Finish() { isFinished_ = true; }
    void GoOn() { isMarked_ = false; } // at the end of what is there

    std::string text, emptyText;
    std::function<void()> onChange;
    size_t longest = 80; // letters

private:
    bool isMarked_ = false; // what is typed takes the place of the text
    bool isFinished_ = false;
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
    std::string below; // what a pull downwards does, if that is worth a word

private:
    void Set(Vec2 value);
    Vec2 value_;
};

} // namespace ui

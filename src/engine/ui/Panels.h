// What screens show: sheets of paper, texts, pictures and bars.
#pragma once

#include "engine/ui/Widget.h"

#include <algorithm>

namespace ui {

class Layers;

// A sheet of paper with its content in a column. A title stands on a ribbon.
struct Panel : Stack {
    explicit Panel(Place place, const std::string& title = {}, Icon icon = Icon::None,
                   const Paint& paint = theme.pink);
    Rect Covers() const override;
    void Draw(Painter& p) override;

    std::string title;
    Paint paint;
};

struct Text : Widget {
    explicit Text(Place place, std::string text = {}, Ink ink = {}, float align = 0)
        : Widget(place), text(std::move(text)), ink(ink), align(align) {}
    Vec2 Wanted(float width) const override;
    Rect Covers() const override;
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
    Rect Covers() const override { return area_.Grown(rim, rim); }
    void Draw(Painter& p) override;

    std::shared_ptr<const TextureData> picture;
    float radius, rim; // the rim is white paper
};

// Progress, life and the like.
struct Bar : Widget {
    Bar(Place place, float value, const Paint& paint = theme.pink, Icon icon = Icon::None)
        : Widget(place), value(value), paint(paint), icon(icon) {}
    Rect Covers() const override { return area_.Grown(3, 3); }
    void Update(float seconds) override { lost_ = std::max(value, lost_ - seconds * 0.5f); }
    void Draw(Painter& p) override;

    float value; // 0 to 1
    Paint paint;
    Icon icon;
    Color track = theme.dark.edge;

private:
    float lost_ = 0; // shows for a moment what has just gone
};

// What somebody says. The tip is in units from the canvas's bottom left corner.
struct Bubble : Stack {
    Bubble(Vec2 tip, const std::string& speaker, const std::string& line);
    Vec2 Wanted(float width) const override;
    void Draw(Painter& p) override;

    Text &speaker, &line;
    Bar& life;
    float aside = 0; // where its tail is, in units right of its middle
};

} // namespace ui

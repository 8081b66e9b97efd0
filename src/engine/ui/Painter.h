// Draws in the units of a canvas, y downwards, into a Dear ImGui draw list.
#pragma once

#include "engine/ui/Icons.h"
#include "engine/ui/Theme.h"
#include "math/Vec.h"

#include <string_view>
#include <vector>

struct ImDrawList;
struct TextureData;

namespace ui {

struct Rect {
    Vec2 min, max;
    constexpr Vec2 Size() const { return max - min; }
    constexpr Vec2 Center() const { return (min + max) * 0.5f; }
    constexpr Rect Grown(float x, float y) const { return {min - Vec2{x, y}, max + Vec2{x, y}}; }
    constexpr Rect Moved(Vec2 by) const { return {min + by, max + by}; }
    constexpr bool Has(Vec2 p) const {
        return p.x >= min.x && p.y >= min.y && p.x < max.x && p.y < max.y;
    }
    constexpr bool Overlaps(const Rect& other) const {
        return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y &&
               other.min.y < max.y;
    }
};
constexpr Rect Around(Vec2 center, float radius) {
    return Rect{center, center}.Grown(radius, radius);
}

// How text looks.
struct Ink {
    float size = theme.body;
    Color color = theme.ink, outline = 0;
};
// For text that stands right on the picture of the town.
constexpr Ink Outlined(float size) { return {size, theme.white, theme.outline}; }
// For text on something painted.
constexpr Ink On(const Paint& paint, float size) {
    return paint.IsBright() ? Ink{size} : Ink{size, theme.white, paint.edge};
}

// Fills the atlas: common Japanese in all sizes but the huge one, which has only Latin; rare
// letters in all of them; and the icons. To be called again when the window's size has changed.
void LoadFonts(const char* file, float pixelsPerUnit, const std::string& rareLetters);

// Between \1 and \2 in a text stands the name of a key, which is drawn as a key.
float TextWidth(std::string_view text, float size);
std::vector<std::string_view> Wrap(std::string_view text, float size, float width);
// As much of it as fits, and three dots.
std::string Shortened(std::string_view text, float size, float width);

class Painter {
public:
    Painter(ImDrawList& list, float pixelsPerUnit) : list_(list), scale_(pixelsPerUnit) {}

    void Box(Rect r, float radius, Color top, Color bottom = 0);
    void Frame(Rect r, float radius, Color color, float width);
    void Line(Vec2 from, Vec2 to, Color color, float width);
    void Shadow(Rect r, float radius, float depth, float strength = 0.3f);
    void Picture(const TextureData* picture, Rect r, float radius); // none is white
    void Write(std::string_view text, Vec2 at, const Ink& ink);
    // One line in a box, made smaller if it is too long. align: 0 left, 0.5 middle, 1 right.
    void Label(std::string_view text, Rect r, Ink ink, float align = 0.5f);
    void Paragraph(std::string_view text, Rect r, const Ink& ink, float align);
    void Sign(Icon icon, Vec2 center, float size, Color color, Color outline = 0);

    void Clip(Rect r);
    void Unclip();
    bool IsVisible(Rect r) const; // not wholly clipped

    // Turns, scales and fades all that was drawn since the mark.
    int Mark() const;
    void Change(int since, Vec2 center, float scale, float degrees, float opacity);

private:
    struct Range {
        int from, to;
    };
    ImDrawList& list_;
    float scale_;
    std::vector<Range> outlines_; // of letters, by marks
};

} // namespace ui

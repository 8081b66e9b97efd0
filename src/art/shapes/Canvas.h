// Draws and writes on pictures: signs, labels, captions.
#pragma once
#include "art/shapes/Mesh.h"

#include <memory>
#include <string>
#include <string_view>

namespace art {

class Font {
public:
    explicit Font(const std::string& file); // TrueType; without the file, nothing is written
    ~Font();
    float Width(std::string_view utf8, float size) const;

private:
    friend class Canvas;
    struct Data;
    std::unique_ptr<Data> data_;
};

// A part of a picture, top row first. What lies outside is not drawn.
class Canvas {
public:
    const int w, h;
    Canvas(std::vector<uint8_t>& pixels, int bytes, int stride, int x, int y, int w, int h)
        : w(w), h(h), pixels_(pixels), bytes_(bytes), stride_(stride), x0_(x), y0_(y) {}
    void Dot(int x, int y, Color c, float alpha = 1);
    void Box(float x0, float y0, float x1, float y1, Color c);
    void Disc(float x, float y, float radius, Color c, float inner = 0);
    void Line(float x0, float y0, float x1, float y1, float radius, Color c);
    void Frame(Color c, float thick);
    // Centred on a point; bold: outlines grow by that many pixels.
    void Text(const Font& font, std::string_view utf8, float x, float y, float size, Color c,
              int bold = 1, bool vertical = false);

private:
    std::vector<uint8_t>& pixels_;
    int bytes_, stride_, x0_, y0_; // of a pixel; pixels in a row; the part's corner
};

} // namespace art

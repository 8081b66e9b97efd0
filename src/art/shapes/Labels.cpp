#include "art/shapes/Labels.h"

namespace art {

LabelSheet::LabelSheet(const std::string& fontFile, std::vector<uint8_t>& rgba)
    : font_(fontFile), rgba_(rgba) {
    // Memory is taken as it is written, and a sheet that moved would hold up the picture.
    rgba_.reserve(size_t(kSize) * kSize * 4);
    Reach(y_);
}

// The sheet grows with its words.
void LabelSheet::Reach(int row) {
    const size_t size = size_t(row) * kSize * 4;
    if (size > rgba_.size()) rgba_.resize(size, 255);
}

LabelSheet::Slot LabelSheet::SlotFor(const Label& l) {
    const int h = 44, w = std::clamp(int(float(h) * l.width / l.height), 12, kSize - 4);
    const std::string key = l.text + '\n' + std::to_string(l.ink) + ' ' + std::to_string(l.ground) +
                            ' ' + std::to_string(w);
    if (auto it = slots_.find(key); it != slots_.end()) return it->second;
    if (x_ + w + 2 > kSize) x_ = 2, y_ += h + 2;
    if (y_ + h + 2 > kSize) return {0, 0, 4, 4}; // full: white
    const Slot s{x_, y_, w, h};
    x_ += w + 2;
    Reach(y_ + h + 2);
    // A pixel wider all round, or the white between the slots shows as a rim.
    Canvas(rgba_, 4, kSize, s.x - 1, s.y - 1, w + 2, h + 2)
        .Box(0, 0, float(w + 2), float(h + 2), l.ground);
    Canvas canvas(rgba_, 4, kSize, s.x, s.y, w, h);
    float size = float(h) * 1.18f;
    size *= std::min(1.f, float(w) * 0.94f / std::max(font_.Width(l.text, size), 1.f));
    canvas.Text(font_, l.text, float(w) / 2, float(h) / 2 - size * 0.07f, size, l.ink);
    return slots_[key] = s;
}

bool LabelSheet::Paint(Model& model) {
    const size_t before = slots_.size();
    for (Node& n : model.nodes)
        for (const Label& l : n.labels) {
            const Slot s = SlotFor(l);
            for (uint32_t i = l.first; i < l.first + l.count; ++i) {
                Vec2& uv = n.plain.vertices[i].uv;
                uv = {(float(s.x) + 0.7f + uv.x * (float(s.w) - 1.4f)) / kSize,
                      (float(s.y) + 0.7f + uv.y * (float(s.h) - 1.4f)) / kSize};
            }
        }
    return slots_.size() > before;
}

} // namespace art

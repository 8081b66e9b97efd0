// One texture for the words on props and machines: it fills up as more of them are built.
#pragma once
#include "art/shapes/Canvas.h"
#include "art/shapes/Model.h"

#include <map>

namespace art {

class LabelSheet {
public:
    static constexpr int kSize = 1664;
    // Paints into these pixels, top row first; rows that have no words yet are left out. The first
    // corner is white, for all that bears none. Without the font, labels stay blank.
    LabelSheet(const std::string& fontFile, std::vector<uint8_t>& rgba);

    // Gives its labels their place in the texture. True if that needed new words.
    bool Paint(Model& model);

private:
    struct Slot {
        int x, y, w, h;
    };
    Slot SlotFor(const Label& l);
    void Reach(int row);

    Font font_;
    std::vector<uint8_t>& rgba_;
    std::map<std::string, Slot> slots_;
    int x_ = 6, y_ = 2;
};

} // namespace art

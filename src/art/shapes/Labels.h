// One texture for everything printed: the town's signs in the upper rows, the words on props and
// machines below.
#pragma once
#include "art/shapes/Canvas.h"
#include "art/shapes/Model.h"

#include <map>

namespace art {

class LabelSheet {
public:
    static constexpr int kSize = 2048, kSignRows = 1700;
    explicit LabelSheet(const std::string& fontFile,
                        std::vector<uint8_t> signs = {}); // without the font, labels stay blank
    void Paint(Model& model);  // gives its labels their place in the texture
    std::vector<uint8_t> rgba; // for the world material's "atlas"; its first corner is white

private:
    struct Slot {
        int x, y, w, h;
    };
    Slot SlotFor(const Label& l);
    Font font_;
    std::map<std::string, Slot> slots_;
    int x_ = 2, y_ = kSignRows;
};

} // namespace art

// Draws whoever wears a skirt, a gown or a robe from all sides and from below, a strip a pose:
//   build/release/tests/SkirtSheets /tmp/sheets 'blazer girl,yukata' dance_head_spin Sit.Movement
//   montage -label '%t' /tmp/sheets/*.ppm -tile 1x -geometry +2+2 /tmp/sheet.png
// Without names it draws all outfits in a few poses.
#include "Sheet.h"
#include "art/people/Portrait.h"
#include "editor/poses/PosePictures.h"
#include "kit/figures/Figures.h"

#include <cstdio>
#include <sstream>

namespace {

using namespace art;

constexpr int kWidth = 170, kHeight = 200;
constexpr const char* kPoses[] = {"idle", "dance_head_spin", "dance_spin_flair", "Sit.Movement"};
constexpr struct {
    float pitch, turn;
} kViews[] = {{-8, -20}, {-8, 90}, {-8, 180}, {-60, 180}, {-88, 0}, {45, -20}};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("SkirtSheets FOLDER [OUTFIT,OUTFIT... [POSE...]]"), 1;
    Figures figures;
    std::vector<std::string> outfits, poses(words + std::min(count, 3), words + count);
    if (count > 2) {
        std::istringstream names(words[2]);
        for (std::string name; std::getline(names, name, ',');) outfits.push_back(name);
    } else
        for (const std::string& key : figures.wardrobe.outfits.Keys())
            if (figures.wardrobe.outfits.Twins(key)[0] == key) outfits.push_back(key);
    if (poses.empty()) poses.assign(std::begin(kPoses), std::end(kPoses));
    for (const std::string& outfit : outfits) {
        const Figure figure = BuildFigure(
            figures.wardrobe, {.female = true, .height = 1.6f, .hair = "short", .outfit = outfit});
        if (figure.skirt.vertices.empty()) continue;
        const auto states = figures.states.For(figure.headScale / figure.scale / kBigHead);
        for (const std::string& pose : poses) {
            std::vector<std::vector<uint8_t>> tiles;
            for (const auto& view : kViews)
                tiles.push_back(PaintPosed(figure, PoseOf(*states, pose, 0.3f), kWidth, kHeight,
                                           0xE3EBFF, Euler({view.pitch, 0, 0}) * Turn(view.turn)));
            std::string name = outfit.substr(outfit.rfind('/') + 1) + " " + pose;
            SaveSheet(std::string(words[1]) + "/" + name + ".ppm", {tiles}, kWidth, kHeight);
        }
    }
}

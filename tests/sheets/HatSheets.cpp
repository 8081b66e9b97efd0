// Draws everybody who wears a hat with it, without it and with it again, as the studio shows them:
//   build/release/tests/HatSheets /tmp/sheets HAIR [OUTFIT...]
#include "characters/clothes/CharacterBaseManager.h"
#include "editor/looks/LookEditor.h"
#include "sheets/Studio.h"

#include <cstdio>

namespace {

// Photographs one stage figure in outfit after outfit, each with its hat shown, hidden and shown
// again, from two directions. That makes six tiles for an outfit, two outfits for a row and eight
// rows for an image file. Draw changes the outfit and toggles the hat, AddTiles takes the
// pictures, and the rows stay in memory until the last outfit is done, when they are saved.
constexpr int kTile = 150; // pixels

class HatStudio : Studio {
public:
    explicit HatStudio(std::string folder) : Studio(kTile, 22), folder_(std::move(folder)) {}
    void Draw(const std::string& hair, std::vector<std::string> outfits);

private:
    void AddTiles(Object& who, std::vector<Tile>& row) {
        const Vec3 head = who.Get<CharacterStatus>()->Headtrm->Position();
        // Both offsets turn with the figure, so the two views stay the same whichever way it
        // faces.
        for (const Vec3 from : {Vec3{0.35f, 0.2f, 1.9f}, Vec3{-1.5f, 0.2f, -1.1f}})
            row.push_back(Take(head + who.Rotation() * from, head + Vec3{0, 0.06f, 0}));
    }
    std::string folder_;
};

void HatStudio::Draw(const std::string& hair, std::vector<std::string> outfits) {
    const art::Wardrobe& wardrobe = content.figures.wardrobe;
    // Without named outfits it takes those that have a hat, and of a group of twins just the
    // first.
    if (outfits.empty())
        for (const std::string& key : wardrobe.outfits.Keys())
            if (wardrobe.outfits.Twins(key)[0] == key && !wardrobe.FindOutfit(key)->hat.empty())
                outfits.push_back(key);
    std::vector<std::vector<Tile>> rows;
    std::vector<Tile> row;
    Object& who = stage_.Lead(hair.find("Girl") != std::string::npos);
    auto& looks = *who.Get<Looks>();
    for (const std::string& outfit : outfits) {
        // Starts from the figure's own looks each time, so nothing of the outfit before carries
        // over.
        art::Person person = looks.Own;
        person.hair = hair, person.outfit = outfit;
        looks.Shown = person;
        CharacterBaseManager::Instance()->ChangeBody(who, person);
        stage_.Frames(4);
        AddTiles(who, row);
        LookEditor::Show(who, LookEditor::Thing::Hat, false);
        stage_.Frames(4);
        AddTiles(who, row);
        LookEditor::Show(who, LookEditor::Thing::Hat, true);
        stage_.Frames(4);
        AddTiles(who, row);
        // Tells where to look: the third outfit prints 2/1, the first half of the second row.
        std::printf("%zu/%zu %s\n", rows.size() + 1, row.size() / 6, outfit.c_str());
        if (row.size() == 12) rows.push_back(std::move(row)), row.clear();
    }
    // An odd number of outfits leaves six tiles, and the last one is repeated to fill the row.
    if (!row.empty()) {
        while (row.size() < 12) row.push_back(row.back());
        rows.push_back(row);
    }
    // Seventeen outfits make nine rows, so file 0 gets eight and file 1 the last.
    for (size_t i = 0; i < rows.size(); i += 8)
        SaveSheet(folder_ + "/" + hair.substr(hair.rfind('/') + 1) + std::to_string(i / 8) + ".ppm",
                  {rows.begin() + long(i), rows.begin() + long(std::min(i + 8, rows.size()))},
                  kTile, kTile);
}

} // namespace

int main(int count, char** words) {
    if (count < 3) return std::puts("HatSheets FOLDER HAIR [OUTFIT...]"), 1;
    HatStudio studio(words[1]);
    studio.Draw(words[2], {words + 3, words + count});
}

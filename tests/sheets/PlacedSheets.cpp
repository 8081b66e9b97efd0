// A sheet of all props of the studio as they stand when they are placed: above as its view sees
// them, below from behind. Those with a front show it above.
//   build/release/tests/PlacedSheets /tmp/sheet.ppm [number of the first] [of the last]
#include "../scenes/LookingRound.h"
#include "HiddenDisplay.h"
#include "LivingTown.h"
#include "Sheet.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/props/ItemNumbers.h"
#include "editor/props/PlacedProps.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Picture.h"
#include "engine/ui/Layers.h"

#include <cstdio>
#include <cstdlib>

namespace {

// Photographs the studio's props one after another from two opposite sides and saves them as one
// sheet. Studio opens the editor on a lawn, and its Take places a prop, lifts it into the sky,
// measures it, takes both tiles and removes it. The player's view and the sheet's own eye are
// switched on in turn: the first gives the direction, the second takes the pictures. The main
// function fills the rows in pairs, with the back of each prop right below its front.
constexpr Vec3 kLawn{58, 0, -73.5f};
constexpr float kSky = 200;    // metres
constexpr int kSide = 150;     // pixels
constexpr size_t kAcross = 12; // tiles
// Four values for each pixel, all zero. It stands in for a prop that cannot be placed and fills up
// the last rows.
const Tile kBlank(size_t(kSide* kSide * 4));

class Studio {
public:
    Studio() {
        picture_.SetQuality(kLowQuality);
        game_.world.Find("Townspeople")->SetActive(false);
        PlacedProps::Instance()->itemParentType = ItemParentType::Props;
        look_.Put(kLawn, 0);
        look_.Run(0.5f);
        CanvasCharaEditManager::Instance()->Show(true);
        look_.Run(1.5f);
        game_.layers.isForPhoto = true;
        eye_.SetEnabled(false);
        eye_.FieldOfView = 20;
    }
    std::pair<Tile, Tile> Take(int number) {
        PlacedProps& props = *PlacedProps::Instance();
        Object* prop = props.SetItemObj(look_.Player(), number);
        if (!prop) return {kBlank, kBlank};
        prop->SetPosition(prop->Position() + Vec3{0, kSky, 0}); // nothing is before it there
        look_.Run(0.04f);
        // Starting at the prop's own position gives a usable box even if nothing below it has a
        // mesh.
        Bounds box{prop->Position(), prop->Position()};
        for (const MeshRenderer* part : prop->GetAllBelow<MeshRenderer>())
            box = Joined(box, part->WorldBounds());
        auto& view = *LookingRound::View().object->Get<Camera>();
        // A box with a diagonal of 1 m is seen from 2.9 m, where 20 degrees take in about 1.02 m,
        // so it just fits. Tiny props are treated as 0.3 m, which keeps the eye 0.87 m away.
        const float away = std::max(Length(box.Size()), 0.3f) * 2.9f;
        const Vec3 ahead = view.object->Forward() * away;
        view.SetEnabled(false), eye_.SetEnabled(true);
        // Turning round x and z but not y makes both pictures look down at the same slant.
        std::pair tiles{Look(box.Center(), ahead), Look(box.Center(), ahead * Vec3{-1, 1, -1})};
        eye_.SetEnabled(false), view.SetEnabled(true);
        props.RemoveAll();
        look_.Run(0.04f);
        return tiles;
    }

private:
    Tile Look(Vec3 at, Vec3 way) {
        eye_.object->SetPosition(at - way);
        eye_.object->LookAt(at);
        // Brings the game up to date with the moved eye without letting time pass between the two
        // tiles.
        game_.Advance(0);
        return picture_.Pixels(game_);
    }

    const HiddenDisplay display_;
    Picture picture_{{.width = kSide, .height = kSide}};
    // The members below need the game when they are constructed, so it has to stand before them.
    LivingTown game_;
    LookingRound look_{game_};
    Camera& eye_ = game_.world.Add("Eye").Add<Camera>();
};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("PlacedSheets FILE [FIRST] [LAST]"), 1;
    const int first = count > 2 ? std::atoi(words[2]) : 0,
              last = count > 3 ? std::atoi(words[3]) : 1 << 20;
    Studio studio;
    std::vector<std::vector<Tile>> rows;
    for (const int number : NumbersAt(ItemParentType::Props, PropsType::All)) {
        if (number < first || number > last) continue;
        // The thirteenth prop finds the last row full and opens rows three and four together.
        if (rows.empty() || rows.back().size() == kAcross) rows.resize(rows.size() + 2);
        auto [seen, behind] = studio.Take(number);
        rows.end()[-2].push_back(std::move(seen));
        rows.back().push_back(std::move(behind));
        std::printf("%d%s", number, rows.back().size() == kAcross ? "\n" : " ");
    }
    if (rows.empty()) return 1;
    // All rows get the length of the first, so a sheet of five props is five tiles wide.
    for (auto& row : rows) row.resize(rows[0].size(), kBlank);
    SaveSheet(words[1], rows, kSide, kSide);
}

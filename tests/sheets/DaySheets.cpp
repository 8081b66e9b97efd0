// Follows people through a day: a row for each, with a picture every half hour. Black: is away.
//   build/release/tests/DaySheets /tmp/monday.ppm "Mon 06:30" 32 MobGirl_01 MobMan_Pan_147
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Picture.h"
#include "kit/Layers.h"
#include "scenes/Content.h"
#include "sheets/OwnEye.h"
#include "sheets/Sheet.h"

#include <cstdio>
#include <cstdlib>

namespace {

// Loads the town, jumps to the asked time and fills a grid of pictures, which SaveSheet writes
// once at the end. For each column main goes through the names in turn: the camera trails that
// person for 20 frames, then the picture is taken, so the people of one column are seen shortly
// after one another. EyeFor chooses anew in every frame where the camera stands.
constexpr int kWidth = 320, kHeight = 200;
constexpr float kAway = 4.5f; // metres

// Where nothing stands between.
Vec3 EyeFor(const Game& game, const Object& who) {
    const Vec3 breast = who.Position() + Vec3{0, 1.3f, 0};
    Vec3 best = breast;
    for (const float yaw : {35.f, -35.f, 80.f, -80.f, 145.f, -145.f}) {
        // It climbs 0.2 for each metre forward, so with nothing in between the eye ends 4.5 m off
        // and 0.9 m above the breast.
        const Vec3 way = Turned({0, who.Angles().y + yaw, 0}) * Vec3{0, 0.2f, 1};
        const auto wall =
            game.physics.SphereCast(breast, 0.2f, way, kAway, {.mask = Layer::kGround});
        const Vec3 eye = breast + way * (wall ? wall->distance : kAway);
        // A later side must gain more than half a metre to win, so with a free view all round the
        // first one, 35 degrees, is kept. If no side gains that much, the eye stays at the breast.
        if (Distance(eye, breast) > Distance(best, breast) + 0.5f) best = eye;
    }
    return best;
}

} // namespace

int main(int count, char** words) {
    if (count < 5) return std::puts("DaySheets FILE TIME PICTURES NAME..."), 1;
    Picture picture({.width = kWidth, .height = kHeight});
    Game game;
    Content content(game, "/tmp");
    game.scenes.Load("velmaren");
    game.Advance(0);
    game.JumpTo(words[2]);
    Object& looker = *OpenEye(game).object;
    const int pictures = std::atoi(words[3]);
    std::vector<std::vector<Tile>> rows(size_t(count - 4));
    for (int i = 0; i < pictures; ++i) {
        std::printf("%s", game.clock.Text().c_str());
        // Taken before the pictures, so the 20 frames spent on each person count towards the half
        // hour.
        const double next = game.clock.Seconds + 1800;
        for (size_t row = 0; row < rows.size(); ++row) {
            const Object* who = game.world.Find(words[row + 4]);
            if (!who) {
                // Keeps the later pictures of this row in their columns.
                rows[row].emplace_back(size_t(kWidth * kHeight * 4), uint8_t(0));
                continue;
            }
            for (int frame = 0; frame < 20; ++frame) {
                const Vec3 eye = EyeFor(game, *who), at = who->Position() + Vec3{0, 1, 0};
                looker.SetPose(eye, Facing(at - eye));
                game.Advance(1 / 30.f);
            }
            rows[row].push_back(picture.Pixels(game));
            std::printf("  %s %.0f %.0f %.0f", words[row + 4], who->Position().x, who->Position().y,
                        who->Position().z);
        }
        std::puts("");
        // The second condition ends the wait when the clock falls back by more than 100 seconds,
        // for next - 1900 lies 100 before this column's start. Without it a clock that starts over
        // might never reach next.
        while (game.clock.Seconds < next && game.clock.Seconds > next - 1900)
            game.Advance(1 / 30.f);
    }
    SaveSheet(words[1], rows, kWidth, kHeight);
}

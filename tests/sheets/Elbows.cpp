// Names who stands and chats too close to somebody, wherever that is in the town.
//   build/release/tests/Elbows "Sun 07:00" 14      from when, and how many hours
#include "ElbowRoom.h"
#include "LivingTown.h"

#include <cstdio>
#include <cstdlib>

int main(int count, char** words) {
    constexpr int kFrames = 120; // for a minute of the clock
    LivingTown game;
    game.JumpTo(count > 1 ? words[1] : "Mon 07:00");
    const double end = game.clock.Seconds + 3600 * (count > 2 ? std::atoi(words[2]) : 14);
    ElbowRoom room;
    while (game.clock.Seconds < end) {
        for (int frame = 0; frame < kFrames; ++frame) game.Advance(1 / 30.f);
        for (const auto& [one, other, apart] : room.TooClose(game)) {
            const Vec3 at = one->object->Position();
            std::printf("%s %.2f m: %s (%s) and %s (%s) at %.0f %.0f %.0f\n",
                        game.clock.Text().c_str(), apart, one->object->name.c_str(),
                        one->AItitle.c_str(), other->object->name.c_str(), other->AItitle.c_str(),
                        at.x, at.y, at.z);
        }
    }
}

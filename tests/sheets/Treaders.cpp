// Watches the school's rooms at its bells, and names everybody who walks higher than the ground
// that walkers have there: over furniture, say. There should be nobody.
//   build/release/tests/Treaders Mon            all bells of that day
//   build/release/tests/Treaders Mon 12:29 class_1  a minute before one, in rooms of that name
#include "LivingTown.h"
#include "actions/Sit.h"
#include "art/town/Plan.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Townscape.h"

#include <cstdio>
#include <cstdlib>
#include <map>

namespace {

constexpr const char* kBeforeBells[] = {"08:39", "09:39", "10:39", "11:39",
                                        "12:29", "13:59", "14:59", "15:39"};
constexpr float kHigh = 0.25f, kBeside = 1.5f; // metres
// That is 480 steps of 1/30 s, 16 seconds of play for each moment in each room.
constexpr int kFrames = 30 * 16;               // four minutes of the clock

// One walker's record within one stay: the clock when first seen too high, the greatest height
// with the spot where it was reached, and the number of frames spent too high.
struct Tread {
    std::string from;
    Vec3 at;
    float high = 0;
    int frames = 0;
};

class Watch {
public:
    // Jumps to the moment, stands the player in a corner facing the middle of the room, then plays
    // kFrames steps while Look gathers treads by name. A walker adds one to count_ per stay,
    // however many frames it lasted, and counts anew at another bell.
    void Stay(const std::string& moment, const art::town::Room& room) {
        game_.JumpTo(moment);
        const art::town::Rect& r = room.rect;
        const Vec3 corner{r.x1 - 0.7f, room.y0, r.z1 - 0.7f};
        auto& player = *System().m_Character->Get<CharacterController>();
        // If no walkable ground lies within reach of the corner, the corner itself serves. The
        // position must be set before the rotation, which is worked out from where the player then
        // stands.
        player.SetPosition(game_.navigation.Nearest(corner, 3).value_or(corner));
        const Vec3 middle{(r.x0 + r.x1) / 2, room.y0, (r.z0 + r.z1) / 2};
        player.SetRotation(Facing(Level(middle - player.object->Position())));
        player.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
        std::map<std::string, Tread> treads;
        for (int i = 0; i < kFrames; ++i) {
            game_.Advance(1 / 30.f);
            // Steps 0 to 15 pass unwatched after the jump, so at most 464 frames can be counted.
            if (i > 15) Look(treads);
        }
        for (const auto& [who, tread] : treads)
            std::printf("%s %-12s %-14s %.2f m high at %.1f %.1f %.1f from %s, %d frames\n",
                        moment.c_str(), room.id.c_str(), who.c_str(), tread.high, tread.at.x,
                        tread.at.y, tread.at.z, tread.from.c_str(), tread.frames);
        std::fflush(stdout);
        count_ += int(treads.size());
    }
    int Count() const { return count_; }

private:
    void Look(std::map<std::string, Tread>& treads) {
        for (const auto* who : game_.world.FindAll<CharacterController>()) {
            const Object& one = *who->object;
            if (&one == &*System().m_Character || !who->m_Moving) continue;
            const auto* sit = one.Get<Sit>();
            // People who sit, or whose body is held for its weight, are rightly off the ground and
            // don't count.
            if ((sit && sit->SatOnFlag) || HeldBody::IsHeld(one, Hold::Weight)) continue;
            const Vec3 at = one.Position();
            const auto ground = game_.navigation.Nearest(at, kBeside);
            // Without ground within kBeside the height is 0, so the walker is passed over. Feet at
            // 0.45 over ground at 0 count, feet at 0.2 do not.
            const float high = ground ? at.y - ground->y : 0;
            if (high < kHigh) continue;
            Tread& tread = treads[one.name];
            // The old value of frames is 0 only at the first sighting, so the time is written
            // once.
            if (!tread.frames++) tread.from = game_.clock.Text();
            // The comma keeps both assignments under the condition, so the place belongs to the
            // greatest height.
            if (high > tread.high) tread.high = high, tread.at = at;
        }
    }

    LivingTown game_;
    int count_ = 0;
};

} // namespace

int main(int count, char** words) {
    const std::string day = count > 1 ? words[1] : "Mon", only = count > 2 ? words[2] : "",
                      place = count > 3 ? words[3] : "";
    const art::town::Texts texts = TownTexts();
    const art::town::Plan plan{texts.plan, texts.timetables};
    int all = 0;
    for (const art::town::Room& room : plan.rooms) {
        // An empty place is found in any id, so without a third word all school rooms with rows of
        // seats are watched.
        if (room.building != "school" || !room.seats.rows || room.id.find(place) == room.id.npos)
            continue;
        // Each room gets a game of its own, so nothing carries over from the room before.
        Watch watch;
        for (const std::string moment : kBeforeBells)
            if (only.empty() || only == moment) watch.Stay(day + " " + moment, room);
        all += watch.Count();
    }
    std::printf("%d tread on furniture\n", all);
}

// Takes the player into all rooms, through all doors or about the town on a horse, turns the view
// as players do, and tells where it loses them for longer than a second, or whirls round.
//   build/release/tests/LostFromView [part of a room's name, "doors" or "horse"] [first] [each nth]
#include "../scenes/LookingRound.h"
#include "Guide.h"
#include "LivingTown.h"
#include "art/town/Plan.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/models/Opening.h"
#include "scenes/Townscape.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

#include <cstdio>
#include <cstdlib>

namespace {

// Drives the player by stick and button through rooms, doors or a ride, and judges after each
// stretch whether the view kept them in sight. Enter, PassThrough and Ride choose the places and
// movements, and LookingRound moves player and view and measures. Tell then reads the longest loss
// and the quickest whirl, counts the look and prints it if either is too much. The townspeople are
// switched off before anything else. The main function picks one of the three tours from the first
// word and ends with Sum.
class Watch {
public:
    Watch() { game_.world.Find("Townspeople")->SetActive(false); }
    void Enter(const art::town::Room& room);
    void PassThrough(const Opening& door);
    void Ride();
    void PassDoors(int first, int each) {
        int i = 0;
        for (const Opening* door : game_.world.FindAll<Opening>())
            if (i++ % each == first && door->Kind <= art::town::Mover::AutomaticDoor &&
                door->Kind != art::town::Mover::HouseDoor)
                PassThrough(*door);
    }
    void Sum() const { std::printf("%d looks, %d of them lose the player\n", looks_, lost_); }

private:
    void Tell(const std::string& where) {
        const float seconds = look_.Longest(), whirl = look_.Quickest();
        ++looks_;
        // Either limit is enough for a line, but just a loss adds to the sum: 0.4 s with 450
        // degrees/s is printed and not counted as lost.
        if (seconds <= 1 && whirl < kWhirl) return;
        lost_ += seconds > 1;
        // This is where the player stands at the end of the look, which need not be where the view
        // lost them.
        const Vec3 at = look_.Player().Position();
        std::printf("%-36s %.1f s, %.0f degrees/s at %.1f %.1f %.1f, looking to %.0f\n",
                    where.c_str(), seconds, whirl, at.x, at.y, at.z, look_.View().Yaw);
        std::fflush(stdout);
    }

    static constexpr float kWhirl = 400; // degrees a second beyond what the player turns

    LivingTown game_;
    LookingRound look_{game_};
    int looks_ = 0, lost_ = 0;
};

void Watch::Enter(const art::town::Room& room) {
    const art::town::Rect& r = room.rect;
    std::vector<Vec3> before;
    // The middle comes first, so in a small room it is the spot that stays when the others are
    // dropped as too near. The 0.08 and 0.92 lie close to the walls: 0.4 m from them in a room 5 m
    // wide.
    for (const float x : {0.5f, 0.08f, 0.92f, 0.3f, 0.7f})
        for (const float z : {0.5f, 0.08f, 0.92f}) {
            const Vec3 wish{r.x0 + r.Width() * x, room.y0, r.z0 + r.Depth() * z};
            const auto ground = game_.navigation.Nearest(wish, 0.8f);
            // Ground more than half a metre off the room's floor may belong to another storey, and
            // spots within a metre of an earlier one would show little new.
            if (!ground || std::abs(ground->y - room.y0) > 0.5f ||
                std::ranges::any_of(before, [&](Vec3 b) { return Distance(b, *ground) < 1; }))
                continue;
            before.push_back(*ground);
            look_.Put(*ground, 0);
            // Six turns of 60 degrees look all the way round from the spot.
            for (int i = 0; i < 6; ++i) {
                look_.Run(1.2f);
                Tell(room.id);
                look_.Turn(60, 0.4f);
            }
            for (float yaw = 0; yaw < 360; yaw += 45)
                for (const float stick : {1.f, -1.f}) {
                    // Each of the sixteen walks starts from the spot again, as the one before has
                    // led away from it.
                    look_.Put(*ground, yaw);
                    game_.input.SetAxis("Vertical", stick);
                    look_.Run(2.5f);
                    game_.input.SetAxis("Vertical", 0);
                    look_.Run(1.2f);
                    char from[48];
                    std::snprintf(from, sizeof from, " %s from %.1f %.1f",
                                  stick > 0 ? "ahead" : "back", ground->x, ground->z);
                    Tell(room.id + from);
                }
        }
}

void Watch::PassThrough(const Opening& door) {
    for (const float side : {1.f, -1.f})
        for (const float beyond : {0.6f, 1.3f}) {
            // Starts 2.5 m before the door on the given side and faces it.
            look_.Put(door.object->ToWorld(Vec3{0, 0.1f, 2.5f * side}),
                      door.object->Angles().y + (side > 0 ? 180.f : 0));
            game_.input.SetAxis("Vertical", 1);
            // Walks until the player is 0.6 or 1.3 m past the door, for three seconds at most, so
            // a door that does not let them through cannot hold up the run. Once they are past,
            // the remaining rounds let no time go by.
            for (int i = 0; i < 90; ++i)
                if (door.object->ToLocal(look_.Player().Position()).z * side > -beyond)
                    look_.Run(1 / 30.f);
            game_.input.SetAxis("Vertical", 0);
            look_.Run(1.5f);
            Tell(door.Id);
            // The turns add up, so the view stops at 70, -70 and -180 degrees from where it was.
            for (const float turn : {70.f, -140.f, -110.f}) {
                look_.Turn(turn, 0.5f);
                look_.Run(1.2f);
                Tell(door.Id);
            }
        }
}

void Watch::Ride() {
    look_.Put({188, 0, 38}, 90);
    look_.Run(1);
    // The nearest horse is taken, and there must be at least one, because min needs a range that
    // is not empty.
    Object& horse = *std::ranges::min(game_.world.FindAll<RideableObject>(), {}, [&](auto* one) {
                         return Distance(one->object->Position(), look_.Player().Position());
                     })->object;
    // Beside the horse, 1.1 m from its middle and turned towards it.
    look_.Put(horse.ToWorld({-1.1f, 0, 0.2f}), horse.Angles().y + 90);
    game_.input.Press("Action");
    look_.Run(1 / 30.f);
    game_.input.Release("Action");
    look_.Run(8);
    // Just tells how it went: the tour goes on in both cases.
    std::puts(look_.Player().Get<::Ride>()->m_Active ? "rides" : "stands beside the horse");
    look_.Longest();
    // The guide moves the game without look_.Run, so the callback lets look_ note what happens on
    // the way.
    const Guide guide{game_, 1, [&] { look_.Note(); }};
    for (const Vec3 goal : {Vec3{140, 0, 10},
                            {62, 0, 2},
                            {62, 0, -60},
                            {108, 0, -75},
                            {20, 0, -75},
                            {-30, 0, -70},
                            {62, 0, -130},
                            {82, 0, 20},
                            {82, 0, 70},
                            {30, 0, 110}}) {
        guide.LeadTo(goal, 2);
        Tell("on the way");
        for (int i = 0; i < 6; ++i) {
            look_.Turn(60, 0.4f);
            look_.Run(1.2f);
            Tell("on horseback");
        }
    }
}

} // namespace

int main(int count, char** words) {
    const std::string only = count > 1 ? words[1] : "";
    // Both numbers must be given to count; a first without an each is ignored.
    const int first = count > 3 ? std::atoi(words[2]) : 0,
              each = count > 3 ? std::atoi(words[3]) : 1;
    Watch watch;
    if (only == "horse") {
        watch.Ride();
    } else if (only == "doors") {
        watch.PassDoors(first, each);
    } else {
        const art::town::Texts texts = TownTexts();
        const art::town::Plan plan{texts.plan, texts.timetables};
        int i = 0;
        for (const art::town::Room& room : plan.rooms)
            if (room.id.find(only) != room.id.npos && i++ % each == first) watch.Enter(room);
    }
    watch.Sum();
}

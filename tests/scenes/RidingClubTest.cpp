// An afternoon at the riding club.
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "engine/objects/World.h"
#include "events/riding/RidingClubManager.h"
#include "npc/CharacterAI.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

// The two places lie about 240 apart, so from kTown the player is well away from the yard when the
// club opens.
constexpr Vec3 kYard{204, 0, 61.8f}, kTown{-33, 0.12f, 17.5f};
constexpr int kMembers[] = {54, 85, 96};

class RidingClubTest : public TownTest {
protected:
    // Sets the clock straight to the hour, so 15.1 becomes 54360 seconds, announces the jump to
    // the world, and lets two rounds of frame slots run before the caller looks at anything.
    void Be(double hour) {
        game.clock.Seconds = hour * 3600;
        game.world.CallEverywhere("ClockJumped");
        Frames(2 * SystemManager::kFrameSlots);
    }
    Object& Person(int id) {
        for (CharacterStatus* each : game.world.FindAll<CharacterStatus>(Among::All))
            if (each->ID == id) return *each->object;
        throw std::out_of_range("nobody has the number");
    }
    int Riders() {
        return int(std::ranges::count_if(kMembers, [&](int id) {
            return Person(id).Get<Ride>()->m_RideID == Ride::RideID::Ride;
        }));
    }

    RidingClubManager& club = *RidingClubManager::Instance();
};

TEST_F(RidingClubTest, MembersRideAndLeaveAHorseToThePlayer) {
    game.clock.Day = 1;
    Put(kTown, 0);
    Be(14.9);
    EXPECT_EQ(club.SearchHorse(), nullptr);
    Be(15.1);
    Frames(30 * 4);
    EXPECT_EQ(club.HorseS.size(), 4u);
    Be(15.5);
    Put(kYard, 180);
    // Asks once a second, for a minute at most, and goes on as soon as all three are in the
    // saddle.
    for (int i = 0; i < 60 && Riders() < 3; ++i) Frames(30);
    ASSERT_EQ(Riders(), 3);
    const Vec3 before = Person(kMembers[0]).Position();
    float farthest = 0;
    // Keeps the greatest distance and not the last one, because a horse going round in a circle
    // may end up where it began.
    for (int i = 0; i < 20; ++i) {
        Frames(30);
        farthest = std::max(farthest, Distance(before, Person(kMembers[0]).Position()));
    }
    EXPECT_GT(farthest, 10) << "its horse carries it about";
    RideableObject* free = club.SearchHorse();
    ASSERT_NE(free, nullptr);
    Put(free->object->ToWorld({0, 0, -1.6f}), free->object->Angles().y);
    Press("Action");
    Frames(30 * 8);
    ASSERT_TRUE(free->isRiding);
    const Vec3 stood = free->object->Position();
    game.input.SetAxis("Vertical", 1);
    Frames(30 * 3);
    game.input.SetAxis("Vertical", 0);
    EXPECT_GT(Distance(stood, free->object->Position()), 5) << "no fence is in its way";
    Be(17.6);
    Frames(30 * 10);
    EXPECT_EQ(Riders(), 0);
    EXPECT_EQ(club.HorseS.size(), 1u) << "the player keeps it";
    free->object->SetPosition(kTown);
    // Going back from 17.6 to 15.1 takes a new day.
    ++game.clock.Day;
    Be(15.1);
    Frames(30 * 4);
    // Four fresh horses and the one the player still sits on in town.
    EXPECT_EQ(club.HorseS.size(), 5u) << "the members have theirs all the same";
    Be(17.6);
    // After closing time, getting off gives up the last horse as well, so the count falls from
    // five to none.
    Press("Action");
    Frames(30 * 8);
    EXPECT_TRUE(club.HorseS.empty());
    EXPECT_FALSE(club.Showed);
}

} // namespace

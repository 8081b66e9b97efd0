/*
 * Tries the town's seats and beds: whether one gets in and out of them, who may use them and when.
 * Some tests go by the button, others start the ability directly to get through many places
 * quickly. The abilities run over several frames, so the tests wait for a flag or a distance
 * before they go on, and end one try before they begin the next. Places that are taken or walled
 * in are skipped, and a count of the tries makes sure that enough were left. Two more tests look
 * at timetables and posts instead of the player.
 */
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "events/gangs/MomogumiDungeonManager.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "persistence/settings/SettingManager.h"

#include <map>

namespace {

class TownSeatsSlow : public TownTest {
protected:
    // Asks the navigation for a walkable spot within 0.4 of the feet. Standing on solid ground is
    // not enough: a gap behind furniture has ground too, but no way out.
    bool CanWalkOn(const Object& who) {
        return game.navigation.Nearest(who.Position(), 0.4f).has_value();
    }
};

TEST_F(TownSeatsSlow, FromEverySeatOneGetsUpOntoTheFloor) {
    SettingManager::Instance()->EnemyOFF = true; // the gang minds visitors
    // Removes the gang's event triggers as well, sleeping ones included, so that none goes off
    // while the player is set from seat to seat.
    for (auto* surprise : game.world.FindAll<MomogumiDungeonEventTrigger>(Among::All))
        surprise->Destroy();
    Object& player = *System().m_Character;
    auto& body = *player.Get<CharacterController>();
    Sit& sit = *player.Get<Sit>();
    int tried = 0;
    for (const auto& place : game.world.Find("Seats")->Children()) {
        if (place->name.starts_with("change_boys")) continue; // shows a girl out
        const Vec3 floor = place->Position();
        body.SetPosition(floor);
        // The seat has to be known before TryStartAbility, which decides by it whether the player
        // may sit.
        sit.SetSitObject(place->GetBelow<SitObject>());
        if (!body.TryStartAbility(sit)) continue; // a guest sits there
        ++tried;
        // Sitting down takes a while. The flag is awaited in up to 50 short steps, because getting
        // up before it is set would test something else.
        for (int i = 0; i < 50 && !sit.SatOnFlag; ++i) Live(0.1f, 0.1f);
        ASSERT_TRUE(sit.SatOnFlag) << place->name;
        sit.StopAbility();
        Live(0.3f, 0.1f);
        // A quarter above the floor is allowed. More would mean that the player was left standing
        // on the seat or a table.
        EXPECT_LT(player.Position().y, floor.y + 0.25f)
            << place->name << " at " << player.Position().x << ' ' << player.Position().z;
        EXPECT_TRUE(CanWalkOn(player)) << place->name;
    }
    // Places with guests are skipped without a word, so this keeps the test from passing on a
    // handful of seats.
    EXPECT_GT(tried, 1000);
}

TEST_F(TownSeatsSlow, BesideTheOwnDeskTheButtonMeansTheOwnChair) {
    const Object& player = *System().m_Character;
    Sit& sit = *player.Get<Sit>();
    const SitObject& own = *player.Get<CharacterStatus>()->MySeat;
    const Vec3 desk = own.object->Parent()->Position();
    // Three spots by four directions make twelve tries. The player also looks away from the desk
    // in some of them, and the button must still choose this chair.
    for (const Vec3 beside : {Vec3{0.75f, 0, 0}, {-0.75f, 0, 0.2f}, {0.2f, 0, 0.9f}})
        for (const float yaw : {0.f, 90.f, 180.f, -90.f}) {
            SCOPED_TRACE(std::to_string(beside.x) + " looking to " + std::to_string(yaw));
            Put(desk + beside, yaw);
            Press("Action");
            // Sitting is not enough: a neighbour's chair would make m_Active true as well, so the
            // seat itself is compared.
            EXPECT_TRUE(sit.m_Active && sit.m_SitObject == &own);
            sit.StopAbility(true);
            Frames(10);
        }
}

// The baker has his break on it; at home, in the evening, anybody may.
TEST_F(TownSeatsSlow, NobodySitsDownOnTheChairOfWhoeverServesThere) {
    const Sit& sit = *System().m_Character->Get<Sit>();
    int tried = 0;
    // The same stool at two times. While it is served nobody may sit down; the late hour shows
    // that the spots and the button would otherwise work.
    for (const auto& [time, isServed] : {std::pair{"Mon 17:07", true}, {"Mon 23:30", false}}) {
        game.JumpTo(time);
        const SitObject& stool =
            *game.world.Find("Seats")->Child("Clerks[1] stool")->GetBelow<SitObject>();
        for (const Vec3 beside : {Vec3{0.8f, 0, 0}, {-0.8f, 0, 0}, {0, 0, 0.8f}}) {
            const Vec3 at = stool.object->Parent()->Position();
            // Turns the player towards the stool: from 0.8 beside it along x, the yaw is -90.
            Put(at + beside, std::atan2(-beside.x, -beside.z) * 180 / kPi);
            Frames(30);
            Press("Action");
            const bool sits = sit.m_Active && sit.m_SitObject == &stool;
            EXPECT_FALSE(isServed && sits) << time;
            // Adds 1 for a success. One at 17:07 has already failed the line above, so in a
            // passing run the count comes from 23:30 alone.
            tried += sits;
            // Stops whatever sitting there is, because the press may have led to another chair.
            System().m_Character->Get<Sit>()->StopAbility(true);
            Frames(10);
        }
    }
    EXPECT_GT(tried, 0);
}

TEST_F(TownSeatsSlow, NoTwoOfTheCrowdAreBoundForOneSeatAtTheSameTime) {
    const auto& crowd = *MobPeopleManager::Instance();
    for (const auto* templates :
         {&crowd.AI_Yuhodo, &crowd.AI_Jutaku, &crowd.AI_Yuenchi, &crowd.AI_Mizuumi}) {
        // Begins anew for each of the four groups, so times are compared within a group and not
        // between them.
        std::map<const SitObject*, std::vector<std::pair<float, float>>> rests;
        for (const Ref<CharacterAI>& member : *templates) {
            const auto* day = member->object->Get<CharacterAI_Set>();
            if (!day) continue; // walks a beat
            for (const auto& window : day->AItime)
                for (const NextMove& move : window.AItime->moves) {
                    if (!move.SitEventObj) continue;
                    // Times are in seconds, as the division by 3600 in the message shows: 45000 is
                    // reported as 12.5.
                    const float from = window.BeginTimeE.Getfloat();
                    const float until = window.EndTimeE.Getfloat();
                    auto& others = rests[move.SitEventObj.Get()];
                    for (const auto& [begin, end] : others)
                        EXPECT_TRUE(until < begin || end < from)
                            << member->object->name << " at " << from / 3600;
                    others.emplace_back(from, until);
                }
        }
        EXPECT_GT(rests.size(), 3u);
    }
}

TEST_F(TownSeatsSlow, WhoeverHasAPostEatsBesideItAndGoesHomeUnlessNeeded) {
    const struct {
        const char* who;
        std::string meal;
        bool isNeeded;
    } kCases[] = {
        {"MobMan_Kannushi_137", "Mon 12:45", false}, {"MobGirl_Nurse_105", "Mon 12:45", false},
        {"MobMan_Joho_127", "Mon 12:45", true},      {"RepairMan_126", "Mon 12:45", true},
        {"MobMan_Cafe_142", "Mon 13:40", true},      {"MobManIsya", "Mon 13:40", true}};
    const std::string night = "Mon 23:00";
    // Visits 12:45, 13:40 and 23:00, in that order. The first two are taken from cases 0 and 4, so
    // a meal at another time, or a reordered table, needs a change here too, or some meals are
    // never checked.
    for (const std::string& time : {kCases[0].meal, kCases[4].meal, night}) {
        game.JumpTo(time);
        Frames(60);
        for (const auto& [who, meal, isNeeded] : kCases) {
            const Object& person = *game.world.Find(who, Among::All);
            const Vec3 post = person.Get<CharacterStatus>()->DefaultPoint->Position();
            if (time == night) {
                // By night only those who are needed may be at their post. Being inactive counts
                // as gone, wherever the object was left.
                const bool isThere = person.IsActive() && Distance(person.Position(), post) < 6;
                EXPECT_EQ(isThere, isNeeded) << who;
            }
            if (time != meal) continue;
            EXPECT_TRUE(person.Get<Sit>()->m_Active) << who;
            EXPECT_LT(Distance(person.Position(), post), 6) << who;
        }
    }
}

TEST_F(TownSeatsSlow, TheButtonLaysThePlayerInTheBedBesideAndAStepLeadsOutOfIt) {
    Object& player = *System().m_Character;
    const Sleep& sleep = *player.Get<Sleep>();
    const auto isFree = [&](Vec3 floor) {
        // The box is raised by 0.9 so that the floor under the player does not count as an
        // obstacle, while walls and furniture do.
        return game.physics
            .OverlapBox(floor + Vec3{0, 0.9f, 0}, {0.3f, 0.8f, 0.3f}, {}, {.mask = Layer::kGround})
            .empty();
    };
    int tried = 0;
    for (const auto& furniture : game.world.Find("Beds")->Children())
        for (const float side : {0.85f, -0.85f}) {
            const Object& bed = *furniture->GetBelow<SleepObject>()->object;
            // Takes the bed's own height off again, to start near the floor and not on the
            // mattress: a bed 0.5 up gets -0.4, which ends 0.1 above what it stands on.
            const Vec3 floor = bed.ToWorld({side, 0.1f - bed.LocalPosition().y, 0.1f});
            if (!isFree(floor)) continue; // a wall
            ++tried;
            SCOPED_TRACE(furniture->name + (side > 0 ? " right" : " left"));
            // Looks at the bed from either side: on its right that is a quarter turn one way, on
            // its left the other.
            Put(floor, bed.Angles().y + (side > 0 ? -90 : 90));
            Press("Action");
            const auto away = [&] { return Distance(player.Position(), bed.Position()); };
            // Ends early once the player is at the bed. The extra time after it lets the lying
            // down finish before m_Active is read.
            for (int i = 0; i < 80 && away() > 0.3f; ++i) Live(0.1f); // some go round the bed
            Live(1);
            EXPECT_TRUE(sleep.m_Active);
            EXPECT_LT(away(), 0.3f);
            Walk(0.1f);
            Live(2);
            EXPECT_FALSE(sleep.m_Active);
            // The player has to be back at the height he came from, and not inside a wall or the
            // bed.
            EXPECT_NEAR(player.Position().y, floor.y, 0.2f);
            EXPECT_TRUE(isFree(player.Position()));
        }
    // A bed counts once for each side that is free, so this asks for more than 40 sides, not beds.
    EXPECT_GT(tried, 40);
}

// Some beds stand so near to a wall that one fits in between, but gets nowhere from there.
TEST_F(TownSeatsSlow, FromEveryBedOneGetsUpWhereOneCanWalkOn) {
    Object& player = *System().m_Character;
    Sleep& sleep = *player.Get<Sleep>();
    int tried = 0;
    for (const auto& furniture : game.world.Find("Beds")->Children())
        for (const float side : {1.f, -1.f}) {
            SleepObject& bed = *furniture->GetBelow<SleepObject>();
            // Asked again for the second side, so a bed that has not been given up after the first
            // is passed over.
            if (!bed.CanSleep()) continue; // somebody does
            player.Get<CharacterController>()->SetPosition(bed.object->ToWorld({side, 0, 0}));
            sleep.SetSleepObject(&bed);
            // Goes without the button, as this test is about getting up. It also tries sides that
            // a wall would keep a walking player from.
            sleep.StartAbility(true);
            for (int i = 0; i < 100 && !sleep.SatOnFlag; ++i) Live(0.1f, 0.1f); // round the bed
            ASSERT_TRUE(sleep.SatOnFlag) << furniture->name;
            sleep.StopAbility();
            // No frame passes after StopAbility, so the ability itself must have put the player on
            // walkable ground by the time it returns.
            EXPECT_TRUE(CanWalkOn(player)) << furniture->name << " from " << side;
            ++tried;
        }
    EXPECT_GT(tried, 40);
}

} // namespace

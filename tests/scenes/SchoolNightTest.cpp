// The school after seven in the evening.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/combat/EnemyReplaceTrigger.h"
#include "characters/RagdollGenerater.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "events/night/HoneoManager.h"
#include "kit/characters/Health.h"
#include "kit/models/Opening.h"
#include "scenes/Town.h"
#include "world/doors/DoorOpen.h"

namespace {

// Plays evenings in the school: the skeletons' lesson, the statues, the trophies for beating them,
// and the doors that open and lock again. Tests place the player with Put, move the clock with
// WaitFor and read the outcome from the one HoneoManager, whose cast and statues are troupes of
// foes. Beat fells a troupe at a stroke, while Fight uses only camera and keys. Where the player
// is when the time comes matters, so the order of Put and WaitFor is part of each test.
class SchoolNightTest : public TownTest {
protected:
    static constexpr Vec3 kCorridor{66, 4.15f, 101}, kClass{66, 4.15f, 89}, kStreet{82, 0, -60},
        kScience{128, 4.15f, 92}, kArt{45, 0.85f, 92};

    // The clock jumps by the difference, so the time asked for has to lie ahead of it. The frames
    // afterwards give the school time to react.
    void WaitFor(double hour) {
        System().clock->JumpBy(hour - System().clock->GameTime());
        Frames(90);
    }
    // Inactive members are passed over, so a troupe can need a second call once the others have
    // appeared.
    void Beat(const Troupe& troupe) {
        for (const Ref<Object>& foe : troupe.members)
            if (foe->IsActive()) foe->Get<Health>()->InstantDeath();
        Frames(SystemManager::kFrameSlots * 2);
    }
    // Up to the figure, as whoever is curious does.
    void Wake(const EnemyReplaceTrigger& figure) {
        // The player stands 1.2 metres before the figure and is turned by 180 degrees to face it.
        const Vec3 at = figure.object->Position();
        Put(at + figure.object->Forward() * 1.2f, figure.object->Angles().y + 180);
    }
    // Runs up to whoever stands nearest, and strikes, until one side is down.
    void Fight(const Troupe& troupe) {
        const Object& player = *System().m_Character;
        // Without a foe the way is 99 metres long. That lets the first candidate win the
        // comparison, and keeps the player from striking at nobody.
        const auto wayTo = [&](const Object* foe) {
            return foe ? Level(foe->Position() - player.Position()) : Vec3{99, 0, 0};
        };
        // Ends with either side down, so callers have to check who has won. Foes who are ragdolls
        // are no targets; the loop lets frames pass until one can be struck again.
        while (!troupe.HasFallen() && player.Get<Health>()->IsAlive()) {
            const Object* foe = nullptr;
            for (const Ref<Object>& each : troupe.members)
                if (each->IsActive() && each->Get<Health>()->IsAlive() &&
                    !each->Get<RagdollGenerater>()->isRagDoll &&
                    Length(wayTo(each.Get())) < Length(wayTo(foe)))
                    foe = each.Get();
            const Vec3 way = wayTo(foe);
            // Yaw 0 looks along z, hence x before z: a foe at x = 1, z = 1 from the player gives
            // 45 degrees. The camera turns first, so that forward leads to the foe.
            System().cameras->m_CameraController->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
            game.input.SetAxis("Vertical", foe && Length(way) > 1.3f);
            if (Length(way) <= 1.3f) Press("Fire");
            Frames(3);
        }
        // The axis keeps its last value, and the player would run on after the fight.
        game.input.SetAxis("Vertical", 0);
    }
    static bool Has(Trophy::ID trophy) { return TrophyManager::Instance()->MissionCheck(trophy); }
    // One enabled collider is enough to count as not locked, so all the doors have to agree.
    bool IsLocked() const {
        return std::ranges::none_of(night.BronzeDoor, [](const Ref<DoorOpen>& door) {
            return door->object->Get<Collider>()->IsEnabled();
        });
    }

    HoneoManager& night = *HoneoManager::Instance();
};

TEST_F(SchoolNightTest, SkeletonsHaveALessonAndAreBeaten) {
    Put(kCorridor, 180);
    WaitFor(At(18, 50));
    EXPECT_TRUE(IsLocked());
    WaitFor(At(19, 1));
    ASSERT_TRUE(night.Showed);
    EXPECT_FALSE(IsLocked());
    // Member 0 is the skeleton in the science room. The pupils follow in the order of ObjPoint,
    // which is why they are compared one place further on.
    ASSERT_EQ(night.cast.members.size(), 1 + night.ObjPoint.size());
    for (size_t i = 0; i < night.ObjPoint.size(); ++i)
        EXPECT_EQ(night.cast.members[i + 1]->Get<Sit>()->m_SitObject, night.ObjPoint[i]);
    Beat(night.cast);
    EXPECT_FALSE(Has(Trophy::ID::Event_Gaikotu)) << "one still stands in the science room";
    EXPECT_TRUE(night.cast.members[0]->IsActive()) << "and comes to whoever has beaten the others";
    Beat(night.cast);
    EXPECT_TRUE(Has(Trophy::ID::Event_Gaikotu));
    EXPECT_FALSE(Has(Trophy::ID::Event_Zou));
}

TEST_F(SchoolNightTest, TheLastSkeletonComesToPlayWithASmallChild) {
    constexpr int kBoy = 2;
    System().ChangeSelectCharacter(kBoy, true);
    Put(kClass, 0);
    WaitFor(At(19, 1));
    Beat(night.cast);
    const Object& last = *night.cast.members[0];
    const auto away = [&] { return Distance(last.Position(), System().cPos); };
    for (const Vec3 room : {kClass, kArt}) { // upstairs, and downstairs
        Put(room, 0);
        // Waits 90 times 30 frames at most and stops as soon as the skeleton is within 8 metres,
        // so a quick arrival keeps the test short.
        for (int second = 0; second < 90 && away() > 8; ++second) Frames(30);
        EXPECT_LT(away(), 8) << room.y;
    }
    EXPECT_FALSE(last.Get<CharacterAI>()->isAttacker());
}

TEST_F(SchoolNightTest, BareHandsBeatTheWholeClass) {
    WaitFor(At(19, 1));
    Put(kClass, 0);
    Frames(60);
    // Fight takes only active members for targets, so this leaves the player to those in the
    // classroom.
    night.cast.members[0]->SetActive(false); // the one in the science room
    Fight(night.cast);
    EXPECT_TRUE(System().m_Character->Get<Health>()->IsAlive());
    EXPECT_TRUE(night.cast.HasFallen());
}

TEST_F(SchoolNightTest, StatuesAreATrophyOfTheirOwn) {
    Put(kCorridor, 180);
    Wake(*night.TyoukokuFreezeObj);
    EXPECT_TRUE(night.TyoukokuFreezeObj->object->IsActive()) << "by day it is a statue";
    Put(kCorridor, 180);
    WaitFor(At(20));
    Beat(night.statues);
    EXPECT_FALSE(Has(Trophy::ID::Event_Zou));
    // The troupe alone does not earn the trophy: the figure that stayed a statue by day has to be
    // woken and beaten too.
    Wake(*night.TyoukokuFreezeObj);
    Beat(night.statues);
    EXPECT_TRUE(Has(Trophy::ID::Event_Zou));
    EXPECT_FALSE(Has(Trophy::ID::Event_Gaikotu));
}

TEST_F(SchoolNightTest, EndsAtMidnightAndIsNewTheNextEvening) {
    Put(kCorridor, 180);
    WaitFor(At(23, 50));
    ASSERT_TRUE(night.Showed);
    Put(kClass, 0);
    Wake(*night.HoneoFreezeObj);
    Put(kClass, 0);
    // Midnight is counted as hour 24 of the same day, since hour 0 would lie behind the clock.
    WaitFor(At(24) + 60);
    EXPECT_TRUE(night.cast.members.empty() && night.statues.members.empty());
    EXPECT_TRUE(night.HoneoFreezeObj->object->IsActive());
    EXPECT_FALSE(IsLocked()) << "the player is still inside";
    // The end of the night does not lock the player in: the doors are shut and locked only once
    // the classroom has been left.
    Put(kCorridor, 180);
    Frames(60);
    EXPECT_TRUE(IsLocked());
    for (const Ref<DoorOpen>& door : night.BronzeDoor)
        EXPECT_TRUE(door->object->Get<Opening>()->IsShut());

    Put(kStreet, 0);
    WaitFor(At(20));
    EXPECT_FALSE(night.Showed) << "nobody is there to see it";
    // The hour has long struck, so it is the player's coming that starts the lesson now, and it
    // must have its full number.
    Put(kCorridor, 180);
    Frames(90);
    EXPECT_EQ(night.cast.members.size(), 1 + night.ObjPoint.size());
}

TEST_F(SchoolNightTest, WhoeverWaitsInTheClassroomFindsTheNextLessonThere) {
    Put(kClass, 0);
    // The player stays put through an evening, its end, a morning and the next evening, so nothing
    // here can depend on somebody coming in.
    for (const double hour : {At(20), At(24) + 60, At(9), At(20)}) WaitFor(hour);
    EXPECT_EQ(night.cast.members.size(), 1 + night.ObjPoint.size());
    EXPECT_FALSE(IsLocked());
}

} // namespace

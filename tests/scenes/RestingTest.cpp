// Plays how one rests: walks up to chairs and beds, presses the button, gets up again.
#include "Player.h"

#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "props/KotatsuScript.h"
#include "scenes/Wanderer.h"

namespace {

// Sits down and lies down either by the button, which tests the prompt and the aim as well, or by
// handing a seat to the ability, which leaves the aim out. Both ways need some seconds of Live
// before one rests.
class RestingTest : public PlayerTest {
protected:
    void ExpectToStandFree(const std::string& where) {
        const Vec3 at = player->Position();
        EXPECT_NEAR(at.y, 0, 0.15f) << where; // on a cushion, or on the turntable
        // The box is centred 0.9 m above the feet and reaches down 0.8 m at the most, so the floor
        // one stands on does not count.
        EXPECT_TRUE(
            game.physics
                .OverlapBox(at + Vec3{0, 0.9f, 0}, {0.2f, 0.8f, 0.2f}, {}, {.mask = Layer::kGround})
                .empty())
            << where << ": stands in something";
    }
};

TEST_F(RestingTest, APupilTakesHerSeatWritesAndStandsUp) {
    const Vec3 desk = Find("SchoolDesk");
    PutPlayer(desk + Vec3{0, 0, 1.6f}, desk);
    EXPECT_TRUE(IsPrompted("{Action} Sit down"));
    Press("Action");
    // 150 frames are five seconds. Each is checked, because a way through the desk could end on
    // the right seat all the same.
    for (int i = 0; i < 150; ++i) {
        game.Advance(1 / 30.f);
        // The desk's middle lies 0.43 m in front of its origin, and she starts 1.6 m in front of
        // it, so the straight way to the seat is blocked. Forbidden is an area of 0.6 by 0.4 m
        // around that middle.
        const Vec3 way = player->Position() - desk - Vec3{0, 0, 0.43f}; // from the desk's middle
        ASSERT_FALSE(std::abs(way.x) < 0.3f && std::abs(way.z) < 0.2f) << "walks through the desk";
    }
    ASSERT_TRUE(SystemManager::Instance()->isCharacterSat());
    EXPECT_FALSE(IsPrompted("{Action} Sit down"));
    EXPECT_LT(Distance(player->Position(), desk), 0.1f);

    // Writing runs on the upper body while the base layer goes on sitting. Neither a jump nor half
    // a second of pushing forward may end either of them; pulling back does, further down.
    controller->TryStartGenericAnime("", "desk_write", true, true, false, false);
    Press("Jump");
    Push("Vertical", 1, 0.5f);
    const Animator& animator = *player->Get<Animator>();
    EXPECT_TRUE(sit->m_Active);
    EXPECT_EQ(animator.State(), "Sit.Movement");
    EXPECT_EQ(animator.State(AnimationLayer::UpperBody), "desk_write");

    Push("Vertical", -1, 0.1f);
    EXPECT_FALSE(sit->m_Active);
    EXPECT_FALSE(SystemManager::Instance()->isCharacterSitting());
    Live(0.5f);
    ExpectToStandFree("beside the desk");
    // The button works on what one faces. Having got up, she must not drop back onto the same
    // chair at the next press.
    Press("Action");
    EXPECT_FALSE(sit->m_Active) << "looks away from the chair";
}

TEST_F(RestingTest, NobodyHasToAimAtAChair) {
    // Passes the chair 0.6 m to its side, looking straight ahead and not at it.
    const Vec3 past = Find("SchoolDesk") + Vec3{0.6f, 0, 0};
    PutPlayer(past + Vec3{0, 0, 1.1f}, past);
    EXPECT_TRUE(IsPrompted("{Action} Sit down"));
}

TEST_F(RestingTest, NoChairIsOfferedThroughAWall) {
    const Vec3 desk = Find("SchoolDesk");
    PutPlayer(desk + Vec3{0, 0, 1.6f}, desk);
    // Shows that the chair is offered from this very spot, so that the wall alone explains why the
    // prompt goes away.
    ASSERT_TRUE(IsPrompted("{Action} Sit down"));
    Object& wall = game.world.Add("Wall");
    // At 1.1 m the wall stands between the desk and the player, who is 1.6 m away.
    wall.SetPosition(desk + Vec3{0, 1, 1.1f});
    wall.Add<BoxCollider>([](BoxCollider& box) { box.Size = {4, 2, 0.1f}; });
    Live(1);
    EXPECT_FALSE(IsPrompted("{Action} Sit down"));
}

TEST_F(RestingTest, TheQuiltLiesOnTheLapOfWhoSitsAtTheHeatedTable) {
    const auto& quilt = *game.world.FindFirst<KotatsuScript>();
    const auto& cloth = *quilt.object->Get<MeshRenderer>();
    // The place and the shape of the quilt share an index: whoever sits at place 2 lifts shape 2.
    // A table with fewer places makes at() throw.
    SitObject& place = *quilt.sitObjs.at(2);
    PutPlayer(place.object->Position() + Vec3{0, 0, 2}, place.object->Position());
    // Handing over the seat leaves open which of the table's places the button would have chosen.
    sit->SetSitObject(&place);
    controller->TryStartAbility(*sit);
    Live(8);
    ASSERT_TRUE(sit->isSat);
    EXPECT_EQ(cloth.Shapes()[2], quilt.Max);
    // Another place stays flat, so the quilt rises for the sitter and not as a whole.
    EXPECT_EQ(cloth.Shapes()[0], quilt.Min);
    Push("Vertical", -1, 0.05f);
    Live(1);
    EXPECT_EQ(cloth.Shapes()[2], quilt.Min);
}

TEST_F(RestingTest, FromEverySeatOneGetsUpOntoFreeGround) {
    game.world.Find("Sack frame")->SetActive(false); // whoever lies there does not sit down
    // Otherwise strollers would take seats during the test, which tries them one after another
    // with eight seconds for each.
    for (Wanderer* wanderer : game.world.FindAll<Wanderer>()) wanderer->LikesToSit = 0;
    for (SitObject* seat : game.world.FindAll<SitObject>()) {
        const std::string name = seat->Furniture->name;
        PutPlayer(seat->object->Position() + Vec3{0, 0, 2}, seat->object->Position());
        sit->SetSitObject(seat);
        controller->TryStartAbility(*sit);
        Live(8);
        // Expected, not asserted, so that one bad seat does not hide those after it; the
        // furniture's name tells which it was.
        EXPECT_TRUE(sit->isSat) << name;
        Push("Vertical", -1, 0.05f);
        Live(0.5f);
        ExpectToStandFree(name);
        // Getting up has to free the seat too, or nobody else could take it.
        EXPECT_FALSE(seat->isSitting()) << name;
    }
}

TEST_F(RestingTest, TheTurntableTakesSittersRoundAndWhoStandsUpFromThem) {
    const Vec3 middle = Find("Turntable");
    const Ref<SitObject> bench = game.world.Find("Turntable")->GetBelow<SitObject>();
    sit->SetSitObject(bench.Get()); // from elsewhere
    sit->StartAbility();
    const Vec3 start = player->Position();
    Live(3);
    EXPECT_TRUE(sit->isSat);
    EXPECT_GT(Distance(player->Position(), start), 0.6f);
    Push("Vertical", -1, 0.05f);
    Live(0.5f);
    ExpectToStandFree("Turntable");
    // Having got up, one still stands on the turning plate and has to be carried on by it, now
    // without a seat.
    const Vec3 there = player->Position();
    Live(3);
    EXPECT_GT(Distance(player->Position(), there), 0.6f);
    PutPlayer(middle + Vec3{0, 0, 4}, middle);
    const Vec3 beside = player->Position();
    Live(1);
    // Four metres from the middle the plate has lost its hold: whoever still hung on it would
    // drift more than these 2 cm in a second.
    EXPECT_LT(Distance(player->Position(), beside), 0.02f) << "is still taken round";
}

TEST_F(RestingTest, FromASwivelChairOneGetsUpWhicheverWayItLooks) {
    const Vec3 chair = game.world.Find("OfficeChair(Clone)")->Position();
    // Tries 24 directions, from 0 to 345 degrees, sitting down afresh for each.
    for (float yaw = 0; yaw < 360; yaw += 15) {
        PutPlayer(chair + Vec3{0, 0, -1.2f}, chair);
        Press("Action");
        Live(3);
        ASSERT_TRUE(sit->isSat);
        // Turns the chair under its sitter, so the place for getting up has to be found from where
        // the chair looks now and not from where it looked at first.
        sit->m_SitObject->ChairParent->SetLocalAngles({0, yaw, 0});
        Push("Vertical", -1, 0.05f);
        // Follows the push at once, without the half second to settle that other tests allow.
        ExpectToStandFree("at " + std::to_string(yaw));
    }
}

TEST_F(RestingTest, ThePlayerGoesToBedAndGetsUp) {
    System().clock->JumpBy(At(13)); // in the morning, nobody is told how to sleep on
    const auto* sleep = player->Get<Sleep>();
    const Vec3 bed = Find("BedSingleA(Clone)");
    PutPlayer(bed + Vec3{0, 0, 1.1f}, bed);
    EXPECT_TRUE(IsPrompted("{Action} Lie down"));
    Press("Action");
    Live(4);
    EXPECT_TRUE(sleep->m_Active);
    EXPECT_NEAR(player->Position().y, 0.48f, 0.01f);
    EXPECT_EQ(player->Get<Animator>()->State(), "bed_02");
    // Held by reference, because the search after getting up has to see the text as it is by then.
    const std::string& reminder = System().messages->Reminder();
    EXPECT_NE(reminder.find("hold “Skip ahead”"), std::string::npos) << reminder;
    // A push to the side gets one out of bed, too, not just a pull backwards.
    Push("Horizontal", 1, 0.05f);
    Live(1.5f);
    EXPECT_EQ(reminder.find("hold"), std::string::npos) << "is up";
    EXPECT_FALSE(sleep->m_Active);
    ExpectToStandFree("beside the bed");
}

TEST_F(RestingTest, WhoeverHasShrunkLiesOnThePillowUntilTheyGrow) {
    auto& bed = *game.world.Find("BedSingleA(Clone)")->GetBelow<SleepObject>();
    auto& status = *player->Get<CharacterStatus>();
    player->Get<Sleep>()->BeLaidIn(bed);
    status.ChangeSizeSmall();
    Live(2);
    // Measured in the bed's own space, so it does not matter where the bed stands or how it is
    // turned.
    const Vec3 hips = bed.object->ToLocal(player->Position());
    EXPECT_NEAR(hips.y, 0.09f, 0.01f) << "the pillow's height";
    EXPECT_NEAR(hips.z, -0.72f, 0.05f) << "its middle";
    status.RegainSize(true);
    Live(1);
    // Back at full size the sleeper moves from the pillow, 0.72 m off, to within 0.15 m of the
    // bed's origin, without getting up for it.
    EXPECT_LT(Distance(bed.object->ToLocal(player->Position()), {}), 0.15f);
    EXPECT_TRUE(player->Get<Sleep>()->m_Active);
}

TEST_F(RestingTest, WhoPutsSomethingDownStaysOnTheSeatAndInBed) {
    constexpr const char* kStoops = "Pickup Item.Pickup";
    for (const char* furniture : {"SchoolDesk", "BedSingleA(Clone)"}) {
        const Vec3 place = Find(furniture);
        PutPlayer(place + Vec3{0, 0, 1.3f}, place);
        Press("Action");
        Live(4);
        const Animator& animator = *player->Get<Animator>();
        // A copy, because the state is asked for again once the next animation has begun.
        const std::string rests(animator.State());
        controller->TryStartGenericAnime(kStoops, kStoops, true, false, true, false);
        Live(0.3f);
        // Stooping must stay on the upper body. On the base layer it would replace the pose of
        // resting, and the player would stand up.
        EXPECT_EQ(animator.State(), rests) << furniture;
        EXPECT_EQ(animator.State(AnimationLayer::UpperBody), kStoops) << furniture;
        Live(4);
        EXPECT_NE(animator.State(AnimationLayer::UpperBody), kStoops) << furniture;
        // Frees the player for the next piece of furniture; the loop goes on in the same world.
        controller->TryStopAllAbilities(true);
    }
}

TEST_F(RestingTest, WhoIsToppledLeavesChairAndBedForGood) {
    for (const char* furniture : {"SchoolDesk", "BedSingleA(Clone)"}) {
        const Vec3 place = Find(furniture);
        PutPlayer(place + Vec3{0, 0, 1.3f}, place);
        Press("Action");
        Live(4);
        // The furniture decides which of the two abilities runs, so either will do here, and
        // neither may be left afterwards.
        ASSERT_TRUE(sit->m_Active || player->Get<Sleep>()->m_Active);
        player->Get<RagdollGenerater>()->RagdollON(1.5f);
        Live(5);
        EXPECT_FALSE(sit->m_Active || player->Get<Sleep>()->m_Active);
        EXPECT_EQ(player->Get<Animator>()->State(), "idle");
        ExpectToStandFree(furniture);
        const Vec3 before = player->Position();
        // Being idle is not enough: controls have to work again, which shows in half a metre
        // walked within 0.7 seconds.
        Push("Vertical", -1, 0.7f);
        EXPECT_GT(Distance(player->Position(), before), 0.5f) << "and walks off";
    }
}

TEST_F(RestingTest, WhoIsSentFromBedToAChairLeavesTheBed) {
    auto* sleep = player->Get<Sleep>();
    SleepObject& bed = *game.world.FindFirst<SleepObject>();
    SitObject& chair = *game.world.Find("SchoolDesk")->GetBelow<SitObject>();
    // The second round starts from the chair, so leaving it for the bed is tried as well.
    for (int night = 0; night < 2; ++night) {
        sleep->SetSleepObject(&bed);
        sleep->StartAbility();
        Live(15);
        // Tells something from the second night on: by then the chair was taken and must have been
        // given back.
        EXPECT_FALSE(chair.isSitting());
        EXPECT_LT(Distance(player->Position(), bed.object->Position()), 0.5f);
        sit->SetSitObject(&chair);
        sit->StartAbility();
        Live(15);
        EXPECT_TRUE(bed.CanSleep());
        EXPECT_LT(Distance(player->Position(), chair.object->Position()), 0.5f);
    }
}

TEST_F(RestingTest, StrollersTakeASeatAndGoOn) {
    for (Wanderer* wanderer : game.world.FindAll<Wanderer>()) wanderer->LikesToSit = 1;
    const auto sitters = [&] {
        return std::ranges::count_if(game.world.FindAll<Sit>(),
                                     [](const Sit* each) { return each->isSat; });
    };
    // Holds the different numbers of sitters seen in 24 looks, five seconds apart. More than two
    // of them mean that people come and go; the set is sorted, so its last is the largest.
    std::set<int64_t> counts;
    for (int i = 0; i < 24; ++i) {
        Live(5);
        counts.insert(sitters());
    }
    EXPECT_GT(counts.size(), 2u) << "nobody comes or goes";
    EXPECT_GE(*counts.rbegin(), 3);
}

} // namespace

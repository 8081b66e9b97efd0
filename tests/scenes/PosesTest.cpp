// The studio's poses and faces, for the player and for friends.
#include "Town.h"
#include "actions/Carry.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/TalkManager.h"
#include "conversation/Talker.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/places/TownMap.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/faces/Effects.h"
#include "editor/faces/Expressions.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/PoseMode.h"
#include "editor/poses/Posing.h"
#include "editor/props/PlacedProps.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/characters/items/Projectile.h"
#include "kit/figures/Face.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/horses/Ride.h"

namespace {

// About 64 metres apart (22 along x and 60 along z), so a jump from one to the other leaves
// friends far behind.
constexpr Vec3 kPark{60, 0, -60}, kElsewhere{82, 0, 0};

class PosesTest : public TownTest {
protected:
    PosesTest() {
        Put(kPark, 0);
        Bring(*mate, {1.5f, 0, 1});
    }
    // Beside the player, and fond of whoever is played.
    void Bring(Object& who, Vec3 at) {
        // The place is in the player's own frame, x to the side and z ahead. Where both are to be
        // moved, Put therefore has to come before Bring.
        who.Get<CharacterAI>()->MoveWithNavMesh(System().m_Character->ToWorld(at));
        for (short& liking : who.Get<CharacterStatus>()->Likability) liking = 40;
    }
    // The press that opens the studio also closes it, so this has to be called while the studio is
    // closed. Tests that call it in a loop close the studio at the end of each round.
    void OpenPoses() {
        Press("PoseMode");
        Click("edit.tab.1");
    }
    // Asks for the state of the upper body only. That way it is also true of somebody who sits or
    // drives and whose legs do something else. The ability, the state and the flag in the status
    // all have to agree.
    static bool Holds(const Object& who, std::string_view pose) {
        const auto& anime = *who.Get<GenericAnime>();
        return anime.m_Active && anime.GetUpperState() == pose &&
               who.Get<CharacterStatus>()->PoseMode;
    }
    // Stricter than the opposite of Holds: the pose must not be kept for later either, and the
    // animator must run at speed 1 again. Someone who has stopped posing but still moves at half
    // speed is neither holding nor free.
    static bool IsFree(const Object& who, std::string_view pose) {
        return !who.Get<CharacterStatus>()->PoseMode && !who.Get<GenericAnime>()->Keeps(pose) &&
               who.Get<Animator>()->Speed == 1;
    }
    // Metres from one body to the other, where they are nearest.
    static float Between(const Object& one, const Object& other) {
        // Seven parts of one body against seven of the other make 49 pairs. Bones are points
        // inside the body, so skin and clothes come nearer than the number returned, and knees and
        // elbows are not looked at.
        constexpr HumanBone kParts[] = {
            HumanBone::Head,      HumanBone::Chest,    HumanBone::Hips,     HumanBone::LeftHand,
            HumanBone::RightHand, HumanBone::LeftFoot, HumanBone::RightFoot};
        float nearest = 1e9f;
        for (const HumanBone a : kParts)
            for (const HumanBone b : kParts)
                nearest = std::min(nearest, Distance(one.Get<Animator>()->Bone(a)->Position(),
                                                     other.Get<Animator>()->Bone(b)->Position()));
        return nearest;
    }

    // Initialised before the constructor's body runs, although it is declared further down, so the
    // body may already use it. Its place in the list, 0, is also the number with which
    // ChangeSelectCharacter plays this friend.
    const Ref<Object> mate = System().ChangeCharacter[0];
};

} // namespace

TEST_F(PosesTest, EachIsAStateThatPeopleHave) {
    const auto states = content.figures.states.For(1);
    for (const PoseKind& kind : PoseKinds())
        for (const std::string_view pose : kind.anime) {
            EXPECT_TRUE(states->Find(pose)) << pose;
            const std::string name = "pose." + std::string(pose);
            // Rests on FindKey giving back the key itself when there is no text for it: a result
            // equal to the name means that the player would read the bare key.
            EXPECT_NE(Localize::FindKey(name), name) << "has no name for the player";
        }
}

// A head spin has the feet above the head, so comparing their heights tells whether the pose is
// shown. It must be shown while standing, give way while the axis is held, and return by itself
// once the axis is let go, without a second choice.
TEST_F(PosesTest, WhoWalksOnInAPoseDoesSoOnTheirOwnLegs) {
    const Object& player = *System().m_Character;
    const auto isUpsideDown = [&] {
        const Animator& body = *player.Get<Animator>();
        return body.Bone(HumanBone::LeftFoot)->Position().y >
               body.Bone(HumanBone::Head)->Position().y;
    };
    OpenPoses();
    Click("Dance"); // begins with a head spin
    // Closing the studio must not end the pose, which is still expected thirty frames later.
    Click("close");
    Frames(30);
    EXPECT_TRUE(isUpsideDown());
    game.input.SetAxis("Vertical", 1);
    Frames(30);
    EXPECT_FALSE(isUpsideDown());
    game.input.SetAxis("Vertical", 0);
    Frames(30);
    EXPECT_TRUE(isUpsideDown()) << "goes on with it";
}

// The pose is taken once and never renewed, so the test fails if the motion plays through a single
// time and then lets go.
TEST_F(PosesTest, WhoeverPosesAtATableBangsOnItUntilToldToStop) {
    Object& player = *System().m_Character;
    Posing::Of(player).Take("TukueBanBan");
    Live(10);
    EXPECT_TRUE(Holds(player, "TukueBanBan"));
}

TEST_F(PosesTest, WhoeverWalksIntoTheSeaFallsOrFliesNoLongerPoses) {
    constexpr Vec3 kAtSea{20, -1.5f, -310}, kInTheAir{60, 9, -60};
    Object& player = *System().m_Character;
    // Both halves are needed: the body has to be in the given state and the pose has to be over,
    // not merely hidden beneath the swimming.
    const auto isIn = [&](const char* state) {
        return player.Get<Animator>()->IsIn(state) && !IsPosing(player);
    };
    for (const char* pose : {"laydown_01", "pngn_walk", "banzai"}) {
        SCOPED_TRACE(pose);
        Put(kPark, 0);
        Posing::Of(player).Take(pose);
        Frames(15);
        ASSERT_TRUE(IsPosing(player));
        // The body is moved while the pose is on and nobody calls End, so it is the water alone
        // that has to end the pose.
        player.Get<CharacterController>()->SetPosition(kAtSea);
        Frames(60);
        EXPECT_TRUE(isIn("Swim.Idle"));
        // Taken anew in the water, the pose stays on, while the state asked for below is still
        // that of swimming. Only the way into the water ends a pose, not being in it.
        Posing::Of(player).Take(pose);
        Frames(60);
        EXPECT_TRUE(IsPosing(player)) << "there, too";
        EXPECT_TRUE(player.Get<Animator>()->IsIn("Swim.Idle"));
        // The pose taken in the water would otherwise still be on when the next round puts the
        // player back in the park.
        Posing::End(player);
    }
    Put(kPark, 0);
    Posing::Of(player).Take("sit_agura");
    Frames(15);
    // The same x and z as the park, but nine metres up: only the ground is taken away, and that
    // has to be enough to end the pose.
    player.Get<CharacterController>()->SetPosition(kInTheAir);
    Frames(20);
    EXPECT_FALSE(IsPosing(player));
}

TEST_F(PosesTest, WhoeverDrivesGoesOnSittingAndKeepsTheBagOn) {
    Object& player = *System().m_Character;
    const Animator& body = *player.Get<Animator>();
    const Object& bag = *player.Get<CharacterAI>()->KabanTrm;
    // Measured in the frame of the chest, so walking, turning or sitting down changes nothing as
    // long as the bag stays where it is worn. Only a bag that shifts on the body gives another
    // value.
    const auto strap = [&] { return body.Bone(HumanBone::Chest)->ToLocal(bag.Position()); };
    const Vec3 worn = strap();
    Posing::Of(player).Take("photo_pose_boy_08");
    Frames(30);
    EXPECT_LT(Distance(strap(), worn), 0.01f) << "the arm lifts it";
    Posing::End(player);
    for (const char* path : {"Car/Car_SportsCar1", "Scene/Motorbike"}) {
        Object& vehicle = *AddProp(game.world.Add("Guests"), path, kElsewhere);
        // The first letter of the path tells the car from the motorbike, as the wider car needs
        // more distance: 1.5 metres from its middle instead of 0.9. The turn of -90 degrees makes
        // the player face the vehicle.
        Put(vehicle.ToWorld({path[0] == 'C' ? 1.5f : 0.9f, 0, 0}), -90);
        Press("Action");
        Frames(40);
        // State and height of the head are noted before the pose is taken. Afterwards the base
        // layer must be in the same state and the head no more than 0.1 metres higher, so only the
        // upper body poses and nobody stands up through the roof.
        const std::string seated(body.State(AnimationLayer::Base));
        const float head = body.Bone(HumanBone::Head)->Position().y;
        Posing::Of(player).Take("photo_pose_boy_07");
        Frames(30);
        EXPECT_EQ(body.State(AnimationLayer::Base), seated) << path;
        EXPECT_LT(body.Bone(HumanBone::Head)->Position().y, head + 0.1f) << path;
        // Either hint will do, since the same check serves the car and the motorbike.
        EXPECT_TRUE(CanClick("hint.GetOut") || CanClick("hint.GetOff")) << "is told the way out";
        Posing::End(player);
        // The player gets out before the vehicle is destroyed, as they would otherwise sit in
        // something that is gone. It has to go because the next vehicle is placed on the same
        // spot.
        Press("Action");
        Frames(40);
        vehicle.DestroyNow();
    }
}

// The bag changes places four times in each round: down beside the player when the pose begins,
// onto the back while walking, down again when the walk is over, and onto the back for good when
// the pose ends.
TEST_F(PosesTest, ABagThatWouldStickOutStandsBesideUntilOneGetsUp) {
    const Object& player = *System().m_Character;
    const Animator& body = *player.Get<Animator>();
    const Object& bag = *player.Get<CharacterAI>()->KabanTrm;
    const auto strap = [&] { return body.Bone(HumanBone::Chest)->ToLocal(bag.Position()); };
    const Vec3 worn = strap();
    for (const char* pose : {"dogeza", "laydown_01", "dance_head_spin"}) {
        SCOPED_TRACE(pose);
        Posing::Of(*System().m_Character).Take(pose);
        Frames(30);
        // An up vector with y above 0.99 leaves a tilt of about 8 degrees at most, so the bag
        // stands and does not lie. Its height is compared with the player's feet.
        EXPECT_GT(bag.Up().y, 0.99f);
        EXPECT_NEAR(bag.Position().y, player.Position().y, 0.1f);
        Walk(0.5f);
        EXPECT_LT(Distance(strap(), worn), 0.01f) << "on the way";
        Frames(30);
        EXPECT_GT(bag.Up().y, 0.99f);
        Posing::End(*System().m_Character);
        // Two frames are all the bag gets to return to the back; it must not glide there slowly.
        Frames(2);
        EXPECT_LT(Distance(strap(), worn), 0.01f);
    }
}

TEST_F(PosesTest, OnAStageAndBesideItNobodyIsInIt) {
    constexpr float kTop = 0.3f, kHalf = 2; // metres
    constexpr HumanBone kLow[] = {HumanBone::Hips, HumanBone::LeftLowerLeg,
                                  HumanBone::RightLowerLeg, HumanBone::LeftFoot,
                                  HumanBone::RightFoot};
    Object& player = *System().m_Character;
    KeepAtHome(*mate); // whoever lies down makes room for a friend
    PlacedProps& props = *PlacedProps::Instance();
    // Has to be set before SetItemObj, which puts the item where this points: among the things on
    // the ground here, into the right hand with WristR in other tests.
    props.itemParentType = ItemParentType::Props;
    Object& stage = *props.SetItemObj(player, 10076);
    // Reckons with an item that is one metre wide in each direction and has its origin in the
    // middle. Scaled to 4 by 0.3 by 4 metres and raised by half its height, it stands on the
    // ground with its top at 0.3.
    stage.SetLocalScale({2 * kHalf, kTop, 2 * kHalf});
    stage.SetPosition(kPark + Vec3{0, kTop / 2, 0});
    for (const char* pose : {"sit_agura", "f02_sit_03", "dance_kosak", "bed_01"})
        for (const float z : {-kHalf - 0.3f, -kHalf - 0.05f, -kHalf + 0.1f, 0.f}) {
            SCOPED_TRACE(std::string(pose) + " at " + std::to_string(z));
            // Only a place beyond the edge gets the height of the stage: z = -1.9 gives 0.3, while
            // z = -2.05 gives 0.
            const Vec3 place = kPark + Vec3{0, z > -kHalf ? kTop : 0, z};
            Put(place, 0);
            Posing::Of(player).Take(pose);
            Frames(30);
            // The pose may shift the player away from the edge to find room, but not by more than
            // 1.5 metres.
            EXPECT_LT(Distance(player.Position(), place), 1.5f);
            for (const HumanBone part : kLow) {
                const Vec3 at = player.Get<Animator>()->Bone(part)->Position() - kPark;
                // The stage is square, so the larger of the two distances decides. Each bone is
                // then judged by what is beneath it: a foot at z = -2.1 has to be above 0, hips at
                // z = -1.9 above 0.3.
                const bool isOver = std::max(std::abs(at.x), std::abs(at.z)) < kHalf;
                EXPECT_GT(at.y, isOver ? kTop : 0);
            }
            Posing::End(player);
        }
}

TEST_F(PosesTest, BesideWhoLiesOnAHighThingTheBagStandsOnTheGround) {
    Object& player = *System().m_Character;
    const Object& bag = *player.Get<CharacterAI>()->KabanTrm;
    PlacedProps& props = *PlacedProps::Instance();
    props.itemParentType = ItemParentType::Props;
    Object& block = *props.SetItemObj(player, 10076);
    // The block is one metre high and 4 metres long; only its width changes. At 1.6 metres the top
    // ends 0.8 from the middle, so the bag goes down to the ground at 0. At 4 metres there is room
    // for it on top, at height 1. The player lies on top both times.
    for (const auto& [wide, floor] : {std::pair{1.6f, 0}, {4.f, 1}}) {
        block.SetLocalScale({4, 1, wide});
        block.SetPosition(kPark + Vec3{0, 0.5f, 0});
        Put(kPark + Vec3{0, 1, 0}, 0);
        Posing::Of(player).Take("bed_01");
        Frames(30);
        EXPECT_NEAR(player.Position().y, 1, 0.05f);
        EXPECT_NEAR(bag.Position().y, floor, 0.05f) << wide;
        Posing::End(player);
    }
}

// Places on the body are emptied one after another while an umbrella is in the right hand. Only
// emptying that hand may end the umbrella's pose.
TEST_F(PosesTest, WhatIsPutAwayLeavesTheUmbrellaUp) {
    const Object& player = *System().m_Character;
    OpenPoses();
    Click("edit.tab.2");
    Click("edit.at.WristR");
    Click("item1");
    for (const auto& [place, item] :
         {std::pair{"edit.at.Head", "item100"}, {"edit.at.WristL", "item5"}}) {
        Click(place);
        // The button item0 empties the chosen place. The second click finds nothing left to put
        // away, and that must not touch the umbrella's pose either.
        for (const char* each : {item, "item0", "item0"}) Click(each);
        Frames(30);
        EXPECT_TRUE(IsPosing(player) && player.Get<Posing>()->Holds("kasa Umbrella")) << place;
    }
    Click("edit.at.WristR");
    Click("item0");
    EXPECT_FALSE(IsPosing(player));
}

TEST_F(PosesTest, NoUmbrellaSticksOutOfACarAndNoBagHangsOnTheWheel) {
    Object& player = *System().m_Character;
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    const Object& car = *AddProp(game.world.Add("Guests"), "Car/Car_SUV", kElsewhere);
    for (const int number : {1, 11}) { // an umbrella, a briefcase
        SCOPED_TRACE(number);
        const Object& held = *studio.SetItemObj(player, number);
        // Choosing an item also makes its holder pose. End lets go of the pose but leaves the item
        // in the hand, as the check that it is active shows, so the car meets a person who merely
        // carries something.
        Posing::End(player);
        Put(car.ToWorld({1.6f, 0, 0}), -90);
        Frames(2);
        EXPECT_TRUE(held.IsActive());
        Press("Action");
        Frames(40);
        ASSERT_TRUE(CanClick("hint.GetOut"));
        EXPECT_FALSE(held.IsActive());
        // The studio is opened from the driver's seat and shows the item there, although driving
        // hides it. The second press closes the studio again before the player gets out.
        Press("PoseMode");
        EXPECT_TRUE(held.IsActive()) << "there one sees what one chooses";
        Press("PoseMode");
        Press("Action");
        Frames(40);
        EXPECT_TRUE(held.IsActive());
    }
}

TEST_F(PosesTest, NoUmbrellaIsInTheWayOnABikeASwingOrInBed) {
    Object& player = *System().m_Character;
    PlacedProps::Instance()->itemParentType = ItemParentType::WristR;
    const Object& held = *PlacedProps::Instance()->SetItemObj(player, 1);
    Posing::End(player);
    const Object& bike = *game.world.FindFirst<BikeControl>()->object;
    // Beside the bike, 1.1 metres from its middle. The turn is added to the bike's own angle, so
    // the player faces it whichever way it is parked.
    Put(bike.ToWorld({-1.1f, 0, 0}), bike.Angles().y + 90);
    Press("Action");
    Frames(90);
    EXPECT_TRUE(player.Get<RideBike>()->m_Active);
    EXPECT_FALSE(held.IsActive()) << "nor through the handlebar";
    Press("Action");
    Frames(90);
    EXPECT_TRUE(held.IsActive());

    Put({-6.5f, 0, -87.7f}, -90);
    // Ends with the press that makes the player sit. If none of the 300 does, the check below
    // fails and the test does not hang.
    for (int i = 0; i < 300 && !player.Get<Sit>()->m_Active; ++i) Press("Action");
    Frames(60);
    EXPECT_TRUE(player.Get<Sit>()->m_Active);
    EXPECT_FALSE(held.IsActive()) << "nor before the face on a swing";
    // The swing has to be left, with time to get up, before the player is moved on to the bed.
    player.Get<Sit>()->StopAbility(true);
    Frames(60);

    const Object& bed = *AddProp(game.world.Add("Guests"), "Obj/BedSingleA", kPark, 0);
    Put(kPark + Vec3{1.2f, 0, 0}, -90);
    // The bed is given to the ability directly, without the Action button: first the object to
    // sleep in, then the start, which needs it.
    player.Get<Sleep>()->SetSleepObject(bed.GetBelow<SleepObject>());
    player.Get<Sleep>()->StartAbility();
    Frames(150);
    EXPECT_FALSE(held.IsActive()) << "nor through the headboard";
}

TEST_F(PosesTest, AHorseStandsStillUnderWhoeverHoldsAFanOrAnUmbrella) {
    Object& player = *System().m_Character;
    PlacedProps::Instance()->itemParentType = ItemParentType::WristR;
    const Object& horse = AddCharacter(game.world.Add("Guests"), "Animal/Blitz", kElsewhere, 0);
    for (const int number : {1, 3}) {
        SCOPED_TRACE(number);
        // The pose of the round before is not ended by hand. SetItemObj gives the player the next
        // item and its pose after they have been placed beside the horse.
        Put(horse.ToWorld({-1.1f, 0, 0.2f}), horse.Angles().y + 90);
        PlacedProps::Instance()->SetItemObj(player, number);
        Frames(20);
        // The player still poses with the item while mounting, as there is no End before this,
        // unlike in the tests with cars and bikes. The horse then may move less than 0.1 metres in
        // 120 frames.
        Press("Action");
        Frames(30);
        ASSERT_TRUE(player.Get<Ride>()->m_Active);
        const Vec3 before = horse.Position();
        Frames(120);
        EXPECT_LT(Distance(horse.Position(), before), 0.1f);
        // The rider has to be off the horse before the next round places them beside it.
        player.Get<Ride>()->StopAbility(true);
        Frames(30);
    }
}

TEST_F(PosesTest, FriendsHoldTheirsUpOnTheWayAndWhileTheyTalk) {
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    for (const int number : {1, 28}) { // an umbrella, a flag
        const Object& held = *studio.SetItemObj(*mate, number);
        // Waits ten frames for the arm to come to rest and only then begins to measure. What
        // counts is the lowest value of all the frames, so a single dip fails; 0.8 allows a tilt
        // of about 37 degrees.
        const auto staysUp = [&](int frames) {
            float lowest = 1;
            for (Frames(10); frames--; Frames(1)) lowest = std::min(lowest, held.Up().y);
            return lowest > 0.8f;
        };
        EXPECT_TRUE(staysUp(30)) << number;
        Posing::End(*mate);
        // Makes the friend go along with the player. The pose has just been ended, so from here on
        // the item must be held up without it.
        DefendStart(*mate->Get<CharacterAI>(), *System().m_Character, true);
        EXPECT_TRUE(staysUp(30)) << number << " on the way";
        Talker::Of(*mate).Gesture("byebye");
        EXPECT_TRUE(staysUp(60)) << number << " in a talk";
    }
    // The number 0 takes the item away, and the layer of the right arm must then have no state
    // left that would keep the arm raised.
    studio.SetItemObj(*mate, 0);
    Frames(10);
    EXPECT_EQ(mate->Get<Animator>()->State(AnimationLayer::RightArm), "") << "it is free again";
}

TEST_F(PosesTest, TheChosenViewStaysWhileManyThingsArePlaced) {
    Put({62, 0, -60}, 0);
    OpenPoses();
    Click("edit.tab.2");
    Frames(30);
    // Read once, after thirty frames in which the view can settle. Each item is compared with this
    // first value and not with the one before, so small turns that add up are noticed too.
    const float yaw = System().cameras->m_CameraController->Yaw;
    for (const char* item : {"item10001", "item10004", "item10005", "item10002", "item10003",
                             "item10006", "item10007"}) {
        Click(item);
        Frames(10);
        EXPECT_EQ(System().cameras->m_CameraController->Yaw, yaw) << item;
    }
}

TEST_F(PosesTest, WhoeverDrivesIsSeenFromAllSidesAndFriendsAboardJoinIn) {
    Object& player = *System().m_Character;
    CameraController& view = *System().cameras->m_CameraController;
    Object& car = *AddProp(game.world.Add("Guests"), "Car/Car_SUV", kElsewhere);
    Put(car.ToWorld({1.5f, 0, 0}), -90);
    Bring(*mate, {1, 0, -1});
    DefendStart(*mate->Get<CharacterAI>(), player, true);
    Press("Action");
    // The friend needs time to walk to the car and get in. Someone seated is below the car in the
    // tree of objects, which is what the loop waits for, 900 frames at most.
    for (int i = 0; i < 900 && !mate->IsBelow(car); ++i) Frames(1);
    ASSERT_TRUE(mate->IsBelow(car) && player.IsBelow(car));
    OpenPoses();
    for (const float yaw : {0.f, 90.f, 180.f}) {
        view.Yaw = yaw;
        Frames(60);
        // The way from the camera to the player, without its height, has to agree with the yaw
        // that was set. Above 0.9 means within about 26 degrees, so the player may sit a little
        // off the middle of the picture.
        const Vec3 way = Normalize(Level(player.Position() - view.object->Position()));
        EXPECT_GT(Dot(way, Turned({0, yaw, 0}) * Vec3{0, 0, 1}), 0.9f) << yaw;
        EXPECT_GT(Distance(player.Position(), view.object->Position()), 3) << "from within the car";
    }
    Click("pose.next");
    Click("edit.friends.pose");
    Frames(30);
    EXPECT_TRUE(Holds(*mate, PoseMode::Instance()->GetPoseAnimeBase(1)));
    // Taking part in the pose must not lift the friend out of the seat.
    EXPECT_TRUE(mate->IsBelow(car));
    Press("PoseMode");
    EXPECT_FALSE(CanvasCharaEditManager::Instance()->IsOpen());
    EXPECT_FALSE(view.IsEnabled()) << "the road is seen again";
}

TEST_F(PosesTest, NoFlameStaysInTheHandAfterAnotherPose) {
    const Object& player = *System().m_Character;
    // Counts what the pose itself has put into the right hand. One is expected while the magic
    // lasts and none after the next pose.
    const auto flames = [&] {
        return player.GetAllBelow<clips::ItemEquipHandR>(Among::All).size();
    };
    Posing::Of(*System().m_Character).Take("magic_01");
    for (int i = 0; i < 60 && !flames(); ++i) Frames(1);
    EXPECT_EQ(flames(), 1u);
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    // The flame is in the very hand that is chosen here, yet the studio must not take it for an
    // item of its own.
    EXPECT_FALSE(studio.GetItemEquip(&player)) << "nothing to paint or to size";
    Posing::Of(*System().m_Character).Take("peace01");
    Frames(15);
    EXPECT_EQ(flames(), 0u);
}

TEST_F(PosesTest, MagicFliesOffAndHarmsNoFriend) {
    Object& player = *System().m_Character;
    // The same friend as the member of that name, which it hides within this test.
    Object& mate = *System().ChangeCharacter[0];
    Put({82, 0, -60}, 0);
    // Six metres straight ahead of the player, in the path of whatever is thrown.
    mate.Get<CharacterController>()->SetPosition(player.ToWorld({0, 0, 6}));
    // With this on, the health check at the end also covers the setting under which friends can be
    // hurt.
    SettingManager::Instance()->FriendlyFire = true;
    for (const char* spell : {"magic_01", "magic_02"}) {
        SCOPED_TRACE(spell);
        Posing::Of(player).Take(spell);
        float farthest = 0;
        for (int i = 0; i < 120; ++i) {
            Frames(1);
            // Looks in each frame, since a projectile is gone once it has burst. With the friend
            // at 6 metres, the farthest point must lie between 4 and 7: the magic has left the
            // hand but has not flown on through the friend.
            for (const Projectile* ball : game.world.FindAll<Projectile>())
                farthest = std::max(farthest, player.ToLocal(ball->object->Position()).z);
        }
        EXPECT_GT(farthest, 4);
        EXPECT_LT(farthest, 7) << "bursts where it hits";
        EXPECT_EQ(mate.Get<Health>()->m_CurrentHealth, mate.Get<Health>()->m_MaxHealth);
    }
}

TEST_F(PosesTest, AFireBallLeavesAFoeSootyAndPattingOutTheFlames) {
    Object& player = *System().m_Character;
    Put({82, 0, -60}, 0);
    // Six metres ahead and turned by 180 degrees, so the foe faces the player.
    Object& foe =
        AddCharacter(game.world.Add("Guests"), "MobBoy_11", player.ToWorld({0, 0, 6}), 180);
    foe.tag = "Enemy";
    // With its AI switched off, the foe neither walks out of the line nor attacks while the fire
    // ball is on its way.
    foe.Get<CharacterAI>()->SetEnabled(false);
    const auto isSooty = [&] { return foe.GetBelow<SootyFace>() != nullptr; };
    Posing::Of(player).Take("magic_01");
    for (int i = 0; i < 120 && !isSooty(); ++i) Frames(1);
    EXPECT_TRUE(isSooty());
    EXPECT_EQ(foe.GetBelow<Animator>()->State(), "Fire Damage");
    // Another pose is taken first, so that magic_01 is over while the 300 frames pass in which the
    // soot has to vanish.
    Posing::Of(player).Take("peace01");
    Frames(30 * 10);
    EXPECT_FALSE(isSooty());
}

TEST_F(PosesTest, StepsGoRoundAKind) {
    OpenPoses();
    PoseMode& mode = *PoseMode::Instance();
    Click("pose.back");
    // One step back from 0 leads to 240, so the list of all has 241 poses. A step on from 240
    // therefore has to give 0 again.
    EXPECT_EQ(mode.AnimeNum, 240) << "the last of all";
    Frames(5);
    // Goes to a shorter list and back while a high number is chosen. The number from the long list
    // must not be used in the short one.
    Click("Sit"); // whose list is much shorter
    Click("ALL");
    mode.PoseAnimeChoose(240);
    Click("pose.next");
    EXPECT_EQ(mode.AnimeNum, 0);
    // The pose named here is in more than one kind. The search by name is expected to end at kind
    // 5, number 107, and the next step then goes on from there and not from the earlier choice.
    mode.SetPoseAnimeNumFromName("mic");
    EXPECT_EQ(std::pair(mode.CateNum, mode.AnimeNum), std::pair(5, 107))
        << "in the last that has it";
    Click("pose.next");
    EXPECT_EQ(mode.GetPoseAnimeBase(1), "photo_pose_boy_01");
    EXPECT_TRUE(Holds(*System().m_Character, "photo_pose_boy_01"));
    Click("edit.pose.stop");
    Frames(40);
    EXPECT_TRUE(IsFree(*System().m_Character, "photo_pose_boy_01"));
}

TEST_F(PosesTest, FriendsDoAsThePlayerUntilToldOtherwise) {
    OpenPoses();
    Click("edit.freeze");
    Click("Talk");
    // Within the kind Talk, number 27 is banzai, the pose that the checks name. The tests below
    // that choose 27 rely on the same order of the list.
    PoseMode::Instance()->PoseAnimeChoose(27);
    Click("edit.friends.pose");
    Frames(60);
    ASSERT_TRUE(Holds(*mate, "banzai")) << "though time stands still";
    // Looks at the body as well as at the state: a hand above 1.6 metres shows that the arms have
    // really gone up while time was frozen.
    EXPECT_GT(mate->Get<Animator>()->Bone(HumanBone::RightHand)->Position().y, 1.6f);
    EXPECT_TRUE(CanvasCharaEditManager::Instance()->IsFrozen());
    Click("close");
    const Vec3 before = mate->Position();
    Frames(300);
    EXPECT_TRUE(Holds(*mate, "banzai")) << "the studio is closed";
    EXPECT_LT(Distance(before, mate->Position()), 0.3f);

    // Another character is played now and stands some 64 metres away. The button that ends the
    // friends' poses has to reach the friend all the same.
    System().ChangeSelectCharacter(2, true);
    Put(kElsewhere, 0);
    OpenPoses();
    Click("edit.friends.pose.end");
    Frames(60);
    EXPECT_TRUE(IsFree(*mate, "banzai")) << "far away, and told by somebody else";
}

TEST_F(PosesTest, NobodyStaysInSomebodyWhoPoses) {
    Object& player = *System().m_Character;
    OpenPoses();
    Click("Talk");
    PoseMode::Instance()->PoseAnimeChoose(27);
    Click("edit.friends.pose");
    Frames(30);
    // Six rounds: bodies that block or may pass, each with three places where the player stops.
    // 0.3 is just before the friend, 0 is in the same place, and -0.2 is a little beyond.
    for (const bool mayPass : {false, true}) {
        FriendsNearby::Instance()->IgnoreCollision(mayPass);
        for (const float stopsAt : {0.3f, 0.f, -0.2f}) {
            SCOPED_TRACE(std::to_string(mayPass) + " at " + std::to_string(stopsAt));
            // The player starts 1.5 metres before the friend on the z axis with a yaw of 0, so
            // holding the axis forward leads straight to them.
            Put(mate->Position() - Vec3{0, 0, 1.5f}, 0);
            const Vec3 before = mate->Position();
            game.input.SetAxis("Vertical", 1);
            // The frames are limited because the player may never get as far as stopsAt when
            // bodies block each other.
            for (int i = 0; i < 90 && mate->Position().z - player.Position().z > stopsAt; ++i)
                Frames(1);
            // Only where passing is allowed must the friend stay put while being walked through.
            // In the other case nothing is asked of the friend's place here.
            EXPECT_TRUE(!mayPass || Distance(mate->Position(), before) < 0.05f);
            game.input.SetAxis("Vertical", 0);
            // Having stopped inside the friend, the player gets 45 frames to end up at least half
            // a metre away, while the friend goes on posing.
            Frames(45);
            EXPECT_GT(Length(Level(player.Position() - mate->Position())), 0.5f);
            EXPECT_TRUE(Holds(*mate, "banzai"));
        }
    }
}

TEST_F(PosesTest, FriendsStandAsFarApartAsTheirPoseIsWide) {
    constexpr float kRoom = 0.15f; // metres, from a hand to the next hand or face
    const Object& player = *System().m_Character;
    OpenPoses();
    for (const char* pose : {"wing_move", "human_copter", "car_wiper2_boy", "skate_05"})
        for (const float side : {0.65f, -0.65f}) {
            SCOPED_TRACE(std::string(pose) + " at " + std::to_string(side));
            // At 0.65 metres the friend starts too close for these poses, once on either side, so
            // somebody has to make room.
            Bring(*mate, {side, 0, 0});
            PoseMode::Instance()->SetPoseAnimeNumFromName(pose);
            PoseMode::Instance()->PoseAnimeSet(true, *System().m_Character, false);
            FriendsNearby::Instance()->SamePoseBestFriends(true);
            Frames(40);
            float nearest = 9;
            // The arms move, so one look could miss the moment when they come closest. The
            // smallest distance of thirty frames is kept.
            for (int i = 0; i < 30; ++i)
                Frames(1), nearest = std::min(nearest, Between(player, *mate));
            EXPECT_GT(nearest, kRoom);
            EXPECT_LT(Distance(player.Position(), mate->Position()), 2.5f);
            // The friend and the player are released, with ten frames to recover, before the next
            // round brings the friend close again.
            FriendsNearby::Instance()->SamePoseBestFriends(false);
            Posing::End(*System().m_Character);
            Frames(10);
        }
}

TEST_F(PosesTest, WhoeverLiesOnOneSideShowsTheirFaceToWhoIsInFront) {
    Object& player = *System().m_Character;
    Put(kPark, 0);
    for (const char* pose : {"bed_02", "laydown_01"}) {
        Posing::Of(player).Take(pose);
        Frames(30);
        // The player was placed facing +z. A chest whose forward has z above 0.3 is turned towards
        // somebody standing there, and not flat to the sky, to the ground or away.
        EXPECT_GT(player.Get<Animator>()->Bone(HumanBone::Chest)->Forward().z, 0.3f) << pose;
    }
    Posing::End(player);
    // The turn that the pose made must not remain: afterwards the player faces the way they did
    // before.
    EXPECT_NEAR(player.Forward().z, 1, 0.01f);
}

TEST_F(PosesTest, FriendsWhoLieDownHaveRoom) {
    constexpr float kRoom = 0.5f; // metres
    constexpr Vec3 kBeside[] = {{0.8f, 0, 0}, {-1.2f, 0, 0.3f}, {0.5f, 0, 0.8f}, {1.5f, 0, 1}};
    const Object& player = *System().m_Character;
    for (const Vec3 at : kBeside) {
        Put(kPark, 0);
        Bring(*mate, at);
        OpenPoses();
        Click("Sleep");
        for (const char* pose : {"pose0", "pose7"}) {
            SCOPED_TRACE(std::string(pose) + " from " + std::to_string(at.x));
            // The player lies down first and the friend follows with the next click, so the friend
            // has to find room beside somebody already lying there.
            Click(pose);
            Click("edit.friends.pose");
            Frames(40);
            EXPECT_TRUE(mate->Get<CharacterStatus>()->PoseMode);
            EXPECT_GT(Between(player, *mate), kRoom);
        }
        // The friends stop, then the player, and the studio is closed last: its buttons are needed
        // until then, and OpenPoses expects it closed at the start of the next round.
        Click("edit.friends.pose.end");
        Click("edit.pose.stop");
        Click("close");
    }
}

TEST_F(PosesTest, WhereThereIsNoRoomNobodyLiesDown) {
    constexpr Vec3 kBeside[] = {{0.7f, 0, 0}, {-0.7f, 0, 0.2f}, {0, 0, -0.8f}, {0.6f, 0, -0.9f}};
    const Bounds hall = TownMap::Instance()->BoundsOf("home_a_hall");
    for (const char* pose : {"bed_01", "bed_04", "f02_liedown_02"}) {
        SCOPED_TRACE(pose);
        // The middle of the hall, a tenth of a metre above its floor.
        Put({hall.Center().x, hall.lo.y + 0.1f, hall.Center().z}, 0);
        std::vector<Object*> all{&*System().m_Character};
        for (const Ref<Object>& one : System().ChangeCharacter)
            if (one != all[0]) Bring(*one, kBeside[all.size() - 1]), all.push_back(one.Get());
        Frames(10);
        // Everybody is told before a frame passes, so all of them want the same room at once.
        for (Object* who : all) Posing::Of(*who).Take(pose);
        Frames(50);
        const auto lying = std::ranges::count_if(all, [](Object* who) { return IsPosing(*who); });
        // At least two must find room, and at least one must go without, which shows in that
        // person not posing. Among those who do lie there, each pair has to be more than 0.2
        // metres apart.
        EXPECT_GT(lying, 1);
        EXPECT_LT(lying, std::ssize(all));
        for (const Object* one : all)
            for (const Object* other : all)
                EXPECT_TRUE(one == other || !IsPosing(*one) || !IsPosing(*other) ||
                            Between(*one, *other) > 0.2f);
        for (Object* who : all) Posing::End(*who);
    }
}

TEST_F(PosesTest, WhoeverGoesDownToTheGroundTakesNobodyAlong) {
    constexpr float kRoom = 0.4f; // metres
    Object& player = *System().m_Character;
    auto& carry = *player.Get<Carry>();
    // The same pose is tried with a friend in the arms and hand in hand, as the two are ended by
    // different classes.
    for (const auto& [pose, isCarried] : {std::pair{"crabwalk", true},
                                          {"insect_move_01", true},
                                          {"insect_move_01", false},
                                          {"stand_dog", false},
                                          {"bed_02", true},
                                          {"bed_02", false},
                                          {"laydown_01", true},
                                          {"dogeza", false}}) {
        SCOPED_TRACE(std::string(pose) + (isCarried ? " carrying" : " hand in hand"));
        Put(kPark, 0);
        Bring(*mate, {0.6f, 0, 0.4f});
        Frames(10);
        if (isCarried) {
            // Whom to carry and how is set before the ability starts.
            carry.m_CarryObject = mate;
            carry.AnimeNum = Carry::kInArms;
            carry.StartAbility();
        } else {
            HoldHandsIKManager::Instance()->SetHoldHands(player, *mate);
        }
        Frames(40);
        // Only one of the two ways is used in a round, so either is enough here. After the pose
        // has been taken, both have to be over.
        ASSERT_TRUE(carry.m_Active || HoldHandsIKManager::Instance()->IsHolding());
        Posing::Of(player).Take(pose);
        Frames(60);
        EXPECT_FALSE(carry.m_Active || HoldHandsIKManager::Instance()->IsHolding());
        // Being let go is not enough: the friend must also end up clear of the player, who is now
        // on the ground.
        EXPECT_GT(Between(player, *mate), kRoom);
        Posing::End(player);
        Frames(30);
    }
}

TEST_F(PosesTest, NobodyComesCloseToWhoIsOnAllFours) {
    constexpr float kRoom = 0.45f; // metres between the bodies
    const Object& player = *System().m_Character;
    for (const char* pose : {"loser_pose_boy", "insect_move_01", "stand_dog", "sphinx_walk"})
        for (const float yaw : {0.f, 90.f, 180.f, -90.f}) {
            SCOPED_TRACE(std::string(pose) + " from " + std::to_string(yaw));
            Put(kPark, 0);
            Bring(*mate, {0, 0, 2.5f});
            // Turned before the pose is taken, so the player, who always comes from the same side,
            // meets the friend's body head first, feet first and from both flanks.
            mate->Get<CharacterController>()->SetRotation(Turned({0, yaw, 0}));
            Posing::Of(*mate).Take(pose);
            Frames(20);
            game.input.SetAxis("Vertical", 1);
            float nearest = 9;
            for (int i = 0; i < 90; ++i)
                Frames(1), nearest = std::min(nearest, Between(player, *mate));
            game.input.SetAxis("Vertical", 0);
            Frames(40);
            // Two limits: once the player has stopped, the full 0.45 metres must be there. On the
            // way they may come closer for a moment, but not closer than half of it, 0.225.
            EXPECT_GT(Between(player, *mate), kRoom);
            EXPECT_GT(nearest, kRoom / 2);
            Posing::End(*mate);
            Frames(20);
        }
}

TEST_F(PosesTest, WhoeverTakesHandsStandsUpForIt) {
    Object& player = *System().m_Character;
    // Each of the two poses once, so it makes no difference whether the player or the friend has
    // to get up. A head above 1.2 metres shows that they really stand.
    for (Object* who : {&player, mate.Get()}) {
        Posing::Of(*who).Take("loser_pose_boy");
        Frames(30);
        HoldHandsIKManager::Instance()->SetHoldHands(player, *mate);
        Frames(60);
        EXPECT_TRUE(HoldHandsIKManager::Instance()->IsHolding());
        EXPECT_TRUE(IsFree(*who, "loser_pose_boy"));
        EXPECT_GT(who->Get<Animator>()->Bone(HumanBone::Head)->Position().y, 1.2f);
        // The hands have to be free again, since the second round joins them anew.
        HoldHandsIKManager::Instance()->EndHoldHands();
    }
}

TEST_F(PosesTest, AFriendWhoIsAskedAlongPosesNoLonger) {
    OpenPoses();
    Click("Talk");
    PoseMode::Instance()->PoseAnimeChoose(27);
    Click("edit.friends.pose");
    Frames(60);
    ASSERT_TRUE(Holds(*mate, "banzai"));
    Click("close");
    TalkManager::Instance()->Show(*mate->Get<CharacterStatus>());
    // A few frames pass between opening the talk and clicking, so that its buttons are there. The
    // talks in the next test do the same.
    Frames(5);
    Click("talk.Comeon");
    Frames(150);
    EXPECT_TRUE(IsFree(*mate, "banzai"));
    // Once free, the friend must also come along: from 8 metres away to less than 3 within 300
    // frames.
    Put(kPark + Vec3{0, 0, 8}, 0);
    Frames(300);
    EXPECT_LT(Distance(mate->Position(), System().m_Character->Position()), 3);
}

TEST_F(PosesTest, WhoeverWasToldToStandStillComesWhenAskedAndGoesOnOnceTheyHaveBeenPlayed) {
    const FriendsNearby& friends = *FriendsNearby::Instance();
    // Kept because m_CharaNum changes as soon as somebody else is played, and the test has to find
    // its way back.
    const int own = System().m_CharaNum;
    const auto say = [&](const char* what) {
        TalkManager::Instance()->Show(*mate->Get<CharacterStatus>());
        Frames(5);
        Click(what);
    };
    // Each entry ends the standing still in its own way. Whatever the way, the friend then has to
    // follow the player, so those that leave the friend with something else to do ask them along
    // again.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"asked", [&] { say("talk.Comeon"); }},
        {"said goodbye to",
         [&] {
             // A goodbye ends the standing still, but it also sends the friend home. Without the
             // new start below, the friend would not follow and the last check of the round could
             // not hold.
             say("talk.ByeBye");
             Frames(5);
             EXPECT_FALSE(friends.AreStill()) << "and goes home";
             DefendStart(*mate->Get<CharacterAI>(), *System().m_Character, true);
         }},
        {"by the studio", [&] { FriendsNearby::Instance()->PosemodeFollowMe(true); }},
        {"played", [&] {
             // Plays the friend for five frames and then the first character again. The friend is
             // asked along afterwards, since this round too ends with following.
             System().ChangeSelectCharacter(0, true);
             Frames(5);
             System().ChangeSelectCharacter(own, true);
             DefendStart(*mate->Get<CharacterAI>(), *System().m_Character, true);
         }}};
    for (const auto& [what, goesOn] : ways) {
        SCOPED_TRACE(what);
        Put(kPark, 0);
        Bring(*mate, {0, 0, 1.2f});
        // The friend follows before being told to stand still. Otherwise staying behind would
        // prove nothing.
        DefendStart(*mate->Get<CharacterAI>(), *System().m_Character, true);
        OpenPoses();
        Click("edit.friends.ai");
        Click("close");
        EXPECT_TRUE(friends.AreStill());
        const Vec3 before = mate->Position();
        // The friend stands at z + 1.2 and the player goes to z - 6, which makes 7.2 metres
        // between them. A friend who still followed would have left the spot within the 150
        // frames.
        Put(kPark + Vec3{0, 0, -6}, 0);
        Frames(150);
        EXPECT_LT(Distance(mate->Position(), before), 0.3f);
        // Back to 1.2 metres from the friend, close enough to talk, before the way of this round
        // is tried.
        Put(before + Vec3{0, 0, -1.2f}, 0);
        goesOn();
        Frames(30);
        EXPECT_FALSE(friends.AreStill());
        // Twelve metres from the middle of the park and well away from the friend, who has to come
        // within 3 metres this time.
        Put(kPark + Vec3{0, 0, 12}, 0);
        Frames(300);
        EXPECT_LT(Distance(mate->Position(), System().m_Character->Position()), 3);
    }
}

TEST_F(PosesTest, WhoeverHasStoppedPosingWalksAtTheUsualPace) {
    Object& player = *System().m_Character;
    for (const bool isFaster : {false, true}) {
        SCOPED_TRACE(isFaster);
        OpenPoses();
        Click("Sit");
        // Fifty steps are more than it takes to reach either end of the range, so the checks also
        // show its limits: 0 at the slow end and 5 at the fast one.
        for (int i = 0; i < 50; ++i) PoseMode::Instance()->PoseAnimeSpeedSet(isFaster);
        EXPECT_EQ(player.Get<Animator>()->Speed, isFaster ? 5 : 0);
        Click("edit.pose.stop");
        Click("close");
        Frames(30);
        EXPECT_EQ(player.Get<Animator>()->Speed, 1);
        const Object& hips = *player.Get<Animator>()->Bone(HumanBone::Hips);
        // A speed of 1 alone could belong to someone still sitting. Hips more than 0.7 metres
        // above the feet show that the player stands.
        EXPECT_GT(hips.Position().y - player.Position().y, 0.7f) << "is on her feet";
    }
}

TEST_F(PosesTest, APaceOfTheStudioStaysBehindWithWhoeverIsLeftThere) {
    CharacterStatus& partner = *mate->Get<CharacterStatus>();
    Object& player = *System().m_Character;
    // Opens the studio for the player or, with false, for the partner set in GiveChara, and closes
    // it again. Ten steps down are enough to bring the speed to 0.
    const auto slowDown = [](bool isPlayer) {
        CanvasCharaEditManager::Instance()->Show(isPlayer);
        for (int i = 0; i < 10; ++i) PoseMode::Instance()->PoseAnimeSpeedSet(false);
        CanvasCharaEditManager::Instance()->Hide();
    };
    System().m_CharacterStatus->GiveChara = *mate;
    slowDown(false);
    Frames(5);
    // The partner gets the usual speed back as soon as the studio closes, while the player, slowed
    // in the same way, keeps the chosen 0.
    EXPECT_EQ(partner.m_Animator->Speed, 1) << "slides off";
    slowDown(true);
    Frames(5);
    EXPECT_EQ(player.Get<Animator>()->Speed, 0) << "as the player wants it";
    // Getting up takes an animation that moves, and the player's speed is 0 at this point. Falling
    // must therefore not leave them on the ground for good.
    player.Get<RagdollGenerater>()->RagdollON(1);
    Frames(200);
    const Object& hips = *player.Get<Animator>()->Bone(HumanBone::Hips);
    EXPECT_GT(hips.Position().y - player.Position().y, 0.7f) << "gets up nevertheless";
    // Nobody plays this character any longer, so the slow pace must not stay with them.
    System().ChangeSelectCharacter(0, true);
    Frames(5);
    EXPECT_EQ(player.Get<Animator>()->Speed, 1);
}

TEST_F(PosesTest, WhoeverIsPlayedLooksWhereThePlayerDoes) {
    const auto looks = [&] { return mate->Get<LookAtIK>()->IsEnabled(); };
    // Both ways of directing the friends' eyes go through the same steps, chosen by a pointer to
    // the method.
    for (void (FriendsNearby::*look)(bool) :
         {&FriendsNearby::SetLookAt, &FriendsNearby::SetLookAtCamera}) {
        Bring(*mate, {1.5f, 0, 1});
        (FriendsNearby::Instance()->*look)(true);
        Frames(5);
        EXPECT_TRUE(looks());
        const int own = System().m_CharaNum;
        // The friend who was told where to look is now the one played, and the order must no
        // longer hold for them.
        System().ChangeSelectCharacter(0, true);
        Frames(5);
        EXPECT_FALSE(looks());
        (FriendsNearby::Instance()->*look)(false);
        // The order is taken back first, while the friend is still played, so the next round
        // begins without it.
        System().ChangeSelectCharacter(own, true);
    }
}

TEST_F(PosesTest, WhoeverGoesAlongPosesOnWithoutThePlayerButIsNotLeftBehind) {
    Object& player = *System().m_Character;
    DefendStart(*mate->Get<CharacterAI>(), player, true);
    OpenPoses();
    // The round without travel has to come first: it leaves the studio open, which the second
    // round needs for its clicks before it closes it.
    for (const bool travels : {false, true}) {
        SCOPED_TRACE(travels);
        Click("Talk");
        PoseMode::Instance()->PoseAnimeChoose(27);
        Click("edit.friends.pose");
        Frames(30);
        ASSERT_TRUE(Holds(*mate, "banzai"));
        if (travels) {
            Click("close");
            Put(kElsewhere, 0);
            // Measured right after the jump, with the friend still in the park. At least half of
            // the distance has to be gone after 300 frames.
            const float before = Distance(mate->Position(), player.Position());
            Frames(300);
            EXPECT_LT(Distance(mate->Position(), player.Position()), before / 2);
        } else {
            // Ends only the player's own pose. The friend, who took it from them, has to hold it
            // further.
            Click("edit.pose.stop");
            Frames(30);
        }
        // One check for both rounds: the friend is free after the journey and still posing without
        // it.
        EXPECT_EQ(IsFree(*mate, "banzai"), travels);
    }
}

TEST_F(PosesTest, OnASeatTheLegsStayWhereTheyAreUntilOneGetsUp) {
    Object& player = *System().m_Character;
    // Taken from the player's own position, so it does not matter how high the seat or the ground
    // is.
    const auto height = [&](HumanBone bone) {
        return player.Get<Animator>()->Bone(bone)->Position().y - player.Position().y;
    };
    // Has to be measured before sitting down, as it is what the hips are compared with at the very
    // end.
    const float upright = height(HumanBone::Hips);
    Sit& sit = *player.Get<Sit>();
    const auto seats = game.world.FindAll<SitObject>();
    sit.SetSitObject(*std::ranges::min_element(seats, {}, [&](const SitObject* seat) {
        return Distance(seat->object->Position(), kPark);
    }));
    sit.StartAbility();
    Frames(90);
    const float hips = height(HumanBone::Hips), hand = height(HumanBone::RightHand);
    OpenPoses();
    Click("pose0");
    Frames(30);
    // The hips may move by 2 centimetres at most, while the hand has to rise by 0.3 metres: the
    // pose is for the upper body as long as the player sits.
    EXPECT_NEAR(height(HumanBone::Hips), hips, 0.02f);
    EXPECT_GT(height(HumanBone::RightHand), hand + 0.3f);
    // Moving sideways makes the player get up. The pose is not dropped with the seat but then
    // takes the whole body.
    game.input.SetAxis("Horizontal", 1);
    Frames(60);
    game.input.SetAxis("Horizontal", 0);
    Frames(30);
    EXPECT_FALSE(sit.m_Active);
    EXPECT_TRUE(Holds(player, "photo_pose_boy_01"));
    EXPECT_NEAR(height(HumanBone::Hips), upright, 0.05f);
}

TEST_F(PosesTest, OnABenchNobodyLaysAHandOnTheirNeighbour) {
    constexpr float kPlace = 0.5f, kTouch = 0.2f; // metres
    Object &player = *System().m_Character, &other = *System().ChangeCharacter[2];
    auto seats = game.world.FindAll<SitObject>();
    // Seats that have a keeper or are taken are left out, so two people can really sit down on
    // those that remain.
    std::erase_if(seats, [](const SitObject* seat) { return seat->Keeper || seat->isSitting(); });
    // Finds the seat half a metre along +x in the frame of this one, facing nearly the same way.
    // An offset of (0.5, 0, 0) fits; (-0.5, 0, 0) does not, so of two neighbours only one has the
    // other beside it. The result is the end of the list if there is none.
    const auto beside = [&](const SitObject* seat) {
        return std::ranges::find_if(seats, [&](const SitObject* next) {
            const Vec3 way = seat->object->ToLocal(next->object->Position());
            return std::abs(way.x - kPlace) < 0.02f && Length(way) < kPlace + 0.02f &&
                   Dot(seat->object->Forward(), next->object->Forward()) > 0.9f;
        });
    };
    const auto seat =
        std::ranges::find_if(seats, [&](auto* each) { return beside(each) != seats.end(); });
    Put((*seat)->object->ToWorld({0, 0, 0.8f}), 0);
    Bring(other, {0.8f, 0, 0});
    for (const auto& [who, place] : {std::pair{&player, *seat}, {&other, *beside(*seat)}}) {
        who->Get<Sit>()->SetSitObject(place);
        who->Get<Sit>()->StartAbility(true);
    }
    Frames(90);
    ASSERT_TRUE(player.Get<Sit>()->isSat && other.Get<Sit>()->isSat);
    // The second value tells whether the pose leaves the neighbour alone. Those marked false have
    // to be given up by both, those marked true are held by both.
    for (const auto& [pose, fits] : {std::pair{"wing_move", false},
                                     {"skate_05", false},
                                     {"training08", false},
                                     {"talk_cryhand", true},
                                     {"arm_cross_boy", true}}) {
        SCOPED_TRACE(pose);
        for (Object* who : {&player, &other}) Posing::Of(*who).Take(pose);
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            // Checked in each frame and not only at the end, because a pose that is given up could
            // still have touched the neighbour on the way.
            ASSERT_GT(Between(player, other), kTouch);
        }
        EXPECT_EQ(IsPosing(player), fits);
        EXPECT_EQ(IsPosing(other), fits);
    }
}

TEST_F(PosesTest, AnimalStandsUpForAPose) {
    Object& dog = AddCharacter(game.world.Add("Kennel"), "Dog", kPark + Vec3{-1.5f, 0, 1});
    Frames(5);
    // The dog already stands here. Bring is called for the liking it sets, which makes the dog one
    // of the friends who join in.
    Bring(dog, {-1.5f, 0, 1});
    OpenPoses();
    Click("pose3");
    Click("edit.friends.pose");
    Frames(30);
    EXPECT_TRUE(IsHumanoid(dog));
    Click("edit.friends.pose.end");
    Frames(30);
    EXPECT_FALSE(IsHumanoid(dog));

    // The dog is now the partner, and showing the studio for the partner has to make it stand up
    // even before a pose is chosen.
    System().m_CharacterStatus->GiveChara = dog;
    CanvasCharaEditManager::Instance()->Show(false);
    Frames(30);
    EXPECT_TRUE(IsHumanoid(dog)) << "to be posed";
    Click("close");
    Frames(2);
    EXPECT_FALSE(IsHumanoid(dog));
}

TEST_F(PosesTest, WithAPartnerFriendsGetThePlayersFaceAndThePartnersMarks) {
    CharacterStatus &player = *System().m_CharacterStatus, &partner = *mate->Get<CharacterStatus>();
    const HeldExpression& smile = ExpressionsOf(FacePart::Eyes)[0];
    const FaceEffect& sweat = FaceEffects()[0];
    // The partner has to be set before the studio is shown with false, which opens it for that
    // partner.
    player.GiveChara = mate;
    CanvasCharaEditManager::Instance()->Show(false);
    Frames(60);
    const Vec3 lens = System().cameras->m_CameraController->object->Position();
    // The camera has to be on the side the friend looks to, within about 45 degrees, so that the
    // face can be seen.
    EXPECT_GT(Dot(Normalize(Level(lens - mate->Position())), mate->Forward()), 0.7f);
    Click("edit.tab.1");
    // The eyes are changed on the player and the drops on the partner. After the click the friend
    // has to have both: the face has been copied from the player, and the marks have not been
    // overwritten with the player's, who has none.
    Express(player, smile);
    SetFaceEffect(partner, sweat, true);
    Click("edit.friends.face");
    EXPECT_TRUE(smile.IsOn(partner));
    EXPECT_TRUE(sweat.isOn(partner));
}

TEST_F(PosesTest, ChosenEyesShowInPlaceOfThoseOfThePose) {
    Object& player = *System().m_Character;
    const Face& face = *player.Get<Face>();
    const auto shown = [&](art::FaceShape shape) {
        // OwnShapes gives the place where the face's own shapes begin in the list of weights, and
        // the number of the shape counts from there. The tests below find their weights in the
        // same way.
        return face.Skin->Shapes()[FaceShaper::OwnShapes(FaceShaper::Part::Face) + size_t(shape)];
    };
    OpenPoses();
    PoseMode::Instance()->PoseAnimeChoose(2); // laughs with closed eyes
    Frames(40);
    // Half of the full weight of 100 is enough for the pose, whose own motion may vary it. Chosen
    // eyes are compared exactly: the pose's shape at 0 and the chosen one at 100.
    EXPECT_GT(shown(art::EyeSmile), 50);
    const auto& eyes = ExpressionsOf(FacePart::Eyes);
    Express(*System().m_CharacterStatus,
            *std::ranges::find(eyes, std::string_view("edit.SetAngerEyes"), &HeldExpression::name));
    Frames(20);
    EXPECT_EQ(shown(art::EyeSmile), 0);
    EXPECT_EQ(shown(art::Eyeanger), 100);
    // Gives the eyes back to the pose, which has been going on underneath, so its smile has to
    // return without the pose being chosen again.
    ResetFacial(*System().m_CharacterStatus);
    Frames(20);
    EXPECT_GT(shown(art::EyeSmile), 50);
}

TEST_F(PosesTest, AShoutEndsWithTheNextMouthThatIsChosen) {
    CharacterStatus& who = *System().m_CharacterStatus;
    const auto& mouths = ExpressionsOf(FacePart::Mouth);
    const auto named = [&](std::string_view name) -> const HeldExpression& {
        return *std::ranges::find(mouths, name, &HeldExpression::name);
    };
    OpenPoses();
    Click("edit.freeze");
    // Three different mouths may follow, from closed to wide open. None of them may leave the big
    // shape on beneath its own.
    for (const char* next : {"edit.SetMouthClose", "edit.SetMouthOpen", "edit.SetMouthOpen100"}) {
        SCOPED_TRACE(next);
        const auto shout = [&] {
            return who.object->Get<Face>()
                ->Skin->Shapes()[FaceShaper::OwnShapes(FaceShaper::Part::Face) + art::MouthOpenBig];
        };
        Express(who, named("edit.SetMouthOpenBig"));
        Frames(20);
        // Without this the check after the next mouth would also pass if the shout had never been
        // shown.
        ASSERT_EQ(shout(), 100);
        Express(who, named(next));
        Frames(20);
        EXPECT_EQ(shout(), 0);
    }
}

TEST_F(PosesTest, FacesAndLooksChangeWhileTimeStandsStill) {
    const auto shown = [&] {
        return mate->Get<Face>()
            ->Skin->Shapes()[FaceShaper::OwnShapes(FaceShaper::Part::Face) + art::EyeSmile];
    };
    // The angle between where the face points and where the player's eyes are, in degrees: 0 when
    // the friend looks straight at them.
    const auto aside = [&] {
        const Object& face = *mate->Below("face");
        const Vec3 eyes = System().m_CharacterStatus->Headtrm->Position();
        return AngleBetween(Facing(eyes - face.Position()), Facing(face.Forward()));
    };
    const Vec3 way = System().m_Character->Position() - mate->Position();
    // Turned 60 degrees away from the player, so that there is something to correct. Before the
    // order the angle must be above 40, afterwards below 25.
    mate->Get<CharacterController>()->SetRotation(Turned({0, 60, 0}) * Facing(Level(way)));
    OpenPoses();
    Click("edit.freeze");
    Frames(60);
    ASSERT_EQ(game.time.Scale, 0);
    Express(*mate->Get<CharacterStatus>(), ExpressionsOf(FacePart::Eyes)[0]);
    Frames(10);
    EXPECT_EQ(shown(), 100);
    EXPECT_GT(aside(), 40);
    FriendsNearby::Instance()->SetLookAt(true);
    Frames(60);
    // Time must still stand still, as otherwise the head could have turned simply because the game
    // ran on.
    EXPECT_EQ(game.time.Scale, 0);
    EXPECT_LT(aside(), 25);
}

TEST_F(PosesTest, WhatIsSaidUpsideDownHidesNoBelly) {
    const Object& player = *System().m_Character;
    // Heights are compared on the screen and not in the world, since the bubble is drawn there and
    // its tip has no place in the park.
    const auto height = [&](HumanBone bone) {
        return System()
            .cameras->m_CameraController->object->Get<Camera>()
            ->ScreenPoint(player.Get<Animator>()->Bone(bone)->Position())
            .y;
    };
    System().bubbles->ChatNewText(System().m_Character.Get(), "Whee!");
    for (const char* pose : {"stand_04", "hand_walk"}) {
        SCOPED_TRACE(pose);
        Posing::Of(*System().m_Character).Take(pose);
        Frames(30);
        const auto& bubbles = System().bubbles->chatUI;
        const auto own = std::ranges::find(bubbles, System().m_Character, &ChatHP_UI::m_Character);
        ASSERT_NE(own, bubbles.end());
        // The tip has to lie on the same side of head, hips and foot. With head and foot at
        // opposite ends of the body, it then cannot be in front of the middle.
        EXPECT_LT(own->Tip()->y, height(HumanBone::Head));
        EXPECT_LT(own->Tip()->y, height(HumanBone::Hips));
        EXPECT_LT(own->Tip()->y, height(HumanBone::LeftFoot));
    }
}

TEST_F(PosesTest, AllFriendsGoOnSayingTheLineForThePicture) {
    const std::string line = "Cheese!";
    SettingManager::Instance()->CharaEditChatStr = line;
    // The subtraction gives x = -1, 0 and 1, in a row two metres ahead. With the friend brought by
    // the constructor this makes four, the number of bubbles expected at the end.
    for (const size_t i : {2, 3, 4}) Bring(*System().ChangeCharacter[i], {i - 3.f, 0, 2});
    OpenPoses();
    Click("edit.friends.words");
    Frames(30 * 6);
    EXPECT_EQ(std::ranges::count_if(System().bubbles->chatUI,
                                    [&](const ChatHP_UI& bubble) {
                                        // Bubbles that are free do not count, whatever text they
                                        // hold.
                                        return !bubble.IsFree() && bubble.ChatText == line;
                                    }),
              4);
}

TEST_F(PosesTest, FacesAreHeldAndGivenBack) {
    CharacterStatus &model = *System().m_CharacterStatus, &copy = *mate->Get<CharacterStatus>();
    OpenPoses();
    for (const auto part : {FacePart::Eyes, FacePart::Brows, FacePart::Mouth})
        for (const HeldExpression& each : ExpressionsOf(part)) {
            // An entry that resets its part of the face leaves nothing to hold, so IsOn could not
            // be asked about it afterwards.
            if (each.isReset) continue;
            SCOPED_TRACE(each.name);
            Express(model, each);
            for (const FaceEffect& effect : FaceEffects()) SetFaceEffect(model, effect, true);
            Bring(*mate, {1.5f, 0, 1}); // he has a day of his own
            Frames(5);
            Click("edit.friends.face");
            Frames(10);
            for (const CharacterStatus* who : {&model, &copy}) {
                EXPECT_TRUE(each.IsOn(*who));
                EXPECT_TRUE(FaceEffects()[0].isOn(*who));
            }
            // The two are given back in different ways: the friend by the button, the player by
            // ResetFacial. Both have to lose the expression and also the flags for face and
            // effects.
            Click("edit.friends.face.end");
            ResetFacial(model);
            Frames(2);
            for (const CharacterStatus* who : {&model, &copy}) {
                EXPECT_FALSE(each.IsOn(*who));
                EXPECT_FALSE(who->PoseModeFace || who->PoseModeFaceEffect);
                // Each shape has to return to the weight it started with. A start below 0 counts
                // as 0: with -1 the weight must be 0, with 20 it must be 20.
                for (const auto key : {ShapeKey::EyeClose, ShapeKey::EyeSmile, ShapeKey::MouthOpen,
                                       ShapeKey::MouthAfraid, ShapeKey::EyeBrowAnger})
                    EXPECT_EQ(who->ShapeWeight(key), std::max(who->Shapes[size_t(key)].start, 0.f));
            }
        }
}

TEST_F(PosesTest, WhoeverIsPosedStaysSoWhileAnotherIsPlayedUntilTheNight) {
    constexpr const char* kPose = "photo_pose_boy_06";
    Object& posed = *System().m_Character;
    const int its = System().m_CharaNum;
    // Begins in the afternoon, well before night, so nothing but the change of the played
    // character could end the pose in the first part.
    System().clock->JumpBy(*game.clock.Until("Mon 16:30"));
    Put(kPark, 0);
    Posing::Of(posed).Take(kPose);
    const Vec3 place = posed.Position();
    System().ChangeSelectCharacter(0, true);
    Live(10);
    EXPECT_TRUE(Holds(posed, kPose));
    EXPECT_LT(Distance(posed.Position(), place), 0.5f);
    System().ChangeSelectCharacter(its, true);
    Live(1);
    EXPECT_TRUE(Holds(posed, kPose)) << "played again";
    for (const char* evening : {"Mon 22:00", "Wed 00:30"}) {
        SCOPED_TRACE(evening);
        // The posed character is played again before the clock is moved and the pose taken
        // afterwards, so the jump to the evening cannot have ended it.
        System().ChangeSelectCharacter(its, true);
        System().clock->JumpBy(*game.clock.Until(evening));
        Posing::Of(posed).Take(kPose);
        System().ChangeSelectCharacter(0, true);
        Live(5);
        EXPECT_TRUE(Holds(posed, kPose));
        // The morning after that evening, chosen by the first letter of the day. Monday 22:00 is
        // followed by Tuesday 10:00; Wednesday 00:30 is already past midnight, so its morning is
        // on the same day. Either way the night lies between, and the pose must be gone.
        System().clock->JumpBy(*game.clock.Until(evening[0] == 'M' ? "Tue 10:00" : "Wed 10:00"));
        Live(5);
        EXPECT_FALSE(Holds(posed, kPose));
    }
}

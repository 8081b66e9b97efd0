// The player gets into the town's cars with friends, drives, and gets out again.
#include "TownLife.h"
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/models/RoundTrees.h"
#include "kit/vehicles/VehicleController.h"
#include "motion/Swinging.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "vehicles/fleet/CarColorChange.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/fleet/CarRepairTrigger.h"
#include "world/effects/HeadMarks.h"

#include <random>

namespace {

// Takes the player through the town's vehicles: boarding, driving, carrying friends or a patient,
// crashing, repairing, painting and getting out again. A test typically places a vehicle, boards
// it with GetIn or the Action button, lets frames pass with GiveGas or Frames, and then reads
// positions and states back from the world. The frame counts are part of the tests, since seats,
// physics and menus get just that long to settle before a check. The fixture adds helpers that
// bring friends along and that tell what is wrong with where somebody stands after a ride.
class VehiclesTest : public TownLifeTest {
protected:
    // Gives the tests the same morning to start from; the spotlight test jumps on to the evening
    // by itself.
    VehiclesTest() { game.JumpTo("Mon 10:00"); }

    // Sets the mate down one metre from the player along the world's z axis, whichever way the
    // player faces, and has them follow through DefendStart. The number is an index into
    // ChangeCharacter and is not checked here.
    Object& BringFriend(int number) {
        Object& mate = *System().ChangeCharacter[size_t(number)];
        mate.Get<CharacterController>()->SetPosition(Player().Position() + Vec3{0, 0, 1});
        DefendStart(*mate.Get<CharacterAI>(), Player(), true);
        return mate;
    }
    // Returns both friends whether or not they found a seat, so callers must check who is aboard;
    // the test with the sports car relies on one being left out.
    std::vector<Ref<Object>> GetInWithFriends(Object& car) {
        Put(car.ToWorld({1.6f, 0, 0}), 0);
        const std::vector<Ref<Object>> friends = {BringFriend(0), BringFriend(2)};
        Frames(10);
        Press("Action");
        Frames(60);
        return friends;
    }
    // On the ground, and in nothing.
    std::string FaultOf(const Object& who) {
        const Vec3 at = who.Position();
        const Query solid{.mask = Layer::kGround, .ignore = &who};
        // The box is centred a metre above the feet and ends above the ground, so the floor
        // somebody stands on does not count as an obstacle.
        for (const Collider* wall :
             game.physics.OverlapBox(at + Vec3{0, 1, 0}, {0.2f, 0.6f, 0.2f}, {}, solid))
            return "stands in " + wall->object->name;
        const bool stands = who.Get<CharacterController>()->m_Grounded; // on an edge, too
        // The ray starts a metre above the feet and is 4 m long, so ground as far as 3 m below
        // them still counts.
        if (!stands && !game.physics.Raycast(at + Vec3{0, 1, 0}, {0, -1, 0}, 4, solid))
            return "has no ground";
        // Having a parent is no fault in itself; it must also have a CarHealth above it. An empty
        // text means that nothing is wrong.
        return who.Parent() && who.GetAbove<CarHealth>() ? "is still aboard" : "";
    }
};

// Somebody who has never driven holds the pedal down.
TEST_F(VehiclesTest, WithItsNoseAtAWallItTurnsAway) {
    const Vec3 yard{100, 0.1f, 80};
    Object& wall = game.world.Add("Wall", yard + Vec3{0, 2, 4.5f});
    Object& car = Car("CompactCar (White");
    PutVehicle(car, yard, 0);
    GetIn(car);
    // The wall becomes solid only after the player has got in, so it cannot disturb the boarding.
    // Its near face is at z 84.5 - 0.5 = 84, four metres ahead of the car's origin.
    wall.Add<BoxCollider>([](BoxCollider& box) { box.Size = {30, 5, 1}; });
    GiveGas(60);
    const Vec3 nose = car.Position();
    // Now with full steering: the car must get more than 2 m away from where it was stuck, and the
    // check on z rules out that it went through the wall.
    GiveGas(75, 1);
    EXPECT_GT(Distance(car.Position(), nose), 2);
    EXPECT_LT(car.Position().z, wall.Position().z);
}

TEST_F(VehiclesTest, TheHandbrakeBeginsADriftThatGasCarriesOn) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    // A floor of its own, far from anything in the town to bump into. Its top is at 50 + 0.5 =
    // 50.5, so the car is set down 0.1 m above it, with 300 m of floor ahead.
    Object& field = game.world.Add("Field", {2000, 50, 2000});
    field.Add<BoxCollider>().Size = {400, 1, 400};
    PutVehicle(car, {2000, 50.6f, 1900}, 0);
    auto& body = *car.Get<RigidBody>();
    body.SetVelocity({0, 0, 19}); // 70 km/h
    // The angle in degrees between where the car moves and where its nose points, positive while
    // it slides to its left. Moving 10 forward and 3 to the left gives atan2(3, 10), about 17
    // degrees.
    const auto inwards = [&] {
        const Vec3 way = Normalize(Level(body.Velocity()));
        return std::atan2(-Dot(way, car.Right()), Dot(way, car.Forward())) * 180 / kPi;
    };
    game.input.Press("Handbrake");
    GiveGas(20, 1);
    game.input.Release("Handbrake");
    EXPECT_GT(inwards(), 12);
    // The handbrake is off by now, so gas and steering alone must hold the angle; the 60 frames
    // without steering after that must bring it below 5 degrees.
    GiveGas(30, 1);
    EXPECT_GT(inwards(), 15) << "over at once";
    EXPECT_GT(Length(body.Velocity()), 12) << "has lost its speed";
    GiveGas(60);
    EXPECT_LT(std::abs(inwards()), 5) << "goes on without steering";
}

TEST_F(VehiclesTest, FromHomeOntoTheStreetAndOutAgain) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    ASSERT_TRUE(Drive().m_Active);
    EXPECT_TRUE(System().DriveModeNow());
    GiveGas(30);
    EXPECT_GT(Drive().CarSpeedInt().value_or(0), 10);
    // The car's place at home is at z -80.39, as the lake test checks, so it must have come more
    // than a metre out of it.
    EXPECT_GT(car.Position().z, -79);
    Press("Action");
    Frames(20);
    EXPECT_FALSE(System().DriveModeNow());
    EXPECT_EQ(FaultOf(Player()), "");
    const Vec3 before = Player().Position();
    Walk(1, -1);
    EXPECT_GT(Distance(before, Player().Position()), 1) << "without controls";
}

TEST_F(VehiclesTest, TheLensGoesToTheDriversEyesAndLeavesTheViewOnFootAlone) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    Press("Setting");
    Click("menu.edit");
    Click("edit.tab.3");
    const Object& eye = *System().cameras->m_CameraController->object;
    const auto away = [&] { return Distance(eye.Position(), Player().Position()); };
    Click("edit.camera.reset");
    EXPECT_GT(away(), 3);
    // Taken right after the reset, so that the next setting is compared with the default distance
    // and not with whatever was set before.
    const float usual = away();
    Click("edit.camera.distance");
    Frames(20);
    EXPECT_LT(away(), usual - 0.3f);
    Click("edit.camera.eyes");
    EXPECT_LT(away(), 1.5f);
    Click("close");
    Press("Action");
    Frames(40);
    // The view from the eyes was chosen for driving; on foot the lens must stand back again
    // without another setting being touched.
    EXPECT_GT(away(), 3);
}

TEST_F(VehiclesTest, WithTheDriveTheSpotlightGoesOutAndHairSwingsAgain) {
    game.JumpTo("Mon 21:00");
    Object& car = Car("CompactCar (White");
    // The lamp is reached through CarManager and not through the car, so the end of a drive has to
    // put it out explicitly.
    const Object& lamp = *CarManager::Instance()->SpotLight;
    const auto swings = [&] {
        return std::ranges::any_of(game.world.FindAll<Swinging>(Among::All), [](auto* each) {
            return each->isPlayer && each->ON && each->IsEnabled();
        });
    };
    // Two ways to end a drive: getting out, and switching to another character. Getting out comes
    // first because it leaves the same player free to board again for the second round.
    for (const bool playsAnother : {false, true}) {
        SCOPED_TRACE(playsAnother);
        GetIn(car);
        Press("CarLight");
        ASSERT_TRUE(lamp.IsActive());
        EXPECT_FALSE(swings());
        playsAnother ? System().ChangeSelectCharacter(0, true) : Press("Action");
        Frames(30);
        EXPECT_FALSE(lamp.IsActive());
        EXPECT_TRUE(swings());
    }
}

TEST_F(VehiclesTest, TheirVehiclesBelongToThePoliceAndWhoeverIsDressedLikeThem) {
    Object& officer = *StudentManager::Instance()->Polices[0];
    // The theft without a uniform has to stay last. Nothing in the loop calms the officer down, so
    // an attack begun there would spoil the check of any row after it.
    constexpr struct {
        const char* vehicle;
        std::optional<Cloth> clothes;
    } kThefts[] = {{"PatoCar(Compact)", Cloth::Keikan},
                   {"Police", Cloth::Shirobai},
                   {"PatoCar(Compact)", Cloth::Keikan},
                   {"Police", {}}};
    for (const auto& [vehicle, clothes] : kThefts) {
        SCOPED_TRACE(vehicle);
        if (clothes)
            ASSERT_TRUE(Player().Get<CharacterAI>()->ChangeCloth(*clothes, false));
        else
            CharacterBaseManager::Instance()->ResetCloth(Player());
        Frames(10);
        Put(Car(vehicle).ToWorld({1.2f, 0, 0}), 0);
        officer.SetActive(true);
        officer.Get<CharacterController>()->SetPosition(Player().Position() + Vec3{0, 0, 9});
        Press("Action");
        Frames(15);
        ASSERT_TRUE(System().DriveModeNow());
        Frames(10);
        // Both directions are checked: a uniform must keep the officer quiet, and its absence must
        // make an attacker of them.
        EXPECT_EQ(officer.Get<CharacterAI>()->isAttacker(), !clothes);
        Press("Action");
        Frames(30);
    }
}

TEST_F(VehiclesTest, NoTreetopHidesWhatThePlayerDrives) {
    GetIn(Car("CompactCar (White"));
    Frames(60);
    const Object& eye = *System().cameras->m_CameraController->object;
    const Material& leaves = *game.world.FindAll<RoundTrees>().front()->Leaves;
    const auto bare = [&] { return leaves.Number("_Aside"); }; // metres before the lens
    // While the lens is behind the car, the number must follow its distance from the player to
    // within 1.5 m. From more than 20 m away it has to be zero instead of growing along.
    EXPECT_NEAR(bare(), Distance(eye.Position(), Player().Position()), 1.5f);
    for (int i = 0; i < 2; ++i) Press("CarCameraChange"); // now from far above
    Frames(60);
    EXPECT_GT(Distance(eye.Position(), Player().Position()), 20);
    EXPECT_EQ(bare(), 0);
}

TEST_F(VehiclesTest, FriendsRideAlongAndGetOutToo) {
    Object& car = Car("Car_SUV");
    const std::vector<Ref<Object>> friends = GetInWithFriends(car);
    ASSERT_TRUE(Drive().m_Active);
    for (const Ref<Object>& each : friends) {
        EXPECT_TRUE(each->IsBelow(car)) << each->name;
        auto& status = *each->Get<CharacterStatus>();
        ShowLikingMark(status, 1);
        // The mark gets two frames to appear and find its place, which must be more than 1.6 m
        // above the car's origin to clear the roof.
        Frames(2);
        ASSERT_TRUE(status.m_ParticleArrowUp);
        EXPECT_GT(status.m_ParticleArrowUp->Position().y, car.Position().y + 1.6f) << "in the roof";
    }
    for (int i = 0; i < 3; ++i) Press("CarCameraChange"); // now from the driver's eyes
    Frames(10);
    for (const Ref<Object>& each : friends)
        EXPECT_EQ(each->GetBelow<MeshRenderer>()->Override().Number("_Fade"), 0) << each->name;
    // They are driven off first, so that they get out at a place where they did not get in.
    GiveGas(45);
    Press("Action");
    Frames(60);
    for (const Ref<Object>& each : friends) EXPECT_EQ(FaultOf(*each), "") << each->name;
}

TEST_F(VehiclesTest, WhoeverGotInOrOutWhereNobodyLooksSitsOrStandsAsOneLooks) {
    Object& car = Car("SedanCar (2)");
    PutVehicle(car, {72, 0.3f, -16}, 90);
    // The player waits 76 m from the car, so that the guest's body is not seen while it sits down;
    // the assertion further on makes sure of it, as the test would prove nothing otherwise.
    Put({72, 0, 60}, 0);
    Object& guest = AddCharacter(game.world.Add("Guests"), "MobMan_Syoubou", {72, 0, -13});
    Frames(20);
    auto& sit = *guest.Get<Sit>();
    sit.SetSitObject(car.Get<SitObject>());
    sit.StartAbility();
    Frames(30);
    const Animator& body = *guest.Get<Animator>();
    ASSERT_FALSE(body.IsSeen());
    // Brings the player to 8 m from the car and moves the camera there at once instead of letting
    // it glide. It stops one frame after the body is first seen, so a pose that has yet to catch
    // up is caught in the act.
    const auto look = [&] {
        Player().Get<CharacterController>()->SetPosition({72, 0, -24});
        System().cameras->m_CameraController->ImmediatePosition();
        for (int i = 0; i < 20 && !body.IsSeen(); ++i) Frames(1);
        ASSERT_TRUE(body.IsSeen());
        Frames(1);
    };
    look();
    const auto hips = [&] { return body.Bone(HumanBone::Hips)->Position().y; };
    EXPECT_LT(hips() - car.Position().y, 0.85f) << "stands";
    Put({72, 0, 60}, 0);
    Frames(30);
    ASSERT_FALSE(body.IsSeen());
    // Gets up while unseen again, the reverse of the first half.
    sit.StopAbility();
    Frames(30);
    look();
    const float before = hips();
    Frames(30);
    // The height of the hips must hold still for 30 frames after the first look; a late getting-up
    // would move them.
    EXPECT_NEAR(hips(), before, 0.1f) << "gets up once more";
}

TEST_F(VehiclesTest, WhoeverRidesBehindGetsOffARollingMotorbikeUnhurt) {
    Object& bike = Car("Motorbike Police");
    PutVehicle(bike, {120, 0.1f, 8}, 90);
    Put(bike.ToWorld({1.1f, 0, 0}), 0);
    const Object& mate = BringFriend(0);
    Press("Action");
    Frames(60);
    ASSERT_TRUE(mate.IsBelow(bike));
    // No pause follows the gas, so the bike is still rolling when Action is pressed, and the
    // checks come just 5 frames later.
    GiveGas(40);
    Press("Action");
    Frames(5);
    EXPECT_FALSE(mate.IsBelow(bike));
    EXPECT_FALSE(mate.Get<RagdollGenerater>()->isRagDoll);
}

TEST_F(VehiclesTest, OnlySmallDriversSitOnABooster) {
    Object& car = Car("Car_SUV");
    // Counts active parts only, since a hidden booster may be among the car's parts all the time.
    const auto boosters = [&] {
        int shown = 0;
        car.ForEach([&](Object& part) { shown += part.name == "Booster" && part.IsActive(); });
        return shown;
    };
    // Pairs of a character's number and the boosters wanted: none for 0, one each for 2 and 4. The
    // count must return to zero after each ride, or the next driver would find the seat already
    // raised.
    for (const auto& [who, wanted] : {std::pair(0, 0), std::pair(2, 1), std::pair(4, 1)}) {
        System().ChangeSelectCharacter(who, true);
        Put(car.ToWorld({1.6f, 0, 0}), 0);
        Frames(10);
        Press("Action");
        Frames(40);
        ASSERT_TRUE(Drive().m_Active) << who;
        EXPECT_EQ(boosters(), wanted) << who;
        Press("Action");
        Frames(40);
        EXPECT_EQ(boosters(), 0) << who;
    }
}

TEST_F(VehiclesTest, WhoeverIsLeftBehindRidesAlongFromThenOn) {
    const Vec3 avenue{120, 0.1f, 8};
    Object& car = Car("Car_SUV");
    PutVehicle(car, avenue, 90);
    // At a yaw of 90 the car faces along x, so the player, and with them the friend, starts 15 m
    // behind it.
    Put(avenue - Vec3{15, 0, 0}, 0);
    const Object& late = BringFriend(0);
    Frames(10);
    GetIn(car);
    // The player never stops for the friend, who must be aboard all the same when the car is more
    // than 50 m down the avenue.
    GiveGas(240);
    EXPECT_GT(Distance(car.Position(), avenue), 50);
    EXPECT_TRUE(late.IsBelow(car));
}

TEST_F(VehiclesTest, WhoeverFindsNoSeatWaitsAndIsThereAgainAfterTheRide) {
    const Vec3 avenue{120, 0.1f, 8};
    Object& car = Car("Car_SportsCar1");
    PutVehicle(car, avenue, 90);
    const std::vector<Ref<Object>> friends = GetInWithFriends(car);
    ASSERT_TRUE(Drive().m_Active);
    // The truth value serves as an index: if the first friend is aboard it is 1 and picks the
    // second, otherwise 0 and picks the first. Should both have found seats, the next check fails.
    const Object& left = *friends[friends[0]->IsBelow(car)];
    EXPECT_FALSE(left.IsBelow(car));
    GiveGas(240);
    // Taken after a long stretch of driving and compared after another, so whoever waits must keep
    // still and not trail behind the car.
    const Vec3 waits = left.Position();
    GiveGas(90);
    EXPECT_LT(Distance(left.Position(), waits), 1);
    GiveGas(0);
    Frames(60);
    Press("Action");
    Frames(300);
    for (const Ref<Object>& each : friends)
        EXPECT_LT(Distance(each->Position(), Player().Position()), 8) << each->name;
}

TEST_F(VehiclesTest, TheLakeEndsADriveAndTheMenuBringsTheCarBack) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    PutVehicle(car, {0, 0, -300}, 180); // off the beach
    Frames(90);
    EXPECT_TRUE(car.Get<CarHealth>()->IsBroken());
    EXPECT_FALSE(Drive().m_Active);
    for (const ParticleSystem* each : car.GetAllBelow<ParticleSystem>())
        EXPECT_FALSE(each->IsPlaying()) << each->object->name << " under water";
    // Moving the wreck is not enough: it must be fit to drive again, which the last lines try out
    // by boarding it and giving gas.
    CarManager::Instance()->ResetMyCars();
    Frames(10);
    EXPECT_LT(Distance(car.Position(), {30.35f, 0, -80.39f}), 0.3f);
    GetIn(car);
    GiveGas(20);
    EXPECT_GT(Drive().CarSpeedInt().value_or(0), 5);
}

TEST_F(VehiclesTest, WhatSinksFarOutRestsOnTheSeasBed) {
    Object& car = Car("Car_SportsCar1");
    // Starts under water, at a height of -11. After 90 frames it must still be below -9, so it may
    // neither float up nor be lifted to the surface.
    PutVehicle(car, {60, -11, -352}, 180);
    Frames(90);
    EXPECT_LT(car.Position().y, -9) << "it does not hang over the water";
}

TEST_F(VehiclesTest, WhatIsSentHomeParksBesideWhoeverStandsThere) {
    CarManager& cars = *CarManager::Instance();
    for (const ParkedVehicle& each : ParkedVehicles()) {
        if (each.kind != CarType::MyCar) continue;
        SCOPED_TRACE(each.path);
        // Skips the four characters of the folder: "Car/Car_SUV" becomes "Car_SUV", the name by
        // which Car finds it. The path must therefore begin with a folder of that length.
        Object& car = Car(each.path + 4);
        // Starts from the same distant spot each time and returns how far from its home the car
        // ended up. On the way it checks that the car stands upright, tilted by no more than about
        // 8 degrees, and at the height of its home.
        const auto sendHome = [&] {
            PutVehicle(car, {82, 0, -60}, 0);
            cars.CarRepair(car, true);
            Frames(60);
            EXPECT_GT(car.Up().y, 0.99f);
            EXPECT_LT(std::abs(car.Position().y - each.home.y), 0.5f) << "on a roof";
            return Distance(car.Position(), each.home);
        };
        EXPECT_LT(sendHome(), 0.3f);
        // Clears the home before another car is put there; otherwise the two would stand in each
        // other.
        PutVehicle(car, {82, 0, -60}, 0);
        Object& other = *AddProp(game.world.Add("Guests"), "Car/Car_SUV", each.home, each.homeYaw);
        PutVehicle(other, each.home, each.homeYaw);
        const float beside = sendHome();
        EXPECT_GT(beside, 1.5f);
        EXPECT_LT(beside, 12);
        EXPECT_LT(Distance(other.Position(), each.home), 0.3f) << "was pushed";
        // Gone at once, so that in the next trial the player alone is in the way.
        other.DestroyNow();
        Put(each.home, 0);
        EXPECT_GT(sendHome(), 1) << "on the player";
        // Steps aside before the next vehicle's turn, whose first trial expects a free spot.
        Put({82, 0, -50}, 0);
    }
}

TEST_F(VehiclesTest, ACarOnTheSchoolRoofWinsATrophyAndMoney) {
    Object& car = Car("Car_SUV");
    GetIn(car);
    // Set down on the roof directly, as the test is about being there and not about the way up.
    PutVehicle(car, {146, 10.7f, 95.6f}, -90);
    GiveGas(45);
    EXPECT_TRUE(HasWon(Trophy::ID::CarSchoolRoof));
}

TEST_F(VehiclesTest, TheSportsCarWinsItsTrophyOnTheNorthShore) {
    Object& car = Car("SportsCar");
    GetIn(car);
    PutVehicle(car, {1275, 23.4f, 1503}, -90);
    GiveGas(30 * 25);
    // The car heads towards smaller x, so 1275 minus its x is the distance covered; with the speed
    // it shows how near a failed run came.
    EXPECT_TRUE(HasWon(Trophy::ID::Car230kmh))
        << Drive().CarSpeedInt().value_or(0) << " km/h after " << 1275 - car.Position().x << " m";
}

TEST_F(VehiclesTest, WhoeverGetsOutRightAfterACrashKeepsTheirColour) {
    Object& car = Car("CompactCar (White");
    GetIn(car);
    car.Get<CarHealth>()->Damage({.amount = 20});
    // Two frames are enough for the hit to begin showing and too few for it to fade, so the player
    // leaves in the middle of it. The parts of both car and player are then searched for a
    // leftover, hidden ones included.
    Frames(2);
    Press("Action");
    Frames(60);
    ASSERT_FALSE(Drive().m_Active);
    for (const Object* each : {&car, &Player()})
        for (const MeshRenderer* part : each->GetAllBelow<MeshRenderer>(Among::All))
            EXPECT_FALSE(part->Override().Has("_Flash")) << part->object->name;
}

TEST_F(VehiclesTest, NoCarIsWedgedThroughAFrontDoor) {
    Object& car = Car("CompactCar (White");
    const Vec3 street{45.5f, 0.1f, -66}; // before the player's home
    PutVehicle(car, street, 0);
    GetIn(car);
    // About 43 and 126 km/h. Each run begins at z -66 again, and the car may not get past -55,
    // even with the gas held down.
    for (const float speed : {12.f, 35.f}) {
        PutVehicle(car, street, 0);
        car.Get<RigidBody>()->SetVelocity(car.Forward() * speed);
        GiveGas(45);
        EXPECT_LT(car.Position().z, -55) << speed;
    }
}

TEST_F(VehiclesTest, ANinjasDoubleDoesNothingByItselfAndDoesNotComeAlongInACar) {
    Player().Get<CharacterAI>()->ChangeCloth(Cloth::NinjaKunoichi, false);
    Put({82, 0, 34}, 0);
    Press("Bunshin");
    const Ref<Object> other = game.world.FindTagged("Bunshin");
    ASSERT_TRUE(other);
    // Looks after each of the 750 frames and not just at the end, since a short performance in
    // between would otherwise be missed.
    for (int i = 0; i < 30 * 25; ++i) {
        Frames(1);
        ASSERT_FALSE(other->Get<GenericAnime>()->m_Active) << "gymnastics";
    }
    EXPECT_FALSE(other->Get<ChatEvent>()->ComeNearTalk);
    GetIn(Car("SUV"));
    ASSERT_TRUE(Drive().m_Active);
    EXPECT_FALSE(game.world.FindTagged("Bunshin"));
    // Not only must the double vanish on boarding; the button must not call up a new one during
    // the drive either.
    Press("Bunshin");
    EXPECT_FALSE(game.world.FindTagged("Bunshin"));
}

TEST_F(VehiclesTest, ACarThatFliesFallsWithoutADriver) {
    Object& car = Car("CompactCar (White");
    // The wreck comes second because the car must be whole to be boarded at the start of a round.
    for (const bool isWrecked : {false, true}) {
        GetIn(car);
        ASSERT_TRUE(Drive().m_Active) << isWrecked;
        car.Get<VehicleController>()->PutAt(car.Position() + Vec3{0, 8, 0}, car.Rotation());
        Frames(3);
        if (isWrecked)
            car.Get<CarHealth>()->Damage({.amount = 1e5f});
        else
            Drive().StopAbility();
        Frames(120);
        EXPECT_FALSE(Drive().m_Active);
        EXPECT_LT(car.Position().y, 1) << isWrecked;
        // The body must end up kinematic, but only once it is down: frozen the moment its driver
        // was gone, it would hang 8 m up and fail the check on height.
        EXPECT_TRUE(car.Get<RigidBody>()->IsKinematic()) << isWrecked;
    }
}

TEST_F(VehiclesTest, TheAmbulanceTakesAlongWhoeverIsCarriedToIt) {
    Object& car = Car("KyukyuSya");
    Object& patient = *System().ChangeCharacter[0];
    // Switched off before the death, so that the patient does not get up again before reaching the
    // ambulance.
    patient.Get<CharacterRespawner>()->SetEnabled(false);
    patient.Get<Health>()->InstantDeath();
    Frames(30);
    Put(car.ToWorld({1.6f, 0, 0}), 0);
    auto& carry = *Player().Get<Carry>();
    // Puts the patient into the player's arms directly, which spares the test the picking up.
    carry.m_CarryObject = patient;
    carry.StartAbility(true);
    Frames(10);
    Press("Action");
    Frames(30);
    EXPECT_TRUE(patient.IsBelow(car));
    // Head and foot are measured in the car's own coordinates, so the check holds whichever way it
    // is parked; with both within 2.3 m of the middle, the body lies lengthwise inside.
    for (const HumanBone end : {HumanBone::Head, HumanBone::LeftFoot}) {
        const Vec3 inside = car.ToLocal(patient.Get<Animator>()->Bone(end)->Position());
        EXPECT_LT(std::abs(inside.z), 2.3f); // behind closed doors
    }
    // The same button again: the first press loaded the patient, this one starts the drive.
    Press("Action");
    Frames(20);
    ASSERT_TRUE(Drive().m_Active);
    GiveGas(40);
    EXPECT_LT(Distance(patient.Position(), car.Position()), 3);
    Press("Action");
    Frames(90);
    EXPECT_FALSE(patient.IsBelow(car));
    // The ragdoll's hips tell where the limp body lies. Between 2 and 7 m means beside the car,
    // neither under it nor flung away.
    const Vec3 hips = patient.Get<RagdollGenerater>()->GetHipTrm()->Position();
    EXPECT_LT(Distance(hips, car.Position()), 7);
    EXPECT_GT(Distance(hips, car.Position()), 2);
}

TEST_F(VehiclesTest, TheFireEngineSplashesWhoeverStandsAheadUntilItsDriverLeaves) {
    Object& engine = Car("Syoubou");
    GetIn(engine);
    ASSERT_TRUE(Drive().m_Active);
    Object& jet = *engine.Below("WaterJet");
    Object& victim = *System().ChangeCharacter[0];
    victim.Get<CharacterController>()->SetPosition(engine.ToWorld({0, 0, 8}));
    Frames(20);
    Press("WaterJet");
    EXPECT_TRUE(jet.IsActive());
    Frames(10);
    EXPECT_TRUE(victim.Get<RagdollGenerater>()->isRagDoll);
    // The splash must be put down to the driver, not to the engine, so that the victim knows whom
    // to blame.
    EXPECT_EQ(victim.Get<CharacterAI>()->GetAttacker(), &Player());
    Press("Action");
    Frames(10);
    EXPECT_FALSE(jet.IsActive());
}

TEST_F(VehiclesTest, AMechanicBringsAWreckToTheShopForNothing) {
    System().ChangeSelectCharacter(0, true);
    Frames(5);
    Object& car = Car("Car_SUV");
    Put(car.ToWorld({1.6f, 0, 0}), 0);
    car.Get<CarHealth>()->Damage({.amount = 1e5f});
    Frames(30);
    const int money = System().m_CharacterStatus->Money;
    // A counter-trial at the same place with the same wreck: only the clothes differ from the
    // second press, so the repair must be due to them.
    Press("Action");
    EXPECT_TRUE(car.Get<CarHealth>()->IsBroken()) << "in school clothes";
    ASSERT_TRUE(Player().Get<CharacterAI>()->ChangeCloth(Cloth::Mechanic, false));
    Frames(30);
    Press("Action");
    Frames(60);
    const CarManager& cars = *CarManager::Instance();
    EXPECT_FALSE(car.Get<CarHealth>()->IsBroken());
    EXPECT_EQ(System().m_CharacterStatus->Money, money);
    EXPECT_LT(Distance(car.Position(), cars.RepairShopCarParkingPoint->Position()), 0.5f);
    EXPECT_LT(Distance(Player().Position(), cars.RepairShopPoint->Position()), 0.5f);
    GetIn(car);
    EXPECT_TRUE(Drive().m_Active);
}

TEST_F(VehiclesTest, ShopsRepairAndPaintForWhoeverCanPay) {
    Object& car = Car("Car_SUV");
    GetIn(car);
    int& money = System().m_CharacterStatus->Money;
    // Looks the car up by name at each call, because it is also used after the scene has been
    // loaded anew, when references taken before no longer serve. The stop outside makes each call
    // a fresh entry, even if the car already stands in the shop.
    const auto driveInto = [&](const Component& shop) {
        PutVehicle(Car("Car_SUV"), {0, 0, -40}, 0);
        Frames(5);
        PutVehicle(Car("Car_SUV"), Level(shop.object->Position()), 0); // beneath the roof
        Frames(180);
    };
    const auto paint = [&] {
        return Car("Car_SUV").Get<MaterialChangeColorInfo>()->m_mate[0]->Color("_Color").Xyz();
    };
    const auto& health = *car.Get<CarHealth>();
    car.Get<CarHealth>()->Damage({.amount = 50});
    // A repair costs 3000. With 100 the player cannot pay and keeps the 100; with 3100 they pay
    // and 100 remain. The money is thus the same both times, and the car's health tells the cases
    // apart.
    for (const int own : {100, 3100}) {
        money = own;
        driveInto(*game.world.FindFirst<CarRepairTrigger>());
        EXPECT_EQ(money, 100);
        EXPECT_EQ(health.m_CurrentHealth == health.m_MaxHealth, own > 3000);
    }
    driveInto(*game.world.FindFirst<CarColorChange>());
    EXPECT_FALSE(CanClick("color.done"));
    money = 1100;
    driveInto(*game.world.FindFirst<CarColorChange>());
    Click("color.done");
    EXPECT_EQ(money, 1100) << "nothing has been painted";
    // Entering takes 1000 straight away, leaving 100 of 1100. The 1100 seen after the last visit
    // were therefore paid back because nothing had been painted.
    driveInto(*game.world.FindFirst<CarColorChange>());
    EXPECT_EQ(money, 100);
    const Vec3 before = paint();
    Menus::CloseProgram();
    Frames(2);
    Click("answer3"); // and stays
    EXPECT_EQ(game.time.Scale, 0) << "the car would roll from under the paint";
    Click("color13");
    const Vec3 after = paint();
    EXPECT_NE(after, before);
    Menus::CloseProgram();
    Frames(2);
    Click("answer1"); // and saves, with the colours open
    Frames(30);
    EXPECT_TRUE(game.hasQuit);
    // The program was closed from within a menu, which must not leave the controls withheld.
    EXPECT_TRUE(System().controls->AreGiven());
    LoadGameManager::Instance()->LoadFlag = true;
    game.scenes.Load("velmaren");
    Frames(3);
    EXPECT_EQ(paint(), after);
    GetIn(Car("Car_SUV"));
    // Set through System() again, since the reference to the money belongs to the time before the
    // loading. Exactly 1000 must be enough to get in.
    System().m_CharacterStatus->Money = 1000;
    driveInto(*game.world.FindFirst<CarColorChange>());
    Click("color.own");
    EXPECT_EQ(paint(), before) << "the colour that it was made in";
}

// At random places of the town, with two friends.
TEST_F(VehiclesTest, GettingInAndOutWorksAnywhereSlow) {
    // A fixed seed gives the same places on each run, so the number of a failed try can be found
    // again.
    std::mt19937 random(7);
    const auto between = [&](float a, float b) {
        return std::uniform_real_distribution<float>(a, b)(random);
    };
    Object& car = Car("CompactCar (White");
    const std::vector<Ref<Object>> friends = {BringFriend(0), BringFriend(2)};
    int tries = 0, alone = 0, badly = 0;
    while (tries < 150) {
        const auto ground =
            game.navigation.Nearest({between(-250, 460), between(0, 12), between(-250, 340)}, 6);
        // Points with no walkable ground nearby are not counted, so there are 150 real tries.
        if (!ground) continue;
        ++tries;
        PutVehicle(car, *ground, between(0, 360));
        Put(car.ToWorld({1.3f, 0.3f, between(-1, 1)}), 0);
        // Starts the drive without the Action button, so that the result does not hang on whether
        // the car is in reach on uneven ground.
        Drive().m_VehicleController = car.Get<VehicleController>();
        Drive().StartAbility();
        Frames(6);
        // One after the other, four frames apart, as both are set down on the same spot.
        for (const Ref<Object>& each : friends) {
            each->Get<CharacterController>()->SetPosition(car.ToWorld({-1.6f, 0, 0}));
            Frames(4);
        }
        // Friends without a seat are only counted, and just those aboard are examined after
        // getting out. Of 300 rides fewer than 15 may fail to come about, and fewer than 3 may end
        // badly.
        std::vector<Ref<Object>> aboard = friends;
        std::erase_if(aboard, [&](const Ref<Object>& each) { return !each->IsBelow(car); });
        alone += int(friends.size() - aboard.size());
        GiveGas(int(between(0, 40)), between(-1, 1));
        Drive().StopAbility();
        Frames(20);
        const auto& feet = *Player().Get<CharacterController>();
        for (int i = 0; i < 60 && !feet.m_Grounded; ++i) Frames(1); // got out over a wall
        const std::string where = TextOf(ground->x) + ", " + TextOf(ground->y) + ", " +
                                  TextOf(ground->z) + " try " + std::to_string(tries);
        EXPECT_EQ(FaultOf(Player()), "") << where;
        for (const Ref<Object>& each : aboard) badly += !FaultOf(*each).empty();
        // Asserts instead of expecting: a drive that has not ended would spoil all the tries after
        // it.
        ASSERT_TRUE(System().controls->AreGiven() && !System().DriveModeNow()) << where;
    }
    EXPECT_LT(alone, 15) << "friends left behind";
    EXPECT_LT(badly, 3) << "friends";
}

} // namespace

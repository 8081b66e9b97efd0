// Somebody in a car's way.
#include "Town.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/PoliceManager.h"
#include "persistence/settings/SettingManager.h"
#include "vehicles/CarHealth.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/ramming/MakeWay.h"
#include "vehicles/segway/SegwayController.h"

namespace {

constexpr Vec3 kStreet{60, 0, 4.2f}; // westwards
constexpr int kGirl = 3, kBoy = 70;

// Gives the tests cars that are already rolling down the street when they appear.
class RammingTest : public TownTest {
protected:
    Object& AddCar(float speed, Vec3 at = kStreet) {
        Object& model = *game.resources.Find("Car/CompactCar (White");
        // The parts are added to the model and not to the copy, so the first call equips it and
        // later ones find them there.
        if (!model.Get<VehicleController>()) AddVehicleParts(model);
        Object& car = game.world.Copy(model);
        if (!car.Get<CarAttack>()) car.Add<CarAttack>();
        auto& controller = *car.Get<VehicleController>();
        controller.SetEnabled(true);
        controller.PutAt(at, Turned({0, -90, 0}));
        // After PutAt, because the direction comes from the rotation set there: -90 degrees point
        // towards -x, down the street.
        car.Get<RigidBody>()->SetVelocity(car.Forward() * speed);
        return car;
    }
};

TEST_F(RammingTest, NoOfficerWhoLeansOnACarHoldsIt) {
    Put(kStreet + Vec3{6, 0, 2}, -90);
    // Once backwards and once forwards. The same sign puts the officer on the side the car is
    // about to drive to.
    for (const float way : {-1.f, 1.f}) {
        Object& car = AddCar(0);
        Object& officer = AddCharacter(game.world.Add("Guests"), "MobMan_Keikan_135",
                                       car.ToWorld({0, 0, way * 9}));
        Frames(20);
        PoliceManager::ChangeChaseMode(officer, *System().m_Character);
        // Moved up to the car only after the chase has begun, so he is already after the player
        // when he leans on it.
        officer.Get<CharacterController>()->SetPosition(car.ToWorld({0, 0, way * 2.3f}));
        car.Get<VehicleController>()->throttle = way;
        Frames(60);
        // Speed is negative in reverse, so multiplying by the direction makes one check do for
        // both: -4 times -1 is 4.
        EXPECT_GT(car.Get<VehicleController>()->Speed() * way, 3);
        car.DestroyNow();
        officer.DestroyNow();
    }
}

TEST_F(RammingTest, WhoeverIsBumpedTumblesAndIsSoonUpAndWell) {
    Put(kStreet + Vec3{6, 0, 2}, -90); // looks on
    for (const int id : {kGirl, kBoy}) {
        SCOPED_TRACE(id);
        Object& who = AddCharacter(game.world.Add("Guests"), content.cast.At(id).objectName,
                                   kStreet - Vec3{8, 0, 0});
        Frames(5);
        const auto& ragdoll = *who.Get<RagdollGenerater>();
        const float health = who.Get<Health>()->m_CurrentHealth;
        // At 13 metres a second the 8 metres take about 0.6 seconds, well within the 60 frames
        // watched.
        Object& car = AddCar(13);
        bool hasFallen = false, isAngry = false;
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            hasFallen |= ragdoll.isRagDoll;
            // The car brakes only once the victim is down; until then it must not slow, or it
            // might not knock anybody over.
            car.Get<VehicleController>()->brake = hasFallen;
        }
        EXPECT_TRUE(hasFallen);
        // The anger shows only for a while, so it is gathered over five seconds, which also give
        // time to get up.
        for (int i = 0; i < 30 * 5; ++i) {
            Frames(1);
            isAngry |= bool(who.Get<CharacterAI>()->m_ParticleAnger);
        }
        EXPECT_TRUE(isAngry);
        EXPECT_FALSE(ragdoll.isRagDoll);
        EXPECT_EQ(who.Get<Health>()->m_CurrentHealth, health);
        // In the car's own coordinates: an area 1.4 wide and 3.2 long around its middle counts as
        // under it.
        const Vec3 at = car.ToLocal(who.Position());
        EXPECT_FALSE(std::abs(at.x) < 0.7f && std::abs(at.z) < 1.6f) << "is under the car";
        car.DestroyNow();
    }
}

TEST_F(RammingTest, WhoeverRidesASegwayIsKnockedOffAndNotPushedAlong) {
    SegwayController& segway = *game.world.FindFirst<SegwayController>();
    Object& player = *System().m_Character;
    for (const float speed : {0.f, 2.f, 8.f}) {
        SCOPED_TRACE(speed);
        segway.object->SetPosition(kStreet - Vec3{10, 0, 0});
        Put(segway.object->Position() + Vec3{0, 0, 0.8f}, -90);
        Press("Action");
        Frames(20);
        ASSERT_EQ(segway.RidingCharacter.Get(), &player);
        // Behind the rider, as both face down the street, so a moving car runs into the segway
        // from the back.
        Object& car = AddCar(speed, segway.object->Position() + Vec3{3.5f, 0, 0});
        car.Get<VehicleController>()->throttle = speed > 0 ? 0.2f : 0;
        // With a standing car it is the rider who moves into it, and that must not knock anybody
        // off.
        speed > 0 ? Frames(40) : Walk(3, -1); // into the car that stands there
        EXPECT_EQ(player.Get<RagdollGenerater>()->isRagDoll, speed > 0);
        car.DestroyNow();
        // After the harmless bump the player is still riding and has to get off by the button; in
        // the other rounds the fall has already seen to it.
        if (speed == 0) Press("Action");
        EXPECT_FALSE(segway.RidingCharacter);
        Frames(30 * 8); // until she is up again
    }
}

TEST_F(RammingTest, WhatIsRammedPaysForTheSpeedAndHitsBackOnlyIfItIsDriven) {
    constexpr float kDents = 15;        // what any crash may cost both
    Put(kStreet + Vec3{-4, 0, 6}, 180); // looks on
    for (const float speed : {6.f, 10.f, 20.f})
        for (const bool isDriven : {false, true}) {
            SCOPED_TRACE(testing::Message() << speed << " m/s, driven: " << isDriven);
            // The first car does the ramming, the second stands 5 metres ahead of it.
            Object* cars[] = {&AddCar(speed), &AddCar(0, kStreet - Vec3{5, 0, 0})};
            cars[0]->Get<VehicleController>()->throttle = 0.2f;
            cars[1]->Get<VehicleController>()->throttle = isDriven ? 0.2f : 0;
            cars[1]->Get<CarAttack>()->AttackSwitch(isDriven, true);
            Frames(20);
            const auto lost = [&](const Object& car) {
                return car.Get<Health>()->m_MaxHealth - car.Get<Health>()->m_CurrentHealth;
            };
            // The price is the square of the speed, up to 200: 36 at 6 metres a second, 100 at 10,
            // and 200 instead of 400 at 20.
            const float price = std::min(speed * speed, 200.f);
            EXPECT_NEAR(lost(*cars[1]), price, 0.2f * price + kDents);
            // A car without a driver costs the one that rams it nothing beyond the usual dents.
            // The margin still grows with the price: 15 and a fifth of 100 make 35.
            EXPECT_NEAR(lost(*cars[0]), isDriven ? price : 0, 0.2f * price + kDents);
            for (Object* car : cars) car->DestroyNow();
        }
}

TEST_F(RammingTest, WhomThePlayerDoesNotFightNoCarKnocksOver) {
    SettingManager::Instance()->FriendlyFire = false;
    Put(kStreet + Vec3{6, 0, 2}, -90);     // looks on
    // At 16 metres a second the car needs about six frames for 3 metres and more than a second for
    // 20.
    for (const float away : {3.f, 20.f}) { // no time to jump aside, and some
        Object& who = AddCharacter(game.world.Add("Guests"), content.cast.At(kBoy).objectName,
                                   kStreet - Vec3{away, 0, 0});
        Frames(5);
        Object& car = AddCar(16);
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            // Checked in every frame, since somebody who fell and got up again would look unharmed
            // at the end.
            ASSERT_FALSE(who.Get<RagdollGenerater>()->isRagDoll) << away;
        }
        car.DestroyNow();
        who.DestroyNow();
    }
}

TEST_F(RammingTest, WhoeverIsOnlyPushedMindsNothing) {
    Put(kStreet + Vec3{6, 0, 2}, -90); // looks on
    Object& who = AddCharacter(game.world.Add("Guests"), content.cast.At(kBoy).objectName,
                               kStreet - Vec3{4, 0, 0});
    const float health = who.Get<Health>()->m_CurrentHealth;
    Object& car = AddCar(2);
    // Names the player as the attacker, so that a push wrongly taken for an attack would have
    // somebody to be blamed on.
    car.Get<CarAttack>()->SetAttacker(System().m_Character.Get());
    car.Get<MakeWay>()->Destroy(); // there is no room
    const Vec3 before = who.Position();
    for (int i = 0; i < 60; ++i) {
        car.Get<VehicleController>()->throttle = 0.3f;
        // Set anew in each frame, so that the person's weight does not slow the car and it goes on
        // pushing at 2 metres a second.
        car.Get<RigidBody>()->SetVelocity(car.Forward() * 2);
        Frames(1);
    }
    EXPECT_GT(Distance(who.Position(), before), 0.5f);
    EXPECT_EQ(who.Get<Health>()->m_CurrentHealth, health);
    EXPECT_FALSE(IsInterrupted(*who.Get<CharacterAI>()));
}

TEST_F(RammingTest, WhoeverSeesACarComeStepsAside) {
    Put(kStreet + Vec3{6, 0, 2}, -90); // looks on
    // A little to either side of the car's middle, so that the person has to get out of the way in
    // both directions.
    for (const float aside : {0.3f, -0.3f}) {
        Object& who = AddCharacter(game.world.Add("Guests"), content.cast.At(kBoy).objectName,
                                   kStreet + Vec3{-11, 0, aside});
        Frames(5);
        Object& car = AddCar(8);
        for (int i = 0; i < 60; ++i) {
            car.Get<VehicleController>()->throttle = 0.3f;
            Frames(1);
            ASSERT_FALSE(who.Get<RagdollGenerater>()->isRagDoll) << aside;
        }
        // The car drives towards -x, so a smaller x means it is past. In two seconds at 8 metres a
        // second it covers about 16 metres, and the person stood 11 ahead.
        EXPECT_LT(car.Position().x, who.Position().x - 2) << "has not passed";
        car.DestroyNow();
        who.DestroyNow();
    }
}

TEST_F(RammingTest, WhoeverIsPushedOffTheirPostComesBack) {
    Object& attendant = *game.world.Find("MobGirl_Yuenchi_108", Among::All);
    // Copied once, so both rounds measure from the same place.
    const Vec3 post = attendant.Get<CharacterStatus>()->DefaultPoint->Position();
    Put(post + Vec3{4, 0, 0}, -90);
    Frames(30 * 10);
    for (const Vec3 away : {Vec3{0, 0, 9}, {-16, -1, -7}}) { // the path, and the swans' pond
        // The offset counts from the post and not from where the attendant is now, so the second
        // round does not build on the first.
        attendant.Get<CharacterAI>()->MoveWithNavMesh(post + away);
        for (int i = 0; i < 60 && Distance(attendant.Position(), post) > 2; ++i) Frames(30);
        EXPECT_LT(Distance(attendant.Position(), post), 2) << away.x;
    }
}

} // namespace

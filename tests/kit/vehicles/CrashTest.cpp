// What is left of a ride: dents, damage, marks on the road.
#include "engine/physics/Wheel.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/Skidmarks.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleDamage.h"
#include "kit/vehicles/Yard.h"

namespace {

// The wall stands across the road with its near face at z = 19.5, so a car sent along +z from the
// origin runs into it. Tests that need free road start at z = 100, behind it.
class CrashTest : public Yard {
protected:
    CrashTest() { AddBox("Wall", {0, 2, 20}, {30, 4, 1}); }
    // The car first settles on its wheels for 0.2 s and only then gets its speed, straight along
    // +z whatever its place.
    VehicleController& Drive(float speed, Vec3 from = {}) {
        VehicleController& car = AddCar("Car/CompactCar (White", from);
        car.object->Add<Health>();
        Live(0.2f);
        car.object->Get<RigidBody>()->SetVelocity({0, 0, speed});
        return car;
    }
    // There is no camera until this is called, so what happens before it happens unseen.
    void Watch() { // from above
        game.world.Add("Eye", {0, 30, 10}, {90, 0, 0}).Add<Camera>();
    }
    static float HealthOf(const VehicleController& car) {
        return car.object->Get<Health>()->m_CurrentHealth;
    }
};

TEST_F(CrashTest, CostsHealthAndLeavesADentWhereSomebodySeesIt) {
    // The same crash without a camera costs nothing. This has to come before Watch, and the car
    // must go so that the next one has a clear road.
    VehicleController& unseen = Drive(15);
    Live(3);
    EXPECT_EQ(HealthOf(unseen), 100);
    unseen.object->DestroyNow();

    Watch();
    VehicleController& car = Drive(15);
    // Kept to compare with: a dent gives the shell another mesh, and Repair has to bring this one
    // back.
    const auto whole = car.Shell->Mesh();
    Live(3);
    EXPECT_LE(HealthOf(car), 95);
    EXPECT_GE(HealthOf(car), 80);
    EXPECT_NE(car.Shell->Mesh(), whole);
    car.object->Get<VehicleDamage>()->Repair();
    EXPECT_EQ(car.Shell->Mesh(), whole);
}

TEST_F(CrashTest, ABumpWakesAParkedCarUnlessItIsWrecked) {
    Watch();
    // The parked car is switched off and kinematic, as if it were scenery. At 8 m/s the other one
    // covers the 10 m between them well within the two seconds. A wreck must stay as it was.
    for (const bool isBroken : {false, true}) {
        VehicleController& parked = AddCar("Car/SedanCar (2)", {0, 0, 10});
        parked.SetEnabled(false);
        parked.BrokenFlag = isBroken;
        parked.object->Get<RigidBody>()->SetKinematic(true);
        VehicleController& other = Drive(8);
        Live(2);
        EXPECT_EQ(parked.IsEnabled(), !isBroken);
        EXPECT_EQ(parked.object->Get<RigidBody>()->IsKinematic(), isBroken);
        parked.object->DestroyNow();
        other.object->DestroyNow();
    }
}

TEST_F(CrashTest, TyresSmokeAndLeaveMarksOnlyWhereTheySlide) {
    VehicleController& car = AddCar("Car/Car_SportsCar1", {0, 0, 100});
    car.object->Get<VehicleAudio>()->SetEnabled(true);
    // True if any cloud of the car is playing, whichever wheel or part it belongs to.
    const auto smokes = [&] {
        return std::ranges::any_of(car.object->GetAllBelow<ParticleSystem>(),
                                   [](const auto* cloud) { return cloud->IsPlaying(); });
    };
    // A driven curve at 20 m/s is still grip, not sliding, so it must leave nothing behind. The
    // handbrake with full steering then breaks the tyres loose.
    car.object->Get<RigidBody>()->SetVelocity({0, 0, 20});
    car.steer = 0.6f;
    car.throttle = 0.5f;
    Live(1);
    EXPECT_EQ(Skidmarks::OfScene().numMarks, 0);
    EXPECT_FALSE(smokes());
    car.handbrake = true;
    car.steer = 1;
    Live(1);
    EXPECT_GT(Skidmarks::OfScene().numMarks, 10);
    EXPECT_TRUE(smokes());
    // Switching this component off has to stop the smoke at once, without another frame.
    car.object->Get<VehicleAudio>()->SetEnabled(false);
    EXPECT_FALSE(smokes()) << "without a driver";
}

TEST_F(CrashTest, ACarThatRollsToAStandDoesNotSmoke) {
    VehicleController& car = AddCar("Car/Car_SUV", {0, 0, 100});
    car.object->Get<VehicleAudio>()->SetEnabled(true);
    car.object->Get<RigidBody>()->SetVelocity({0, 0, 4});
    // Looks twenty times a second for five seconds, because a short puff just before the stop
    // would be missed by a check at the end.
    for (int i = 0; i < 100; ++i) {
        Live(0.05f);
        for (const auto* cloud : car.object->GetAllBelow<ParticleSystem>())
            ASSERT_FALSE(cloud->IsPlaying()) << car.Speed() << " m/s";
    }
    EXPECT_NEAR(car.Speed(), 0, 0.1f);
}

TEST_F(CrashTest, AWheelThatTremblesOnTheSpotLeavesNoTrail) {
    Skidmarks& marks = Skidmarks::OfScene();
    int last = -1;
    // The wheel jumps to and fro by a millimetre. The first call, with -1, begins a trail and
    // gives 0; the others are too near and give 0 again.
    for (int i = 0; i < 20; ++i)
        last = marks.AddSkidMark({0.001f * float(i % 2), 0, 0}, {0, 1, 0}, 0.5f, last);
    EXPECT_EQ(marks.numMarks, 1);
    EXPECT_EQ(marks.AddSkidMark({0, 0, 1}, {0, 1, 0}, 0.5f, last), 1) << "it goes on from there";
}

TEST_F(CrashTest, OldMarksGiveWayToNewOnes) {
    Skidmarks& marks = Skidmarks::OfScene();
    const MeshRenderer& drawn = *marks.object->Get<MeshRenderer>();
    int last = -1;
    // Each mark lies 0.2 m beyond the one before and is joined to it through last. A frame passes
    // before the triangles are counted.
    const auto add = [&](int count) {
        for (int i = 0; i < count; ++i)
            last = marks.AddSkidMark({0, 0, 0.2f * float(marks.numMarks)}, {0, 1, 0}, 0.5f, last);
        Live(0.02f);
        return drawn.Mesh()->Triangles();
    };
    EXPECT_EQ(add(2), 2u); // the first piece of a trail draws nothing
    // Ten marks joined in one trail make nine pieces of two triangles each.
    EXPECT_EQ(add(8), 18u);
    // However many are added, no more than 1023 pieces are drawn; the lower bound below shows that
    // the new marks did not simply get lost.
    EXPECT_LE(add(3000), 2u * 1023);
    EXPECT_GE(drawn.Mesh()->Triangles(), 2u * 1020);
}

} // namespace

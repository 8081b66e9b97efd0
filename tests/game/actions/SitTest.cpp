// Who sits where, and that everybody gets up again in one piece.
#include "actions/Sit.h"
#include "Girl.h"
#include "OpenField.h"
#include "actions/SitObject.h"
#include "actions/SitTrigger.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "motion/sway/YureManager.h"

namespace {

using Height = Sit::CharacterHeightTypeID;

// Puts people on seats and checks which place they get, how they are held there and what is given
// back when they rise. A test builds a seat with AddSeat, hands it to a Sit and starts the
// ability; Seat does both and waits until the person has sat down. Sit and SitObject share the
// record of taken places, so several tests ask the seat's CanSit after acting on the sitter.
class SitTest : public OpenField {
protected:
    // With `places` side by side, for somebody who looks north.
    SitObject& AddSeat(Vec3 at, int places = 1, const std::function<void(SitObject&)>& setUp = {}) {
        Object& object = game.world.Add("Seat", at);
        return object.Add<SitObject>([&](SitObject& seat) {
            seat.SitPosition = object.AddChild("Middle");
            // A single place leaves the list empty and the seat has only its middle. Three places
            // lie at x 0, 0.5 and 1.
            for (int i = 0; places > 1 && i < places; ++i)
                seat.SitPoints.push_back(object.AddChild("Place", {0.5f * float(i), 0, 0}));
            // Runs last, so that it can already use SitPosition and its parent.
            if (setUp) setUp(seat);
        });
    }
    void Seat(Sit& sit, SitObject& seat) {
        // The seat has to be known before the ability starts, because starting takes the place.
        sit.SetSitObject(&seat);
        sit.StartAbility();
        Live(3);
    }
    // Its edge is round and lies farther out.
    static std::shared_ptr<MeshData> Cushion(float edge) {
        const auto mesh = std::make_shared<MeshData>();
        mesh->vertices.resize(4);
        // Two corners in front, two behind. With an edge of 0.2 the flat part reaches from z -0.2
        // to 0.15, and so ends 0.05 short of the edge.
        for (size_t i = 0; i < 4; ++i)
            mesh->vertices[i].pos = {i % 2 ? 0.3f : -0.3f, -0.01f, i < 2 ? edge - 0.05f : -edge};
        mesh->lists[MeshData::Both] = {0, 1, 2, 2, 1, 3};
        return mesh;
    }
    static CharacterController& ControllerOf(const Sit& sit) {
        return *sit.object->Get<CharacterController>();
    }
    // With the stick, for a moment.
    void Push(const Sit& sit, float x, float z) {
        ControllerOf(sit).Move(x, z, sit.object->Rotation());
        Live(0.06f);
        // Let go again, or the push would go on acting during the next wait.
        ControllerOf(sit).Move(0, 0, {});
    }
};

TEST_F(SitTest, PlacesFillInOrderWhoeverStillWalks) {
    SitObject& bench = AddSeat({0, 0, 5}, 3);
    std::vector<Sit*> sitters;
    for (int i = 0; i < 4; ++i) {
        sitters.push_back(&AddSomebody<Sit>({float(i), 0, 0}));
        sitters[size_t(i)]->SetSitObject(&bench);
        // No time passes between the starts, so places must be taken at the start and not on
        // arrival. Otherwise all four would be given place 0.
        sitters[size_t(i)]->StartAbility();
    }
    for (int i = 0; i < 3; ++i) EXPECT_EQ(sitters[size_t(i)]->Sitting, i);
    EXPECT_FALSE(sitters[3]->m_Active) << "there is no place left";
    EXPECT_FALSE(bench.CanSit());
    Live(4);
    sitters[1]->StopAbility();
    // The places are 0 to 2, so neither call may free anything. The bench must be full again as
    // soon as the fourth person takes place 1.
    bench.ResetSittingNum(-1);
    bench.ResetSittingNum(3);
    sitters[3]->StartAbility();
    EXPECT_EQ(sitters[3]->Sitting, 1);
    EXPECT_FALSE(bench.CanSit());
}

TEST_F(SitTest, NobodyTakesTheDriversPlace) {
    const auto isCar = [](SitObject& seat) { seat.DrivePassengerSeatPose = true; };
    // Place 0 is the driver's. A car seat with one place thus has none to offer, and with two the
    // passenger gets place 1.
    EXPECT_FALSE(AddSeat({}, 1, isCar).CanSit());
    Sit& passenger = AddSomebody<Sit>({});
    Seat(passenger, AddSeat({0, 0, 5}, 2, isCar));
    EXPECT_EQ(passenger.Sitting, 1);
}

TEST_F(SitTest, EverySizeSitsAtItsOwnHeightOrAtTheNextBest) {
    const auto setUp = [](SitObject& seat) {
        seat.PositionBig1 = seat.SitPosition->Parent()->AddChild("Big", {0, -0.1f, 0});
        seat.PositionSmall1 = seat.SitPosition->Parent()->AddChild("Small", {0, 0.2f, 0});
    };
    SitObject &chair = AddSeat({}, 1, setUp), &bench = AddSeat({}, 3, setUp);
    // Only Big1 and Small1 have positions of their own. Small2 borrows that of Small1 on the
    // chair, but on the bench it takes the plain place at height 0. Big2 takes the plain place on
    // both.
    const struct {
        Height height;
        float onChair, onBench;
    } kCases[] = {{Height::Big1, -0.1f, -0.1f},
                  {Height::Big2, 0, 0},
                  {Height::Small1, 0.2f, 0.2f},
                  {Height::Small2, 0.2f, 0},
                  {Height::CatButler, 0, 0}};
    for (const auto& [height, onChair, onBench] : kCases) {
        EXPECT_FLOAT_EQ(chair.GetSitPosition(height, false, 0)->Position().y, onChair);
        const Vec3 place = bench.GetSitPosition(height, false, 2)->Position();
        EXPECT_FLOAT_EQ(place.y, onBench);
        // Place 2 is at 0.5 * 2 = 1. The special positions are at x 0 and may change only the
        // height, not the place.
        EXPECT_FLOAT_EQ(place.x, 1);
    }
}

TEST_F(SitTest, TheStickStandsUpOnlyWhoHasSettled) {
    Sit& player = AddSomebody<Sit>({}, "Player");
    SitObject& chair = AddSeat({0, 0, 2});
    const struct {
        float x, z;
        bool standsUp;
    } kCases[] = {{0, 1, false}, {0.09f, -0.09f, false}, {0, -0.2f, true}, {-0.2f, 1, true}};
    for (const auto& [x, z, standsUp] : kCases) {
        player.SetSitObject(&chair);
        player.StartAbility();
        // Stops at the first moment the flag is up, for at most 4 s. The push that follows comes
        // too early and must be ignored, though the same push would do after another second.
        for (int i = 0; i < 200 && !player.SatOnFlag; ++i) Live(0.02f);
        Push(player, 0, -1);
        EXPECT_TRUE(player.m_Active) << "has not settled yet";
        Live(1);
        // Forward alone and anything as small as 0.09 keep the player seated. A push of 0.2
        // backwards gets up, and so does 0.2 to the side together with full forward.
        Push(player, x, z);
        EXPECT_EQ(player.m_Active, !standsUp) << x << ' ' << z;
        player.StopAbility();
    }
}

TEST_F(SitTest, ASwivelChairTurnsWithTheStick) {
    Sit& player = AddSomebody<Sit>({}, "Player");
    Seat(player, AddSeat({0, 0, 2}, 1, [](SitObject& seat) {
             seat.RotateChair = true;
             seat.ChairParent = seat.SitPosition->Parent();
         }));
    const float before = player.object->Angles().y;
    // Not through Push, whose 0.06 s would turn the chair farther. Half a push for 0.02 s gives 4
    // degrees.
    ControllerOf(player).Move(0.5f, 0, player.object->Rotation());
    Live(0.02f);
    EXPECT_NEAR(player.object->Angles().y, before + 4, 0.1f);
    // Pushing back still stands up from this chair, with the limit between 0.19 and 0.25.
    Push(player, 0, -0.19f);
    EXPECT_TRUE(player.m_Active);
    Push(player, 0, -0.25f);
    EXPECT_FALSE(player.m_Active);
}

TEST_F(SitTest, ZonesOfferASeatToThePlayerWhoIsFree) {
    const auto addZone = [&](SitObject& seat) {
        Object& zone = seat.object->AddChild("Zone");
        zone.Add<BoxCollider>([](BoxCollider& box) {
            box.Size = {3, 3, 3};
            box.SetTrigger(true);
        });
        zone.Add<SitTrigger>([&](SitTrigger& trigger) { trigger.Sitobj = seat; });
    };
    SitObject &first = AddSeat({0, 0, 4}), &second = AddSeat({1, 0, 4});
    addZone(first);
    Sit &player = AddSomebody<Sit>({0, 0, 3}, "Player"), &other = AddSomebody<Sit>({1, 0, 3});
    // Both people are inside the zone, which reaches from x -1.5 to 1.5 and from z 2.5 to 5.5.
    // Only the one named here as the character is offered the seat.
    SystemManager::AddTo(game.world.Add("System")).m_Character = player.object;
    Live(0.1f);
    EXPECT_EQ(player.m_SitEventObject, &first);
    EXPECT_FALSE(other.m_SitEventObject);
    player.StartAbility();
    Live(3);
    // The new zone covers the seated player too, and yet the seat in use must stay the same.
    addZone(second);
    Live(0.5f);
    EXPECT_EQ(player.m_SitObject, &first) << "must not jump to the other seat";
    player.StopAbility();
    EXPECT_TRUE(first.CanSit());
    ControllerOf(player).SetPosition({0, 0, -5});
    Live(0.1f);
    EXPECT_FALSE(player.m_SitEventObject) << "has left the zone";

    Seat(other, first);
    ControllerOf(player).SetPosition({0, 0, 3});
    // Leaves the player with nothing but the seat that the other one has taken.
    second.object->Destroy();
    Live(0.1f);
    EXPECT_FALSE(player.CanStartAbility()) << "the place is taken";
}

TEST_F(SitTest, HairRestsOnSomeSeats) {
    Sit& player = AddSomebody<Sit>({0, 0, 3}, "Player");
    SystemManager::AddTo(game.world.Add("System")).m_Character = player.object;
    const auto& hair = game.world.Add("hair").Add<YureManager>();
    for (const bool rests : {false, true}) {
        SitObject& seat = AddSeat({0, 0, 4}, 1, [&](SitObject& it) { it.HairPhysicsOFF = rests; });
        Seat(player, seat);
        // The hair is an object of its own and not a child of the player. It is switched off only
        // by a seat with the flag, and standing up brings it back.
        EXPECT_EQ(hair.IsEnabled(), !rests);
        player.StopAbility();
        EXPECT_TRUE(hair.IsEnabled());
    }
}

TEST_F(SitTest, WhoWalksBetweenSeatsIsOfferedThemWithoutFlicker) {
    for (int row = 0; row < 4; ++row) {
        // The seats are at z 2, 3.5, 5 and 6.5, with gaps of 0.9 between their boxes. The walk
        // ends at 5.95, before the last one, so an offer once made never has to end.
        SitObject& seat = AddSeat({0.4f, 0, 2 + 1.5f * float(row)});
        seat.object->SetLayer(Layer::Sit);
        seat.object->Add<BoxCollider>().Size = {0.6f, 1, 0.6f};
    }
    Sit& player = AddSomebody<Sit>({}, "Player");
    int changes = 0;
    bool wasOffered = false;
    for (int i = 0; i < 120; ++i) {
        const float sway = 15 * std::sin(float(i) / 4);
        ControllerOf(player).SetRotation(Turned({0, sway, 0}));
        ControllerOf(player).SetPosition({0, 0, float(i) * 0.05f});
        Live(0.02f);
        // Counts each step whose answer differs from the one before. The single change allowed is
        // the first offer, in spite of the gaps and the swaying view.
        changes += player.CanStartAbility() != std::exchange(wasOffered, player.CanStartAbility());
    }
    EXPECT_EQ(changes, 1);
    ControllerOf(player).SetRotation(Turned({0, 180, 0}));
    ControllerOf(player).SetPosition({0, 0, 1});
    // An offer may linger for a moment, but with all seats behind the player it has to be gone by
    // now.
    Live(0.6f);
    EXPECT_FALSE(player.CanStartAbility());
}

TEST_F(SitTest, WhoeverStandsUpIsAsBefore) {
    Object& home = game.world.Add("Home");
    for (const bool isSeatGone : {false, true}) {
        Sit& sit = AddSomebody<Sit>({});
        sit.object->SetParent(&home);
        Seat(sit, AddSeat({0, 0.5f, 3}, 1, [&](SitObject& seat) {
                 // This seat changes everything that must be given back: the body is held, the
                 // parent replaced and the collider switched off.
                 seat.IsKinematicON = true;
                 seat.ParentSet = true;
                 seat.ColliderON = seat.FallON = false;
             }));
        const Ref<Object> seat = sit.m_SitObject->object;
        // Moved and tilted under the sitter, who must follow. Of the tilt nothing may remain after
        // standing up, while the turn of 90 degrees is kept.
        seat->SetPosition({4, 0.5f, 3});
        seat->SetAngles({20, 90, 0});
        Live(0.1f);
        EXPECT_LT(Distance(sit.object->Position(), {4, 0.5f, 3}), 0.01f) << "goes along";
        EXPECT_FALSE(ControllerOf(sit).m_CapsuleCollider->IsEnabled());
        if (isSeatGone) {
            // The sitter hangs on the seat at this moment and must not vanish with it. Losing the
            // seat has to restore the same things as StopAbility does.
            seat->Destroy();
            Live(0.1f);
        } else {
            sit.StopAbility();
        }
        EXPECT_FALSE(sit.m_Active);
        const auto& body = *sit.object->Get<RigidBody>();
        EXPECT_FALSE(body.IsKinematic());
        EXPECT_EQ(body.Constraints(), Freeze::Rotation);
        EXPECT_TRUE(ControllerOf(sit).m_CapsuleCollider->IsEnabled());
        EXPECT_EQ(sit.object->Parent(), &home);
        EXPECT_NEAR(sit.object->Angles().x, 0, 0.01f) << "stands upright";
        EXPECT_NEAR(sit.object->Angles().y, 90, 0.1f);
        // The seat was at height 0.5, so the freed body needs time to drop to the ground.
        Live(1);
        EXPECT_NEAR(sit.object->Position().y, 0, 0.02f) << "stands on the ground";
        sit.object->Destroy();
    }
}

TEST_F(SitTest, FurnitureMayStandAtAnyAngle) {
    for (const float yaw : {0.f, 30.f, 45.f, 200.f}) {
        SitObject& bench = AddSeat({0, 0, 3});
        bench.object->SetAngles({0, yaw, 0});
        bench.object->Add<BoxCollider>([](BoxCollider& box) {
            box.Center = {0, 0.2f, 0};
            box.Size = {1.6f, 0.4f, 0.6f};
        });
        Sit& sit = AddSomebody<Sit>({});
        Seat(sit, bench);
        sit.StopAbility();
        // Measured in the bench's own space, so one number fits every angle. The box ends at z
        // 0.3, and the sitter stands another 0.3 in front of it.
        const Vec3 place = bench.object->ToLocal(sit.object->Position());
        EXPECT_NEAR(place.x, 0, 0.01f) << yaw;
        EXPECT_NEAR(place.z, 0.6f, 0.01f) << yaw << ": stands in front";
        // At once, so that the next bench does not stand inside this one.
        for (const Ref<Object>& each : {bench.object, sit.object}) each->DestroyNow();
    }
}

TEST_F(SitTest, EverybodysLegsHangInFrontOfTheSeat) {
    for (const float edge : {0.2f, 0.3f})
        for (const float age : {5.f, 16.f}) {
            SitObject& chair = AddSeat({0, 0.45f, 3});
            chair.object->Add<MeshRenderer>().SetMesh(Cushion(edge));
            Sit& sit = game.world.Copy(Girl("blazer girl", age)).Add<Sit>();
            sit.object->Add<CharacterController>();
            Seat(sit, chair);
            auto& body = *sit.object->Get<Animator>();
            // Played directly, and posed by PoseNow before the bones are read, so that their
            // positions belong to the sitting state.
            body.Play(chair.StateFor(0));
            Live(0.1f);
            body.PoseNow();
            const Vec3 hips = chair.object->ToLocal(body.Bone(HumanBone::Hips)->Position()),
                       shin = chair.object->ToLocal(body.Bone(HumanBone::LeftFoot)->Position());
            // With an edge of 0.2 the foot must be beyond 0.22, while the hips stay behind 0.2.
            // This has to hold for short and long legs alike.
            EXPECT_GT(shin.z, edge + 0.02f) << age;
            EXPECT_LT(hips.z, edge) << age << ": sits on it";
            for (const Ref<Object>& each : {chair.object, sit.object}) each->DestroyNow();
        }
}

TEST_F(SitTest, ACopyOfASitterStandsAndLeavesTheSeatAlone) {
    SitObject& chair = AddSeat({0, 0.5f, 3}, 1, [](SitObject& seat) {
        seat.IsKinematicON = seat.ParentSet = true;
        seat.ColliderON = false;
    });
    Sit& sit = AddSomebody<Sit>({});
    Seat(sit, chair);
    // The second start must not take anything more: a single stop at the end has to free the
    // chair.
    sit.StartAbility(); // once more
    // Copied while the original is held, has a new parent and no collider. The copy must have none
    // of this.
    Object& copy = game.world.Copy(*sit.object, {.position = Vec3{5, 0, 0}});
    Live(0.5f);
    EXPECT_LT(Distance(copy.Position(), {5, 0, 0}), 0.05f);
    EXPECT_FALSE(copy.Get<RigidBody>()->IsKinematic());
    EXPECT_TRUE(copy.Get<CharacterController>()->m_CapsuleCollider->IsEnabled());
    // The copy never took the place, so neither its stop nor its end may free the chair for
    // others.
    copy.Get<Sit>()->StopAbility();
    copy.DestroyNow();
    EXPECT_FALSE(chair.CanSit());
    sit.StopAbility();
    EXPECT_TRUE(chair.CanSit());
}

TEST_F(SitTest, CompanionsWhoAreNearSitDownToo) {
    Sit &player = AddSomebody<Sit>({}, "Player"), &near = AddSomebody<Sit>({0, 0, 4.4f}),
        &far = AddSomebody<Sit>({0, 0, -4.5f});
    auto& status = player.object->Add<CharacterStatus>();
    // The far one comes first in the list, so being listed early does not help. From the bench
    // they are 6.5 and 2.4 away. The player has place 0, which leaves place 1 for the near one.
    for (Sit* companion : {&far, &near}) status.DefenderChara->push_back(*companion->object);
    Seat(player, AddSeat({0, 0, 2}, 3, [](SitObject& seat) { seat.SitNearDefender = true; }));
    EXPECT_EQ(near.Sitting, 1);
    EXPECT_FALSE(far.m_Active);
}

TEST_F(SitTest, PeopleKnowEveryWayToSit) {
    const auto states = TheFigures().states.For(1);
    // Pointers to the flags, so that each seat gets exactly one of them. Every pose is asked for
    // at four places, and each name that comes back must exist among the figures' states.
    for (const auto wish :
         {&SeatPose::FreeFallPose, &SeatPose::SeizaPose, &SeatPose::ObakeMokubaPose,
          &SeatPose::ObakeIsuPose, &SeatPose::ObakeKanokePose, &SeatPose::ObakeKagamiPose,
          &SeatPose::DrivePassengerSeatPose, &SeatPose::SisoPose, &SeatPose::TaiikuZuwariPoze,
          &SeatPose::HorsePose, &SeatPose::FuroLie, &SeatPose::KyukyuSya})
        for (int place = 0; place < 4; ++place) {
            SitObject& seat = AddSeat({}, 4, [&](SitObject& made) { made.*wish = true; });
            EXPECT_TRUE(states->Find(seat.StateFor(place))) << seat.StateFor(place);
        }
}

} // namespace

/*
 * Lets visitors walk into the trigger area of doors and watches how far the leaves have moved. A
 * visitor is a kinematic body that is simply placed in the area, and it leaves by being placed far
 * away or switched off. The door component notices this and drives the Opening on the same object,
 * whose share runs from 0 when shut to 1 when open. Time has to pass after each move before the
 * leaves can be judged.
 */
#include "world/doors/DoorOpen.h"

#include "engine/audio/AudioSource.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/Opening.h"
#include "world/doors/KoumonGateManager.h"
#include "world/doors/Visitors.h"

namespace {

const Vec3 kAway{0, 0, 500};

class DoorTest : public CentreTest {
protected:
    // Makes the leaves and their area without a door component, so that a test can add the
    // ordinary door or the school gate. The area reaches 1.5 to each side of the middle.
    Object& AddLeaves(Vec3 at, Opening::OpenType type = Opening::OpenType::Slide) {
        Object& made = game.world.Add("Door", at);
        made.Add<BoxCollider>([](BoxCollider& area) {
            area.Size = Vec3{3};
            area.SetTrigger(true);
        });
        made.Add<Opening>([&](Opening& opening) {
            opening.DoorL = made.AddChild("Left", {-0.5f, 0, 0});
            opening.DoorR = made.AddChild("Right", {0.5f, 0, 0});
            opening.openType = type;
            opening.moveXYZ = Opening::XYZ::Y;
        });
        return made;
    }
    Object& AddVisitor(const char* tag, Vec3 at, bool isTrigger = false) {
        Object& visitor = game.world.Add("Visitor", at);
        visitor.tag = tag;
        visitor.SetLayer(Layer::Player);
        visitor.Add<SphereCollider>().SetTrigger(isTrigger);
        visitor.Add<RigidBody>().SetKinematic(true);
        return visitor;
    }
    // The sound may start a little after its cause, so three frames pass before the playing
    // sources are searched.
    bool IsHeard(std::string_view clip) {
        Frames(3);
        return std::ranges::any_of(game.world.FindAll<AudioSource>(), [&](const AudioSource* one) {
            return one->Clip == clip && one->IsPlaying();
        });
    }

    DoorOpen& door = AddLeaves({}).Add<DoorOpen>();
    Opening& leaves = *door.object->Get<Opening>();
};

TEST_F(DoorTest, OpensForPeopleAndCarsAlone) {
    const struct {
        const char* tag;
        bool isTrigger, isOn, opens;
    } cases[] = {{"Player", false, true, true},  {"Character 1", false, true, true},
                 {"Enemy", false, true, true},   {"Car", false, true, true},
                 {"Attack", false, true, false}, {"Player", true, true, false},
                 {"Player", false, false, false}};
    for (const auto& one : cases) {
        door.SetEnabled(one.isOn);
        Object& visitor = AddVisitor(one.tag, {}, one.isTrigger);
        Live(0.7f);
        // The leaves slide in opposite directions along y, one up and one down by 1.
        EXPECT_EQ(leaves.DoorL->LocalPosition().y, one.opens ? 1 : 0) << one.tag;
        EXPECT_EQ(leaves.DoorR->LocalPosition().y, one.opens ? -1 : 0);
        visitor.SetPosition(kAway);
        Live(0.7f);
        EXPECT_TRUE(leaves.IsShut());
        EXPECT_FALSE(leaves.IsEnabled()) << "at rest it costs nothing";
    }
}

TEST_F(DoorTest, WaitsForTheLastOneEvenIfHeVanishes) {
    Object &first = AddVisitor("Player", {}), &second = AddVisitor("Enemy", {});
    Live(1);
    first.SetPosition(kAway);
    // Far longer than a door needs to shut, so only the visitor who stayed can be holding it open.
    Live(12);
    EXPECT_EQ(leaves.Share(), 1);
    // He is switched off where he stands and never walks out, yet the count of visitors must
    // return to 0.
    second.SetActive(false);
    Live(6);
    EXPECT_TRUE(leaves.IsShut());
    EXPECT_EQ(door.HitCnt, 0);
}

TEST_F(DoorTest, ShutsBehindThePlayersView) {
    Object& visitor = AddVisitor("Player", {});
    Object& eye = game.world.Add("Eye");
    eye.Add<Camera>();
    auto& view = eye.Add<CameraController>();
    view.SetCharacter(&visitor);
    Live(1);
    // Past the area, which ends at 1.5, so without a view to wait for the door would shut now.
    visitor.SetPosition({0, 0, 2.5f});
    Live(0.7f);
    EXPECT_EQ(leaves.Share(), 1) << "the view is still on the other side";
    visitor.SetPosition({0, 0, 5});
    Live(1.5f);
    EXPECT_TRUE(leaves.IsShut());
}

TEST_F(DoorTest, AnyNumberMoveAtOnceAndNoneFasterForBeingAskedTwice) {
    std::vector<DoorOpen*> doors;
    for (float x = 10; x < 400; x += 10) doors.push_back(&AddLeaves({x, 0, 0}).Add<DoorOpen>());
    for (DoorOpen* one : doors) one->OpenStart();
    // Shut at once while it was opening, it must also stay shut and not go on with the movement it
    // had begun.
    doors[0]->DoorCloseInstant();
    doors.back()->OpenStart();
    Live(0.3f);
    for (DoorOpen* one : doors)
        EXPECT_NEAR(one->object->Get<Opening>()->Share(), one == doors[0] ? 0 : 0.48f, 0.01f);
}

TEST_F(DoorTest, ALeafSwingsAwayFromWhoComesAndIsSolidOnlyWhenShut) {
    Object& hinged = AddLeaves({20, 0, 0}, Opening::OpenType::Rotate);
    hinged.Add<DoorOpen>();
    Object& leaf = *hinged.Child("Left");
    const Collider& panel = leaf.Add<BoxCollider>();
    for (const float side : {-1.f, 1.f}) {
        // The middle of the visitor is outside the area, and its sphere reaches in from one side.
        Object& visitor = AddVisitor("Player", {20, 0, 1.8f * side});
        Live(0.1f);
        EXPECT_FALSE(panel.IsEnabled());
        Live(0.3f);
        // Seen from the visitor the leaf points away: with the visitor at negative z its right
        // side ends up towards positive z, and the other way round.
        EXPECT_NEAR(leaf.Right().z, -side, 0.01f);
        visitor.SetPosition(kAway);
        Live(0.5f);
        EXPECT_TRUE(panel.IsEnabled());
    }
}

TEST_F(DoorTest, IsHeardNearByAndWhenThePlayerOpensIt) {
    door.SoundFileName = "SlideOpen";
    door.SoundFileNameClose = "SlideClose";
    const struct {
        const char* tag;
        float distance;
        bool opening, closing;
    } cases[] = {{"Player", 9.9f, true, true},
                 {"Player", 10, false, false},
                 {"Character 1", 5, false, true}};
    // The player listens from a given distance while somebody else uses the door. At 10 nothing is
    // heard any more, and a door opened by another character is heard only when it shuts.
    for (const auto& one : cases) {
        player.SetPosition({one.distance, 0, 0});
        Live(1);
        Object& visitor = AddVisitor(one.tag, {});
        EXPECT_EQ(IsHeard("SlideOpen"), one.opening) << one.tag << one.distance;
        visitor.SetPosition(kAway);
        EXPECT_EQ(IsHeard("SlideClose"), one.closing) << one.tag << one.distance;
    }
}

TEST_F(DoorTest, TheSchoolGateKeepsHoursButLocksNobodyOut) {
    Object& gate = AddLeaves({20, 0, 0});
    gate.Add<KoumonGateManager>();
    // Sets the clock and then lets 4 seconds pass, so the gate has finished moving before its
    // share is read.
    const auto shareAt = [&](double time) {
        game.clock.Seconds = time;
        Live(4);
        return gate.Get<Opening>()->Share();
    };
    EXPECT_EQ(shareAt(At(7, 21)), 1);
    EXPECT_EQ(shareAt(At(19, 10)), 1);
    EXPECT_EQ(shareAt(At(19, 31)), 0);
    // At 23:00 the gate would be shut, so only this visitor in its area can have opened it. Once
    // he is gone it shuts again.
    Object& late = AddVisitor("Player", gate.Position());
    EXPECT_EQ(shareAt(At(23)), 1);
    late.SetActive(false);
    EXPECT_EQ(shareAt(At(5)), 0);
    EXPECT_EQ(shareAt(At(6, 31)), 1);
}

} // namespace

/*
 * Exercises how people come out of a house and go in through its door. The fixture puts the
 * doorstep outside at z = 1.2 and the door at z = 0, so whoever has a negative z is within.
 * ComeOut and GoIn start a passage and return whether they did; the passage itself needs time,
 * which Live gives it. Meanwhile the person's mind can be switched off, and the door, inactive
 * otherwise, becomes active.
 */
#include "characters/CharacterStatus.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "kit/models/Opening.h"
#include "math/Rotation.h"
#include "npc/CharacterAI.h"
#include "npc/homes/Threshold.h"
#include "npc/school/StudentManager.h"
#include "world/doors/FrontDoor.h"

namespace {

class Homes : public CentreTest {
protected:
    Homes() {
        game.world.Add("School").Add<StudentManager>();
        door.Add<Opening>().DoorL = door.AddChild("Leaf");
        doorstep.Add<HomeEntrance>().Door = door.Add<FrontDoor>();
        door.SetActive(false);
    }
    CharacterAI& AddPerson(Vec3 at) {
        Object& person = game.world.Add("Somebody", at);
        person.Add<CharacterStatus>().HomePoint = doorstep;
        return person.Add<CharacterAI>();
    }
    bool IsWithin(const CharacterAI& who) const { return who.object->Position().z < 0; }

    Object& doorstep = game.world.Add("House", {0, 0, 1.2f});
    Object& door = game.world.Add("Door", {0, 0.3f, 0});
};

// Sees the place just within the door, but not through the wall.
TEST_F(Homes, NobodyComesOrGoesBeforeThePlayersEyesInTheHall) {
    doorstep.Get<HomeEntrance>()->Hall = {{0, 0, -1.5f}};
    // The wall stands between door and doorstep. The camera behind it sees the place in the hall
    // but not the person outside, so a refusal must come from the hall.
    game.world.Add("Wall", {0, 2, 0.4f}).Add<BoxCollider>().Size = {20, 8, 0.2f};
    Object& eye = game.world.Add("Camera", {0, 1.5f, -5});
    eye.Add<Camera>();
    CharacterAI& who = AddPerson({0, 0, 1.2f});
    Frames(2);
    EXPECT_FALSE(Threshold::ComeOut(who)) << "is there already, outside";
    EXPECT_FALSE(Threshold::GoIn(who));

    eye.SetPose({0, 1.5f, 6}, Facing({0, 0, -1}));
    Frames(2);
    ASSERT_TRUE(Threshold::GoIn(who)) << "as one sees from the street";
    Live(4);
    EXPECT_TRUE(IsWithin(who));
    EXPECT_TRUE(who.IsEnabled()) << "wide awake as long as somebody looks";
}

TEST_F(Homes, TheirPeopleComeOutOneAfterTheOtherAndGoIn) {
    const Vec3 street{0.4f, 0, 1.3f};
    CharacterAI &first = AddPerson(street), &second = AddPerson({0, 0, 1.2f});
    ASSERT_TRUE(Threshold::ComeOut(first));
    // Both are called at once but share one door. The second has to wait within until the first is
    // through, which the checks after 0.8 s and 3.8 s tell apart.
    ASSERT_TRUE(Threshold::ComeOut(second));
    EXPECT_TRUE(IsWithin(first));
    Live(0.8f);
    EXPECT_TRUE(door.IsActive());
    EXPECT_FALSE(IsWithin(first));
    EXPECT_TRUE(IsWithin(second));
    EXPECT_FALSE(first.IsEnabled());
    Live(3);
    // ComeOut had put the first person within, so the place in the street must have been kept, to
    // lead them back to it.
    EXPECT_LT(Distance(first.object->Position(), street), 0.01f);
    EXPECT_TRUE(first.IsEnabled());
    EXPECT_FALSE(IsWithin(second));
    Live(2);
    EXPECT_FALSE(door.IsActive()) << "it is only painted now";

    ASSERT_TRUE(Threshold::GoIn(first));
    // One second in, the person is still to be seen on the way; they may vanish only at the end of
    // it.
    Live(1);
    EXPECT_TRUE(first.object->IsActive());
    EXPECT_TRUE(door.IsActive());
    Live(1.5f);
    EXPECT_FALSE(first.object->IsActive());
    EXPECT_TRUE(IsWithin(first));

    second.object->SetPosition({20, 0, 0});
    EXPECT_FALSE(Threshold::GoIn(second)) << "it is somewhere else";
}

} // namespace

/*
 * Checks how characters change size and how they come back to normal. The changes come from calls
 * on CharacterStatus, from triggers entered by hand, or from hanging on somebody else. A change
 * takes time, so the tests let the game live on before they read the local scale, and jump the
 * clock to the morning where an effect should end. What a character returns to depends on its
 * record: a child comes back to 0.7, not to 1.
 */
#include "characters/SizeTriggers.h"

#include "actions/Carry.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/Centre.h"
#include "kit/characters/HeldBody.h"
#include "kit/services/Volumes.h"

namespace {

struct Size : CentreTest {
    float Now() const { return player.LocalScale().y; }
    void ExpectSmallUntilMorning(const CharacterStatus& who) {
        game.JumpTo("Tue 03:00");
        // Time spent in the night does not end the effect; the jump to 05:10 does.
        Live(190);
        EXPECT_TRUE(who.isSmall);
        game.JumpTo("Tue 05:10");
        Live(1);
        EXPECT_FALSE(who.isSmall);
        EXPECT_EQ(who.object->LocalScale().y, 1);
    }
};

TEST_F(Size, GoesThereAndBackLittleByLittle) {
    player.Add<RigidBody>().SetKinematic(true);
    status.m_Rigidbody = player.Get<RigidBody>();
    status.ChangeSizeSmall();
    Live(0.4f);
    // Half of the way from 1 to 0.2. The loss is about 0.4 in 0.4 seconds, so the change is
    // gradual and can be turned round midway.
    EXPECT_NEAR(Now(), 0.6f, 0.05f);
    status.ChangeSizeBig(false); // half-way, back to normal
    Live(0.5f);
    EXPECT_EQ(Now(), 1);
    EXPECT_FALSE(status.isSmall || status.isBig);

    status.ChangeSizeSmall();
    // The whole way of 0.8 takes about 0.8 seconds at the pace seen above, so one second is
    // enough.
    Live(1);
    EXPECT_EQ(Now(), 0.2f);
    EXPECT_TRUE(status.isSmall);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::AliceSmall));
    status.ChangeSizeSmall();
    Live(0.2f);
    EXPECT_EQ(Now(), 0.2f) << "cannot be any smaller";
    status.ChangeSizeBig(false);
    Live(1);
    EXPECT_EQ(Now(), 1);

    // From normal size the same call leads to 4; above, from small, it led no further than 1.
    status.ChangeSizeBig(false);
    Live(2);
    EXPECT_EQ(Now(), 4);
    EXPECT_TRUE(status.isBig);
    // Repeating it with false changes nothing at 4. With true it goes on to 5.6, which is 4 * 1.4.
    status.ChangeSizeBig(false);
    Live(0.2f);
    EXPECT_EQ(Now(), 4);
    status.ChangeSizeBig(true);
    Live(2);
    EXPECT_FLOAT_EQ(Now(), 5.6f);
    const float giant = status.m_Rigidbody->Mass();
    // From giant size this leads back to 1, not to 0.2, and the mass comes down with it.
    status.ChangeSizeSmall();
    Live(5);
    EXPECT_EQ(Now(), 1);
    EXPECT_LT(status.m_Rigidbody->Mass(), giant);
}

TEST_F(Size, AMistShrinksOthersUntilTheNextMorning) {
    CharacterStatus& other = game.world.Add("girl").Add<CharacterStatus>();
    SmallTrigger& mist = game.world.Add("mist").Add<SmallTrigger>();
    Collider& body = other.object->Add<SphereCollider>();
    mist.TriggerEnter(player.Add<SphereCollider>());
    mist.TriggerEnter(body);
    EXPECT_EQ(Now(), 1) << "the player passes through";
    ExpectSmallUntilMorning(other);
}

TEST_F(Size, WhoIsCarriedChangesAlongUntilTheNextMorning) {
    CharacterStatus& other = game.world.Add("girl").Add<CharacterStatus>();
    Carry& carry = player.Add<Carry>();
    carry.m_CarryObject = other.object;
    carry.m_Active = true;
    other.object->SetParent(&player);
    status.ChangeSizeSmall();
    Live(1);
    carry.m_Active = false;
    // Let go before measuring, so the scale is the girl's own and not relative to the player she
    // hung on.
    other.object->SetParent(nullptr);
    EXPECT_TRUE(other.isSmall);
    EXPECT_FLOAT_EQ(other.object->LocalScale().y, 0.2f);
    ExpectSmallUntilMorning(other);
}

// Whatever has become meanwhile of what they hung on, and of them.
TEST_F(Size, WhoeverComesOffIsAsLargeAsTheirRecordSays) {
    struct Holder : ComponentOf<Holder> {};
    const struct {
        const char* name;
        void (*change)(CharacterStatus&);
        float size;
    } kCases[] = {{"usual", [](CharacterStatus&) {}, 1},
                  {"shrinks", [](CharacterStatus& who) { who.ChangeSizeSmall(); }, 0.2f},
                  {"child", [](CharacterStatus& who) { who.ChangeBodySize(true); }, 0.7f}};
    // The change comes either just before somebody is taken or while they are held, as the two
    // orders could leave different sizes behind.
    for (const bool isHeldFirst : {false, true})
        for (const auto& each : kCases) {
            SCOPED_TRACE(each.name);
            Object& horse = game.world.Add("horse");
            auto& girl = game.world.Add("girl").Add<CharacterStatus>([](auto& it) { it.Sex = 1; });
            Holder& holder = horse.Add<Holder>();
            Live(0.1f);
            if (!isHeldFirst) each.change(girl);
            HeldBody::Take(*girl.object, holder, {.parent = &horse});
            // The horse grows while the girl hangs on it. Had she kept its scale, the one who
            // shrinks would come off at 0.2 * 4 = 0.8 and not at 0.2.
            horse.SetLocalScale(Vec3{4});
            if (isHeldFirst) each.change(girl);
            // Shorter than the 0.8 seconds or so that shrinking takes, so she is let go while it
            // is still going on.
            Live(0.3f);
            HeldBody::LetGo(*girl.object, holder);
            Live(5);
            EXPECT_FLOAT_EQ(girl.object->LocalScale().y, each.size);
        }
}

TEST_F(Size, OneLeavesTheRoomAsAChildUntilTheNextVisitOrMorning) {
    constexpr float kChild = 0.7f;
    ChangeBodyTrigger& room =
        MakeVolume(game.world.Add("playroom"), {4, 4, 4}, {0, 1, 0}).Add<ChangeBodyTrigger>();
    Collider& body = player.Add<SphereCollider>();
    status.Sex = 1;
    const auto visit = [&] {
        // The room ends at x = 2, so the player stands just outside with the collider reaching in.
        player.SetPosition({2.3f, 0, 0});
        room.TriggerEnter(body);
        Live(0.5f);
        // The second entry belongs to the same visit and must not turn the player back again.
        room.TriggerEnter(body); // narrower, it has come in once more
        player.SetPosition({});
        Live(0.5f);
        const float inside = Now();
        player.SetPosition({5, 0, 0}); // without an exit, as by the travel menu
        Live(0.5f);
        EXPECT_EQ(Now(), inside);
    };
    // Every visit turns the size over: child, normal, child.
    for (const float size : {kChild, 1.f, kChild}) {
        visit();
        EXPECT_FLOAT_EQ(Now(), size);
    }
    status.ChangeSizeSmall();
    Live(1);
    EXPECT_EQ(Now(), 0.2f);
    // The way back from small ends at the child's 0.7, because the last visit is still in force
    // until the morning.
    status.ChangeSizeBig(false);
    Live(1);
    EXPECT_FLOAT_EQ(Now(), kChild) << "a child again";
    game.JumpTo("Tue 05:10");
    Live(0.1f);
    EXPECT_EQ(player.LocalScale(), Vec3{1});
}

TEST_F(Size, HeadsGrowTwiceButOnceInTheSameMist) {
    Object& girl = game.world.Add("girl");
    auto& other = girl.Add<CharacterStatus>([](CharacterStatus& it) { it.ID = 3; });
    other.Headtrm = girl.AddChild("head");
    Collider& body = girl.Add<SphereCollider>();
    // Both mists bear the same name, so it has to be the trigger itself that is remembered.
    BigFaceTrigger &mist = game.world.Add("mist").Add<BigFaceTrigger>(),
                   &next = game.world.Add("mist").Add<BigFaceTrigger>();
    // The second entry into the same mist adds nothing: the head stops at 4, and the other mist
    // takes it to 12.
    for (int i = 0; i < 2; ++i) mist.TriggerEnter(body);
    Live(2);
    EXPECT_EQ(other.Headtrm->LocalScale().x, 4);
    next.TriggerEnter(body);
    Live(5);
    EXPECT_EQ(other.Headtrm->LocalScale().x, 12);
    mist.TriggerEnter(player.Add<SphereCollider>());
    EXPECT_FALSE(status.isBigFace1) << "the player passes through";
}

} // namespace

// Anybody and anything of the game can be made in one call, is complete, and goes without a trace.
#include "characters/People.h"

#include "CpuTime.h"
#include "OpenField.h"
#include "Player.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Heap.h"
#include "engine/objects/Resources.h"
#include "engine/render/Light.h"
#include "kit/characters/Health.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "npc/CharacterAI.h"
#include "props/Props.h"
#include "world/doors/DoorOpen.h"
#include "world/effects/FirePos.h"

namespace {

TEST(People, AreAsStrongAndAsYoungAsTheCastSays) {
    Game game;
    Content content{game};
    Object& street = game.world.Add("Street");
    const struct {
        const char* name;
        float health;
        bool isChild, isSafe;
    } cases[] = {{"MobGirl_01", 100, false, false},
                 {"MobBoy_Child_102", 60, true, true},
                 {"Enemy/KumityoMomogumi", 140, false, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const Object& person = AddCharacter(street, each.name, {});
        // The components are read only after a first frame has passed.
        game.Advance(0.02f);
        const auto& health = *person.Get<Health>();
        EXPECT_EQ(health.m_CurrentHealth, each.health);
        EXPECT_EQ(health.m_Muteki, each.isSafe);
        EXPECT_EQ(person.Get<CharacterStatus>()->isChild, each.isChild);
    }
}

class GuestsTest : public PlayerTest {
protected:
    const Vec3 place{70, 0, -16};
};

// Lets a guest sit down on a chair, removes both in the next frame, and repeats this until
// anything left behind would add up. It watches three things at once: the number of objects, the
// heap, and how often a visit takes too long.
TEST_F(GuestsTest, WhoComesAndGoesLeavesNothingBehind) {
    Object& party = game.world.Add("Party");
    int late = 0; // would be felt; now and then the machine itself stops for a while
    const auto visit = [&](int times) {
        for (int i = 0; i < times; ++i) {
            const double start = CpuMilliseconds();
            Object& guest = AddCharacter(party, "taxido_whitefacenum1", place);
            Object& chair = *AddProp(party, "Obj/Obj_ChairDiningA", place);
            guest.Get<Sit>()->SetSitObject(chair.GetBelow<SitObject>());
            guest.Get<Sit>()->StartAbility();
            late += CpuMilliseconds() - start > 4 * kSlack;
            game.Advance(1 / 30.f);
            const double end = CpuMilliseconds();
            guest.Destroy();
            chair.Destroy();
            // Called by hand inside the timed part, so that the cost of clearing away what was
            // destroyed is measured as well.
            game.world.EndFrame();
            late += CpuMilliseconds() - end > 4 * kSlack;
        }
    };
    // The counts are taken only after this long run, so that what is made once and kept does not
    // look like something left behind.
    visit(1350); // the first ones fill caches and lists
    const World::Count count = game.world.CountAll();
    const size_t heap = HeapInUse();
    // Slow visits of the warm-up do not count against the limit below.
    late = 0;
    visit(450);
    // One object left per visit would add 450 and fail clearly.
    EXPECT_LT(game.world.CountAll().objects, count.objects + 10); // some speak for the first time
    // Spread over 450 visits the allowance is about 555 bytes for each.
    EXPECT_LT(HeapInUse(), heap + 250'000); // lists double now and then; somebody left takes more
    EXPECT_LE(late, 5);
}

TEST_F(GuestsTest, FurnitureIsCompleteWhoeverMakesIt) {
    const auto add = [&](const char* path) { return AddProp(game.world.Add("Room"), path, place); };
    EXPECT_TRUE(add("Obj/Obj_SofaBlue")->GetBelow<SitObject>()->CanSit());
    EXPECT_TRUE(add("Obj/BedSingleA")->GetBelow<SleepObject>()->CanSleep());
    EXPECT_TRUE(add("Obj/WallLamp")->GetBelow<Light>());
    EXPECT_TRUE(add("Obj/Obj_Fire")->GetBelow<FirePos>());
}

TEST_F(GuestsTest, ANinjaHasADoubleWhoDoesTheSame) {
    const World::Count before = game.world.CountAll();
    Press("Bunshin");
    EXPECT_FALSE(game.world.FindTagged("Bunshin")) << "only ninjas know how";
    player->Get<CharacterAI>()->ChangeCloth(Cloth::NinjaKunoichi, false);
    Live(0.1f);
    Press("Bunshin");
    const Ref<Object> other = game.world.FindTagged("Bunshin");
    ASSERT_TRUE(other);
    const Vec3 start = player->Position(), itsStart = other->Position();
    EXPECT_NEAR(Distance(start, itsStart), 0.5f, 0.2f);
    Push("Vertical", 1, 1);
    EXPECT_GT(Distance(player->Position(), start), 1);
    EXPECT_GT(Distance(other->Position(), itsStart), 1);
    EXPECT_EQ(player->tag, "Player");
    EXPECT_EQ(System().m_Character, player);
    // Far from where the double stands, so it has to catch up rather than merely copy the steps.
    player->Get<CharacterController>()->SetPosition({40, 0, 0});
    Live(0.1f);
    EXPECT_LT(Distance(player->Position(), other->Position()), 2) << "comes along";
    Press("Bunshin");
    EXPECT_FALSE(other);
    // Brings the double back, so that the change of clothes has one to remove.
    Press("Bunshin");
    player->Get<CharacterAI>()->ResetCloth(false);
    Live(0.1f);
    EXPECT_FALSE(game.world.FindTagged("Bunshin")) << "is no ninja any more";
    player->Get<CharacterAI>()->ChangeCloth(Cloth::NinjaKunoichi, false);
    Live(0.1f);
    Press("Bunshin");
    EXPECT_TRUE(game.world.FindTagged("Bunshin"));
    ChangeCharacter();
    EXPECT_FALSE(game.world.FindTagged("Bunshin")) << "somebody else is played";
    Live(3);
    // The counts are unsigned; as doubles their difference may go either way without wrapping
    // round.
    EXPECT_NEAR(double(game.world.CountAll().objects), double(before.objects), 30);
}

class DoorsTest : public OpenField {
protected:
    Content content{game};
};

TEST_F(DoorsTest, EveryDoorOpensForWhoComesAndShutsBehindThem) {
    Object& walker = AddCharacter(game.world.Add("Street"), "MobGirl_01", {});
    // With the agent off, only the calls to Move below drive the walker.
    walker.Get<NavMeshAgentBridge>()->SetEnabled(false);
    auto& legs = *walker.Get<RigidbodyCharacterController>();
    // Takes the doors from the list of resources, so a new one whose path starts this way is
    // tested without a change here.
    for (const std::string& path : game.resources.Paths()) {
        if (!path.starts_with("Obj/Door")) continue;
        SCOPED_TRACE(path);
        Object& frame = *AddProp(game.world.Add("Room"), path);
        // A door with a child called Leaf is passed 0.44 to the left of the middle, the others
        // straight through it.
        const bool hasFixedHalf = frame.Child("Leaf");
        legs.SetPosition({hasFixedHalf ? -0.44f : 0, 0, -4});
        const auto* door = frame.GetBelow<DoorOpen>();
        ASSERT_TRUE(door);
        Live(0.5f);
        EXPECT_FALSE(door->Open);
        legs.Move(0, 1, {});
        Live(3);
        legs.Move(0, 0, {});
        // From -4 to beyond 2 is more than 6 in three seconds, which somebody held up by the door
        // does not manage.
        EXPECT_GT(walker.Position().z, 2) << "stands before the door";
        Live(8);
        EXPECT_FALSE(door->Open);
        // Gone at once, since the next door is put in the same place and must not find this one
        // there.
        frame.DestroyNow();
    }
}

} // namespace

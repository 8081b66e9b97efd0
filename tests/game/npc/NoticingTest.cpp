/*
 * Tests who notices whom: people who look up at the player, the player who looks at the nearest
 * person, animals that hurry off, and distant people who are hidden when pictures come slowly. The
 * tests put the player at chosen distances from somebody at z = -100 and let frames pass, so that
 * the triggers can respond. They then read the state of the components that do the looking,
 * walking or hiding.
 */
#include "conversation/ChatEvent.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "kit/Layers.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/CharacterAI.h"
#include "npc/senses/AI_SpeedUpTrigger.h"
#include "npc/senses/CharacterAI_SubTrigger.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/UniFPSCounter.h"

namespace {

class NoticingTest : public CentreTest {
protected:
    NoticingTest() {
        status.Headtrm = player.AddChild("Head", {0, 1.5f, 0});
        player.Add<RigidBody>().SetKinematic(true);
        CharacterAI_SubTrigger::AddTo(player);
        look->SetEnabled(false);
        somebody.SetLayer(Layer::Player);
        somebody.Add<CapsuleCollider>();
        somebody.Add<CharacterStatus>();
        somebody.Add<ChatEvent>();
    }
    // The move is a jump, and the 20 frames after it give the triggers time to find out who has
    // come into or gone out of their reach.
    void GoTo(Vec3 place) {
        player.SetPosition(place);
        Frames(20);
    }

    Object& somebody = game.world.Add("Somebody", {60, 0, -100});
    Ref<LookAtIK> look = somebody.Add<LookAtIK>();
};

TEST_F(NoticingTest, SomebodyLooksUpEachTimeThePlayerComesAndThenAheadAgain) {
    // Somebody stands at z = -100 and looks towards +z. So -105 is 5 behind, -95 is 5 in front,
    // and -80 is in front but 20 away, which is too far.
    GoTo({60, 0, -105});
    EXPECT_FALSE(look->IsEnabled()) << "has no eyes behind";
    // The second visit shows that the look is set off anew once the player has gone out of reach
    // and come back.
    for (int visit = 0; visit < 2; ++visit) {
        GoTo({60, 0, -80});
        EXPECT_FALSE(look->IsEnabled());
        GoTo({60, 0, -95});
        EXPECT_TRUE(look->IsEnabled());
        EXPECT_EQ(look->Target, status.Headtrm);
        Frames(90);
        EXPECT_FALSE(look->IsEnabled()) << "one does not stare";
    }
}

TEST_F(NoticingTest, ThePlayerLooksAtOnceAtWhoeverIsNearest) {
    auto& voice = player.Add<ChatEvent>();
    auto& eyes = player.Add<LookAtIK>();
    const auto choose = [&](bool on) {
        SettingManager::Instance()->LookAtNearCharacter = on;
        voice.LookAround();
    };
    somebody.tag = "Character 1";
    // The copy is made after the tag is set, so both carry it. They then stand 1.5 and 1 from the
    // player, and the copy is the nearer one.
    Object& other = game.world.Copy(somebody);
    somebody.SetPosition({61.5f, 0, -105});
    other.SetPosition({59, 0, -105});
    GoTo({60, 0, -105});
    choose(true);
    EXPECT_TRUE(eyes.IsEnabled());
    EXPECT_EQ(eyes.Target, &other);
    choose(false);
    EXPECT_FALSE(eyes.IsEnabled());
    GoTo({60, 0, -80});
    choose(true);
    EXPECT_FALSE(eyes.IsEnabled()) << "there is nobody";
}

TEST_F(NoticingTest, SomeHurryForAWhileWhenAnybodyComesNear) {
    const NavAgent& legs = somebody.Add<NavAgent>([](NavAgent& agent) { agent.Speed = 0.35f; });
    somebody.Add<CharacterAI>();
    somebody.Get<CharacterStatus>()->isAnimal = true;
    AI_SpeedUpTrigger::AddTo(somebody, 1.2f);
    player.Add<CapsuleCollider>();
    // At a distance of 5 nothing happens, at 2 the speed rises. It falls back within 7 seconds
    // although the player is not moved away.
    GoTo({60, 0, -95});
    EXPECT_FLOAT_EQ(legs.Speed, 0.35f);
    GoTo({60, 0, -98});
    EXPECT_FLOAT_EQ(legs.Speed, 1.2f);
    Live(7);
    EXPECT_FLOAT_EQ(legs.Speed, 0.35f);
}

TEST_F(NoticingTest, ASlowComputerHidesOnlyThoseBehindWallsSooner) {
    game.world.Add("Camera", {0, 1.6f, 0}).Add<Camera>();
    game.world.Add("Wall", {0, 2, 20}).Add<BoxCollider>().Size = {20, 4, 0.2f};
    const auto add = [&](Vec3 at) -> const CharacterAI& {
        Object& one = game.world.Add("One", at);
        one.Add<CharacterStatus>();
        return one.Add<CharacterAI>();
    };
    // Both are 38 from the player. The wall at z = 20 stands between the player and the first,
    // while nothing stands before the second, so the distance alone cannot explain a difference.
    const CharacterAI &behind = add({0, 0, 38}), &inOpen = add({-38, 0, 0});
    GoTo({});
    // Thirty pictures a second, then five, then thirty again. The last row makes sure that whoever
    // was hidden comes back when the computer recovers.
    const struct {
        float seconds; // for a picture
        bool isHidden;
    } kTimes[] = {{1 / 30.f, false}, {1 / 5.f, true}, {1 / 30.f, false}};
    for (const auto& time : kTimes) {
        for (int i = 0; i < 60; ++i) UniFPSCounter::Instance()->Note(time.seconds, true);
        Frames(20);
        EXPECT_EQ(behind.LoopControl, time.isHidden) << time.seconds;
        EXPECT_FALSE(inOpen.LoopControl) << time.seconds;
    }
}

} // namespace

#include "conversation/ChatEvent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "game/Centre.h"
#include "kit/Layers.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/senses/CharacterAI_SubTrigger.h"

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
    void GoTo(Vec3 place) {
        player.SetPosition(place);
        Frames(20);
    }

    Object& somebody = game.world.Add("Somebody", {60, 0, -100});
    Ref<LookAtIK> look = somebody.Add<LookAtIK>();
};

TEST_F(NoticingTest, SomebodyLooksUpEachTimeThePlayerComesAndThenAheadAgain) {
    GoTo({60, 0, -105});
    EXPECT_FALSE(look->IsEnabled()) << "has no eyes behind";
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

} // namespace

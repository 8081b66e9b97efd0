// Toys that shoot, as this town has them.
#include "GameTest.h"

#include "actions/combat/shots/SeekingShot.h"
#include "actions/combat/shots/ToyBlast.h"
#include "actions/combat/shots/ToyGun.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Yard.h"

namespace {

// Lets shots, blasts and toy guns loose on simple targets and reads the result from their health,
// which starts at 100. Loose shots and blasts meet the boxes built by AddSomebody. Guns go through
// the bag and the hands instead: take the toy, pick up foam, use it, then let time pass.
class ShotsTest : public GameTest {
protected:
    Health& AddSomebody(const char* tag, Vec3 at) {
        Object& somebody = game.world.Add("Somebody", at);
        somebody.tag = tag;
        somebody.Add<BoxCollider>([](BoxCollider& box) {
            // Half the height, so the box stands on the given point and a shot at height 1 meets
            // it.
            box.Center = {0, 0.9f, 0};
            box.Size = {0.4f, 1.8f, 0.4f};
        });
        somebody.Add<CharacterStatus>();
        return somebody.Add<Health>();
    }
};

TEST_F(ShotsTest, ASeekingShotFindsWhoeverIsMostAheadOfIt) {
    game.resources.Register("Shot", [](Object& shot) { shot.Add<SeekingShot>(); });
    const Health &ahead = AddSomebody("Enemy", {2, 0, 10}),
                 &aside = AddSomebody("Enemy", {-9, 0, 6}),
                 &neighbour = AddSomebody("Character 1", {0, 0, 14});
    // Flies north at 6, far enough in 4 s to reach all three. The neighbour is straight ahead but
    // has no enemy's tag. Of the enemies, one is about 11 degrees off the course and the other
    // about 56.
    Projectile::Launch("Shot", {0, 1, 0}, {0, 0, 6}, nullptr);
    Live(4);
    EXPECT_LT(ahead.m_CurrentHealth, 100);
    EXPECT_EQ(aside.m_CurrentHealth, 100);
    EXPECT_EQ(neighbour.m_CurrentHealth, 100);
}

TEST_F(ShotsTest, WhoeverSetsOffABlastFeelsAThirdOfIt) {
    const Health &player = AddSomebody("Player", {0, 0, 0}),
                 &other = AddSomebody("Enemy", {0, 0, 0});
    auto& blast = game.world.Add("Blast").Add<ToyBlast>();
    blast.m_DamageAmount = 60;
    // Both stand on the same spot, so distance cannot explain the difference: 60 / 3 = 20 for the
    // one who set it off, the full 60 for the other.
    blast.Explode(player.object.Get());
    EXPECT_NEAR(player.m_CurrentHealth, 80, 0.01f);
    EXPECT_NEAR(other.m_CurrentHealth, 40, 0.01f);
}

TEST_F(ItemsTest, APistolHitsHarderInAnOfficersHands) {
    AddThing<ToyGun>("Pistol", [](ToyGun& gun) { gun.m_HitscanDamageAmount = 2; });
    Take("Pistol");
    Bag().PickupItem(Type("Foam").m_ID, 12, false, true);
    const Health& post = AddPost({0, 0, 4});
    girl->name = "Hana(Player";
    Hands().TryUse();
    Live(1.5f);
    EXPECT_EQ(post.m_CurrentHealth, 98);
    // The name was already set for the first shot, which took just 2. With these clothes the
    // second must take more than 18.
    girl->Add<Looks>().Worn = "MobGirl_Keikan";
    Hands().TryUse();
    Live(1.5f);
    EXPECT_LT(post.m_CurrentHealth, 80);
}

// It also ends by itself when nothing is left.
TEST_F(ItemsTest, AnAutomaticToyFiresOnForAMomentAfterTheButton) {
    AddThing<ToyGun>("Blaster", [](ToyGun& gun) {
        gun.m_IsAutomatic = true;
        gun.m_FireRate = 10;
    });
    Take("Blaster");
    Bag().PickupItem(Type("Foam").m_ID, 12, false, true);
    const auto left = [&] { return Bag().GetItemCount(Type("Blaster"), true); };
    Hands().TryUse();
    Live(1.3f);
    Hands().StopUse();
    const int atRelease = left();
    // The count must fall after the release and then stay put, so foam has to be left at that
    // moment. The last use is never released and must end on the empty toy.
    Live(0.4f);
    const int soonAfter = left();
    Live(1);
    EXPECT_LT(atRelease, 12);
    EXPECT_LT(soonAfter, atRelease);
    EXPECT_EQ(left(), soonAfter);
    Hands().TryUse();
    Live(4);
    EXPECT_EQ(left(), 0);
    EXPECT_FALSE(Bag().GetCurrentItem()->IsInUse());
}

} // namespace

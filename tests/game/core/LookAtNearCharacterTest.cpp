/*
 * Checks whom the player's head turns to. LookAtNearCharacter sets the target of the player's
 * LookAtIK and switches it on or off, and LookedAt reads the outcome after kFrameSlots frames,
 * with a disabled LookAtIK counting as nobody. People differ just in tag and distance.
 */
#include "core/LookAtNearCharacter.h"

#include "engine/physics/Collider.h"
#include "game/Centre.h"
#include "kit/Layers.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/settings/SettingManager.h"

namespace {

class LookAtNearCharacterTest : public CentreTest {
protected:
    Object& AddSomebody(const char* tag, float ahead) {
        Object& one = game.world.Add(tag, {0, 0, ahead});
        one.tag = tag;
        one.SetLayer(Layer::Player);
        one.Add<SphereCollider>();
        one.Add<CharacterStatus>();
        return one;
    }
    Object* LookedAt() {
        Frames(SystemManager::kFrameSlots);
        return look.IsEnabled() ? look.Target.Get() : nullptr;
    }

    LookAtIK& look = player.Add<LookAtIK>();
};

TEST_F(LookAtNearCharacterTest, TakesTheNearestOfTheTownsPeopleUntilTheyAreFar) {
    system.object->Add<LookAtNearCharacter>();
    look.SetEnabled(false);
    Object& far = AddSomebody("Character 1", 1.5f);
    Object& near = AddSomebody("Character 1", 1);
    // The enemy is the closest at 0.5 but must be ignored for its tag, so the one at 1 wins.
    AddSomebody("Enemy", 0.5f);
    EXPECT_EQ(LookedAt(), nullptr);
    SettingManager::Instance()->LookAtNearCharacter = true;
    EXPECT_EQ(LookedAt(), &near);
    near.DestroyNow();
    EXPECT_EQ(LookedAt(), &far);
    // At 7 nobody is near enough, and the target must be dropped, not kept from before.
    far.SetPosition({0, 0, 7});
    EXPECT_EQ(LookedAt(), nullptr);
    far.SetPosition({0, 0, 1});
    EXPECT_EQ(LookedAt(), &far);
    SettingManager::Instance()->LookAtNearCharacter = false;
    EXPECT_EQ(LookedAt(), nullptr);
}

} // namespace

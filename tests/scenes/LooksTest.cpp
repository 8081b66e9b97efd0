// Whom the player has designed is the one who is met.
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "creator/CharaLook.h"
#include "engine/objects/Scenes.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Town.h"

namespace {

constexpr int kCrown = 12;
constexpr const char* kBoy = "Boku_Uniform1(Player";

// Starts with a look that exists in save slot 1 and nowhere else: the live one is written there
// and then emptied. A crown seen later must therefore have been read from the slot.
struct LooksTest : PlayingTest {
    LooksTest() {
        CharaLook& boy = CharaLooks::Live()[0];
        boy = {.HairAcceNum = kCrown, .Cname = "Momo"};
        EXPECT_TRUE(CharaLooks::Save(1));
        boy = {};
        SettingManager::Instance()->Slot = 1;
    }
    // Takes null as well, for a character who is not in the scene.
    static bool HasCrown(Object* who) { return who && who->Below("Accessory"); }
    void Go(const char* scene) {
        game.scenes.Load(scene);
        Frames(2);
    }

    Content content{game, TownCache()};
};

TEST_F(LooksTest, WavesOnTheTitleOfItsSlotAlone) {
    Go("Title");
    EXPECT_TRUE(HasCrown(game.world.Find(kBoy)));
    // The scene is not loaded again: two frames must be enough for the figure on the title to
    // follow the slot.
    SettingManager::Instance()->Slot = 2;
    Frames(2);
    EXPECT_FALSE(HasCrown(game.world.Find(kBoy)));
}

TEST_F(LooksTest, LivesInTheTownAndGoesAlongToAnotherSlot) {
    Go("velmaren");
    Object& boy = *System().ChangeCharacter[0];
    EXPECT_TRUE(HasCrown(&boy));
    EXPECT_EQ(boy.Get<CharacterStatus>()->Name, "Momo");
    ASSERT_TRUE(Ref(boy.Get<CharacterAI>())->ChangeCloth(Cloth::Yukata, false));
    // New clothes must not cost the boy his crown.
    EXPECT_TRUE(HasCrown(&boy));
    CharacterBaseManager::Instance()->ChangeMask(boy);
    EXPECT_TRUE(boy.Below("Mask"));
    // Into another slot than the one he came from, so crown and name have to be carried over
    // together with the new clothes and mask.
    SaveGameManager::Instance()->Save(2, true);
    Frames(30);
    EXPECT_EQ(CharaLooks::Of(2)[0].HairAcceNum, kCrown);
    EXPECT_EQ(CharaLooks::Of(2)[0].MaskNum, 1);
    EXPECT_EQ(CharaLooks::Of(2)[0].Cname, "Momo");
    EXPECT_EQ(CharaLooks::Of(2)[0].Clothes(), int(Cloth::Yukata));
    // A slot nobody saved to must still hold the plain look.
    EXPECT_EQ(CharaLooks::Of(0)[0].HairAcceNum, 0);
    // The same call that put the mask on takes it off the second time.
    CharacterBaseManager::Instance()->ChangeMask(boy);
    EXPECT_FALSE(boy.Below("Mask")) << "off again";
}

} // namespace

/*
 * Checks how the looks of five characters are saved to slots, loaded, deleted and turned into a
 * dressed person. The tests change the looks in CharaLooks::Live(); Save and Write put them into a
 * slot, Load brings a slot back, and Of reads one for comparison. References taken from Live() are
 * used again after a Load, so loading has to fill the same objects instead of replacing them.
 * Several tests also put a saved game into the slot, because clothes and names are kept there too
 * and have to agree with the design.
 */
#include "creator/CharaLook.h"

#include "art/people/Somebody.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/Data.h"
#include "engine/store/Store.h"
#include "game/persistence/Village.h"
#include "persistence/saves/SavedRecords.h"
#include "persistence/saves/SlotPreview.h"

#include <gtest/gtest.h>

namespace {

constexpr int kBoy = 0, kGirl = 1;

using Rows = std::vector<std::vector<int>>; // of colours: clothes, and two for them

struct LookTest : testing::Test {
    LookTest() {
        RuntimeInitializer::InitializeBeforeSceneLoad();
        // Runs after all members are built, so the game is there. Live() belongs to no fixture,
        // and loading slot 0 sets it afresh for each test.
        CharaLooks::Load(0);
    }
    // Dresses from the live look as it is at the call, so a change shows without being saved
    // first.
    art::Person Person(int chara) const {
        return Dressed(wardrobe, CharaLooks::Live()[size_t(chara)], chara, own);
    }

    Game game;
    // Has to stand before own, which is made from it.
    const art::Wardrobe wardrobe{DataPath("people")};
    const art::Person own = art::Somebody(wardrobe, 8, true, 13, "blazer girl");
};

TEST_F(LookTest, EachChoiceIsInTheWardrobe) {
    for (int chara = 0; chara < 5; ++chara)
        for (const LookPart part : {LookPart::Cloth, LookPart::Hair, LookPart::Face, LookPart::Eye,
                                    LookPart::Glasses, LookPart::Mask, LookPart::HairAcce})
            for (const LookOffer& offer : OffersOf(part, chara)) {
                // An empty key passes, and otherwise it is enough that one of the four kinds knows
                // the key.
                EXPECT_TRUE(offer.key.empty() || wardrobe.FindOutfit(offer.key) ||
                            wardrobe.FindHair(offer.key) || wardrobe.FindFace(offer.key) ||
                            wardrobe.FindWorn(offer.key))
                    << offer.key;
                EXPECT_NE(NameOf(part, offer), offer.name) << offer.key;
            }
}

TEST_F(LookTest, SlotsKeepTheirOwnLooks) {
    CharaLook& boy = CharaLooks::Live()[kBoy];
    CharaLook& girl = CharaLooks::Live()[kGirl];
    girl.HairNum = 12;
    girl.SetClothColor(1, 23); // the first one stays the outfit's
    boy.ClothNum = int(Cloth::Yukata);
    // Patterns are kept by outfit, so this 2 belongs to the Yukata alone.
    boy.MateUVOffsetNum[boy.ClothNum] = 2;
    ASSERT_TRUE(CharaLooks::Save(1));

    // Nothing was saved in slot 2, so the defaults have to come back and nothing of slot 1 may
    // remain.
    CharaLooks::Load(2);
    EXPECT_EQ(girl.HairNum, 21);
    EXPECT_EQ(girl.ClothColor(1), CharaLook::kOwn);
    EXPECT_EQ(boy.ClothNum, int(Cloth::SeihukuA));

    CharaLooks::Load(1);
    const art::Person she = Person(kGirl);
    EXPECT_NE(she.hair.find("_hnum12"), std::string::npos);
    // Zero means undyed: colour 0 was never chosen, while colour 1 went through the palette as 23.
    EXPECT_EQ(she.dyes[0], 0u);
    EXPECT_EQ(she.dyes[1], PaletteColor(23));
    EXPECT_EQ(Person(kBoy).pattern, 2);
    girl.ClothNum = int(Cloth::Gym);
    EXPECT_EQ(Person(kGirl).dyes[1], 0u); // each outfit has its own
}

TEST_F(LookTest, DeletedLooksCanBeDesignedAgain) {
    CharaLook& girl = CharaLooks::Live()[kGirl];
    girl.HairNum = 12;
    ASSERT_TRUE(CharaLooks::Save(1));
    CharaLooks::DeleteSaveData(1);
    // Loading ends the deletion: the same hair 12 that was deleted can be chosen and saved again
    // afterwards.
    CharaLooks::Load(1); // the creator opens
    EXPECT_EQ(girl.HairNum, 21);

    girl.HairNum = 12;
    ASSERT_TRUE(CharaLooks::Save(1));
    CharaLooks::Load(1);
    EXPECT_EQ(girl.HairNum, 12);
}

// Hair 12 and colour 23 are still in the live look after the deletion, yet Write must store the
// defaults in their place. Only what is chosen later, here the glasses, gets through, and Worn
// alone does not make a slot count as designed.
TEST_F(LookTest, DeletedLooksStayDeletedInAnySlotWhileOthersAreChosen) {
    CharaLook& girl = CharaLooks::Live()[kGirl];
    girl.HairNum = 12;
    girl.SetClothColor(0, 23);
    ASSERT_TRUE(CharaLooks::Save(1));
    ASSERT_TRUE(CharaLooks::DeleteSaveData(1));
    girl.Worn = int(Cloth::Yukata); // as people do in the town
    CharaLooks::Write(1);
    EXPECT_FALSE(CharaLooks::AreDesigned(1));
    girl.GlassesNum = 2;
    // Slot 2 is not the one that was deleted, but the old looks must not slip into it either.
    for (const int slot : {1, 2}) {
        CharaLooks::Write(slot);
        const CharaLook saved = CharaLooks::Of(slot)[kGirl];
        EXPECT_EQ(saved.HairNum, 21) << slot;
        EXPECT_TRUE(saved.ClothMateColor.empty()) << slot;
        EXPECT_EQ(saved.GlassesNum, 2) << slot;
    }
}

TEST_F(LookTest, AGameThatIsSavedAfterAllSavesHaveGoneKeepsItsLooks) {
    Village town(Village::NewGame);
    CharaLooks::Live()[kGirl].HairNum = 12;
    town.Save(0);
    // Copied first, so that deleting keys cannot disturb the loop over them.
    const SavedValues::Texts all = *game.store.AllTexts();
    for (const auto& [key, text] : all) game.store.Delete(key);
    game.store.DeleteFile("CharacterStatusAll_Slot0.txt");
    // The looks have not changed since the first save, but they must be written again because the
    // slot no longer holds them.
    town.Save(0);
    EXPECT_EQ(CharaLooks::Of(0)[kGirl].HairNum, 12);
}

TEST_F(LookTest, WhatAnotherWindowHasDesignedMeanwhileStaysBesideWhatIsChangedHere) {
    Village(Village::NewGame).Save(1);
    CharaLooks::LoadToDesign(1);
    // Plays the other window: it writes hair and colours straight to the store, and clothes and
    // the boy's name through the saved game, without touching the live looks.
    const auto changeElsewhere = [&] {
        game.store.Save("_Chara1_Slot1HairNum", std::vector{5, 12});
        // For outfit 3 the colours 23 and 24.
        game.store.Save("_Chara1_Slot1ClothMateColor", Rows{{3, 23, 24}});
        SavedGame played(1);
        CharacterBaseManager::SaveClothes(played, {int(Cloth::Yukata), int(Cloth::Yukata)});
        CharacterRecord boy = *StatusOf(played, Village::kBoy);
        boy.Name = "Ren", boy.NameChange = true;
        SaveStatus(played, boy);
        ASSERT_TRUE(game.store.SaveTogether([&] { played.WriteTo(1); }));
    };
    changeElsewhere();
    const CharaLooks::Five theirs = CharaLooks::Of(1);
    ASSERT_TRUE(CharaLooks::Save(1));
    EXPECT_TRUE(CharaLooks::Of(1) == theirs) << "nobody has touched anything here";

    CharaLook& girl = CharaLooks::Live()[kGirl];
    girl.HairNum = 13;
    girl.ClothNum = int(Cloth::Gym);
    girl.SetClothColor(0, 24);
    girl.Cname = "Momo";
    ASSERT_TRUE(CharaLooks::Save(1));
    const CharaLooks::Five both = CharaLooks::Of(1);
    EXPECT_EQ(both[kBoy], theirs[kBoy]);
    EXPECT_EQ(both[kGirl].HairNum, 13);
    EXPECT_EQ(both[kGirl].Clothes(), int(Cloth::Gym));
    // One row is the other window's for outfit 3, the other is for Gym, coloured here.
    EXPECT_EQ(both[kGirl].ClothMateColor.size(), 2u);
    EXPECT_EQ(both[kGirl].Cname, "Momo");

    // Stores hair 12 over the 13 saved above. The live look still says 13, but that no longer
    // counts as a change after a successful save, so the next one leaves 12 alone.
    changeElsewhere();
    ASSERT_TRUE(CharaLooks::Save(1));
    EXPECT_EQ(CharaLooks::Of(1)[kGirl].HairNum, 12) << "what was saved here is not changed again";
}

TEST_F(LookTest, WhatASlotHoldsIsCheckedBeforeItIsWorn) {
    // One list serves the characters in order, so 999 is the boy's and has to become 0.
    game.store.Save("_Chara1_Slot1HairNum", std::vector{999, -7});
    game.store.Save("_Chara1_Slot1ClothNum", std::vector{int(Cloth::Swim)});
    game.store.Save("_Chara0_Slot1ClothMateColor", Rows{{0, 17, -1}});
    game.store.Save("_Chara0_Slot1Cname", "　 "); // earlier versions took blanks
    CharaLooks::Load(1);
    const CharaLook& boy = CharaLooks::Live()[kBoy];
    EXPECT_EQ(boy.HairNum, 0);
    EXPECT_EQ(boy.ClothNum, int(Cloth::SeihukuA));
    EXPECT_EQ(boy.ClothColor(0), CharaLook::kOwn);
    EXPECT_EQ(boy.Cname, "");
}

// The chosen numbers stay as they are and only the outfit changes: Syujutsu takes the accessory
// but leaves the glasses, Sentai takes the glasses as well and closes the choice of hair.
TEST_F(LookTest, FullHeadsTakeNoHatsAndGlasses) {
    CharaLook& boy = CharaLooks::Live()[kBoy];
    boy.GlassesNum = 3;
    boy.HairAcceNum = 8;
    EXPECT_FALSE(Person(kBoy).accessory.empty());
    boy.ClothNum = int(Cloth::Syujutsu);
    EXPECT_TRUE(Person(kBoy).accessory.empty());
    EXPECT_FALSE(Person(kBoy).glasses.empty());
    boy.ClothNum = int(Cloth::Sentai);
    EXPECT_TRUE(Person(kBoy).glasses.empty());
    EXPECT_FALSE(CanWear(LookPart::Hair, boy));
}

TEST_F(LookTest, ANameTypedBeforeTheFirstMondayLeavesTheSlotFree) {
    CharaLooks::Live()[kGirl].Cname = "Momo";
    ASSERT_TRUE(CharaLooks::Save(1));
    EXPECT_EQ(SavedGame(1).state(), SavedGame::State::Empty);
    // Drops the name from the live looks, so that it can only come back out of slot 1.
    CharaLooks::Load(0);
    CharaLooks::Load(1);
    EXPECT_EQ(CharaLooks::Live()[kGirl].Cname, "Momo");
}

TEST_F(LookTest, ANewDesignTakesThePlaceOfWhatWasPutOnInTheGame) {
    Village(Village::NewGame).Save(1);
    SavedGame saved(1);
    // The boy's clothes come first, then the girl's.
    CharacterBaseManager::SaveClothes(saved, {int(Cloth::Yukata), int(Cloth::Swim)});
    ASSERT_TRUE(game.store.SaveTogether([&] { saved.WriteTo(1); }));
    CharaLooks::Load(1);
    CharaLook& boy = CharaLooks::Live()[kBoy];
    EXPECT_EQ(boy.Clothes(), int(Cloth::Yukata));
    EXPECT_EQ(CharaLooks::Live()[kGirl].Clothes(), int(Cloth::SeihukuA)) << "not on the title";

    boy.ClothNum = int(Cloth::Gym);
    // Clothes() gives what is worn before what is designed, so Worn has to be reset for Gym to
    // count. Save must carry this into the saved game too, or Yukata would return with the next
    // Load.
    boy.Worn = CharaLook::kOwn;
    ASSERT_TRUE(CharaLooks::Save(1));
    CharaLooks::Load(1);
    EXPECT_EQ(boy.Clothes(), int(Cloth::Gym));
}

TEST_F(LookTest, ANameTypedLaterIsInTheSavedGame) {
    Village(Village::NewGame).Save(1);
    CharaLooks::Load(1);
    CharaLooks::Live()[kGirl].Cname = "Momo";
    ASSERT_TRUE(CharaLooks::Save(1));
    // The girl is person 0 in the preview, though she is 1 among the live looks.
    EXPECT_EQ(PreviewOf(1).people.at(0).Name, "Momo");

    CharaLooks::Load(1);
    // An empty name has to take back the change of name in the saved game as well.
    CharaLooks::Live()[kGirl].Cname.clear();
    ASSERT_TRUE(CharaLooks::Save(1));
    EXPECT_FALSE(PreviewOf(1).people.at(0).NameChange);
}

} // namespace

// A game of three days, saved by the first version: players have such saves for ever.
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/start/LoadGameManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Data.h"
#include "engine/store/Store.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/ItemSub.h"
#include "props/pickups/PickupItemActiveManager.h"

#include <fstream>

namespace fs = std::filesystem;

namespace {

// Copies a stored save into a temporary folder, starts the game on it, and checks that the old
// values arrive, that they outlast being saved again into another slot, and that what was put down
// lies within reach. The order of the bases matters: the folder is filled before Playing opens it,
// and is removed after the game has gone. Both tests begin two frames after the loaded scene.
struct FolderWithFirstSave {
    FolderWithFirstSave() {
        // mkdtemp overwrites the six X in place, so it needs a writable string of its own.
        std::string name = fs::temp_directory_path() / "first-XXXXXX";
        folder = mkdtemp(name.data());
        // The stream lives for this statement alone, so the file is written and closed before the
        // game reads it.
        std::ofstream(folder / "saves.db", std::ios::binary)
            << ReadData("../tests/scenes/first-version.db");
    }
    ~FolderWithFirstSave() { fs::remove_all(folder); }

    fs::path folder;
};

struct FirstVersion : testing::Test, FolderWithFirstSave, Playing {
    FirstVersion() : Playing({.saves = folder}) {
        ForgetLog();
        LoadGameManager::Instance()->LoadFlag = true;
        game.scenes.Load("velmaren");
        Frames(2);
    }

    // Gathers the values of one slot from the store and from its own file, and cuts the slot off
    // the keys: "Money_Slot1" and "Money_Slot2" both become "Money" and can be compared.
    SavedValues::Texts TextsOf(const std::string& slot) {
        SavedValues::Texts texts;
        for (const SavedValues& file :
             {SavedValues(game.store), game.store.File("CharacterStatusAll" + slot + ".txt")})
            for (const auto& [key, text] : file.AllTexts().value_or(SavedValues::Texts{}))
                if (key.ends_with(slot)) texts[key.substr(0, key.size() - slot.size())] = text;
        return texts;
    }

    Content content{game, TownCache()};
};

TEST_F(FirstVersion, ArrivesWithAllItsValues) {
    EXPECT_EQ(CanvasSerihuLongManager::Instance()->Schat, "");
    const CharacterStatus& girl = *System().m_CharacterStatus;
    EXPECT_EQ(girl.Name, "ひばり \"Lark\", [8\\");
    EXPECT_EQ(girl.Money, 14690);
    ASSERT_EQ(girl.items.size(), 3);
    const ItemSub& bread = *girl.items[0];
    EXPECT_EQ(std::tie(bread.Name, bread.Amount, bread.Recovery, bread.type, bread.value),
              std::tuple("YakisobaPan", 0, 20, ItemSub::Type::Eat, 220));
    EXPECT_EQ(girl.LikingOf(5), 32);
    EXPECT_EQ(SaveGameManager::Instance()->GetCharacterStatusFromID(12)->LikingOf(girl.ID), 82);
    EXPECT_EQ(System().clock->day(), 9);
    EXPECT_EQ(game.clock.Text(), "Wed 07:21");
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::KickBox));
    EXPECT_EQ(SettingManager::Chosen().DisplayDistance, 210);

    SaveGameManager::Instance()->Save(2, false);
    Frames(3);
    SavedValues::Texts before = TextsOf("_Slot1"), after = TextsOf("_Slot2");
    for (const char* moves : {"PutDown", "SchoolBags"}) before.erase(moves);
    // Without this an empty first map would pass, as the loop below would have nothing to compare.
    EXPECT_GT(before.size(), 40);
    // A value the new save lacks is read as empty text and compared as a default one.
    for (const auto& [name, text] : before)
        EXPECT_TRUE(SavedValue::FromText(after[name])
                        .value_or(SavedValue())
                        .Continues(*SavedValue::FromText(text)))
            << name << "\n"
            << text << "\n"
            << after[name];
    const CharacterAI& boy = *System().ChangeCharacter[0]->Get<CharacterAI>();
    EXPECT_TRUE(boy.isClothChanged);
    EXPECT_FALSE(boy.KabanTrm->IsActive()) << "his bag waits with the uniform";
    EXPECT_EQ(LogTotal().errors, 0);
}

// Two of the three had fallen through the ground. The girl's bag lies beside them.
TEST_F(FirstVersion, HasWhatWasPutDownWithinReach) {
    // Five seconds, in which a thing without ground beneath it falls well out of the five metres
    // allowed.
    Frames(150);
    const auto& things = PickupItemActiveManager::Instance()->object->Children();
    EXPECT_EQ(things.size(), 3);
    const auto expectThere = [](const Object& thing) {
        EXPECT_LT(Length(thing.Position() - Vec3{59, 0, -73}), 5) << thing.name;
    };
    for (const auto& thing : things) expectThere(*thing);
    expectThere(*System().ChangeCharacter[1]->Get<CharacterAI>()->KabanTrm);
}

} // namespace

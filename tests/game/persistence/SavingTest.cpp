/*
 * Tests saving and loading as the player meets them, from single records up to the save window.
 * The tests change a village, save it, and build another one on the same store, which stands for
 * the next start of the game. Between the two they may spoil or replace stored values directly.
 * The checks look at the people, the store, the title's preview and the texts shown. A person's
 * change reaches the save once it has been reported, which is what Pay does here, along with
 * adding the money.
 */
#include "Playing.h"
#include "Village.h"
#include "characters/Names.h"
#include "conversation/Sayings.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "core/messages/Hearsay.h"
#include "creator/CharaLook.h"
#include "engine/audio/Audio.h"
#include "engine/store/Store.h"
#include "kit/sounds/GameClips.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/SaveKeeper.h"
#include "persistence/saves/SavedRecords.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"

namespace {

constexpr int kGirl = Village::kGirl, kBoy = Village::kBoy;

class SavingTest : public PlayingTest {
protected:
    SavingTest() {
        game.audio.SetClips(GameClips());
        RuntimeInitializer::InitializeBeforeSceneLoad();
        Begin(Village::NewGame, 0);
    }

    // The default type is needed because F cannot be deduced from a default argument.
    template <class F = void (*)(Village&)>
    void Begin(
        Village::WayIn wayIn, int slot, const std::vector<int>& others = {5, 6},
        F before = [](Village&) {}) {
        // The old village goes first, then its open text is closed, so DialogText later tells what
        // the new one has to say. The slot is set before the village is built. The callback runs
        // before the first frame, in time for a test to add something that takes part in loading.
        village_.reset();
        CanvasSerihuLongManager::Instance()->Close();
        SettingManager::Instance()->Slot = slot;
        before(village_.emplace(wayIn, others));
        Frames(1);
    }
    Village& town() { return *village_; }
    CharacterStatus& Person(int id) { return town()[id]; }

    SavedValues Records(int slot = 0) {
        return game.store.File("CharacterStatusAll" + SlotStr(slot) + ".txt");
    }
    // A place in a saved list gets another value.
    void Tamper(const std::string& tag, size_t place, const SavedValue& value) {
        std::vector<SavedValue> fields = Records().Load(tag, std::vector<SavedValue>{});
        fields.at(place) = value;
        Records().Save(tag, fields);
    }
    static bool IsTold(const char* key) {
        return DialogText().find(Localize::FindKey(key)) != std::string::npos;
    }

private:
    std::optional<Village> village_;
};

TEST_F(SavingTest, LoadedGameIsTheSavedOne) {
    const ItemSub bread{"Melon bread", 0, 15, ItemSub::Type::Eat, 130};
    Person(kGirl).items->push_back(std::make_shared<ItemSub>(bread));
    Person(kGirl).Name = "ひばり \"Lark\"";
    Person(kGirl).NameChange = true;
    Person(kGirl).m_Health->SetHealthAmount(37);
    Person(kBoy).m_Health->SetHealthAmount(0);
    Person(kBoy).HPMax = 120;
    Person(kBoy).SieldMax = 150;
    town().Pay(kGirl, 12000);
    // The single coin reports person 5. The likability and the club set afterwards are saved too,
    // since the record is read when the game is saved.
    town().Pay(5, 1);
    Person(5).Likability[kGirl] = -321;
    Person(5).JoinedClub = CharacterRecord::Club::Kendo;
    // Changed without a report, so the loaded game gives this person the usual 500 again.
    Person(6).Money = 1; // nobody has told of it
    EXPECT_TRUE(town().trophies.MissionClear(Trophy::ID::KickBox));
    town().system.clock->SetDay(12);
    town().Save(2);
    EXPECT_EQ(MessageText(), Localize::FindKey("セーブ完了"));
    EXPECT_EQ(game.store.Load("day_Slot2", 0), 12);

    Begin(Village::Load, 2);
    EXPECT_EQ(DialogText(), "");
    EXPECT_EQ(Person(kGirl).Money, 12500);
    EXPECT_EQ(Localize::GetName(Person(kGirl)), "ひばり \"Lark\"");
    ASSERT_EQ(Person(kGirl).items.size(), 1);
    EXPECT_EQ(*Person(kGirl).items[0], bread);
    EXPECT_EQ(Person(kGirl).m_Health->m_CurrentHealth, 37);
    EXPECT_EQ(Person(kGirl).m_Health->m_CurrentShield, 0);
    EXPECT_EQ(Person(kBoy).m_Health->m_CurrentHealth, 120) << "nobody wakes up knocked out";
    EXPECT_EQ(Person(kBoy).m_Health->m_CurrentShield, 150);
    EXPECT_EQ(Person(5).Likability[kGirl], -321);
    EXPECT_EQ(Person(5).JoinedClub, CharacterRecord::Club::Kendo);
    EXPECT_EQ(Person(6).Money, 500);
    // The trophy was already won before saving, so winning it again is no news and gives false.
    EXPECT_FALSE(town().trophies.MissionClear(Trophy::ID::KickBox));
    EXPECT_FALSE(town().trophies.MissionCheck(Trophy::ID::Suiro));
    EXPECT_EQ(town().system.clock->day(), 12);
    // 12 is one week and five days, and five days after a Monday it is Saturday.
    EXPECT_EQ(game.clock.Text(), "Sat 07:21") << "the weekday follows from the day";
}

TEST_F(SavingTest, StrangersKeepTheirDaysWages) {
    auto& people = town().root.Add<StudentManager>();
    people.Clerks = {Person(5).object};
    // Takes the clerk from 500 to 1500. The test reports nobody here, so this call must do it, or
    // the money would be lost in the save.
    people.MoneyRecovery();
    town().Save(0);
    Begin(Village::Load, 0);
    EXPECT_EQ(Person(5).Money, 1500);
}

TEST_F(SavingTest, SaveOfTheFirstVersionStaysReadable) {
    // The stamp names the game and the version of its format.
    game.store.SaveText("Game_Slot0", R"(["Tsubame Town",1])");
    // An entry of this list begins with the trophy's number, so its place in the list has no
    // meaning.
    game.store.SaveText("trophys_Slot0", "[[49,true,false],[1,false,false]]");
    Records().SaveText(
        "CharacterStatus8_Slot0",
        R"([8,false,1,15,151.0,"Aoi",true,110,90,1,2,3,4,5.0,6.0,7.0,[1.0,2.0,3.0],)"
        R"([0.0,90.0,0.0],8,9,10,11,12,1300,"Tea",14,true,15,4,21,7,true,false,true,)"
        R"(3.0,false,false,true,true,2,[0,40]])");
    Begin(Village::Load, 0);
    const CharacterStatus& girl = Person(kGirl);
    EXPECT_EQ(DialogText(), "");
    // Read by place: HP is field 8, LegStrength 14, Hungry 21, Money 23 and ClassRoom 29.
    EXPECT_EQ(std::tie(girl.HP, girl.LegStrength, girl.Hungry, girl.Money, girl.ClassRoom),
              std::tuple(90, 6, 11, 1300, 21));
    // The old record knows two people. The list is filled up to 150, and the two stored values
    // keep their places.
    EXPECT_EQ(girl.Likability.size(), 150);
    EXPECT_EQ(girl.Likability[1], 40);
    EXPECT_TRUE(town().trophies.MissionCheck(Trophy::ID::KickBox));
    EXPECT_FALSE(town().trophies.MissionCheck(Trophy::ID::Jugyou_Kateika_Ankou)) << "not by place";
}

// Gives a value that is saved differently from the one before. The branch for bool has to come
// before the last one, where true + 1 would be turned into true again and nothing would change.
template <class T> void Change(T& value) {
    if constexpr (std::same_as<T, bool>)
        value = !value;
    else if constexpr (std::same_as<T, std::string>)
        value += "x";
    else if constexpr (std::same_as<T, Vec3>)
        value.y += 1;
    else if constexpr (requires { value->size(); })
        value->at(0) += 1;
    else
        value = T(int(value) + 1);
}

// Saves the record into a store of its own and reads the list back as texts, which can be compared
// field by field whatever their types are.
std::vector<std::string> SavedFieldsOf(const CharacterRecord& record) {
    SavedGame game;
    SaveStatus(game, record);
    std::vector<SavedValue> fields;
    game.LoadInto("CharacterStatus" + std::to_string(record.ID), fields, [](auto&) {});
    std::vector<std::string> texts;
    for (const SavedValue& field : fields) texts.push_back(field.Text());
    return texts;
}

// Players have saves in this order for ever. New fields go to its end.
TEST_F(SavingTest, EachFieldOfARecordKeepsItsPlace) {
    using R = CharacterRecord;
    // clang-format off
    constexpr std::tuple kOrder{
        &R::ID, &R::ActiveOnVisible, &R::Sex, &R::Age, &R::Stature, &R::Name, &R::NameChange,
        &R::HPMax, &R::HP, &R::Sield, &R::SieldMax, &R::MP, &R::MPMax, &R::ArmStrength,
        &R::LegStrength, &R::Intelligence, &R::Position, &R::Rotation, &R::State, &R::AnimeState,
        &R::Goto, &R::Hungry, &R::Condition, &R::Money, &R::WantEat, &R::WantGo, &R::Revenge,
        &R::isMood, &R::isPersonality, &R::ClassRoom, &R::JoinedClub, &R::LookAt,
        &R::LookAt_HeadRotate, &R::LookAt_EyeRotate, &R::RagdollResetTime, &R::isDown, &R::isSwim,
        &R::AnimatorOFF_OnUnvisible, &R::AnimatorCull_OnUnvisible, &R::Event_EatType,
        &R::Likability};
    // clang-format on
    CharacterRecord pupil;
    pupil.ClassRoom = 11;
    const std::vector<std::string> before = SavedFieldsOf(pupil);
    // A field added to the save fails here until it is listed in kOrder as well.
    ASSERT_EQ(before.size(), std::tuple_size_v<decltype(kOrder)>);
    size_t place = 0;
    // Changes one field of a fresh copy and expects a difference at its own place. With that place
    // put back, the rest has to be equal. Two fields that changed places would both be caught.
    const auto expectNext = [&](auto field) {
        CharacterRecord record = pupil;
        Change(record.*field);
        std::vector<std::string> after = SavedFieldsOf(record);
        EXPECT_NE(after[place], before[place]) << "number " << place;
        after[place] = before[place];
        EXPECT_EQ(after, before) << "number " << place;
        ++place;
    };
    // The fold over the comma runs from left to right, so place counts along with the fields.
    std::apply([&](auto... fields) { (expectNext(fields), ...); }, kOrder);
}

TEST_F(SavingTest, RecordOutlivesItsBodyAndWaitsForTheNext) {
    Person(5).AddHungry(1);
    EXPECT_FALSE(town().saves.GetCharacterStatusFromID(5)) << "everybody gets hungry";
    town().Pay(5, 100);
    Person(5).Hungry = 70;
    Person(5).object->DestroyNow();
    town().Save(0);
    // Nobody with number 5 is in this village. The record has to pass through the game and into
    // slot 1 without a body to hold it.
    Begin(Village::Load, 0, {});
    town().Save(1);
    Begin(Village::Load, 1, {});
    EXPECT_EQ(town().saves.GetCharacterStatusFromID(5)->Hungry, 70);

    const Ref<CharacterStatus> first = town().Add(5, true);
    first->Muteki = true;
    Frames(1);
    // 500 at the start and 100 paid, taken over from the record by a new body.
    EXPECT_EQ(first->Money, 600);
    EXPECT_TRUE(first->Muteki) << "what is not saved stays as the scene has set it";
    // Not reported, yet the next body has 650: the record follows the body that holds it at the
    // time it is replaced.
    first->Money = 650;
    town().Add(5, true);
    Frames(2);
    EXPECT_FALSE(first) << "made again, it replaces its earlier copy";
    EXPECT_EQ(Person(5).Money, 650);
}

TEST_F(SavingTest, OfTwoBodiesWithOneNumberTheFirstCountsUntilItIsSwapped) {
    town().Pay(5, 100);
    CharacterStatus& twin = town().Add(5);
    // The twin was added last and gets this money, so it has 507 while the record stays with the
    // first body and its 600.
    town().Pay(5, 7);
    town().Add(-1);
    // A number below zero belongs to nobody in particular, and no record is made for it.
    town().Pay(-1, 1);
    EXPECT_EQ(town().saves.GetCharacterStatusFromID(5)->Money, 600);
    EXPECT_FALSE(town().saves.GetCharacterStatusFromID(-1));
    // From here on the twin is the one that is saved, so 507 is loaded instead of 600.
    town().saves.ChangeMobSaveStatus(twin);
    town().Save(0);
    Begin(Village::Load, 0);
    EXPECT_EQ(Person(5).Money, 507);
}

TEST_F(SavingTest, NewGameInheritsNothingAndReplacesItsSlotWhole) {
    town().Pay(5, 100);
    town().trophies.MissionClear(Trophy::ID::Suiro);
    town().Save(0);
    town().Save(1);
    // Two values of the slot that no keeper in this test writes. The first must go when a new game
    // replaces the slot, the second belongs to the looks and stays.
    game.store.Save("HasKatana_Chara3_Slot0", 1);
    game.store.Save("_Chara0_Slot0FaceNum", 3);

    Begin(Village::NewGame, 0, {});
    town().Add(5, true);
    Frames(1);
    EXPECT_EQ(Person(5).Money, 500);

    // This time nobody with number 5 takes part, so the save has no new record for them. The old
    // one has to be removed, or its 600 would be back after loading.
    Begin(Village::NewGame, 0, {});
    town().Save(0);
    Begin(Village::Load, 0);
    EXPECT_EQ(Person(5).Money, 500);
    EXPECT_FALSE(town().trophies.MissionCheck(Trophy::ID::Suiro));
    EXPECT_FALSE(game.store.Has("HasKatana_Chara3_Slot0"));
    EXPECT_TRUE(game.store.Has("_Chara0_Slot0FaceNum")) << "looks are made before a game begins";
    // Slot 1 was saved along with slot 0 and must not be touched by the replacement.
    Begin(Village::Load, 1);
    EXPECT_EQ(Person(5).Money, 600);
}

TEST_F(SavingTest, UnreadableRecordStopsNothingAndIsNeverLost) {
    for (const int id : {5, kGirl, kBoy}) town().Pay(id, 100);
    town().Save(0);
    // The text breaks off within a string, so not even the fields before the break can be used.
    const std::string tag = "CharacterStatus8_Slot0", cutOff = R"([8,false,1,16,"Secret na)";
    Records().SaveText(tag, cutOff);
    ASSERT_EQ(PreviewOf(0).people.size(), 1);

    Begin(Village::Load, 0);
    expectedErrors = 1;
    EXPECT_TRUE(IsTold("save.damaged"));
    EXPECT_TRUE(DialogText().ends_with("8_Slot0")) << "and nothing of what it holds";
    EXPECT_EQ(Person(kGirl).Money, 500);
    EXPECT_EQ(Person(kBoy).Money, 600);
    // Nothing about the girl has changed since loading, so the broken text stays where it is.
    town().Save(0);
    EXPECT_EQ(Records().AllTexts()->at(tag), cutOff) << "defaults do not take its place";
    Begin(Village::Load, 0);
    EXPECT_EQ(DialogText(), "") << "it is told once";
    EXPECT_EQ(Records().AllTexts()->at(tag), cutOff);

    // Now there is something new to save for her. The readable record with 500 + 1 takes the
    // place, and the broken text moves to a key with "(damaged)" at its end.
    town().Pay(kGirl, 1);
    town().Save(0);
    Begin(Village::NewGame, 0);
    EXPECT_EQ(PreviewOf(0).people.at(0).Money, 501);
    town().Save(0);
    EXPECT_EQ(Records().AllTexts()->at(tag + " (damaged)"), cutOff);
}

// At the races there is only one of the two.
TEST_F(SavingTest, TheTitleShowsBothAlsoIfOneWasNotThere) {
    town().Save(0);
    for (const char* tag : {"CharacterStatus48_Slot0", "CharacterStatus_items48_Slot0"})
        Records().Delete(tag);
    // The looks are stored apart from the records, and the name there stands in for the one of the
    // deleted record.
    game.store.Save("_Chara0_Slot0Cname", "Ren");
    const SlotPreview preview = PreviewOf(0);
    ASSERT_EQ(preview.people.size(), 2);
    EXPECT_EQ(Localize::GetName(preview.people[1]), "Ren");
}

TEST_F(SavingTest, ValuesOutOfRangeAreMendedAndKeptAsTheyWere) {
    town().Pay(kGirl, 100);
    town().Save(0);
    const std::string tag = "CharacterStatus8_Slot0";
    // Places and wrong values: number, sex, name, greatest health, classroom, club and likability.
    // The number comes back as 8 from the key, the name is cut to kLongestName, and the money,
    // which was in order, stays at 600.
    const std::pair<size_t, SavedValue> kWrong[] = {
        {0, 9},   {2, 7},   {5, std::string(5000, 'x')}, {7, -3},
        {29, 99}, {30, 99}, {40, std::vector(9999, 5)}};
    for (const auto& [place, value] : kWrong) Tamper(tag, place, value);
    const std::string wrong = Records().AllTexts()->at(tag);
    Records().SaveText("CharacterStatus_items8_Slot0", R"([["Tea",0,0,5,100],["?",0,0,99,1]])");
    game.store.Save("day_Slot0", -4);
    game.store.SaveText("trophys_Slot0", "[[5000,true,false]]");

    Begin(Village::Load, 0);
    // One error for each stored entry that is wrong: the record, the bag, the day and the
    // trophies. The seven bad fields of the record count as one.
    expectedErrors = 4;
    EXPECT_TRUE(IsTold("save.damaged"));
    const CharacterStatus& girl = Person(kGirl);
    EXPECT_EQ(
        std::tie(girl.ID, girl.Sex, girl.Name, girl.HPMax, girl.JoinedClub, girl.Money),
        std::tuple(8, 0, std::string(kLongestName, 'x'), 100, CharacterRecord::Club::None, 600));
    EXPECT_EQ(girl.ClassRoom, StudentManager::GetClassroomFromID(8)) << "her own";
    EXPECT_EQ(girl.Likability.size(), 150);
    EXPECT_EQ(girl.items.size(), 1);
    EXPECT_EQ(town().system.clock->day(), 0);

    // The mended record is written at once, unlike one that could not be read at all, so the wrong
    // text must already be set aside by this save.
    town().Save(0);
    EXPECT_EQ(Records().AllTexts()->at(tag + " (damaged)"), wrong);
    Begin(Village::Load, 0);
    EXPECT_EQ(DialogText(), "");
}

TEST_F(SavingTest, SlotThatIsNotOursIsNeitherLoadedNorErased) {
    // The order of the cases matters. Each round sets one more slot aside, and since the earlier
    // ones are kept, the names count up from "(damaged)" to "(damaged 3)".
    const std::tuple<const char*, const char*, const char*> kCases[] = {
        {R"(["Tsubame Town",2])", "save.slot.newer", "day_Slot0 (damaged)"},
        {R"(["Racing",1])", "save.slot.otherGame", "day_Slot0 (damaged 2)"},
        {R"(["Tsubame To)", "save.slot.damaged", "day_Slot0 (damaged 3)"}};
    for (const auto& [stamp, text, aside] : kCases) {
        town().system.clock->SetDay(9);
        town().Save(0);
        game.store.SaveText("Game_Slot0", stamp);
        EXPECT_EQ(PreviewOf(0).state, SlotPreview::State::Unreadable);
        Begin(Village::Load, 0);
        EXPECT_TRUE(IsTold(text)) << text;
        EXPECT_EQ(town().system.clock->day(), 0);
        EXPECT_FALSE(town().saves.LoadedSlot());
        // The slot could not be loaded, so this save must move its values aside before it writes.
        // The 9 is then found under the new name.
        town().Save(0);
        EXPECT_EQ(game.store.Load(aside, 0), 9);
    }
}

TEST_F(SavingTest, WhatWasSaidAndHeardIsKeptAndFadesInWeeks) {
    constexpr int kDay = 500, kWeeks = 14 * kDay; // lines
    const auto talk = [&](int from, int to) {
        for (int i = from; i < to; ++i) {
            town().system.clock->SetDay(i / kDay);
            Sayings::Note("Koharu", std::to_string(i));
            Hearsay::Note(*Person(5).object, std::to_string(i));
        }
    };
    talk(0, 2);
    town().Save(0);
    Begin(Village::Load, 0);
    EXPECT_EQ(Sayings::By("Koharu", "0").times, 1);
    EXPECT_TRUE(Hearsay::IsStale("0"));
    // Both lines are from the same day, so their order within a day has to survive the save as
    // well.
    EXPECT_LT(Hearsay::LastHeard("0"), Hearsay::LastHeard("1"));

    talk(2, kWeeks);
    town().Save(0);
    Begin(Village::Load, 0);
    for (const auto& [line, isKept] : {std::pair{0, false}, {kWeeks - 1, true}}) {
        // isKept counts as 1 or 0 here: the last line was said once, and the first is forgotten.
        EXPECT_EQ(Sayings::By("Koharu", std::to_string(line)).times, isKept) << line;
        EXPECT_EQ(Hearsay::LastHeard(std::to_string(line)) >= 0, isKept) << line;
    }
}

// A keeper that can be told to fail. Saving breaks off between its two values, when "lit" has been
// handed over and "seen" has not, so a half-written keeper would be noticed.
struct Lanterns : ComponentOf<Lanterns>, SaveKeeper {
    int lit = 1;
    bool fails = false;

    void Save(SavedGame& game) const override {
        game.Save("lit", lit);
        if (fails) throw std::runtime_error("no lantern");
        game.Save("seen", lit);
    }
    void Load(SavedGame& game) override {
        if (fails) throw std::runtime_error("no lantern");
        game.LoadInto("lit", lit, [](int&) {});
    }
};

TEST_F(SavingTest, KeeperThatFailsCostsItsOwnValuesAloneAndThePlayerReadsOfIt) {
    auto& lanterns = town().root.Add<Lanterns>();
    town().Save(1);
    lanterns.lit = 2;
    lanterns.fails = true;
    town().system.clock->SetDay(9);
    town().Save(1);
    expectedErrors = 1;
    EXPECT_TRUE(IsTold("save.part"));
    EXPECT_TRUE(DialogText().ends_with("Lanterns: no lantern")) << DialogText();
    EXPECT_EQ(MessageText(), "") << "not \"Saved!\"";
    EXPECT_EQ(game.store.Load("day_Slot1", 0), 9);
    // Both values are still those of the first save. The 2 that was handed over before the failure
    // is dropped, while the day, which belongs to another keeper, is saved as 9.
    for (const char* each : {"lit_Slot1", "seen_Slot1"}) EXPECT_EQ(game.store.Load(each, 0), 1);
}

TEST_F(SavingTest, KeeperThatCannotLoadKeepsWhatIsSaved) {
    town().root.Add<Lanterns>().lit = 3;
    town().system.clock->SetDay(9);
    town().Save(1);
    // The failing keeper is added by the callback, so it is there when the slot is loaded.
    Begin(Village::Load, 1, {}, [](Village& t) { t.root.Add<Lanterns>().fails = true; });
    expectedErrors = 1;
    EXPECT_TRUE(IsTold("save.damaged"));
    EXPECT_EQ(town().system.clock->day(), 9);
    town().root.Get<Lanterns>()->fails = false;
    // The lanterns hold their initial 1 now, because loading failed. Saving must not put that over
    // the 3 in the slot, even though the keeper works again.
    town().Save(1);
    EXPECT_EQ(game.store.Load("lit_Slot1", 0), 3);
}

TEST_F(SavingTest, WindowChangesNothingUntilItSaves) {
    Live(3);
    Press("Save");
    EXPECT_EQ(game.time.Scale, 0);
    // Choosing a slot and closing the window must leave the chosen slot at 0 and slot 2 empty, and
    // time has to run again.
    Click("slot2");
    Click("close");
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_EQ(SettingManager::Chosen().Slot, 0);
    EXPECT_EQ(PreviewOf(2).state, SlotPreview::State::Empty);

    Press("Save");
    Click("slot1");
    Click("saveHere");
    EXPECT_EQ(PreviewOf(1).state, SlotPreview::State::Saved);
    EXPECT_EQ(SettingManager::Chosen().Slot, 1);
    // The explanation comes with the first save and not with the second one below.
    EXPECT_TRUE(game.layers.Find("save explanation"));
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_TRUE(town().system.controls->AreGiven());

    town().Pay(kGirl, 1);
    Press("Save");
    Click("saveHere");
    EXPECT_EQ(PreviewOf(1).people.at(0).Money, 501) << "its own slot, without a question";
    EXPECT_FALSE(game.layers.Find("save explanation"));
}

TEST_F(SavingTest, WindowAsksBeforeItReplacesAnotherGame) {
    town().Pay(kGirl, 100);
    town().Save(0);
    Begin(Village::NewGame, 0);
    Press("Save");
    Click("saveHere");
    game.layers.device = ui::Device::Keyboard;
    Frames(1);
    EXPECT_EQ(game.layers.Front()->focus->name, "answer1") << "one press too many costs nothing";
    Click("answer1");
    // After the refusal the focus is back on the button that asked, so the player can go on with
    // the keys.
    EXPECT_EQ(game.layers.Find("slot0")->Within<ui::Canvas>()->focus->name, "saveHere");
    EXPECT_EQ(PreviewOf(0).people.at(0).Money, 600);
    Click("saveHere");
    Click("answer2");
    EXPECT_EQ(PreviewOf(0).people.at(0).Money, 500);
}

TEST_F(SavingTest, WindowAsksBeforeItReplacesWhoWasDesignedForAnotherSlot) {
    // A copy by value. The looks are changed and saved for slots 0 and 2, and the live ones are
    // put back after each.
    const CharaLooks::Five own = CharaLooks::Live();
    for (const int slot : {0, 2}) {
        CharaLooks::Live()[0].HairNum = 5;
        ASSERT_TRUE(CharaLooks::Save(slot));
        CharaLooks::Live() = own;
    }
    Press("Save");
    Click("slot2");
    // Slot 2 has no game, just looks. The question comes all the same, as the new game would
    // replace them.
    Click("saveHere");
    Click("answer1");
    EXPECT_EQ(PreviewOf(2).state, SlotPreview::State::Empty);
    EXPECT_EQ(CharaLooks::Of(2)[0].HairNum, 5);
    Click("slot0"); // the game has begun with those
    Click("saveHere");
    EXPECT_EQ(PreviewOf(0).state, SlotPreview::State::Saved);
}

TEST_F(SavingTest, WindowAsksBeforeItReplacesWhatAnotherProgramHasSavedSince) {
    town().Pay(kGirl, 100);
    town().Save(0);
    Begin(Village::Load, 0);
    // Place 23 is the money. The slot no longer holds what this game has loaded, so even its own
    // slot needs a question now.
    Tamper("CharacterStatus8_Slot0", 23, 9999); // the other one
    Press("Save");
    Click("saveHere");
    Click("answer1");
    EXPECT_EQ(PreviewOf(0).people.at(0).Money, 9999);
    Click("saveHere");
    Click("answer2");
    EXPECT_EQ(PreviewOf(0).people.at(0).Money, 600);
    Press("Save");
    Click("saveHere");
    EXPECT_FALSE(CanClick("answer2")) << "it is this game's own again";
}

TEST_F(SavingTest, ClosingTheProgramInAGameAsksFirst) {
    CanvasSerihuLongManager::Instance()->Show("Damaged", "The player may not have read it.", true);
    Menus::CloseProgram();
    Frames(2);
    EXPECT_EQ(game.time.Scale, 0);
    // The third answer stays in the game. The text below the question is still open and has to be
    // closed before time runs again.
    Click("answer3");
    Click("done"); // the text that the question lay over
    EXPECT_EQ(game.time.Scale, 1);
    EXPECT_FALSE(game.hasQuit);

    Menus::CloseProgram();
    Frames(2);
    game.layers.Push(ui::Key::Accept, ui::Device::Gamepad); // the first answer
    Frames(3);
    EXPECT_TRUE(game.hasQuit);
    EXPECT_EQ(PreviewOf(0).state, SlotPreview::State::Saved);

    Begin(Village::NewGame, 0);
    game.hasQuit = false;
    Menus::CloseProgram();
    Frames(2);
    // Here the first answer, to save and leave, leads to the save window, because the slot belongs
    // to another game. The program ends only after the replacement is confirmed.
    Click("answer1");
    EXPECT_FALSE(game.hasQuit) << "the slot holds another game";
    Click("saveHere");
    Click("answer2");
    EXPECT_TRUE(game.hasQuit);

    game.hasQuit = false;
    // The first two calls have no frame between them and the next two have one. Repeated calls
    // must neither quit nor count as an answer.
    for (int i = 0; i < 3; ++i) {
        Menus::CloseProgram();
        Frames(i);
    }
    EXPECT_FALSE(game.hasQuit) << "the key is held down";
    Click("answer2");
    EXPECT_TRUE(game.hasQuit);
}

TEST_F(SavingTest, KnockOutsAreCountedAnewEachDay) {
    town().saves.KillCnt = 3;
    Frames(40);
    EXPECT_EQ(town().saves.KillCnt, 3);
    game.JumpTo("Tue 08:00");
    Frames(40);
    EXPECT_EQ(town().saves.KillCnt, 0);
    town().Save(0);
    Begin(Village::Load, 0);
    // The day loaded is not the first one. If loading were taken for a change of day, the count
    // would be cleared within these frames.
    town().saves.KillCnt = 3;
    Frames(40);
    EXPECT_EQ(town().saves.KillCnt, 3) << "loading is no new day";
}

// The dealer sells rounds, so only what shoots brings him.
TEST_F(SavingTest, WeaponsStayWithTheirOwners) {
    const auto give = [&](int who, const char* name, int loaded, int others) {
        Person(who).object->Get<Inventory>()->SetItemCount(*town().types->Find(name), loaded,
                                                           others);
    };
    const auto amount = [&](const char* name, int player) {
        return OwnedWeapons::AmountOf(*town().types->Find(name), player);
    };
    give(kGirl, "Katana", 0, 1);
    // This weapon has endless rounds, so it gives the dealer nothing to sell, and the katana needs
    // none. The pistol is the first to bring him.
    give(kGirl, "BeamLauncher", 20, Inventory::kEndless);
    EXPECT_FALSE(OwnedWeapons::CheckWeaponShop());
    give(kBoy, "Pistol", 12, 30);
    EXPECT_TRUE(OwnedWeapons::CheckWeaponShop());
    town().Save(2);

    Begin(Village::NewGame, 2);
    EXPECT_FALSE(OwnedWeapons::CheckWeaponShop());
    Begin(Village::Load, 2);
    EXPECT_TRUE(OwnedWeapons::CheckWeaponShop());
    // 12 loaded and 30 others. Player 0 is the boy and player 1 the girl, as the owners of the
    // weapons show.
    EXPECT_EQ(amount("Pistol", 0), 42);
    EXPECT_EQ(amount("Pistol", 1), OwnedWeapons::kNone);
    EXPECT_EQ(amount("Katana", 1), 1);
    EXPECT_EQ(amount("BeamLauncher", 1), Inventory::kEndless);
    EXPECT_EQ(amount("Bow", 1), OwnedWeapons::kNone);
    EXPECT_EQ(amount("BeamLauncher", 0), OwnedWeapons::kNone);
    town().trophies.MissionClear(Trophy::ID::MomogumiInside);
    EXPECT_EQ(amount("BeamLauncher", 0), Inventory::kEndless) << "the reward";
}

} // namespace

/*
 * Drives Store over real files in a throwaway folder: a test saves values, closes the Store, harms
 * or removes saves.db or its copy, and opens the folder again to see what loads and what Trouble()
 * tells. The fixture owns the folder, and most helpers work on the files by name, so a Store has
 * to be closed before its file is rewritten; inner blocks and temporaries do that. Tests of kills
 * and of several programs run in child processes that share the folder with the parent. A lowered
 * limit on file size plays the part of a full disk.
 */
#include "engine/store/Store.h"

#include "engine/Log.h"
#include "engine/store/SafeCopy.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>
#include <map>
#include <optional>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

enum class Club { None, Art, Judo };

struct Item {
    std::string Name;
    int Amount = 0;
    Club Owner = Club::None;
    bool operator==(const Item&) const = default;
};
// The tuple holds references, so loading can write through it into the item. Its order is the
// order in the saved text: ["Tea",5,2] is name, amount, owner. A new field belongs at the end, or
// older records would be read into the wrong ones.
auto SavedFields(Item& item) { return std::tie(item.Name, item.Amount, item.Owner); }

class StoreTest : public testing::Test {
protected:
    // mkdtemp writes over the six X's in place, so it needs a string of its own that can be
    // changed, and the name has to end in them.
    explicit StoreTest(const fs::path& disk = fs::temp_directory_path()) {
        ForgetLog();
        std::string name = disk / "saves-XXXXXX";
        folder = mkdtemp(name.data());
    }
    ~StoreTest() { fs::remove_all(folder); }

    // The Store is a temporary, so it is closed again by the end of the statement and the tests
    // may touch its files right after.
    void SaveDay(int day) { Store(folder).Save("day", day); }
    void Overwrite(const std::string& file, const std::string& with) {
        std::ofstream(folder / file, std::ios::binary) << with;
    }
    // A file that is not there reads as an empty text, which the test of kills uses to pass over
    // files it does not find.
    std::string Read(const std::string& file) {
        std::ifstream in(folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    // Changes only the first byte of the first match and keeps the length: Damage("12345", '7')
    // leaves 72345. The ASSERT ends this helper alone, not the test that called it.
    void Damage(std::string_view what, char by) {
        std::string bytes = Read("saves.db");
        const size_t at = bytes.find(what);
        ASSERT_NE(at, bytes.npos) << what;
        bytes[at] = by;
        Overwrite("saves.db", bytes);
    }
    int CountSetAside() const {
        int count = 0;
        for (const auto& entry : fs::directory_iterator(folder))
            count += entry.path().filename().string().starts_with("saves.damaged-");
        return count;
    }
    // Some tests remove it between rounds and expect the next Store to make it again under the
    // same name.
    fs::path folder;
};

// Writes and reads through one open Store, so this is about the text form of values, not about
// files. The check of LoadInto is needed because a failed load of 0 would leave T{} and still
// compare equal.
template <class T> T SavedAndLoaded(const T& value) {
    Store store("");
    store.Save("key", value);
    T loaded{};
    EXPECT_TRUE(store.LoadInto("key", loaded));
    return loaded;
}

TEST_F(StoreTest, ValuesComeBackAsTheyWere) {
    // "true" and "12" would pass for other kinds of value if they were kept without quotes; the
    // rest hold quotes, backslashes, line ends and brackets that the text form itself uses.
    for (const std::string text : {"", "ひばり \"Hibari\" \\", "a,b]\n", "true", "12"})
        EXPECT_EQ(SavedAndLoaded(text), text);
    for (float number : {0.f, -1.f, 0.1f, 1e-30f, 3e20f}) EXPECT_EQ(SavedAndLoaded(number), number);
    // Its positive counterpart does not fit into int64_t, so reading the digits first and negating
    // them afterwards would overflow.
    EXPECT_EQ(SavedAndLoaded(INT64_MIN), INT64_MIN);
    EXPECT_EQ(SavedAndLoaded(Vec3{1, 2.5f, -3}), (Vec3{1, 2.5f, -3}));

    const std::vector<bool> flags{true, false, true};
    const std::vector<std::vector<int16_t>> grid{{1, -2}, {}, {3}};
    const std::vector<Item> bag{{"Melon bread", 2, Club::Judo}, {"[Key]", 1}};
    EXPECT_EQ(SavedAndLoaded(flags), flags);
    EXPECT_EQ(SavedAndLoaded(grid), grid);
    EXPECT_EQ(SavedAndLoaded(bag), bag);
    EXPECT_EQ(LogTotal().errors, 0);
}

// A value that does not fit leaves the caller's fallback untouched and logs one error. The fit is
// judged by type, by the size of the number and by the bounds given to Load.
TEST_F(StoreTest, WhatDoesNotFitIsNotLoaded) {
    Store store("");
    store.Save("text", "three");
    store.Save("big", 70000);
    store.Save("nowhere", NAN);
    store.Save("slot", 3);
    store.Save("slots", std::vector{0, 1, -1});
    store.Save("item", SavedValue::List{"Bento", "many", 0});

    EXPECT_EQ(store.Load("text", 7), 7);
    // 70000 is above the 32767 an int16_t can hold; cut down to 16 bits it would come back as
    // 4464.
    EXPECT_EQ(store.Load("big", int16_t(7)), 7);
    EXPECT_EQ(store.Load("nowhere", 7.f), 7.f);
    // Both bounds belong to the range: 3 is refused for 0 to 2 and taken for 0 to 3.
    EXPECT_EQ(store.Load("slot", 1, 0, 2), 1);
    EXPECT_EQ(store.Load("slot", 1, 0, 3), 3);
    // One element out of range, here -1, refuses the whole list, so no half-filled vector comes
    // back. The same goes for a record with one wrong field, as the next check shows.
    EXPECT_EQ(store.Load("slots", std::vector{5}, 0, 2), std::vector{5});
    EXPECT_EQ(store.Load("item", Item{"Tea", 1}), (Item{"Tea", 1}));
    // The load with bounds 0 to 3 succeeded and adds nothing, which leaves six out of the seven
    // above.
    EXPECT_EQ(LogTotal().errors, 6) << "each is told of";
    EXPECT_EQ(store.Load("missing", "Aoi"), "Aoi");
    EXPECT_EQ(LogTotal().errors, 6) << "a missing value is no fault";
}

// SaveText puts the texts in as they are, to act as records written when Item had fewer or more
// fields.
TEST_F(StoreTest, RecordsGrowAtTheirEnd) {
    Store store("");
    store.SaveText("short", R"(["Tea",5])");
    store.SaveText("long", R"(["Tea",5,2,"new",[1]])");
    store.SaveText("all", R"([["Tea"],["Cake",1,1,true]])");
    store.SaveText("flat", "[1.0,2.0]");
    // The missing owner stays what the fallback had, Art. In the longer record 2 becomes Judo, and
    // the two entries after it are passed over.
    EXPECT_EQ(store.Load("short", Item{"", 0, Club::Art}), (Item{"Tea", 5, Club::Art}));
    EXPECT_EQ(store.Load("long", Item{}), (Item{"Tea", 5, Club::Judo}));
    // Elements of a list have no fallback of their own, so the fields "Tea" lacks take Item's
    // defaults, 0 and None.
    EXPECT_EQ(store.Load("all", std::vector<Item>{}),
              (std::vector<Item>{{"Tea"}, {"Cake", 1, Club::Art}}));
    EXPECT_EQ(LogTotal().errors, 0);
    // Two numbers do not fill the first two places of a Vec3: the fallback {7} comes back whole.
    // This differs from Item, where a short list is welcome.
    EXPECT_EQ(store.Load("flat", Vec3{7}), Vec3{7}) << "a place has three numbers";
}

// The tag "day" lives three times, in the store itself and in two files. The first Store is closed
// before the checks, so they read what reached the folder.
TEST_F(StoreTest, FilesKeepTheirTagsApart) {
    {
        Store store(folder);
        store.Save("day", 1);
        store.File("slot 0").Save("day", 2);
        store.File("slot 1").Save("day", 3);
        store.File("slot 0").Save("money", 500);
        store.DeleteFile("slot 1");
    }
    Store store(folder);
    EXPECT_EQ(store.Load("day", 0), 1);
    EXPECT_EQ(store.File("slot 0").Load("day", 0), 2);
    EXPECT_TRUE(store.HasFile("slot 0"));
    EXPECT_FALSE(store.HasFile("slot 1"));
    store.File("slot 0").Delete("day");
    EXPECT_FALSE(store.File("slot 0").Has("day"));
    EXPECT_TRUE(store.Has("day"));
}

TEST_F(StoreTest, SaveThatFailsOrIsKilledLeavesTheOldOneWhole) {
    // Saves about 10 MB in one SaveTogether and then calls end inside it, so the group is never
    // finished. Day 1 was saved on its own before and has to survive.
    const auto saveMuch = [&](auto end) {
        Store store(folder);
        store.Save("day", 1);
        store.SaveTogether([&] {
            store.Save("day", 2);
            // Too much for its memory: part of it is on the disk already.
            for (int i = 0; i < 2000; ++i) store.Save(std::to_string(i), std::string(5000, 'x'));
            end();
        });
    };
    // The death test runs in a child process, so the kill spares the test itself while the folder
    // keeps whatever the child had written.
    EXPECT_EXIT(saveMuch([] { raise(SIGKILL); }), testing::KilledBySignal(SIGKILL), "");
    EXPECT_THROW(saveMuch([] { throw std::runtime_error("broken"); }), std::runtime_error);

    Store store(folder);
    EXPECT_EQ(store.Load("day", 0), 1);
    // "0" was the first of the many texts, so finding it would mean that part of the unfinished
    // group had been kept.
    EXPECT_FALSE(store.Has("0"));
    EXPECT_EQ(store.Trouble(), StoreTrouble::None);
}

TEST_F(StoreTest, DamagedSavesAreSetAsideAndTheCopyOpened) {
    const std::string garbage(20000, '?');
    int damaged = 0;
    // The folder is not emptied between the two rounds, so the files set aside add up: one after
    // the garbage, two after the file cut in half.
    for (const bool isGarbage : {true, false}) {
        SaveDay(5);
        { // enough that half of the file is missed
            Store store(folder);
            for (int i = 0; i < 100; ++i) store.Save(std::to_string(i), std::string(500, 'x'));
        }
        if (isGarbage)
            Overwrite("saves.db", garbage);
        else
            fs::resize_file(folder / "saves.db", fs::file_size(folder / "saves.db") / 2);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::LastCopyOpened);
        EXPECT_EQ(store.Load("day", 0), 5);
        EXPECT_TRUE(store.Has("99"));
        EXPECT_EQ(CountSetAside(), ++damaged);
    }
    SaveDay(6);
    EXPECT_EQ(Store(folder).Trouble(), StoreTrouble::None) << "all is well from then on";

    // With the copy ruined too there is nothing to go back to. damaged is 2 by now, so four files
    // are expected after both rounds: the garbage pair adds two, and the round with empty files
    // leaves the count as it is.
    for (const std::string& both : {garbage, std::string()}) {
        SaveDay(6);
        Overwrite("saves.db", both);
        Overwrite("saves.copy.db", both);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::StartedAnew);
        EXPECT_FALSE(store.Has("day"));
        EXPECT_EQ(CountSetAside(), damaged + 2);
    }
}

// Each byte of what is kept may change, whatever SQLite makes of it.
TEST_F(StoreTest, DamagedValueComesBackFromTheCopy) {
    // 72345 is as readable a number as 12345, so the changed value does not give itself away. The
    // other cases harm the opening quote of a value, a tag and the name of a file.
    for (const auto& [what, by] : std::map<std::string_view, char>{
             {"12345", '7'}, {"\"Tea\"", 'x'}, {"moneyy", 'f'}, {"slot 0", 'x'}}) {
        fs::remove_all(folder);
        {
            Store store(folder);
            store.Save("moneyy", 12345);
            store.File("slot 0").Save("drink", "Tea");
        }
        Damage(what, by);
        // The first start finds the damage and goes back to the copy; the second finds nothing
        // wrong, which shows that the repair was written down and is not repeated.
        for (const auto told : {StoreTrouble::LastCopyOpened, StoreTrouble::None}) {
            Store store(folder);
            EXPECT_EQ(store.Trouble(), told) << what;
            EXPECT_EQ(store.Load("moneyy", 0), 12345) << what;
            EXPECT_EQ(store.File("slot 0").Load("drink", ""), "Tea") << what;
        }
        EXPECT_EQ(CountSetAside(), 1);
    }
    // Without a copy only the harmed value is given up: the money falls back to 500 while the
    // drink, kept in another file, still loads. The loss is told at the first start only.
    fs::remove(folder / "saves.copy.db");
    Damage("12345", '7');
    for (const auto told : {StoreTrouble::PartLost, StoreTrouble::None}) {
        Store store(folder);
        EXPECT_EQ(store.Trouble(), told);
        EXPECT_EQ(store.Load("moneyy", 500), 500) << "what is wrong is never taken for right";
        EXPECT_EQ(store.File("slot 0").Load("drink", ""), "Tea");
    }
}

// So many starts would keep a disk busy for long.
struct StoreInMemoryTest : StoreTest {
    // On Linux /dev/shm is kept in memory; the base makes its folder there in place of the usual
    // temporary path.
    StoreInMemoryTest() : StoreTest("/dev/shm") {}
};

TEST_F(StoreInMemoryTest, AnyByteOfTheHeaderMayBeWrongAndTheGameGoesOnAndSaves) {
    constexpr size_t kHeader = 100, kWritableBy = 18;
    SaveDay(5);
    const std::string sound = Read("saves.db"), copy = Read("saves.copy.db");
    // Plays one start from a folder rebuilt with a single changed byte. Some bytes do not matter,
    // and some already have the value put in, so the trouble expected goes by whether a file was
    // set aside.
    const auto play = [&](size_t at, char by) {
        for (const auto& file : fs::directory_iterator(folder)) fs::remove(file);
        std::string bytes = sound;
        bytes[at] = by;
        Overwrite("saves.db", bytes);
        // What can still be read needs none.
        if (at != kWritableBy || by != '\xFF') Overwrite("saves.copy.db", copy);
        Store store(folder);
        EXPECT_EQ(store.Load("day", 0), 5);
        EXPECT_EQ(store.Trouble(),
                  CountSetAside() ? StoreTrouble::LastCopyOpened : StoreTrouble::None);
        EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 6); }));
    };
    for (size_t at = 0; at < kHeader; ++at)
        for (const char by : {'\0', '\x55', '\xFF'}) {
            SCOPED_TRACE(std::to_string(at) + " is " + std::to_string(int(by)));
            play(at, by);
            Store store(folder);
            EXPECT_EQ(store.Trouble(), StoreTrouble::None);
            EXPECT_EQ(store.Load("day", 0), 6);
        }
}

// What SQLite notes beside the texts: which of them there are, where, and in what order.
struct StoreStructureTest : StoreInMemoryTest {
    // Structure() and the exchange of pages step through the file by kPage, so it has to be the
    // page size the file really has.
    static constexpr size_t kPage = 4096, kHeader = 100;
    // Sixty texts of 180 characters are 10,800 bytes, more than two pages can hold, so the rows
    // have to spread over several.
    static constexpr int kValues = 60;

    StoreStructureTest() {
        {
            Store store(folder);
            store.SaveTogether([&] {
                for (int i = 0; i < kValues; ++i)
                    FileOf(store, i).Save(std::to_string(i), std::string(180, 'x'));
            });
        }
        // Read only after the Store is closed. These bytes later serve both as the base for damage
        // and as the good copy.
        sound = Read("saves.db");
    }

    // Even numbers go to "slot 2" and odd ones to "slot 1". Saving and checking both ask here, so
    // they look for a value in the same file.
    static SavedValues FileOf(Store& store, int value) {
        return store.File(value % 2 ? "slot 1" : "slot 2");
    }
    // A missing value comes back as the empty fallback, whose size is not 180, so a lost row and a
    // shortened text both count as missing.
    static bool HasAll(Store& store) {
        for (int i = 0; i < kValues; ++i)
            if (FileOf(store, i).Load(std::to_string(i), "").size() != 180) return false;
        return true;
    }
    void Begin(const std::string& damaged, bool hasCopy) {
        for (const auto& file : fs::directory_iterator(folder)) fs::remove(file);
        Overwrite("saves.db", damaged);
        if (hasCopy) Overwrite("saves.copy.db", sound);
    }
    // Tries the same damage three ways. With a copy everything has to load; without one a loss is
    // allowed but has to be told; and bringing the copy up to date from the damaged file must not
    // spoil the copy, which then has to serve alone.
    void ExpectNothingLostInSilence(const std::string& damaged) {
        Begin(damaged, true);
        // HasAll takes a Store&, which a plain temporary cannot bind to. The unique_ptr gives one
        // that lives to the end of the statement and is closed before the next step changes the
        // files.
        EXPECT_TRUE(HasAll(*std::make_unique<Store>(folder))) << "there is a copy";
        Begin(damaged, false);
        {
            Store store(folder);
            EXPECT_TRUE(HasAll(store) || store.Trouble() != StoreTrouble::None) << "told";
        }
        Begin(damaged, true);
        SafeCopy(folder / "saves.db", folder / "saves.copy.db").CatchUp();
        fs::remove(folder / "saves.db");
        EXPECT_TRUE(HasAll(*std::make_unique<Store>(folder))) << "the good copy gave way";
    }

    // Of the file and its pages the headers, and of each row what comes before its texts.
    std::vector<size_t> Structure() const {
        std::vector<size_t> places;
        // char may be signed, and without the step through uint8_t a byte such as 0xC8 would turn
        // into a huge size_t.
        const auto byte = [&](size_t at) { return size_t(uint8_t(sound[at])); };
        const auto add = [&](size_t from, size_t count) {
            for (size_t at = from; at < from + count; ++at) places.push_back(at);
        };
        add(0, kHeader);
        for (size_t page = 0; page < sound.size(); page += kPage) {
            // The first page has the file header in front of its own, so its page header starts at
            // 100. The row positions it lists still count from the start of the page, which is why
            // they are added to page and not to head.
            const size_t head = page ? page : kHeader, kind = byte(head);
            const size_t child = kind < 8 ? 4 : 0, table = kind == 13; // bytes before the row
            // Counts and positions have the high byte first: 1 and 44 mean 300 rows. A leaf page
            // with 20 rows gives 8 + 40 = 48 places for its header and list.
            const size_t rows = byte(head + 3) * 256 + byte(head + 4), list = head + 8 + child;
            add(head, 8 + child + 2 * rows);
            for (size_t i = list; i < list + 2 * rows; i += 2) {
                const size_t row = page + byte(i) * 256 + byte(i + 1) + child;
                // A length below 128 takes one byte; longer rows, such as those with 180
                // characters, take two. Leaf pages of tables have a row number after it, counted
                // here as one byte.
                const size_t length = (byte(row) < 128 ? 1 : 2) + table;
                // The byte after the length and row number tells how long the row's own header is,
                // itself included. With no child, a length of two bytes and a header of 5, seven
                // places are added.
                add(row - child, child + length + byte(row + length));
            }
        }
        return places;
    }

    std::string sound;
};

TEST_F(StoreStructureTest, NoWrongBitLosesAnythingInSilence) {
    // 97 shares no factor with 8, so the steps move through all eight bit positions: bit 97 is bit
    // 1 of place 12, and bit 194 is bit 2 of place 24.
    constexpr size_t kStep = 97; // 1, to try them all, takes five minutes
    const std::vector<size_t> places = Structure();
    for (size_t bit = 0; bit < 8 * places.size(); bit += kStep) {
        const size_t at = places[bit / 8];
        SCOPED_TRACE(std::to_string(at) + ", bit " + std::to_string(bit % 8));
        std::string damaged = sound;
        damaged[at] ^= char(1 << bit % 8);
        ExpectNothingLostInSilence(damaged);
    }
}

TEST_F(StoreStructureTest, NoPageInThePlaceOfAnotherLosesAnythingInSilence) {
    const size_t pages = sound.size() / kPage;
    const auto pageAt = [&](size_t number) { return sound.substr(number * kPage, kPage); };
    // With fewer pages the exchanges below would say little about pages of different kinds.
    ASSERT_GT(pages, 4);
    for (size_t one = 0; one < pages; ++one)
        for (size_t other = 0; other < pages; ++other) {
            SCOPED_TRACE(std::to_string(one) + " and " + std::to_string(other));
            std::string damaged = sound;
            // First one page is lost and another is there twice; then the second replacement makes
            // it a true exchange. An exchange is the same both ways round, so it is tried once for
            // each pair, while overwriting is tried in both directions.
            damaged.replace(one * kPage, kPage, pageAt(other));
            ExpectNothingLostInSilence(damaged);
            damaged.replace(other * kPage, kPage, pageAt(one));
            if (one < other) ExpectNothingLostInSilence(damaged);
        }
}

// No search would work with the first, and the second would round numbers.
TEST_F(StoreInMemoryTest, SavesWhoseTableIsDamagedAreSetAsideOnce) {
    SaveDay(5);
    const std::string sound = Read("saves.db");
    // SQLite goes by the letters of a declared type: TEPT no longer counts as text, so a column of
    // that type turns texts that look like numbers into numbers. Both replacements keep the
    // length, so nothing else in the file moves.
    for (const auto& [word, by] :
         {std::pair{" value TEXT", " walue TEXT"}, {"value TEXT", "value TEPT"}}) {
        for (const auto& file : fs::directory_iterator(folder)) fs::remove(file);
        std::string damaged = sound;
        damaged.replace(damaged.find(word), std::string_view(by).size(), by);
        Overwrite("saves.db", damaged);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::StartedAnew);
        EXPECT_EQ(CountSetAside(), 1);
    }
}

// Wherever it is.
TEST_F(StoreTest, OnceItIsToldASaveOutlivesAKillAndADamagedByte) {
    const auto save = [&] {
        Store store(folder);
        store.Save("settings", std::string(9000, 's'));
        const bool isSaved =
            store.SaveTogether([&] { store.Save("town", std::string(30000, 't')); });
        // The child kills itself only after the save has succeeded and reached the disk. Otherwise
        // it returns, and the death test fails because there was no kill.
        if (isSaved && store.ReachDisk().get() == StoreTrouble::None) raise(SIGKILL);
    };
    // One file is harmed in each round. The kill leaves no time to close the Store, so the -wal
    // file may still hold what was saved last.
    for (const char* file : {"saves.db", "saves.db-wal", "saves.copy.db"})
        for (const float place : {0.0f, 0.1f, 0.5f, 0.9f}) {
            fs::remove_all(folder);
            EXPECT_EXIT(save(), testing::KilledBySignal(SIGKILL), "");
            if (std::string bytes = Read(file); !bytes.empty()) {
                // The places stay below 1, so the index falls inside the file, and a change by
                // 0x55 never leaves a byte as it was.
                bytes[size_t(place * float(bytes.size()))] ^= 0x55;
                Overwrite(file, bytes);
            }
            EXPECT_EQ(Store(folder).Load("town", "").size(), 30000) << file << " at " << place;
        }
}

// Some are killed on the way.
TEST_F(StoreTest, ProgramsThatStartTogetherLoseNothing) {
    constexpr int kPrograms = 3;
    const auto play = [&](int number) {
        Store store(folder);
        const std::string key = "player " + std::to_string(number);
        const bool isSaved = store.SaveTogether([&] { store.Save(key, number); }) &&
                             store.ReachDisk().get() == StoreTrouble::None &&
                             store.Trouble() == StoreTrouble::None;
        // _exit runs no destructors, so the child cannot remove the folder that the fixture of the
        // parent still needs.
        _exit(isSaved ? 0 : 1);
    };
    for (int round = 0; round < 12; ++round) {
        fs::remove_all(folder);
        std::vector<pid_t> programs;
        for (int number = 0; number < kPrograms; ++number)
            if (programs.push_back(fork()); programs.back() == 0) play(number);
        // Only odd rounds kill the first program, after 1 to 11 milliseconds, so the kill falls at
        // different stages of its start and save.
        if (round % 2) usleep(useconds_t(round * 1000)), kill(programs[0], SIGKILL);
        std::vector<int> ends(kPrograms);
        for (int number = 0; number < kPrograms; ++number)
            waitpid(programs[size_t(number)], &ends[size_t(number)], 0);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::None) << round;
        EXPECT_EQ(CountSetAside(), 0) << round;
        for (int number = 0; number < kPrograms; ++number) {
            const int end = ends[size_t(number)];
            // A program may be killed but may not report failure. Only one that ended with 0
            // promised that its value is saved, so only its key has to be there.
            EXPECT_TRUE(end == 0 || WIFSIGNALED(end)) << round;
            EXPECT_TRUE(end != 0 || store.Has("player " + std::to_string(number))) << round;
        }
    }
}

TEST_F(StoreTest, SavesMovedAwayWhileTheGameRunsAreMadeAnew) {
    Store store(folder);
    store.Save("day", 1);
    // On Linux a renamed file stays open under its new name, so writing on through the old handle
    // would fill elsewhere.db and leave no saves.db for the next start.
    fs::rename(folder / "saves.db", folder / "elsewhere.db");
    EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 2); }));
    EXPECT_EQ(store.ReachDisk().get(), StoreTrouble::None);
    EXPECT_EQ(Store(folder).Load("day", 0), 2);
}

TEST_F(StoreTest, SavesOfADiskThatWasGoneAreThereAgain) {
    Store store(folder);
    store.Save("day", 1);
    const fs::path gone = folder.string() + "-gone";
    fs::rename(folder, gone);
    // A plain file in the folder's place keeps the Store from simply making the folder anew.
    std::ofstream(folder) << "no folder";
    EXPECT_FALSE(store.SaveTogether([&] { store.Save("day", 2); }));

    fs::remove(folder);
    fs::rename(gone, folder);
    EXPECT_EQ(store.Load("day", 0), 1) << "before anything is saved over it";
    EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 3); }));
    EXPECT_EQ(Store(folder).Load("day", 0), 3);
}

TEST_F(StoreTest, SavesThatCannotBeReadGiveWayToTheCopy) {
    SaveDay(5);
    fs::remove(folder / "saves.db");
    // A folder cannot be opened as a database even by root, which could read a file whatever its
    // rights.
    fs::create_directory(folder / "saves.db");
    Store store(folder);
    EXPECT_EQ(store.Trouble(), StoreTrouble::LastCopyOpened);
    EXPECT_EQ(store.Load("day", 0), 5);
    EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 6); }));
}

// Caps the size of files this process may write. The signal has to be ignored first, since by
// default it ends the program; then a write past the cap simply fails. Only the soft limit is
// lowered, so the destructor may raise it again.
struct FullDisk {
    explicit FullDisk(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &old);
        signal(SIGXFSZ, SIG_IGN);
        const rlimit full{bytes, old.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &old); }
    rlimit old{};
};

TEST_F(StoreTest, DiskThatWasFullAtTheStartIsTriedAgain) {
    SaveDay(4);
    // The optional lets the limit be lifted in the middle of the test, while the same Store stays
    // open.
    auto full = std::make_optional<FullDisk>(100);
    Store store(folder);
    const auto save = [&] { store.Save("day", 5); };
    EXPECT_EQ(store.Load("day", 0), 4);
    EXPECT_FALSE(store.SaveTogether(save));
    EXPECT_EQ(store.Trouble(), StoreTrouble::CannotSave);
    full.reset();
    EXPECT_TRUE(store.SaveTogether(save));
    EXPECT_EQ(store.ReachDisk().get(), StoreTrouble::None);
    EXPECT_EQ(Store(folder).Load("day", 0), 5);
}

// The game is played on, and saved once there is room: by then the copy would give way to it.
TEST_F(StoreTest, DamagedValueComesBackFromTheCopyOnAFullDiskToo) {
    for (const auto& [what, by] : {std::pair{"12345", '7'}, {"moneyy", 'f'}}) {
        fs::remove_all(folder);
        Store(folder).Save("moneyy", 12345);
        Damage(what, by);
        // The limit comes after Damage, which has to write the whole file itself.
        auto full = std::make_optional<FullDisk>(100);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::CannotSave) << what;
        const int money = store.Load("moneyy", 0);
        EXPECT_EQ(money, 12345) << what;
        full.reset();
        // Only now is there room to set the harmed file aside, so LastCopyOpened takes the place
        // of CannotSave after this save and not at the start.
        EXPECT_TRUE(store.SaveTogether([&] { store.Save("moneyy", money); }));
        EXPECT_EQ(store.Trouble(), StoreTrouble::LastCopyOpened);
        EXPECT_EQ(CountSetAside(), 1);
    }
}

TEST_F(StoreTest, FirstStartsOnAFullDiskAreNoDamage) {
    // The folder is kept between the rounds, so each start meets what the one before managed to
    // write. 5,000 bytes have room for one page of 4096 but not for two.
    for (const rlim_t room : {100, 5'000, 5'000}) {
        const FullDisk full(room);
        Store store(folder);
        EXPECT_EQ(store.Trouble(), StoreTrouble::CannotSave) << room;
        EXPECT_EQ(CountSetAside(), 0) << room;
    }
    Store store(folder);
    EXPECT_EQ(store.Trouble(), StoreTrouble::None);
    EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 1); }));
}

TEST_F(StoreTest, AnotherProgramThatComesAndGoesTakesNothingAway) {
    int start[2]{}, end = 0;
    char signal = 0;
    ASSERT_EQ(pipe(start), 0);
    const pid_t other = fork(); // before this one has anything open
    if (other == 0) {
        // The child waits here until the parent has saved and reached the disk, so its Store opens
        // and closes while the parent's is still open.
        const bool isAsked = read(start[0], &signal, 1) == 1;
        if (isAsked) Store(folder).Save("other", 1);
        _exit(isAsked ? 0 : 1);
    }
    {
        Store store(folder);
        EXPECT_TRUE(store.SaveTogether([&] { store.Save("day", 1); }));
        EXPECT_EQ(store.ReachDisk().get(), StoreTrouble::None);
        ASSERT_EQ(write(start[1], &signal, 1), 1);
        waitpid(other, &end, 0);
        // Saved after the other program has closed its Store: had that taken away a file still in
        // use, this value would be lost.
        store.Save("day", 2);
    }
    EXPECT_EQ(end, 0);
    Store store(folder);
    EXPECT_EQ(store.Load("day", 0), 2);
    EXPECT_EQ(store.Load("other", 0), 1);
}

TEST_F(StoreTest, FullDiskIsToldOnceAndTheGameGoesOn) {
    Store store(folder);
    store.Save("day", 1);
    auto full = std::make_optional<FullDisk>(100000);

    // The second value alone is ten times the limit, so the group fails as a whole: day stays 1,
    // and "after" is missing though it is small.
    const auto saveMuch = [&] {
        store.Save("day", 2);
        store.Save("much", std::string(1000000, 'x'));
        store.Save("after", 1);
    };
    EXPECT_FALSE(store.SaveTogether(saveMuch));
    EXPECT_EQ(store.Trouble(), StoreTrouble::CannotSave);
    store.ForgetTrouble();
    EXPECT_EQ(store.Load("day", 0), 1);
    EXPECT_FALSE(store.Has("after"));

    full.reset();
    EXPECT_TRUE(store.SaveTogether(saveMuch)) << "there is room again";
    EXPECT_EQ(store.Load("day", 0), 2);
    EXPECT_EQ(store.Trouble(), StoreTrouble::None);
}

TEST_F(StoreTest, CopyThatHasNoRoomLeavesNoPieceBehind) {
    Store(folder).Save("much", std::string(100000, 'x'));
    {
        // The saves already take more than 50,000 bytes, so a new copy cannot be finished. The
        // unfinished .new file has to go, and the older copy has to stay.
        const FullDisk full(50000);
        Store(folder).Save("day", 1);
    }
    EXPECT_FALSE(fs::exists(folder / "saves.copy.db.new"));
    EXPECT_TRUE(fs::exists(folder / "saves.copy.db"));
}

TEST_F(StoreTest, WhatThePlayerMayNotWriteOrReadIsPlayedWithoutIt) {
    SaveDay(4);
    fs::permissions(folder / "saves.db", fs::perms(0444));
    // Runs in the child of a death test, so the change of user does not reach the parent. It ends
    // with 1 if root could not be given up and with 2 if the play went wrong.
    const auto play = [&](int day) {
        if (geteuid() == 0 && seteuid(65534) != 0) _exit(1); // nothing is read-only for root
        Store store(folder);
        const bool isLoaded = store.Load("day", 0) == day;
        store.Save("day", 5);
        _exit(isLoaded && store.Load("day", 0) == 5 && store.Trouble() == StoreTrouble::CannotSave
                  ? 0
                  : 2);
    };
    // With 0555 the folder can be entered but not written to, so day 4 loads; with 0 it cannot be
    // entered, so the fallback 0 comes back. In both cases the 5 saved afterwards can be loaded
    // while the Store lives.
    for (const auto& [rights, day] : {std::pair{0555, 4}, {0, 0}}) {
        fs::permissions(folder, fs::perms(rights));
        EXPECT_EXIT(play(day), testing::ExitedWithCode(0), "") << rights;
    }
    // Without its rights back, an ordinary user could not remove the folder in the fixture's
    // destructor.
    fs::permissions(folder, fs::perms(0755));
}

} // namespace

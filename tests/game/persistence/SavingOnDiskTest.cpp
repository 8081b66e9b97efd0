/*
 * Tests saving with real files in a temporary folder, under the troubles a disk can bring: a
 * killed process, damaged files, no room and no folder. A sitting is one run of the game, and it
 * can stamp a single number on people, bags, day and settings. Reading the stamps back tells
 * whether a slot holds one whole save or a mixture of two. The fixture leaves slot 0 saved with
 * the number 1, and the tests start from there.
 */
#include "CpuTime.h"
#include "Village.h"
#include "engine/store/Store.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"

#include <gtest/gtest.h>

#include <chrono>
#include <csignal>
#include <fstream>
#include <set>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

std::vector<int> Others() {
    std::vector<int> ids;
    for (int id = 0; id < SystemManager::MaxCharacter; ++id)
        if (id != Village::kGirl && id != Village::kBoy) ids.push_back(id);
    return ids;
}

// One run of the game, with 150 people. A number can be written into all that a save keeps.
struct Sitting {
    Sitting(const fs::path& folder, Village::WayIn wayIn)
        : game({.saves = folder}), town(wayIn, Others()) {}

    void Mark(int number) {
        for (auto& [id, person] : town.people) {
            person->Money = number;
            person->items->assign(10, std::make_shared<ItemSub>("Melon bread", number));
            // Money and bag are set directly, so the person has to be announced for saving as
            // well.
            town.saves.AddWaitSaveStatus(*person, false);
        }
        town.system.clock->SetDay(number);
        // A switch cannot hold a number, so it takes the lowest bit of it.
        SettingManager::Instance()->Shadow = number % 2;
    }
    // After a whole save the set has one element. The switch adds the day if its parity fits and
    // -1 if not, and an empty bag adds -1 too, so a part left over from another save makes the set
    // larger.
    std::set<int> Marks() {
        const int day = town.system.clock->day();
        std::set<int> marks = {day, SettingManager::Chosen().Shadow == day % 2 ? day : -1};
        for (auto& [id, person] : town.people)
            marks.insert({person->Money, person->items->empty() ? -1 : person->items[9]->Amount});
        return marks;
    }

    Game game;
    Village town;
};

class SavingOnDiskTest : public testing::Test {
protected:
    SavingOnDiskTest() {
        // mkdtemp writes the final name over the X's, so it needs a string that may be changed.
        std::string name = fs::temp_directory_path() / "slots-XXXXXX";
        folder = mkdtemp(name.data());
        // This sitting ends with the constructor, so a test finds the files closed and the number
        // 1 in slot 0.
        Sitting first(folder, Village::NewGame);
        first.Mark(1);
        first.town.Save(0);
    }
    ~SavingOnDiskTest() override { fs::remove_all(folder); }

    // Tells the number that it has loaded, and then each one that it has saved.
    [[noreturn]] void SaveForEver(int news) {
        Sitting sitting(folder, Village::Load);
        sitting.game.Advance(0);
        const std::set<int> marks = sitting.Marks();
        for (int number = marks.size() == 1 ? *marks.begin() : kMixed;; sitting.town.Save(0)) {
            if (DialogText() != "" || write(news, &number, sizeof number) < 0) _exit(1);
            sitting.Mark(++number);
        }
    }
    // Answers all that it has told; nothing if it has met any trouble.
    std::vector<int> KillWhileSaving(int microseconds) {
        int news[2], end = 0;
        const pid_t saver = pipe(news) == 0 ? fork() : -1;
        if (saver < 0) return {};
        if (saver == 0) close(news[0]), SaveForEver(news[1]);
        // Without this the parent would hold the writing end itself, and the reads below would
        // wait for ever instead of ending with the child.
        close(news[1]);
        std::vector<int> told;
        // The wait starts with the first number, when loading is over, so that the kill falls into
        // the saving. Later reads empty the pipe, which keeps what the child told before its
        // death.
        for (int number; read(news[0], &number, sizeof number) > 0; told.push_back(number))
            if (told.empty()) usleep(useconds_t(microseconds)), kill(saver, SIGKILL);
        close(news[0]);
        waitpid(saver, &end, 0);
        // A child that ended by itself has met a dialog or a failed write, and its numbers are
        // dropped.
        return WIFSIGNALED(end) && WTERMSIG(end) == SIGKILL ? told : std::vector<int>();
    }

    static constexpr int kMixed = -1;
    fs::path folder;
};
using SavingOnDiskSlow = SavingOnDiskTest;

// The runs share one folder, so each loads what the kill before it left. If 3 was the last number
// told, the kill may have come before or after save 4 was complete, and the next run may load 3 or
// 4. Anything else, kMixed included, is a broken slot. The fixed seed repeats the same delays of
// up to 40 ms.
TEST_F(SavingOnDiskSlow, KilledAtAnyMomentTheSlotIsTheOldOrTheNewOne) {
    Random random(1);
    for (int kills = 0, announced = 1; kills <= 100; ++kills) {
        const std::vector<int> told = KillWhileSaving(random.Range(0, 40'000));
        ASSERT_FALSE(told.empty()) << "after " << kills;
        ASSERT_TRUE(told[0] == announced || told[0] == announced + 1) << "after " << kills;
        announced = told.back();
    }
}

// The time that the disk takes is told, but is not ours to promise.
template <class F> double Measure(const char* what, F work) {
    const auto start = std::chrono::steady_clock::now();
    const double before = CpuMilliseconds();
    work();
    const std::chrono::duration<double, std::milli> passed =
        std::chrono::steady_clock::now() - start;
    std::printf("%s: %.1f ms, %.1f of them worked\n", what, passed.count(),
                CpuMilliseconds() - before);
    // The limits in the tests apply to processor time, while the elapsed time is just printed.
    return CpuMilliseconds() - before;
}

TEST_F(SavingOnDiskTest, WholeTownIsSavedAndLoadedInAMoment) {
    Sitting sitting(folder, Village::Load);
    EXPECT_LT(Measure("loading", [&] { sitting.game.Advance(0); }), 200 * kSlack);
    EXPECT_EQ(sitting.Marks(), std::set{1});
    sitting.Mark(2);
    EXPECT_LT(Measure("saving", [&] { sitting.town.Save(0); }), 50 * kSlack);
    EXPECT_EQ(PreviewOf(0).day, 2);
    EXPECT_EQ(MessageText(), Localize::FindKey("セーブ完了"));
}

TEST_F(SavingOnDiskTest, DamagedDatabaseIsToldOfAndTheGameIsBack) {
    // Half a file and an empty one. The sitting of a round ends before the next round cuts the
    // file again, and both times the number 1 has to come back from the copy.
    for (const uintmax_t left : {fs::file_size(folder / "saves.db") / 2, uintmax_t(0)}) {
        fs::resize_file(folder / "saves.db", left);
        Sitting sitting(folder, Village::Load);
        sitting.game.Advance(0);
        EXPECT_EQ(DialogText(), Localize::FindKey("save.store.copy"));
        EXPECT_EQ(sitting.Marks(), std::set{1});
    }
    // With the copy spoilt as well there is nothing to go back to, and the game tells that it
    // starts a new store.
    for (const char* file : {"saves.db", "saves.copy.db"})
        std::ofstream(folder / file) << std::string(9000, '?');
    Sitting sitting(folder, Village::NewGame);
    sitting.game.Advance(0);
    EXPECT_EQ(DialogText(), Localize::FindKey("save.store.anew"));
}

// On a disk with room for no larger file.
void SaveWithin(rlim_t bytes, Sitting& sitting) {
    rlimit room{};
    getrlimit(RLIMIT_FSIZE, &room);
    // By default this signal ends the process. Ignored, it leaves a write beyond the limit to fail
    // with an error, as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered. The hard one stays, or the old value could not be set again
    // below.
    const rlimit full{bytes, room.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    sitting.town.Save(0);
    setrlimit(RLIMIT_FSIZE, &room);
}

TEST_F(SavingOnDiskTest, FullDiskIsToldOfAndTheSlotStays) {
    Sitting sitting(folder, Village::Load);
    sitting.game.Advance(0);
    sitting.Mark(2);
    SaveWithin(30'000, sitting);
    EXPECT_TRUE(DialogText().ends_with(Localize::FindKey("save.store.full")));
    EXPECT_EQ(MessageText(), "");
    EXPECT_EQ(PreviewOf(0).day, 1);

    sitting.town.Save(0);
    EXPECT_EQ(PreviewOf(0).day, 2) << "there is room again";
}

TEST_F(SavingOnDiskTest, ASaveWithoutRoomForItsCopyIsToldOf) {
    Sitting sitting(folder, Village::Load);
    sitting.game.Advance(0);
    // Two million bytes are on the disk before the limit of one million is set. The slot itself
    // can still be written then, but not a copy of everything.
    sitting.game.store.Save("props", std::string(2'000'000, 'x'));
    sitting.game.store.ReachDisk().get();
    sitting.Mark(2);
    SaveWithin(1'000'000, sitting);
    EXPECT_EQ(DialogText(), Localize::FindKey("save.store.noCopy"));
    EXPECT_EQ(PreviewOf(0).day, 2);
}

TEST_F(SavingOnDiskTest, WithoutAFolderNothingLooksSaved) {
    // The path leads through saves.db, which is a file, so no folder can be made there.
    Sitting sitting(folder / "saves.db" / "no folder", Village::NewGame);
    sitting.game.Advance(0);
    EXPECT_EQ(DialogText(), Localize::FindKey("save.store.full"));
    sitting.town.Save(0);
    EXPECT_TRUE(DialogText().starts_with(Localize::FindKey("save.failed")));
    EXPECT_EQ(PreviewOf(0).state, SlotPreview::State::Empty);
}

} // namespace

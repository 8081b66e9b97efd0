// Starts the program itself: what it says and answers when something is amiss.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// The status is what the program returned, or -1 if it did not end by itself, for instance by a
// signal. What it said holds both of its outputs, mixed.
struct Answer {
    int status;
    std::string said;
};

// Before the options there may be variables of the environment.
Answer Start(const std::string& environment, const std::string& options) {
    // A shell reads this line, so words with spaces need quotes in options. Going through env
    // allows "-u DISPLAY" to take a variable away as well as "NAME=value" to set one. PROGRAM is a
    // string literal from the build, joined to its neighbours.
    const std::string line = "env " + environment + " " PROGRAM " " + options + " 2>&1";
    FILE* const program = popen(line.c_str(), "r");
    Answer answer{};
    char text[4096];
    // Reads to the end before closing, so that the program can write all it has to say; fread
    // gives 0 only then or on an error.
    while (const size_t count = fread(text, 1, sizeof text, program))
        answer.said.append(text, count);
    // Waits for the end and gives a status as wait does, which has to be unpacked.
    const int status = pclose(program);
    answer.status = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    return answer;
}

// Other runs of the tests may go on at the same time.
fs::path OwnFolder() { return testing::TempDir() + "program-test-" + std::to_string(getpid()); }

// In these cases, 2 answers a wrong option or an unknown scene, and 1 a start that fails for want
// of a screen or data. Each text is only part of what is said.
TEST(Program, SaysWhatIsAmiss) {
    const struct {
        const char *environment, *options;
        int status;
        const char* says;
    } cases[] = {
        {"", "--headless --run 1m", 0, "0 errors, 0 warnings"},
        {"", "--headless --report bells --fights --run 1m", 0, "0 errors, 0 warnings"},
        {"", "--headless --scene proving-ground --run 1m", 0, "0 errors, 0 warnings"},
        {"", "--fly", 2, "there is no option --fly"},
        {"", "--headless --scene nowhere", 2, "there is no scene nowhere; there are: CharaMake"},
        {"-u DISPLAY", "", 1, "no screen to play on"},
        {"-u DISPLAY", "--run 1d --picture a.png", 1, "no display to draw on"},
        {"TSUBAME_DATA=/dev/null", "--headless", 1, "the game's data lacks /dev/null/"},
    };
    for (const auto& one : cases) {
        const Answer answer = Start(one.environment, one.options);
        EXPECT_EQ(answer.status, one.status) << one.options;
        EXPECT_NE(answer.said.find(one.says), std::string::npos) << answer.said;
    }
}

TEST(Program, PictureThatCannotBeWrittenIsAnError) {
    // Without a display the program would stop before it came to write the picture, and the
    // message would be another one.
    if (!std::getenv("DISPLAY")) GTEST_SKIP() << "needs a display, or Xvfb";
    const Answer answer = Start("", "--picture " + testing::TempDir() + "no-such-folder/a.png");
    EXPECT_EQ(answer.status, 1);
    EXPECT_NE(answer.said.find("no-such-folder/a.png cannot be written"), std::string::npos)
        << answer.said;
}

TEST(Program, SaysWhichOpenGlItNeeds) {
    if (!std::getenv("DISPLAY")) GTEST_SKIP() << "needs a display, or Xvfb";
    // Makes Mesa report version 3.3, which is below the 4.1 needed.
    const Answer answer = Start("MESA_GL_VERSION_OVERRIDE=3.3", "--picture a.png");
    EXPECT_EQ(answer.status, 1);
    EXPECT_NE(answer.said.find("needs OpenGL 4.1"), std::string::npos) << answer.said;
}

TEST(Program, WithoutAWindowKeepsSavesOnlyWhereItIsTold) {
    const fs::path home = OwnFolder();
    // Where programs keep a user's data by convention. It points to a folder that does not exist
    // yet, so any save written there would show by creating it.
    const std::string environment = "XDG_DATA_HOME=" + home.string();
    EXPECT_EQ(Start(environment, "--headless").status, 0);
    EXPECT_FALSE(fs::exists(home));
    // The folders on the way to "mine" have to be created too.
    EXPECT_EQ(Start(environment, "--headless --saves " + (home / "mine").string()).status, 0);
    EXPECT_TRUE(fs::exists(home / "mine/saves.db"));
    fs::remove_all(home);
}

// Line ends are dropped, and a last line without one still counts. WriteLines puts an end after
// every line.
std::vector<std::string> ReadLines(const fs::path& file) {
    std::ifstream in(file);
    std::vector<std::string> lines;
    for (std::string line; std::getline(in, line);) lines.push_back(line);
    return lines;
}

void WriteLines(const fs::path& file, const std::vector<std::string>& lines) {
    // Closed on return, so the program started next reads the whole file.
    std::ofstream out(file);
    for (const std::string& line : lines) out << line << '\n';
}

// Puts a line of nonsense into the middle of a file.
int Damage(const fs::path& file) {
    std::vector<std::string> lines = ReadLines(file);
    const size_t middle = lines.size() / 2;
    lines.insert(lines.begin() + long(middle), "?? -1 }");
    WriteLines(file, lines);
    return int(middle) + 1;
}

TEST(Program, DamagedDataAreToldWithFileAndLine) {
    const fs::path data = OwnFolder();
    const std::pair<const char*, const char*> kCases[] = {
        {"clips/1-basics.txt", "Title"},     {"keys.tsv", "Title"},
        {"people/pieces.txt", "Title"},      {"states.tsv", "Title"},
        {"town/timetables.json", "Title"},   {"town/town.json", "Title"},
        {"props-held.tsv", "proving-ground"}};
    for (const auto& [name, scene] : kCases) {
        // A fresh copy for each case, so that there is never more than one damaged file and the
        // message can only be about that.
        fs::remove_all(data);
        fs::copy(SOURCE "/data", data, fs::copy_options::recursive);
        const std::string line = std::to_string(Damage(data / name));
        const Answer answer = Start("TSUBAME_DATA=" + data.string(),
                                    std::string("--headless --run 1m --scene ") + scene);
        EXPECT_EQ(answer.status, 1) << name;
        const size_t file = answer.said.find(fs::path(name).filename());
        // Has to hold before the next search, which starts from here.
        ASSERT_NE(file, std::string::npos) << answer.said;
        // Searched for only after the file's name, so that the same digits earlier in the output
        // do not count.
        EXPECT_NE(answer.said.find(line, file), std::string::npos) << answer.said;
    }
    fs::remove_all(data);
}

using Cells = std::vector<std::string>;

Cells CellsOf(const std::string& line) {
    // getline gives no cell after a final tab. The tab added here keeps an empty last one: "a" and
    // a tab yields "a" and "".
    std::istringstream rest(line + '\t');
    Cells cells;
    for (std::string cell; std::getline(rest, cell, '\t');) cells.push_back(cell);
    return cells;
}

// One cell to be spoilt: the column is named as in the table's first line, and the text replaces
// what was there.
struct WrongCell {
    const char *file, *row; // has this cell; empty: the first one
    const char *column, *text;
};

// Returns where the game is to find it.
std::string Write(const fs::path& data, const WrongCell& wrong) {
    std::vector<std::string> lines = ReadLines(data / wrong.file);
    const Cells columns = CellsOf(lines[0]);
    // A column that the table lacks gives an index past the end, at which cells.at below throws.
    const auto column = size_t(std::ranges::find(columns, wrong.column) - columns.begin());
    // Begins after the header. The name must equal a whole cell, in any column, and some row has
    // to have it, as the result is used at once.
    const auto row = std::find_if(lines.begin() + 1, lines.end(), [&](const std::string& line) {
        return !*wrong.row || std::ranges::count(CellsOf(line), wrong.row);
    });
    Cells cells = CellsOf(*row);
    // A row may end early, leaving out its last cells; it is filled up so that the column exists.
    cells.resize(columns.size());
    cells.at(column) = wrong.text;
    row->clear();
    for (const std::string& cell : cells) *row += cell + '\t';
    // The loop leaves one tab too many at the end.
    row->pop_back();
    WriteLines(data / wrong.file, lines);
    return std::string(wrong.file) + " line " + std::to_string(row - lines.begin() + 1) + ", " +
           wrong.column + ": ";
}

// At least a name and a number of each table that has them. None leads to a further fault.
constexpr WrongCell kWrongCells[] = {
    {"cast.tsv", "", "sex", "girl"},
    {"cast.tsv", "", "age", "old"},
    {"cast.tsv", "", "club", "Bok"},
    {"cast.tsv", "", "personality", "Otonasi"},
    {"cast.tsv", "", "home", "apart_9"},
    {"cast.tsv", "", "money", "15o0"},
    {"cast.tsv", "", "hp", "0"},
    {"cast.tsv", "", "outfit", "blazer gril"},
    {"cast.tsv", "", "colour", "red"},
    {"cast.tsv", "", "hair", "brads"},
    {"cast.tsv", "", "height", "nan"},
    {"cast.tsv", "", "flags", "MorningGreting"},
    {"cast.tsv", "", "favourite_food", "Shiro_Dagno"},
    {"cast.tsv", "", "toy weapon", "Katna"},
    {"cast.tsv", "", "manner", "ruogh"},
    {"cast.tsv", "MobGirl_03", "id", "3x"},
    {"cast.tsv", "MobBoy_04", "id", "2"},
    {"cast.tsv", "MobGirl_05", "class", "1-2"},
    {"cast.tsv", "MobGirl_05", "seat", "6"},
    {"cast.tsv", "MobGirl_05", "slot", "Students1_1[9]"},
    {"cast.tsv", "tamakiItokoBody(Player", "id", "9"},
    {"cast.tsv", "MobMan_Yuenchi_106", "class", "1-1"},
    {"cast.tsv", "MobMan_Yuenchi_107", "slot", "Students1_1[16]"}, // there are 16
    {"cast.tsv", "MobMan_Pan_147", "slot", "Clreks[1]"},
    {"cast.tsv", "MobGirl_Kusuri_146", "slot", "Clerks[3]"},
    {"cast.tsv", "MobMan_Cafe_142", "post", "Clerks[99]"},
    {"cast.tsv", "MobMan_Sushi_143", "timetable", "Cook_alway_N"},
    {"cast.tsv", "MobMan_Sushi_143", "line_field", "str_Thankyuo"},
    {"changing-room.tsv", "", "cloth", "SeihukuZ"},
    {"changing-room.tsv", "Gym", "for", "men"},
    {"changing-room.tsv", "Smock", "name", "スモッグ"},
    {"goods.tsv", "", "value", "13O"},
    {"goods.tsv", "", "type", "Eta"},
    {"goods.tsv", "", "prop", "Onigri"},
    {"goods.tsv", "", "name", "Onigri"},
    {"items.tsv", "WaterPistol", "ammunition", "Watr"},
    {"items.tsv", "Ball", "kind", "primry"},
    {"items.tsv", "Shotgun", "clip", "two"},
    {"items.tsv", "Shotgun", "thing", "Item/Shotgnu"},
    {"keys.tsv", "", "control", "DD"},
    {"keys.tsv", "Mouse X", "scale", "O.1"},
    {"lessons.tsv", "", "part", "Kokgo.begin"},
    {"lessons.tsv", "", "day", "6"},
    {"lessons.tsv", "", "hour", "noon"},
    {"lines.tsv", "", "who", "Kuria"},
    {"looks.tsv", "", "part", "Hiar"},
    {"looks.tsv", "", "number", "O"},
    {"looks.tsv", "", "key", "CharaMakeBoy/HairBoy"},
    {"manners.tsv", "", "manner", "yuong"},
    {"pickups.tsv", "gate", "money", "3oo"},
    {"pickups.tsv", "gate", "x", "left"},
    {"pickups.tsv", "lunch", "item", "Onigri"},
    {"pickups.tsv", "street", "id", "gate"},
    {"props-held.tsv", "", "props", "Umbrela"},
    {"props-held.tsv", "", "at", ".067 -.o28 -.028"},
    {"props-held.tsv", "FryingPan", "held by", "left foot"},
    {"shops.tsv", "", "offer", "VegetableJuice FruitJiuce"},
    {"shops.tsv", "", "keeper", "999"},
    {"shops.tsv", "", "width", "wide"},
    {"shops.tsv", "shop.hotel", "tables", "hotel_inn"},
    {"shops.tsv", "shop.eel", "counter", "Clerk[7]"},
    {"states.tsv", "", "layer", "whole bdy"},
    {"states.tsv", "sowhat", "clip", "so-waht"},
    {"surfaces.tsv", "", "hitter", "WaterPistl"},
    {"surfaces.tsv", "", "dust", "Effect/Spalsh"},
    {"surfaces.tsv", "", "sound", "Dripp"},
    {"texts.tsv", "", "table", "wrod"},
};

// All wrong cells go into one copy and are told in a single run of an hour, so a fault must not
// keep the game from reading on to the others.
TEST(Program, WrongCellsAreToldAndTheTownPlaysOn) {
    const fs::path data = OwnFolder();
    fs::copy(SOURCE "/data", data, fs::copy_options::recursive);
    std::vector<std::string> places;
    // Each Write reads what the earlier ones left. An entry that changes a name by which rows are
    // found belongs after those that look for it: "street" becomes "gate" only once both changes
    // to the row "gate" are done.
    for (const WrongCell& wrong : kWrongCells) places.push_back(Write(data, wrong));
    Write(data, {"cast.tsv", "sagyouinfacenum1", "slot", ""}); // comes with an event: no fault
    const Answer answer =
        Start("TSUBAME_DATA=" + data.string(), "--headless --run 1h --scene velmaren");
    fs::remove_all(data);
    for (const std::string& place : places)
        EXPECT_NE(answer.said.find("error: " + place), std::string::npos) << place;
    // Exactly as many errors as wrong cells, so a fault that leads to a second one fails too. The
    // space in front keeps 112 from passing for 12.
    EXPECT_NE(answer.said.find(" " + std::to_string(places.size()) + " errors"), std::string::npos)
        << answer.said;
}

// Unlike a wrong cell, these end the program with status 1.
TEST(Program, WhatTheTownCannotBeBuiltFromIsTold) {
    const fs::path data = OwnFolder();
    const struct {
        // "insert" goes in right behind the first "after". 1e39 is beyond the largest float, about
        // 3.4e38, and the added "s" turns "hoodie" into "hoodies", so that the old name is no
        // longer found.
        const char *file, *after, *insert, *says;
    } cases[] = {{"town/town.json", "\"bounds\": [", "1e39, ", "town.json line 3: 1e39"},
                 {"people/outfits.txt", "\nhoodie", "s", "the wardrobe has no \"hoodie\""}};
    for (const auto& one : cases) {
        fs::remove_all(data);
        fs::copy(SOURCE "/data", data, fs::copy_options::recursive);
        std::stringstream text;
        text << std::ifstream(data / one.file).rdbuf();
        std::string changed = text.str();
        changed.insert(changed.find(one.after) + std::strlen(one.after), one.insert);
        // The stream is a temporary and is closed at the end of this line, before the program
        // starts.
        std::ofstream(data / one.file) << changed;
        const Answer answer =
            Start("TSUBAME_DATA=" + data.string(), "--headless --run 1m --scene velmaren");
        EXPECT_EQ(answer.status, 1);
        EXPECT_NE(answer.said.find(one.says), std::string::npos) << answer.said;
    }
    fs::remove_all(data);
}

// Runs the town with the given time options and reads the summary of the bells. The last bell must
// appear in the report, which shows that the run got that far.
void ExpectNobodyIsMissing(const std::string& life, const char* lastBell) {
    const Answer answer = Start("", "--headless --scene velmaren --report bells " + life);
    EXPECT_NE(answer.said.find(lastBell), std::string::npos) << answer.said;
    // Both values fail the checks below if sscanf cannot read them, so a summary worded
    // differently does not pass.
    int worst = 0, lost = -1;
    const size_t sum = answer.said.find("worst bell");
    ASSERT_NE(sum, std::string::npos) << answer.said;
    // "worst bell 97 %, 0 lost" gives 97 and 0.
    std::sscanf(answer.said.c_str() + sum, "worst bell %d %%, %d lost", &worst, &lost);
    EXPECT_GE(worst, 95) << answer.said;
    EXPECT_EQ(lost, 0) << answer.said;
    EXPECT_NE(answer.said.find("0 errors, 0 warnings"), std::string::npos) << answer.said;
}

TEST(ProgramSlow, HardlyAnybodyIsMissingWhenTheBellHasRung) {
    ExpectNobodyIsMissing("--run 7h", "day  1 Mon 14:10");
}

// Everybody has to come home from the last lesson, sleep, wake up and come again.
TEST(ProgramSlow, NorOnTheNextDay) {
    // 25 hours from Monday 14:00 lead to Tuesday 15:00, past the bell expected. The quotes are for
    // the shell.
    ExpectNobodyIsMissing("--at 'Mon 14:00' --run 25h", "day  2 Tue 14:10");
}

} // namespace

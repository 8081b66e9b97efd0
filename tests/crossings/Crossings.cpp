// Crosses everything with everything: in a copy of the living town a situation of the player meets
// a change, and then she does something else. On the next morning nobody may notice.
//   build/release/tests/crossings              some by chance, as with all tests
//   build/release/tests/crossings only WORDS   those whose name has these words
//   build/release/tests/crossings all FILE 8   all of them on eight cores. FILE gets a line for
//                                              each; those that are in it already are left out
//   build/release/tests/crossings bodies WORDS what one body can do at a time: see Bodies.h
#include "Bodies.h"
#include "Body.h"
#include "Copy.h"
#include "Morning.h"
#include "PlayedTown.h"
#include "Tables.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "npc/CharacterAI.h"
#include "scenes/monkey/Order.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <map>
#include <random>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

namespace {

struct Case {
    const Turn *situation, *change, *doing;

    std::string Name() const {
        return std::string(situation->name) + ", " + change->name + ", she " + doing->name;
    }
};
using Cases = std::vector<Case>;

Cases All() {
    Cases all;
    for (const Turn& situation : Situations())
        for (const Turn& change : Changes())
            for (const Turn& doing : Doings()) all.push_back({&situation, &change, &doing});
    return all;
}

constexpr const char* kResult = "= "; // before the line of a case

class Crossings {
public:
    Crossings() {
        town_.game.JumpTo("Mon 12:35");
        town_.GoTo(kPark);
        Settle();
        usual_ = Morning(InCopy([&] { std::fputs(NextMorning().Text().c_str(), stdout); }));
    }

    // A line for each. They share situation and change.
    std::string Run(const Cases& cases) {
        const std::string told = InCopy([&] {
            cases[0].situation->happen(town_);
            if (!cases[0].situation->isSo(town_)) Tell("it has not come about");
            cases[0].change->happen(town_);
            Settle();
            for (const Case& each : cases) {
                const std::string faults = FaultsIn(InCopy([&] {
                    each.doing->happen(town_);
                    LookAtMorning();
                }));
                std::printf("%s%s: %s\n", kResult, each.Name().c_str(),
                            faults.empty() ? "fine" : faults.c_str());
            }
        });
        std::string lines = Marked(told, kResult, "\n");
        if (const std::string faults = FaultsIn(told); !faults.empty())
            lines += '\n' + cases[0].Name() + ": even before that, " + faults;
        return lines + '\n';
    }

private:
    static constexpr Vec3 kPark{82, 0, 34};
    static constexpr double kBells[] = {At(8, 40), At(9, 40)};
    static constexpr int kTuesday = 1; // days after the first

    void Settle() {
        WaitForHelpers([this] { town_.Frames(1); });
    }
    // In whom anybody lies, sits or stands, all over the town.
    void LookAtBodies() {
        Company everybody;
        for (const CharacterAI* who : town_.game.world.FindAll<CharacterAI>())
            if (HasBody(*who->object)) everybody.push_back(*who->object);
        for (const std::string& fault : BodyFaults(town_, everybody))
            Tell(fault + ", " + town_.game.clock.Text());
    }
    void LookAtNight() {
        for (const double hour : {At(20), At(23)}) {
            if (System().clock->day() == kTuesday || System().clock->GameTime() > hour) continue;
            town_.SkipTo(hour);
            town_.Live(2);
            LookAtBodies();
        }
    }
    Morning NextMorning() {
        constexpr float kSitDown = 20; // seconds
        LookAtNight();
        Morning morning;
        for (const double bell : kBells) {
            do town_.SkipTo(bell);
            while (System().clock->day() < kTuesday);
            morning.NoteCompany(town_);
            town_.Live(kSitDown);
            morning.Look(town_);
            LookAtBodies();
        }
        return morning;
    }
    void LookAtMorning() {
        constexpr float kSeaBed = -25, kSky = 250; // metres
        town_.CloseWindows();
        if (System().m_CharacterStatus->isBig) town_.GoTo(kPark); // in class nobody finds a seat
        for (const std::string& fault : NextMorning().FaultsBeside(usual_)) Tell(fault);
        for (const std::string& fault : ::FaultsIn(town_.game, kSeaBed, kSky)) Tell(fault);
        if (!town_.CanWalk()) Tell("the player cannot walk");
        town_.SaveAndLoad();
        if (!town_.CanWalk()) Tell("the player cannot walk after loading");
    }

    PlayedTown town_;
    Morning usual_; // if nothing has happened
};

bool IsFine(const std::string& line) { return line.ends_with(": fine"); }

// Those that share situation and change, side by side.
std::vector<Cases> InGroups(const Cases& cases) {
    std::vector<Cases> groups;
    for (const Case& each : cases) {
        if (groups.empty() || groups.back()[0].situation != each.situation ||
            groups.back()[0].change != each.change)
            groups.emplace_back();
        groups.back().push_back(each);
    }
    return groups;
}

int RunHere(const Cases& cases) {
    Crossings crossings;
    bool isFine = true;
    for (const Cases& group : InGroups(cases)) {
        std::istringstream lines(crossings.Run(group));
        for (std::string line; std::getline(lines, line);) {
            std::puts(line.c_str());
            isFine &= IsFine(line);
        }
    }
    return !isFine;
}

int RunSome() {
    constexpr size_t kSome = 2;
    Cases some;
    std::ranges::sample(All(), std::back_inserter(some), kSome,
                        std::mt19937(std::random_device()()));
    return RunHere(some);
}

int RunOnly(const std::string& words) {
    Cases cases = All();
    std::erase_if(cases,
                  [&](const Case& each) { return each.Name().find(words) == std::string::npos; });
    return cases.empty() ? std::puts("there is no such case") : RunHere(cases);
}

// By the names of their cases.
std::map<std::string, std::string> LinesIn(const char* file) {
    std::map<std::string, std::string> lines;
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) lines[line.substr(0, line.find(':'))] = line;
    return lines;
}

int RunAll(const char* file, int cores) {
    const time_t begin = time(nullptr);
    Cases cases = All();
    const auto done = LinesIn(file);
    std::erase_if(cases, [&](const Case& each) { return done.contains(each.Name()); });
    std::vector<Cases> groups = InGroups(cases);
    std::ranges::shuffle(groups, std::mt19937()); // the first ones tell of everything
    Crossings crossings;
    SideBySide(groups.size(), cores, [&](size_t i) {
        std::ofstream(file, std::ios::app) << crossings.Run(groups[i]) << std::flush;
    });
    const auto lines = LinesIn(file);
    const auto faulty =
        std::ranges::count_if(lines, [](auto& each) { return !IsFine(each.second); });
    std::printf("%zu cases in %ld minutes; of all %zu, %td have faults\n", cases.size(),
                (time(nullptr) - begin) / 60, lines.size(), faulty);
    return faulty > 0;
}

} // namespace

int main(int count, char** words) {
    const std::string_view what = count > 1 ? words[1] : "some";
    if (what == "bodies") return RunBodies(count > 2 ? words[2] : "");
    if (what == "some") return RunSome();
    if (what == "only" && count == 3) return RunOnly(words[2]);
    if (what == "all" && count == 4) return RunAll(words[2], std::atoi(words[3]));
    return std::puts("crossings [some] | only WORDS | all FILE CORES | bodies [WORDS]"), 1;
}

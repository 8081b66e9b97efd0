/*
 * Plays scenes of the town in copies of it and prints which sequels go wrong. RunBodies picks the
 * scenes and gets one town ready; Run then begins each scene in a copy, and each sequel in a
 * further copy of that, so that no sequel meets what another has done. Results come back as text:
 * every copy writes marked lines to one shared file, and Results reads them for the table, the
 * list of faults and the return value.
 */
#include "Bodies.h"
#include "Copy.h"
#include "PlayedTown.h"

#include "core/clock/TownClock.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <sstream>
#include <thread>

namespace {

constexpr char kFine = '.', kCannot = '-', kFaulty = '#';
// Run looks for this very text in what a copy has told, so it is both message and signal.
constexpr const char* kNot = "it does not come about\n";

struct Moment {
    const char* name;
    void (*come)(PlayedTown& town);
};
// The moments follow each other in the same town: the night comes after the five of "soon", and
// the morning after that night. Their order matters.
constexpr Moment kMoments[] = {
    {"at once", [](PlayedTown&) {}},
    {"soon", [](PlayedTown& town) { town.Live(5); }},
    {"at night", [](PlayedTown& town) { town.CloseWindows(), town.SkipTo(At(23)), town.Live(2); }},
    {"in the morning", [](PlayedTown& town) { town.SkipTo(TownClock::kMorning), town.Live(2); }},
};

// Each fault when it is first seen.
void Watch(PlayedTown& town, const Company& company) {
    // Holds faults without their moment, so one that is seen at once and is still there at night
    // is told once, with "at once".
    std::set<std::string> known;
    for (const Moment& moment : kMoments) {
        moment.come(town);
        for (const std::string& fault : BodyFaults(town, company))
            if (known.insert(fault).second) Tell(fault + ", " + moment.name);
    }
    // Asked only at the end, when all moments have gone by.
    if (!town.CanWalk()) Tell("the player cannot walk");
}

// This name is the key everywhere: for the words of the caller, for kSome and in Results. If its
// form changes, the lines of kSome have to change too.
std::string NameOf(const BodyScene& scene, const Sequel& sequel) {
    return scene.name + ", then " + sequel.name;
}

// What players do every day, one of each kind.
constexpr std::string_view kSome[] = {
    "a girl, carrying a friend, then hugging",
    "a girl, carrying a friend, then leading by the hand",
    "a girl, carrying a friend, then eating",
    "a girl, with a toy sword drawn, then leading by the hand",
    "a girl who was left, carrying a friend, then nothing else",
    "a girl with a teacher, greeting, then on a horse",
    "a boy, knocked out, to a taken bed, then put down there",
};

BodyScenes Chosen(const std::string& words) {
    BodyScenes scenes = DoingsThatMeet();
    std::ranges::move(WaysIn(), std::back_inserter(scenes));
    for (BodyScene& scene : scenes)
        std::erase_if(scene.sequels, [&](const Sequel& sequel) {
            const std::string name = NameOf(scene, sequel);
            // For "some" the whole name has to be in the list. Other words may stand anywhere in
            // it: "then eating" keeps that sequel of every scene.
            return words == "some" ? std::ranges::find(kSome, name) == std::end(kSome)
                                   : name.find(words) == name.npos;
        });
    // A scene without sequels would be played for nothing, and an empty list tells RunBodies that
    // no case fits.
    std::erase_if(scenes, [](const BodyScene& scene) { return scene.sequels.empty(); });
    return scenes;
}

// A line for each sequel: its mark, its name, and what is wrong.
std::string Run(PlayedTown& town, const BodyScene& scene) {
    return InCopy([&] {
        const Company company = scene.begin(town);
        // The helpers finish before the sequels copy this town, while its frames go on.
        WaitForHelpers([&] { town.Frames(1); });
        for (const Sequel& sequel : scene.sequels) {
            // If the scene has not come about, no sequel is tried, and each gets the mark for
            // that.
            const std::string told = company.empty() ? kNot : InCopy([&] {
                // The town is watched even if the sequel cannot happen. A fault seen then
                // outweighs it: the mark is # and not -.
                if (!sequel.happen(town)) std::fputs(kNot, stdout);
                Watch(town, company);
            });
            const std::string faults = FaultsIn(told);
            const bool comes = told.find(kNot) == told.npos;
            std::printf("%c%s: %s\n",
                        !faults.empty() ? kFaulty
                        : comes         ? kFine
                                        : kCannot,
                        NameOf(scene, sequel).c_str(), faults.c_str());
        }
    });
}

class Results {
public:
    // Takes apart what Run prints: "#a, then b: x; y" is kept under "a, then b" with the mark #
    // and the faults "x; y". The first colon with a space ends the name, so no name may have one.
    // Lines that begin with kFault belong to no case; they are printed at once and counted.
    void Add(const std::string& told) {
        std::string line;
        for (std::istringstream lines(told); std::getline(lines, line);)
            if (const size_t end = line.find(": "); end != line.npos && IsMark(line[0]))
                cases_[line.substr(1, end - 1)] = {line[0], line.substr(end + 2)};
            else if (line.starts_with(kFault))
                std::puts(line.c_str()), ++faults_;
    }
    void PrintRow(const BodyScene& scene) {
        std::printf("%-46s", scene.name.c_str());
        for (const Sequel& sequel : scene.sequels) {
            // A case of which nothing was told gets an empty entry here, and is shown as a
            // question mark.
            const auto& [mark, faults] = cases_[NameOf(scene, sequel)];
            std::printf(" %c", mark ? mark : '?');
        }
        std::puts("");
    }
    size_t CountFine() const {
        return size_t(std::ranges::count_if(
            cases_, [](const auto& each) { return each.second.first == kFine; }));
    }
    // The most frequent first, each with where it happens.
    int PrintFaults() const {
        // Turns the results round, from the faults of each case to the cases of each fault: "x; y"
        // under one name puts that name under both "x" and "y".
        std::map<std::string, std::vector<std::string>> where;
        for (const auto& [name, result] : cases_) {
            std::istringstream faults(result.second);
            for (std::string fault; std::getline(faults, fault, ';');)
                where[fault.substr(fault.find_first_not_of(' '))].push_back(name);
        }
        // Points into the map, which must not change from here on.
        std::vector<const decltype(where)::value_type*> sorted;
        for (const auto& each : where) sorted.push_back(&each);
        // Being stable, it leaves faults with equally many cases in the order of the alphabet.
        std::ranges::stable_sort(sorted, std::greater(),
                                 [](auto* each) { return each->second.size(); });
        for (const auto* each : sorted) {
            std::printf("\n%s\n", each->first.c_str());
            for (const std::string& name : each->second) std::printf("    %s\n", name.c_str());
        }
        // Counts different faults, not cases: one fault in ten cases is 1.
        return int(sorted.size()) + faults_;
    }

private:
    static bool IsMark(char c) { return c == kFine || c == kCannot || c == kFaulty; }

    std::map<std::string, std::pair<char, std::string>> cases_;
    int faults_ = 0;
};

} // namespace

int RunBodies(const std::string& words) {
    const BodyScenes scenes = Chosen(words);
    if (scenes.empty()) return std::puts("there is no such case"), 1;
    PlayedTown town;
    town.game.JumpTo("Mon 12:35");
    // As in Run, the helpers are done before the first copy is made.
    WaitForHelpers([&] { town.Frames(1); });
    std::FILE* const file = std::tmpfile(); // all copies write to its end
    // Each scene hands over its text in one piece and flushes it, as the file is read here once
    // they are through.
    SideBySide(scenes.size(), int(std::thread::hardware_concurrency()), [&](size_t i) {
        const std::string told = Run(town, scenes[i]);
        std::fwrite(told.data(), 1, told.size(), file);
        std::fflush(file);
    });
    std::rewind(file);
    std::string told;
    for (int c; (c = std::fgetc(file)) != EOF;) told += char(c);
    std::fclose(file);
    Results results;
    results.Add(told);
    // Rows come in the order of the scenes, whichever was finished first.
    for (const BodyScene& scene : scenes) results.PrintRow(scene);
    const int faults = results.PrintFaults();
    // Of the few, each has to come about.
    return faults > 0 || (words == "some" && results.CountFine() < std::size(kSome));
}

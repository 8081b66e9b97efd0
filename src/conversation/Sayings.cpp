/*
 * Counts for each speaker how often each text was said and on which day last, under a 32-bit
 * number made from the text. Note adds one for today, while By and ByAnybody go through Find and
 * answer with an empty Said where there is no record or no instance. Save flattens the counts into
 * rows, and Load feeds them back through Add, which rebuilds the totals by anybody as it goes.
 */
#include "conversation/Sayings.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Checksum.h"
#include "persistence/saves/SavedGame.h"

#include <algorithm>

namespace {

constexpr size_t kMost = 5000; // that a save keeps: of weeks with many people

struct Saying {
    uint32_t what = 0;
    std::string who;
    int times = 0, day = 0;
};
auto SavedFields(Saying& saying) {
    return std::tie(saying.what, saying.who, saying.times, saying.day);
}

uint32_t NumberOf(std::string_view what) { return uint32_t(ChecksumOf(what)); }

// The latest come first.
void Fade(std::vector<Saying>& sayings) {
    if (sayings.size() > kMost) sayings.resize(kMost);
}

} // namespace

// Sums the times and keeps the later day, so rows may come in any order: {2, day 5} and {1, day 7}
// make {3, day 7}.
void Sayings::Add(uint32_t what, const std::string& who, const Said& said) {
    Line& line = lines_[what];
    for (Said* each : {&line.byAnybody, &line.by[who]})
        *each = {each->times + said.times, std::max(each->day, said.day)};
}

void Sayings::Note(const std::string& who, std::string_view what) {
    if (Instance()) Instance()->Add(NumberOf(what), who, {1, System().clock->day()});
}

const Sayings::Line* Sayings::Find(std::string_view what) {
    if (!Instance()) return nullptr;
    const auto found = Instance()->lines_.find(NumberOf(what));
    return found == Instance()->lines_.end() ? nullptr : &found->second;
}

Sayings::Said Sayings::By(const std::string& who, std::string_view what) {
    const Line* line = Find(what);
    if (!line) return {};
    const auto found = line->by.find(who);
    return found == line->by.end() ? Said{} : found->second;
}

Sayings::Said Sayings::ByAnybody(std::string_view what) {
    const Line* line = Find(what);
    return line ? line->byAnybody : Said{};
}

void Sayings::Save(SavedGame& game) const {
    std::vector<Saying> sayings;
    for (const auto& [what, line] : lines_)
        for (const auto& [who, said] : line.by)
            sayings.push_back({what, who, said.times, said.day});
    // Must come before Fade, which cuts from the end: of 5200 rows, the 200 with the oldest days
    // go.
    std::ranges::stable_sort(sayings, std::greater(), &Saying::day);
    Fade(sayings);
    game.Save("said", sayings);
}

void Sayings::Load(SavedGame& game) {
    std::vector<Saying> sayings;
    game.LoadInto("said", sayings, Fade);
    for (const Saying& each : sayings) Add(each.what, each.who, {each.times, each.day});
}

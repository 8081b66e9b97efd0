/*
 * Reads the lines by part and day, and gives a teacher those for an entry of the timetable.
 * Prepare picks the day and the half of it, fills the teacher's texts and, for a part that ends in
 * .more, sets the span over which LineDue spreads them. The Lesson stays on the teacher between
 * entries, so it remembers what was said in the hour.
 */
#include "npc/teaching/Lessons.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Table.h"
#include "npc/CharacterAI.h"
#include "npc/timetable/NextMove.h"

namespace {

constexpr int kDays = 5;
constexpr std::string_view kHours[] = {"morning", "afternoon"};
constexpr float kArrival = 0.18f; // of the time: until everybody sits and the board is written

// The hour may have several entries. They end together.
float BeginOfHour(const NextMove& entry, const std::vector<NextMove>& day) {
    float begin = entry.BeginTimes.Getfloat();
    for (const NextMove& other : day)
        if (other.EndTimes == entry.EndTimes) begin = std::min(begin, other.BeginTimes.Getfloat());
    return begin;
}

} // namespace

void Lessons::Created() {
    const Table lines = ReadTable("lessons.tsv");
    for (const Table::Row& line : lines.Rows()) {
        const bool isForAnHour = line.OneOf("hour", kHours).has_value();
        parts_[line.Text("part")][line.Number("day", 0, 1, kDays)].push_back(
            {line.Text("Japanese"), isForAnHour ? line.Text("hour") : ""});
    }
}

int Lessons::Today() { return System().clock->day() % kDays + 1; }

void Lessons::Prepare(CharacterAI& teacher, const NextMove& entry,
                      const std::vector<NextMove>& day) {
    auto* known = teacher.object->Get<Lesson>();
    Lesson& lesson = known ? *known : teacher.object->Add<Lesson>();
    const double ends = System().clock->day() * At(24) + entry.EndTimes.Getfloat();
    // The end counts the days too, so the same hour tomorrow is a new one, while entries that end
    // together share what was said.
    if (std::exchange(lesson.HourEnds, ends) != ends) lesson.Said.clear();
    lesson.Begin = lesson.End = 0;
    const std::string& name = entry.Chatstrs.front();
    const auto part = Instance() ? Instance()->parts_.find(name) : decltype(parts_)::iterator{};
    if (!Instance() || part == Instance()->parts_.end()) return;
    const auto today = part->second.find(Today());
    // Without lines for today the lowest key counts, which is 0, the lines for any day, if the
    // part has them.
    const auto& lines = (today == part->second.end() ? part->second.begin() : today)->second;
    const std::string_view hour = kHours[entry.BeginTimes.Getfloat() >= At(12)];
    teacher.chatstr.clear();
    for (const Words& line : lines)
        if (line.hour.empty() || line.hour == hour) teacher.chatstr.push_back(line.key);
    if (!name.ends_with(".more")) return;
    lesson.End = entry.EndTimes.Getfloat();
    // An hour from 9:00 to 10:00 begins its lines at 9:10:48, 0.18 of the way.
    lesson.Begin = Blend(BeginOfHour(entry, day), lesson.End, kArrival);
    lesson.Line = -1;
}

int Lesson::LineDue(size_t lines) const {
    const float now = float(System().clock->GameTime());
    if (now < Begin) return -1;
    // Of five lines, halfway through gives 2; at the end 5 is cut to 4, the last. No lines give
    // -1.
    return std::min(int(float(lines) * (now - Begin) / (End - Begin)), int(lines) - 1);
}

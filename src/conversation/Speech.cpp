/*
 * Keeps the line that is being read and a queue of those that wait. AskForTurn decides whether a
 * line may start now, Begin sets read_, the second until which it counts as being read, and Next
 * hands out what has waited.
 */
#include "conversation/Speech.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"

#include <algorithm>

namespace {

constexpr double kSilence = 3, kStale = 10; // seconds

double Now() { return Game::Instance().time.Now; }

} // namespace

bool Speech::IsOn() const {
    return Now() < read_ || (last_.line.kind == Kind::Typed && System().controls->inStudio);
}

bool Speech::IsOver() const { return !IsOn() && waiting_.empty() && Now() > read_ + kSilence; }

bool Speech::AskForTurn(const Line& line) {
    // Relies on the order of Kind: Answer and Typed come last, and both cut in.
    if (line.kind >= Kind::Answer) return Interrupt(), true;
    if (!IsOn() && waiting_.empty()) return true;
    if (line.kind != Kind::Remark) Add(line);
    return false;
}

void Speech::Begin(const Line& line, float secondsToRead) {
    last_ = {line, Now()};
    read_ = Now() + secondsToRead;
}

void Speech::End() {
    // This also clears Kind::Typed, which would keep IsOn true in the studio.
    last_.line = {};
    read_ = Now();
}

void Speech::Forget() {
    std::erase_if(waiting_, [](const Said& each) { return each.line.kind == Kind::News; });
    if (last_.line.kind == Kind::News) last_.line.kind = Kind::Remark; // is not told again
}

void Speech::Add(const Line& line) {
    if (!Has(line)) waiting_.push_back({line, Now()});
}

// Nobody comes back to what is long over.
std::optional<Speech::Line> Speech::Next() {
    // What was queued at second 20 is dropped by a call after second 30.
    std::erase_if(waiting_, [](const Said& each) { return Now() > each.at + kStale; });
    if (waiting_.empty()) return {};
    const Line next = waiting_.front().line;
    waiting_.pop_front();
    return next;
}

// News are told again. What belongs to the talk before is out of date.
void Speech::Interrupt() {
    std::erase_if(waiting_, [](const Said& each) { return each.line.kind != Kind::News; });
    // It keeps the time of its Begin, so kStale counts from there.
    if (IsOn() && last_.line.kind == Kind::News) waiting_.push_front(last_);
}

bool Speech::Has(const Line& line) const {
    const auto isSame = [&](const Said& each) { return each.line.words == line.words; };
    return (IsOn() && isSame(last_)) || std::ranges::any_of(waiting_, isSame);
}

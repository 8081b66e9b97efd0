/*
 * Remembers spoken words in two lists. Note writes each line to a short one with its speaker and
 * full text, and to a long one with a checksum and the day. Whether words are fresh or an echo is
 * asked of the short list, whether they are stale of the long one, and just the long one is saved.
 * Without an instance, Note does nothing and the questions answer false or -1.
 */
#include "core/messages/Hearsay.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Checksum.h"
#include "engine/Game.h"
#include "persistence/saves/SavedGame.h"

#include <algorithm>

namespace {

constexpr double kFresh = 300; // seconds that words stay in the ear
constexpr size_t kMost = 2000; // of a week and more, among people all day

// The oldest fade.
void Fade(std::vector<Heard>& heard) {
    if (heard.size() > kMost) heard.erase(heard.begin(), heard.end() - kMost);
}

auto Find(const std::vector<Heard>& heard, const std::string& words) {
    // Different words with the same checksum count as the same here.
    return std::ranges::find(heard, uint32_t(ChecksumOf(words)), &Heard::Words);
}

} // namespace

void Hearsay::Note(const Object& speaker, const std::string& words) {
    Hearsay* self = Instance();
    if (!self) return;
    const double now = Game::Instance().time.Now;
    while (!self->said_.empty() && self->said_.front().at < now - kFresh) self->said_.pop_front();
    self->said_.push_back({speaker, words, now});
    std::vector<Heard>& heard = self->heard_;
    // Taking out the earlier entry keeps one for each checksum and moves the words to the end, so
    // that a place in the list tells how recent they are.
    if (const auto before = Find(heard, words); before != heard.end()) heard.erase(before);
    heard.push_back({uint32_t(ChecksumOf(words)), System().clock->day()});
    Fade(heard);
}

template <class Test> bool Hearsay::IsFresh(const std::string& words, Test isBy) {
    // Note alone drops old entries, so their age has to be tested here as well.
    const double fresh = Game::Instance().time.Now - kFresh;
    return Instance() && std::ranges::any_of(Instance()->said_, [&](const Said& each) {
               return each.words == words && each.at > fresh && isBy(each.by.Get());
           });
}

bool Hearsay::HasSaid(const Object& speaker, const std::string& words) {
    return IsFresh(words, [&](const Object* by) { return by == &speaker; });
}

bool Hearsay::IsEcho(const Object& speaker, const std::string& words) {
    return IsFresh(words, [&](const Object* by) { return by != &speaker; });
}

bool Hearsay::IsStale(const std::string& words, int days) {
    const int at = LastHeard(words);
    // Words heard on day 10 are stale on days 10 to 12 if days is 3, and no longer on day 13.
    return at >= 0 && System().clock->day() < Instance()->heard_[size_t(at)].Day + days;
}

int Hearsay::LastHeard(const std::string& words) {
    if (!Instance()) return -1;
    const std::vector<Heard>& heard = Instance()->heard_;
    const auto found = Find(heard, words);
    return found == heard.end() ? -1 : int(found - heard.begin());
}

void Hearsay::Save(SavedGame& game) const { game.Save("heard", heard_); }
void Hearsay::Load(SavedGame& game) { game.LoadInto("heard", heard_, Fade); }

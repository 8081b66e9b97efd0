#include "core/messages/Hearsay.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"

#include <algorithm>
#include <deque>
#include <map>

namespace {

constexpr double kFresh = 300; // seconds that words stay in the ear
constexpr int kStale = 3;      // days

class Ear : public ComponentOf<Ear> {
public:
    struct Said {
        Ref<const Object> by;
        std::string words;
        double at; // second of the game
    };
    struct Moment {
        int day;
        double at; // second of the game
    };
    std::deque<Said> said;              // the latest last
    std::map<std::string, Moment> last; // of all words

    template <class Test> bool IsFresh(const std::string& words, Test isBy) const {
        const double fresh = Game::Instance().time.Now - kFresh;
        return std::ranges::any_of(said, [&](const Said& each) {
            return each.words == words && each.at > fresh && isBy(each.by.Get());
        });
    }
    static Ear& Players() {
        Object& town = *System().object;
        auto* ear = town.Get<Ear>();
        return ear ? *ear : town.Add<Ear>();
    }
};

} // namespace

void hearsay::Note(const Object& speaker, const std::string& words) {
    std::deque<Ear::Said>& said = Ear::Players().said;
    const double now = Game::Instance().time.Now;
    while (!said.empty() && said.front().at < now - kFresh) said.pop_front();
    said.push_back({speaker, words, now});
    Ear::Players().last[words] = {System().clock->day(), now};
}

bool hearsay::IsStale(const std::string& words) {
    if (!SystemManager::Instance()) return false;
    const auto& last = Ear::Players().last;
    const auto found = last.find(words);
    return found != last.end() && System().clock->day() < found->second.day + kStale;
}

double hearsay::LastHeard(const std::string& words) {
    const auto& last = Ear::Players().last;
    const auto found = last.find(words);
    return found == last.end() ? -1 : found->second.at;
}

bool hearsay::HasSaid(const Object& speaker, const std::string& words) {
    return SystemManager::Instance() &&
           Ear::Players().IsFresh(words, [&](const Object* by) { return by == &speaker; });
}

bool hearsay::IsEcho(const Object& speaker, const std::string& words) {
    return Ear::Players().IsFresh(words, [&](const Object* by) { return by != &speaker; });
}

void hearsay::Forget(const std::string& words) {
    std::erase_if(Ear::Players().said, [&](const Ear::Said& each) { return each.words == words; });
}

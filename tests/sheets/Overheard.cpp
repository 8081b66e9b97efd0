// Lives a week among people, greets whoever comes near, and counts what is heard again.
//   build/release/tests/Overheard 6        so many days, from Monday on
//   build/release/tests/Overheard 6 load   the same, but each night the game is saved and left
#include "Guide.h"
#include "LivingTown.h"
#include "characters/CharacterStatus.h"
#include "conversation/PartnerSearch.h"
#include "conversation/TalkManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/start/LoadGameManager.h"
#include "kit/characters/CharacterController.h"
#include "persistence/saves/SaveGameManager.h"

#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>

namespace {

// Lives through the given number of days and records which lines the player hears, from whom and
// on which day. For each entry of kDay the player is put at one end of a stretch and led up and
// down it until the frames are used up. On the way Guide calls Listen, which notes new bubbles and
// greets whoever can talk. Week keeps the records outside the game, so they outlast the nightly
// saving and loading, and Tell prints them at the end.
constexpr struct {
    const char* hour;
    Vec3 from, to;
} kDay[] = {
    {"08:05", {82, 0, 40}, {81.6f, 0, 2}},        {"08:20", {84, 0.8f, 101}, {117, 0.8f, 101}},
    {"09:31", {84, 4, 101}, {117, 4, 101}},       {"12:35", {84, 0.8f, 101}, {117, 0.8f, 101}},
    {"15:03", {84, 0.8f, 101}, {117, 0.8f, 101}}, {"15:45", {81.6f, 0, 2}, {82, 0, 40}},
    {"16:40", {20, 0, -16}, {70, 0, -16}},        {"17:40", {-131, 7.8f, -45}, {-131, 7.8f, -95}},
};
constexpr int kFrames = 30 * 45; // at each place
constexpr double kGreets = 8;    // seconds

// Counting by day lets Tell show whether a line came back on the same day or on a later one.
struct Heard {
    std::set<std::string> from;
    std::map<int, int> onDay;
    int Times() const {
        int all = 0;
        for (const auto& [day, times] : onDay) all += times;
        return all;
    }
};

class Week {
public:
    // To the title, and back in the morning.
    void SaveAndLoad() {
        SaveGameManager::Instance()->Save(0, false);
        for (int i = 0; i < 5; ++i) game_.Advance(0.1f);
        // Set before the scene loads, so that it is there when the scene starts.
        LoadGameManager::Instance()->LoadFlag = true;
        game_.scenes.Load("velmaren");
        for (int i = 0; i < 2; ++i) game_.Advance(0);
    }
    void Day(int day) {
        constexpr const char* kNames[] = {"Mon ", "Tue ", "Wed ", "Thu ", "Fri ", "Sat ", "Sun "};
        day_ = day;
        for (const auto& [hour, from, to] : kDay) {
            // The names end in a space to make "Mon 08:05", and day 7 is a Monday again.
            game_.JumpTo(kNames[day % 7] + std::string(hour));
            auto& player = *System().m_Character->Get<CharacterController>();
            player.SetPosition(from);
            player.StopMovement();
            left_ = kFrames;
            const Guide guide{game_, 0.6f, [&] { Listen(), --left_; }};
            // Turns round at each end. The frames left are looked at just between two legs, so
            // left_ can fall below zero during the last.
            for (Vec3 goal = to; left_ > 0; goal = goal == to ? from : to) guide.LeadTo(goal, 1);
        }
    }
    void Tell() const {
        int all = 0, again = 0;
        std::multimap<int, std::string, std::greater<>> often;
        for (const auto& [line, heard] : heard_) {
            all += heard.Times();
            // The first time is not a repeat: a line heard three times adds 2, so all is the sum
            // of the different lines and the repeats.
            again += heard.Times() - 1;
            if (heard.Times() == 1) continue;
            std::string text = line + "  ::";
            for (const std::string& who : heard.from) text += " " + who + ",";
            // Twice on day 0 and once on day 3 reads "0x2 3x1".
            for (const auto& [day, times] : heard.onDay)
                text += " " + std::to_string(day) + "x" + std::to_string(times);
            often.emplace(heard.Times(), text);
        }
        for (const auto& [times, text] : often) std::printf("%3d %s\n", times, text.c_str());
        std::printf("%d lines heard, %zu different, %d again\n", all, heard_.size(), again);
    }

private:
    void Listen() {
        for (const ChatHP_UI& bubble : System().bubbles->chatUI) {
            if (!bubble.IsHeard() || bubble.m_Character->tag == "Player") continue;
            std::string& last = last_[bubble.NameText];
            // A bubble stays for many frames, and this counts it once, when the speaker's text
            // changes. Hence a line said twice running by the same speaker counts once, but one
            // that returns after another line counts again.
            if (std::exchange(last, bubble.ChatText) == bubble.ChatText) continue;
            Heard& heard = heard_[bubble.ChatText];
            heard.from.insert(bubble.NameText);
            ++heard.onDay[day_];
        }
        // The wait starts when somebody has been greeted. Until then the search is repeated on
        // each call.
        if (game_.time.Now < greets_) return;
        const Object* partner = PartnerSearch::WhoCanTalk();
        auto* who = partner ? partner->Get<CharacterStatus>() : nullptr;
        if (!who) return;
        greets_ = game_.time.Now + kGreets;
        TalkManager::Instance()->g_Status = *who;
        TalkManager::Instance()->Hello();
    }

    LivingTown game_;
    std::map<std::string, std::string> last_; // by speaker
    std::map<std::string, Heard> heard_;      // by line
    int left_ = 0, day_ = 0;
    double greets_ = 0;
};

} // namespace

int main(int count, char** words) {
    Week week;
    const bool loads = count > 2 && std::string_view(words[2]) == "load";
    for (int day = 0; day < (count > 1 ? std::atoi(words[1]) : 6); ++day) {
        // Before the first day there is nothing to save yet.
        if (loads && day > 0) week.SaveAndLoad();
        week.Day(day);
    }
    week.Tell();
}

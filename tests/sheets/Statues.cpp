// Names who keeps one pose on one spot for longer than ten minutes of the clock while awake.
//   build/release/tests/Statues "Mon 07:00" 14      from when, and how many hours
#include "LivingTown.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/Sleep.h"
#include "core/SystemManager.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"

#include <cstdio>
#include <cstdlib>
#include <map>

namespace {

constexpr double kLong = 600; // seconds of the clock
constexpr float kSpot = 0.5f; // metres

// A stay as it began: later looks are compared with this first place and time.
struct Stay {
    std::string pose;
    Vec3 at;
    double since = 0;
};
struct Longest {
    Stay stay;
    std::string since, job;
    double lasts = 0, all = 0;
    int times = 0;
};

// The pose as text, so that two looks can be compared. It starts with "sits" or "stands" even
// without an anime, and is thus never empty; a state that is not kept adds nothing.
std::string PoseOf(const CharacterAI& who) {
    const GenericAnime* anime = who.m_GenericAnime.Get();
    std::string pose = who.m_Sit && who.m_Sit->m_Active ? "sits " : "stands ";
    if (!anime) return pose;
    for (const std::string& state : {anime->GetBaseState(), anime->GetUpperState()})
        if (!state.empty() && anime->Keeps(state)) pose += "[" + state + "]";
    return pose;
}

bool IsAwake(const CharacterAI& who) {
    return who.object->IsActive() && who.IsAlive() && !who.isSleepDiss &&
           !(who.m_Sleep && who.m_Sleep->m_Active);
}

} // namespace

int main(int count, char** words) {
    LivingTown game;
    game.JumpTo(count > 1 ? words[1] : "Mon 07:00");
    const double end = game.clock.Seconds + 3600 * (count > 2 ? std::atoi(words[2]) : 14);
    std::map<std::string, Stay> stays;
    std::map<std::string, Longest> longest;
    while (game.clock.Seconds < end) {
        // Fifteen frames are half a second of play between two looks at everybody.
        for (int frame = 0; frame < 15; ++frame) game.Advance(1 / 30.f);
        for (const CharacterAI* who : game.world.FindAll<CharacterAI>(Among::All)) {
            // On the first look this makes an empty stay, whose pose equals none from PoseOf, so
            // the branch below fills it.
            Stay& stay = stays[who->object->name];
            const Stay now{PoseOf(*who), who->object->Position(), game.clock.Seconds};
            // Distance is taken from where the stay began, not from the last look, so slow
            // drifting ends it too. So does falling asleep.
            if (IsAwake(*who) && now.pose == stay.pose && Distance(now.at, stay.at) < kSpot) {
                Longest& most = longest[who->object->name];
                const double lasts = now.since - stay.since;
                if (lasts > kLong) most.all += lasts - std::max(kLong, most.lasts);
                // A shorter stay leaves the record alone: after 900 seconds, one of 700 changes
                // neither place nor job.
                if (lasts <= most.lasts) continue;
                most.stay = stay, most.lasts = lasts, most.job = who->AItitle;
                // Written anew as long as the record grows, so it ends up as the last time the
                // stay was seen, hence "until" in the print.
                most.since = game.clock.Text();
            } else {
                stay = now;
            }
        }
    }
    for (const auto& [name, most] : longest)
        if (most.lasts > kLong)
            std::printf("%4.0f min until %s %s: %s (%s) at %.0f %.0f %.0f\n", most.lasts / 60,
                        most.since.c_str(), name.c_str(), most.stay.pose.c_str(), most.job.c_str(),
                        most.stay.at.x, most.stay.at.y, most.stay.at.z);
}

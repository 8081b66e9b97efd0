/*
 * Pairs what a body does with what it does next, for several kinds of player and company. Each
 * kind and doing make one scene: Begin brings the people together and starts the first doing, and
 * each sequel then starts one more with the second partner and says whether that came about. The
 * scenes hold functions that run later, in whatever town they are given.
 */
#include "Bodies.h"
#include "BodyDoings.h"
#include "PlayedTown.h"

#include "core/clock/TownClock.h"
#include "npc/homes/Bedrooms.h"

namespace {

// Together they give (82, 0, 26).
constexpr Vec3 kPark{82, 0, 34}, kAside{0, 0, -8};

struct Kind {
    const char* name;
    int number;                       // among those whom one can play
    const char *first, *second;       // with whom she does what comes first, and what begins then
    std::vector<const char*> along{}; // they go along all the time
    bool isLeftMeanwhile = false;     // somebody else is played until the evening
    const char* foe = nullptr;        // has been struck, and is angry
};
const Kind kKinds[] = {
    {"a girl", 1, "MobGirl_20", "MobGirl_18"},
    {"a boy", 0, "MobBoy_17", "MobBoy_02"},
    {"a small child", 3, "AidaChild1_FBX(Player", "tamakiItokoBody(Player"},
    {"a girl with a friend", 1, "MobGirl_20", "MobGirl_18", {"MobGirl_03"}},
    {"a girl with a teacher", 1, "MobGirl_20", "MobGirl_18", {"MobGirl_Sensei_Eigo"}},
    {"a girl who was left", 1, "MobGirl_20", "MobGirl_18", {}, true},
    {"a girl with four friends and a foe",
     1,
     "MobGirl_20",
     "MobGirl_18",
     {"MobGirl_03", "MobBoy_17", "MobGirl_12", "MobMan_Pan_147"},
     false,
     "MobBoy_02"},
};

// Somebody else is played until eight in the evening, number 1 in place of 0 and 0 in place of any
// other; then the first one is taken up again.
void LeaveMeanwhile(PlayedTown& town, int number) {
    town.CloseWindows();
    town.Play(number == 0 ? 1 : 0);
    town.Live(1);
    town.SkipTo(At(20));
    town.Play(number);
    town.Live(1);
}

Company Begin(PlayedTown& town, const Kind& kind, const BodyDoing& doing) {
    if (kind.isLeftMeanwhile) town.SkipTo(At(16)); // no lesson calls
    town.Play(kind.number);
    town.GoTo(kPark);
    // Stays with this person even if the doing changes who is played, which is how that is noticed
    // below.
    Object& me = town.Me();
    Company company{me, town.One(kind.first), town.One(kind.second)};
    for (const char* friendly : kind.along) {
        town.TakeAlong({friendly});
        company.push_back(town.One(friendly));
    }
    if (kind.foe) {
        town.Meet(kind.foe, 0);
        town.StrikeDown(town.One(kind.foe), 10);
        company.push_back(town.One(kind.foe));
    }
    doing.begin(town, kind.first);
    // An empty company says that the first doing has not come about.
    if (!doing.isSo(town, me)) return {};
    // Whoever the doing has made the player belongs to the case too, and is noted before the first
    // one is played again.
    if (&town.Me() != &me) company.push_back(town.Me()), town.Play(kind.number);
    if (kind.isLeftMeanwhile) LeaveMeanwhile(town, kind.number);
    return company;
}

} // namespace

BodyScenes DoingsThatMeet() {
    BodyScenes scenes;
    for (const Kind& kind : kKinds)
        for (const BodyDoing& doing : BodyDoings()) {
            std::vector<Sequel> sequels{{"nothing else", [](PlayedTown&) { return true; }}};
            // These functions outlive this call and hold references, so kKinds and the list behind
            // BodyDoings() must stay where they are. Comparing the addresses of next and doing
            // needs that too.
            for (const BodyDoing& next : BodyDoings())
                sequels.push_back({next.name, [&](PlayedTown& town) {
                                       const Object& me = town.Me();
                                       // Where no second bed or horse stands in the furniture.
                                       if (IsInAHome(me.Position()) || &next == &doing)
                                           town.GoTo(kPark + kAside);
                                       next.begin(town, kind.second);
                                       return next.isSo(town, me);
                                   }});
            scenes.push_back({std::string(kind.name) + ", " + doing.name,
                              [&](PlayedTown& town) { return Begin(town, kind, doing); }, sequels});
        }
    return scenes;
}

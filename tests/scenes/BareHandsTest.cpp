// What the town stages can be won by a newcomer, without any weapon.
#include "Brawler.h"
#include "Town.h"
#include "core/trophies/TrophyManager.h"
#include "events/beach/BeachBBQManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/suits/BlackSheckersManager.h"
#include "events/wedding/ChapelEventManager.h"

namespace {

// One fight to be won: when and where the player stands, whom to beat, and the trophy that proves
// the victory. Most fights use the default time limit and need no begin, as their foes turn up by
// the hour alone.
struct Brawl {
    const char* name;
    const char* time;
    Vec3 at;
    float yaw;
    // A function rather than a reference, because the list of fights is built when the tests are
    // registered, before any scene or manager exists. It is called only once the town is running.
    const Troupe& (*foes)();
    Trophy::ID trophy;
    float seconds = 90;
    void (*begin)() = [] {};
};

const Troupe& Invaders() { return UFOMissionManager::Instance()->cast; }

class BareHandsSlow : public TownTest, public testing::WithParamInterface<Brawl> {};

TEST_P(BareHandsSlow, AreEnough) {
    const Brawl& brawl = GetParam();
    game.JumpTo(brawl.time);
    Put(brawl.at, brawl.yaw);
    // The order matters: the hour is set first, then the player is put in place, and only then
    // does a fight that needs starting begin.
    brawl.begin();
    // Gives the foes time to enter before the first blow is aimed at them.
    Frames(150);
    // Victory is read from the trophy and not from fallen foes, so the event must also have
    // noticed its own end.
    const auto isWon = [&] { return TrophyManager::Instance()->MissionCheck(brawl.trophy); };
    EXPECT_TRUE((Brawler{game}.Beat(brawl.foes, isWon, brawl.seconds)));
}

// The name of each fight becomes part of the test's name, so it has to be unique and made of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(
    Events, BareHandsSlow,
    testing::Values(Brawl{"SuitedFighters",
                          "Mon 16:00",
                          {389, 6.3f, 208},
                          0,
                          []() -> const Troupe& { return BlackSheckersManager::Instance()->cast; },
                          Trophy::ID::BlackSheckerLV1},
                    Brawl{"Beach",
                          "Mon 17:40",
                          {48, -1, -242},
                          180,
                          []() -> const Troupe& { return BeachBBQManager::Instance()->cast; },
                          Trophy::ID::Event_PartyPeople},
                    Brawl{"Wedding",
                          "Mon 18:10",
                          {280.7f, 8.62f, -192},
                          180,
                          []() -> const Troupe& { return ChapelEventManager::Instance()->cast; },
                          Trophy::ID::Event_Wedding1},
                    Brawl{"Saucer",
                          "Mon 16:00",
                          {122, 0, 250},
                          0,
                          Invaders,
                          Trophy::ID::UFOmissionStage1,
                          300,
                          [] { UFOMissionManager::Instance()->EventStart(1); }},
                    Brawl{"Octopuses",
                          "Mon 16:00",
                          {62, 0, -92},
                          180,
                          Invaders,
                          Trophy::ID::UFOmissionStage2,
                          300,
                          [] { UFOMissionManager::Instance()->EventStart(2); }}),
    [](const auto& each) { return std::string(each.param.name); });

// Whoever strikes as fast as they can is struck, too, but wins.
class SingleFoe : public TownTest, public testing::WithParamInterface<const char*> {};

TEST_P(SingleFoe, StrikesBack) {
    game.JumpTo("Mon 16:00");
    Put({130, 0, 250}, 0);
    // The foe enters 4 metres ahead of the player, turned to face them.
    Object& ring = game.world.Add("Ring", {130, 0, 254}, {0, 180, 0});
    Troupe foe;
    foe.MustFall(foe.Enter(game.world.Add("Foes"), GetParam(), ring), true);
    SendAfterPlayer(*foe.members[0], "このクズめ！");
    const Health& own = *System().m_Character->Get<Health>();
    float least = own.m_CurrentHealth;
    const auto isWon = [&] {
        // The win check also records the lowest health seen, as it is polled throughout the fight.
        // A blow counts even if health has recovered by the end.
        least = std::min(least, own.m_CurrentHealth);
        return foe.HasFallen();
    };
    // The return type is spelled out because a lambda would otherwise return a copy, and the fight
    // has to follow the real foe.
    const auto all = [&]() -> const Troupe& { return foe; };
    EXPECT_TRUE((Brawler{game}.Beat(all, isWon, 60)));
    // Falls below the maximum only if the foe has landed at least one blow.
    EXPECT_LT(least, own.m_MaxHealth);
}

// These strings serve both as the kind of foe to enter and as the test's name.
INSTANTIATE_TEST_SUITE_P(Kinds, SingleFoe,
                         testing::Values("Yakuza2_Rouya", "taitsu", "HoneoObj", "TeddyBearSS_Evil"),
                         [](const auto& each) { return std::string(each.param); });

} // namespace

// What the town stages can be won by a newcomer, without any weapon.
#include "Brawler.h"
#include "Town.h"
#include "core/trophies/TrophyManager.h"
#include "events/beach/BeachBBQManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/suits/BlackSheckersManager.h"
#include "events/wedding/ChapelEventManager.h"

namespace {

struct Brawl {
    const char* name;
    const char* time;
    Vec3 at;
    float yaw;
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
    brawl.begin();
    Frames(150);
    const auto isWon = [&] { return TrophyManager::Instance()->MissionCheck(brawl.trophy); };
    EXPECT_TRUE((Brawler{game}.Beat(brawl.foes, isWon, brawl.seconds)));
}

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

} // namespace

// What the town stages can be won by a newcomer, without any weapon.
#include "Brawler.h"
#include "Town.h"
#include "core/trophies/TrophyManager.h"
#include "events/beach/BeachBBQManager.h"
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
};

class BareHandsSlow : public TownTest, public testing::WithParamInterface<Brawl> {};

TEST_P(BareHandsSlow, AreEnough) {
    const Brawl& brawl = GetParam();
    game.JumpTo(brawl.time);
    Put(brawl.at, brawl.yaw);
    Frames(150);
    const auto isWon = [&] { return TrophyManager::Instance()->MissionCheck(brawl.trophy); };
    EXPECT_TRUE((Brawler{game}.Beat(brawl.foes, isWon, 90)));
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
                          Trophy::ID::Event_Wedding1}),
    [](const auto& each) { return std::string(each.param.name); });

} // namespace

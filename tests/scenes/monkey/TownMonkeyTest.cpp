// The monkey wherever something in the town moves or answers. For more of it:
//   MONKEY_SEED=7 MONKEY_MINUTES=10 build/release/tests/test-scenes --gtest_filter=*TownMonkey*
#include "core/controls/ActionSpot.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"
#include "scenes/Town.h"
#include "scenes/monkey/Monkey.h"
#include "scenes/monkey/Order.h"
#include "world/rides/Boarding.h"

namespace {

// The range serves three ends: the least distance between added playgrounds, how far the nearest
// walkable point may lie, and how far the monkey may stray.
constexpr float kRange = 14, kSeaBed = -21, kSky = 200; // metres

constexpr int kParts = 4; // of the town, each a test

class TownMonkeySlow : public TownTest, public testing::WithParamInterface<int> {
protected:
    // No two within the monkey's range of each other.
    std::vector<Vec3> Playgrounds() const {
        std::vector<Vec3> places{{20, -2, -266}, {88, 2, 150},  {770, 17.6f, 1430},
                                 {-6, 0, -71},   {-6, 0, -109}, {-15, 0.2f, -24}};
        // Takes a thing only if no place chosen so far is nearer than 14 metres. What is left out
        // thus depends on the order of the search, with the fixed places before all others.
        const auto add = [&](const Component* thing) {
            const Vec3 at = thing->object->Position();
            if (std::ranges::none_of(places,
                                     [&](Vec3 known) { return Distance(known, at) < kRange; }))
                places.push_back(at);
        };
        std::ranges::for_each(game.world.FindAll<ActionSpot>(Among::All), add);
        std::ranges::for_each(game.world.FindAll<Boarding>(Among::All), add);
        return places;
    }

    void PlayAt(Vec3 place, uint64_t seed, int seconds) {
        const std::optional<Vec3> start = game.navigation.Nearest(place, kRange);
        ASSERT_TRUE(start);
        CharacterController& player = *System().m_Character->Get<CharacterController>();
        // The place before may have left the player in the middle of something. It is ended and
        // given 60 frames before the player is moved.
        player.TryStopAllAbilities();
        Frames(60);
        player.SetPosition(*start);
        Monkey monkey(game, seed, kRange);
        // Looks after every two seconds of play, so that what the monkey is doing when a fault
        // shows is close to its cause.
        for (int second = 0; second < seconds; second += 2) {
            monkey.Play(2);
            ASSERT_EQ(FaultsIn(game, kSeaBed, kSky), std::vector<std::string>{}) << monkey.Doing();
            ASSERT_EQ(LogTotal().errors + LogTotal().warnings, 0) << monkey.Doing();
        }
        // Keys still held would go on acting at the next place.
        game.input.ReleaseAll();
    }
};

TEST_P(TownMonkeySlow, BreaksNothing) {
    const std::vector<Vec3> places = Playgrounds();
    // The six fixed places alone would not do: this fails if the search of the town finds next to
    // nothing.
    EXPECT_GT(places.size(), 20u);
    // Each place has its own seed, 1001 for the first with the setting 1. The factor keeps the
    // seeds of neighbouring settings apart as long as there are fewer than 1000 places.
    const uint64_t seed = uint64_t(MonkeySetting("MONKEY_SEED", 1)) * 1000;
    // Part 1 plays at places 1, 5, 9 and so on; together the four parts cover each place once.
    for (size_t i = size_t(GetParam()); i < places.size(); i += kParts) {
        const Vec3 at = places[i];
        SCOPED_TRACE(testing::Message() << "at " << at.x << ' ' << at.y << ' ' << at.z);
        ASSERT_NO_FATAL_FAILURE(PlayAt(at, seed + i + 1, 60 * MonkeySetting("MONKEY_MINUTES", 1)));
    }
}

INSTANTIATE_TEST_SUITE_P(Parts, TownMonkeySlow, testing::Range(0, kParts));

} // namespace

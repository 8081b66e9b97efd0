/*
 * Sends many walkers through the school building at once and checks that they arrive, and how
 * closely they stand. Each test makes a list of walks, and Play runs them in a fresh game until
 * nobody is on the way or the time is up. With fixed starting numbers the same walks must end at
 * exactly the same places.
 */
#include "Ground.h"

#include <gtest/gtest.h>

namespace {

struct Walk {
    Vec3 from, to;
};

struct Outcome {
    int arrived = 0;
    float seconds = 0;    // on average
    float last = 0;       // of all
    Vec3 sum;             // of all places in the end
    float nearest = 1e9f; // two of them to one another
};

enum class Then { Stays, Leaves };

Outcome Play(const std::vector<Walk>& walks, float seconds, Then then) {
    Game game;
    game.navigation.SetMesh(std::make_shared<NavMesh>(School()));
    std::vector<NavAgent*> onTheWay, all;
    for (const Walk& walk : walks) {
        onTheWay.push_back(&Walker(game, walk.from));
        onTheWay.back()->SetDestination(walk.to);
    }
    // The list of those on the way shrinks, but the places of all are needed in the end.
    all = onTheWay;
    Outcome outcome;
    PlayUntil(game, seconds, [&] {
        // The same step as in PlayUntil; the two must be changed together.
        outcome.last += 0.05f;
        // Each frame counts for the share that still walks: with 30 of 60 on the way it adds 0.025
        // s. The sum is the average time.
        outcome.seconds += 0.05f * float(onTheWay.size()) / float(walks.size());
        std::erase_if(onTheWay, [&](NavAgent* agent) {
            // A walker whose path is still being sought has none yet and must not be taken for one
            // that has finished.
            if (agent->HasPath() || agent->IsPending()) return false;
            // Giving up also ends a path, so only those within half a metre of their goal count as
            // arrived.
            outcome.arrived += Distance(agent->object->Position(), agent->Destination()) < 0.5f;
            if (then == Then::Leaves) agent->SetEnabled(false);
            return true;
        });
        return onTheWay.empty();
    });
    for (const NavAgent* agent : all) {
        outcome.sum += agent->object->Position();
        for (const NavAgent* other : all)
            if (other != agent)
                outcome.nearest = std::min(outcome.nearest, Distance(agent->object->Position(),
                                                                     other->object->Position()));
    }
    return outcome;
}

TEST(Crowd, EverybodyGetsThroughACorridorBothWays) {
    Random random(1);
    std::vector<Walk> walks;
    for (int i = 0; i < 60; ++i) {
        // The corridor is free from 0.2 to 3.2 in z. The range keeps half a metre from both walls.
        const Vec3 west{random.Range(1.f, 11.f), 0, random.Range(0.7f, 2.7f)};
        const Vec3 east{random.Range(25.f, 35.f), 0, random.Range(0.7f, 2.7f)};
        walks.push_back(i % 2 ? Walk{west, east} : Walk{east, west});
    }
    const Outcome outcome = Play(walks, 120, Then::Leaves);
    EXPECT_EQ(outcome.arrived, 60);
    RecordProperty("seconds", std::to_string(outcome.seconds));
    EXPECT_EQ(Play(walks, 120, Then::Leaves).sum, outcome.sum); // the same each time
}

TEST(Crowd, FourClassesChangeRooms) {
    // Rows of eight seats, five rows in a room, so numbers run from 0 to 39.
    const auto seat = [](int room, int number) {
        return Vec3{float(room % 4) * 9 + 1 + float(number % 8) * 0.95f, 0,
                    4.4f + float(number / 8) * 1.3f};
    };
    std::vector<Walk> walks;
    // Everybody goes two rooms on. As 7 and 40 share no factor, no two get the same seat: number 5
    // goes from room 1, seat 1 to room 3, seat 7.
    for (int i = 0; i < 160; ++i) walks.push_back({seat(i, i / 4), seat(i + 2, i / 4 * 7 % 40)});
    const Outcome outcome = Play(walks, 180, Then::Stays);
    EXPECT_EQ(outcome.arrived, 160);
    RecordProperty("seconds", std::to_string(outcome.seconds));
}

TEST(Crowd, GathersAroundACommonPlace) {
    std::vector<Walk> walks;
    // All want the same spot, where only one can stand, so the others have to be content nearby.
    for (int i = 0; i < 20; ++i) walks.push_back({{float(i) * 2, 0, -4}, {20, 0, -2}});
    const Outcome outcome = Play(walks, 60, Then::Stays);
    EXPECT_LT(outcome.last, 40);
    EXPECT_GT(outcome.nearest, 0.4f); // metres between two of them
}

} // namespace

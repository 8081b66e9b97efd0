// Everybody at work, in class and at lunch, as far as their hands are concerned.
#include "npc/actions/HandWork.h"
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "art/motion/States.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/items/Item.h"

#include <set>
#include <sstream>

namespace {

// Compares what lies in people's hands with what the state table asks for, and checks that a
// writer's hands stay above the table. ThingsByState turns the table into a count for each state,
// and HeldBy counts what a body really has in both hands. The first test joins the two through the
// state played on the upper body. The second leads one player from seat to seat, where sitting has
// to be complete before the writing begins and both have to end before the next seat.
const std::set<std::string> kThings{"pencil",    "phone", "phone-left", "chopsticks",
                                    "rice-ball", "can",   "cup",        "whisk",
                                    "bowl",      "fan",   "wand",       "tablet"};

// What each state takes to be played, of these.
std::map<std::string, size_t, std::less<>> ThingsByState() {
    std::map<std::string, size_t, std::less<>> all;
    for (const art::State& state : art::ReadStates(DataPath("states.tsv"))) {
        std::istringstream words(state.with);
        // Each mention counts, so a state listed with "bowl chopsticks" gets 2. A state with none
        // of these words gets no entry at all, and the test then passes over whoever plays it.
        for (std::string word; words >> word;)
            if (kThings.contains(word)) ++all[state.name];
    }
    return all;
}

size_t HeldBy(const Animator& body) {
    size_t held = 0;
    // A body without that bone adds nothing. Things that are switched off or carry an Item are
    // left out, since the table speaks of neither.
    for (const HumanBone hand : {HumanBone::LeftHand, HumanBone::RightHand})
        if (const Object* bone = body.Bone(hand))
            for (const auto& thing : bone->Children())
                held += thing->IsOwnActive() && !thing->Get<Item>();
    return held;
}

class HandWorkTest : public TownTest {};

TEST_F(HandWorkTest, WhateverHandsAreBusyWithLiesInThem) {
    constexpr size_t kMany = 200;
    const auto things = ThingsByState();
    size_t seen = 0;
    for (const char* hour : {"Tue 10:00", "Tue 12:10"}) {
        game.JumpTo(hour);
        for (int i = 0; i < 10; ++i) {
            Frames(90);
            for (const Animator* body : game.world.FindAll<Animator>()) {
                const auto needs = things.find(body->State(AnimationLayer::UpperBody));
                if (needs == things.end()) continue;
                // Counts looks and not people: somebody who stays in a listed state can be counted
                // in each of the 20 looks.
                ++seen;
                EXPECT_EQ(HeldBy(*body), needs->second)
                    << body->object->name << ", " << needs->first << ", " << hour;
            }
        }
    }
    // Without this the test would also pass if nobody were in a listed state. More than 200 in 20
    // looks means over 10 busy people in each, on average.
    EXPECT_GT(seen, kMany);
}

// Whatever her size: the hands of the clip are at the height of an adult's.
TEST_F(HandWorkTest, WhoeverWritesHasTheirHandsOnTheDesk) {
    const Object& player = *System().m_Character;
    const Animator& body = *player.GetBelow<Animator>();
    Sit& sit = *player.Get<Sit>();
    game.JumpTo("Sun 12:00"); // the school is empty
    for (const char* place :
         {"class_1_1.5", "Staff_Seat_3", "seitokai.3", "seitokai.4", "tosyo.0", "syodou.0"}) {
        SCOPED_TRACE(place);
        const Object& seat = *game.world.Find("Seats")->Child(place);
        Put(seat.Position(), 0);
        sit.SetSitObject(seat.GetBelow<SitObject>());
        sit.StartAbility(true);
        // Sitting down takes time, so this waits for the flag, but for no more than 150 frames.
        for (int i = 0; i < 150 && !sit.SatOnFlag; ++i) Frames(1);
        ASSERT_TRUE(sit.SatOnFlag);
        SetOut(*player.Get<CharacterAI>(), kWriteNotes);
        Frames(30);
        const auto top = player.Get<CharacterIK>()->TableTop;
        ASSERT_TRUE(top);
        for (const HumanBone hand : {HumanBone::LeftHand, HumanBone::RightHand})
            EXPECT_GT(body.Bone(hand)->Position().y, *top);
        WillDestroyObjReset(*player.Get<CharacterAI>());
        sit.StopAbility(true);
    }
}

} // namespace

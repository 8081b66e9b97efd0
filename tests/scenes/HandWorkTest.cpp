// Everybody at work, in class and at lunch, as far as their hands are concerned.
#include "Town.h"
#include "art/motion/States.h"
#include "engine/Data.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/items/Item.h"

#include <set>
#include <sstream>

namespace {

const std::set<std::string> kThings{"pencil",    "phone", "phone-left", "chopsticks",
                                    "rice-ball", "can",   "cup",        "whisk",
                                    "bowl",      "fan",   "wand",       "tablet"};

// What each state takes to be played, of these.
std::map<std::string, size_t, std::less<>> ThingsByState() {
    std::map<std::string, size_t, std::less<>> all;
    for (const art::State& state : art::ReadStates(DataPath("states.tsv"))) {
        std::istringstream words(state.with);
        for (std::string word; words >> word;)
            if (kThings.contains(word)) ++all[state.name];
    }
    return all;
}

size_t HeldBy(const Animator& body) {
    size_t held = 0;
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
                ++seen;
                EXPECT_EQ(HeldBy(*body), needs->second)
                    << body->object->name << ", " << needs->first << ", " << hour;
            }
        }
    }
    EXPECT_GT(seen, kMany);
}

} // namespace

/*
 * Exercises the minds of people: what a copy shares with its original, how a route is walked and
 * taken up again, and how a room is read from a title. Tests of routes fill in the points and the
 * mode, set Patrol last and let time pass with Live. Progress is then read from isPatroled, which
 * is 0 on the way to the first point, and from PatrolEnd.
 */
#include "npc/CharacterAI.h"
#include "OpenField.h"
#include "characters/CharacterStatus.h"
#include "npc/Interruption.h"

namespace {

class MindTest : public OpenField {
protected:
    CharacterAI& AddMind(Vec3 at = {}) {
        Object& somebody = game.world.Add("Somebody", at);
        return somebody.Add<CharacterAI>();
    }
    Object& AddPoint(Vec3 at) { return game.world.Add("Point", at); }
    Object& AddEnemy() { return game.world.Add("Enemy"); }
};

TEST_F(MindTest, WhatACopyLearnsStaysItsOwn) {
    CharacterAI& first = AddMind();
    first.PatrolPoint = {AddPoint({0, 0, 5}), AddPoint({5, 0, 5})};
    first.chatstr = {"hello"};
    CharacterAI& second = AddMind();
    second.DeepCopy(first);
    CharacterAI& third = *game.world.Copy(*first.object).Get<CharacterAI>();
    for (CharacterAI* copy : {&second, &third}) {
        ASSERT_EQ(copy->PatrolPoint, first.PatrolPoint);
        // These calls change the route, the attackers and the talk of the copy. If a list were
        // shared, the original would show it below.
        copy->SetRoute(AddPoint({9, 0, 9}));
        copy->AttackerAdd(&AddEnemy());
        copy->chatstr[0] = "bye";
    }
    EXPECT_EQ(first.PatrolPoint.size(), 2u);
    EXPECT_FALSE(first.GetAttacker());
    EXPECT_EQ(first.chatstr[0], "hello");
}

TEST_F(MindTest, ARouteOfPointsIsWalkedInOrder) {
    CharacterAI& mind = AddMind();
    mind.PatrolPoint = {AddPoint({0, 0, 6}), AddPoint({6, 0, 6})};
    mind.isPatrolMode = PatrolMode::Point;
    mind.PatrolLoop = false;
    mind.Patrol = true;
    // The first point is 6 m away and not reached after 2 s; the whole way of 12 m has to be done
    // after 8.
    Live(2);
    EXPECT_EQ(mind.isPatroled, 0);
    Live(6);
    EXPECT_TRUE(mind.PatrolEnd);
    EXPECT_LT(Distance(mind.object->Position(), {6, 0, 6}), 1.3f);
}

TEST_F(MindTest, WhoeverComesBackToARoundWalksItAsBefore) {
    CharacterAI& mind = AddMind();
    mind.PatrolPoint = {AddPoint({0, 0, 6}), AddPoint({6, 0, 6}), AddPoint({6, 0, 0})};
    mind.isPatrolMode = PatrolMode::Point;
    mind.Patrol = mind.PatrolLoop = true;
    Live(1);
    Interrupt(mind, MoveMode::Stop);
    mind.MoveWithNavMesh({-4, 0, 0});
    GoOn(mind);
    EXPECT_TRUE(mind.isDetour) << "something may be in the way";
    // Puts the person right at the first point. Arriving there must count it, so that isPatroled
    // becomes 1, and end the detour.
    mind.MoveWithNavMesh(mind.PatrolPoint[0]->Position());
    Live(0.5f);
    EXPECT_EQ(mind.isPatroled, 1);
    EXPECT_FALSE(mind.isDetour);
}

TEST_F(MindTest, TheLastRoomInATitleCounts) {
    CharacterAI& mind = AddMind();
    // One mind reads all three in this order. The last title names no room, so it must keep the
    // Tosyo of the one before.
    const std::pair<const char*, Room> titles[] = {{"Sit PC Classroom", Room::Classroom},
                                                   {"Club Seitokai", Room::Tosyo},
                                                   {"Lunch", Room::Tosyo}}; // none: as before
    for (const auto& [title, room] : titles) {
        mind.GetRoomFromAITitle(title);
        EXPECT_EQ(mind.isRoom, room) << title;
    }
}

} // namespace

/*
 * Checks how a character's record passes between bodies and saves, and what the status does by
 * itself as frames go by. DeepCopy is at the centre: between two living bodies it makes them share
 * their lists, while from a save it has to match the character and mend bad values. The rest
 * covers normal size, recovery in turns, and traits taken from an object's name. People are made
 * by AddPerson, and Advance runs the frames in which a status can act.
 */
#include "characters/CharacterStatus.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Health.h"

#include <gtest/gtest.h>

namespace {

class CharacterStatusTest : public testing::Test {
protected:
    // Health is added before the status, so that it is there for m_Health to point to. The body is
    // kinematic, so gravity does not move it while frames run.
    CharacterStatus& AddPerson(int id, const std::string& name = "somebody", float size = 1) {
        Object& body = game.world.Add(name);
        body.SetLocalScale(Vec3{size});
        body.Add<RigidBody>().SetKinematic(true);
        body.Add<Health>();
        return body.Add<CharacterStatus>([id](CharacterStatus& made) { made.ID = id; });
    }
    void Advance(int frames) {
        for (int i = 0; i < frames; ++i) game.Advance(0.02f);
    }
    Game game;
};

TEST_F(CharacterStatusTest, TwoBodiesOfOnePersonHaveFeelingsAndThingsInCommon) {
    CharacterStatus &old = AddPerson(7), &fresh = AddPerson(7);
    old.Money = 900;
    fresh.DeepCopy(old, false, false, false);
    // Both lists are changed after the copy, one through each body, and the change shows in the
    // other. This proves that they are shared and not merely equal.
    old.Likability[12] = 40;
    fresh.items->push_back(nullptr);
    EXPECT_EQ(fresh.Money, 900);
    EXPECT_EQ(fresh.Likability[12], 40);
    EXPECT_EQ(old.items.size(), 1);
    EXPECT_EQ(fresh.m_Health, fresh.object->Get<Health>()) << "each body has its own life";

    // Copying the object instead gives the clone a list of its own, so its -3 leaves the 40 alone.
    CharacterStatus& twin = *game.world.Copy(*old.object).Get<CharacterStatus>();
    twin.Likability[12] = -3;
    EXPECT_EQ(old.Likability[12], 40) << "a clone is somebody else";
}

TEST_F(CharacterStatusTest, WhatASaveKeptReachesOnlyTheRightCharacter) {
    CharacterRecord saved;
    saved.ID = 7;
    saved.Money = 12;
    // The saved list has 100 entries where the character needs 150: entry 99 must survive and the
    // added ones must be 0.
    saved.Likability = SharedList<int16_t>(100); // of an older game
    saved.Likability[99] = 5;

    CharacterStatus &same = AddPerson(7), &other = AddPerson(8), &thing = AddPerson(7);
    // The ID matches, but Sex 101 sets this one apart, so it must keep its 500 like the stranger
    // with ID 8.
    thing.Sex = 101;
    for (CharacterStatus* each : {&same, &other, &thing}) each->DeepCopy(saved, true, false);
    EXPECT_EQ(same.Money, 12);
    EXPECT_EQ(other.Money, 500);
    EXPECT_EQ(thing.Money, 500);
    ASSERT_EQ(same.Likability.size(), 150);
    EXPECT_EQ(same.Likability[99], 5);
    EXPECT_EQ(same.Likability[149], 0);

    // An empty record has ID -1. It replaces the ID of the character just when the last argument
    // is true.
    const CharacterRecord nobody;
    same.DeepCopy(nobody, false, false);
    EXPECT_EQ(same.ID, 7);
    same.DeepCopy(nobody, false, true);
    EXPECT_EQ(same.ID, -1);
}

TEST_F(CharacterStatusTest, BrokenValuesOfASaveLeaveTheCharacterAsItIs) {
    CharacterStatus& girl = AddPerson(7);
    girl.Sex = 1;
    girl.JoinedClub = CharacterRecord::Club::Kendo;
    // Bad values meet two fates. An unknown Sex, club, personality or sushi type and a strength
    // that is not a number are dropped, and the old value stays. Numbers out of range are cut to
    // the nearest bound: hunger 5000 to 100, liking -30000 to -999, and 9000 likings to 150. The
    // sound 80 for Money still gets through.
    CharacterRecord broken;
    broken.Sex = -4;
    broken.JoinedClub = CharacterRecord::Club(16);
    broken.isPersonality = CharacterRecord::Personality(-1);
    broken.Event_EatType = CharacterRecord::SushiType(99);
    broken.ArmStrength = std::numeric_limits<float>::quiet_NaN();
    broken.Hungry = 5000;
    broken.Likability = SharedList<int16_t>(9000);
    broken.Likability[3] = -30000;
    broken.Money = 80;
    girl.DeepCopy(broken, false, false);
    EXPECT_EQ(girl.Money, 80);
    EXPECT_EQ(girl.Sex, 1);
    EXPECT_EQ(girl.JoinedClub, CharacterRecord::Club::Kendo);
    EXPECT_EQ(girl.isPersonality, CharacterRecord::Personality::Futu);
    EXPECT_EQ(girl.Event_EatType, CharacterRecord::SushiType::Jou);
    EXPECT_EQ(girl.ArmStrength, 1);
    EXPECT_EQ(girl.Hungry, 100);
    EXPECT_EQ(girl.Likability.size(), 150);
    EXPECT_EQ(girl.Likability[3], -999);
}

TEST_F(CharacterStatusTest, ABodyTakenOverWhileShrunkKnowsItsNormalSize) {
    CharacterStatus& old = AddPerson(7);
    // One frame at full scale lets the old body learn its normal size before it shrinks. The new
    // one starts out at 0.2 and would take that for normal if the copy did not hand over the 1.
    Advance(1);
    old.object->SetLocalScale(Vec3{0.2f});
    old.isSmall = true;
    old.TimeCharmBarrier = 900;
    CharacterStatus& fresh = AddPerson(7, "in other clothes", 0.2f);
    fresh.TimeCharmBarrier = 300;
    fresh.DeepCopy(old, false, false, false);
    Advance(1);
    EXPECT_TRUE(fresh.isSmall);
    EXPECT_EQ(fresh.OriginalSize, 1);
    EXPECT_EQ(fresh.TimeCharmBarrier, 300) << "a barrier stays with its body";
}

TEST_F(CharacterStatusTest, RecoversLittleByLittleAndThenRests) {
    SystemManager::AddTo(game.world.Add("system"));
    CharacterStatus& hurt = AddPerson(7);
    Advance(2);
    EXPECT_FALSE(hurt.IsEnabled()) << "has nothing to do";

    hurt.m_Health->SetHealthAmount(95);
    hurt.isAutoRecover = true;
    // The status switched itself off when it had nothing to do, so a new task needs it switched on
    // again.
    hurt.SetEnabled(true);
    // One round of frame slots gives the status one turn, worth 2 points: 95 becomes 97. Four more
    // turns would reach 105, so this also shows the stop at 100, after which the flag is cleared
    // and the status rests again.
    Advance(SystemManager::kFrameSlots);
    EXPECT_EQ(hurt.m_Health->m_CurrentHealth, 97);
    Advance(4 * SystemManager::kFrameSlots);
    EXPECT_EQ(hurt.m_Health->m_CurrentHealth, 100);
    EXPECT_FALSE(hurt.isAutoRecover);
    EXPECT_FALSE(hurt.IsEnabled());
}

TEST_F(CharacterStatusTest, NamesTellWhoIsSafeAndWhoIsACat) {
    // The tag outweighs the name: the third one is called Child as well but is the player, so it
    // does not get m_Muteki, and the isCat set by hand is taken back.
    CharacterStatus &child = AddPerson(7, "Child_02"), &cat = AddPerson(-1, "Kitten_B"),
                    &player = AddPerson(8, "Child_Player");
    player.object->tag = "Player";
    player.isCat = true;
    Advance(1);
    EXPECT_TRUE(child.m_Health->m_Muteki);
    EXPECT_TRUE(cat.isCat);
    EXPECT_FALSE(cat.m_Health->m_Muteki);
    EXPECT_FALSE(player.m_Health->m_Muteki);
    EXPECT_FALSE(player.isCat);
}

} // namespace

// Ways and people that are only there at some hours, or from near.
#include "Town.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/Memories.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "world/SchoolItagakiManager.h"

namespace {

using TownChanges = TownTest;

// Only the length of the way tells which gate it takes: a path must be found at each hour, but by
// the side gate it stays below 150, and at 15:10 it must be longer.
TEST_F(TownChanges, AfterSchoolOneGoesHomeByTheFrontGate) {
    const Vec3 yard{30, 0, 110}, streetInTheWest{5, 0, 20};
    const struct {
        const char* time;
        bool usesSideGate;
    } cases[] = {{"Mon 14:30", true}, {"Mon 15:10", false}, {"Mon 18:30", true}};
    for (const auto& [time, usesSideGate] : cases) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Frames(90);
        const NavPath way = game.navigation.PathBetween(yard, streetInTheWest);
        EXPECT_EQ(way.status, NavStatus::Complete);
        EXPECT_EQ(way.length < 150, usesSideGate) << way.length;
    }
}

// Jumps right into a lesson and waits for the writing to be put together from three mesh
// renderers, then compares its place with that of the board it belongs to.
TEST_F(TownChanges, WhoSkipsIntoALessonFindsItOnTheBoard) {
    const auto& boards = *SchoolItagakiManager::Instance();
    const struct {
        const char* time;
        // Refers to the manager's own field, so a Ref that is filled or replaced after a jump is
        // still seen.
        const Ref<Object>& writing;
        size_t board;
    } cases[] = {{"Mon 10:20", boards.Itagaki_Eigo, 0},
                 {"Mon 11:20", boards.Itagaki_Kokugo, 2},
                 {"Mon 11:20", boards.Itagaki_Sugaku, 4},
                 {"Mon 11:20", boards.Itagaki_Kokugo2, 5},
                 {"Tue 11:20", boards.Itagaki_Kokugo, 2}};
    for (const auto& [time, writing, board] : cases) {
        SCOPED_TRACE(writing->name + " " + time);
        game.JumpTo(time);
        const auto pieces = [&] { return writing->GetAllBelow<MeshRenderer>().size(); };
        // Looks every 30 frames, at most 60 times, and goes on as soon as the three pieces are
        // there. If they never come, the check below fails.
        for (int i = 0; i < 60 && pieces() != 3; ++i) Frames(30);
        EXPECT_EQ(pieces(), 3u);
        EXPECT_EQ(writing->Position(), boards.ItagakiPos[board]->Position());
    }
}

TEST_F(TownChanges, WhoWaitsForThePlayerIsThereFromNear) {
    int waiting = 0;
    for (CharacterStatus* who : game.world.FindAll<CharacterStatus>(Among::All)) {
        if (!who->HideDistance) continue;
        ++waiting;
        // Noted before the player is moved, since the character has to be found within 2 of this
        // same place after vanishing and coming back.
        const Vec3 at = who->object->Position();
        Put({58, 0, -73}, 0);
        Frames(60);
        EXPECT_FALSE(who->object->IsActive()) << who->object->name;
        Put(at + Vec3{3, 0.2f, 0}, 0);
        Frames(60);
        EXPECT_TRUE(who->object->IsActive()) << who->object->name;
        EXPECT_LT(Distance(who->object->Position(), at), 2) << who->object->name;
    }
    // Without this the test would pass when nobody has a HideDistance, as the loop would then
    // check nothing.
    EXPECT_GT(waiting, 0);
}

// The tennis club never meets, whoever of it the player comes across in the afternoon.
TEST_F(TownChanges, OnlyWhoWasWithAClubRemembersIt) {
    constexpr struct {
        const char* name;
        bool isAtClub;
    } kCases[] = {{"MobGirl_01", true}, {"MobGirl_14", false}};
    game.JumpTo("Mon 16:00");
    for (const auto& [name, isAtClub] : kCases) {
        Object& pupil = *game.world.Find(name);
        const auto& who = *pupil.Get<CharacterStatus>();
        // The player is set before the pupil again in every round, as the pupil may have walked
        // on. For MobGirl_14 all 60 rounds must pass without a memory, so she is given the full
        // time in which MobGirl_01 may succeed.
        for (int i = 0; i < 60 && !Memories::Of(who, "club"); ++i) {
            System().m_Character->Get<CharacterController>()->SetPosition(pupil.ToWorld({0, 0, 1}));
            Frames(30);
        }
        EXPECT_EQ(Memories::Of(who, "club") != nullptr, isAtClub) << name;
    }
}

// Each jump lands a few minutes past three on another day, and 60 frames later both pupils must
// already be busy with the club. Only the start of AItitle is compared, so the rest of it may
// differ.
TEST_F(TownChanges, ClubsMeetHoweverSoonAfterSchoolOneComes) {
    for (const char* time : {"Mon 15:05", "Tue 15:10", "Wed 15:12"}) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Frames(60);
        for (const char* name : {"MobGirl_05", "MobGirl_24"}) {
            const auto& mind = *game.world.Find(name)->Get<CharacterAI>();
            EXPECT_TRUE(mind.AItitle.starts_with("Tea ")) << name << ": " << mind.AItitle;
        }
    }
}

// During a lesson they are soon back.
TEST_F(TownChanges, WhoeverLeavesWithThePlayerAfterSchoolTakesTheBag) {
    const Object& player = *System().m_Character;
    // Only the first entry spells out std::pair; the braces after it take their type from that
    // one.
    for (const auto& [time, takesIt] : {std::pair{"Mon 16:00", true}, {"Tue 10:00", false}}) {
        SCOPED_TRACE(time);
        game.JumpTo(time);
        Frames(300);
        int asked = 0;
        for (const Object* pupil : StudentManager::Instance()->Pupils()) {
            auto* mind = pupil->Get<CharacterAI>();
            const Object* bag = mind ? mind->KabanTrm.Get() : nullptr;
            const bool isSeated = mind && mind->m_Sit && mind->m_Sit->SatOnFlag;
            // Only somebody seated, in uniform and with the bag not yet on the body can show
            // whether it is taken along, so all others are passed over.
            if (!bag || !isSeated || bag->IsBelow(*pupil) || !mind->WearsUniform()) continue;
            EXPECT_TRUE(bag->IsActive()) << "beside the seat of " << pupil->name;
            Put(pupil->ToWorld({0, 0, 1.2f}), 0);
            DefendStart(*mind, *System().m_Character, true);
            // Moving the player away makes the pupil leave the seat to follow. A bag that is taken
            // then hangs below the pupil in the object tree.
            Put(player.Position() + Vec3{3, 0, 0}, 0);
            Frames(120);
            EXPECT_EQ(bag->IsBelow(*pupil), takesIt) << pupil->name;
            EXPECT_TRUE(bag->IsActive());
            // Ends the following before the next pupil is asked, so that followers don't add up.
            DefendEnd(*mind);
            if (++asked == 3) break;
        }
        // Three pupils for each time are enough, but one at least must have been fit to ask, or
        // nothing was checked.
        EXPECT_GT(asked, 0);
    }
}

} // namespace

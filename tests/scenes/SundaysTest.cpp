/*
 * Moves the clock to chosen moments of the week, lets the town run on for a while and then counts
 * people. School days serve as the counterpart to Sunday: the same count has to be high or exact
 * on the one and zero on the other, so a count that finds nobody at all can't pass. Two tests look
 * at the pupils themselves instead, at their clothes and at the distance between those who chat.
 * The frames between a jump and a count are needed, as people react to the new time only by and
 * by.
 */
#include "ElbowRoom.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/places/TownMap.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "world/background/GuestPlace.h"

#include <set>

namespace {

using SundaysTest = TownTest;

TEST_F(SundaysTest, PupilsLeaveTheirUniformAndBagAtHome) {
    const auto readyForSchool = [&](const char* moment) {
        game.JumpTo(moment);
        Frames(30 * 4); // whoever is far away looks at the clock now and then
        return std::ranges::count_if(StudentManager::Instance()->Pupils(), [](const Object* pupil) {
            const auto& mind = *pupil->Get<CharacterAI>();
            // A bag counts only while it is shown and hangs below its own pupil in the object
            // tree. The pointer may be null, so it is tested first.
            const bool hasBag =
                mind.KabanTrm && mind.KabanTrm->IsActive() && mind.KabanTrm->IsBelow(*pupil);
            return pupil->IsActive() && (mind.WearsUniform() || hasBag);
        });
    };
    EXPECT_GT(readyForSchool("Sat 08:00"), 30);
    EXPECT_EQ(readyForSchool("Sun 12:00"), 0);
    EXPECT_EQ(readyForSchool("Sun 16:40"), 0) << "on the way home";
    EXPECT_GT(readyForSchool("Mon 08:00"), 30);
}

TEST_F(SundaysTest, NoTwoClassmatesAreDressedAlike) {
    game.JumpTo("Sun 12:00");
    Frames(30 * 4);
    // Two pupils clash when room, outfit and first dye are all equal. The same outfit in another
    // colour, or in another room, is fine.
    std::set<std::tuple<int, std::string, Color>> seen;
    for (const Object* pupil : StudentManager::Instance()->Pupils()) {
        if (PlayedNumber(pupil->Get<CharacterStatus>()->ID)) continue; // as the player likes
        const art::Person& looks = pupil->Get<Looks>()->Shown;
        const int room = pupil->Get<CharacterStatus>()->ClassRoom;
        EXPECT_TRUE(seen.emplace(room, looks.outfit, looks.dyes[0]).second) << pupil->name;
    }
    // The loop would also pass with no pupils, so this makes sure that more than sixty different
    // looks were compared.
    EXPECT_GT(seen.size(), 60u);
}

// All pupils are about, and there are fewer places to meet than people.
TEST_F(SundaysTest, WhoeverStandsAndChatsHasRoomForTheirArms) {
    const auto chats = [](const CharacterAI& who) {
        return who.isPatrolMode == PatrolMode::NavMeshRandom && !who.Patrol;
    };
    for (const char* moment : {"Sun 08:30", "Sun 12:40", "Mon 08:10"}) {
        game.JumpTo(moment);
        Frames(30 * 30);
        ElbowRoom room;
        room.TooClose(game);
        // The same `ElbowRoom` is asked twice, 120 frames apart, and only its second answer is
        // judged.
        Frames(30 * 4);
        std::string close;
        // Both have to be chatting; someone who merely walks past a chatting pupil is no offence.
        // The names are joined so that one failure shows all pairs of that moment.
        for (const auto& [one, other, apart] : room.TooClose(game))
            if (chats(*one) && chats(*other))
                close += one->object->name + " and " + other->object->name + ", ";
        EXPECT_EQ(close, "") << moment;
    }
}

TEST_F(SundaysTest, KindergartenAndPostOfficeAreClosed) {
    const auto peopleAt = [&](Vec3 place) {
        // The player goes there first, then the active figures within 8 of the place are counted.
        Put(place, 0);
        return std::ranges::count_if(game.world.FindAll<GuestPlace>(), [&](const GuestPlace* one) {
            return one->Figure->IsActive() && Distance(one->Figure->Position(), place) < 8;
        });
    };
    constexpr Vec3 playroom{141, 0.2f, -93}, postOffice{202, 0.12f, -9.5f};
    const auto childrenInYard = [&] {
        Put({148, 0, -104}, 0);
        return std::ranges::count_if(game.world.FindAll<CharacterStatus>(), [](const auto* who) {
            // The player has just been put into this yard and has a `CharacterStatus` too, so they
            // must be left out, as must animals.
            return who->object != System().m_Character && !who->isAnimal &&
                   IsIn("Kindergarten", who->object->Position());
        });
    };
    game.JumpTo("Sat 11:00");
    EXPECT_GT(peopleAt(playroom), 4);
    EXPECT_EQ(childrenInYard(), 3) << "with the teacher";
    EXPECT_EQ(peopleAt(postOffice), 1);
    game.JumpTo("Sun 11:00");
    EXPECT_EQ(peopleAt(playroom), 0);
    EXPECT_EQ(childrenInYard(), 0);
    EXPECT_EQ(peopleAt(postOffice), 0);
}

} // namespace

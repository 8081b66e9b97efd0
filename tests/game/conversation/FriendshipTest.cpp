/*
 * Checks when the player is told of a friendship, which takes both liking and several different
 * kinds of memories, and that each stage is told once even after many other memories were kept. It
 * also checks which topics a person offers and that an answer to one stays readable. The fixture
 * adds Phrases and Memories, which the calls here rely on, and Notice both reads a message and
 * lets it run out.
 */
#include "conversation/Friendship.h"

#include "SaidBy.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/SmallTalk.h"
#include "core/messages/Messages.h"
#include "game/WithHud.h"

#include <set>

namespace {

struct FriendshipTest : HudTest {
    FriendshipTest() {
        game.world.Add("Phrases").Add<Phrases>();
        game.world.Add("Memories").Add<Memories>();
        suzu.Age = 14;
    }
    std::string Notice() {
        // Read before any frame passes, so keeping a memory must itself have raised the notice.
        // The 600 frames afterwards clear it, or the next call would find the same text again.
        const std::string notice = System().messages->Notice();
        Frames(30 * 20);
        return notice;
    }

    static std::string LineOf(const CharacterStatus& who) { return SaidBy(*who.object); }

    CharacterStatus& suzu = AddPerson(7);
};

TEST_F(FriendshipTest, TakesLikingAndThreeKindsOfHoursTogetherAndIsToldOnce) {
    suzu.AddLike(status.ID, 60);
    EXPECT_EQ(Notice(), "") << "has only been talked to";
    // Two meals are one kind, so these three memories make only two kinds. The club below is the
    // third and brings the notice.
    for (const char* what : {"meal", "meal", "lesson"}) Memories::Keep(suzu, what);
    EXPECT_EQ(Notice(), "");
    Memories::Keep(suzu, "club");
    EXPECT_EQ(Notice(), "You and Suzu Nekota are real friends now!");
    EXPECT_TRUE(friendship::IsToldTo(suzu));
    // More liking and a fourth kind are not enough for the second stage; the photo, as the fifth
    // kind, is.
    suzu.AddLike(status.ID, 40);
    Memories::Keep(suzu, "walk");
    EXPECT_EQ(Notice(), "");
    Memories::Keep(suzu, "photo");
    EXPECT_EQ(Notice(), "You and Suzu Nekota are the best of friends now!");
    // Liking drops far and returns to where it was. Reaching the same height again must not repeat
    // the news.
    suzu.AddLike(status.ID, -95), suzu.AddLike(status.ID, 95);
    EXPECT_EQ(Notice(), "");

    CharacterStatus& cat = AddPerson(9);
    cat.isAnimal = true;
    cat.AddLike(status.ID, 100);
    for (const char* what : {"meal", "walk", "photo"}) Memories::Keep(cat, what);
    EXPECT_EQ(Notice(), "") << "an animal's is not told";
}

TEST_F(FriendshipTest, IsNotForgottenOverAllTheOthers) {
    suzu.AddLike(status.ID, 60);
    for (const char* what : {"meal", "lesson", "club"}) Memories::Keep(suzu, what);
    EXPECT_NE(Notice(), "");
    CharacterStatus& other = AddPerson(9);
    // One object plays all the others by changing its ID, and each ID keeps five kinds of
    // memories. That crowd must not push out the fact that Suzu's friendship was told.
    for (other.ID = 10; other.ID < SystemManager::MaxCharacter; ++other.ID)
        for (const char* what : {"meal", "lesson", "club", "walk", "photo"})
            Memories::Keep(other, what);
    EXPECT_TRUE(friendship::IsToldTo(suzu));
    Memories::Keep(suzu, "walk");
    EXPECT_EQ(Notice(), "") << "is told again";
}

TEST_F(FriendshipTest, ThereIsSomethingToAskAboutTheirOwnThings) {
    suzu.object->name = "MobGirl_61";
    suzu.JoinedClub = CharacterRecord::Club::StudentCouncil;
    std::set<std::string> topics;
    // Topics are gathered over 40 draws because a single draw need not offer every one of them.
    for (int i = 0; i < 40; ++i)
        for (const Remark& remark : DrawTalkLines(suzu))
            if (!remark.topic.empty()) topics.insert(remark.topic);
    EXPECT_TRUE(topics.contains("own") && topics.contains("club")) << topics.size();
    EXPECT_FALSE(topics.contains("together")) << "they have done nothing yet";
    ReplyTo({"", "own"}, status, suzu);
    EXPECT_EQ(suzu.LikingOf(status.ID), 2);
}

// Whoever was asked something has no other idea while the answer can be read.
TEST_F(FriendshipTest, AnAnswerStandsForItself) {
    suzu.object->Add<ChatEvent>();
    for (const int liking : {20, 90})
        for (const char* topic : {"study", "lunch", "food"})
            for (int i = 0; i < 5; ++i) {
                SCOPED_TRACE(topic + std::to_string(liking));
                // Set directly rather than added to, so each round starts from the same liking
                // whatever the reply before it changed.
                suzu.Likability[size_t(status.ID)] = int16_t(liking);
                ReplyTo({"", topic}, status, suzu);
                const std::string answer = LineOf(suzu);
                EXPECT_NE(answer, "");
                // After 135 frames the same words must still stand, although the ChatEvent on her
                // could have brought up something else.
                Frames(30 * 4 + 15);
                EXPECT_EQ(LineOf(suzu), answer);
            }
}

} // namespace

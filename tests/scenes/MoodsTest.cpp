/*
 * Exercises the mood marks, friendship words and small talk of characters in a loaded scene, and
 * reads the outcome from speech bubbles and particle references. The fixture puts the player on a
 * fixed spot; a test then picks people by number, writes liking, mood or mode straight into their
 * fields, calls a function such as CheckMoodParticle or TalkWith, and compares what LineOf
 * returns. Bubbles and game time carry over from one call to the next, so the loops that count or
 * compare talk empty the bubbles and move the time on between rounds.
 */
#include "npc/moods/Moods.h"

#include "Playing.h"
#include "SaidBy.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/characters/CharacterController.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/following/Following.h"
#include "npc/moods/Zatudan.h"
#include "persistence/settings/Option.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "scenes/Content.h"

#include <map>
#include <set>

namespace {

class MoodsTest : public PlayingTest {
protected:
    // The language is set before a line is spoken, because most expected texts are Japanese
    // literals. ZatudanCnt is zeroed last, so that whatever the frames above have counted does not
    // shift the quiet spell which one of the tests measures.
    MoodsTest() {
        game.scenes.Load("proving-ground");
        Localize::Instance()->CurrentLanguage = "Japanese";
        Frames(2);
        System().m_Character->Get<CharacterController>()->SetPosition(kHere);
        Frames(2);
        ZatudanCnt = 0;
    }
    // Searches the world anew with each call and throws for an unknown number, so a wrong ID ends
    // the test there instead of passing on a null.
    CharacterAI& Person(int id) {
        for (CharacterStatus* each : game.world.FindAll<CharacterStatus>())
            if (each->ID == id) return *each->object->Get<CharacterAI>();
        throw std::out_of_range("nobody has the number");
    }
    static std::string LineOf(const CharacterAI& who) { return SaidBy(*who.object); }

    static constexpr Vec3 kHere{40, 0, -17};
    Content content{game};
};

TEST_F(MoodsTest, AFriendGetsAHeartAndAWordAndOthersShowTheirMood) {
    CharacterAI& boy = Person(48);
    CharacterStatus& status = *boy.m_CharacterStatus;
    // One boy goes through the rows in order. 70 is the last liking without a heart and 71 the
    // first with one. The two rows with 95 differ in the mode alone: in Defend he gets the heart
    // but keeps silent, and the word is still there for him to say once he is Idle.
    const struct {
        int liking, mood;
        MoveMode mode;
        Ref<Object> AIThings::*mark;
        const char* line;
    } kCases[] = {{70, 5, MoveMode::Idle, &AIThings::m_ParticleFun, ""},
                  {-1, 5, MoveMode::Idle, &AIThings::m_ParticleAnger, ""},
                  {71, 0, MoveMode::Idle, &AIThings::m_ParticleHeart, "仲良しだね。"},
                  {95, 0, MoveMode::Defend, &AIThings::m_ParticleHeart, ""},
                  {95, 0, MoveMode::Idle, &AIThings::m_ParticleHeart, "親友だね♪"}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(&each - kCases);
        // Likability is indexed by the ID of the one who is liked, here the player.
        status.Likability[size_t(System().m_CharacterStatus->ID)] = int16_t(each.liking);
        status.isMood = each.mood;
        boy.isMoveMode = each.mode;
        CheckMoodParticle(boy);
        EXPECT_TRUE(boy.*each.mark);
        EXPECT_EQ(LineOf(boy), each.line);
        EXPECT_EQ(bool(status.Headtrm->GetBelow<BlushFace>(Among::All)), each.liking > 70);
        // Outlasts the mark, so that the next row starts without one and its own mark must be a
        // new one.
        Live(10.1f);
        EXPECT_FALSE(boy.*each.mark);
    }
}

// The three share one personality, so they draw on the same kind of lines; what the first has said
// must not silence the second and third. Liking is checked at 70 and then at 75, which makes the
// step over the threshold happen between two checks. Just the beginning of the line is compared,
// as its ending may vary.
TEST_F(MoodsTest, WhoeverBecomesAFriendSaysSoThoughOthersHaveJustDoneIt) {
    const size_t player = size_t(System().m_CharacterStatus->ID);
    for (CharacterAI* each : {&Person(48), &Person(2), &Person(1)}) {
        CharacterStatus& status = *each->m_CharacterStatus;
        status.isPersonality = CharacterRecord::Personality::Futu;
        for (const int liking : {70, 75}) {
            status.Likability[player] = int16_t(liking);
            CheckMoodParticle(*each);
        }
        EXPECT_TRUE(LineOf(*each).starts_with("仲良しだ")) << each->object->name;
    }
}

// At 85 he gets a heart, and 5 more bring him to 90 while it is still there. After 6 the new word
// is not yet out; after 13 in total the heart has run its time and he says it.
TEST_F(MoodsTest, WhoeverComesCloserUnderAHeartSaysSoOnceItIsGone) {
    CharacterAI& boy = Person(48);
    CharacterStatus& status = *boy.m_CharacterStatus;
    status.Likability[size_t(System().m_CharacterStatus->ID)] = 85;
    boy.StopTalkWait = 100; // does not come along: he would be silent
    CheckMoodParticle(boy);
    status.AddLike(System().m_CharacterStatus->ID, 5);
    Live(6);
    EXPECT_NE(LineOf(boy), "親友だね♪");
    Live(7);
    EXPECT_EQ(LineOf(boy), "親友だね♪");
}

// At 70 the farewell takes the place of his usual greeting; at 71 the greeting stays. ResetAisatu
// comes first in both rounds, so the second does not inherit what the first has set.
TEST_F(MoodsTest, ABestFriendWhoWouldComeAlongTakesNoLeaveAfterSchool) {
    CharacterAI& boy = Person(48);
    for (const int liking : {70, 71}) {
        boy.m_CharacterStatus->Likability[size_t(System().m_CharacterStatus->ID)] = int16_t(liking);
        boy.m_chatEvent->ResetAisatu();
        GreetAfterSchool(boy);
        EXPECT_EQ(boy.m_chatEvent->HasUsualGreeting(), liking > 70) << liking;
    }
}

TEST_F(MoodsTest, MarksGoAsSoonAsThePlayerWantsNone) {
    CharacterAI& boy = Person(48);
    CharacterStatus& status = *boy.m_CharacterStatus;
    ShowAnger(boy);
    // Any child will do as the arrow, since the test looks just at whether the reference is empty
    // afterwards.
    status.m_ParticleArrowUp = status.Headtrm->AddChild("arrow");
    ASSERT_TRUE(boy.m_ParticleAnger);
    const auto option =
        std::ranges::find(AllOptions(), std::string_view("ParticleChara"), &Option::tag);
    option->Choose(*SettingManager::Instance(), false);
    Frames(1);
    EXPECT_FALSE(boy.m_ParticleAnger || status.m_ParticleArrowUp);
}

// Both are on patrol and belong to the same class. At 9 from the player they say nothing, at 3
// they talk.
TEST_F(MoodsTest, ClassmatesOnTheirWayTalkAndThenTheOthersAreQuietForAWhile) {
    CharacterAI &speaker = Person(2), &partner = Person(1);
    for (CharacterAI* each : {&speaker, &partner}) each->Patrol = true;
    speaker.m_CharacterStatus->ClassRoom = partner.m_CharacterStatus->ClassRoom = 11;
    speaker.object->SetPosition(kHere + Vec3{0, 0, 9});
    partner.object->SetPosition(kHere + Vec3{0.8f, 0, 9});
    // The new places have to reach the physics before ZatudanStart looks around; without this it
    // would go by where the two stood before.
    game.physics.TakeIn();
    ZatudanStart(speaker);
    EXPECT_EQ(LineOf(speaker), "") << "too far to be heard";
    speaker.object->SetPosition(kHere + Vec3{0, 0, 3});
    partner.object->SetPosition(kHere + Vec3{0.8f, 0, 3});
    game.physics.TakeIn();
    ZatudanStart(speaker);
    const std::string opener = LineOf(speaker), reply = LineOf(partner);
    // Opener and reply must be the two halves of one topic. Halves of two different topics would
    // leave this false.
    bool isTopic = false;
    for (int topic = 0; topic < ChatEvent::GetChatZatudanMax(); ++topic)
        isTopic |= ChatEvent::GetChatZatudan(topic, 0) == opener &&
                   ChatEvent::GetChatZatudan(topic, 1) == reply;
    EXPECT_TRUE(isTopic) << opener << reply;
    System().bubbles->chatUI = {};
    game.time.Now += 10;
    // No frames run in between, so a line from one of these five calls would still be in its
    // bubble at the check. The sixth call ends the quiet spell.
    for (int i = 0; i < 5; ++i) ZatudanStart(speaker);
    EXPECT_EQ(LineOf(speaker), "");
    ZatudanStart(speaker);
    EXPECT_NE(LineOf(speaker), "");
}

// The roles rotate: 1 speaks to 2, then 2 to 48, then 48 to 1. The pair of opener and reply goes
// into one set for them all, so a repetition counts whoever speaks it. The day moves on in rounds
// 0, 10, 20, 30 and 40, which must not bring old dialogues back.
TEST_F(MoodsTest, NoDialogueComesAgainBeforeAllOthersWhoeverSpeaks) {
    CharacterAI* const people[] = {&Person(1), &Person(2), &Person(48)};
    std::set<std::pair<std::string, std::string>> heard;
    for (int i = 0; i < 50; ++i) {
        CharacterAI &speaker = *people[i % 3], &partner = *people[(i + 1) % 3];
        for (CharacterAI* each : people) each->object->SetPosition(kHere + Vec3{0, 0, 3});
        System().bubbles->chatUI = {};
        TalkWith(speaker, partner);
        EXPECT_TRUE(heard.insert({LineOf(speaker), LineOf(partner)}).second) << LineOf(speaker);
        game.clock.Day += i % 10 == 0; // however long ago
        game.time.Now += 10;           // until all has been read
    }
}

TEST_F(MoodsTest, WhoeverGoesAlongAllDaySeldomSaysTheSameAgain) {
    CharacterAI &speaker = Person(2), &player = *System().m_Character->Get<CharacterAI>();
    speaker.object->SetPosition(kHere + Vec3{0, 0, 1});
    DefendStart(speaker, *player.object, true);
    std::map<std::string, int> heard;
    // Makes the given number of attempts and returns how many led to a line. The counts in heard
    // outlive the call, so the limit of two per text holds over both hundreds together.
    const auto listen = [&](int times) {
        int lines = 0;
        for (int i = 0; i < times; ++i) {
            System().bubbles->chatUI = {};
            game.time.Now += 10;
            if (!TalkWith(speaker, player)) continue;
            ++lines;
            EXPECT_LE(++heard[LineOf(speaker)], 2) << LineOf(speaker);
        }
        return lines;
    };
    // The first hundred attempts may use up the stock, and the second hundred finds little left.
    // On the next day the counts start afresh and ten out of ten attempts succeed again.
    EXPECT_GT(listen(100), 30);
    EXPECT_LT(listen(100), 20);
    heard.clear();
    ++game.clock.Day;
    EXPECT_EQ(listen(10), 10);
}

TEST_F(MoodsTest, WhoeverIsGruffFedAndCleverWishesForNeitherPraiseNorCakeNorHolidays) {
    Localize::Instance()->CurrentLanguage = "English";
    CharacterAI &speaker = Person(2), &partner = Person(1);
    speaker.m_CharacterStatus->isPersonality = CharacterRecord::Personality::Kougeki;
    speaker.m_CharacterStatus->Intelligence = 20;
    // Which line comes up varies, so a hundred rounds are needed to make an unfitting one likely
    // to show. Hungry is put back to 0 in each round, lest it has risen meanwhile.
    for (int i = 0; i < 100; ++i) {
        speaker.m_CharacterStatus->Hungry = 0;
        System().bubbles->chatUI = {};
        TalkWith(speaker, partner);
        const std::string line = LineOf(speaker);
        for (const char* wish : {"praise", "fuss", "Wellington", "cake", "hate studying"})
            EXPECT_EQ(line.find(wish), line.npos) << line;
        game.time.Now += 10;
    }
}

TEST_F(MoodsTest, WhoeverRepliesToAClassmateGreetsThePlayerAfterwards) {
    CharacterAI &speaker = Person(2), &partner = Person(1);
    const auto& player = *System().m_Character->Get<CapsuleCollider>();
    // Clears the waiting time first, so that a missing greeting is due to the bubble in use and
    // not to a greeting given shortly before.
    const auto comesBy = [&] {
        partner.m_chatEvent->AisatuWait = 0;
        partner.m_chatEvent->Aisatu(player);
        return LineOf(partner);
    };
    TalkWith(speaker, partner);
    const std::string reply = LineOf(partner);
    // While the reply is still to be read, the greeting must not replace it; after 7 it may.
    EXPECT_EQ(comesBy(), reply);
    Live(7);
    EXPECT_NE(comesBy(), reply);
}

} // namespace

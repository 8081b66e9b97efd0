// What people have to say in the middle of an event or a fight can be read by the player.
#include "TownLife.h"
#include "conversation/Talker.h"
#include "core/messages/Bubbles.h"
#include "kit/characters/Health.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

#include <map>

namespace {

constexpr float kToRead = 1.2f; // seconds, of a short line

class HeardLinesTest : public TownLifeTest {
protected:
    HeardLinesTest() { game.JumpTo("Sun 11:00"); }

    // For how long each line of theirs is in reach of the player.
    std::map<std::string, float> Listen(const Object& who, float seconds) {
        std::map<std::string, float> heard;
        for (int i = 0; i < int(seconds * 30); ++i) {
            Frames(1);
            for (const ChatHP_UI& bubble : System().bubbles->chatUI)
                if (!bubble.IsFree() && bubble.m_Character.Get() == &who && bubble.IsHeard())
                    heard[bubble.ChatText] += 1 / 30.f;
        }
        return heard;
    }
    void StepUpTo(const Object& who) { Put(who.ToWorld({0, 0, 1}), who.Angles().y + 180); }
    static void Strike(Object& who) {
        who.Get<Health>()->Damage(
            {.amount = 5, .position = who.Position(), .attacker = System().m_Character.Get()});
    }
};

struct Blow {
    const char* name;
    Object& (*who)();
    const char* words; // after the cry of pain
};

class StruckTest : public HeardLinesTest, public testing::WithParamInterface<Blow> {};

TEST_P(StruckTest, CriesFirstAndThenSaysTheRest) {
    Object& who = GetParam().who();
    ASSERT_TRUE(who.IsActive());
    StepUpTo(who);
    Strike(who);
    const auto heard = Listen(who, 6);
    const std::string words = Localize::FindChat(GetParam().words);
    ASSERT_TRUE(heard.contains(words));
    EXPECT_GT(heard.at(words), kToRead);
    const bool hasCried = std::ranges::any_of(
        heard, [&](const auto& line) { return line.first != words && line.second > kToRead; });
    EXPECT_TRUE(hasCried);
}

INSTANTIATE_TEST_SUITE_P(
    People, StruckTest,
    testing::Values(
        Blow{"PasserBy",
             []() -> Object& { return *Game::Instance().world.Find("MobGirl_Crowd_03"); },
             "救我!!"},
        Blow{"Officer", []() -> Object& { return *StudentManager::Instance()->Polices[1]; },
             "平和を乱すやつは許さないよ！"}),
    [](const auto& each) { return std::string(each.param.name); });

// Copies share a name, and whoever comes by again has met them.
TEST_F(HeardLinesTest, WhoeverBelongsToAnEventKeepsToItsOwnLine) {
    struct Case {
        const char* name;
        bool keepsToIt;
    };
    for (const auto& [name, keepsToIt] :
         {Case{"MobMan_Netaro", true}, Case{"MobMan_Keikan_135", false}}) {
        Talker& talker = Talker::Of(*game.world.Find(name));
        bool hasChanged = false;
        for (int i = 0; i < 4; ++i) hasChanged |= talker.Greeting("!") != "!";
        EXPECT_EQ(hasChanged, !keepsToIt) << name;
    }
}

} // namespace

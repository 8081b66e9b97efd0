/*
 * Checks what a character says, when, and what is held back: greetings, small talk, cries, animal
 * voices and news. Words enter through ChatEvent, as a greeting by Aisatu or directly by Chat,
 * Answer and Reply, and the tests read them back as speech by character. Whether a greeting comes
 * depends on liking, on the time since the last words and on whether the visitor has left, which
 * the tests report through PlayerLeft. ChatChange and Talker can put other words in place of the
 * usual greeting.
 */
#include "conversation/ChatEvent.h"

#include "SaidBy.h"
#include "conversation/ChatChange.h"
#include "conversation/Talker.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Collider.h"
#include "game/WithHud.h"
#include "kit/characters/Events.h"
#include "props/shops/ShopEnterTrigger.h"

#include <set>

namespace {

struct ChatEventTest : HudTest {
    // Comes near, for the first time or again.
    std::string Visit() {
        // Long enough for earlier words to end and for the pause between greetings to pass. A test
        // that wants to see the refusal calls Aisatu directly.
        Live(16);
        System().bubbles->chatUI = {};
        voice.Aisatu(body);
        return Said();
    }
    std::string Said() const { return SaidBy(*koharu.object); }
    // Liking is kept per person under their ID; this sets what koharu thinks of the player.
    void Like(int liking) { koharu.Likability[size_t(status.ID)] = int16_t(liking); }

    SphereCollider& body = player.Add<SphereCollider>();
    CharacterStatus& koharu = AddPerson(1, {0, 0, 3});
    // Needs koharu, so it has to be declared after her. The greeting is set in Japanese and comes
    // out in English, which is why the tests compare it with other words.
    ChatEvent& voice = koharu.object->Add<ChatEvent>(
        [](ChatEvent& made) { made.str_Aisatu = "あ、おはよう…。いい本があるよ。"; });
};

TEST_F(ChatEventTest, GreetsByLikingOnceAVisit) {
    const std::string own = "Oh, morning... I found a good book.";
    EXPECT_EQ(Visit(), own);
    EXPECT_EQ(Visit(), "") << "the player has not left";
    voice.PlayerLeft();
    Like(-1);
    EXPECT_EQ(Visit(), "Leave me alone!");
    // Turning the player away does not use up the visit: it is said again without PlayerLeft, and
    // the usual greeting follows as soon as the liking is back at 0.
    EXPECT_EQ(Visit(), "Leave me alone!");
    Like(0);
    EXPECT_EQ(Visit(), own);
    voice.PlayerLeft();
    voice.Aisatu(body);
    // The refused greeting is not marked as given, so it can still come later.
    EXPECT_EQ(voice.isSaw, false) << "too soon after the last one";
    // With this set, a liking of 0 is met with silence and it takes 1 to be greeted.
    voice.Like1OverAisatu = true;
    EXPECT_EQ(Visit(), "");
    Like(1);
    voice.str_Aisatu = "";
    EXPECT_EQ(Visit(), "Good morning.");
    voice.PlayerLeft();
    settings.ChatGreeting = false;
    EXPECT_EQ(Visit(), "");
}

TEST_F(ChatEventTest, WhatIsSaidNearByIsHeard) {
    const auto isHeard = [&](Vec3 at) {
        koharu.object->SetPosition(at);
        Live(3);
        voice.Chat("Can you hear me?");
        const Object* mouth = koharu.object->Child("Voice");
        // The child "Voice" may not exist yet, and that counts as not heard.
        return mouth && mouth->Get<AudioSource>()->IsPlaying();
    };
    EXPECT_FALSE(isHeard({0, 0, 30}));
    EXPECT_TRUE(isHeard({0, 0, 3}));
    EXPECT_FALSE(isHeard({0, 0, 3})) << "all the time";
    // Having come closer, from 3 to 1, she is heard again, although the same words at an unchanged
    // distance were silent just before.
    EXPECT_TRUE(isHeard({0, 0, 1}));
    EXPECT_FALSE(isHeard({0, 0, 30}));
}

TEST_F(ChatEventTest, AnimalsHaveNoVoiceButTheirOwn) {
    using Who = CharacterStatus;
    constexpr std::pair<bool Who::*, const char*> kVoices[] = {
        {&Who::isCat, "nekonyaakawaii"}, {&Who::isDog, "DogBarking"},
        {&Who::isHorse, "Horse"},        {&Who::isPig, "Pig"},
        {&Who::isCow, "CowMoo"},         {&Who::isChicken, "Chicken"},
        {&Who::isSheepBaby, "SheepBaby"}};
    for (const auto& [kind, clip] : kVoices) {
        Object& animal = game.world.Add("Animal", {0, 0, 2});
        // Sets the flag of its kind together with isAnimal, through a pointer to the member, so
        // one loop serves all seven.
        animal.Add<Who>([&](Who& who) { who.*kind = who.isAnimal = true; });
        // The line starts with the clip's name and the meaning follows in brackets; the clip that
        // plays has to be the name alone.
        animal.Add<ChatEvent>().Chat(clip + std::string(" (Hello!)"));
        const std::vector<AudioSource*> voices = animal.GetAllBelow<AudioSource>();
        ASSERT_EQ(voices.size(), 1u) << clip;
        EXPECT_EQ(voices[0]->Clip, clip);
        EXPECT_TRUE(voices[0]->IsPlaying()) << clip;
        animal.DestroyNow();
    }
}

TEST_F(ChatEventTest, AKeeperWelcomesWhoeverComesThroughTheDoor) {
    const std::string own = "Oh, morning... I found a good book.";
    ShopEnterTrigger& door = game.world.Add("Shop").Add<ShopEnterTrigger>();
    voice.ShopEnterINPoint = door;
    door.Entered(player);
    EXPECT_EQ(Visit(), own);
    voice.PlayerLeft();
    // PlayerLeft alone does not renew the greeting here. It takes leaving by the door and coming
    // in again.
    EXPECT_EQ(Visit(), "") << "the player is still in the shop";
    const auto comeBack = [&] {
        door.Left(player);
        // A frame passes between leaving and entering, so the two are not taken together.
        Frames(1);
        door.Entered(player);
    };
    comeBack();
    EXPECT_EQ(Visit(), own);
    for (const int liking : {0, -1}) {
        comeBack();
        Like(liking);
        voice.Aisatu(body);
        EXPECT_EQ(voice.isSaw, liking == 0) << "is offered a seat upstairs, too";
    }
}

TEST_F(ChatEventTest, AFullRoomDoesNotGreetAllAtOnce) {
    Bubbles& bubbles = *System().bubbles;
    for (int id = 2; id < 8; ++id) {
        Object& other = *AddPerson(id, {0, 0, 3}).object;
        other.Add<ChatEvent>([&](ChatEvent& made) { made.str_Aisatu = std::to_string(id); })
            .Aisatu(body);
    }
    // Six people greet at the same moment and three are let through. koharu gets her turn after
    // the wait in Visit.
    EXPECT_EQ(bubbles.Heard(), 3u);
    EXPECT_EQ(Visit(), "Oh, morning... I found a good book.") << "once they are done";
}

TEST_F(ChatEventTest, NewsAreHeardInACrowdAndRightAfterOtherWords) {
    // Three speakers fill the room, as many as are heard at once in the test above, yet the news
    // must still come through.
    for (int id = 2; id < 5; ++id) AddPerson(id, {0, 0, 3}).object->Add<ChatEvent>().Chat("Hey!");
    voice.Chat("It is late.");
    Talker::Of(*koharu.object).GreetWith("Moths!");
    voice.Aisatu(body);
    // The news does not cut off what she is saying; it follows when that is over.
    EXPECT_EQ(Said(), "It is late.");
    Live(2);
    EXPECT_EQ(Said(), "Moths!");
}

TEST_F(ChatEventTest, InSmallTalkAloneNobodyRepeatsWhatSomebodyElseHasJustSaid) {
    Object& other = *AddPerson(2, {0, 0, 2}).object;
    auto& echo = other.Add<ChatEvent>();
    voice.Chat("Yum!");
    // ChatIfNew gives way to the same words from somebody else nearby, while Chat below says them
    // regardless.
    echo.ChatIfNew("Yum!");
    EXPECT_FALSE(System().bubbles->IsHeard(other));
    echo.Chat("Yum!");
    EXPECT_TRUE(System().bubbles->IsHeard(other));
}

TEST_F(ChatEventTest, ABlowCostsFriendshipAndSpoilsTheGreeting) {
    Like(10);
    std::set<std::string> cries;
    for (int i = 0; i < 60; ++i) {
        // The first blow does 3.9 damage and the other 59 do none. Liking falls from 10 to 7, so
        // the fraction is dropped and blows without damage cost nothing.
        voice.OnDamage(&player, i ? 0 : 3.9f, DamageVisualization::DamageType::Front);
        cries.insert(Said());
    }
    // Sixty blows give all five cries ample chance to turn up.
    EXPECT_EQ(cries.size(), 5u);
    EXPECT_EQ(koharu.LikingOf(status.ID), 7);
    // The next greeting is one of the cries too, until Reset brings the usual one back.
    EXPECT_TRUE(cries.contains(Visit()));
    voice.PlayerLeft();
    voice.Reset();
    EXPECT_EQ(Visit(), "Oh, morning... I found a good book.");
    voice.OnDie(&player);
    voice.PlayerLeft();
    EXPECT_EQ(Visit(), "");
    EXPECT_FALSE(voice.ChatIfNew("I'm hungry.")) << "lies there";
    // Respawning ends the silence that began with OnDie.
    EventHub::Execute(*koharu.object, events::OnRespawn);
    EXPECT_TRUE(voice.ChatIfNew("I'm hungry."));
}

TEST_F(ChatEventTest, AnotherGreetingGoesByTheHourAndTheVisitor) {
    ChatChange& change = koharu.object->Add<ChatChange>([](ChatChange& made) {
        made.ForTime = made.ForCat = true;
        // Hours and lines belong together by index: the first line holds from 11, the second from
        // 17.
        made.ChangeTime = {int(At(11)), int(At(17))};
        made.strChangeTimeAisatu = {"こんにちは。", "こんばんは。"};
        made.strAisatuForCat = "何この猫？";
    });
    const struct {
        const char *name, *line;
        double hour;
    } kCases[] = {{"Hiyori", "", 9},
                  {"nekoSituji", "何この猫？", 9},
                  {"nekoSituji", "こんにちは。", 12},
                  {"Hiyori", "こんばんは。", 20}};
    for (const auto& each : kCases) {
        game.clock.Seconds = each.hour * 3600;
        player.name = each.name;
        // No change comes back as an empty optional, written here as an empty line.
        EXPECT_EQ(change.CheckChange(player).value_or(""), each.line) << each.hour;
    }
}

// At noon she says hello in place of her good morning.
TEST_F(ChatEventTest, WhatHasJustHappenedComesBeforeTheHoursHello) {
    koharu.object->Add<ChatChange>([](ChatChange& made) {
        made.ForTime = true;
        made.ChangeTime = {int(At(11))};
        made.strChangeTimeAisatu = {"こんにちは。"};
    });
    game.clock.Seconds = At(12);
    EXPECT_EQ(Visit(), "Hello there.");
    // The fright stands where the usual greeting does, yet the line of the hour must not replace
    // it, and it is said on each visit while it is set.
    voice.str_Aisatu = "！？";
    const std::string fright = Visit();
    EXPECT_EQ(fright, "!?");
    voice.PlayerLeft();
    EXPECT_EQ(Visit(), fright) << "for as long as it lasts";
    voice.PlayerLeft();
    // Said on one visit and then gone, unlike str_Aisatu.
    voice.GreetOnce("さよなら。");
    EXPECT_EQ(Visit(), "Goodbye.");
    voice.PlayerLeft();
    EXPECT_NE(Visit(), "Goodbye.");
}

TEST_F(ChatEventTest, WhoeverIsFrightenedDoesNotWonderAtACat) {
    player.name = "nekoSituji";
    voice.ForCatAtSchool = true;
    EXPECT_NE(Visit(), "Oh, morning... I found a good book.");
    voice.PlayerLeft();
    voice.str_Aisatu = "！？";
    EXPECT_EQ(Visit(), "!?");
}

TEST_F(ChatEventTest, WhatThePlayerHasNotHeardIsToldWhenTheyMeetAgain) {
    const Vec3 here = koharu.object->Position();
    for (const bool isNear : {true, false}) {
        koharu.object->SetPosition(isNear ? here : here + Vec3{0, 0, 50});
        Live(4); // her last words are over
        voice.GreetOnce("Friends!");
        voice.Chat("Friends!");
        Live(6);
        koharu.object->SetPosition(here);
        // If she was near, the player heard the Chat, and that uses up the greeting. If she was 50
        // further off, it is still owed and comes at the next visit.
        EXPECT_EQ(Visit() == "Friends!", !isNear);
        voice.PlayerLeft();
    }
}

TEST_F(ChatEventTest, WhoeverComesInWhileItIsSaidHearsItOnce) {
    const Vec3 here = koharu.object->Position();
    koharu.object->SetPosition(here + Vec3{0, 0, 15});
    voice.GreetOnce("Friends!");
    voice.Chat("Friends!");
    Live(1);
    // She comes near a second after she began, while the words can still be heard, and that counts
    // as having heard them.
    koharu.object->SetPosition(here);
    Live(1);
    EXPECT_NE(Visit(), "Friends!");
}

TEST_F(ChatEventTest, NobodyCallsForHelpOnceItIsSafe) {
    // After 0.5 seconds "Ouch!" is still being said and the cry waits; after 2 the cry is out.
    // CalmDown has to drop it in both states, or "Help!" would come between or after the friendly
    // words.
    for (const float seconds : {0.5f, 2.f}) { // the cry still waits, or has begun
        voice.Answer("Ouch!");
        voice.Chat("Help!");
        Live(seconds);
        EXPECT_EQ(Said(), seconds < 1 ? "Ouch!" : "Help!");
        voice.CalmDown();
        voice.Answer("Fine.");
        voice.AddToAnswer("Friends again!");
        Live(2);
        EXPECT_EQ(Said(), "Friends again!");
    }
}

TEST_F(ChatEventTest, SmallTalkIsOverOnceThePlayerSpeaksToThem) {
    for (const bool hasBegun : {true, false}) {
        // With "Hm?" said first, the reply has to wait behind it; otherwise it begins at once.
        if (!hasBegun) voice.Answer("Hm?");
        voice.Reply("Not yet.", 10, 8);
        EXPECT_EQ(Said(), hasBegun ? "Not yet." : "Hm?");
        voice.Answer("Hi there!");
        // Time enough for a waiting reply to come up, had the answer not removed it.
        Live(3);
        EXPECT_EQ(Said(), "Hi there!");
    }
}

TEST_F(ChatEventTest, NobodyGreetsWhomTheyHaveJustAnswered) {
    voice.Answer("Yes.");
    Live(8);
    voice.Aisatu(body);
    // Eight seconds after an answer it is still too soon to greet. The greeting is not lost: it
    // comes in Visit, 16 seconds later.
    EXPECT_EQ(voice.isSaw, false);
    EXPECT_NE(Visit(), "");
}

} // namespace

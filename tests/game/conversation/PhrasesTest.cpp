/*
 * Draws lines for invented people and for the cast of the town, and checks that they seldom repeat
 * themselves and that their words suit the hour, the timetable, the listener's age and their own
 * manner. Most tests make a person with Somebody, collect many draws in a set and compare it with
 * what may or must be said. The tables and timetables that the game reads also serve as the
 * measure here. Since earlier draws influence later ones, some tests move the clock on between
 * people.
 */
#include "conversation/Phrases.h"

#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/SmallTalk.h"
#include "conversation/Talker.h"
#include "core/clock/Timetable.h"
#include "core/clock/TownClock.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "game/WithHud.h"

#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

namespace {

struct PhrasesTest : HudTest {
    PhrasesTest() {
        game.world.Add("Phrases").Add<Phrases>();
        game.world.Add("Memories").Add<Memories>();
    }
    CharacterStatus& Somebody(const char* name, int sex, int age,
                              CharacterRecord::Personality personality) {
        // The ID is raised before use, so the people of one test count from 1 and no two of them
        // share an ID.
        CharacterStatus& who = AddPerson(++id_);
        who.object->name = name;
        who.Sex = sex;
        who.Age = age;
        who.isPersonality = personality;
        return who;
    }
    static std::set<std::string> Said(const CharacterStatus& who, const char* occasion, int times) {
        std::set<std::string> said;
        // Repeated lines fall together in the set, so its size is the number of different lines
        // and not of draws.
        for (int i = 0; i < times; ++i) said.insert(Phrases::Draw(who, occasion));
        return said;
    }

    int id_ = 0;
};

bool HasAny(const std::string& text, const std::vector<const char*>& words) {
    return std::ranges::any_of(words,
                               [&](const char* word) { return text.find(word) != text.npos; });
}

TEST_F(PhrasesTest, PeopleSayAllTheyHaveToSayBeforeTheyRepeatThemselves) {
    using enum CharacterRecord::Personality;
    const auto& koharu = Somebody("MobGirl_01 (Clone)", 1, 13, Otonasii);
    const auto& minato = Somebody("MobBoy_02", 0, 13, Akarui);
    const auto& stranger = Somebody("Somebody", 0, 40, Futu);
    for (const char* occasion : {"talk", "thanks", "friend"})
        for (const auto* who : {&koharu, &minato, &stranger})
            EXPECT_EQ(Said(*who, occasion, 7).size(), 7u) << who->object->name << occasion;
    std::set<std::string> all = Said(koharu, "thanks", 30);
    const size_t own = all.size();
    all.merge(Said(minato, "thanks", 30));
    // merge adds only lines that are not there yet, so at least six of Minato's thanks must be
    // ones that Koharu never used in her 30 draws.
    EXPECT_GE(all.size(), own + 6) << "each in their own way";
    // The opposite rule holds for a favourite subject: seven draws must give one and the same
    // answer.
    EXPECT_EQ(Said(koharu, "answer.subject", 7).size(), 1u) << "does not change her mind";
}

TEST_F(PhrasesTest, NobodyRepeatsThemselvesOnlyBecauseOthersHaveSaidTheRest) {
    const auto& guard = Somebody("Guard", 0, 30, CharacterRecord::Personality::Futu);
    const auto& captain = Somebody("Captain", 1, 24, CharacterRecord::Personality::Futu);
    for (const char* occasion : {"met", "served", "forgiven"}) {
        // Thirty draws by the guard measure how many lines the occasion has. The captain then
        // draws exactly that many times and must get them all, although the guard has just used
        // every one.
        const size_t all = Said(guard, occasion, 30).size();
        EXPECT_EQ(Said(captain, occasion, int(all)).size(), all) << occasion;
        std::string last;
        for (int i = 0; i < 20; ++i) {
            const std::string line = Phrases::Draw(captain, occasion);
            // std::exchange hands back the line before and stores the new one in the same step. As
            // it starts out empty, the first draw is also checked for having any words at all.
            EXPECT_NE(line, std::exchange(last, line)) << "twice in a row";
            game.time.Now += 5;
            if (i % 2) Phrases::Draw(guard, occasion);
        }
    }
}

TEST_F(PhrasesTest, WhoeverHasAnsweredThePlayerDoesNotCallItTheFirstTime) {
    const auto& grocer = Somebody("Grocer", 0, 50, CharacterRecord::Personality::Futu);
    const auto& pupil = Somebody("Pupil", 1, 14, CharacterRecord::Personality::Akarui);
    const struct {
        const CharacterStatus& who;
        const char* firstWords;
    } kCases[] = {{grocer, "Hello! Can't say I know you yet."},
                  {pupil, "Hello! I don't think we've talked yet!"}};
    // Some lines are bound to an hour, so the clock is set to a fixed one before the draws are
    // compared.
    game.clock.Seconds = At(12);
    for (const auto& [who, firstWords] : kCases) {
        EXPECT_TRUE(Said(who, "met", 40).contains(firstWords));
        // The draws before and after differ only in this answer to the player, so it alone must
        // take the first-meeting line out of the choice.
        Talker::Of(*who.object).Answer(*System().m_Character, "Hello!");
        EXPECT_FALSE(Said(who, "met", 40).contains(firstWords));
    }
}

TEST_F(PhrasesTest, WhatNeedNotBeSaidIsNotHeardAgainForDaysFromAnybody) {
    const auto& one = Somebody("Somebody", 0, 14, CharacterRecord::Personality::Futu);
    const auto& other = Somebody("Other", 1, 13, CharacterRecord::Personality::Akarui);
    std::set<std::string> said;
    for (int i = 0; i < 40; ++i)
        for (const auto* who : {&one, &other}) {
            const std::string line = Phrases::DrawNew(*who, "thought");
            // One set serves both people, so a line that either has said counts as used for the
            // other too. An empty line means that nothing new is left and is allowed.
            EXPECT_TRUE(line.empty() || said.insert(line).second) << line;
        }
    // Without this the loop would also pass if every draw came back empty.
    EXPECT_GT(said.size(), 15u);
    EXPECT_EQ(Phrases::DrawNew(one, "thought"), "");
    game.clock.Day += 3;
    EXPECT_NE(Phrases::DrawNew(one, "thought"), "");
}

TEST_F(PhrasesTest, NobodySpeaksForSomebodyWhoseNameGoesOn) {
    using enum CharacterRecord::Personality;
    const auto& poet = Somebody("MobMan_Sensei_Kokugo", 0, 50, Futu);
    // This name begins with the whole of the other one. If names were matched by their beginning,
    // the teller would also be asked about the poem.
    const auto& teller = Somebody("MobMan_Sensei_Kokugo2", 0, 60, Futu);
    EXPECT_EQ(Said(poet, "ask.own", 9), std::set<std::string>{"Written a poem today?"});
    EXPECT_EQ(Said(teller, "ask.own", 9), std::set<std::string>{"Tell me an old story!"});
}

TEST_F(PhrasesTest, SomeThingsAreOnlySaidAtTheirHour) {
    const auto& who = Somebody("Somebody", 0, 14, CharacterRecord::Personality::Futu);
    std::map<int, std::set<std::string>> said;
    for (const int hour : {8, 22}) {
        game.clock.Seconds = At(hour);
        said[hour] = Said(who, "talk", 300); // all there are
    }
    EXPECT_TRUE(said[8].contains("I had breakfast twice. By mistake."));
    EXPECT_FALSE(said[22].contains("I had breakfast twice. By mistake."));
    EXPECT_TRUE(said[22].contains("You're up late! So's the owl."));
}

TEST_F(PhrasesTest, WhoeverHasBeenToSchoolIsAskedHowItWas) {
    const auto& grocer = Somebody("Grocer", 0, 50, CharacterRecord::Personality::Futu);
    // Each case changes one thing against the second, in which the question is asked: the time of
    // day, the player or the weekday.
    constexpr struct {
        const char* time;
        int player;
        bool isAsked;
    } kCases[] = {{"Mon 08:00", 1, false},
                  {"Mon 16:00", 1, true},
                  {"Mon 16:00", 4, false}, // the cat butler
                  {"Sun 16:00", 1, false}};
    for (const auto& [time, player, isAsked] : kCases) {
        game.JumpTo(time);
        system.m_CharaNum = player;
        EXPECT_EQ(Said(grocer, "friend", 60).contains("How was school? Tell me everything!"),
                  isAsked)
            << time << player;
    }
}

TEST_F(PhrasesTest, EverybodyGreetsAsOneDoesAtThatHour) {
    const std::vector<const char*> morning = {"おはよ"}, day = {"こんにちは"},
                                   evening = {"こんばんは"};
    const struct {
        // Each hour carries its own greeting and the two that would be wrong then, so at 8 neither
        // 「こんにちは」 nor 「こんばんは」 may be heard.
        int hour;
        std::vector<const char*> greeting, others;
    } kCases[] = {{8, morning, {day[0], evening[0]}},
                  {13, day, {morning[0], evening[0]}},
                  {22, evening, {morning[0], day[0]}}};
    Localize::Instance()->CurrentLanguage = "Japanese";
    const Table cast = ReadTable("cast.tsv");
    for (const Table::Row& row : cast.Rows()) {
        if (row.Text("age").empty()) continue;
        CharacterStatus& who =
            Somebody(row.Text("object_name").c_str(), row.Text("sex") == "f",
                     row.Number<int>("age"), CharacterRecord::Personality::Akarui);
        who.object->Add<ChatEvent>().Manner = row.Text("manner");
        for (const auto& [hour, greeting, others] : kCases) {
            game.clock.Seconds = At(hour);
            const std::string hello = Phrases::InOwnManner(who, "你好.");
            // 「ごきげんよう。」 fits every hour and is therefore accepted in place of the greeting of the
            // hour.
            EXPECT_TRUE(HasAny(hello, greeting) || hello == "ごきげんよう。") << hello;
            for (const char* occasion : {"met", "talk"})
                for (const std::string& line : Said(who, occasion, 40))
                    EXPECT_FALSE(HasAny(line, others)) << who.object->name << hour << line;
        }
    }
}

TEST_F(PhrasesTest, OnlyPraiseThatWasHeardBeforeIsCalledOld) {
    const auto& who = Somebody("Somebody", 0, 14, CharacterRecord::Personality::Futu);
    // The order matters, since one person hears these in turn. The first smile earns thanks and
    // the second is "repeated", although hair came in between; taste is "worn" at first and
    // "repeated" the next time.
    constexpr const char* kDay[][2] = {{"smile", "thanks"},
                                       {"hair", "thanks"},
                                       {"smile", "repeated"},
                                       {"taste", "worn"},
                                       {"taste", "repeated"}};
    for (const auto& [praise, answer] : kDay)
        EXPECT_STREQ(Talker::Of(*who.object).HearPraise(praise), answer) << praise;
}

TEST_F(PhrasesTest, FriendsSpeakOfWhatTheyDidWithThePlayerAlone) {
    CharacterStatus& who = Somebody("Somebody", 0, 14, CharacterRecord::Personality::Futu);
    EXPECT_EQ(Memories::Recall(who), "");
    Memories::Keep(who, "treat", "Curry");
    bool isNamed = false;
    // Leaves out the first letter so that both "Curry" and "curry" are found. Not every
    // recollection has to name the dish, so one out of twenty is enough.
    for (int i = 0; i < 20; ++i) isNamed |= Memories::Recall(who).find("urry") != std::string::npos;
    EXPECT_TRUE(isNamed);
    constexpr int kMoreThanAnybodyKeeps = 5100;
    // The numbers serve as 5100 different kinds of memories, all newer than the treat. The treat
    // must have gone by then, and the last number must still be there.
    for (int i = 1; i <= kMoreThanAnybodyKeeps; ++i) Memories::Keep(who, std::to_string(i));
    EXPECT_FALSE(Memories::Of(who, "treat")) << "the oldest fade";
    EXPECT_TRUE(Memories::Of(who, std::to_string(kMoreThanAnybodyKeeps)));
    // Memories are kept for the pair of person and player, so under another player's ID the same
    // person has nothing to recall.
    ++status.ID; // somebody else is played
    EXPECT_EQ(Memories::Recall(who), "");
}

TEST_F(PhrasesTest, WhatHasJustHappenedIsSaidWithinTheHour) {
    CharacterStatus& who = Somebody("Somebody", 0, 14, CharacterRecord::Personality::Futu);
    constexpr const char* kOfTheHour[] = {"We showed them! Boing!",
                                          "They'll think twice before they squeak at us!"};
    Memories::Keep(who, "fight");
    // Three situations in a row: two hours after the fight, right after a second one, and two
    // hours after that. The last shows that fresh words fade again.
    for (const bool isFresh : {false, true, false}) {
        if (isFresh)
            Memories::Keep(who, "fight"); // another one
        else
            System().clock->JumpBy(At(2));
        const std::set<std::string> said = Said(who, "fight", 60);
        // Even when the fight is no longer fresh, there must be more than one thing to say about
        // it.
        EXPECT_GT(said.size(), 1u);
        for (const char* line : kOfTheHour) EXPECT_EQ(said.contains(line), isFresh) << line;
    }
}

// A teacher comes to the classroom, or the class to a room of the subject's own.
TEST_F(PhrasesTest, PupilsSpeakOfLessonsThatTheirClassHas) {
    constexpr struct {
        const char *line, *subject;
    } kCases[] = {{"Home economics. You can eat the homework.", "Kateika"},
                  {"Science. Something always bubbles.", "Rika"},
                  {"Art. Nobody can say it's wrong.", "Bijutsu"},
                  {"Music! I hum in all the others, too!", "Ongaku"},
                  {"Math. You can't argue with it. I tried.", "Sugaku"}};
    const auto days = nlohmann::json::parse(ReadData("town/timetables.json"));
    // items() only refers to the parsed document, so days has to live as long as this is used.
    const auto sets = days.at("sets").items();
    using enum CharacterRecord::Personality;
    CharacterStatus& who = Somebody("Somebody", 1, 14, Akarui);
    for (const int room : {11, 12, 21, 22, 31, 32}) {
        // Room 21 becomes "2_1": 21 / 10 is 2 and the remainder is 1.
        const std::string its = std::to_string(room / 10) + "_" + std::to_string(room % 10);
        std::set<std::string> said;
        for (int i = 0; i < 400; ++i) {
            who.object->name = its + "_" + std::to_string(i); // keeps to one answer
            // Both personalities take turns, so that the set collects the answers of either.
            who.isPersonality = i % 2 ? Akarui : Kougeki;
            who.ClassRoom = room;
            said.insert(Phrases::Draw(who, "answer.subject"));
        }
        for (const auto& [line, subject] : kCases) {
            bool isTaught = false;
            for (const auto& [name, blocks] : sets) {
                // A lesson shows in one of two lists. For room 21 and Rika, either a list
                // beginning with "AISet_2_1" has "Lesson_Rika", or the list "Sensei_Rika" has
                // "Goto_2_1". All other lists are skipped.
                const bool isClass = name.starts_with("AISet_" + its);
                if (!isClass && name != "Sensei_" + std::string(subject)) continue;
                const std::string lesson =
                    isClass ? "Lesson_" + std::string(subject) : "Goto_" + its;
                for (const auto& block : blocks) isTaught |= block.at("AItime") == lesson;
            }
            // Checked in both directions: a subject that is taught must be mentioned within the
            // 400 draws, and one that is not must never be.
            EXPECT_EQ(said.contains(line), isTaught) << subject << " in " << its;
        }
    }
}

// What a list of the timetables holds for that time: the entry that has begun last.
std::string EntryAt(const nlohmann::json& list, double time) {
    std::string entry;
    // Below any time of day, so that an entry beginning at midnight is taken as well. If nothing
    // has begun yet, the result stays empty.
    double latest = -1;
    for (const auto& each : list) {
        const std::string begins = each.at("BeginTimeE");
        // stoi stops at the colon, so "08:30" gives 8, and the text from the fourth character on
        // gives 30. This needs hours of two digits.
        const double from = At(std::stoi(begins), std::stoi(begins.substr(3)));
        // The list need not be sorted, because the latest beginning wins. Of two entries that
        // begin together, >= takes the one further down.
        if (from <= time && from >= latest) entry = each.at("AItime"), latest = from;
    }
    return entry;
}

// Who comes to a class for that lesson teaches their subject there.
std::string TaughtIn(const std::string& room, const nlohmann::json& sets, double time) {
    // A teacher's own entry does not name the room, so the walk there a quarter of an hour earlier
    // has to tell it. A teacher counts only if teaching now and if the earlier entry was "Goto_"
    // with this room.
    for (const auto& [name, list] : sets.items())
        if (name.starts_with("Sensei_") && EntryAt(list, time).starts_with("Teach_") &&
            EntryAt(list, time - At(0, 15)) == "Goto_" + room)
            return name;
    return "nobody";
}

TEST_F(PhrasesTest, NoticesSendThePlayerToTheLessonThatTheClassHas) {
    // The second column is only the beginning of an entry. "Lesson_" entries are found in the
    // class's own list, while "Sensei_" ones are names of teachers, as TaughtIn returns them.
    constexpr struct {
        const char *name, *entry;
    } kSubjectsAndEntries[] = {{"家庭科の授業", "Lesson_Kateika"},
                               {"国語の授業", "Sensei_Kokugo"},
                               {"ＰＣの授業", "Lesson_PC"},
                               {"英語の授業", "Sensei_Eigo"},
                               {"マラソンの授業", "Marathon_run"},
                               {"バレエの授業", "Ballet_dance"},
                               {"理科の授業", "Lesson_Rika"},
                               {"音楽の授業", "Lesson_Ongaku"},
                               {"お昼休み", "Lunch_"}};
    const auto days = nlohmann::json::parse(ReadData("town/timetables.json"));
    const nlohmann::json& sets = days.at("sets");
    for (const auto& [player, room] : {std::pair{0, "2_1"}, {1, "1_1"}})
        for (int weekday = 1; weekday < 7; ++weekday)
            for (const Period& period : kPeriods) {
                SCOPED_TRACE(room + (" on day " + std::to_string(weekday)) + ", " + period.hours);
                // Ten minutes into the period its entry has begun, and the quarter of an hour that
                // TaughtIn goes back reaches five minutes before the lesson, when the teacher is
                // on the way.
                const double time = period.from + At(0, 10);
                // The timetable is looked up in two steps: the class and weekday give the name of
                // a list, and that name gives the entries in sets.
                const std::string list =
                    days.at("StudentManager").at(std::string("AISet") + room).at(size_t(weekday));
                std::string entry = EntryAt(sets.at(list), time);
                // "Lesson_2_1" only says that class 2_1 stays in its own room, so the subject has
                // to be found through the teacher who comes. If there is none, "nobody" matches no
                // expected entry and the test fails.
                if (entry == std::string("Lesson_") + room) entry = TaughtIn(room, sets, time);
                const char* told = SubjectIn(period, player, weekday).name;
                const auto* known =
                    std::ranges::find_if(kSubjectsAndEntries, [&](const auto& each) {
                        // Compares the text; two plain char pointers would be compared by address.
                        return std::string_view(each.name) == told;
                    });
                // Has to stop the test here, because the next check reads through known, which
                // would point past the end.
                ASSERT_NE(known, std::end(kSubjectsAndEntries)) << told;
                EXPECT_TRUE(entry.starts_with(known->entry)) << told << ", not " << entry;
            }
}

// Their own lines show whether somebody is polite, and what they call themselves and others.
TEST_F(PhrasesTest, EverybodySaysWhatManySayInTheirOwnManner) {
    using Words = std::vector<const char*>;
    const Words polite = {"です", "ます", "ました", "ません"}, casual = {"だよ", "だね", "んだ"};
    const Words namings[] = {{"ぼく", "おれ", "わし", "わたくし", "拙者"},
                             {"きみ", "おまえ", "あなた", "あんた", "そなた"}};
    Localize::Instance()->CurrentLanguage = "Japanese";
    const Table lines = ReadTable("lines.tsv"), cast = ReadTable("cast.tsv");
    for (const Table::Row& row : cast.Rows()) {
        // Without a bracket in the name, find returns npos and substr keeps the whole of it.
        const std::string name =
            row.Text("object_name").substr(0, row.Text("object_name").find('('));
        std::string own;
        int count = 0, politeOnes = 0;
        for (const Table::Row& line : lines.Rows())
            if (line.Text("who") == name && !line.Text("occasion").starts_with("ask.")) {
                own += line.Text("Japanese");
                ++count;
                politeOnes += HasAny(line.Text("Japanese"), polite);
            }
        // Somebody without lines of their own gives no measure for their manner and is left out.
        if (count == 0) continue;
        Words foreign;
        // Polite means more than half of the lines: 3 of 5 are enough, 2 of 4 are not. Only then
        // do casual endings count as foreign.
        if (politeOnes * 2 > count) foreign = casual;
        // A group is judged only if their own lines use a word from it. Whoever says 「ぼく」 and no
        // other must not say 「おれ」 or 「わし」, while somebody who uses none of the group is not held
        // to any.
        for (const Words& naming : namings)
            if (HasAny(own, naming))
                std::ranges::copy_if(naming, std::back_inserter(foreign),
                                     [&](const char* word) { return !HasAny(own, {word}); });

        CharacterStatus& who = Somebody(name.c_str(), row.Text("sex") == "f",
                                        row.Number<int>("age"), CharacterRecord::Personality::Futu);
        who.object->Add<ChatEvent>().Manner = row.Text("manner");
        game.clock.Day += 3; // what others have said is forgotten
        game.time.Now += 1000;
        for (const char* occasion : {"talk", "friend", "meal", "invite"})
            for (const std::string& line : Said(who, occasion, 99))
                EXPECT_FALSE(HasAny(line, foreign)) << name << ": " << line;
    }
}

// Not only halfway, as in 「えっ？なぜですか？まずは、おしゃべりしようよ！」
TEST_F(PhrasesTest, WhoeverIsPoliteRefusesAndForgivesPolitely) {
    Localize::Instance()->CurrentLanguage = "Japanese";
    CharacterStatus& who = Somebody("Polite", 1, 14, CharacterRecord::Personality::Futu);
    who.object->Add<ChatEvent>().Manner = "polite";
    for (const char* key :
         {"哈? 为什么?", "你在开玩笑吧?", "不要再开玩笑了!", "嘿! 别再捣乱了.", "不, 谢谢你！.",
          "我们还不熟...", "二度とするなよ！", "二度としないで！", "はいはい、そうですね。",
          "着替えたくない。", "いらない。", "おなかいっぱい！", "ハラいっぱいだ！",
          "こんな物で ごまかされないぞ！"}) {
        const std::string line = Phrases::InOwnManner(who, key);
        EXPECT_TRUE(HasAny(line, {"です", "ます", "ません", "ください", "でしょう", "ましょう"}))
            << line;
        // A second check is needed because a line of several sentences passes the first one as
        // soon as a single sentence is polite.
        EXPECT_FALSE(HasAny(line, {"ようよ", "いいよ", "ないぞ", "ないし"})) << line;
    }
}

TEST_F(PhrasesTest, GrownUpsAreSpokenToPolitely) {
    Localize::Instance()->CurrentLanguage = "Japanese";
    const Table cast = ReadTable("cast.tsv");
    for (const Table::Row& row : cast.Rows()) {
        // The test for an empty age comes first, so that no number is read from an empty field.
        if (row.Text("age").empty() || row.Number<int>("age") < 20) continue;
        CharacterStatus& who = Somebody(row.Text("object_name").c_str(), row.Text("sex") == "f",
                                        row.Number<int>("age"), CharacterRecord::Personality::Futu);
        // SaidTo gives the player's words as they are put to this listener, so the listener's age
        // and not the speaker's manner is what counts here.
        std::vector<std::string> lines = {Phrases::SaidTo(who, "你好!")};
        for (int i = 0; i < 20; ++i)
            for (const Remark& remark : DrawTalkLines(who))
                lines.push_back(Phrases::SaidTo(who, remark.words));
        for (const std::string& line : lines)
            EXPECT_TRUE(HasAny(line, {"です", "ます", "ました", "ません", "でした", "でしょう",
                                      "ください", "こんにちは"}))
                << row.Text("object_name") << line;
    }
}

// They leave out what others say of many.
TEST_F(PhrasesTest, WhoeverIsPoliteIsNeverAtALossForWords) {
    using enum CharacterRecord::Personality;
    const Table lines = ReadTable("lines.tsv");
    for (const int age : {14, 40}) {
        const auto& plain = Somebody("Plain", 0, age, Akarui);
        const auto& polite = Somebody("Polite", 1, age, Akarui);
        polite.object->Add<ChatEvent>().Manner = "polite";
        for (const Table::Row& line : lines.Rows()) {
            const std::string& occasion = line.Text("occasion");
            // The plain speaker is the measure: where even they find nothing to say at this age,
            // nothing is asked of the polite one.
            if (Phrases::Draw(plain, occasion, "Curry").empty()) continue;
            EXPECT_NE(Phrases::Draw(polite, occasion, "Curry"), "") << occasion << " at " << age;
        }
    }
}

// Whoever comes along says something twice a minute.
TEST_F(PhrasesTest, AWalkOfTenMinutesHasNewWordsAllTheWay) {
    for (const char* manner : {"", "polite"})
        for (const int age : {7, 14, 30}) {
            const auto& who = Somebody("Somebody", 1, age, CharacterRecord::Personality::Futu);
            who.object->Add<ChatEvent>().Manner = manner;
            // DrawNew returns an empty string once nothing new is left, which ends the count. Ten
            // minutes at two lines a minute make the 20 that are needed.
            int said = 0;
            while (!Phrases::DrawNew(who, "chat").empty()) ++said;
            EXPECT_GE(said, 20) << manner << " at " << age;
            game.clock.Day += 3; // others may say it again
        }
}

// A slip in a name, and nobody ever says the line.
TEST(Lines, EachBelongsToSomebodyWhoLivesHereOrToAPlace) {
    const Table lines = ReadTable("lines.tsv"), cast = ReadTable("cast.tsv");
    // Kept as plain text and searched for a piece of JSON, so the check below depends on the exact
    // spacing and order of "id" and "box" in that file.
    const std::string plan = ReadData("town/town.json");
    const auto livesHere = [&](const std::string& name) {
        return std::ranges::any_of(cast.Rows(), [&](const Table::Row& row) {
            // The beginning is enough, so a line may name "MobGirl_01" where the cast has
            // "MobGirl_01 (Clone)".
            return row.Text("object_name").starts_with(name);
        });
    };
    for (const Table::Row& line : lines.Rows()) {
        std::istringstream words(line.Text("who"));
        for (std::string word; words >> word;) {
            // A minus in front is not part of the name, and the name behind it must exist just the
            // same.
            if (word.starts_with('-')) word.erase(0, 1);
            EXPECT_TRUE(Phrases::IsForMany(word) || livesHere(word)) << word;
            const bool isPlace = word.starts_with("in:");
            // Drops the three characters of "in:", so that a word like "in:harbour" is looked up
            // as the id "harbour".
            const std::string volume = "{\"id\": \"" + word.substr(isPlace ? 3 : 0) + "\", \"box\"";
            EXPECT_TRUE(!isPlace || plan.find(volume) != plan.npos) << word;
        }
    }
}

} // namespace

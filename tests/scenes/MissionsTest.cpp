// Tasks that the player takes on, from the first button to the reward.
#include "Brawler.h"
#include "TownLife.h"
#include "actions/CharacterRespawner.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/clock/TownClock.h"
#include "core/map/MapCameraEvent.h"
#include "core/menus/Menus.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/robbers/GoutouManager.h"
#include "events/tag/KinkaiManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemTypes.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

class MissionsTest : public TownLifeTest {
protected:
    static void Beat(const Ref<Object>& foe) {
        // Skips whoever is gone or switched off. The player is named as the attacker, so that the
        // defeat can count as theirs.
        if (foe && foe->IsActive())
            foe->Get<Health>()->Damage({.amount = 1000, .attacker = System().m_Character.Get()});
    }
    // The dress is changed first and gets 30 frames, then the button asks which level to take; the
    // first answer begins it.
    void CallOut() { // as a police officer
        System().m_Character->Get<CharacterAI>()->ChangeCloth(Cloth::Keikan, false);
        Frames(30);
        Press("Mission");
        Click("answer1");
    }
};

TEST_F(MissionsTest, SevenRobbersAreBeatenOneAfterTheOther) {
    CallOut();
    const GoutouManager& robbers = *GoutouManager::Instance();
    Press("Setting");
    EXPECT_TRUE(game.layers.Find("menu.orders")) << "nobody can read again what to do";
    System().menus->SettingBack();
    size_t seen = 0;
    // Each round is a second of 30 frames. The trophy ends the loop, and 150 rounds are the limit
    // if a robber fails to come.
    for (int second = 0; second < 150 && !HasWon(Trophy::ID::GoutouLV1); ++second) {
        Frames(30);
        // No newcomer in this second. Members are only added while the mission runs, so the size
        // tells how many have come.
        if (robbers.cast.members.size() == seen) continue;
        ++seen;
        // Everybody before the newcomer has been beaten: when the third comes, the count has to be
        // 2.
        EXPECT_EQ(robbers.Count, int(seen) - 1);
        Beat(robbers.cast.members.back());
    }
    EXPECT_EQ(seen, 7u);
    EXPECT_TRUE(HasWon(Trophy::ID::GoutouLV1));
    Frames(120);
    EXPECT_FALSE(robbers.IsRunning());
    EXPECT_TRUE(robbers.cast.members.empty());
    EXPECT_FALSE(CanClick("collection"));
    Press("Mission");
    EXPECT_TRUE(CanClick("answer2")) << "a level opens the next one";
}

TEST_F(MissionsTest, EachRobberWhomThePlayerCatchesUpWithShoutsOfTheLoot) {
    GoutouManager::Instance()->EventStart(3);
    // A reference to the live list, so the wait below sees it grow.
    const std::vector<Ref<Object>>& robbers = GoutouManager::Instance()->cast.members;
    for (int i = 0; i < 60 && robbers.size() < 3; ++i) Frames(30);
    ASSERT_GE(robbers.size(), 3u);
    for (const size_t i : {0, 1, 2}) {
        const ChatEvent& voice = *robbers[i]->Get<ChatEvent>();
        // Read before the player gets near, as this is the line that the bubble has to show.
        const std::string loot = Localize::FindChat(voice.str_AisatuBU);
        // Three units behind the robber and facing the same way, as somebody who is catching up.
        Put(robbers[i]->ToWorld({0, 0, -3}), robbers[i]->Angles().y);
        EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return bubble.IsHeard() && bubble.m_Character == robbers[i] && bubble.ChatText == loot;
        })) << i;
    }
}

// The parameter is the level, from 1 to 3. It also picks the trophy, at level - 1, and what the
// officer is given.
class RobbersSlow : public MissionsTest, public testing::WithParamInterface<int> {};

TEST_P(RobbersSlow, AreStoppedBeforeTheTunnel) {
    constexpr Trophy::ID kTrophies[] = {Trophy::ID::GoutouLV1, Trophy::ID::GoutouLV2,
                                        Trophy::ID::GoutouLV3};
    GoutouManager& robbers = *GoutouManager::Instance();
    if (GetParam() > 1) { // more than bare hands can do
        auto& bag = *System().m_Character->Get<Inventory>();
        bag.PickupItem(content.itemTypes->Find("Katana")->m_ID, 1, true, true);
    }
    if (GetParam() > 2) System().m_CharacterStatus->AddArmStrength(60, false); // has trained
    constexpr Vec3 kBeforeTunnel{7.5f, 0, 380};
    const Brawler officer{game, 30, kBeforeTunnel};
    const auto isOver = [&] { return !robbers.IsRunning(); };
    const Trophy::ID prize = kTrophies[GetParam() - 1];
    Object& player = *System().m_Character;
    // Ends as soon as the trophy is won, so only a level lost three times in a row fails.
    for (int attempt = 0; attempt < 3 && !HasWon(prize); ++attempt) { // some have bad luck at first
        // An attempt may have ended with the player down, and the next one needs them on their
        // feet.
        if (!player.Get<Health>()->IsAlive()) player.Get<CharacterRespawner>()->Spawn();
        Put(kBeforeTunnel, 180);
        robbers.EventStart(GetParam());
        // The return type is spelled out to give the cast by reference. The officer thus sees
        // robbers who come later, and not a copy of the first ones.
        officer.Beat([&]() -> const Troupe& { return robbers.cast; }, isOver, 500);
    }
    EXPECT_TRUE(HasWon(prize));
}

INSTANTIATE_TEST_SUITE_P(Levels, RobbersSlow, testing::Values(1, 2, 3));

TEST_F(MissionsTest, ARobberWhomNobodyStopsGetsAway) {
    CallOut();
    const GoutouManager& robbers = *GoutouManager::Instance();
    int seconds = 0;
    while (robbers.IsRunning() && seconds < 400) Frames(30), ++seconds;
    EXPECT_LT(seconds, 400);
    // Together with the limit above: left alone, the robbery ends by itself after more than 60 and
    // less than 400 seconds.
    EXPECT_GT(seconds, 60) << "there is time to catch them";
    EXPECT_FALSE(HasWon(Trophy::ID::GoutouLV1));
    EXPECT_TRUE(robbers.cast.members.empty());
}

TEST_F(MissionsTest, WhoeverSeesStarsReadsOnceUpHowItEnded) {
    GoutouManager& robbers = *GoutouManager::Instance();
    robbers.EventStart(3);
    System().m_Character->Get<Health>()->InstantDeath();
    // The mission fails while the player lies there and cannot read. The message has to outlast
    // these 20 seconds and still be there half a second after waking.
    robbers.MissionFailed();
    Frames(30 * 20);
    Click("down.wake");
    Frames(30);
    EXPECT_NE(System().messages->Notice().find("Mission failed!"), std::string::npos);
    Frames(30 * 3);
    // Only once the message has had its time is the mission over.
    EXPECT_FALSE(robbers.IsRunning());
}

TEST_F(MissionsTest, ARobberStandsUpToWhoeverTouchesItAndRunsOn) {
    GoutouManager& robbers = *GoutouManager::Instance();
    robbers.EventStart(1);
    Frames(30 * 5);
    ASSERT_FALSE(robbers.cast.members.empty());
    auto& robber = *robbers.cast.members[0]->Get<CharacterAI>();
    EXPECT_FALSE(robber.isAttacker());
    // Noted beforehand, because the robber has to hit back, and the player's loss of health is the
    // proof.
    const float whole = Player().Get<Health>()->m_CurrentHealth;
    // Put 0.6 units in front of the robber, turned by 180 degrees to face it: close enough to
    // touch.
    Put(robber.object->ToWorld({0, 0, 0.6f}), robber.object->Angles().y + 180);
    EXPECT_EQ(robber.GetAttacker(), &Player());
    Frames(30 * 20);
    EXPECT_LT(Player().Get<Health>()->m_CurrentHealth, whole);
    // Having hit back, the robber must drop the quarrel and get away, instead of staying to fight.
    EXPECT_FALSE(robber.isAttacker());
    EXPECT_GT(Distance(robber.object->Position(), Player().Position()), 5);
}

TEST_F(MissionsTest, ClerksHideUntilTheRobbersHaveGone) {
    game.JumpTo("Mon 11:00");
    Frames(30 * 15);
    using Sign = std::function<bool(const CharacterAI&)>;
    // Counts clerks for whom the given question holds. The list may have empty places, which are
    // passed over.
    const auto clerks = [](const Sign& has) {
        return std::ranges::count_if(
            StudentManager::Instance()->Clerks,
            [&](const Ref<Object>& who) { return who && has(*who->Get<CharacterAI>()); });
    };
    const Sign isFrightened =
                   [](const CharacterAI&mind) {
                       return mind.m_GenericAnime->GetBaseState() == "Ducking";
                   },
               works = [](const CharacterAI&mind) { return mind.m_GenericAnime->m_Active; };
    // Kept as the measure for the end: when the robbers have gone, just as many have to be at work
    // again.
    const auto atWork = clerks(works);
    EXPECT_GT(atWork, 5);
    GoutouManager::Instance()->EventStart(1);
    Frames(30 * 5);
    EXPECT_EQ(clerks(isFrightened), 1);
    const Ref<Object> clerk =
        *std::ranges::find_if(StudentManager::Instance()->Clerks, [&](const Ref<Object>& who) {
            return who && isFrightened(*who->Get<CharacterAI>());
        });
    Frames(30 * 8);
    // In front of the clerk and facing them, where a customer would stand. The clerk has to cry
    // for help instead of greeting.
    Put(clerk->ToWorld({0, 0, 1.1f}), clerk->Angles().y + 180);
    EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
        return bubble.IsHeard() && bubble.m_Character == clerk &&
               bubble.ChatText == Localize::FindChat("救我!!");
    })) << "has no mind for customers";
    EXPECT_EQ(clerks(isFrightened), 1);
    GoutouManager::Instance()->End();
    Frames(30 * 5);
    EXPECT_EQ(clerks(isFrightened), 0);
    EXPECT_EQ(clerks(works), atWork);
}

TEST_F(MissionsTest, ClerksWhoAreOutWithThePlayerHearNothingOfARobbery) {
    constexpr Vec3 kPark{82, 0, 34};
    Put(kPark, 0);
    for (const Ref<Object>& clerk : StudentManager::Instance()->Clerks) {
        if (!clerk) continue;
        clerk->Get<CharacterController>()->SetPosition(kPark + Vec3{2, 0, 2});
        // Makes each clerk go with the player before the robbery starts, with all of them gathered
        // in the park.
        DefendStart(*clerk->Get<CharacterAI>(), Player(), true);
    }
    GoutouManager::Instance()->EventStart(1);
    Frames(30 * 5);
    ASSERT_FALSE(GoutouManager::Instance()->cast.members.empty());
    for (const Ref<Object>& clerk : StudentManager::Instance()->Clerks)
        EXPECT_FALSE(clerk && clerk->Get<CharacterAI>()->isDucking) << clerk->name;
}

TEST_F(MissionsTest, NobodyWaitsForWhoeverSleepsMeanwhile) {
    const std::function<void()> missions[] = {[] { GoutouManager::Instance()->EventStart(1); },
                                              [] { UFOMissionManager::Instance()->EventStart(2); }};
    for (const auto& begin : missions) {
        // The distance from the start of the array is the index, so a failure names mission 0 or
        // 1.
        SCOPED_TRACE(&begin - missions);
        begin();
        Frames(30 * 6);
        // Kept, because Current() need not give this mission any more once it has failed.
        const Mission* mission = Mission::Current();
        ASSERT_TRUE(mission);
        EXPECT_FALSE(mission->cast.members.empty());
        System().menus->ShowGameSetting();
        Frames(2);
        for (int skips = 0; skips < 24; ++skips) { // until the next day
            System().menus->NextTime();
            Frames(2);
        }
        // The player is still in the menu when the mission fails, so the news has to be found
        // there, before the way back.
        const auto* told = game.layers.Find<ui::Text>("menu.orders");
        ASSERT_TRUE(told);
        EXPECT_NE(told->text.find("Mission failed!"), std::string::npos) << told->text;
        System().menus->SettingBack();
        Frames(30);
        EXPECT_FALSE(mission->IsRunning());
        EXPECT_TRUE(mission->cast.members.empty());
    }
}

TEST_F(MissionsTest, WhoeverAsksForRobbersGetsThemUntilAnotherMissionBegins) {
    // Enemies are switched off in the settings, yet robbers who were asked for have to come all
    // the same.
    SettingManager::Instance()->EnemyOFF = true;
    CallOut();
    Frames(30 * 6);
    ASSERT_FALSE(GoutouManager::Instance()->cast.members.empty());
    EXPECT_TRUE(GoutouManager::Instance()->cast.members[0]->IsActive());
    KinkaiManager::Instance()->Agreed = 1;
    // Starts the game of tag in the middle of a robbery, which has to go on. The next mission does
    // end it.
    KinkaiManager::Instance()->StartMakeObj();
    EXPECT_TRUE(GoutouManager::Instance()->IsRunning()) << "crossing the park gives up nothing";
    UFOMissionManager::Instance()->EventStart(2);
    EXPECT_FALSE(GoutouManager::Instance()->IsRunning());
    Frames(30 * 20);
    // Checked only after 20 seconds, in which a robber still due would have appeared.
    EXPECT_TRUE(GoutouManager::Instance()->cast.members.empty()) << "no more of them come";
    EXPECT_TRUE(UFOMissionManager::Instance()->IsRunning());
}

TEST_F(MissionsTest, TheGreenBearHidesGoldBars) {
    const KinkaiManager& tag = *KinkaiManager::Instance();
    SettingManager::Instance()->EnemyOFF = true; // that frees nobody of the guards
    const auto talk = [&] { TalkTo("TeddyBearSS_Oni(TPC(Green"); };
    talk();
    Click("answer1");
    Frames(60);
    ASSERT_TRUE(tag.IsRunning()) << "nobody has to look for where it begins";
    EXPECT_EQ(tag.Total, 10);
    Talker& host = Talker::Of(*game.world.Find("TeddyBearSS_Oni(TPC(Green"));
    // An empty greeting means that the bear does not ask again while the game runs.
    EXPECT_EQ(host.Greeting("Want to play?"), "") << "they play already";
    EXPECT_TRUE(MapCameraEvent::Instance()->IsOpen());
    // Two active members for each bar: 20 for 10 bars.
    EXPECT_EQ(std::ranges::count_if(tag.cast.members, &Object::IsActive), 2 * tag.Total);
    for (int i = 0; i < tag.Total; ++i) {
        const Object& bar = PointNamed("KinkaiManager.SpawnPoints[" + std::to_string(i) + "]");
        // The player is healed before every bar, so that the guards cannot end the round early.
        System().m_Character->Get<Health>()->Heal(1000);
        // Starts 1.5 units south of the bar and facing it, so a second of walking leads over it.
        Put(bar.Position() + Vec3{0, 0, -1.5f}, 0);
        Walk(1);
    }
    EXPECT_EQ(tag.Count, 10);
    // Ten bars in hand do not win yet: the trophy comes with going back to the bear.
    talk();
    EXPECT_TRUE(HasWon(Trophy::ID::OnigokoLV1));
    Frames(60);
    EXPECT_FALSE(tag.IsRunning());
    EXPECT_FALSE(MapCameraEvent::Instance()->IsOpen());
}

TEST_F(MissionsTest, GoldBarsWaitForWhoeverLeavesTheParkOrLetsHoursPass) {
    const KinkaiManager& tag = *KinkaiManager::Instance();
    const Vec3 beach = PointNamed("warp.beach").Position(), gate{-8, 0, -50};
    // All that a running game shows at once: the count, the map of the event, the orders and its
    // music. Leaving the park has to take it away, and coming back has to restore it.
    const auto isShown = [&] {
        return CanClick("collection") && MapCameraEvent::Instance()->IsOpen() &&
               !System().messages->Orders().empty() &&
               System().music->Sound_BGM_MainID == BGM_MainID::BattleUFO;
    };
    TalkTo("TeddyBearSS_Oni(TPC(Green");
    Click("answer1");
    Frames(60);
    Put(PointNamed("KinkaiManager.SpawnPoints[0]").Position() + Vec3{0, 0, -1.5f}, 0);
    Walk(1);
    EXPECT_TRUE(isShown());
    const int taken = tag.Count;
    EXPECT_GT(taken, 0);
    // What may happen while the player is away: nothing, a jump to the next day, another mission,
    // or a knockout. The bars already taken must survive each.
    const std::function<void()> errands[] = {
        [] {},
        [&] { game.JumpTo("Tue 09:00"); },
        [] { GoutouManager::Instance()->EventStart(1); },
        [this] {
            System().m_Character->Get<Health>()->InstantDeath();
            Frames(30 * 5);
            Click("down.wake");
        },
    };
    for (const auto& errand : errands) {
        SCOPED_TRACE(&errand - errands);
        Put(beach, 0);
        EXPECT_FALSE(Mission::Current() || CanClick("collection") ||
                     MapCameraEvent::Instance()->IsOpen());
        EXPECT_NE(System().music->Sound_BGM_MainID, BGM_MainID::BattleUFO);
        errand();
        Frames(60);
        if (Mission* other = Mission::Current()) {
            Put(gate, 0);
            // Coming back to the park does not push aside a mission that is under way. It is ended
            // by hand, and the player put at the gate again for the tag to resume.
            EXPECT_EQ(Mission::Current(), other) << "one thing after the other";
            other->End();
        }
        Put(gate, 0);
        Frames(30);
        EXPECT_TRUE(isShown());
        EXPECT_EQ(tag.Count, taken);
    }
    // Skipping time inside the park must not cost any bars either.
    System().menus->NextTime(); // among the bars
    Frames(60);
    EXPECT_TRUE(isShown());
    EXPECT_EQ(tag.Count, taken);
}

TEST_F(MissionsTest, TheGreenBearStaysWhenThePlayerFallsBesideIt) {
    const Vec3 post = PointNamed("Onigoko.host").Position();
    TalkTo("TeddyBearSS_Oni(TPC(Green");
    Click("answer1");
    Frames(60);
    // The spots for guards begin 1.5 units east of the bear and go on in steps of 1 while below 5.
    // So four guards are moved, to 1.5, 2.5, 3.5 and 4.5; members without a controller are left
    // where they are.
    Vec3 beside = post + Vec3{1.5f, 0, 1};
    for (const Ref<Object>& each : KinkaiManager::Instance()->cast.members)
        if (auto* guard = each->Get<CharacterController>(); guard && beside.x < post.x + 5)
            guard->SetPosition(std::exchange(beside, beside + Vec3{1, 0, 0}));
    // The player falls with guards all around the bear, and 20 seconds follow in which any of them
    // could drive it from its post.
    System().m_Character->Get<Health>()->InstantDeath();
    Frames(30 * 20);
    int hosts = 0;
    for (const CharacterStatus* each : game.world.FindAll<CharacterStatus>())
        if (each->object->name.find("(Green") != std::string::npos) {
            ++hosts;
            EXPECT_LT(Distance(each->object->Position(), post), 2) << "who takes the gold bars?";
        }
    // Exactly one, so the bear has neither vanished nor been made a second time.
    EXPECT_EQ(hosts, 1);
}

} // namespace

// Making friends in the town, with nothing but what the player's buttons do.
#include "SaidBy.h"
#include "Town.h"
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "actions/DanceGeneric.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/TalkManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/start/LoadGameManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Panels.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/horses/RideableObject.h"
#include "world/areas/EnterTriggerResources.h"

#include <set>

namespace {

// Fixture for making friends in the running town. Meet brings the two within talking range, Begin
// opens the menu and clicks one tile, and Do also answers and checks that the game runs on. The
// friend is whichever pupil happened to be active, so tests read and set the liking through `mate`
// and don't count on a certain character.
class TalkInTownTest : public TownTest {
protected:
    TalkInTownTest() {
        // The expected sentences are English, so the language is set before anybody speaks. Pupils
        // may not be active yet, hence the polling in steps of 30 frames; the helpers below use
        // `mate` without checking it.
        Localize::Instance()->CurrentLanguage = "English";
        while (!(mate = SomebodyOnTheWay())) Frames(30);
    }

    // Takes the first active pupil of the first class. An empty result means nobody is about yet
    // and keeps the constructor waiting.
    static Ref<CharacterStatus> SomebodyOnTheWay() {
        for (const auto& [who, hiddenFrom, isAtSchool] :
             StudentManager::Instance()->Classes[0].pupils)
            if (who && who->IsActive()) return who->Get<CharacterStatus>();
        return {};
    }
    // On the beach, where nobody else is about; animals stay on their ground. Who has somewhere to
    // go is caught up with.
    void Meet() {
        constexpr Vec3 kBeach{60, -1, -245};
        // A player already within 1 of the spot is left there, so several talks in a row don't
        // reset place and facing.
        if (!mate->isAnimal && Distance(player->object->Position(), kBeach) > 1) Put(kBeach, 0);
        auto& controller = *mate->object->Get<CharacterController>();
        // A tall animal needs more room: with a Height above 1 it is set 1.7 in front of the
        // player instead of 1.1.
        const float apart = mate->isAnimal && controller.Height > 1 ? 1.7f : 1.1f;
        // The first round runs even if talking is possible already, so the distance is the same
        // for each talk. Later rounds set the friend in front again after two frames of walking
        // off, for 60 frames at most.
        for (int i = 0; i < 30 && (i == 0 || !CanTalk()); ++i) {
            controller.SetPosition(player->object->ToWorld({0, 0, apart}));
            Frames(2);
        }
    }
    // The button alone would not do, since it may be offered for somebody else standing near.
    bool CanTalk() const {
        return System().controls->IsAvailable("Talk") && player->GiveChara == mate->object;
    }
    // A failed ASSERT returns from this helper alone; the calling test runs on with its next step.
    void Begin(const char* tile) {
        Meet();
        ASSERT_TRUE(CanTalk()) << tile;
        System().bubbles->chatUI = {};
        Press("Talk");
        Click(tile);
    }
    // An empty answer means that the tile alone completes the talk. Tiles that leave a window
    // open, such as talk.Status, go through Begin, because the check at the end expects no window
    // and time at normal speed.
    void Do(const char* tile, const std::string& answer = "") {
        Begin(tile);
        if (!answer.empty()) Click(answer);
        Frames(10);
        EXPECT_TRUE(game.time.Scale == 1 && !game.layers.IsWindowOpen()) << tile;
    }
    std::string Said() const { return SaidBy(*mate->object); } // by the friend
    // Likings have a direction: this is what the friend feels for the player, not the reverse.
    int Liking() const { return mate->LikingOf(player->ID); }

    Ref<CharacterStatus> player = System().m_CharacterStatus, mate;
};

// The notice is shown once, so its return after "close" proves that the menu merely hid it and did
// not drop it.
TEST_F(TalkInTownTest, WhatTheTalkMenuWouldCoverIsToldAfterwards) {
    mate->Likability[size_t(player->ID)] = 100; // for the most tiles
    Meet();
    const auto isTold = [&] { return game.layers.Find<ui::Text>("notice")->active; };
    System().messages->ShowEventNotice(
        "School at 8:40: Japanese Class\nRoom 1-1, 1st floor, right\nWhere it is: {Radar}");
    Frames(10);
    ASSERT_TRUE(isTold());
    Press("Talk");
    Frames(10);
    EXPECT_FALSE(isTold());
    Click("close");
    Frames(10);
    EXPECT_TRUE(isTold());
}

TEST_F(TalkInTownTest, TheMarkOfTheOwnSeatLeavesTheActionInSight) {
    game.JumpTo("Mon 09:42");
    const Object& seat = *player->MySeat->object;
    Put(seat.ToWorld({-0.9f, 0, 0}), seat.Angles().y - 90);
    Frames(60);
    const auto* mark = game.layers.Find<ui::Text>("seat");
    const auto* prompt = game.layers.Find<ui::Text>("prompt");
    // Both texts have to be visible first, or the overlap check would pass without showing
    // anything.
    ASSERT_TRUE(mark->active && prompt->active);
    EXPECT_FALSE(mark->Covers().Overlaps(prompt->Covers()));
}

TEST_F(TalkInTownTest, WhoeverStrollsOrWorksOutsideTheStreetRemembersAFriendship) {
    constexpr const char* kPeople[] = {"MobMan_Crowd_00",   "MobGirl_Crowd_11", "MobGirl_Farm",
                                       "MobMan_Shiro_Tono", "MobMan_Syoubou",   "MobMan_Priest",
                                       "MobGirl_Child_Sand"};
    for (const char* name : kPeople)
        game.world.Find(name, Among::All)->Get<CharacterStatus>()->AddLike(player->ID, 50);
    SaveGameManager::Instance()->Save(0, true);
    Frames(30);
    // The flag is raised before the scene loads, so that loading can take up the save just
    // written.
    LoadGameManager::Instance()->LoadFlag = true;
    game.scenes.Load("velmaren");
    Frames(2);
    for (const char* name : kPeople) {
        // Loading the scene replaces its objects. People and player are therefore looked up anew
        // instead of through references from before.
        const auto& friendly = *game.world.Find(name, Among::All)->Get<CharacterStatus>();
        // At least 50, not exactly, because AddLike added 50 to whatever liking was there.
        EXPECT_GE(friendly.LikingOf(System().m_CharacterStatus->ID), 50) << name;
    }
}

TEST_F(TalkInTownTest, TheCatGodRaisesTheFallenForAnOffering) {
    Object& god = *game.world.Find("Nekogami_Kitten_", Among::All);
    // One step in front of the god and turned half round, so that the two face each other. Begin
    // is of no use here, as it would fetch `mate`.
    Put(god.ToWorld({0, 0, 1}), god.Angles().y + 180);
    Frames(SystemManager::kFrameSlots);
    ASSERT_TRUE(System().controls->IsAvailable("Talk"));
    Object& boy = *System().ChangeCharacter[0];
    // With his respawner off, nothing but the offering can bring the boy back.
    boy.Get<CharacterRespawner>()->SetEnabled(false);
    boy.Get<Health>()->Damage({.amount = 5000});
    player->Money = 6000;
    Press("Talk");
    Click("復活");
    Click("answer1");
    Frames(30);
    EXPECT_TRUE(boy.Get<Health>()->IsAlive());
    // The offering costs 5000: 6000 - 5000 = 1000.
    EXPECT_EQ(player->Money, 1000);
}

TEST_F(TalkInTownTest, WhoeverIsHuggedOverTheirDeskStandsOnTheFloor) {
    constexpr float kStep = 0.15f; // metres
    game.JumpTo("Tue 09:00");
    Frames(60);
    for (const char* tile : {"talk.Hug", "talk.HighFive"}) {
        SCOPED_TRACE(tile);
        mate->Likability[size_t(player->ID)] = 80;
        // The player goes to the friend here, because Meet would take the friend away from the
        // desk. The liking of 80 lies above the 70 at which TalkTest sees a high five accepted.
        Put(mate->object->ToWorld({0, 0, 1.2f}), mate->object->Angles().y + 180);
        // Taken before the gesture, as the height both must keep to within kStep; standing on the
        // desk would exceed it.
        const float floor = player->object->Position().y;
        ASSERT_TRUE(CanTalk());
        Press("Talk");
        Click(tile);
        Frames(30);
        EXPECT_NEAR(player->object->Position().y, floor, kStep);
        EXPECT_NEAR(mate->object->Position().y, floor, kStep);
        // The gesture has to end before the next tile is tried.
        Frames(30 * 8);
    }
}

// TalkTest's table has an apology raise a negative liking by 2, so ten of them would lead from -60
// to about -40, still below zero. What changes meanwhile is the wording: at least five different
// answers.
TEST_F(TalkInTownTest, TenSorriesAreHeardOneByOne) {
    mate->Likability[size_t(player->ID)] = -60;
    std::set<std::string> answers;
    for (int i = 0; i < 10; ++i) {
        Do("talk.Apologize");
        Frames(30 * 5);
        answers.insert(Said());
    }
    EXPECT_LT(Liking(), 0);
    EXPECT_GE(answers.size(), 5);
}

TEST_F(TalkInTownTest, AStrangerBecomesAFriendAndAllTilesDoWhatTheySay) {
    const double met = game.clock.Seconds;
    std::set<std::string> thanks;
    // Stops as soon as the friendship is reached; 20 talks are the limit.
    for (int i = 0; i < 20 && Liking() < SystemManager::LikeFriend; ++i) {
        Do("talk.Talk", "answer1");
        thanks.insert(Said());
    }
    EXPECT_GE(Liking(), SystemManager::LikeFriend);
    EXPECT_LT(game.clock.Seconds, met + 3600);
    EXPECT_GT(thanks.size(), 2u);

    const int purse = player->Money;
    const std::string request = "お金ちょうだい。";
    for (int i = 0; i < 20 && player->Money == purse; ++i) {
        Begin("talk.Talk");
        // The third line on offer belongs to "answer3". The request for money is not drawn in each
        // chat, so chats are opened and closed until it turns up and the purse grows.
        const bool canAsk = TalkManager::Instance()->TalkList[2].words == request;
        Click(canAsk ? "answer3" : "close");
        if (!canAsk) Click("close"); // the talk itself
        Frames(10);
    }
    EXPECT_GT(player->Money, purse);
    EXPECT_EQ(Said(), "Here you go.");

    // Exactly the price of the flowers, so an empty purse and empty hands at the end show that
    // they were paid for and given away.
    player->Money = 1500;
    constexpr Vec3 kTradingCompany{-33, 0.12f, 18.6f};
    Put(kTradingCompany, 0);
    Press("Buy");
    Click("HanatabaPink");
    // Read after the purchase, so that the gift alone accounts for the rise. Do then takes the
    // player back to the beach by way of Meet.
    const int before = Liking();
    Do("talk.Give", "item1");
    EXPECT_EQ(Said(), "Thank you!");
    EXPECT_GT(Liking(), before + 20);
    EXPECT_TRUE(player->Money == 0 && player->items->empty());

    Localize::Instance()->CurrentLanguage = "Japanese";
    // High fives need a high liking, so it is raised before the tiles are gone through.
    mate->AddLike(player->ID, SystemManager::LikeBestFriend);
    constexpr const char* kTalks[][2] = {
        {"talk.Hello", "おはよう！"}, {"talk.Apologize", "…？"},   {"talk.HighFive", "わかった！"},
        {"talk.Hug", "わかった！"},   {"talk.Wait", "わかった！"}, {"talk.Comeon", "わかった！"},
        {"talk.ByeBye", "またね！"}};
    for (const auto& [tile, answer] : kTalks) {
        Do(tile);
        EXPECT_EQ(Said(), answer) << tile;
        // Gestures get 120 frames to end before the friend is spoken to again.
        Frames(30 * 4);
    }

    auto& mind = *mate->object->Get<CharacterAI>();
    Do("talk.HoldHands");
    EXPECT_TRUE(mind.isHoldHands);
    // Action lets go of the hand, and further down it ends the carrying, which leaves the friend
    // free for the next tile.
    Press("Action");
    Do("talk.Carry");
    EXPECT_TRUE(player->object->Get<Carry>()->m_Active);
    Press("Action");
    Frames(30 * 3);
    Begin("talk.Status");
    // The first "close" is for the status window, the second for the talk beneath it.
    for (int i = 0; i < 2; ++i) Click("close");
    Frames(10);
    Begin("talk.ChangeCloth");
    Click("Yukata");
    Frames(30 * 3);
    EXPECT_TRUE(mind.CanResetCloth());
    Press("Setting");
    Click("menu.status");
    EXPECT_EQ(game.layers.Find<ui::Text>("textName")->text, "秋津 ひより");
}

TEST_F(TalkInTownTest, TheFriendWhoseHandOneHoldsIsSpokenToWithoutALook) {
    for (short& liking : mate->Likability) liking = 100;
    Begin("talk.Comeon");
    Frames(30);
    Begin("talk.HoldHands");
    Frames(60);
    game.input.SetAxis("Vertical", 1);
    Frames(60);
    game.input.SetAxis("Vertical", 0);
    Frames(30);
    // Without a held hand the next check would say nothing about it. CanTalk is asked without
    // Meet, which would set the friend right in front again.
    ASSERT_TRUE(mate->object->Get<CharacterAI>()->isHoldHands);
    EXPECT_TRUE(CanTalk());
}

TEST_F(TalkInTownTest, AnimalsAnswerComeAlongAndAreLedByThePaw) {
    constexpr std::pair<const char*, size_t> kAnimals[] = {
        {"CatPark", 0}, {"Paddock", 0}, {"Pasture", 0}, {"Pasture", 2}, {"Pasture", 7}};
    // Compared at the end, so that no animal in the whole round may add a warning.
    const int warnings = LogTotal().warnings;
    for (const auto& [herd, number] : kAnimals) {
        SCOPED_TRACE(herd);
        const Object& ground = *game.world.Find("Volumes")->Child(herd);
        // The start shifts with the number: the animal at index 7 is met 10.5 to the side of the
        // ground's centre.
        Put(ground.Position() - Vec3{1.5f * float(number), 0, 0}, 0);
        Frames(60);
        const auto& animals = ground.Get<EnterTriggerResources>()->objs;
        for (const Ref<Object>& each : animals) // the others get in the way
            each->SetActive(each == animals[number]);
        mate = animals[number]->GetBelow<CharacterStatus>();
        mate->Likability[size_t(player->ID)] = 40;
        const auto& mind = *mate->object->Get<CharacterAI>();
        Do("talk.Hello");
        // A cry comes first and its meaning follows in brackets, so the end is compared and the
        // cry is left open.
        EXPECT_TRUE(Said().ends_with("! (Hi there!)") || Said().ends_with(". (Hi there!)"))
            << Said();
        EXPECT_EQ(mate->object->Get<Animator>()->State(), "Caress_idle") << "cries";
        Do("talk.Comeon");
        Walk(2);
        Frames(150);
        EXPECT_LT(Distance(mate->object->Position(), player->object->Position()), 3.1f);
        Do("talk.Wait");
        Do("talk.ByeBye");
        Do("talk.Carry");
        EXPECT_TRUE(player->object->Get<Carry>()->m_Active);
        Press("Action");
        Do("talk.HoldHands");
        Walk(1);
        Press("Jump");
        Frames(40);
        EXPECT_TRUE(mind.isHoldHands);
        // Led by the paw, an animal takes human shape, except for chickens; letting go below turns
        // it back.
        EXPECT_EQ(IsHumanoid(*mate->object), !mate->isChicken);
        Press("Action");
        EXPECT_FALSE(mind.isHoldHands || IsHumanoid(*mate->object));
        const Vec3 left = mate->object->Position();
        if (mate->object->Get<RideableObject>()) Put(left - Vec3{8, 0, 0}, 0); // else it waits
        Frames(30 * 20);
        // Measured from where it was let go. After 600 frames it must have moved, or it would
        // still be held up by the talk.
        EXPECT_GT(Distance(mate->object->Position(), left), 0.5f) << "strolls on";
    }
    EXPECT_EQ(LogTotal().warnings, warnings);
}

} // namespace

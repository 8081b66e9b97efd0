// People of all sizes who greet, lead and carry each other.
#include "Heads.h"
#include "Playing.h"
#include "Reachable.h"
#include "Stage.h"
#include "actions/Carry.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/controls/ActionPrompts.h"
#include "kit/characters/items/Inventory.h"
#include "props/Seats.h"
#include "props/items/Snack.h"
#include "vehicles/flight/Fly.h"

namespace {

// Puts a player and a partner on a stage, starts a greeting, a hold or a carry, and measures the
// room between their skins after a number of frames. Stage::Lead chooses who is played and
// Stage::Invite brings the partner; TalkManager, Carry or Encounter then begins the contact, and
// HoldHandsIKManager ends a hold. Watch looks for the least room over a stretch of time, while
// Apart measures a single moment. Most waits between steps let one movement end, so that the next
// one starts from rest. Later tests look at when a contact must end and which tiles the talk menu
// offers.
class TogetherTest : public PlayingTest {
protected:
    static constexpr float kApart = 0.1f; // metres
    // Names of partners for Stage::Invite. Stage has constants such as Stage::kBoy too, but those
    // are character numbers for Lead and ChangeSelectCharacter.
    static constexpr const char *kBoy = "MobBoy_70", *kGirl = "MobGirl_03",
                                *kChild = "MobGirl_Child_103",
                                *kTallMan = "MobMan_Sensei_Taiiku_121",
                                *kWoman = "MobGirl_Yuenchi_108";

    Object& Player() { return *System().m_Character; }
    // The least room that there is while they do it, in metres: between their heads, and between
    // the head of one and the trunk of the other.
    void Watch(const char* what, Object& other, int frames) {
        // Starts far above any room expected here, so the first sample replaces it. With no frames
        // to watch, both checks would pass unmeasured.
        float heads = 9, trunks = 9;
        // Samples every fourth frame: 60 frames give 15 samples, and 105 give 27, which run for
        // 108 frames.
        for (int i = 0; i < frames; i += 4) {
            Frames(4);
            // Measured anew for each sample, because the skins move with the animation.
            const auto own = HeadOf(Player()), others = HeadOf(other);
            heads = std::min(heads, RoomBetween(own, others));
            for (const int part : {art::Hips, art::Spine, art::Chest})
                trunks = std::min({trunks, RoomBetween(own, SkinOn(other, {part})),
                                   RoomBetween(others, SkinOn(Player(), {part}))});
        }
        // Heads must keep a distance, while a head may come close to the other's trunk as long as
        // the two do not meet.
        EXPECT_GT(heads, kApart) << what;
        EXPECT_GT(trunks, 0) << what;
    }
    // Starts the carry without the talk menu. Whom to carry and how must be set before
    // StartAbility.
    void Lift(Object& other, int how) {
        auto& carry = *Player().Get<Carry>();
        carry.m_CarryObject = other;
        carry.AnimeNum = how;
        carry.StartAbility();
    }

    void SitOn(SitObject& seat) {
        auto& sit = *Player().Get<Sit>();
        sit.SetSitObject(&seat);
        sit.StartAbility();
        Frames(60);
        // A failed ASSERT leaves only this helper; the test that called it goes on, though it is
        // marked as failed.
        ASSERT_TRUE(sit.isSat);
    }

    // Between the skins of two hands, in metres.
    static float Apart(Object& one, int hand, Object& other, int otherHand) {
        // Compares each point of one hand with each point of the other and keeps the smallest
        // distance, so a single pair of points that meet is enough.
        float least = 9;
        for (const Vec3 a : SkinOn(one, {hand}))
            for (const Vec3 b : SkinOn(other, {otherHand})) least = std::min(least, Distance(a, b));
        return least;
    }
    static constexpr float kTouch = 0.02f; // metres

    // Looks only among the widgets that can be reached at the moment, so a tile that exists but is
    // out of reach counts as not offered.
    bool IsOffered(const char* tile) const {
        return std::ranges::any_of(Reachable(game), [&](auto* each) { return each->name == tile; });
    }

    // The order of these two matters: members are constructed as declared, and stage is given
    // content.
    Content content{game};
    Stage stage{game, content};
};

TEST_F(TogetherTest, NobodysFaceTouchesAnother) {
    for (const int player : {Stage::kBoy, Stage::kGirl, Stage::kSmallGirl, Stage::kCatButler}) {
        stage.Lead(player);
        for (const char* partner : {kBoy, kGirl, kChild, kTallMan, kWoman})
            for (const bool isLittle : {false, true}) {
                // Only this partner is also tried little, which makes six runs for each player:
                // five at full size and one small.
                if (isLittle && partner != kBoy) continue;
                SCOPED_TRACE(Player().name + " and " + partner + (isLittle ? ", little" : ""));
                Object& other = stage.Invite(partner);
                other.Get<CharacterStatus>()->ChangeBodySize(isLittle);
                TalkManager::Instance()->HighFive();
                Watch("high five", other, 60);
                Frames(30);
                TalkManager::Instance()->Hug();
                Watch("hug", other, 105);
                Frames(30);
                TalkManager::Instance()->HoldHands();
                Watch("hand in hand", other, 30);
                // The greetings before it run out by themselves while the test waits, but a hold
                // lasts until it is ended, and it must not pull at the arms during the carry.
                HoldHandsIKManager::Instance()->EndHoldHands();
                for (const int how : {Carry::kInArms, Carry::kOverShoulder}) {
                    Lift(other, how);
                    // The lifting itself is not measured; Watch begins once the partner has had
                    // twenty frames to get into place.
                    Frames(20);
                    Watch(how == Carry::kInArms ? "in arms" : "on shoulder", other, 40);
                    Player().Get<Carry>()->StopAbility(true);
                    Frames(20);
                }
            }
    }
}

TEST_F(TogetherTest, HandsMeetWhateverTheirSizes) {
    constexpr const char *kCatButler = "nekoSituji(Player", *kSmallBoy = "AidaChild1_FBX(Player";
    for (const int player :
         {Stage::kBoy, Stage::kGirl, Stage::kSmallBoy, Stage::kSmallGirl, Stage::kCatButler}) {
        stage.Lead(player);
        for (const char* partner : {kBoy, kGirl, kSmallBoy, kTallMan, kWoman, kCatButler}) {
            // The small boy and the cat butler are in both lists, and nobody can be their own
            // partner.
            if (Player().name == partner) continue;
            SCOPED_TRACE(Player().name + " and " + partner);
            Object& other = stage.Invite(partner);
            TalkManager::Instance()->HighFive();
            // The hands are expected to meet 24 frames after the start; the other high-five tests
            // measure at the same moment. The two face each other, so one's right hand meets the
            // other's left.
            Frames(24);
            EXPECT_LT(Apart(Player(), art::WristR, other, art::WristL), kTouch) << "high five";
            EXPECT_LT(Apart(Player(), art::WristL, other, art::WristR), kTouch) << "high five";
            // Hands could also be brought together by bending an arm through its owner's head, so
            // that is ruled out here.
            for (Object* one : {&Player(), &other})
                EXPECT_GT(RoomBetween(SkinOn(*one, {art::WristR}), HeadOf(*one)), 0) << one->name;
            Frames(60);
            TalkManager::Instance()->HoldHands();
            Frames(40);
            EXPECT_LT(Apart(Player(), art::WristR, other, art::WristL), kTouch) << "hand in hand";
            HoldHandsIKManager::Instance()->EndHoldHands();
        }
    }
}

TEST_F(TogetherTest, SmallAnimalsLiftTheirPawToTheHandThatLeadsThem) {
    // Wider than kTouch because it is measured between the joints of the wrists, not between the
    // skins.
    constexpr float kWrists = 0.2f; // metres between them, with a hand and a paw
    for (const int player : {Stage::kBoy, Stage::kGirl, Stage::kSmallGirl}) {
        stage.Lead(player);
        for (const char* partner : {"Scene/Dog", "Scene/SheepBaby", "Scene/Pig"}) {
            Object& animal = stage.Invite(partner);
            TalkManager::Instance()->HoldHands();
            Frames(40);
            const Vec3 hand = Player().Get<Animator>()->Bone(HumanBone::RightHand)->Position(),
                       paw = animal.Get<Animator>()->Bone(HumanBone::LeftHand)->Position();
            EXPECT_LT(Distance(hand, paw), kWrists) << Player().name << " and " << partner;
            HoldHandsIKManager::Instance()->EndHoldHands();
        }
    }
}

TEST_F(TogetherTest, WhoeverSitsOnTheFloorIsStoopedToForAHighFive) {
    Object& player = stage.Lead(Stage::kGirl);
    // Seat and offset are at height 0, where the benches in the other tests have 0.45, so the
    // player's hands are much lower than the partner's would be when standing.
    SitObject& floor = AddSeat(game.world.Add("Kotatsu"), {}, 0, 0);
    floor.SeizaPose = false;
    floor.TaiikuZuwariPoze = true;
    SitOn(floor);
    Object& other = stage.Invite(kGirl);
    TalkManager::Instance()->HighFive();
    Frames(24);
    EXPECT_LT(Apart(player, art::WristR, other, art::WristL), kTouch);
    EXPECT_LT(Apart(player, art::WristL, other, art::WristR), kTouch);
}

TEST_F(TogetherTest, WhoeverSitsHasNobodysClothesInTheirFace) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kGirl);
    SitOn(AddSeat(game.world.Add("Bench"), {0, 0.45f, 0}, 0, 0.45f));
    TalkManager::Instance()->Hug();
    constexpr float kArm = 0.3f; // metres
    // Twelve looks, five frames apart, cover the first 60 frames of the hug. The room has to be
    // kept in every one, not just at the end.
    for (int i = 0; i < 12; ++i) {
        Frames(5);
        EXPECT_GT(RoomBetween(HeadOf(player), SkinOn(other, {art::Spine, art::Chest})), kArm);
    }
}

TEST_F(TogetherTest, WhoeverSitsClapsNoHandsBehindTheirBack) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kGirl);
    SitOn(AddSeat(game.world.Add("Bench"), {0, 0.45f, 0}, 0, 0.45f));
    // Moves the partner behind the sitting player, where local z is negative. By the time the
    // hands meet it must be positive, which means in front.
    other.Get<CharacterController>()->SetPosition(player.ToWorld({0, 0, -Stage::kTalking}));
    TalkManager::Instance()->HighFive();
    Frames(24);
    EXPECT_GT(player.ToLocal(other.Position()).z, 0);
}

TEST_F(TogetherTest, NobodyHugsTheAirOnceSomebodyElseIsPlayed) {
    // Pointers to member functions let both greetings go through the same steps.
    for (const auto greet : {&TalkManager::HighFive, &TalkManager::Hug}) {
        Object& player = stage.Lead(Stage::kGirl);
        Object& other = stage.Invite(kGirl);
        (TalkManager::Instance()->*greet)();
        Frames(30);
        for (const Object* each : {&player, &other})
            EXPECT_TRUE(each->Get<GenericAnime>()->m_Active);
        // The greeting is cut short by choosing another character. Both sides must stop, the one
        // who was played and the partner.
        System().ChangeSelectCharacter(Stage::kBoy, true);
        Frames(3);
        for (const Object* each : {&player, &other})
            EXPECT_FALSE(each->Get<GenericAnime>()->m_Active) << each->name;
    }
}

TEST_F(TogetherTest, WhoeverHasOrDoesSomethingElseHoldsNobodysHand) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    const auto& mind = *other.Get<CharacterAI>();
    auto& talk = *TalkManager::Instance();
    const std::pair<const char*, std::function<void()>> kBegins[] = {
        {"high five", [&] { talk.HighFive(); }},
        {"hug", [&] { talk.Hug(); }},
        {"wait", [&] { talk.Wait(); }},
        {"toy sword",
         [&] {
             auto& hands = *player.Get<Inventory>();
             // The item's id is looked up by name, so Types must know a "Katana".
             hands.PickupItem(hands.Types->Find("Katana")->m_ID, 1, true, false);
         }},
        {"goodbye", [&] { talk.ByeBye(); }}};
    for (const auto& [what, begin] : kBegins) {
        SCOPED_TRACE(what);
        talk.HoldHands();
        Frames(30);
        // Also shows that the hand can be taken again after whatever the round before began; the
        // 90 frames at the end of a round leave time for that to finish.
        ASSERT_TRUE(mind.isHoldHands);
        begin();
        Frames(45);
        EXPECT_FALSE(mind.isHoldHands);
        Frames(90);
    }
}

TEST_F(TogetherTest, HandInHandTheFirstPressSitsDownAndElsewhereLetsGo) {
    Object& player = stage.Lead(Stage::kGirl);
    const auto& mind = *stage.Invite(kBoy).Get<CharacterAI>();
    const auto press = [&] {
        TalkManager::Instance()->HoldHands();
        Frames(30);
        EXPECT_TRUE(mind.isHoldHands);
        // Read before the press, because the press changes what the prompt stands for. The tuple
        // thus holds what was promised and what then happened.
        const std::string label = System().prompts->Label();
        Press("Action");
        return std::tuple(label, mind.isHoldHands, player.Get<Sit>()->m_Active);
    };
    // With no seat near, the press lets go and nobody sits.
    EXPECT_EQ(press(), std::tuple("prompt.LetGo", false, false));
    // Now there is a bench 0.8 in front of the player, turned as the player is. The same press
    // must sit down, and the hold ends with it.
    AddSeat(game.world.Add("Bench", player.ToWorld({0, 0, 0.8f}), player.Angles()), {0, 0.45f, 0},
            180, 0.45f);
    EXPECT_EQ(press(), std::tuple("prompt.Sit", false, true));
}

TEST_F(TogetherTest, ACatThatWasLedByThePawCriesInPlaceOfAHighFive) {
    stage.Lead(Stage::kGirl);
    Object& cat = stage.Invite("Scene/Kitten_Mikan");
    for (const auto greet : {&TalkManager::HighFive, &TalkManager::Hug}) {
        TalkManager::Instance()->HoldHands();
        Frames(30);
        // While it is led by the paw the cat is a humanoid. The greeting has to turn it back into
        // an animal before it can play its own animation.
        ASSERT_TRUE(IsHumanoid(cat));
        (TalkManager::Instance()->*greet)();
        Frames(10);
        EXPECT_FALSE(IsHumanoid(cat));
        EXPECT_EQ(cat.Get<Animator>()->State(), "Caress_idle");
        Frames(60);
    }
}

TEST_F(TogetherTest, NobodyIsLedOverABench) {
    constexpr float kStep = 0.1f; // metres
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kGirl);
    art::Mesh bench;
    // A block beside the player, 0.48 high. A partner led over it would stand about that much
    // higher, far beyond the 0.1 that is allowed.
    bench.Box({0.3f, 0, -1}, {0.8f, 0.48f, 1});
    content.models.AddSolidMesh(game.world.Add("Bench"), std::move(bench));
    TalkManager::Instance()->HoldHands();
    Frames(60);
    // Without a hold the heights would agree anyway and the check below would mean nothing.
    ASSERT_TRUE(HoldHandsIKManager::Instance()->IsHolding());
    EXPECT_NEAR(other.Position().y, player.Position().y, kStep);
}

TEST_F(TogetherTest, HandInHandOneEatsWithThatHandAndTakesTheOtherAgain) {
    constexpr float kBite = 0.25f; // metres from the head's joint
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    const Animator& body = *player.Get<Animator>();
    TalkManager::Instance()->HoldHands();
    Frames(40);
    Snack::Begin(player, PropType::Onigiri, "eat_stand");
    float nearest = 9;
    // The bite lasts only a moment, so the distance is taken in each of the 60 frames and the
    // smallest one counts.
    for (int i = 0; i < 60; ++i) {
        Frames(1);
        nearest = std::min(nearest, Distance(body.Bone(HumanBone::RightHand)->Position(),
                                             body.Bone(HumanBone::Head)->Position()));
    }
    EXPECT_LT(nearest, kBite);
    // Once the snack is finished the same right hand must be back in the partner's left.
    Frames(90);
    EXPECT_LT(Apart(player, art::WristR, other, art::WristL), kTouch);
}

TEST_F(TogetherTest, HoweverHandsAreArrangedTheyTouchNothingElse) {
    constexpr float kFar = 0.5f, kClose = 0.35f; // metres
    HoldHandsIKManager& hands = *HoldHandsIKManager::Instance();
    // Points at the manager's own values, so a write takes effect in the running hold. Each is set
    // back to zero after its check, so that only one is displaced at a time.
    Vec3* const kTargets[] = {&hands.HoldHands_MoveTarget, &hands.HandsTarget.both,
                              &hands.HandsTarget.left, &hands.HandsTarget.right};
    const auto room = [](Object& one, int hand, Object& other) {
        return RoomBetween(SkinOn(one, {hand}), SkinOn(other, {art::Hips, art::Spine, art::Chest}));
    };
    for (const int player : {Stage::kBoy, Stage::kSmallGirl}) {
        stage.Lead(player);
        for (const char* partner : {kGirl, kChild, kTallMan}) {
            Object& other = stage.Invite(partner);
            hands.SetHoldHands(Player(), other);
            Frames(40);
            // Four targets in five directions make 20 arrangements for each pair. Straight down is
            // not among them.
            for (size_t target = 0; target < std::size(kTargets); ++target)
                for (const Vec3 way :
                     {Vec3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 0, -1}}) {
                    // Only x and z are named, so the way up is the one that reads as two zeros.
                    SCOPED_TRACE(Player().name + " and " + partner + ", " + std::to_string(target) +
                                 " to " + std::to_string(way.x) + " " + std::to_string(way.z));
                    *kTargets[target] = way * kFar;
                    Frames(10);
                    // If the hold had broken, the two could stand apart and the room would prove
                    // nothing.
                    ASSERT_TRUE(hands.IsHolding());
                    EXPECT_GT(room(Player(), art::WristR, other), 0);
                    EXPECT_GT(room(other, art::WristL, Player()), 0);
                    EXPECT_GT(Distance(Player().Position(), other.Position()), kClose);
                    *kTargets[target] = {};
                }
            hands.EndHoldHands();
        }
    }
}

TEST_F(TogetherTest, NobodyCrouchesJumpsOrFliesIntoAFriend) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kGirl);
    auto& body = *player.Get<CharacterController>();
    for (const char* button : {"Crouch", "Jump", "JetPack"}) {
        // Each button is pressed 30 frames into a hug, so the new movement begins while the two
        // are close together.
        TalkManager::Instance()->Hug();
        Frames(30);
        body.PressAbilityButton(button);
        Watch(button, other, 60);
        Frames(90);
    }
    // The other order: the player is already crouching when the hug begins.
    body.PressAbilityButton("Crouch");
    Frames(30);
    TalkManager::Instance()->Hug();
    Frames(30);
    Watch("crouched before", other, 60);
}

TEST_F(TogetherTest, WhoeverIsPlayedNextIsLetGo) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& next = *System().ChangeCharacter[Stage::kBoy];
    // Begun directly and between two who can both be played, so that the partner is the very one
    // chosen next.
    Encounter::Begin(player, next, {.gap = 0.7f, .seconds = 3, .own = "hug", .partners = "hug"});
    Frames(30);
    ASSERT_TRUE(player.Get<Encounter>()->IsOn());
    System().ChangeSelectCharacter(Stage::kBoy, true);
    // No frame passes after the switch, so the switch itself must end the encounter.
    EXPECT_FALSE(player.Get<Encounter>()->IsOn());
}

TEST_F(TogetherTest, WhatCannotBeDoneIsNotOffered) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kGirl);
    // The cases build on each other and their order matters: the third ends the sitting of the
    // second, and the fourth ends the flight of the third.
    const struct {
        const char* what;
        std::function<void()> begin;
        bool canClap, canLead;
    } cases[] = {{"on foot", [] {}, true, true},
                 {"on a ride",
                  [&] {
                      SitObject& seat = AddSeat(game.world.Add("Gondola"), {0, 0.45f, 0}, 0, 0.45f);
                      player.Get<Sit>()->SetSitObject(
                          &MakeRideSeat(seat, &game.world.Add("Exit", {-2, 0, 0})));
                      player.Get<Sit>()->StartAbility();
                  },
                  false, false},
                 {"in the air",
                  [&] {
                      player.Get<Sit>()->StopAbility(true);
                      player.Get<Fly>()->StartAbility();
                  },
                  false, false},
                 {"tiny",
                  [&] {
                      player.Get<Fly>()->StopAbility(true);
                      player.Get<CharacterStatus>()->ChangeSizeSmall();
                  },
                  true, false}};
    for (const auto& [what, begin, canClap, canLead] : cases) {
        SCOPED_TRACE(what);
        begin();
        Frames(60);
        // Opens the menu anew for each case, after the 60 frames in which the change takes hold.
        TalkManager::Instance()->Show(*other.Get<CharacterStatus>());
        Frames(2);
        EXPECT_EQ(IsOffered("talk.HighFive"), canClap);
        EXPECT_EQ(IsOffered("talk.Hug"), canClap);
        EXPECT_EQ(IsOffered("talk.HoldHands"), canLead);
        EXPECT_EQ(IsOffered("talk.Wait"), IsOffered("talk.Comeon"))
            << "or nobody comes along again";
        // Closes the menu, so that the next case starts without it.
        game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
        Frames(2);
    }
}

TEST_F(TogetherTest, GrownUpsClapHandsWithPupilsAndChildrenAndNoMore) {
    // The age decides what is expected below: under 18, as with 15, 7, 10 and 3, there are also
    // hugging, holding hands and carrying; from 19 up there is only the high five.
    for (const auto& [name, age] : {std::pair{kBoy, 15},
                                    {kChild, 7},
                                    {kTallMan, 26},
                                    {kWoman, 22},
                                    {"MobGirl_Soft_149", 19},
                                    {"MobMan_Crowd_06", 43},
                                    {"MobMan_Drive_Sedan", 45},
                                    {"Yakuza2_FBX", 32},
                                    {"HoneoObj", 100},
                                    {"TeddyBearSS_Evil", 10},
                                    {"Kitten_Mikan", 3}}) {
        stage.Lead(Stage::kGirl);
        Object& other = stage.Invite(name);
        for (const int player : {Stage::kGirl, Stage::kSmallBoy, Stage::kCatButler}) {
            SCOPED_TRACE(std::string(name) + " and " + std::to_string(player));
            // Changes only who is played and keeps the invited partner, so the three players meet
            // the same one. The expected tiles depend on the partner's age alone.
            System().ChangeSelectCharacter(player, true);
            TalkManager::Instance()->Show(*other.Get<CharacterStatus>());
            Frames(2);
            EXPECT_TRUE(IsOffered("talk.HighFive"));
            for (const char* tile : {"talk.Hug", "talk.HoldHands", "talk.Carry"})
                EXPECT_EQ(IsOffered(tile), age < 18) << tile;
            game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            Frames(2);
        }
    }
}

} // namespace

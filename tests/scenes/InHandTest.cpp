// What people have in their hands, and what of it waits meanwhile.
#include "Heads.h"
#include "Playing.h"
#include "Stage.h"
#include "actions/Carry.h"
#include "actions/GenericAnime.h"
#include "conversation/SmallTalk.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/controls/Controls.h"
#include "editor/poses/Posing.h"
#include "editor/props/PlacedProps.h"
#include "kit/characters/ik/CharacterIK.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/models/Extent.h"
#include "npc/actions/HandWork.h"
#include "npc/following/Following.h"
#include "props/items/FullHand.h"
#include "props/items/Present.h"
#include "props/items/Snack.h"

namespace {

// Follows what the hands of two or more characters hold when several things want the same hand.
// Each test puts somebody in the lead, often invites another, begins something with a present, a
// snack, a tool or an umbrella, and then counts the children of the hand or asks whether they are
// active. What has to wait is switched off and comes back later, so being there and being visible
// are different questions here. Other tests measure where a thing is in relation to palm, neck or
// head.
class InHandTest : public PlayingTest {
protected:
    static constexpr const char* kBoy = "MobBoy_70";

    Content content{game};
    Stage stage{game, content};
};

TEST_F(InHandTest, WhoeverDoesSomethingElseHasNeitherPresentNorSnackInHand) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    const Object& hand = *player.Get<Animator>()->Bone(HumanBone::RightHand);
    // The bone can have children of its own, so the test compares with this number and not with
    // zero.
    const size_t before = hand.Children().size();
    const std::function<void()> kBegins[] = {
        [&] { Present::HoldOut(player, other, PropType::FlowerPink); },
        [&] { Snack::Begin(player, PropType::Onigiri, "eat_stand"); }};
    for (const auto& begin : kBegins) {
        begin();
        Frames(15);
        EXPECT_EQ(hand.Children().size(), before + 1);
        // Any other animation will do. It has to take the thing out of the hand within two frames,
        // long before the present or the snack would be over.
        player.Get<GenericAnime>()->SetAnimeStart("banzai", "", "", false, false, true, false);
        Frames(2);
        EXPECT_EQ(hand.Children().size(), before);
    }
}

TEST_F(InHandTest, PencilWaitsWhileAnythingElseIsInHand) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    auto &status = *other.Get<CharacterStatus>(), &own = *player.Get<CharacterStatus>();
    // Prepares him for the request for money below, the third of the beginnings.
    status.Money = 10'000;
    status.isMood = 50;
    SetOut(*other.Get<CharacterAI>(), kWriteNotes);
    // Names what is visible in the right hand. A pencil that waits is still a child of the hand
    // but switched off, so it does not appear here.
    const auto inHand = [](const CharacterStatus& who) {
        std::vector<std::string> names;
        for (const auto& thing : who.HandRtrm->Children())
            if (thing->IsOwnActive() && !thing->Get<Item>()) names.push_back(thing->name);
        return names;
    };
    const auto pencil = inHand(status);
    ASSERT_EQ(pencil.size(), 1u);
    const std::function<void()> kBegins[] = {
        [&] { Present::HoldOut(player, other, PropType::FlowerPink); },
        [&] { Snack::Begin(other, PropType::Onigiri, "eat_stand"); },
        [&] { ReplyTo({"お金ちょうだい。"}, own, status); }};
    for (const auto& begin : kBegins) {
        begin();
        bool hasOther = false;
        for (int i = 0; i < 100; ++i) {
            Frames(1);
            const auto held = inHand(status);
            // Checked in each frame, so that even a short overlap of pencil and present is found.
            EXPECT_LE(held.size(), 1u);
            // An empty hand between two things does not count as holding the other one.
            hasOther |= held != pencil && !held.empty();
        }
        EXPECT_TRUE(hasOther);
        EXPECT_EQ(inHand(status), pencil);
    }
}

TEST_F(InHandTest, ToolsWaitWhileAHandHoldsAThingOfTheStudio) {
    constexpr int kLetter = 23;
    stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    PlacedProps& studio = *PlacedProps::Instance();
    // The studio's thing has to go to the hand that the tool is in: the right one for pencil and
    // lunch, the left one for the phone.
    for (const auto& [work, hand] : {std::pair{kWriteNotes, ItemParentType::WristR},
                                     {kLunchBox, ItemParentType::WristR},
                                     {kUsePhone, ItemParentType::WristL}}) {
        auto& mind = *other.Get<CharacterAI>();
        SetOut(mind, work);
        // What has just been set out is the last in the list.
        const Ref<Object> tool = mind.WillDestroyObj.back();
        studio.itemParentType = hand;
        // First the letter is put into the hand and the tool has to hide; then 0 takes the letter
        // away and the same tool has to be back.
        for (const bool holds : {true, false}) {
            studio.SetItemObj(other, holds ? kLetter : 0);
            Frames(5);
            ASSERT_TRUE(tool);
            EXPECT_NE(tool->IsOwnActive(), holds) << work.state;
        }
        WillDestroyObjReset(mind);
    }
}

TEST_F(InHandTest, WhoeverEatsPutsTheUmbrellaAsideAndTakesItUpAgain) {
    Object& player = stage.Lead(Stage::kGirl);
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    const Object& umbrella = *studio.SetItemObj(player, 1);
    Posing::End(player);
    Frames(10);
    // The arm is asked besides the umbrella, since an arm held up with nothing in it would be
    // wrong as well.
    const auto arm = [&] { return player.Get<Animator>()->State(AnimationLayer::RightArm); };
    EXPECT_EQ(arm(), "kasa Umbrella");
    Snack::Begin(player, PropType::Onigiri, "eat_stand");
    Frames(10);
    EXPECT_FALSE(umbrella.IsActive());
    EXPECT_EQ(arm(), "");
    // Enough for the meal to end, after which umbrella and arm have to return without any further
    // call.
    Frames(100);
    EXPECT_TRUE(umbrella.IsActive());
    EXPECT_EQ(arm(), "kasa Umbrella");
}

TEST_F(InHandTest, NeitherWhoeverCarriesAFriendNorTheFriendHoldsUpAnUmbrella) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    PlacedProps::Instance()->itemParentType = ItemParentType::WristR;
    // The first belongs to whoever carries, the second to the friend who is carried.
    const Object* const umbrellas[] = {PlacedProps::Instance()->SetItemObj(player, 1),
                                       PlacedProps::Instance()->SetItemObj(other, 1)};
    Posing::End(player);
    Posing::End(other);
    Frames(10);
    Carry& carry = *player.Get<Carry>();
    for (const int how : {Carry::kInArms, Carry::kOverShoulder}) {
        carry.m_CarryObject = other;
        carry.AnimeNum = how;
        carry.StartAbility();
        Frames(30);
        ASSERT_TRUE(carry.m_Active);
        for (const Object* each : umbrellas) EXPECT_FALSE(each->IsActive()) << how;
        EXPECT_GT(player.Get<CharacterIK>()->WeightOf(Limb::RightHand), 0.9f) << "below the knees";
        // Goes into the studio and out again during the same carry. The friend's umbrella and the
        // pose of the arm have to follow both times, and the round ends outside, as it began.
        for (const bool inStudio : {true, false}) { // everything is seen there
            System().controls->inStudio = inStudio;
            Frames(5);
            EXPECT_EQ(umbrellas[1]->IsActive(), inStudio) << how;
            EXPECT_EQ(other.Get<Animator>()->State(AnimationLayer::RightArm),
                      inStudio ? "kasa Umbrella" : "")
                << how;
        }
        carry.StopAbility();
        // Both umbrellas have to be back before the next way of carrying is tried.
        Frames(30);
        for (const Object* each : umbrellas) EXPECT_TRUE(each->IsActive()) << how;
    }
}

TEST_F(InHandTest, NobodyHasTheUmbrellaOfAChildInTheFace) {
    Object& player = stage.Lead(Stage::kSmallGirl);
    Object& other = stage.Invite(kBoy);
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    const Object& umbrella = *studio.SetItemObj(player, 1);
    Posing::End(player);
    TalkManager::Instance()->HoldHands();
    // Time to take hands and to settle, since the distance to the head depends on how the two
    // stand.
    Frames(90);
    ASSERT_TRUE(HoldHandsIKManager::Instance()->IsHolding());
    // Each vertex is brought into world space through its own part, so the true shape of the
    // umbrella is measured and not a box around it.
    std::vector<Vec3> points;
    for (const MeshRenderer* part : umbrella.GetAllBelow<MeshRenderer>())
        for (size_t i = 0; i < part->Mesh()->VertexCount(); ++i)
            points.push_back(part->object->ToWorld(part->Mesh()->VertexAt(i).pos));
    EXPECT_GT(RoomBetween(points, HeadOf(other)), 0);
}

TEST_F(InHandTest, NobodyDrawsAToyWeaponInTheHandWithTheUmbrella) {
    Object& player = stage.Lead(Stage::kGirl);
    PlacedProps& studio = *PlacedProps::Instance();
    studio.itemParentType = ItemParentType::WristR;
    const Object& umbrella = *studio.SetItemObj(player, 1);
    auto& hands = *player.Get<Inventory>();
    // Weapons that need the hand take turns with those that leave it free. So the umbrella has to
    // come back after the katana and again after the pistol, and not just stay away.
    for (const auto& [weapon, isFree] :
         {std::pair{"Katana", false}, {"Bow", true}, {"Pistol", false}, {"Fist", true}}) {
        hands.PickupItem(hands.Types->Find(weapon)->m_ID, 1, true, false);
        Frames(60);
        EXPECT_EQ(umbrella.IsActive(), isFree) << weapon;
    }
}

TEST_F(InHandTest, PresentsStandOnThePalm) {
    constexpr float kNear = 0.1f; // metres, from the wrist
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    // The thing in question is the last child of the hand. Above 0.99 it leans by no more than
    // about 8 degrees. Its underside is its own height plus the lower edge of its bounds: at 1.05
    // with an edge of -0.05 it is at 1.00, which is compared with the height of the wrist.
    const auto expectUpright = [&](const Object& who) {
        const Object& hand = *who.Get<CharacterStatus>()->HandRtrm;
        ASSERT_FALSE(hand.Children().empty());
        const Object& thing = *hand.Children().back();
        const Bounds room = OwnSpaceOf(thing);
        EXPECT_GT(thing.Up().y, 0.99f);
        EXPECT_LT(std::abs(thing.Position().y + room.lo.y - hand.Position().y), kNear);
        EXPECT_GT(room.Size().y, 0);
    };
    for (const PropType gift : {PropType::Teddy, PropType::WholeCakeIchigo, PropType::MoneyObj,
                                PropType::Charm_RecoverUp}) {
        SCOPED_TRACE(NameOf(gift));
        Present::HoldOut(player, other, gift);
        // The present changes hands in between: after 20 frames it is looked for with the giver,
        // after 30 more with the receiver. The last 60 let the scene end before the next gift.
        Frames(20);
        expectUpright(player);
        Frames(30);
        expectUpright(other);
        Frames(60);
    }
    constexpr float kTable = 1.2f; // metres high, so that their hands have to lie on it
    // Repeats the check with hands that are pushed up by a table, where the palm is turned by more
    // than the animation.
    for (const Object* who : {&player, &other}) who->Get<CharacterIK>()->TableTop = kTable;
    Present::HoldOut(player, other, PropType::WholeCakeIchigo);
    Frames(20);
    expectUpright(player);
    Frames(30);
    expectUpright(other);
}

TEST_F(InHandTest, WhoeverComesAlongHoldsTheirFlowersForAWhile) {
    Object& player = stage.Lead(Stage::kGirl);
    Object& other = stage.Invite(kBoy);
    GoOn(*other.Get<CharacterAI>());
    DefendStart(*other.Get<CharacterAI>(), player, true);
    Present::HoldOut(player, other, PropType::FlowerPink);
    Frames(60);
    // A second receiver, so that one can go on holding the flowers while the other is given work.
    Object& next = *System().ChangeCharacter[Stage::kBoy];
    Present::HoldOut(player, next, PropType::FlowerWhite);
    Frames(60);
    TalkManager::Instance()->Hug();
    // Looks in the middle of the hug. The flowers are only put aside for it, as both have theirs
    // again ten seconds later.
    Frames(50);
    EXPECT_FALSE(FullHand::IsFull(other)) << "no face is among flowers";
    Frames(30 * 10);
    for (const Object* each : {&other, &next}) EXPECT_TRUE(FullHand::IsFull(*each)) << each->name;
    SetOut(*next.Get<CharacterAI>(), kWriteNotes);
    Frames(2);
    EXPECT_FALSE(FullHand::IsFull(next)) << "nobody writes with flowers";
    // With this the frames since his present add up to 1972, or about 66 seconds, and by then he
    // no longer holds the flowers.
    Frames(30 * 50);
    EXPECT_FALSE(FullHand::IsFull(other));
}

TEST_F(InHandTest, NobodyHasTheCakeThatTheyEatInTheirNeck) {
    // Different bodies, because the way from hand to neck depends on their size.
    for (const int player : {Stage::kBoy, Stage::kGirl, Stage::kSmallGirl, Stage::kCatButler}) {
        Object& eater = stage.Lead(player);
        const Object& neck = *eater.Get<Animator>()->Bone(HumanBone::Neck);
        Snack::Begin(eater, PropType::WholeCakeIchigo, "eat_stand");
        const Object& cake = *eater.Get<CharacterStatus>()->HandRtrm->Children().back();
        // Starts above any distance that can occur, and then keeps the smallest one of the 60
        // frames.
        float room = 9;
        for (int i = 0; i < 60; ++i) {
            Frames(1);
            const Bounds extent = OwnSpaceOf(cake);
            // The centre of the bounds is in the cake's own space, so it is turned with the cake
            // and added to its position. Half the width is then taken off the distance, which
            // treats the cake as round: at 0.3 from the neck with a half width of 0.12, 0.18 of
            // room is left.
            const Vec3 middle = cake.Position() + cake.Rotation() * extent.Center();
            room = std::min(room, Distance(middle, neck.Position()) - extent.Half().x);
        }
        EXPECT_GT(room, 0) << eater.name;
        Frames(60);
    }
}

} // namespace

// At the counter of the sushi shop, alone and with a friend.
#include "actions/EatTrigger.h"
#include "actions/GenericAction.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "engine/ui/Controls.h"
#include "events/sushi/SusiyaManager.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "scenes/Town.h"
#include "world/doors/DoorOpen.h"

namespace {

class SushiShopTest : public TownTest {
protected:
    static constexpr Vec3 kStreet{60, 0, -16}, kInside{99, 0.12f, -24};

    void WaitFor(double hour) {
        // Turns an hour of the day into the distance from now: at nine, `At(21)` jumps twelve
        // hours. Pass an hour that is still to come, or the difference is negative.
        System().clock->JumpBy(hour - System().clock->GameTime());
        Frames(SystemManager::kFrameSlots + 2);
    }
    void SitDownAtCounter(const char* place = "sushi_main.3") {
        SitObject& stool = *game.world.Find(place)->GetBelow<SitObject>();
        // Stands 0.8 in front of the stool along z and looks back at it with yaw 180, so that
        // "Action" finds this stool.
        Put(stool.object->Position() + Vec3{0, -0.5f, 0.8f}, 180);
        Press("Action");
        // Waits up to five seconds for the menu, which opens once the player sits. Running out of
        // time is not reported here; it shows at the caller's next click.
        for (int i = 0; i < 150 && !CanClick("answer1"); ++i) Frames(1);
    }
    bool IsLaid(const char* part) const {
        // The set being eaten hangs on `Sit`. Without one the answer is false, so "not laid" also
        // holds when there is no set at all.
        Object* set = player.Get<Sit>()->DisableObject.Get();
        const Object* found = set ? set->Below(part) : nullptr;
        return found && found->IsActive();
    }

    SusiyaManager& shop = *game.world.FindFirst<SusiyaManager>();
    Object& player = *System().m_Character;
    CharacterStatus& status = *player.Get<CharacterStatus>();
};

TEST_F(SushiShopTest, TheChefsChoiceIsServedStepByStepAndThenTheFriendOrders) {
    WaitFor(At(11));
    SitDownAtCounter();
    Click("close");
    status.Money = 499;
    Press("Buy");
    EXPECT_TRUE(CanClick("answer3") && !CanClick("answer4")) << "cannot even pay for bones";
    Click("close");
    // Enough for the third answer but not for the first. The fourth can be clicked now, yet its
    // price is drawn anew, so it may still be refused.
    status.Money = 1499;
    const auto looksTooDear = [&](const char* answer) { // its words are red, and no label
        return game.layers.Find<ui::Button>(answer)->label.empty();
    };
    Press("Buy");
    EXPECT_TRUE(looksTooDear("answer1") && !looksTooDear("answer3") && looksTooDear("answer4"));
    Click("close");
    // Up to forty tries, since a draw above 1499 is turned down and must leave the money
    // untouched. The first draw that can be paid ends the loop.
    for (int i = 0; i < 40 && !shop.isEventSusiSet; ++i) { // asks for what the chef has drawn
        Press("Buy");
        Click("answer4");
        EXPECT_TRUE(shop.isEventSusiSet || status.Money == 1499) << "has paid for nothing";
    }
    EXPECT_TRUE(shop.isEventSusiSet);
    // The cheapest draw costs 500, so at most 999 of the 1499 is left.
    EXPECT_LT(status.Money, 1000);
    Frames(30 * 8);
    // Clears away the first set, so that `IsLaid` sees nothing but the second.
    player.Get<Sit>()->DisableObject->Destroy();
    Frames(2);

    auto& mate = *System().ChangeCharacter[0]->Get<CharacterAI>();
    mate.object->Get<CharacterController>()->SetPosition(kInside);
    DefendStart(mate, player, true);
    // With this much money a single click is enough, unlike in the loop above.
    status.Money = 5000;
    Press("Buy");
    Click("answer4");
    EXPECT_TRUE(shop.isEventSusiSet && IsLaid("Ocha"));
    EXPECT_FALSE(IsLaid("Susigeta") || IsLaid("SusiNakami"));
    EXPECT_GE(5000 - status.Money, 500);
    // Serving takes time: the tea is there at once, "Susigeta" within 45 frames and "SusiNakami"
    // some 25 later. The early "Action" between them must not start the meal.
    Frames(45);
    EXPECT_TRUE(IsLaid("Susigeta") && !IsLaid("SusiNakami"));
    Press("Action");
    EXPECT_FALSE(player.Get<GenericAction>()->m_Active) << "not before it is all there";
    Frames(25);
    EXPECT_TRUE(IsLaid("SusiNakami"));
    // Compares by the order of the enum, so `WasabiYamamori` and whatever follows it will do. The
    // mood below zero at the end belongs to this kind of meal.
    EXPECT_GE(status.Event_EatType, CharacterRecord::SushiType::WasabiYamamori);
    EXPECT_TRUE(TrophyManager::Instance()->MissionCheck(Trophy::ID::Sushiya_Eat));
    // The friend is served after the player: nothing yet now, a set of their own within 150
    // frames.
    EXPECT_FALSE(mate.m_Sit->DisableObject);
    Frames(150);
    EXPECT_TRUE(mate.m_Sit->DisableObject) << "has a set, too";

    Press("Action");
    EXPECT_TRUE(player.Get<GenericAction>()->m_Active);
    Frames(30 * 12);
    EXPECT_FALSE(IsLaid("Ocha")) << "is eaten";
    EXPECT_LT(status.isMood, 0);
}

TEST_F(SushiShopTest, TalkIsForTheKeeperOrTheFriendBesideAsThePlayerLooks) {
    WaitFor(At(11));
    auto& mate = *System().ChangeCharacter[0]->Get<CharacterAI>();
    mate.object->Get<CharacterController>()->SetPosition(kInside);
    DefendStart(mate, player, true);
    SitDownAtCounter();
    Click("close");
    Frames(120);
    // Kept as a copy, because `GiveChara` changes as soon as the camera turns, and the last line
    // compares with it.
    const Ref<Object> keeper = status.GiveChara;
    EXPECT_TRUE(keeper && keeper != mate.object);
    const Vec3 way = mate.object->Position() - player.Position();
    // The friend may have taken the stool on either side, so the sign of x decides whether to look
    // along yaw 90 or -90.
    System().cameras->m_CameraController->Yaw = way.x > 0 ? 90 : -90;
    Frames(20);
    EXPECT_EQ(status.GiveChara, mate.object);
    const auto hasSpoken = [&] {
        return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return !bubble.IsFree() && bubble.m_Character == mate.object;
        });
    };
    // Forgets earlier bubbles, so `hasSpoken` can only find what the friend says in this talk.
    System().bubbles->chatUI = {};
    Press("Talk");
    Click("talk.Talk");
    Click("answer2");
    Frames(30);
    EXPECT_TRUE(hasSpoken() && player.Get<Sit>()->isSat && mate.m_Sit->isSat);
    System().cameras->m_CameraController->Yaw = 180;
    Frames(20);
    EXPECT_EQ(status.GiveChara, keeper);
}

TEST_F(SushiShopTest, EachOpeningIsToldUntilTheChefHasChosen) {
    status.Money = 0;
    // The pass without the trophy has to come first, as the second one wins it for the rest of the
    // test.
    for (const bool hasWon : {false, true}) {
        if (hasWon) TrophyManager::Instance()->MissionClear(Trophy::ID::Sushiya_Eat);
        game.JumpTo("Tue 08:50");
        // The shop must have been seen closed before the jump to eleven, or there would be no
        // opening to tell of.
        Frames(SystemManager::kFrameSlots + 2);
        EXPECT_FALSE(shop.Open);
        game.JumpTo("Tue 11:00");
        std::string told;
        for (int i = 0; i < 30 * 20; ++i) {
            Frames(1);
            // Collected on every frame, since a notice may have gone again by the end of the
            // twenty seconds. Repeats do no harm to the search below.
            told += System().messages->Notice();
        }
        EXPECT_EQ(told.find("Sushi shop") != std::string::npos, !hasWon);
    }
}

TEST_F(SushiShopTest, WhoeverSitsAtATableTakesAPieceFromItsBoard) {
    WaitFor(At(11));
    Put(kInside, 0);
    Object& board = *game.world.Find("Obj/SushiJou");
    const auto pieces = [&] {
        return std::ranges::count_if(board.Below("SusiNakami")->Children(),
                                     [](const auto& piece) { return piece->IsActive(); });
    };
    // Later counts are compared with this one, so the test doesn't depend on how many pieces the
    // board holds.
    const auto all = pieces();
    Put(board.Position() + Vec3{1.6f, -0.7f, 0}, -90);
    Press("Action");
    Frames(90);
    ASSERT_TRUE(player.Get<Sit>()->isSat);
    EXPECT_EQ(pieces(), all) << "nobody takes one standing";
    if (CanClick("close")) Click("close");
    for (int taken = 1; taken <= 2; ++taken) {
        Press("Action");
        // The piece disappears with the press itself; the 90 frames after it let the player finish
        // before reaching for the next.
        EXPECT_EQ(pieces(), all - taken);
        Frames(90);
        EXPECT_TRUE(player.Get<Sit>()->isSat);
    }
}

TEST_F(SushiShopTest, TheChefWelcomesWhoeverSitsDownForAnotherSet) {
    WaitFor(At(11));
    status.Money = 5000;
    const Object& chef = *game.world.Find("MobMan_Sushi_143");
    // Two stools, because the set ordered at the first stays there when the player gets up.
    for (const char* place : {"sushi_main.3", "sushi_main.4"}) {
        // Emptied for each stool, or the first welcome would be taken for the second.
        System().bubbles->chatUI = {};
        SitDownAtCounter(place);
        Frames(30);
        EXPECT_TRUE(std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return bubble.m_Character.Get() == &chef &&
                   bubble.ChatText == Localize::FindChat("いらっしゃいませ！");
        })) << place;
        Click("answer1");
        player.Get<Sit>()->StopAbility();
        Frames(120);
    }
}

TEST_F(SushiShopTest, TheMenuNamesThePricesAndTheSetWaitsForWhoeverGetsUpMeanwhile) {
    WaitFor(At(11));
    status.Money = 5000;
    SitDownAtCounter();
    for (size_t i = 0; i < 3; ++i) {
        std::string course = game.layers.Find<ui::Button>("answer" + std::to_string(i + 1))->label;
        // Labels group their digits, so "￥1,500" becomes "￥1500" before it is compared with the
        // plain number. The sign in front makes sure that the whole price is compared and not just
        // its last digits.
        std::erase(course, ',');
        EXPECT_TRUE(course.ends_with("￥" + std::to_string(shop.itemsub[i]->value))) << course;
    }
    Click("answer1");
    // Gets up while the set is still being served. The order must end, and control of player and
    // camera must come back.
    player.Get<Sit>()->StopAbility();
    Frames(120);
    EXPECT_FALSE(shop.isEventSusiSet);
    EXPECT_TRUE(player.Get<GenericAction>()->IsEnabled());
    EXPECT_TRUE(System().cameras->m_CameraController->IsEnabled());
    // Looked for below the stool and not through `Sit`, as the player no longer sits there.
    const auto* set = game.world.Find("sushi_main.3")->GetBelow<EatTrigger>();
    EXPECT_TRUE(set && !set->Ate && set->object->Below("SusiNakami")->IsActive());
}

TEST_F(SushiShopTest, IsOpenFromNineToNineAndLocksNobodyIn) {
    // The plate is the opposite of `Open`, but the door is checked on its own: it also works in a
    // closed shop when somebody is inside.
    const auto expect = [&](bool isOpen, bool opensDoor, const char* when) {
        EXPECT_EQ(shop.Open, isOpen) << when;
        EXPECT_EQ(shop.ClosedPlate->IsActive(), !isOpen) << when;
        EXPECT_EQ(shop.DoorTrigger->IsEnabled(), opensDoor) << when;
    };
    Put(kStreet, 0);
    expect(false, false, "in the morning");
    WaitFor(At(9));
    expect(true, true, "from nine on");
    Put(kInside, 0);
    EXPECT_EQ(System().bubbles->Heard(), 1u) << "a welcome from behind the counter";
    // The player is still inside at nine in the evening, which keeps the shop open; it closes only
    // after they have left.
    WaitFor(At(21));
    expect(true, true, "while there is a guest");
    Put(kStreet, 0);
    Frames(SystemManager::kFrameSlots);
    expect(false, false, "at night");
    Put(kInside, 0);
    Frames(SystemManager::kFrameSlots);
    expect(false, true, "for whoever wants to get out");
    shop.DoorTrigger->OpenStart();
    Frames(30);
    // The sign's place in the door's own axes, after the door has had 30 frames to swing. Either
    // side will do, hence the absolute value.
    const Vec3 sign = shop.DoorTrigger->object->ToLocal(shop.ClosedPlate->Position());
    EXPECT_GT(std::abs(sign.x), 0.9f) << "hangs in the open doorway";
}

} // namespace

// Small children: nobody means them any harm, and they go nowhere with strangers.
#include "Town.h"
#include "actions/Carry.h"
#include "actions/combat/CharacterMelee.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/TalkManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Bubbles.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "events/gangs/YakuzaEventManager.h"
#include "events/invaders/Invaders.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/PoliceManager.h"
#include "npc/following/Following.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/texts/Localize.h"
#include "vehicles/agents/AgentController.h"
#include "world/background/GuestPlace.h"

namespace {

constexpr Vec3 kStreet{82, 0, -60};
// kBoy is an index into ChangeCharacter and the argument of ChangeSelectCharacter; the other three
// are compared with CharacterStatus::ID in Person. The two kinds of number must not be swapped.
constexpr int kBoy = 2, kTrader = 134, kPlaymate = 102, kDoctor = 130;

class SmallChildrenTest : public TownTest {
protected:
    SmallChildrenTest() { Localize::Instance()->CurrentLanguage = "English"; }

    // Throws when no one has the number, so callers can use the reference without a check and a
    // wrong number ends the test at once.
    CharacterStatus& Person(int id) {
        for (CharacterStatus* each : game.world.FindAll<CharacterStatus>(Among::All))
            if (each->ID == id) return *each;
        throw std::out_of_range("nobody has the number");
    }
    // In front of the player, in a quiet street.
    CharacterStatus& Meet(CharacterStatus& who) {
        Put(kStreet, 0);
        who.object->SetActive(true);
        auto& mind = *who.object->Get<CharacterAI>();
        mind.MoveWithNavMesh(kStreet + Vec3{0, 0, 1});
        // Runs at least five rounds, which is ten frames, and then stops as soon as GiveChara is
        // the one wanted. After 30 rounds, or 60 frames, it gives up without a word, so it is the
        // expectations of the caller that have to notice.
        for (int i = 0; i < 5 || (i < 30 && System().m_CharacterStatus->GiveChara != who.object);
             ++i) {
            InterruptFor(mind, 1);
            // Set anew in each round, one unit ahead of the player in the player's own axes, so
            // that steps taken during the last two frames don't add up.
            who.object->Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 1}));
            Frames(2);
        }
        return who;
    }
    // The text has to match in full, and a bubble that is free doesn't count, whatever text it
    // holds.
    bool IsSaid(std::string_view line) const {
        return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return !bubble.IsFree() && bubble.ChatText == line;
        });
    }
    static Object& Player() { return *System().m_Character; }
    // Names the player as the attacker, so whatever answers a blow knows whom to blame. The bare
    // Damage call at the end of the next test leaves the attacker out.
    static void Hit(CharacterStatus& who, float amount = 10) {
        who.m_Health->Damage(
            {.amount = amount, .position = who.object->Position(), .attacker = &Player()});
    }
};

TEST_F(SmallChildrenTest, NobodyIsAfterTheOneWhoIsPlayed) {
    // The change has to come before the health is fetched: Player() gives whoever is played at
    // that moment, and the reference would otherwise stay with the one played before.
    System().ChangeSelectCharacter(kBoy, true);
    const auto& health = *Player().Get<Health>();
    auto& police = *PoliceManager::Instance();
    CharacterStatus& trader = Meet(Person(kTrader));
    Hit(trader);
    EXPECT_TRUE(IsSaid("Now, now. No hitting."));
    Object& officer = *StudentManager::Instance()->Polices[0];
    officer.Get<CharacterAI>()->MoveWithNavMesh(kStreet + Vec3{1, 0, 2});
    // The cases run in this order in one world and nothing is undone between them. The officer
    // already struck and the robot already there are still around when the later cases are
    // checked.
    const struct {
        const char* what;
        std::function<void()> begin;
    } kCases[] = {
        {"an officer is struck", [&] { Hit(*officer.Get<CharacterStatus>()); }},
        {"is reported", [&] { EXPECT_FALSE(police.KeikanChase(false, &Player())); }},
        {"more police are called", [&] { police.PoliceDie(&Player()); }},
        {"somebody is sent", [&] { AttackStart(*trader.object->Get<CharacterAI>(), Player()); }},
        {"a robot comes",
         [&] {
             AddInvader(game.world.Add("Enemies"), EnemyType::Hokou2A, kStreet + Vec3{3, 0, 3});
         }},
        {"a wheel comes", [&] {
             AddInvader(game.world.Add("Enemies"), EnemyType::Robo_Tire, kStreet + Vec3{-3, 0, 3});
         }}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.what);
        each.begin();
        // Each case gets 180 frames, time enough for someone to take aim and reach the player
        // before the checks.
        Frames(30 * 6);
        // Looks at every mind found and not just the one a case has stirred up, so a bystander who
        // joins in fails the test too.
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
            EXPECT_NE(mind->GetAttacker(), &Player()) << mind->object->name;
        EXPECT_EQ(health.m_CurrentHealth, health.m_MaxHealth);
    }
    EXPECT_TRUE(police.PoliceObjs.empty());
    // The counterpart to the checks above: damage without an attacker does lower the health, so
    // full health up to here doesn't come from a player who can't be hurt at all.
    Player().Get<Health>()->Damage({.amount = 10}); // a fall, say
    EXPECT_LT(health.m_CurrentHealth, health.m_MaxHealth);
}

TEST_F(SmallChildrenTest, AGangLetsThemPassAndCanBeBeaten) {
    System().ChangeSelectCharacter(kBoy, true);
    auto& gang = *YakuzaEventManager::Instance();
    Put(PointNamed("KumityouObj").Position() + Vec3{0, 0, 2}, 0);
    gang.Enter(YakuzaEventManager::Kumityo);
    Frames(30 * 8);
    // Counted because the loop would pass without checking anything if no name matched; the
    // expectation of exactly one below rules that out.
    int standing = 0;
    for (CharacterAI* mind : game.world.FindAll<CharacterAI>()) {
        if (mind->object->name.find("Kumityo") == std::string::npos) continue;
        ++standing;
        EXPECT_FALSE(mind->isAttacker());
        // The amount is 100000, so that a single blow is enough and the words of defeat can be
        // looked for straight away.
        Hit(*mind->m_CharacterStatus, 1e5f);
        EXPECT_FALSE(mind->IsAlive());
        EXPECT_TRUE(IsSaid("You win, little champ!"));
    }
    EXPECT_EQ(standing, 1);
    EXPECT_EQ(Player().Get<Health>()->m_CurrentHealth, Player().Get<Health>()->m_MaxHealth);
}

TEST_F(SmallChildrenTest, TheyGoNowhereWithTheirBestFriendEither) {
    CharacterStatus& child = Person(kPlaymate);
    // The ID of whoever is played is the index into the child's Likability, which is why it is
    // read here and not written as a number.
    const int player = System().m_CharacterStatus->ID;
    // Set to 100 so that a refusal can't be put down to too little liking.
    child.Likability[size_t(player)] = 100;
    const auto& mind = *child.object->Get<CharacterAI>();
    for (const char* tile : {"talk.Comeon", "talk.Wait", "talk.HoldHands", "talk.Carry"}) {
        SCOPED_TRACE(tile);
        // Needed for each tile: the child has to be the one before the player again when Talk is
        // pressed.
        Meet(child);
        Press("Talk");
        Click(tile);
        EXPECT_TRUE(IsSaid("I have to ask my teacher."));
        EXPECT_FALSE(IsFollowing(mind) || mind.isHoldHands || Player().Get<Carry>()->m_Active);
    }
    EXPECT_FALSE(StudentManager::Instance()->CallFriend(child));
    auto& boy = *System().ChangeCharacter[kBoy]->Get<CharacterAI>();
    // Shows that IsFollowing can turn true, for without this the refusals above might only mean
    // that it never does. The boy differs from the playmate in being one of ChangeCharacter.
    DefendStart(boy, Player(), true);
    EXPECT_TRUE(IsFollowing(boy)) << "those who can be played belong together";
}

TEST_F(SmallChildrenTest, WhoeverStrikesThemOrAnAnimalIsToldToStop) {
    const struct {
        Object& victim;
        const char* words;
    } kCases[] = {{*Person(kPlaymate).object, "Stop it! No hitting the little ones!"},
                  {AddCharacter(game.world.Add("Animals"), "Kitten_Mochi", kStreet),
                   "Stop that! Be nice to animals!"}};
    for (const auto& [victim, words] : kCases) {
        SCOPED_TRACE(words);
        auto& status = *victim.Get<CharacterStatus>();
        Meet(status);
        // The doctor serves as witness in both cases, so his place and his StopTalkWait are set
        // afresh each time round.
        auto& witness = *Person(kDoctor).object->Get<CharacterAI>();
        witness.MoveWithNavMesh(kStreet + Vec3{2, 0, 2});
        witness.StopTalkWait = 0;
        // Noted before the first blow and compared after the last: the words are the whole
        // outcome, with no loss of liking and no loss of health.
        const int liking = status.LikingOf(System().m_CharacterStatus->ID);
        // Up to nine blows of 20 frames each, ending early once the words are there. The victim is
        // put back 0.8 ahead every time, since one who has moved off would be missed.
        for (int i = 0; i < 9 && !IsSaid(words); ++i) {
            victim.Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 0.8f}));
            Press("Fire");
            Frames(20);
        }
        EXPECT_TRUE(IsSaid(words));
        EXPECT_EQ(status.LikingOf(System().m_CharacterStatus->ID), liking);
        // A victim without health passes; one that has it must still have all of it.
        EXPECT_TRUE(!status.m_Health ||
                    status.m_Health->m_CurrentHealth == status.m_Health->m_MaxHealth);
    }
}

TEST_F(SmallChildrenTest, NobodyFightsInTheKindergarten) {
    const auto& controls = *System().controls;
    auto& hands = *Player().Get<Inventory>();
    Put({141, 0, -118}, 0); // in the street before it
    hands.PickupItem(hands.Types->Find("Katana")->m_ID, 1, true, true);
    Frames(5);
    // Taken outside first, with the Katana in hand, so that what is refused inside can only come
    // from the place.
    EXPECT_TRUE(controls.IsAvailable("Fire") && CanFight(Player()));
    EXPECT_FALSE(hands.IsEmptyHanded());
    for (const Vec3 place : {Vec3{141, 0, -104}, Vec3{141, 0.2f, -93}}) {
        Put(place, 0);
        Frames(60);
        EXPECT_FALSE(controls.IsAvailable("Fire") || controls.IsAvailable("Weapon"));
        EXPECT_FALSE(CanFight(Player()));
        EXPECT_TRUE(hands.IsEmptyHanded());
    }
    game.JumpTo("Tue 11:00");
    Frames(2);
    size_t guests = 0, spared = 0;
    Ref<Object> child;
    for (const GuestPlace* place : game.world.FindAll<GuestPlace>(Among::All)) {
        // Counts only figures that are active at this hour and whose place lies in the
        // kindergarten; the search itself covers inactive ones as well.
        if (!place->Figure->IsActive() || !IsIn("Kindergarten", place->object->Position()))
            continue;
        ++guests;
        if (!SparedAbove(*place->Figure)) continue;
        if (spared++ == 0) child = place->Figure; // who strolls comes last
    }
    // With no guests at all, guests - 1 wraps round to the largest size_t while spared is 0, so an
    // empty kindergarten fails here too.
    EXPECT_EQ(spared, guests - 1) << "all but their teacher";
    ASSERT_TRUE(child);

    // Turned by 180, the player has lower z ahead: the child is put at about -113.2, farther from
    // the two places tried above.
    Put({141, 0, -112.5f}, 180); // nor does a blow outside do anything to one without a mind
    Person(kDoctor).object->Get<CharacterAI>()->MoveWithNavMesh({143, 0, -114});
    constexpr const char* kWords = "Stop it! No hitting the little ones!";
    for (int i = 0; i < 9 && !IsSaid(kWords); ++i) {
        child->SetPosition(Player().ToWorld({0, 0, 0.7f}));
        Press("Fire");
        Frames(20);
    }
    EXPECT_TRUE(IsSaid(kWords));
}

TEST_F(SmallChildrenTest, NobodyTellsThemWhereToyWeaponsAre) {
    game.JumpTo("Tue 08:00");
    // Clears the text first, so that only a message from this start and the 45 frames after it
    // counts.
    const auto isTold = [&] {
        System().messages->messtr.clear();
        OwnedWeapons::Instance()->Started(); // as when a game begins
        Frames(45);
        return !System().messages->messtr.empty();
    };
    Put(kStreet, 0);
    EXPECT_TRUE(isTold());
    Put({141, 0, -104}, 0); // their kindergarten
    EXPECT_FALSE(isTold());
    System().ChangeSelectCharacter(kBoy, true);
    // The same street as in the first call, where the message did come; only the one who is played
    // has changed.
    Put(kStreet, 0);
    EXPECT_FALSE(isTold());
}

// One of them strikes at somebody else.
TEST_F(SmallChildrenTest, NoBlowHitsTheOneWhoIsPlayedAndStandsInTheWay) {
    System().ChangeSelectCharacter(kBoy, true);
    CharacterStatus& trader = Meet(Person(kTrader));
    // The cast gives null if the trader holds something other than a melee item, and the assertion
    // stops the test before that is used.
    auto* fist = dynamic_cast<CharacterMelee*>(trader.object->Get<Inventory>()->GetCurrentItem());
    ASSERT_TRUE(fist);
    // Turned towards the player, so that the player really stands in the way of the blow.
    trader.object->Get<CharacterController>()->SetRotation(
        Facing(Player().Position() - trader.object->Position()));
    // Started on the item itself and not through AttackStart, so the trader has not been set on
    // the player.
    ASSERT_TRUE(fist->TryUse());
    Frames(60);
    EXPECT_EQ(Player().Get<Health>()->m_CurrentHealth, Player().Get<Health>()->m_MaxHealth);
}

TEST_F(SmallChildrenTest, TheyLiftSomebodyBiggerOnlyOffTheGround) {
    System().ChangeSelectCharacter(kBoy, true);
    auto& carry = *Player().Get<Carry>();
    auto& pupil = Meet(*System().ChangeCharacter[0]->Get<CharacterStatus>());
    pupil.Likability[100] = 100;
    Press("Talk");
    Click("talk.Carry");
    EXPECT_FALSE(carry.m_Active);
    EXPECT_TRUE(carry.IsTooHeavy(*pupil.object));
    // The next one in ChangeCharacter can be lifted, so the boy isn't simply refused everybody.
    EXPECT_FALSE(carry.IsTooHeavy(*System().ChangeCharacter[kBoy + 1]));
    pupil.m_Health->InstantDeath();
    Frames(70);
    // The hips tell where the body has come to lie after 70 frames; the place where the pupil
    // stood may be some way off.
    const Vec3 hips = pupil.object->Get<RagdollGenerater>()->GetHipTrm()->Position();
    // Puts the player 1.8 short of the hips along z and facing them, which leaves room for the
    // short walk that follows.
    Put({hips.x, 0, hips.z - 1.8f}, 0);
    Walk(0.3f, 0.5f); // whoever stops sees who lies there
    Press("Action");
    // The very pupil who was refused while standing is now carried.
    EXPECT_EQ(carry.m_CarryObject, pupil.object);
}

} // namespace

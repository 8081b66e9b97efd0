// One game in which every trophy is won, one after the other, with saving and loading in between.
#include "Brawler.h"
#include "TownLife.h"
#include "actions/Carry.h"
#include "actions/CharacterRespawner.h"
#include "actions/combat/EnemyReplaceTrigger.h"
#include "characters/CharacterStatus.h"
#include "core/menus/Menus.h"
#include "core/places/TownMap.h"
#include "core/trophies/JetAoiTrophyTrigger.h"
#include "events/beach/BeachBBQManager.h"
#include "events/boxing/KickBoxingManager.h"
#include "events/challenges/JiraiEventManager.h"
#include "events/cooking/KateikaManager.h"
#include "events/heroes/SentaiManager.h"
#include "events/invaders/UFOManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/kit/GetTriggerCollection.h"
#include "events/night/HoneoManager.h"
#include "events/robbers/GoutouManager.h"
#include "events/scrubs/ScrubManager.h"
#include "events/suits/BlackSheckersManager.h"
#include "events/tag/KinkaiManager.h"
#include "events/teddies/Event_TeddyShowBegin.h"
#include "events/waterway/SuiroGaikotuManager.h"
#include "events/wedding/ChapelEventManager.h"
#include "kit/characters/items/Inventory.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "props/ItemSub.h"
#include "props/items/GiveItem.h"
#include "props/items/ItemManager.h"
#include "vehicles/fleet/CarManager.h"
#include "world/breaking/HouseBreak.h"

namespace {

using enum Trophy::ID;

constexpr float kStrong = 900;   // arms after long training
constexpr float kHealthy = 5000; // with a bite between the blows
constexpr float kBeside = 2.5f;  // metres
constexpr float kShot = 10;      // of health

// Holds one method for each deed and the helpers they share. All deeds are done in the order of
// kDeeds within a single game, so clothes, money, place and trophies carry over from one to the
// next, and a deed should leave the player able to begin another.
class AllTrophiesSlow : public TownLifeTest {
protected:
    using Foes = std::vector<Ref<Object>>;
    // The first three letters of when must be the day, because the test cuts them off to notice a
    // new one. wins needs at least one trophy, as its first gives the trace its name.
    struct Deed {
        const char* when;
        void (AllTrophiesSlow::*Do)();
        std::vector<Trophy::ID> wins;
    };
    static const std::vector<Deed> kDeeds;

    // Somebody dead is respawned first, so that health and strength go to a living player. Both
    // are given to whoever is played at the moment, so this has to be called again after a change
    // of character, as in Rampage.
    void BeWell() {
        if (!Player().Get<Health>()->IsAlive()) Player().Get<CharacterRespawner>()->SpawnThere();
        Troupe::Weaken(Player(), kHealthy);
        System().m_CharacterStatus->ArmStrength = kStrong;
    }
    // Counts 30 frames as a second, so the default of 10 gives up after 300 frames. The deeds may
    // ignore the result, since the test looks at every expected trophy once the deed is over.
    bool WaitFor(Trophy::ID trophy, int seconds = 10) {
        for (int i = 0; i < seconds * 30 && !HasWon(trophy); ++i) Frames(1);
        return HasWon(trophy);
    }
    void GetUp() {
        Player().Get<Sit>()->StopAbility();
        Frames(30);
    }

    // The nearest of those who stand and can be hit.
    bool StrikeDown(const std::function<Foes()>& foes, const std::function<bool()>& isWon,
                    float seconds) {
        // Lives outside the lambda because next returns a reference to it. Each call fills it
        // anew, so foes that have gone or become invincible since the last one drop out.
        Troupe standing;
        const auto next = [&]() -> const Troupe& {
            standing.members = foes();
            // Drops empty Refs as well, which lets callers hand over lists in which some foes no
            // longer exist.
            std::erase_if(standing.members, [](const Ref<Object>& foe) {
                const auto* health = foe ? foe->Get<Health>() : nullptr;
                return !health || health->m_Invincible;
            });
            return standing;
        };
        return Brawler{.game = game, .leaps = kBeside}.Beat(next, isWon, seconds);
    }
    void Fight(Trophy::ID trophy, const std::function<Foes()>& foes, float seconds = 60) {
        EXPECT_TRUE(StrikeDown(
            foes, [&] { return HasWon(trophy); }, seconds));
    }
    // More of them may come meanwhile.
    void Fight(Trophy::ID trophy, const Foes& foes, float seconds = 60) {
        // Holds foes by reference and copies it at each call. A manager's own list therefore shows
        // those who join during the fight, while one built in the call, like the pair in Wedding,
        // stays as it was. Either outlives the lambda, as Fight returns only when the fight is
        // over.
        const auto all = [&] { return foes; };
        Fight(trophy, std::function<Foes()>(all), seconds);
    }
    // Whoever is after the player.
    void FightAt(Vec3 place, Trophy::ID trophy) {
        Put(place, 0);
        Frames(90);
        // The search runs anew each time a target is wanted, so whoever starts to attack during
        // the fight is included and whoever stops is left alone.
        Fight(trophy, [&] {
            Foes all;
            for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
                if (mind->isAttacker()) all.emplace_back(mind->object);
            return all;
        });
    }

    // On the player's own seat, from where one sees the blackboard.
    void AttendLesson(Trophy::ID trophy, int seconds) {
        SitDownOn(*System().m_CharacterStatus->MySeat);
        WaitFor(trophy, seconds);
        GetUp();
    }
    void Japanese() { AttendLesson(SitMySeat, 90); }
    void English() { AttendLesson(Jugyou_Eigo, 20); }
    void SitIn(const char* room, Trophy::ID trophy) {
        SitDownIn(room);
        // Of the seats used through here, only those at the computers need Action once more after
        // sitting down.
        if (trophy == Jugyou_PC) Press("Action");
        WaitFor(trophy);
        GetUp();
    }
    void Kitchen() { SitIn("kateika.", Jugyou_Kateika_Ankou); }
    void Computers() { SitIn("pc.", Jugyou_PC); }
    void Sports() {
        Dress("Gym");
        Click("close");
        RunThrough("TrophyTrigger.marathon");
        Dress("Ballet");
        Click("close");
        RunThrough("TrophyTrigger.ballet");
        Put({69, 2, 152}, 90);
        Press("Action");
        Put({88, 2, 158}, 0);
        WaitFor(Jugyou_Taiiku_Swim);
    }
    // Shows that AliceLarge is won in the open and not indoors: Big is pressed twice after Small
    // inside the room, without the trophy, and once more outside, with it.
    void Wonderland() {
        Dress("Alice");
        Click("close");
        Press("Small");
        WaitFor(AliceSmall);
        Press("Big");
        Frames(150);
        // Remembered so that the player can be put back here once the trophy is won outside.
        const Vec3 room = Player().Position();
        Press("Big");
        Frames(150);
        EXPECT_FALSE(HasWon(AliceLarge)) << "below a ceiling";
        Put({82, 0, -60}, 0);
        Press("Big");
        WaitFor(AliceLarge);
        // Shrinks the player again before the way back into the room, where there is a ceiling.
        Press("Small");
        Frames(150);
        Put(room, 0);
        Dress("SeihukuA");
        Click("close");
    }
    void Archery() {
        Put({70, 0.2f, 194}, 0); // before the wall where the bow hangs
        Press("Action");
        Frames(60);
        Put({74, 0.2f, 188}, 90);
        for (int shot = 0; shot < 10 && !HasWon(KyudoMato); ++shot) {
            // Aims one step further with each arrow: the first flies at pitch 0, the second at -1,
            // the tenth at -9. The loop ends at the first hit.
            System().cameras->m_CameraController->Pitch = float(-shot);
            Press("Fire");
            Frames(60);
        }
        // The bow is put away, or the player would go into the next deeds with it in hand.
        Player().Get<Inventory>()->UnequipCurrentItem();
        Frames(60);
    }

    // Each ride is boarded by pressing Action until Sit becomes active, at most 1200 times,
    // because a seat need not be within reach at the first press. Instead of GetUp, a short walk
    // ends each of these rides before the next stand.
    void Rides() {
        for (const auto& [stand, trophy] :
             {std::pair{Vec3{-140, 8.04f, -118.5f}, Yuenchi_Kanransya},
              {Vec3{-111, 7.8f, -144.8f}, Yuenchi_CoffeeCup},
              {Vec3{-174, 7.8f, -179.6f}, Yuenchi_FreeFall},
              {Vec3{-197, 9.2f, -46}, Yuenchi_JetCoaster},
              {Vec3{-182, 7.86f, -113}, Yuenchi_SwanBoat}}) {
            Put(stand, -90);
            for (int i = 0; i < 1200 && !Player().Get<Sit>()->m_Active; ++i) Press("Action");
            WaitFor(trophy);
            Frames(30);
            Walk(0.7f, -1);
            Frames(40);
        }
        SitIn("teddy_in.", Yuenchi_Teddy);
    }
    void HauntedHouse() {
        for (const Trophy::ID trophy : {ObakeIsu, ObakeKagami, ObakeKanoke, ObakeMokuba}) {
            // The name of the trophy is also the name of the child below Points that marks its
            // place, so the two have to be renamed together.
            const std::string name(NameOf(trophy));
            Put(game.world.Find("Points")->Child(name)->Position() + Vec3{1.2f, 0, 0}, 180);
            Press("Action");
            WaitFor(trophy);
            Frames(30);
            Walk(0.2f, -1);
            Frames(60);
        }
    }
    void Sushi() {
        Put(Seat("sushi_main.3").object->Position() + Vec3{0, -0.5f, 0.8f}, 180);
        Press("Action");
        // The answers take a while to appear, so answer4 is awaited for up to 150 frames before it
        // is clicked.
        for (int i = 0; i < 150 && !CanClick("answer4"); ++i) Frames(1);
        Click("answer4");
        WaitFor(Sushiya_Eat);
        Frames(60);
        GetUp();
    }
    void Runner() {
        const Object& runner = *game.world.FindFirst<JetAoiTrophyTrigger>()->object;
        // Set again in each round to 1 beside and 2 behind, measured in the runner's own axes, so
        // the player keeps up however the runner moves and turns.
        for (int i = 0; i < 30 && !HasWon(JetAoiRun); ++i)
            Put(runner.ToWorld({1, 0, -2}), runner.Angles().y);
    }
    // Takes three talks in this order: the first wins FindZeruvDuru, the second accepts the search
    // with answer1, and the last, after all hiding places have been visited, brings the brushes
    // back.
    void Brushes() {
        TalkTo("MobGirl_Zeruv_139");
        Click("close"); // of her congratulations
        TalkTo("MobGirl_Zeruv_139");
        Click("answer1");
        for (const Ref<Object>& hiding : ScrubManager::Instance()->SpawnPoints) {
            // Starts 1.3 before the hiding place, facing it, so that the short walk leads over it.
            Put(hiding->Position() + Vec3{0, 0, -1.3f}, 0);
            Walk(0.7f);
        }
        TalkTo("MobGirl_Zeruv_139");
        Frames(90);
    }

    // Two runs with one car. The first gives 25 seconds of gas for Car230kmh, which only the test
    // checks; the second has 8 seconds to get from the ramp onto the roof.
    void Cars() {
        Object& fast = Car("SportsCar");
        GetIn(fast);
        PutVehicle(fast, {1275, 23.4f, 1503}, -90);
        GiveGas(30 * 25);
        PutVehicle(fast, {225, 0.1f, 95.6f}, -90); // up the ramp
        GiveGas(30 * 8);
        // Checked here as well, because the position in the message tells how far and how high the
        // car came.
        EXPECT_TRUE(HasWon(CarSchoolRoof))
            << TextOf(fast.Position().x) << " " << TextOf(fast.Position().y);
        // Leaves the car, as the next deed starts on foot.
        Drive().StopAbility();
        Frames(30);
    }
    void Waterway() {
        Wade({1, 2, 3, 4});
        Put({291, -0.8f, 55}, 0);
        Frames(90);
        Fight(SuiroGaikotu, SuiroGaikotuManager::Instance()->cast.members);
    }
    // Being put onto each bomb's place is enough; nothing has to be pressed.
    void Bombs() {
        for (const Ref<Object>& bomb : JiraiEventManager::Instance()->Jirais1)
            Put(bomb->Position(), 0);
    }

    void Fish() {
        Put({22.5f, 4.15f, 96.9f}, 180);
        Frames(90);
        Fight(Event_Ankou, KateikaManager::Instance()->Ankous);
    }
    void Moths() {
        Put({-13.5f, 0.12f, -21}, -90);
        // Waits 13 seconds at this place before the first blow; after that up to 300 slaps are
        // tried.
        Frames(30 * 13);
        for (int i = 0; i < 300 && !HasWon(Event_Ga); ++i) SlapMoth();
    }
    void LostHeroine() {
        Put({-27, 0, -122}, 0);
        Frames(90);
        auto& arms = *Player().Get<Carry>();
        // The burden is given to Carry directly, so it must be set before StartAbility, which
        // picks up what is set here.
        arms.m_CarryObject = SentaiManager::Instance()->RangerWhite;
        arms.StartAbility();
        // Only x and z are taken from the middle of the exit, since the middle of a box may hang
        // above the ground.
        const Vec3 exit = TownMap::Instance()->BoundsOf("SentaiMaigoExitTrigger").Center();
        Put({exit.x, 0, exit.z}, 0);
        // Set down only now, after the move, so that she is let go inside the exit.
        arms.StopAbility(true);
    }
    void BeachParty() {
        Put({48, -1, -242}, 180);
        Frames(150);
        Fight(Event_PartyPeople, BeachBBQManager::Instance()->cast.members);
    }
    void Wedding() {
        Put({280.7f, 8.62f, -192}, 180);
        Frames(150);
        const auto& wedding = *ChapelEventManager::Instance();
        Fight(Event_Wedding1, Foes{wedding.Hanamuko, wedding.Hanayome});
    }
    void NightSchool() {
        Put({66, 4.15f, 101}, 180);
        Frames(90);
        HoneoManager& night = *HoneoManager::Instance();
        // Puts the player 1.2 before the figure and turned by 180 degrees against it, so that the
        // two face each other. Each figure is woken right before its own group is fought.
        const auto wake = [&](const EnemyReplaceTrigger& figure) {
            const Object& asleep = *figure.object;
            Put(asleep.Position() + asleep.Forward() * 1.2f, asleep.Angles().y + 180);
        };
        wake(*night.HoneoFreezeObj);
        Fight(Event_Gaikotu, night.cast.members);
        wake(*night.TyoukokuFreezeObj);
        Fight(Event_Zou, night.statues.members);
    }
    void SuitedFighters() {
        Put({389, 6.3f, 208}, 0);
        Frames(90);
        Fight(BlackSheckerLV1, BlackSheckersManager::Instance()->cast.members);
    }
    void DancingBears() {
        Put({-103.5f, 7.9f, -64.5f}, 0);
        Walk(1.2f);
        Frames(30 * 8);
        Fight(Event_TeddyShowClear, Event_TeddyShowBegin::Instance()->teddys.members);
    }
    void Boxing() {
        Put({-30, 0.2f, 92}, -90);
        Frames(60);
        Put({-35, 0.2f, 93.5f}, -90);
        Frames(30);
        const auto& fighters = KickBoxingManager::Instance()->Members;
        // Copied into Foes, so this list is fixed when the fight begins.
        Fight(KickBox, Foes(fighters.begin(), fighters.end()));
    }
    void Himawari() {
        // Goes through the house floor by floor, at heights 0, 5.1 and 9.3, with 30 frames on
        // each, before the fight at the top.
        for (const Vec3 room : {Vec3{-24, 0, 160}, {-30, 5.1f, 170}, {-25, 9.3f, 170}}) {
            Put(room, 0);
            Frames(30);
        }
        FightAt({-12, 9.3f, 170}, Event_Yakuza);
    }
    void Tower() {
        const Vec3 shop{-3, 0, 250};
        Put(shop, 0);
        Frames(60);
        // Breaks whatever can be broken within 20 of the shop, then leaves 10 seconds for what
        // follows from it before the fight begins elsewhere.
        for (HouseBreak* each : game.world.FindAll<HouseBreak>(Among::All))
            if (Distance(each->object->Position(), shop) < 20) each->Break(shop);
        Frames(30 * 10);
        FightAt(PointNamed("KumityouMomoPoints").Position(), Event_Momogumi);
    }
    void Hideout() {
        for (const Vec3 room : {Vec3{290, 60.6f, 522}, {303, 60.6f, 522}, {273, 60.6f, 510}}) {
            Put(room, 0);
            Frames(30);
        }
        FightAt({273, 60.6f, 533}, MomogumiInside);
        Frames(50);
        Click("done"); // is told of the reward
        // Back to the open place that Wonderland uses too, so the next deed doesn't begin in the
        // hideout.
        Put({82, 0, -60}, 0);
    }

    // Its guards may be in the way.
    void TakeNextBar(const KinkaiManager& tag) {
        // The cast holds bars and guards alike; only a bar has a GetTriggerCollection.
        const auto bar = std::ranges::find_if(tag.cast.members, [](const Ref<Object>& each) {
            return each && each->Get<GetTriggerCollection>();
        });
        // Guards the access to bar below. It leaves only this method, so the loop in GoldBars
        // still goes on to its next try.
        ASSERT_NE(bar, tag.cast.members.end());
        BeWell();
        // Beside the bar and a little lower, from where the walk leads onto it.
        Put((*bar)->Position() + Vec3{0, -0.6f, -1.5f}, 0);
        Walk(0.7f);
    }
    void GoldBars() {
        const KinkaiManager& tag = *KinkaiManager::Instance();
        for (const auto& [trophy, level] :
             {std::pair{OnigokoLV1, "answer1"}, {OnigokoLV2, "answer2"}, {OnigokoLV3, "answer3"}}) {
            TalkTo("TeddyBearSS_Oni(TPC(Green");
            Click(level);
            Put({-11.5f, 0, -72}, 0);
            Frames(90);
            // Allows twice as many tries as there are bars, for a guard may spoil some: with a
            // Total of 10, ten of twenty may fail.
            for (int i = 0; i < 2 * tag.Total && tag.Count < tag.Total; ++i) TakeNextBar(tag);
            EXPECT_EQ(tag.Count, tag.Total);
            // The trophy is handed over in this second talk, so it is looked for only afterwards.
            TalkTo("TeddyBearSS_Oni(TPC(Green");
            EXPECT_TRUE(HasWon(trophy));
            Frames(60);
        }
    }
    void Robbers() {
        // The clothes come before the first Press of Mission and serve all three levels.
        Dress("Keikan");
        Click("close");
        for (const auto& [trophy, level] :
             {std::pair{GoutouLV1, "answer1"}, {GoutouLV2, "answer2"}, {GoutouLV3, "answer3"}}) {
            BeWell();
            Press("Mission");
            Click(level);
            Put({7.5f, 0, -20}, 180);
            Fight(trophy, GoutouManager::Instance()->cast.members, 200);
            Frames(90);
        }
    }
    // Hits every living invader with kShot once in 15 frames, which is 20 health a second. Seconds
    // are doubled to get the number of rounds, so 60 seconds make 120. The player is named as
    // attacker.
    void ShootDown(Trophy::ID trophy, const Troupe& invaders, int seconds) {
        for (int i = 0; i < seconds * 2 && !HasWon(trophy); ++i) {
            Frames(15);
            // A copy, because a list that grows while it is walked through would leave the loop
            // with invalid iterators.
            const auto all = invaders.members; // grows meanwhile
            for (const Ref<Object>& each : all)
                if (each && each->Get<Health>()->IsAlive())
                    each->Get<Health>()->Damage({.amount = kShot, .attacker = &Player()});
        }
    }
    void Saucer() {
        Frames(60);
        ShootDown(Event_UFO, UFOManager::Instance()->cast, 60);
    }
    void Invasions() {
        for (const auto& [trophy, button] :
             {std::pair{UFOmissionStage1, "invasion1"}, {UFOmissionStage2, "invasion2"}}) {
            BeWell();
            // An invasion is started from the list of trophies, where each stage has its own
            // button.
            System().menus->ShowTrophies();
            Frames(2);
            Click(button);
            Click("answer1");
            ShootDown(trophy, UFOMissionManager::Instance()->cast, 240);
            Frames(30 * 14);
        }
    }

    // Pays for flowers what the trophies have brought.
    void Flowers() {
        CharacterStatus& giver = *System().m_CharacterStatus;
        const auto flowers = ItemManager::Instance()->Find("HanatabaWhite");
        for (Object* pupil : StudentManager::Instance()->Pupils())
            for (int i = 0; i < 10 && !HasWon(LikePlus500); ++i) {
                System().MoneyAddPay(-flowers->value, true);
                // A new item for each gift, which is then found at the end of the giver's items.
                giver.AddItem(std::make_shared<ItemSub>(*flowers));
                giver.GiveChara = *pupil;
                GiveItem(giver, giver.items->back());
                // After the fifth and the tenth gift the game gets as many frames as the test
                // allows after a deed, so that trophies are noticed and no more flowers are bought
                // than needed.
                if (i % 5 == 4) Frames(SystemManager::kFrameSlots);
            }
        // Shows that the earlier trophies paid for all of it; moved to an earlier day, this deed
        // could run into debt.
        EXPECT_GE(giver.Money, 0);
    }
    // In one day, among the pupils, by somebody who has no friends to lose.
    void Rampage() {
        // From here on somebody else is played, so the player first leaves the seat, and BeWell is
        // repeated for the new character.
        System().ChangeSelectCharacter(0, true); // who sits in class
        Frames(60);
        Walk(0.2f, -1);
        Frames(40);
        BeWell();
        Foes people;
        for (const CharacterAI* mind : game.world.FindAll<CharacterAI>())
            if (!mind->IsPlayed()) people.emplace_back(mind->object);
        // The last two to come end the rampage. The smaller losses of liking are passed on the way
        // and checked by the test.
        const auto isDone = [&] { return HasWon(Kill_100over) && HasWon(LikeMinus1000); };
        // Up to 80 times the player is put beside a random person and fights there for at most 10
        // seconds, so the victims needn't be within reach of one another.
        for (int place = 0; place < 80 && !isDone(); ++place) {
            Put(Game::Instance().random.OneOf(people)->Position(), 0);
            StrikeDown([&] { return people; }, isDone, 10);
        }
    }
};

// The week of somebody who misses nothing.
const std::vector<AllTrophiesSlow::Deed> AllTrophiesSlow::kDeeds = {
    {"Mon 07:30", &AllTrophiesSlow::Runner, {JetAoiRun}},
    {"Mon 08:41", &AllTrophiesSlow::Japanese, {SitMySeat, Jugyou_Kokugo}},
    {"Mon 09:50", &AllTrophiesSlow::English, {Jugyou_Eigo}},
    {"Mon 10:45",
     &AllTrophiesSlow::Sports,
     {Jugyou_Taiiku_Marathon, Jugyou_Taiiku_Ballet, Jugyou_Taiiku_Swim}},
    {"Mon 11:10", &AllTrophiesSlow::Wonderland, {AliceSmall, AliceLarge}},
    {"Mon 13:20", &AllTrophiesSlow::Kitchen, {Jugyou_Kateika_Ankou}},
    {"Mon 14:20", &AllTrophiesSlow::Computers, {Jugyou_PC}},
    {"Mon 15:05", &AllTrophiesSlow::Archery, {KyudoMato}},
    {"Mon 15:35", &AllTrophiesSlow::Moths, {Event_Ga}},
    {"Mon 17:05", &AllTrophiesSlow::LostHeroine, {Event_LostPerson}},
    {"Mon 17:45", &AllTrophiesSlow::BeachParty, {Event_PartyPeople}},
    {"Mon 18:30", &AllTrophiesSlow::Wedding, {Event_Wedding1}},
    {"Mon 19:30", &AllTrophiesSlow::NightSchool, {Event_Gaikotu, Event_Zou}},
    {"Mon 21:00", &AllTrophiesSlow::Saucer, {Event_UFO}},
    {"Tue 08:40", &AllTrophiesSlow::Fish, {Event_Ankou}},
    {"Tue 10:00",
     &AllTrophiesSlow::Rides,
     {Yuenchi_Kanransya, Yuenchi_CoffeeCup, Yuenchi_FreeFall, Yuenchi_JetCoaster, Yuenchi_SwanBoat,
      Yuenchi_Teddy}},
    {"Tue 11:30", &AllTrophiesSlow::Sushi, {Sushiya_Eat}},
    {"Tue 12:00",
     &AllTrophiesSlow::HauntedHouse,
     {ObakeIsu, ObakeKagami, ObakeKanoke, ObakeMokuba}},
    {"Tue 13:00", &AllTrophiesSlow::DancingBears, {Event_TeddyShowClear}},
    {"Tue 14:00", &AllTrophiesSlow::Boxing, {KickBox}},
    {"Tue 15:00", &AllTrophiesSlow::Waterway, {Suiro, SuiroGaikotu}},
    {"Tue 16:00", &AllTrophiesSlow::SuitedFighters, {BlackSheckerLV1}},
    {"Tue 17:00", &AllTrophiesSlow::Bombs, {JiraiJokyo}},
    {"Wed 09:00", &AllTrophiesSlow::Brushes, {FindZeruvDuru, ScrubCollect}},
    {"Wed 11:00", &AllTrophiesSlow::Cars, {Car230kmh, CarSchoolRoof}},
    {"Wed 13:00", &AllTrophiesSlow::Himawari, {Event_Yakuza}},
    {"Wed 15:00", &AllTrophiesSlow::Tower, {Event_Momogumi}},
    {"Wed 16:00", &AllTrophiesSlow::Hideout, {MomogumiInside}},
    {"Thu 10:00", &AllTrophiesSlow::GoldBars, {OnigokoLV1, OnigokoLV2, OnigokoLV3}},
    {"Thu 13:00", &AllTrophiesSlow::Robbers, {GoutouLV1, GoutouLV2, GoutouLV3}},
    {"Thu 16:00", &AllTrophiesSlow::Invasions, {UFOmissionStage1, UFOmissionStage2}},
    {"Fri 09:00",
     &AllTrophiesSlow::Flowers,
     {LikePlus100, LikePlus200, LikePlus300, LikePlus400, LikePlus500}},
    {"Fri 10:00",
     &AllTrophiesSlow::Rampage,
     {Kill_100over, LikeMinus100, LikeMinus500, LikeMinus1000}}};

TEST_F(AllTrophiesSlow, AreWonInOneGame) {
    // Starts as the day of the first deed, so nothing is saved before it.
    std::string_view day = "Mon";
    for (const auto& [when, Do, wins] : kDeeds) {
        SCOPED_TRACE(std::string(when) + " " + std::string(NameOf(wins.front())));
        const std::string_view today = std::string_view(when).substr(0, 3);
        // exchange stores the new day and returns the old one, so the game is saved and loaded
        // once at each change, before the jump: for Tue, Wed, Thu and Fri.
        if (std::exchange(day, today) != today) SaveAndLoad();
        game.JumpTo(when);
        BeWell();
        // A trophy that is already there would make the check after the deed worthless, and shows
        // that an earlier deed won it by mistake.
        for (const Trophy::ID trophy : wins) EXPECT_FALSE(HasWon(trophy)) << NameOf(trophy);
        (this->*Do)();
        // Lets the game run on a little, so that a trophy earned in the last moment of a deed is
        // counted too.
        Frames(SystemManager::kFrameSlots);
        for (const Trophy::ID trophy : wins) EXPECT_TRUE(HasWon(trophy)) << NameOf(trophy);
    }
    // Loaded once more, so the trophies of the last day must have been saved as well.
    SaveAndLoad();
    std::string missing;
    for (const Trophy& trophy : TrophyManager::Instance()->trophys)
        if (!trophy.Clear && !trophy.Skip) missing += " " + std::string(NameOf(trophy.tID));
    // The names are gathered first, so that one failure lists every trophy that no deed covers.
    // Those marked Skip don't count.
    EXPECT_EQ(missing, "");
}

} // namespace

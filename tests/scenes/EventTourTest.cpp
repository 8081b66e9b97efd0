// Somebody who misses nothing: each day they go to every event, mission and gang at its hour. They
// win it, walk out, are knocked out, load an earlier game or take a nap in the midst of it. For
// longer:
//   TOUR_DAYS=14 build/release/tests/test-scenes --gtest_filter=EventTourSlow.*Days
#include "Town.h"
#include "actions/CharacterRespawner.h"
#include "actions/Sit.h"
#include "core/clock/TownClock.h"
#include "core/menus/Warp.h"
#include "engine/Heap.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "events/boxing/KickBoxingManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/kit/TimedEvent.h"
#include "events/robbers/GoutouManager.h"
#include "events/tag/KinkaiManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/school/StudentManager.h"
#include "persistence/saves/SaveGameManager.h"
#include "scenes/monkey/Monkey.h"
#include "scenes/monkey/Order.h"

namespace {

// Leaving an event means warping here; the check of the pupils starts from here too.
constexpr Vec3 kHome{82, 0, -60};
constexpr float kSeaBed = -21, kSky = 200, kRange = 14; // metres
constexpr float kDeadly = 1e5f, kFrame = 1 / 15.f;
constexpr int kSettled = 2; // days until all is there that stays

enum class Way { Wins, Leaves, Falls, LoadsAGame, Naps, Count };
constexpr int kDays = int(Way::Count); // so that everything ends in every way

// One event of the tour: Begin skips to its hour, warps the player to its place facing yaw, walks
// a little and then calls begin, which does nothing for events that start by themselves.
struct Stop {
    const char* what;
    double hour;
    Vec3 at;
    void (*begin)() = [] {};
    float yaw = 0; // a step that way begins some of them
};

// Sorted by hour, because SkipTo only goes forward: a stop listed too late would cost a whole
// extra day.
constexpr Stop kStops[] = {
    {"cooking lesson", 8.7, {22.5f, 4.15f, 96.9f}, [] {}, 180},
    {"police",
     11,
     {100, 0.2f, -130},
     [] { PoliceManager::Instance()->PoliceDie(System().m_Character.Get()); }},
    {"sushi", 11.6, {99, 0.12f, -24}},
    {"skeletons of the waterway", 12, {291, -0.8f, 55}},
    {"suited fighters", 12.5, {389, 6.3f, 208}},
    {"dancing bears", 13, {-103.5f, 7.9f, -64.5f}},
    {"kick-boxing", 13.5, {-35, 0.2f, 93.5f}, [] { KickBoxingManager::Instance()->EventStart(); }},
    {"Himawari hall", 14, {-24, 0, 160}},
    {"Himawari office", 14.2, {-30, 5.1f, 170}},
    {"Himawari boss", 14.4, {-12, 9.3f, 170}},
    {"hideout", 14.6, {303, 60.6f, 522}},
    {"hideout's boss", 14.8, {273, 60.6f, 533}},
    {"riding club", 15.3, {204, 0, 61.8f}},
    {"moths", 15.8, {-13.5f, 0.12f, -21}},
    {"ball", 16, {123, 0, 262}},
    {"segway", 16.2, {26, 0, 218}, [] {}, 90},
    {"robbers", 16.4, {-7, 0, -21}, [] { GoutouManager::Instance()->EventStart(1); }},
    {"gold bars",
     16.7,
     {-16, 0, -76},
     [] {
         KinkaiManager::Instance()->Agreed = 1;
         KinkaiManager::Instance()->StartMakeObj();
     }},
    {"heroes", 17.2, {-27, 0, -122}},
    {"octopuses", 17.4, {62, 0, -92}, [] { UFOMissionManager::Instance()->EventStart(2); }},
    {"beach party", 17.8, {48, -1.1f, -250.5f}},
    {"wedding", 18.2, {280.6f, 8.62f, -188.5f}},
    {"night school", 19.2, {66, 4.15f, 89}},
    {"saucer", 20.2, {62, 0, -92}},
};

class EventTourSlow : public TownTest {
protected:
    // Looked up at each call, so that no test holds on to a player across the scene load in
    // SaveAndLoad.
    static Object& Player() { return *System().m_Character; }

    // Goes forward to the next time the clock shows that hour. At 18:00, a call for 8.7 gives
    // 31320 - 64800 = -33480 seconds, and a day added makes 52920, or 14.7 hours. After a nap of
    // eight hours the next stop's hour has often passed, and the tour goes on a day later.
    void SkipTo(double hour) {
        const double wait = hour * 3600 - System().clock->GameTime();
        System().clock->JumpBy(wait > 0 ? wait : wait + At(24));
        Frames(2);
    }
    // As travelling does: whoever lies there comes along.
    void GoTo(Vec3 at, float yaw) {
        // Warp takes an object as its goal, so one is made for the occasion and removed again.
        Object& place = game.world.Add("Stop", at);
        place.SetAngles({0, yaw, 0});
        Warp(place);
        place.Destroy();
        Frames(20);
    }
    // Falling, or a lost fight, leaves the player dead. They rise where they lie and are healed,
    // so that one stop's ending does not weaken them for the next.
    void GetUp() {
        if (!Player().Get<Health>()->IsAlive()) Player().Get<CharacterRespawner>()->SpawnThere();
        Player().Get<Health>()->Heal(1000);
    }
    // All who take part or are after the player.
    void BeatEverybody() {
        // Gathers everybody first and strikes afterwards, so that a death which changes a cast
        // cannot upset the loops over it. A foe may be listed twice, as a member and as an
        // attacker, or vanish through another's death; hence the checks before each blow.
        std::vector<Ref<Object>> foes;
        for (const TimedEvent* event : game.world.FindAll<TimedEvent>())
            foes.insert(foes.end(), event->cast.members.begin(), event->cast.members.end());
        if (const Mission* mission = Mission::Current())
            foes.insert(foes.end(), mission->cast.members.begin(), mission->cast.members.end());
        // Finds attackers who belong to no event or mission.
        for (CharacterAI* mind : game.world.FindAll<CharacterAI>())
            if (mind->isAttacker()) foes.emplace_back(mind->object);
        for (const Ref<Object>& foe : foes)
            if (foe && foe->IsActive() && foe != &Player())
                if (auto* health = foe->Get<Health>())
                    health->Damage(
                        {.amount = kDeadly, .position = foe->Position(), .attacker = &Player()});
    }
    void SaveAndLoad() {
        SaveGameManager::Instance()->Save(0, true);
        Frames(10);
        game.scenes.Load("velmaren");
        Frames(10);
    }
    // The hour comes first, so that the player arrives when the event is due. The walk carries
    // them into places that react to someone entering, and the eight seconds let the event get
    // under way before End breaks it off.
    void Begin(const Stop& stop) {
        SkipTo(stop.hour);
        GetUp();
        GoTo(stop.at, stop.yaw);
        Walk(0.9f);
        stop.begin();
        Live(8, kFrame);
    }
    void End(Way way) {
        switch (way) {
        case Way::Wins:
            BeatEverybody();
            break;
        case Way::Leaves:
            GoTo(kHome, 0);
            break;
        case Way::Falls:
            Player().Get<Health>()->Damage({.amount = kDeadly});
            break;
        case Way::LoadsAGame:
            SaveAndLoad();
            break;
        case Way::Naps:
            System().clock->JumpBy(At(8));
            break;
        case Way::Count:
            break;
        }
        // Gives the ending time to play out before ExpectOrder looks for faults.
        Live(8, kFrame);
    }
    void ExpectOrder() {
        EXPECT_EQ(FaultsIn(game, kSeaBed, kSky), std::vector<std::string>{});
        EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0);
        // Clears the log, so that each stop answers only for its own messages.
        ForgetLog();
    }
    // Skips to 7:12 and then lets the clock run to 8:48 without a jump, so that pupils have to
    // find their way to class by themselves. Those whose current AItitle does not mention a seat
    // are left out.
    void ExpectPupilsInClass() {
        GoTo(kHome, 0);
        SkipTo(7.2);
        while (System().clock->GameTime() < At(8, 48)) game.Advance(0.1f);
        // Collects the names, so that one failure lists all who are missing.
        std::string missing;
        for (const Object* pupil : StudentManager::Instance()->Pupils()) {
            const auto& mind = *pupil->Get<CharacterAI>();
            if (mind.AItitle.find("Seat") != std::string::npos && !mind.m_Sit->isSat)
                missing += ' ' + pupil->name + " (" + mind.AItitle + ")";
        }
        EXPECT_EQ(missing, "");
    }
};

TEST_F(EventTourSlow, NothingWearsOutInDays) {
    const size_t pupils = StudentManager::Instance()->Pupils().size();
    size_t settled = 0;
    for (int day = 0, last = MonkeySetting("TOUR_DAYS", kDays); day < last; ++day) {
        SCOPED_TRACE(testing::Message() << "day " << day);
        for (int i = 0; i < int(std::size(kStops)); ++i) {
            SCOPED_TRACE(kStops[i].what);
            Begin(kStops[i]);
            // Shifts by one each day: the fourth stop ends with a loaded game on day 0, with a nap
            // on day 1 and with a win on day 2. After five days it has had each ending once.
            End(Way((i + day) % int(Way::Count)));
            ExpectOrder();
        }
        GetUp();
        ExpectPupilsInClass();
        ExpectOrder();
        EXPECT_EQ(StudentManager::Instance()->Pupils().size(), pupils);
        RecordProperty("megabytes" + std::to_string(day), int(HeapInUse() >> 20));
        // Overwritten on days 0, 1 and 2, so the last of these is the measure. The comparison
        // after the loop therefore tells something only from four days on.
        if (day <= kSettled) settled = HeapInUse();
    }
    EXPECT_LT(HeapInUse(), settled + 5'000'000);
}

TEST_F(EventTourSlow, AMonkeyBesideEachBreaksNothing) {
    // Spaces the seeds 1000 apart, so that runs with neighbouring MONKEY_SEED values share no
    // stop's seed: 1 gives 1000, 1001 and so on, 2 starts at 2000.
    const uint64_t seed = uint64_t(MonkeySetting("MONKEY_SEED", 1)) * 1000;
    for (size_t i = 0; i < std::size(kStops); ++i) {
        SCOPED_TRACE(kStops[i].what);
        Begin(kStops[i]);
        Monkey monkey(game, seed + i, kRange);
        // Plays in turns of two seconds and checks after each, so that a fault is reported with
        // what the monkey was doing just then.
        for (int second = 0; second < 60 * MonkeySetting("MONKEY_MINUTES", 1); second += 2) {
            monkey.Play(2);
            SCOPED_TRACE(monkey.Doing());
            ExpectOrder();
            // Stops at the first fault, since what follows in a broken world would only hide it.
            if (HasFailure()) return;
        }
        // Keys that the monkey still holds would otherwise steer the player at the next stop.
        game.input.ReleaseAll();
    }
}

} // namespace

/*
 * Runs a mission in three levels in which robbers come out of the town's shops one after another
 * and make for a tunnel. The player picks a level, EventStart draws one of its three shop orders,
 * and Play works through that order with a wait after each robber. From then on a robber steers
 * itself in its own Frame and calls MissionFailed once it reaches the tunnel. When all are
 * counted, AllCounted wins the level's trophy, which opens the next level. A clerk close to a
 * robbed shop is stopped, and Ended lets the clerks go on.
 */
#include "events/robbers/GoutouManager.h"

#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "events/sushi/SusiyaManager.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Enemies.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/Flight.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "world/doors/DoorOpen.h"
#include "world/sound/SoundManager.h"

#include <algorithm>
#include <span>

namespace {

using enum Trophy::ID;

constexpr const char* kGotThrough = "强盗逃跑了!";
constexpr Mission::Plan kRobbery{.running = &TrophyManager::GoutouRunning,
                                 .music = BGM_MainID::Battle1,
                                 .counted = "Robbers",
                                 .sound = "cast (2)",
                                 .givenUp = kGotThrough};

constexpr float kFirst = 3.5f; // seconds
constexpr int kPatterns = 3;

// One level. The length of a shop order is also the number of robbers to beat: 7, 9 and 14 for the
// three levels, whichever order is drawn.
struct Robbery {
    std::span<const int> shops[kPatterns]; // in this order
    Trophy::ID trophy;
    float health;               // of a robber
    float interval, sooner = 0; // seconds from one to the next, and less each time
};

// Numbers into kShops, so they must stay within 0 to 6. In the longer orders a shop can come up
// again.
constexpr int k1A[] = {0, 1, 2, 3, 4, 5, 6}, k1B[] = {2, 3, 5, 6, 0, 4, 1},
              k1C[] = {3, 6, 1, 5, 4, 2, 0}, k2A[] = {6, 5, 4, 3, 2, 1, 0, 4, 2},
              k2B[] = {1, 4, 0, 6, 5, 3, 2, 1, 6}, k2C[] = {0, 2, 4, 5, 1, 6, 3, 0, 5},
              k3A[] = {0, 1, 2, 3, 4, 5, 6, 0, 4, 2, 1, 5, 2, 0},
              k3B[] = {2, 3, 5, 6, 0, 4, 1, 3, 2, 1, 5, 2, 0, 1},
              k3C[] = {3, 6, 1, 5, 4, 2, 0, 6, 3, 1, 2, 0, 5, 1};

const Robbery kLevels[] = {{{k1A, k1B, k1C}, GoutouLV1, 30, 14},
                           {{k2A, k2B, k2C}, GoutouLV2, 40, 10, 0.8f},
                           {{k3A, k3B, k3C}, GoutouLV3, 40, 10, 1}};

struct Shop {
    const char* name;
    size_t clerk; // its number among the town's
};
// A row's position is the shop's number in the orders above, in the names of the event points and
// in kSushi, so moving a row means changing those too.
constexpr Shop kShops[] = {{"コンビニ", 5},        {"寿司屋", 6},      {"カフェ", 9},
                           {"ケーキ屋", 10},       {"たこ焼き屋", 12}, {"貿易会社", 11},
                           {"ソフトクリーム屋", 8}};
constexpr size_t kSushi = 1;

constexpr float kPace = 0.45f, kFast = 1.6f; // of a robber, near the player and elsewhere
constexpr float kFar = 40, kNear = 30;       // metres
constexpr float kGotAway = 3;                // metres from the tunnel
constexpr float kShop = 20;                  // metres, from there to its counter at most

Object* ClerkOf(const Shop& shop) { // none: has gone home
    const Ref<Object> clerk = StudentManager::Instance()->Clerks.at(shop.clerk);
    return clerk && clerk->IsActive() ? clerk.Get() : nullptr;
}

} // namespace

void GoutouManager::Created() {
    System().controls->On("Mission", *this, &GoutouManager::AskForLevel);
}

void GoutouManager::Frame() {
    System().controls->SetAvailable("Mission", !IsRunning());
    Mission::Frame();
}

const Mission::Plan& GoutouManager::ItsPlan() const { return kRobbery; }

// A level opens the next one.
void GoutouManager::AskForLevel() {
    std::vector<Answer<GoutouManager>> levels;
    for (int level = 1; level <= int(std::size(kLevels)); ++level) {
        // The level goes in before its trophy is checked, so the first one not yet won is still
        // offered. With just the first trophy won, the list holds levels 1 and 2.
        levels.push_back({"Level" + std::to_string(level), &GoutouManager::EventStart, level});
        if (!TrophyManager::Instance()->MissionCheck(kLevels[level - 1].trophy)) break;
    }
    ShowSentakusi(*this, "MISSION SELECT", levels);
}

void GoutouManager::EventStart(int level) {
    const Robbery& plan = kLevels[level - 1];
    const auto shops = plan.shops[Game::Instance().random.Range(0, kPatterns)];
    // Kept in a member because Play goes through it over many frames, long after this call has
    // returned.
    shops_.assign(shops.begin(), shops.end());
    SoundManager::PlaySe("heal (3)");
    System().messages->MessageAdd(Localize::FindKey("強盗たちに逃げられる前にやっつけろ！") +
                                      " : Level" + std::to_string(level),
                                  3);
    Begin(level, int(shops_.size()));
    System().messages->GiveOrders("robbers.tunnel");
}

Routine GoutouManager::Play() {
    const Robbery& plan = kLevels[Level - 1];
    float interval = plan.interval;
    co_await Seconds(kFirst);
    for (const size_t shop : shops_) {
        // The mission may have ended during the wait, and then nobody else may come out.
        if (IsOver()) co_return;
        MakeEnemy(shop);
        // Shortened before the wait, so level 3 begins with 9 seconds rather than 10, loses one
        // each time and stays at 1 from the ninth robber on. Level 1 takes nothing off and keeps
        // to 14.
        if (interval > 1) interval -= plan.sooner;
        co_await Seconds(interval);
    }
}

void GoutouManager::MakeEnemy(size_t shop) {
    Object& at = PointNamed("GoutouManager.EventPoints[" + std::to_string(shop) + "]");
    Object& robber =
        cast.Enter(*object, "TeddyBearSS_Evil", at); // wanted, whatever the options say
    cast.MustFall(robber, true);
    Troupe::Weaken(robber, kLevels[Level - 1].health);
    robber.Add<Robber>();
    System().messages->MessageAdd(Localize::FindKey("強盗が現れた！") + "\n[" +
                                      Localize::FindKey(kShops[shop].name) + "]",
                                  30);
    SoundManager::PlaySe("paan");
    if (shop == kSushi) SusiyaManager::Instance()->DoorTrigger->OpenStart();
    FrightenClerk(shop, at.Position());
}

// Until the robbers have gone. Whoever is out, with the player say, hears nothing of it.
void GoutouManager::FrightenClerk(size_t shop, Vec3 place) {
    Object* clerk = ClerkOf(kShops[shop]);
    if (!clerk || Distance(clerk->Position(), place) > kShop) return;
    auto& mind = *clerk->Get<CharacterAI>();
    // This manager is named as the interrupter, so its Keeps applies to the clerk, and Ended has
    // to name it again when the clerk may go on.
    Interrupt(mind, MoveMode::Stop, this);
    DuckingON(mind);
    auto& voice = *clerk->Get<ChatEvent>();
    voice.str_Aisatu = Localize::FindChat("救我!!");
    voice.Chat(voice.str_Aisatu, 5);
}

void GoutouManager::AllCounted() { Win(kLevels[Level - 1].trophy); }

void GoutouManager::Ended() {
    // Goes through all the shops, not just the robbed ones, since nothing records which clerks
    // were frightened.
    for (const Shop& shop : kShops) {
        Object* clerk = ClerkOf(shop);
        auto* mind = clerk ? clerk->Get<CharacterAI>() : nullptr;
        if (!mind) continue;
        TakeHeart(*mind);
        ::GoOn(*mind, this);
    }
}

// Called by the robber that gets through. One is enough to lose, however many were beaten before.
void GoutouManager::MissionFailed() { Lose(kGotThrough); }

void Robber::Started() {
    auto& mind = *object->Get<CharacterAI>();
    mind.isPurposeMode = PurposeMode::Goutou;
    mind.SetSpeed(kPace);
    // The interruption belongs to this component, whose Keeps is true at all times, unlike a
    // clerk's, which lasts as long as the mission runs.
    Interrupt(mind, MoveMode::Goto, this);
    mind.SetRoute(PointNamed("Tonneru_Tonarimachi"));
    mind.isPatrolMode = PatrolMode::NavMesh;
    mind.Patrol = true;
    Talker::Of(*object).GreetWith(object->Get<ChatEvent>()->str_AisatuBU); // nothing but that
}

// Hurries while nobody can see it, so that whoever waits at the tunnel need not wait long, and is
// out of breath there.
void Robber::Frame() {
    auto& mind = *object->Get<CharacterAI>();
    // A beaten robber neither changes pace nor counts as escaped, even if it fell right at the
    // tunnel.
    if (!mind.IsAlive()) return;
    const Vec3 here = object->Position();
    const float fromPlayer = Distance(here, System().cPos),
                toTunnel = Distance(here, PointNamed("Tonneru_Tonarimachi").Position());
    // The nearer of the two decides, so being close to either the player or the tunnel slows the
    // robber down.
    const float nearest = std::min(fromPlayer, toTunnel);
    // Between 30 and 40 metres the former pace stays, so that it does not flicker at a single
    // limit. A fast robber is still fast at 35 and slows down at 29, and after that it needs more
    // than 40 to hurry again.
    const float pace = nearest < kNear ? kPace : nearest > kFar ? kFast : pace_;
    // The old pace comes back from the exchange, so the shout is heard in the one frame in which
    // the robber drops to its slow pace, not in all those that follow.
    if (std::exchange(pace_, pace) != pace && pace == kPace) {
        auto& voice = *object->Get<ChatEvent>();
        voice.Chat(Localize::FindChat(voice.str_AisatuBU), kFar);
    }
    if (!mind.isAttacker()) mind.SetSpeed(pace_); // also after a fight
    StandUpToWhoeverTouches(mind);
    if (toTunnel > kGotAway) return;
    // Switched off before the report, so that the next frame does not report the same robber
    // again.
    SetEnabled(false);
    object->SetActive(false);
    GoutouManager::Instance()->MissionFailed();
}

void Robber::StandUpToWhoeverTouches(CharacterAI& mind) {
    // During a fight the opponent stays the remembered one. Afterwards whoever still touches the
    // robber is the same as before and starts no new fight. Once nobody touches it, the memory is
    // emptied, and a new touch by the same person counts again.
    Object* other = mind.isAttacker() ? touching_.Get() : FoeTouching(mind);
    if (other && other != touching_.Get()) AttackStart(mind, *other);
    touching_ = other;
}

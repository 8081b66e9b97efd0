/*
 * Runs an indoor fight that is set off by triggers. Each MomogumiDungeonEventTrigger hands its
 * event type and points to Fire, which puts enemies, robots or the boss there. Placing the boss
 * also starts SpawnEnemies, a routine that sends more swordsmen until the boss has fallen; Frame
 * then notices the fall and ends the fight once. Disabling the object clears away what was made
 * here, and a delayed LetOut deals with characters who were left behind. The music's isBossAbout
 * flag ties this together: Fire sets it, Frame and ResetBuilding clear it, and without it Frame
 * does nothing.
 */
#include "events/gangs/MomogumiDungeonManager.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/music/Music.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/time/Routines.h"
#include "events/invaders/Invaders.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/crowd/MakeRoom.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr const char *kCarpenter = "sagyouin2facenum1", *kSwordsman = "Yakuza2_MomogumiKatana",
                     *kRocketMan = "Yakuza2_FBX_LOD3Momogumi", *kGrandBoss = "KumityoMomogumiSP",
                     *kThreat = "このクズめ！";
constexpr float kFirstHelp = 3, kMoreHelp = 10; // seconds
constexpr int kFew = 5;                         // then more of them come
constexpr float kNoticed = 1;                   // second, until whoever was left behind is let out
constexpr float kTakesAim = 3, kGreen = 20;     // seconds, and the health of who fires rockets
constexpr float kBurns = 1.4f, kRests = 2;      // seconds

} // namespace

Object& MomogumiDungeonManager::MakeMob(const char* who, Vec3 at) {
    // Compares addresses, not text, here and below, so callers have to pass the constant
    // kGrandBoss itself.
    Troupe& troupe = who == kGrandBoss ? bosses_ : enemies_;
    Object& point = object->AddChild("Post");
    point.SetPosition(at);
    Object& member = troupe.Enter(*object, who, point); // whatever the options say
    troupe.MustFall(member, true);
    if (who == kGrandBoss) Troupe::MakeBoss(member);
    MakeRoom(*member.Get<CharacterAI>()); // those who are after nobody still stand there
    SendAfterPlayer(member, kThreat);
    return member;
}

void MomogumiDungeonManager::Fire(EventType event, const std::vector<Vec3>& points) {
    switch (event) {
    case EventType::FireON:
        SoundManager::PlaySe("FireBlast01S");
        break;
    case EventType::MakeSagyoin:
        for (const Vec3 at : points) MakeMob(kCarpenter, at);
        break;
    case EventType::MakeKumiinRocket:
        for (const Vec3 at : points) {
            Object& member = MakeMob(kRocketMan, at);
            Troupe::Weaken(member, kGreen);
            member.Get<CharacterAI>()->waitcnt = -kTakesAim;
        }
        break;
    case EventType::MakeKumiinKatana:
        for (const Vec3 at : points) MakeMob(kSwordsman, at);
        break;
    case EventType::MakeTire:
        for (const Vec3 at : points) {
            robots_.emplace_back(AddInvader(*object, EnemyType::Robo_Tire, at));
            robots_.back()->SetLocalScale(Vec3{1.5f});
        }
        break;
    case EventType::MakeKumityoSP:
        doors_ = points;
        // The first point is the boss's own, so the list must not be empty. The others are the
        // doors that SpawnEnemies uses from index 1: with four points, three swordsmen come at a
        // time.
        MakeMob(kGrandBoss, points.front());
        System().music->isBossAbout = true;
        System().music->Play_BGM(BGM_MainID::MomogumiInsideBoss);
        Start(SpawnEnemies());
        break;
    }
}

Routine MomogumiDungeonManager::SpawnEnemies() {
    co_await Seconds(kFirstHelp);
    while (!bosses_.HasFallen()) {
        const bool areWanted = Population::Instance()->CharacterEnemy->IsActive();
        // The difference is how many still stand, whichever room they came from, since all share
        // enemies_. With 12 members and 7 fallen, 5 stand, which is still few enough for each door
        // to send one more.
        if (areWanted && int(enemies_.members.size()) - enemies_.Fallen() <= kFew)
            for (size_t i = 1; i < doors_.size(); ++i) MakeMob(kSwordsman, doors_[i]);
        co_await Seconds(kMoreHelp);
    }
}

void MomogumiDungeonManager::Frame() {
    Music& music = *System().music;
    // Once the flag is cleared below, later frames return here. Otherwise the music and the trophy
    // would be repeated on every frame while the fallen boss is still in the troupe.
    if (!music.isBossAbout || !bosses_.HasFallen()) return;
    music.isBossAbout = false;
    music.Play_BGM(BGM_MainID::MomogumiInside);
    enemies_.GetUp();
    TrophyManager::Instance()->MissionClear(Trophy::ID::MomogumiInside);
}

void MomogumiDungeonManager::Disabled() {
    // Comes before After, because it ends the routines that run under this id. The Cancel leaves
    // just one LetOut pending when the player goes in and out quickly.
    ResetBuilding();
    Cancel(&MomogumiDungeonManager::LetOut);
    After(kNoticed, &MomogumiDungeonManager::LetOut);
}

// No way leads out of here to where somebody has their day. Whoever lies there gets up first.
void MomogumiDungeonManager::LetOut() {
    if (object->IsActive()) return; // the player is back
    bool isOneDown = false;
    for (const Ref<Object>& one : System().ChangeCharacter) {
        auto* mind =
            one && IsIn("HideoutRooms", one->Position()) ? one->Get<CharacterAI>() : nullptr;
        if (!mind || mind->IsPlayed() || WaitsForPlayer(*mind)) continue;
        if (!mind->IsAlive()) {
            isOneDown = true;
            continue;
        }
        mind->MoveWithNavMesh(PointNamed("warp.gang_house").Position());
        ReturnToWork(*mind);
    }
    // Looks again after another second while somebody in there is down. It stops when nobody is,
    // or when the object is active again.
    if (isOneDown) After(kNoticed, &MomogumiDungeonManager::LetOut);
}

void MomogumiDungeonManager::ResetBuilding() {
    // Ends SpawnEnemies before the troupes are emptied, or it could still add a swordsman to them.
    // The posts that MakeMob added go at the end; that loop searches by name each time, so each
    // post must be gone at once for the search to move on.
    Game::Instance().routines.EndAll(id());
    enemies_.Leave();
    bosses_.Leave();
    for (const Ref<Object>& robot : std::exchange(robots_, {}))
        if (robot) robot->Destroy();
    while (Object* post = object->Child("Post")) post->DestroyNow();
    if (auto* system = SystemManager::Instance()) system->music->isBossAbout = false;
}

void MomogumiDungeonEventTrigger::Entered(Object&) {
    // The exchange sets the flag and gives back its old value, so only the first entry gets past
    // this line until Disabled sets it back.
    if (std::exchange(SwitchON, true)) return;
    MomogumiDungeonManager::Instance()->Fire(eventType, Points);
    for (const Ref<Object>& thing : Things) thing->SetActive(true);
    if (*MesString) System().messages->MessageAdd(Localize::FindEvent(MesString), 4);
}

void MomogumiDungeonEventTrigger::Disabled() {
    SwitchON = false;
    for (const Ref<Object>& thing : Things)
        if (thing) thing->SetActive(false);
}

void FlameJet::Frame() {
    // One round lasts 3.4 seconds: 1.4 of fire, then 2 of rest. With Now at 10 and Late at 0.5,
    // 10.5 leaves 0.3 after three rounds, so it burns; with Late at 2, 12 leaves 1.8, so it rests.
    const double phase = std::fmod(Game::Instance().time.Now + Late, kBurns + kRests);
    const bool isOn = phase < kBurns;
    // Switches only the children, and only those whose state differs. The jet's own object stays
    // on, so Frame goes on running and can light it again.
    for (const auto& part : object->Children())
        if (part->IsOwnActive() != isOn) part->SetActive(isOn);
}

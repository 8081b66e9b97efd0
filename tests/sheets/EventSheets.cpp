// Draws film strips of what happens at its hour, as somebody sees it who is there.
//   xvfb-run -a build/release/tests/EventSheets /tmp/sheets [event]
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/television/AdsManager.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/render/Picture.h"
#include "events/beach/BeachBBQManager.h"
#include "events/field/OodamaManager.h"
#include "events/field/SyogaibutuManager.h"
#include "events/gangs/BuildingBreakManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "events/night/HoneoManager.h"
#include "events/robbers/GoutouManager.h"
#include "events/suits/BlackSheckersManager.h"
#include "events/tag/KinkaiManager.h"
#include "events/waterway/SuiroGaikotuManager.h"
#include "events/wedding/ChapelEventManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Content.h"

#include <cstdio>

namespace {

// Stages events of the town one by one and saves eight pictures of each. The table says at which
// hour and where the player stands, and what sets the event off. Draw builds a whole new game for
// every strip, so nothing that one event changed is left over in the next. In it the order is
// fixed: clock, player and camera are set, begin is called, the waiting time passes, then is
// called, and the pictures follow at equal distances in time.
struct Strip {
    std::string_view name;
    double hour;
    Vec3 at;
    float yaw, waits, lasts; // degrees, seconds before the first picture and from there on
    // Plain function pointers, so only lambdas that capture nothing fit; they reach the game
    // through System() and the managers' Instance(). The empty default lets Draw call both without
    // asking whether they are set.
    void (*begin)() = [] {};
    void (*then)() = [] {}; // before the first picture
};

constexpr int kPictures = 8;

// Hits the first of the troupe, each where it stands, with the player as the attacker. There is no
// check of the length: many must not be more than the troupe has members by then, so the event
// must have filled its cast before.
void Strike(const Troupe& troupe, float amount, size_t many) {
    for (size_t i = 0; i < many; ++i)
        troupe.members[i]->Get<Health>()->Damage({.amount = amount,
                                                  .position = troupe.members[i]->Position(),
                                                  .attacker = System().m_Character.Get()});
}

void Step(Vec3 to) { System().m_Character->Get<CharacterController>()->SetPosition(to); }

// JumpBy wants a difference, so the present time is taken off. "fish" is set to 8.6, which is
// 8:36, and goes on from there to 8:40.
void SkipTo(double hour) { System().clock->JumpBy(hour - System().clock->GameTime()); }

// Strips without begin rely on the hour and the place: "night-saucer" only sets the clock to 20.2,
// which is 20:12. The same event can also be shown at two moments: "octopuses" and "octopus-boss"
// start the same mission, but wait 10 and 40 seconds.
const Strip kStrips[] = {
    {"octopuses",
     17.2,
     {62, 0, -92},
     180,
     10,
     24,
     [] { UFOMissionManager::Instance()->EventStart(2); }},
    {"octopus-boss",
     17.2,
     {62, 0, -92},
     180,
     40,
     24,
     [] { UFOMissionManager::Instance()->EventStart(2); }},
    {"golden-saucer",
     16,
     {122, 0, 250},
     0,
     5,
     60,
     [] { UFOMissionManager::Instance()->EventStart(1); }},
    {"night-saucer", 20.2, {62, 0, -92}, 180, 5, 30},
    {"robbers", 16, {-7, 0, -21}, -90, 3, 12, [] { GoutouManager::Instance()->EventStart(1); }},
    {"gold-bars",
     15.5,
     {-16, 0, -76},
     -90,
     1,
     20,
     [] {
         KinkaiManager::Instance()->Agreed = 1;
         KinkaiManager::Instance()->StartMakeObj();
     }},
    {"gang-hall", 16, {-31, 5.1f, 166}, 0, 3, 12},
    {"tower-boss",
     16,
     {-27, 77, 252},
     -40,
     4,
     16,
     [] { BuildingBreakManager::Instance()->MomogumiVisible(); }},
    {"hideout-hall", 16, {303, 60.6f, 522}, 90, 1, 14},
    {"hideout-fire", 16, {283, 60.6f, 522}, -90, 1, 8},
    {"hideout-boss", 16, {273, 60.6f, 531}, 0, 0.5f, 14},
    {"wedding", 18.2, {280.7f, 8.62f, -188}, 180, 4, 16},
    {"wedding-fight",
     18.2,
     {280.7f, 8.62f, -192},
     180,
     6,
     32,
     [] {},
     [] { Strike(ChapelEventManager::Instance()->cast, 20, 1); }},
    {"wedding-won",
     18.2,
     {280.7f, 8.62f, -192},
     180,
     6,
     8,
     [] {},
     [] { Strike(ChapelEventManager::Instance()->cast, 1000, 2); }},
    {"wedding-close", 18.2, {280.7f, 8.62f, -199}, 180, 4, 8},
    {"beach-close", 17.7, {44, -1, -248}, 200, 6, 16},
    {"beach", 17.7, {48, -1, -242}, 180, 6, 16},
    {"beach-won",
     17.7,
     {48, -1, -242},
     180,
     6,
     16,
     [] {},
     [] { Strike(BeachBBQManager::Instance()->cast, 1000, 12); }},
    {"skeletons", 19.2, {66, 4.15f, 95}, 180, 4, 8},
    {"skeletons-fight",
     19.2,
     {66, 4.15f, 92},
     180,
     4,
     16,
     [] {},
     [] { Strike(HoneoManager::Instance()->cast, 10, 3); }},
    {"skeleton-wakes",
     19.2,
     {126, 4.15f, 93},
     180,
     4,
     8,
     [] {},
     [] {
         // Two metres straight ahead. The player waits further off and comes near only now, so
         // that whatever this sets off falls into the pictures.
         Step({126, 4.15f, 91});
     }},
    {"plaster-wakes",
     19.2,
     {45, 0.85f, 92},
     -135,
     4,
     8,
     [] {},
     [] {
         // Straight ahead as well: at -135 degrees, 1.6 less in both x and z is about 2.3 m
         // forward.
         Step({43.4f, 0.85f, 90.4f});
     }},
    {"bronze", 19.2, {82, 4.15f, 94}, 180, 4, 8},
    {"fish", 8.6, {22.5f, 4.15f, 96.9f}, 135, 6, 24, [] { SkipTo(At(8, 40)); }},
    {"segway", 16, {26, 0, 218}, 90, 3, 4},
    {"segway-bombs",
     16,
     {26, 0, 218},
     90,
     3,
     8,
     [] { SyogaibutuManager::Instance()->GameStart(); },
     [] {
         // 26 m further along, once the game has been running for three seconds.
         Step({52, 0, 217});
     }},
    {"segway-goal",
     16,
     {26, 0, 218},
     90,
     3,
     4,
     [] { SyogaibutuManager::Instance()->GameStart(); },
     [] {
         while (!SyogaibutuManager::Instance()->Goaled) SyogaibutuManager::Instance()->CheckAdd();
     }},
    {"big-ball-goal",
     16,
     {123, 0, 262},
     0,
     3,
     8,
     [] { OodamaManager::Instance()->GameStart(); },
     [] { OodamaManager::Instance()->Goal(0); }},
    {"big-ball", 16, {123, 0, 262}, 0, 3, 24, [] { OodamaManager::Instance()->GameStart(); }},
    {"moths", 16, {-16, 0.15f, -19}, 180, 12, 16},
    {"moths-won",
     16,
     {-16, 0.15f, -19},
     180,
     14,
     4,
     [] {},
     [] { Strike(GaAI_GotoPoints::Instance()->cast, 100, 11); }},
    {"riding",
     15.6,
     {82, 0, -60},
     -90,
     12,
     32,
     [] { SkipTo(At(15, 40)); },
     [] {
         // Some 158 m from where the player waited, so the pictures show another place than the
         // one where the strip began.
         Step({196, 0, 50});
     }},
    {"mines",
     16,
     {-40, 0, 288},
     0,
     2,
     4,
     [] {},
     [] {
         Step({-40, 0, 292});
     }},
    {"archery", 16, {74, 0, 188}, 90, 2, 4},
    {"television",
     16.5,
     {-5, 0, 36},
     -90,
     2.5f,
     24,
     [] { AdsManager::Instance()->PlayMovieReward({}); }},
    {"heroes", 17.2, {-26, 0, -129}, 0, 4, 8},
    {"suits", 16, {389, 6.3f, 212}, 0, 4, 8},
    {"suits-close", 16, {386.5f, 6.3f, 219.5f}, 10, 4, 2},
    {"heroes-close", 17.2, {-26, 0, -121.5f}, 20, 4, 4},
    {"suits-friends",
     16,
     {389, 6.3f, 210},
     0,
     4,
     12,
     [] {},
     [] { Strike(BlackSheckersManager::Instance()->cast, 1000, 5); }},
    {"teddies", 15, {-103.5f, 7.9f, -60}, 0, 4, 16},
    {"boxing",
     15,
     {-30, 0.2f, 92},
     -90,
     2,
     8,
     [] {},
     [] {
         Step({-34.8f, 0.2f, 92});
     }},
    {"waterway", 15, {291, -0.8f, 54}, 0, 1, 8},
    {"waterway-won",
     15,
     {291, -0.8f, 54},
     0,
     4,
     4,
     [] {},
     [] { Strike(SuiroGaikotuManager::Instance()->cast, 1000, 2); }},
};

void Frames(Game& game, float seconds) {
    // Rounds up to whole frames: "suits-close" has 0.25 seconds between pictures, which become 8
    // frames, or about 0.27 seconds.
    for (float t = 0; t < seconds - 1e-3f; t += 1 / 30.f) game.Advance(1 / 30.f);
}

void Draw(const Strip& strip, const std::string& folder) {
    Game game;
    Content content{game, "/tmp"};
    game.scenes.Load("velmaren");
    // Lets the loaded town run for three frames before its clock, player and managers are used.
    Frames(game, 0.1f);
    // Counted from the clock's zero, so 17.2 becomes 61920 seconds.
    game.clock.Seconds = strip.hour * 3600;
    auto& player = *System().m_Character->Get<CharacterController>();
    player.SetPosition(strip.at);
    player.SetRotation(Turned({0, strip.yaw, 0}));
    // Puts the camera behind the player's new place at once, so it need not travel there while the
    // strip runs.
    System().cameras->m_CameraController->ImmediatePosition();
    strip.begin();
    Picture picture{{.width = 640, .height = 360}};
    Frames(game, strip.waits);
    // No frame is run between this and the first picture, so -00 shows the moment itself and what
    // follows from it comes in -01.
    strip.then();
    for (int i = 0; i < kPictures; ++i) {
        char name[16];
        std::snprintf(name, sizeof name, "-%02d.png", i);
        picture.SavePng(game, folder + "/" + std::string(strip.name) + name);
        // Makes up for what the player has suffered since the last picture, so that a fight can go
        // on to the end of the strip.
        player.object->Get<Health>()->Heal(1000);
        // The time is shared out among all eight, and the last share runs after the last picture:
        // with 24 seconds there is one every 3, and -07 is taken at 21.
        Frames(game, strip.lasts / kPictures);
    }
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("EventSheets FOLDER [EVENT]"), 1;
    for (const Strip& strip : kStrips)
        if (count < 3 || strip.name == words[2]) Draw(strip, words[1]);
}

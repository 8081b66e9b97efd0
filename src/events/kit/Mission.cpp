/*
 * Carries a task from its start to its clearing away. current_ is shared by all missions and names
 * the one that owns the counter and the music. Begin makes room and starts Play; fallen foes and
 * outside callers raise the count through AddOne, which tells the subclass when Total is reached.
 * Win and Lose set isOver_ and leave End pending, and End goes through Rest to give counter,
 * orders and music back.
 */
#include "events/kit/Mission.h"

#include "core/SystemManager.h"
#include "core/hud/Battles.h"
#include "core/hud/CollectionManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/time/Routines.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

constexpr float kReads = 3; // seconds

} // namespace

const std::vector<NamedCall> Mission::kCalls = {{"HoursPass", &Mission::GiveUp}};

bool Mission::IsRunning() const {
    return isResting_ || TrophyManager::Instance()->*ItsPlan().running;
}

void Mission::Begin(int level, int total) {
    // This may be the same mission: by default GiveWay ends it, so that it counts from 0 again.
    if (current_) current_->GiveWay();
    Game::Instance().world.CallEverywhere("MissionBegins");
    Level = level;
    Total = total;
    GoOn();
    Start(Play());
}

void Mission::GoOn() {
    current_ = *this;
    isResting_ = false;
    TrophyManager::Instance()->*ItsPlan().running = true;
    System().music->Play_BGM(ItsPlan().music);
    ShowCount();
    Shown(true);
}

void Mission::Rest() {
    // End comes through here too, so a mission that merely rested cannot take counter and music
    // from its successor.
    if (current_.Get() != this) return;
    current_ = nullptr;
    isResting_ = true;
    TrophyManager::Instance()->*ItsPlan().running = false;
    if (auto* battles = Battles::Instance()) battles->Seek(*this, {});
    System().messages->EndOrders();
    CollectionManager::Instance()->Hide();
    Shown(false);
    System().music->Play_BGM_Main(true);
}

// Who has slept it off counts all the same.
void Mission::Frame() {
    if (current_.Get() != this) return;
    if (isOver_) return WaitForFallen();
    if (auto* battles = Battles::Instance()) battles->Seek(*this, cast.members);
    // Several may fall in one frame. Each gets its own AddOne, so Total is not jumped over: with
    // Count at 1 and three fallen it passes 2 and then 3.
    for (int fallen = cast.Fallen(); Count < fallen;) AddOne();
}

// Whoever sees stars reads how it ended once they are up.
void Mission::WaitForFallen() {
    // Runs each frame, so the end is put off anew for as long as the player is down.
    if (System().m_Character->Get<Health>()->IsAlive() || !IsWaiting(&Mission::End)) return;
    Cancel(&Mission::End);
    After(kReads, &Mission::End);
}

void Mission::AddOne() {
    ++Count;
    if (ItsPlan().sound) SoundManager::PlaySe(ItsPlan().sound);
    ShowCount();
    if (Count == Total && current_.Get() == this) AllCounted();
}

void Mission::ShowCount() const {
    if (current_.Get() != this || !ItsPlan().counted) return;
    CollectionManager::Instance()->Show(ItsPlan().counted, Count, Total);
}

void Mission::Win(Trophy::ID trophy, float seconds) {
    isOver_ = true;
    const std::string news =
        Localize::FindKey(std::string(NameOf(trophy))) + Localize::FindKey(" Clear!");
    System().messages->GiveOrders(news);
    if (!TrophyManager::Instance()->MissionClear(trophy))
        System().messages->MessageAdd(news, kReads);
    After(seconds, &Mission::End);
}

void Mission::Lose(const char* why) {
    // Whatever was decided first stands: a loss after a win, or a second loss, changes nothing.
    if (std::exchange(isOver_, true)) return;
    SoundManager::PlaySe("heal (11)");
    const std::string news = Localize::FindKey("任务失败了 !") + "\n" + Localize::FindKey(why);
    System().messages->GiveOrders(news);
    System().messages->MessageAdd(news, kReads);
    After(2, &Mission::End);
}

void Mission::GiveUp() {
    if (current_.Get() != this || !ItsPlan().givenUp) return;
    Lose(ItsPlan().givenUp);
    // Lose has just left an End pending for two seconds; this one comes at once and cancels it.
    End();
}

void Mission::End() {
    Game::Instance().routines.EndAll(id());
    CancelAll();
    cast.Leave();
    Count = 0;
    isOver_ = false;
    Rest();
    // Rest has marked a current mission as resting; left so, IsRunning would stay true.
    isResting_ = false;
    Ended();
}

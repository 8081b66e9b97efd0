/*
 * Launches a row of rockets half a second apart after a five-second fuse, and launches each again
 * when it has burnt out. LaunchAll fills Hanabis, and Frame works through that list until 93
 * seconds, fuse included, have passed; then it destroys the burnt-out ones and stops with the
 * last.
 */
#include "world/effects/FireWorksManager.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/time/Routines.h"
#include "world/effects/Firework.h"

namespace {

constexpr float kFuse = 5, kApart = 0.5f, kShow = 93; // seconds

} // namespace

const std::vector<NamedCall> FireWorksManager::kCalls = {
    {"HoursPass", &FireWorksManager::StopFire}};

// StopFire comes first: it clears an earlier show, and it disables the component, which has to be
// enabled again after it.
void FireWorksManager::StartFire() {
    StopFire();
    EndTime = 0;
    SetEnabled(true);
    launching_ = Start(LaunchAll());
}

void FireWorksManager::StopFire() {
    Game::Instance().routines.Stop(launching_);
    ResetHanabi();
    SetEnabled(false);
}

void FireWorksManager::ResetHanabi() {
    for (const Ref<Firework>& firework : std::exchange(Hanabis, {}))
        if (firework) firework->object->Destroy();
}

Routine FireWorksManager::LaunchAll() {
    Game& game = Game::Instance();
    co_await Seconds(kFuse);
    for (const char* path : ResPath) {
        if (const Object* original = game.resources.Find(path))
            Hanabis.emplace_back(game.world.Copy(*original).Get<Firework>())->Launch(TakePoint());
        co_await Seconds(kApart);
    }
    TakePoint(); // so the second round differs from the first
}

void FireWorksManager::Frame() {
    EndTime += Game::Instance().time.Delta;
    const bool isOver = EndTime > kShow;
    for (size_t i = 0; i < Hanabis.size(); ++i) {
        if (!Hanabis[i] || !Hanabis[i]->IsBurntOut()) continue;
        if (isOver)
            Hanabis[i]->object->Destroy();
        else
            Relaunch(i);
    }
    // During the fuse the list is empty too; isOver keeps that from ending the show.
    if (isOver && std::ranges::none_of(Hanabis, &Ref<Firework>::Get)) StopFire();
}

void FireWorksManager::Relaunch(size_t index) {
    const Firework* before = index > 0 ? Hanabis[index - 1].Get() : nullptr;
    Vec3 point = TakePoint();
    if (before && before->object->Position() == point) point = TakePoint();
    Hanabis[index]->Launch(point);
    if (Game::Instance().random.Range(0, 3) == 0) TakePoint();
}

// Points go round in order: after index 7 comes 0.
Vec3 FireWorksManager::TakePoint() {
    return FirePoints[std::exchange(posCnt, (posCnt + 1) % posMax)]->Position();
}

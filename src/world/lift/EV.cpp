#include "world/lift/EV.h"

#include "conversation/SentakuManager.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "kit/models/Opening.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kDoorSeconds = 1, kEarshot = 10; // metres

float Toward(float from, float to, float perSecond) {
    const float way = perSecond * Game::Instance().time.StepSeconds;
    return std::abs(to - from) <= way ? to : from + std::copysign(way, to - from);
}

} // namespace

std::vector<std::string> EV::GetFloorsNumText() const {
    std::vector<std::string> floors;
    for (const Ref<EVdoor>& door : evDoors) floors.push_back(std::to_string(door->Floor));
    return floors;
}

void EV::Act(Object&) {
    Ref(SentakuManager::Instance())->On(Sentaku::EVmove, *this, &EV::TakeAnswer);
    System().choices->ShowSentakusi("", GetFloorsNumText(), nullptr, nullptr, Sentaku::EVmove);
}

void EV::TakeAnswer(int answer) {
    if (answer > 0) GotoStart(*evDoors.at(size_t(answer - 1)));
}

void EV::Step() {
    if (!goal_) return;
    if (goal_ == landing_)
        MoveDoors(1);
    else if (open_ > 0)
        MoveDoors(0);
    else
        Travel();
}

void EV::MoveDoors(float to) {
    if (open_ == to) return;
    open_ = Toward(open_, to, 1 / kDoorSeconds);
    for (const Ref<Object>& doors : {object, landing_->object})
        doors->Get<Opening>()->SetOpen(Ramp(0, 1, open_));
    Barrier->SetEnabled(open_ < 0.5f);
}

void EV::Travel() {
    landing_ = {};
    const float height = goal_->object->LocalPosition().y;
    Vec3 at = object->LocalPosition();
    at.y = Toward(at.y, height, Spd);
    object->SetLocalPosition(at);
    if (at.y != height) return;
    landing_ = goal_;
    if (System().GetDistancePlayer(object->Position()) < kEarshot * kEarshot)
        SoundManager::PlaySe("ElevatorBeep");
}

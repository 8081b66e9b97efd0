/*
 * Checks once a second whether the gate should be open: by day, or within two seconds of the last
 * visitor seen in the trigger. A visitor at a closed gate does not have to wait for that check.
 */
#include "world/doors/KoumonGateManager.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "kit/models/Opening.h"
#include "world/doors/Visitors.h"

namespace {

constexpr float kPatience = 2; // seconds after the last visitor

} // namespace

void KoumonGateManager::Started() {
    Open = IsDay();
    object->Get<Opening>()->SetOpen(Open ? 1 : 0);
    Every(1, 1, &KoumonGateManager::Follow);
}

void KoumonGateManager::TriggerStay(Collider& other) {
    if (!IsVisitor(other)) return;
    lastVisit_ = Game::Instance().time.Now;
    if (!Open) Follow();
}

bool KoumonGateManager::IsDay() const {
    const double now = System().clock->GameTime();
    return now >= OpensAt && now < ClosesAt;
}

void KoumonGateManager::Follow() {
    const bool wanted = IsDay() || Game::Instance().time.Now - lastVisit_ < kPatience;
    // Moves only on a change, not every second.
    if (std::exchange(Open, wanted) != wanted) object->Get<Opening>()->MoveTo(Open);
}

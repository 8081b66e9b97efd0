/*
 * Finds the triggers that the player's shape touches and turns the difference between two steps
 * into calls. Step tells those that were left first, then goes through the present ones: Entered
 * if the visit is new, and Stays in any case. A visit pairs a trigger with a player, so a change
 * of the leading character ends the old pairs and begins new ones.
 */
#include "core/places/Visits.h"

#include "core/SystemManager.h"
#include "core/places/PlayerTrigger.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

#include <algorithm>

namespace {

constexpr Query kTriggers{.triggers = true, .solids = false};

// The shape counts also while it touches nothing, such as that of somebody who is carried. That of
// a giant begins above people's heads, but she stands on what lies there like everybody else.
std::vector<Collider*> TriggersAround(const Object& player) {
    const CapsuleCollider standing, *own = player.Get<CapsuleCollider>();
    const CapsuleCollider& body = own ? *own : standing;
    const float middle = own ? body.Center.y : body.Height / 2, size = player.WorldScale().y;
    // With Center.y 1, Height 1.6 and scale 10 the shape would begin at 0.2 * 10 = 2 above the
    // feet; divided by the scale it begins at 0.2. The top stays at 1.8 * 10 = 18. At scale 1 or
    // less nothing is divided.
    const float lowest = (middle - body.Height / 2) / std::max(size, 1.f),
                highest = middle + body.Height / 2;
    return Game::Instance().physics.OverlapCapsule(
        player.ToWorld({body.Center.x, (lowest + highest) / 2, body.Center.z}), body.Radius * size,
        (highest - lowest) * size, kTriggers);
}

} // namespace

std::vector<Visits::Visit> Visits::Now() {
    std::vector<Visit> now;
    const auto* system = SystemManager::Instance();
    Object* player = system ? system->m_Character.Get() : nullptr;
    // No player, or one who is switched off, gives an empty list, so a search then ends all
    // visits.
    if (!player || !player->IsActive()) return now;
    // A trigger may be met through several colliders of its object; it is listed once, so that it
    // is told once.
    for (const Collider* place : TriggersAround(*player))
        for (PlayerTrigger* trigger : place->object->GetAll<PlayerTrigger>())
            if (const Visit visit{*trigger, *player}; std::ranges::find(now, visit) == now.end())
                now.push_back(visit);
    return now;
}

// Whoever stands still comes nowhere: then something has to come along or to be switched on.
bool Visits::MayDiffer() {
    constexpr int kEvery = 5;
    const auto* system = SystemManager::Instance();
    const Object* player = system ? system->m_Character.Get() : nullptr;
    // The new position is stored on each call, whatever the answer, so the comparison is with the
    // step just before.
    const Vec3 now = player ? player->Position() : Vec3{}, before = std::exchange(stoodAt_, now);
    // While nothing moves, four steps pass without a search and the fifth makes one. A moved or
    // exchanged player, or a visited trigger that is gone or no longer runs, brings the search at
    // once.
    const bool isSame = player && now == before && ++since_ < kEvery &&
                        std::ranges::all_of(visits_, [&](const Visit& visit) {
                            return visit.player == player && visit.trigger &&
                                   visit.trigger->IsRunning();
                        });
    if (!isSame) since_ = 0;
    return !isSame;
}

void Visits::Step() {
    const std::vector<Visit> before = visits_;
    if (MayDiffer()) visits_ = Now();
    const std::vector<Visit> now = visits_;
    // Either side may be gone by now, also through an earlier call in this same step; such a visit
    // is passed over.
    const auto tell = [](const Visit& visit, const char* name, auto call) {
        if (visit.trigger && visit.player)
            World::Guarded(*visit.trigger, name, [&] { ((*visit.trigger).*call)(*visit.player); });
    };
    for (const Visit& visit : before)
        if (std::ranges::find(now, visit) == now.end()) tell(visit, "Left", &PlayerTrigger::Left);
    for (const Visit& visit : now) {
        if (std::ranges::find(before, visit) == before.end())
            tell(visit, "Entered", &PlayerTrigger::Entered);
        tell(visit, "Stays", &PlayerTrigger::Stays);
    }
}

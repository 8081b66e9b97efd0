/*
 * Treats being enabled as being in flight. Stepping in starts a short wait and stepping out
 * cancels it; when it ends, friends are sent to their corners and the round begins. Being disabled
 * hides the parts of the flight and lets the friends go.
 */
#include "world/rides/YuenchiKikyuMove.h"

#include "actions/Companions.h"
#include "core/SystemManager.h"
#include "npc/CharacterAI.h"
#include "world/rides/Rider.h"

namespace {

constexpr float kBoarding = 1.5f;           // seconds
constexpr float kInside = 2.5f, kNear = 10; // metres
constexpr Vec3 kCorners[] = {{0.75f, 0.2f, 0.3f}, {-0.75f, 0.2f, 0.3f}, {0, 0.2f, -0.8f}};

} // namespace

void YuenchiKikyuMove::TriggerEnter(Collider& other) {
    // Another person stepping in neither prolongs the wait nor disturbs a flight.
    if (!RiderOf(other) || IsEnabled() || IsWaiting(&YuenchiKikyuMove::MoveStartInvoke)) return;
    After(kBoarding, &YuenchiKikyuMove::MoveStartInvoke);
}

// It does not leave without whoever has thought better of it.
void YuenchiKikyuMove::TriggerExit(Collider& other) {
    if (RiderOf(other)) Cancel(&YuenchiKikyuMove::MoveStartInvoke);
}

void YuenchiKikyuMove::MoveStartInvoke() {
    const Object& player = *System().m_Character;
    // The trigger takes any rider, not just the player. When somebody else has set the balloon
    // off, the player's friends stay where they are.
    if (Distance(player.Position(), object->Position()) < kInside) TakeAboard(player);
    MoveStart();
}

// Where nobody stands yet.
void YuenchiKikyuMove::TakeAboard(const Object& leader) {
    constexpr float kElbows = 0.6f; // metres
    const std::vector<Object*> companions = CompanionsNear(leader, kNear);
    auto next = companions.begin();
    for (const Vec3& corner : kCorners) {
        const Vec3 place = object->ToWorld(corner);
        if (next == companions.end()) return;
        // Height does not count here. A corner that the leader occupies uses up no friend: if it
        // is the first one, the first friend gets the second corner. At most three come.
        if (Length(Level(place - leader.Position())) < kElbows) continue;
        auto& mind = *(*next++)->Get<CharacterAI>();
        // They are kept waiting until Disabled clears WaitMode, for which friends_ remembers them.
        mind.Wait();
        mind.MoveWithNavMesh(place);
        friends_.emplace_back(mind);
    }
}

void YuenchiKikyuMove::Disabled() {
    ShowFlight(false);
    // Empties the list while going through it, so the next flight starts with none. A friend who
    // has vanished since is passed over.
    for (const Ref<CharacterAI>& mind : std::exchange(friends_, {}))
        if (mind) mind->WaitMode = false;
}

void YuenchiKikyuMove::ShowFlight(bool flies) {
    for (const Ref<Object>& part : {Gate, FireTrm})
        if (part) part->SetActive(flies);
}

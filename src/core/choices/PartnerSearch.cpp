/*
 * Casts a ray or a sphere ahead of the player and keeps what it meets in the player's GiveChara
 * and RagdollChara. LookForTalker renews the partner and lets go of one after enough misses, Hold
 * sets one with a longer patience, and Forget drops it. They also switch the Talk control, which
 * is on only if WhoCanTalk finds both sides able. LookForFallen needs a player to exist, which its
 * caller checks.
 */
#include "core/choices/PartnerSearch.h"

#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"

namespace {

constexpr float kReach = 1.5f, kRadius = 0.3f;
constexpr float kOverKnees = 0.6f, kOverGround = 0.05f; // capsules begin above the knee
constexpr float kPatience = 0.1f, kLongPatience = 20;
constexpr int kEverySlot = 5, kLastSlot = 25;

Object* InFront(int layer, float height, bool isWide) {
    const Object& player = *System().m_Character;
    const Physics& physics = Game::Instance().physics;
    const Vec3 from = player.Position() + player.Up() * height;
    const Query query{.mask = Layer::Bit(layer), .ignore = &player};
    const auto hit = isWide ? physics.SphereCast(from, kRadius, player.Forward(), kReach, query)
                            : physics.Raycast(from, player.Forward(), kReach, query);
    return hit ? hit->collider->object.Get() : nullptr;
}

// Things without a tag of their own do not count, nor does a "Bunshin".
bool IsSomebody(const Object& object) {
    return !object.tag.empty() && object.tag != "Untagged" && object.tag != "Bunshin";
}

bool IsPlayerAway() {
    const auto* sleep = System().m_Character->Get<Sleep>();
    return System().DriveModeNow || (sleep && sleep->m_Active);
}

} // namespace

CharacterStatus* PartnerSearch::WhoCanTalk() {
    const CharacterStatus* player = System().m_CharacterStatus.Get();
    if (!player || !player->GiveChara || !Ability::CanAct(*player->object)) return nullptr;
    const auto* health = player->GiveChara->Get<Health>();
    return health && health->IsAlive() ? player->GiveChara->Get<CharacterStatus>() : nullptr;
}

void PartnerSearch::LookForTalker() {
    // Searches only where FrameCnt is 0, 5, 10, 15, 20 or 25.
    if (SystemManager::FrameCnt % kEverySlot != 0 || SystemManager::FrameCnt > kLastSlot) return;
    // Has to come after the check above, or the turns would follow the frames and not the
    // searches. It starts as true, so the first search is a ray.
    isWide_ = !isWide_;
    if (IsPlayerAway()) return Forget();
    Object* found = InFront(Layer::Player, kOverKnees, isWide_);
    if (found && IsSomebody(*found)) {
        System().m_CharacterStatus->GiveChara = found;
        // Also ends the long patience that Hold has given.
        TalkCnt = kPatience;
    } else {
        // One miss is never enough, however long a frame takes.
        TalkCnt -= std::min(Game::Instance().time.Delta, kPatience / 2);
        // A miss takes one frame's time, at most 0.05: from 0.1, long frames allow two misses, and
        // the 20 of Hold last for at least 400.
        if (TalkCnt <= 0) return Forget();
    }
    System().controls->SetAvailable("Talk", WhoCanTalk());
}

void PartnerSearch::Hold(Object& who) {
    System().m_CharacterStatus->GiveChara = who;
    TalkCnt = kLongPatience;
    System().controls->SetAvailable("Talk", WhoCanTalk());
}

void PartnerSearch::Forget() {
    TalkCnt = 0;
    if (System().m_CharacterStatus) System().m_CharacterStatus->GiveChara = nullptr;
    System().controls->SetAvailable("Talk", false);
}

void PartnerSearch::LookForFallen() {
    const auto* controller = System().m_Character->Get<CharacterController>();
    // Stores the new state and yields the old one, so a halt is seen in one call only. While the
    // player stands still, what was found then stays.
    const bool wasMoving = std::exchange(isMovingB, controller && controller->m_Moving);
    Ref<Object>& fallen = System().m_CharacterStatus->RagdollChara;
    if (isMovingB)
        fallen = nullptr;
    else if (wasMoving)
        fallen = InFront(Layer::Ragdoll, kOverGround, true);
}

/*
 * Keeps a short list of whoever is within reach of the player and picks from it the one the next
 * blow is for. Entering and leaving the area fill and empty the list, while Target drops whoever
 * has become unfit and ranks the rest anew at each call. The area hangs on a child object, so the
 * character itself is always its parent. Only a parent tagged as the player collects anybody.
 */
#include "actions/combat/EnemyHitTrigger.h"

#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "engine/physics/Collider.h"
#include "kit/characters/Health.h"
#include "npc/fights/Bystanders.h"
#include "npc/fights/Sides.h"
#include "npc/senses/Around.h"

namespace {

constexpr float kAround = 2;    // metres
constexpr float kFar = 1.95f;   // metres
constexpr float kBehind = 1.5f; // metres that somebody behind seems farther off
constexpr float kPerson = 0.3f; // metres, from the middle to the chest

bool CanBeMeant(const Object& who) {
    const auto* health = who.Get<Health>();
    return !IsSpared(who) && (!health || (health->IsAlive() && !health->m_Invincible));
}

// Fists pass over them until they get up.
bool Lies(const Object& who) {
    const auto* ragdoll = who.Get<RagdollGenerater>();
    return ragdoll && ragdoll->isRagDoll;
}

// Machines and beasts have their shape on a part of them. People's limbs do not count.
Object* Whole(const Collider& part) {
    const auto* health = part.object->GetAbove<Health>();
    const bool isSomebodys = part.object->GetAbove<CharacterStatus>();
    return health && !isSomebodys ? health->object.Get() : part.object.Get();
}

} // namespace

float Girth(const Object& who) {
    // People count as 0, since distances are already measured to their middle. A beast 2 m wide
    // gives 2 / 2 - 0.3 = 0.7, and anything narrower than 0.6 m is held at 0.
    const auto* body = who.Get<CharacterStatus>() ? nullptr : who.GetBelow<Collider>();
    return body ? std::max(body->Bounds().Size().x / 2 - kPerson, 0.f) : 0;
}

void EnemyHitTrigger::AddTo(Object& character) {
    AddAround<EnemyHitTrigger>(character, "In reach", kAround);
}

bool EnemyHitTrigger::IsFoe(const Object& who) const { return IsFoeOf(who, *object->Parent()); }

void EnemyHitTrigger::TriggerEnter(Collider& other) {
    Object& who = *Whole(other);
    const Object& player = *object->Parent();
    const bool isSomebody =
        who.tag == "Character 1" || who.tag == "Character 2" || who.tag == "Enemy";
    const bool isWhole = who.Get<CharacterStatus>() || who.Get<Health>(); // no limb
    if (player.tag != "Player" || !isSomebody || !isWhole) return;
    if (std::ranges::find(Enemy, &who, &Ref<Object>::Get) != Enemy.end()) return;
    // A foe clears out everybody who is none before the limit is checked, so bystanders cannot
    // keep it off a full list. With six foes listed, a seventh is not taken in.
    if (IsFoe(who)) DeleteFriendNum();
    if (Enemy.size() < kMost) Enemy.emplace_back(who);
}

void EnemyHitTrigger::TriggerExit(Collider& other) {
    const auto found = std::ranges::find(Enemy, Whole(other), &Ref<Object>::Get);
    if (found != Enemy.end()) DeleteHitEnemy(int(found - Enemy.begin()));
}

void EnemyHitTrigger::DeleteHitEnemy(int i) {
    if (i >= 0 && size_t(i) < Enemy.size()) Enemy.erase(Enemy.begin() + i);
}

void EnemyHitTrigger::DeleteFriendNum() {
    std::erase_if(Enemy, [&](const Ref<Object>& who) { return !who || !IsFoe(*who); });
}

void EnemyHitTrigger::DeleteAll() { Enemy.clear(); }

// Whoever is on the player's side is never meant.
Object* EnemyHitTrigger::Target() {
    // This has to come first, because the ranking below dereferences each entry. The dead and the
    // invincible are erased, not just passed over.
    std::erase_if(Enemy, [](const Ref<Object>& who) { return !who || !CanBeMeant(*who); });
    const Object& player = *object->Parent();
    const auto rank = [&](const Ref<Object>& who) {
        const Vec3 way = Level(who->Position() - player.Position());
        const float ahead = Dot(way, player.Forward()) / std::max(Length(way), 0.01f);
        // Compared from left to right: a foe who lies still goes before a bystander who stands,
        // and distance decides only between equals. Straight ahead adds nothing, beside adds 0.75
        // m and behind 1.5 m, so a foe 1 m behind counts as 2.5 m and loses to one 1.9 m ahead.
        return std::tuple{!IsFoe(*who), Lies(*who),
                          Length(way) - Girth(*who) + (1 - ahead) / 2 * kBehind};
    };
    Object* best = nullptr;
    for (const Ref<Object>& who : Enemy) {
        const float away = Length(Level(who->Position() - player.Position())) - Girth(*who);
        // The limit takes the real distance, without the addition for standing behind.
        if (away > kFar || IsOnSideOf(*who, player)) continue;
        if (!best || rank(who) < rank(Ref<Object>(*best))) best = who.Get();
    }
    return best;
}

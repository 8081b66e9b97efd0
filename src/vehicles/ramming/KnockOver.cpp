/*
 * Makes a ragdoll of whoever was struck, throws them ahead and aside, and lets them complain once
 * they are up. Bump decides who falls, sets their flight from the vehicle's velocity, and puts
 * them in a queue; Scold takes one from it for each timer that Bump has started. CarAttack calls
 * Bump on a collision and asks IsSlow to tell a push from a blow.
 */
#include "vehicles/ramming/KnockOver.h"

#include "actions/combat/Sparks.h"
#include "actions/combat/Tumble.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Bystanders.h"
#include "npc/moods/Moods.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/ramming/CarAttack.h"
#include "vehicles/ramming/MakeWay.h"
#include "vehicles/segway/SegwayController.h"

namespace {

constexpr float kLies = 3, kUp = 4.5f;        // seconds
constexpr float kLiesOffSegway = 5;           // the same
constexpr float kTipsSegway = 0.3f;           // metres a second
constexpr float kAhead = 1.1f, kFastest = 16; // of the vehicle's speed; metres a second
constexpr float kAside = 5, kLift = 4.2f;     // metres a second: away before it is there
constexpr float kHeard = 10;                  // metres

bool RidesSegway(const Object& struck) { return struck.GetAbove<SegwayController>(); }

// A blow to a segway is one to whoever rides it.
CharacterStatus* WhoWasStruck(const Object& struck) {
    // A segway without a rider gives null, and Bump then treats it as nobody.
    const auto* segway = struck.Get<SegwayController>();
    const Object* who = segway ? segway->RidingCharacter.Get() : &struck;
    return who ? who->GetAbove<CharacterStatus>() : nullptr;
}

} // namespace

bool JumpsAside(const Object& who) {
    const bool isAtPeace = !SettingManager::Chosen().FriendlyFire && who.tag == "Character 1";
    return isAtPeace || IsSpared(who);
}

void KnockOver::Created() {
    if (!object->Get<MakeWay>()) object->Add<MakeWay>();
}

// Rides are moved by a machine, and have no speed of their own.
bool KnockOver::IsSlowerThan(float speed) const {
    const auto* body = object->Get<RigidBody>();
    // Without a body, or with a kinematic one, the answer is false at any speed, so IsSlow does
    // not mean "at rest" for these.
    return body && !body->IsKinematic() && Length(body->Velocity()) < speed;
}

bool KnockOver::Bump(const Collision& collision) {
    const Object& struck = *collision.other.object;
    auto* who = WhoWasStruck(struck);
    const auto* body = object->Get<RigidBody>();
    // Whoever is below the vehicle in the tree rides in it and cannot be run over by it.
    if (!who || !body || body->IsKinematic() || who->object->IsBelow(*object)) return false;
    auto* ragdoll = who->object->Get<RagdollGenerater>();
    // Those who jump aside are left on their feet: they get no ragdoll, no thump and no place in
    // the queue.
    if (JumpsAside(*who->object)) return true;
    const bool isOnSegway = RidesSegway(struck);
    // At 1 metre a second somebody on a segway falls, while somebody on foot is just pushed. Who
    // lies already is not thrown again.
    if (!ragdoll || ragdoll->isRagDoll || IsSlowerThan(isOnSegway ? kTipsSegway : LeastSpeed))
        return false;
    ragdoll->RagdollON(isOnSegway ? kLiesOffSegway : kLies);
    // The fall may not have taken place, and then there must be neither a thump nor a scolding.
    if (!ragdoll->isRagDoll) return false;
    ShowBlow(collision.point, "Thump");
    Tumble::Show(*ragdoll);

    ragdoll->ResetVelocity(); // whom it has pushed ahead flies no farther
    const Vec3 way = Level(body->Velocity());
    // Slightly faster than the vehicle, so that they get away from it: 10 becomes 11. From about
    // 14.5 on the limit of 16 holds.
    const float speed = std::min(Length(way) * kAhead, kFastest);
    // In the vehicle's own space negative x is its left, so they fly to the side they are on
    // already; the exact middle counts as right.
    const float side = object->ToLocal(who->object->Position()).x < 0 ? -1 : 1;
    ragdoll->BowlOver(Normalize(way) * speed + object->Right() * (side * kAside) +
                      Vec3{0, kLift, 0});
    // Each entry goes with one timer, and all timers take equally long. So the first to fire
    // belongs to the front, and the queue isn't empty when Scold runs.
    down_.emplace_back(who);
    After(kUp, &KnockOver::Scold);
    return true;
}

void KnockOver::Scold() {
    const Ref<CharacterStatus> who = down_.front();
    down_.pop_front();
    // The character may be gone by now, so the reference is checked before use.
    auto* voice = who ? who->object->Get<ChatEvent>() : nullptr;
    if (!voice || who->object->tag == "Player") return;
    const auto* attack = object->Get<CarAttack>();
    Object* driver = attack ? attack->GetAttacker() : nullptr;
    voice->OnDamage(driver, 1, DamageVisualization::DamageType::None);
    voice->Chat(Localize::FindDamage(who->Sex == 0 ? "おい、危ないだろ！やめろよ！"
                                                   : "ちょっと、危ないでしょ！"),
                kHeard);
    if (auto* mind = who->object->Get<CharacterAI>()) ShowAnger(*mind);
}

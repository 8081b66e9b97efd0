/*
 * Sends a robot at the nearest invader it can hurt, again and again, until the mission stops
 * running. Step picks a target from the cast of UFOMissionManager, steers the NavAgent there and
 * calls Bump once the two extents meet. Bump deals the damage, throws the robot back and sets
 * bumpsAgain_, which keeps Step from steering until the pause is over.
 */
#include "events/invaders/Turncoat.h"

#include "actions/combat/Sparks.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "events/invaders/Invaders.h"
#include "events/invaders/Shield.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/invaders/UFO_AI.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kTold = 4;                  // seconds
constexpr float kPace = 6, kBounces = 6;    // metres a second
constexpr float kBlow = 4, kBreath = 2.5f;  // of health, and seconds until the next one
constexpr float kHighest = 4, kHops = 0.5f; // metres: some hover

} // namespace

void Turncoat::Started() {
    object->Get<NavAgent>()->Speed = kPace;
    System().messages->MessageAdd(Localize::FindKey("invaders.friend"), kTold);
}

Object* Turncoat::NearestInvader() const {
    const Vec3 here = object->Position();
    Object* nearest = nullptr;
    // Members may have been destroyed since they joined, or have no UFO_AI: mind is null then, and
    // they are passed over.
    for (const Ref<Object>& each : UFOMissionManager::Instance()->cast.members) {
        const auto* mind = each ? each->Get<UFO_AI>() : nullptr;
        const bool isMeant = mind && !mind->isBoss && each->Get<Health>()->IsAlive() &&
                             !Shield::Protects(*each) &&
                             std::abs(each->Position().y - here.y) < kHighest;
        if (isMeant &&
            (!nearest || Distance(each->Position(), here) < Distance(nearest->Position(), here)))
            nearest = each.Get();
    }
    return nearest;
}

void Turncoat::Step() {
    if (!UFOMissionManager::Instance()->IsRunning()) {
        // Disabled first, so that no later Step starts the vanishing again.
        SetEnabled(false);
        return object->Get<Health>()->SmallAnimeInvoke();
    }
    Object* invader = NearestInvader();
    if (!invader || Game::Instance().time.Now < bumpsAgain_) return;
    auto& legs = *object->Get<NavAgent>();
    // The goal keeps the robot's own height: for an invader hovering 3 metres higher it is the
    // spot below.
    const Vec3 here = object->Position(), goal = here + Level(invader->Position() - here);
    if (!legs.HasPath() || Distance(legs.Destination(), goal) > 1) legs.SetDestination(goal);
    const Bounds own = ExtentOf(*object);
    // Half a metre more on every side reaches those that hover just above it.
    if (ExtentOf(*invader).Meets({own.lo - Vec3{kHops}, own.hi + Vec3{kHops}})) Bump(*invader);
}

void Turncoat::Bump(Object& invader) {
    bumpsAgain_ = Game::Instance().time.Now + kBreath;
    const Vec3 here = object->Position(), way = Normalize(Level(invader.Position() - here));
    ShowBlow(ExtentOf(*object).Center(), "hit1");
    invader.Get<Health>()->Damage({.amount = kBlow, .position = here, .attacker = object.Get()});
    auto& legs = *object->Get<NavAgent>();
    // A path left in place would pull it forward against the push.
    legs.ForgetPath();
    legs.SetVelocity(way * -kBounces);
}

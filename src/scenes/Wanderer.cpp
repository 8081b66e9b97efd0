/*
 * Keeps a character strolling by alternating between a goal and a pause. ChooseWay sends the
 * navigation agent to a free seat or a random point; Frame notices that the agent has no path
 * left, sits down if the goal was a seat, and schedules the next ChooseWay. While the character is
 * led, that pending choice is cancelled.
 */
#include "scenes/Wanderer.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kSeatsWithin = 20, kArrived = 2.5f, kAstray = 20; // metres

} // namespace

const std::vector<NamedCall> Wanderer::kCalls = {{"HoursPass", &Wanderer::HoursPass}};

// Long enough for the way back, from wherever somebody has left it.
void Wanderer::HoursPass() {
    auto* mind = object->Get<CharacterAI>();
    if (!mind || IsLed(*mind) || !Ability::CanAct(*object)) return;
    // With the default Range this is 50 m from Middle; anything nearer is left to the usual
    // strolling, whose random goals lie around Middle anyway.
    if (Distance(object->Position(), Middle) < kAstray + Range) return;
    Game& game = Game::Instance();
    if (const auto place = game.navigation.RandomAround(Middle, Range, game.random))
        mind->MoveWithNavMesh(*place);
}

void Wanderer::ChooseWay() {
    Game& game = Game::Instance();
    if (auto* sit = object->Get<Sit>()) sit->StopAbility();
    auto* agent = object->Get<NavAgent>();
    // At 0.3, about three choices in ten look for a seat. If none is free, seat_ is null and a
    // random point is taken instead.
    seat_ = game.random.Unit() < LikesToSit ? FreeSeat() : nullptr;
    const auto goal = seat_ ? std::optional(seat_->object->Position())
                            : game.navigation.RandomAround(Middle, Range, game.random);
    if (!agent || !goal) return;
    agent->Resume();
    agent->SetDestination(*goal);
}

SitObject* Wanderer::FreeSeat() const {
    Game& game = Game::Instance();
    std::vector<SitObject*> free;
    for (const Collider* found : game.physics.OverlapSphere(object->Position(), kSeatsWithin,
                                                            {.mask = Layer::Bit(Layer::Sit)}))
        if (auto* seat = found->object->Get<SitObject>(); seat && seat->CanSit())
            free.push_back(seat);
    return free.empty() ? nullptr : game.random.OneOf(free);
}

// Checks the seat again, as somebody may have taken it meanwhile or the path may have ended short
// of it. The seat is forgotten either way.
void Wanderer::SitDown() {
    auto* sit = object->Get<Sit>();
    const bool isThere = Distance(seat_->object->Position(), object->Position()) < kArrived;
    if (sit && isThere && seat_->CanSit()) {
        sit->SetSitObject(seat_.Get());
        sit->StartAbility();
    }
    seat_ = nullptr;
}

void Wanderer::Frame() {
    const auto* mind = object->Get<CharacterAI>();
    if (mind && IsLed(*mind)) return Cancel(&Wanderer::ChooseWay);
    if (!Ability::CanAct(*object)) return;
    const auto* agent = object->Get<NavAgent>();
    if (!agent || agent->HasPath() || agent->IsPending() || IsWaiting(&Wanderer::ChooseWay)) return;
    Random& random = Game::Instance().random;
    // Drawn before SitDown, which clears seat_; the other way round, a sitter would get the short
    // pause of a stroll.
    After(seat_ ? random.Range(10.f, 30.f) : random.Range(1.f, 6.f), &Wanderer::ChooseWay);
    if (seat_) SitDown();
}

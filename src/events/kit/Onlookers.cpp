/*
 * Makes some of the free townspeople around a star break off for three seconds, turn to it and
 * clap. Every call draws anew, so how many watch depends on how often the caller repeats it.
 */
#include "events/kit/Onlookers.h"

#include "conversation/Talker.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kWatches = 3;     // seconds
constexpr float kIsTaken = 0.12f; // how often one of them is
constexpr const char* kClaps = "aprouds01_boy";

bool IsFree(const CharacterAI& mind) {
    return mind.object->tag == "Character 1" && mind.IsAlive() && !IsInterrupted(mind) &&
           !mind.DefendHuman && mind.StopTalkWait <= 0;
}

} // namespace

void LookOn(const Object& star, float around) {
    Game& game = Game::Instance();
    for (const Collider* near :
         game.physics.OverlapSphere(star.Position(), around, {.mask = Layer::Bit(Layer::Player)})) {
        // A trigger is only somebody's reach, not the body itself, so it does not count.
        auto* mind = near->IsTrigger() ? nullptr : near->object->Get<CharacterAI>();
        if (!mind || mind->object.Get() == &star || !IsFree(*mind)) continue;
        // Of 25 free people with one collider each, about three stop per call.
        if (game.random.Range(0.f, 1.f) > kIsTaken) continue;
        InterruptFor(*mind, kWatches);
        Talker& guest = Talker::Of(*mind->object);
        guest.Face(star);
        guest.Gesture(kClaps);
    }
}

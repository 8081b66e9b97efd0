/*
 * Starts fights from nearness alone. One search around the waist serves both sides: enemies find
 * the player and certain characters, everybody else finds enemies. Brawlers search widely, while
 * those with other things to do search only as far as their own body touches. Whoever is found
 * goes to AttackStart, or back to the caller.
 */
#include "npc/fights/Enemies.h"

#include "conversation/ChatLongSetting.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Fighting.h"

namespace {

constexpr float kNotices = 9;    // metres
constexpr float kTouches = 0.5f; // metres, from its middle to the other's side
constexpr Vec3 kWaist{0, 1, 0};
constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

// Whoever has asked something of the player has to be there for the answer.
bool IsProvoking(const Object& who) {
    return who.tag == "Player" || (who.tag == "Character 1" && !who.Get<ChatLongSetting>());
}

// The nearest one, and the player before others.
Object* FoeWithin(const CharacterAI& ai, float metres) {
    const bool isEnemy = ai.object->tag == "Enemy";
    Object* nearest = nullptr;
    const auto order = [&](const Object& who) {
        // False sorts before true, so the player at 8 m comes before another at 1 m; distance
        // decides among the rest.
        return std::pair(who.tag != "Player", Distance(who.Position(), ai.object->Position()));
    };
    for (const Collider* near : Game::Instance().physics.OverlapSphere(
             ai.object->ToWorld(kWaist), metres, {.mask = kPeople, .ignore = ai.object.Get()})) {
        const Object& who = *near->object;
        // Those who cannot fight or are out of reach indoors are passed over here, or the fight
        // would end as soon as it began.
        if ((isEnemy ? IsProvoking(who) : who.tag == "Enemy") && CanFight(who) &&
            !IsSafeFrom(who, *ai.object) && (!nearest || order(who) < order(*nearest)))
            nearest = near->object.Get();
    }
    return nearest;
}

} // namespace

void LookForTrouble(CharacterAI& ai) {
    const bool isBrawler = ai.object->tag == "Enemy" && ai.isPurposeMode == PurposeMode::Attacker;
    // A running fight or another interruption is not started over.
    if (!isBrawler || ai.isAttacker() || IsInterrupted(ai)) return;
    if (Object* foe = FoeWithin(ai, kNotices)) AttackStart(ai, *foe);
}

Object* FoeTouching(const CharacterAI& ai) {
    // Grows with the body: at scale 2 it is 1 m.
    return FoeWithin(ai, kTouches * ai.object->WorldScale().x);
}

// Nobody jumps out of a car for it.
void StandUpTo(CharacterAI& companion) {
    // Only while defending, so a companion who is already fighting or running is left to it.
    const bool isOnFoot = companion.isMoveMode == MoveMode::Defend &&
                          !HeldBody::IsHeld(*companion.object, Hold::Navigation);
    Object* foe = isOnFoot ? FoeTouching(companion) : nullptr;
    if (foe) AttackStart(companion, *foe);
}

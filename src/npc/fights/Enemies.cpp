#include "npc/fights/Enemies.h"

#include "conversation/ChatLongSetting.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Fighting.h"

namespace {

constexpr float kNotices = 9; // metres

// Whoever has asked something of the player has to be there for the answer.
bool IsProvoking(const Object& who) {
    return who.tag == "Player" || (who.tag == "Character 1" && !who.Get<ChatLongSetting>());
}

} // namespace

// The nearest one, and the player before others.
void LookForTrouble(CharacterAI& ai) {
    const bool isBrawler = ai.object->tag == "Enemy" && ai.isPurposeMode == PurposeMode::Attacker;
    if (!isBrawler || ai.isAttacker() || IsInterrupted(ai)) return;
    Object* nearest = nullptr;
    const auto order = [&](const Object& who) {
        return std::pair(who.tag != "Player", Distance(who.Position(), ai.object->Position()));
    };
    for (const Collider* near : Game::Instance().physics.OverlapSphere(
             ai.object->Position(), kNotices, {.mask = Layer::Bit(Layer::Player)}))
        if (IsProvoking(*near->object) && CanFight(*near->object) &&
            (!nearest || order(*near->object) < order(*nearest)))
            nearest = near->object.Get();
    if (nearest) AttackStart(ai, *nearest);
}

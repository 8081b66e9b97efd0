/*
 * Draws one of the given points by chance for a character, leaving out those where another stands
 * or is heading. The others are gathered once and each point is held against them.
 */
#include "npc/points/AnyPoint.h"

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "npc/CharacterAI.h"

#include <algorithm>

constexpr float kRoom = 1, kAnywhere = 1e6f; // metres

Ref<Object> AnyPoint(const CharacterAI& ai, const std::vector<Ref<Object>>& points) {
    Game& game = Game::Instance();
    // All who are on their way or stand: to search the whole world would hold up the picture.
    std::vector<const CharacterAI*> others;
    for (const NavAgent* walker : game.navigation.WalkersNear(ai.object->Position(), kAnywhere))
        if (const auto* other = walker->object->Get<CharacterAI>(); other && other != &ai)
            others.push_back(other);
    // An empty reference counts as taken. If nothing is free, though, the draw is from the full
    // list, occupied and empty entries included.
    const auto isTaken = [&](const Ref<Object>& point) {
        return !point || std::ranges::any_of(others, [&](const CharacterAI* other) {
            return other->Agent_Target == point ||
                   Distance(other->object->Position(), point->Position()) < kRoom;
        });
    };
    std::vector<Ref<Object>> free = points;
    std::erase_if(free, isTaken);
    return game.random.OneOf(free.empty() ? points : free);
}

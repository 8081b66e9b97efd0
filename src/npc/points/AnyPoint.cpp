#include "npc/points/AnyPoint.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"

#include <algorithm>

constexpr float kRoom = 1; // metres

Ref<Object> AnyPoint(const CharacterAI& ai, const std::vector<Ref<Object>>& points) {
    Game& game = Game::Instance();
    const auto everybody = game.world.FindAll<CharacterAI>();
    const auto isTaken = [&](const Ref<Object>& point) {
        return !point || std::ranges::any_of(everybody, [&](const CharacterAI* other) {
            return other != &ai && (other->Agent_Target == point ||
                                    Distance(other->object->Position(), point->Position()) < kRoom);
        });
    };
    std::vector<Ref<Object>> free = points;
    std::erase_if(free, isTaken);
    return game.random.OneOf(free.empty() ? points : free);
}

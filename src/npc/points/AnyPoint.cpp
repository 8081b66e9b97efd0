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
    const std::vector<const NavAgent*> walkers =
        game.navigation.WalkersNear(ai.object->Position(), kAnywhere);
    const auto isTaken = [&](const Ref<Object>& point) {
        return !point || std::ranges::any_of(walkers, [&](const NavAgent* walker) {
            const auto* other = walker->object->Get<CharacterAI>();
            return other && other != &ai &&
                   (other->Agent_Target == point ||
                    Distance(walker->object->Position(), point->Position()) < kRoom);
        });
    };
    std::vector<Ref<Object>> free = points;
    std::erase_if(free, isTaken);
    return game.random.OneOf(free.empty() ? points : free);
}

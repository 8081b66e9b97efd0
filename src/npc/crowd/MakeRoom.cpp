#include "npc/crowd/MakeRoom.h"

#include "actions/Situation.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kTouching = 0.5f, kRoom = 0.8f, kAnywhere = 1e6f; // metres
constexpr Vec3 kBreast{0, 1, 0};

// Along a spiral that leaves no gaps.
constexpr int kPlaces = 50;
constexpr float kGoldenAngle = 137.5f, kFurther = 0.5f;

bool Stands(const Object& who) { return who.IsActive() && HasFreeHands(who); }

bool IsOwnMaster(const CharacterAI& mind) {
    return mind.IsAlive() && !mind.IsPlayed() && !mind.DefendHuman && !IsInterrupted(mind);
}

// Bodies and ways learn only later where they are now.
std::vector<Vec3> PlacesOfOthers(const CharacterAI& mind) {
    std::vector<Vec3> places;
    for (const NavAgent* each : Game::Instance().navigation.WalkersNear({}, kAnywhere))
        if (each != mind.m_Agent.Get() && Stands(*each->object))
            places.push_back(each->object->Position());
    return places;
}

} // namespace

void MakeRoom(CharacterAI& mind) {
    if (!Stands(*mind.object) || !IsOwnMaster(mind)) return;
    const Game& game = Game::Instance();
    const Vec3 here = mind.object->Position();
    const auto isFree = [others = PlacesOfOthers(mind)](Vec3 place, float room) {
        return std::ranges::none_of(others,
                                    [&](Vec3 other) { return Distance(other, place) < room; });
    };
    if (isFree(here, kTouching)) return;
    for (int i = 1; i < kPlaces; ++i) {
        const Vec3 aside{0, 0, kFurther * std::sqrt(float(i))};
        const auto place = game.navigation.Nearest(
            here + Turned({0, kGoldenAngle * float(i), 0}) * aside, kTouching);
        const bool hasRoom =
            place && isFree(*place, kRoom) &&
            !game.physics.Linecast(here + kBreast, *place + kBreast, {.mask = Layer::kGround});
        if (hasRoom) return mind.MoveWithNavMesh(*place);
    }
}

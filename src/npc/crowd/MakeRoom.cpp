/*
 * Finds a free place for somebody who stands too near to others. The places of the others are
 * gathered first, then Aside tries spots around the character, from the nearest outwards. MakeRoom
 * moves the character there itself, while RoomForArms only returns the place and leaves the going
 * to its caller.
 */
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

// The second of each pair is larger, so that whoever has stepped aside is not at once too near
// again.
constexpr float kTouching = 0.5f, kRoom = 0.8f;    // metres
constexpr float kAtElbows = 0.9f, kForArms = 1.2f; // metres, of those who stand and chat
constexpr float kAnywhere = 1e6f;
constexpr Vec3 kBreast{0, 1, 0};

// Along a spiral that leaves no gaps.
constexpr int kPlaces = 50;
// Spot i lies 0.5 times the root of i away: 0.5 metres for the first, 1 for the fourth, 3.5 for
// the last, the 49th.
constexpr float kGoldenAngle = 137.5f, kFurther = 0.5f;

bool Stands(const Object& who) { return who.IsActive() && HasFreeHands(who); }

bool IsOwnMaster(const CharacterAI& mind) {
    return mind.IsAlive() && !mind.IsPlayed() && !mind.DefendHuman && !IsInterrupted(mind);
}

using Places = std::vector<Vec3>;

Places PlacesOfOthers(const CharacterAI& mind, Vec3 (*placeOf)(const NavAgent&)) {
    Places places;
    for (const NavAgent* each : Game::Instance().navigation.WalkersNear({}, kAnywhere))
        if (each != mind.m_Agent.Get() && Stands(*each->object)) places.push_back(placeOf(*each));
    return places;
}

// Bodies and ways learn only later where they are now.
Vec3 PlaceNow(const NavAgent& each) { return each.object->Position(); }

Vec3 PlaceSoon(const NavAgent& each) {
    // Whoever is under way counts where they are going, so that a place already chosen is not
    // taken twice.
    return each.HasPath() || each.IsPending() ? each.Destination() : PlaceNow(each);
}

// None: here is room enough, or nowhere near.
std::optional<Vec3> Aside(const CharacterAI& mind, const Places& others, float tooNear,
                          float room) {
    const Game& game = Game::Instance();
    const Vec3 here = mind.object->Position();
    const auto isFree = [&others](Vec3 place, float around) {
        return std::ranges::none_of(others,
                                    [&](Vec3 other) { return Distance(other, place) < around; });
    };
    if (isFree(here, tooNear)) return {};
    for (int i = 1; i < kPlaces; ++i) {
        const Vec3 aside{0, 0, kFurther * std::sqrt(float(i))};
        const auto place = game.navigation.Nearest(
            here + Turned({0, kGoldenAngle * float(i), 0}) * aside, kTouching);
        // The navmesh may have shifted the spot, so the test is of the place found. The line at
        // breast height keeps it from ending up behind a wall.
        const bool hasRoom =
            place && isFree(*place, room) &&
            !game.physics.Linecast(here + kBreast, *place + kBreast, {.mask = Layer::kGround});
        if (hasRoom) return place;
    }
    return {};
}

} // namespace

void MakeRoom(CharacterAI& mind) {
    if (!Stands(*mind.object) || !IsOwnMaster(mind)) return;
    const bool chats = mind.isPatrolMode == PatrolMode::NavMeshRandom;
    const auto place = Aside(mind, PlacesOfOthers(mind, PlaceNow), chats ? kAtElbows : kTouching,
                             chats ? kForArms : kRoom);
    if (place) mind.MoveWithNavMesh(*place);
}

std::optional<Vec3> RoomForArms(const CharacterAI& mind) {
    return Aside(mind, PlacesOfOthers(mind, PlaceSoon), kAtElbows, kForArms);
}

/*
 * Finds each companion a place on the ground near the leader. PlacesAbout lists candidates with
 * the best first, in rows or, in the studio, by what the lens sees; PlaceBeside drops those that
 * are cut off or taken and hands out the rest. Nothing is stored: each call works out the places
 * of the whole group to answer for one companion, so all of them have to be asked about the same
 * distance to fit together.
 */
#include "npc/following/Abreast.h"

#include "actions/Companions.h"
#include "actions/water/Swim.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"

#include <algorithm>

namespace {

constexpr float kAside = 1.4f, kRow = 1.1f; // metres

// From the leader, who looks ahead.
Vec3 PlaceInRows(size_t number, float distance) {
    // The distance is the slanting way to the first row. At 2 metres that is 1.4 aside and about
    // 1.43 behind, and the next pair stands at 2.53 behind. Below 1.4 all of it goes aside, which
    // also keeps the root from a negative number.
    const float aside = std::min(distance, kAside);
    const float behind = std::sqrt(distance * distance - aside * aside) + float(number / 2) * kRow;
    return {number % 2 ? -aside : aside, 0, -behind};
}

// Where the lens sees them side by side: every second pair between those in front.
std::vector<Vec3> PlacesOnGaps(Vec3 lens, float distance) {
    constexpr struct {
        float aside; // times the distance
        bool isBehind;
    } kPairs[] = {{1, false}, {0.5f, true}, {1.5f, true}, {2, false}, {2.5f, true}, {3, false}};
    std::vector<Vec3> places;
    for (const auto& [aside, isBehind] : kPairs)
        for (const float side : {distance, -distance}) {
            const Vec3 place{aside * side, 0, 0};
            const Vec3 sight = Normalize(Level(place - lens));
            // Moved back along the line of sight, not straight back: so it stays in its gap as the
            // lens sees it, even far from the middle.
            places.push_back(isBehind ? place + sight * kRow : place);
        }
    return places;
}

// The best come first.
std::vector<Vec3> PlacesAbout(const Object& leader, size_t count, float distance) {
    constexpr size_t kInTwoRows = 4; // who finds no gap stands behind those
    const Vec3 ground = GroundOf(leader);
    const Quat ahead = Facing(AheadOf(leader));
    const Camera* view = Game::Instance().visibility.Main();
    std::vector<Vec3> places;
    // The lens is turned into the leader's own directions first, as the places are reckoned in
    // those until the last loop.
    if (IsBeforeTheLens() && view)
        places = PlacesOnGaps(Inverse(ahead) * (view->object->Position() - ground), distance);
    // Twice as many as there are companions, as some will be blocked. In the studio the rows begin
    // with number 4, two rows further back; with up to two companions there are none of them.
    for (size_t number = places.empty() ? 0 : kInTwoRows; number < 2 * count; ++number)
        places.push_back(PlaceInRows(number, distance));
    for (Vec3& place : places) place = ground + ahead * place;
    return places;
}

} // namespace

Vec3 GroundOf(const Object& leader) {
    constexpr float kDeepest = 30; // metres
    const auto* swim = leader.Get<Swim>();
    if (!swim || !swim->m_Active) return leader.Position();
    const auto bed = Game::Instance().physics.Raycast(leader.Position(), {0, -1, 0}, kDeepest,
                                                      {.mask = Layer::kGround, .ignore = &leader});
    // With no ground found within 30 metres, the swimmer's own position has to do.
    return bed ? bed->point : leader.Position();
}

bool IsBeforeTheLens() { return System().controls && System().controls->inStudio; }

bool Stands(const Object& leader) {
    constexpr float kStands = 0.3f; // metres a second
    const auto* controller = leader.Get<CharacterController>();
    // Only level speed counts, and whoever has no controller stands.
    return !controller || Length(Level(controller->Velocity())) < kStands;
}

Vec3 AheadOf(const Object& leader) {
    const Camera* view = Game::Instance().visibility.Main();
    if (!Stands(leader) || !view) return Normalize(Level(leader.Forward()));
    return Normalize(Level(view->object->Forward())) * (IsBeforeTheLens() ? -1.f : 1.f);
}

bool IsTaken(Vec3 place, const Object& leader) {
    constexpr float kElbows = 0.8f; // metres
    const auto isStranger = [&](const NavAgent* each) {
        const Object& who = *each->object;
        // Passers-by with a path, or waiting for one, don't block a place, nor does the group
        // itself.
        return !each->HasPath() && !each->IsPending() && &who != &leader &&
               !IsCompanionOf(leader, who);
    };
    return std::ranges::any_of(Game::Instance().navigation.WalkersNear(place, kElbows), isStranger);
}

// Nobody crosses over: each takes what is nearest, one after the other.
std::optional<Vec3> PlaceBeside(const Object& leader, const Object& companion, float distance) {
    const std::vector<Object*> companions = CompanionsOf(leader);
    std::vector<Vec3> free;
    for (const Vec3 place : PlacesAbout(leader, companions.size(), distance)) {
        if (free.size() == companions.size()) break;
        const bool isReached = Game::Instance().navigation.Ray(GroundOf(leader), place).isFree;
        if (isReached && !IsTaken(place, leader)) free.push_back(place);
    }
    // Each caller goes through the same list in the same order and takes away what those before it
    // get, so that two don't end up with one place. With three companions and two free places, the
    // third gets none.
    for (const Object* each : companions) {
        if (free.empty()) break;
        const auto nearest = std::ranges::min_element(
            free, {}, [&](Vec3 place) { return Distance(place, each->Position()); });
        if (each == &companion) return *nearest;
        free.erase(nearest);
    }
    return {};
}

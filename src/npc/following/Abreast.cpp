#include "npc/following/Abreast.h"

#include "actions/Companions.h"
#include "actions/water/Swim.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"

namespace {

constexpr float kAside = 1.4f, kRow = 1.1f; // metres

constexpr float kStands = 0.3f; // metres a second

Vec3 PlaceInRows(const Object& leader, size_t number, float distance) {
    const float aside = std::min(distance, kAside);
    const float behind = std::sqrt(distance * distance - aside * aside) + float(number / 2) * kRow;
    const Vec3 place{number % 2 ? -aside : aside, 0, -behind};
    return GroundOf(leader) + Facing(AheadOf(leader)) * place;
}

} // namespace

Vec3 GroundOf(const Object& leader) {
    constexpr float kDeepest = 30; // metres
    const auto* swim = leader.Get<Swim>();
    if (!swim || !swim->m_Active) return leader.Position();
    const auto bed = Game::Instance().physics.Raycast(leader.Position(), {0, -1, 0}, kDeepest,
                                                      {.mask = Layer::kGround, .ignore = &leader});
    return bed ? bed->point : leader.Position();
}

bool IsBeforeTheLens() { return System().controls && System().controls->inStudio; }

Vec3 AheadOf(const Object& leader) {
    const auto* controller = leader.Get<CharacterController>();
    const Camera* view = Game::Instance().visibility.Main();
    const bool stands = !controller || Length(Level(controller->Velocity())) < kStands;
    if (!stands || !view) return Normalize(Level(leader.Forward()));
    return Normalize(Level(view->object->Forward())) * (IsBeforeTheLens() ? -1.f : 1.f);
}

// Nobody crosses over: each takes what is nearest, one after the other.
std::optional<Vec3> PlaceBeside(const Object& leader, const Object& companion, float distance) {
    const std::vector<Object*> companions = CompanionsOf(leader);
    std::vector<Vec3> free;
    for (size_t number = 0; number < 2 * companions.size(); ++number) {
        if (free.size() == companions.size()) break;
        const Vec3 place = PlaceInRows(leader, number, distance);
        if (Game::Instance().navigation.Ray(GroundOf(leader), place).isFree) free.push_back(place);
    }
    // With a wall behind the leader, all stand in one row for a picture.
    for (const float aside : {-2 * distance, 2 * distance}) {
        if (!IsBeforeTheLens() || free.size() >= companions.size()) break;
        const Vec3 place = GroundOf(leader) + Facing(AheadOf(leader)) * Vec3{aside, 0, 0};
        if (Game::Instance().navigation.Ray(GroundOf(leader), place).isFree) free.push_back(place);
    }
    for (const Object* each : companions) {
        if (free.empty()) break;
        const auto nearest = std::ranges::min_element(
            free, {}, [&](Vec3 place) { return Distance(place, each->Position()); });
        if (each == &companion) return *nearest;
        free.erase(nearest);
    }
    return {};
}

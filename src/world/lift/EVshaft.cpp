/*
 * Looks at all characters five times a second and puts those who are lost in the shaft before a
 * landing. IsLost leaves out whomever the car keeps, NearestLanding chooses by height alone, and
 * Place looks for room, turns them away from the door and stops them.
 */
#include "world/lift/EVshaft.h"

#include "actions/StandingRoom.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

#include <algorithm>

namespace {

constexpr float kBetweenLooks = 0.2f; // seconds
// Offsets in the door's own frame, in front of it. If there is room at none of them, Place uses
// the first all the same.
constexpr Vec3 kOutside[] = {{0, 0, 0.9f}, {0.7f, 0, 1}, {-0.7f, 0, 1}, {0, 0, 1.7f}};

void Place(Object& who, const EVdoor& landing) {
    auto& controller = *who.Get<CharacterController>();
    const Object& door = *landing.object;
    controller.SetPosition(StandingRoom(door, who, door.Position(), true)
                               .Among(kOutside)
                               .value_or(door.ToWorld(kOutside[0])));
    controller.SetRotation(door.Rotation());
    controller.StopMovement();
    // The camera jumps along with the player, rather than trailing after them from the shaft.
    if (System().m_Character == &who) System().cameras->m_CameraController->ImmediatePosition();
}

} // namespace

void EVshaft::Started() { Every(kBetweenLooks, kBetweenLooks, &EVshaft::LetOut); }

void EVshaft::LetOut() {
    for (const CharacterStatus* each : Game::Instance().world.FindAll<CharacterStatus>())
        if (IsLost(*each->object)) Place(*each->object, NearestLanding(*each->object));
}

// Who lies limp gets up first.
bool EVshaft::IsLost(const Object& who) const {
    // Place relies on the controller that is checked here. Somebody who cannot act yet is looked
    // at again next time.
    return IsIn(Volume, who.Position()) && who.Get<CharacterController>() && !ev->Keeps(who) &&
           Ability::CanAct(who);
}

const EVdoor& EVshaft::NearestLanding(const Object& who) const {
    // There must be at least one landing, since the result is dereferenced unchecked. With stops
    // at 0 and 4, somebody at 1.5 goes to the lower one.
    return **std::ranges::min_element(ev->evDoors, {}, [&](const Ref<EVdoor>& door) {
        return std::abs(door->EVtrm->Position().y - who.Position().y);
    });
}

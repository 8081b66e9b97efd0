/*
 * Remembers two earlier positions of its object and returns it to the older one when there is no
 * ground below. Each check first looks for missing ground, then, if the object stands, moves the
 * two positions along. The object needs a CharacterController.
 */
#include "core/places/Lifeline.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

namespace {

// Metres.
constexpr float kChest = 1.1f;
constexpr float kSteps = 1.5f, kFarthestSteps = 10; // more than that is no walk
constexpr float kDeepestFall = 500;

} // namespace

void Lifeline::Started() { last_ = safe_ = object->Position(); }

void Lifeline::Frame() {
    if (SystemManager::FrameCnt == 4 || SystemManager::FrameCnt == 18) FallOverCheck();
}

void Lifeline::FallOverCheck() {
    if (!Ability::CanAct(*object)) return; // who lies limp gets up first
    // Comes before the test for standing, since whoever falls is not grounded.
    if (IsOverNothing()) return PutBack();
    if (!object->Get<CharacterController>()->m_Grounded) return;
    const Vec3 here = object->Position();
    const float way = Distance(here, last_);
    if (way < kSteps) return;
    // After a walk from 0 to 2 metres, safe_ is 0 and last_ is 2. A move of 10 metres or more sets
    // both to the new place, so that nobody is put back to where they were before a jump across
    // the town.
    safe_ = way < kFarthestSteps ? last_ : here;
    last_ = here;
}

bool Lifeline::IsOverNothing() const {
    // Starting at the chest still finds the ground when the feet have sunk in a little.
    return !Game::Instance().physics.Raycast(object->Position() + Vec3{0, kChest, 0}, {0, -1, 0},
                                             kDeepestFall,
                                             {.mask = Layer::kGround, .ignore = object.Get()});
}

void Lifeline::PutBack() {
    CharacterController& controller = *object->Get<CharacterController>();
    // Setting last_ as well keeps the next steps from making the spot by the brink the safe one.
    controller.SetPosition(last_ = safe_);
    controller.StopMovement();
    const Ref<CameraController>& view = System().cameras->m_CameraController;
    // The camera may be following somebody else.
    if (view && view->Character() == object.Get()) view->ImmediatePosition();
}

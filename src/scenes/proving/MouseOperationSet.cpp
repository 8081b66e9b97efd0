/*
 * Casts a ray from the main camera while "Fire" is held and puts the marks where it hits. Show
 * switches the marks' children and not the marks, which keep their places when hidden.
 */
#include "scenes/proving/MouseOperationSet.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

constexpr float kReach = 60; // metres

}

void MouseOperationSet::Show(bool isSeen) const {
    for (const Ref<Object>& mark : {MoveTargetObj, EyeTargetObj})
        for (const auto& part : mark->Children()) part->SetActive(isSeen);
}

void MouseOperationSet::MouseHitPos() {
    const Game& game = Game::Instance();
    const Camera* camera = game.visibility.Main();
    if (!camera || !game.input.IsDown("Fire")) return Show(false);
    const SystemManager* system = SystemManager::Instance();
    const auto hit = game.physics.Raycast(
        camera->object->Position(), camera->object->Forward(), kReach,
        {.ignore = system ? system->m_Character.Get() : nullptr}); // who stands before the camera
    // Pointing at nothing within reach leaves the marks as they were, seen or not.
    if (!hit) return;
    const std::string& tag = hit->collider->object->tag;
    // The walking mark keeps its own height; a hit on the ground moves the looking mark too,
    // unless the tags are equal.
    if (tag == MoveTargetTag)
        MoveTargetObj->SetPosition({hit->point.x, MoveTargetObj->Position().y, hit->point.z});
    if (tag != ExcludeTag) EyeTargetObj->SetPosition(hit->point);
    Show(true);
}

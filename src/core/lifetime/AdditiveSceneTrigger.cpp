#include "core/lifetime/AdditiveSceneTrigger.h"

#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"

namespace {
bool IsMainCamera(const Collider& collider) { return collider.object->tag == "MainCamera"; }
} // namespace

void AdditiveSceneTrigger::TriggerEnter(Collider& other) {
    Scenes& scenes = Game::Instance().scenes;
    if (IsMainCamera(other) && !scenes.IsPresent(SceneName))
        scenes.LoadSlowly(SceneName, Scenes::How::Beside);
}

void AdditiveSceneTrigger::TriggerExit(Collider& other) {
    if (Exit && other.IsTrigger() && IsMainCamera(other)) Game::Instance().scenes.Unload(SceneName);
}

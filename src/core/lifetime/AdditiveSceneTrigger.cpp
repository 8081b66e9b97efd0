/*
 * Heeds the main camera alone: entering asks for the scene unless it is present already, and
 * leaving unloads it unless Exit is off.
 */
#include "core/lifetime/AdditiveSceneTrigger.h"

#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "kit/characters/camera/Noticed.h"

void AdditiveSceneTrigger::TriggerEnter(Collider& other) {
    Scenes& scenes = Game::Instance().scenes;
    if (IsMainCamera(other) && !scenes.IsPresent(SceneName))
        scenes.LoadSlowly(SceneName, Scenes::How::Beside);
}

void AdditiveSceneTrigger::TriggerExit(Collider& other) {
    if (Exit && IsMainCamera(other)) Game::Instance().scenes.Unload(SceneName);
}

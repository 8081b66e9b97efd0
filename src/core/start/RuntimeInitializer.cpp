/*
 * Puts the game-wide managers under one object that survives each change of scene. Other code uses
 * several of them through Instance() without a check, such as FadeManager and LoadGameManager, so
 * this has to run before any scene does.
 */
#include "core/start/RuntimeInitializer.h"

#include "core/canvas/CanvasLetters.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/messages/FaultNews.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "core/television/BannerAdManager.h"
#include "core/television/Television.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/settings/UniFPSCounter.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

void RuntimeInitializer::InitializeBeforeSceneLoad() {
    World& world = Game::Instance().world;
    Object& managers = world.Add("Managers");
    world.KeepThroughScenes(managers);
    managers.AddChild("SoundManager").Add<SoundManager>();
    managers.AddChild("Localize").Add<Localize>();
    // Carries the choice made at the title over to the town, across the scenes between.
    managers.AddChild("LoadGameManager").Add<LoadGameManager>();
    // A fade darkens in one scene and brightens in the next, so it can belong to neither.
    FadeManager::AddTo(managers);
    CanvasSystemMassageManager::AddTo(managers);
    CanvasSerihuLongManager::AddTo(managers);
    CanvasLetters::AddTo(managers);
    managers.AddChild("Television").Add<Television>();
    managers.AddChild("BannerAdManager").Add<BannerAdManager>();
    managers.AddChild("SaveNews").Add<SaveNews>();
    managers.AddChild("FaultNews").Add<FaultNews>();
    UniFPSCounter::AddTo(managers);
    managers.AddChild("SettingManager").Add<SettingManager>();
}

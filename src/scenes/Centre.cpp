/*
 * Puts together what a played scene shares: one "System" object that bears the managers, a few
 * objects of their own for things that come and go, and one "Canvases" object for all that is
 * drawn over the picture. The SystemManager is made first, since a control is bound through it
 * later and it is what the caller gets back. Most canvases are merely added here; a few are opened
 * at once.
 */
#include "scenes/Centre.h"

#include "characters/MaterialManager.h"
#include "characters/clothes/NinjaDouble.h"
#include "characters/clothes/Tailor.h"
#include "characters/clothes/WonderlandDress.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/SharedHours.h"
#include "conversation/TalkManager.h"
#include "conversation/TalkServices.h"
#include "conversation/TalkView.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "conversation/phone/CanvasCallFriendManager.h"
#include "core/SystemManager.h"
#include "core/choices/SentakusiCommandManager.h"
#include "core/controls/AbilityIndicatorShare.h"
#include "core/controls/Controls.h"
#include "core/controls/KeyHints.h"
#include "core/controls/SpeedDisplay.h"
#include "core/controls/TouchCanvas.h"
#include "core/hud/Hud.h"
#include "core/map/MapCamera.h"
#include "core/menus/CanvasGameSettingManager.h"
#include "core/menus/CanvasHelpManager.h"
#include "core/menus/CanvasMyCars.h"
#include "core/menus/CanvasPlayVideoAd.h"
#include "core/menus/CanvasTravel.h"
#include "core/status/StatusManager.h"
#include "core/television/AdsManager.h"
#include "core/trophies/CanvasTrophyManager.h"
#include "core/trophies/CanvasTrophyMessageManager.h"
#include "core/trophies/TrophyManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "engine/objects/Scene.h"
#include "persistence/saves/CanvasSelectSaveSlot.h"
#include "persistence/saves/OwnedWeapons.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SystemSettingManager.h"
#include "props/DeskObjManager.h"
#include "props/items/ItemListManager.h"
#include "props/items/ItemManager.h"
#include "props/items/PrankBombs.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "props/pickups/SchoolBags.h"
#include "props/shops/ShoppingSentakuManager.h"
#include "props/shops/WaitingMeals.h"
#include "props/weapons/WeaponManager.h"
#include "scenes/Content.h"
#include "scenes/Effects.h"
#include "world/areas/ResoucesManager.h"
#include "world/effects/ParticleManager.h"
#include "world/weather/CanvasWeatherManager.h"

SystemManager& AddCentre(Scene& scene, Content& content) {
    Object& centre = scene.Add("System");
    // Kept as a reference for the whole function: system.controls is used further down, so this
    // can't move below the canvases.
    SystemManager& system = SystemManager::AddTo(centre);
    centre.Add<Phrases>();
    centre.Add<Memories>();
    centre.Add<SharedHours>();
    centre.Add<TalkServices>();
    centre.Add<TalkView>();
    centre.Add<HoldHandsIKManager>();
    centre.Add<ResoucesManager>();
    centre.Add<TrophyManager>();
    centre.Add<SaveGameManager>();
    centre.Add<OwnedWeapons>();
    // Starts its own wait of ten seconds for WeaponTest once it has started.
    centre.Add<WeaponManager>();
    centre.Add<DeskObjManager>();
    AddParticleManager(centre);
    // WaitingMeals finds its dishes through ItemManager::Instance() when it starts, so a scene
    // with waiting meals needs this manager by then.
    scene.Add("Items").Add<ItemManager>();
    scene.Add("Put down").Add<PickupItemActiveManager>();
    scene.Add("Prank bombs").Add<PrankBombs>();
    scene.Add("School bags").Add<SchoolBags>();
    // Its kOrder of 1 is there so that it starts after the props, among which it seeks the seat
    // nearest to each saved place.
    scene.Add("Waiting meals").Add<WaitingMeals>();
    centre.Add<WonderlandDress>();
    centre.Add<NinjaArts>();
    AddWardrobe(centre, content.figures);
    // Weapon pickups enter their looks in its list when they start. One that starts while there is
    // no MaterialManager skips that and doesn't try again.
    centre.Add<MaterialManager>();

    Object& canvases = scene.Add("Canvases");
    AddHud(canvases);
    // This one and the next three are opened right away, while menus such as CanvasTravel are
    // added without a call to Open.
    AbilityIndicatorShare::AddTo(canvases).Open();
    KeyHints::AddTo(canvases).Open();
    SpeedDisplay::AddTo(canvases).Open();
    TouchCanvas::AddTo(canvases).Open();
    SentakusiCommandManager::AddTo(canvases);
    TalkManager::AddTo(canvases);
    StatusManager::AddTo(canvases);
    // Ties the control "Item" to ShowToUse on the very list that is added here, so the binding
    // needs both the controls and the list to exist.
    system.controls->On("Item", ItemListManager::AddTo(canvases), &ItemListManager::ShowToUse);
    ShoppingSentakuManager::AddTo(canvases);
    CanvasGameSettingManager::AddTo(canvases);
    CanvasTravel::AddTo(canvases);
    MapCamera::AddTo(canvases);
    CanvasMyCars::AddTo(canvases);
    CanvasCharaEditManager::AddTo(canvases);
    CanvasPlayVideoAd::AddTo(canvases).Watch();
    AdsManager::AddTo(canvases);
    CanvasCallFriendManager::AddTo(canvases);
    CanvasTrophyManager::AddTo(canvases);
    CanvasTrophyMessageManager::AddTo(canvases);
    CanvasWeatherManager::AddTo(canvases);
    CanvasHelpManager::AddTo(canvases);
    SystemSettingManager::AddTo(canvases);
    CanvasSelectSaveSlot::AddTo(canvases);
    return system;
}

/*
 * Adds the canvases to one object and opens the first five at once; the other four are just added,
 * and the score and the collection open later, in their own Show.
 */
#include "core/hud/Hud.h"

#include "core/hud/CanvasAim.h"
#include "core/hud/CanvasBlows.h"
#include "core/hud/CanvasBubbles.h"
#include "core/hud/CanvasInfoManager.h"
#include "core/hud/CanvasMessages.h"
#include "core/hud/CanvasScore.h"
#include "core/hud/CollectionManager.h"
#include "core/map/MapCameraEvent.h"
#include "core/messages/CanvasGetMessage.h"

void AddHud(Object& canvases) {
    CanvasAim::AddTo(canvases).Open();
    CanvasBlows::AddTo(canvases).Open();
    CanvasBubbles::AddTo(canvases).Open();
    CanvasInfoManager::AddTo(canvases).Open();
    CanvasMessages::AddTo(canvases).Open();
    CanvasScore::AddTo(canvases);
    CollectionManager::AddTo(canvases);
    MapCameraEvent::AddTo(canvases);
    CanvasGetMessage::AddTo(canvases);
}

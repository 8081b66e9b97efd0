/*
 * Makes the mesh of a scene once from its objects and afterwards keeps it in step with the areas.
 * An area that starts, comes or goes marks the mesh as stale if autoRefresh is set; LateFrame then
 * begins an update and ends it a fixed number of frames later. What becomes stale meanwhile waits
 * for the next update.
 */
#include "engine/navigation/NavigationBuilder.h"

#include "engine/Game.h"
#include "engine/navigation/NavGround.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"

namespace {

// Always so many, however fast the machine is: then the same run has the same result. Tiles are
// ready long before.
constexpr int kFrames = 20;

} // namespace

void NavigationArea::Started() {
    NavigationBuilder::Spawn();
    TellBuilder();
}

void NavigationArea::TellBuilder() {
    if (NavigationBuilder::instance) NavigationBuilder::instance->AddArea(*this);
}

void NavigationBuilder::Spawn() {
    if (!instance) Game::Instance().world.Add("Navigation Builder").Add<NavigationBuilder>();
}

void NavigationBuilder::AddArea(NavigationArea& area) {
    // A disabled area stays in the list and Areas passes over it until it runs again, so one entry
    // for each is enough.
    if (std::ranges::find(areas_, &area, &Ref<NavigationArea>::Get) == areas_.end())
        areas_.push_back(area);
    if (autoRefresh) RefreshSoon();
}

NavGeometry NavigationBuilder::Areas() {
    // Empty references go first, as the loop below follows each one.
    std::erase_if(areas_, [](const Ref<NavigationArea>& area) { return !area; });
    NavGeometry added;
    for (const Ref<NavigationArea>& area : areas_)
        if (area->IsRunning()) GatherArea(*area->object, Layers, added, area->area);
    return added;
}

int NavigationBuilder::Refresh() {
    isStale_ = false;
    return meshData->Update(Areas());
}

void NavigationBuilder::Enabled() {
    instance = *this;
    Game& game = Game::Instance();
    if (!meshData) {
        NavGeometry ground;
        game.world.ForEachRoot([&](Object& root) { GatherGround(root, Layers, ground); });
        meshData = std::make_shared<NavMesh>(ground, Settings);
    }
    game.navigation.SetMesh(meshData);
}

void NavigationBuilder::LateFrame() {
    if (meshData->IsUpdating()) {
        // Begun with 20, this reaches 0 in the twentieth frame after.
        if (--framesLeft_ <= 0) meshData->EndUpdate();
    } else if (isStale_) {
        isStale_ = false;
        framesLeft_ = kFrames;
        meshData->BeginUpdate(Areas());
    }
}

void NavigationBuilder::Disabled() {
    Navigation& navigation = Game::Instance().navigation;
    // Another builder may have set its own mesh by now, and that one must stay.
    if (navigation.Mesh() == meshData.get()) navigation.SetMesh(nullptr);
}

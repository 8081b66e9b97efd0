// The ground of a scene: all static colliders that it has when it comes to life, and the areas that
// come and go.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/objects/Object.h"

#include <memory>

// The colliders of the object, and of those below it, count while it runs: a prop, say.
class NavigationArea : public ComponentOf<NavigationArea> {
public:
    NavArea area = kNavGround;

    void Started() override;
    void Enabled() override { TellBuilder(); }
    void Disabled() override { TellBuilder(); }

private:
    void TellBuilder();
};

class NavigationBuilder : public ComponentOf<NavigationBuilder> {
public:
    static inline Ref<NavigationBuilder> instance;
    static void Spawn(); // unless there is one

    uint32_t Layers = ~0u; // of the colliders that count
    NavSettings Settings;
    std::shared_ptr<NavMesh> meshData; // a large scene makes it while it loads
    bool autoRefresh = true;           // when an area has come or gone

    // After an area was moved. Answers how many tiles have changed.
    int Refresh();
    // The same without holding up the game: people learn of it a moment later.
    void RefreshSoon() { isStale_ = true; }

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

private:
    friend class NavigationArea;
    void AddArea(NavigationArea& area);
    NavGeometry Areas();

    std::vector<Ref<NavigationArea>> areas_;
    bool isStale_ = false;
    int framesLeft_ = 0; // until the tiles in the making are wanted
};

/*
 * Gives doors a trigger area that only notes the time of the latest visit. Each frame compares
 * that time with the clock, so a door closes once the visits stop, without counting who is inside.
 */
#include "scenes/SelfOpening.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/models/Opening.h"

void SelfOpening::TriggerStay(Collider&) { lastVisit_ = Game::Instance().time.Now; }

void SelfOpening::Frame() {
    const Game& game = Game::Instance();
    // The first visit is set to -10, so at time 0 the difference is 10 and the door starts out
    // shut.
    const bool wanted = game.time.Now - lastVisit_ < Patience;
    if (wanted != isOpening_) {
        isOpening_ = wanted;
        game.audio.PlayAt("AutoDoor", object->Position(), 0.5f);
    }
    const float goal = wanted ? 1 : 0, way = game.time.Delta / Seconds;
    if (share_ == goal) return;
    // With Seconds at 0.5, a frame of 0.02 s moves the share by 0.04; the clamp keeps the last
    // step from overshooting the goal.
    share_ += std::clamp(goal - share_, -way, way);
    object->GetAbove<Opening>()->SetOpen(Ramp(0, 1, share_));
}

void OpenDoorsByThemselves(Object& town) {
    for (int layer = 0; layer < 32; ++layer)
        Game::Instance().physics.IgnoreLayers(Layer::Doorway, layer, layer != Layer::Player);
    for (Opening* door : town.GetAllBelow<Opening>(Among::All)) {
        // Those of fences are built open.
        if (door->Kind == art::town::Mover::Gate && !door->Building.empty()) door->SetOpen(1);
        // Kinds are compared by their order in the enum, and those after AutomaticDoor get no
        // area.
        if (door->Kind > art::town::Mover::AutomaticDoor) continue;
        Object& doorway = door->object->AddChild("Doorway");
        doorway.SetLayer(Layer::Doorway);
        doorway.Add<SelfOpening>();
        doorway.Add<BoxCollider>([](BoxCollider& area) {
            area.Center = {0, 1, 0};
            area.Size = {2.4f, 2, 3.2f};
            area.SetTrigger(true);
        });
    }
}

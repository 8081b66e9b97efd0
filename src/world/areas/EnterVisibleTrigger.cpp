/*
 * Turns coming and leaving into calls of Show for the player's, the camera's and the cars'
 * triggers alike. UnVisible swaps the two states; In and Exit can each mute one side.
 */
#include "world/areas/EnterVisibleTrigger.h"

#include "engine/physics/Collider.h"
#include "kit/characters/camera/Noticed.h"

// UnVisible is not asked here: without OnStartVisible the things start hidden, even where coming
// in would hide them.
void ThingsToShow::Begin() const {
    if (!OnStartVisible) Show(false);
}

void ThingsToShow::SomebodyCame() const {
    if (In) Show(!UnVisible);
}

void ThingsToShow::SomebodyLeft() const {
    if (Exit) Show(UnVisible);
}

void ThingsToShow::Show(bool isShown) const {
    for (const Ref<Object>& each : Objs)
        if (each) each->SetActive(isShown);
}

void EnterVisibleTriggerS::TriggerEnter(Collider& other) {
    if (IsMainCamera(other)) SomebodyCame();
}

void EnterVisibleTriggerS::TriggerExit(Collider& other) {
    if (IsMainCamera(other)) SomebodyLeft();
}

void EnterVisibleTriggerCar::TriggerEnter(Collider& other) {
    if (other.object->tag == "Car") SomebodyCame();
}

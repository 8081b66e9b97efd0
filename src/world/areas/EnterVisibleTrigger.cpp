#include "world/areas/EnterVisibleTrigger.h"

#include "engine/physics/Collider.h"

void EnterVisibleTrigger::Started() {
    if (!OnStartVisible) Show(false);
}

void EnterVisibleTrigger::TriggerEnter(Collider& other) {
    if (In && other.object->tag == Visitor) Show(!UnVisible);
}

void EnterVisibleTrigger::TriggerExit(Collider& other) {
    if (Exit && other.object->tag == Visitor) Show(UnVisible);
}

void EnterVisibleTrigger::Show(bool isShown) {
    for (const Ref<Object>& each : Objs)
        if (each) each->SetActive(isShown);
}

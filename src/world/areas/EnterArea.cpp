#include "world/areas/EnterArea.h"

#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/physics/Collider.h"
#include "kit/characters/camera/Noticed.h"

bool EnterArea::Counts(const Collider& visitor) const { return IsMainCamera(visitor); }

void EnterArea::Tell(const Collider& visitor, bool isIn) {
    if (Counts(visitor)) System().places->VisibleArea(AreaName, isIn);
}

bool EnterAreaConvenienceHitColliders::Counts(const Collider& visitor) const {
    return !visitor.IsTrigger() && visitor.object->tag == "Player";
}

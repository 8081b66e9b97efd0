#include "world/SchoolItagakiManager.h"

#include "engine/render/MeshRenderer.h"

void SchoolItagakiManager::ResetAll() {
    ResetEigo();
    ResetSugaku();
    ResetKokugo();
}

void SchoolItagakiManager::Wipe(const Object& writing) {
    for (MeshRenderer* piece : writing.GetAllBelow<MeshRenderer>()) piece->object->SetActive(false);
}

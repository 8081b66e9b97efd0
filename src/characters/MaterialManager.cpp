#include "characters/MaterialManager.h"

#include "core/SystemManager.h"
#include "engine/render/MeshRenderer.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr int kSlot = 14; // of the frames: somebody may have changed clothes
constexpr const char* kRim = "_Outline";
constexpr float kWidth = 0.008f; // metres

// Eyes, glass and what shines have none.
bool CanHaveRim(const MeshRenderer& part) {
    return part.SharedMaterial() && part.SharedMaterial()->look == Look::Solid &&
           part.object->name != "pupil";
}

void SetRim(MeshRenderer& part, float width) {
    Properties values = part.Override();
    if (values.Number(kRim) == width) return;
    values.Set(kRim, width);
    part.SetOverride(std::move(values));
}

} // namespace

void MaterialManager::OutlineCharaONOFF(bool bl) const {
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played)
            for (MeshRenderer* part : played->GetAllBelow<MeshRenderer>(Among::All))
                if (CanHaveRim(*part)) SetRim(*part, bl ? kWidth : 0);
}

void MaterialManager::Frame() {
    if (SystemManager::FrameCnt == kSlot) OutlineCharaONOFF(SettingManager::Chosen().CharaOutline);
}

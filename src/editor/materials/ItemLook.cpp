/*
 * Gives an item another colour or covers it with a material, and takes both back. The free
 * functions write an ItemLook into the item's ColorChangedScript, which is added when first
 * needed, and then have it shown. Show keeps the originals once, before anything changes, so each
 * look is worked out from them and not from the look before. A covering material takes the colour
 * itself; without one it goes to the item's own dyes if it has some, or else to overrides on its
 * parts.
 */
#include "editor/materials/ItemLook.h"

#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "props/ItemProp.h"
#include "props/SignWords.h"

#include <algorithm>
#include <utility>

namespace {

constexpr const char *kColor = "_Color", *kScale = "_MainTexScale", *kOffset = "_MainTexOffset";

// What one sees through, and what shines, stays as it is.
bool CanBeCovered(const Material* material) {
    // A part without any material counts as one that can be covered.
    return !material || material->look == Look::Solid || material->look == Look::Ground;
}

// Red ends up in the highest byte and alpha is dropped: (1, 0.5, 0) gives 255, 128 and 0, thus
// 0xFF8000. Values outside 0 to 1 are cut off, or they would spill into the next channel.
Color InBytes(Vec4 color) {
    Color bytes = 0;
    for (const size_t i : {0, 1, 2})
        bytes = bytes << 8 | Color(std::clamp(color.Xyz()[i], 0.f, 1.f) * 255 + 0.5f);
    return bytes;
}

// Each part keeps its own alpha.
void Tint(MeshRenderer& part, std::optional<Vec4> color) {
    // Starts from the values already there, so other overrides of the part survive. Without a
    // colour the entry is removed, and the material's own shows again.
    Properties values = part.Override();
    const float alpha = part.SharedMaterial() ? part.SharedMaterial()->Color(kColor).w : 1;
    if (color)
        values.Set(kColor, Vec4{color->Xyz(), alpha});
    else
        values.Remove(kColor);
    part.SetOverride(std::move(values));
}

ColorChangedScript& ScriptOf(Object& item) {
    auto* const script = item.Get<ColorChangedScript>();
    return script ? *script : item.Add<ColorChangedScript>();
}

// The change may take the script as a plain ItemLook; assigning to that replaces the look and
// leaves the kept originals alone.
template <class F> void Change(Object& item, F change) {
    ColorChangedScript& script = ScriptOf(item);
    change(script);
    script.Show();
}

} // namespace

void ColorChangedScript::KeepOriginals() {
    // A second run would take the changed colours for the originals.
    if (isKept_) return;
    isKept_ = true;
    if (auto* info = object->Get<MaterialChangeColorInfo>()) {
        // The item needs materials of its own before they are dyed, or others that share them
        // would change colour, too. A flag that was already set means that this has been done.
        if (!std::exchange(info->MakeInstance, true)) info->TakeOwnMaterials();
        // One dye for each material in the same order; Show pairs them by index.
        for (const auto& mate : info->m_mate) dyes_.push_back(mate->Color(kColor));
    }
    for (MeshRenderer* part : object->GetAllBelow<MeshRenderer>(Among::All))
        if (!part->object->Get<SignWords>())
            OriginalMate.push_back({*part, part->Mesh(), part->SharedMaterial()});
}

// Flames and steam come a moment after the thing itself.
void ColorChangedScript::ShowClouds() {
    for (ParticleSystem* cloud : object->GetAllBelow<ParticleSystem>(Among::All))
        if (std::ranges::find(clouds_, cloud, [](const Cloud& c) { return c.system.Get(); }) ==
            clouds_.end())
            clouds_.push_back({*cloud, cloud->StartColor, cloud->EndColor});
    const bool isTinted = Changed && !MateChanged; // on marble, too, a fire burns as it does
    for (const Cloud& cloud : clouds_) {
        // The cloud may have gone since it was noted.
        if (!cloud.system) continue;
        cloud.system->StartColor = isTinted ? InBytes(color) : cloud.start;
        cloud.system->EndColor = isTinted ? InBytes(color) : cloud.end;
    }
}

void ColorChangedScript::Show() {
    // Has to come first: everything below changes what this reads.
    KeepOriginals();
    const std::optional<Vec4> tint = Changed ? std::optional(color) : std::nullopt;
    ShowMaterial();
    ShowClouds();
    if (auto* words = object->GetBelow<SignWords>(Among::All)) words->SetColor(color);
    // Must follow ShowMaterial, which sets mate_ and has already given it the colour.
    if (mate_) return;
    if (const auto* info = object->Get<MaterialChangeColorInfo>(); info && !info->m_mate.empty()) {
        // Each material keeps the alpha it came with; without a tint its whole dye is put back.
        for (size_t i = 0; i < dyes_.size(); ++i)
            info->m_mate[i]->Set(kColor, tint ? Vec4{tint->Xyz(), dyes_[i].w} : dyes_[i]);
        return;
    }
    for (const Original& original : OriginalMate)
        if (original.part) Tint(*original.part, tint);
}

void ColorChangedScript::ShowMaterial() {
    PropsMaterials* const materials = PropsMaterials::Instance();
    // Meshes and materials are exchanged when the kind changes, not at every step of a colour or a
    // scale; those are set further down each time.
    if (mateType != shownMate_) {
        mate_ = mateType == PropsMateType::None ? nullptr : materials->GetMaterialProps(mateType);
        for (const Original& original : OriginalMate) {
            if (!original.part || !original.mesh || !CanBeCovered(original.material.get()))
                continue;
            // Takes away a tint from before the cover, which as an override would hide the
            // material's colour.
            Tint(*original.part, {});
            // Made from the original mesh, so going from one material straight to another does not
            // cover a covered mesh.
            original.part->SetMesh(mate_ ? materials->Covered(original.mesh, mateType)
                                         : original.mesh);
            original.part->SetMaterial(mate_ ? mate_ : original.material);
        }
        shownMate_ = mateType;
    }
    if (!mate_) return;
    mate_->Set(kColor, color);
    mate_->Set(kScale, Vec4{mateUV.x, mateUV.y, 0, 0});
    mate_->Set(kOffset, Vec4{mateOffset.x, mateOffset.y, 0, 0});
}

// Returns a copy of the look alone. An item that was never changed has the default one and gets no
// script by being asked.
ItemLook LookOf(const Object& item) {
    const auto* script = item.Get<ColorChangedScript>();
    return script ? static_cast<const ItemLook&>(*script) : ItemLook{};
}

void SetLook(Object& item, const ItemLook& look) {
    // A plain look on an item without a script needs no work. With a script it goes on, to take
    // back what was changed before.
    if (!look.Changed && !look.MateChanged && !item.Get<ColorChangedScript>()) return;
    Change(item, [&](ItemLook& now) { now = look; });
}

bool HasChangedItemColor(const Object& item) { return LookOf(item).Changed; }

Vec4 GetItemColor(const Object& item) { return LookOf(item).color; }

void SetItemColor(Object& item, Vec4 color) {
    Change(item, [&](ItemLook& look) { look.Changed = true, look.color = color; });
}

// Under a cover the colour returns to that of the material and the cover stays; without one, the
// item's own colours come back.
void ResetItemColor(Object& item) {
    Change(item, [](ItemLook& look) {
        look.Changed = false;
        look.color = ColorOf(look.mateType);
    });
}

bool CanChangeMaterial(const Object& item) {
    constexpr PropType none[] = {PropType::Obj_Text,
                                 PropType::Particle_PirelA,
                                 PropType::Particle_PirelB,
                                 PropType::Particle_PirelA_Add,
                                 PropType::Particle_PirelB_Add,
                                 PropType::Obj_Fire,
                                 PropType::Obj_Steam};
    const auto* thing = item.Get<ItemProp>();
    // Words, particles, fire and steam cannot be covered. An object without ItemProp, or without
    // an item in it, can.
    return !thing || !thing->item || !std::ranges::count(none, thing->item->objType);
}

void ChangeMaterial(Object& item, PropsMateType mateType) {
    if (!CanChangeMaterial(item)) return;
    Change(item, [&](ItemLook& look) {
        const bool isNone = mateType == PropsMateType::None;
        // Replaces the whole look, so a colour, scale or offset chosen earlier falls back to the
        // default of the new material. With None both flags are off and the originals return.
        look = {.Changed = !isNone,
                .color = ColorOf(mateType),
                .MateChanged = !isNone,
                .mateType = mateType};
    });
}

// Does nothing without a cover. From a scale of (1, 1), a change by (0.5, 0) gives (1.5, 1) if
// added and (0.5, 0) if not.
void ChangeMaterialUV(Object& item, Vec2 by, bool Add) {
    if (!LookOf(item).MateChanged) return;
    Change(item, [&](ItemLook& look) { look.mateUV = Add ? look.mateUV + by : by; });
}

void ChangeMaterialUVoffset(Object& item, Vec2 by, bool Add) {
    if (!LookOf(item).MateChanged) return;
    Change(item, [&](ItemLook& look) { look.mateOffset = Add ? look.mateOffset + by : by; });
}
